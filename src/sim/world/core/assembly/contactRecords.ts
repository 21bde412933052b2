// Threads that share the contact strips write down what depends on the order of the contacts. As `threads/poolJobs.ts`.
import { CELL_ROW } from "../../../state/codes";
import { ContactPass } from "../../../state/passes";
import { StateViews } from "../../../state/stateViews";
import { WAKE_PUSH } from "../../kernels/lawNumbers";
import { applyStripWakes, notePush, noteWake } from "../../kernels/stripWakes";
import { F64s, I32s, U8s } from "./arrays";
import { stripContacts } from "./contactStrips";
import { pool } from "./layout";

/** What the state's arrays of chunks are to one thread. */
let stripWoken = changetype<U8s>(0);
let stripWokenList = changetype<I32s>(0);
let passMax = changetype<F64s>(0);
let passTouched = changetype<I32s>(0);
let strip = 0;
/** The next record. */
let record = 0;

@unmanaged
class ContactRecords {
  woken(_state: StateViews): U8s {
    return stripWoken;
  }
  push(state: StateViews, pass: ContactPass, chunk: i32, awake: boolean, distance: f64): void {
    const known = awake && distance <= state.chunkMaxCorr[chunk];
    if (!known) notePush(pass, passMax, passTouched, chunk, distance);
    if (!awake && distance > WAKE_PUSH * pass.h) noteWake(pass, stripWoken, stripWokenList, chunk);
  }
  touch(
    state: StateViews,
    _pass: ContactPass,
    a: i32,
    b: i32,
    x: f64,
    y: f64,
    impact: f64,
    friction: f64,
    heat: f64,
  ): void {
    pool.crI[record] = a;
    pool.crJ[record] = b;
    pool.crQ[record] = heat;
    pool.crQf[record] = friction;
    pool.crX[record] = x;
    pool.crY[record] = y;
    pool.crE[record] = impact;
    pool.crF[record] = impact > 0 ? 1 : 0;
    record++;
    if (pool.csHasFc[strip] !== 0 || state.bodyId[a] === state.bodyId[b]) return;
    const at = 4 * strip;
    pool.csHasFc[strip] = 1;
    pool.csFc[at] = 0.5 * (x + state.posX[b]);
    pool.csFc[at + 1] = 0.5 * (y + state.posY[b]);
    pool.csFc[at + 2] = state.bodyId[a];
    pool.csFc[at + 3] = state.bodyId[b];
  }
}

export function sliceContacts(
  state: StateViews,
  pass: ContactPass,
  from: i32,
  to: i32,
  current: i32,
  firstRecord: i32,
  laneStripWoken: U8s,
  laneStripList: I32s,
  lanePassMax: F64s,
  laneTouched: I32s,
  laneWake: U8s,
  laneWakeList: I32s,
): void {
  stripWoken = laneStripWoken;
  stripWokenList = laneStripList;
  passMax = lanePassMax;
  passTouched = laneTouched;
  strip = current;
  record = firstRecord;
  pool.csHasFc[strip] = 0;
  stripContacts(state, pass, changetype<ContactRecords>(0), from, to);
  pool.csCount[strip] = record - firstRecord;
  applyStripWakes(pass, stripWoken, stripWokenList, laneWake, laneWakeList);
}

/** Counts the pairs that a strip might have, or a few more. */
export function boundStrip(state: StateViews, pass: ContactPass, s: i32): i32 {
  const cellStart = state.cellStart;
  const mask = <i32>pass.hashMask;
  const end = state.stripEnd[s];
  let bound = 0;
  for (let k = state.stripStart[s]; k < end; k++) {
    const middle = state.seqCx[k] + state.seqCy[k] * CELL_ROW;
    for (let row = -1; row <= 1; row++) {
      const from = (middle - 1 + row * CELL_ROW) & mask;
      const to = from + 3;
      bound += cellStart[min(to, mask + 1)] - cellStart[from];
      if (to > mask + 1) bound += cellStart[to - mask - 1];
    }
  }
  return bound;
}
