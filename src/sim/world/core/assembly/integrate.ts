// Starts the motion of a substep. As `kernels/integrate.ts`, but two particles at a time.
import { FREE_FLAG, SUBSTEP_MARKS } from "../../../state/codes";
import { MotionPass } from "../../../state/passes";
import { STEP_LIMIT } from "../../kernels/lawNumbers";
import { State } from "./layout";
import { add, and, both, div, isLess, maskOf, mul, pick, some } from "./pairs";

/** Returns the particle whose cut move has to be listed, or the end of the last chunk's. */
export function integrateChunks(state: State, pass: MotionPass, from: i32, to: i32): i32 {
  for (let c = from; c < to; c++) {
    if (state.chunkActive[c] === 0) continue;
    const stop = integrateChunk(state, pass, state.chunkStart[c], state.chunkStart[c + 1]);
    if (stop >= 0) return stop;
  }
  return state.chunkStart[to];
}

/** Returns the particle that it stopped at, or −1. */
function integrateChunk(state: State, pass: MotionPass, start: i32, end: i32): i32 {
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
  let i = start;
  while (i < end) {
    if (i + 1 < end) {
      const fall = pick(maskOf(grounded[i] === 0, grounded[i + 1] === 0), dt, zero);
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
        startAfresh(state, pass, i);
        startAfresh(state, pass, i + 1);
        velX.setNext(i, vx);
        velY.setNext(i, vy);
        posX.setNext(i, add(posX.next(i), stepX));
        posY.setNext(i, add(posY.next(i), stepY));
        i += 2;
        continue;
      }
    }
    if (!integrateParticle(state, pass, i)) return i;
    i++;
  }
  return -1;
}

function isDamped(state: State, i: i32): bool {
  return state.bondCount[i] >= 2 && state.keepsDamping[i] !== 0;
}

/** False when the move would be cut short and has to be listed; nothing has then changed. */
function integrateParticle(state: State, pass: MotionPass, i: i32): bool {
  if (state.invMass[i] === 0) {
    startAfresh(state, pass, i);
    return true;
  }
  const dt = pass.dt;
  const fall = state.grounded[i] === 0 ? dt : 0;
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
    if (pass.cuts !== 0 && (carried || state.bondCount[i] <= 1)) return false;
    const share = reach / Math.sqrt(step2);
    stepX *= share;
    stepY *= share;
    vx *= share;
    vy *= share;
  }
  startAfresh(state, pass, i);
  state.velX[i] = vx;
  state.velY[i] = vy;
  state.posX[i] += stepX;
  state.posY[i] += stepY;
  return true;
}

/** Forgets what held for the last substep, and notes where this one starts. */
function startAfresh(state: State, pass: MotionPass, i: i32): void {
  if (pass.trackStrain !== 0) {
    state.minStrain[i] = 0;
    state.maxStrain[i] = 0;
  }
  state.contactCount[i] = 0;
  state.flags[i] &= ~SUBSTEP_MARKS;
  state.prevX[i] = state.posX[i];
  state.prevY[i] = state.posY[i];
}
