// The energy books of a run: what came in, and what of it may still turn into heat or speed. All in J.
import type { SimWorld } from "./SimWorld";

/** Share of its energy that a blow turns into strain at most. */
const MOST_STRAIN = 0.5;
/** Motion and heat may exceed the books by this factor, since those leave out what a fall adds. */
const MOST_GAIN = 1.1;

/** Energy that the run's matter has had at its disposal. */
export function availableEnergy(world: SimWorld): number {
  const { modules, reactAcc, heatAcc, electricAcc } = world;
  let energy = world.keInitial + world.jetWork + electricAcc.work + reactAcc.heated;
  for (const { work = 0, pushWork = 0, heated = 0 } of modules) energy = energy + work + pushWork + heated;
  energy = energy - heatAcc.vaporKEToGas - reactAcc.consumedKE - world.farKE;
  for (const { absorbed = 0 } of modules) energy -= absorbed;
  return energy;
}

/** The part of it that is neither motion nor strain nor heat yet: no more heat may come from plastic flow and contacts. */
export function heatBudget(world: SimWorld): number {
  // Where the passes lag behind the waves, bonds are strained more than their load strains them.
  const strain = world.elasticEnergy * world.bondParams.forceConf * world.bondParams.forceConf;
  return Math.max(0, availableEnergy(world) - world.lastKe - strain - world.heatReleased);
}

/**
 * An elastic energy that the bonds seem to hold, against the most that a blow can strain them with. Above 1 they are
 * strained by a substep that was too long for them. What flies as one strains nothing, so its energy doesn't count. A run
 * that starts at rest has no such measure.
 */
export function overstrain(world: SimWorld, elastic: number): number {
  if (world.keInitial === 0) return 0;
  return elastic / (MOST_STRAIN * (Math.max(availableEnergy(world), world.lastKe) - world.rigid.ke));
}

/** There is more motion and heat in the run than came in. */
export function hasGained(world: SimWorld): boolean {
  return world.lastKe + world.heatReleased > MOST_GAIN * availableEnergy(world);
}

/** All energy that the run has received: no single particle can carry more. */
export function energyCeiling(world: SimWorld): number {
  let energy = world.keInitial + world.jetWork + world.reactAcc.released + world.electricAcc.work;
  for (const { work = 0, blastJ = 0, heated = 0 } of world.modules) energy = energy + work + blastJ + heated;
  return energy;
}
