// Keeps thin parts whole on a coarse lattice: panels, pipes and walls that are thinner than the sites lie apart would
// fall to pieces before any shot. Sites beside them join them, as many as a part needs to hold together.
import type { PolygonRecord } from "../../../scene/geometry";
import type { PixelsGeom } from "../../../scene/sceneTypes";
import type { LatticeFrame } from "../lattice";
import { IS_ELECTRICAL_PART } from "../materials/electricKinds";
import { IS_SOLID } from "../materials/materials";
import { type PreparedShape, type ShapeGrid, shapeCell, shapeMaterialAt, topShape } from "./bodyShapes";

/** Parts that are thicker, in spacings, hold together however the lattice lies across them, with its jitter. */
const WHOLE_THICKNESS = 1.1;
/** A band of sites that reaches so far to both sides of a line, in spacings, has no gap in any direction. */
const REACH = 0.53;
/** A look at an outline probes the depth behind it so many times, and that of a sheet's cells, whose lines may slant, more. */
const PROBES = 8;
const CELL_PROBES = 12;
/** What a look finds holds for a stretch of one spacing: so many points of it are reported. */
const POINTS = 3;

/** A thin part by its position, and a point in it. */
interface ThinPart {
  readonly part: number;
  readonly x: number;
  readonly y: number;
}

/** Of each site, by its place in the frame, the thin part that it joins where it would hold nothing solid. */
type ThinParts = ReadonlyMap<number, ThinPart>;

export function sitePlace({ qmin, rmin, W }: LatticeFrame, q: number, r: number): number {
  return (r - rmin) * W + q - qmin;
}

/** The position of the solid part that shows at a point, or −1. */
function solidAt(shapes: readonly PreparedShape[], grid: ShapeGrid | null, x: number, y: number): number {
  let lowest = 0;
  let highest = shapes.length - 1;
  if (grid !== null) {
    const cell = shapeCell(grid, x, y);
    lowest = grid.start[cell];
    highest = grid.start[cell + 1] - 1;
  }
  const top = topShape(shapes, highest, lowest, grid === null ? null : grid.items, x, y);
  return top >= 0 && IS_SOLID[shapeMaterialAt(shapes[top], x, y)] === 1 ? top : -1;
}

/** Gives a part the sites round a point on its middle line. */
function claimSites(claimed: Map<number, ThinPart>, frame: LatticeFrame, h: number, thin: ThinPart): void {
  const { ct, st, rowH } = frame;
  const u = thin.x * ct + thin.y * st;
  const v = thin.y * ct - thin.x * st;
  const reach = REACH * h;
  for (let r = Math.ceil((v - reach) / rowH); r * rowH <= v + reach; r++) {
    const aside = r * rowH - v;
    const half = Math.sqrt(reach * reach - aside * aside);
    for (let q = Math.ceil((u - half) / h - r / 2); (q + r / 2) * h <= u + half; q++) {
      const place = sitePlace(frame, q, r);
      if (!claimed.has(place)) claimed.set(place, thin);
    }
  }
}

type Edge = (x0: number, y0: number, x1: number, y1: number) => void;

function walkOutline({ xs, ys, n }: PolygonRecord, walk: Edge): void {
  for (let i = 0, j = n - 1; i < n; j = i++) walk(xs[j], ys[j], xs[i], ys[i]);
}

/** Walks along the sides of the solid cells of a sheet that have no solid neighbour there. */
function walkCells({ x, y, w, h, cell, data }: PixelsGeom, walk: Edge): void {
  const left = x - (w * cell) / 2;
  const bottom = y - (h * cell) / 2;
  const isSolid = (col: number, row: number) =>
    col >= 0 && col < w && row >= 0 && row < h && IS_SOLID[data[row * w + col] - 1] === 1;
  for (let row = 0; row < h; row++) {
    for (let col = 0; col < w; col++) {
      if (!isSolid(col, row)) continue;
      const x0 = left + col * cell;
      const y0 = bottom + row * cell;
      if (!isSolid(col - 1, row)) walk(x0, y0, x0, y0 + cell);
      if (!isSolid(col + 1, row)) walk(x0 + cell, y0, x0 + cell, y0 + cell);
      if (!isSolid(col, row - 1)) walk(x0, y0, x0 + cell, y0);
      if (!isSolid(col, row + 1)) walk(x0, y0 + cell, x0 + cell, y0 + cell);
    }
  }
}

/** Wires that grow wider would touch each other. */
function isCircuit({ data }: PixelsGeom): boolean {
  return data.some((value) => IS_ELECTRICAL_PART[value - 1] === 1);
}

/**
 * Looks along all outlines for solid matter that ends again too soon behind them, for sites that lie `h` apart. Reports
 * such parts at points that follow each other along their middle lines.
 */
export function traceThinParts(
  h: number,
  shapes: readonly PreparedShape[],
  grid: ShapeGrid | null,
  report: (thin: ThinPart) => void,
): void {
  const probe = (WHOLE_THICKNESS * h) / PROBES;
  const skin = probe / 100;
  const circuits = shapes.map(({ pix }) => pix !== null && isCircuit(pix));
  const look =
    (most: number): Edge =>
    (x0, y0, x1, y1) => {
      const dx = x1 - x0;
      const dy = y1 - y0;
      const length = Math.sqrt(dx * dx + dy * dy);
      if (length === 0) return;
      const looks = Math.ceil(length / h);
      for (let k = 0; k < looks; k++) {
        const x = x0 + ((k + 0.5) / looks) * dx;
        const y = y0 + ((k + 0.5) / looks) * dy;
        const left = solidAt(shapes, grid, x - (dy / length) * skin, y + (dx / length) * skin);
        const right = solidAt(shapes, grid, x + (dy / length) * skin, y - (dx / length) * skin);
        // Only the surface of solid matter counts.
        if (left >= 0 === right >= 0) continue;
        const part = Math.max(left, right);
        if (circuits[part]) continue;
        const side = left >= 0 ? 1 : -1;
        const inX = (-side * dy) / length;
        const inY = (side * dx) / length;
        let probes = 1;
        while (probes <= most && solidAt(shapes, grid, x + probes * probe * inX, y + probes * probe * inY) >= 0) {
          probes++;
        }
        if (probes > most) continue;
        const middle = ((probes - 0.5) * probe) / 2;
        for (let point = 0; point < POINTS; point++) {
          const along = ((point + 0.5) / POINTS - 0.5) / looks;
          report({ part, x: x + along * dx + middle * inX, y: y + along * dy + middle * inY });
        }
      }
    };
  const lookBehindOutline = look(PROBES);
  const lookBehindCell = look(CELL_PROBES);
  for (const [k, { poly, pix }] of shapes.entries()) {
    if (pix === null) walkOutline(poly, lookBehindOutline);
    else if (!circuits[k] && pix.cell < WHOLE_THICKNESS * h) walkCells(pix, lookBehindCell);
  }
}

export function findThinParts(
  shapes: readonly PreparedShape[],
  grid: ShapeGrid | null,
  frame: LatticeFrame,
  h: number,
): ThinParts {
  const claimed = new Map<number, ThinPart>();
  traceThinParts(h, shapes, grid, (thin) => claimSites(claimed, frame, h, thin));
  return claimed;
}
