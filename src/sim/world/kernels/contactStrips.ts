// Strip order: contacts are solved in vertical strips of lattice columns, in three passes whose strips never share a
// particle. Chunks wake only between passes, so the result does not depend on who solves which strip of a pass, or when.
import { INT32_MAX } from "../../state/codes";
import type { ContactParams, ContactStats } from "../../state/kernelRecords";
import { ContactPass } from "../../state/passes";
import type { SimState } from "../../state/SimState";
import { contactCore } from "./contactIndex";
import { type ContactEffects, touchNow } from "./contactLaw";
import { sortIntoStrips } from "./contactSort";
import { closeContacts, openContacts, solveParticle, stripMarks } from "./contacts";
import { COLOURS } from "./lawNumbers";
import { applyStripWakes, applyWakes, pushInStrip } from "./stripWakes";

const AFTER_PASS: ContactEffects = { woken: stripMarks, push: pushInStrip, touch: touchNow };

const pass = new ContactPass();

export function solveContactStrips(state: SimState, dt: number, stats: ContactStats, params: ContactParams): void {
  buildStrips(state);
  solveStripsColoured(state, dt, stats, params);
}

/** Sorts the awake candidates into strips. */
export function buildStrips(state: SimState): void {
  const core = contactCore(state);
  if (core) {
    core.strips(state);
    return;
  }
  pass.candCount = state.candCount;
  sortIntoStrips(state, pass);
  state.stripCount = pass.stripCount;
  state.stripWild = pass.stripWild;
}

/** Solves the strips colour by colour, then the wild candidates. */
export function solveStripsColoured(state: SimState, dt: number, stats: ContactStats, params: ContactParams): void {
  const core = contactCore(state);
  if (core) {
    core.contacts(state, dt, stats, params);
    return;
  }
  const { stripCount, stripStart, stripEnd, stripWild, candActiveCount } = state;
  openContacts(pass, state, dt, stats, params);
  for (let colour = 0; colour < COLOURS; colour++) {
    for (let s = colour; s < stripCount; s += COLOURS) {
      solveStrip(state, pass, stripStart[s], stripEnd[s]);
    }
    applyWakes(state, pass);
  }
  if (stripWild < candActiveCount) {
    solveStrip(state, pass, stripWild, candActiveCount);
    applyWakes(state, pass);
  }
  closeContacts(pass, state, stats);
}

/** Solves a strip and hands the chunks that it has woken on to the pass. */
export function solveStrip(state: SimState, pass: ContactPass, from: number, to: number): void {
  stripContacts(state, pass, AFTER_PASS, from, to);
  applyStripWakes(pass, state.stripWoken, state.stripWokenList, state.wakeMark, state.wakeList);
}

/** Solves the contacts of entries `from` to `to` of `contactSeq`. */
export function stripContacts(
  state: SimState,
  pass: ContactPass,
  effects: ContactEffects,
  from: number,
  to: number,
): void {
  const { posX, posY, contactSeq, seqCx, seqCy } = state;
  const inv = 1 / state.h;
  for (let k = from; k < to; k++) {
    const a = contactSeq[k];
    const wild = seqCx[k] === INT32_MAX;
    const cx = wild ? Math.floor(posX[a] * inv) : seqCx[k];
    const cy = wild ? Math.floor(posY[a] * inv) : seqCy[k];
    solveParticle(state, pass, effects, a, cx, cy);
  }
}
