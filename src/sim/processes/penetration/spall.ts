// Tears hot flakes off the back of a metal plate that a fast shot has struck.
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { hasPlateBehind, outsideSpallClear, SPALL_AMOUNT, SPALL_TEMP, spallSpeedFor } from "../../state/spallRules";
import { bondedAt } from "./bonded";

/** Least cosine between the way out of the plate and the shot's way: only the back of a plate spalls. */
const FACING = 0.3;
/** Matter that has flowed further than this gives way in place of tearing. */
const PLASTIC_LIMIT = 0.01;

/**
 * Tears off the candidates that leave a plate at `speed` (m/s) or faster, and heats them to `spallTemp` (K); returns how
 * many. Candidates that can't spall any more leave the list.
 */
export function spallPass(state: SimState, spallTemp = SPALL_TEMP, speed = spallSpeedFor(SPALL_AMOUNT)): number {
  if (state.spallCount === 0 || (state.spallDirX === 0 && state.spallDirY === 0)) return 0;
  const { numChunks, chunkActive, chunkMaxV2, chunkThermal, spallList, spallChunkStart, spallChunkEnd } = state;
  let spalled = 0;
  for (let c = 0; c < numChunks; c++) {
    const end = spallChunkEnd[c];
    if (spallChunkStart[c] === end || chunkActive[c] === 0 || chunkMaxV2[c] < speed * speed) continue;
    let kept = spallChunkStart[c];
    for (let at = kept; at < end; at++) {
      const i = spallList[at];
      if (!isSound(state, i)) continue;
      if (tearsOff(state, i, spallTemp, speed)) {
        chunkThermal[c] = 1;
        spalled++;
        continue;
      }
      spallList[kept++] = i;
    }
    state.spallCount -= end - kept;
    spallChunkEnd[c] = kept;
  }
  return spalled;
}

/** The particle lives and has bonds, none of them stretched for good. */
function isSound({ flags, bondCount, nbrBond, bState, bPlastic }: SimState, i: number): boolean {
  if ((flags[i] & PARTICLE_FLAGS.ALIVE) === 0 || bondCount[i] === 0) return false;
  for (let slot = 6 * i; slot < 6 * i + 6; slot++) {
    const bond = nbrBond[slot];
    if (bond >= 0 && bState[bond] !== 0 && Math.abs(bPlastic[bond]) > PLASTIC_LIMIT) return false;
  }
  return true;
}

/** Throws the particle off when it flies out of the back of its plate fast enough. */
function tearsOff(state: SimState, i: number, spallTemp: number, speed: number): boolean {
  const { posX, posY, velX, velY, temp, contactCount, spallDirX, spallDirY } = state;
  if (contactCount[i] > 0) return false;
  let nx = 0;
  let ny = 0;
  for (let slot = 6 * i; slot < 6 * i + 6; slot++) {
    const other = bondedAt(state, i, slot);
    if (other < 0) continue;
    nx -= posX[other] - posX[i];
    ny -= posY[other] - posY[i];
  }
  const length = Math.sqrt(nx * nx + ny * ny);
  if (length === 0) return false;
  nx /= length;
  ny /= length;
  if (nx * spallDirX + ny * spallDirY < FACING) return false;
  const outward = velX[i] * nx + velY[i] * ny;
  if (outward < speed || !outsideSpallClear(state, i) || !hasPlateBehind(state, i, nx, ny)) return false;

  state.breakAllBonds(i);
  // The wave that comes back from the free surface gives the flake its speed once more.
  velX[i] += outward * nx;
  velY[i] += outward * ny;
  if (temp[i] < spallTemp) temp[i] = spallTemp;
  return true;
}
