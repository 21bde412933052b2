// What the threads share of the search for contacts. The compiled core reads this file, too.
import { CELL_ROW, CHUNK_BLOCK, INT32_MAX, PARTICLE_FLAGS } from "../../state/codes";
import type { StateViews } from "../../state/stateViews";

/** The key of a listed particle that takes no part. */
const NO_KEY = INT32_MAX;

/** Lists the inner particles of awake chunks that are under pressure: their bonds may be about to give way. */
export function listPressed(state: StateViews, from: i32, to: i32): void {
  const pass = state.pass;
  const flags = state.flags;
  const leftOver = state.leftOver;
  const passable = pass.passable as i32;
  const asked = PARTICLE_FLAGS.ALIVE | PARTICLE_FLAGS.COMPRESSED | PARTICLE_FLAGS.CAND_STATIC | passable;
  const numChunks = pass.numChunks as i32;
  for (let c = CHUNK_BLOCK * from; c < CHUNK_BLOCK * to && c < numChunks; c++) {
    const start = state.chunkStart[c];
    let listed = start;
    if (state.chunkActive[c] !== 0) {
      const end = state.chunkStart[c + 1];
      for (let i = start; i < end; i++) {
        if ((flags[i] & asked) !== (PARTICLE_FLAGS.ALIVE | PARTICLE_FLAGS.COMPRESSED)) continue;
        leftOver[listed] = i;
        listed++;
      }
    }
    state.chunkLeft[c] = listed - start;
  }
}

/** Finds out which of the listed particles take part, and in which cells they are. */
export function placeCandidates(state: StateViews, from: i32, to: i32): void {
  const pass = state.pass;
  const posX = state.posX;
  const posY = state.posY;
  const flags = state.flags;
  const candList = state.candList;
  const candAct = state.candAct;
  const candKey = state.candKey;
  const mask = pass.hashMask as i32;
  const passable = pass.passable as i32;
  const perCell = 1 / pass.h;
  for (let k = from; k < to; k++) {
    const p = candList[k];
    const chunk = state.chunkOf[p];
    if ((flags[p] & (PARTICLE_FLAGS.ALIVE | passable)) !== PARTICLE_FLAGS.ALIVE || state.chunkNear[chunk] === 0) {
      candAct[k] = 0;
      candKey[k] = NO_KEY;
      continue;
    }
    const column = Math.floor(posX[p] * perCell);
    const row = Math.floor(posY[p] * perCell);
    const fits = column >= -INT32_MAX && column < INT32_MAX && row >= -INT32_MAX && row < INT32_MAX;
    const cx = fits ? (column as i32) : INT32_MAX;
    const cy = fits ? (row as i32) : 0;
    candAct[k] = state.chunkActive[chunk];
    state.candCx[k] = cx;
    candKey[k] = (cx + CELL_ROW * cy) & mask;
  }
}
