// Sorts the contact candidates by lattice cell. As `kernels/contactIndex.ts`.
import { INT32_MAX } from "../../../state/codes";
import { ContactPass } from "../../../state/passes";
import { StateViews } from "../../../state/stateViews";
import { I32s } from "./arrays";
import { cellHash, gridHash } from "./cells";

/** False when a candidate lies outside the grid. */
export function buildDenseIndex(state: StateViews, pass: ContactPass): boolean {
  const candKey = state.candKey;
  const cellStart = state.cellStart;
  const candCount = <i32>pass.candCount;
  const x0 = pass.indexX0;
  const y0 = pass.indexY0;
  const width = <i32>pass.indexW;
  const cells = width * <i32>pass.indexH;
  memory.fill(changetype<usize>(cellStart), 0, 4 * cells);
  for (let k = 0; k < candCount; k++) {
    const column = <f64>state.candCx[k] - x0;
    const row = <f64>state.candCy[k] - y0;
    if (column < 0 || column >= pass.indexW || row < 0 || row >= pass.indexH) return false;
    const key = <i32>row * width + <i32>column;
    candKey[k] = key;
    cellStart[key]++;
  }
  countingSort(cellStart, cells, state.cellEntries, state.candList, candKey, candCount);
  return true;
}

export function buildHashedIndex(state: StateViews, pass: ContactPass): void {
  const candList = state.candList;
  const candKey = state.candKey;
  const candCx = state.candCx;
  const cellStart = state.cellStart;
  const candCount = <i32>pass.candCount;
  const tableSize = <i32>pass.hashSize;
  const mask = tableSize - 1;
  const inv = 1 / pass.h;
  memory.fill(changetype<usize>(cellStart), 0, 4 * tableSize);
  for (let k = 0; k < candCount; k++) {
    const p = candList[k];
    const key =
      candCx[k] === INT32_MAX
        ? gridHash(Math.floor(state.posX[p] * inv), Math.floor(state.posY[p] * inv), mask)
        : cellHash(candCx[k], state.candCy[k], mask);
    candKey[k] = key;
    cellStart[key]++;
  }
  countingSort(cellStart, tableSize, state.cellEntries, candList, candKey, candCount);
}

/** Sorts items by key, keeping the order of equal keys; `counts` becomes where the items of each key start. */
function countingSort(counts: I32s, keyCount: i32, out: I32s, items: I32s, keys: I32s, itemCount: i32): void {
  let end = 0;
  for (let key = 0; key < keyCount; key++) {
    end += counts[key];
    counts[key] = end;
  }
  counts[keyCount] = itemCount;
  for (let k = itemCount - 1; k >= 0; k--) {
    const key = keys[k];
    const at = counts[key] - 1;
    counts[key] = at;
    out[at] = items[k];
  }
}
