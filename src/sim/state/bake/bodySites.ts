// Fills a body with lattice sites: one for each place where its top-most shape has a material.

import { gridCellAt, SIM_DEFAULTS } from "../../../scene/geometry";
import type { Box, SceneBody } from "../../../scene/sceneTypes";
import type { ElectricSites } from "../circuits/electricLinks";
import { FORWARD_DIRECTIONS, findLatticeSite, type LatticeFrame, latticeFrame, latticeSiteEstimate } from "../lattice";
import { MAX_CHUNK_CELLS, MAX_LATTICE_SITES, MAX_PARTICLES } from "../limits";
import { IS_ELECTRICAL_PART } from "../materials/electricKinds";
import { IS_SOLID, MATERIALS } from "../materials/materials";
import type { SeededRandom } from "../random";
import { SceneTooLargeError } from "../SceneTooLargeError";
import {
  buildShapeGrid,
  type PreparedShape,
  prepareShapes,
  type ShapeGrid,
  shapeCell,
  shapeMaterialAt,
  topShape,
} from "./bodyShapes";
import { nearestWire, PRIMERS, wireX, wireY } from "./nearestWire";
import { findThinParts, sitePlace } from "./thinParts";

/** A body that is smaller than a lattice site is probed at so many places along each side. */
const BODY_PROBES = 16;

/** The sites of the body being baked. The columns may be longer than the list; the next body uses them again. */
export class BodySites implements ElectricSites {
  shapes: readonly PreparedShape[] = [];
  count = 0;
  /** The drawn area that each site stands for, in areas of a site: other than 1 only where a body is a single one. */
  fullness = 1;
  rmin = 0;
  H = 0;
  rowStart = new Int32Array(1);
  cursor = new Int32Array(0);
  q = new Int32Array(0);
  r = new Int32Array(0);
  x = new Float64Array(0);
  y = new Float64Array(0);
  material = new Uint8Array(0);
  shape = new Int32Array(0);
  cell = new Int32Array(0);
  /** Set once the body's particles are in order. */
  particle = new Int32Array(0);

  /** Empties the list for a new body. */
  begin(shapes: readonly PreparedShape[], { rmin, H }: LatticeFrame): void {
    this.shapes = shapes;
    this.count = 0;
    this.fullness = 1;
    this.rmin = rmin;
    this.H = H;
    this.rowStart = new Int32Array(H + 1);
    this.cursor = new Int32Array(H);
  }

  /** Makes room for `n` sites. */
  reserve(n: number): void {
    if (n <= this.q.length) return;
    const room = Math.max(n, 2 * this.q.length);
    const grow = <T extends Int32Array | Float64Array | Uint8Array>(grown: T, column: T): T => {
      grown.set(column);
      return grown;
    };
    this.q = grow(new Int32Array(room), this.q);
    this.r = grow(new Int32Array(room), this.r);
    this.x = grow(new Float64Array(room), this.x);
    this.y = grow(new Float64Array(room), this.y);
    this.material = grow(new Uint8Array(room), this.material);
    this.shape = grow(new Int32Array(room), this.shape);
    this.cell = grow(new Int32Array(room), this.cell);
    this.particle = new Int32Array(room);
  }
}

/** The random displacement of a body's sites, m. */
function jitterOf(body: SceneBody, h: number): number {
  return (body.jitter ?? SIM_DEFAULTS.jitter) * h;
}

/** The lattice over a body's box; one that is too large to walk is refused. */
export function bodyFrame(body: SceneBody, [minX, minY, maxX, maxY]: Box, h: number, angle: number): LatticeFrame {
  const jitter = jitterOf(body, h);
  const frame = latticeFrame(minX, minY, maxX, maxY, h, angle, jitter);
  const estimate = latticeSiteEstimate(maxX - minX, maxY - minY, h, jitter);
  // Written so that a size that is not a number is refused too.
  if (!(estimate <= MAX_LATTICE_SITES)) {
    throw new SceneTooLargeError(`${Math.round(estimate)} lattice sites in ${body.id}`);
  }
  const { W, H } = frame;
  const { chunkSize } = SIM_DEFAULTS;
  if (!((Math.floor((H - 1) / chunkSize) + 1) * (Math.ceil(W / chunkSize) + 1) <= MAX_CHUNK_CELLS)) {
    throw new SceneTooLargeError(`${W}×${H} lattice box in ${body.id}`);
  }
  return frame;
}

/** What stays whole however thin it is, because sites beside it join it: wires first, then a drawn round's primers. */
function partsToSnap({ kind }: SceneBody, shapes: readonly PreparedShape[], snapWires: boolean): readonly Uint8Array[] {
  const primed = kind === "projectile" && shapes.some(({ pix }) => pix?.data.some((value) => PRIMERS[value - 1] === 1));
  return [...(snapWires ? [IS_ELECTRICAL_PART] : []), ...(primed ? [PRIMERS] : [])];
}

/**
 * Walks the lattice and keeps each site that a shape gives a material. Every row takes two draws for each of its
 * columns, whatever is kept: one shape more or less leaves the rest of the scene as it was.
 *
 * @param baked particles of the bodies before this one
 * @param snapWires sites beside a wire that is thinner than the lattice take its material
 * @param met set to 1 for each material found
 */
