// Matter that soaks up blows and throws their energy back in one pulse.
import { PARTICLE_FLAGS } from "../../state/codes";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { onTuningChange } from "../../state/tuning/liveTuning";
import { chunkMeets } from "../chunkBox";
import { kick } from "../kicks";
import { MatterBox } from "../matterBox";
import { KINETIC_KIND } from "./exoticKinds";
import { raiseTemp } from "./exoticMaterials";
import { coveredArea, groupMatter } from "./matterGroups";

const { ALIVE, PINNED } = PARTICLE_FLAGS;

/** Charge that fires a body, and the one that fires it before its blows have ended, J/kg. */
const FIRING_CHARGE = 150;
const FORCED_CHARGE = 3e5;
/** For this long after a pulse a body only swallows, s. */
const REFRACTORY_TIME = 0.02;
/** Time constant with which a small charge is lost, s. */
const LEAK_TIME = 0.25;
/** A step that brings more than this, J/kg, and more than so many charges a second, is a hit. */
const HIT_CHARGE = 2;
const HIT_RATE = 20;
/** m/s */
const PULSE_SPEED = 450;
const MOST_KICK = 280;
/** m */
const LEAST_RADIUS = 0.12;
const MOST_RADIUS = 3.5;
const MOST_PULSES = 8;
/** Matter becomes hot above this share of its melting point: absorbers drink the rest, pulses heat no further. */
const HOT_SHARE = 0.6;
/** Largest and smallest heating of a particle by a pulse, K. */
const MOST_HEATING = 650;
const LEAST_HEATING = 15;
/** How far a pulse's front may run in one step, m. */
const FRONT_STEP = 0.03;
const LEAST_LEVEL = 0.01;

const isKinetic = Uint8Array.from(MATERIALS, ({ exotic }) => (exotic?.kind === "kinetic" ? 1 : 0));
/** K */
const hotOf = new Float32Array(MATERIALS.length);

function refreshMaterials(): void {
  for (const [index, { meltingPoint }] of MATERIALS.entries()) hotOf[index] = HOT_SHARE * meltingPoint;
}
refreshMaterials();
onTuningChange(refreshMaterials);

/** One piece of absorbing matter. */
interface KineticBody {
  readonly mat: number;
  readonly list: Int32Array;
  /** Time constant of drinking and wait before the pulse, s; share of the charge that a pulse gives. */
  readonly absorb: number;
  readonly delay: number;
  readonly release: number;
  /** kg */
  readonly mass: number;
  /** Side of a square of its area, m. */
  readonly side: number;
  /** J */
  charge: number;
  /** Where the energy came in: the sum of each amount times its offset from the centre, and of the amounts. */
  wx: number;
  wy: number;
  w: number;
  /** Times of the last hit that still waits for its pulse, and of the last pulse, s; −1 for none. */
  lastHit: number;
  lastFire: number;
  cx: number;
  cy: number;
}

interface KineticPulse {
  readonly id: number;
  readonly x: number;
  readonly y: number;
  readonly R: number;
  readonly t0: number;
  /** 0 to 1 */
  readonly strength: number;
  /** The particles that it reaches, the nearest first, and how far away they were. */
  readonly list: Int32Array;
  readonly dist: Float32Array;
  next: number;
  /** Speed that it gives at its centre, m/s. */
  readonly A: number;
  /** Heat that it still has, J. */
  heat: number;
}

/** How full a charge of `q` J/kg looks, 0 to 1. */
function chargeLevel(q: number): number {
  return Math.min(1, Math.log10(1 + Math.max(q, 0) / 40) / Math.log10(7501));
}

export class Kinetic {
  present = false;
  /** Kinetic energy and heat given by pulses, and kinetic energy taken in, since the run start, J. */
  work = 0;
  heated = 0;
  absorbed = 0;
  /** The same of the last substep, J. */
  stepWork = 0;
  stepAbsorbed = 0;
  /** A pulse was fired in the last substep. */
  born = false;
  private bodies: KineticBody[] = [];
  private pulses: KineticPulse[] = [];
  private nextId = 1;
  private readonly box = new MatterBox();

  get pulsing(): boolean {
    return this.pulses.length > 0;
  }

  /** Longest next time step, s. */
  get dtCap(): number {
    return this.pulsing ? FRONT_STEP / PULSE_SPEED : Number.POSITIVE_INFINITY;
  }

  setScene(state: SimState, h: number): void {
    this.bodies = groupMatter(state, isKinetic).flatMap(({ mat, list }) => {
      const { exotic } = MATERIALS[mat];
      if (exotic?.kind !== "kinetic") return [];
      return [
        {
          mat,
          list,
          absorb: Math.max(exotic.absorb, 1e-9),
          delay: Math.max(exotic.delay, 0),
          release: Math.min(1, Math.max(0, exotic.release)),
          mass: list.reduce((sum, i) => sum + state.mass[i], 0),
          side: Math.sqrt(coveredArea(list.length, h)),
          charge: 0,
          wx: 0,
          wy: 0,
          w: 0,
          lastHit: -1,
          lastFire: -1,
          cx: 0,
          cy: 0,
        },
      ];
    });
    this.reset();
  }

