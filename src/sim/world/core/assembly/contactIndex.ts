// Sorts the contact candidates by lattice cell. As `kernels/contactIndex.ts`.
import { ContactPass } from "../../../state/passes";
import { StateViews } from "../../../state/stateViews";
import { I32s } from "./arrays";
import { gridHash, toInt32 } from "./cells";

/** False when a candidate lies outside the grid. */
export function buildDenseIndex(state: StateViews, pass: ContactPass): boolean {
  const candList = state.candList;
  const candKey = state.candKey;
  const cellStart = state.cellStart;
  const candCount = <i32>pass.candCount;
  const width = <i32>pass.indexW;
  const inv = 1 / pass.h;
  const cells = width * <i32>pass.indexH;
  memory.fill(changetype<usize>(cellStart), 0, 4 * cells);
  for (let k = 0; k < candCount; k++) {
    const p = candList[k];
    const column = <f64>toInt32(Math.floor(state.posX[p] * inv)) - pass.indexX0;
    const row = <f64>toInt32(Math.floor(state.posY[p] * inv)) - pass.indexY0;
    if (column < 0 || column >= pass.indexW || row < 0 || row >= pass.indexH) return false;
    const key = <i32>row * width + <i32>column;
    candKey[k] = key;
    cellStart[key]++;
  }
  if (pass.stripMode !== 0) noteStripCells(state, pass);
  countingSort(cellStart, cells, state.cellEntries, candList, candKey, candCount);
  return true;
}

export function buildHashedIndex(state: StateViews, pass: ContactPass): void {
  const candList = state.candList;
  const candKey = state.candKey;
  const cellStart = state.cellStart;
  const candCount = <i32>pass.candCount;
  const tableSize = <i32>pass.hashSize;
  const inv = 1 / pass.h;
  memory.fill(changetype<usize>(cellStart), 0, 4 * tableSize);
  for (let k = 0; k < candCount; k++) {
    const p = candList[k];
    const key = gridHash(Math.floor(state.posX[p] * inv), Math.floor(state.posY[p] * inv), tableSize - 1);
    candKey[k] = key;
    cellStart[key]++;
  }
  if (pass.stripMode !== 0) noteStripCells(state, pass);
  countingSort(cellStart, tableSize, state.cellEntries, candList, candKey, candCount);
}

/** Notes the cell of every awake candidate, from which the contact strips are cut. */
function noteStripCells(state: StateViews, pass: ContactPass): void {
  const candActive = state.candActive;
  const candActiveCount = <i32>pass.candActiveCount;
  const inv = 1 / pass.h;
  let least = Infinity;
  let greatest = -Infinity;
  let wild = 0;
  for (let k = 0; k < candActiveCount; k++) {
    const column = Math.floor(state.posX[candActive[k]] * inv);
    const row = Math.floor(state.posY[candActive[k]] * inv);
    if (fits(column) && fits(row)) {
      state.candCx[k] = <i32>column;
      state.candCy[k] = <i32>row;
      if (column < least) least = column;
      if (column > greatest) greatest = column;
    } else {
      state.candCx[k] = i32.MAX_VALUE;
      state.candCy[k] = 0;
      wild++;
    }
  }
  pass.stripCMin = least;
  pass.stripCMax = greatest;
  pass.stripNWild = wild;
}

function fits(cell: f64): boolean {
  return cell >= i32.MIN_VALUE && cell < i32.MAX_VALUE;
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
