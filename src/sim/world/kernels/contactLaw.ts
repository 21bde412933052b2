// What two particles do that touch without a bond, and what comes of it. The compiled core reads this file, too.
import { heatPair, wakeChunk } from "../../state/chunks";
import { MAX_IMPACTS, PARTICLE_FLAGS } from "../../state/codes";
import type { ContactCounts } from "../../state/passes";
import type { StateViews } from "../../state/stateViews";
import {
  BLEND,
  CROWDED2,
  IMPACT_MERGE2,
  IMPACT_SPEED,
  LIQUID_CONTACT,
  LIQUID_REACH,
  LIQUID_RELAX_SPEED,
  LIQUID_REST,
  PRESSED_BLEND,
  SLIP,
  STEP_LIMIT,
  WAKE_PUSH,
} from "./lawNumbers";

/**
 * What a pair does beyond moving its two particles. The orders of work differ in nothing else, and a recorder in this
 * place lets threads write these effects down for a replay in the serial order.
 */
export interface ContactEffects {
  /** Marks of the chunks that count as awake, though their turn to wake has yet to come. */
  woken(state: StateViews): U8s;
  counts(state: StateViews): ContactCounts;
  /** A particle of the chunk was pushed so far, m. */
  push(state: StateViews, chunk: i32, awake: boolean, distance: number): void;
  /** Two particles touched at (x, y), with this energy of impact (0 for a soft touch), friction work and heat, J. */
  touch(state: StateViews, a: i32, b: i32, x: number, y: number, impact: number, friction: number, heat: number): void;
}

/**
 * The bond between two particles, intact or broken; −1 without one. It stands in slot d of its first particle and in
 * slot d + 3 of its second: the two share its number.
 */
export function bondBetween(state: StateViews, a: i32, b: i32): i32 {
  const nbrBond = state.nbrBond;
  for (let d = 0; d < 3; d++) {
    const ahead = nbrBond[6 * a + d];
    if (ahead >= 0 && ahead === nbrBond[6 * b + d + 3]) return ahead;
    const behind = nbrBond[6 * a + d + 3];
    if (behind >= 0 && behind === nbrBond[6 * b + d]) return behind;
  }
  return -1;
}

/**
 * The distance at which two solid particles touch, m. What a brittle bond has held closer stays so when it breaks: pushed
 * apart, the two would break the bonds beside, and a crack would run through all there is.
 */
export function touchDistance(state: StateViews, h: number, bond: i32): number {
  if (bond < 0 || state.bmBrittle[state.bMat[bond]] === 0 || state.bRest[bond] > h) return h;
  return state.bRest[bond];
}

/**
 * The law of a pair that no intact bond joins. (x, y) is where `a` stood when its turn began: its pairs are measured from
 * there, unless they have moved it far since.
 */
