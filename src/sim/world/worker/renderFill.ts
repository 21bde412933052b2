// Packs what is drawn of every particle into a render buffer. A buffer that comes back with what it was filled with
// before is only brought up to date.
import { PARTICLE_FLAGS } from "../../state/codes";
import {
  MATTER_WORD,
  MOTION_WORD,
  packMatter,
  packMotion,
  RECORD_WORDS,
  TOP_SPEED_CODE,
} from "../../state/renderRecord";
import type { SimState } from "../../state/SimState";

const { ALIVE, PINNED, CAND_STATIC, COMPRESSED, EXPOSED, BURNING, REACTING, FISSIONING, HIDDEN } = PARTICLE_FLAGS;

/** Fills that a buffer may lie behind and still be brought up to date. */
const LOGGED_FILLS = 8;
/** Ranges of rewritten particles that a fill can report. */
const MAX_RANGES = 256;

const SPEED_CODES = TOP_SPEED_CODE + 1;
/** Above all codes: no speed alone gives a heading. */
const NO_BLUR = 256;

/** Loose hot matter leaves streaks from this speed code on, about 7.7 m/s, and when it is hotter than this, K. */
const STREAK_CODE = 60;
const STREAK_HEAT = 900;
/** It may leave a glowing trail as well from here on, K and m/s. */
const GLOW_HEAT = 950;
const GLOW_SPEED = 25;

/** These flags, which nothing draws, make room for how far debris has faded, 0 to 15. */
const FADE_FLAGS = PINNED | CAND_STATIC | COMPRESSED | EXPOSED;
const FADE_BITS = Uint8Array.from(
  { length: 16 },
  (_, level) =>
    (level & 1 ? PINNED : 0) | (level & 2 ? CAND_STATIC : 0) | (level & 4 ? COMPRESSED : 0) | (level & 8 ? EXPOSED : 0),
);

/** The lowest speed of each code: looking one up is faster than a logarithm for every particle. */
const SPEED_CODE_MIN = Float64Array.from({ length: SPEED_CODES }, (_, code) => slowestOf(code));

function slowestOf(code: number): number {
  if (code === 0) return Number.NEGATIVE_INFINITY;
  let below = 0;
  let reached = 20000;
  for (;;) {
    const middle = (below + reached) / 2;
    if (!(middle > below && middle < reached)) return reached;
    if (Math.floor(63.75 * Math.log10(1 + middle)) >= code) reached = middle;
    else below = middle;
  }
}

/** The code of a speed in m/s, 0 for one that is not finite. */
export function speedCode(speed: number): number {
  if (!Number.isFinite(speed)) return 0;
  // Written out: the loop over the particles is faster without another one in it.
  let code = speed >= SPEED_CODE_MIN[128] ? 128 : 0;
  if (speed >= SPEED_CODE_MIN[code + 64]) code += 64;
  if (speed >= SPEED_CODE_MIN[code + 32]) code += 32;
  if (speed >= SPEED_CODE_MIN[code + 16]) code += 16;
  if (speed >= SPEED_CODE_MIN[code + 8]) code += 8;
  if (speed >= SPEED_CODE_MIN[code + 4]) code += 4;
  if (speed >= SPEED_CODE_MIN[code + 2]) code += 2;
  if (speed >= SPEED_CODE_MIN[code + 1]) code += 1;
  return code;
}

/** What a buffer was filled with. */
interface Fill {
  /** The state's `renderFrame`. */
  readonly stamp: number;
  readonly originX: number;
  readonly originY: number;
  readonly count: number;
}

/** A buffer while it is being filled: its words as floats and as integers. */
interface Target {
  readonly floats: Float32Array;
  readonly words: Uint32Array;
  readonly originX: number;
  readonly originY: number;
}

/** What the fill reads of its world. */
interface DrawnWorld {
  /** Raised by every start of a run. */
  readonly fillEpoch: number;
  /** Finds the particles that leave glowing trails among those it is offered. */
  readonly glow: { begin(): void; offer(particle: number, flags: number): void };
  /** `fadeOf` is the fade level of each particle, 0 to 15. */
  readonly debris: { readonly fadeOf: Uint8Array } | null;
}

export class RenderFill {
  /** Stamp of the last fill, and of the earlier fill that it brought up to date: −1 when it wrote every particle. */
  stamp = 0;
  since = -1;
  private readonly ranges = new Uint32Array(2 * MAX_RANGES);
  private rangeCount = 0;
  /** The last fills, the newest at the end. */
  private readonly log: Fill[] = [];
  /** Lowest speed code that gives a heading by itself. */
  private blurCode = NO_BLUR;

  constructor(private readonly world: DrawnWorld) {}

