// The pressure wave of a blast as it is shown: a small acoustic solver on a grid that follows the wave. The run doesn't
// feel it.

import { smoothstep } from "../../../numbers";
import type { Box } from "../../../scene/sceneTypes";
import type { SimState } from "../../state/SimState";
import { addBlast, blastScale, type PendingBlast, pendingBlast } from "./lineCharge";
import { AIR_SOUND_SPEED, LEAST_CELLS, MOST_CELLS, WaveGrid } from "./waveGrid";
import { distanceTo, driveRadius, isDriving, newSource, shapeSource, type WaveSource } from "./waveSource";

/** A smaller blast makes no wave, J. */
const AIRWAVE_LAUNCH_ENERGY = 125520;
const MOST_PENDING = 4;
/** A blast is complete after so long without more of it, and after so long in any case, s. */
const QUIET_TIME = 5e-5;
const LONGEST_BLAST = 0.005;
/** For each metre of the blast's scale: the half-size that the grid may reach, and with which it starts. */
const MOST_REACH = 9;
const FIRST_REACH = 2.5;
const LEAST_REACH = 0.6;
const LONGEST_REACH = 60;
const NEG_PHASE_SCALE = 0.001;

/** Cell updates in a step, and steps in a frame. */
const STEP_CELLS = 52000;
const MOST_STEPS = 4;
const MOST_COARSENINGS = 3;
/** A wave this near to the edge needs a larger grid, in cells. */
const EDGE_CELLS = 12;
/** Overpressure from which a wave can be seen, and share of the field's visibility below which it has ended. */
const WAVE_VISIBLE_MIN = 0.03;
const LEAST_GAIN = 0.05;
/** Shown overpressures are softly limited to this. */
const SOFT_LIMIT = 0.6;
/** The four cells beside a cell. */
const SIDE_X = [-1, 1, 0, 0];
const SIDE_Y = [0, 0, -1, 1];

/** A window of the pressure field; an empty one ends the wave. */
export interface AirWaveFrame {
  /** Overpressure of each cell, softly limited, row by row from the lowest. */
  readonly data: Float32Array<ArrayBuffer>;
  /** Lower left corner and cell size, m. */
  readonly x0: number;
  readonly y0: number;
  readonly cell: number;
  /** Cells. */
  readonly w: number;
  readonly h: number;
  /** Visibility of the whole field, 0 to 1. */
  readonly gain: number;
  /** Radius of the largest source, m. */
  readonly size: number;
}

/** A blast that is still gathered, and its wave once it has one. */
interface Launching {
  readonly blast: PendingBlast;
  launched: boolean;
  source: WaveSource | null;
}

export class AirWave {
  private pending: Launching[] = [];
  private sources: WaveSource[] = [];
  private readonly grid = new WaveGrid();
  /** There is a wave; the last frame showed one. */
  private live = false;
  private shown = false;
  /** The grid is new in this frame. */
  private fresh = false;
  /** Simulated time of the last frame, −1 before the first. */
  private lastTime = -1;
  /** Lattice spacing and the larger side of the scene, m. */
  private h = 0.001;
  private span = 0.001;
  /** The largest half-size that the grid may reach, m. */
  private reach = 0;
  private readonly decay = { tauNeg: 1, ventRate: 1 };
  private gain = 1;
  /** Frames since walls were looked for. */
  private sinceWalls = 0;
  /** For each cell of the window, the nearest source and its distance. */
  private readonly nearest = new Uint16Array(MOST_CELLS * MOST_CELLS);
  private readonly distance = new Float32Array(MOST_CELLS * MOST_CELLS);

  setScene([x0, y0, x1, y1]: Box, h: number): void {
    this.h = h;
    this.span = Math.max(x1 - x0, y1 - y0, 0.001);
    this.reset();
  }

  /** What the last frame showed is remembered, so that the next one can end it. */
  reset(): void {
    this.pending = [];
    this.sources = [];
    this.lastTime = -1;
    this.live = false;
  }

  get active(): boolean {
    return this.live || this.pending.length > 0;
  }

  /** Overpressure at a point, in multiples of the ambient pressure; not a number where there is no air wave. */
  probe(x: number, y: number): number {
    const at = this.live ? this.grid.cellAt(x, y) : -1;
    return at < 0 ? Number.NaN : this.grid.q[at];
  }

  /** A blast at simulated time `time`. */
  note(x: number, y: number, joules: number, time: number): void {
    if (!(joules > 0 && Number.isFinite(x) && Number.isFinite(y))) return;
    for (const { blast } of this.pending) {
      const dx = x - blast.sx / blast.e;
      const dy = y - blast.sy / blast.e;
      const near = Math.max(2 * blastScale(blast.e), 0.3);
      if (dx * dx + dy * dy > near * near) continue;
      addBlast(blast, x, y, joules, time);
      return;
    }
    if (this.pending.length === MOST_PENDING) return;
    this.pending.push({ blast: pendingBlast(x, y, joules, time), launched: false, source: null });
  }