export function solvePair<Effects extends ContactEffects>(
  state: StateViews,
  effects: Effects,
  a: i32,
  b: i32,
  bond: i32,
  x: number,
  y: number,
  awakeA: boolean,
): void {
  const pass = state.pass;
  const h = pass.h;
  const dt = pass.dt;
  const posX = state.posX;
  const posY = state.posY;
  const prevX = state.prevX;
  const prevY = state.prevY;
  const invMass = state.invMass;
  const fric = state.fric;
  const chunkOf = state.chunkOf;
  const awakeB = state.chunkActive[chunkOf[b]] !== 0;
  if (!awakeA) state.chunkStamp[chunkOf[a]] = pass.renderFrame as i32;
  if (!awakeB) state.chunkStamp[chunkOf[b]] = pass.renderFrame as i32;
  let dx = x - posX[b];
  let dy = y - posY[b];
  const movedX = posX[a] - x;
  const movedY = posY[a] - y;
  // In a crowd, the pushes of all its neighbours would throw it out much faster than it was pressed in.
  if (movedX * movedX + movedY * movedY > CROWDED2 * h * h) {
    dx = posX[a] - posX[b];
    dy = posY[a] - posY[b];
  }
  const d = Math.sqrt(dx * dx + dy * dy);
  // The pushes may have brought the two to one place.
  if (!(d >= 1e-12)) return;
  // Points towards a.
  const nx = dx / d;
  const ny = dy / d;
  const foreign = state.bodyId[a] !== state.bodyId[b];

  let contact = touchDistance(state, h, bond);
  let relaxSpeed = pass.relaxSpeed;
  // Under pressure, a liquid would seep into the walls around it.
  const seeps = ((state.flags[a] ^ state.flags[b]) & PARTICLE_FLAGS.LIQUID) !== 0;
  if (seeps && relaxSpeed < LIQUID_RELAX_SPEED) relaxSpeed = LIQUID_RELAX_SPEED;
  const liquid = (state.flags[a] & state.flags[b] & PARTICLE_FLAGS.LIQUID) !== 0;
  if (liquid) {
    contact = LIQUID_CONTACT * h;
    const byNature = state.matTm[state.matId[a]] === 0 && state.matTm[state.matId[b]] === 0;
    if (byNature) relaxSpeed = LIQUID_RELAX_SPEED;
    blendMotion(state, a, b, byNature, byNature && d < contact ? PRESSED_BLEND : BLEND * pass.viscosity);
    if (d >= contact) {
      if (foreign) countContact(state, a, b);
      if (d < LIQUID_REST * h) return;
      cohere(state, h, a, b, byNature, nx, ny, d, pass.cohesionSpeed * dt);
      effects.counts(state).pairs += 1;
      return;
    }
  }
  const overlap = contact - d;
  if (!(overlap > 0)) return;

  // What overlapped before this substep is pushed apart gently, what is new at once: only that is a blow.
  const px = prevX[a] - prevX[b];
  const py = prevY[a] - prevY[b];
  let old = contact - Math.sqrt(px * px + py * py);
  if (old < 0) old = 0;
  if (old > overlap) old = overlap;
  const fresh = overlap - old;
  let relaxed = relaxSpeed * dt;
  if (old < relaxed) relaxed = old;
  let push = fresh + relaxed;
  const invA = invMass[a];
  const invB = invMass[b];
  const inv = invA + invB;
  let lighter = invA;
  if (invB > lighter) lighter = invB;
  if ((push * lighter) / inv > STEP_LIMIT * h) push = (STEP_LIMIT * h * inv) / lighter;
  const pushA = (invA * push) / inv;
  const pushB = (invB * push) / inv;
  let ax = posX[a] + pushA * nx;
  let ay = posY[a] + pushA * ny;
  let bx = posX[b] - pushB * nx;
  let by = posY[b] - pushB * ny;

  const speed = fresh / dt;
  const blow = (0.5 * speed * speed) / inv;

  // Friction stops the slip along the surface as far as its limit goes.
  const slipX = ax - prevX[a] - (bx - prevX[b]);
  const slipY = ay - prevY[a] - (by - prevY[b]);
  const apart = slipX * nx + slipY * ny;
  const tx = slipX - apart * nx;
  const ty = slipY - apart * ny;
  const slip2 = tx * tx + ty * ty;
  let friction: number = 0;
  if (slip2 > 1e-30) {
    const limit = 0.5 * (fric[a] + fric[b]) * overlap;
    const slip = Math.sqrt(slip2);
    const share = slip > limit ? (SLIP * limit) / slip : 1;
    ax -= (invA / inv) * share * tx;
    ay -= (invA / inv) * share * ty;
    bx += (invB / inv) * share * tx;
    by += (invB / inv) * share * ty;
    friction = (0.5 * share * (2 - share) * slip2) / (dt * dt * inv);
  }
  posX[a] = ax;
  posY[a] = ay;
  posX[b] = bx;
  posY[b] = by;

  const impact = speed > IMPACT_SPEED && !liquid ? blow : 0;
  effects.touch(state, a, b, x, y, impact, friction, pass.contactHeat * blow + friction);
  if (foreign) countContact(state, a, b);
  effects.counts(state).pairs += 1;
  effects.push(state, chunkOf[a], awakeA, pushA);
  effects.push(state, chunkOf[b], awakeB, pushB);
}

/** Evens out the motion of two liquid particles. */
function blendMotion(state: StateViews, a: i32, b: i32, byNature: boolean, share: number): void {
  if (!(share > 0)) return;
  const slipX = state.posX[a] - state.prevX[a] - (state.posX[b] - state.prevX[b]);
  const slipY = state.posY[a] - state.prevY[a] - (state.posY[b] - state.prevY[b]);
  moveApart(state, a, b, byNature, -share * slipX, -share * slipY);
}

