// The bursts of annihilated matter, fusion cores and merged black holes: each spreads once over all matter in reach.
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { kick } from "../kicks";
import type { MatterHooks } from "../types";
import { BURST_KIND } from "./exoticKinds";
import { BOILING_POINT, MELTING_POINT, raiseTemp } from "./exoticMaterials";
import { coveredArea } from "./matterGroups";
import { KIND_OF, MATTER_KIND } from "./unstableMaterials";
import type { UnstableRun } from "./unstableRun";

const { ALIVE, PINNED, SPENT } = PARTICLE_FLAGS;

/** What tells one sort of burst from another; all reaches in blast radii. */
interface BurstStyle {
  readonly record: number;
  /** Reach within which nothing is left. */
  readonly vaporise: number;
  /** Reach of the full heat and of any heat, and the share of it that is left at the edge. */
  readonly fullHeat: number;
  readonly heatZone: number;
  readonly edgeShare: number;
  /** Factor on all pushes, their loss up to the blast radius, and their factor outside it. */
  readonly push: number;
  readonly innerFalloff: number;
  readonly outerPush: number;
  /** Most heat outside the full heat, in melting points. */
  readonly meltCap: number;
  /** Hot neutrons that it sets free. */
  readonly neutrons: number;
  /** Least time that its shock takes on the screen, s. */
  readonly showTime: number;
  /** It breaks all bonds within the full heat. */
  readonly shatters: boolean;
}

export const BURST_STYLE = {
  ANNIHILATION: {
    record: BURST_KIND.BURST,
    vaporise: 0.22,
    fullHeat: 0.5,
    heatZone: 2.2,
    edgeShare: 0.3,
    push: 1,
    innerFalloff: 0.6,
    outerPush: 0.4,
    meltCap: 0.95,
    neutrons: 24,
    showTime: 2.5,
    shatters: false,
  },
  FUSION: {
    record: BURST_KIND.FUSION,
    vaporise: 0.3,
    fullHeat: 1,
    heatZone: 4.5,
    edgeShare: 0.6,
    push: 1.2,
    innerFalloff: 0.3,
    outerPush: 0.7,
    meltCap: 1.1,
    neutrons: 300,
    showTime: 2.5,
    shatters: false,
  },
  MERGER: {
    record: BURST_KIND.MERGE,
    vaporise: 0.35,
    fullHeat: 0.75,
    heatZone: 4,
    edgeShare: 0.75,
    push: 0.15,
    innerFalloff: 0.6,
    outerPush: 0.4,
    meltCap: 0.95,
    neutrons: 0,
    showTime: 1,
    shatters: true,
  },
} as const satisfies Record<string, BurstStyle>;

const MOST_BURSTS = 6;
/** m/s */
const SHOCK_SPEED = 6000;
const PUSH_SPEED = 2800;
/** A shock ends where it pushes no faster than this, m/s, or this far out, m. */
const LEAST_PUSH = 25;
const MOST_SHOCK = 8;
/** A burst waits so long for others to join it, s; these lie within so many of its blast radii. */
const CHARGING_TIME = 4e-6;
const JOIN_REACH = 1.5;
const LEAST_SPEED_CAP = 6e-5;
const BOIL_SHARE = 0.92;
/** Shielded particles that report a blow to their force field in each step, and its energy, J. */
const SHIELD_HITS = 64;
const SHIELD_HIT = 60;
/** Equivalent radius of the matter behind a burst of full size on the screen, m. */
const FULL_SIZE = 0.012;

interface Burst {
  readonly id: number;
  readonly style: BurstStyle;
  x: number;
  y: number;
  /** Amount of matter behind it, m², and how strong that is. */
  area: number;
  blast: number;
  /** Blast radius, and how far its shock is and will come, m. */
  rBlast: number;
  shock: number;
  shockMax: number;
  /** Time since it went off, and time that it has waited before, s; −1 in the substep in which it opened. */
  age: number;
  quiet: number;
  charging: boolean;
  /** 1 for the particles that it has dealt with. */
  readonly hit: Uint8Array;
}

export class Bursts {
  /** Oldest first. */
  private readonly bursts: Burst[] = [];
  private nextId = 1;

  constructor(private readonly run: UnstableRun) {}

  get active(): boolean {
    return this.bursts.length > 0;
  }

  /**
   * Longest next time step, s. In the long steps of a scene at rest, a shock would be over before anybody sees it, and
   * would go off before the rest of its matter has joined in.
   */
  get dtCap(): number {
    return this.active ? CHARGING_TIME / 2 : Number.POSITIVE_INFINITY;
  }

  reset(): void {
    this.bursts.length = 0;
  }

  /** A new burst, or more matter for one that is about to go off near by. */
  open(
    state: SimState,
    x: number,
    y: number,
    area: number,
    blast: number,
    style: BurstStyle,
    hooks: MatterHooks,
  ): void {
    for (const burst of this.bursts) {
      if (!burst.charging || burst.style !== style || distance(x - burst.x, y - burst.y) > JOIN_REACH * burst.rBlast) {
        continue;
      }
      const share = area / (burst.area + area);
      burst.x += share * (x - burst.x);
      burst.y += share * (y - burst.y);
      burst.area += area;
      burst.blast = Math.max(burst.blast, blast);
      burst.quiet = 0;
      size(burst, state.h);
      return;
    }
    if (this.bursts.length === MOST_BURSTS) this.bursts.shift();
    const burst: Burst = {
      id: this.nextId++,
      style,
      x,
      y,
      area,
      blast,
      rBlast: 0,
      shock: 0,
      shockMax: 0,
      age: 0,
      quiet: -1,
      charging: true,
      hit: new Uint8Array(state.n),
    };
    size(burst, state.h);
    this.bursts.push(burst);
    this.run.born = true;
    if (style.neutrons > 0) hooks.neutrons(x, y, style.neutrons);
  }

