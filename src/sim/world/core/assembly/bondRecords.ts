// The final bond pass of threads that share it. As `threads/poolJobs.ts` and `threads/poolReplay.ts`.
import { StateViews } from "../../../state/stateViews";
import {
  closeRange,
  heatRanges,
  openRange,
  recordBreak,
  recordCorrection,
  recordHeat,
  replayRange,
  someReachIn,
} from "../../threads/poolRecords";
import { AtOnce, sweepRange } from "./bonds";
import { lane, pool } from "./layout";

/**
 * Stands in for `AtOnce` while lanes share the pass: positions and the bonds' own damage change at
 * once, but corrections, heat and breaks are only recorded. It has no fields, so a null reference
 * serves as the instance.
 */
@unmanaged
class BondRecords {
  correct(state: StateViews, chunk: i32, corr: f64): void {
    recordCorrection(state, pool, lane, chunk, corr);
  }
  heat(_state: StateViews, b: i32, heat: f64): void {
    recordHeat(pool, lane, b, heat);
  }
  broken(_state: StateViews, b: i32, energy: f64): void {
    recordBreak(pool, lane, b, energy);
  }
}

export function sliceBonds(state: StateViews, from: i32, to: i32): void {
  for (let r = from; r < to; r++) {
    // Bonds that reach in from a list wait for `replayBonds`; here the range only gets a mark, 1
    // or 0, for whether there are any.
    if (state.rangeList[r] !== 0) {
      pool.counts[4 * r] = someReachIn(state, r) ? 1 : 0;
      continue;
    }
    openRange(pool, lane, r);
    // The sweep is an argument, so it runs before `closeRange` and its records fall between
    // opening and closing.
    closeRange(pool, lane, r, sweepRange(state, changetype<BondRecords>(0), r));
  }
}

/**
 * Goes through the ranges in ascending order, so the outcome does not depend on which lane swept
 * which range. Needs the marks and records of `sliceBonds` for all of them.
 */
export function replayBonds(state: StateViews, ranges: i32): i32 {
  let heated = 0;
  for (let r = 0; r < ranges; r++) {
    if (state.rangeList[r] === 0) heated += replayRange(state, pool, r);
    else if (pool.counts[4 * r] !== 0) state.bondStats.elastic += sweepRange(state, changetype<AtOnce>(0), r);
  }
  return heated;
}

export function heatBonds(state: StateViews, from: i32, to: i32): void {
  heatRanges(state, pool, from, to);
}
