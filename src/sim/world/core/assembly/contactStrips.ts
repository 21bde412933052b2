// Strip order: contacts strip by strip. As `kernels/contactStrips.ts`.
import { ContactCounts } from "../../../state/passes";
import { StateViews } from "../../../state/stateViews";
import { touchNow } from "../../kernels/contactLaw";
import { applyStripWakes, pushInStrip } from "../../kernels/stripWakes";
import { U8s } from "./arrays";
import { solveParticle } from "./contacts";

/** A pushed chunk wakes after its pass. */
@unmanaged
class AfterPass {
  woken(state: StateViews): U8s {
    return state.stripWoken;
  }
  counts(state: StateViews): ContactCounts {
    return state.contactCounts;
  }
  touch(state: StateViews, a: i32, b: i32, x: f64, y: f64, impact: f64, friction: f64, heat: f64): void {
    touchNow(state, a, b, x, y, impact, friction, heat);
  }
  push(state: StateViews, chunk: i32, awake: boolean, distance: f64): void {
    pushInStrip(state, chunk, awake, distance);
  }
}

/** Solves a strip and hands the chunks that it has woken on to the pass. */
export function solveStrip(state: StateViews, from: i32, to: i32): void {
  stripContacts(state, changetype<AfterPass>(0), from, to);
  applyStripWakes(state);
}

export function stripContacts<Effects>(state: StateViews, effects: Effects, from: i32, to: i32): void {
  const inv = 1 / state.pass.h;
  const stripWild = <i32>state.pass.stripWild;
  for (let at = from; at < to; at++) {
    const a = state.contactSeq[at];
    const wild = at >= stripWild;
    const cx = wild ? Math.floor(state.posX[a] * inv) : <f64>state.contactCell[at];
    const cy = wild ? Math.floor(state.posY[a] * inv) : 0;
    solveParticle(state, effects, a, cx, cy);
  }
}
