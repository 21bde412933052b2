// Where current crosses between particles that no bond joins, and where drawn insulation keeps it from crossing a bond.
// Wires are drawn in pixel sheets and may touch at the corners of cells only: there the lattice rarely has a bond.
import type { PixelsGeom } from "../../../content/sceneTypes";
import { GrowableArray } from "../GrowableArray";
import { FORWARD_DIRECTIONS, findLatticeSite, HEX_SECOND_RING, type LatticeSites } from "../lattice";
import { CIRCUIT_ROLE, ELECTRIC_REACH, isPlainSolid, ROLE_BY_MATERIAL } from "../materials/electricKinds";
import { IS_SOLID, MATERIALS } from "../materials/materials";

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
  /** Final particle index. */
  readonly particle: ArrayLike<number>;
  readonly shapes: readonly { readonly welded: boolean; readonly pix: PixelsGeom | null }[];
}

/** The offsets to the sites that follow a site: the three that a bond can reach, then the second ring. */
const AHEAD = [...FORWARD_DIRECTIONS, ...HEX_SECOND_RING.filter(([dq, dr]) => dr > 0 || (dr === 0 && dq > 0))];
const AHEAD_Q = Int8Array.from(AHEAD, ([dq]) => dq);
const AHEAD_R = Int8Array.from(AHEAD, ([, dr]) => dr);
const BOND_REACH = FORWARD_DIRECTIONS.length;

/** By the value of a cell (material index + 1): 1 for a solid that does not conduct. */
const INSULATES = new Uint8Array(256);
for (const [index, material] of MATERIALS.slice(0, 255).entries())
  INSULATES[index + 1] = isPlainSolid(material) ? 1 : 0;

function insulatesAt({ w, h, data }: PixelsGeom, col: number, row: number): boolean {
  return col >= 0 && row >= 0 && col < w && row < h && INSULATES[data[row * w + col]] === 1;
}

/** Two cells that touch at a corner are parted when both cells beside that corner insulate. */
function cornerInsulates(sheet: PixelsGeom, col: number, row: number, dc: number, dr: number): boolean {
  return insulatesAt(sheet, col + dc, row) && insulatesAt(sheet, col, row + dr);
}

/** The number of a pair of neighbouring cells, the same from either side: four pairs belong to each cell. */
function cellPair(width: number, col: number, row: number, dc: number, dr: number): number {
  const ahead = dr > 0 || (dr === 0 && dc > 0);
  const first = ahead ? row * width + col : (row + dr) * width + col + dc;
  if (dr === 0) return 4 * first;
  return 4 * first + 2 + (ahead ? dc : -dc);
}

/** Links between particles that no bond joins, in order of creation. */
class LinkList {
  count = 0;
  /** Final particle indices of the two ends of each link. */
  readonly i = new GrowableArray((length) => new Int32Array(length));
  readonly j = new GrowableArray((length) => new Int32Array(length));
  /** Rest lengths, m. */
  readonly length = new GrowableArray((length) => new Float64Array(length));

  /** Returns the position of the new link. */
  add(i: number, j: number, length: number): number {
    const link = this.count++;
    if (link === this.i.data.length) for (const column of [this.i, this.j, this.length]) column.reserve(2 * link + 64);
    this.set(link, i, j, length);
    return link;
  }

  set(link: number, i: number, j: number, length: number): void {
    this.i.data[link] = i;
    this.j.data[link] = j;
    this.length.data[link] = length;
  }
}

/** Marks a pair of cells that a bond joins. */
const BONDED = -1;

/** The shortest link found between each two neighbouring cells; a pair that a bond joins needs none. */
class CellLinks {
  private readonly links = new LinkList();
  /** For each pair 0 for nothing yet, BONDED, or the position of its link + 1. */
  private readonly found: Int32Array;

  constructor(pairs: number) {
    this.found = new Int32Array(pairs);
  }

  bond(pair: number): void {
    const found = this.found[pair];
    // A link without ends is void.
    if (found > 0) this.links.set(found - 1, -1, -1, 0);
    this.found[pair] = BONDED;
  }

  offer(pair: number, i: number, j: number, length: number): void {
    const found = this.found[pair];
    if (found === 0) this.found[pair] = this.links.add(i, j, length) + 1;
    else if (found > 0 && length < this.links.length.data[found - 1]) this.links.set(found - 1, i, j, length);
  }

  addTo(links: LinkList): void {
    const { count, i, j, length } = this.links;
    for (let k = 0; k < count; k++) if (i.data[k] >= 0) links.add(i.data[k], j.data[k], length.data[k]);
  }
}

export class ElectricLinks {
  readonly list = new LinkList();

  /** The sheets met so far. */
  private readonly sheets: PixelsGeom[] = [];
  /** The sheet that each particle lies in, −1 for none, and its cell there. */
  private readonly sheetOf = new GrowableArray((length) => new Int32Array(length).fill(-1));
  private readonly colOf = new GrowableArray((length) => new Int32Array(length));
  private readonly rowOf = new GrowableArray((length) => new Int32Array(length));

  constructor(
    /** Lattice spacing, m. */
    private readonly h: number,
  ) {}

