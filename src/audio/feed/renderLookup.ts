// Finds in a frame's render records what the sound wants to know: the material at a place, the width of a shot, and
// the plates ahead of it.

import { PARTICLE_FLAGS } from "../../sim/state/codes";
import {
  type FrameRecords,
  MATTER_WORD,
  MOTION_WORD,
  RECORD_WORDS,
  recordMaterial,
  recordSpeed,
} from "../../sim/state/renderRecord";

/** Particles from `start` up to but without `end`. */
export interface ParticleRange {
  readonly start: number;
  readonly end: number;
}

/** How a projectile is launched. */
export interface ShotPlan {
  readonly range: ParticleRange;
  /** Unit vector. */
  readonly dir: readonly [number, number];
  /** m/s */
  readonly speed: number;
}

/** A lookup looks at about so many particles. */
const MOST_LOOKED_AT = 6000;

export function isAlive(words: Uint32Array, particle: number): boolean {
  return (words[RECORD_WORDS * particle + MOTION_WORD] & PARTICLE_FLAGS.ALIVE) !== 0;
}

/** The average speed of what is left of a body, m/s; 0 when nothing is. */
export function meanSpeed({ words, count }: FrameRecords, { start, end }: ParticleRange): number {
  let n = 0;
  let sum = 0;
  for (let i = start; i < Math.min(count, end); i++) {
    if (!isAlive(words, i)) continue;
    n++;
    sum += recordSpeed(words[RECORD_WORDS * i + MOTION_WORD]);
  }
  return n === 0 ? 0 : sum / n;
}

/** What a frame has of some ranges. */
function clipRanges(ranges: readonly ParticleRange[], count: number): ParticleRange[] {
  return ranges
    .map(({ start, end }) => ({ start: Math.max(0, start), end: Math.min(count, end) }))
    .filter(({ start, end }) => start < end);
}

/** The material of the particle nearest to a point of the world, or −1; among all particles when no ranges are given. */
export function materialNear(
  { floats, words, count, originX, originY }: FrameRecords,
  x: number,
  y: number,
  ranges: readonly ParticleRange[] | null,
  cap = MOST_LOOKED_AT,
): number {
  const clipped = clipRanges(ranges ?? [{ start: 0, end: count }], count);
  const total = clipped.reduce((sum, { start, end }) => sum + end - start, 0);
  const stride = Math.max(1, Math.ceil(total / cap));
  const px = x - originX;
  const py = y - originY;
  let best = -1;
  let least = Number.POSITIVE_INFINITY;
  const look = (from: number, to: number, every: number) => {
    for (let i = from; i < to; i += every) {
      if (!isAlive(words, i)) continue;
      const dx = floats[RECORD_WORDS * i] - px;
      const dy = floats[RECORD_WORDS * i + 1] - py;
      const away = dx * dx + dy * dy;
      if (away >= least) continue;
      least = away;
      best = i;
    }
  };
  for (const { start, end } of clipped) look(start, end, stride);
  if (best < 0) return -1;
  const home = clipped.find(({ start, end }) => best >= start && best < end);
  // Neighbours in the list are most often neighbours in the body.
  if (stride > 1 && home) look(Math.max(home.start, best - stride), Math.min(home.end, best + stride + 1), 1);
  return recordMaterial(words[RECORD_WORDS * best + MATTER_WORD]);
}

/** In the frame's coordinates, m. */
interface ShotExtent {
  /** Centre of what is left of the projectile. */
  readonly cx: number;
  readonly cy: number;
  /** The farthest that it reaches beside its axis. */
  readonly half: number;
  /** About how far its particles are apart. */
  readonly h: number;
}

/** Null when nothing of the projectile is left, or it isn't there yet. */
export function shotExtent({ floats, words, count }: FrameRecords, { range, dir }: ShotPlan): ShotExtent | null {
  const [dirX, dirY] = dir;
  const end = Math.min(count, range.end);
  let n = 0;
  let cx = 0;
  let cy = 0;
  for (let i = range.start; i < end; i++) {
    if (!isAlive(words, i)) continue;
    n++;
    cx += floats[RECORD_WORDS * i];
    cy += floats[RECORD_WORDS * i + 1];
  }
  if (n === 0) return null;
  cx /= n;
  cy /= n;
  let half = 0;
  let front = Number.NEGATIVE_INFINITY;
  let back = Number.POSITIVE_INFINITY;
  for (let i = range.start; i < end; i++) {
    if (!isAlive(words, i)) continue;
    const dx = floats[RECORD_WORDS * i] - cx;
    const dy = floats[RECORD_WORDS * i + 1] - cy;
    const along = dx * dirX + dy * dirY;
    half = Math.max(half, Math.abs(dy * dirX - dx * dirY));
    front = Math.max(front, along);
    back = Math.min(back, along);
  }
  return { cx, cy, half, h: Math.sqrt(Math.max(2 * half * (front - back), 1e-12) / n) };
}

/** A particle ahead of a shot: how far along its line, and how far beside it, m. */
interface NearParticle {
  readonly index: number;
  readonly along: number;
  readonly across: number;
  readonly material: number;
}

/** What a shot has to get through in one go: from `a` to `b` along its line, m. */
export interface PlateFaces {
  readonly a: number;
  readonly b: number;
  /** The most frequent material. */
  readonly mat: number;
}

/**
 * The plates on the line from (cx, cy), in order, and all particles near the line. A plate ends where the particles
 * within `core` of the line leave a `gap`.
 */
export function platesAlongShot(
  { floats, words, count }: FrameRecords,
  ranges: readonly ParticleRange[],
  cx: number,
  cy: number,
  [dirX, dirY]: readonly [number, number],
  core: number,
  gap: number,
  nearWidth: number,
): { plates: PlateFaces[]; near: NearParticle[] } {
  const near: NearParticle[] = [];
  for (const { start, end } of clipRanges(ranges, count)) {
    for (let i = start; i < end; i++) {
      if (!isAlive(words, i)) continue;
      const dx = floats[RECORD_WORDS * i] - cx;
      const dy = floats[RECORD_WORDS * i + 1] - cy;
      const along = dx * dirX + dy * dirY;
      const across = Math.abs(dy * dirX - dx * dirY);
      if (along <= 0 || across > nearWidth) continue;
      near.push({ index: i, along, across, material: recordMaterial(words[RECORD_WORDS * i + MATTER_WORD]) });
    }
  }
  const line = near.filter(({ across }) => across <= core).sort((p, q) => p.along - q.along);
  const plates: PlateFaces[] = [];
  let first = 0;
  for (let k = 1; k <= line.length; k++) {
    if (k < line.length && line[k].along - line[k - 1].along <= gap) continue;
    plates.push({ a: line[first].along, b: line[k - 1].along, mat: mostFrequent(line.slice(first, k)) });
    first = k;
  }
  return { plates, near };
}

/** Of several as frequent ones, the material that was so first. */
function mostFrequent(particles: readonly NearParticle[]): number {
  const counts = new Map<number, number>();
  let most = 0;
  let winner = -1;
  for (const { material } of particles) {
    const n = (counts.get(material) ?? 0) + 1;
    counts.set(material, n);
    if (n <= most) continue;
    most = n;
    winner = material;
  }
  return winner;
}
