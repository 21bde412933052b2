// Surfaces of hot matter lose heat. The compiled core reads this file, too.
import { CHUNK_BLOCK, PARTICLE_FLAGS, TALLY } from "../../state/codes";
import type { Pass } from "../../state/passes";
import type { StateViews } from "../../state/stateViews";

/** Heat that a surface loses to still air, W/(m²·K), and by radiation, W/(m²·K⁴). */
const CONVECTION: number = 40;
const RADIATION: number = 0.8 * 5.670374e-8;
/** A chunk this close to the ambient temperature needs no heat passes, K. */
const SETTLED: number = 0.5;
/** The highest temperature of matter that can't boil away, K. */
export const TEMP_CAP: number = 2e4;

/** Cools the matter in some blocks; what is hot enough to melt or boil is left over. */
export function coolBlocks(state: StateViews, from: i32, to: i32): void {
  const pass = state.pass;
  const numChunks = pass.numChunks as i32;
  for (let block = from; block < to; block++) {
    const at = TALLY.SIZE * block;
    state.tally[at + TALLY.COOLED] = 0;
    state.tally[at + TALLY.HOTTEST] = 0;
    for (let c = CHUNK_BLOCK * block; c < CHUNK_BLOCK * (block + 1) && c < numChunks; c++) {
      state.chunkLeft[c] = 0;
      if (state.chunkThermal[c] === 0) continue;
      state.chunkStamp[c] = pass.renderFrame as i32;
      if (coolChunk(state, pass, c, at) < SETTLED) state.chunkThermal[c] = 0;
    }
  }
}

/** Returns how far the temperature of the chunk lies from the ambient one at most, K. */
function coolChunk(state: StateViews, pass: Pass, chunk: i32, tallyAt: i32): number {
  const flags = state.flags;
  const matId = state.matId;
  const temp = state.temp;
  const bondCount = state.bondCount;
  const ambient = pass.ambient;
  const start = state.chunkStart[chunk];
  const end = state.chunkStart[chunk + 1];
  let cooled = state.tally[tallyAt + TALLY.COOLED];
  let hottest = state.tally[tallyAt + TALLY.HOTTEST];
  let farthest: number = 0;
  for (let i = start; i < end; i++) {
    if ((flags[i] & PARTICLE_FLAGS.ALIVE) === 0) continue;
    const material = matId[i];
    const boiling = state.matTb[material];
    const store = state.matLatentK[material];
    const melting = state.matTm[material];
    let t = temp[i];
    let stored: number = 0;
    if (store > 0) {
      stored = state.burnLeft[i];
      if (t > boiling) {
        stored += t - boiling;
        t = boiling;
      }
    } else if (t > TEMP_CAP) t = TEMP_CAP;
    if (t > hottest) hottest = t;
    if (t > ambient && bondCount[i] < 6) {
      const lost = pass.cooling * (6 - bondCount[i]) * surfaceLoss(t, ambient);
      cooled += lost;
      t = Math.max(t - lost * state.invHeatCap[i], ambient);
    }
    if (stored > 0 && t < boiling) {
      const back = Math.min(boiling - t, stored);
      t += back;
      stored -= back;
    }
    if (store > 0) state.burnLeft[i] = stored;
    temp[i] = t;
    const boils = store > 0 ? stored >= store : boiling > 0 && t > boiling;
    if (boils || (melting > 0 && t > melting && (flags[i] & PARTICLE_FLAGS.LIQUID) === 0)) {
      state.leftOver[start + state.chunkLeft[chunk]] = i;
      state.chunkLeft[chunk]++;
    }
    const away = Math.abs(t - ambient);
    if (away > farthest) farthest = away;
  }
  state.tally[tallyAt + TALLY.COOLED] = cooled;
  state.tally[tallyAt + TALLY.HOTTEST] = hottest;
  return farthest;
}

/** W/m² */
function surfaceLoss(t: number, ambient: number): number {
  return CONVECTION * (t - ambient) + RADIATION * (t * t * t * t - ambient * ambient * ambient * ambient);
}
