// Strip order: contacts strip by strip, in three passes, with the wakes between them. As `kernels/contactStrips.ts`.
import { INT32_MAX, STRIP_CAPACITY } from "../../../state/codes";
import { ContactPass } from "../../../state/passes";
import { StateViews } from "../../../state/stateViews";
import { touchNow } from "../../kernels/contactLaw";
import { COLOURS, MIN_COLUMNS } from "../../kernels/lawNumbers";
import { applyStripWakes, applyWakes, pushInStrip } from "../../kernels/stripWakes";
import { U8s } from "./arrays";
import { solveParticle } from "./contacts";

/** A pushed chunk wakes after its pass. */
@unmanaged
class AfterPass {
  woken(state: StateViews): U8s {
    return state.stripWoken;
  }
  touch(
    state: StateViews,
    pass: ContactPass,
    a: i32,
    b: i32,
    x: f64,
    y: f64,
    impact: f64,
    friction: f64,
    heat: f64,
  ): void {
    touchNow(state, pass, a, b, x, y, impact, friction, heat);
  }
  push(state: StateViews, pass: ContactPass, chunk: i32, awake: boolean, distance: f64): void {
    pushInStrip(state, pass, chunk, awake, distance);
  }
}

export function buildStrips(state: StateViews, pass: ContactPass): void {
  const stripMap = state.stripMap;
  const stripEnd = state.stripEnd;
  const candAct = state.candAct;
  const candCx = state.candCx;
  const candKey = state.candKey;
  const candCount = <i32>pass.candCount;
  let placed = 0;
  let least = INT32_MAX;
  let greatest = -INT32_MAX;
  for (let k = 0; k < candCount; k++) {
    if (candAct[k] === 0 || candCx[k] === INT32_MAX) continue;
    placed++;
    if (candCx[k] < least) least = candCx[k];
    if (candCx[k] > greatest) greatest = candCx[k];
  }
  const columns = <f64>greatest - <f64>least;
  const width = Math.max(MIN_COLUMNS, Math.ceil((columns + 1) / STRIP_CAPACITY));
  const bins = placed > 0 ? <i32>Math.floor(columns / width) + 1 : 0;
  for (let bin = 0; bin < bins; bin++) stripMap[bin] = 0;
  for (let k = 0; k < candCount; k++) {
    if (candAct[k] === 0 || candCx[k] === INT32_MAX) continue;
    candKey[k] = <i32>Math.floor((<f64>candCx[k] - <f64>least) / width);
    stripMap[candKey[k]]++;
  }
  layStrips(state, pass, bins);

  let wild = placed;
  for (let k = 0; k < candCount; k++) {
    if (candAct[k] === 0) continue;
    let at = wild;
    if (candCx[k] === INT32_MAX) wild++;
    else at = stripEnd[stripMap[candKey[k]]]++;
    state.contactSeq[at] = state.candList[k];
    state.seqCx[at] = candCx[k];
    state.seqCy[at] = state.candCy[k];
  }
  pass.stripWild = placed;
}

/** Turns the counts in `stripMap` into strip numbers and lays out an empty range for each strip, colour by colour. */
function layStrips(state: StateViews, pass: ContactPass, bins: i32): void {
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
  pass.stripCount = strips;
}

export function solveStripsColoured(state: StateViews, pass: ContactPass): void {
  const stripCount = <i32>pass.stripCount;
  const stripWild = <i32>pass.stripWild;
  const candActiveCount = <i32>pass.candActiveCount;
  for (let colour = 0; colour < COLOURS; colour++) {
    for (let s = colour; s < stripCount; s += COLOURS) {
      solveStrip(state, pass, state.stripStart[s], state.stripEnd[s]);
    }
    applyWakes(state, pass);
  }
  if (stripWild < candActiveCount) {
    solveStrip(state, pass, stripWild, candActiveCount);
    applyWakes(state, pass);
  }
}

function solveStrip(state: StateViews, pass: ContactPass, from: i32, to: i32): void {
  stripContacts(state, pass, changetype<AfterPass>(0), from, to);
  applyStripWakes(pass, state.stripWoken, state.stripWokenList, state.wakeMark, state.wakeList);
}

export function stripContacts<Effects>(
  state: StateViews,
  pass: ContactPass,
  effects: Effects,
  from: i32,
  to: i32,
): void {
  const inv = 1 / pass.h;
  for (let k = from; k < to; k++) {
    const a = state.contactSeq[k];
    const wild = state.seqCx[k] === INT32_MAX;
    const cx = wild ? Math.floor(state.posX[a] * inv) : <f64>state.seqCx[k];
    const cy = wild ? Math.floor(state.posY[a] * inv) : <f64>state.seqCy[k];
    solveParticle(state, pass, effects, a, cx, cy);
  }
}
