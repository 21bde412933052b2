// Does what the lanes of a pool have written down, in the order of one thread.
import type { SimState } from "../../state/SimState";
import { AT_ONCE, sweepBonds } from "../kernels/bonds";
import { bookTouch, noteMeeting } from "../kernels/contactLaw";
import { solveStrip } from "../kernels/contactStrips";
import { COLOURS } from "../kernels/lawNumbers";
import { POOL_CTL, type PoolViews } from "./poolLayout";
import { replayRange } from "./poolRecords";

/** Hands the lanes' largest corrections to the chunks that were awake. */
export function mergeCorrections({ chunkMaxCorr }: SimState, { lanes }: PoolViews): void {
  for (const { corrMax, corrected, next } of lanes) {
    for (let k = 0; k < next.corrected; k++) {
      const chunk = corrected[k];
      if (corrMax[chunk] > chunkMaxCorr[chunk]) chunkMaxCorr[chunk] = corrMax[chunk];
      corrMax[chunk] = 0;
    }
    next.corrected = 0;
  }
}

/**
 * Does what the lanes have written down of a final bond pass, and solves the bonds that they have left out. Only the heat
 * is left to `heatBonds`: returns how many bonds give some.
 */
export function replayBonds(state: SimState, ranges: number, pool: PoolViews): number {
  const { bondStats, rangeList } = state;
  let heated = 0;
  for (let r = 0; r < ranges; r++) {
    if (rangeList[r] === 0) heated += replayRange(state, pool, r);
    else if (pool.counts[4 * r] !== 0) bondStats.elastic = sweepBonds(state, r, r + 1, AT_ONCE, bondStats.elastic);
  }
  return heated;
}

/** Does what the lanes have written down of the strips of one colour, and solves those left over; returns how many these are. */
export function replayContacts(state: SimState, pool: PoolViews): number {
  const { contactCounts, stripStart, stripEnd, pass } = state;
  const { ctl, csStart, csCount, csFc, csHasFc, crI, crJ, crQ, crQf, crX, crY, crE } = pool;
  let left = 0;
  for (let strip = ctl[POOL_CTL.COLOR]; strip < pass.stripCount; strip += COLOURS) {
    if (csCount[strip] < 0) {
      solveStrip(state, stripStart[strip], stripEnd[strip]);
      left++;
      continue;
    }
    const end = csStart[strip] + csCount[strip];
    for (let k = csStart[strip]; k < end; k++) {
      bookTouch(state, crI[k], crJ[k], crX[k], crY[k], crE[k], crQf[k], crQ[k]);
    }
    if (contactCounts.met !== 0 || csHasFc[strip] === 0) continue;
    const fc = 4 * strip;
    noteMeeting(state, csFc[fc + 2], csFc[fc + 3], csFc[fc], csFc[fc + 1]);
  }
  return left;
}

/** Joins what the lanes have counted, and noted of chunks, during the strips of one colour. */
export function mergeRound(state: SimState, { lanes }: PoolViews): void {
  const { contactCounts, wakeMark, wakeList, passMax, passTouched } = state;
  for (const lane of lanes) {
    const { nWake, nTouched, pairs } = lane.contactCounts;
    contactCounts.pairs += pairs;
    for (let k = 0; k < nWake; k++) {
      const chunk = lane.wakeList[k];
      lane.wakeMark[chunk] = 0;
      if (wakeMark[chunk] !== 0) continue;
      wakeMark[chunk] = 1;
      wakeList[contactCounts.nWake++] = chunk;
    }
    for (let k = 0; k < nTouched; k++) {
      const chunk = lane.passTouched[k];
      if (lane.passMax[chunk] > passMax[chunk]) {
        if (passMax[chunk] === 0) passTouched[contactCounts.nTouched++] = chunk;
        passMax[chunk] = lane.passMax[chunk];
      }
      lane.passMax[chunk] = 0;
    }
    lane.contactCounts.numbers.fill(0);
  }
}
