// Nuclear fireballs: each grows, pushes once what its shock reaches, and burns the surfaces in its sight.

import { smoothstep } from "../../../numbers";
import { SIM_DEFAULTS } from "../../../scene/geometry";
import type { Box } from "../../../scene/sceneTypes";
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import type { ReactionStats } from "../fire/reactions";
import { warmToward } from "../fire/warming";
import type { Shield } from "../types";
import { ThermalFlash } from "./thermalFlash";

const { ALIVE, PINNED, SPENT } = PARTICLE_FLAGS;

/** Life of a fireball as it is shown, s. */
export const FIREBALL_LIFETIME = 0.003;
/** It grows to its core radius, a share of the largest one, within about this time, s. */
const FIREBALL_RISE_TIME = 6e-5;
const FIREBALL_CORE = 0.7;
/** The shock runs no faster than this, m/s; the fire stays a little behind it. */
const FIREBALL_SHOCK_SPEED = 4000;
const FIRE_BEHIND_SHOCK = 0.85;
const MAX_SHOCK = 5;
/** Reach in m for each √J, and the speed in m/s that it pushes with for each ∜J, up to a ceiling. */
const FIREBALL_REACH = 1.7e-4;
const PUSH_SPEED = 115;
const FIREBALL_MAX_SPEED = 3500;
/** Where the push has sunk to this share it ends the blast, and this speed in m/s ends the shock. */
const EDGE_PUSH = 0.4;
const LEAST_PUSH = 30;
const MAX_FIREBALLS = 6;
/** A fireball is never much larger than this share of half the scene. */
const VIEW_SHARE = 0.85;
/** Fuels closer than this many times their radii feed one fireball. */
const FUEL_REACH = 1.5;
/** From the first of these ages on until the second, the shown age takes over its least pace a substep, s. */
const PACE_FROM = 4.5e-5;
const PACE_FULL = 1.5e-4;
const LEAST_PACE = 2.5e-6;
/** Substeps between two heatings of the surfaces around the fire, and the time that these take, s. */
const HEAT_SUBSTEPS = 8;
const HEAT_TIME = 3e-5;
/** Nothing is heated beyond this share of its boiling point. */
const FIREBALL_BOIL_SHARE = 0.92;
/** Energy of a fireball of full brightness, J. */
const FULL_BRIGHTNESS = 4e5;
const RECORD_SIZE = 8;

/** Lengths in m, times in s. */
interface Fireball {
  readonly x: number;
  readonly y: number;
  /** J */
  energy: number;
  /** Age as it is shown, and in simulated time. */
  age: number;
  simAge: number;
  r: number;
  /** Radius that it soon has, and that it ends with. */
  rMax: number;
  rEnd: number;
  /** Radius within which its shock is strongest, and the speed of matter that it pushes at the centre, m/s. */
  rBlast: number;
  speed: number;
  /** How far the shock has come and will come. */
  shock: number;
  shockMax: number;
  reach: number;
  /** Radius of the matter that made it. */
  fuel: number;
  /** 1 for the particles that its shock has reached. */
  hit: Uint8Array;
  flashed: boolean;
  /** Substeps and shown time since it last heated the surfaces around it. */
  sinceHeat: number;
  heatDt: number;
}

export class Fireballs {
  /** Kinetic energy given to matter, J. */
  pushWork = 0;
  /** K */
  ambient: number = SIM_DEFAULTS.ambientTemp;
  shield: Shield | null = null;
  /** Multiples of the push and of the heat. */
  shockGain = 1;
  heatGain = 1;

  /** Oldest first. */
  private balls: Fireball[] = [];
  /** Bounds of the scene, and the largest radius that it shows well; null and 0 when they are unknown. */
  private box: Box | null = null;
  private view = 0;
  private readonly flash = new ThermalFlash();

  get active(): boolean {
    return this.balls.length > 0;
  }

