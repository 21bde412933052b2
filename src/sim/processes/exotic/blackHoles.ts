// Black holes: they pull all matter, swallow what comes near, and circle each other until they are one.
import { SIM_DEFAULTS } from "../../../scene/geometry";
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { centroid } from "../electric/electricDevices";
import { kick } from "../kicks";
import type { RemoveParticle, Shield } from "../types";
import { hash2Unit } from "./exoticHash";
import { BOIL_SHARE, BOILING_POINT, raiseTemp, SPECIFIC_HEAT } from "./exoticMaterials";
import { coveredArea, liveMembers } from "./matterGroups";
import { RecordSample } from "./recordSample";

const { PINNED, LIQUID, GRANULAR, ALIVE } = PARTICLE_FLAGS;

/** Strength of a hole of the reference radius, m²/s², and that radius, m. */
const HOLE_K = 6000;
const HOLE_REF_RADIUS = 0.02;
/** Unit of a hole's scaled time, s. */
const TIME_UNIT = 0.006;
/** Scaled time that two holes circle each other at most, and what sets the 14 turns that they take. */
const INSPIRAL = 5.5;
const WINDING = (2 * Math.PI * 14) / INSPIRAL ** (5 / 8);
const MOST_WINDING = 45;
/** Holes merge when they are this close, in sums of their radii. */
const MERGE_DISTANCE = 1.1;
const MERGED_RADIUS = 1.05;
/** A front grows at this share of its pace once its hole has been one of two. */
const PAIRED_PACE = 0.3;
const MOST_FRONT = 1e4;
/** Heat and loosened pins reach this far, in radii of the front. */
const INFLUENCE = 1.35;
/** What comes closer is swallowed for sure, in radii of the hole. */
const SURE_CATCH = 1.2;
/** Time constants of being swallowed, for loose matter and for bonded solids, and of heating, s. */
const LOOSE_TIME = 3e-4;
const BONDED_TIME = 0.0025;
const HEATING_TIME = 6e-4;
/** Temperature above the surroundings at a front, K. */
const FRONT_HEAT = 2600;
const SWIRL = 0.25;
/** Matter thrown out by a merger may be this much faster than the speed cap. */
const THROWN_OUT = 1.5;
/** Share of the lattice spacing that the strongest pull may move matter in one step, on its own. */
const PULL_STEP = 0.05;
/** Holes that may be open at once: each pulls every particle of the scene. */
const MOST_HOLES = 32;
const STREAM_SIZE = 14000;
const STREAM_WIDTH = 5;

interface BlackHole {
  x: number;
  y: number;
  /** m */
  readonly r: number;
  /** Its pull at distance s is K / s, m/s². */
  readonly K: number;
  /** Simulated time, s. */
  readonly born: number;
  /** Speed cap of what it pulls, m/s. */
  readonly vmax: number;
  /** Speed and acceleration of the front within which it swallows, m/s and m/s², and the front's radius, m. */
  readonly fv: number;
  readonly fa: number;
  front: number;
  /** Age in scaled time, and the front's own clock, s. */
  jAge: number;
  fSim: number;
  /** It is, or was, one of two that circle each other. */
  paired: boolean;
  /** It comes from two others. */
  readonly merged: boolean;
}

/** Two holes that circle each other. */
interface HolePair {
  readonly a: BlackHole;
  readonly b: BlackHole;
  /** Their common centre. */
  readonly cx: number;
  readonly cy: number;
  /** Their distance at first and now, m. */
  readonly d0: number;
  d: number;
  /** Direction from a to b, rad. */
  phi: number;
  /** Scaled time that they have been a pair. */
  ts: number;
}

/** Two holes have become one. */
export interface MergeNote {
  readonly x: number;
  readonly y: number;
  readonly r: number;
}

export class BlackHoles {
  /** The first one sets the speed cap, and the order decides which one swallows first. */
  readonly holes: BlackHole[] = [];
  readonly pairs: HolePair[] = [];
  readonly merged: MergeNote[] = [];
  /** Kinetic energy given to matter since the run start, J. */
  work = 0;
  /** Longest next time step, s. */
  dtCap = Number.POSITIVE_INFINITY;
  /** Swallowed particles since the last frame: position, index of the hole, temperature, material. */
  readonly stream = new RecordSample(STREAM_SIZE, STREAM_WIDTH);
  shield: Shield | null = null;
  /** K */
  ambient: number = SIM_DEFAULTS.ambientTemp;

