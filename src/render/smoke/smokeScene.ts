// What the smoke of an explosion drifts in: the gas around it, and a coarse map of the matter that it can't enter.
import type { SmokeWallFrame } from "../../sim/processes/shown/smokeWalls";
import type { SeededRandom } from "../../sim/state/random";
import type { GasFrame } from "../../sim/world/protocol";

export interface SmokeScene {
  /** Spacing of the lattice, m. */
  readonly h: number;
  /** Larger side of the scene, m. */
  readonly sceneSize: number;
  /** The gas of the latest frame. */
  readonly gas: GasFrame | null;
  readonly walls: WallMap;
  readonly random: SeededRandom;
}

/** From this fill on (of 255) a cell is solid. */
const SOLID = 30;
/** Distance to matter where the map knows of none. */
const FAR = 1e9;

/** What one step of the map's shake bytes stands for, m/s. */
const SHAKE_UNIT = 0.05;

/**
 * Rows of `surfaces`: x and y of the centre in metres, the direction out of the wall, the kind of dust, and how fast
 * the masonry moves, m/s.
 */
export const SURFACE_FLOATS = 6;

export class WallMap {
  /** The latest map, or null. */
  frame: SmokeWallFrame | null = null;
  /** Distance from each cell to the nearest solid one, m. */
  private distance = new Float32Array(0);
  /** The dusty cells at which masonry meets the air. */
  surfaces = new Float32Array(0);
  surfaceCount = 0;

  clear(): void {
    this.frame = null;
    this.surfaceCount = 0;
  }

  set(frame: SmokeWallFrame): void {
    this.frame = frame;
    this.measureDistances(frame);
    this.findSurfaces(frame);
  }

  private measureDistances({ data, w, h, cell }: SmokeWallFrame): void {
    if (this.distance.length !== w * h) this.distance = new Float32Array(w * h);
    const { distance } = this;
    for (let at = 0; at < distance.length; at++) distance[at] = data[at] >= SOLID ? 0 : FAR;
    sweepDistances(distance, w, h, 0, 1);
    sweepDistances(distance, w, h, w * h - 1, -1);
    for (let at = 0; at < distance.length; at++) distance[at] *= cell;
  }

  private findSurfaces({ data, dust, shake, w, h, x0, y0, cell }: SmokeWallFrame): void {
    if (this.surfaces.length < SURFACE_FLOATS * w * h) this.surfaces = new Float32Array(SURFACE_FLOATS * w * h);
    const { surfaces } = this;
    const open = (at: number) => (data[at] < SOLID ? 1 : 0);
    let to = 0;
    for (let row = 1; row < h - 1; row++) {
      for (let column = 1; column < w - 1; column++) {
        const at = row * w + column;
        if (dust[at] === 0 || data[at] < SOLID) continue;
        const nx = open(at + 1) - open(at - 1);
        const ny = open(at + w) - open(at - w);
        if (nx === 0 && ny === 0) continue;
        const length = Math.hypot(nx, ny);
        surfaces[to++] = x0 + (column + 0.5) * cell;
        surfaces[to++] = y0 + (row + 0.5) * cell;
        surfaces[to++] = nx / length;
        surfaces[to++] = ny / length;
        surfaces[to++] = dust[at];
        surfaces[to++] = SHAKE_UNIT * shake[at];
      }
    }
    this.surfaceCount = to / SURFACE_FLOATS;
  }

  solidAt(x: number, y: number): boolean {
    const { frame } = this;
    return frame !== null && frame.data[cellIndex(frame, x, y)] >= SOLID;
  }

  /** Distance to the nearest matter, m. */
  distAt(x: number, y: number): number {
    const { frame } = this;
    return (frame && this.distance[cellIndex(frame, x, y)]) ?? FAR;
  }

  /** Kind of dust, 0 for none. */
  dustAt(x: number, y: number): number {
    const { frame } = this;
    return frame?.dust[cellIndex(frame, x, y)] ?? 0;
  }

  /** Finds the direction away from the nearest matter; false where the map tells none. */
  awayAt(x: number, y: number, away: Float64Array): boolean {
    const step = this.frame?.cell ?? 0;
    const gx = this.distAt(x + step, y) - this.distAt(x - step, y);
    const gy = this.distAt(x, y + step) - this.distAt(x, y - step);
    const slope = Math.hypot(gx, gy);
    // A probe beyond the map's edge finds matter infinitely far away, which is no direction.
    if (!(slope > 1e-9 && slope <= 0.1 * FAR)) return false;
    away[0] = gx / slope;
    away[1] = gy / slope;
    return true;
  }

  /** Whether matter stands between two points; what lies within `start` of the first doesn't count. */
  blocked(x0: number, y0: number, x1: number, y1: number, start: number): boolean {
    const cell = this.frame?.cell ?? 1;
    const length = Math.hypot(x1 - x0, y1 - y0);
    const last = Math.floor((length - 1.5 * cell) / cell);
    let wasOpen = false;
    for (let k = Math.max(1, Math.ceil(start / cell)); k <= last; k++) {
      const part = (k * cell) / length;
      const solid = this.solidAt(x0 + part * (x1 - x0), y0 + part * (y1 - y0));
      // The charge may sit inside matter, which doesn't hold it back.
      if (solid && wasOpen) return true;
      wasOpen ||= !solid;
    }
    return !wasOpen && last > 2;
  }
}

/** −1 outside the map, where no array holds anything. */
function cellIndex({ x0, y0, cell, w, h }: SmokeWallFrame, x: number, y: number): number {
  const column = Math.floor((x - x0) / cell);
  const row = Math.floor((y - y0) / cell);
  return column >= 0 && column < w && row >= 0 && row < h ? row * w + column : -1;
}

/**
 * Carries distances, in cells, from each cell to those that follow it, beginning at `first`: forwards through the rows
 * with a `step` of 1, backwards with −1. Both together reach every cell.
 */
function sweepDistances(distance: Float32Array, w: number, h: number, first: number, step: 1 | -1): void {
  let at = first;
  for (let row = 0; row < h; row++) {
    for (let column = 0; column < w; column++, at += step) {
      let least = distance[at];
      if (column > 0) least = Math.min(least, distance[at - step] + 1);
      if (row > 0) {
        const before = at - step * w;
        least = Math.min(least, distance[before] + 1);
        if (column > 0) least = Math.min(least, distance[before - step] + Math.SQRT2);
        if (column < w - 1) least = Math.min(least, distance[before + step] + Math.SQRT2);
      }
      distance[at] = least;
    }
  }
}
