// Threads that share a final bond pass write down what depends on the order of the bonds; the simulation worker then does
// it in the order of one thread. As `threads/poolJobs.ts` and `threads/poolReplay.ts`.
import { BondPass } from "../../../state/passes";
import { StateViews } from "../../../state/stateViews";
import { bookBreak, correctNow, giveHeat } from "../../kernels/bondLaw";
import { F32s, I32s } from "./arrays";
import { AtOnce, reachesIn, sweepRange } from "./bonds";
import { pool } from "./layout";

/** Largest correction of each awake chunk, the chunks that have one, and their number: this thread's own. */
let lmax = changetype<F32s>(0);
let touched = changetype<I32s>(0);
let ntouched = changetype<I32s>(0);
/** The next record of each kind. */
let heats = 0;
let breaks = 0;
let wakes = 0;

@unmanaged
class BondRecords {
  correct(state: StateViews, pass: BondPass, chunk: i32, corr: f64): void {
    if (state.chunkActive[chunk] === 0) {
      state.chunkStamp[chunk] = <i32>pass.renderFrame;
      pool.WI[wakes] = chunk;
      pool.WA[wakes++] = corr;
      return;
    }
    const before = lmax[chunk];
    if (!(corr > before)) return;
    lmax[chunk] = corr;
    if (before === 0 && lmax[chunk] !== 0) touched[ntouched[0]++] = chunk;
  }
  heat(_state: StateViews, _pass: BondPass, b: i32, heat: f64): void {
    pool.HB[heats] = b;
    pool.HQ[heats++] = heat;
  }
  broken(_state: StateViews, _pass: BondPass, b: i32, energy: f64): void {
    pool.KB[breaks] = b;
    pool.KF[breaks++] = energy;
  }
}

/** The final pass over some ranges. Bonds that reach in wait for the replay: whether they count depends on who wakes. */
export function sliceBonds(
  state: StateViews,
  pass: BondPass,
  from: i32,
  to: i32,
  laneMax: F32s,
  laneTouched: I32s,
  laneCount: I32s,
): void {
  lmax = laneMax;
  touched = laneTouched;
  ntouched = laneCount;
  const counts = pool.counts;
  for (let r = from; r < to; r++) {
    if (state.rangeList[r] !== 0) {
      counts[4 * r] = someReachIn(state, r) ? 1 : 0;
      continue;
    }
    const start = pool.posStart[r];
    pass.elastic = 0;
    heats = start;
    breaks = start;
    wakes = start;
    sweepRange(state, pass, changetype<BondRecords>(0), r);
    pool.E[start] = pass.elastic;
    counts[4 * r + 1] = heats - start;
    counts[4 * r + 2] = breaks - start;
    counts[4 * r + 3] = wakes - start;
  }
}

/** Chunks only wake during a pass: when no bond of the range reaches in at its start, none does later. */
function someReachIn(state: StateViews, r: i32): bool {
  const end = state.rangeEnd[r];
  for (let slot = state.rangeStart[r]; slot < end; slot++) {
    if (reachesIn(state, state.inBondIdx[slot])) return true;
  }
  return false;
}

export function replayBonds(state: StateViews, pass: BondPass, ranges: i32): void {
  const counts = pool.counts;
  for (let r = 0; r < ranges; r++) {
    if (state.rangeList[r] !== 0) {
      if (counts[4 * r] !== 0) sweepRange(state, pass, changetype<AtOnce>(0), r);
      else pass.bondsVisited += state.rangeEnd[r] - state.rangeStart[r];
      continue;
    }
    const first = pool.posStart[r];
    pass.elastic += pool.E[first];
    let end = first + counts[4 * r + 1];
    for (let k = first; k < end; k++) giveHeat(state, pass, pool.HB[k], pool.HQ[k]);
    end = first + counts[4 * r + 2];
    for (let k = first; k < end; k++) bookBreak(state, pass, pool.KB[k], pool.KF[k]);
    end = first + counts[4 * r + 3];
    for (let k = first; k < end; k++) correctNow(state, pass, pool.WI[k], pool.WA[k]);
  }
}
