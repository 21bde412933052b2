// Gas pushes matter to where there is less of it. The compiled core reads this file, too.
import { wakeChunk } from "../../state/chunks";
import { CHUNK_BLOCK, PARTICLE_FLAGS, TALLY } from "../../state/codes";
import type { Pass } from "../../state/passes";
import type { StateViews } from "../../state/stateViews";

/** Pushes the matter in some blocks; what hangs on pins is left over. */
export function pushBlocks(state: StateViews, from: i32, to: i32): void {
  const pass = state.pass;
  const numChunks = pass.numChunks as i32;
  for (let block = from; block < to; block++) {
    const at = TALLY.SIZE * block;
    state.tally[at + TALLY.PUSHED] = 0;
    state.tally[at + TALLY.WORK] = 0;
    state.tally[at + TALLY.KICKED] = 0;
    for (let c = CHUNK_BLOCK * block; c < CHUNK_BLOCK * (block + 1) && c < numChunks; c++) {
      state.chunkLeft[c] = 0;
      if (state.chunkInGas[c] !== 0) pushChunk(state, pass, c, at);
    }
  }
}

function pushChunk(state: StateViews, pass: Pass, chunk: i32, tallyAt: i32): void {
  const posX = state.posX;
  const posY = state.posY;
  const flags = state.flags;
  const invMass = state.invMass;
  const energy = state.gasEnergy;
  const x0 = pass.gasX;
  const y0 = pass.gasY;
  const cell = pass.gasCell;
  const columns = pass.gasColumns as i32;
  const rows = pass.gasRows as i32;
  const start = state.chunkStart[chunk];
  const end = state.chunkStart[chunk + 1];
  for (let i = start; i < end; i++) {
    if ((flags[i] & PARTICLE_FLAGS.ALIVE) === 0) continue;
    const column = Math.floor((posX[i] - x0) / cell);
    const row = Math.floor((posY[i] - y0) / cell);
    if (!(column > 0 && column < columns - 1 && row > 0 && row < rows - 1)) continue;
    const at = (row * columns + column) as i32;
    const beside = energy[at - 1] + energy[at + 1] + energy[at - columns] + energy[at + columns];
    // None gets into solid matter: most particles have none beside them.
    if (energy[at] + beside === 0) continue;
    if (invMass[i] === 0) {
      state.leftOver[start + state.chunkLeft[chunk]] = i;
      state.chunkLeft[chunk]++;
      continue;
    }
    const speed = pushSpeed(state, pass, i, at);
    if (speed > 0) pushParticle(state, pass, i, at, speed, tallyAt);
  }
}

/** The speed that a particle gets from the gas around its cell, m/s. */
export function pushSpeed(state: StateViews, pass: Pass, i: i32, at: i32): number {
  const x = fall(state, pass, at, 1);
  const y = fall(state, pass, at, pass.gasColumns as i32);
  return Math.min((pass.gasForce * Math.sqrt(x * x + y * y) * state.gasPush[i]) / state.mass[i], pass.gasKick);
}

/**
 * Gives a particle that speed. What is bonded moves on at once, which tears a shell's casing into fragments. Explosives and
 * loose matter don't: they would get past the surface of a wall, and contacts hold them only there.
 */
export function pushParticle(state: StateViews, pass: Pass, i: i32, at: i32, speed: number, tallyAt: i32): void {
  const velX = state.velX;
  const velY = state.velY;
  const tally = state.tally;
  const x = fall(state, pass, at, 1);
  const y = fall(state, pass, at, pass.gasColumns as i32);
  const share = speed / Math.sqrt(x * x + y * y);
  const dvx = share * x;
  const dvy = share * y;
  const work = state.mass[i] * (dvx * (velX[i] + dvx / 2) + dvy * (velY[i] + dvy / 2));
  velX[i] += dvx;
  velY[i] += dvy;
  if (state.bondCount[i] >= 2 && state.matEnergy[state.matId[i]] === 0) {
    state.posX[i] += dvx * pass.dt;
    state.posY[i] += dvy * pass.dt;
  }
  tally[tallyAt + TALLY.WORK] += work;
  if (work > 0) tally[tallyAt + TALLY.PUSHED] += work;
  const speed2 = velX[i] * velX[i] + velY[i] * velY[i];
  if (state.bondCount[i] >= 2 && speed2 > tally[tallyAt + TALLY.KICKED]) tally[tallyAt + TALLY.KICKED] = speed2;
  const chunk = state.chunkOf[i];
  state.chunkStamp[chunk] = pass.renderFrame as i32;
  if (state.chunkActive[chunk] === 0) wakeChunk(state, chunk);
}

/** How much more energy lies in the cell `step` before a cell than in the one behind it, J. */
function fall(state: StateViews, pass: Pass, at: i32, step: i32): number {
  const energy = state.gasEnergy;
  return Math.min(energy[at - step], pass.gasMost) - Math.min(energy[at + step], pass.gasMost);
}
