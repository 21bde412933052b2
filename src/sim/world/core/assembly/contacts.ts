// Contacts push apart what touches without a bond. As `kernels/contacts.ts`.
import { CELL_ROW, PARTICLE_FLAGS } from "../../../state/codes";
import { ContactCounts } from "../../../state/passes";
import { StateViews } from "../../../state/stateViews";
import { bondBetween, pushNow, solvePair, touchNow } from "../../kernels/contactLaw";
import { LEAST_DISTANCE2, LIQUID_REACH } from "../../kernels/lawNumbers";
import { SCRATCH_BYTES } from "../coreMap";
import { I32s, U8s } from "./arrays";
import { scratch } from "./layout";
import { add, and, both, isAtMost, isLess, mul, sub } from "./pairs";

/** List order: a pushed chunk wakes at once. */
@unmanaged
class AtOnce {
  woken(state: StateViews): U8s {
    return state.stripWoken;
  }
  counts(state: StateViews): ContactCounts {
    return state.contactCounts;
  }
  touch(state: StateViews, a: i32, b: i32, x: f64, y: f64, impact: f64, friction: f64, heat: f64): void {
    touchNow(state, a, b, x, y, impact, friction, heat);
  }
  push(state: StateViews, chunk: i32, awake: boolean, distance: f64): void {
    pushNow(state, chunk, awake, distance);
  }
}

export function solveContacts(state: StateViews): void {
  const pass = state.pass;
  const candCount = <i32>pass.candCount;
  const inv = 1 / pass.h;
  for (let k = 0; k < candCount; k++) {
    if (state.candAct[k] === 0) continue;
    const a = state.candList[k];
    const cx = Math.floor(state.posX[a] * inv);
    const cy = Math.floor(state.posY[a] * inv);
    solveParticle(state, changetype<AtOnce>(0), a, cx, cy);
  }
}

/**
 * Solves the pairs of an awake candidate with everything around its cell (cx, cy). Most of what is there is too far away,
 * in no pattern that a processor could foresee: what is near is therefore sorted out without branches, and then looked
 * at closely.
 */
export function solveParticle<Effects>(state: StateViews, effects: Effects, a: i32, cx: f64, cy: f64): void {
  const cellStart = state.cellStart;
  const mask = <i32>state.pass.hashMask;
  let row = toInt32(cx) - 1 + (toInt32(cy) - 1) * CELL_ROW;
  const around = changetype<I32s>(scratch);
  const x = state.posX[a];
  const y = state.posY[a];
  const awake = state.chunkActive[state.chunkOf[a]] !== 0;
  let count = 0;
  for (let r = 0; r < 3; r++) {
    let from = row & mask;
    let cells = 3;
    row += CELL_ROW;
    // A row that runs over the end of the table goes on at its start.
    do {
      const to = min<i32>(from + cells, mask + 1);
      cells -= to - from;
      let entry = cellStart[from];
      const end = cellStart[to];
      from = 0;
      do {
        if (count > SCRATCH - 2 * COPIED) {
          meet(state, effects, a, x, y, awake, around, count);
          count = 0;
        }
        around.copy8(count, state.cellEntries, entry);
        count += min<i32>(end - entry, COPIED);
        entry += COPIED;
      } while (entry < end);
    } while (cells > 0);
  }
  meet(state, effects, a, x, y, awake, around, count);
}

/** The 32 bits that JavaScript's integer operations take of a whole number. */
function toInt32(whole: f64): i32 {
  if (Math.abs(whole) < 9e18) return <i32>(<i64>whole);
  return <i32>(<i64>(whole - Math.floor(whole / 4294967296) * 4294967296));
}

/** Particles that a thread's scratch list has room for. */
const SCRATCH: i32 = SCRATCH_BYTES / 4;
/** Entries are copied so many at a time, whether there are as many or not. */
const COPIED = 8;

/** Solves the pairs of `a` with those of the listed particles that it touches. */
function meet<Effects>(
  state: StateViews,
  effects: Effects,
  a: i32,
  x: f64,
  y: f64,
  awake: boolean,
  around: I32s,
  count: i32,
): void {
  const h = state.pass.h;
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
    // Liquids reach further, but only to each other.
    const dx = x - posX[b];
    const dy = y - posY[b];
    if (dx * dx + dy * dy >= reach2 && (liquid & flags[b]) === 0) continue;
    if (state.invMass[a] + state.invMass[b] === 0) continue;
    const bond = bondBetween(state, a, b);
    if (bond >= 0 && state.bState[bond] !== 0) continue;
    solvePair(state, effects, a, b, bond, x, y, awake);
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
