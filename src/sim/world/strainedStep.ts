// Shortens the steps that strain bonds more than a blow can: false strain makes bars bend and boards break.
import type { SimState } from "../state/SimState";
import { availableEnergy } from "./energyBooks";
import type { SimWorld } from "./SimWorld";

/** Share of its energy that a blow turns into strain at most. */
const MOST_STRAIN = 0.5;
/** A strained step keeps this share of the length that its speeds give it. */
const LEAST_SHARE = 0.25;
/** Masonry allows for long steps by itself: much shorter ones would crack it further than the blow does. */
const LEAST_MASONRY_SHARE = 0.5;
/** Solid shots shorten it further, down to so many waves from particle to particle. */
const FOLLOWED_WAVES = 2;

/**
 * The length of the next substep, s, where speeds and bounds allow `longest`: less while the bonds of the last one held more
 * elastic energy than a blow can have given them. What flies as one strains nothing, so its energy doesn't count.
 */
export function strainedStep(world: SimWorld, longest: number, reference: number): number {
  const { state, info, time, elasticEnergy } = world;
  const available = availableEnergy(world);
  if (!state || !info || available <= 0) return longest;
  const most = MOST_STRAIN * (Math.max(available, world.lastKe) - world.rigid.ke);
  if (elasticEnergy <= most) return longest;
  const share = isMostlyMasonry(state, world.lastActiveChunks) ? LEAST_MASONRY_SHARE : LEAST_SHARE;
  let floor = (share * time.cfl * info.h) / Math.max(reference, 1e-9);
  // Liquids and grains pour on long after their blow.
  if (world.solidsThrown) {
    // Told by the peak, or the floor would give way to a run that heats up.
    const peak = Math.max(elasticEnergy, world.elasticPeak) / most;
    floor = Math.min(floor, (FOLLOWED_WAVES * Math.sqrt(peak) * info.h) / info.minSoundSpeed);
  }
  return Math.min(longest, Math.max(time.dt / Math.sqrt(elasticEnergy / most), floor));
}

function isMostlyMasonry({ numChunks, stoneChunk, chunkActive }: SimState, awake: number): boolean {
  let count = 0;
  for (let c = 0; c < numChunks; c++) if (stoneChunk[c] !== 0 && chunkActive[c] !== 0) count++;
  return count > awake / 2;
}
