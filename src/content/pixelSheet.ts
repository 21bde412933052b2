// Pixel sheets: made, measured, grown, redrawn at another cell size, and filled from shapes.

import { crossingsAt, gridBounds, gridValueAt } from "../scene/geometry";
import type { Box, PixelArt, PixelsGeom, Point, Shape } from "../scene/sceneTypes";
import { buildShapeGrid, prepareShapes, shapeMaterialAt } from "../sim/state/bake/bodyShapes";
import { traceThinParts } from "../sim/state/bake/thinParts";
import { IS_SOLID, MATERIALS } from "../sim/state/materials/materials";

/** Largest side of a sheet, cells. */
export const MAX_GRID = 2048;
/** Free cells round a drawing that is scaled or cropped. */
const GRID_MARGIN = 8;
/** The widest drawing that a sheet holds with its margin, cells. */
const FITTING_SPAN = MAX_GRID - 2 * (GRID_MARGIN + 1);

/** A thin line takes the cells at these places beside each of its points, in cells. */
const BESIDE_LINE: readonly Point[] = [
  [-0.2, -0.2],
  [-0.2, 0.2],
  [0.2, -0.2],
  [0.2, 0.2],
];

export function newGrid(w: number, h: number, cell: number): PixelArt {
  return { w, h, cell, data: new Uint8Array(w * h) };
}

export function cloneGrid(art: PixelArt): PixelArt {
  return { ...art, data: art.data.slice() };
}

/** The sheet centred at a point; it shares its cells. */
export function gridGeom({ w, h, cell, data }: PixelArt, x = 0, y = 0): PixelsGeom {
  return { kind: "pixels", x, y, w, h, cell, data };
}

export function gridShape(art: PixelArt, x = 0, y = 0, label?: string): Shape {
  return { geom: gridGeom(art, x, y), fill: { type: "empty" }, label };
}

/** The w × h cells laid into a new W × H sheet, which must hold them, dc columns and dr rows in. */
export function blitGrid(
  data: Uint8Array,
  w: number,
  h: number,
  W: number,
  H: number,
  dc: number,
  dr: number,
): Uint8Array {
  const grown = new Uint8Array(W * H);
  for (let row = 0; row < h; row++) grown.set(data.subarray(row * w, (row + 1) * w), (row + dr) * W + dc);
  return grown;
}

interface PaddedGrid {
  readonly art: PixelArt;
  /** How far the old cells have moved. */
  readonly dc: number;
  readonly dr: number;
  /** The cell lies outside the largest sheet. */
  readonly full: boolean;
}

/** Grows a sheet on both sides of an axis, so that it stays centred, until a cell lies in it with a margin round it. */
export function padGrid(art: PixelArt, col: number, row: number, margin = 0): PaddedGrid {
  const { w, h, cell, data } = art;
  const missingCols = Math.max(0, margin - col, col + margin - (w - 1));
  const missingRows = Math.max(0, margin - row, row + margin - (h - 1));
  const W = Math.min(MAX_GRID, w + 2 * missingCols);
  const H = Math.min(MAX_GRID, h + 2 * missingRows);
  const dc = Math.floor((W - w) / 2);
  const dr = Math.floor((H - h) / 2);
  const full = col + dc < 0 || col + dc >= W || row + dr < 0 || row + dr >= H;
  if (W === w && H === h) return { art, dc, dr, full };
  return { art: { w: W, h: H, cell, data: blitGrid(data, w, h, W, H, dc, dr) }, dc, dr, full };
}

/** Painted cells. */
export function gridCellCount({ data }: PixelArt): number {
  let painted = 0;
  for (let i = 0; i < data.length; i++) if (data[i] !== 0) painted++;
  return painted;
}

/** The ids of the materials in use, in the order in which they are met from the lowest row up. */
export function gridMaterials({ data }: PixelArt): string[] {
  const met = new Uint8Array(256);
  const ids: string[] = [];
  for (let i = 0; i < data.length; i++) {
    const value = data[i];
    if (value === 0 || met[value] !== 0) continue;
    met[value] = 1;
    if (value <= MATERIALS.length) ids.push(MATERIALS[value - 1].id);
  }
  return ids;
}

