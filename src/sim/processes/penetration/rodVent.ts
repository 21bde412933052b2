// Clears the channel of a fast rod: matter that the nose only pushes along would pile up ahead of it on a lattice. Some
// of it is taken out, and so is some of what a flat head sheds itself. Which particles go follows from their numbers, so
// that every run takes the same ones.

import { ZONE_VENT_SHARE } from "../../state/bake/projectileZones";
import type { BakeInfo } from "../../state/bakeInfo";
import { PARTICLE_FLAGS } from "../../state/codes";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import type { RemoveParticle } from "../types";
import { shotSize } from "./shotSize";

const { ALIVE, SPENT } = PARTICLE_FLAGS;

/** Share of a head's loose matter that goes. */
const HEAD_VENT_FRACTION = 0.5;
/** Width of a head's core, in calibres. */
const HEAD_BRIM = 1.2;
/** A head is looked at this far behind its nose, in calibres. */
const HEAD_REACH = 3;
/** An explosive this strong ends the venting of its projectile when it goes off, J/kg. */
const VENT_STOP_ENERGY = 1e6;
/** A projectile with a larger share of such explosives is a shell. */
const MOST_DETONATING = 0.12;
/** m/s */
const LEAST_SPEED = 100;
/** The channel is looked at this far behind the nose and ahead of it, in calibres. */
const REACH = 2;
/** Around its tip, this far ahead and behind, the nose itself presses on the matter, in calibres. */
const TIP = 0.25;
/** A plate gives way as one piece when its back has this share of the nose's speed. */
const GIVES_WAY = 0.2;

/** Target particles in the way of a rod, the first one first. */
interface Channel {
  readonly list: Int32Array;
  /** Their places along the unit vector (ux, uy), m. */
  readonly along: Float64Array;
  readonly ux: number;
  readonly uy: number;
  /** The first that may still be drawn. */
  head: number;
}

/** A projectile, or the flat head of one. */
interface VentShot {
  /** Its particles, up to but without `end`. */
  readonly start: number;
  readonly end: number;
  /** m */
  readonly cal: number;
  /** 0 to 1: how much of the usual share goes. */
  readonly share: number;
  done: boolean;
}

interface VentHead extends VentShot {
  /** The foremost particle when it was last looked for. */
  tip: number;
}

interface VentRod extends VentShot {
  channel: Channel | null;
}

/** Mean motion of a shot: a unit vector, and its speed in m/s. */
interface Flight {
  readonly ux: number;
  readonly uy: number;
  readonly speed: number;
}

export class RodVent {
  private rods: VentRod[] = [];
  private heads: VentHead[] = [];
  /** 1 for particles whose lot has been drawn: that happens once in a run. */
  private drawn = new Uint8Array(0);
  /** The particles near the nose of a head. */
  private near = new Int32Array(0);

  /** `jetHosts` are the bodies that carry a dormant jet. */
  setScene(state: SimState, info: BakeInfo, jetHosts: ReadonlySet<number> = new Set()): void {
    const { h } = state;
    this.rods = [];
    this.heads = [];
    this.drawn = new Uint8Array(state.n);
    for (const body of info.bodies) {
      const { kind, dormant, jet, index, particleStart: start, particleEnd: end, planar = 1 } = body;
      if (kind !== "projectile" || dormant || jet || jetHosts.has(index)) continue;
      const direction = launchDirection(state, start, end);
      if (!direction) continue;
      const { width, length, area, fast } = shotSize(state, start, end, direction.ux, direction.uy);
      if (!fast || isShell(state, start, end)) continue;
      const headShare = Math.min(1, Math.max(0, planar - 1));
      if (headShare > 0) {
        const cal = Math.max(area / (length + h), h);
        this.heads.push({ start, end, cal, share: headShare, done: false, tip: start });
      }
      const rodShare = Math.min(1, Math.max(0, 2 - planar)) * ZONE_VENT_SHARE;
      if (rodShare > 0) {
        this.rods.push({ start, end, cal: Math.max(width, 1e-4), share: rodShare, done: false, channel: null });
      }
    }
    this.near = new Int32Array(Math.max(0, ...this.heads.map(({ start, end }) => end - start)));
  }

  reset(): void {
    for (const head of this.heads) head.done = false;
    for (const rod of this.rods) {
      rod.done = false;
      rod.channel = null;
    }
    this.drawn.fill(0);
  }

  /** Takes out `fraction` of what the noses push along. */
  pass(state: SimState, info: BakeInfo, firstContact: boolean, fraction: number, remove: RemoveParticle): void {
    if (!firstContact) return;
    for (const head of this.heads) if (!head.done) this.passHead(state, head, remove);
    if (!(fraction > 0)) return;
    for (const rod of this.rods) if (!rod.done) this.passRod(state, info, rod, fraction, remove);
  }

