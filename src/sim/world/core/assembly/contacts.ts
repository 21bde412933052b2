// Contacts push apart what touches without a bond. As `kernels/contacts.ts`.
import { PARTICLE_FLAGS } from "../../../state/codes";
import { ContactPass } from "../../../state/passes";
import { StateViews } from "../../../state/stateViews";
import { pushNow, solvePair, touchNow } from "../../kernels/contactLaw";
import { LEAST_DISTANCE2, LIQUID_REACH } from "../../kernels/lawNumbers";
import { SCRATCH_BYTES } from "../coreMap";
import { I32s, U8s } from "./arrays";
import { HASH_X, HASH_Y, toInt32 } from "./cells";
import { scratchOf } from "./layout";
import { add, and, both, isAtMost, isLess, mul, sub } from "./pairs";

/** List order: a pushed chunk wakes at once. */
@unmanaged
class AtOnce {
  woken(state: StateViews): U8s {
    return state.stripWoken;
  }
  touch(
    state: StateViews,
    pass: ContactPass,
    a: i32,
    b: i32,
    x: f64,
    y: f64,
    impact: f64,
    friction: f64,
    heat: f64,
  ): void {
    touchNow(state, pass, a, b, x, y, impact, friction, heat);
  }
  push(state: StateViews, pass: ContactPass, chunk: i32, awake: boolean, distance: f64): void {
    pushNow(state, pass, chunk, awake, distance);
  }
}

export function solveContacts(state: StateViews, pass: ContactPass): void {
  const candActiveCount = <i32>pass.candActiveCount;
  const inv = 1 / pass.h;
  for (let k = 0; k < candActiveCount; k++) {
    const a = state.candActive[k];
    const cx = Math.floor(state.posX[a] * inv);
    const cy = Math.floor(state.posY[a] * inv);
    solveParticle(state, pass, changetype<AtOnce>(0), a, cx, cy);
  }
}

/**
 * Solves the pairs of an awake candidate with everything around its cell (cx, cy). Most of what is there is too far away,
 * in no pattern that a processor could foresee: what is near is therefore sorted out without branches, and then looked
 * at closely.
 */
export function solveParticle<Effects>(
  state: StateViews,
  pass: ContactPass,
  effects: Effects,
  a: i32,
  cx: f64,
  cy: f64,
): void {
  const cellStart = state.cellStart;
  const indexW = <i32>pass.indexW;
  // The entries around the cell: one range for each cell of the hashed table, one for each row of the dense grid. The key
  // of each is taken from a sum, which grows from cell to cell. It is off where a cell is no whole number of 53 bits, but
  // no particle gets that far.
  let ranges = 9;
  let span = 1;
  let bits = <i32>pass.hashMask;
  let sum = (toInt32(cx) - 1) * HASH_X + (toInt32(cy) - 1) * HASH_Y;
  let step = HASH_X;
  if (indexW !== 0) {
    const column = cx - pass.indexX0;
    const row = cy - pass.indexY0;
    const left = column < 1 ? 0 : column - 1;
    const right = column + 1 >= indexW ? indexW - 1 : column + 1;
    const bottom = row < 1 ? 0 : row - 1;
    const top = row + 1 >= pass.indexH ? pass.indexH - 1 : row + 1;
    if (!(left <= right && bottom <= top)) return;
    ranges = <i32>(top - bottom) + 1;
    span = <i32>(right - left) + 1;
    bits = -1;
    sum = <i32>bottom * indexW + <i32>left;
    step = indexW;
  }
  const around = changetype<I32s>(scratchOf(pass));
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
        meet(state, pass, effects, a, x, y, awake, around, count);
        count = 0;
      }
      around.copy8(count, state.cellEntries, entry);
      count += min<i32>(end - entry, COPIED);
      entry += COPIED;
    } while (entry < end);
  }
  meet(state, pass, effects, a, x, y, awake, around, count);
}

/** Particles that a thread's scratch list has room for. */
const SCRATCH: i32 = SCRATCH_BYTES / 4;
/** Entries are copied so many at a time, whether there are as many or not. */
const COPIED = 8;

/** Solves the pairs of `a` with those of the listed particles that it touches. */
function meet<Effects>(
  state: StateViews,
  pass: ContactPass,
  effects: Effects,
  a: i32,
  x: f64,
  y: f64,
  awake: boolean,
  around: I32s,
  count: i32,
): void {
  const h = pass.h;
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
    solvePair(state, pass, effects, a, b, x, y, awake);
  }
}

/** Moves the particles of a list that are nearer to (x, y) than `reach2` to its front; returns their number. */
function nearOnes(state: StateViews, list: I32s, count: i32, a: i32, x: f64, y: f64, reach2: f64): i32 {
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
function areBonded(state: StateViews, a: i32, b: i32): boolean {
  const nbrBond = state.nbrBond;
  for (let d = 0; d < 3; d++) {
    const ahead = nbrBond[6 * a + d];
    if (ahead >= 0 && ahead === nbrBond[6 * b + d + 3]) return state.bState[ahead] !== 0;
    const behind = nbrBond[6 * a + d + 3];
    if (behind >= 0 && behind === nbrBond[6 * b + d]) return state.bState[behind] !== 0;
  }
  return false;
}
