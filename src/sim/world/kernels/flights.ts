// Particles too fast for one integration step finish their move here, through whatever stands in their way.
import { CELL_RANGES, cellRanges } from "../../state/cellRanges";
import { heatPair } from "../../state/chunks";
import { PARTICLE_FLAGS } from "../../state/codes";
import type { ContactStats } from "../../state/kernelRecords";
import type { SimState } from "../../state/SimState";
import { noteCorrection } from "./bondLaw";
import { bondBetween, noteImpact, touchDistance } from "./contactLaw";
import { noteFirstContact } from "./contacts";
import type { FlightList } from "./flightList";
import { groundSlip } from "./integrate";
import { IMPACT_MERGE2, IMPACT_SPEED, LIQUID_CONTACT, SLIP, STEP_LIMIT } from "./lawNumbers";

const { LIQUID, PINNED, SUBSTEPPED } = PARTICLE_FLAGS;

/** Ways shorter than this share of the lattice spacing are none. */
const NO_WAY = 1e-6;
/** Contact distance plus the farthest push, in lattice spacings: beyond that a candidate can't be met. */
const MEETING_REACH = 1.4;
/** Legs after which a flight ends wherever it is. */
const MAX_LEGS = 1048576;

/** The flight under way, and what the sweep has added up. One record for all sweeps. */
const air = {
  /** The particle. */
  c: 0,
  /** Where it is, m, and its velocity, m/s. */
  x: 0,
  y: 0,
  vx: 0,
  vy: 0,
  /** Where the current step takes it, pushes included. */
  toX: 0,
  toY: 0,
  /** It has run into something that can move. */
  met: false,
  pairs: 0,
  /** J */
  frictionWork: 0,
  heat: 0,
};

/** A box, and the part of a leg that lies inside it. */
const slab = { minX: 0, minY: 0, maxX: 0, maxY: 0, enter: 0, leave: 0 };

/**
 * Flies each cut move to its end: freely where nothing can be met, else in short steps that push what they meet.
 * `heatBudget` is the heat, J, that contacts may still give in this substep.
 */
export function sweepFlights(
  state: SimState,
  dt: number,
  flight: FlightList,
  contactStats: ContactStats,
  heatBudget: number,
  groundY: number | null,
  friction: number,
  awayBox: readonly number[] | null,
): void {
  const { posX, posY, prevX, prevY, invMass, h } = state;
  const floor = groundY === null ? Number.NEGATIVE_INFINITY : groundY + h / 2;
  air.pairs = 0;
  air.frictionWork = 0;
  air.heat = 0;
  boxCandidates(state);
  for (let f = 0; f < flight.count; f++) {
    const c = flight.idx[f];
    // Taken out of the run since it took off.
    if (invMass[c] === 0) continue;
    const vx = flight.vx[f];
    const vy = flight.vy[f];
    air.c = c;
    air.x = posX[c];
    air.y = posY[c];
    // What bonds and contacts have moved it since then counts as velocity.
    air.vx = vx + (air.x - flight.ex[f]) / dt;
    air.vy = vy + (air.y - flight.ey[f]) / dt;
    air.met = false;
    let left = dt - flight.frac[f] * dt;
    if (awayBox !== null && staysOutside(awayBox, left, floor + h)) {
      air.x += air.vx * left;
      air.y += air.vy * left;
      left = 0;
    }
    if (left > 0) {
      fly(state, dt, left, vx * dt, vy * dt, contactStats, heatBudget, floor, friction);
    }
    posX[c] = air.x;
    posY[c] = air.y;
    prevX[c] = air.x - air.vx * dt;
    prevY[c] = air.y - air.vy * dt;
  }
  contactStats.contactPairs += air.pairs;
  contactStats.frictionWork += air.frictionWork;
  contactStats.contactHeat += air.heat;
}

/** The box within which a flight can meet a contact candidate; without any, it is empty. */
function boxCandidates(state: SimState): void {
  const { candList, candKey, posX, posY, flags } = state;
  const { candCount, hashMask } = state.pass;
  let minX = Number.POSITIVE_INFINITY;
  let minY = Number.POSITIVE_INFINITY;
  let maxX = Number.NEGATIVE_INFINITY;
  let maxY = Number.NEGATIVE_INFINITY;
  for (let k = 0; k < candCount; k++) {
    const p = candList[k];
    const x = posX[p];
    const y = posY[p];
    if (x >= minX && x <= maxX && y >= minY && y <= maxY) continue;
    if (candKey[k] > hashMask || (flags[p] & SUBSTEPPED) !== 0) continue;
    if (x < minX) minX = x;
    if (x > maxX) maxX = x;
    if (y < minY) minY = y;
    if (y > maxY) maxY = y;
  }
  const reach = MEETING_REACH * state.h;
  slab.minX = minX - reach;
  slab.minY = minY - reach;
  slab.maxX = maxX + reach;
  slab.maxY = maxY + reach;
}

