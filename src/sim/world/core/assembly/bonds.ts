// The springs of the lattice: bonds pull their particles towards their rest lengths. As `kernels/bonds.ts`, but two bonds
// at a time: no particle occurs twice within a colour. What is rare goes bond by bond, and so do those that reach in.
import { CHUNK_BLOCK, TALLY } from "../../../state/codes";
import { StateViews } from "../../../state/stateViews";
import {
  bookBreak,
  giveHeat,
  loadBond,
  markCompressed,
  noteCorrection,
  noteStrain,
  reachesIn,
  tensileStiffness,
} from "../../kernels/bondLaw";
import {
  COHESIVE_FLOOR,
  COMPRESSED_STRAIN,
  LEAST_DISTANCE2,
  SLOW_PHASE_CONF,
  STEP_LIMIT,
  TOLERANCE,
} from "../../kernels/lawNumbers";
import { BondNotes, NOTES, scratch } from "./layout";
import {
  abs2,
  add,
  and,
  both,
  div,
  every,
  first,
  greater,
  isAtMost,
  isLess,
  maskOf,
  mul,
  neg,
  or,
  pick,
  second,
  some,
  sqrt2,
  sub,
} from "./pairs";

/** The states of two whole bonds, as one number. */
const BOTH_WHOLE = 0x0101;

/** One thread: everything happens in its turn. */
@unmanaged
export class AtOnce {
  correct(state: StateViews, chunk: i32, corr: f64): void {
    noteCorrection(state, chunk, corr);
  }
  heat(state: StateViews, b: i32, heat: f64): void {
    giveHeat(state, b, heat);
  }
  broken(state: StateViews, b: i32, energy: f64): void {
    bookBreak(state, b, energy);
  }
}

/** The extra passes of one colour, in some blocks of chunks. */
export function relaxBonds(state: StateViews, from: i32, to: i32): void {
  const pass = state.pass;
  const bondRange = state.bondRange;
  const inBondRange = state.inBondRange;
  const numChunks = <i32>pass.numChunks;
  const first = <i32>pass.colour * numChunks;
  for (let block = from; block < to; block++) {
    const end = min<i32>(CHUNK_BLOCK * (block + 1), numChunks);
    let visited = 0;
    for (let c = CHUNK_BLOCK * block; c < end; c++) {
      if (state.chunkActive[c] === 0) continue;
      if (state.chunkPrevCorr[c] < (state.stoneChunk[c] === 0 ? pass.loaded : pass.loadedStone)) continue;
      const bucket = first + c;
      relaxPairs(state, bondRange[bucket], bondRange[bucket + 1]);
      for (let slot = inBondRange[bucket]; slot < inBondRange[bucket + 1]; slot++) {
        const b = state.inBondIdx[slot];
        if (reachesIn(state, b)) relaxBond(state, b);
      }
      visited += bondRange[bucket + 1] - bondRange[bucket] + inBondRange[bucket + 1] - inBondRange[bucket];
    }
    state.tally[TALLY.SIZE * block + TALLY.VISITED] = visited;
  }
}

