// The shear that plate material puts up when a part of it is pushed out of the plate: it springs back up to its elastic
// limit, and flows beyond it.
import type { Material } from "../../state/materials/material";

/** Elastic stiffness in shear, against the Young's modulus. */
const SHEAR_SHARE = 1 / 2.6;

/** Pull towards the plate of metal that is held over a distance `arm` (m), 1/s². */
export function shearStiffness({ youngModulus, density }: Material, arm: number): number {
  return (youngModulus * SHEAR_SHARE) / (density * arm * arm);
}

/** Acceleration at which metal that is held over a distance `arm` (m) flows, m/s². */
export function flowAcceleration({ yieldStrength, density }: Material, arm: number): number {
  return yieldStrength / Math.sqrt(3) / (density * arm);
}

/** The elastic part of an offset (m); what exceeds the limit adds to the set `given[at]` for good. */
export function elasticOffset(given: Float64Array, at: number, offset: number, limit: number): number {
  const elastic = offset - given[at];
  if (elastic > limit) {
    given[at] = offset - limit;
    return limit;
  }
  if (elastic < -limit) {
    given[at] = offset + limit;
    return -limit;
  }
  return elastic;
}

/** How far a spring of this stiffness (1/s²) moves in `dt` from an elastic offset: back, and never beyond. */
export function springMove(stiffness: number, elastic: number, dt: number): number {
  const pull = stiffness * dt * dt;
  return -(pull / (1 + pull)) * elastic;
}
