// Finds the chunks that can touch anything in this substep: those near an awake chunk and those that hold heat.
import type { SimState } from "../../state/SimState";

/** Boxes of awake chunks are grown by so many lattice spacings. */
const NEAR_MARGIN = 2;
/** With fewer awake chunks than this, testing every box is cheaper than the grid. */
const CHUNK_GRID_MIN = 24;
const GRID_SIDE_MAX = 64;
/** Boxes that cover more cells than this on average are no longer worth a grid. */
const CELLS_PER_BOX = 16;

/** A coarse grid over the grown boxes of the awake chunks; it keeps its arrays from substep to substep. */
const grid = {
  side: 0,
  x0: 0,
  y0: 0,
  /** Cells per metre. */
  scaleX: 0,
  scaleY: 0,
  start: new Int32Array(GRID_SIDE_MAX * GRID_SIDE_MAX + 1),
  cursor: new Int32Array(GRID_SIDE_MAX * GRID_SIDE_MAX),
  entries: new Int32Array(0),
  /** Columns and rows that each box covers: first column, first row, last column, last row. */
  span: new Int32Array(0),
  /** Boxes with a coordinate that is not finite. */
  wild: new Int32Array(0),
  wildCount: 0,
};

/** Boxes that only touch overlap too, and a coordinate that is not a number separates nothing. */
export function boxesOverlap(
  ax0: number,
  ay0: number,
  ax1: number,
  ay1: number,
  bx0: number,
  by0: number,
  bx1: number,
  by1: number,
): boolean {
  return !(ax1 < bx0 || bx1 < ax0 || ay1 < by0 || by1 < ay0);
}

/** Marks the near chunks with 1; false when more chunks are awake than the state has boxes for, and all are marked. */
export function cullNearChunks(state: SimState): boolean {
  const { numChunks, chunkActive, chunkMinX, chunkMinY, chunkMaxX, chunkMaxY } = state;
  const { nearAx, nearAy, nearBx, nearBy } = state;
  const margin = NEAR_MARGIN * state.h;
  let count = 0;
  for (let c = 0; c < numChunks; c++) {
    if (chunkActive[c] === 0) continue;
    if (count === nearAx.length) {
      state.chunkNear.fill(1);
      return false;
    }
    nearAx[count] = chunkMinX[c] - margin;
    nearAy[count] = chunkMinY[c] - margin;
    nearBx[count] = chunkMaxX[c] + margin;
    nearBy[count] = chunkMaxY[c] + margin;
    count++;
  }
  if (count === 0) state.chunkNear.fill(0);
  else if (count >= CHUNK_GRID_MIN && buildChunkGrid(nearAx, nearAy, nearBx, nearBy, count)) cullNearGrid(state, count);
  else cullNearBrute(state, count);
  return true;
}

/** Marks the near chunks by testing each against the first `count` grown boxes. */
function cullNearBrute(state: SimState, count: number): void {
  const { numChunks, chunkActive, chunkThermal, chunkNear } = state;
  for (let c = 0; c < numChunks; c++) {
    const near = chunkActive[c] !== 0 || chunkThermal[c] !== 0 || overlapsAny(state, c, count);
    chunkNear[c] = near ? 1 : 0;
  }
}

function cullNearGrid(state: SimState, count: number): void {
  const { numChunks, chunkActive, chunkThermal, chunkNear } = state;
  for (let c = 0; c < numChunks; c++) {
    const near = chunkActive[c] !== 0 || chunkThermal[c] !== 0 || overlapsInGrid(state, c, count);
    chunkNear[c] = near ? 1 : 0;
  }
}

function overlapsAny(state: SimState, chunk: number, count: number): boolean {
  for (let k = 0; k < count; k++) if (overlapsBox(state, chunk, k)) return true;
  return false;
}

function overlapsBox(state: SimState, chunk: number, k: number): boolean {
  const { chunkMinX, chunkMinY, chunkMaxX, chunkMaxY, nearAx, nearAy, nearBx, nearBy } = state;
  return boxesOverlap(
    chunkMinX[chunk],
    chunkMinY[chunk],
    chunkMaxX[chunk],
    chunkMaxY[chunk],
    nearAx[k],
    nearAy[k],
    nearBx[k],
    nearBy[k],
  );
}