function relaxPairs(state: StateViews, start: i32, end: i32): void {
  const pass = state.pass;
  const posX = state.posX;
  const posY = state.posY;
  const invMass = state.invMass;
  const bI = state.bI;
  const bJ = state.bJ;
  const bRest = state.bRest;
  const bMat = state.bMat;
  const bState = state.bState;
  const dt2 = both(pass.dt * pass.dt);
  const reach = both(STEP_LIMIT * pass.h);
  const tolerance = both(TOLERANCE * pass.h);
  const least2 = both(LEAST_DISTANCE2);
  const zero = both(0);
  const last = end - 1;
  let b = start;
  while (b < last) {
    // Neighbouring bonds mostly share their material.
    const materials = bMat.next(b);
    const m0 = <i32>(materials & 65535);
    const m1 = <i32>(materials >>> 16);
    const soft = state.bmSoft.pair(m0, m1);
    const k = state.bmK.pair(m0, m1);
    const cohesive = isLess(zero, state.bmDc.pair(m0, m1));
    const someCohesive = some(cohesive);
    for (; b < last && bMat.next(b) === materials; b += 2) {
      const states = bState.next(b);
      if (states === 0) continue;
      const i0 = bI[b];
      const i1 = bI[b + 1];
      const j0 = bJ[b];
      const j1 = bJ[b + 1];
      const xi = posX.pair(i0, i1);
      const yi = posY.pair(i0, i1);
      const xj = posX.pair(j0, j1);
      const yj = posY.pair(j0, j1);
      const dx = sub(xi, xj);
      const dy = sub(yi, yj);
      const d2 = add(mul(dx, dx), mul(dy, dy));
      const wi = invMass.pair(i0, i1);
      const wj = invMass.pair(j0, j1);
      const w = add(wi, wj);
      const length = sqrt2(d2);
      const stretch = sub(length, bRest.next(b));
      let still = or(isLess(abs2(stretch), tolerance), or(f64x2.eq(w, zero), isLess(d2, least2)));
      if (states !== BOTH_WHOLE) still = or(still, brokenOf(states));
      if (every(still)) continue;
      let softness = soft;
      if (someCohesive) {
        const opened = and(cohesive, isLess(zero, stretch));
        softness = pick(opened, div(both(1), mul(dt2, openStiffness(state, b, k))), soft);
      }
      let pull = div(neg(stretch), add(w, softness));
      const lighter = greater(wi, wj);
      const far = isLess(reach, mul(abs2(pull), lighter));
      if (some(far)) pull = pick(far, div(pick(isLess(zero, pull), reach, neg(reach)), lighter), pull);
      const move = div(pull, length);
      const moveI = mul(wi, move);
      const moveJ = mul(wj, move);
      posX.setPair(i0, i1, pick(still, xi, add(xi, mul(moveI, dx))));
      posY.setPair(i0, i1, pick(still, yi, add(yi, mul(moveI, dy))));
      posX.setPair(j0, j1, pick(still, xj, sub(xj, mul(moveJ, dx))));
      posY.setPair(j0, j1, pick(still, yj, sub(yj, mul(moveJ, dy))));
    }
  }
  if (b < end) relaxBond(state, b);
}

/** The mask of the broken ones among two bonds of these states. */
function brokenOf(states: i32): v128 {
  return maskOf((states & 255) === 0, states < 256);
}

/** Damage leaves cohesive bonds less and less stiffness against tension, N/m: that of `b` and the next one. */
function openStiffness(state: StateViews, b: i32, k: v128): v128 {
  return mul(k, f64x2.max(sub(both(1), state.bDmg.next(b)), both(COHESIVE_FLOOR)));
}

function relaxBond(state: StateViews, b: i32): void {
  if (state.bState[b] === 0) return;
  const posX = state.posX;
  const posY = state.posY;
  const i = state.bI[b];
  const j = state.bJ[b];
  const dx = posX[i] - posX[j];
  const dy = posY[i] - posY[j];
  const d2 = dx * dx + dy * dy;
  const wi = state.invMass[i];
  const wj = state.invMass[j];
  const w = wi + wj;
  if (w === 0 || d2 < LEAST_DISTANCE2) return;
  const length = Math.sqrt(d2);
  const stretch = length - state.bRest[b];
  if (Math.abs(stretch) < TOLERANCE * state.pass.h) return;
  const pull = pullOf(state, b, wi, wj, stretch);
  const move = pull / length;
  posX[i] += wi * move * dx;
  posY[i] += wi * move * dy;
  posX[j] -= wj * move * dx;
  posY[j] -= wj * move * dy;
}

/** What draws a bond towards its rest length, for particles of the inverse masses `wi` and `wj`. */
function pullOf(state: StateViews, b: i32, wi: f64, wj: f64, stretch: f64): f64 {
  const dt = state.pass.dt;
  const reach = STEP_LIMIT * state.pass.h;
  const material = state.bMat[b];
  let soft = state.bmSoft[material];
  if (state.bmDc[material] > 0 && stretch > 0) soft = 1 / (dt * dt * tensileStiffness(state, b, material));
  const pull = -stretch / (wi + wj + soft);
  const lighter = wj > wi ? wj : wi;
  if (Math.abs(pull) * lighter > reach) return (pull > 0 ? reach : -reach) / lighter;
  return pull;
}

