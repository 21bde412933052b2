// A target like the one that the render layers draw into, for pages that stage effects and read their pixels.

import type { Camera2D } from "../../src/render/view";
import { blobToBase64 } from "../../src/ui/saveFile";

/** Colour behind the picture, 0 to 255. */
const BACKGROUND = [11, 14, 19];

/** What a canvas shows, as the address of a PNG. */
export async function pngAddress(canvas: OffscreenCanvas): Promise<string> {
  return `data:image/png;base64,${await blobToBase64(await canvas.convertToBlob())}`;
}

export class RenderStage {
  readonly gl: WebGL2RenderingContext;
  readonly width: number;
  readonly height: number;
  private readonly target: WebGLFramebuffer;

  constructor(width: number, height: number) {
    const gl = new OffscreenCanvas(width, height).getContext("webgl2");
    if (!gl) throw new Error("No WebGL2 on this page");
    this.gl = gl;
    this.width = width;
    this.height = height;
    this.target = gl.createFramebuffer();
    gl.bindFramebuffer(gl.FRAMEBUFFER, this.target);
    const outputs = [gl.COLOR_ATTACHMENT0, gl.COLOR_ATTACHMENT1];
    for (const output of outputs) {
      const texture = gl.createTexture();
      gl.bindTexture(gl.TEXTURE_2D, texture);
      gl.texStorage2D(gl.TEXTURE_2D, 1, gl.RGBA8, width, height);
      gl.framebufferTexture2D(gl.FRAMEBUFFER, output, gl.TEXTURE_2D, texture, 0);
    }
    gl.drawBuffers(outputs);
    gl.bindTexture(gl.TEXTURE_2D, null);
    this.begin();
  }

  /** A camera at (x, y) that shows `metres` of the world from left to right. */
  camera(x: number, y: number, metres: number): Camera2D {
    return { x, y, zoom: this.width / metres, width: this.width, height: this.height };
  }

  /** Empties both outputs; the layers draw after it. */
  begin(): void {
    const { gl } = this;
    gl.bindFramebuffer(gl.FRAMEBUFFER, this.target);
    gl.viewport(0, 0, this.width, this.height);
    gl.clearColor(0, 0, 0, 0);
    gl.clear(gl.COLOR_BUFFER_BIT);
  }

  /** The pixels of output 0 (the picture) or 1 (the light that blooms), four bytes each, lowest row first. */
  pixels(output: 0 | 1): Uint8Array {
    const { gl } = this;
    const bytes = new Uint8Array(4 * this.width * this.height);
    gl.readBuffer(gl.COLOR_ATTACHMENT0 + output);
    gl.readPixels(0, 0, this.width, this.height, gl.RGBA, gl.UNSIGNED_BYTE, bytes);
    gl.readBuffer(gl.COLOR_ATTACHMENT0);
    return bytes;
  }

  /** What is drawn, over the dark background and with a little of the glow, as the address of a PNG. */
  png(): Promise<string> {
    const picture = this.pixels(0);
    const glow = this.pixels(1);
    const image = new ImageData(this.width, this.height);
    for (let y = 0; y < this.height; y++) {
      for (let x = 0; x < this.width; x++) {
        const from = 4 * (y * this.width + x);
        const to = 4 * ((this.height - 1 - y) * this.width + x);
        const open = 1 - picture[from + 3] / 255;
        for (let c = 0; c < 3; c++)
          image.data[to + c] = picture[from + c] + BACKGROUND[c] * open + 0.3 * glow[from + c];
        image.data[to + 3] = 255;
      }
    }
    const canvas = new OffscreenCanvas(this.width, this.height);
    canvas.getContext("2d")?.putImageData(image, 0, 0);
    return pngAddress(canvas);
  }

  /** The errors that the GPU has noted since the last call. */
  gpuErrors(): number[] {
    const errors: number[] = [];
    for (let code = this.gl.getError(); code !== this.gl.NO_ERROR; code = this.gl.getError()) errors.push(code);
    return errors;
  }
}
