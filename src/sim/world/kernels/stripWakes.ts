// Strip order: what contacts push awake has to wait for the end of their pass. The compiled core reads this file, too.
import { wakeChunk } from "../../state/chunks";
import type { ContactPass } from "../../state/passes";
import type { StateViews } from "../../state/stateViews";
import { WAKE_PUSH } from "./lawNumbers";

/** Keeps a sleeping chunk's largest push apart until the pass is over, and lists the chunk when it has to wake. */
export function pushInStrip(state: StateViews, pass: ContactPass, chunk: i32, awake: boolean, distance: number): void {
  if (awake) {
    if (distance > state.chunkMaxCorr[chunk]) state.chunkMaxCorr[chunk] = distance;
    return;
  }
  notePush(pass, state.passMax, state.passTouched, chunk, distance);
  if (distance > WAKE_PUSH * pass.h) noteWake(pass, state.stripWoken, state.stripWokenList, chunk);
}

export function notePush(pass: ContactPass, passMax: F64s, passTouched: I32s, chunk: i32, distance: number): void {
  if (!(distance > passMax[chunk])) return;
  if (passMax[chunk] === 0) {
    passTouched[pass.nTouched as i32] = chunk;
    pass.nTouched += 1;
  }
  passMax[chunk] = distance;
}

export function noteWake(pass: ContactPass, stripWoken: U8s, stripWokenList: I32s, chunk: i32): void {
  if (stripWoken[chunk] !== 0) return;
  stripWoken[chunk] = 1;
  stripWokenList[pass.nStrip as i32] = chunk;
  pass.nStrip += 1;
}

/** Hands the chunks that a strip has woken on to the pass: the state's lists, or one thread's own. */
export function applyStripWakes(
  pass: ContactPass,
  stripWoken: U8s,
  stripWokenList: I32s,
  wakeMark: U8s,
  wakeList: I32s,
): void {
  const count = pass.nStrip as i32;
  for (let k = 0; k < count; k++) {
    const chunk = stripWokenList[k];
    stripWoken[chunk] = 0;
    if (wakeMark[chunk] !== 0) continue;
    wakeMark[chunk] = 1;
    wakeList[pass.nWake as i32] = chunk;
    pass.nWake += 1;
  }
  pass.nStrip = 0;
}

/** Ends a pass: wakes its chunks, then gives them their largest push, which a wake would clear. */
export function applyWakes(state: StateViews, pass: ContactPass): void {
  const wakeList = state.wakeList;
  const passMax = state.passMax;
  const passTouched = state.passTouched;
  const chunkMaxCorr = state.chunkMaxCorr;
  const wakes = pass.nWake as i32;
  for (let k = 0; k < wakes; k++) {
    wakeChunk(state, wakeList[k]);
    state.wakeMark[wakeList[k]] = 0;
  }
  const pushed = pass.nTouched as i32;
  for (let k = 0; k < pushed; k++) {
    const chunk = passTouched[k];
    if (passMax[chunk] > chunkMaxCorr[chunk]) chunkMaxCorr[chunk] = passMax[chunk];
    passMax[chunk] = 0;
  }
  pass.nWake = 0;
  pass.nTouched = 0;
}
