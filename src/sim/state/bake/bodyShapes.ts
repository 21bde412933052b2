// The shapes of a body as the bake sees them: prepared for filling, found by place, and measured before any bake.

import {
  gridBounds,
  gridValueAt,
  type PolygonRecord,
  pointInPolygon,
  polygonOf,
  SIM_DEFAULTS,
  shapePolygon,
} from "../../../scene/geometry";
import type { Box, PixelsGeom, Scene, SceneBody, Shape } from "../../../scene/sceneTypes";
import { latticeSiteEstimate, SQRT3_HALF } from "../lattice";
import type { Material } from "../materials/material";
import { MATERIALS, materialIndex } from "../materials/materials";

export interface PreparedShape {
  readonly poly: PolygonRecord;
  /** Material index of the fill; −1 for a void and for a sheet whose cells carry the materials. */
  readonly matIdx: number;
  readonly mat: Material | null;
  readonly welded: boolean;
  readonly interfaceFactor: number;
  readonly anchored: boolean;
  readonly hidden: boolean;
  readonly pix: PixelsGeom | null;
}

/** The shapes of a body from the lowest to the top-most. */
export function prepareShapes(body: Pick<SceneBody, "shapes">): PreparedShape[] {
  // The sort is stable: at equal z the later shape stays on top.
  const shapes = [...body.shapes].sort((a, b) => (a.z ?? 0) - (b.z ?? 0));
  return shapes.map(({ geom, fill, welded = true, interfaceFactor = 1, anchored = false, hidden = false }) => {
    const matIdx = fill.type === "material" ? materialIndex(fill.material) : -1;
    return {
      poly: shapePolygon(geom),
      matIdx,
      mat: matIdx < 0 ? null : MATERIALS[matIdx],
      welded,
      interfaceFactor,
      anchored,
      hidden,
      pix: geom.kind === "pixels" ? geom : null,
    };
  });
}

/** Tells which prepared shapes can matter at a point. */
export interface ShapeGrid {
  /** Lower left corner, m. */
  readonly x0: number;
  readonly y0: number;
  /** Cells a metre. */
  readonly invW: number;
  readonly invH: number;
  readonly cols: number;
  readonly rows: number;
  /** The shapes of cell c are items[start[c]] to items[start[c + 1] − 1], the top-most last. */
  readonly start: Int32Array;
  readonly items: Int32Array;
}

/** With fewer shapes a scan of all of them is as quick. */
const MIN_INDEXED_SHAPES = 6;
const MAX_GRID_SIDE = 64;

function cellAt(value: number, origin: number, perMetre: number, count: number): number {
  return Math.min(count - 1, Math.max(0, Math.floor((value - origin) * perMetre)));
}

/** The cell whose items are the candidates of a point. */
export function shapeCell(grid: ShapeGrid, x: number, y: number): number {
  return cellAt(y, grid.y0, grid.invH, grid.rows) * grid.cols + cellAt(x, grid.x0, grid.invW, grid.cols);
}

/**
 * An index of the shapes by place, or null when a scan of all of them does as well. With a `reach`, a cell also lists
 * the shapes that come so close to it.
 */
export function buildShapeGrid(shapes: readonly PreparedShape[], reach = 0): ShapeGrid | null {
  const box = boxOf(shapes.map(({ poly }) => poly));
  if (shapes.length < MIN_INDEXED_SHAPES || box === null) return null;
  const x0 = box[0] - reach;
  const y0 = box[1] - reach;
  const width = box[2] + reach - x0;
  const height = box[3] + reach - y0;
  if (width <= 0 || height <= 0 || !Number.isFinite(width * height)) return null;

  // About four square cells for each shape.
  const side = Math.sqrt((width * height) / (4 * shapes.length));
  const cols = Math.min(MAX_GRID_SIDE, Math.ceil(width / side));
  const rows = Math.min(MAX_GRID_SIDE, Math.ceil(height / side));
  const invW = cols / width;
  const invH = rows / height;

  const cells: number[][] = Array.from({ length: cols * rows }, () => []);
  for (const [position, { poly }] of shapes.entries()) {
    if (poly.n === 0) continue;
    const firstCol = cellAt(poly.minX - reach, x0, invW, cols);
    const lastCol = cellAt(poly.maxX + reach, x0, invW, cols);
    const lastRow = cellAt(poly.maxY + reach, y0, invH, rows);
    for (let row = cellAt(poly.minY - reach, y0, invH, rows); row <= lastRow; row++) {
      for (let col = firstCol; col <= lastCol; col++) cells[row * cols + col].push(position);
    }
  }
  const start = new Int32Array(cols * rows + 1);
  for (const [cell, positions] of cells.entries()) start[cell + 1] = start[cell] + positions.length;
  return { x0, y0, invW, invH, cols, rows, start, items: Int32Array.from(cells.flat()) };
}

