// The light of a fireball burns every surface in its sight. What stands behind a surface stays cold.
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";

const { ALIVE } = PARTICLE_FLAGS;

/** Bounds of the sectors around a fireball, each of which keeps the nearest surface. */
const LEAST_SECTORS = 64;
const FIREBALL_SECTORS = 4096;
const FIREBALL_EDGE_SECTORS = 1024;
/** The light reaches so deep into a surface, in lattice spacings. */
const SKIN = 3;
/** Most sectors on each side that one particle covers. */
const WIDEST = 64;
const WIDEST_AT_EDGE = 32;
/** Radial cells in which the extent of the fireball's own device is measured. */
const EDGE_CELLS = 1023;
const TURN = 2 * Math.PI;

/** One exposure of the matter around a fireball. Lengths in m. */
interface Exposure {
  readonly x: number;
  readonly y: number;
  /** Light reaches from here to there; beyond `full` it weakens with the square of the distance. */
  readonly inner: number;
  readonly outer: number;
  readonly full: number;
  /** Radius of the device that made the fireball: what belongs to it neither shadows nor is lit. 0: no device. */
  readonly device: number;
  /** Matter inside `inner` is in the fire: its surfaces are lit from everywhere. */
  readonly immersed: boolean;
}

export class ThermalFlash {
  /** The particles that the last exposure lit, and the share of the light that each got. */
  lit = new Int32Array(0);
  light = new Float32Array(0);
  private litCount = 0;

  /** Nearest surface of each sector, and the particle there. */
  private readonly nearest = new Float32Array(FIREBALL_SECTORS);
  private readonly holder = new Int32Array(FIREBALL_SECTORS);
  /** Particles that the light may reach, with their distance and sector. */
  private index = new Int32Array(0);
  private distance = new Float32Array(0);
  private sector = new Int32Array(0);
  /** Extent of the device in each direction, and which radial cells hold matter. */
  private readonly edge = new Float32Array(FIREBALL_EDGE_SECTORS);
  private occupied = new Uint8Array(0);

  /** Finds what the light reaches, and returns how many particles it is. */
  expose(state: SimState, exposure: Exposure): number {
    const h = state.h > 0 ? state.h : 0.001;
    const fitting = Math.ceil((TURN * exposure.outer) / h);
    const sectors = Math.min(FIREBALL_SECTORS, Math.max(LEAST_SECTORS, fitting));
    this.reserve(state.n);
    this.litCount = 0;
    let count = this.gather(state, exposure, sectors);
    if (exposure.device > 0) count = this.dropDevice(exposure.device, h, count, sectors);
    this.findSurfaces(state, exposure, h, count, sectors);
    this.lightSurfaces(exposure, h, count);
    return this.litCount;
  }

  private reserve(n: number): void {
    if (this.lit.length >= n) return;
    this.lit = new Int32Array(n);
    this.light = new Float32Array(n);
    this.index = new Int32Array(n);
    this.distance = new Float32Array(n);
    this.sector = new Int32Array(n);
  }

  private give(particle: number, light: number): void {
    this.lit[this.litCount] = particle;
    this.light[this.litCount++] = light;
  }

  /** Lists what the light may reach and returns how much it is; lights what lies in the fire. */
  private gather(state: SimState, exposure: Exposure, sectors: number): number {
    const { n, flags, posX, posY, bondCount } = state;
    const { x, y, inner, outer, immersed } = exposure;
    const { index, distance, sector } = this;
    const perRadian = sectors / TURN;
    let count = 0;
    for (let i = 0; i < n; i++) {
      if ((flags[i] & ALIVE) === 0) continue;
      const dx = posX[i] - x;
      const dy = posY[i] - y;
      const away = Math.sqrt(dx * dx + dy * dy);
      if (!(away <= outer)) continue;
      if (away < inner) {
        if (immersed && bondCount[i] < 6) this.give(i, 1);
        continue;
      }
      index[count] = i;
      distance[count] = away;
      sector[count++] = Math.floor((fastAtan2(dy, dx) + Math.PI) * perRadian) % sectors;
    }
    return count;
  }

  /** Drops the matter of the device itself from the list; returns how much is left. */
  private dropDevice(radius: number, h: number, count: number, sectors: number): number {
    const { index, distance, sector, edge } = this;
    const edges = this.findDeviceEdges(radius, h, count, sectors);
    let kept = 0;
    for (let k = 0; k < count; k++) {
      if (distance[k] <= edge[Math.floor((sector[k] * edges) / sectors)]) continue;
      index[kept] = index[k];
      distance[kept] = distance[k];
      sector[kept++] = sector[k];
    }
    return kept;
  }