export function fillWithSites(
  sites: BodySites,
  body: SceneBody,
  [minX, minY, maxX, maxY]: Box,
  frame: LatticeFrame,
  h: number,
  random: SeededRandom,
  baked: number,
  snapWires: boolean,
  met: Uint8Array,
): void {
  const { shapes, rowStart } = sites;
  const { ct, st, rowH, rmin, rmax, qmin, qmax, W } = frame;
  const jitter = jitterOf(body, h);
  const snapped = partsToSnap(body, shapes, snapWires);
  const grid: ShapeGrid | null = buildShapeGrid(shapes, snapped.length > 0 ? h / 2 : 0);
  const items = grid?.items ?? null;
  const thinParts = body.kind === "target" ? findThinParts(shapes, grid, frame, h) : null;
  let lowest = 0;
  let highest = shapes.length - 1;
  let count = 0;
  for (let r = rmin; r <= rmax; r++) {
    rowStart[r - rmin] = count;
    frame.span(r);
    const { qa, qb } = frame;
    if (qa > qb) {
      random.skip(2 * W);
      continue;
    }
    random.skip(2 * (qa - qmin));
    sites.reserve(count + qb - qa + 1);
    const { q: siteQ, r: siteR, x: siteX, y: siteY, material: siteMaterial, shape: siteShape, cell: siteCell } = sites;
    for (let q = qa; q <= qb; q++) {
      const angle = 2 * Math.PI * random.next();
      const radius = jitter * Math.sqrt(random.next());
      const u = h * (q + r / 2) + radius * Math.cos(angle);
      const v = r * rowH + radius * Math.sin(angle);
      const x = u * ct - v * st;
      const y = u * st + v * ct;
      if (x < minX - h || x > maxX + h || y < minY - h || y > maxY + h) continue;

      if (grid !== null) {
        const cell = shapeCell(grid, x, y);
        lowest = grid.start[cell];
        highest = grid.start[cell + 1] - 1;
      }
      let shape = topShape(shapes, highest, lowest, items, x, y);
      // Where the site takes its material: from its own place, or from the thin part that it joins.
      let fromX = x;
      let fromY = y;
      for (const parts of snapped) {
        const own = shape < 0 ? -1 : shapeMaterialAt(shapes[shape], x, y);
        if (parts[own] === 1 || IS_ELECTRICAL_PART[own] === 1) break;
        const joined = nearestWire(shapes, highest, lowest, items, parts, x, y, h / 2);
        if (joined < 0) continue;
        shape = joined;
        fromX = wireX;
        fromY = wireY;
        break;
      }
      const thin = thinParts?.get(sitePlace(frame, q, r));
      if (thin !== undefined && (shape < 0 || IS_SOLID[shapeMaterialAt(shapes[shape], x, y)] !== 1)) {
        shape = thin.part;
        fromX = thin.x;
        fromY = thin.y;
      }
      if (shape < 0) continue;
      const { pix, matIdx } = shapes[shape];
      const cell = pix === null ? -1 : gridCellAt(pix, fromX, fromY);
      const material = pix === null ? matIdx : pix.data[cell] - 1;
      // A sheet may hold bytes that no material of the table answers to.
      if (material < 0 || material >= MATERIALS.length) continue;

      if (baked + count >= MAX_PARTICLES) throw new SceneTooLargeError(`over ${MAX_PARTICLES} particles`);
      siteQ[count] = q;
      siteR[count] = r;
      siteX[count] = x;
      siteY[count] = y;
      siteMaterial[count] = material;
      siteShape[count] = shape;
      siteCell[count] = cell;
      met[material] = 1;
      count++;
    }
    random.skip(2 * (qmax - qb));
  }
  rowStart[rmax - rmin + 1] = count;
  sites.count = count;
}

/** Whether a solid site can bond to the site at a position of the list, if there is one. */
function canBond({ shapes, material, shape }: BodySites, e: number, other: number): boolean {
  if (other < 0 || IS_SOLID[material[other]] === 0) return false;
  return shape[e] === shape[other] || (shapes[shape[e]].welded && shapes[shape[other]].welded);
}

