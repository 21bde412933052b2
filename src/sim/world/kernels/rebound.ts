// The rebound budget. Whatever corrects positions (bonds, contacts, plates) may give back the motion that it has taken from
// the run, less what has become heat, and no more. In long steps it would: it pushes harder than it was pressed.
import { openPass, overChunks, total } from "../../state/chunkPasses";
import { TALLY } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { limitRebound, weighRebound } from "./reboundPasses";

/** This share of a run's motion may be given before any was taken: a spinning body needs it. */
const GIVEN_SHARE = 0.02;
/** Rounding may add this share of the motion in a substep. */
const ROUNDING = 1e-6;

/** The budget of a run that starts with this kinetic energy, J. */
export function firstBudget(kinetic: number): number {
  return GIVEN_SHARE * kinetic;
}

/** What is left of it once `heat` joules more have become heat. */
export function lessHeat(budget: number, heat: number): number {
  return Math.max(0, budget - heat);
}

/**
 * After the solver, before velocities are taken: where its change would give more motion than the budget, J, holds, the
 * change is made smaller. Returns the budget with what was taken or given.
 */
export function holdRebound(state: SimState, dt: number, budget: number): number {
  const pass = openPass(state, dt);
  overChunks(state, "weigh_rebound", weighRebound);
  const gain = energy(state, TALLY.GAIN);
  if (gain <= Math.max(budget, ROUNDING * energy(state, TALLY.BEFORE))) return Math.max(budget - gain, 0);
  // With the share s of the change, the gain is s (gain − change) + s² change.
  const change = energy(state, TALLY.CHANGE);
  const slope = (gain - change) / 2;
  const share = (Math.sqrt(slope * slope + budget * change) - slope) / change;
  pass.back = (1 - share) * dt;
  overChunks(state, "limit_rebound", limitRebound);
  return 0;
}

/** What the pass has found in all blocks, J: it adds up m v², twice the energy. */
function energy(state: SimState, slot: number): number {
  return total(state, slot) / 2;
}