/** The full last pass over the first ranges, in one thread. */
export function solveBonds(state: StateViews, ranges: i32): void {
  for (let r = 0; r < ranges; r++) state.bondStats.elastic += sweepRange(state, changetype<AtOnce>(0), r);
}

/** Returns the elastic energy of the range's bonds, J. */
export function sweepRange<Effects>(state: StateViews, effects: Effects, r: i32): f64 {
  const start = state.rangeStart[r];
  const end = state.rangeEnd[r];
  if (state.rangeList[r] === 0) return sweepPairs(state, effects, start, end);
  let elastic: f64 = 0;
  for (let slot = start; slot < end; slot++) {
    const b = state.inBondIdx[slot];
    if (reachesIn(state, b)) elastic += sweepBond(state, effects, b);
  }
  return elastic;
}

function sweepPairs<Effects>(state: StateViews, effects: Effects, start: i32, end: i32): f64 {
  const pass = state.pass;
  const posX = state.posX;
  const posY = state.posY;
  const prevX = state.prevX;
  const prevY = state.prevY;
  const invMass = state.invMass;
  const temp = state.temp;
  const bI = state.bI;
  const bJ = state.bJ;
  const bRest = state.bRest;
  const bScale = state.bScale;
  const bMat = state.bMat;
  const bState = state.bState;
  const bDmg = state.bDmg;
  const chunkOf = state.chunkOf;
  const dt2 = both(pass.dt * pass.dt);
  const reach = both(STEP_LIMIT * pass.h);
  const warm = both(2 * pass.ambient);
  const lags = pass.forceConf < SLOW_PHASE_CONF;
  const trackStrain = pass.trackStrain !== 0;
  const home = chunkOf[bI[start]];
  const homeStart = state.chunkStart[home];
  const homeSize = <u32>(state.chunkStart[home + 1] - homeStart);
  const notes = changetype<BondNotes>(scratch);
  const zero = both(0);
  const one = both(1);
  let homeCorr = zero;
  let held: f64 = 0;
  const last = end - 1;
  let b = start;
  while (b < last) {
    // What few bonds do would slow down the loop for all: it only takes notes of them.
    let away = 0;
    let loaded = 0;
    const pause = min(last, b + NOTES);
    while (b < pause) {
      // Neighbouring bonds mostly share their material.
      const materials = bMat.next(b);
      const m0 = <i32>(materials & 65535);
      const m1 = <i32>(materials >>> 16);
      const k = state.bmK.pair(m0, m1);
      const soft = state.bmSoft.pair(m0, m1);
      const damping = state.bmDrag.pair(m0, m1);
      const cohesive = isLess(zero, state.bmDc.pair(m0, m1));
      const someCohesive = some(cohesive);
      const forceShare = state.bmShare.pair(m0, m1);
      const yieldLimit = state.bmHolds.pair(m0, m1);
      const tearLimit = state.bmTears.pair(m0, m1);
      const crushLimit = state.bmCrushes.pair(m0, m1);
      const melting = state.bmMelting.pair(m0, m1);
      for (; b < pause && bMat.next(b) === materials; b += 2) {
        const states = bState.next(b);
        if (states === 0) continue;
        const i0 = bI[b];
        const i1 = bI[b + 1];
        const j0 = bJ[b];
        const j1 = bJ[b + 1];
        const xi = posX.pair(i0, i1);
        const yi = posY.pair(i0, i1);
        const xj = posX.pair(j0, j1);
        const yj = posY.pair(j0, j1);
        const dx = sub(xi, xj);
        const dy = sub(yi, yj);
        const d2 = add(mul(dx, dx), mul(dy, dy));
        const wi = invMass.pair(i0, i1);
        const wj = invMass.pair(j0, j1);
        const w = add(wi, wj);
        // Bonds to leave as they are: broken ones, and those without a direction or anything that moves.
        let idle = or(f64x2.eq(w, zero), isLess(d2, both(LEAST_DISTANCE2)));
        if (states !== BOTH_WHOLE) idle = or(idle, brokenOf(states));
        const someIdle = some(idle);
        if (someIdle && every(idle)) continue;

        const length = sqrt2(d2);
        const perLength = div(one, length);
        const ux = mul(dx, perLength);
        const uy = mul(dy, perLength);
        const rest = bRest.next(b);
        const stretch = sub(length, rest);
        let stiffness = k;
        let mobility = add(w, soft);
        if (someCohesive) {
          // Without a look at whether any is open: which are is hard to foresee, and a wrong guess costs more than this.
          const opened = and(cohesive, isLess(zero, stretch));
          stiffness = pick(opened, openStiffness(state, b, k), k);
          mobility = pick(opened, add(w, div(one, mul(dt2, stiffness))), mobility);
        }
        let pull = div(neg(stretch), mobility);
        const lighter = greater(wi, wj);
        const far = isLess(reach, mul(abs2(pull), lighter));
        if (some(far)) pull = pick(far, div(pick(isLess(zero, pull), reach, neg(reach)), lighter), pull);
        const px = sub(prevX.pair(i0, i1), prevX.pair(j0, j1));
        const py = sub(prevY.pair(i0, i1), prevY.pair(j0, j1));
        const lengthening = sub(add(length, mul(w, pull)), add(mul(px, ux), mul(py, uy)));
        const damped = sub(pull, mul(div(damping, w), lengthening));
        const moveI = mul(wi, damped);
        const moveJ = mul(wj, damped);
        let toXi = add(xi, mul(moveI, ux));
        let toYi = add(yi, mul(moveI, uy));
        let toXj = sub(xj, mul(moveJ, ux));
        let toYj = sub(yj, mul(moveJ, uy));

        let size = abs2(pull);
        let opening = sub(sqrt2(add(mul(px, px), mul(py, py))), rest);
        if (lags) {
          const left = sub(add(length, mul(w, damped)), rest);
          const turned = isLess(mul(left, opening), zero);
          const less = isLess(abs2(left), abs2(opening));
          // Brittle bonds always feel the whole force.
          const ductile = isLess(forceShare, one);
          opening = pick(ductile, pick(turned, zero, pick(less, left, opening)), opening);
        }
        const spring = pick(and(cohesive, isLess(zero, opening)), stiffness, k);
        let energy = mul(mul(mul(both(0.5), spring), opening), opening);
        const force = mul(mul(k, opening), forceShare);
        const strength = bScale.next(b);
        const heat = add(temp.pair(i0, i1), temp.pair(j0, j1));
        const hot = isLess(warm, heat);
        let yields = mul(yieldLimit, strength);
        if (some(hot)) yields = mul(yields, pick(hot, sub(one, div(mul(both(0.5), sub(heat, warm)), melting)), one));
        const whole = mul(strength, sub(one, mul(both(0.75), bDmg.next(b))));
        let holds = and(
          isAtMost(abs2(force), yields),
          and(isAtMost(force, mul(tearLimit, whole)), isAtMost(neg(force), mul(crushLimit, whole))),
        );
        let pressed = isLess(stretch, mul(both(COMPRESSED_STRAIN), rest));
        let away0 = <u32>(j0 - homeStart) >= homeSize;
        let away1 = <u32>(j1 - homeStart) >= homeSize;
        if (someIdle) {
          toXi = pick(idle, xi, toXi);
          toYi = pick(idle, yi, toYi);
          toXj = pick(idle, xj, toXj);
          toYj = pick(idle, yj, toYj);
          size = pick(idle, zero, size);
          energy = pick(idle, zero, energy);
          holds = or(idle, holds);
          pressed = v128.andnot(pressed, idle);
          away0 = away0 && i64x2.extract_lane(idle, 0) === 0;
          away1 = away1 && i64x2.extract_lane(idle, 1) === 0;
        }
        posX.setPair(i0, i1, toXi);
        posY.setPair(i0, i1, toYi);
        posX.setPair(j0, j1, toXj);
        posY.setPair(j0, j1, toYj);
        held += first(energy);
        held += second(energy);

        if (trackStrain) {
          const strain = div(stretch, rest);
          if (i64x2.extract_lane(idle, 0) === 0) noteStrain(state, i0, j0, first(strain));
          if (i64x2.extract_lane(idle, 1) === 0) noteStrain(state, i1, j1, second(strain));
        }
        let corr = mul(size, lighter);
        // A chunk's own bonds mostly join two of its particles.
        if (away0 || away1) {
          if (away0) {
            notes.chunk[away] = chunkOf[j0];
            notes.corr[away++] = first(size) * first(wj);
          }
          if (away1) {
            notes.chunk[away] = chunkOf[j1];
            notes.corr[away++] = second(size) * second(wj);
          }
          corr = pick(maskOf(away0, away1), mul(size, wi), corr);
        }
        homeCorr = greater(homeCorr, corr);
        if (some(v128.or(pressed, v128.not(holds)))) {
          if (i64x2.extract_lane(pressed, 0) !== 0) markCompressed(state, i0, j0);
          if (i64x2.extract_lane(pressed, 1) !== 0) markCompressed(state, i1, j1);
          if (i64x2.extract_lane(holds, 0) === 0) {
            notes.bond[loaded] = b;
            notes.opening[loaded++] = first(opening);
          }
          if (i64x2.extract_lane(holds, 1) === 0) {
            notes.bond[loaded] = b + 1;
            notes.opening[loaded++] = second(opening);
          }
        }
      }
    }
    for (let n = 0; n < away; n++) effects.correct(state, notes.chunk[n], notes.corr[n]);
    for (let n = 0; n < loaded; n++) loadBond(state, effects, notes.bond[n], notes.opening[n]);
  }
  if (b < end) held += sweepBond(state, effects, b);
  effects.correct(state, home, Math.max(first(homeCorr), second(homeCorr)));
  return held;
}

