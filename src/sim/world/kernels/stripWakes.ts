// Strip order: what contacts push awake has to wait for the end of their pass. The compiled core reads this file, too.
import { wakeChunk } from "../../state/chunks";
import type { ContactCounts } from "../../state/passes";
import type { StateViews } from "../../state/stateViews";
import { WAKE_PUSH } from "./lawNumbers";

/** What a pass over the contacts notes of chunks: the state has it, and so does each thread that shares the pass. */
export interface WakeLists {
  readonly contactCounts: ContactCounts;
  readonly stripWoken: U8s;
  readonly stripWokenList: I32s;
  readonly wakeMark: U8s;
  readonly wakeList: I32s;
  readonly passMax: F64s;
  readonly passTouched: I32s;
}

/** Keeps a sleeping chunk's largest push apart until the pass is over, and lists the chunk when it has to wake. */
export function pushInStrip(state: StateViews, chunk: i32, awake: boolean, distance: number): void {
  if (awake) {
    if (distance > state.chunkMaxCorr[chunk]) state.chunkMaxCorr[chunk] = distance;
    return;
  }
  notePush(state, chunk, distance);
  if (distance > WAKE_PUSH * state.pass.h) noteWake(state, chunk);
}

export function notePush<Lists extends WakeLists>(lists: Lists, chunk: i32, distance: number): void {
  const passMax = lists.passMax;
  const counts = lists.contactCounts;
  if (!(distance > passMax[chunk])) return;
  if (passMax[chunk] === 0) {
    lists.passTouched[counts.nTouched as i32] = chunk;
    counts.nTouched += 1;
  }
  passMax[chunk] = distance;
}

export function noteWake<Lists extends WakeLists>(lists: Lists, chunk: i32): void {
  const counts = lists.contactCounts;
  if (lists.stripWoken[chunk] !== 0) return;
  lists.stripWoken[chunk] = 1;
  lists.stripWokenList[counts.nStrip as i32] = chunk;
  counts.nStrip += 1;
}

/** Hands the chunks that a strip has woken on to the pass. */
export function applyStripWakes<Lists extends WakeLists>(lists: Lists): void {
  const counts = lists.contactCounts;
  const wakeMark = lists.wakeMark;
  const count = counts.nStrip as i32;
  for (let k = 0; k < count; k++) {
    const chunk = lists.stripWokenList[k];
    lists.stripWoken[chunk] = 0;
    if (wakeMark[chunk] !== 0) continue;
    wakeMark[chunk] = 1;
    lists.wakeList[counts.nWake as i32] = chunk;
    counts.nWake += 1;
  }
  counts.nStrip = 0;
}

/** Ends a pass: wakes its chunks, then gives them their largest push, which a wake would clear. */
export function applyWakes(state: StateViews): void {
  const counts = state.contactCounts;
  const wakeList = state.wakeList;
  const passMax = state.passMax;
  const passTouched = state.passTouched;
  const chunkMaxCorr = state.chunkMaxCorr;
  const wakes = counts.nWake as i32;
  for (let k = 0; k < wakes; k++) {
    wakeChunk(state, wakeList[k]);
    state.wakeMark[wakeList[k]] = 0;
  }
  const pushed = counts.nTouched as i32;
  for (let k = 0; k < pushed; k++) {
    const chunk = passTouched[k];
    if (passMax[chunk] > chunkMaxCorr[chunk]) chunkMaxCorr[chunk] = passMax[chunk];
    passMax[chunk] = 0;
  }
  counts.nWake = 0;
  counts.nTouched = 0;
}
