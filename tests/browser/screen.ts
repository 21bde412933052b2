// A screen with the composed picture, for pages that stage effects and read their pixels.

import { type PictureLayer, PostFx } from "../../src/render/compositor/postFx";
import { GpuGuardSession } from "../../src/render/gpu/gpuGuard";
import { BASE_GUARD_LEVELS, type GuardLevels } from "../../src/render/gpu/guardLevels";
import type { Camera2D } from "../../src/render/view";
import { pngAddress } from "./renderStage";

/** A screen that shows one metre of the world a pixel, with the origin in its middle. */
export class Screen {
  readonly gl: WebGL2RenderingContext;
  readonly postFx: PostFx;
  readonly camera: Camera2D;
  private readonly canvas: OffscreenCanvas;

  constructor(width: number, height: number, levels: Partial<GuardLevels> = {}) {
    this.canvas = new OffscreenCanvas(width, height);
    const gl = this.canvas.getContext("webgl2");
    if (!gl) throw new Error("No WebGL2 on this page");
    this.gl = gl;
    this.postFx = new PostFx(gl, new GpuGuardSession({ ...BASE_GUARD_LEVELS, ...levels }));
    this.postFx.gridAlpha = 0;
    this.camera = { x: 0, y: 0, zoom: 1, width, height };
  }

  /** Composes what `draw` adds to the scene; `exotic` may bend the picture. */
  show(draw: () => void = () => {}, camera = this.camera, exotic: PictureLayer | null = null): void {
    this.postFx.begin(this.canvas.width, this.canvas.height);
    draw();
    this.postFx.end(camera, 1, exotic);
  }

  png(): Promise<string> {
    return pngAddress(this.canvas);
  }

  /** Four bytes a pixel, lowest row first. */
  pixels(): Uint8Array {
    const { width, height } = this.canvas;
    const bytes = new Uint8Array(4 * width * height);
    this.gl.readPixels(0, 0, width, height, this.gl.RGBA, this.gl.UNSIGNED_BYTE, bytes);
    return bytes;
  }
}
