// Shaped charges: the liner becomes a jet within microseconds, finer than the lattice can show. The jet lies ready in the
// scene, and streams out from the liner once half of its explosive has gone off.
import type { DormantJet, Scene, SceneBody } from "../../scene/sceneTypes";
import type { BakedBody, BakeInfo } from "../state/bakeInfo";
import { PARTICLE_FLAGS } from "../state/codes";
import type { SimState } from "../state/SimState";
import type { SimClock } from "./clock";

const { ALIVE, CAND_STATIC, REACTING, SPENT } = PARTICLE_FLAGS;

/** Distances around the liner, in lattice spacings: what clears the jet's path, and where the jet enters the run. */
const CLEARANCE = 1.5;
const START_AHEAD = 1.5;
/** A jet is at least this hot, K. */
const JET_MIN_TEMP = 1075;
/** How long after its last particle a jet is still held on course, s. */
const HOLD_TIME = 6e-5;
/** A particle that lost more than this share of its speed has met something. */
const HOLD_SHARE = 0.85;

/** One shaped-charge jet and the charge that feeds it. "Axial" is measured along the jet, "lateral" to its left. */
interface ShapedJet {
  readonly host: BakedBody;
  readonly jet: BakedBody;
  /** Full and lowest speed, m/s; it fires with one between them. */
  readonly base: number;
  readonly slowest: number;
  speed: number;
  /** Speed of the tail as a share. */
  readonly tailShare: number;
  /** Unit direction. */
  readonly dx: number;
  readonly dy: number;
  /** Explosive particles that feed it. */
  readonly explosive: number;
  /** 1 for each host particle that belongs to it; null for the whole host. */
  readonly mine: Uint8Array | null;
  /** Material of the liner. */
  readonly liner: number;
  /** 1 for each of its particles that the bake listed as a contact candidate. */
  readonly baked: Uint8Array;
  /** Position in the list of the jet that this one sets off, −1 for none. */
  arms: number;
  /** Speed of each of its particles, m/s. */
  readonly v: Float32Array;
  /** 1 for each particle that has met something and goes its own way. */
  readonly free: Uint8Array;
  /** 1 for each particle that waits behind the start line. */
  readonly wait: Uint8Array;
  waiting: number;
  /** Simulated time of firing, −1 before. */
  at: number;
  /** Axial position of the start line, and the jet's centre line and half width, m. */
  start: number;
  lat: number;
  half: number;
  /** Simulated time of the last streaming. */
  last: number;
  /** Time that the whole jet takes past the start line, s. */
  span: number;
}

/** What the jets read of their world, and the energy books they write. */
export interface JetWorld {
  readonly time: SimClock;
  /** Wall-clock time of the current step, ms. */
  readonly wallNowMs: number;
  /** Draw the jets' speeds; otherwise each takes the middle of its range. */
  readonly jetRandom: boolean;
  readonly reactAcc: { readonly detonations: number };
  /** Sets off an explosive particle; false when it can't react. */
  detonate(particle: number): boolean;
  /** Kinetic energy of the last substep, J. */
  lastKe: number;
  /** Energy that the jets brought into the run, J. */
  jetWork: number;
}

export class ShapedJets {
  /** Scratch: particles to be listed as contact candidates again, and marks of those that still are. */
  private readonly relist: Int32Array;
  private readonly onTail: Uint8Array;

  constructor(
    readonly jets: readonly ShapedJet[],
    private readonly world: JetWorld,
  ) {
    const largest = Math.max(0, ...jets.map(({ wait }) => wait.length));
    this.relist = new Int32Array(largest);
    this.onTail = new Uint8Array(largest);
  }

  /** Starts a run with all jets dormant. */
  reset(): void {
    for (const jet of this.jets) {
      jet.at = -1;
      jet.free.fill(0);
      jet.wait.fill(0);
      jet.waiting = 0;
    }
  }

