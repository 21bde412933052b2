// Bonded clusters outside the scene: how each moves as a whole, and which of them belong together.
import { FREE_FLAG, PARTICLE_FLAGS } from "../../state/codes";
import { GrowableArray } from "../../state/GrowableArray";
import type { SimState } from "../../state/SimState";
import { RigidMotion } from "./rigidMotion";

/** Marks a particle that this decision has followed already; never survives it. */
export const VISIT_FLAG = 8192;
/** Clusters of one decision. */
const MAX_CLUSTERS = 32768;
/** A cluster of more particles is no fragment. */
const MAX_FLOOD = 65536;
/** What flies free still limits the time step by a sixteenth of its speed: this share of the squared speed. */
export const FREE_SHARE2 = 1 / 256;

export const int32s = (length: number) => new Int32Array(length);
export const float64s = (length: number) => new Float64Array(length);
const bytes = (length: number) => new Uint8Array(length);

export class FragmentClusters {
  /** Particles of all floods of one decision, cluster after cluster. */
  visit = new Int32Array(0);
  nv = 0;
  /** Cluster of each particle during a decision, −1 otherwise. */
  owner = new Int32Array(0);

  nc = 0;
  /** Groups and grains that the decision released. */
  freed = 0;
  /** Range of each cluster in `visit`. */
  readonly cStart = new GrowableArray(int32s);
  readonly cEnd = new GrowableArray(int32s);
  /** Four values each: lowest x and y, highest x and y. */
  readonly cBox = new GrowableArray(float64s);
  /** Mass, momentum, mass × position, mass × squared distance from the origin, angular momentum about the origin. */
  readonly cM = new GrowableArray(float64s);
  readonly cPx = new GrowableArray(float64s);
  readonly cPy = new GrowableArray(float64s);
  readonly cMx = new GrowableArray(float64s);
  readonly cMy = new GrowableArray(float64s);
  readonly cMr2 = new GrowableArray(float64s);
  readonly cL = new GrowableArray(float64s);
  /** Largest speed of a particle relative to the cluster's own rigid motion. */
  readonly cWres = new GrowableArray(float64s);
  /** Largest squared speed of a particle. */
  readonly cFast2 = new GrowableArray(float64s);
  /** The cluster lies next to matter that belongs to none. */
  readonly cBlocked = new GrowableArray(bytes);
  /** No particle has two bonds. */
  readonly cGrain = new GrowableArray(bytes);
  /** Groups: a union-find forest, then a list of members from each root, highest index first. */
  readonly cParent = new GrowableArray(int32s);
  readonly cHead = new GrowableArray(int32s);
  readonly cNext = new GrowableArray(int32s);

  private readonly columns = [
    ...[this.cStart, this.cEnd, this.cParent, this.cHead, this.cNext, this.cBlocked, this.cGrain],
    ...[this.cM, this.cPx, this.cPy, this.cMx, this.cMy, this.cMr2, this.cL, this.cWres, this.cFast2],
  ];
  private readonly motion = new RigidMotion();

  begin(state: SimState): void {
    if (this.owner.length < state.n) {
      this.owner = new Int32Array(state.n).fill(-1);
      this.visit = new Int32Array(state.n);
    }
    this.nv = 0;
    this.nc = 0;
  }

  /** Takes back the marks that a decision left on particles. */
  end(state: SimState): void {
    const { flags } = state;
    const { visit, owner } = this;
    for (let at = 0; at < this.nv; at++) {
      flags[visit[at]] &= ~VISIT_FLAG;
      owner[visit[at]] = -1;
    }
  }

  /**
   * Makes a cluster of all that hangs on a particle, and returns 0. What can't fly by itself makes none: then its largest
   * squared speed comes back, by which it goes on limiting the time step.
   */
  flood(state: SimState, seed: number, away: readonly number[]): number {
    const start = this.nv;
    const loose = this.follow(state, seed);
    const c = this.nc;
    this.roomCandidate(c);
    this.measure(state, c, start, this.nv);
    const fast2 = this.cFast2.data[c];
    const grain = this.cGrain.data[c] === 1;
    if (!loose || !this.isPlaced(c) || (!grain && this.reaches(c, away))) return fast2;
    if (c === MAX_CLUSTERS) return grain ? this.flyGrain(state, c, 0) : fast2;
    this.nc++;
    const { visit, owner } = this;
    for (let at = start; at < this.nv; at++) owner[visit[at]] = c;
    return 0;
  }

  /** Appends all that intact bonds join to `visit`; false when something holds it, or when it is too large. */
  private follow(state: SimState, seed: number): boolean {
    const { flags, invMass, grounded, chunkOf, chunkActive, nbrBond, bI, bJ, bState } = state;
    const visit = this.visit;
    const start = this.nv;
    let end = start;
    let loose = true;
    flags[seed] |= VISIT_FLAG;
    visit[end++] = seed;
    for (let at = start; at < end; at++) {
      const i = visit[at];
      if (invMass[i] === 0 || grounded[i] !== 0 || chunkActive[chunkOf[i]] === 0) loose = false;
      if (end - start > MAX_FLOOD) {
        loose = false;
        continue;
      }
      for (let slot = 6 * i; slot < 6 * i + 6; slot++) {
        const bond = nbrBond[slot];
        if (bond < 0 || bState[bond] === 0) continue;
        const other = bI[bond] === i ? bJ[bond] : bI[bond];
        if ((flags[other] & (PARTICLE_FLAGS.ALIVE | VISIT_FLAG)) !== PARTICLE_FLAGS.ALIVE) continue;
        flags[other] |= VISIT_FLAG;
        visit[end++] = other;
      }
    }
    this.nv = end;
    return loose;
  }

