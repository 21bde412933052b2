// Strip order: contacts are solved in vertical strips of lattice columns, in three passes whose strips never share a
// particle. Chunks wake only between passes, so the result does not depend on who solves which strip of a pass, or when.
import { INT32_MAX, STRIP_CAPACITY } from "../../state/codes";
import type { ContactParams, ContactStats } from "../../state/kernelRecords";
import type { SimState } from "../../state/SimState";
import { contactCore } from "./contactIndex";
import {
  bookTotals,
  type ContactEffects,
  newStripStats,
  type StripStats,
  solveParticle,
  startTotals,
  stripMarks,
  touchNow,
} from "./contacts";
import { COLOURS, MIN_COLUMNS, WAKE_PUSH } from "./lawNumbers";

/** The chunks that a strip has woken, and those of its pass: the state's, or one thread's own. */
export type StripWakes = Pick<SimState, "stripWoken" | "stripWokenList" | "wakeMark" | "wakeList">;

const AFTER_PASS: ContactEffects = { woken: stripMarks, push: pushInStrip, touch: touchNow };

const totals = newStripStats();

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
  const { candActive, candActiveCount, candCx, candCy, candKey, contactSeq, seqCx, seqCy } = state;
  const { stripMap, stripEnd, stripCMin, stripNWild } = state;
  const placed = candActiveCount - stripNWild;
  const columns = state.stripCMax - stripCMin;
  const width = Math.max(MIN_COLUMNS, Math.ceil((columns + 1) / STRIP_CAPACITY));
  const bins = placed > 0 ? Math.floor(columns / width) + 1 : 0;
  stripMap.fill(0, 0, bins);
  for (let k = 0; k < candActiveCount; k++) {
    if (candCx[k] === INT32_MAX) continue;
    candKey[k] = Math.floor((candCx[k] - stripCMin) / width);
    stripMap[candKey[k]]++;
  }
  layStrips(state, bins);

  let wild = placed;
  for (let k = 0; k < candActiveCount; k++) {
    const at = candCx[k] === INT32_MAX ? wild++ : stripEnd[stripMap[candKey[k]]]++;
    contactSeq[at] = candActive[k];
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
  startTotals(totals);
  for (let colour = 0; colour < COLOURS; colour++) {
    for (let s = colour; s < stripCount; s += COLOURS) {
      stripContacts(state, dt, stats, params, stripStart[s], stripEnd[s], totals);
      applyStripWakes(state, totals);
    }
    applyWakes(state, totals);
  }
  if (stripWild < candActiveCount) {
    stripContacts(state, dt, stats, params, stripWild, candActiveCount, totals);
    applyStripWakes(state, totals);
    applyWakes(state, totals);
  }
  bookTotals(totals, stats);
}

/** Solves the contacts of entries `from` to `to` of `contactSeq`; the totals go on from where they stand. */
export function stripContacts(
  state: SimState,
  dt: number,
  stats: ContactStats,
  params: ContactParams,
  from: number,
  to: number,
  totals: StripStats,
  effects = AFTER_PASS,
): void {
  const { posX, posY, contactSeq, seqCx, seqCy } = state;
  const inv = 1 / state.h;
  for (let k = from; k < to; k++) {
    const a = contactSeq[k];
    const wild = seqCx[k] === INT32_MAX;
    const cx = wild ? Math.floor(posX[a] * inv) : seqCx[k];
    const cy = wild ? Math.floor(posY[a] * inv) : seqCy[k];
    solveParticle(state, dt, stats, params, totals, effects, a, cx, cy);
  }
}

/** Keeps a sleeping chunk's largest push apart until the pass is over, and lists the chunk when it has to wake. */
function pushInStrip(state: SimState, totals: StripStats, chunk: number, awake: boolean, distance: number): void {
  const { chunkMaxCorr, passMax, passTouched, stripWoken, stripWokenList } = state;
  if (awake) {
    if (distance > chunkMaxCorr[chunk]) chunkMaxCorr[chunk] = distance;
    return;
  }
  if (distance > passMax[chunk]) {
    if (passMax[chunk] === 0) passTouched[totals.nTouched++] = chunk;
    passMax[chunk] = distance;
  }
  if (distance > WAKE_PUSH * state.h && stripWoken[chunk] === 0) {
    stripWoken[chunk] = 1;
    stripWokenList[totals.nStrip++] = chunk;
  }
}

/** Hands the chunks that a strip has woken on to the pass. */
export function applyStripWakes(wakes: StripWakes, totals: StripStats): void {
  const { stripWoken, stripWokenList, wakeMark, wakeList } = wakes;
  for (let k = 0; k < totals.nStrip; k++) {
    const chunk = stripWokenList[k];
    stripWoken[chunk] = 0;
    if (wakeMark[chunk] !== 0) continue;
    wakeMark[chunk] = 1;
    wakeList[totals.nWake++] = chunk;
  }
  totals.nStrip = 0;
}

/** Ends a pass: wakes its chunks, then gives them their largest push, which a wake would clear. */
export function applyWakes(state: SimState, totals: StripStats): void {
  const { wakeMark, wakeList, passMax, passTouched, chunkMaxCorr } = state;
  for (let k = 0; k < totals.nWake; k++) {
    state.wakeChunk(wakeList[k]);
    wakeMark[wakeList[k]] = 0;
  }
  for (let k = 0; k < totals.nTouched; k++) {
    const chunk = passTouched[k];
    if (passMax[chunk] > chunkMaxCorr[chunk]) chunkMaxCorr[chunk] = passMax[chunk];
    passMax[chunk] = 0;
  }
  totals.nWake = 0;
  totals.nTouched = 0;
}
