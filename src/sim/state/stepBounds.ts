// How long a step and how fast a drive the materials of a scene allow.
import type { BakeInfo } from "./bakeInfo";
import type { BakeRun } from "./bakeRun";
import { isSolid, type Material, soundSpeed } from "./material";
import { MATERIALS } from "./materials";
import { NEUTRON_SPEED } from "./neutronFacts";

/**
 * Derives from the materials a scene has met, and from its cell size, stiffness and gravity, how
 * long each kind of time step may be and how fast waves and blasts are taken to run. The materials
 * are sorted into solids, conductors and explosives, and the strictest member of each group sets
 * the bound. A group without members sets no limit: times become infinite and speeds zero.
 */
export type StepBounds = Pick<
  BakeInfo,
  "dtHeat" | "maxSoundSpeed" | "maxGravityDt" | "maxReactionDt" | "blastDriveSpeed" | "maxNeutronDt"
>;

/**
 * Infinity is the neutral start, so an empty list gives no bound.
 */
function least(values: readonly number[]): number {
  return Math.min(Number.POSITIVE_INFINITY, ...values);
}

function greatest(values: readonly number[]): number {
  return Math.max(0, ...values);
}

/** The materials that some lattice site of the scene had, kept or not. */
export function materialsMet({ met }: BakeRun): Material[] {
  return MATERIALS.filter((_, index) => met[index] === 1);
}

export function stepBounds(run: BakeRun): StepBounds {
  const { h, maxStiff, scene } = run;
  const { gravity = 0 } = scene;
  const materials = materialsMet(run);
  const solids = materials.filter(isSolid);
  const explosives = materials.flatMap(({ energetic }) => energetic ?? []);
  const conductors = materials.filter(({ thermalConductivity }) => thermalConductivity > 0);
  const nuclear = materials.some((material) => material.nuclear);
  const fronts = explosives.map(({ frontSpeed }) => frontSpeed).filter((speed) => speed > 0);

  // Grows with the square of the cell size: halving h quarters the allowed step.
  const heatTime = ({ density, specificHeat, thermalConductivity }: Material) =>
    (0.144 * density * specificHeat * h * h) / thermalConductivity;
  // Divides by gravity, so it is used only when gravity is above 0. A maxStiff below 1 counts as 1
  // and cannot lengthen the step.
  const sagTime = ({ tensileStrength, yieldStrength, youngModulus }: Material) =>
    0.5 * Math.sqrt((Math.min(tensileStrength, yieldStrength) * h) / (youngModulus * Math.max(1, maxStiff) * gravity));
  // The heat step never exceeds 0.4 * 0.05 = 0.02. The blast drive is half the fastest front, held
  // within 2500 to 5000: a front of 7000 gives 3500, one of 4000 gives 2500, as does a nuclear
  // scene without fronts.
  return {
    dtHeat: 0.4 * Math.min(0.05, least(conductors.map(heatTime))),
    maxSoundSpeed: greatest(solids.map(soundSpeed)),
    maxGravityDt: gravity > 0 ? least(solids.map(sagTime)) : Number.POSITIVE_INFINITY,
    maxReactionDt: least(fronts.map((speed) => (2 * h) / speed)),
    blastDriveSpeed: explosives.length > 0 || nuclear ? Math.min(5000, Math.max(2500, 0.5 * greatest(fronts))) : 0,
    maxNeutronDt: nuclear ? (2 * h) / NEUTRON_SPEED : Number.POSITIVE_INFINITY,
  };
}
