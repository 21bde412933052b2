// The air of the shown wave: a square grid that carries sound, and bends it around matter that fills its cells.
import { smoothstep } from "../../../numbers";
import { PARTICLE_FLAGS } from "../../state/codes";
import { SQRT3_HALF } from "../../state/lattice";
import type { SimState } from "../../state/SimState";
import { chunkMeets } from "../chunkBox";
import { ParticleMarks } from "../particleMarks";
import { delayAt, distanceTo, driveRadius, type WaveSource } from "./waveSource";

const { ALIVE, SPENT, REACTING, HIDDEN } = PARTICLE_FLAGS;

/** Cells along a side. */
export const LEAST_CELLS = 16;
export const MOST_CELLS = 160;

const AIR_GAMMA = 1.4;
/** Ambient pressure over the density of air, m²/s². */
const AIR_P_OVER_RHO = 101325 / 1.2;
export const AIR_SOUND_SPEED = Math.sqrt(AIR_GAMMA * AIR_P_OVER_RHO);
/** Share of a cell that a wave may cross in one step. */
const AIRWAVE_CFL = 0.45;
/** Air never flows faster, and slower air rests, m/s. */
const FACE_SPEED_CAP = 3000;
const TINY_SPEED = 1e-6;
/** Overpressures are multiples of the ambient pressure: that of a source, and the least and the largest. */
const SOURCE_PRESSURE = 40;
const LEAST_PRESSURE = -0.9;
const MOST_PRESSURE = 80;
/** Above this, gas gets out of the plane. */
const VENT_PRESSURE = 6;
/** Shock viscosity: its linear and its quadratic part. */
const VISCOSITY = 0.25;
const SHOCK_VISCOSITY = 1.2;
/** Cells along the edge that swallow waves, and the share that the outermost takes. */
const SPONGE_CELLS = 8;
const SPONGE = 0.18;

/** Matter that flies faster is no wall, m/s. */
const WALL_SPEED = 250;
/** Particles that make a wall of a cell: at least so many, and at least this share of a full cell. */
const WALL_COUNT = 3;
const WALL_SHARE = 0.06;
/** Cells around the window in which walls are looked for. */
const WALL_MARGIN = 8;
const MOST_COUNTED = 65535;

/** How a wave loses strength: time constant of suction, s, and rate at which high pressure escapes, 1/s. */
interface WaveDecay {
  readonly tauNeg: number;
  readonly ventRate: number;
}

const CELLS = MOST_CELLS * MOST_CELLS;

export class WaveGrid {
  /** Cells along each side, their size and the lower left corner, m. */
  size = 0;
  cell = 1;
  x0 = 0;
  y0 = 0;
  /** The cells that waves may have reached: columns from `i0` up to `i1`, rows from `j0` up to `j1`. */
  i0 = 0;
  i1 = 0;
  j0 = 0;
  j1 = 0;
  /** Largest overpressure and speed of the last step. */
  qmax = 0;
  umax = 0;

  /** Overpressure, row by row from the lowest. */
  readonly q = new Float32Array(CELLS);
  /** 1 where matter fills the cell. */
  readonly solid = new Uint8Array(CELLS);
  /** What drives the air: the overpressure with the viscosity of shocks. */
  private readonly qv = new Float32Array(CELLS);
  /** How fast a wave thins out as it spreads: half of one over its radius, 1/m. */
  private readonly geo = new Float32Array(CELLS);
  /** What the sponge along the edge leaves. */
  private readonly damp = new Float32Array(CELLS);
  /** Speed through the faces to the left of each cell and below it, with one more for the last cell. */
  private readonly u = new Float32Array(CELLS + MOST_CELLS);
  private readonly v = new Float32Array(CELLS + MOST_CELLS);

  private readonly counts = new Uint16Array(CELLS);
  /** Cells that the flood around a source has reached. */
  private readonly queue = new Int32Array(CELLS);
  private readonly reached = new ParticleMarks();

  /** Side of the whole grid, m. */
  get width(): number {
    return this.size * this.cell;
  }

  /** Cells in the window. */
  get windowCells(): number {
    return (this.i1 - this.i0) * (this.j1 - this.j0);
  }

  /** Time of a step in which no wave skips a cell, s. */
  get stableStep(): number {
    return (AIRWAVE_CFL * this.cell) / (this.fastestWave + this.umax);
  }

  private get fastestWave(): number {
    return AIR_SOUND_SPEED * Math.sqrt(1 + Math.max(0, this.qmax));
  }

