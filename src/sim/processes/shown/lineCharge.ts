// Blasts that belong together, and whether they lie along a line: a long charge sends out a capsule-shaped wave, from
// each of its sections as that goes off.
import { TNT_ENERGY } from "../blast/airBlastFits";

export const SECTIONS = 8;
const MOST_POINTS = 256;
/** A point is x, y, joules and the time of its blast. */
const POINT = 4;
/** A charge counts as long from this ratio of its half-length to its scale on. */
const LEAST_CORE = 0.25;

/** Blasts that are still gathered into one source. */
export interface PendingBlast {
  /** Sums of position × energy, and energy: J. */
  sx: number;
  sy: number;
  e: number;
  /** Simulated time of the first and the last blast, s. */
  readonly first: number;
  last: number;
  points: number[];
}

/** The capsule that a long charge's wave starts from. */
interface LineCharge {
  /** Unit vector along the charge. */
  readonly ax: number;
  readonly ay: number;
  /** Half the length of the middle line, and the radius around it, m. */
  readonly core: number;
  readonly rt: number;
  /** When each section goes off after the first, s. */
  readonly delays: readonly number[];
}

/** Cube root of the kilograms of TNT that have this energy. */
export function blastScale(joules: number): number {
  return Math.cbrt(joules / TNT_ENERGY);
}

export function pendingBlast(x: number, y: number, joules: number, time: number): PendingBlast {
  return { sx: x * joules, sy: y * joules, e: joules, first: time, last: time, points: [x, y, joules, time] };
}

export function addBlast(pending: PendingBlast, x: number, y: number, joules: number, time: number): void {
  pending.sx += x * joules;
  pending.sy += y * joules;
  pending.e += joules;
  pending.last = time;
  if (pending.points.length >= POINT * MOST_POINTS) pending.points = halvePoints(pending.points);
  pending.points.push(x, y, joules, time);
}

/** Joins every two consecutive points; an odd last one stays as it is. */
export function halvePoints(points: readonly number[]): number[] {
  const halved: number[] = [];
  let at = 0;
  for (; at + 2 * POINT <= points.length; at += 2 * POINT) {
    const e0 = points[at + 2];
    const e1 = points[at + POINT + 2];
    const share = e0 + e1 > 0 ? e1 / (e0 + e1) : 0.5;
    const between = (k: number) => points[at + k] + share * (points[at + POINT + k] - points[at + k]);
    halved.push(between(0), between(1), e0 + e1, between(3));
  }
  halved.push(...points.slice(at));
  return halved;
}

/** The line through blasts around their centre (cx, cy), whose scale is `scale` m; null when they are no long charge. */
export function fitLineCharge({ points }: PendingBlast, cx: number, cy: number, scale: number): LineCharge | null {
  if (points.length < 3 * POINT) return null;
  let energy = 0;
  let xx = 0;
  let yy = 0;
  let xy = 0;
  for (let at = 0; at < points.length; at += POINT) {
    const dx = points[at] - cx;
    const dy = points[at + 1] - cy;
    const joules = points[at + 2];
    energy += joules;
    xx += joules * dx * dx;
    yy += joules * dy * dy;
    xy += joules * dx * dy;
  }
  if (!(energy > 0)) return null;
  xx /= energy;
  yy /= energy;
  xy /= energy;
  const mean = (xx + yy) / 2;
  const spread = Math.sqrt(((xx - yy) / 2) ** 2 + xy * xy);
  const core = Math.sqrt(3 * (mean + spread)) - Math.sqrt(3 * Math.max(0, mean - spread));
  if (!(core > LEAST_CORE * scale)) return null;
  const angle = 0.5 * Math.atan2(2 * xy, xx - yy);
  const ax = Math.cos(angle);
  const ay = Math.sin(angle);
  return { ax, ay, core, rt: capsuleRadius(core, scale), delays: sectionDelays(points, cx, cy, ax, ay, core) };
}

/** Radius of the capsule around a middle line that holds as much as a ball of this radius. */
function capsuleRadius(core: number, ball: number): number {
  const volume = (4 / 3) * ball ** 3;
  let low = 0;
  let high = ball;
  for (let step = 0; step < 40; step++) {
    const r = (low + high) / 2;
    if ((4 / 3) * r ** 3 + 2 * core * r * r < volume) low = r;
    else high = r;
  }
  return (low + high) / 2;
}

/** When each section goes off; one without blasts lies between its neighbours in time too. */
function sectionDelays(
  points: readonly number[],
  cx: number,
  cy: number,
  ax: number,
  ay: number,
  core: number,
): number[] {
  const energy = new Float64Array(SECTIONS);
  const delay = new Float64Array(SECTIONS);
  let start = Number.POSITIVE_INFINITY;
  for (let at = 0; at < points.length; at += POINT) start = Math.min(start, points[at + 3]);
  for (let at = 0; at < points.length; at += POINT) {
    const along = (points[at] - cx) * ax + (points[at + 1] - cy) * ay;
    const section = Math.min(SECTIONS - 1, Math.max(0, Math.floor(((along + core) / (2 * core)) * SECTIONS)));
    energy[section] += points[at + 2];
    delay[section] += points[at + 2] * (points[at + 3] - start);
  }
  const filled = [...energy.keys()].filter((section) => energy[section] > 0);
  for (const section of filled) delay[section] /= energy[section];
  return Array.from(delay, (_, section) => {
    const before = filled.findLast((other) => other <= section) ?? filled[0];
    const after = filled.find((other) => other >= section) ?? before;
    const share = after > before ? (section - before) / (after - before) : 0;
    return delay[before] + share * (delay[after] - delay[before]);
  });
}