  /** Fires every dormant jet that half of its explosive has gone off for. */
  swapJets(state: SimState): void {
    if (this.world.reactAcc.detonations === 0) return;
    const { matId, flags } = state;
    for (const jet of this.jets) {
      if (jet.at >= 0 || jet.explosive === 0) continue;
      const { particleStart, particleEnd } = jet.host;
      let spent = 0;
      for (let i = particleStart; i < particleEnd; i++) {
        if ((flags[i] & SPENT) !== 0 && feeds(jet, i) && isExplosive(state, matId[i])) spent++;
      }
      if (2 * spent >= jet.explosive) this.swapJet(state, jet);
    }
  }

  /** Puts the jet in the place of the liner's front and lets it stream. */
  swapJet(state: SimState, jet: ShapedJet): void {
    const { world } = this;
    const { time } = world;
    const { h } = state;
    this.detonateArmed(state, jet);
    jet.speed = jet.slowest + (jet.base - jet.slowest) * (world.jetRandom ? Math.random() : 0.5);
    const body = measureJet(state, jet);
    const liner = measureLiner(state, jet, body.half, true) ?? measureLiner(state, jet, body.half, false);
    jet.at = time.simTime;
    if (liner === null) return;

    this.clearPath(state, jet, liner.lat, liner.front, body.half);
    placeJet(state, jet, body, liner.front - body.front, liner.lat - body.lat);
    jet.start = liner.front + START_AHEAD * h;
    jet.lat = liner.lat;
    jet.half = body.half;
    jet.wait.fill(1);
    jet.waiting = jet.wait.length;
    jet.last = time.simTime;
    jet.span = (body.front - body.rear + h) / jet.speed;
    time.markEvent(world.wallNowMs);
    this.streamJet(state, jet);
  }

  /** The front jet of a tandem charge sets off the impact-sensitive explosive of the main one. */
  private detonateArmed(state: SimState, jet: ShapedJet): void {
    const armed = jet.arms >= 0 ? this.jets[jet.arms] : null;
    if (!armed?.mine) return;
    const { flags, matId, matJolt } = state;
    for (let i = armed.host.particleStart; i < armed.host.particleEnd; i++) {
      if ((flags[i] & (ALIVE | REACTING | SPENT)) !== ALIVE || !feeds(armed, i)) continue;
      if (matJolt.length > 0 && !(matJolt[matId[i]] > 0)) continue;
      this.world.detonate(i);
    }
  }

  /** Removes what the host still has ahead of its liner. */
  private clearPath(state: SimState, jet: ShapedJet, lat: number, front: number, half: number): void {
    const { flags, matId, posX, posY, h } = state;
    const { dx, dy, host, liner } = jet;
    const reach = half + CLEARANCE * h;
    for (let i = host.particleStart; i < host.particleEnd; i++) {
      if ((flags[i] & ALIVE) === 0 || (matId[i] === liner && feeds(jet, i))) continue;
      if (along(dx, dy, posX[i], posY[i]) < front - h) continue;
      if (Math.abs(across(dx, dy, posX[i], posY[i]) - lat) > reach) continue;
      state.breakAllBonds(i);
      this.book(-state.takeOut(i));
    }
  }

  /** Streams every fired jet on that still has waiting particles. */
  revealJets(state: SimState): void {
    for (const jet of this.jets) if (jet.waiting > 0) this.streamJet(state, jet);
  }

  /** Moves the waiting particles on and releases those that pass the start line. */
  streamJet(state: SimState, jet: ShapedJet): void {
    const { posX, posY, prevX, prevY } = state;
    const { dx, dy, wait } = jet;
    const first = jet.jet.particleStart;
    const { time } = this.world;
    const elapsed = time.simTime - jet.last;
    jet.last = time.simTime;
    // The clock doesn't see what waits; in a longer substep the first particles out would lose speed.
    time.dt = Math.min(time.dt, (time.cfl * state.h) / jet.speed);
    moveStart(state, jet, elapsed);
    const step = jet.speed * elapsed;
    let listed = 0;
    for (let k = 0; k < wait.length; k++) {
      if (wait[k] === 0) continue;
      const i = first + k;
      posX[i] = prevX[i] = posX[i] + step * dx;
      posY[i] = prevY[i] = posY[i] + step * dy;
      if (along(dx, dy, posX[i], posY[i]) < jet.start) continue;
      this.release(state, jet, k);
      if ((state.flags[i] & CAND_STATIC) === 0 || jet.baked[k] !== 0) continue;
      this.relist[listed++] = i;
    }
    if (listed > 0) this.relistJet(state, jet, first, listed);
  }

