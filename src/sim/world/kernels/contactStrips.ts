// Strip order: contacts are solved in vertical strips of lattice columns, in three passes whose strips never share a
// particle. Chunks wake only between passes, so the result does not depend on who solves which strip of a pass, or when.
import { INT32_MAX } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { contactCore } from "./contactIndex";
import { type ContactEffects, touchNow } from "./contactLaw";
import { sortIntoStrips } from "./contactSort";
import { passCounts, solveParticle, stripMarks } from "./contacts";
import { COLOURS } from "./lawNumbers";
import { applyStripWakes, applyWakes, pushInStrip } from "./stripWakes";

const AFTER_PASS: ContactEffects = { woken: stripMarks, counts: passCounts, push: pushInStrip, touch: touchNow };

export function solveContactStrips(state: SimState): void {
  buildStrips(state);
  solveStripsColoured(state);
}

/** Sorts the awake candidates into strips. */
export function buildStrips(state: SimState): void {
  const core = contactCore(state);
  if (core) core.run("sort_into_strips");
  else sortIntoStrips(state);
}

/** Solves the strips colour by colour, then the wild candidates. */
export function solveStripsColoured(state: SimState): void {
  const { contactCounts, stripStart, stripEnd, pass } = state;
  const { stripCount, stripWild, candActiveCount } = pass;
  contactCounts.numbers.fill(0);
  for (let colour = 0; colour < COLOURS; colour++) {
    for (let s = colour; s < stripCount; s += COLOURS) solveStrip(state, stripStart[s], stripEnd[s]);
    applyWakes(state);
  }
  if (stripWild < candActiveCount) {
    solveStrip(state, stripWild, candActiveCount);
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
  const { posX, posY, contactSeq, candList, candCx, candCy } = state;
  const inv = 1 / state.pass.h;
  for (let at = from; at < to; at++) {
    const k = contactSeq[at];
    const a = candList[k];
    const wild = candCx[k] === INT32_MAX;
    const cx = wild ? Math.floor(posX[a] * inv) : candCx[k];
    const cy = wild ? Math.floor(posY[a] * inv) : candCy[k];
    solveParticle(state, effects, a, cx, cy);
  }
}
