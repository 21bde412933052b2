// Finds the plate that a shot meets: the metal that holds together around its line of fire.
import type { BakeInfo } from "../../state/bakeInfo";
import { PARTICLE_FLAGS } from "../../state/codes";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { ParticleMarks } from "../particleMarks";
import { bondedAt, isHeld } from "./bonded";

const { ALIVE } = PARTICLE_FLAGS;

/** A plate is looked at so far behind the point of impact, beyond it and to the sides, in widths of the shot. */
const WINDOW_BEHIND = 2;
const WINDOW_BEYOND = 6;
const WINDOW_ASIDE = 8;
/** Matter has kept its place when it is at most this far from it, in lattice spacings. */
const STILL_REACH = 2;
/** Cell of the grid over the targets, in lattice spacings, and the most cells that it may have. */
const GRID_CELL = 4;
const MOST_GRID_CELLS = 4_000_000;

/** A line of fire: a unit vector, and the width of the shot, m. */
export interface FireLine {
  readonly dx: number;
  readonly dy: number;
  readonly d: number;
}

/** Metal around a line of fire, the nearest to the line first. */
export interface MetalPatch {
  readonly list: Int32Array;
  /** Place along the line and distance from it, m. */
  readonly along: Float64Array;
  readonly perp: Float64Array;
}

/** A place (x, y) from the point of impact lies where a plate is looked at. */
export function inWindow({ dx, dy, d }: FireLine, x: number, y: number): boolean {
  const along = x * dx + y * dy;
  return along >= -WINDOW_BEHIND * d && along <= WINDOW_BEYOND * d && Math.abs(y * dx - x * dy) <= WINDOW_ASIDE * d;
}

export function isMetal(state: SimState, i: number): boolean {
  return MATERIALS[state.matId[i]].category === "metal";
}

/** Searches along bonds. The lists that it finds are good until the next search. */
export class PlateSearch {
  readonly seen = new ParticleMarks();
  /** What the last search found. */
  queue = new Int32Array(0);

  start(state: SimState, i: number): void {
    if (this.queue.length < state.n) this.queue = new Int32Array(state.n);
    this.seen.clear(state.n);
    this.seen.add(i);
    this.queue[0] = i;
  }

  /** The metal that holds together with `seed` in the window around (x, y). */
  gather(state: SimState, line: FireLine, seed: number, x: number, y: number): MetalPatch {
    const { posX, posY, invMass } = state;
    const { dx, dy } = line;
    this.start(state, seed);
    const { seen, queue } = this;
    const found: { i: number; along: number; perp: number }[] = [];
    let tail = 1;
    for (let at = 0; at < tail; at++) {
      const i = queue[at];
      const rx = posX[i] - x;
      const ry = posY[i] - y;
      if (invMass[i] !== 0 && isMetal(state, i)) {
        found.push({ i, along: rx * dx + ry * dy, perp: Math.abs(ry * dx - rx * dy) });
      }
      for (let slot = 6 * i; slot < 6 * i + 6; slot++) {
        const other = bondedAt(state, i, slot);
        if (other >= 0 && inWindow(line, posX[other] - x, posY[other] - y) && seen.add(other)) queue[tail++] = other;
      }
    }
    found.sort((a, b) => a.perp - b.perp || a.i - b.i);
    return {
      list: Int32Array.from(found, ({ i }) => i),
      along: Float64Array.from(found, ({ along }) => along),
      perp: Float64Array.from(found, ({ perp }) => perp),
    };
  }

  /** The piece that a particle belongs to; empty when it is fixed to something. */
  loosePiece(state: SimState, from: number): Int32Array {
    this.start(state, from);
    const { seen, queue } = this;
    let tail = 1;
    for (let at = 0; at < tail; at++) {
      const i = queue[at];
      if (state.invMass[i] === 0) return new Int32Array(0);
      for (let slot = 6 * i; slot < 6 * i + 6; slot++) {
        const other = bondedAt(state, i, slot);
        if (other >= 0 && seen.add(other)) queue[tail++] = other;
      }
    }
    return queue.slice(0, tail);
  }
}

/** The target particle nearest to a point, −1 for none. */
export function nearestTarget({ posX, posY, flags }: SimState, { bodies }: BakeInfo, x: number, y: number): number {
  let nearest = -1;
  let least = Number.POSITIVE_INFINITY;
  for (const { kind, particleStart, particleEnd } of bodies) {
    if (kind !== "target") continue;
    for (let i = particleStart; i < particleEnd; i++) {
      const rx = posX[i] - x;
      const ry = posY[i] - y;
      if ((flags[i] & ALIVE) === 0 || rx * rx + ry * ry >= least) continue;
      least = rx * rx + ry * ry;
      nearest = i;
    }
  }
  return nearest;
}

