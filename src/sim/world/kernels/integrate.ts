// Starts the motion of a substep: predicts where every particle of an awake chunk goes.
import { FREE_FLAG, PARTICLE_FLAGS, SUBSTEP_MARKS } from "../../state/codes";
import type { BondCore, SimState } from "../../state/SimState";
import type { FlightList } from "./flightList";
import { STEP_LIMIT } from "./lawNumbers";

/** Takes the moves that are cut short, in the way of a `FlightList`. */
export type CutMoves = Pick<FlightList, "add" | "leg">;

/** Predicts all positions from velocities; with a flight list, loose particles keep the part of their move that is cut. */
export function integrateChunks(state: SimState, dt: number, gx: number, gy: number, flight: FlightList | null): void {
  if (flight) flight.count = 0;
  state.prevCorrMax = integrateRange(state, dt, gx, gy, flight, 0, state.numChunks);
}

/**
 * Predicts the positions of the chunks `from` up to but without `to`; returns the largest correction, m, that one of
 * them had in the substep before.
 */
export function integrateRange(
  state: SimState,
  dt: number,
  gx: number,
  gy: number,
  cut: CutMoves | null,
  from: number,
  to: number,
  core: Pick<BondCore, "integrate"> | null = state.wasm,
): number {
  const { chunkActive, chunkMaxV2, chunkMaxCorr, chunkPrevCorr, chunkStart, chunkOf } = state;
  let prevCorrMax = 0;
  for (let c = from; c < to; c++) {
    if (chunkActive[c] === 0) continue;
    chunkMaxV2[c] = 0;
    chunkPrevCorr[c] = chunkMaxCorr[c];
    chunkMaxCorr[c] = 0;
    if (chunkPrevCorr[c] > prevCorrMax) prevCorrMax = chunkPrevCorr[c];
  }
  for (let c = from; c < to; c++) {
    let start = chunkStart[c];
    if (core) {
      // The compiled core goes on to the next move that has to be listed.
      start = core.integrate(state, dt, gx, gy, cut !== null, c, to);
      if (start === chunkStart[to]) break;
      c = chunkOf[start];
    }
    if (chunkActive[c] !== 0) integrateChunk(state, c, start, dt, gx, gy, cut);
  }
  return prevCorrMax;
}

/** Goes on in a chunk from particle `start`. */
function integrateChunk(
  state: SimState,
  c: number,
  start: number,
  dt: number,
  gx: number,
  gy: number,
  cut: CutMoves | null,
): void {
  const { posX, posY, prevX, prevY, velX, velY, invMass, damp, flags, bondCount, grounded, contactCount } = state;
  const { minStrain, maxStrain, trackStrain, keepDamp, pieceOf, pieceTouch } = state;
  const reach = STEP_LIMIT * state.h;
  const reach2 = reach * reach;
  const end = state.chunkStart[c + 1];
  for (let i = start; i < end; i++) {
    const carried = (flags[i] & FREE_FLAG) !== 0;
    if (trackStrain) {
      minStrain[i] = 0;
      maxStrain[i] = 0;
    }
    contactCount[i] = 0;
    flags[i] &= ~SUBSTEP_MARKS;
    const x = posX[i];
    const y = posY[i];
    prevX[i] = x;
    prevY[i] = y;
    if (invMass[i] === 0) continue;

    const fall = grounded[i] === 0 ? dt : 0;
    const damped = bondCount[i] >= 2 && keepsDamping(keepDamp, pieceOf, pieceTouch, i);
    const kept = damped ? keptShare(damp[i], dt) : 1;
    let vx = (velX[i] + gx * fall) * kept;
    let vy = (velY[i] + gy * fall) * kept;
    let stepX = vx * dt;
    let stepY = vy * dt;
    const step2 = stepX * stepX + stepY * stepY;
    if (step2 > reach2) {
      const share = reach / Math.sqrt(step2);
      stepX *= share;
      stepY *= share;
      if (cut && (carried || bondCount[i] <= 1)) {
        cut.add(i, vx, vy, share);
        cut.leg(x + stepX, y + stepY);
        flags[i] |= PARTICLE_FLAGS.SUBSTEPPED;
        // The contact candidates have to see where the particle may go.
        growChunkBox(state, c, x + vx * dt, y + vy * dt);
      } else {
        vx *= share;
        vy *= share;
      }
    }
    velX[i] = vx;
    velY[i] = vy;
    posX[i] = x + stepX;
    posY[i] = y + stepY;
  }
}

/** Pieces that came loose from a structure fall undamped until they touch something. */
function keepsDamping(keepDamp: Uint8Array | null, pieceOf: Int32Array, pieceTouch: Uint8Array, i: number): boolean {
  return keepDamp === null || keepDamp[i] !== 0 || (pieceOf[i] >= 0 && pieceTouch[pieceOf[i]] !== 0);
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
  const { velX, velY, invMass, damp, flags, bondCount, grounded, keepDamp, pieceOf, pieceTouch } = state;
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
      const fall = grounded[i] === 0 ? dt : 0;
      const kept = keepsDamping(keepDamp, pieceOf, pieceTouch, i) ? keptShare(damp[i], dt) : 1;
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