  setScene(bounds: Box): void {
    const [x0, y0, x1, y1] = bounds;
    const view = (VIEW_SHARE * Math.min(x1 - x0, y1 - y0)) / 2;
    this.view = Number.isFinite(view) && view > 0 ? view : 0;
    this.box = bounds.every(Number.isFinite) ? bounds : null;
  }

  reset(): void {
    this.balls = [];
    this.pushWork = 0;
  }

  /** A new fireball, or energy for one that is there already. `fuel` is the radius of what it comes from, m. */
  spawn(x: number, y: number, joules: number, fuel = 0): void {
    if (!(joules > 0)) return;
    const radius = Number.isFinite(fuel) && fuel > 0 ? fuel : 0;
    for (const ball of this.balls) {
      const away = distanceTo(ball, x, y);
      if (away > ball.r && away > FUEL_REACH * (ball.fuel + radius)) continue;
      ball.fuel = Math.max(ball.fuel, away + radius);
      this.grow(ball, joules);
      return;
    }
    if (this.balls.length === MAX_FIREBALLS) this.balls.shift();
    const ball = newFireball(x, y, radius);
    this.grow(ball, joules);
    this.balls.push(ball);
  }

  /** Gives energy to the nearest fireball within `radius`; false when there is none. */
  feed(x: number, y: number, joules: number, radius: number): boolean {
    if (!(joules > 0)) return false;
    let nearest: Fireball | null = null;
    let least = radius;
    for (const ball of this.balls) {
      const away = distanceTo(ball, x, y);
      if (away > least) continue;
      least = away;
      nearest = ball;
    }
    if (nearest) this.grow(nearest, joules);
    return nearest !== null;
  }

  step(state: SimState, dt: number, stats: ReactionStats): void {
    for (let at = this.balls.length - 1; at >= 0; at--) {
      const ball = this.balls[at];
      const shown = dt + ownPace(ball.age) * Math.max(0, LEAST_PACE - dt);
      ball.age += shown;
      ball.simAge += dt;
      const front = FIREBALL_SHOCK_SPEED * ball.simAge;
      expand(ball, front);
      const shockBefore = ball.shock;
      ball.shock = Math.min(this.shockGain === 1 ? ball.shockMax : shockReach(ball, this.shockGain), front);
      if (ball.age >= FIREBALL_LIFETIME) {
        this.balls.splice(at, 1);
        continue;
      }
      if (!ball.flashed) this.flashOnce(state, ball, stats);
      this.heatAround(state, ball, shown, stats);
      if (ball.shock > shockBefore) this.push(state, ball, stats);
    }
  }

  /** Eight numbers for each fireball, null when there is none. */
  frame(originX: number, originY: number): Float32Array | null {
    if (this.balls.length === 0) return null;
    const x0 = Number.isFinite(originX) ? originX : 0;
    const y0 = Number.isFinite(originY) ? originY : 0;
    const records = new Float32Array(RECORD_SIZE * this.balls.length);
    for (const [index, ball] of this.balls.entries()) {
      const core = FIREBALL_CORE * ball.rMax;
      const at = RECORD_SIZE * index;
      records[at] = ball.x - x0;
      records[at + 1] = ball.y - y0;
      records[at + 2] = ball.r;
      records[at + 3] = ball.rMax;
      records[at + 4] = Math.min(FIREBALL_SHOCK_SPEED * ball.simAge, 1.5 * ball.rEnd);
      records[at + 5] = ball.age / FIREBALL_LIFETIME;
      records[at + 6] = Math.min(1, Math.sqrt(ball.energy / FULL_BRIGHTNESS));
      records[at + 7] = ball.r > core ? core / ball.r : 1;
    }
    return records;
  }

  /** Adds energy: whatever follows from it only rises. */
  private grow(ball: Fireball, joules: number): void {
    ball.energy += joules;
    const reach = FIREBALL_REACH * Math.sqrt(ball.energy);
    ball.reach = reach;
    ball.rMax = Math.max(ball.rMax, this.view > 0 ? Math.min(reach, this.view) : reach);
    ball.rBlast = Math.max(ball.rBlast, Math.min(reach, 2 * ball.rMax));
    ball.speed = Math.max(ball.speed, Math.min(FIREBALL_MAX_SPEED, PUSH_SPEED * ball.energy ** 0.25));
    ball.shockMax = Math.max(ball.shockMax, shockReach(ball, 1));
    ball.rEnd = Math.max(ball.rEnd, this.endRadius(ball));
  }

