// Reads the contact index: where the particles around a cell stand that can touch anything in this substep.
import type { SimState } from "./SimState";

/** The entry ranges that `cellRanges` found last: start and end of each. */
export const CELL_RANGES = new Int32Array(50);

/** The hashed table's key of a cell. Different cells may share one. */
export function gridHash(cx: number, cy: number, mask: number): number {
  return (Math.imul(cx, 73856093) + Math.imul(cy, 19349663)) & mask;
}

/**
 * Writes into `CELL_RANGES` the ranges of `cellEntries` that hold the candidates of the cells within `r` cells of
 * (cx, cy), and returns how many there are: one a row in the dense grid, one a cell in the hashed table. `r` is 1 or 2.
 */
export function cellRanges(state: SimState, cx: number, cy: number, r: number): number {
  const { cellStart, indexW, indexH, hashMask } = state;
  let at = 0;
  if (indexW === 0) {
    for (let dy = -r; dy <= r; dy++) {
      for (let dx = -r; dx <= r; dx++) {
        const key = gridHash(cx + dx, cy + dy, hashMask);
        CELL_RANGES[at++] = cellStart[key];
        CELL_RANGES[at++] = cellStart[key + 1];
      }
    }
    return at / 2;
  }
  // Written so that a cell that is not a number finds nothing.
  const column = cx - state.indexX0;
  const row = cy - state.indexY0;
  const left = column < r ? 0 : column - r;
  const right = column + r >= indexW ? indexW - 1 : column + r;
  const top = row + r >= indexH ? indexH - 1 : row + r;
  if (!(left <= right)) return 0;
  for (let line = row < r ? 0 : row - r; line <= top; line++) {
    CELL_RANGES[at++] = cellStart[line * indexW + left];
    CELL_RANGES[at++] = cellStart[line * indexW + right + 1];
  }
  return at / 2;
}
