// Plane geometry of shapes: every shape has a polygon, and one even-odd test says what lies inside.
import { clamp } from "../numbers";
import type { PixelArt, PixelsGeom, Point, ShapeGeom } from "./sceneTypes";

/** Millimetres to metres: the catalogues and drawings write every length through it. */
export function mm(length: number): number {
  return length * 0.001;
}

export function degToRad(degrees: number): number {
  return (degrees * Math.PI) / 180;
}

/** Counter-clockwise about (cx, cy); radians. */
export function rotatePoint(x: number, y: number, cx: number, cy: number, angle: number): Point {
  const c = Math.cos(angle);
  const s = Math.sin(angle);
  return [cx + (x - cx) * c - (y - cy) * s, cy + (x - cx) * s + (y - cy) * c];
}

export function distance([ax, ay]: Point, [bx, by]: Point): number {
  return Math.hypot(ax - bx, ay - by);
}

/** Unit vector from a to b; the zero vector between equal points. */
export function direction([ax, ay]: Point, [bx, by]: Point): Point {
  const length = Math.hypot(bx - ax, by - ay) || 1;
  return [(bx - ax) / length, (by - ay) / length];
}

export const SIM_DEFAULTS = {
  /** m/s² */
  gravity: 9.81,
  /** K */
  ambientTemp: 293.15,
  /** Random displacement of lattice sites as a fraction of the spacing. */
  jitter: 0.05,
  /** Lattice cells a chunk side. */
  chunkSize: 14,
} as const;

export interface PolygonRecord {
  readonly xs: Float64Array;
  readonly ys: Float64Array;
  readonly n: number;
  readonly minX: number;
  readonly minY: number;
  readonly maxX: number;
  readonly maxY: number;
}

/** The polygon of a flat x, y list. */
export function polygonOf(points: readonly number[]): PolygonRecord {
  const n = Math.floor(points.length / 2);
  const xs = new Float64Array(n);
  const ys = new Float64Array(n);
  let minX = Number.POSITIVE_INFINITY;
  let minY = Number.POSITIVE_INFINITY;
  let maxX = Number.NEGATIVE_INFINITY;
  let maxY = Number.NEGATIVE_INFINITY;
  for (let i = 0; i < n; i++) {
    const x = points[2 * i];
    const y = points[2 * i + 1];
    xs[i] = x;
    ys[i] = y;
    if (x < minX) minX = x;
    if (x > maxX) maxX = x;
    if (y < minY) minY = y;
    if (y > maxY) maxY = y;
  }
  return { xs, ys, n, minX, minY, maxX, maxY };
}

/** The corners of a rectangle about its centre, turned by `rot` radians: x0, y0, … */
export function rectPoints(x: number, y: number, w: number, h: number, rot: number): number[] {
  const c = Math.cos(rot);
  const s = Math.sin(rot);
  const points: number[] = [];
  for (const [ox, oy] of [
    [-w / 2, -h / 2],
    [w / 2, -h / 2],
    [w / 2, h / 2],
    [-w / 2, h / 2],
  ]) {
    points.push(x + ox * c - oy * s, y + ox * s + oy * c);
  }
  return points;
}

/** `n` points, counter-clockwise from the right. */
export function ellipsePoints(cx: number, cy: number, rx: number, ry: number, n: number): Point[] {
  return Array.from({ length: n }, (_, k) => {
    const angle = (2 * Math.PI * k) / n;
    return [cx + rx * Math.cos(angle), cy + ry * Math.sin(angle)];
  });
}

function capsulePoints(x1: number, y1: number, x2: number, y2: number, r: number): number[] {
  const axis = Math.atan2(y2 - y1, x2 - x1);
  const points: number[] = [];
  for (let k = 0; k <= 16; k++) {
    const angle = axis + Math.PI / 2 + (k * Math.PI) / 16;
    points.push(x1 + r * Math.cos(angle), y1 + r * Math.sin(angle));
  }
  for (let k = 0; k <= 16; k++) {
    const angle = axis - Math.PI / 2 + (k * Math.PI) / 16;
    points.push(x2 + r * Math.cos(angle), y2 + r * Math.sin(angle));
  }
  return points;
}

