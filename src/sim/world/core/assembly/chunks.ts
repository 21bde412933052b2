// What bonds and contacts do to chunks and candidates alike.
import { PARTICLE_FLAGS } from "../../../state/codes";
import { BondPass } from "../../kernels/passes";
import { State } from "./layout";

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

export function addStaticCandidate(state: State, params: BondPass, particle: i32): void {
  const flags = state.flags;
  const listed = PARTICLE_FLAGS.CAND_STATIC;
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
