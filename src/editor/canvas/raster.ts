// The tools that paint material into a sheet, in place. Cells outside the sheet are passed over, so that a brush may
// reach over its edges.

import { clamp } from "../../numbers";
import { gridBounds } from "../../scene/geometry";
import type { PixelArt } from "../../scene/sceneTypes";

export interface PaintOptions {
  /** What the cells take: 0 erases, anything else is the material index + 1. */
  readonly value: number;
  /** Diameter of the brush, cells. */
  readonly size: number;
  /** Rectangles and ellipses have only their border. */
  readonly outline: boolean;
  /** Repeats everything on the other side of the sheet's vertical centre line. */
  readonly mirrorX: boolean;
  /** … and of its horizontal one. */
  readonly mirrorY: boolean;
  /** How often the drawing stands round the centre of the sheet; 0 and 1 are once, as when absent. */
  readonly radial?: number;
  /** Material goes only into empty cells; erasing is never held back. */
  readonly protect: boolean;
}

const MOST_RADIAL_IMAGES = 24;

/** What a radial operation has written is noted in square tiles, whose copies are then made one by one. */
const TILE = 32;

/** A radial operation runs. */
let isRadial = false;
/** 1 for every cell that it has written, and for every tile with such a cell; all 0 while none runs. */
let cellMarks = new Uint8Array(0);
let tileMarks = new Uint8Array(0);
/** The marked tiles, each as its first column and row. */
const tiles: number[] = [];

function keepsMaterial({ protect, value }: PaintOptions): boolean {
  return protect && value !== 0;
}

function writeCell({ w, h, data }: PixelArt, col: number, row: number, options: PaintOptions): void {
  if (col < 0 || row < 0 || col >= w || row >= h) return;
  const cell = row * w + col;
  if (data[cell] !== 0 && keepsMaterial(options)) return;
  data[cell] = options.value;
  if (!isRadial) return;
  cellMarks[cell] = 1;
  const tile = tileAt(col, row, w);
  if (tileMarks[tile] !== 0) return;
  tileMarks[tile] = 1;
  tiles.push(col - (col % TILE), row - (row % TILE));
}

function tileAt(col: number, row: number, w: number): number {
  return Math.floor(row / TILE) * Math.ceil(w / TILE) + Math.floor(col / TILE);
}

/** One cell with its mirror images. */
function plotCell(art: PixelArt, col: number, row: number, options: PaintOptions): void {
  const { mirrorX, mirrorY } = options;
  const acrossX = art.w - 1 - col;
  const acrossY = art.h - 1 - row;
  writeCell(art, col, row, options);
  if (mirrorX) writeCell(art, acrossX, row, options);
  if (mirrorY) writeCell(art, col, acrossY, options);
  if (mirrorX && mirrorY) writeCell(art, acrossX, acrossY, options);
}

/** The cells of a row from one column to another, with their mirror images. */
function plotRun(art: PixelArt, from: number, to: number, row: number, options: PaintOptions): void {
  const { mirrorX, mirrorY } = options;
  const acrossFrom = art.w - 1 - to;
  const acrossTo = art.w - 1 - from;
  const acrossY = art.h - 1 - row;
  writeRun(art, from, to, row, options);
  if (mirrorX) writeRun(art, acrossFrom, acrossTo, row, options);
  if (mirrorY) writeRun(art, from, to, acrossY, options);
  if (mirrorX && mirrorY) writeRun(art, acrossFrom, acrossTo, acrossY, options);
}

function writeRun(art: PixelArt, from: number, to: number, row: number, options: PaintOptions): void {
  const { w, h, data } = art;
  const { value } = options;
  const first = Math.max(0, from);
  const last = Math.min(w - 1, to);
  if (row < 0 || row >= h || first > last) return;
  if (isRadial) {
    for (let col = first; col <= last; col++) writeCell(art, col, row, options);
  } else if (keepsMaterial(options)) {
    for (let cell = row * w + first; cell <= row * w + last; cell++) if (data[cell] === 0) data[cell] = value;
  } else {
    data.fill(value, row * w + first, row * w + last + 1);
  }
}