  private release(state: SimState, jet: ShapedJet, k: number): void {
    const { posX, posY, temp, chunkOf, chunkMinX, chunkMinY, chunkMaxX, chunkMaxY } = state;
    const i = jet.jet.particleStart + k;
    const chunk = chunkOf[i];
    const speed = jet.v[k];
    jet.wait[k] = 0;
    jet.waiting--;
    state.flags[i] |= ALIVE;
    state.topology++;
    state.invMass[i] = 1 / state.mass[i];
    state.velX[i] = speed * jet.dx;
    state.velY[i] = speed * jet.dy;
    this.book(0.5 * state.mass[i] * speed * speed);
    if (temp[i] < JET_MIN_TEMP) {
      this.world.jetWork += (JET_MIN_TEMP - temp[i]) / state.invHeatCap[i];
      temp[i] = JET_MIN_TEMP;
    }
    state.disturb(i);
    if (posX[i] < chunkMinX[chunk]) chunkMinX[chunk] = posX[i];
    if (posX[i] > chunkMaxX[chunk]) chunkMaxX[chunk] = posX[i];
    if (posY[i] < chunkMinY[chunk]) chunkMinY[chunk] = posY[i];
    if (posY[i] > chunkMaxY[chunk]) chunkMaxY[chunk] = posY[i];
  }

  /**
   * Lists the first `count` particles of `relist` as contact candidates: the list drops particles that are not alive,
   * and those flagged while they waited would never come back to it.
   */
  private relistJet(state: SimState, jet: ShapedJet, first: number, count: number): void {
    const { candStatic, candStaticBase } = state;
    const { relist, onTail } = this;
    const size = jet.wait.length;
    onTail.fill(0, 0, size);
    for (let at = candStaticBase; at < state.pass.candStaticCount; at++) {
      const k = candStatic[at] - first;
      if (k >= 0 && k < size) onTail[k] = 1;
    }
    for (let at = 0; at < count; at++) {
      if (onTail[relist[at] - first] === 0) candStatic[state.pass.candStaticCount++] = relist[at];
    }
  }

  /** Keeps released particles on their straight course until they meet something or slow down. */
  holdJets(state: SimState): void {
    const { flags, velX, velY, mass, contactCount } = state;
    const now = this.world.time.simTime;
    for (const jet of this.jets) {
      if (jet.at < 0 || now - jet.at > HOLD_TIME + jet.span) continue;
      const { dx, dy, v, free } = jet;
      const first = jet.jet.particleStart;
      for (let k = 0; k < v.length; k++) {
        const i = first + k;
        if (free[k] !== 0 || (flags[i] & ALIVE) === 0) continue;
        const speed = along(dx, dy, velX[i], velY[i]);
        if (contactCount[i] > 0 || speed < HOLD_SHARE * v[k]) {
          free[k] = 1;
          continue;
        }
        const held = Math.max(speed, v[k]);
        const before = velX[i] * velX[i] + velY[i] * velY[i];
        velX[i] = held * dx;
        velY[i] = held * dy;
        this.book(0.5 * mass[i] * (held * held - before));
      }
    }
  }

  /** Books kinetic energy that a jet brought into the run, J. */
  private book(energy: number): void {
    this.world.jetWork += energy;
    this.world.lastKe += energy;
  }
}

/** True when the host's particle number `k` belongs to the charge that `mine` marks. */
function belongs(mine: Uint8Array | null, k: number): boolean {
  return mine === null || mine[k] !== 0;
}

function feeds(jet: ShapedJet, particle: number): boolean {
  return belongs(jet.mine, particle - jet.host.particleStart);
}

function isExplosive(state: SimState, material: number): boolean {
  return state.matEnergy[material] > 0 && state.matDetonates[material] !== 0;
}

/** Axial ends, centre line and half width of the whole jet body, m. */
interface JetExtent {
  readonly front: number;
  readonly rear: number;
  readonly lat: number;
  readonly half: number;
}

