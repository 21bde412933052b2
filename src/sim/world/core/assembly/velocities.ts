// Ends the motion of a substep. As `kernels/velocities.ts`, but two particles at a time.
import { CHUNK_BLOCK, PARTICLE_FLAGS, TALLY } from "../../../state/codes";
import { StateViews } from "../../../state/stateViews";
import { STILL2 } from "../../kernels/lawNumbers";
import { fallsAsleep } from "../../kernels/sleep";
import { F64s } from "./arrays";
import { add, both, first, greater, isLess, lesser, mul, second, some, sub } from "./pairs";

export function updateVelocities(state: StateViews, from: i32, to: i32): void {
  const numChunks = <i32>state.pass.numChunks;
  for (let block = from; block < to; block++) {
    const end = min<i32>(CHUNK_BLOCK * (block + 1), numChunks);
    const tally = changetype<F64s>(changetype<usize>(state.tally) + 8 * TALLY.SIZE * block);
    memory.fill(changetype<usize>(tally), 0, 8 * TALLY.SIZE);
    for (let c = CHUNK_BLOCK * block; c < end; c++) {
      state.chunkLeft[c] = 0;
      if (state.chunkActive[c] !== 0) updateChunk(state, c, tally);
    }
  }
}

function updateChunk(state: StateViews, c: i32, tally: F64s): void {
  const pass = state.pass;
  const start = state.chunkStart[c];
  const end = state.chunkStart[c + 1];
  const posX = state.posX;
  const posY = state.posY;
  let least = both(Infinity);
  let most = both(-Infinity);
  let leastY = both(Infinity);
  let mostY = both(-Infinity);
  let i = start;
  for (; i + 1 < end; i += 2) {
    const x = posX.next(i);
    const y = posY.next(i);
    least = lesser(least, x);
    most = greater(most, x);
    leastY = lesser(leastY, y);
    mostY = greater(mostY, y);
  }
  if (i < end) {
    const x = both(posX[i]);
    const y = both(posY[i]);
    least = lesser(least, x);
    most = greater(most, x);
    leastY = lesser(leastY, y);
    mostY = greater(mostY, y);
  }
  const minX = Math.min(first(least), second(least));
  const minY = Math.min(first(leastY), second(leastY));
  const maxX = Math.max(first(most), second(most));
  const maxY = Math.max(first(mostY), second(mostY));
  const inside = minX >= pass.awayX0 && maxX <= pass.awayX1 && minY >= pass.awayY0 && maxY <= pass.awayY1;

  const fastest2 = moveParticles(state, c, inside, tally);
  if (fastest2 > tally[TALLY.FASTEST]) tally[TALLY.FASTEST] = fastest2;
  state.chunkMaxV2[c] = fastest2;
  state.chunkStamp[c] = <i32>pass.renderFrame;
  // Adding 0 leaves no −0, which would tell in what order the particles were looked at.
  state.chunkMinX[c] = minX + 0;
  state.chunkMinY[c] = minY + 0;
  state.chunkMaxX[c] = maxX + 0;
  state.chunkMaxY[c] = maxY + 0;
  if (fallsAsleep(state, c, fastest2)) return;
  tally[TALLY.ACTIVE_CHUNKS] += 1;
  tally[TALLY.ACTIVE_PARTICLES] += end - start;
}

