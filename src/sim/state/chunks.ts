// What all that moves, heats or breaks matter does to its chunks. The compiled core reads this file, too.
import type { StateViews } from "./stateViews";

export function wakeChunk(state: StateViews, chunk: i32): void {
  state.chunkActive[chunk] = 1;
  state.chunkQuiet[chunk] = 0;
  state.chunkQuietTime[chunk] = 0;
  state.chunkMaxV2[chunk] = 0;
  state.chunkMaxCorr[chunk] = 0;
  // Large enough that the extra bond passes visit the chunk at once.
  state.chunkPrevCorr[chunk] = 1e9;
}

/** The chunks of two particles are drawn again. */
export function stampChunks(state: StateViews, a: i32, b: i32): void {
  const renderFrame = state.pass.renderFrame as i32;
  const chunkStamp = state.chunkStamp;
  const chunkOf = state.chunkOf;
  chunkStamp[chunkOf[a]] = renderFrame;
  chunkStamp[chunkOf[b]] = renderFrame;
}

/** Shares heat, J, between two particles. */
export function heatPair(state: StateViews, a: i32, b: i32, heat: number): void {
  const temp = state.temp;
  const invHeatCap = state.invHeatCap;
  const chunkOf = state.chunkOf;
  const chunkThermal = state.chunkThermal;
  temp[a] += 0.5 * heat * invHeatCap[a];
  temp[b] += 0.5 * heat * invHeatCap[b];
  chunkThermal[chunkOf[a]] = 1;
  chunkThermal[chunkOf[b]] = 1;
}
