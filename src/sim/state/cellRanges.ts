// Reads the contact index: where the particles around a cell stand that can touch anything in this substep.
import { CELL_ROW } from "./codes";
import type { SimState } from "./SimState";

/** The entry ranges that `cellRanges` found last: start and end of each. */
export const CELL_RANGES = new Int32Array(20);

/** A hashed table's key of a cell. Different cells may share one. */
export function gridHash(cx: number, cy: number, mask: number): number {
  return (Math.imul(cx, 73856093) + Math.imul(cy, 19349663)) & mask;
}

/**
 * Writes into `CELL_RANGES` the ranges of `cellEntries` that hold the candidates of the cells within `r` cells of
 * (cx, cy), with a few from elsewhere, and returns how many there are. `r` is 1 or 2.
 */
export function cellRanges(state: SimState, cx: number, cy: number, r: number): number {
  let count = 0;
  for (let row = -r; row <= r; row++) count = rowRanges(state, cx - r, cy + row, 2 * r + 1, CELL_RANGES, count);
  return count / 2;
}

/** Adds the ranges of so many cells of a row, from column `cx` on, to a list; returns its new length. */
export function rowRanges(
  { cellStart, pass }: SimState,
  cx: number,
  cy: number,
  cells: number,
  ranges: Int32Array,
  length: number,
): number {
  const { hashMask } = pass;
  const size = hashMask + 1;
  const first = (cx + CELL_ROW * cy) & hashMask;
  const end = first + cells;
  ranges[length] = cellStart[first];
  ranges[length + 1] = cellStart[Math.min(end, size)];
  if (end <= size) return length + 2;
  // A row that runs over the end of the table goes on at its start.
  ranges[length + 2] = 0;
  ranges[length + 3] = cellStart[end - size];
  return length + 4;
}
