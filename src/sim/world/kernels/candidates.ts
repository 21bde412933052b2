// What the threads share of the search for contacts. The compiled core reads this file, too.
import { CHUNK_BLOCK, PARTICLE_FLAGS } from "../../state/codes";
import type { StateViews } from "../../state/stateViews";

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
