// Keeps thin wires and primers whole on a coarse lattice: a site beside one that would slip through between the sites
// joins it.
import { type PolygonRecord, pointInPolygon } from "../../../scene/geometry";
import type { PixelsGeom } from "../../../scene/sceneTypes";
import { MATERIALS } from "../materials/materials";
import { type PreparedShape, topShape } from "./bodyShapes";

/** By material index, 1 for a primer that leads from a drawn round's fuze to its charge. */
export const PRIMERS = Uint8Array.from(MATERIALS, ({ energetic }) => (energetic?.lead ? 1 : 0));

/** A place just inside the last part that was found. */
export let wireX = 0;
export let wireY = 0;

/** The place just inside a part that the last search ended at. */
let spotX = 0;
let spotY = 0;

/** Searches the cells of a sheet; returns the squared distance, or `limit` when no part is closer. */
function nearestCell(
  { x: centreX, y: centreY, w, h, cell, data }: PixelsGeom,
  parts: Uint8Array,
  x: number,
  y: number,
  limit: number,
) {
  const left = centreX - (w * cell) / 2;
  const bottom = centreY - (h * cell) / 2;
  const radius = Math.sqrt(limit);
  const colEnd = Math.min(w - 1, Math.floor((x + radius - left) / cell));
  const rowEnd = Math.min(h - 1, Math.floor((y + radius - bottom) / cell));
  const inset = cell * 1e-3;
  let nearest = limit;
  for (let row = Math.max(0, Math.floor((y - radius - bottom) / cell)); row <= rowEnd; row++) {
    for (let col = Math.max(0, Math.floor((x - radius - left) / cell)); col <= colEnd; col++) {
      if (parts[data[row * w + col] - 1] !== 1) continue;
      const px = Math.min(left + (col + 1) * cell - inset, Math.max(left + col * cell + inset, x));
      const py = Math.min(bottom + (row + 1) * cell - inset, Math.max(bottom + row * cell + inset, y));
      const distance = (px - x) * (px - x) + (py - y) * (py - y);
      if (distance >= nearest) continue;
      nearest = distance;
      spotX = px;
      spotY = py;
    }
  }
  return nearest;
}

/** The same for the outline of a shape. */
function nearestEdge(poly: PolygonRecord, x: number, y: number, limit: number) {
  const { xs, ys, n } = poly;
  const inset = Math.sqrt(limit) * 1e-3;
  let nearest = limit;
  for (let i = 0, j = n - 1; i < n; j = i++) {
    const dx = xs[i] - xs[j];
    const dy = ys[i] - ys[j];
    const length = Math.sqrt(dx * dx + dy * dy);
    if (length === 0) continue;
    // Short of the corners: a step to the side of one may miss the shape.
    const along = ((x - xs[j]) * dx + (y - ys[j]) * dy) / (length * length);
    const t = Math.min(0.999, Math.max(0.001, along));
    const px = xs[j] + t * dx;
    const py = ys[j] + t * dy;
    const distance = (px - x) * (px - x) + (py - y) * (py - y);
    if (distance >= nearest) continue;
    nearest = distance;
    const side = pointInPolygon(poly, px - (dy / length) * inset, py + (dx / length) * inset) ? inset : -inset;
    spotX = px - (dy / length) * side;
    spotY = py + (dx / length) * side;
  }
  return nearest;
}

/**
 * The position of the shape that has the nearest of the `parts` closer than `radius` to a point, or −1. The candidates
 * are given as to `topShape`. Only a part that shows counts: a wire behind a plate does not come through it.
 */
export function nearestWire(
  shapes: readonly PreparedShape[],
  highest: number,
  lowest: number,
  items: Int32Array | null,
  parts: Uint8Array,
  x: number,
  y: number,
  radius: number,
): number {
  let nearest = -1;
  let limit = radius * radius;
  for (let k = highest; k >= lowest; k--) {
    const position = items === null ? k : items[k];
    const { poly, pix, matIdx } = shapes[position];
    if (pix === null && parts[matIdx] !== 1) continue;
    const distance = pix === null ? nearestEdge(poly, x, y, limit) : nearestCell(pix, parts, x, y, limit);
    if (distance >= limit || topShape(shapes, highest, lowest, items, spotX, spotY) !== position) continue;
    limit = distance;
    nearest = position;
    wireX = spotX;
    wireY = spotY;
  }
  return nearest;
}
