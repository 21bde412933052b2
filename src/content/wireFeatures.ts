// The thinnest conducting feature of a pixel sheet, in cells: the lattice must be fine enough to fill it.

import type { PixelArt } from "../scene/sceneTypes";
import { DEVICE_KIND, DEVICE_KIND_BY_MATERIAL } from "../sim/state/materials/electricKinds";
import { MATERIALS } from "../sim/state/materials/materials";

/** Wider features ask for no finer lattice. */
const WIDEST = 4;
/** Empty cells around the working copy of a sheet, so that no look aside can leave it. */
const MARGIN = WIDEST - 1;

const WIRING = 1;
/** Plain metal: it counts as wiring where it touches some. */
const METAL = 2;

/** By the value of a cell (material index + 1): WIRING, METAL or 0. */
const CLASS_OF_CELL = new Uint8Array(256);
const IS_ELECTRICAL_CELL = new Uint8Array(256);
for (const [index, material] of MATERIALS.slice(0, 255).entries()) {
  const kind = DEVICE_KIND_BY_MATERIAL[index];
  if (kind === DEVICE_KIND.METAL) CLASS_OF_CELL[index + 1] = METAL;
  else if (kind !== DEVICE_KIND.NONE && kind !== DEVICE_KIND.INSULATOR) CLASS_OF_CELL[index + 1] = WIRING;
  if (material.category === "electrical") IS_ELECTRICAL_CELL[index + 1] = 1;
}

/** A sheet with a margin around it. */
interface Drawing {
  /** From a cell to the one above it. */
  readonly stride: number;
  /** From the first cell of the lowest row up to but without `end`, margins included. */
  readonly begin: number;
  readonly end: number;
  readonly values: Uint8Array;
  /** 1 for wiring and the metal that it touches. */
  readonly wiring: Uint8Array;
  /** Side of the largest square of one material whose upper right cell this is, at most WIDEST. */
  readonly squares: Uint8Array;
}

/** Null for a sheet without wiring. */
function drawingOf({ w, h, data }: PixelArt): Drawing | null {
  const stride = w + 2 * MARGIN;
  const begin = MARGIN * stride + MARGIN;
  const size = stride * (h + 2 * MARGIN);
  const values = new Uint8Array(size);
  const wiring = new Uint8Array(size);
  const open: number[] = [];
  let electrical = false;
  for (let row = 0; row < h; row++) {
    for (let col = 0; col < w; col++) {
      const value = data[row * w + col];
      const at = begin + row * stride + col;
      values[at] = value;
      wiring[at] = CLASS_OF_CELL[value];
      if (wiring[at] === WIRING) open.push(at);
      if (IS_ELECTRICAL_CELL[value] === 1) electrical = true;
    }
  }
  if (!electrical || open.length === 0) return null;

  const around = [1, -1, stride, -stride, stride + 1, stride - 1, 1 - stride, -1 - stride];
  for (let at = open.pop(); at !== undefined; at = open.pop()) {
    for (const step of around) {
      if (wiring[at + step] !== METAL) continue;
      wiring[at + step] = WIRING;
      open.push(at + step);
    }
  }

  const end = begin + h * stride;
  const squares = new Uint8Array(size);
  for (let at = begin; at < end; at++) {
    // Metal that no wiring has reached is loose.
    if (wiring[at] === METAL) wiring[at] = 0;
    const value = values[at];
    if (value === 0) continue;
    const below = values[at - stride] === value ? squares[at - stride] : 0;
    const left = values[at - 1] === value ? squares[at - 1] : 0;
    const corner = values[at - stride - 1] === value ? squares[at - stride - 1] : 0;
    squares[at] = Math.min(WIDEST, 1 + Math.min(below, left, corner));
  }
  return { stride, begin, end, values, wiring, squares };
}

/** Whether two cells of wiring touch at a corner only. */
function hasCornerContact({ stride, begin, end, wiring }: Drawing): boolean {
  for (let at = begin; at < end; at++) {
    if (wiring[at] === 0 || wiring[at + stride] === 1) continue;
    if (wiring[at + stride + 1] === 1 && wiring[at + 1] === 0) return true;
    if (wiring[at + stride - 1] === 1 && wiring[at - 1] === 0) return true;
  }
  return false;
}

