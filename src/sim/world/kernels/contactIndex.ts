// Narrows the search for contacts: gathers the particles that can touch anything, and sorts them by lattice cell.
// Positions move while contacts are solved, so the index says where to look and readers test distances.
import { envText } from "../../../envKnob";
import { nextPow2 } from "../../state/BufferArena";
import { gridHash } from "../../state/cellRanges";
import { openPass, overChunks, overList } from "../../state/chunkPasses";
import { INT32_MAX, PARTICLE_FLAGS } from "../../state/codes";
import type { BondCore, SimState } from "../../state/SimState";
import { listPressed, locateCandidates } from "./candidates";
import { boxesOverlap, cullNearChunks } from "./nearChunks";

const { ALIVE, CAND_STATIC } = PARTICLE_FLAGS;
/** Hidden particles touch nothing, unless a build asks for it. */
const HIDDEN = envText("TARVEX_ESCORA_COLIDE", "") === "1" ? 0 : PARTICLE_FLAGS.HIDDEN;

/** Second bit of `chunkNear`: the chunk gave candidates. It is set only while they are gathered. */
const GAVE = 2;

/** The dense grid spans the candidates' box and so many cells more on every side. */
const INDEX_MARGIN = 2;
/** Cells that the dense grid may have beyond the hashed table, for each awake candidate. */
const DENSE_ALLOWANCE = 24;
const TABLE_MIN = 1024;

/** Chunk lists of the gathering: the awake ones, the sleeping ones with an interior, and the ends of runs of one body. */
let awake = new Int32Array(0);
let sleeping = new Int32Array(0);
let runEnd = new Int32Array(0);

/** Lists this substep's contact candidates, the awake ones apart, and boxes their chunks. */
export function gatherCandidates(state: SimState): void {
  const { numChunks, chunkActive, chunkNear, chunkStart, candChunkStart, candStatic, candList, candAct, flags } = state;
  if (awake.length < numChunks) {
    awake = new Int32Array(numChunks);
    sleeping = new Int32Array(numChunks);
    runEnd = new Int32Array(numChunks);
  }
  const culled = cullNearChunks(state);
  state.candCulled = culled;
  let count = 0;
  let awakeCount = 0;
  let sleepingCount = 0;
  for (let c = 0; c < numChunks; c++) {
    if (culled && chunkNear[c] === 0) continue;
    const active = chunkActive[c];
    const from = candChunkStart[c];
    const to = candChunkStart[c + 1];
    if (active !== 0) awake[awakeCount++] = c;
    else if (to - from < chunkStart[c + 1] - chunkStart[c]) sleeping[sleepingCount++] = c;
    const before = count;
    for (let k = from; k < to; k++) {
      const p = candStatic[k];
      if ((flags[p] & (ALIVE | HIDDEN)) !== ALIVE) continue;
      candList[count] = p;
      candAct[count++] = active;
    }
    if (count > before) chunkNear[c] |= GAVE;
  }
  count = addBaredParticles(state, count);
  count = addPressed(state, count);
  if (culled && awakeCount > 0 && sleepingCount > 0) {
    count = addSleepingNeighbours(state, count, GAVE, awakeCount, sleepingCount);
  }
  state.candCount = count;
  listAwakeCandidates(state);
  boxCandidates(state);
}

/** Adds the surface particles that the run has bared, and forgets the dead among them for good. */
function addBaredParticles(state: SimState, count: number): number {
  const { chunkActive, chunkNear, chunkOf, candStatic, candStaticBase, candStaticCount, candCulled } = state;
  const { candList, candAct, flags } = state;
  let kept = candStaticBase;
  for (let k = candStaticBase; k < candStaticCount; k++) {
    const p = candStatic[k];
    if ((flags[p] & ALIVE) === 0) continue;
    candStatic[kept++] = p;
    const c = chunkOf[p];
    if ((flags[p] & HIDDEN) !== 0 || (candCulled && chunkNear[c] === 0)) continue;
    candList[count] = p;
    candAct[count++] = chunkActive[c];
    chunkNear[c] |= GAVE;
  }
  state.candStaticCount = kept;
  return count;
}

/** Adds the inner particles of awake chunks that are under pressure. */
function addPressed(state: SimState, count: number): number {
  const { numChunks, chunkStart, chunkLeft, leftOver, chunkNear, candList, candAct } = state;
  openPass(state, 0).passable = HIDDEN;
  overChunks(state, "list_pressed", listPressed);
  for (let c = 0; c < numChunks; c++) {
    if (chunkLeft[c] === 0) continue;
    const end = chunkStart[c] + chunkLeft[c];
    for (let k = chunkStart[c]; k < end; k++) {
      candList[count] = leftOver[k];
      candAct[count++] = 1;
    }
    chunkNear[c] |= GAVE;
  }
  return count;
}

