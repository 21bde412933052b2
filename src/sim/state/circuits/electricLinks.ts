// Where current crosses between particles that no bond joins, and which bonds it can't cross: the drawing decides, however
// coarse the lattice is. Thin wires lose particles there, and may touch at the corners of cells only.
import type { PixelsGeom } from "../../../scene/sceneTypes";
import { GrowableArray } from "../GrowableArray";
import { FORWARD_DIRECTIONS, findLatticeSite, type LatticeSites, SECOND_RING } from "../lattice";
import { CIRCUIT_ROLE, isPlainSolid, ROLE_BY_MATERIAL } from "../materials/electricKinds";
import { IS_SOLID, MATERIALS } from "../materials/materials";
import { drawnDirection } from "./aimDirection";

/** The sites of one baked body and the particles that they have become. */
export interface ElectricSites extends LatticeSites {
  readonly count: number;
  /** Lattice row of each site. */
  readonly r: ArrayLike<number>;
  /** Place in the body's frame, m. */
  readonly x: ArrayLike<number>;
  readonly y: ArrayLike<number>;
  readonly material: ArrayLike<number>;
  /** Position in `shapes`. */
  readonly shape: ArrayLike<number>;
  /** The cell of its shape's sheet that gave the site its material, as a position in the data; −1 without a sheet. */
  readonly cell: ArrayLike<number>;
  /** Final particle index. */
  readonly particle: ArrayLike<number>;
  readonly shapes: readonly { readonly welded: boolean; readonly pix: PixelsGeom | null }[];
}

/** By the value of a cell (material index + 1): 1 for a solid that does not conduct. */
const INSULATES = new Uint8Array(256);
for (const [index, material] of MATERIALS.slice(0, 255).entries())
  INSULATES[index + 1] = isPlainSolid(material) ? 1 : 0;

/**
 * Whether cells of their own materials lead from one cell to another within the box that the two span. They don't lead
 * around a corner when both cells beside it insulate.
 */
function drawnTogether({ w, data }: PixelsGeom, from: number, to: number): boolean {
  const leads = (col: number, row: number, c: number, r: number) => {
    const value = data[r * w + c];
    return (
      (value === data[from] || value === data[to]) && INSULATES[data[row * w + c]] + INSULATES[data[r * w + col]] < 2
    );
  };
  const fromCol = from % w;
  const fromRow = Math.floor(from / w);
  const toCol = to % w;
  const toRow = Math.floor(to / w);

  // Mostly the direct way is free.
  let col = fromCol;
  let row = fromRow;
  while (col !== toCol || row !== toRow) {
    const c = col + Math.sign(toCol - col);
    const r = row + Math.sign(toRow - row);
    if (!leads(col, row, c, r)) break;
    col = c;
    row = r;
  }
  if (col === toCol && row === toRow) return true;

  const reached = new Set([from]);
  // The set grows on the way.
  for (const cell of reached) {
    if (cell === to) return true;
    col = cell % w;
    row = Math.floor(cell / w);
    for (let r = Math.max(row - 1, Math.min(fromRow, toRow)); r <= Math.min(row + 1, Math.max(fromRow, toRow)); r++) {
      for (let c = Math.max(col - 1, Math.min(fromCol, toCol)); c <= Math.min(col + 1, Math.max(fromCol, toCol)); c++) {
        if (leads(col, row, c, r)) reached.add(r * w + c);
      }
    }
  }
  return false;
}

/** Links between particles that no bond joins, in order of creation. */
class LinkList {
  count = 0;
  /** Final particle indices of the two ends of each link. */
  readonly i = new GrowableArray((length) => new Int32Array(length));
  readonly j = new GrowableArray((length) => new Int32Array(length));
  /** Rest lengths, m. */
  readonly length = new GrowableArray((length) => new Float64Array(length));

  add(i: number, j: number, length: number): void {
    const link = this.count++;
    if (link === this.i.data.length) for (const column of [this.i, this.j, this.length]) column.reserve(2 * link + 64);
    this.i.data[link] = i;
    this.j.data[link] = j;
    this.length.data[link] = length;
  }
}

/** The position of the conducting site (q, r) in the list, or −1. */
function findConductor(sites: ElectricSites, q: number, r: number): number {
  const site = findLatticeSite(sites, q, r);
  return site < 0 || ROLE_BY_MATERIAL[sites.material[site]] === CIRCUIT_ROLE.NONE ? -1 : site;
}

