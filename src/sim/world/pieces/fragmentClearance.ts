// What could meet free fragments within the coming substep: the ground, the scene, far chunks, gas, and each other.
import { rowRanges } from "../../state/cellRanges";
import { PARTICLE_FLAGS } from "../../state/codes";
import { GrowableArray } from "../../state/GrowableArray";
import type { SimState } from "../../state/SimState";
import { type FragmentClusters, int32s } from "./fragmentClusters";

/** How far ahead the tests look, in substeps: a little further than the coming one. */
export const REACH = 1.2;
/** Surfaces this close touch, in lattice spacings. */
const TOUCH = 1.25;

/** What the fragments ask of the hot gas. */
export interface StrongGas {
  /** Some cell inside the box holds strong gas. */
  liveIn(x0: number, y0: number, x1: number, y1: number): boolean;
}

export class FragmentClearance {
  private dt = 0;
  private vMax = 0;
  private groundY = Number.NEGATIVE_INFINITY;
  private away: readonly number[] = [];
  private gas: StrongGas | null = null;
  /** Chunks far from all contacts that may lie outside the scene; −1 until a decision first needs them. */
  readonly far = new GrowableArray(int32s);
  nFar = -1;
  /** Pairs of start and end in the entries of the contact index. */
  private readonly ranges = new GrowableArray(int32s);
  private readonly members = new GrowableArray(int32s);

  /** Takes what holds for a whole decision: `dt` is the substep just done, `vMax` the largest speed anywhere. */
  begin(dt: number, groundY: number | null, vMax: number, away: readonly number[], gas: StrongGas | null): void {
    this.dt = dt;
    this.groundY = groundY ?? Number.NEGATIVE_INFINITY;
    this.vMax = vMax;
    this.away = away;
    this.gas = gas;
    this.nFar = -1;
  }

  /** Nothing can meet a box that flies at `speed`. */
  isClear(state: SimState, box: Float64Array, speed: number): boolean {
    const margin = REACH * this.dt * speed + 2 * state.h;
    if (box[1] - margin < this.groundY + 2 * state.h) return false;
    if (this.farReaches(state, box, speed) || !this.inBoxClear(state, box, speed)) return false;
    return !this.gas?.liveIn(box[0] - margin, box[1] - margin, box[2] + margin, box[3] + margin);
  }

  /** Nothing inside the scene can reach a box that flies at `speed`. */
  private inBoxClear(state: SimState, box: Float64Array, speed: number): boolean {
    const { posX, posY, velX, velY, flags, cellEntries, h } = state;
    const { dt, vMax, away } = this;
    const reach = REACH * dt;
    // Entries may have moved on since they were sorted in.
    const search = reach * (vMax + speed) + vMax * dt + 2 * h;
    const x0 = Math.max(box[0] - search, away[0]);
    const y0 = Math.max(box[1] - search, away[1]);
    const x1 = Math.min(box[2] + search, away[2]);
    const y1 = Math.min(box[3] + search, away[3]);
    if (x0 > x1 || y0 > y1) return true;
    const count = this.cover(state, x0, y0, x1, y1);
    const ranges = this.ranges.data;
    for (let r = 0; r < count; r += 2) {
      const end = ranges[r + 1];
      for (let k = ranges[r]; k < end; k++) {
        const i = cellEntries[k];
        const x = posX[i];
        const y = posY[i];
        if (x < away[0] || x > away[2] || y < away[1] || y > away[3]) continue;
        const margin = reach * (Math.sqrt(velX[i] * velX[i] + velY[i] * velY[i]) + speed) + 2 * h;
        if (x < box[0] - margin || x > box[2] + margin || y < box[1] - margin || y > box[3] + margin) continue;
        if ((flags[i] & PARTICLE_FLAGS.ALIVE) !== 0) return false;
      }
    }
    return true;
  }

  /** Some far chunk may reach a box that flies at `speed`. */
  private farReaches(state: SimState, box: Float64Array, speed: number): boolean {
    if (this.nFar < 0) this.gatherFar(state);
    const { chunkActive, chunkMinX, chunkMinY, chunkMaxX, chunkMaxY } = state;
    const far = this.far.data;
    for (let k = 0; k < this.nFar; k++) {
      const c = far[k];
      const margin = 2 * state.h + REACH * this.dt * (chunkActive[c] !== 0 ? speed + this.vMax : speed);
      const apartX = chunkMinX[c] > box[2] + margin || chunkMaxX[c] < box[0] - margin;
      const apartY = chunkMinY[c] > box[3] + margin || chunkMaxY[c] < box[1] - margin;
      if (!apartX && !apartY) return true;
    }
    return false;
  }

  private gatherFar(state: SimState): void {
    const { dt, vMax, away } = this;
    const { chunkNear, chunkMinX, chunkMinY, chunkMaxX, chunkMaxY, numChunks } = state;
    this.nFar = 0;
    // What lies deeper in the scene can't come out in time, nor can a fragment get there.
    const depth = (2 * REACH + 1) * dt * vMax + 2 * state.h;
    const x0 = away[0] + depth;
    const y0 = away[1] + depth;
    const x1 = away[2] - depth;
    const y1 = away[3] - depth;
    this.far.reserve(numChunks);
    for (let c = 0; c < numChunks; c++) {
      if (chunkNear[c] !== 0) continue;
      if (chunkMinX[c] >= x0 && chunkMinY[c] >= y0 && chunkMaxX[c] <= x1 && chunkMaxY[c] <= y1) continue;
      this.far.data[this.nFar++] = c;
    }
  }