/** Drops the solid sites that can bond to no neighbour: single grains of a solid are crumbs of the drawing. */
function dropLooseSites(sites: BodySites): void {
  const { count, rmin, H, rowStart, cursor, q, r, x, y, material, shape, cell } = sites;
  const keep = new Uint8Array(count);
  for (let e = 0; e < count; e++) {
    const column = q[e];
    const row = r[e];
    const next = e + 1 < rowStart[row - rmin + 1] && q[e + 1] === column + 1 ? e + 1 : -1;
    const last = e > rowStart[row - rmin] && q[e - 1] === column - 1 ? e - 1 : -1;
    const kept =
      IS_SOLID[material[e]] === 0 ||
      canBond(sites, e, next) ||
      canBond(sites, e, last) ||
      canBond(sites, e, findLatticeSite(sites, column, row + 1)) ||
      canBond(sites, e, findLatticeSite(sites, column - 1, row + 1)) ||
      canBond(sites, e, findLatticeSite(sites, column, row - 1)) ||
      canBond(sites, e, findLatticeSite(sites, column + 1, row - 1));
    if (kept) keep[e] = 1;
  }

  let left = 0;
  let e = 0;
  for (let row = 0; row < H; row++) {
    rowStart[row] = left;
    for (const end = rowStart[row + 1]; e < end; e++) {
      if (keep[e] === 0) continue;
      q[left] = q[e];
      r[left] = r[e];
      x[left] = x[e];
      y[left] = y[e];
      material[left] = material[e];
      shape[left] = shape[e];
      cell[left] = cell[e];
      left++;
    }
  }
  rowStart[H] = left;
  cursor.fill(0);
  sites.count = left;
}

/** Takes the random displacement of a site back. */
function straighten({ q, r, x, y }: BodySites, e: number, { ct, st, rowH }: LatticeFrame, h: number): void {
  const latticeX = h * (q[e] + r[e] / 2);
  const latticeY = r[e] * rowH;
  x[e] = latticeX * ct - latticeY * st;
  y[e] = latticeX * st + latticeY * ct;
}

/**
 * What touches without a bond stands exactly on the lattice: liquids, grains, and the solids beside them. Sites closer
 * than the lattice spacing would push each other apart as soon as they wake, and tanks spout before anything hits them.
 */
function straightenLoose(sites: BodySites, frame: LatticeFrame, h: number): void {
  const { count, q, r, material, shape, shapes } = sites;
  for (let e = 0; e < count; e++) {
    const solid = IS_SOLID[material[e]] === 1;
    if (!solid) straighten(sites, e, frame, h);
    for (let direction = 0; direction < 3; direction++) {
      const step = FORWARD_DIRECTIONS[direction];
      const other = findLatticeSite(sites, q[e] + step[0], r[e] + step[1]);
      if (other < 0 || (solid && canBond(sites, e, other))) continue;
      // Hidden parts touch nothing.
      if (shapes[shape[e]].hidden || shapes[shape[other]].hidden) continue;
      straighten(sites, e, frame, h);
      straighten(sites, other, frame, h);
    }
  }
}

/**
 * A body so small that it falls between the sites of a coarse lattice is still there: the site nearest to its middle moves
 * there, and stands for all of it.
 */
function fillOneSite(sites: BodySites, [x0, y0, x1, y1]: Box, { ct, st, rowH }: LatticeFrame, h: number): void {
  const { shapes, rowStart, rmin } = sites;
  const areas = new Map<number, number>();
  const probe = ((x1 - x0) * (y1 - y0)) / BODY_PROBES ** 2;
  let area = 0;
  for (let k = 0; k < BODY_PROBES ** 2; k++) {
    const x = x0 + (((k % BODY_PROBES) + 0.5) / BODY_PROBES) * (x1 - x0);
    const y = y0 + ((Math.floor(k / BODY_PROBES) + 0.5) / BODY_PROBES) * (y1 - y0);
    const shape = topShape(shapes, shapes.length - 1, 0, null, x, y);
    const material = shape < 0 ? -1 : shapeMaterialAt(shapes[shape], x, y);
    if (material < 0 || material >= MATERIALS.length) continue;
    const taken = (areas.get(material) ?? 0) + probe;
    areas.set(material, taken);
    area += probe;
    // The last look at what there is most of.
    if (taken < Math.max(...areas.values())) continue;
    sites.material[0] = material;
    sites.shape[0] = shape;
    const { pix } = shapes[shape];
    sites.cell[0] = pix === null ? -1 : gridCellAt(pix, x, y);
  }
  if (area === 0) return;
  const x = (x0 + x1) / 2;
  const y = (y0 + y1) / 2;
  const row = Math.round((y * ct - x * st) / rowH);
  sites.x[0] = x;
  sites.y[0] = y;
  sites.r[0] = row;
  sites.q[0] = Math.round((x * ct + y * st) / h - row / 2);
  rowStart.fill(1, row - rmin + 1);
  sites.count = 1;
  sites.fullness = area / (h * rowH);
}

/** Lists all sites of a body that has material, as it is baked; the parameters are those of `fillWithSites`. */
export function fillBody(
  sites: BodySites,
  body: SceneBody,
  box: Box,
  h: number,
  random: SeededRandom,
  baked: number,
  snapWires: boolean,
  met: Uint8Array,
): LatticeFrame {
  const { latticeAngle } = body;
  const angle = typeof latticeAngle === "number" ? latticeAngle : random.range(0, Math.PI / 3);
  const frame = bodyFrame(body, box, h, angle);
  sites.begin(prepareShapes(body), frame);
  fillWithSites(sites, body, box, frame, h, random, baked, snapWires, met);
  dropLooseSites(sites);
  straightenLoose(sites, frame, h);
  if (sites.count === 0) {
    fillOneSite(sites, box, frame, h);
    if (sites.count > 0) met[sites.material[0]] = 1;
  }
  return frame;
}