function areBonded({ material, shape, shapes }: ElectricSites, a: number, b: number): boolean {
  if (IS_SOLID[material[a]] + IS_SOLID[material[b]] < 2) return false;
  return shape[a] === shape[b] || (shapes[shape[a]].welded && shapes[shape[b]].welded);
}

export class ElectricLinks {
  readonly list = new LinkList();

  /** The sheets met so far, and how far their bodies are turned, rad. */
  private readonly sheets: { readonly art: PixelsGeom; readonly rotation: number }[] = [];
  /** The sheet that each particle was drawn on, −1 for none, and its cell there. */
  private readonly sheetOf = new GrowableArray((length) => new Int32Array(length).fill(-1));
  private readonly cellOf = new GrowableArray((length) => new Int32Array(length));

  /** Links the conductors of a body that touch without a bond; `rotation` in rad. */
  addBody(sites: ElectricSites, rotation: number): void {
    const { count, q, r, material, shape, shapes } = sites;
    this.noteCells(sites, rotation);
    for (let e = 0; e < count; e++) {
      if (ROLE_BY_MATERIAL[material[e]] === CIRCUIT_ROLE.NONE) continue;
      for (const [dq, dr] of FORWARD_DIRECTIONS) {
        const s = findConductor(sites, q[e] + dq, r[e] + dr);
        if (s >= 0 && !areBonded(sites, e, s)) this.link(sites, e, s);
      }
      if (shapes[shape[e]].pix === null) continue;
      for (const { to, between } of SECOND_RING) {
        const s = findConductor(sites, q[e] + to[0], r[e] + to[1]);
        if (s < 0 || shape[s] !== shape[e]) continue;
        if (!between.some(([dq, dr]) => this.leads(sites, e, findConductor(sites, q[e] + dq, r[e] + dr), s))) {
          this.link(sites, e, s);
        }
      }
    }
  }

  private noteCells({ count, material, shape, cell, particle, shapes }: ElectricSites, rotation: number): void {
    let end = 0;
    for (let e = 0; e < count; e++) if (particle[e] >= end) end = particle[e] + 1;
    this.sheetOf.reserve(end);
    this.cellOf.reserve(end);
    const sheetOfShape = shapes.map(({ pix }) => (pix ? this.sheets.push({ art: pix, rotation }) - 1 : -1));
    for (let e = 0; e < count; e++) {
      if (ROLE_BY_MATERIAL[material[e]] === CIRCUIT_ROLE.NONE) continue;
      this.sheetOf.data[particle[e]] = sheetOfShape[shape[e]];
      this.cellOf.data[particle[e]] = cell[e];
    }
  }

  private link({ x, y, particle }: ElectricSites, a: number, b: number): void {
    if (this.areParted(particle[a], particle[b])) return;
    const dx = x[b] - x[a];
    const dy = y[b] - y[a];
    this.list.add(particle[a], particle[b], Math.sqrt(dx * dx + dy * dy));
  }

  /** Whether current gets from one site to another through a site between them, and nothing but their own materials. */
  private leads({ material, particle }: ElectricSites, from: number, between: number, to: number): boolean {
    if (between < 0 || (material[between] !== material[from] && material[between] !== material[to])) return false;
    const middle = particle[between];
    return !this.areParted(particle[from], middle) && !this.areParted(middle, particle[to]);
  }

  /** The direction in which the device of a particle was drawn, as it stands in the scene; 0, 0 without a sheet. */
  aimOf(particle: number): readonly [number, number] {
    const sheet = this.sheetOf.data[particle];
    if (sheet < 0) return [0, 0];
    const { art, rotation } = this.sheets[sheet];
    const [x, y] = drawnDirection(art, this.cellOf.data[particle]);
    const cos = Math.cos(rotation);
    const sin = Math.sin(rotation);
    return [x * cos - y * sin, x * sin + y * cos];
  }

  /** Whether the drawing keeps two particles of one sheet apart, however close they stand on the lattice. */
  areParted(a: number, b: number): boolean {
    const sheet = this.sheetOf.data[a];
    if (sheet < 0 || this.sheetOf.data[b] !== sheet) return false;
    return !drawnTogether(this.sheets[sheet].art, this.cellOf.data[a], this.cellOf.data[b]);
  }
}