  reset(): void {
    for (const body of this.bodies) {
      discharge(body);
      body.lastFire = -1;
    }
    this.pulses = [];
    this.work = 0;
    this.heated = 0;
    this.absorbed = 0;
    this.stepWork = 0;
    this.stepAbsorbed = 0;
    this.born = false;
    this.present = this.bodies.length > 0;
  }

  step(state: SimState, dt: number, now: number): void {
    this.stepAbsorbed = 0;
    this.stepWork = 0;
    this.born = false;
    for (const body of this.bodies) this.drink(state, body, dt, now);
    for (let k = this.pulses.length - 1; k >= 0; k--) {
      if (this.advance(state, this.pulses[k], now)) this.pulses.splice(k, 1);
    }
    this.absorbed += this.stepAbsorbed;
    this.work += this.stepWork;
  }

  frame(originX: number, originY: number, now: number): number[] {
    const records: number[] = [];
    for (const [index, body] of this.bodies.entries()) {
      const { mat, mass, side, charge } = body;
      const level = chargeLevel(charge / Math.max(mass, 1e-9));
      if (level < LEAST_LEVEL) continue;
      const [x, y] = hitPoint(body);
      records.push(KINETIC_KIND.CHARGE, x - originX, y - originY, side, level, mat, 0, index);
    }
    for (const { id, x, y, R, t0, strength } of this.pulses) {
      const front = (now - t0) * PULSE_SPEED;
      records.push(KINETIC_KIND.PULSE, x - originX, y - originY, R, front, strength, front / R, id);
    }
    return records;
  }

  /** Takes in what moves within a body and its excess heat, and fires it when it is full. */
  private drink(state: SimState, body: KineticBody, dt: number, now: number): void {
    const taken = this.takeIn(state, body, dt);
    let hit = false;
    if (taken > 0) {
      body.charge += taken;
      body.w += taken;
      hit = taken > HIT_CHARGE * body.mass && taken > HIT_RATE * body.charge * dt;
      if (hit) body.lastHit = now;
    }
    if (body.lastFire >= 0 && now - body.lastFire < REFRACTORY_TIME) {
      discharge(body);
      if (hit) body.lastFire = now;
      return;
    }
    const threshold = FIRING_CHARGE * body.mass;
    if (body.charge < threshold) {
      body.charge *= Math.exp(-dt / LEAK_TIME);
      if (body.charge < threshold / 2 && body.lastHit < 0) forgetHits(body);
      return;
    }
    if (body.lastHit < 0) return;
    if (now - body.lastHit >= body.delay || body.charge > FORCED_CHARGE * body.mass) this.fire(state, body, now);
  }

  /** Slows the particles of a body down to its mean velocity and cools them; returns the energy, J. */
  private takeIn(state: SimState, body: KineticBody, dt: number): number {
    const { posX, posY, velX, velY, mass, temp, invHeatCap } = state;
    let total = 0;
    let px = 0;
    let py = 0;
    let count = 0;
    let x = 0;
    let y = 0;
    for (const i of body.list) {
      if (!isAwake(state, i)) continue;
      total += mass[i];
      px += mass[i] * velX[i];
      py += mass[i] * velY[i];
      x += posX[i];
      y += posY[i];
      count++;
    }
    if (count === 0) return 0;
    body.cx = x / count;
    body.cy = y / count;
    const meanX = px / total;
    const meanY = py / total;
    const kept = Math.exp(-dt / body.absorb);
    const cooling = 1 - Math.exp(-dt / (10 * body.absorb));
    const hot = hotOf[body.mat];
    let motion = 0;
    let heat = 0;
    for (const i of body.list) {
      if (!isAwake(state, i)) continue;
      const vx = velX[i] - meanX;
      const vy = velY[i] - meanY;
      let energy = 0.5 * mass[i] * (vx * vx + vy * vy) * (1 - kept * kept);
      motion += energy;
      velX[i] = meanX + kept * vx;
      velY[i] = meanY + kept * vy;
      if (temp[i] > hot && invHeatCap[i] > 0) {
        const drop = (temp[i] - hot) * cooling;
        temp[i] -= drop;
        heat += drop / invHeatCap[i];
        energy += drop / invHeatCap[i];
      }
      body.wx += energy * (posX[i] - body.cx);
      body.wy += energy * (posY[i] - body.cy);
    }
    this.stepAbsorbed += motion;
    return motion + heat;
  }

