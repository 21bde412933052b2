// Does what the lanes of a pool have written down, in the order of one thread.
import type { BondStats } from "../../state/kernelRecords";
import type { BondPass, ContactPass } from "../../state/passes";
import type { SimState } from "../../state/SimState";
import { bookBreak, correctNow, giveHeat } from "../kernels/bondLaw";
import { AT_ONCE, sweepBonds } from "../kernels/bonds";
import { bookTouch, noteMeeting } from "../kernels/contactLaw";
import { solveStrip } from "../kernels/contactStrips";
import { COLOURS } from "../kernels/lawNumbers";
import { POOL_CTL, type PoolViews } from "./poolLayout";

/** Adds up what the lanes have counted. */
export function countBonds(state: SimState, { visited, breaks }: PoolViews, stats: BondStats): void {
  for (let lane = 0; lane < visited.length; lane++) {
    state.bondsVisited += visited[lane];
    stats.breaks += breaks[3 * lane];
    stats.breaksDmg += breaks[3 * lane + 1];
    stats.breaksDuct += breaks[3 * lane + 2];
  }
}

/** Hands the lanes' largest corrections to the chunks that were awake. */
export function mergeCorrections(state: SimState, { diag, ntouched, bondLanes }: PoolViews): void {
  const { chunkMaxCorr } = state;
  for (let lane = 0; lane < diag.length; lane++) {
    if (diag[lane] > state.diagBondCorr) state.diagBondCorr = diag[lane];
    const { lmax, touched } = bondLanes[lane];
    for (let k = 0; k < ntouched[lane]; k++) {
      const chunk = touched[k];
      if (lmax[chunk] > chunkMaxCorr[chunk]) chunkMaxCorr[chunk] = lmax[chunk];
      lmax[chunk] = 0;
    }
    ntouched[lane] = 0;
  }
}

/** Does what the lanes have written down of a final bond pass, and solves the bonds that they have left out. */
export function replayBonds(state: SimState, pass: BondPass, ranges: number, pool: PoolViews): void {
  const { posStart, counts, E, HQ, HB, KF, KB, WA, WI } = pool;
  for (let r = 0; r < ranges; r++) {
    if (state.rangeList[r] !== 0) {
      if (counts[4 * r] === 0) pass.bondsVisited += state.rangeEnd[r] - state.rangeStart[r];
      else sweepBonds(state, pass, r, r + 1, AT_ONCE);
      continue;
    }
    const start = posStart[r];
    pass.elastic += E[start];
    let end = start + counts[4 * r + 1];
    for (let k = start; k < end; k++) giveHeat(state, pass, HB[k], HQ[k]);
    end = start + counts[4 * r + 2];
    for (let k = start; k < end; k++) bookBreak(state, pass, KB[k], KF[k]);
    end = start + counts[4 * r + 3];
    for (let k = start; k < end; k++) correctNow(state, pass, WI[k], WA[k]);
  }
}

/** Does what the lanes have written down of the strips of one colour, and solves those left over; returns how many these are. */
export function replayContacts(state: SimState, pass: ContactPass, pool: PoolViews): number {
  const { ctl, csStart, csCount, csFc, csHasFc, crI, crJ, crQ, crQf, crX, crY, crE } = pool;
  let left = 0;
  for (let strip = ctl[POOL_CTL.COLOR]; strip < state.stripCount; strip += COLOURS) {
    if (csCount[strip] < 0) {
      solveStrip(state, pass, state.stripStart[strip], state.stripEnd[strip]);
      left++;
      continue;
    }
    const end = csStart[strip] + csCount[strip];
    for (let k = csStart[strip]; k < end; k++) {
      bookTouch(state, pass, crI[k], crJ[k], crX[k], crY[k], crE[k], crQf[k], crQ[k]);
    }
    if (pass.firstContact !== 0 || csHasFc[strip] === 0) continue;
    const fc = 4 * strip;
    noteMeeting(pass, csFc[fc + 2], csFc[fc + 3], csFc[fc], csFc[fc + 1]);
  }
  return left;
}

/** Joins what the lanes noted of chunks during the strips of one colour. */
export function mergeRound(state: SimState, pass: ContactPass, { contactLanes, cNWake, cNTouched }: PoolViews): void {
  const { wakeMark, wakeList, passMax, passTouched } = state;
  for (let lane = 0; lane < cNWake.length; lane++) {
    const { cWake, cWakeList, cPassMax, cTouched } = contactLanes[lane];
    for (let k = 0; k < cNWake[lane]; k++) {
      const chunk = cWakeList[k];
      cWake[chunk] = 0;
      if (wakeMark[chunk] !== 0) continue;
      wakeMark[chunk] = 1;
      wakeList[pass.nWake++] = chunk;
    }
    for (let k = 0; k < cNTouched[lane]; k++) {
      const chunk = cTouched[k];
      if (cPassMax[chunk] > passMax[chunk]) {
        if (passMax[chunk] === 0) passTouched[pass.nTouched++] = chunk;
        passMax[chunk] = cPassMax[chunk];
      }
      cPassMax[chunk] = 0;
    }
    cNWake[lane] = 0;
    cNTouched[lane] = 0;
  }
}
