// Carries fast fragments that have left the scene as rigid groups: the solver then sees only their motion relative to
// that frame, and they no longer dictate everyone's time step.
import { FREE_FLAG, PARTICLE_FLAGS } from "../../state/codes";
import { GrowableArray } from "../../state/GrowableArray";
import type { SimState } from "../../state/SimState";
import { FragmentClearance, REACH, type StrongGas } from "./fragmentClearance";
import { FREE_SHARE2, FragmentClusters, float64s, int32s, VISIT_FLAG } from "./fragmentClusters";
import { FragmentGrid } from "./fragmentGrid";
import { FragmentGroup } from "./fragmentGroup";

/** Seeds that one substep may bring; with more of them nothing is carried. */
const MAX_SEEDS = 65536;
/** Fragments that meet limit the time step by so many times their closing speed. */
const MEETING_FACTOR = 8;

export class FreeFragments {
  /** Fast bonded particles outside the scene, from which clusters are followed. */
  readonly seeds = new GrowableArray(int32s);
  nSeeds = 0;
  /** Too many seeds in this substep. */
  overflow = false;
  /** Squared speed that a bonded outside particle must exceed to become a seed. */
  seed2 = 0;
  /** Largest squared speed of the outside particles, and of those with at least two bonds. */
  fast2 = 0;
  fastBonded2 = 0;
  /** Particles outside the scene. */
  readonly outs = new GrowableArray(int32s);
  nOuts = 0;

  /** Clusters to carry through the next substep. */
  shiftN = 0;
  /** Their ranges in the visited particles. */
  readonly shStart = new GrowableArray(int32s);
  readonly shEnd = new GrowableArray(int32s);
  /** Velocity, centre of mass and angular velocity of the cluster's group. */
  readonly shUx = new GrowableArray(float64s);
  readonly shUy = new GrowableArray(float64s);
  readonly shCx = new GrowableArray(float64s);
  readonly shCy = new GrowableArray(float64s);
  readonly shOm = new GrowableArray(float64s);
  /** The cluster's own centre of mass. */
  readonly shMx = new GrowableArray(float64s);
  readonly shMy = new GrowableArray(float64s);
  /** Rotation of the substep. */
  readonly shCos = new GrowableArray(float64s);
  readonly shSin = new GrowableArray(float64s);

  private readonly clusters = new FragmentClusters();
  private readonly grid = new FragmentGrid();
  private readonly clearance = new FragmentClearance();
  private readonly group = new FragmentGroup();
  private readonly shiftColumns = [
    ...[this.shStart, this.shEnd, this.shUx, this.shUy, this.shCx, this.shCy, this.shOm],
    ...[this.shMx, this.shMy, this.shCos, this.shSin],
  ];

  /** Groups and grains that the last decision released. */
  get freed(): number {
    return this.clusters.freed;
  }

  reset(): void {
    this.nSeeds = 0;
    this.nOuts = 0;
    this.overflow = false;
    this.seed2 = 0;
    this.fast2 = 0;
    this.fastBonded2 = 0;
    this.clusters.freed = 0;
    this.shiftN = 0;
  }

  /** Notes a particle outside the scene. */
  out(particle: number): void {
    this.outs.reserve(this.nOuts + 1);
    this.outs.data[this.nOuts++] = particle;
  }

  /** Notes a fast bonded particle outside the scene. */
  seed(particle: number): void {
    if (this.nSeeds === MAX_SEEDS) {
      this.overflow = true;
      return;
    }
    this.seeds.reserve(this.nSeeds + 1);
    this.seeds.data[this.nSeeds++] = particle;
  }

