// What the threads of a pool write down of a pass, since it depends on the order of the work. The compiled core reads this
// file, too.
import { heatPair } from "../../state/chunks";
import type { StateViews } from "../../state/stateViews";
import { bookBreak, noteCorrection, reachesIn } from "../kernels/bondLaw";
import { WAKE_PUSH } from "../kernels/lawNumbers";
import { applyStripWakes, notePush, noteWake } from "../kernels/stripWakes";
import type { LaneViews } from "./laneViews";
import type { PoolViews } from "./poolLayout";

// Bonds

/** Some bond of a range reaches in from a sleeping chunk. Chunks only wake during a pass: when none does now, none will. */
export function someReachIn(state: StateViews, r: i32): boolean {
  const end = state.rangeEnd[r];
  for (let slot = state.rangeStart[r]; slot < end; slot++) if (reachesIn(state, state.inBondIdx[slot])) return true;
  return false;
}

export function openRange(pool: PoolViews, lane: LaneViews, r: i32): void {
  const next = lane.next;
  next.heat = pool.posStart[r];
  next.broken = pool.posStart[r];
  next.wake = pool.posStart[r];
}

export function closeRange(pool: PoolViews, lane: LaneViews, r: i32, elastic: number): void {
  const next = lane.next;
  const counts = pool.counts;
  const start = pool.posStart[r];
  pool.E[r] = elastic;
  counts[4 * r + 1] = (next.heat as i32) - start;
  counts[4 * r + 2] = (next.broken as i32) - start;
  counts[4 * r + 3] = (next.wake as i32) - start;
}

/** Only the second particle of a bond can be in a sleeping chunk here: there is room for one record a bond. */
export function recordCorrection(state: StateViews, pool: PoolViews, lane: LaneViews, chunk: i32, corr: number): void {
  const next = lane.next;
  const corrMax = lane.corrMax;
  if (state.chunkActive[chunk] === 0) {
    state.chunkStamp[chunk] = state.pass.renderFrame as i32;
    pool.WI[next.wake as i32] = chunk;
    pool.WA[next.wake as i32] = corr;
    next.wake += 1;
    return;
  }
  const before = corrMax[chunk];
  if (!(corr > before)) return;
  corrMax[chunk] = corr;
  // The smallest corrections are 0 in 32 bits.
  if (before !== 0 || corrMax[chunk] === 0) return;
  lane.corrected[next.corrected as i32] = chunk;
  next.corrected += 1;
}

export function recordHeat(pool: PoolViews, lane: LaneViews, b: i32, heat: number): void {
  const next = lane.next;
  pool.HB[next.heat as i32] = b;
  pool.HQ[next.heat as i32] = heat;
  next.heat += 1;
}

export function recordBreak(pool: PoolViews, lane: LaneViews, b: i32, energy: number): void {
  const next = lane.next;
  pool.KB[next.broken as i32] = b;
  pool.KF[next.broken as i32] = energy;
  next.broken += 1;
}

/**
 * Does what stands in the records of a range, but for the heat: it is only added up, and what the substep can't give is
 * struck off the records. Returns how many are left.
 */
export function replayRange(state: StateViews, pool: PoolViews, r: i32): i32 {
  const counts = pool.counts;
  const stats = state.bondStats;
  const budget = state.pass.heatBudget;
  const start = pool.posStart[r];
  stats.elastic += pool.E[r];
  let end = start + counts[4 * r + 1];
  let heated = start;
  for (; heated < end && stats.plasticWork < budget; heated++) stats.plasticWork += pool.HQ[heated];
  counts[4 * r + 1] = heated - start;
  end = start + counts[4 * r + 2];
  for (let k = start; k < end; k++) bookBreak(state, pool.KB[k], pool.KF[k]);
  end = start + counts[4 * r + 3];
  for (let k = start; k < end; k++) noteCorrection(state, pool.WI[k], pool.WA[k]);
  return heated - start;
}

/** Gives the particles of some ranges their heat. Within a colour, each has one bond: the order doesn't matter. */
export function heatRanges(state: StateViews, pool: PoolViews, from: i32, to: i32): void {
  for (let r = from; r < to; r++) {
    if (state.rangeList[r] !== 0) continue;
    const start = pool.posStart[r];
    const end = start + pool.counts[4 * r + 1];
    for (let k = start; k < end; k++) {
      const b = pool.HB[k];
      heatPair(state, state.bI[b], state.bJ[b], pool.HQ[k]);
    }
  }
}

// Contacts

export function openStrip(pool: PoolViews, lane: LaneViews, strip: i32): void {
  lane.next.strip = strip;
  pool.csStart[strip] = lane.next.touch as i32;
  pool.csHasFc[strip] = 0;
}

export function closeStrip(pool: PoolViews, lane: LaneViews, strip: i32): void {
  pool.csCount[strip] = (lane.next.touch as i32) - pool.csStart[strip];
  applyStripWakes(lane);
}

/** Several lanes may push particles of one chunk: its largest push waits for the end of the pass, also when it is awake. */
export function recordPush(state: StateViews, lane: LaneViews, chunk: i32, awake: boolean, distance: number): void {
  if (!(awake && distance <= state.chunkMaxCorr[chunk])) notePush(lane, chunk, distance);
  if (!awake && distance > WAKE_PUSH * state.pass.h) noteWake(lane, chunk);
}

/** Two particles have touched; the strip keeps where two bodies first did. */
export function recordTouch(
  state: StateViews,
  pool: PoolViews,
  lane: LaneViews,
  a: i32,
  b: i32,
  x: number,
  y: number,
  impact: number,
  friction: number,
  heat: number,
): void {
  const csFc = pool.csFc;
  const record = lane.next.touch as i32;
  const strip = lane.next.strip as i32;
  lane.next.touch += 1;
  pool.crI[record] = a;
  pool.crJ[record] = b;
  pool.crQ[record] = heat;
  pool.crQf[record] = friction;
  pool.crX[record] = x;
  pool.crY[record] = y;
  pool.crE[record] = impact;
  if (pool.csHasFc[strip] !== 0 || state.bodyId[a] === state.bodyId[b]) return;
  const at = 4 * strip;
  pool.csHasFc[strip] = 1;
  csFc[at] = 0.5 * (x + state.posX[b]);
  csFc[at + 1] = 0.5 * (y + state.posY[b]);
  csFc[at + 2] = state.bodyId[a];
  csFc[at + 3] = state.bodyId[b];
}