/** Runs an operation, and repeats what it has written round the centre of the sheet. */
function withRadialSymmetry(art: PixelArt, options: PaintOptions, operation: () => void): void {
  const images = Math.min(MOST_RADIAL_IMAGES, Math.floor(options.radial ?? 0));
  // The outermost operation makes the copies, once.
  if (images < 2 || isRadial) {
    operation();
    return;
  }
  const { w, h, data } = art;
  if (cellMarks.length < data.length) cellMarks = new Uint8Array(data.length);
  const tileCount = Math.ceil(w / TILE) * Math.ceil(h / TILE);
  if (tileMarks.length < tileCount) tileMarks = new Uint8Array(tileCount);
  isRadial = true;
  try {
    operation();
    for (let k = 0; k < tiles.length; k += 2) copyTile(art, options, images, tiles[k], tiles[k + 1]);
  } finally {
    isRadial = false;
    for (let k = 0; k < tiles.length; k += 2) {
      const col = tiles[k];
      const row = tiles[k + 1];
      const right = Math.min(w, col + TILE);
      tileMarks[tileAt(col, row, w)] = 0;
      for (let r = row; r < Math.min(h, row + TILE); r++) cellMarks.fill(0, r * w + col, r * w + right);
    }
    tiles.length = 0;
  }
}

/** Writes the images of what has been written in one tile. */
function copyTile(art: PixelArt, options: PaintOptions, images: number, minC: number, minR: number): void {
  const { w, h, data } = art;
  const { value } = options;
  const onlyEmpty = keepsMaterial(options);
  const cx = (w - 1) / 2;
  const cy = (h - 1) / 2;
  const maxC = Math.min(w, minC + TILE) - 1;
  const maxR = Math.min(h, minR + TILE) - 1;
  const rim = rimCells(w, h, minC, minR, maxC, maxR);

  for (let k = 1; k < images; k++) {
    const angle = (2 * Math.PI * k) / images;
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    const turnedX = (x: number, y: number) => cx + (x - cx) * cos - (y - cy) * sin;
    const turnedY = (x: number, y: number) => cy + (x - cx) * sin + (y - cy) * cos;

    // Each cell near the copy asks where it comes from: turned cells alone would leave holes.
    const xs = [turnedX(minC, minR), turnedX(maxC, minR), turnedX(minC, maxR), turnedX(maxC, maxR)];
    const ys = [turnedY(minC, minR), turnedY(maxC, minR), turnedY(minC, maxR), turnedY(maxC, maxR)];
    const firstC = Math.max(0, Math.floor(Math.min(...xs)) - 1);
    const lastC = Math.min(w - 1, Math.ceil(Math.max(...xs)) + 1);
    const firstR = Math.max(0, Math.floor(Math.min(...ys)) - 1);
    const lastR = Math.min(h - 1, Math.ceil(Math.max(...ys)) + 1);
    for (let r = firstR; r <= lastR; r++) {
      for (let c = firstC; c <= lastC; c++) {
        const old = data[r * w + c];
        // What the operation itself has written holds the value already.
        if (old === value || (onlyEmpty && old !== 0)) continue;
        const fromC = Math.round(cx + (c - cx) * cos + (r - cy) * sin);
        const fromR = Math.round(cy - (c - cx) * sin + (r - cy) * cos);
        if (fromC < 0 || fromR < 0 || fromC >= w || fromR >= h || cellMarks[fromR * w + fromC] === 0) continue;
        data[r * w + c] = value;
      }
    }
    // At the rim a turned cell may land beside those found so.
    for (const cell of rim) {
      const col = cell % w;
      const row = (cell - col) / w;
      const c = Math.round(turnedX(col, row));
      const r = Math.round(turnedY(col, row));
      if (c < 0 || r < 0 || c >= w || r >= h || (onlyEmpty && data[r * w + c] !== 0)) continue;
      data[r * w + c] = value;
    }
  }
}