/** The whole way lies on one side of the box, above `clear`. */
function staysOutside(box: readonly number[], time: number, clear: number): boolean {
  const { x, y } = air;
  const x1 = x + air.vx * time;
  const y1 = y + air.vy * time;
  if (!(y > clear && y1 > clear)) return false;
  return (
    (x < box[0] && x1 < box[0]) ||
    (x > box[2] && x1 > box[2]) ||
    (y < box[1] && y1 < box[1]) ||
    (y > box[3] && y1 > box[3])
  );
}

/**
 * Spends the time that is left of the flight. It ends where the particle leaves the box around its uncut move
 * (moveX, moveY): the contact candidates were gathered for no more than that.
 */
function fly(
  state: SimState,
  dt: number,
  time: number,
  moveX: number,
  moveY: number,
  stats: ContactStats,
  heatBudget: number,
  floor: number,
  friction: number,
): void {
  const { h } = state;
  const startX = state.prevX[air.c];
  const startY = state.prevY[air.c];
  const minX = Math.min(startX, startX + moveX) - h;
  const minY = Math.min(startY, startY + moveY) - h;
  const maxX = Math.max(startX, startX + moveX) + h;
  const maxY = Math.max(startY, startY + moveY) + h;
  const stepLimit = STEP_LIMIT * h;
  let left = time;
  for (let legs = 0; left > 0 && legs < MAX_LEGS; legs++) {
    const speed = Math.sqrt(air.vx * air.vx + air.vy * air.vy);
    const out = Math.min(timeInside(air.x, air.vx, minX, maxX), timeInside(air.y, air.vy, minY, maxY));
    if (out * speed <= NO_WAY * h) return;
    const leg = Math.min(out, left);
    const free = Math.min(timeToCandidates(leg), timeToGround(floor + h));
    if (free * speed > NO_WAY * h) {
      const span = Math.min(free, leg);
      air.x += air.vx * span;
      air.y += air.vy * span;
      left = span === left ? 0 : left - span;
      continue;
    }
    const steps = speed * leg > stepLimit ? Math.ceil((speed * leg) / stepLimit) : 1;
    const step = leg / steps;
    stepThrough(state, dt, step, stats, heatBudget, floor, friction);
    left = leg === left ? step * (steps - 1) : left - step;
    if (air.met) return;
  }
}

/** How long a coordinate that changes at `v` stays between two bounds. */
function timeInside(at: number, v: number, min: number, max: number): number {
  if (v === 0) return Number.POSITIVE_INFINITY;
  return ((v > 0 ? max : min) - at) / v;
}

/** When the flight enters the candidates' box, if it does within the leg. */
function timeToCandidates(leg: number): number {
  slab.enter = 0;
  slab.leave = leg;
  cutToSlab(air.x, air.vx, slab.minX, slab.maxX);
  cutToSlab(air.y, air.vy, slab.minY, slab.maxY);
  return slab.enter <= slab.leave ? slab.enter : Number.POSITIVE_INFINITY;
}

/** Keeps of the leg what lies between two bounds on one axis. */
function cutToSlab(at: number, v: number, min: number, max: number): void {
  if (v === 0) {
    if (!(at >= min && at <= max)) slab.enter = Number.POSITIVE_INFINITY;
    return;
  }
  const enter = ((v > 0 ? min : max) - at) / v;
  const leave = ((v > 0 ? max : min) - at) / v;
  if (enter > slab.enter) slab.enter = enter;
  if (leave < slab.leave) slab.leave = leave;
}

/** When the flight comes down to a height; 0 when it is there already. */
function timeToGround(height: number): number {
  if (!(air.y > height)) return 0;
  return air.vy < 0 ? (height - air.y) / air.vy : Number.POSITIVE_INFINITY;
}

/** One short step: the particle pushes away whatever stands where it arrives. */
function stepThrough(
  state: SimState,
  dt: number,
  step: number,
  stats: ContactStats,
  heatBudget: number,
  floor: number,
  friction: number,
): void {
  const { h, posX, posY, flags, cellEntries, bState } = state;
  const { c } = air;
  air.toX = air.x + air.vx * step;
  air.toY = air.y + air.vy * step;
  const inv = 1 / h;
  const ranges = cellRanges(state, Math.floor(air.toX * inv), Math.floor(air.toY * inv), 1);
  for (let range = 0; range < ranges; range++) {
    const end = CELL_RANGES[2 * range + 1];
    for (let e = CELL_RANGES[2 * range]; e < end; e++) {
      const r = cellEntries[e];
      if (r === c || (flags[r] & SUBSTEPPED) !== 0) continue;
      const dx = air.toX - posX[r];
      const dy = air.toY - posY[r];
      const d2 = dx * dx + dy * dy;
      if (!(d2 >= 1e-24 && d2 < h * h)) continue;
      const bond = bondBetween(state, c, r);
      if (bond >= 0 && bState[bond] !== 0) continue;
      const contact = (flags[c] & flags[r] & LIQUID) !== 0 ? LIQUID_CONTACT * h : touchDistance(state, h, bond);
      if (!(d2 < contact * contact)) continue;
      meet(state, dt, step, r, contact, Math.sqrt(d2), stats, heatBudget);
    }
  }
  if (air.toY < floor) {
    const lift = floor - air.toY;
    air.toY = floor;
    air.toX -= groundSlip(air.toX - air.x, lift, friction);
  }
  air.vx = (air.toX - air.x) / step;
  air.vy = (air.toY - air.y) / step;
  air.x = air.toX;
  air.y = air.toY;
}

