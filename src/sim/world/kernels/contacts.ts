// Contacts push apart what touches without a bond, with friction, heat, and the pull and drag of liquids. They correct
// positions; velocities follow from the way that a particle has made.
import { CELL_RANGES, cellRanges } from "../../state/cellRanges";
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import type { ContactParams, ContactStats } from "../../state/kernelRecords";
import type { SimState } from "../../state/SimState";
import { contactCore } from "./contactIndex";
import { noteImpact } from "./contactLaw";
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

const { LIQUID } = PARTICLE_FLAGS;

/** The totals of a solve under way and the lengths of its chunk lists in the state. */
export interface StripStats {
  pairs: number;
  /** J */
  frictionWork: number;
  heatWork: number;
  /** Entries in `stripWokenList`, `wakeList` and `passTouched`. */
  nStrip: number;
  nWake: number;
  nTouched: number;
}

/**
 * What a pair does beyond moving its two particles. The orders of work differ in nothing else, and a recorder in this
 * place lets threads write these effects down for a replay in the serial order.
 */
export interface ContactEffects {
  /** Marks of the chunks that count as awake, though their turn to wake has yet to come. */
  woken(state: SimState): Uint8Array;
  /** A particle of the chunk was pushed so far, m. */
  push(state: SimState, totals: StripStats, chunk: number, awake: boolean, distance: number): void;
  /** Two particles touched at (x, y), with this energy of impact (0 for a soft touch), friction work and heat, J. */
  touch(
    state: SimState,
    stats: ContactStats,
    params: ContactParams,
    totals: StripStats,
    a: number,
    b: number,
    x: number,
    y: number,
    impact: number,
    friction: number,
    heat: number,
  ): void;
}

/** List order: a pushed chunk wakes at once. */
const AT_ONCE: ContactEffects = { woken: stripMarks, push: pushNow, touch: touchNow };

const totals = newStripStats();

export function newStripStats(): StripStats {
  return { pairs: 0, frictionWork: 0, heatWork: 0, nStrip: 0, nWake: 0, nTouched: 0 };
}

export function newContactStats(): ContactStats {
  return {
    firstContact: false,
    fcTime: -1,
    fcX: 0,
    fcY: 0,
    fcBodyA: -1,
    fcBodyB: -1,
    contactPairs: 0,
    frictionWork: 0,
    contactHeat: 0,
    simTime: 0,
  };
}

/** Solves the contacts of the awake candidates one after another. */
export function solveContacts(state: SimState, dt: number, stats: ContactStats, params: ContactParams): void {
  const core = contactCore(state);
  if (core) {
    core.contactsList(state, dt, stats, params);
    return;
  }
  const { posX, posY, candActive, candActiveCount } = state;
  const inv = 1 / state.h;
  startTotals(totals);
  for (let k = 0; k < candActiveCount; k++) {
    const a = candActive[k];
    solveParticle(state, dt, stats, params, totals, AT_ONCE, a, Math.floor(posX[a] * inv), Math.floor(posY[a] * inv));
  }
  bookTotals(totals, stats);
}

export function startTotals(totals: StripStats): void {
  totals.pairs = 0;
  totals.frictionWork = 0;
  totals.heatWork = 0;
  totals.nStrip = 0;
  totals.nWake = 0;
  totals.nTouched = 0;
}

/** Writes what a solve has done into the run's record. */
export function bookTotals(totals: StripStats, stats: ContactStats): void {
  stats.contactPairs = totals.pairs;
  stats.frictionWork += totals.frictionWork;
  stats.contactHeat += totals.heatWork;
}

/** Solves the pairs of an awake candidate with everything around its cell (cx, cy). */
export function solveParticle(
  state: SimState,
  dt: number,
  stats: ContactStats,
  params: ContactParams,
  totals: StripStats,
  effects: ContactEffects,
  a: number,
  cx: number,
  cy: number,
): void {
  const { h, posX, posY, invMass, flags, chunkOf, chunkActive, cellEntries } = state;
  const woken = effects.woken(state);
  const x = posX[a];
  const y = posY[a];
  const awake = chunkActive[chunkOf[a]] !== 0;
  const liquid = flags[a] & LIQUID;
  const reach2 = h * h;
  const liquidReach2 = LIQUID_REACH * h * (LIQUID_REACH * h);
  const ranges = cellRanges(state, cx, cy, 1);
  for (let r = 0; r < ranges; r++) {
    const end = CELL_RANGES[2 * r + 1];
    for (let e = CELL_RANGES[2 * r]; e < end; e++) {
      const b = cellEntries[e];
      if (b === a) continue;
      // Two awake candidates meet once, in the turn of the lower one.
      if (b < a && (chunkActive[chunkOf[b]] !== 0 || woken[chunkOf[b]] !== 0)) continue;
      const dx = x - posX[b];
      const dy = y - posY[b];
      const d2 = dx * dx + dy * dy;
      if (!(d2 >= 1e-24 && d2 < ((liquid & flags[b]) === 0 ? reach2 : liquidReach2))) continue;
      if (invMass[a] + invMass[b] === 0 || areBonded(state, a, b)) continue;
      solvePair(state, dt, stats, params, totals, effects, a, b, x, y, awake);
    }
  }
}

function areBonded(state: SimState, a: number, b: number): boolean {
  const { nbrBond, bState, bI, bJ } = state;
  for (let slot = 6 * a; slot < 6 * a + 6; slot++) {
    const bond = nbrBond[slot];
    if (bond >= 0 && (bI[bond] === b || bJ[bond] === b)) return bState[bond] !== 0;
  }
  return false;
}

/**
 * The law of a pair. (x, y) is where `a` stood when its turn began: its pairs are measured from there, unless they have
 * moved it far since.
 */
