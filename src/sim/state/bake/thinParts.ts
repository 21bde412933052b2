// Keeps thin parts whole on a coarse lattice: panels, pipes and walls that are thinner than the sites lie apart would
// fall to pieces before any shot. Sites beside them join them, as many as a part needs to hold together.
import type { LatticeFrame } from "../lattice";
import { IS_SOLID } from "../materials/materials";
import { type PreparedShape, type ShapeGrid, shapeCell, shapeMaterialAt, topShape } from "./bodyShapes";

/** Parts that are thicker, in spacings, hold together however the lattice lies across them, with its jitter. */
const WHOLE_THICKNESS = 1.1;
/** A band of sites that reaches so far to both sides of a line, in spacings, has no gap in any direction. */
const REACH = 0.53;
/** A look at an outline probes the depth behind it so many times. */
const PROBES = 8;
/** What a look finds holds for a stretch of one spacing: so many points of it are reported. */
const POINTS = 3;

/** Of each site, by its place in the frame, the thin part that it joins where it would hold nothing solid. */
type ThinParts = ReadonlyMap<number, number>;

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
function claimSites(
  claimed: Map<number, number>,
  frame: LatticeFrame,
  h: number,
  part: number,
  x: number,
  y: number,
): void {
  const { ct, st, rowH } = frame;
  const u = x * ct + y * st;
  const v = y * ct - x * st;
  const reach = REACH * h;
  for (let r = Math.ceil((v - reach) / rowH); r * rowH <= v + reach; r++) {
    const aside = r * rowH - v;
    const half = Math.sqrt(reach * reach - aside * aside);
    for (let q = Math.ceil((u - half) / h - r / 2); (q + r / 2) * h <= u + half; q++) {
      const place = sitePlace(frame, q, r);
      if (!claimed.has(place)) claimed.set(place, part);
    }
  }
}

/**
 * Looks along all outlines for solid matter that ends again too soon behind them, for sites that lie `h` apart. Reports
 * such a part, by its position, at points that follow each other along its middle line.
 */
export function traceThinParts(
  h: number,
  shapes: readonly PreparedShape[],
  grid: ShapeGrid | null,
  report: (part: number, x: number, y: number) => void,
): void {
  const probe = (WHOLE_THICKNESS * h) / PROBES;
  const skin = probe / 100;
  for (const { poly } of shapes) {
    const { xs, ys, n } = poly;
    for (let i = 0, j = n - 1; i < n; j = i++) {
      const dx = xs[i] - xs[j];
      const dy = ys[i] - ys[j];
      const length = Math.sqrt(dx * dx + dy * dy);
      if (length === 0) continue;
      const looks = Math.ceil(length / h);
      for (let k = 0; k < looks; k++) {
        const x = xs[j] + ((k + 0.5) / looks) * dx;
        const y = ys[j] + ((k + 0.5) / looks) * dy;
        const left = solidAt(shapes, grid, x - (dy / length) * skin, y + (dx / length) * skin);
        const right = solidAt(shapes, grid, x + (dy / length) * skin, y - (dx / length) * skin);
        // Only the surface of solid matter counts, and the cells of a sheet are as thick as they were drawn.
        if (left >= 0 === right >= 0) continue;
        const part = Math.max(left, right);
        if (shapes[part].pix !== null) continue;
        const side = left >= 0 ? 1 : -1;
        const inX = (-side * dy) / length;
        const inY = (side * dx) / length;
        let probes = 1;
        while (probes <= PROBES && solidAt(shapes, grid, x + probes * probe * inX, y + probes * probe * inY) >= 0) {
          probes++;
        }
        if (probes > PROBES) continue;
        const middle = ((probes - 0.5) * probe) / 2;
        for (let point = 0; point < POINTS; point++) {
          const along = ((point + 0.5) / POINTS - 0.5) / looks;
          report(part, x + along * dx + middle * inX, y + along * dy + middle * inY);
        }
      }
    }
  }
}

export function findThinParts(
  shapes: readonly PreparedShape[],
  grid: ShapeGrid | null,
  frame: LatticeFrame,
  h: number,
): ThinParts {
  const claimed = new Map<number, number>();
  traceThinParts(h, shapes, grid, (part, x, y) => claimSites(claimed, frame, h, part, x, y));
  return claimed;
}
