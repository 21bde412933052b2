// Holds the burning gas of the latest frames as textures: the GPU may still read one while the next is written.
import type { GasFrame } from "../../sim/world/protocol";
import { makeTexture } from "../gpu/textures";

/** x, y, width and height, in cells. */
type Window = readonly [number, number, number, number];
const EMPTY: Window = [0, 0, 0, 0];

/** A texture as large as the gas grid; outside `window` it is zero. */
interface GasSlot {
  readonly texture: WebGLTexture;
  nx: number;
  ny: number;
  window: Window;
}

function contains([x, y, w, h]: Window, [x1, y1, w1, h1]: Window): boolean {
  return x1 >= x && y1 >= y && x1 + w1 <= x + w && y1 + h1 <= y + h;
}

export class GasRing {
  private readonly gl: WebGL2RenderingContext;
  private readonly slots: readonly GasSlot[];
  private slot = 0;
  private zeros = new Uint8Array(0);

  constructor(gl: WebGL2RenderingContext) {
    this.gl = gl;
    this.slots = [0, 1, 2].map(() => ({ texture: makeTexture(gl), nx: 0, ny: 0, window: EMPTY }));
  }

  /** The texture with the latest gas. */
  get current(): WebGLTexture {
    return this.slots[this.slot].texture;
  }

  upload({ data, nx, ny, sx, sy, sw, sh }: GasFrame): void {
    const { gl } = this;
    this.slot = (this.slot + 1) % this.slots.length;
    const slot = this.slots[this.slot];
    const window: Window = [sx, sy, sw, sh];
    gl.bindTexture(gl.TEXTURE_2D, slot.texture);
    gl.pixelStorei(gl.UNPACK_ALIGNMENT, 1);
    if (slot.nx !== nx || slot.ny !== ny) {
      gl.texImage2D(gl.TEXTURE_2D, 0, gl.R8, nx, ny, 0, gl.RED, gl.UNSIGNED_BYTE, null);
      Object.assign(slot, { nx, ny, window: EMPTY });
    }
    if (!contains(window, slot.window)) this.write(slot.window, this.zerosFor(slot.window));
    this.write(window, data);
    slot.window = window;
  }

  private write([x, y, w, h]: Window, cells: Uint8Array): void {
    if (w <= 0 || h <= 0) return;
    const { gl } = this;
    gl.texSubImage2D(gl.TEXTURE_2D, 0, x, y, w, h, gl.RED, gl.UNSIGNED_BYTE, cells);
  }

  private zerosFor([, , w, h]: Window): Uint8Array {
    if (this.zeros.length < w * h) this.zeros = new Uint8Array(w * h);
    return this.zeros;
  }
}