  /** Substeps with holes, and the time since the last pass, s. */
  private turn = 0;
  private pullDt = 0;
  /** Chances that this pass swallows a particle within a front, and how far it warms one. */
  private looseChance = 0;
  private bondedChance = 0;
  private warming = 0;
  /** The pull on the particle in hand, m/s², and how deep it lies in the holes' influence, 0 to 1. */
  private ax = 0;
  private ay = 0;
  private level = 0;
  /** Kinetic energy given in this pass, J, and the strongest pull in it, squared. */
  private given = 0;
  private strongest2 = 0;

  reset(): void {
    this.holes.length = 0;
    this.pairs.length = 0;
    this.merged.length = 0;
    this.work = 0;
    this.dtCap = Number.POSITIVE_INFINITY;
    this.turn = 0;
    this.pullDt = 0;
    this.stream.clear();
  }

  /** Opens a hole as large as each device in its place, as long as there is room for more. */
  spawn(state: SimState, devices: readonly number[], now: number): void {
    if (devices.length === 0) return;
    const { h } = state;
    for (const device of devices) {
      if (this.holes.length >= MOST_HOLES) break;
      const live = liveMembers(state, device);
      if (live === 0) continue;
      const { x, y } = centroid(state, device);
      const r = Math.max(2.5 * h, 0.55 * Math.sqrt(coveredArea(live, h) / Math.PI));
      const vmax = Math.min(350, Math.max(60, 14000 * h));
      this.holes.push(newHole({ x, y, r, born: now, vmax, jAge: 0, fSim: 0, merged: false }));
      state.pushEvent(SIM_EVENT.HOLE, x, y, r);
    }
    this.pairUp();
  }

  /** Removes the holes inside a circle; a partner that is left stays alone for now. */
  eraseInside(x: number, y: number, r: number): void {
    const { holes, pairs } = this;
    const inside = (hole: BlackHole) => distance(hole.x - x, hole.y - y) < r;
    if (!holes.some(inside)) return;
    keep(pairs, ({ a, b }) => !inside(a) && !inside(b));
    keep(holes, (hole) => !inside(hole));
    this.stream.clear();
  }

  /** One substep: the holes age and circle; every second time they pull. */
  pull(state: SimState, dt: number, now: number, remove: RemoveParticle): void {
    this.dtCap = Number.POSITIVE_INFINITY;
    if (this.holes.length === 0) return;
    for (const hole of this.holes) {
      hole.jAge += dt / TIME_UNIT;
      hole.fSim += dt * (hole.paired ? PAIRED_PACE : 1);
    }
    if (this.pairs.length > 0) this.orbit(state, dt / TIME_UNIT, now);
    this.pullDt += dt;
    this.turn++;
    if (this.turn % 2 !== 0) return;
    this.holePass(state, this.pullDt, dt, remove);
    this.pullDt = 0;
  }

  /** Pairs the holes that are alone, the closest two first. */
  private pairUp(): void {
    const { pairs } = this;
    const alone = this.holes.filter((hole) => !pairs.some(({ a, b }) => a === hole || b === hole));
    while (alone.length >= 2) {
      let first = 0;
      let second = 1;
      let closest = Number.POSITIVE_INFINITY;
      for (let i = 0; i < alone.length; i++) {
        for (let j = i + 1; j < alone.length; j++) {
          const away = distance(alone[j].x - alone[i].x, alone[j].y - alone[i].y);
          if (away >= closest) continue;
          closest = away;
          first = i;
          second = j;
        }
      }
      const [b] = alone.splice(second, 1);
      const [a] = alone.splice(first, 1);
      pairs.push(newPair(a, b));
    }
  }

  /** Turns the pairs by `t` of scaled time and merges those that have come together. */
  private orbit(state: SimState, t: number, now: number): void {
    const { pairs } = this;
    for (let k = pairs.length - 1; k >= 0; k--) {
      const pair = pairs[k];
      const { a, b, cx, cy } = pair;
      a.paired = true;
      b.paired = true;
      pair.ts += t;
      const left = Math.max(0, INSPIRAL - pair.ts);
      pair.phi += Math.min(MOST_WINDING, (5 / 8) * WINDING * Math.max(left, 1e-4) ** (-3 / 8)) * t;
      pair.d = pair.d0 * (left / INSPIRAL) ** (1 / 4);
      if (left <= 0 || pair.d <= MERGE_DISTANCE * (a.r + b.r)) {
        pairs.splice(k, 1);
        this.merge(state, pair, now);
        continue;
      }
      const ux = Math.cos(pair.phi) * pair.d;
      const uy = Math.sin(pair.phi) * pair.d;
      const share = b.K / (a.K + b.K);
      a.x = cx - ux * share;
      a.y = cy - uy * share;
      b.x = cx + ux * (1 - share);
      b.y = cy + uy * (1 - share);
    }
  }