  /** A new grid of still air around a point. */
  start(size: number, cell: number, x: number, y: number): void {
    this.size = size;
    this.cell = cell;
    this.x0 = x - (size * cell) / 2;
    this.y0 = y - (size * cell) / 2;
    this.i0 = size;
    this.i1 = 0;
    this.j0 = size;
    this.j1 = 0;
    this.qmax = 0;
    this.umax = 0;
    for (const field of [this.q, this.qv, this.u, this.v, this.solid]) field.fill(0);
    for (let j = 0; j < size; j++) {
      for (let i = 0; i < size; i++) {
        const inward = Math.min(i, j, size - 1 - i, size - 1 - j);
        const depth = Math.max(0, (SPONGE_CELLS - inward) / SPONGE_CELLS);
        this.damp[j * size + i] = 1 - SPONGE * depth * depth;
      }
    }
  }

  /** The cell at a point, −1 outside the grid. */
  cellAt(x: number, y: number): number {
    const { size, cell } = this;
    const i = Math.floor((x - this.x0) / cell);
    const j = Math.floor((y - this.y0) / cell);
    return i >= 0 && i < size && j >= 0 && j < size ? j * size + i : -1;
  }

  /** Waves thin out with the distance from the source that is nearest. */
  spreadFrom(sources: readonly WaveSource[]): void {
    const { size, cell, x0, y0, geo } = this;
    for (let j = 0; j < size; j++) {
      for (let i = 0; i < size; i++) {
        let least = Number.POSITIVE_INFINITY;
        let radius = 0;
        for (const source of sources) {
          const away = distanceTo(source, x0 + (i + 0.5) * cell, y0 + (j + 0.5) * cell);
          if (away >= least) continue;
          least = away;
          radius = source.rt;
        }
        geo[j * size + i] = 1 / (2 * Math.max(least, radius));
      }
    }
  }

  /** Grows the window to hold what the sources' waves have reached. */
  include(sources: readonly WaveSource[]): void {
    const { size, cell, x0, y0 } = this;
    for (const { x, y, ax, ay, core, front } of sources) {
      const reachX = Math.abs(ax) * core + front + 3 * cell;
      const reachY = Math.abs(ay) * core + front + 3 * cell;
      this.i0 = Math.min(this.i0, Math.max(0, Math.floor((x - reachX - x0) / cell)));
      this.i1 = Math.max(this.i1, Math.min(size, Math.ceil((x + reachX - x0) / cell)));
      this.j0 = Math.min(this.j0, Math.max(0, Math.floor((y - reachY - y0) / cell)));
      this.j1 = Math.max(this.j1, Math.min(size, Math.ceil((y + reachY - y0) / cell)));
    }
  }

  /** Finds the cells around the window that matter fills: nothing moves in them. */
  findWalls(state: SimState): void {
    const { size, cell, q, qv, u, v, solid, counts } = this;
    const i0 = Math.max(0, this.i0 - WALL_MARGIN);
    const i1 = Math.min(size, this.i1 + WALL_MARGIN);
    const j0 = Math.max(0, this.j0 - WALL_MARGIN);
    const j1 = Math.min(size, this.j1 + WALL_MARGIN);
    this.countMatter(state, i0, i1, j0, j1);
    const full = (cell * cell) / (SQRT3_HALF * state.h * state.h);
    const wall = Math.max(WALL_COUNT, WALL_SHARE * full);
    for (let j = j0; j < j1; j++) {
      for (let i = i0; i < i1; i++) {
        const at = j * size + i;
        solid[at] = counts[at] >= wall ? 1 : 0;
        if (solid[at] === 0) continue;
        q[at] = 0;
        qv[at] = 0;
        u[at + j] = 0;
        u[at + j + 1] = 0;
        v[at] = 0;
        v[at + size] = 0;
      }
    }
  }

  /** Counts the slow particles in each cell of a part of the grid. */
  private countMatter(state: SimState, i0: number, i1: number, j0: number, j1: number): void {
    const { numChunks, chunkStart, posX, posY, velX, velY, flags } = state;
    const { size, cell, x0, y0, counts } = this;
    const slack = state.h + state.chunkBoxDrift;
    const part = {
      x0: x0 + i0 * cell - slack,
      y0: y0 + j0 * cell - slack,
      x1: x0 + i1 * cell + slack,
      y1: y0 + j1 * cell + slack,
    };
    counts.fill(0);
    for (let c = 0; c < numChunks; c++) {
      if (!chunkMeets(state, c, part)) continue;
      for (let k = chunkStart[c]; k < chunkStart[c + 1]; k++) {
        if ((flags[k] & (ALIVE | SPENT | HIDDEN | REACTING)) !== ALIVE) continue;
        if (velX[k] * velX[k] + velY[k] * velY[k] > WALL_SPEED * WALL_SPEED) continue;
        const i = Math.floor((posX[k] - x0) / cell);
        const j = Math.floor((posY[k] - y0) / cell);
        if (!(i >= i0 && i < i1 && j >= j0 && j < j1)) continue;
        const at = j * size + i;
        if (counts[at] < MOST_COUNTED) counts[at]++;
      }
    }
  }