function overlapsInGrid(state: SimState, chunk: number, count: number): boolean {
  const { side, x0, y0, scaleX, scaleY, start, entries, wild, wildCount } = grid;
  for (let k = 0; k < wildCount; k++) if (overlapsBox(state, chunk, wild[k])) return true;
  const minX = state.chunkMinX[chunk];
  const minY = state.chunkMinY[chunk];
  const maxX = state.chunkMaxX[chunk];
  const maxY = state.chunkMaxY[chunk];
  if (Number.isNaN(minX + minY + maxX + maxY)) return overlapsAny(state, chunk, count);
  const left = cellOf(minX, x0, scaleX, side);
  const right = cellOf(maxX, x0, scaleX, side);
  const top = cellOf(maxY, y0, scaleY, side);
  for (let row = cellOf(minY, y0, scaleY, side); row <= top; row++) {
    const end = start[row * side + right + 1];
    for (let e = start[row * side + left]; e < end; e++) if (overlapsBox(state, chunk, entries[e])) return true;
  }
  return false;
}

function cellOf(position: number, origin: number, scale: number, side: number): number {
  const cell = Math.floor((position - origin) * scale);
  if (!(cell > 0)) return 0;
  return cell < side ? cell : side - 1;
}

/** Sorts the first `count` boxes into the chunk grid; false when they cover so many cells that it would not pay. */
function buildChunkGrid(
  ax: Float32Array,
  ay: Float32Array,
  bx: Float32Array,
  by: Float32Array,
  count: number,
): boolean {
  if (grid.wild.length < count) {
    grid.wild = new Int32Array(2 * count);
    grid.span = new Int32Array(8 * count);
  }
  layGrid(ax, ay, bx, by, count);
  const covered = countCells(ax, ay, bx, by, count);
  if (covered > CELLS_PER_BOX * count) return false;

  const { side, start, cursor, span } = grid;
  for (let cell = 0; cell < side * side; cell++) {
    cursor[cell] = start[cell];
    start[cell + 1] += start[cell];
  }
  if (grid.entries.length < covered) grid.entries = new Int32Array(2 * covered);
  const { entries } = grid;
  for (let k = 0; k < count; k++) {
    for (let row = span[4 * k + 1]; row <= span[4 * k + 3]; row++) {
      for (let column = span[4 * k]; column <= span[4 * k + 2]; column++) entries[cursor[row * side + column]++] = k;
    }
  }
  return true;
}

/** Sets the wild boxes aside and lays the grid over the others. */
function layGrid(ax: Float32Array, ay: Float32Array, bx: Float32Array, by: Float32Array, count: number): void {
  let x0 = Number.POSITIVE_INFINITY;
  let y0 = Number.POSITIVE_INFINITY;
  let x1 = Number.NEGATIVE_INFINITY;
  let y1 = Number.NEGATIVE_INFINITY;
  grid.wildCount = 0;
  for (let k = 0; k < count; k++) {
    if (!Number.isFinite(ax[k] + ay[k] + bx[k] + by[k])) {
      grid.wild[grid.wildCount++] = k;
      continue;
    }
    x0 = Math.min(x0, ax[k], bx[k]);
    y0 = Math.min(y0, ay[k], by[k]);
    x1 = Math.max(x1, ax[k], bx[k]);
    y1 = Math.max(y1, ay[k], by[k]);
  }
  const side = Math.ceil(Math.sqrt(count - grid.wildCount));
  grid.side = Math.min(Math.max(side, 1), GRID_SIDE_MAX);
  grid.x0 = x0;
  grid.y0 = y0;
  grid.scaleX = x1 > x0 ? grid.side / (x1 - x0) : 0;
  grid.scaleY = y1 > y0 ? grid.side / (y1 - y0) : 0;
}

/** Counts the boxes of each cell, one place further on in `start`, and returns how many cells they cover in all. */
function countCells(ax: Float32Array, ay: Float32Array, bx: Float32Array, by: Float32Array, count: number): number {
  const { side, x0, y0, scaleX, scaleY, start, span } = grid;
  start.fill(0, 0, side * side + 1);
  let covered = 0;
  for (let k = 0; k < count && covered <= CELLS_PER_BOX * count; k++) {
    const wild = !Number.isFinite(ax[k] + ay[k] + bx[k] + by[k]);
    const left = cellOf(Math.min(ax[k], bx[k]), x0, scaleX, side);
    const bottom = cellOf(Math.min(ay[k], by[k]), y0, scaleY, side);
    const right = wild ? left - 1 : cellOf(Math.max(ax[k], bx[k]), x0, scaleX, side);
    const top = cellOf(Math.max(ay[k], by[k]), y0, scaleY, side);
    span[4 * k] = left;
    span[4 * k + 1] = bottom;
    span[4 * k + 2] = right;
    span[4 * k + 3] = top;
    covered += (right - left + 1) * (top - bottom + 1);
    for (let row = bottom; row <= top; row++) {
      for (let column = left; column <= right; column++) start[row * side + column + 1]++;
    }
  }
  return covered;
}
