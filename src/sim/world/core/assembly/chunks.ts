// What bonds and contacts do to chunks and candidates alike.
import { BondBlock, State } from "./layout";

/** The farthest a particle moves in one go, in lattice spacings. */
export const STEP_LIMIT = 0.4;
/** Corrections below this share of the lattice spacing don't matter. */
export const TOLERANCE = 1e-4;
/** Particles closer than this, m, have no direction to each other: the square of that. */
export const LEAST_DISTANCE2 = 1e-24;

export function wakeChunk(state: State, chunk: i32): void {
  state.chunkActive[chunk] = 1;
  state.chunkQuiet[chunk] = 0;
  state.chunkQuietTime[chunk] = 0;
  state.chunkMaxV2[chunk] = 0;
  state.chunkMaxCorr[chunk] = 0;
  state.chunkPrevCorr[chunk] = 1e9;
}

export function stampChunks(state: State, renderFrame: i32, i: i32, j: i32): void {
  const chunkStamp = state.chunkStamp;
  const chunkOf = state.chunkOf;
  chunkStamp[chunkOf[i]] = renderFrame;
  chunkStamp[chunkOf[j]] = renderFrame;
}

export function addStaticCandidate(state: State, params: BondBlock, particle: i32): void {
  const flags = state.flags;
  const listed = <i32>params.CAND_STATIC;
  if ((flags[particle] & listed) !== 0 || params.candStaticCount >= params.candCapacity) return;
  flags[particle] |= listed;
  state.candStatic[<i32>params.candStaticCount] = particle;
  params.candStaticCount += 1;
}

/** Shares heat, J, between two particles. */
export function heatPair(state: State, a: i32, b: i32, heat: f64): void {
  const temp = state.temp;
  const invHeatCap = state.invHeatCap;
  temp[a] += 0.5 * heat * invHeatCap[a];
  temp[b] += 0.5 * heat * invHeatCap[b];
  state.chunkThermal[state.chunkOf[a]] = 1;
  state.chunkThermal[state.chunkOf[b]] = 1;
}