  /** One substep of all bursts. */
  spread(state: SimState, dt: number, hooks: MatterHooks): void {
    const { run } = this;
    for (let k = this.bursts.length - 1; k >= 0; k--) {
      const burst = this.bursts[k];
      const before = burst.shock;
      if (burst.charging) {
        burst.quiet = burst.quiet < 0 ? 0 : burst.quiet + dt;
        burst.charging = burst.quiet < CHARGING_TIME;
        // Once, with all that has joined in.
        if (!burst.charging) state.pushEvent(SIM_EVENT.ANNIHILATE, burst.x, burst.y, burst.rBlast);
      }
      if (!burst.charging) {
        burst.age += dt;
        burst.shock = Math.min(burst.shockMax, SHOCK_SPEED * burst.age);
        if (burst.shock === burst.shockMax && before === burst.shockMax) {
          this.bursts.splice(k, 1);
          continue;
        }
      }
      const cap = Math.max(LEAST_SPEED_CAP, burst.shockMax / (SHOCK_SPEED * burst.style.showTime));
      run.speedCap = Math.min(run.speedCap, cap);
      if (burst.shock > before) this.strike(state, burst, hooks);
    }
  }

  /** Adds a record for each burst. */
  addRecords(records: number[], originX: number, originY: number): void {
    for (const { id, style, x, y, area, rBlast, shock, age } of this.bursts) {
      const amount = Math.min(1, Math.sqrt(area / Math.PI) / FULL_SIZE);
      records.push(style.record, x - originX, y - originY, shock, rBlast, age, amount, id);
    }
  }

  /** Deals, once, with every particle that the shock has reached. */
  private strike(state: SimState, burst: Burst, hooks: MatterHooks): void {
    const { n, h, posX, posY, flags, matId } = state;
    const { shield } = this.run;
    const { x, y, shock, rBlast, style, hit } = burst;
    let shieldHits = 0;
    for (let i = 0; i < n; i++) {
      if (hit[i] === 1 || (flags[i] & ALIVE) === 0) continue;
      const away = distance(posX[i] - x, posY[i] - y);
      if (away >= shock) continue;
      hit[i] = 1;
      if (shield?.on && shield.blocks(posX[i], posY[i], x, y)) {
        if (shieldHits++ < SHIELD_HITS) shield.hit(posX[i], posY[i], SHIELD_HIT);
        continue;
      }
      if (KIND_OF[matId[i]] === MATTER_KIND.ANTI) {
        // The burst makes it go off too.
        burst.area += coveredArea(1, h);
        size(burst, h);
        hooks.remove(i);
        continue;
      }
      if (away < style.vaporise * rBlast) {
        hooks.remove(i);
        continue;
      }
      this.push(state, burst, i, away, rBlast);
      if (away < style.heatZone * rBlast) this.heat(state, burst, i, away, rBlast, hooks);
      if (style.shatters && away <= style.fullHeat * rBlast) state.breakAllBonds(i);
      state.disturb(i);
    }
  }

  private push(state: SimState, { x, y, style }: Burst, i: number, away: number, rBlast: number): void {
    const { posX, posY, velX, velY, invMass, flags } = state;
    if ((flags[i] & PINNED) !== 0 || invMass[i] === 0 || away === 0) return;
    const nx = (posX[i] - x) / away;
    const ny = (posY[i] - y) / away;
    const falloff = away <= rBlast ? 1 - (style.innerFalloff * away) / rBlast : (style.outerPush * rBlast) / away;
    const missing = style.push * PUSH_SPEED * falloff - (velX[i] * nx + velY[i] * ny);
    if (missing > 0) this.run.work += kick(state, i, missing * nx, missing * ny, 0);
  }

  private heat(state: SimState, { style }: Burst, i: number, away: number, rBlast: number, hooks: MatterHooks): void {
    const { temp, invHeatCap, flags, matId, matEnergy, matIgnition } = state;
    const { run } = this;
    const material = matId[i];
    if (matEnergy[material] > 0 && (flags[i] & SPENT) === 0) {
      hooks.detonate(i);
      return;
    }
    let target = BOIL_SHARE * BOILING_POINT[material];
    const outside = away / rBlast - style.fullHeat;
    if (outside > 0) {
      const left = 1 - ((1 - style.edgeShare) * outside) / (style.heatZone - style.fullHeat);
      target = Math.min(target * left, style.meltCap * MELTING_POINT[material]);
    }
    if (target > run.ambient) {
      const rise = raiseTemp(state, i, target);
      if (invHeatCap[i] > 0) run.heated += rise / invHeatCap[i];
    }
    if (matIgnition[material] > 0 && temp[i] >= matIgnition[material]) hooks.ignite(i);
  }
}

/** Works out how far a burst reaches. */
function size(burst: Burst, h: number): void {
  const { style, blast, area } = burst;
  burst.rBlast = Math.max(12 * h, blast * Math.sqrt(area / Math.PI));
  const pushes = (burst.rBlast * style.outerPush * PUSH_SPEED) / LEAST_PUSH;
  burst.shockMax = Math.min(MOST_SHOCK, Math.max(style.heatZone * burst.rBlast, pushes));
}

function distance(dx: number, dy: number): number {
  return Math.sqrt(dx * dx + dy * dy);
}