  /**
   * The largest speed at which two fragments of a group touch, or will within the coming substep; 0 when none do.
   * `residual` is the group's largest speed relative to its rigid motion, `spin` the size of its angular velocity.
   */
  touchPass(state: SimState, clusters: FragmentClusters, root: number, residual: number, spin: number): number {
    const reach = REACH * this.dt;
    const turn = Math.min(reach * spin, 0.5);
    const margin = (TOUCH * state.h + 2 * reach * residual) / (1 - turn);
    const box = clusters.cBox.data;
    const members = this.sortMembers(clusters, root);
    let fastest = 0;
    for (let k = 0; k < members.length; k++) {
      const a = members[k];
      for (let m = k + 1; m < members.length && box[4 * members[m]] - margin <= box[4 * a + 2]; m++) {
        const b = members[m];
        if (box[4 * a + 1] - margin > box[4 * b + 3] || box[4 * a + 3] + margin < box[4 * b + 1]) continue;
        const sizes = clusters.size(a) - clusters.size(b);
        const small = sizes < 0 || (sizes === 0 && a > b) ? a : b;
        const speed = this.meetingSpeed(state, clusters, small, small === a ? b : a, margin);
        if (speed > fastest) fastest = speed;
      }
    }
    return fastest;
  }

  /** The fragments of a group that aren't grains, from left to right: so each meets only its neighbours in the list. */
  private sortMembers(clusters: FragmentClusters, root: number): Int32Array {
    const box = clusters.cBox.data;
    let count = 0;
    this.members.reserve(clusters.nc);
    for (let c = clusters.cHead.data[root]; c >= 0; c = clusters.cNext.data[c]) {
      if (clusters.cGrain.data[c] === 0) this.members.data[count++] = c;
    }
    return this.members.data.subarray(0, count).sort((a, b) => box[4 * a] - box[4 * b]);
  }

  /** The largest speed at which a surface particle of `small` meets one of `large`. */
  private meetingSpeed(
    state: SimState,
    clusters: FragmentClusters,
    small: number,
    large: number,
    margin: number,
  ): number {
    const reach = REACH * this.dt;
    const { posX, posY, prevX, prevY, velX, velY, bondCount, cellEntries } = state;
    const { visit, owner } = clusters;
    const box = clusters.cBox.data;
    const x0 = box[4 * large] - margin;
    const y0 = box[4 * large + 1] - margin;
    const x1 = box[4 * large + 2] + margin;
    const y1 = box[4 * large + 3] + margin;
    const gap = TOUCH * state.h;
    const residuals = clusters.cWres.data[small] + clusters.cWres.data[large];
    let fastest = 0;
    for (let at = clusters.cStart.data[small]; at < clusters.cEnd.data[small]; at++) {
      const i = visit[at];
      const x = posX[i];
      const y = posY[i];
      if (bondCount[i] >= 6 || x < x0 || x > x1 || y < y0 || y > y1) continue;
      // Carried fragments moved on after the index was built: their entries still stand where the substep began.
      const count = this.cover(
        state,
        prevX[i] - 2 * margin,
        prevY[i] - 2 * margin,
        prevX[i] + 2 * margin,
        prevY[i] + 2 * margin,
      );
      const ranges = this.ranges.data;
      for (let r = 0; r < count; r += 2) {
        for (let k = ranges[r]; k < ranges[r + 1]; k++) {
          const j = cellEntries[k];
          if (owner[j] !== large) continue;
          const dx = posX[j] - x;
          const dy = posY[j] - y;
          const wx = velX[j] - velX[i];
          const wy = velY[j] - velY[i];
          const distance = Math.sqrt(dx * dx + dy * dy);
          const touching = distance < gap;
          const closing = -(dx * wx + dy * wy) / distance;
          if (!touching && !(closing > 0 && distance - reach * closing < gap)) continue;
          const speed = Math.sqrt(wx * wx + wy * wy) + (touching ? residuals : 0);
          if (speed > fastest) fastest = speed;
        }
      }
    }
    return fastest;
  }

  /** Finds the contact entries in the cells under a box, with a few from elsewhere; returns the length of `ranges`. */
  private cover(state: SimState, x0: number, y0: number, x1: number, y1: number): number {
    const { h } = state;
    const { hashMask } = state.pass;
    const left = Math.floor(x0 / h);
    const bottom = Math.floor(y0 / h);
    const columns = Math.floor(x1 / h) - left + 1;
    const rows = Math.floor(y1 / h) - bottom + 1;
    const all = !(columns * rows <= hashMask);
    this.ranges.reserve(all ? 2 : 4 * rows);
    const ranges = this.ranges.data;
    if (all) {
      ranges[0] = 0;
      ranges[1] = state.cellStart[hashMask + 1];
      return 2;
    }
    let length = 0;
    for (let row = 0; row < rows; row++) length = rowRanges(state, left, bottom + row, columns, ranges, length);
    return length;
  }
}