/**
 * The position of the shape that decides what is at a point, or −1: the top-most one that contains it, where the empty
 * cells of a sheet let the shapes below show. The candidates stand in `items` from `lowest` to `highest`; without
 * `items` they are the shapes themselves.
 */
export function topShape(
  shapes: readonly PreparedShape[],
  highest: number,
  lowest: number,
  items: Int32Array | null,
  x: number,
  y: number,
): number {
  for (let k = highest; k >= lowest; k--) {
    const position = items === null ? k : items[k];
    const { poly, pix } = shapes[position];
    if (pointInPolygon(poly, x, y) && (pix === null || gridValueAt(pix, x, y) >= 0)) return position;
  }
  return -1;
}

/** The material of a shape at a point that it decides; −1 in a void. */
export function shapeMaterialAt({ pix, matIdx }: PreparedShape, x: number, y: number): number {
  return pix === null ? matIdx : gridValueAt(pix, x, y);
}

/** The box around all polygons, or null when they have no points. */
function boxOf(polygons: readonly PolygonRecord[]): Box | null {
  let minX = Number.POSITIVE_INFINITY;
  let minY = Number.POSITIVE_INFINITY;
  let maxX = Number.NEGATIVE_INFINITY;
  let maxY = Number.NEGATIVE_INFINITY;
  for (const poly of polygons) {
    minX = Math.min(minX, poly.minX);
    minY = Math.min(minY, poly.minY);
    maxX = Math.max(maxX, poly.maxX);
    maxY = Math.max(maxY, poly.maxY);
  }
  return minX <= maxX ? [minX, minY, maxX, maxY] : null;
}

/** The rectangle of a sheet's painted cells; without any, one without points. */
function paintedCells(sheet: PixelsGeom): PolygonRecord {
  const painted = gridBounds(sheet);
  if (painted === null) return polygonOf([]);
  const { x, y, w, h, cell } = sheet;
  const x0 = x - (w * cell) / 2;
  const y0 = y - (h * cell) / 2;
  const right = x0 + (painted.c1 + 1) * cell;
  const top = y0 + (painted.r1 + 1) * cell;
  return polygonOf([x0 + painted.c0 * cell, y0 + painted.r0 * cell, right, top]);
}

function hasMaterial(shape: Shape): boolean {
  return shape.fill.type === "material" || shape.geom.kind === "pixels";
}

/** The box of what the shapes really fill: of a sheet, its painted cells. */
export function shapesBounds(shapes: readonly Shape[]): Box {
  const filled = shapes.filter(hasMaterial);
  const outlines = filled.map(({ geom }) => (geom.kind === "pixels" ? paintedCells(geom) : shapePolygon(geom)));
  return boxOf(outlines) ?? [-0.01, -0.01, 0.01, 0.01];
}

/** The box that the bake fills with lattice: of a sheet, its whole rectangle. Null without material. */
export function bodyBounds(body: SceneBody): Box | null {
  const outlines = body.shapes.filter(hasMaterial).map(({ geom }) => shapePolygon(geom));
  // Comparisons pass over what is no number: such a shape would be missing without a word. The limits refuse this box.
  if (outlines.some(({ xs, ys }) => xs.some(Number.isNaN) || ys.some(Number.isNaN))) return [NaN, NaN, NaN, NaN];
  return boxOf(outlines);
}

function polygonArea({ xs, ys, n }: PolygonRecord): number {
  let twice = 0;
  for (let i = 0, j = n - 1; i < n; j = i++) twice += xs[j] * ys[i] - xs[i] * ys[j];
  return Math.abs(twice) / 2;
}

function shapeArea({ geom, fill, hidden }: Shape): number {
  if (geom.kind === "pixels") {
    let painted = 0;
    for (const value of geom.data) if (value !== 0) painted++;
    return painted * geom.cell * geom.cell;
  }
  return fill.type === "material" && !hidden ? polygonArea(shapePolygon(geom)) : 0;
}

/** Area of the material in m²: overlaps count twice, and voids take nothing away. */
export function bodiesArea(bodies: readonly SceneBody[]): number {
  let area = 0;
  for (const body of bodies) for (const shape of body.shapes) area += shapeArea(shape);
  return area;
}

/** The lattice spacing at which the scene's bodies take about `budget` particles, m. */
export function spacingForBudget(scene: Pick<Scene, "bodies">, budget: number): number {
  const area = bodiesArea(scene.bodies);
  if (area <= 0) return 0.001;
  return Math.min(0.05, Math.max(5e-5, Math.sqrt(area / (SQRT3_HALF * budget))));
}

/** The estimate that the bake will hold against its limit for this body. */
export function bodyLatticeSites(body: SceneBody, h: number, box = bodyBounds(body)): number {
  if (box === null) return 0;
  const jitter = (body.jitter ?? SIM_DEFAULTS.jitter) * h;
  return latticeSiteEstimate(box[2] - box[0], box[3] - box[1], h, jitter);
}