function sweepBond<Effects>(state: StateViews, effects: Effects, b: i32): f64 {
  if (state.bState[b] === 0) return 0;
  const pass = state.pass;
  const posX = state.posX;
  const posY = state.posY;
  const i = state.bI[b];
  const j = state.bJ[b];
  const xi = posX[i];
  const yi = posY[i];
  const xj = posX[j];
  const yj = posY[j];
  const dx = xi - xj;
  const dy = yi - yj;
  const d2 = dx * dx + dy * dy;
  const wi = state.invMass[i];
  const wj = state.invMass[j];
  const w = wi + wj;
  if (w === 0 || d2 < LEAST_DISTANCE2) return 0;
  const material = state.bMat[b];
  const k = state.bmK[material];
  const cohesive = state.bmDc[material] > 0;

  const length = Math.sqrt(d2);
  const perLength = 1 / length;
  const ux = dx * perLength;
  const uy = dy * perLength;
  const rest = state.bRest[b];
  const stretch = length - rest;
  const pull = pullOf(state, b, wi, wj, stretch);
  const size = Math.abs(pull);
  const px = state.prevX[i] - state.prevX[j];
  const py = state.prevY[i] - state.prevY[j];
  const damped = pull - (state.bmDrag[material] / w) * (length + w * pull - (px * ux + py * uy));
  posX[i] = xi + wi * damped * ux;
  posY[i] = yi + wi * damped * uy;
  posX[j] = xj - wj * damped * ux;
  posY[j] = yj - wj * damped * uy;

  if (pass.trackStrain !== 0) noteStrain(state, i, j, stretch / rest);
  if (stretch < COMPRESSED_STRAIN * rest) markCompressed(state, i, j);
  effects.correct(state, state.chunkOf[j], size * wj);
  effects.correct(state, state.chunkOf[i], size * wi);

  let opening = Math.sqrt(px * px + py * py) - rest;
  if (pass.forceConf < SLOW_PHASE_CONF && state.bmBrittle[material] === 0) {
    const left = length + w * damped - rest;
    if (left * opening < 0) opening = 0;
    else if (Math.abs(left) < Math.abs(opening)) opening = left;
  }
  const opened = cohesive && opening > 0 && stretch > 0;
  const stiffness = opened ? tensileStiffness(state, b, material) : k;
  const force = k * opening * state.bmShare[material];
  const strength = state.bScale[b];
  const heat = state.temp[i] + state.temp[j];
  const warm = 2 * pass.ambient;
  const firm = heat > warm ? 1 - (0.5 * (heat - warm)) / state.bmMelting[material] : 1;
  const yields = state.bmHolds[material] * strength * firm;
  const whole = strength * (1 - 0.75 * state.bDmg[b]);
  const holds = force <= state.bmTears[material] * whole && -force <= state.bmCrushes[material] * whole;
  if (!(holds && Math.abs(force) <= yields)) loadBond(state, effects, b, opening);
  return 0.5 * stiffness * opening * opening;
}