/** How far the painting reaches from the centre of the sheet, in cells; null when nothing is painted. */
function gridHalfExtent(art: PixelArt): { readonly half: readonly [number, number] } | null {
  const painted = gridBounds(art);
  if (painted === null) return null;
  const { w, h } = art;
  const { c0, r0, c1, r1 } = painted;
  return { half: [Math.max(w / 2 - c0, c1 + 1 - w / 2), Math.max(h / 2 - r0, r1 + 1 - h / 2)] };
}

/** The smallest cell at which the drawing fits into a sheet, m; 0 when nothing is painted. */
export function minCellToFit(art: PixelArt): number {
  const extent = gridHalfExtent(art);
  return extent === null ? 0 : (2 * Math.max(...extent.half) * art.cell) / FITTING_SPAN;
}

/** The cell at which the drawing, stretched by the factors, fits into a sheet, m. */
export function fitCell(art: PixelArt, sx: number, sy: number): number {
  const extent = gridHalfExtent(art);
  if (extent === null) return art.cell;
  const [hx, hy] = extent.half;
  const limit = FITTING_SPAN / 2;
  return art.cell * Math.max(1, (hx * sx) / limit, (hy * sy) / limit);
}

/** Source cells: rounding errors must not break a tie. */
const SLIVER = 1e-9;

/**
 * The drawing with `sx` × `sy` new cells for each old one. A new cell takes the material that covers most of it, if
 * that covers as much as is empty. Null when the drawing doesn't fit into a sheet.
 */
export function resampleGrid(art: PixelArt, sx: number, sy: number, cell: number): PixelArt | null {
  const extent = gridHalfExtent(art);
  if (extent === null) return null;
  const { w, h, data } = art;
  let W = Math.max(1, Math.round(w * sx));
  let H = Math.max(1, Math.round(h * sy));
  if (W > MAX_GRID || H > MAX_GRID) {
    // Only the painting and a margin round it.
    W = Math.min(W, 2 * Math.ceil(extent.half[0] * sx) + 2 * GRID_MARGIN);
    H = Math.min(H, 2 * Math.ceil(extent.half[1] * sy) + 2 * GRID_MARGIN);
    if (W > MAX_GRID || H > MAX_GRID) return null;
  }

  const result = newGrid(W, H, cell);
  const width = 1 / sx;
  const height = 1 / sy;
  const covered = new Float64Array(256);
  const met: number[] = [];
  for (let row = 0; row < H; row++) {
    const bottom = (row - H / 2) * height + h / 2;
    const top = bottom + height;
    const lastRow = Math.min(h, Math.ceil(top));
    for (let col = 0; col < W; col++) {
      const left = (col - W / 2) * width + w / 2;
      const right = left + width;
      const lastCol = Math.min(w, Math.ceil(right));
      let painted = 0;
      for (let r = Math.max(0, Math.floor(bottom)); r < lastRow; r++) {
        const tall = Math.min(top, r + 1) - Math.max(bottom, r);
        for (let c = Math.max(0, Math.floor(left)); c < lastCol; c++) {
          const value = data[r * w + c];
          if (value === 0) continue;
          const area = tall * (Math.min(right, c + 1) - Math.max(left, c));
          if (covered[value] === 0) met.push(value);
          covered[value] += area;
          painted += area;
        }
      }
      let winner = 0;
      let most = 0;
      for (const value of met) {
        if (covered[value] > most + SLIVER) {
          winner = value;
          most = covered[value];
        }
        covered[value] = 0;
      }
      met.length = 0;
      if (most + SLIVER >= width * height - painted) result.data[row * W + col] = winner;
    }
  }
  return result;
}

/** The same drawing, as large in the world, in cells of another size; null when it doesn't fit into a sheet. */
export function recellGrid(art: PixelArt, cell: number): PixelArt | null {
  const factor = art.cell / cell;
  if (!(factor > 0 && Number.isFinite(factor))) return null;
  if (factor === 1) return cloneGrid(art);
  return gridBounds(art) === null ? newGrid(art.w, art.h, cell) : resampleGrid(art, factor, factor, cell);
}

/** The drawing stretched in the world; its cells grow only as far as the sheet needs. */
export function scaleGrid(art: PixelArt, sx: number, sy: number): PixelArt | null {
  if (!(sx > 0 && sy > 0 && Number.isFinite(sx) && Number.isFinite(sy)) || gridBounds(art) === null) return null;
  if (sx === 1 && sy === 1) return cloneGrid(art);
  const cell = fitCell(art, sx, sy);
  const growth = cell / art.cell;
  return resampleGrid(art, sx / growth, sy / growth, cell);
}