  private passRod(state: SimState, info: BakeInfo, rod: VentRod, fraction: number, remove: RemoveParticle): void {
    if (hasGoneOff(state, rod)) {
      rod.done = true;
      return;
    }
    const flight = meanFlight(state, rod, 0);
    if (!flight) return;
    const { posX, posY, velX, velY, flags } = state;
    const { ux, uy, speed } = flight;
    const { cal } = rod;
    const nose = foremost(state, rod, ux, uy);
    const centre = centreLine(state, rod, ux, uy, nose - REACH * cal);
    rod.channel ??= buildVentPath(state, info, ux, uy, cal, nose, centre);
    const { channel } = rod;
    const { list, along } = channel;
    const pathNose = foremost(state, rod, channel.ux, channel.uy);
    while (channel.head < list.length) {
      const i = list[channel.head];
      if (this.drawn[i] === 0 && (flags[i] & ALIVE) !== 0 && along[channel.head] > pathNose - REACH * cal) break;
      channel.head++;
    }
    // Further ahead, matter piles up only against what holds it.
    const pile = holds(state, channel, pathNose + cal, cal, GIVES_WAY * speed) ? cal : TIP * cal;
    for (let at = channel.head; at < list.length && along[at] <= pathNose + REACH * cal; at++) {
      const i = list[at];
      if (this.drawn[i] !== 0 || (flags[i] & ALIVE) === 0) continue;
      const ahead = posX[i] * ux + posY[i] * uy - nose;
      const aside = posY[i] * ux - posX[i] * uy - centre;
      if (ahead < -TIP * cal || ahead > pile || Math.abs(aside) > cal / 2) continue;
      // The nose is already pushing it.
      if (velX[i] * ux + velY[i] * uy >= 0.25 * speed) this.draw(i, fraction * rod.share, remove);
    }
  }

  /** Takes out some of what has spread from a flat head, or come off it. */
  private passHead(state: SimState, head: VentHead, remove: RemoveParticle): void {
    const { h, posX, posY, bondCount } = state;
    const { cal, share } = head;
    if (hasGoneOff(state, head) || !hasBonds(state, head)) {
      head.done = true;
      return;
    }
    const flight = meanFlight(state, head, 1);
    if (!flight) return;
    const { ux, uy } = flight;
    const near = this.findNose(state, head, ux, uy);
    const nose = posX[head.tip] * ux + posY[head.tip] * uy;
    const centre = headCentre(state, near, ux, uy, nose, cal);
    const core = Math.max((HEAD_BRIM * cal) / 2, cal / 2 + 1.5 * h);
    for (const i of near) {
      if (this.drawn[i] !== 0 || posX[i] * ux + posY[i] * uy < nose - HEAD_REACH * cal) continue;
      if (bondCount[i] > 0 && Math.abs(posY[i] * ux - posX[i] * uy - centre) <= core) continue;
      this.draw(i, HEAD_VENT_FRACTION * share, remove);
    }
  }

  /** Finds the tip of a head, and lists all its live particles that may be near it. */
  private findNose(state: SimState, head: VentHead, ux: number, uy: number): Int32Array {
    const { posX, posY, flags, bondCount } = state;
    const { start, end, cal, tip } = head;
    const { near } = this;
    let count = 0;
    // The nose is at least where its last tip is now: that rules out most of a long rod at once.
    const holds = (flags[tip] & ALIVE) !== 0 && bondCount[tip] > 0;
    let nose = holds ? posX[tip] * ux + posY[tip] * uy : Number.NEGATIVE_INFINITY;
    for (let i = start; i < end; i++) {
      const along = posX[i] * ux + posY[i] * uy;
      if (along < nose - HEAD_REACH * cal || (flags[i] & ALIVE) === 0) continue;
      near[count++] = i;
      if (along <= nose || bondCount[i] === 0) continue;
      nose = along;
      head.tip = i;
    }
    return near.subarray(0, count);
  }

  /** The golden ratio spreads the particles that go evenly over all numbers. */
  private draw(i: number, share: number, remove: RemoveParticle): void {
    this.drawn[i] = 1;
    if ((i * 0.6180339887498949) % 1 < share) remove(i);
  }
}

/** The way in which most of the particles fly; null when they rest or there are none. */
function launchDirection({ velX, velY }: SimState, start: number, end: number): { ux: number; uy: number } | null {
  let vx = 0;
  let vy = 0;
  for (let i = start; i < end; i++) {
    vx += velX[i];
    vy += velY[i];
  }
  const sum = Math.sqrt(vx * vx + vy * vy);
  return sum > 0 ? { ux: vx / sum, uy: vy / sum } : null;
}

function isShell({ mass, matId }: SimState, start: number, end: number): boolean {
  let total = 0;
  let detonating = 0;
  for (let i = start; i < end; i++) {
    total += mass[i];
    if (MATERIALS[matId[i]].energetic?.mode === "detonate") detonating += mass[i];
  }
  return detonating > MOST_DETONATING * total;
}