/** Draws two liquid particles together, less the farther they are apart. */
function cohere(
  state: StateViews,
  h: number,
  a: i32,
  b: i32,
  byNature: boolean,
  nx: number,
  ny: number,
  d: number,
  most: number,
): void {
  const rest = LIQUID_REST * h;
  const reach = LIQUID_REACH * h;
  const pull = most * ((reach - d) / (reach - rest));
  if (!(pull > 0)) return;
  let way = (d - rest) * 0.5;
  if (pull < way) way = pull;
  moveApart(state, a, b, byNature, -way * nx, -way * ny);
}

/**
 * Moves two liquid particles against each other by (x, y): the lighter one further, so that momentum stays. Molten matter
 * still shares the way evenly, since that decides how deep jets and rods get.
 */
function moveApart(state: StateViews, a: i32, b: i32, byNature: boolean, x: number, y: number): void {
  const posX = state.posX;
  const posY = state.posY;
  const invA = state.invMass[a];
  const invB = state.invMass[b];
  const shareA = byNature ? (2 * invA) / (invA + invB) : 1;
  const shareB = byNature ? (2 * invB) / (invA + invB) : 1;
  posX[a] += shareA * x;
  posY[a] += shareA * y;
  posX[b] -= shareB * x;
  posY[b] -= shareB * y;
}

function countContact(state: StateViews, a: i32, b: i32): void {
  state.contactCount[a]++;
  state.contactCount[b]++;
}

/** Adds a touch to the impacts and totals, and gives its heat while there is some to give. */
export function bookTouch(
  state: StateViews,
  a: i32,
  b: i32,
  x: number,
  y: number,
  impact: number,
  friction: number,
  heat: number,
): void {
  const pass = state.pass;
  const counts = state.contactCounts;
  if (impact > 0) noteImpact(state, x, y, impact, IMPACT_MERGE2 * pass.h * pass.h);
  counts.frictionWork += friction;
  if (heat > 0 && counts.heatWork < pass.heatBudget) {
    heatPair(state, a, b, heat);
    counts.heatWork += heat;
  }
}

/** Does all that a touch brings at once. */
export function touchNow(
  state: StateViews,
  a: i32,
  b: i32,
  x: number,
  y: number,
  impact: number,
  friction: number,
  heat: number,
): void {
  bookTouch(state, a, b, x, y, impact, friction, heat);
  const bodyA = state.bodyId[a];
  const bodyB = state.bodyId[b];
  if (state.contactCounts.met === 0 && bodyA !== bodyB) {
    noteMeeting(state, bodyA, bodyB, 0.5 * (x + state.posX[b]), 0.5 * (y + state.posY[b]));
  }
}

/** Two bodies meet for the first time in the pass. */
export function noteMeeting(state: StateViews, bodyA: number, bodyB: number, x: number, y: number): void {
  const counts = state.contactCounts;
  counts.met = 1;
  counts.fcX = x;
  counts.fcY = y;
  counts.fcBodyA = bodyA;
  counts.fcBodyB = bodyB;
}

/** Adds a blow to the first impact nearby; when there are no more, to the nearest one. */
export function noteImpact(state: StateViews, x: number, y: number, energy: number, mergeRadius2: number): void {
  const impactE = state.impactE;
  const impactX = state.impactX;
  const impactY = state.impactY;
  const impactAtX = state.impactAtX;
  const impactAtY = state.impactAtY;
  const count = state.impactCount[0];
  let slot: i32 = -1;
  let nearest = Infinity;
  for (let s = 0; s < count; s++) {
    const dx = x - impactAtX[s];
    const dy = y - impactAtY[s];
    const d2 = dx * dx + dy * dy;
    if (d2 < nearest) {
      nearest = d2;
      slot = s;
    }
    if (d2 < mergeRadius2) break;
  }
  if (!(nearest < mergeRadius2) && count < MAX_IMPACTS) {
    slot = count;
    state.impactCount[0] = count + 1;
    impactE[slot] = 0;
    impactX[slot] = 0;
    impactY[slot] = 0;
    impactAtX[slot] = x;
    impactAtY[slot] = y;
  }
  // A blow that is nowhere is lost.
  if (slot < 0) return;
  impactE[slot] += energy;
  impactX[slot] += energy * x;
  impactY[slot] += energy * y;
}

/** List order: a pushed chunk wakes at once. */
export function pushNow(state: StateViews, chunk: i32, awake: boolean, distance: number): void {
  if (distance > state.chunkMaxCorr[chunk]) state.chunkMaxCorr[chunk] = distance;
  if (!awake && distance > WAKE_PUSH * state.pass.h) wakeChunk(state, chunk);
}
