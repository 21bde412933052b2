// Strip order: contacts are solved in vertical strips of lattice columns, in three passes whose strips never share a
// particle. Chunks wake only between passes, so the result does not depend on who solves which strip of a pass, or when.
import type { SimState } from "../../state/SimState";
import { contactCore } from "./contactIndex";
import { type ContactEffects, touchNow } from "./contactLaw";
import { passCounts, solveParticle, stripMarks } from "./contacts";
import { COLOURS } from "./lawNumbers";
import { applyStripWakes, applyWakes, pushInStrip } from "./stripWakes";

const AFTER_PASS: ContactEffects = { woken: stripMarks, counts: passCounts, push: pushInStrip, touch: touchNow };

/** Solves the strips colour by colour, then the wild candidates. */
export function solveStripsColoured(state: SimState): void {
  const { contactCounts, stripStart, stripEnd, pass } = state;
  const { stripCount, stripWild, wildEnd } = pass;
  contactCounts.numbers.fill(0);
  for (let colour = 0; colour < COLOURS; colour++) {
    for (let s = colour; s < stripCount; s += COLOURS) solveStrip(state, stripStart[s], stripEnd[s]);
    applyWakes(state);
  }
  if (stripWild < wildEnd) {
    solveStrip(state, stripWild, wildEnd);
    applyWakes(state);
  }
}

/** Solves a strip and hands the chunks that it has woken on to the pass. */
export function solveStrip(state: SimState, from: number, to: number): void {
  const core = contactCore(state);
  if (core) {
    core.run("solve_strip", from, to);
    return;
  }
  stripContacts(state, AFTER_PASS, from, to);
  applyStripWakes(state);
}

/** Solves the contacts of entries `from` to `to` of `contactSeq`. */
export function stripContacts(state: SimState, effects: ContactEffects, from: number, to: number): void {
  const { posX, posY, contactSeq, contactCell } = state;
  const { h, stripWild } = state.pass;
  const inv = 1 / h;
  for (let at = from; at < to; at++) {
    const a = contactSeq[at];
    const wild = at >= stripWild;
    const cx = wild ? Math.floor(posX[a] * inv) : contactCell[at];
    const cy = wild ? Math.floor(posY[a] * inv) : 0;
    solveParticle(state, effects, a, cx, cy);
  }
}