/**
 * The contact law between the flight and a particle `r` in its way. The flight lives by the step, the other particle by
 * the substep: its previous position moves against each push, so that its velocity changes by push / step.
 */
function meet(
  state: SimState,
  dt: number,
  step: number,
  r: number,
  contact: number,
  distance: number,
  stats: ContactStats,
  heatBudget: number,
): void {
  const { h, posX, posY, prevX, prevY, invMass, mass, fric, flags, matId, matTm, chunkOf, bodyId, contactCount, pass } =
    state;
  const { c } = air;
  const nx = (air.toX - posX[r]) / distance;
  const ny = (air.toY - posY[r]) / distance;
  const overlap = contact - distance;

  // New overlap is pushed apart at once, as far as the two really closed in; old overlap gently.
  const fromX = air.x - posX[r];
  const fromY = air.y - posY[r];
  const before = contact - Math.sqrt(fromX * fromX + fromY * fromY);
  const closing = ((posX[r] - prevX[r]) / dt - air.vx) * nx + ((posY[r] - prevY[r]) / dt - air.vy) * ny;
  const fresh = Math.min(overlap - Math.min(Math.max(before, 0), overlap), Math.max(closing, 0) * step);
  const relaxed = Math.min(overlap - fresh, pass.relaxSpeed * step);
  const speed = fresh / step;
  if (fresh > 0 && invMass[r] === 0 && (flags[r] & PINNED) !== 0 && state.pinRelease) {
    state.pinRelease.hit(state, r, (speed * mass[c]) / (mass[c] + mass[r]));
  }
  const invC = invMass[c];
  const invR = invMass[r];
  const inv = invC + invR;
  if (fresh > 0 && invR > 0) air.met = true;

  const push = Math.min(fresh + relaxed, (STEP_LIMIT * h * inv) / Math.max(invC, invR));
  const pushC = (invC * push) / inv;
  const pushR = (invR * push) / inv;
  const lag = dt / step - 1;
  const liquid = (flags[c] & flags[r] & LIQUID) !== 0;
  // Liquids by nature part from an old overlap without gaining speed by it.
  const still =
    liquid && relaxed > 0 && matTm[matId[c]] === 0 && matTm[matId[r]] === 0 ? Math.min(relaxed, push) / push : 0;
  air.toX += pushC * nx;
  air.toY += pushC * ny;
  air.x += still * pushC * nx;
  air.y += still * pushC * ny;
  posX[r] -= pushR * nx;
  posY[r] -= pushR * ny;
  prevX[r] += (lag * (1 - still) - still) * pushR * nx;
  prevY[r] += (lag * (1 - still) - still) * pushR * ny;

  const blow = (0.5 * speed * speed) / inv;
  if (speed > IMPACT_SPEED && !liquid) noteImpact(state, air.toX, air.toY, blow, IMPACT_MERGE2 * h * h);

  const slipX = air.toX - air.x - ((posX[r] - prevX[r]) / dt) * step;
  const slipY = air.toY - air.y - ((posY[r] - prevY[r]) / dt) * step;
  const apart = slipX * nx + slipY * ny;
  const tx = slipX - apart * nx;
  const ty = slipY - apart * ny;
  const slip = Math.sqrt(tx * tx + ty * ty);
  const limit = 0.5 * (fric[c] + fric[r]) * overlap;
  const share = slip > limit ? (SLIP * limit) / slip : 1;
  const dragC = (share * invC) / inv;
  const dragR = (share * invR) / inv;
  air.toX -= dragC * tx;
  air.toY -= dragC * ty;
  posX[r] += dragR * tx;
  posY[r] += dragR * ty;
  prevX[r] -= lag * dragR * tx;
  prevY[r] -= lag * dragR * ty;
  const frictionWork = (0.5 * share * (2 - share) * slip * slip) / (step * step * inv);
  air.frictionWork += frictionWork;

  const heat = pass.contactHeat * blow + frictionWork;
  if (heat > 0 && air.heat < heatBudget) {
    heatPair(state, c, r, heat);
    air.heat += heat;
  }
  air.pairs++;
  const pushed = (pushR + dragR * slip) * (1 + lag);
  noteCorrection(state, chunkOf[c], pushC);
  noteCorrection(state, chunkOf[r], pushed);
  if (bodyId[c] === bodyId[r]) return;
  contactCount[c]++;
  contactCount[r]++;
  if (!stats.firstContact) {
    noteFirstContact(state, stats, bodyId[c], bodyId[r], 0.5 * (air.toX + posX[r]), 0.5 * (air.toY + posY[r]));
  }
}
