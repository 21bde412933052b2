// The map of a blast's light: how far it shines in every direction. The simulation writes it and the page reads it.
import { TNT_ENERGY } from "../blast/airBlastFits";

/** Lights in a frame; each has a map. */
export const MAX_BLAST_LIGHTS = 2;
/** Directions of a map: this many for each of the four quadrants. */
export const QUADRANT_BINS = 128;
export const SHADOW_BINS = 4 * QUADRANT_BINS;
/** Position, range and energy come before the distances. */
export const LIGHT_HEAD = 4;

/** Radius of a flash for each cube root of a kilogram of TNT, m. */
const RADIUS_SCALE = 0.9;

/** How large the lamp is that lights up a blast's surroundings, m. */
export function lightRadius(joules: number): number {
  return RADIUS_SCALE * Math.cbrt(joules / TNT_ENERGY);
}

/** The direction of a vector as a number from 0 to 4, anticlockwise from +x: cheaper than an angle, and as even. */
export function diamondAngle(dx: number, dy: number): number {
  // No vector at all points to +x.
  const size = Math.abs(dx) + Math.abs(dy) || 1;
  if (dy >= 0) return dx >= 0 ? dy / size : 1 - dx / size;
  return dx < 0 ? 2 - dy / size : 3 + dx / size;
}