function measureJet(state: SimState, { jet, dx, dy }: ShapedJet): JetExtent {
  const { posX, posY } = state;
  let front = Number.NEGATIVE_INFINITY;
  let rear = Number.POSITIVE_INFINITY;
  let lat = 0;
  for (let i = jet.particleStart; i < jet.particleEnd; i++) {
    const axial = along(dx, dy, posX[i], posY[i]);
    if (axial > front) front = axial;
    if (axial < rear) rear = axial;
    lat += across(dx, dy, posX[i], posY[i]);
  }
  lat /= jet.particleEnd - jet.particleStart;
  let half = 0;
  for (let i = jet.particleStart; i < jet.particleEnd; i++) {
    half = Math.max(half, Math.abs(across(dx, dy, posX[i], posY[i]) - lat));
  }
  return { front, rear, lat, half };
}

/**
 * Centre line of the liner and its front within the jet's width, m; null when none is left. Without `byMaterial` all of
 * the jet's charge counts as liner.
 */
function measureLiner(
  state: SimState,
  jet: ShapedJet,
  half: number,
  byMaterial: boolean,
): { readonly lat: number; readonly front: number } | null {
  const { flags, matId, posX, posY, h } = state;
  const { host, dx, dy, liner } = jet;
  const particles: number[] = [];
  let lat = 0;
  for (let i = host.particleStart; i < host.particleEnd; i++) {
    if ((flags[i] & ALIVE) === 0 || (byMaterial && matId[i] !== liner) || !feeds(jet, i)) continue;
    particles.push(i);
    lat += across(dx, dy, posX[i], posY[i]);
  }
  if (particles.length === 0) return null;
  lat /= particles.length;
  let front = Number.NEGATIVE_INFINITY;
  let frontWithin = Number.NEGATIVE_INFINITY;
  for (const i of particles) {
    const axial = along(dx, dy, posX[i], posY[i]);
    if (axial > front) front = axial;
    if (axial > frontWithin && Math.abs(across(dx, dy, posX[i], posY[i]) - lat) <= half + h) frontWithin = axial;
  }
  return { lat, front: frontWithin > Number.NEGATIVE_INFINITY ? frontWithin : front };
}

/** Shifts the jet body along and across its axis, and gives each particle its speed: the tail is slower than the tip. */
function placeJet(state: SimState, jet: ShapedJet, body: JetExtent, ahead: number, aside: number): void {
  const { posX, posY, prevX, prevY, velX, velY, invMass } = state;
  const { dx, dy, v, speed } = jet;
  const first = jet.jet.particleStart;
  const tail = speed * Math.min(1, jet.tailShare);
  const length = body.front - body.rear;
  for (let k = 0; k < v.length; k++) {
    const i = first + k;
    const axial = along(dx, dy, posX[i], posY[i]);
    v[k] = tail + (speed - tail) * (length > 0 ? (axial - body.rear) / length : 1);
    posX[i] = prevX[i] = posX[i] + ahead * dx - aside * dy;
    posY[i] = prevY[i] = posY[i] + ahead * dy + aside * dx;
    // Only streaming moves it until its release: the motion passes would move it a second time once its chunk wakes.
    invMass[i] = 0;
    velX[i] = 0;
    velY[i] = 0;
  }
}

/** The start line goes with the collapsing liner and stays clear of its front. */
function moveStart(state: SimState, jet: ShapedJet, elapsed: number): void {
  const { flags, matId, posX, posY, velX, velY, h } = state;
  const { host, dx, dy, liner } = jet;
  let count = 0;
  let sum = 0;
  let front = Number.NEGATIVE_INFINITY;
  for (let i = host.particleStart; i < host.particleEnd; i++) {
    if (matId[i] !== liner || (flags[i] & ALIVE) === 0 || !feeds(jet, i)) continue;
    count++;
    sum += along(dx, dy, velX[i], velY[i]);
    const axial = along(dx, dy, posX[i], posY[i]);
    if (axial > front && Math.abs(across(dx, dy, posX[i], posY[i]) - jet.lat) <= jet.half + h) front = axial;
  }
  if (sum > 0) jet.start += (sum / count) * elapsed;
  jet.start = Math.max(jet.start, front + START_AHEAD * h);
}