  /** Particles from this speed on get a heading, m/s; 0 for none. */
  setBlurSpeed(speed: number): void {
    this.blurCode = speed > 0 && Number.isFinite(speed) ? speedCode(speed) : NO_BLUR;
  }

  /** Fills the buffer. `stamp` and `epoch` tell what it holds from an earlier fill; −1 for nothing of use. */
  fill(state: SimState, buffer: ArrayBuffer, originX: number, originY: number, stamp = -1, epoch = -1): void {
    const count = state.n;
    const floats = new Float32Array(buffer, 0, RECORD_WORDS * count);
    const target = { floats, words: new Uint32Array(buffer, 0, RECORD_WORDS * count), originX, originY };
    // Whatever changes from now on is stamped with this fill or a later one.
    state.renderFrame++;
    this.world.glow.begin();
    // Stamps start afresh with every scene: the newest fill of that stamp is the one of this run.
    const earlier = epoch === this.world.fillEpoch ? this.log.findLast((fill) => fill.stamp === stamp) : undefined;
    if (earlier && earlier.originX === originX && earlier.originY === originY && earlier.count === count) {
      this.renew(state, target, stamp);
    } else {
      this.write(state, target, 0, count);
      this.since = -1;
      this.rangeCount = 0;
    }
    this.stamp = state.renderFrame;
    this.log.push({ stamp: this.stamp, originX, originY, count });
    if (this.log.length > LOGGED_FILLS) this.log.shift();
  }

  /** The ranges that the last fill rewrote, start and end of each; null when it wrote everything. */
  rewritten(): Uint32Array<ArrayBuffer> | null {
    return this.since < 0 ? null : this.ranges.slice(0, 2 * this.rangeCount);
  }

  /** Writes the chunks that changed since the fill of that stamp; neighbours among them make one range. */
  private renew(state: SimState, target: Target, stamp: number): void {
    const { numChunks, chunkStamp, chunkStart } = state;
    const { ranges } = this;
    let count = 0;
    for (let chunk = 0; chunk < numChunks; chunk++) {
      if (chunkStamp[chunk] < stamp) continue;
      const from = chunkStart[chunk];
      while (chunk + 1 < numChunks && chunkStamp[chunk + 1] >= stamp) chunk++;
      const to = chunkStart[chunk + 1];
      this.write(state, target, from, to);
      if (count < MAX_RANGES) {
        ranges[2 * count] = from;
        ranges[2 * count + 1] = to;
      }
      count++;
    }
    const reported = count <= MAX_RANGES;
    this.since = reported ? stamp : -1;
    this.rangeCount = reported ? count : 0;
  }

  /** Writes the records of the particles from `from` up to but without `to`. */
  private write(state: SimState, { floats, words, originX, originY }: Target, from: number, to: number): void {
    const { posX, posY, velX, velY, temp, damage, matId, bondCount, seed, flags } = state;
    const { glow, debris } = this.world;
    const fadeOf = debris?.fadeOf ?? null;
    const { blurCode } = this;
    let code = 0;
    for (let i = from; i < to; i++) {
      const flag = flags[i];
      const vx = velX[i];
      const vy = velY[i];
      const bonds = bondCount[i];
      const kelvin = Math.floor(Math.min(65535, temp[i]));
      const harm = Math.floor(Math.min(15, 15 * damage[i]));
      const reacts = (flag & (FISSIONING | REACTING)) !== 0 ? 1 : 0;

      const speed = Math.sqrt(vx * vx + vy * vy);
      // Neighbours are about as fast: most often the last code still holds.
      if (!(speed >= SPEED_CODE_MIN[code] && speed < SPEED_CODE_MIN[code + 1])) code = speedCode(speed);
      const burns = (flag & BURNING) !== 0;
      const streaks = code >= STREAK_CODE && (burns || (bonds === 0 && kelvin > STREAK_HEAT));
      let heading = 0;
      if (streaks || code >= blurCode) {
        if (bonds === 0 && kelvin >= GLOW_HEAT && speed >= GLOW_SPEED) glow.offer(i, flag);
        heading = Math.floor(((Math.atan2(vy, vx) + Math.PI) / (2 * Math.PI)) * 255) || 255;
      }

      let shown = (flag & 255 & ~FADE_FLAGS) | (fadeOf === null ? 0 : FADE_BITS[fadeOf[i]]);
      if ((flag & HIDDEN) !== 0) shown &= ~ALIVE;

      const at = RECORD_WORDS * i;
      floats[at] = posX[i] - originX;
      floats[at + 1] = posY[i] - originY;
      words[at + MATTER_WORD] = packMatter(matId[i], harm, bonds, reacts, kelvin);
      words[at + MOTION_WORD] = packMotion(shown, seed[i], heading, code);
    }
  }
}
