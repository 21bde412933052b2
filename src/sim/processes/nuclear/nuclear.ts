// Fission: neutrons fly through nuclear matter, which takes them up, throws them back or splits and sets new ones free.
// A chain of hot neutrons heats what it splits and gathers the energy of fireballs.
import { MAX_NEUTRONS, PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import { SQRT3_HALF } from "../../state/lattice";
import { MATERIALS } from "../../state/materials/materials";
import { NEUTRON_SPEED } from "../../state/materials/neutronFacts";
import type { SimState } from "../../state/SimState";
import { TEMP_CAP } from "../fire/cooling";
import type { ReactionStats } from "../fire/reactions";
import { warmToward } from "../fire/warming";
import type { Fireballs } from "./fireballs";
import { FissileGrid } from "./fissileGrid";
import { BURST_LIMIT, FissionPools } from "./fissionPools";

const { ALIVE, FISSIONING, SPENT } = PARTICLE_FLAGS;

/** What a slot of the neutron ring holds. */
export const NEUTRON_KIND = {
  NONE: 0,
  /** Born of a fission outside a chain. */
  COLD: 1,
  /** Born of a spontaneous fission. */
  BACKGROUND: 2,
  /** Starts or carries a chain. */
  HOT: 3,
} as const;

type NeutronKind = (typeof NEUTRON_KIND)[keyof typeof NEUTRON_KIND];

const { NONE, COLD, BACKGROUND, HOT } = NEUTRON_KIND;

/** Substeps between two looks at the nuclear matter. */
const REBUILD_SUBSTEPS = 6;
/** A chain is over after so many substeps without a fission. */
const CHAIN_SUBSTEPS = 64;
/** Neutrons fly so many times the size of the matter, and less once they have left it for good. */
const RANGE_SPANS = 3;
const LEAVING_RANGE = 0.6;
/** The rate of fissions is smoothed over this time, s; the pools burst once it has fallen this far from its peak. */
const RATE_TIME = 5e-6;
const FALLEN_RATE = 0.6;
/** A crushed initiator fires hot neutrons for this long, s. */
const BURST_WINDOW = 2e-4;
/** Most spontaneous neutrons a substep, and in flight. */
const MOST_EMITTED = 24;
const MOST_EMITTED_IN_BURST = 512;
const MOST_BACKGROUND = 24;
const MOST_HOT = 512;
const EMISSION_TRIES = 4;
const MOST_INJECTED = 512;
/** A neutron looks for matter after each stretch of this length, in lattice spacings, so often a substep. */
const STRETCH = 0.5;
const MOST_STRETCHES = 24;
/** New neutrons of a fission outside a chain, and how many times the material's yield a chain's fission gives. */
const CRACKLE_YIELD = 0.6;
const HOT_YIELD = 1.5;
/** A full burst heats what it splits this far beyond vapour, K. */
const BURST_HEAT = 800;
/** Share of the fission energy that shows in a fireball, for matter as deep as this, m. */
const BLAST_SHARE = 7e-7;
const BLAST_DEPTH = 0.002;

/** What has fissioned since the run start; energies in J. */
export interface NuclearStats {
  fissions: number;
  /** Fission energy of the chain's matter. */
  nominal: number;
  /** Handed to fireballs. */
  blast: number;
  /** Heat of fissioned particles. */
  coupled: number;
  /** Fissions of this substep. */
  burst: number;
}

export function newNuclearStats(): NuclearStats {
  return { fissions: 0, nominal: 0, blast: 0, coupled: 0, burst: 0 };
}

export class Nuclear {
  readonly grid = new FissileGrid();
  /** How far a neutron flies, m; 0 until the first nuclear matter is seen. */
  range = 0;
  /** Neutrons of a chain are in flight through nuclear matter. */
  hotFlying = false;

  private readonly pools = new FissionPools();
  private sinceRebuild = Number.POSITIVE_INFINITY;
  private sinceFission = Number.POSITIVE_INFINITY;
  /** How long an initiator has fired in this run, s. */
  private initiatorTime = 0;
  /** Fissions of the chain in the last substep, and their smoothed rate with its peak, 1/s. */
  private lastHot = 0;
  private hotRate = 0;
  private hotPeak = 0;
  /** A fireball came of this chain. */
  private bornThisChain = false;

  get chainRunning(): boolean {
    return this.sinceFission < CHAIN_SUBSTEPS;
  }

  reset(): void {
    this.grid.reset();
    this.pools.clear();
    this.range = 0;
    this.hotFlying = false;
    this.sinceRebuild = Number.POSITIVE_INFINITY;
    this.sinceFission = Number.POSITIVE_INFINITY;
    this.initiatorTime = 0;
    this.lastHot = 0;
    this.hotRate = 0;
    this.hotPeak = 0;
    this.bornThisChain = false;
  }

  step(
    state: SimState,
    dt: number,
    substep: number,
    stats: NuclearStats,
    reactions: ReactionStats,
    fireballs: Fireballs,
  ): void {
    const { grid } = this;
    stats.burst = 0;
    this.sinceFission++;
    this.followChain(dt, stats, fireballs);
    if (state.fissileCount > 0 && (state.neutronAlive > 0 || state.spontRate > 0)) {
      this.sinceRebuild++;
      if (this.sinceRebuild >= REBUILD_SUBSTEPS) {
        this.sinceRebuild = 0;
        grid.rebuild(state);
        if (!grid.empty && !(this.range > 0)) this.range = RANGE_SPANS * grid.span;
      }
      if (!grid.empty) this.emitBackground(state, dt, substep);
      if (state.neutronAlive > 0) this.march(state, dt, substep, stats, reactions);
    }
    // Neutrons that have outlived the matter fly off, and need no short steps.
    this.hotFlying = state.neutronHot > 0 && !grid.empty;
  }

  /** Lets up to 512 neutrons of a chain fly from a point to all sides; returns how many. */
  inject(state: SimState, x: number, y: number, count: number): number {
    if (!(this.range > 0) || !(count > 0) || !Number.isFinite(x) || !Number.isFinite(y)) return 0;
    const n = Math.min(Math.floor(count), MOST_INJECTED);
    for (let k = 0; k < n; k++) this.spawn(state, x, y, ((k + 0.5) / n) * 2 * Math.PI, HOT);
    if (n > 0) this.hotFlying = true;
    return n;
  }

  /** Lets the pools burst out when the chain has passed its peak, and when it is over. */
  private followChain(dt: number, stats: NuclearStats, fireballs: Fireballs): void {
    const { pools, chainRunning } = this;
    if (dt > 0) {
      this.hotRate += (this.lastHot / dt - this.hotRate) * (1 - Math.exp(-dt / RATE_TIME));
      this.hotPeak = Math.max(this.hotPeak, this.hotRate);
    }
    this.lastHot = 0;
    if (!pools.empty) {
      pools.fade(dt);
      if (!chainRunning) {
        stats.blast += pools.release(fireballs, this.bornThisChain);
        pools.clear();
      } else if (pools.fissions >= BURST_LIMIT && this.hotRate < FALLEN_RATE * this.hotPeak) {
        stats.blast += pools.release(fireballs, this.bornThisChain);
        this.bornThisChain = true;
        this.hotPeak = this.hotRate;
      }
    }
    if (chainRunning) return;
    this.bornThisChain = false;
    this.hotPeak = 0;
  }

  /** Sets free the neutrons that matter gives off by itself. */
  private emitBackground(state: SimState, dt: number, substep: number): void {
    const { grid } = this;
    if (!(grid.liveRate > 0 && grid.livePeak > 0)) return;
    const bursting = grid.initiatorFiring && this.initiatorTime < BURST_WINDOW;
    if (grid.initiatorFiring) this.initiatorTime += dt;
    state.spontDebt += grid.liveRate * dt;
    if (state.spontDebt < 1) return;
    const count = Math.min(Math.floor(state.spontDebt), bursting ? MOST_EMITTED_IN_BURST : MOST_EMITTED);
    state.spontDebt -= count;
    let draw = 0;
    for (let k = 0; k < count; k++) {
      if (state.neutronBackground >= MOST_BACKGROUND && state.neutronHot >= MOST_HOT) return;
      for (let tries = 0; tries < EMISSION_TRIES; tries++) {
        const slot = mixHash3(substep, draw, 24301) % state.fissileCount;
        draw++;
        if (this.emit(state, slot, substep + draw, bursting)) break;
      }
    }
  }

  /** Lets a neutron leave one particle, if the draw falls on it; false when another has to be tried. */
  private emit(state: SimState, slot: number, key: number, bursting: boolean): boolean {
    const { fissile, flags, seed, posX, posY, matId, matCrushSpeed, matFissionSigma } = state;
    const { grid } = this;
    const i = fissile[slot];
    if ((flags[i] & ALIVE) === 0 || grid.armed[slot] === 0) return false;
    if (hash01(i, seed[i], key) > grid.emissionRate(state, slot) / grid.livePeak) return false;
    const material = matId[i];
    const initiator = matCrushSpeed[material] > 0;
    const hot = initiator ? bursting : matFissionSigma[material] > 0 && grid.selfStarting(state, slot);
    // Too many in flight: this one is lost.
    if (hot ? state.neutronHot >= MOST_HOT : state.neutronBackground >= MOST_BACKGROUND) return true;
    this.spawn(state, posX[i], posY[i], hash01(i, seed[i], key + 1911) * 2 * Math.PI, hot ? HOT : BACKGROUND);
    return true;
  }

  /** Moves every neutron, and splits what they hit. */
  private march(state: SimState, dt: number, substep: number, stats: NuclearStats, reactions: ReactionStats): void {
    const { nKind, nX, nY, nLife, fissile, posX, posY } = state;
    const { grid } = this;
    const reach = NEUTRON_SPEED * dt;
    let hits = 0;
    let hotHits = 0;
    let sumX = 0;
    let sumY = 0;
    for (let n = 0; n < MAX_NEUTRONS; n++) {
      const kind = nKind[n];
      if (kind === NONE) continue;
      const way = Math.min(reach, nLife[n]);
      if (!grid.inside(nX[n], nY[n])) {
        this.drift(state, n, way);
        continue;
      }
      const slot = this.fly(state, n, way, substep);
      if (slot < 0) continue;
      const i = fissile[slot];
      const hot = kind === HOT || grid.selfStarting(state, slot);
      if (hot) {
        this.splitHot(state, i, substep, stats, reactions);
        hotHits++;
      } else this.splitCold(state, i, substep, stats);
      hits++;
      sumX += posX[i];
      sumY += posY[i];
    }
    if (hits === 0) return;
    stats.burst = hits;
    this.lastHot += hotHits;
    if (hotHits > 0) this.sinceFission = 0;
    state.pushEvent(SIM_EVENT.SPARK, sumX / hits, sumY / hits, hits);
  }

  /** Moves a neutron outside the matter; one that flies away from it won't go on for long. */
  private drift(state: SimState, n: number, way: number): void {
    const { nX, nY, nVX, nVY, nLife } = state;
    nX[n] += nVX[n] * way;
    nY[n] += nVY[n] * way;
    nLife[n] -= way;
    const approach = (this.grid.midX - nX[n]) * nVX[n] + (this.grid.midY - nY[n]) * nVY[n];
    if (approach <= 0) nLife[n] = Math.min(nLife[n], LEAVING_RANGE * this.range);
    if (!(nLife[n] > 0)) this.kill(state, n);
  }

  /** Moves a neutron through the matter; returns the place in the fissile list of the particle it splits, else −1. */
  private fly(state: SimState, n: number, way: number, substep: number): number {
    const { h, nX, nY, nVX, nVY, nLife, fissile, flags, matId } = state;
    const { matAbsorbSigma, matFissionSigma, matReflectSigma } = state;
    const { grid } = this;
    let x = nX[n];
    let y = nY[n];
    let vx = nVX[n];
    let vy = nVY[n];
    let life = nLife[n];
    let left = way;
    for (let stretch = 1; stretch <= MOST_STRETCHES && left > 0; stretch++) {
      const length = Math.min(left, STRETCH * h);
      x += vx * length;
      y += vy * length;
      left -= length;
      life -= length;
      if (!(life > 0)) {
        this.kill(state, n);
        return -1;
      }
      const slot = grid.at(x, y);
      if (slot < 0) {
        if (!grid.inside(x, y)) break;
        continue;
      }
      const i = fissile[slot];
      if ((flags[i] & ALIVE) === 0) continue;
      const material = matId[i];
      const key = (n << 8) ^ stretch;
      const depth = length * grid.density[slot];
      if (chance(matAbsorbSigma[material] * depth, i, key, substep)) {
        this.kill(state, n);
        return -1;
      }
      if (chance(matFissionSigma[material] * depth, i, key ^ 31, substep)) {
        this.kill(state, n);
        return slot;
      }
      if (chance(matReflectSigma[material] * depth, i, key ^ 46, substep)) {
        const angle = Math.atan2(-vy, -vx) + (hash01(i, key ^ 61, substep) - 0.5) * Math.PI;
        vx = Math.cos(angle);
        vy = Math.sin(angle);
      }
    }
    nX[n] = x;
    nY[n] = y;
    nVX[n] = vx;
    nVY[n] = vy;
    nLife[n] = life;
    return -1;
  }

  /** A fission outside a chain: it only crackles. */
  private splitCold(state: SimState, i: number, substep: number, stats: NuclearStats): void {
    if ((state.flags[i] & SPENT) !== 0) return;
    stats.fissions++;
    this.release(state, i, substep, Math.min(state.matNu[state.matId[i]], CRACKLE_YIELD), COLD);
  }

  /** A fission of a chain: the particle is used up, turns to vapour and sets the next neutrons free. */
  private splitHot(state: SimState, i: number, substep: number, stats: NuclearStats, reactions: ReactionStats): void {
    const { h, flags, matId, mass, posX, posY, chunkOf, matTb, matLatentK, matFissionEnergy, matNu } = state;
    if ((flags[i] & SPENT) !== 0) return;
    const material = matId[i];
    const burst = Math.min(1, (this.pools.fissions / BURST_LIMIT) ** 2);
    const target = Math.min(matTb[material] + matLatentK[material] + BURST_HEAT * burst, TEMP_CAP);
    stats.coupled += warmToward(state, i, target, 1, reactions);
    stats.nominal += matFissionEnergy[material] * mass[i];
    const volume = SQRT3_HALF * h * h * BLAST_DEPTH;
    const joules = matFissionEnergy[material] * MATERIALS[material].density * volume * BLAST_SHARE;
    if (joules > 0) this.pools.add(posX[i], posY[i], joules, h);
    flags[i] |= FISSIONING | SPENT;
    state.chunkThermal[chunkOf[i]] = 1;
    state.disturb(i);
    stats.fissions++;
    this.release(state, i, substep, HOT_YIELD * matNu[material], HOT);
  }

  /** Sets the neutrons of a fission free: `mean` of them on average. */
  private release(state: SimState, i: number, substep: number, mean: number, kind: NeutronKind): void {
    const { posX, posY, seed } = state;
    const whole = Math.floor(mean);
    const count = chance(mean - whole, i, seed[i], substep ^ 19229) ? whole + 1 : whole;
    for (let k = 0; k < count; k++) {
      this.spawn(state, posX[i], posY[i], hash01(i, (seed[i] << 4) ^ k, substep ^ 2469) * 2 * Math.PI, kind);
    }
  }

  /** Writes a neutron into the ring, over the oldest one when it is full. */
  private spawn(state: SimState, x: number, y: number, angle: number, kind: NeutronKind): void {
    const n = state.neutronHead;
    state.neutronHead = (n + 1) % MAX_NEUTRONS;
    this.kill(state, n);
    state.nX[n] = x;
    state.nY[n] = y;
    state.nVX[n] = Math.cos(angle);
    state.nVY[n] = Math.sin(angle);
    state.nLife[n] = this.range;
    state.nKind[n] = kind;
    countNeutron(state, kind, 1);
  }

  private kill(state: SimState, n: number): void {
    if (state.nKind[n] === NONE) return;
    countNeutron(state, state.nKind[n], -1);
    state.nKind[n] = NONE;
    state.nLife[n] = 0;
  }
}

function countNeutron(state: SimState, kind: number, by: number): void {
  state.neutronAlive += by;
  if (kind === BACKGROUND) state.neutronBackground += by;
  if (kind === HOT) state.neutronHot += by;
}

/** True with the given probability; the same keys always draw the same. */
function chance(probability: number, a: number, b: number, c: number): boolean {
  return probability > 0 && hash01(a, b, c) < probability;
}

/** A repeatable draw in [0, 1). */
function hash01(a: number, b: number, c: number): number {
  return mixHash3(a, b, c) / 2 ** 32;
}

/** An unsigned 32-bit hash of three integers. */
function mixHash3(a: number, b: number, c: number): number {
  let r = a ^ Math.imul(b | 1, 2246822507) ^ Math.imul(c + 2654435769, 3266489909);
  r = Math.imul(r ^ (r >>> 15), r | 1);
  r ^= r + Math.imul(r ^ (r >>> 7), r | 61);
  return (r ^ (r >>> 14)) >>> 0;
}