/** Whether a square of side `k` ends in a block of so many columns and rows. */
function hasSquare({ stride, squares }: Drawing, k: number, from: number, cols: number, rows: number): boolean {
  for (let row = 0; row < rows; row++) {
    for (let at = from + row * stride; at < from + row * stride + cols; at++) if (squares[at] >= k) return true;
  }
  return false;
}

/** Whether two materials touch along `k` cells: `across` leads from the one to the other, `along` beside the border. */
function touchAlong({ values, wiring }: Drawing, k: number, at: number, across: number, along: number): boolean {
  let run = 1;
  for (const step of [along, -along]) {
    for (let p = at + step; run < k; p += step) {
      if (wiring[p] === 0 || wiring[p + across] === 0) break;
      if (values[p] !== values[at] || values[p + across] !== values[at + across]) break;
      run++;
    }
  }
  return run >= k;
}

/** Whether every feature is at least `k` cells wide. */
function isWide(drawing: Drawing, k: number): boolean {
  const { stride, begin, end, values, wiring } = drawing;
  for (let at = begin; at < end; at++) {
    if (wiring[at] === 0) continue;
    if (!hasSquare(drawing, k, at, k, k)) return false;
    // One square must hold both cells, or else the wire has a neck between them.
    const right = at + 1;
    if (wiring[right] === 1) {
      const joined =
        values[right] === values[at] ? hasSquare(drawing, k, right, k - 1, k) : touchAlong(drawing, k, at, 1, stride);
      if (!joined) return false;
    }
    const above = at + stride;
    if (wiring[above] === 1) {
      const joined =
        values[above] === values[at] ? hasSquare(drawing, k, above, k, k - 1) : touchAlong(drawing, k, at, stride, 1);
      if (!joined) return false;
    }
  }
  return true;
}

/** Width of the narrowest conducting feature in cells, 1 to 4; infinite for a sheet without wiring. */
export function wireFeatureCells(art: PixelArt): number {
  const drawing = drawingOf(art);
  if (!drawing) return Number.POSITIVE_INFINITY;
  if (hasCornerContact(drawing)) return 1;
  let widest = 1;
  while (widest < WIDEST && isWide(drawing, widest + 1)) widest++;
  return widest;
}

/** Two independent 32-bit hashes of the bytes, read in words where they are aligned. */
export function hashBytesPair(bytes: Uint8Array): [number, number] {
  let a = -1756908916;
  let b = -2128831035;
  const add = (value: number, position: number) => {
    let k = Math.imul(value, 3432918353);
    k = (k << 15) | (k >>> 17);
    a ^= Math.imul(k, 461845907);
    a = (a << 13) | (a >>> 19);
    a = (Math.imul(a, 5) + 3864292196) | 0;
    b = (Math.imul(b ^ value, 16777619) + position) | 0;
  };
  const wordCount = bytes.byteOffset % 4 === 0 ? Math.floor(bytes.length / 4) : 0;
  const words = wordCount > 0 ? new Int32Array(bytes.buffer, bytes.byteOffset, wordCount) : [];
  for (let i = 0; i < wordCount; i++) add(words[i], i);
  for (let i = 4 * wordCount; i < bytes.length; i++) add(bytes[i], i);
  return [a, b];
}

interface Measured {
  readonly w: number;
  readonly h: number;
  readonly a: number;
  readonly b: number;
  readonly cells: number;
}

/** Goes with the data arrays that it knows. */
const measuredSheets = new WeakMap<Uint8Array, Measured>();

/** The same, computed again only after the sheet has been repainted. */
export function wireFeatureCellsCached(art: PixelArt): number {
  const { w, h, data } = art;
  const [a, b] = hashBytesPair(data);
  const known = measuredSheets.get(data);
  if (known && known.w === w && known.h === h && known.a === a && known.b === b) return known.cells;
  const cells = wireFeatureCells(art);
  measuredSheets.set(data, { w, h, a, b, cells });
  return cells;
}