function solvePair(
  state: SimState,
  dt: number,
  stats: ContactStats,
  params: ContactParams,
  totals: StripStats,
  effects: ContactEffects,
  a: number,
  b: number,
  x: number,
  y: number,
  awakeA: boolean,
): void {
  const { h, posX, posY, prevX, prevY, invMass, fric, flags, matId, matTm, bodyId, chunkOf } = state;
  const awakeB = state.chunkActive[chunkOf[b]] !== 0;
  if (!awakeA) state.chunkStamp[chunkOf[a]] = state.renderFrame;
  if (!awakeB) state.chunkStamp[chunkOf[b]] = state.renderFrame;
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
  const foreign = bodyId[a] !== bodyId[b];

  let contact = h;
  let relaxSpeed = params.relaxSpeed;
  const liquid = (flags[a] & flags[b] & LIQUID) !== 0;
  if (liquid) {
    contact = LIQUID_CONTACT * h;
    const byNature = matTm[matId[a]] === 0 && matTm[matId[b]] === 0;
    if (byNature) relaxSpeed = LIQUID_RELAX_SPEED;
    blendMotion(state, a, b, byNature && d < contact ? PRESSED_BLEND : BLEND * params.viscosity);
    if (d >= contact) {
      if (foreign) countContact(state, a, b);
      if (d < LIQUID_REST * h) return;
      cohere(state, a, b, nx, ny, d, params.cohesionSpeed * dt);
      totals.pairs++;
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
  let friction = 0;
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
  effects.touch(state, stats, params, totals, a, b, x, y, impact, friction, params.contactHeat * blow + friction);
  if (foreign) countContact(state, a, b);
  totals.pairs++;
  if (pushA > state.diagContactCorr) state.diagContactCorr = pushA;
  if (pushB > state.diagContactCorr) state.diagContactCorr = pushB;
  effects.push(state, totals, chunkOf[a], awakeA, pushA);
  effects.push(state, totals, chunkOf[b], awakeB, pushB);
}

/** Evens out the motion of two liquid particles. */
function blendMotion(state: SimState, a: number, b: number, share: number): void {
  if (!(share > 0)) return;
  const { posX, posY, prevX, prevY } = state;
  const rx = share * (posX[a] - prevX[a] - (posX[b] - prevX[b]));
  const ry = share * (posY[a] - prevY[a] - (posY[b] - prevY[b]));
  posX[a] -= rx;
  posY[a] -= ry;
  posX[b] += rx;
  posY[b] += ry;
}

/** Draws two liquid particles together, less the farther they are apart. */
function cohere(state: SimState, a: number, b: number, nx: number, ny: number, d: number, most: number): void {
  const { h, posX, posY } = state;
  const rest = LIQUID_REST * h;
  const reach = LIQUID_REACH * h;
  const pull = most * ((reach - d) / (reach - rest));
  if (!(pull > 0)) return;
  let way = (d - rest) * 0.5;
  if (pull < way) way = pull;
  posX[a] -= way * nx;
  posY[a] -= way * ny;
  posX[b] += way * nx;
  posY[b] += way * ny;
}

function countContact(state: SimState, a: number, b: number): void {
  state.contactCount[a]++;
  state.contactCount[b]++;
}

export function stripMarks(state: SimState): Uint8Array {
  return state.stripWoken;
}

export function touchNow(
  state: SimState,
  stats: ContactStats,
  params: ContactParams,
  totals: StripStats,
  a: number,
  b: number,
  x: number,
  y: number,
  impact: number,
  friction: number,
  heat: number,
): void {
  bookTouch(state, params, totals, a, b, x, y, impact, friction, heat);
  if (!stats.firstContact && state.bodyId[a] !== state.bodyId[b]) {
    const { posX, posY, bodyId } = state;
    noteFirstContact(state, stats, bodyId[a], bodyId[b], 0.5 * (x + posX[b]), 0.5 * (y + posY[b]));
  }
}

/** Adds a touch to the substep's impacts and totals, and gives its heat while there is some to give. */
export function bookTouch(
  state: SimState,
  params: ContactParams,
  totals: StripStats,
  a: number,
  b: number,
  x: number,
  y: number,
  impact: number,
  friction: number,
  heat: number,
): void {
  if (impact > 0) noteImpact(state, x, y, impact, IMPACT_MERGE2 * state.h * state.h);
  totals.frictionWork += friction;
  if (heat > 0 && totals.heatWork < params.heatBudget) {
    heatPair(state, a, b, heat);
    totals.heatWork += heat;
  }
}

/** Shares heat, J, between two particles. */
export function heatPair(state: SimState, a: number, b: number, heat: number): void {
  const { temp, invHeatCap, chunkOf, chunkThermal } = state;
  temp[a] += 0.5 * heat * invHeatCap[a];
  temp[b] += 0.5 * heat * invHeatCap[b];
  chunkThermal[chunkOf[a]] = 1;
  chunkThermal[chunkOf[b]] = 1;
}

/** Two bodies meet for the first time in the run. */
export function noteFirstContact(
  state: SimState,
  stats: ContactStats,
  bodyA: number,
  bodyB: number,
  x: number,
  y: number,
): void {
  stats.firstContact = true;
  stats.fcTime = stats.simTime;
  stats.fcX = x;
  stats.fcY = y;
  stats.fcBodyA = bodyA;
  stats.fcBodyB = bodyB;
  state.pushEvent(SIM_EVENT.FIRST_CONTACT, x, y, 0);
}

function pushNow(state: SimState, _totals: StripStats, chunk: number, awake: boolean, distance: number): void {
  if (distance > state.chunkMaxCorr[chunk]) state.chunkMaxCorr[chunk] = distance;
  if (!awake && distance > WAKE_PUSH * state.h) state.wakeChunk(chunk);
}