/** The outline of a shape; that of a pixel sheet is its whole rectangle. */
export function shapePolygon(geom: ShapeGeom): PolygonRecord {
  switch (geom.kind) {
    case "rect":
      return polygonOf(rectPoints(geom.x, geom.y, geom.w, geom.h, geom.rot ?? 0));
    case "circle": {
      const segments = geom.segments ?? clamp(Math.round(geom.r * 4000), 24, 96);
      return polygonOf(ellipsePoints(geom.x, geom.y, geom.r, geom.r, segments).flat());
    }
    case "capsule":
      return polygonOf(capsulePoints(geom.x1, geom.y1, geom.x2, geom.y2, geom.r));
    case "pixels":
      return polygonOf(rectPoints(geom.x, geom.y, geom.w * geom.cell, geom.h * geom.cell, 0));
    case "polygon":
      return polygonOf(geom.points);
  }
}

/** The even-odd test. */
export function pointInPolygon(poly: PolygonRecord, x: number, y: number): boolean {
  if (x < poly.minX || x > poly.maxX || y < poly.minY || y > poly.maxY) return false;
  const { xs, ys, n } = poly;
  let inside = false;
  for (let i = 0, j = n - 1; i < n; j = i++) {
    const yi = ys[i];
    const yj = ys[j];
    if (yi > y !== yj > y && x < xs[i] + ((y - yi) * (xs[j] - xs[i])) / (yj - yi)) inside = !inside;
  }
  return inside;
}

/** Where a horizontal line crosses the outline, from left to right: the even-odd test of a whole line. */
export function crossingsAt({ xs, ys, n }: PolygonRecord, y: number, crossings: number[]): void {
  crossings.length = 0;
  for (let i = 0, j = n - 1; i < n; j = i++) {
    if (ys[i] > y === ys[j] > y) continue;
    crossings.push(xs[i] + ((y - ys[i]) * (xs[j] - xs[i])) / (ys[j] - ys[i]));
  }
  crossings.sort((a, b) => a - b);
}

/** The cell of a sheet at a point, as a position in its data; −1 outside the sheet. */
export function gridCellAt(geom: PixelsGeom, x: number, y: number): number {
  const col = Math.floor((x - (geom.x - (geom.w * geom.cell) / 2)) / geom.cell);
  const row = Math.floor((y - (geom.y - (geom.h * geom.cell) / 2)) / geom.cell);
  return col < 0 || row < 0 || col >= geom.w || row >= geom.h ? -1 : row * geom.w + col;
}

/** The material index of a sheet's cell at a point, or −1 outside the sheet and on an empty cell. */
export function gridValueAt(geom: PixelsGeom, x: number, y: number): number {
  const cell = gridCellAt(geom, x, y);
  return cell < 0 ? -1 : geom.data[cell] - 1;
}

/** The first and last painted columns and rows of a sheet; rows count from the bottom. */
export interface CellBounds {
  readonly c0: number;
  readonly r0: number;
  readonly c1: number;
  readonly r1: number;
}

/** Null when nothing is painted. */
export function gridBounds({ w, h, data }: PixelArt): CellBounds | null {
  let c0 = w;
  let r0 = h;
  let c1 = -1;
  let r1 = -1;
  for (let row = 0; row < h; row++) {
    const start = row * w;
    let first = 0;
    while (first < w && data[start + first] === 0) first++;
    if (first === w) continue;
    let last = w - 1;
    while (data[start + last] === 0) last--;
    c0 = Math.min(c0, first);
    c1 = Math.max(c1, last);
    r0 = Math.min(r0, row);
    r1 = row;
  }
  return r1 < 0 ? null : { c0, r0, c1, r1 };
}
