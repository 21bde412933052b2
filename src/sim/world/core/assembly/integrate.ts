// Starts the motion of a substep. As `kernels/integrate.ts`, but two particles at a time.
import { CHUNK_BLOCK, FREE_FLAG, SUBSTEP_MARKS, TALLY } from "../../../state/codes";
import { StateViews } from "../../../state/stateViews";
import { STEP_LIMIT } from "../../kernels/lawNumbers";
import { add, and, both, div, isLess, maskOf, mul, pick, some } from "./pairs";

export function integrateBlocks(state: StateViews, from: i32, to: i32): void {
  const chunkPrevCorr = state.chunkPrevCorr;
  const numChunks = <i32>state.pass.numChunks;
  for (let block = from; block < to; block++) {
    const end = min<i32>(CHUNK_BLOCK * (block + 1), numChunks);
    let largest: f64 = 0;
    for (let c = CHUNK_BLOCK * block; c < end; c++) {
      state.chunkLeft[c] = 0;
      if (state.chunkActive[c] === 0) continue;
      state.chunkMaxV2[c] = 0;
      chunkPrevCorr[c] = state.chunkMaxCorr[c];
      state.chunkMaxCorr[c] = 0;
      if (chunkPrevCorr[c] > largest) largest = chunkPrevCorr[c];
      integrateChunk(state, c);
    }
    state.tally[TALLY.SIZE * block + TALLY.CORRECTION] = largest;
  }
}

function integrateChunk(state: StateViews, c: i32): void {
  const pass = state.pass;
  const posX = state.posX;
  const posY = state.posY;
  const velX = state.velX;
  const velY = state.velY;
  const grounded = state.grounded;
  const dt = both(pass.dt);
  const gx = both(pass.gx);
  const gy = both(pass.gy);
  const reach = STEP_LIMIT * pass.h;
  const reach2 = both(reach * reach);
  const one = both(1);
  const zero = both(0);
  const end = state.chunkStart[c + 1];
  let i = state.chunkStart[c];
  while (i < end) {
    if (i + 1 < end) {
      const heavy = v128.or(maskOf(grounded[i] === 0, grounded[i + 1] === 0), isLess(zero, velY.next(i)));
      const fall = pick(heavy, dt, zero);
      const rate = state.damp.next(i);
      const damped = and(maskOf(isDamped(state, i), isDamped(state, i + 1)), isLess(zero, rate));
      const kept = pick(damped, div(one, add(one, mul(rate, dt))), one);
      const vx = mul(add(velX.next(i), mul(gx, fall)), kept);
      const vy = mul(add(velY.next(i), mul(gy, fall)), kept);
      const stepX = mul(vx, dt);
      const stepY = mul(vy, dt);
      const step2 = add(mul(stepX, stepX), mul(stepY, stepY));
      // Pinned particles and those that go too far go one by one.
      if (!some(v128.or(isLess(reach2, step2), f64x2.eq(state.invMass.next(i), zero)))) {
        startAfresh(state, i);
        startAfresh(state, i + 1);
        velX.setNext(i, vx);
        velY.setNext(i, vy);
        posX.setNext(i, add(posX.next(i), stepX));
        posY.setNext(i, add(posY.next(i), stepY));
        i += 2;
        continue;
      }
    }
    integrateParticle(state, c, i);
    i++;
  }
}

function isDamped(state: StateViews, i: i32): bool {
  return state.bondCount[i] >= 2 && state.undamped[i] === 0;
}

function integrateParticle(state: StateViews, c: i32, i: i32): void {
  const pass = state.pass;
  if (state.invMass[i] === 0) {
    startAfresh(state, i);
    return;
  }
  const dt = pass.dt;
  const fall = state.grounded[i] === 0 || state.velY[i] > 0 ? dt : 0;
  const rate = state.damp[i];
  const kept = isDamped(state, i) && rate > 0 ? 1 / (1 + rate * dt) : 1;
  let vx = (state.velX[i] + pass.gx * fall) * kept;
  let vy = (state.velY[i] + pass.gy * fall) * kept;
  let stepX = vx * dt;
  let stepY = vy * dt;
  const step2 = stepX * stepX + stepY * stepY;
  const reach = STEP_LIMIT * pass.h;
  if (step2 > reach * reach) {
    const carried = (state.flags[i] & FREE_FLAG) !== 0;
    if (pass.cuts !== 0 && (carried || state.bondCount[i] <= 1)) {
      state.leftOver[state.chunkStart[c] + state.chunkLeft[c]++] = i;
      return;
    }
    const share = reach / Math.sqrt(step2);
    stepX *= share;
    stepY *= share;
    vx *= share;
    vy *= share;
  }
  startAfresh(state, i);
  state.velX[i] = vx;
  state.velY[i] = vy;
  state.posX[i] += stepX;
  state.posY[i] += stepY;
}

/** Forgets what held for the last substep, and notes where this one starts. */
function startAfresh(state: StateViews, i: i32): void {
  if (state.pass.trackStrain !== 0) {
    state.minStrain[i] = 0;
    state.maxStrain[i] = 0;
  }
  state.contactCount[i] = 0;
  state.flags[i] &= ~SUBSTEP_MARKS;
  state.prevX[i] = state.posX[i];
  state.prevY[i] = state.posY[i];
}