  /** Finds the cells of a body's conducting particles; returns the number of its first sheet. */
  private placeInSheets(sites: ElectricSites): number {
    const { count, x, y, material, shape, particle, shapes } = sites;
    let end = 0;
    for (let e = 0; e < count; e++) if (particle[e] >= end) end = particle[e] + 1;
    this.sheetOf.reserve(end);
    this.colOf.reserve(end);
    this.rowOf.reserve(end);
    const firstSheet = this.sheets.length;
    const sheetOfShape = new Int32Array(shapes.length).fill(-1);
    for (let e = 0; e < count; e++) {
      const pix = shapes[shape[e]].pix;
      if (!pix || ROLE_BY_MATERIAL[material[e]] === CIRCUIT_ROLE.NONE) continue;
      const col = Math.floor((x[e] - (pix.x - (pix.w * pix.cell) / 2)) / pix.cell);
      const row = Math.floor((y[e] - (pix.y - (pix.h * pix.cell) / 2)) / pix.cell);
      if (col < 0 || row < 0 || col >= pix.w || row >= pix.h) continue;
      if (sheetOfShape[shape[e]] < 0) sheetOfShape[shape[e]] = this.sheets.push(pix) - 1;
      this.sheetOf.data[particle[e]] = sheetOfShape[shape[e]];
      this.colOf.data[particle[e]] = col;
      this.rowOf.data[particle[e]] = row;
    }
    return firstSheet;
  }

  /**
   * Links neighbouring conductors that no bond can join, and the nearest particles of drawn cells that touch while no
   * bond happens to join them.
   */
  addBody(sites: ElectricSites): void {
    const { count, q, r, x, y, material, shape, particle, shapes } = sites;
    const firstSheet = this.placeInSheets(sites);
    const sheetOf = this.sheetOf.data;
    const colOf = this.colOf.data;
    const rowOf = this.rowOf.data;
    const reach = ELECTRIC_REACH * this.h;
    const pairStart = [0];
    for (const { w, h } of this.sheets.slice(firstSheet)) pairStart.push(pairStart[pairStart.length - 1] + 4 * w * h);
    const cellLinks = new CellLinks(pairStart[pairStart.length - 1]);

    for (let e = 0; e < count; e++) {
      if (ROLE_BY_MATERIAL[material[e]] === CIRCUIT_ROLE.NONE) continue;
      const a = particle[e];
      const sheet = sheetOf[a];
      const steps = sheet < 0 ? BOND_REACH : AHEAD.length;
      for (let step = 0; step < steps; step++) {
        const s = findLatticeSite(sites, q[e] + AHEAD_Q[step], r[e] + AHEAD_R[step]);
        if (s < 0 || ROLE_BY_MATERIAL[material[s]] === CIRCUIT_ROLE.NONE) continue;
        const b = particle[s];
        const dx = x[s] - x[e];
        const dy = y[s] - y[e];
        const length = Math.sqrt(dx * dx + dy * dy);
        const bonded =
          step < BOND_REACH &&
          IS_SOLID[material[e]] + IS_SOLID[material[s]] === 2 &&
          (shape[e] === shape[s] || (shapes[shape[e]].welded && shapes[shape[s]].welded));
        if (step < BOND_REACH && !bonded) this.list.add(a, b, length);

        if (sheet < 0 || sheetOf[b] !== sheet) continue;
        const dc = colOf[b] - colOf[a];
        const dr = rowOf[b] - rowOf[a];
        if ((dc === 0 && dr === 0) || dc < -1 || dc > 1 || dr < -1 || dr > 1) continue;
        const art = this.sheets[sheet];
        const pair = pairStart[sheet - firstSheet] + cellPair(art.w, colOf[a], rowOf[a], dc, dr);
        if (bonded) cellLinks.bond(pair);
        // Cells side by side share many bonds, unless the lattice is coarser than the drawing.
        const open = dc === 0 || dr === 0 ? this.h > art.cell / 2 : !cornerInsulates(art, colOf[a], rowOf[a], dc, dr);
        if (open && length <= reach) cellLinks.offer(pair, a, b, length);
      }
    }
    cellLinks.addTo(this.list);
  }

  /** Whether the straight line between two particles of one sheet passes a solid cell that does not conduct. */
  crossesInsulator(a: number, b: number): boolean {
    const sheet = this.sheetOf.data[a];
    if (sheet < 0 || this.sheetOf.data[b] !== sheet) return false;
    const art = this.sheets[sheet];
    const col = this.colOf.data[a];
    const row = this.rowOf.data[a];
    const dc = this.colOf.data[b] - col;
    const dr = this.rowOf.data[b] - row;
    const span = Math.max(Math.abs(dc), Math.abs(dr));
    if (span <= 1) return dc !== 0 && dr !== 0 && cornerInsulates(art, col, row, dc, dr);
    for (let k = 1; k < 2 * span; k++) {
      const c = Math.round(col + (dc * k) / (2 * span));
      const r = Math.round(row + (dr * k) / (2 * span));
      const atEnd = (c === col && r === row) || (c === col + dc && r === row + dr);
      if (!atEnd && insulatesAt(art, c, r)) return true;
    }
    return false;
  }
}