  /**
   * Chooses what the coming substep carries. `vLimit` is the reference speed of all else, `dt` the substep just done,
   * `vMax` the largest speed anywhere. Returns the speed, m/s, by which matter outside still limits the time step.
   */
  decide(
    state: SimState,
    vLimit: number,
    dt: number,
    groundY: number | null,
    vMax: number,
    away: readonly number[],
    gas: StrongGas | null,
  ): number {
    const { clusters, clearance, grid } = this;
    const { nSeeds, overflow, fast2, fastBonded2 } = this;
    this.nSeeds = 0;
    this.overflow = false;
    this.fast2 = 0;
    this.fastBonded2 = 0;
    this.shiftN = 0;
    clusters.freed = 0;
    const slow2 = vLimit * vLimit;
    let limit2 = 0;
    if (overflow) {
      limit2 = fast2;
    } else if (nSeeds > 0 && fastBonded2 > slow2) {
      clusters.begin(state);
      limit2 = this.floodSeeds(state, nSeeds, away);
      if (clusters.nc > 0) {
        clearance.begin(dt, groundY, vMax, away, gas);
        grid.buildGrid(state, this.outs.data, this.nOuts, 3 * REACH * dt * Math.sqrt(fast2) + 2 * state.h, away);
        limit2 = Math.max(limit2, grid.gather(state, clusters, away));
        grid.link(clusters);
        clusters.listGroups();
        for (let c = 0; c < clusters.nc; c++) {
          if (clusters.find(c) === c) limit2 = this.releaseGroup(state, c, slow2, fast2, limit2);
        }
      }
      clusters.end(state);
    }
    this.seed2 = 0.5 * slow2;
    this.nOuts = 0;
    return Math.sqrt(limit2);
  }

  /** Returns the largest squared speed of what can't fly by itself. */
  private floodSeeds(state: SimState, count: number, away: readonly number[]): number {
    const { flags } = state;
    const seeds = this.seeds.data;
    let fast2 = 0;
    for (let k = 0; k < count; k++) {
      const fresh = (flags[seeds[k]] & (PARTICLE_FLAGS.ALIVE | VISIT_FLAG)) === PARTICLE_FLAGS.ALIVE;
      if (fresh) fast2 = Math.max(fast2, this.clusters.flood(state, seeds[k], away));
    }
    return fast2;
  }

  /** Carries a group, or at least lets its grains fly; returns `limit2` raised by what the group still asks for. */
  private releaseGroup(state: SimState, root: number, slow2: number, fast2: number, limit2: number): number {
    const { clusters, group } = this;
    const { cHead, cNext, cGrain } = clusters;
    group.sumUp(clusters, root);
    const carried2 = this.carriedSpeed2(state, root, slow2, fast2);
    if (carried2 < group.fast2) {
      for (let c = cHead.data[root]; c >= 0; c = cNext.data[c]) this.addShift(state, c);
      clusters.freed++;
      return Math.max(limit2, carried2);
    }
    let raised2 = limit2;
    for (let c = cHead.data[root]; c >= 0; c = cNext.data[c]) {
      if (cGrain.data[c] !== 0) raised2 = clusters.flyGrain(state, c, raised2);
    }
    return Math.max(raised2, group.bondedFast2);
  }

  /** The squared speed that the solver would still see if the group were carried; infinite when it must not be. */
  private carriedSpeed2(state: SimState, root: number, slow2: number, fast2: number): number {
    const { clusters, clearance, group } = this;
    if (!group.bonded || group.blocked || !(group.fast2 > slow2)) return Number.POSITIVE_INFINITY;
    group.compare(state, clusters, root);
    const spin = Math.abs(group.motion.omega);
    // At this speed the time step lets the lattice turn by a quarter radian at most.
    const spinSpeed = 1.4 * state.h * spin;
    const smooth2 = Math.max(group.bondedResidual2, spinSpeed * spinSpeed, group.fast2 * FREE_SHARE2);
    if (!(smooth2 < group.fast2)) return Number.POSITIVE_INFINITY;

    const residual = Math.sqrt(group.residual2);
    // Far above every speed outside, the group isn't moving as one.
    if (!(residual <= 2 * Math.sqrt(fast2))) return Number.POSITIVE_INFINITY;
    const speed = Math.max(residual, Math.sqrt(group.fast2));
    if (!clearance.isClear(state, group.box, speed)) return Number.POSITIVE_INFINITY;
    const meeting = MEETING_FACTOR * clearance.touchPass(state, clusters, root, residual, spin);
    return Math.max(smooth2, meeting * meeting);
  }

