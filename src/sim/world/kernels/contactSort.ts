// Sorts the contact candidates: by lattice cell, which tells what is near, and into strips. The compiled core reads this
// file, too.
import { CELL_ROW, INT32_MAX, STRIP_CAPACITY } from "../../state/codes";
import type { StateViews } from "../../state/stateViews";
import { COLOURS, MIN_COLUMNS } from "./lawNumbers";

/** Two ways of sorting the candidates, which two threads can do at once: 0 by cell, 1 into strips. */
export function sortCandidates(state: StateViews, from: i32, to: i32): void {
  if (from === 0) sortByCell(state);
  if (to === 2) sortIntoStrips(state);
}

/** Sorts the candidates that take part by cell. */
function sortByCell(state: StateViews): void {
  const pass = state.pass;
  const keyCount = (pass.hashMask as i32) + 1;
  countingSort(state.cellStart, keyCount, state.cellEntries, state.candList, state.candKey, pass.candCount as i32);
}

/**
 * Sorts the items with keys below `keyCount`, keeping the order of equal keys. `start` then holds where the items of each
 * key start, and one place further where the last end.
 */
export function countingSort(start: I32s, keyCount: i32, out: I32s, items: I32s, keys: I32s, itemCount: i32): void {
  start.fill(0, 0, keyCount);
  for (let k = 0; k < itemCount; k++) if (keys[k] < keyCount) start[keys[k]]++;
  let end = 0;
  for (let key = 0; key < keyCount; key++) {
    end += start[key];
    start[key] = end;
  }
  start[keyCount] = end;
  for (let k = itemCount - 1; k >= 0; k--) {
    if (keys[k] >= keyCount) continue;
    const at = start[keys[k]] - 1;
    start[keys[k]] = at;
    out[at] = items[k];
  }
}

/** Sorts the awake candidates into strips, the strips by colour; wild candidates come last. */
function sortIntoStrips(state: StateViews): void {
  const candAct = state.candAct;
  const candCx = state.candCx;
  const candList = state.candList;
  const candKey = state.candKey;
  const stripMap = state.stripMap;
  const stripEnd = state.stripEnd;
  const candCount = state.pass.candCount as i32;
  let placed = 0;
  let least: number = INT32_MAX;
  let greatest: number = -INT32_MAX;
  for (let k = 0; k < candCount; k++) {
    if (candAct[k] === 0 || candCx[k] === INT32_MAX) continue;
    placed++;
    if (candCx[k] < least) least = candCx[k];
    if (candCx[k] > greatest) greatest = candCx[k];
  }
  const width = Math.max(MIN_COLUMNS, Math.ceil((greatest - least + 1) / STRIP_CAPACITY));
  const bins = placed > 0 ? (Math.floor((greatest - least) / width) as i32) + 1 : 0;
  stripMap.fill(0, 0, bins);
  for (let k = 0; k < candCount; k++) {
    if (candAct[k] === 0 || candCx[k] === INT32_MAX) continue;
    candCx[k] = Math.floor((candCx[k] - least) / width) as i32;
    stripMap[candCx[k]]++;
  }
  layStrips(state, bins);

  let wild = placed;
  for (let k = 0; k < candCount; k++) {
    if (candAct[k] === 0) continue;
    let at = wild;
    if (candCx[k] === INT32_MAX) wild++;
    else at = stripEnd[stripMap[candCx[k]]]++;
    state.contactSeq[at] = candList[k];
    state.contactCell[at] = candKey[k];
  }
  state.pass.stripWild = placed;
  state.pass.wildEnd = wild;
}

/** Turns the counts in `stripMap` into strip numbers and lays out an empty range for each strip, colour by colour. */
function layStrips(state: StateViews, bins: i32): void {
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
  state.pass.stripCount = strips;
}

/** Counts the pairs that a strip might have, or a few more. */
export function boundStrip(state: StateViews, s: i32): i32 {
  const cellStart = state.cellStart;
  const mask = state.pass.hashMask as i32;
  const end = state.stripEnd[s];
  let bound = 0;
  for (let at = state.stripStart[s]; at < end; at++) {
    for (let row = -1; row <= 1; row++) {
      const from = (state.contactCell[at] - 1 + CELL_ROW * row) & mask;
      const over = from + 3 - (mask + 1);
      // A row that runs over the end of the table goes on at its start.
      bound += cellStart[over > 0 ? mask + 1 : from + 3] - cellStart[from];
      if (over > 0) bound += cellStart[over];
    }
  }
  return bound;
}
