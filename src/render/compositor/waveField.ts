// The pressure field of an air blast as a texture, for the lens that bends the picture at its front.
import { smoothstep } from "../../numbers";
import type { AirWaveFrame } from "../../sim/processes/shown/airWave";
import type { UniformLocations } from "../gpu/gpuGuard";
import { makeTexture, useTexture } from "../gpu/textures";

/** A larger source, m, has cells so large that they would show: its field is refined, and its lens is stronger. */
const LARGE_SOURCE = 1.5;
const LARGEST_SOURCE = 5;

/**
 * Puts two values in the place of each one in `lines` lines of `count` values. `step` is the way from one value to the
 * next, the others that from one line to the next. A cubic B-spline, read a quarter cell to either side.
 */
function doubleLines(
  from: Float32Array,
  to: Float32Array,
  lines: number,
  count: number,
  step: number,
  fromLine: number,
  toLine: number,
): void {
  const last = count - 1;
  for (let line = 0; line < lines; line++) {
    const base = line * fromLine;
    let out = line * toLine;
    for (let j = 0; j < count; j++) {
      const here = from[base + step * j];
      const before = from[base + step * Math.max(j - 1, 0)];
      const after = from[base + step * Math.min(j + 1, last)];
      const twoBefore = from[base + step * Math.max(j - 2, 0)];
      const twoAfter = from[base + step * Math.min(j + 2, last)];
      to[out] = (twoBefore + 121 * before + 235 * here + 27 * after) / 384;
      to[out + step] = (27 * before + 235 * here + 121 * after + twoAfter) / 384;
      out += 2 * step;
    }
  }
}

/** Refines a field of `w` × `h` cells to twice as many each way; `middle` holds the half-done field. */
export function upsampleWave2x(
  source: Float32Array,
  w: number,
  h: number,
  middle: Float32Array,
  output: Float32Array,
): void {
  doubleLines(source, middle, h, w, 1, w, 2 * w);
  doubleLines(middle, output, 2 * w, h, 2 * w, 1, 1);
}

/** The array, or a larger one when it has no room for `size` values. */
function grown(array: Float32Array<ArrayBuffer>, size: number): Float32Array<ArrayBuffer> {
  return array.length < size ? new Float32Array(size) : array;
}

export const WAVE_UNIFORMS = [
  "uWave",
  "uWaveRect",
  "uWaveTexel",
  "uWaveLens",
  "uWaveShade",
  "uWavePx",
  "uWaveG0",
  "uWaveShadeMax",
] as const;

/** What the lens does at full visibility; a blast from a large source bends and shades up to so much more. */
const WAVE_LENS = {
  /** Displacement in cells for a step in pressure from cell to cell. */
  lens: 1.6,
  shade: 0.15,
  /** The step in pressure from which a slope counts as a front. */
  front: 0.12,
  /** The displacement tends to this, CSS pixels. */
  mostPixels: 3,
  mostShade: 0.05,
  boost: 2,
  shadeBoost: 3,
  /** Coarse cells are compared over a wider step. */
  widening: 0.6,
};

export class WaveField {
  private readonly gl: WebGL2RenderingContext;
  /** They take turns: the GPU may still read the one before. */
  private readonly textures: readonly WebGLTexture[];
  private slot = 0;
  private middle = new Float32Array(0);
  private fine = new Float32Array(0);
  /** The field in the texture; null without a wave. */
  private shown: AirWaveFrame | null = null;

  constructor(gl: WebGL2RenderingContext) {
    this.gl = gl;
    this.textures = [makeTexture(gl), makeTexture(gl)];
  }

  get visible(): boolean {
    return this.shown !== null && this.shown.gain > 0;
  }

  /** An empty field ends the wave. */
  upload(frame: AirWaveFrame): void {
    const { data, w, h, size } = frame;
    this.shown = w > 0 && h > 0 ? frame : null;
    if (!this.shown) return;
    this.slot = 1 - this.slot;
    if (size <= LARGE_SOURCE) {
      this.write(data, w, h);
      return;
    }
    this.middle = grown(this.middle, 2 * w * h);
    this.fine = grown(this.fine, 4 * w * h);
    upsampleWave2x(data, w, h, this.middle, this.fine);
    this.write(this.fine, 2 * w, 2 * h);
  }

  private write(values: Float32Array, w: number, h: number): void {
    const { gl } = this;
    gl.bindTexture(gl.TEXTURE_2D, this.textures[this.slot]);
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.R16F, w, h, 0, gl.RED, gl.FLOAT, values);
  }

  /** Gives the program in use the field as texture `unit` and the lens that goes with it. */
  setLens(
    u: UniformLocations<(typeof WAVE_UNIFORMS)[number]>,
    unit: number,
    strength: number,
    pixelRatio: number,
  ): void {
    const { gl, shown } = this;
    if (!shown) return;
    const { x0, y0, w, h, cell, gain, size } = shown;
    const large = smoothstep(size, LARGE_SOURCE, LARGEST_SOURCE);
    const boost = 1 + WAVE_LENS.boost * large;
    const shadeBoost = 1 + WAVE_LENS.shadeBoost * large;
    const widening = 1 + WAVE_LENS.widening * large;
    useTexture(gl, unit, this.textures[this.slot], u.uWave);
    gl.uniform4f(u.uWaveRect, x0, y0, w * cell, h * cell);
    gl.uniform2f(u.uWaveTexel, widening / w, widening / h);
    gl.uniform1f(u.uWaveLens, WAVE_LENS.lens * cell * gain * strength * boost);
    gl.uniform1f(u.uWaveShade, WAVE_LENS.shade * gain * strength * shadeBoost);
    gl.uniform1f(u.uWavePx, WAVE_LENS.mostPixels * Math.max(1, pixelRatio) * boost);
    gl.uniform1f(u.uWaveG0, WAVE_LENS.front);
    gl.uniform1f(u.uWaveShadeMax, WAVE_LENS.mostShade * shadeBoost);
  }
}
