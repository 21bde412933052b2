// Contacts push apart what touches without a bond. As `kernels/contacts.ts`.
import { PARTICLE_FLAGS } from "../../../state/codes";
import { noteImpact } from "../../kernels/contactLaw";
import {
  BLEND,
  CROWDED2,
  IMPACT_MERGE2,
  IMPACT_SPEED,
  LEAST_DISTANCE2,
  LIQUID_CONTACT,
  LIQUID_REACH,
  LIQUID_RELAX_SPEED,
  LIQUID_REST,
  PRESSED_BLEND,
  SLIP,
  STEP_LIMIT,
  WAKE_PUSH,
} from "../../kernels/lawNumbers";
import { ContactPass } from "../../kernels/passes";
import { SCRATCH_BYTES } from "../coreMap";
import { HASH_X, HASH_Y, toInt32 } from "./cells";
import { heatPair, wakeChunk } from "./chunks";
import { State, scratchOf } from "./layout";
import { add, and, both, isAtMost, isLess, mul, sub } from "./pairs";

/** List order: a pushed chunk wakes at once. */
@unmanaged
export class AtOnce {
  woken(state: State): U8s {
    return state.stripWoken;
  }
  touch(
    state: State,
    params: ContactPass,
    a: i32,
    b: i32,
    x: f64,
    y: f64,
    impact: f64,
    friction: f64,
    heat: f64,
  ): void {
    touchNow(state, params, a, b, x, y, impact, friction, heat);
  }
  push(state: State, params: ContactPass, chunk: i32, awake: boolean, distance: f64): void {
    if (distance > state.chunkMaxCorr[chunk]) state.chunkMaxCorr[chunk] = distance;
    if (!awake && distance > WAKE_PUSH * params.h) wakeChunk(state, chunk);
  }
}

export function solveContacts(state: State, params: ContactPass): void {
  const candActiveCount = <i32>params.candActiveCount;
  const inv = 1 / params.h;
  startTotals(params);
  for (let k = 0; k < candActiveCount; k++) {
    const a = state.candActive[k];
    const cx = Math.floor(state.posX[a] * inv);
    const cy = Math.floor(state.posY[a] * inv);
    solveParticle(state, params, changetype<AtOnce>(0), a, cx, cy);
  }
}

export function startTotals(params: ContactPass): void {
  params.pairs = 0;
  params.frictionWork = 0;
  params.heatWork = 0;
  params.nWake = 0;
  params.nTouched = 0;
}

/**
 * Solves the pairs of an awake candidate with everything around its cell (cx, cy). Most of what is there is too far away,
 * in no pattern that a processor could foresee: what is near is therefore sorted out without branches, and then looked
 * at closely.
 */
export function solveParticle<Effects>(
  state: State,
  params: ContactPass,
  effects: Effects,
  a: i32,
  cx: f64,
  cy: f64,
): void {
  const cellStart = state.cellStart;
  const indexW = <i32>params.indexW;
  // The entries around the cell: one range for each cell of the hashed table, one for each row of the dense grid. The key
  // of each is taken from a sum, which grows from cell to cell. It is off where a cell is no whole number of 53 bits, but
  // no particle gets that far.
  let ranges = 9;
  let span = 1;
  let bits = <i32>params.hashMask;
  let sum = (toInt32(cx) - 1) * HASH_X + (toInt32(cy) - 1) * HASH_Y;
  let step = HASH_X;
  if (indexW !== 0) {
    const column = cx - params.indexX0;
    const row = cy - params.indexY0;
    const left = column < 1 ? 0 : column - 1;
    const right = column + 1 >= indexW ? indexW - 1 : column + 1;
    const bottom = row < 1 ? 0 : row - 1;
    const top = row + 1 >= params.indexH ? params.indexH - 1 : row + 1;
    if (!(left <= right && bottom <= top)) return;
    ranges = <i32>(top - bottom) + 1;
    span = <i32>(right - left) + 1;
    bits = -1;
    sum = <i32>bottom * indexW + <i32>left;
    step = indexW;
  }
  const around = changetype<I32s>(scratchOf(params));
  const x = state.posX[a];
  const y = state.posY[a];
  const awake = state.chunkActive[state.chunkOf[a]] !== 0;
  let count = 0;
  for (let r = 0; r < ranges; r++) {
    const key = sum & bits;
    sum += r % 3 === 2 ? HASH_Y - 2 * HASH_X : step;
    let entry = cellStart[key];
    const end = cellStart[key + span];
    do {
      if (count > SCRATCH - 2 * COPIED) {
        meet(state, params, effects, a, x, y, awake, around, count);
        count = 0;
      }
      around.copy8(count, state.cellEntries, entry);
      count += min<i32>(end - entry, COPIED);
      entry += COPIED;
    } while (entry < end);
  }
  meet(state, params, effects, a, x, y, awake, around, count);
}