  /** The wave as it is now; null when nothing new is to be seen. */
  frame(state: SimState, time: number): AirWaveFrame | null {
    const elapsed = this.lastTime < 0 ? 0 : Math.max(0, time - this.lastTime);
    this.lastTime = time;
    this.fresh = false;
    this.gather(state, time);
    if (!this.live) return this.shown ? this.end() : null;
    if (elapsed === 0) return null;
    this.fit(state, elapsed);
    const behind = this.advance(elapsed);
    if (!behind) this.gain = Math.min(1, this.gain + 0.15);
    else if (!this.fresh) this.gain *= 0.6;
    if (this.isOver()) return this.end();
    this.shown = true;
    return this.draw(elapsed);
  }

  /** Launches the blasts that have become strong enough, and lets go of those that are complete. */
  private gather(state: SimState, time: number): void {
    for (let at = this.pending.length - 1; at >= 0; at--) {
      const pending = this.pending[at];
      const { blast, source } = pending;
      if (!pending.launched) {
        if (blast.e >= AIRWAVE_LAUNCH_ENERGY) {
          pending.launched = true;
          pending.source = this.launch(state, blast, time - blast.first);
        }
      } else if (source && this.sources.includes(source)) this.reshape(source, blast);
      if (time - blast.last >= QUIET_TIME || time - blast.first >= LONGEST_BLAST) this.pending.splice(at, 1);
    }
  }

  /** Starts the wave of a blast; null when it lies outside the grid of another. */
  private launch(state: SimState, blast: PendingBlast, age: number): WaveSource | null {
    const { grid, sources } = this;
    const x = blast.sx / blast.e;
    const y = blast.sy / blast.e;
    if (!this.live) this.open(x, y, blastScale(blast.e));
    else if (grid.cellAt(x, y) < 0) return null;
    const source = newSource(blast, grid.cell, age);
    sources.push(source);
    grid.spreadFrom(sources);
    grid.include(sources);
    this.findWalls(state);
    this.drive(source);
    grid.include(sources);
    return source;
  }

  /** A new grid around the first blast. */
  private open(x: number, y: number, scale: number): void {
    this.reach = this.reachOf(scale);
    const half = Math.min(this.reach, Math.max(LEAST_REACH, FIRST_REACH * scale));
    const cell = Math.max(1.5 * this.h, (2 * half) / MOST_CELLS);
    const cells = Math.min(MOST_CELLS, Math.max(LEAST_CELLS, Math.ceil((2 * half) / cell)));
    this.grid.start(cells + (cells % 2), cell, x, y);
    this.sources.length = 0;
    this.decay.tauNeg = NEG_PHASE_SCALE * scale;
    this.decay.ventRate = 1 / Math.max(scale, 0.001);
    this.gain = 1;
    this.fresh = true;
    this.live = true;
  }

  private reachOf(scale: number): number {
    return Math.max(LEAST_REACH, Math.min(MOST_REACH * scale, 0.8 * this.span, LONGEST_REACH));
  }

  /** Fits the wave to a blast that has grown. */
  private reshape(source: WaveSource, blast: PendingBlast): void {
    const { grid, sources, decay } = this;
    const scale = blastScale(blast.e);
    this.reach = Math.max(this.reach, this.reachOf(scale));
    decay.tauNeg = Math.max(decay.tauNeg, NEG_PHASE_SCALE * scale);
    decay.ventRate = Math.min(decay.ventRate, 1 / Math.max(scale, 0.001));
    shapeSource(source, blast, grid.cell);
    grid.spreadFrom(sources);
    grid.include(sources);
  }

  private findWalls(state: SimState): void {
    this.sinceWalls = 0;
    this.grid.findWalls(state);
  }

  private drive(source: WaveSource): void {
    source.front = Math.max(source.front, driveRadius(source, 0));
    this.grid.press(source);
  }

  /** Makes the grid large enough for the waves, and its cells large enough for the time to pass. */
  private fit(state: SimState, elapsed: number): void {
    const { grid } = this;
    if (this.mayGrow() && this.sources.some((source) => this.nearsEdge(source))) this.coarsen(state);
    const wide = 2 * (grid.i1 - grid.i0) > grid.size && 2 * (grid.j1 - grid.j0) > grid.size;
    this.sinceWalls++;
    if (this.sinceWalls >= (wide ? 4 : 2)) this.findWalls(state);
    for (let k = 0; k < MOST_COARSENINGS; k++) {
      if (!this.mayGrow() || Math.ceil(elapsed / grid.stableStep) <= this.stepsAllowed()) break;
      this.coarsen(state);
    }
  }

  /** The grid is smaller than it may become. The margin is for rounding. */
  private mayGrow(): boolean {
    return this.grid.width < 1.999 * this.reach;
  }

  private nearsEdge({ x, y, core, front }: WaveSource): boolean {
    const { width, cell, x0, y0 } = this.grid;
    const away = Math.max(Math.abs(x - x0 - width / 2), Math.abs(y - y0 - width / 2));
    return away + core + front > width / 2 - EDGE_CELLS * cell;
  }