  private merge(state: SimState, { a, b, cx: x, cy: y }: HolePair, now: number): void {
    const r = MERGED_RADIUS * Math.sqrt(a.r * a.r + b.r * b.r);
    const { vmax } = b.r > a.r ? b : a;
    const jAge = Math.max(a.jAge, b.jAge);
    const fSim = Math.max(a.fSim, b.fSim);
    keep(this.holes, (hole) => hole !== a && hole !== b);
    this.holes.unshift(newHole({ x, y, r, born: now, vmax, jAge, fSim, merged: true }));
    this.merged.push({ x, y, r });
    state.pushEvent(SIM_EVENT.HOLE, x, y, r);
    this.pairUp();
  }

  /** Pulls, heats and swallows for `time` seconds; the step in hand is `dt` long. */
  private holePass(state: SimState, time: number, dt: number, remove: RemoveParticle): void {
    const { numChunks, chunkStart, flags } = state;
    this.looseChance = 1 - Math.exp(-time / LOOSE_TIME);
    this.bondedChance = 1 - Math.exp(-time / BONDED_TIME);
    this.warming = Math.min(1, time / HEATING_TIME);
    this.given = 0;
    this.strongest2 = 0;
    this.growFronts(state);
    let largestChange2 = 0;
    for (let c = 0; c < numChunks; c++) {
      if (chunkStart[c] === chunkStart[c + 1]) continue;
      const near = this.isNear(state, c);
      for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
        if ((flags[i] & ALIVE) === 0) continue;
        const hole = this.feel(state, i, near);
        if (hole >= 0) {
          this.noteSwallowed(state, i, hole);
          remove(i);
          state.disturb(i);
          continue;
        }
        if (!this.isMovable(state, i)) continue;
        const change2 = this.move(state, i, time, dt);
        if (change2 > largestChange2) largestChange2 = change2;
      }
    }
    state.chunkBoxDrift += Math.sqrt(largestChange2) * dt;
    if (this.given > 0) this.work += this.given;
    if (this.strongest2 > 0) this.dtCap = Math.sqrt((PULL_STEP * state.h) / Math.sqrt(this.strongest2));
  }

  /** Each front grows, and tears the force fields that it reaches. */
  private growFronts(state: SimState): void {
    const { shield } = this;
    for (const hole of this.holes) {
      const { r, jAge, fSim, fv, fa } = hole;
      const spread = 6 * r * (1 - Math.exp(-jAge / 0.25)) + fv * fSim + 0.5 * fa * fSim * fSim;
      hole.front = Math.min(MOST_FRONT, 3 * r + spread);
      if (shield?.on) shield.tear(state, hole.x, hole.y, hole.front);
    }
  }

  /** The influence of some hole reaches into the chunk. */
  private isNear({ chunkMinX, chunkMinY, chunkMaxX, chunkMaxY }: SimState, chunk: number): boolean {
    for (const { x, y, front } of this.holes) {
      const dx = Math.max(chunkMinX[chunk] - x, 0, x - chunkMaxX[chunk]);
      const dy = Math.max(chunkMinY[chunk] - y, 0, y - chunkMaxY[chunk]);
      if (distance(dx, dy) < INFLUENCE * front) return true;
    }
    return false;
  }

  /** Adds up what the holes do to a particle; returns the one that swallows it, −1 for none. */
  private feel(state: SimState, i: number, near: boolean): number {
    const { holes, shield } = this;
    const x = state.posX[i];
    const y = state.posY[i];
    this.ax = 0;
    this.ay = 0;
    this.level = 0;
    for (let k = 0; k < holes.length; k++) {
      const { x: holeX, y: holeY, r, K, front } = holes[k];
      if (shield?.on && shield.blocks(x, y, holeX, holeY)) continue;
      const dx = holeX - x;
      const dy = holeY - y;
      const s = Math.sqrt(dx * dx + dy * dy) + 1e-9;
      if (near && s < front) {
        if (s < SURE_CATCH * r || hash2Unit(i, this.turn) < this.catchChance(state, i)) return k;
        this.level = 1;
      } else if (near && s < INFLUENCE * front) {
        this.level = Math.max(this.level, 1 - (s - front) / ((INFLUENCE - 1) * front));
      }
      const pull = K / (s * s);
      const swirl = s < 2 * front ? SWIRL * (1 - s / (2 * front)) : 0;
      this.ax += pull * (dx - swirl * dy);
      this.ay += pull * (dy + swirl * dx);
    }
    return -1;
  }

  private catchChance(state: SimState, i: number): number {
    const loose = state.bondCount[i] < 6 || (state.flags[i] & (LIQUID | GRANULAR)) !== 0;
    return loose ? this.looseChance : this.bondedChance;
  }

  private noteSwallowed({ posX, posY, temp, matId }: SimState, i: number, hole: number): void {
    const at = this.stream.place(i);
    if (at < 0) return;
    const { data } = this.stream;
    data[at] = posX[i];
    data[at + 1] = posY[i];
    data[at + 2] = hole;
    data[at + 3] = temp[i];
    data[at + 4] = matId[i];
  }

  /** Pinned matter stays until the influence of a hole tears it loose. */
  private isMovable(state: SimState, i: number): boolean {
    const { flags, mass, invMass } = state;
    if ((flags[i] & PINNED) === 0) return invMass[i] !== 0;
    if (!(this.level > 0 && mass[i] > 0)) return false;
    flags[i] &= ~PINNED;
    invMass[i] = 1 / mass[i];
    state.topology++;
    return true;
  }

  /** Speeds a particle up, to the speed cap at most, and heats it; returns the squared change of its velocity. */
  private move(state: SimState, i: number, time: number, dt: number): number {
    const { velX, velY } = state;
    const { ax, ay } = this;
    const vx = velX[i] + ax * time;
    const vy = velY[i] + ay * time;
    const speed2 = vx * vx + vy * vy;
    const { vmax, merged } = this.holes[0];
    const cap = merged && vx * ax + vy * ay < 0 ? THROWN_OUT * vmax : vmax;
    const excess = speed2 - cap * cap;
    const kept = excess > 0 ? cap / Math.sqrt(speed2) : 1;
    this.heat(state, i, excess > 0 ? excess / 2 : 0);
    const dvx = kept * vx - velX[i];
    const dvy = kept * vy - velY[i];
    this.given += kick(state, i, dvx, dvy, dt);
    this.strongest2 = Math.max(this.strongest2, ax * ax + ay * ay);
    return dvx * dvx + dvy * dvy;
  }

  /** Warms what lies in a hole's influence, and turns into heat what the speed cap took, J/kg. */
  private heat(state: SimState, i: number, lost: number): void {
    const { temp, matId, matEnergy } = state;
    const { level, ambient, warming } = this;
    const material = matId[i];
    const top = BOIL_SHARE * BOILING_POINT[material];
    // Explosives near a hole are swallowed, not set off.
    if (level > 0 && !(matEnergy[material] > 0)) {
      const target = Math.min(top, ambient + FRONT_HEAT * level * level);
      if (target > temp[i]) raiseTemp(state, i, temp[i] + warming * (target - temp[i]));
    }
    const specificHeat = SPECIFIC_HEAT[material];
    if (lost > 0 && specificHeat > 0) raiseTemp(state, i, Math.min(top, temp[i] + lost / specificHeat));
  }
}

function newHole(of: Pick<BlackHole, "x" | "y" | "r" | "born" | "vmax" | "jAge" | "fSim" | "merged">): BlackHole {
  const size = of.r / HOLE_REF_RADIUS;
  const pace = Math.sqrt(Math.max(size, 0.25));
  return { ...of, K: HOLE_K * size ** 1.5, fv: 70 * pace, fa: 3500 * pace, front: 3 * of.r, paired: false };
}

function newPair(a: BlackHole, b: BlackHole): HolePair {
  const weight = a.K + b.K;
  const d = Math.max(distance(b.x - a.x, b.y - a.y), 1e-4);
  return {
    a,
    b,
    cx: (a.x * a.K + b.x * b.K) / weight,
    cy: (a.y * a.K + b.y * b.K) / weight,
    d0: d,
    d,
    phi: Math.atan2(b.y - a.y, b.x - a.x),
    ts: 0,
  };
}

function distance(dx: number, dy: number): number {
  return Math.sqrt(dx * dx + dy * dy);
}

/** Removes from a list what doesn't meet a condition. */
function keep<T>(list: T[], condition: (item: T) => boolean): void {
  const kept = list.filter(condition);
  list.length = 0;
  list.push(...kept);
}
