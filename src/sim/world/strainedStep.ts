// Shortens the steps that strain bonds more than a blow can: false strain makes bars bend and boards break.
import { availableEnergy } from "./energyBooks";
import type { SimWorld } from "./SimWorld";

/** Share of its energy that a blow turns into strain at most. */
const MOST_STRAIN = 0.5;
/** A strained step keeps this share of the length that its speeds give it. */
const LEAST_SHARE = 0.25;
/** Solid shots shorten it further, down to so many waves from particle to particle. */
const FOLLOWED_WAVES = 2;

/**
 * The length of the next substep, s, where speeds and bounds allow `longest`: less while the bonds of the last one held more
 * elastic energy than a blow can have given them. What flies as one strains nothing, so its energy doesn't count.
 */
export function strainedStep(world: SimWorld, longest: number, reference: number): number {
  const { info, time, elasticEnergy } = world;
  const available = availableEnergy(world);
  if (!info || available <= 0) return longest;
  // What is left beside a body in free flight may be nothing, or less by rounding.
  const most = MOST_STRAIN * Math.max(0, Math.max(available, world.lastKe) - world.rigid.ke);
  if (elasticEnergy <= most) return longest;
  let floor = (LEAST_SHARE * time.cfl * info.h) / Math.max(reference, 1e-9);
  // What pours, slides and rolls does so long after its blow.
  if (world.solidsThrown) {
    // Told by the peak, or the floor would give way to a run that heats up.
    const peak = Math.max(elasticEnergy, world.elasticPeak) / most;
    floor = Math.min(floor, (FOLLOWED_WAVES * Math.sqrt(peak) * info.h) / info.minSoundSpeed);
  }
  return Math.min(longest, Math.max(time.dt / Math.sqrt(elasticEnergy / most), floor));
}
