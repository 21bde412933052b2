// The energy books of a run: what came in, and what of it may still turn into heat or speed. All in J.
import type { SimWorld } from "./SimWorld";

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
export function heatBudget(world: SimWorld, forceConf: number): number {
  // Where the passes lag behind the waves, bonds are strained more than their load strains them.
  const strain = world.elasticEnergy * forceConf * forceConf;
  return Math.max(0, availableEnergy(world) - world.lastKe - strain - world.heatReleased);
}

/** All energy that the run has received: no single particle can carry more. */
export function energyCeiling(world: SimWorld): number {
  let energy = world.keInitial + world.jetWork + world.reactAcc.released + world.electricAcc.work;
  for (const { work = 0, blastJ = 0, heated = 0 } of world.modules) energy = energy + work + blastJ + heated;
  return energy;
}