function hasGoneOff({ flags, matId, matEnergy }: SimState, { start, end }: VentShot): boolean {
  for (let i = start; i < end; i++) {
    if ((flags[i] & SPENT) !== 0 && matEnergy[matId[i]] >= VENT_STOP_ENERGY) return true;
  }
  return false;
}

function hasBonds({ flags, bondCount }: SimState, { start, end }: VentShot): boolean {
  for (let i = start; i < end; i++) if ((flags[i] & ALIVE) !== 0 && bondCount[i] > 0) return true;
  return false;
}

/** How the particles with at least so many bonds fly; null when they are too slow, or gone. */
function meanFlight(state: SimState, { start, end }: VentShot, leastBonds: number): Flight | null {
  const { velX, velY, mass, flags, bondCount } = state;
  let total = 0;
  let px = 0;
  let py = 0;
  for (let i = start; i < end; i++) {
    if ((flags[i] & ALIVE) === 0 || bondCount[i] < leastBonds) continue;
    total += mass[i];
    px += mass[i] * velX[i];
    py += mass[i] * velY[i];
  }
  const momentum = Math.sqrt(px * px + py * py);
  if (!(momentum > 0 && momentum >= LEAST_SPEED * total)) return null;
  return { ux: px / momentum, uy: py / momentum, speed: momentum / total };
}

/** How far a shot reaches along a unit vector, m. */
function foremost({ posX, posY, flags }: SimState, { start, end }: VentShot, ux: number, uy: number): number {
  let nose = Number.NEGATIVE_INFINITY;
  for (let i = start; i < end; i++) {
    if ((flags[i] & ALIVE) === 0) continue;
    nose = Math.max(nose, posX[i] * ux + posY[i] * uy);
  }
  return nose;
}

/** Whether a target holds against what comes from this place: it is thick, or its back is slower than `speed` on average. */
function holds(
  { velX, velY, flags }: SimState,
  { list, along, ux, uy, head }: Channel,
  from: number,
  cal: number,
  speed: number,
): boolean {
  let sum = 0;
  let count = 0;
  for (let at = head; at < list.length && along[at] <= from + REACH * cal; at++) {
    const i = list[at];
    if (along[at] <= from || (flags[i] & ALIVE) === 0) continue;
    if (along[at] > from + cal) return true;
    sum += velX[i] * ux + velY[i] * uy;
    count++;
  }
  return sum < speed * count;
}

/** Where the middle of a rod's front lies across its flight, m. */
function centreLine(state: SimState, { start, end }: VentShot, ux: number, uy: number, from: number): number {
  const { posX, posY, flags } = state;
  let sum = 0;
  let count = 0;
  for (let i = start; i < end; i++) {
    if ((flags[i] & ALIVE) === 0 || posX[i] * ux + posY[i] * uy <= from) continue;
    sum += posY[i] * ux - posX[i] * uy;
    count++;
  }
  return sum / count;
}

/** Where the middle of a head lies across its flight, m: behind its face, unless it is too flat for that. */
function headCentre(
  { posX, posY, mass, bondCount }: SimState,
  near: Int32Array,
  ux: number,
  uy: number,
  nose: number,
  cal: number,
): number {
  let behind = 0;
  let behindSum = 0;
  let all = 0;
  let allSum = 0;
  for (const i of near) {
    const along = posX[i] * ux + posY[i] * uy;
    if (bondCount[i] === 0 || along < nose - HEAD_REACH * cal) continue;
    const moment = mass[i] * (posY[i] * ux - posX[i] * uy);
    all += mass[i];
    allSum += moment;
    if (along > nose - 0.5 * cal) continue;
    behind += mass[i];
    behindSum += moment;
  }
  return behind > 0 ? behindSum / behind : allSum / all;
}

/** The target's solids and grains around the line of a rod, from just behind its nose on. */
function buildVentPath(
  { posX, posY, flags, matId }: SimState,
  { bodies }: BakeInfo,
  ux: number,
  uy: number,
  cal: number,
  nose: number,
  centre: number,
): Channel {
  const found: { i: number; along: number }[] = [];
  for (const { kind, particleStart, particleEnd } of bodies) {
    if (kind !== "target") continue;
    for (let i = particleStart; i < particleEnd; i++) {
      const along = posX[i] * ux + posY[i] * uy;
      const aside = posY[i] * ux - posX[i] * uy - centre;
      if ((flags[i] & ALIVE) === 0 || along < nose - cal || Math.abs(aside) > cal) continue;
      if (MATERIALS[matId[i]].phase !== "liquid") found.push({ i, along });
    }
  }
  found.sort((a, b) => a.along - b.along || a.i - b.i);
  return {
    list: Int32Array.from(found, ({ i }) => i),
    along: Float64Array.from(found, ({ along }) => along),
    ux,
    uy,
    head: 0,
  };
}