/** Particles that a thread's scratch list has room for. */
const SCRATCH: i32 = SCRATCH_BYTES / 4;
/** Entries are copied so many at a time, whether there are as many or not. */
const COPIED = 8;

/** Solves the pairs of `a` with those of the listed particles that it touches. */
function meet<Effects>(
  state: State,
  params: ContactPass,
  effects: Effects,
  a: i32,
  x: f64,
  y: f64,
  awake: boolean,
  around: I32s,
  count: i32,
): void {
  const h = params.h;
  const posX = state.posX;
  const posY = state.posY;
  const flags = state.flags;
  const chunkOf = state.chunkOf;
  const chunkActive = state.chunkActive;
  const woken = effects.woken(state);
  const liquid = flags[a] & PARTICLE_FLAGS.LIQUID;
  const reach2 = h * h;
  const liquidReach2 = LIQUID_REACH * h * (LIQUID_REACH * h);
  const near = nearOnes(state, around, count, a, x, y, liquid === 0 ? reach2 : liquidReach2);
  for (let k = 0; k < near; k++) {
    const b = around[k];
    if (b === a) continue;
    // Two awake candidates meet once, in the turn of the lower one.
    if (b < a && (chunkActive[chunkOf[b]] !== 0 || woken[chunkOf[b]] !== 0)) continue;
    // A particle that is listed twice has moved when its second turn comes.
    const dx = x - posX[b];
    const dy = y - posY[b];
    const d2 = dx * dx + dy * dy;
    if (!(d2 >= LEAST_DISTANCE2 && d2 < ((liquid & flags[b]) === 0 ? reach2 : liquidReach2))) continue;
    if (state.invMass[a] + state.invMass[b] === 0 || areBonded(state, a, b)) continue;
    solvePair(state, params, effects, a, b, x, y, awake);
  }
}

/** Moves the particles of a list that are nearer to (x, y) than `reach2` to its front; returns their number. */
function nearOnes(state: State, list: I32s, count: i32, a: i32, x: f64, y: f64, reach2: f64): i32 {
  const posX = state.posX;
  const posY = state.posY;
  const xs = both(x);
  const ys = both(y);
  const most = both(reach2);
  const least = both(LEAST_DISTANCE2);
  // Makes the number even.
  list[count] = a;
  let near = 0;
  for (let k = 0; k < count; k += 2) {
    const b0 = list[k];
    const b1 = list[k + 1];
    const dx = sub(xs, posX.pair(b0, b1));
    const dy = sub(ys, posY.pair(b0, b1));
    const d2 = add(mul(dx, dx), mul(dy, dy));
    const touching = i64x2.bitmask(and(isAtMost(least, d2), isLess(d2, most)));
    list[near] = b0;
    near += touching & 1;
    list[near] = b1;
    near += touching >>> 1;
  }
  return near;
}

/** A bond stands in slot d of its first particle and in slot d + 3 of its second: two bonded particles share its number. */
function areBonded(state: State, a: i32, b: i32): boolean {
  const nbrBond = state.nbrBond;
  for (let d = 0; d < 3; d++) {
    const ahead = nbrBond[6 * a + d];
    if (ahead >= 0 && ahead === nbrBond[6 * b + d + 3]) return state.bState[ahead] !== 0;
    const behind = nbrBond[6 * a + d + 3];
    if (behind >= 0 && behind === nbrBond[6 * b + d]) return state.bState[behind] !== 0;
  }
  return false;
}

