// How long a step and how fast a drive the materials of a scene allow.
import type { BakeInfo } from "../bakeInfo";
import { isSolid, type Material, soundSpeed } from "../materials/material";
import { NEUTRON_SPEED } from "../materials/neutronFacts";
import { type BakeRun, materialsMet } from "./bakeRun";

type StepBounds = Pick<
  BakeInfo,
  "dtHeat" | "maxSoundSpeed" | "minSoundSpeed" | "maxGravityDt" | "maxReactionDt" | "blastDriveSpeed" | "maxNeutronDt"
>;

/**
 * Each bound comes from the most demanding material met. An empty list makes `Math.min` infinite,
 * so a missing kind of material sets no limit; `dtHeat` still stays at or below 0.4 × 0.05 = 0.02.
 */
export function stepBounds(run: BakeRun): StepBounds {
  const { h, maxStiff, scene } = run;
  const { gravity = 0 } = scene;
  const materials = materialsMet(run);
  const solids = materials.filter(isSolid);
  // A conductivity of zero would put a zero under the division in `heatTime`.
  const conductors = materials.filter(({ thermalConductivity }) => thermalConductivity > 0);
  const explosives = materials.flatMap(({ energetic }) => energetic ?? []);
  const fronts = explosives.map(({ frontSpeed }) => frontSpeed).filter((speed) => speed > 0);
  const nuclear = materials.some((material) => material.nuclear);

  // Grows with the square of the spacing: halving `h` quarters the time.
  const heatTime = ({ density, specificHeat, thermalConductivity }: Material) =>
    (0.144 * density * specificHeat * h * h) / thermalConductivity;
  // The weaker of the two strengths counts. Used only under positive gravity, which is a divisor
  // here.
  const sagTime = ({ tensileStrength, yieldStrength, youngModulus }: Material) =>
    0.5 * Math.sqrt((Math.min(tensileStrength, yieldStrength) * h) / (youngModulus * maxStiff * gravity));
  // Half the fastest front is held between 2500 and 5000: 8000 gives 4000, and a nuclear scene
  // without fronts gives 2500.
  const drives = explosives.length > 0 || nuclear;
  return {
    dtHeat: 0.4 * Math.min(0.05, ...conductors.map(heatTime)),
    maxSoundSpeed: Math.max(0, ...solids.map(soundSpeed)),
    minSoundSpeed: Math.min(...solids.map(soundSpeed)),
    maxGravityDt: gravity > 0 ? Math.min(...solids.map(sagTime)) : Number.POSITIVE_INFINITY,
    maxReactionDt: Math.min(...fronts.map((speed) => (2 * h) / speed)),
    blastDriveSpeed: drives ? Math.min(5000, Math.max(2500, 0.5 * Math.max(0, ...fronts))) : 0,
    maxNeutronDt: nuclear ? (2 * h) / NEUTRON_SPEED : Number.POSITIVE_INFINITY,
  };
}
