// The outlines of rounds, as flat x, y lists, and the lengths that every drawing of a round agrees on. Metres.
import { materialById } from "../../sim/state/materials/materials";
import type { ProjectileParams } from "./model";

/** The narrow end of a boat tail, as a share of the radius. */
export const BOAT_TAIL_RADIUS = 0.85;

/** Radius of a nose, as a share of the full one, at a fraction of its length: 0 where it starts, 1 at the tip. */
export function noseRadius(fraction: number, pointiness: number): number {
  return Math.max(0, 1 - fraction * fraction) ** pointiness;
}

/** The other side of the axis, from the front back to the base: it closes an outline of which this is the lower side. */
export function upperSide(lower: readonly number[]): number[] {
  const upper: number[] = [];
  for (let i = lower.length - 2; i >= 0; i -= 2) upper.push(lower[i], -lower[i + 1]);
  return upper;
}

/** The outline whose lower side ends at the tip. */
function closeAtTip(lower: readonly number[]): number[] {
  return [...lower, ...upperSide(lower.slice(0, -2))];
}

/** A whole round, centred on its length. */
export function ogiveOutline(
  diameter: number,
  length: number,
  noseLength: number,
  pointiness: number,
  boatTail: number,
): number[] {
  const radius = diameter / 2;
  const base = -length / 2;
  const noseStart = length / 2 - noseLength;
  const lower: number[] = [];
  if (boatTail > 0) lower.push(base, -BOAT_TAIL_RADIUS * radius, base + boatTail * length, -radius);
  else lower.push(base, -radius);
  lower.push(noseStart, -radius);
  for (let k = 1; k <= 16; k++) lower.push(noseStart + (noseLength * k) / 16, -radius * noseRadius(k / 16, pointiness));
  return closeAtTip(lower);
}

/** The last `tipLength` of a nose that ends at `frontX`. */
export function noseOutline(
  radius: number,
  noseLength: number,
  pointiness: number,
  tipLength: number,
  frontX: number,
): number[] {
  const start = Math.max(0, 1 - tipLength / noseLength);
  const lower: number[] = [];
  for (let k = 0; k <= 12; k++) {
    const fraction = start + ((1 - start) * k) / 12;
    lower.push(frontX - noseLength + noseLength * fraction, -radius * noseRadius(fraction, pointiness));
  }
  return closeAtTip(lower);
}

export function rectOutline(x0: number, x1: number, halfHeight: number): number[] {
  return boxOutline(x0, x1, -halfHeight, halfHeight);
}

export function boxOutline(x0: number, x1: number, y0: number, y1: number): number[] {
  return [x0, y0, x1, y0, x1, y1, x0, y1];
}

export function shiftOutline(points: readonly number[], dx: number): number[] {
  return points.map((value, i) => (i % 2 === 0 ? value + dx : value));
}

/** The same outline on the other side of the axis. */
export function mirrorOutline(points: readonly number[]): number[] {
  return points.map((value, i) => (i % 2 === 0 ? value : -value));
}

/** Length of the ballistic cap. */
export function windshieldLength({ windshield, length }: ProjectileParams): number {
  return windshield ? Math.min(Math.max(windshield.length, 0), 0.45 * length) : 0;
}

/** Length of the body's nose: short and blunt where a ballistic cap hides it. */
export function noseLength({ windshield, caliber, noseFraction }: ProjectileParams, bodyLength: number): number {
  return windshield ? Math.min(0.8 * caliber, 0.1 * bodyLength) : Math.max(noseFraction, 0) * bodyLength;
}

/** Where a base fuze lies: distances from the base of the round, and widths. */
interface FuzeLayout {
  readonly fuzeFrom: number;
  readonly pelletFrom: number;
  readonly chargeFrom: number;
  readonly fuzeWidth: number;
  readonly pelletWidth: number;
}

/** How long a delay pellet burns for this time, s. */
export function delayPelletLength(delay: number): number {
  return delay * (materialById("delay_pellet").energetic?.frontSpeed ?? 0);
}

export function fuzeLayout(caliber: number, bodyLength: number, delay: number): FuzeLayout {
  const fuzeFrom = Math.max(0.15 * caliber, 0.05 * bodyLength);
  const pelletFrom = fuzeFrom + 0.2 * caliber;
  const chargeFrom = pelletFrom + delayPelletLength(delay);
  return { fuzeFrom, pelletFrom, chargeFrom, fuzeWidth: 0.3 * caliber, pelletWidth: 0.2 * caliber };
}