  /** Finds how far the device reaches in each direction: as far as matter goes on from within it without a gap. */
  private findDeviceEdges(radius: number, h: number, count: number, sectors: number): number {
    const { distance, sector, edge } = this;
    const near = radius + SKIN * h;
    const depth = Math.max(near, 4 * radius + 2 * h);
    const edges = Math.min(sectors, FIREBALL_EDGE_SECTORS);
    const cell = Math.max(h, depth / EDGE_CELLS);
    const cells = Math.ceil(depth / cell) + 1;
    if (this.occupied.length < edges * cells) this.occupied = new Uint8Array(edges * cells);
    else this.occupied.fill(0, 0, edges * cells);
    const { occupied } = this;
    for (let k = 0; k < count; k++) {
      if (!(distance[k] < depth)) continue;
      const middle = Math.floor((sector[k] * edges) / sectors);
      const wide = sectorsCovered(h, Math.max(distance[k], h), edges, WIDEST_AT_EDGE);
      const first = Math.max(0, Math.floor((distance[k] - h / 2) / cell));
      const last = Math.min(cells - 1, Math.floor((distance[k] + h / 2) / cell));
      for (let side = -wide; side <= wide; side++) {
        const row = ((middle + side + edges) % edges) * cells;
        occupied.fill(1, row + first, row + last + 1);
      }
    }

    const nearCell = Math.floor(near / cell);
    const gap = Math.max(1, Math.round((SKIN * h) / cell));
    for (let s = 0; s < edges; s++)
      edge[s] = deviceEdge(occupied.subarray(s * cells, (s + 1) * cells), nearCell, gap, cell, h);
    return edges;
  }

  /** Finds the nearest surface of each sector; one that is covered from the fireball's side stops the light unlit. */
  private findSurfaces(state: SimState, { x, y }: Exposure, h: number, count: number, sectors: number): void {
    const { nearest, holder, index, distance, sector } = this;
    nearest.fill(Number.POSITIVE_INFINITY, 0, sectors);
    for (let k = 0; k < count; k++) {
      const wide = sectorsCovered(h, distance[k], sectors, WIDEST);
      for (let side = -wide; side <= wide; side++) {
        const s = (sector[k] + side + sectors) % sectors;
        if (!(distance[k] < nearest[s])) continue;
        nearest[s] = distance[k];
        holder[s] = index[k];
      }
    }
    for (let s = 0; s < sectors; s++) {
      if (nearest[s] < Number.POSITIVE_INFINITY && !exposed(state, holder[s], x, y))
        nearest[s] = Number.NEGATIVE_INFINITY;
    }
  }

  private lightSurfaces({ full }: Exposure, h: number, count: number): void {
    const { nearest, index, distance, sector } = this;
    for (let k = 0; k < count; k++) {
      const lag = distance[k] - nearest[sector[k]];
      if (!(lag <= SKIN * h)) continue;
      const weaker = distance[k] > full ? (full / distance[k]) ** 2 : 1;
      this.give(index[k], weaker * (1 - (0.5 * lag) / (SKIN * h)));
    }
  }
}

/** Where the matter of one direction that begins within the device ends, m; 0 when none does. */
function deviceEdge(occupied: Uint8Array, nearCell: number, gap: number, cell: number, h: number): number {
  let end = occupied.indexOf(1);
  if (end < 0 || end > nearCell) return 0;
  let free = 0;
  for (let at = end + 1; at < occupied.length && free < gap; at++) {
    if (occupied[at] !== 0) {
      end = at;
      free = 0;
    } else if (at > nearCell) free++;
  }
  return (end + 1) * cell + h / 2;
}

/** Sectors on each side of its own that a particle covers. */
function sectorsCovered(h: number, distance: number, sectors: number, most: number): number {
  return Math.min(most, Math.floor((0.5 * h * sectors) / TURN / distance + 0.5));
}

/** No intact bond leads from the particle towards the point. */
function exposed(state: SimState, i: number, x: number, y: number): boolean {
  const { posX, posY, nbrBond, bState, bI, bJ } = state;
  const toX = x - posX[i];
  const toY = y - posY[i];
  const away = Math.sqrt(toX * toX + toY * toY);
  if (away === 0) return true;
  for (let slot = 6 * i; slot < 6 * i + 6; slot++) {
    const bond = nbrBond[slot];
    if (bond < 0 || bState[bond] === 0) continue;
    const other = bI[bond] === i ? bJ[bond] : bI[bond];
    const dx = posX[other] - posX[i];
    const dy = posY[other] - posY[i];
    if (dx * toX + dy * toY > 0.85 * Math.sqrt(dx * dx + dy * dy) * away) return false;
  }
  return true;
}

/** The angle of (x, y), right to about 1e-4 rad. */
function fastAtan2(y: number, x: number): number {
  const ax = Math.abs(x);
  const ay = Math.abs(y);
  const longer = Math.max(ax, ay);
  if (longer === 0) return 0;
  const m = Math.min(ax, ay) / longer;
  const m2 = m * m;
  let angle = ((-0.0464964749 * m2 + 0.15931422) * m2 - 0.327622764) * m2 * m + m;
  if (ay > ax) angle = Math.PI / 2 - angle;
  if (x < 0) angle = Math.PI - angle;
  return y < 0 ? -angle : angle;
}
