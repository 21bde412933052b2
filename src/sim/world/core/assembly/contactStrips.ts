// Strip order: contacts strip by strip, in three passes, with the wakes between them. As `kernels/contactStrips.ts`.
import { STRIP_CAPACITY } from "../../../state/codes";
import { COLOURS, MIN_COLUMNS, WAKE_PUSH } from "../../kernels/lawNumbers";
import { ContactPass } from "../../kernels/passes";
import { wakeChunk } from "./chunks";
import { solveParticle, startTotals, touchNow } from "./contacts";
import { State } from "./layout";

/** Entries in the list of chunks that the current strip has woken. */
let stripWakes = 0;

/** Keeps a sleeping chunk's largest push apart until the pass is over, and lists the chunk when it has to wake. */
@unmanaged
class AfterPass {
  woken(state: State): U8s {
    return state.stripWoken;
  }
  touch(
    state: State,
    params: ContactPass,
    a: i32,
    b: i32,
    x: f64,
    y: f64,
    impact: f64,
    friction: f64,
    heat: f64,
  ): void {
    touchNow(state, params, a, b, x, y, impact, friction, heat);
  }
  push(state: State, params: ContactPass, chunk: i32, awake: boolean, distance: f64): void {
    const passMax = state.passMax;
    if (awake) {
      if (distance > state.chunkMaxCorr[chunk]) state.chunkMaxCorr[chunk] = distance;
      return;
    }
    if (distance > passMax[chunk]) {
      if (passMax[chunk] === 0) {
        state.passTouched[<i32>params.nTouched] = chunk;
        params.nTouched += 1;
      }
      passMax[chunk] = distance;
    }
    if (distance > WAKE_PUSH * params.h) noteStripWake(state.stripWoken, state.stripWokenList, chunk);
  }
}

export function noteStripWake(stripWoken: U8s, stripWokenList: I32s, chunk: i32): void {
  if (stripWoken[chunk] !== 0) return;
  stripWoken[chunk] = 1;
  stripWokenList[stripWakes++] = chunk;
}

export function buildStrips(state: State, params: ContactPass): void {
  const stripMap = state.stripMap;
  const stripEnd = state.stripEnd;
  const candCx = state.candCx;
  const candKey = state.candKey;
  const candActiveCount = <i32>params.candActiveCount;
  const placed = candActiveCount - <i32>params.stripNWild;
  const columns = params.stripCMax - params.stripCMin;
  const width = Math.max(MIN_COLUMNS, Math.ceil((columns + 1) / STRIP_CAPACITY));
  const bins = placed > 0 ? <i32>Math.floor(columns / width) + 1 : 0;
  for (let bin = 0; bin < bins; bin++) stripMap[bin] = 0;
  for (let k = 0; k < candActiveCount; k++) {
    if (candCx[k] === i32.MAX_VALUE) continue;
    candKey[k] = <i32>Math.floor((<f64>candCx[k] - params.stripCMin) / width);
    stripMap[candKey[k]]++;
  }
  layStrips(state, params, bins);

  let wild = placed;
  for (let k = 0; k < candActiveCount; k++) {
    let at = wild;
    if (candCx[k] === i32.MAX_VALUE) wild++;
    else at = stripEnd[stripMap[candKey[k]]]++;
    state.contactSeq[at] = state.candActive[k];
    state.seqCx[at] = candCx[k];
    state.seqCy[at] = state.candCy[k];
  }
  params.stripWild = placed;
}

/** Turns the counts in `stripMap` into strip numbers and lays out an empty range for each strip, colour by colour. */
function layStrips(state: State, params: ContactPass, bins: i32): void {
  const stripMap = state.stripMap;
  const stripStart = state.stripStart;
  const stripEnd = state.stripEnd;
  let strips = 0;
  for (let bin = 0; bin < bins; bin++) {
    const count = stripMap[bin];
    stripMap[bin] = count > 0 ? strips : -1;
    if (count > 0) stripEnd[strips++] = count;
  }
  let at = 0;
  for (let colour = 0; colour < COLOURS; colour++) {
    for (let s = colour; s < strips; s += COLOURS) {
      const count = stripEnd[s];
      stripStart[s] = at;
      stripEnd[s] = at;
      at += count;
    }
  }
  params.stripCount = strips;
}

export function solveStripsColoured(state: State, params: ContactPass): void {
  const stripCount = <i32>params.stripCount;
  const stripWild = <i32>params.stripWild;
  const candActiveCount = <i32>params.candActiveCount;
  startTotals(params);
  for (let colour = 0; colour < COLOURS; colour++) {
    for (let s = colour; s < stripCount; s += COLOURS) {
      solveStrip(state, params, state.stripStart[s], state.stripEnd[s]);
    }
    applyWakes(state, params);
  }
  if (stripWild < candActiveCount) {
    solveStrip(state, params, stripWild, candActiveCount);
    applyWakes(state, params);
  }
}

function solveStrip(state: State, params: ContactPass, from: i32, to: i32): void {
  stripContacts(state, params, changetype<AfterPass>(0), from, to);
  applyStripWakes(params, state.stripWoken, state.stripWokenList, state.wakeMark, state.wakeList);
}

export function stripContacts<Effects>(state: State, params: ContactPass, effects: Effects, from: i32, to: i32): void {
  const inv = 1 / params.h;
  for (let k = from; k < to; k++) {
    const a = state.contactSeq[k];
    const wild = state.seqCx[k] === i32.MAX_VALUE;
    const cx = wild ? Math.floor(state.posX[a] * inv) : <f64>state.seqCx[k];
    const cy = wild ? Math.floor(state.posY[a] * inv) : <f64>state.seqCy[k];
    solveParticle(state, params, effects, a, cx, cy);
  }
}

/** Hands the chunks that a strip has woken on to the pass. */
export function applyStripWakes(
  params: ContactPass,
  stripWoken: U8s,
  stripWokenList: I32s,
  wakeMark: U8s,
  wakeList: I32s,
): void {
  for (let k = 0; k < stripWakes; k++) {
    const chunk = stripWokenList[k];
    stripWoken[chunk] = 0;
    if (wakeMark[chunk] !== 0) continue;
    wakeMark[chunk] = 1;
    wakeList[<i32>params.nWake] = chunk;
    params.nWake += 1;
  }
  stripWakes = 0;
}

/** Ends a pass: wakes its chunks, then gives them their largest push, which a wake would clear. */
function applyWakes(state: State, params: ContactPass): void {
  const passMax = state.passMax;
  const chunkMaxCorr = state.chunkMaxCorr;
  for (let k = 0; k < <i32>params.nWake; k++) {
    const chunk = state.wakeList[k];
    wakeChunk(state, chunk);
    state.wakeMark[chunk] = 0;
  }
  for (let k = 0; k < <i32>params.nTouched; k++) {
    const chunk = state.passTouched[k];
    if (passMax[chunk] > chunkMaxCorr[chunk]) chunkMaxCorr[chunk] = passMax[chunk];
    passMax[chunk] = 0;
  }
  params.nWake = 0;
  params.nTouched = 0;
}