/**
 * Adds the inside of every sleeping chunk that a particle of another body's awake chunk has reached, marks those chunks
 * and returns the new count. Such particles are pushed only from the awake side.
 */
function addSleepingNeighbours(
  state: SimState,
  count: number,
  mark: number,
  awakeCount: number,
  sleepingCount: number,
): number {
  const { h, chunkBody, chunkStart, chunkNear, chunkMinX, chunkMinY, chunkMaxX, chunkMaxY } = state;
  const { candList, candAct, flags } = state;
  const reaching = keepReaching(state, awakeCount, sleepingCount);
  for (let s = 0; s < sleepingCount; s++) {
    const c = sleeping[s];
    const x0 = chunkMinX[c] - h;
    const y0 = chunkMinY[c] - h;
    const x1 = chunkMaxX[c] + h;
    const y1 = chunkMaxY[c] + h;
    let reached = false;
    for (let k = 0; k < reaching && !reached; k++) {
      const other = awake[k];
      if (chunkBody[other] === chunkBody[c]) k = runEnd[k] - 1;
      else reached = chunkReaches(state, other, x0, y0, x1, y1);
    }
    if (!reached) continue;
    chunkNear[c] |= mark;
    for (let p = chunkStart[c]; p < chunkStart[c + 1]; p++) {
      if ((flags[p] & (ALIVE | CAND_STATIC | HIDDEN)) !== ALIVE) continue;
      candList[count] = p;
      candAct[count++] = 0;
    }
  }
  return count;
}

/** Keeps, in `awake`, the chunks near the sleeping ones as a whole, and finds where each run of one body ends. */
function keepReaching(state: SimState, awakeCount: number, sleepingCount: number): number {
  const { h, chunkBody, chunkMinX, chunkMinY, chunkMaxX, chunkMaxY } = state;
  let x0 = Number.POSITIVE_INFINITY;
  let y0 = Number.POSITIVE_INFINITY;
  let x1 = Number.NEGATIVE_INFINITY;
  let y1 = Number.NEGATIVE_INFINITY;
  for (let s = 0; s < sleepingCount; s++) {
    const c = sleeping[s];
    if (chunkMinX[c] < x0) x0 = chunkMinX[c];
    if (chunkMinY[c] < y0) y0 = chunkMinY[c];
    if (chunkMaxX[c] > x1) x1 = chunkMaxX[c];
    if (chunkMaxY[c] > y1) y1 = chunkMaxY[c];
  }
  let kept = 0;
  for (let k = 0; k < awakeCount; k++) {
    const c = awake[k];
    if (boxesOverlap(x0 - h, y0 - h, x1 + h, y1 + h, chunkMinX[c], chunkMinY[c], chunkMaxX[c], chunkMaxY[c]))
      awake[kept++] = c;
  }
  for (let k = kept - 1; k >= 0; k--) {
    runEnd[k] = k + 1 < kept && chunkBody[awake[k + 1]] === chunkBody[awake[k]] ? runEnd[k + 1] : k + 1;
  }
  return kept;
}

function chunkReaches(state: SimState, chunk: number, x0: number, y0: number, x1: number, y1: number): boolean {
  const { chunkMinX, chunkMinY, chunkMaxX, chunkMaxY } = state;
  return (
    boxesOverlap(x0, y0, x1, y1, chunkMinX[chunk], chunkMinY[chunk], chunkMaxX[chunk], chunkMaxY[chunk]) &&
    chunkHasLiveIn(state, chunk, x0, y0, x1, y1)
  );
}

/** Some live particle of the chunk lies in the box, edges included. */
function chunkHasLiveIn(state: SimState, chunk: number, x0: number, y0: number, x1: number, y1: number): boolean {
  const { posX, posY, flags, chunkStart } = state;
  for (let p = chunkStart[chunk]; p < chunkStart[chunk + 1]; p++) {
    if ((flags[p] & ALIVE) === 0) continue;
    if (posX[p] >= x0 && posX[p] <= x1 && posY[p] >= y0 && posY[p] <= y1) return true;
  }
  return false;
}

/** Some live particle of an awake chunk lies in the box [x0, y0, x1, y1], edges included. */
export function anyActiveIn(state: SimState, box: readonly number[]): boolean {
  for (let c = 0; c < state.numChunks; c++) {
    if (state.chunkActive[c] !== 0 && chunkHasLiveIn(state, c, box[0], box[1], box[2], box[3])) return true;
  }
  return false;
}

function listAwakeCandidates(state: SimState): void {
  const { candList, candAct, candActive, candCount } = state;
  let count = 0;
  for (let k = 0; k < candCount; k++) if (candAct[k] !== 0) candActive[count++] = candList[k];
  state.candActiveCount = count;
}

