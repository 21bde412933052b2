// The flashes of blasts, and what stands in their light.
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { chunkMeets } from "../chunkBox";
import { diamondAngle, LIGHT_HEAD, lightRadius, MAX_BLAST_LIGHTS, QUADRANT_BINS, SHADOW_BINS } from "./lightMap";

const { ALIVE, SPENT, HIDDEN } = PARTICLE_FLAGS;

/** Lights followed: the brightest of them are shown. */
const MOST_FOLLOWED = 6;
const LONGEST_RANGE = 60;
/** Frames in which time passes: how long a light takes in more blasts, how long it lives, and how old its map may be. */
const JOIN_FRAMES = 12;
const LIFE_FRAMES = 40;
const MAP_PERIOD = 2;
/** What flies faster than this throws no shadow, m/s. */
const SHADOW_SPEED = 250;

interface BlastLight {
  /** Sums of position × energy, and energy: J. */
  sx: number;
  sy: number;
  e: number;
  /** Frames since the last blast and since the last map. */
  age: number;
  since: number;
  /** Mapped since the last blast. */
  made: boolean;
}

export class BlastShadow {
  /** Oldest first. */
  private lights: BlastLight[] = [];
  /** Lattice spacing, m. */
  private h = 0.001;

  reset({ h }: SimState): void {
    this.lights = [];
    this.h = h;
  }

  note(x: number, y: number, joules: number): void {
    if (!(joules > 0 && Number.isFinite(x) && Number.isFinite(y))) return;
    for (const light of this.lights) {
      const dx = x - light.sx / light.e;
      const dy = y - light.sy / light.e;
      const reach = Math.max(2 * lightRadius(light.e), 0.3);
      if (light.age >= JOIN_FRAMES || dx * dx + dy * dy > reach * reach) continue;
      light.sx += x * joules;
      light.sy += y * joules;
      light.e += joules;
      light.age = 0;
      light.made = false;
      return;
    }
    this.lights.push({ sx: x * joules, sy: y * joules, e: joules, age: 0, since: MAP_PERIOD, made: false });
    if (this.lights.length > MOST_FOLLOWED) this.lights.shift();
  }

  /**
   * The number of lights, then for each its position, range, energy and how far it shines in every direction; a single
   * 0 when the last light has gone.
   */
  frame(state: SimState, advanced: boolean): Float32Array | null {
    if (this.lights.length === 0) return null;
    if (advanced) {
      for (const light of this.lights) {
        light.age++;
        light.since++;
      }
    }
    this.lights = this.lights.filter(({ age }) => age <= LIFE_FRAMES);
    if (this.lights.length === 0) return new Float32Array(1);
    const shown = this.lights.toSorted((a, b) => b.e - a.e).slice(0, MAX_BLAST_LIGHTS);
    if (shown.every(({ made, since }) => made && since < MAP_PERIOD)) return null;

    const map = new Float32Array(1 + shown.length * (LIGHT_HEAD + SHADOW_BINS));
    map[0] = shown.length;
    let at = 1;
    for (const light of shown) {
      const x = light.sx / light.e;
      const y = light.sy / light.e;
      const range = Math.min(LONGEST_RANGE, 4 * lightRadius(light.e) + 4 * this.h);
      map.set([x, y, range, light.e], at);
      this.trace(state, x, y, range, map.subarray(at + LIGHT_HEAD, at + LIGHT_HEAD + SHADOW_BINS));
      at += LIGHT_HEAD + SHADOW_BINS;
      light.made = true;
      light.since = 0;
    }
    return map;
  }

  /** Writes how far light from a point gets in each direction, at most `range`. */
  private trace(state: SimState, x: number, y: number, range: number, out: Float32Array): void {
    const { numChunks, chunkStart, posX, posY, velX, velY, flags, chunkBoxDrift } = state;
    const { h } = this;
    const reach = range + h + chunkBoxDrift;
    const around = { x0: x - reach, y0: y - reach, x1: x + reach, y1: y + reach };
    out.fill(range);
    for (let c = 0; c < numChunks; c++) {
      if (!chunkMeets(state, c, around)) continue;
      for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
        if ((flags[i] & (ALIVE | SPENT | HIDDEN)) !== ALIVE) continue;
        const dx = posX[i] - x;
        const dy = posY[i] - y;
        const distance = Math.sqrt(dx * dx + dy * dy);
        if (distance < 1.2 * h || distance > range) continue;
        if (velX[i] * velX[i] + velY[i] * velY[i] > SHADOW_SPEED * SHADOW_SPEED) continue;
        const angle = diamondAngle(dx, dy);
        const halfWidth = (0.75 * h) / distance;
        const last = Math.floor((angle + halfWidth) * QUADRANT_BINS);
        for (let k = Math.floor((angle - halfWidth) * QUADRANT_BINS); k <= last; k++) {
          const bin = (k + SHADOW_BINS) % SHADOW_BINS;
          if (distance < out[bin]) out[bin] = distance;
        }
      }
    }
  }
}