  private fire(state: SimState, body: KineticBody, now: number): void {
    const { charge, mass, side, release } = body;
    const [x, y] = hitPoint(body);
    const given = charge * release;
    const perMass = charge / Math.max(mass, 1e-9);
    discharge(body);
    body.lastFire = now;
    if (given <= 0) return;
    const R = Math.min(MOST_RADIUS, Math.max(LEAST_RADIUS, side * (1.5 + 0.8 * Math.log10(1 + perMass / 100))));
    const reached = this.listReached(state, x, y, R);
    const dist = Float32Array.from(reached, (i) => Math.hypot(state.posX[i] - x, state.posY[i] - y));
    const { A, work } = amplitude(state, reached, x, y, R, given);
    if (this.pulses.length === MOST_PULSES) this.pulses.shift();
    this.pulses.push({
      id: this.nextId++,
      x,
      y,
      R,
      t0: now,
      strength: chargeLevel(perMass),
      list: Int32Array.from(reached),
      dist,
      next: 0,
      A,
      heat: Math.max(charge - work, 0),
    });
    this.born = true;
  }

  /** What a pulse can move within its radius, the nearest first. */
  private listReached(state: SimState, x: number, y: number, R: number): number[] {
    const { numChunks, chunkStart, posX, posY, invMass, flags, matId } = state;
    const away2 = (i: number) => (posX[i] - x) ** 2 + (posY[i] - y) ** 2;
    const reached: number[] = [];
    this.box.around(x, y, R);
    for (let c = 0; c < numChunks; c++) {
      if (!chunkMeets(state, c, this.box)) continue;
      for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
        if ((flags[i] & (ALIVE | PINNED)) !== ALIVE || invMass[i] === 0 || isKinetic[matId[i]] === 1) continue;
        if (away2(i) < R * R) reached.push(i);
      }
    }
    return reached.sort((a, b) => away2(a) - away2(b));
  }

  /** Throws and heats what the front has reached; true when the pulse is over. */
  private advance(state: SimState, pulse: KineticPulse, now: number): boolean {
    const { posX, posY, temp, invHeatCap, flags, matId } = state;
    const { x, y, R, list, dist, A } = pulse;
    const front = (now - pulse.t0) * PULSE_SPEED;
    for (; pulse.next < list.length && dist[pulse.next] <= front; pulse.next++) {
      const i = list[pulse.next];
      if ((flags[i] & ALIVE) === 0) continue;
      const depth = 1 - dist[pulse.next] / R;
      const dx = posX[i] - x;
      const dy = posY[i] - y;
      const away = Math.sqrt(dx * dx + dy * dy);
      const speed = A * depth * depth;
      const central = away <= 1e-9;
      this.stepWork += kick(state, i, central ? 0 : (speed * dx) / away, central ? speed : (speed * dy) / away, 0);
      if (!(pulse.heat > 0 && invHeatCap[i] > 0)) continue;
      const most = MOST_HEATING * (0.5 + 0.5 * depth);
      const rise = Math.min(most, hotOf[matId[i]] - temp[i], pulse.heat * invHeatCap[i]);
      if (rise < LEAST_HEATING) continue;
      raiseTemp(state, i, temp[i] + rise);
      pulse.heat -= rise / invHeatCap[i];
      this.heated += rise / invHeatCap[i];
    }
    return front > 1.6 * R && pulse.next === list.length;
  }
}

function isAwake({ flags, invMass, chunkOf, chunkActive }: SimState, i: number): boolean {
  return (flags[i] & ALIVE) !== 0 && invMass[i] !== 0 && chunkActive[chunkOf[i]] !== 0;
}

/** The middle of where a body's charge came in. */
function hitPoint({ cx, cy, wx, wy, w }: KineticBody): readonly [number, number] {
  return w > 0 ? [cx + wx / w, cy + wy / w] : [cx, cy];
}

function forgetHits(body: KineticBody): void {
  body.wx = 0;
  body.wy = 0;
  body.w = 0;
}

function discharge(body: KineticBody): void {
  body.charge = 0;
  body.lastHit = -1;
  forgetHits(body);
}

/** The speed at its centre that lets a pulse give `joules` of motion, at most the cap, and what it then gives, J. */
function amplitude(
  { posX, posY, velX, velY, mass }: SimState,
  reached: readonly number[],
  x: number,
  y: number,
  R: number,
  joules: number,
): { readonly A: number; readonly work: number } {
  let b = 0;
  let along = 0;
  for (const i of reached) {
    const dx = posX[i] - x;
    const dy = posY[i] - y;
    const away = Math.sqrt(dx * dx + dy * dy);
    const share = (1 - away / R) ** 2;
    b += 0.5 * mass[i] * share * share;
    if (away > 1e-9) along += (mass[i] * share * (velX[i] * dx + velY[i] * dy)) / away;
  }
  if (b === 0) return { A: 0, work: 0 };
  const A = Math.min(MOST_KICK, Math.max(0, (Math.sqrt(along * along + 4 * b * joules) - along) / (2 * b)));
  return { A, work: b * A * A + along * A };
}
