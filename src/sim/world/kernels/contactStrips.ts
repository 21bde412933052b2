// Strip order: contacts are solved in vertical strips of lattice columns, in three passes whose strips never share a
// particle. Chunks wake only between passes, so the result does not depend on who solves which strip of a pass, or when.
import { INT32_MAX, STRIP_CAPACITY } from "../../state/codes";
import type { ContactParams, ContactStats } from "../../state/kernelRecords";
import { ContactPass } from "../../state/passes";
import type { SimState } from "../../state/SimState";
import { contactCore } from "./contactIndex";
import { type ContactEffects, touchNow } from "./contactLaw";
import { closeContacts, openContacts, solveParticle, stripMarks } from "./contacts";
import { COLOURS, MIN_COLUMNS } from "./lawNumbers";
import { applyStripWakes, applyWakes, pushInStrip } from "./stripWakes";

const AFTER_PASS: ContactEffects = { woken: stripMarks, push: pushInStrip, touch: touchNow };

const pass = new ContactPass();

export function solveContactStrips(state: SimState, dt: number, stats: ContactStats, params: ContactParams): void {
  buildStrips(state);
  solveStripsColoured(state, dt, stats, params);
}

/** Sorts the awake candidates into strips, the strips by colour; wild candidates come last. */
export function buildStrips(state: SimState): void {
  const core = contactCore(state);
  if (core) {
    core.strips(state);
    return;
  }
  const { candCount, candList, candAct, candCx, candCy, candKey, contactSeq, seqCx, seqCy, stripMap, stripEnd } = state;
  let placed = 0;
  let least = INT32_MAX;
  let greatest = -INT32_MAX;
  for (let k = 0; k < candCount; k++) {
    if (candAct[k] === 0 || candCx[k] === INT32_MAX) continue;
    placed++;
    if (candCx[k] < least) least = candCx[k];
    if (candCx[k] > greatest) greatest = candCx[k];
  }
  const width = Math.max(MIN_COLUMNS, Math.ceil((greatest - least + 1) / STRIP_CAPACITY));
  const bins = placed > 0 ? Math.floor((greatest - least) / width) + 1 : 0;
  stripMap.fill(0, 0, bins);
  for (let k = 0; k < candCount; k++) {
    if (candAct[k] === 0 || candCx[k] === INT32_MAX) continue;
    candKey[k] = Math.floor((candCx[k] - least) / width);
    stripMap[candKey[k]]++;
  }
  layStrips(state, bins);

  let wild = placed;
  for (let k = 0; k < candCount; k++) {
    if (candAct[k] === 0) continue;
    const at = candCx[k] === INT32_MAX ? wild++ : stripEnd[stripMap[candKey[k]]]++;
    contactSeq[at] = candList[k];
    seqCx[at] = candCx[k];
    seqCy[at] = candCy[k];
  }
  state.stripWild = placed;
}

/** Turns the counts in `stripMap` into strip numbers and lays out an empty range for each strip, colour by colour. */
function layStrips(state: SimState, bins: number): void {
  const { stripMap, stripStart, stripEnd } = state;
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
  state.stripCount = strips;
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
