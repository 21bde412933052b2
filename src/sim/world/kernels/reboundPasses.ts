// The loops of the rebound budget, which `rebound.ts` explains. The compiled core reads this file, too.
import { CHUNK_BLOCK, TALLY } from "../../state/codes";
import type { StateViews } from "../../state/stateViews";

/** Adds up the motion in some blocks before the solver, what the solver has added to it, and the motion of the change alone. */
export function weighRebound(state: StateViews, from: i32, to: i32): void {
  const pass = state.pass;
  const chunkActive = state.chunkActive;
  const chunkStart = state.chunkStart;
  const mass = state.mass;
  const invMass = state.invMass;
  const posX = state.posX;
  const posY = state.posY;
  const prevX = state.prevX;
  const prevY = state.prevY;
  const velX = state.velX;
  const velY = state.velY;
  const perSecond = 1 / pass.dt;
  const numChunks = pass.numChunks as i32;
  for (let block = from; block < to; block++) {
    let before: number = 0;
    let gain: number = 0;
    let change: number = 0;
    for (let c = CHUNK_BLOCK * block; c < CHUNK_BLOCK * (block + 1) && c < numChunks; c++) {
      if (chunkActive[c] === 0) continue;
      const end = chunkStart[c + 1];
      for (let i = chunkStart[c]; i < end; i++) {
        if (invMass[i] === 0) continue;
        const m = mass[i];
        const vx = velX[i];
        const vy = velY[i];
        const dx = (posX[i] - prevX[i]) * perSecond - vx;
        const dy = (posY[i] - prevY[i]) * perSecond - vy;
        const moved = m * (dx * dx + dy * dy);
        before += m * (vx * vx + vy * vy);
        gain += 2 * m * (vx * dx + vy * dy) + moved;
        change += moved;
      }
    }
    const at = TALLY.SIZE * block;
    state.tally[at + TALLY.BEFORE] = before;
    state.tally[at + TALLY.GAIN] = gain;
    state.tally[at + TALLY.CHANGE] = change;
  }
}

/** Draws the velocities in some blocks back towards those before the solver, which keeps momentum. */
export function limitRebound(state: StateViews, from: i32, to: i32): void {
  const pass = state.pass;
  const chunkActive = state.chunkActive;
  const chunkStart = state.chunkStart;
  const invMass = state.invMass;
  const posX = state.posX;
  const posY = state.posY;
  const prevX = state.prevX;
  const prevY = state.prevY;
  const perSecond = 1 / pass.dt;
  const back = pass.back;
  const numChunks = pass.numChunks as i32;
  for (let c = CHUNK_BLOCK * from; c < CHUNK_BLOCK * to && c < numChunks; c++) {
    if (chunkActive[c] === 0) continue;
    const end = chunkStart[c + 1];
    for (let i = chunkStart[c]; i < end; i++) {
      if (invMass[i] === 0) continue;
      // Velocities follow from the way travelled.
      prevX[i] += back * ((posX[i] - prevX[i]) * perSecond - state.velX[i]);
      prevY[i] += back * ((posY[i] - prevY[i]) * perSecond - state.velY[i]);
    }
  }
}