/** Draws shapes into a sheet over the bounds [x0, y0, x1, y1]; its cells grow when it would have more than `maxCells` on a side. */
export function rasterizeShapes(
  shapes: readonly Shape[],
  [x0, y0, x1, y1]: Box,
  cell: number,
  maxCells = 320,
): PixelArt {
  const width = Math.max(x1 - x0, cell);
  const height = Math.max(y1 - y0, cell);
  const longer = Math.max(width, height);
  const side = longer / cell > maxCells ? longer / maxCells : cell;
  const art = newGrid(Math.max(1, Math.round(width / side)), Math.max(1, Math.round(height / side)), side);
  const { w, h, data } = art;
  const left = (x0 + x1) / 2 - (w * side) / 2;
  const bottom = (y0 + y1) / 2 - (h * side) / 2;

  const crossings: number[] = [];
  for (const { poly, matIdx, pix } of prepareShapes({ shapes: shapes.filter(({ hidden }) => !hidden) })) {
    const firstRow = Math.max(0, Math.floor((poly.minY - bottom) / side));
    const lastRow = Math.min(h - 1, Math.floor((poly.maxY - bottom) / side));
    for (let row = firstRow; row <= lastRow; row++) {
      const y = bottom + (row + 0.5) * side;
      crossingsAt(poly, y, crossings);
      for (let k = 0; k + 1 < crossings.length; k += 2) {
        // The cells whose centres lie inside, from the left crossing to the right one.
        const from = Math.max(0, Math.ceil((crossings[k] - left) / side - 0.5));
        const to = Math.min(w, Math.ceil((crossings[k + 1] - left) / side - 0.5));
        if (pix === null) {
          if (from < to) data.fill(matIdx + 1, row * w + from, row * w + to);
          continue;
        }
        for (let col = from; col < to; col++) {
          const index = gridValueAt(pix, left + (col + 0.5) * side, y);
          if (index >= 0) data[row * w + col] = index + 1;
        }
      }
    }
  }
  return art;
}

/**
 * The same, but parts that are thinner than a cell stay in one piece: the cells along them join them. What covers no
 * cell's middle at all gives an empty sheet.
 */
export function rasterizeWhole(shapes: readonly Shape[], bounds: Box, cell: number, maxCells: number): PixelArt {
  const art = rasterizeShapes(shapes, bounds, cell, maxCells);
  if (!gridBounds(art)) return art;
  const { w, h, cell: side, data } = art;
  const [x0, y0, x1, y1] = bounds;
  const left = (x0 + x1 - w * side) / 2;
  const bottom = (y0 + y1 - h * side) / 2;
  const parts = prepareShapes({ shapes: shapes.filter(({ hidden }) => !hidden) });
  traceThinParts(side, parts, buildShapeGrid(parts), ({ part, x, y }) => {
    // Corners alone would hold nothing together.
    for (const [dx, dy] of BESIDE_LINE) {
      const col = Math.floor((x - left) / side + dx);
      const row = Math.floor((y - bottom) / side + dy);
      if (col < 0 || col >= w || row < 0 || row >= h || IS_SOLID[data[row * w + col] - 1] === 1) continue;
      data[row * w + col] = shapeMaterialAt(parts[part], x, y) + 1;
    }
  });
  return art;
}

/** A vector path in world coordinates: one closed rectangle for each run of painted cells. */
export function gridSvgPath({ x, y, w, h, cell, data }: PixelsGeom): string {
  const left = x - (w * cell) / 2;
  const bottom = y - (h * cell) / 2;
  const parts: (string | number)[] = [];
  for (let row = 0; row < h; row++) {
    const y0 = bottom + row * cell;
    const y1 = y0 + cell;
    for (let col = 0; col < w; col++) {
      if (data[row * w + col] === 0) continue;
      const x0 = left + col * cell;
      while (col < w && data[row * w + col] !== 0) col++;
      const x1 = left + col * cell;
      parts.push("M", x0, y0, "L", x1, y0, "L", x1, y1, "L", x0, y1, "Z");
    }
  }
  return parts.join(" ");
}
