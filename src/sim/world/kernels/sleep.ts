// When a chunk has come to rest. The compiled core reads this file, too.
import type { StateViews } from "../../state/stateViews";
import { SLEEP_SPEED, SLEEP_SUBSTEPS, SLEEP_TIME, TOLERANCE } from "./lawNumbers";

/** Counts the quiet substeps of a chunk and puts it to sleep after enough of them. `fastest2` is its squared speed. */
export function fallsAsleep(state: StateViews, c: i32, fastest2: number): boolean {
  const pass = state.pass;
  const chunkQuiet = state.chunkQuiet;
  const chunkQuietTime = state.chunkQuietTime;
  if (!(fastest2 < SLEEP_SPEED * SLEEP_SPEED && state.chunkMaxCorr[c] < TOLERANCE * pass.h)) {
    chunkQuiet[c] = 0;
    chunkQuietTime[c] = 0;
    return false;
  }
  chunkQuiet[c]++;
  chunkQuietTime[c] += pass.dt;
  if (chunkQuiet[c] < SLEEP_SUBSTEPS || chunkQuietTime[c] < SLEEP_TIME) return false;
  // What is thrown up is as slow around its highest point, for two thirds of this time.
  const atTop = pass.gravity > 0 && chunkQuietTime[c] < (3 * SLEEP_SPEED) / pass.gravity;
  if (atTop && mayFall(state, c)) return false;
  const end = state.chunkStart[c + 1];
  for (let i = state.chunkStart[c]; i < end; i++) {
    state.velX[i] = 0;
    state.velY[i] = 0;
    state.prevX[i] = state.posX[i];
    state.prevY[i] = state.posY[i];
  }
  state.chunkActive[c] = 0;
  chunkQuiet[c] = 0;
  chunkQuietTime[c] = 0;
  return true;
}

/** Some particle of the chunk hangs on nothing that holds it. */
function mayFall(state: StateViews, c: i32): boolean {
  const end = state.chunkStart[c + 1];
  for (let i = state.chunkStart[c]; i < end; i++) if (state.grounded[i] === 0 && state.invMass[i] !== 0) return true;
  return false;
}