  /** Records that the coming substep carries a cluster with its group. */
  private addShift(state: SimState, c: number): void {
    const { flags } = state;
    const { clusters } = this;
    const { motion } = this.group;
    const s = this.shiftN++;
    if (s >= this.shStart.data.length) {
      for (const column of this.shiftColumns) column.reserve(Math.max(256, 2 * s));
    }
    const start = clusters.cStart.data[c];
    const end = clusters.cEnd.data[c];
    this.shStart.data[s] = start;
    this.shEnd.data[s] = end;
    this.shUx.data[s] = motion.ux;
    this.shUy.data[s] = motion.uy;
    this.shCx.data[s] = motion.cx;
    this.shCy.data[s] = motion.cy;
    this.shOm.data[s] = motion.omega;
    this.shMx.data[s] = clusters.cMx.data[c] / clusters.cM.data[c];
    this.shMy.data[s] = clusters.cMy.data[c] / clusters.cM.data[c];
    for (let at = start; at < end; at++) flags[clusters.visit[at]] |= FREE_FLAG;
  }

  /** Before integration: leaves the carried particles only their motion relative to the carrying frame. */
  shed(state: SimState, dt: number): void {
    const { posX, posY, velX, velY } = state;
    const { visit } = this.clusters;
    for (let s = 0; s < this.shiftN; s++) {
      const ux = this.shUx.data[s];
      const uy = this.shUy.data[s];
      const cx = this.shCx.data[s];
      const cy = this.shCy.data[s];
      const ownX = this.shMx.data[s];
      const ownY = this.shMy.data[s];
      // Half the chord of the turn, not its arc: so the pull towards the centre comes out as (omega × dt)² exactly.
      const halfChord = Math.min(Math.max(0.5 * this.shOm.data[s] * dt, -0.5), 0.5);
      const turn = 2 * Math.asin(halfChord);
      const cos = Math.cos(turn);
      const sin = Math.sin(turn);
      this.shCos.data[s] = cos;
      this.shSin.data[s] = sin;
      const a = Math.cos(2 * turn) - 2 * cos + 1;
      const b = Math.sin(2 * turn) - 2 * sin;
      const end = this.shEnd.data[s];
      for (let at = this.shStart.data[s]; at < end; at++) {
        const i = visit[at];
        const rx = posX[i] - cx;
        const ry = posY[i] - cy;
        const qx = rx + (velX[i] - ux) * dt;
        const qy = ry + (velY[i] - uy) * dt;
        const mx = posX[i] - ownX;
        const my = posY[i] - ownY;
        velX[i] = (cos * qx + sin * qy - rx + a * mx + b * my) / dt;
        velY[i] = (-sin * qx + cos * qy - ry - b * mx + a * my) / dt;
      }
    }
  }

  /** After all passes on positions: moves the carried particles with their frame. */
  carry(state: SimState, dt: number): void {
    const { posX, posY, flags } = state;
    const { visit } = this.clusters;
    for (let s = 0; s < this.shiftN; s++) {
      const cx = this.shCx.data[s];
      const cy = this.shCy.data[s];
      const toX = cx + this.shUx.data[s] * dt;
      const toY = cy + this.shUy.data[s] * dt;
      const cos = this.shCos.data[s];
      const sin = this.shSin.data[s];
      const end = this.shEnd.data[s];
      for (let at = this.shStart.data[s]; at < end; at++) {
        const i = visit[at];
        const rx = posX[i] - cx;
        const ry = posY[i] - cy;
        posX[i] = toX + cos * rx - sin * ry;
        posY[i] = toY + sin * rx + cos * ry;
        flags[i] |= PARTICLE_FLAGS.SUBSTEPPED;
      }
    }
    this.shiftN = 0;
  }
}