function solvePair<Effects>(
  state: State,
  params: ContactPass,
  effects: Effects,
  a: i32,
  b: i32,
  x: f64,
  y: f64,
  awakeA: boolean,
): void {
  const h = params.h;
  const dt = params.dt;
  const posX = state.posX;
  const posY = state.posY;
  const prevX = state.prevX;
  const prevY = state.prevY;
  const invMass = state.invMass;
  const fric = state.fric;
  const chunkOf = state.chunkOf;
  const awakeB = state.chunkActive[chunkOf[b]] !== 0;
  if (!awakeA) state.chunkStamp[chunkOf[a]] = <i32>params.renderFrame;
  if (!awakeB) state.chunkStamp[chunkOf[b]] = <i32>params.renderFrame;
  let dx = x - posX[b];
  let dy = y - posY[b];
  const movedX = posX[a] - x;
  const movedY = posY[a] - y;
  if (movedX * movedX + movedY * movedY > CROWDED2 * h * h) {
    dx = posX[a] - posX[b];
    dy = posY[a] - posY[b];
  }
  const d = Math.sqrt(dx * dx + dy * dy);
  if (!(d >= 1e-12)) return;
  const nx = dx / d;
  const ny = dy / d;
  const foreign = state.bodyId[a] !== state.bodyId[b];

  let contact = h;
  let relaxSpeed = params.relaxSpeed;
  const liquid = (state.flags[a] & state.flags[b] & PARTICLE_FLAGS.LIQUID) !== 0;
  if (liquid) {
    contact = LIQUID_CONTACT * h;
    const byNature = state.matTm[state.matId[a]] === 0 && state.matTm[state.matId[b]] === 0;
    if (byNature) relaxSpeed = LIQUID_RELAX_SPEED;
    blendMotion(state, a, b, byNature && d < contact ? PRESSED_BLEND : BLEND * params.viscosity);
    if (d >= contact) {
      if (foreign) countContact(state, a, b);
      if (d < LIQUID_REST * h) return;
      cohere(state, h, a, b, nx, ny, d, params.cohesionSpeed * dt);
      params.pairs += 1;
      return;
    }
  }
  const overlap = contact - d;
  if (!(overlap > 0)) return;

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

  const slipX = ax - prevX[a] - (bx - prevX[b]);
  const slipY = ay - prevY[a] - (by - prevY[b]);
  const apart = slipX * nx + slipY * ny;
  const tx = slipX - apart * nx;
  const ty = slipY - apart * ny;
  const slip2 = tx * tx + ty * ty;
  let friction = 0.0;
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
  effects.touch(state, params, a, b, x, y, impact, friction, params.contactHeat * blow + friction);
  if (foreign) countContact(state, a, b);
  params.pairs += 1;
  if (pushA > params.diagContactCorr) params.diagContactCorr = pushA;
  if (pushB > params.diagContactCorr) params.diagContactCorr = pushB;
  effects.push(state, params, chunkOf[a], awakeA, pushA);
  effects.push(state, params, chunkOf[b], awakeB, pushB);
}

/** Evens out the motion of two liquid particles. */
function blendMotion(state: State, a: i32, b: i32, share: f64): void {
  if (!(share > 0)) return;
  const posX = state.posX;
  const posY = state.posY;
  const rx = share * (posX[a] - state.prevX[a] - (posX[b] - state.prevX[b]));
  const ry = share * (posY[a] - state.prevY[a] - (posY[b] - state.prevY[b]));
  posX[a] -= rx;
  posY[a] -= ry;
  posX[b] += rx;
  posY[b] += ry;
}

/** Draws two liquid particles together, less the farther they are apart. */
function cohere(state: State, h: f64, a: i32, b: i32, nx: f64, ny: f64, d: f64, most: f64): void {
  const posX = state.posX;
  const posY = state.posY;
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

function countContact(state: State, a: i32, b: i32): void {
  state.contactCount[a]++;
  state.contactCount[b]++;
}

export function touchNow(
  state: State,
  params: ContactPass,
  a: i32,
  b: i32,
  x: f64,
  y: f64,
  impact: f64,
  friction: f64,
  heat: f64,
): void {
  if (impact > 0) noteImpact(state, x, y, impact, IMPACT_MERGE2 * params.h * params.h);
  params.frictionWork += friction;
  if (heat > 0 && params.heatWork < params.heatBudget) {
    heatPair(state, a, b, heat);
    params.heatWork += heat;
  }
  if (params.firstContact !== 0 || state.bodyId[a] === state.bodyId[b]) return;
  params.firstContact = 1;
  params.fcNew = 1;
  params.fcX = 0.5 * (x + state.posX[b]);
  params.fcY = 0.5 * (y + state.posY[b]);
  params.fcBodyA = state.bodyId[a];
  params.fcBodyB = state.bodyId[b];
}