/** Where all matter stood when the scene was loaded, with a grid over the targets. */
export class FirstPlaces {
  readonly x: Float32Array;
  readonly y: Float32Array;
  private readonly cell: number;
  private readonly x0: number;
  private readonly y0: number;
  private readonly columns: number;
  private readonly rows: number;
  /** The targets' particles, cell by cell, and where each cell starts. */
  private readonly list: Int32Array;
  private readonly starts: Int32Array;

  constructor({ h, n, posX, posY }: SimState, { bodies }: BakeInfo) {
    this.x = Float32Array.from(posX.subarray(0, n));
    this.y = Float32Array.from(posY.subarray(0, n));
    const { x, y } = this;
    const targets = bodies.filter(({ kind }) => kind === "target");
    let x0 = Number.POSITIVE_INFINITY;
    let y0 = Number.POSITIVE_INFINITY;
    let x1 = Number.NEGATIVE_INFINITY;
    let y1 = Number.NEGATIVE_INFINITY;
    let count = 0;
    for (const { particleStart, particleEnd } of targets) {
      for (let i = particleStart; i < particleEnd; i++) {
        x0 = Math.min(x0, x[i]);
        y0 = Math.min(y0, y[i]);
        x1 = Math.max(x1, x[i]);
        y1 = Math.max(y1, y[i]);
      }
      count += particleEnd - particleStart;
    }
    const fine = GRID_CELL * h;
    const cells = (Math.floor((x1 - x0) / fine) + 1) * (Math.floor((y1 - y0) / fine) + 1);
    // Targets too far apart for a grid lie in one cell, and every search walks them all.
    const gridded = count > 0 && cells <= MOST_GRID_CELLS;
    this.cell = gridded ? fine : Number.POSITIVE_INFINITY;
    this.x0 = x0;
    this.y0 = y0;
    this.columns = gridded ? Math.floor((x1 - x0) / fine) + 1 : 1;
    this.rows = gridded ? Math.floor((y1 - y0) / fine) + 1 : 1;
    this.starts = new Int32Array(this.columns * this.rows + 1);
    this.list = new Int32Array(count);
    for (const { particleStart, particleEnd } of targets) {
      for (let i = particleStart; i < particleEnd; i++) this.starts[this.cellOf(i) + 1]++;
    }
    for (let k = 0; k < this.columns * this.rows; k++) this.starts[k + 1] += this.starts[k];
    const next = this.starts.slice();
    for (const { particleStart, particleEnd } of targets) {
      for (let i = particleStart; i < particleEnd; i++) this.list[next[this.cellOf(i)]++] = i;
    }
  }

  private cellOf(i: number): number {
    const column = Math.floor((this.x[i] - this.x0) / this.cell);
    const row = Math.floor((this.y[i] - this.y0) / this.cell);
    return row * this.columns + column;
  }

  /** The target particle nearest to a point, within `reach` of it, that is held and has kept its place; −1 for none. */
  stillSeed(state: SimState, x: number, y: number, reach: number): number {
    const { h, posX, posY } = state;
    const { cell, columns, rows, starts, list } = this;
    const still2 = (STILL_REACH * h) ** 2;
    const around = reach + STILL_REACH * h;
    const left = Math.max(0, Math.floor((x - around - this.x0) / cell));
    const right = Math.min(columns - 1, Math.floor((x + around - this.x0) / cell));
    const top = Math.min(rows - 1, Math.floor((y + around - this.y0) / cell));
    let nearest = -1;
    let least = reach * reach;
    for (let row = Math.max(0, Math.floor((y - around - this.y0) / cell)); row <= top; row++) {
      for (let column = left; column <= right; column++) {
        const end = starts[row * columns + column + 1];
        for (let at = starts[row * columns + column]; at < end; at++) {
          const i = list[at];
          const rx = posX[i] - x;
          const ry = posY[i] - y;
          const away2 = rx * rx + ry * ry;
          if (away2 > least || (away2 === least && i > nearest && nearest >= 0) || !isHeld(state, i)) continue;
          const moveX = posX[i] - this.x[i];
          const moveY = posY[i] - this.y[i];
          if (moveX * moveX + moveY * moveY > still2) continue;
          least = away2;
          nearest = i;
        }
      }
    }
    return nearest;
  }
}