/** Returns the largest squared speed in the chunk; `inside` when none of its particles has left the box. */
function moveParticles(state: StateViews, c: i32, inside: bool, tally: F64s): f64 {
  const pass = state.pass;
  const posX = state.posX;
  const posY = state.posY;
  const prevX = state.prevX;
  const prevY = state.prevY;
  const velX = state.velX;
  const velY = state.velY;
  const invMass = state.invMass;
  const mass = state.mass;
  const bondCount = state.bondCount;
  const perSecond = 1 / pass.dt;
  const perSeconds = both(perSecond);
  const cap2 = pass.vCap * pass.vCap;
  const caps2 = both(cap2);
  const zero = both(0);
  const half = both(0.5);
  let fastest2 = 0.0;
  let fastestBonded2 = tally[TALLY.FASTEST_BONDED];
  let ke = tally[TALLY.ENERGY];
  const end = state.chunkStart[c + 1];
  let i = state.chunkStart[c];
  while (i < end) {
    if (inside && i + 1 < end) {
      const vx = mul(sub(posX.next(i), prevX.next(i)), perSeconds);
      const vy = mul(sub(posY.next(i), prevY.next(i)), perSeconds);
      const v2 = add(mul(vx, vx), mul(vy, vy));
      // Pinned particles and those that may be too fast go one by one.
      if (!some(v128.or(isLess(caps2, v2), f64x2.eq(invMass.next(i), zero)))) {
        velX.setNext(i, vx);
        velY.setNext(i, vy);
        const masses = mass.next(i);
        const energy = mul(mul(half, masses), v2);
        ke += first(energy);
        ke += second(energy);
        const a2 = first(v2);
        const b2 = second(v2);
        if (a2 > fastest2) fastest2 = a2;
        if (b2 > fastest2) fastest2 = b2;
        if (a2 > fastestBonded2 && bondCount[i] >= 2) fastestBonded2 = a2;
        if (b2 > fastestBonded2 && bondCount[i + 1] >= 2) fastestBonded2 = b2;
        if (a2 > STILL2) tally[speedBin(a2)] += first(masses);
        if (b2 > STILL2) tally[speedBin(b2)] += second(masses);
        i += 2;
        continue;
      }
    }
    if (invMass[i] === 0) {
      velX[i] = 0;
      velY[i] = 0;
      i++;
      continue;
    }
    const moveX = posX[i] - prevX[i];
    const moveY = posY[i] - prevY[i];
    let vx = moveX * perSecond;
    let vy = moveY * perSecond;
    let v2 = vx * vx + vy * vy;
    if (v2 > cap2) {
      const allowed2 = allowedSpeed2(state, i, moveX * moveX + moveY * moveY);
      if (v2 > allowed2) {
        const share = Math.sqrt(allowed2 / v2);
        vx *= share;
        vy *= share;
        v2 = allowed2;
      }
    }
    velX[i] = vx;
    velY[i] = vy;
    ke += 0.5 * mass[i] * v2;
    if (v2 > fastest2) fastest2 = v2;
    if (!inside && isOutside(state, posX[i], posY[i])) {
      state.leftOver[state.chunkStart[c] + state.chunkLeft[c]++] = i;
      i++;
      continue;
    }
    if (v2 > fastestBonded2 && bondCount[i] >= 2) fastestBonded2 = v2;
    if (v2 > STILL2) tally[speedBin(v2)] += mass[i];
    i++;
  }
  tally[TALLY.FASTEST_BONDED] = fastestBonded2;
  tally[TALLY.ENERGY] = ke;
  return fastest2;
}

function isOutside(state: StateViews, x: f64, y: f64): bool {
  const pass = state.pass;
  return x < pass.awayX0 || x > pass.awayX1 || y < pass.awayY0 || y > pass.awayY1;
}

/** A flight, or a kick within a short move, may be as fast as all the energy of the run could make the particle. */
function allowedSpeed2(state: StateViews, i: i32, move2: f64): f64 {
  const pass = state.pass;
  const cap2 = pass.vCap * pass.vCap;
  const shortMove = 0.8 * pass.h;
  const earned = (state.flags[i] & PARTICLE_FLAGS.SUBSTEPPED) !== 0 || move2 <= shortMove * shortMove;
  return earned ? Math.max((2 * pass.energyIn) / state.mass[i], cap2) : cap2;
}

/** The bin of the speed histogram that a squared speed falls into: each bin spans a factor 2 of v². */
function speedBin(v2: f64): i32 {
  return min<i32>(max<i32>(<i32>(reinterpret<u32>(<f32>v2) >>> 23) - 113, 0), 63);
}