  private coarsen(state: SimState): void {
    this.grid.coarsen();
    this.grid.spreadFrom(this.sources);
    this.findWalls(state);
  }

  private stepsAllowed(): number {
    return Math.min(MOST_STEPS, Math.max(1, Math.floor(STEP_CELLS / this.grid.windowCells)));
  }

  /** Moves the waves on; true when the time was too long for the steps of one frame. */
  private advance(elapsed: number): boolean {
    const { grid, sources, decay } = this;
    const steps = this.stepsAllowed();
    let rest = elapsed;
    for (let step = 0; step < steps && rest > 1e-12; step++) {
      const dt = rest / Math.ceil(rest / grid.stableStep);
      grid.step(dt, sources, decay);
      for (const source of sources) if (isDriving(source)) this.drive(source);
      rest -= dt;
    }
    return rest > 1e-12;
  }

  /** Nothing is left to be seen, or the solver has fallen behind for too long. */
  private isOver(): boolean {
    const { grid, sources, gain } = this;
    const edge = 0.71 * grid.width;
    const left = (source: WaveSource) => source.seen - 2 * this.trail(source) > edge + source.core;
    return grid.qmax < WAVE_VISIBLE_MIN || gain < LEAST_GAIN || sources.every(left);
  }

  /** Depth behind the front over which a wave fades out. */
  private trail({ rt }: WaveSource): number {
    return Math.max(5 * this.grid.cell, rt);
  }

  private end(): AirWaveFrame {
    this.live = false;
    this.shown = false;
    this.sources.length = 0;
    return { data: new Float32Array(0), x0: 0, y0: 0, cell: 1, w: 0, h: 0, gain: 0, size: 0 };
  }

  /** The window as it is shown: softly limited, and faded out behind the waves. */
  private draw(elapsed: number): AirWaveFrame {
    const { grid, sources, nearest, distance } = this;
    const { cell, i0, i1, j0, j1 } = grid;
    const w = i1 - i0;
    const h = j1 - j0;
    const x0 = grid.x0 + i0 * cell;
    const y0 = grid.y0 + j0 * cell;
    const data = new Float32Array(w * h);
    for (let j = 0; j < h; j++) {
      const row = (j0 + j) * grid.size;
      data.set(grid.q.subarray(row + i0, row + i1), j * w);
    }
    fillWalls(data, grid, w, h);

    const farthest = new Float64Array(sources.length);
    const visible = softly(2 * WAVE_VISIBLE_MIN);
    for (let at = 0; at < w * h; at++) {
      data[at] = softly(data[at]);
      const x = x0 + ((at % w) + 0.5) * cell;
      const y = y0 + (Math.floor(at / w) + 0.5) * cell;
      distance[at] = Number.POSITIVE_INFINITY;
      for (let k = 0; k < sources.length; k++) {
        const away = distanceTo(sources[k], x, y);
        if (away >= distance[at]) continue;
        distance[at] = away;
        nearest[at] = k;
      }
      if (data[at] > visible) farthest[nearest[at]] = Math.max(farthest[nearest[at]], distance[at]);
    }
    for (const [k, source] of sources.entries()) {
      source.seen = Math.max(farthest[k], source.seen + AIR_SOUND_SPEED * elapsed);
    }
    for (let at = 0; at < w * h; at++) {
      const source = sources[nearest[at]];
      const trail = this.trail(source);
      const edge = source.seen - 2 * trail;
      data[at] *= smoothstep(distance[at], edge, edge + trail);
    }
    const gain = this.gain * smoothstep(grid.qmax, WAVE_VISIBLE_MIN, 3 * WAVE_VISIBLE_MIN);
    return { data, x0, y0, cell, w, h, gain, size: Math.max(...sources.map(({ rs }) => rs)) };
  }
}

function softly(pressure: number): number {
  return pressure / (1 + Math.abs(pressure) / SOFT_LIMIT);
}

/** Gives the cells that matter fills the pressure beside them, so that no dark edges are drawn around them. */
function fillWalls(data: Float32Array, { solid, size, i0, j0 }: WaveGrid, w: number, h: number): void {
  for (const onlyOpen of [true, false]) {
    for (let j = 0; j < h; j++) {
      for (let i = 0; i < w; i++) {
        const at = j * w + i;
        if (data[at] !== 0 || solid[(j0 + j) * size + i0 + i] === 0) continue;
        let sum = 0;
        let count = 0;
        for (let side = 0; side < 4; side++) {
          const column = i + SIDE_X[side];
          const row = j + SIDE_Y[side];
          if (column < 0 || column >= w || row < 0 || row >= h) continue;
          if (onlyOpen && solid[(j0 + row) * size + i0 + column] !== 0) continue;
          sum += data[row * w + column];
          count++;
        }
        if (count > 0) data[at] = sum / count;
      }
    }
  }
}