/** The written cells of a box that don't have all eight neighbours: where another lands, one of its nine is found from. */
function rimCells(w: number, h: number, minC: number, minR: number, maxC: number, maxR: number): number[] {
  const rim: number[] = [];
  for (let row = minR; row <= maxR; row++) {
    for (let col = minC; col <= maxC; col++) {
      const cell = row * w + col;
      if (cellMarks[cell] === 0) continue;
      const atEdge = col === 0 || row === 0 || col === w - 1 || row === h - 1;
      if (atEdge || !isRowWritten(cell - w) || !isRowWritten(cell) || !isRowWritten(cell + w)) rim.push(cell);
    }
  }
  return rim;
}

/** A cell and those beside it. */
function isRowWritten(cell: number): boolean {
  return cellMarks[cell - 1] !== 0 && cellMarks[cell] !== 0 && cellMarks[cell + 1] !== 0;
}

function brushDot(art: PixelArt, col: number, row: number, options: PaintOptions): void {
  const { size } = options;
  if (size <= 1) {
    plotCell(art, col, row, options);
    return;
  }
  const radius = (size - 1) / 2;
  const limit = radius * radius + 0.25;
  const reach = Math.floor(radius);
  for (let dy = -reach; dy <= reach; dy++) {
    for (let dx = -reach; dx <= reach; dx++) {
      if (dx * dx + dy * dy <= limit) plotCell(art, col + dx, row + dy, options);
    }
  }
}

/** Bresenham's line in all directions, a dot of the brush at every step. */
function rasterLine(art: PixelArt, c0: number, r0: number, c1: number, r1: number, options: PaintOptions): void {
  const dx = Math.abs(c1 - c0);
  const dy = -Math.abs(r1 - r0);
  const stepX = c0 < c1 ? 1 : -1;
  const stepY = r0 < r1 ? 1 : -1;
  let error = dx + dy;
  let x = c0;
  let y = r0;
  for (;;) {
    brushDot(art, x, y, options);
    if (x === c1 && y === r1) return;
    const twice = 2 * error;
    if (twice >= dy) {
      error += dy;
      x += stepX;
    }
    if (twice <= dx) {
      error += dx;
      y += stepY;
    }
  }
}

function rasterRect(art: PixelArt, c0: number, r0: number, c1: number, r1: number, options: PaintOptions): void {
  const left = Math.min(c0, c1);
  const right = Math.max(c0, c1);
  const bottom = Math.min(r0, r1);
  const top = Math.max(r0, r1);
  if (options.outline) {
    rasterLine(art, left, bottom, right, bottom, options);
    rasterLine(art, left, top, right, top, options);
    rasterLine(art, left, bottom, left, top, options);
    rasterLine(art, right, bottom, right, top, options);
    return;
  }
  for (let row = bottom; row <= top; row++) plotRun(art, left, right, row, options);
}

/** Reaches to the outer edges of the two corner cells; an outline is as thick as the brush, inwards. */
function rasterEllipse(art: PixelArt, c0: number, r0: number, c1: number, r1: number, options: PaintOptions): void {
  const mx = (c0 + c1) / 2;
  const my = (r0 + r1) / 2;
  const rx = Math.abs(c1 - c0) / 2 + 0.5;
  const ry = Math.abs(r1 - r0) / 2 + 0.5;
  const ring = Math.max(1, options.size);
  const innerX = rx - ring;
  const innerY = ry - ring;
  const hollow = options.outline && innerX > 0 && innerY > 0;
  for (let row = Math.floor(my - ry); row <= Math.ceil(my + ry); row++) {
    const isOutside = (col: number) => ((col - mx) / rx) ** 2 + ((row - my) / ry) ** 2 > 1;
    let from = Math.floor(mx - rx);
    let to = Math.ceil(mx + rx);
    while (from <= to && isOutside(from)) from++;
    while (from <= to && isOutside(to)) to--;
    if (!hollow) {
      plotRun(art, from, to, row, options);
      continue;
    }
    for (let col = from; col <= to; col++) {
      if (((col - mx) / innerX) ** 2 + ((row - my) / innerY) ** 2 >= 1) plotCell(art, col, row, options);
    }
  }
}

export function paintDot(art: PixelArt, col: number, row: number, options: PaintOptions): void {
  withRadialSymmetry(art, options, () => brushDot(art, col, row, options));
}

export function paintLine(art: PixelArt, c0: number, r0: number, c1: number, r1: number, options: PaintOptions): void {
  withRadialSymmetry(art, options, () => rasterLine(art, c0, r0, c1, r1, options));
}

