// How large and how strong a projectile is, seen along its way.
import { SQRT3_HALF } from "../../state/lattice";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";

/** A shot with more kinetic energy per metre of depth × width is a fast one, J. */
const FAST_SHOT_ENERGY = 6e4;

interface ShotSize {
  /** Extent of its particles' centres across and along its way, m. */
  readonly width: number;
  readonly length: number;
  /** Area that its particles cover, m². */
  readonly area: number;
  readonly fast: boolean;
}

/** Measures the particles from `start` up to `end` along the unit vector (ux, uy). */
export function shotSize(state: SimState, start: number, end: number, ux: number, uy: number): ShotSize {
  const { h, posX, posY, velX, velY, matId } = state;
  const site = SQRT3_HALF * h * h;
  let energy = 0;
  let left = Number.POSITIVE_INFINITY;
  let right = Number.NEGATIVE_INFINITY;
  let back = Number.POSITIVE_INFINITY;
  let front = Number.NEGATIVE_INFINITY;
  for (let i = start; i < end; i++) {
    energy += 0.5 * MATERIALS[matId[i]].density * site * (velX[i] * velX[i] + velY[i] * velY[i]);
    const across = posY[i] * ux - posX[i] * uy;
    const along = posX[i] * ux + posY[i] * uy;
    left = Math.min(left, across);
    right = Math.max(right, across);
    back = Math.min(back, along);
    front = Math.max(front, along);
  }
  const width = right - left;
  return { width, length: front - back, area: (end - start) * site, fast: energy * (width + h) >= FAST_SHOT_ENERGY };
}
