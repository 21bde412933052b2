// The light that explosions throw on their surroundings, up to the first surface in its way.
import { clamp, smoothstep } from "../../numbers";
import {
  diamondAngle,
  LIGHT_HEAD,
  lightRadius,
  MAX_BLAST_LIGHTS,
  QUADRANT_BINS,
  SHADOW_BINS,
} from "../../sim/processes/shown/lightMap";
import type { ParticleLight } from "../particles/particleLayer";
import type { SmokeLight } from "../smoke/smokeLayer";
import { type FlashLight, nearestLight } from "./flashes";

/** Brightness, compared with the flash that the light comes from. */
const BRIGHTNESS = 3.8;
/** The colour of a flash falls to that of its embers, K, within this time, s. */
const HOTTEST = 5200;
const COOLEST = 2600;
const COOLING_TIME = 0.35;

/** Red, green and blue of a glowing body, 0 to 1. */
function blackbodyRgb(kelvin: number): [number, number, number] {
  const t = Math.min(Math.max(kelvin, 1000), 40000) / 100;
  if (t > 66) return [clamp(1.2929 * (t - 60) ** -0.1332, 0, 1), clamp(1.12989 * (t - 60) ** -0.0755, 0, 1), 1];
  const blue = t <= 19 ? 0 : clamp(0.54321 * Math.log(t - 10) - 1.19625, 0, 1);
  return [1, clamp(0.39008 * Math.log(t) - 0.63184, 0, 1), blue];
}

export class BlastLight implements ParticleLight, SmokeLight {
  /** Null when particles can't have this light. */
  readonly tex: WebGLTexture | null;
  count = 0;
  readonly pos = new Float32Array(4 * MAX_BLAST_LIGHTS);
  readonly col = new Float32Array(4 * MAX_BLAST_LIGHTS);
  /** Spacing of the lattice, m. */
  h = 0.001;
  private readonly gl: WebGL2RenderingContext | null;
  /** How far each light shines in every direction, m. */
  private readonly shadow = new Float32Array(MAX_BLAST_LIGHTS * SHADOW_BINS);
  /** Of each light: x, y, how far its map reaches, and energy. */
  private readonly sources = new Float32Array(MAX_BLAST_LIGHTS * LIGHT_HEAD);
  private sourceCount = 0;
  /** The texture doesn't have the latest distances yet. */
  private changed = false;
  private originX = 0;
  private originY = 0;

  constructor(gl: WebGL2RenderingContext | null) {
    this.gl = gl;
    this.tex = gl && makeShadowTexture(gl);
  }

  clear(): void {
    this.count = 0;
    this.sourceCount = 0;
  }

  /** Takes a frame's map of light, null when nothing has changed. */
  setShadow(frame: Float32Array | null): void {
    if (!frame) return;
    this.sourceCount = Math.min(frame[0], MAX_BLAST_LIGHTS);
    this.changed = this.sourceCount > 0;
    for (let k = 0, at = 1; k < this.sourceCount; k++) {
      this.sources.set(frame.subarray(at, at + LIGHT_HEAD), k * LIGHT_HEAD);
      at += LIGHT_HEAD;
      this.shadow.set(frame.subarray(at, at + SHADOW_BINS), k * SHADOW_BINS);
      at += SHADOW_BINS;
    }
  }

  /** Lights up what the flashes of this moment shine on; particles lie relative to the origin. */
  update(flashes: readonly FlashLight[], originX: number, originY: number): void {
    const { sources, h, pos, col } = this;
    this.count = this.sourceCount;
    this.originX = originX;
    this.originY = originY;
    for (let k = 0; k < this.count; k++) {
      const x = sources[k * LIGHT_HEAD];
      const y = sources[k * LIGHT_HEAD + 1];
      const radius = Math.max(lightRadius(sources[k * LIGHT_HEAD + 3]), 3 * h);
      const flash = nearestLight(flashes, x, y, Math.max(1.5 * radius, 0.3));
      const cooled = flash ? Math.min(1, flash.age / COOLING_TIME) : 1;
      pos.set([x - originX, y - originY, radius, flash ? BRIGHTNESS * flash.level : 0], 4 * k);
      // Light reaches a little way into a surface.
      col.set([...blackbodyRgb(HOTTEST + (COOLEST - HOTTEST) * cooled), 1.5 * h], 4 * k);
    }
    this.sendShadow();
  }

  private sendShadow(): void {
    const { gl, tex, shadow } = this;
    if (!gl || !tex || !this.changed) return;
    this.changed = false;
    gl.bindTexture(gl.TEXTURE_2D, tex);
    gl.texSubImage2D(gl.TEXTURE_2D, 0, 0, 0, SHADOW_BINS, MAX_BLAST_LIGHTS, gl.RED, gl.FLOAT, shadow);
  }

  /** Sets `rgb` to the light at a point of the world; behind a surface it fades over `edge` metres. */
  at(x: number, y: number, edge: number, rgb: Float32Array): void {
    const { pos, col, shadow } = this;
    rgb.fill(0);
    for (let k = 0; k < this.count; k++) {
      const dx = x - this.originX - pos[4 * k];
      const dy = y - this.originY - pos[4 * k + 1];
      const radius = pos[4 * k + 2];
      const distance = Math.hypot(dx, dy);
      const bin = Math.min(SHADOW_BINS - 1, Math.floor(diamondAngle(dx, dy) * QUADRANT_BINS));
      const behind = distance - shadow[k * SHADOW_BINS + bin];
      const seen = behind <= 0 ? 1 : Math.max(0, 1 - behind / edge);
      const reach = 1 - smoothstep(distance, 3 * radius, 4 * radius);
      const thinned = 1 + (distance / radius) ** 2;
      const light = (pos[4 * k + 3] * seen * reach) / (thinned * thinned);
      for (let c = 0; c < 3; c++) rgb[c] += light * col[4 * k + c];
    }
  }
}

/** A row for each light; directions go round, and are looked up one by one. */
function makeShadowTexture(gl: WebGL2RenderingContext): WebGLTexture | null {
  const texture = gl.createTexture();
  if (!texture) return null;
  gl.bindTexture(gl.TEXTURE_2D, texture);
  gl.texStorage2D(gl.TEXTURE_2D, 1, gl.R32F, SHADOW_BINS, MAX_BLAST_LIGHTS);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.NEAREST);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MAG_FILTER, gl.NEAREST);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_S, gl.REPEAT);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE);
  return texture;
}