  /** Holds up the pressure around a source, as far as walls let it. */
  press(source: WaveSource): void {
    const seed = this.openCellAt(source.x, source.y);
    if (seed < 0) return;
    const { size, cell, x0, y0, q, qv, queue, reached } = this;
    reached.clear(size * size);
    let tail = this.reach(seed, 0);
    for (let head = 0; head < tail; head++) {
      const at = queue[head];
      const i = at % size;
      const j = (at - i) / size;
      const x = x0 + (i + 0.5) * cell;
      const y = y0 + (j + 0.5) * cell;
      const away = distanceTo(source, x, y);
      const delay = delayAt(source, x, y);
      const edge = source.age < delay ? 0 : driveRadius(source, delay) + 0.75 * cell;
      const pressure = SOURCE_PRESSURE * smoothstep(edge - away, 0, 1.5 * cell);
      if (q[at] < pressure) {
        q[at] = pressure;
        qv[at] = pressure;
      }
      if (away > edge) continue;
      if (i > 0) tail = this.reach(at - 1, tail);
      if (i < size - 1) tail = this.reach(at + 1, tail);
      if (j > 0) tail = this.reach(at - size, tail);
      if (j < size - 1) tail = this.reach(at + size, tail);
    }
    this.qmax = Math.max(this.qmax, SOURCE_PRESSURE);
  }

  /** Adds a cell to the flood unless it is a wall or there already; returns the new end of the queue. */
  private reach(at: number, tail: number): number {
    if (this.solid[at] !== 0 || !this.reached.add(at)) return tail;
    this.queue[tail] = at;
    return tail + 1;
  }

  /** The open cell nearest to a point, at most three cells away; −1 for none. */
  private openCellAt(x: number, y: number): number {
    const { size, cell, x0, y0, solid } = this;
    const i = Math.floor((x - x0) / cell);
    const j = Math.floor((y - y0) / cell);
    let nearest = -1;
    let least = Number.POSITIVE_INFINITY;
    for (let row = Math.max(0, j - 3); row <= Math.min(size - 1, j + 3); row++) {
      for (let column = Math.max(0, i - 3); column <= Math.min(size - 1, i + 3); column++) {
        const dx = x0 + (column + 0.5) * cell - x;
        const dy = y0 + (row + 0.5) * cell - y;
        const away2 = dx * dx + dy * dy;
        if (solid[row * size + column] !== 0 || away2 >= least) continue;
        least = away2;
        nearest = row * size + column;
      }
    }
    return nearest;
  }

  /** Moves the waves on by `dt` seconds. */
  step(dt: number, sources: readonly WaveSource[], decay: WaveDecay): void {
    const way = this.fastestWave * dt;
    for (const source of sources) {
      source.front += way;
      source.age += dt;
    }
    this.include(sources);
    this.accelerate(dt);
    this.compress(dt, decay);
  }

  /** Differences of pressure move the air between the cells of the window. */
  private accelerate(dt: number): void {
    const { size, i0, i1, j0, j1, qv, damp, solid, u, v } = this;
    const push = (dt * AIR_P_OVER_RHO) / this.cell;
    let fastest = 0;
    for (let j = j0; j < j1; j++) {
      for (let i = i0 + 1; i < i1; i++) {
        const at = j * size + i;
        const open = solid[at] === 0 && solid[at - 1] === 0;
        const speed = open ? limited((u[at + j] - push * (qv[at] - qv[at - 1])) * damp[at]) : 0;
        u[at + j] = speed;
        fastest = Math.max(fastest, Math.abs(speed));
      }
    }
    for (let j = j0 + 1; j < j1; j++) {
      for (let i = i0; i < i1; i++) {
        const at = j * size + i;
        const open = solid[at] === 0 && solid[at - size] === 0;
        const speed = open ? limited((v[at] - push * (qv[at] - qv[at - size])) * damp[at]) : 0;
        v[at] = speed;
        fastest = Math.max(fastest, Math.abs(speed));
      }
    }
    this.umax = fastest;
  }

