// Starts the motion of a substep: predicts where every particle of an awake chunk goes.
import { largest, openPass, overChunks } from "../../state/chunkPasses";
import { CHUNK_BLOCK, FREE_FLAG, PARTICLE_FLAGS, SUBSTEP_MARKS, TALLY } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import type { StateViews } from "../../state/stateViews";
import type { FlightList } from "./flightList";
import { STEP_LIMIT } from "./lawNumbers";

/** Predicts all positions from velocities; with a flight list, loose particles keep the part of their move that is cut. */
export function integrateChunks(state: SimState, dt: number, gx: number, gy: number, flight: FlightList | null): void {
  const pass = openPass(state, dt);
  pass.gx = gx;
  pass.gy = gy;
  pass.cuts = flight ? 1 : 0;
  overChunks(state, "integrate_blocks", integrateBlocks);
  state.prevCorrMax = largest(state, TALLY.CORRECTION);
  if (!flight) return;
  const { numChunks, chunkStart, chunkLeft, leftOver } = state;
  flight.count = 0;
  for (let c = 0; c < numChunks; c++) {
    const end = chunkStart[c] + chunkLeft[c];
    for (let k = chunkStart[c]; k < end; k++) startFlight(state, c, leftOver[k], dt, gx, gy, flight);
  }
}

/** Predicts the positions in some blocks; loose particles whose move would be cut short are left over. */
export function integrateBlocks(state: StateViews, from: number, to: number): void {
  const { chunkActive, chunkMaxV2, chunkMaxCorr, chunkPrevCorr, chunkLeft, tally, pass } = state;
  for (let block = from; block < to; block++) {
    const end = Math.min(CHUNK_BLOCK * (block + 1), pass.numChunks);
    let largest = 0;
    for (let c = CHUNK_BLOCK * block; c < end; c++) {
      chunkLeft[c] = 0;
      if (chunkActive[c] === 0) continue;
      chunkMaxV2[c] = 0;
      chunkPrevCorr[c] = chunkMaxCorr[c];
      chunkMaxCorr[c] = 0;
      if (chunkPrevCorr[c] > largest) largest = chunkPrevCorr[c];
      integrateChunk(state, c);
    }
    tally[TALLY.SIZE * block + TALLY.CORRECTION] = largest;
  }
}

function integrateChunk(state: StateViews, c: number): void {
  const { posX, posY, prevX, prevY, velX, velY, invMass, damp, flags, bondCount, grounded, contactCount } = state;
  const { minStrain, maxStrain, undamped, chunkStart, chunkLeft, leftOver, pass } = state;
  const { dt, gx, gy } = pass;
  const trackStrain = pass.trackStrain !== 0;
  const cuts = pass.cuts !== 0;
  const reach = STEP_LIMIT * pass.h;
  const reach2 = reach * reach;
  const end = chunkStart[c + 1];
  for (let i = chunkStart[c]; i < end; i++) {
    const x = posX[i];
    const y = posY[i];
    if (invMass[i] !== 0) {
      const fall = hasWeight(grounded[i], velY[i]) ? dt : 0;
      const kept = bondCount[i] >= 2 && undamped[i] === 0 ? keptShare(damp[i], dt) : 1;
      let vx = (velX[i] + gx * fall) * kept;
      let vy = (velY[i] + gy * fall) * kept;
      let stepX = vx * dt;
      let stepY = vy * dt;
      const step2 = stepX * stepX + stepY * stepY;
      if (step2 > reach2) {
        if (cuts && (bondCount[i] <= 1 || (flags[i] & FREE_FLAG) !== 0)) {
          leftOver[chunkStart[c] + chunkLeft[c]++] = i;
          continue;
        }
        const share = reach / Math.sqrt(step2);
        stepX *= share;
        stepY *= share;
        vx *= share;
        vy *= share;
      }
      velX[i] = vx;
      velY[i] = vy;
      posX[i] = x + stepX;
      posY[i] = y + stepY;
    }
    if (trackStrain) {
      minStrain[i] = 0;
      maxStrain[i] = 0;
    }
    contactCount[i] = 0;
    flags[i] &= ~SUBSTEP_MARKS;
    prevX[i] = x;
    prevY[i] = y;
  }
}