  /** The fire ends when it covers the scene, or ten times its reach. */
  private endRadius({ x, y, rMax, reach }: Fireball): number {
    if (!this.box) return 2 * rMax;
    const [x0, y0, x1, y1] = this.box;
    const dx = Math.max(Math.abs(x - x0), Math.abs(x - x1));
    const dy = Math.max(Math.abs(y - y0), Math.abs(y - y1));
    return Math.max(2 * rMax, Math.min(Math.sqrt(dx * dx + dy * dy), 10 * reach));
  }

  /** The first light reaches everything in sight but the device that made it. */
  private flashOnce(state: SimState, ball: Fireball, stats: ReactionStats): void {
    ball.flashed = true;
    const { x, y, reach, fuel, rMax } = ball;
    const device = fuel > 0 ? fuel : 0.5 * rMax;
    const exposure = {
      x,
      y,
      inner: 0,
      outer: Math.min(MAX_SHOCK, 8 * reach),
      full: 2 * reach,
      device,
      immersed: false,
    };
    this.burn(state, ball, this.flash.expose(state, exposure), 0.93, 1, 1, stats);
  }

  /** Every few substeps, the fire heats the surfaces in it and around it. */
  private heatAround(state: SimState, ball: Fireball, shown: number, stats: ReactionStats): void {
    ball.heatDt += shown;
    ball.sinceHeat++;
    if (ball.sinceHeat < HEAT_SUBSTEPS) return;
    const mix = 1 - Math.exp(-ball.heatDt / HEAT_TIME);
    ball.sinceHeat = 0;
    ball.heatDt = 0;
    const { x, y, r } = ball;
    if (!(r > 0)) return;
    const core = FIREBALL_CORE * ball.rMax;
    const scale = r > core ? (core / r) ** 0.6 : 1;
    const exposure = { x, y, inner: r, outer: 1.5 * r, full: r, device: 0, immersed: true };
    this.burn(state, ball, this.flash.expose(state, exposure), 0.95, scale, mix, stats);
  }

  /** Heats the `count` particles that the flash has lit towards a share of their melting points. */
  private burn(
    state: SimState,
    ball: Fireball,
    count: number,
    meltShare: number,
    scale: number,
    mix: number,
    stats: ReactionStats,
  ): void {
    const { matId, matTm } = state;
    const { flash, ambient } = this;
    for (let k = 0; k < count; k++) {
      const i = flash.lit[k];
      if (this.shielded(state, i, ball)) continue;
      const target = ambient + (meltShare * matTm[matId[i]] - ambient) * flash.light[k] * scale;
      warmToward(state, i, this.gained(state, i, target), mix, stats);
    }
  }