  /** Writes the record of a cluster: its sums, its box and how far it is from moving as one. */
  private measure(state: SimState, c: number, start: number, end: number): void {
    const { posX, posY, velX, velY, mass, bondCount } = state;
    const { visit, motion } = this;
    let fast2 = 0;
    let grain = 1;
    let minX = Number.POSITIVE_INFINITY;
    let minY = Number.POSITIVE_INFINITY;
    let maxX = Number.NEGATIVE_INFINITY;
    let maxY = Number.NEGATIVE_INFINITY;
    motion.clear();
    for (let at = start; at < end; at++) {
      const i = visit[at];
      const x = posX[i];
      const y = posY[i];
      const vx = velX[i];
      const vy = velY[i];
      motion.add(mass[i], x, y, vx, vy);
      const v2 = vx * vx + vy * vy;
      if (v2 > fast2) fast2 = v2;
      if (bondCount[i] >= 2) grain = 0;
      if (x < minX) minX = x;
      if (y < minY) minY = y;
      if (x > maxX) maxX = x;
      if (y > maxY) maxY = y;
    }
    motion.solve();
    let residual2 = 0;
    for (let at = start; at < end; at++) {
      const i = visit[at];
      const w2 = motion.residual2(posX[i], posY[i], velX[i], velY[i]);
      if (w2 > residual2) residual2 = w2;
    }
    this.cStart.data[c] = start;
    this.cEnd.data[c] = end;
    this.cBox.data[4 * c] = minX;
    this.cBox.data[4 * c + 1] = minY;
    this.cBox.data[4 * c + 2] = maxX;
    this.cBox.data[4 * c + 3] = maxY;
    this.cM.data[c] = motion.m;
    this.cPx.data[c] = motion.px;
    this.cPy.data[c] = motion.py;
    this.cMx.data[c] = motion.mx;
    this.cMy.data[c] = motion.my;
    this.cMr2.data[c] = motion.mr2;
    this.cL.data[c] = motion.l;
    this.cWres.data[c] = Math.sqrt(residual2);
    this.cFast2.data[c] = fast2;
    this.cBlocked.data[c] = 0;
    this.cGrain.data[c] = grain;
    this.cParent.data[c] = c;
    this.cHead.data[c] = -1;
  }

  /** Particles in a cluster. */
  size(c: number): number {
    return this.cEnd.data[c] - this.cStart.data[c];
  }

  /** The cluster has mass, and every particle of it a finite position: others can't be compared with anything. */
  private isPlaced(c: number): boolean {
    return this.cM.data[c] > 0 && this.cMr2.data[c] < Number.POSITIVE_INFINITY;
  }

  private reaches(c: number, box: readonly number[]): boolean {
    const own = this.cBox.data;
    return own[4 * c] <= box[2] && own[4 * c + 2] >= box[0] && own[4 * c + 1] <= box[3] && own[4 * c + 3] >= box[1];
  }

  /** Room for the record of cluster `c`; one more than `MAX_CLUSTERS` serves to measure what comes too late. */
  private roomCandidate(c: number): void {
    if (c < this.cM.data.length) return;
    const size = Math.min(Math.max(256, 2 * c), MAX_CLUSTERS + 1);
    for (const column of this.columns) column.reserve(size);
    this.cBox.reserve(4 * size);
  }

  /**
   * Lets a grain fly: flights move it safely at any speed, so it limits the time step by a sixteenth of its mean speed
   * only. Returns the larger of that and `limit`, as squared speeds.
   */
  flyGrain(state: SimState, c: number, limit: number): number {
    const { flags } = state;
    const vx = this.cPx.data[c] / this.cM.data[c];
    const vy = this.cPy.data[c] / this.cM.data[c];
    const free2 = (vx * vx + vy * vy) * FREE_SHARE2;
    const fast2 = this.cFast2.data[c];
    if (!(free2 < fast2)) return Math.max(fast2, limit);
    for (let at = this.cStart.data[c]; at < this.cEnd.data[c]; at++) flags[this.visit[at]] |= FREE_FLAG;
    this.freed++;
    return Math.max(free2, limit);
  }

  /** The root of a cluster's group; halves the way there for the next time. */
  find(c: number): number {
    const parent = this.cParent.data;
    let at = c;
    while (parent[at] !== at) {
      parent[at] = parent[parent[at]];
      at = parent[at];
    }
    return at;
  }

  union(a: number, b: number): void {
    const rootA = this.find(a);
    const rootB = this.find(b);
    this.cParent.data[Math.max(rootA, rootB)] = Math.min(rootA, rootB);
  }

  /** Lists the members of each group from its root. */
  listGroups(): void {
    const head = this.cHead.data;
    const next = this.cNext.data;
    for (let c = 0; c < this.nc; c++) {
      const root = this.find(c);
      next[c] = head[root];
      head[root] = c;
    }
  }
}
