// Runs whole substeps until a display frame's worth of simulated time is covered.
import type { SimWorld } from "./SimWorld";
import { runSubstep } from "./substep";

/** A longer wait between two steps counts as this, ms. */
const LONGEST_WAIT = 100;
/** Weight of the newest step in the mean cost of a substep. */
const COST_WEIGHT = 0.2;

export interface StepResult {
  readonly substeps: number;
  /** A limit ended the step before its time was covered. */
  readonly capped: boolean;
  /** Wall time that it took. */
  readonly elapsedMs: number;
  /** Simulated time that it covered, s. */
  readonly simAdvance: number;
}

/** Covers `advance` simulated seconds within `budgetMs` of wall time and `maxSubsteps`; the first substep always runs. */
export function stepWorld(
  world: SimWorld,
  advance: number,
  budgetMs: number,
  maxSubsteps: number,
  wallNowMs: number,
): StepResult {
  const { time, vacuum, beams } = world;
  const waited = world.lastWall >= 0 ? Math.min(LONGEST_WAIT, Math.max(0, wallNowMs - world.lastWall)) : 0;
  world.wallNowMs = wallNowMs;
  world.lastWall = wallNowMs;
  if (vacuum.active) vacuum.screen(time.speedMode === "manual" ? null : (waited / 1000) * time.autoMul);

  const start = performance.now();
  let simAdvance = 0;
  let substeps = 0;
  let capped = false;
  while (simAdvance < advance) {
    capped = substeps >= maxSubsteps || (substeps > 0 && performance.now() - start > budgetMs);
    if (capped) break;
    runSubstep(world);
    // The length chosen for the coming substep.
    simAdvance += time.dt;
    substeps++;
    if (beams.born) {
      // The frame shows the beam where it starts.
      beams.born = false;
      break;
    }
  }
  world.debris?.advance(waited);
  const elapsedMs = performance.now() - start;
  if (substeps > 0) world.substepCostMs += COST_WEIGHT * (elapsedMs / substeps - world.substepCostMs);
  return { substeps, capped, elapsedMs, simAdvance };
}