  /** Air that flows together is compressed; waves thin out as they spread. */
  private compress(dt: number, { tauNeg, ventRate }: WaveDecay): void {
    const { size, cell, i0, i1, j0, j1, q, qv, geo, damp, solid, u, v } = this;
    const rebound = 1 / (1 + dt / tauNeg);
    const linear = (VISCOSITY * cell) / AIR_P_OVER_RHO;
    const quadratic = (SHOCK_VISCOSITY * cell * cell) / AIR_P_OVER_RHO;
    let most = 0;
    for (let j = j0; j < j1; j++) {
      for (let i = i0; i < i1; i++) {
        const at = j * size + i;
        if (solid[at] !== 0) continue;
        const flow = (u[at + j + 1] - u[at + j] + v[at + size] - v[at]) / cell;
        const old = q[at];
        const sound = AIR_SOUND_SPEED * Math.sqrt(old > -0.95 ? 1 + old : 0.05);
        const strength = Math.abs(old);
        let next = old - AIR_GAMMA * dt * (1 + old) * flow;
        next -= dt * old * sound * geo[at] * (1 + (3.5 * strength) / (strength + 0.25));
        if (next > VENT_PRESSURE) next -= (next - VENT_PRESSURE) * dt * sound * ventRate;
        next *= damp[at];
        if (next < 0) next *= rebound;
        next = Math.min(MOST_PRESSURE, Math.max(LEAST_PRESSURE, next));
        // Also when it is not a number.
        if (!(Math.abs(next) >= 1e-7)) next = 0;
        q[at] = next;
        qv[at] = flow < 0 ? next - linear * sound * flow + quadratic * flow * flow : next;
        most = Math.max(most, Math.abs(next));
      }
    }
    this.qmax = most;
  }

  /** Doubles the cells, so that the same number of them covers four times the area around the same centre. */
  coarsen(): void {
    const { size } = this;
    const half = size / 2;
    const q = this.q.slice();
    const u = this.u.slice();
    const v = this.v.slice();
    const solid = this.solid.slice();
    for (let j = 0; j < size; j++) {
      for (let i = 0; i < size; i++) {
        const at = j * size + i;
        this.q[at] = this.qv[at] = meanOfFour(q, solid, size, 2 * i - half, 2 * j - half);
      }
    }
    for (let j = 0; j < size; j++) {
      for (let i = 0; i <= size; i++) {
        this.u[j * (size + 1) + i] = sumOfFaces(u, size + 1, size, 2 * i - half, 2 * j - half, 0, 1) / 2;
      }
    }
    for (let j = 0; j <= size; j++) {
      for (let i = 0; i < size; i++) {
        this.v[j * size + i] = sumOfFaces(v, size, size + 1, 2 * i - half, 2 * j - half, 1, 0) / 2;
      }
    }
    this.solid.fill(0);
    this.x0 -= (size * this.cell) / 2;
    this.y0 -= (size * this.cell) / 2;
    this.cell *= 2;
    this.i0 = Math.floor((this.i0 + half) / 2);
    this.i1 = Math.ceil((this.i1 + half) / 2);
    this.j0 = Math.floor((this.j0 + half) / 2);
    this.j1 = Math.ceil((this.j1 + half) / 2);
  }
}

function limited(speed: number): number {
  if (Math.abs(speed) <= TINY_SPEED) return 0;
  return Math.min(FACE_SPEED_CAP, Math.max(-FACE_SPEED_CAP, speed));
}

/** Mean of the open cells among the four from (i, j) on; 0 when there is none. */
function meanOfFour(q: Float32Array, solid: Uint8Array, size: number, i: number, j: number): number {
  let sum = 0;
  let count = 0;
  for (let row = j; row < j + 2; row++) {
    for (let column = i; column < i + 2; column++) {
      if (row < 0 || row >= size || column < 0 || column >= size || solid[row * size + column] !== 0) continue;
      sum += q[row * size + column];
      count++;
    }
  }
  return count > 0 ? sum / count : 0;
}

/** Sum over the face (i, j) and the next one in the given direction; there are none outside the grid. */
function sumOfFaces(
  faces: Float32Array,
  columns: number,
  rows: number,
  i: number,
  j: number,
  stepI: number,
  stepJ: number,
): number {
  return faceAt(faces, columns, rows, i, j) + faceAt(faces, columns, rows, i + stepI, j + stepJ);
}

function faceAt(faces: Float32Array, columns: number, rows: number, i: number, j: number): number {
  return i >= 0 && i < columns && j >= 0 && j < rows ? faces[j * columns + i] : 0;
}