  /** Pushes and heats, once, each particle that the shock has reached. */
  private push(state: SimState, ball: Fireball, stats: ReactionStats): void {
    const { n, posX, posY, velX, velY, mass, flags, bondCount, pinRelease } = state;
    const { x, y, shock, rBlast, speed, rMax } = ball;
    if (ball.hit.length < n) ball.hit = new Uint8Array(n);
    const { hit } = ball;
    for (let i = 0; i < n; i++) {
      if (hit[i] !== 0 || (flags[i] & ALIVE) === 0) continue;
      const pinned = (flags[i] & PINNED) !== 0;
      if (pinned && (pinRelease === null || pinRelease.can[i] === 0)) continue;
      const dx = posX[i] - x;
      const dy = posY[i] - y;
      const away = Math.max(1e-9, Math.sqrt(dx * dx + dy * dy));
      if (away >= shock) continue;
      hit[i] = 1;
      if (this.shielded(state, i, ball)) continue;
      const outward = (velX[i] * dx + velY[i] * dy) / away;
      const push = away <= rBlast ? speed * (1 - (0.6 * away) / rBlast) : (EDGE_PUSH * speed * rBlast) / away;
      if (outward >= push) continue;
      const gained = push * this.shockGain;
      if (pinned && !pinRelease?.pushed(state, i, gained)) continue;
      if (gained > outward) {
        const more = gained - outward;
        velX[i] += (more * dx) / away;
        velY[i] += (more * dy) / away;
        const joules = 0.5 * mass[i] * (gained * gained - outward * outward);
        this.pushWork += joules;
        stats.released += joules;
        const speed2 = velX[i] * velX[i] + velY[i] * velY[i];
        if (bondCount[i] >= 2 && speed2 > state.kickV2Max) state.kickV2Max = speed2;
      }
      if (away <= 1.6 * rMax) warmToward(state, i, this.gained(state, i, shockHeat(state, i, away, rMax)), 1, stats);
      state.disturb(i);
    }
  }

  private shielded({ posX, posY }: SimState, i: number, { x, y }: Fireball): boolean {
    return this.shield?.blocks(posX[i], posY[i], x, y) ?? false;
  }

  /** A heating target as the gain changes it; more heat than planned boils nothing away. */
  private gained({ matId, matTb }: SimState, i: number, target: number): number {
    const { heatGain, ambient } = this;
    if (heatGain === 1) return target;
    const changed = ambient + (target - ambient) * heatGain;
    const most = FIREBALL_BOIL_SHARE * matTb[matId[i]];
    return heatGain < 1 || changed < most ? changed : Math.max(most, target);
  }
}

function newFireball(x: number, y: number, fuel: number): Fireball {
  return {
    x,
    y,
    fuel,
    energy: 0,
    age: 0,
    simAge: 0,
    r: 0,
    rMax: 0,
    rEnd: 0,
    rBlast: 0,
    speed: 0,
    shock: 0,
    shockMax: 0,
    reach: 0,
    hit: new Uint8Array(0),
    flashed: false,
    sinceHeat: 0,
    heatDt: 0,
  };
}

function distanceTo(ball: Fireball, x: number, y: number): number {
  const dx = ball.x - x;
  const dy = ball.y - y;
  return Math.sqrt(dx * dx + dy * dy);
}

/** How far an old fireball's shown age goes its own way in short substeps: 0 not at all, 1 fully. */
function ownPace(age: number): number {
  return smoothstep(age, PACE_FROM, PACE_FULL);
}

/** Grows quickly to the core radius and slowly to the end radius, and stays behind the shock. */
function expand(ball: Fireball, front: number): void {
  const core = FIREBALL_CORE * ball.rMax;
  const risen = core * (1 - Math.exp(-ball.age / FIREBALL_RISE_TIME));
  const spread = (ball.rEnd - core) * Math.min(1, ball.age / FIREBALL_LIFETIME);
  ball.r = Math.max(ball.r, Math.min(risen + spread, FIRE_BEHIND_SHOCK * front));
}

/** How far the shock goes until its push is weak. */
function shockReach({ rBlast, speed }: Fireball, gain: number): number {
  return Math.min(MAX_SHOCK, Math.max(rBlast, (rBlast * EDGE_PUSH * speed * gain) / LEAST_PUSH));
}

/** How hot the shock makes a particle: explosives go off, and near the centre matter all but boils. */
function shockHeat(state: SimState, i: number, away: number, rMax: number): number {
  const { flags, matId, matEnergy, matTempTrigger, matTb, matTm } = state;
  const material = matId[i];
  if (matEnergy[material] > 0 && (flags[i] & SPENT) === 0) return 1.05 * matTempTrigger[material];
  const boiling = FIREBALL_BOIL_SHARE * matTb[material];
  const outside = away - 0.45 * rMax;
  if (outside <= 0) return boiling;
  return Math.min(boiling * (1 - (0.7 * outside) / (1.15 * rMax)), 0.95 * matTm[material]);
}