/** Filled, or as an outline drawn with the brush; two opposite corners are given. */
export function paintRect(art: PixelArt, c0: number, r0: number, c1: number, r1: number, options: PaintOptions): void {
  withRadialSymmetry(art, options, () => rasterRect(art, c0, r0, c1, r1, options));
}

/** The ellipse in the box of two corner cells. */
export function paintEllipse(
  art: PixelArt,
  c0: number,
  r0: number,
  c1: number,
  r1: number,
  options: PaintOptions,
): void {
  withRadialSymmetry(art, options, () => rasterEllipse(art, c0, r0, c1, r1, options));
}

/** Fills the region of equal cells that hang together by their sides; it is never mirrored or repeated. */
export function floodFill({ w, h, data }: PixelArt, col: number, row: number, options: PaintOptions): void {
  if (col < 0 || row < 0 || col >= w || row >= h) return;
  const { value } = options;
  const start = row * w + col;
  const old = data[start];
  if (old === value || (old !== 0 && keepsMaterial(options))) return;
  // Row by row: a run of cells is filled at once, and leads to the runs that touch it above and below.
  const runs = [start];
  for (let cell = runs.pop(); cell !== undefined; cell = runs.pop()) {
    if (data[cell] !== old) continue;
    const rowStart = cell - (cell % w);
    const rowEnd = rowStart + w;
    let from = cell;
    while (from > rowStart && data[from - 1] === old) from--;
    let to = cell + 1;
    while (to < rowEnd && data[to] === old) to++;
    data.fill(value, from, to);
    if (rowStart > 0) pushRuns(runs, data, old, from - w, to - w);
    if (rowEnd < data.length) pushRuns(runs, data, old, from + w, to + w);
  }
}

/** Adds the first cell of every run of a value between two cells of a row. */
function pushRuns(runs: number[], data: Uint8Array, value: number, from: number, to: number): void {
  let inRun = false;
  for (let cell = from; cell < to; cell++) {
    const found = data[cell] === value;
    if (found && !inRun) runs.push(cell);
    inRun = found;
  }
}

export function replaceValue({ data }: PixelArt, from: number, to: number): void {
  for (let cell = 0; cell < data.length; cell++) if (data[cell] === from) data[cell] = to;
}

/** The end of a line, moved so that it runs level, upright or at 45°. */
export function snapToOctant(c0: number, r0: number, c1: number, r1: number): [col: number, row: number] {
  const dx = c1 - c0;
  const dy = r1 - r0;
  const across = Math.abs(dx);
  const up = Math.abs(dy);
  if (across > 2 * up) return [c1, r0];
  if (up > 2 * across) return [c0, r1];
  const reach = Math.round((across + up) / 2);
  return [c0 + Math.sign(dx) * reach, r0 + Math.sign(dy) * reach];
}

/** Moves the drawing; what leaves the sheet is lost. */
export function shiftArt({ w, h, data }: PixelArt, dc: number, dr: number): void {
  const old = data.slice();
  data.fill(0);
  const firstC = clamp(-dc, 0, w);
  const lastC = clamp(w - dc, 0, w);
  if (firstC === lastC) return;
  for (let row = Math.max(0, -dr); row < Math.min(h, h - dr); row++) {
    data.set(old.subarray(row * w + firstC, row * w + lastC), (row + dr) * w + firstC + dc);
  }
}

/** Left to right. */
export function flipArtX({ w, data }: PixelArt): void {
  for (let start = 0; start < data.length; start += w) data.subarray(start, start + w).reverse();
}

/** Top to bottom. */
export function flipArtY(art: PixelArt): void {
  // Turned by half a circle, and then left to right.
  art.data.reverse();
  flipArtX(art);
}

/** Moves the drawing to the middle of the sheet. */
export function centreArt(art: PixelArt): void {
  const painted = gridBounds(art);
  if (painted === null) return;
  const { c0, r0, c1, r1 } = painted;
  shiftArt(art, Math.round((art.w - 1 - c1 - c0) / 2), Math.round((art.h - 1 - r1 - r0) / 2));
}