/** Boxes the chunks that gave candidates and takes their marks back. */
function boxCandidates(state: SimState): void {
  const { numChunks, chunkNear, chunkMinX, chunkMinY, chunkMaxX, chunkMaxY } = state;
  let x0 = Number.POSITIVE_INFINITY;
  let y0 = Number.POSITIVE_INFINITY;
  let x1 = Number.NEGATIVE_INFINITY;
  let y1 = Number.NEGATIVE_INFINITY;
  for (let c = 0; c < numChunks; c++) {
    if ((chunkNear[c] & GAVE) === 0) continue;
    chunkNear[c] &= ~GAVE;
    if (chunkMinX[c] < x0) x0 = chunkMinX[c];
    if (chunkMinY[c] < y0) y0 = chunkMinY[c];
    if (chunkMaxX[c] > x1) x1 = chunkMaxX[c];
    if (chunkMaxY[c] > y1) y1 = chunkMaxY[c];
  }
  state.candX0 = x0;
  state.candY0 = y0;
  state.candX1 = x1;
  state.candY1 = y1;
}

/** The compiled core, when it takes this substep's contact work. */
export function contactCore(state: SimState): BondCore | null {
  const core = state.wasm;
  return core?.contactsOn && state.candCount <= state.candList.length ? core : null;
}

/** Sorts the candidates by lattice cell, in a dense grid when that is not much larger than the hashed table. */
export function buildContactIndex(state: SimState): number {
  const { candCount } = state;
  const { hashSize } = state.sizes;
  const tableSize = Math.min(hashSize, nextPow2(Math.max(TABLE_MIN, 2 * candCount)));
  const core = contactCore(state);
  openPass(state, 0);
  overList(state, "locate_candidates", locateCandidates, candCount);
  state.indexW = 0;
  if (candCount > 0) {
    const inv = 1 / state.h;
    const x0 = Math.floor(state.candX0 * inv) - INDEX_MARGIN;
    const y0 = Math.floor(state.candY0 * inv) - INDEX_MARGIN;
    const width = Math.floor(state.candX1 * inv) + INDEX_MARGIN - x0 + 1;
    const height = Math.floor(state.candY1 * inv) + INDEX_MARGIN - y0 + 1;
    const cells = width * height;
    if (cells <= 2 * hashSize && cells <= tableSize + DENSE_ALLOWANCE * state.candActiveCount) {
      if (core ? core.dense(state, x0, y0, width, height) : buildDenseIndex(state, x0, y0, width, height)) {
        state.indexX0 = x0;
        state.indexY0 = y0;
        state.indexW = width;
        state.indexH = height;
        return cells;
      }
    }
  }
  if (core) core.hashed(state, tableSize);
  else buildHashedIndex(state, tableSize);
  state.hashMask = tableSize - 1;
  return tableSize;
}

/** Sorts the candidates into a grid of `width` × `height` cells; false when one lies outside it. */
export function buildDenseIndex(state: SimState, x0: number, y0: number, width: number, height: number): boolean {
  const { candCx, candCy, candList, candKey, candCount, cellStart, cellEntries } = state;
  const cells = width * height;
  cellStart.fill(0, 0, cells);
  for (let k = 0; k < candCount; k++) {
    const column = candCx[k] - x0;
    const row = candCy[k] - y0;
    if (column < 0 || column >= width || row < 0 || row >= height) return false;
    const key = row * width + column;
    candKey[k] = key;
    cellStart[key]++;
  }
  countingSort(cellStart, cells, cellEntries, candList, candKey, candCount);
  return true;
}

function buildHashedIndex(state: SimState, tableSize: number): void {
  const { posX, posY, candCx, candCy, candList, candKey, candCount, cellStart, cellEntries } = state;
  const inv = 1 / state.h;
  const mask = tableSize - 1;
  cellStart.fill(0, 0, tableSize);
  for (let k = 0; k < candCount; k++) {
    const p = candList[k];
    const wild = candCx[k] === INT32_MAX;
    const cx = wild ? Math.floor(posX[p] * inv) : candCx[k];
    const cy = wild ? Math.floor(posY[p] * inv) : candCy[k];
    const key = gridHash(cx, cy, mask);
    candKey[k] = key;
    cellStart[key]++;
  }
  countingSort(cellStart, tableSize, cellEntries, candList, candKey, candCount);
}

/**
 * Sorts items by key, keeping the order of equal keys. `counts` holds how many items each key has; afterwards it holds
 * where the items of each key start, and one place further where they end.
 */
export function countingSort(
  counts: Int32Array,
  keyCount: number,
  out: Int32Array,
  items: Int32Array,
  keys: Int32Array,
  itemCount: number,
): void {
  let end = 0;
  for (let key = 0; key < keyCount; key++) {
    end += counts[key];
    counts[key] = end;
  }
  counts[keyCount] = itemCount;
  for (let k = itemCount - 1; k >= 0; k--) out[--counts[keys[k]]] = items[k];
}
