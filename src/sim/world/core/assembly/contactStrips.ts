// Strip order: contacts strip by strip, in three passes, with the wakes between them. As `kernels/contactStrips.ts`.
import { INT32_MAX } from "../../../state/codes";
import { ContactPass } from "../../../state/passes";
import { StateViews } from "../../../state/stateViews";
import { touchNow } from "../../kernels/contactLaw";
import { COLOURS } from "../../kernels/lawNumbers";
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