/** The dormant jets of a freshly baked scene; one whose host is missing is left out. */
export function findJets(state: SimState, info: BakeInfo, scene: Scene): ShapedJet[] {
  const ids = scene.bodies.map(({ id }) => id);
  const found = scene.bodies.flatMap(({ id, velocity, dormant }, index) => {
    const host = dormant ? ids.indexOf(dormant.host) : -1;
    const body = info.bodies[index];
    if (!dormant || host < 0 || body.particleStart === body.particleEnd) return [];
    const mine = markCharge(state, dormant, scene.bodies[host], info.bodies[host]);
    return [{ id, dormant, jet: dormantJet(state, dormant, velocity ?? [1, 0], body, info.bodies[host], mine) }];
  });
  for (const { dormant, jet } of found) jet.arms = found.findIndex(({ id }) => id === dormant.arms);
  return found.map(({ jet }) => jet);
}

/** 1 for each host particle inside the jet's zone and band; null when it names neither. */
function markCharge(state: SimState, dormant: DormantJet, body: SceneBody, host: BakedBody): Uint8Array | null {
  const { zone, band } = dormant;
  if (!zone && !band) return null;
  const { posX, posY, h } = state;
  const cos = Math.cos(body.rotation ?? 0);
  const sin = Math.sin(body.rotation ?? 0);
  const mine = new Uint8Array(host.particleEnd - host.particleStart);
  for (let k = 0; k < mine.length; k++) {
    const x = posX[host.particleStart + k] - body.position[0];
    const y = posY[host.particleStart + k] - body.position[1];
    const axial = x * cos + y * sin;
    const lateral = y * cos - x * sin;
    const inZone = !zone || (axial >= zone[0] && axial < zone[1]);
    const inBand = !band || (lateral >= band[0] - h && lateral <= band[1] + h);
    if (inZone && inBand) mine[k] = 1;
  }
  return mine;
}

function dormantJet(
  state: SimState,
  dormant: DormantJet,
  [vx, vy]: readonly [number, number],
  jet: BakedBody,
  host: BakedBody,
  mine: Uint8Array | null,
): ShapedJet {
  const count = jet.particleEnd - jet.particleStart;
  const length = Math.sqrt(vx * vx + vy * vy) || 1;
  let explosive = 0;
  for (let i = host.particleStart; i < host.particleEnd; i++) {
    if (belongs(mine, i - host.particleStart) && isExplosive(state, state.matId[i])) explosive++;
  }
  return {
    host,
    jet,
    base: dormant.speed,
    slowest: dormant.slowest ?? dormant.speed,
    speed: dormant.speed,
    tailShare: dormant.tailShare ?? 1,
    dx: vx / length,
    dy: vy / length,
    explosive,
    mine,
    liner: state.matId[jet.particleStart],
    // A fresh state lists as candidates what the bake listed, and nothing else.
    baked: Uint8Array.from({ length: count }, (_, k) => (state.flags[jet.particleStart + k] & CAND_STATIC ? 1 : 0)),
    arms: -1,
    v: new Float32Array(count),
    free: new Uint8Array(count),
    wait: new Uint8Array(count),
    waiting: 0,
    at: -1,
    start: 0,
    lat: 0,
    half: 0,
    last: 0,
    span: 0,
  };
}

/** 1 for each particle of the jets, whose vapour stays where it is; null in a scene without jets. */
export function markJetParticles(jets: readonly ShapedJet[], count: number): Uint8Array | null {
  if (jets.length === 0) return null;
  const marks = new Uint8Array(count);
  for (const { jet } of jets) marks.fill(1, jet.particleStart, jet.particleEnd);
  return marks;
}

/** Position along a unit direction. */
function along(dx: number, dy: number, x: number, y: number): number {
  return x * dx + y * dy;
}

/** Position to the left of a unit direction. */
function across(dx: number, dy: number, x: number, y: number): number {
  return y * dx - x * dy;
}
