// How much heat exotic matter may put into other materials, by material index.

import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { onTuningChange } from "../../state/tuning/liveTuning";

/** Exotic matter heats others to this share of their boiling point at most. */
export const BOIL_SHARE = 0.93;

/** K */
export const MELTING_POINT = new Float64Array(MATERIALS.length);
export const BOILING_POINT = new Float64Array(MATERIALS.length);
/** J/(kg·K) */
export const SPECIFIC_HEAT = new Float64Array(MATERIALS.length);

function refreshMaterials(): void {
  for (const [index, { meltingPoint, boilingPoint, specificHeat }] of MATERIALS.entries()) {
    MELTING_POINT[index] = meltingPoint;
    BOILING_POINT[index] = boilingPoint;
    SPECIFIC_HEAT[index] = specificHeat;
  }
}
refreshMaterials();
onTuningChange(refreshMaterials);

/** Heats a particle that is colder to a temperature; returns the rise, K. */
export function raiseTemp(state: SimState, particle: number, temperature: number): number {
  const { temp, chunkOf, chunkThermal } = state;
  const rise = temperature - temp[particle];
  if (!(rise > 0)) return 0;
  temp[particle] = temperature;
  if (temperature > state.hottest) state.hottest = temperature;
  chunkThermal[chunkOf[particle]] = 1;
  return rise;
}