/** Moves a loose particle as far as one step goes, and lists the rest of its move. */
function startFlight(
  state: SimState,
  c: number,
  i: number,
  dt: number,
  gx: number,
  gy: number,
  flight: FlightList,
): void {
  const { posX, posY, prevX, prevY, velX, velY, damp, flags, bondCount, undamped, grounded } = state;
  const fall = hasWeight(grounded[i], velY[i]) ? dt : 0;
  const kept = bondCount[i] >= 2 && undamped[i] === 0 ? keptShare(damp[i], dt) : 1;
  const vx = (velX[i] + gx * fall) * kept;
  const vy = (velY[i] + gy * fall) * kept;
  const stepX = vx * dt;
  const stepY = vy * dt;
  const share = (STEP_LIMIT * state.h) / Math.sqrt(stepX * stepX + stepY * stepY);
  const x = posX[i];
  const y = posY[i];
  state.minStrain[i] = 0;
  state.maxStrain[i] = 0;
  state.contactCount[i] = 0;
  flags[i] = (flags[i] & ~SUBSTEP_MARKS) | PARTICLE_FLAGS.SUBSTEPPED;
  prevX[i] = x;
  prevY[i] = y;
  velX[i] = vx;
  velY[i] = vy;
  posX[i] = x + stepX * share;
  posY[i] = y + stepY * share;
  flight.add(i, vx, vy, share);
  flight.leg(posX[i], posY[i]);
  // The contact candidates have to see where the particle may go.
  growChunkBox(state, c, x + vx * dt, y + vy * dt);
}

/** What stands on the ground carries no weight, but whatever rises pays for it: otherwise it would never stop. */
function hasWeight(grounded: number, vy: number): boolean {
  return grounded === 0 || vy > 0;
}

/** The share of its velocity that a particle keeps over `dt` at a damping rate. */
function keptShare(rate: number, dt: number): number {
  return rate > 0 ? 1 / (1 + rate * dt) : 1;
}

function growChunkBox(state: SimState, c: number, x: number, y: number): void {
  if (x < state.chunkMinX[c]) state.chunkMinX[c] = x;
  if (x > state.chunkMaxX[c]) state.chunkMaxX[c] = x;
  if (y < state.chunkMinY[c]) state.chunkMinY[c] = y;
  if (y > state.chunkMaxY[c]) state.chunkMaxY[c] = y;
}

/**
 * The speed, m/s, that a substep must be short enough for, when a substep of `dt` would cut the move of some bonded
 * particle; 0 when it would cut none.
 */
export function bondedSpeedBound(state: SimState, dt: number, gx: number, gy: number): number {
  const { velX, velY, invMass, damp, flags, bondCount, grounded, undamped } = state;
  const { chunkActive, chunkStart, numChunks } = state;
  const reach = STEP_LIMIT * state.h;
  const reach2 = reach * reach;
  let fastest2 = 0;
  let cuts = false;
  for (let c = 0; c < numChunks; c++) {
    if (chunkActive[c] === 0) continue;
    for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
      if (invMass[i] === 0 || bondCount[i] < 2 || (flags[i] & FREE_FLAG) !== 0) continue;
      const v2 = velX[i] * velX[i] + velY[i] * velY[i];
      if (v2 > fastest2) fastest2 = v2;
      const fall = hasWeight(grounded[i], velY[i]) ? dt : 0;
      const kept = undamped[i] === 0 ? keptShare(damp[i], dt) : 1;
      const stepX = (velX[i] + gx * fall) * kept * dt;
      const stepY = (velY[i] + gy * fall) * kept * dt;
      if (stepX * stepX + stepY * stepY > reach2) cuts = true;
    }
  }
  return cuts ? Math.sqrt(fastest2) + Math.sqrt(gx * gx + gy * gy) * dt : 0;
}

/** Lifts particles onto the ground line; friction takes its share of their way along it. */
export function groundConstraint(state: SimState, groundY: number, friction: number): void {
  const { posX, posY, prevX, invMass, chunkActive, chunkStart, numChunks } = state;
  const floor = groundY + state.h / 2;
  for (let c = 0; c < numChunks; c++) {
    if (chunkActive[c] === 0) continue;
    for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
      const lift = floor - posY[i];
      if (invMass[i] === 0 || !(lift > 0)) continue;
      posY[i] = floor;
      posX[i] -= groundSlip(posX[i] - prevX[i], lift, friction);
    }
  }
}

/** The part of a horizontal move that friction takes back when the ground lifts the particle. */
export function groundSlip(move: number, lift: number, friction: number): number {
  const way = Math.abs(move);
  return way > 1e-30 ? move * Math.min(1, (friction * lift) / way) : 0;
}
