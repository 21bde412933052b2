// Passes over the chunks of a state that threads can share: each chunk changes nothing but its own particles. What depends
// on order they leave over, and the simulation worker then does it, particle by particle.
import { CHUNK_BLOCK, TALLY } from "./codes";
import type { Pass } from "./passes";
import type { SimState } from "./SimState";
import type { StateViews } from "./stateViews";

/** Does the pass in the blocks of chunks, or in the entries of a list, `from` up to but without `to`. */
export type ChunkKernel = (state: StateViews, from: i32, to: i32) => void;

/** The passes, by their names in the compiled core. */
export type ChunkJob =
  | "integrate_blocks"
  | "relax_bonds"
  | "list_pressed"
  | "place_candidates"
  | "sort_candidates"
  | "weigh_rebound"
  | "limit_rebound"
  | "update_velocities"
  | "cool_blocks"
  | "push_blocks";

/** Threads that may take their share of a pass. */
export interface Crew {
  /** False when the pass is too small for several threads: nothing is then done. */
  share(state: SimState, job: ChunkJob): boolean;
  /** The same for a pass over a list. */
  shareList(state: SimState, job: ChunkJob, length: number, work: number): boolean;
}

/** Tells the coming passes how long the step is; whatever else they must know goes into the record that it returns. */
export function openPass(state: SimState, dt: number): Pass {
  const { pass } = state;
  pass.dt = dt;
  pass.renderFrame = state.renderFrame;
  return pass;
}

/** Does a pass over all chunks, in the compiled core and in several threads where there are any. */
export function overChunks(state: SimState, job: ChunkJob, kernel: ChunkKernel): void {
  const { crew, wasm } = state;
  if (crew?.share(state, job)) return;
  if (wasm) wasm.run(job, 0, blockCount(state));
  else kernel(state, 0, blockCount(state));
}

/** Does a pass over a list in even parts; `work` is how many particles it is about. */
export function overList(state: SimState, job: ChunkJob, kernel: ChunkKernel, length: number, work: number): void {
  const { crew, wasm } = state;
  if (crew?.shareList(state, job, length, work)) return;
  if (wasm) wasm.run(job, 0, length);
  else kernel(state, 0, length);
}

export function blockCount(state: SimState): number {
  return Math.ceil(state.numChunks / CHUNK_BLOCK);
}

/** Adds up what a pass has found in all blocks. */
export function total(state: SimState, slot: number): number {
  const { tally } = state;
  const end = TALLY.SIZE * blockCount(state);
  let sum = 0;
  for (let at = slot; at < end; at += TALLY.SIZE) sum += tally[at];
  return sum;
}

/** The largest number that a pass has found in any block, at least 0. */
export function largest(state: SimState, slot: number): number {
  const { tally } = state;
  const end = TALLY.SIZE * blockCount(state);
  let most = 0;
  for (let at = slot; at < end; at += TALLY.SIZE) if (tally[at] > most) most = tally[at];
  return most;
}
