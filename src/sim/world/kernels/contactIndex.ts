// Narrows the search for contacts: gathers the particles that can touch anything, and sorts them by lattice cell.
// Positions move while contacts are solved, so the index says where to look and readers test distances.
import { envText } from "../../../envKnob";
import { nextPow2 } from "../../state/BufferArena";
import { overChunks, overList } from "../../state/chunkPasses";
import { PARTICLE_FLAGS } from "../../state/codes";
import type { BondCore, SimState } from "../../state/SimState";
import { listPressed, placeCandidates } from "./candidates";
import { sortCandidates } from "./contactSort";
import { boxesOverlap, cullNearChunks } from "./nearChunks";

const { ALIVE, CAND_STATIC } = PARTICLE_FLAGS;
/** Hidden particles touch nothing, unless a build asks for it. */
const HIDDEN = envText("TARVEX_ESCORA_COLIDE", "") === "1" ? 0 : PARTICLE_FLAGS.HIDDEN;

/** The contact index has so many keys at least. */
const LEAST_KEYS = 1024;

/** Chunk lists of the gathering: the awake ones, the sleeping ones with an interior, and the ends of runs of one body. */
let awake = new Int32Array(0);
let sleeping = new Int32Array(0);
let runEnd = new Int32Array(0);

/** Lists what may touch something in this substep. */
export function gatherCandidates(state: SimState): void {
  const { numChunks, chunkActive, chunkNear, chunkStart, candChunkStart, candStatic, candList, pass } = state;
  if (awake.length < numChunks) {
    awake = new Int32Array(numChunks);
    sleeping = new Int32Array(numChunks);
    runEnd = new Int32Array(numChunks);
  }
  const culled = cullNearChunks(state);
  let count = 0;
  let awakeCount = 0;
  let sleepingCount = 0;
  for (let c = 0; c < numChunks; c++) {
    if (chunkNear[c] === 0) continue;
    const from = candChunkStart[c];
    const to = candChunkStart[c + 1];
    if (chunkActive[c] !== 0) awake[awakeCount++] = c;
    else if (to - from < chunkStart[c + 1] - chunkStart[c]) sleeping[sleepingCount++] = c;
    for (let k = from; k < to; k++) candList[count++] = candStatic[k];
  }
  count = addBaredParticles(state, count);
  count = addPressed(state, count);
  if (culled && awakeCount > 0 && sleepingCount > 0) {
    count = addSleepingNeighbours(state, count, awakeCount, sleepingCount);
  }
  pass.candCount = count;
}

/** Adds the surface particles that the run has bared, and forgets the dead among them for good. */
function addBaredParticles({ candStatic, candStaticBase, candList, flags, pass }: SimState, before: number): number {
  let count = before;
  let kept = candStaticBase;
  for (let k = candStaticBase; k < pass.candStaticCount; k++) {
    const p = candStatic[k];
    if ((flags[p] & ALIVE) === 0) continue;
    candStatic[kept++] = p;
    candList[count++] = p;
  }
  pass.candStaticCount = kept;
  return count;
}

/** Adds the inner particles of awake chunks that are under pressure. */
function addPressed(state: SimState, count: number): number {
  const { numChunks, chunkStart, chunkLeft, leftOver, candList } = state;
  state.pass.passable = HIDDEN;
  overChunks(state, "list_pressed", listPressed);
  for (let c = 0; c < numChunks; c++) {
    if (chunkLeft[c] === 0) continue;
    const end = chunkStart[c] + chunkLeft[c];
    for (let k = chunkStart[c]; k < end; k++) candList[count++] = leftOver[k];
  }
  return count;
}

/**
 * Adds the inside of every sleeping chunk that a particle of another body's awake chunk has reached, and returns the new
 * count. Such particles are pushed only from the awake side.
 */
function addSleepingNeighbours(state: SimState, count: number, awakeCount: number, sleepingCount: number): number {
  const { h, chunkBody, chunkStart, chunkMinX, chunkMinY, chunkMaxX, chunkMaxY } = state;
  const { candList, flags } = state;
  const reaching = keepReaching(state, awakeCount, sleepingCount);
  for (let s = 0; s < sleepingCount; s++) {
    const c = sleeping[s];
    const x0 = chunkMinX[c] - h;
    const y0 = chunkMinY[c] - h;
    const x1 = chunkMaxX[c] + h;
    const y1 = chunkMaxY[c] + h;
    let reached = false;
    for (let k = 0; k < reaching && !reached; k++) {
      const other = awake[k];
      if (chunkBody[other] === chunkBody[c]) k = runEnd[k] - 1;
      else reached = chunkReaches(state, other, x0, y0, x1, y1);
    }
    if (!reached) continue;
    for (let p = chunkStart[c]; p < chunkStart[c + 1]; p++) {
      if ((flags[p] & (ALIVE | CAND_STATIC | HIDDEN)) !== ALIVE) continue;
      candList[count++] = p;
    }
  }
  return count;
}

/** Keeps, in `awake`, the chunks near the sleeping ones as a whole, and finds where each run of one body ends. */
function keepReaching(state: SimState, awakeCount: number, sleepingCount: number): number {
  const { h, chunkBody, chunkMinX, chunkMinY, chunkMaxX, chunkMaxY } = state;
  let x0 = Number.POSITIVE_INFINITY;
  let y0 = Number.POSITIVE_INFINITY;
  let x1 = Number.NEGATIVE_INFINITY;
  let y1 = Number.NEGATIVE_INFINITY;
  for (let s = 0; s < sleepingCount; s++) {
    const c = sleeping[s];
    if (chunkMinX[c] < x0) x0 = chunkMinX[c];
    if (chunkMinY[c] < y0) y0 = chunkMinY[c];
    if (chunkMaxX[c] > x1) x1 = chunkMaxX[c];
    if (chunkMaxY[c] > y1) y1 = chunkMaxY[c];
  }
  let kept = 0;
  for (let k = 0; k < awakeCount; k++) {
    const c = awake[k];
    if (boxesOverlap(x0 - h, y0 - h, x1 + h, y1 + h, chunkMinX[c], chunkMinY[c], chunkMaxX[c], chunkMaxY[c]))
      awake[kept++] = c;
  }
  for (let k = kept - 1; k >= 0; k--) {
    runEnd[k] = k + 1 < kept && chunkBody[awake[k + 1]] === chunkBody[awake[k]] ? runEnd[k + 1] : k + 1;
  }
  return kept;
}

function chunkReaches(state: SimState, chunk: number, x0: number, y0: number, x1: number, y1: number): boolean {
  const { chunkMinX, chunkMinY, chunkMaxX, chunkMaxY } = state;
  return (
    boxesOverlap(x0, y0, x1, y1, chunkMinX[chunk], chunkMinY[chunk], chunkMaxX[chunk], chunkMaxY[chunk]) &&
    chunkHasLiveIn(state, chunk, x0, y0, x1, y1)
  );
}

/** Some live particle of the chunk lies in the box, edges included. */
function chunkHasLiveIn(state: SimState, chunk: number, x0: number, y0: number, x1: number, y1: number): boolean {
  const { posX, posY, flags, chunkStart } = state;
  for (let p = chunkStart[chunk]; p < chunkStart[chunk + 1]; p++) {
    if ((flags[p] & ALIVE) === 0) continue;
    if (posX[p] >= x0 && posX[p] <= x1 && posY[p] >= y0 && posY[p] <= y1) return true;
  }
  return false;
}

/** Some live particle of an awake chunk lies in the box [x0, y0, x1, y1], edges included. */
export function anyActiveIn(state: SimState, box: readonly number[]): boolean {
  for (let c = 0; c < state.numChunks; c++) {
    if (state.chunkActive[c] !== 0 && chunkHasLiveIn(state, c, box[0], box[1], box[2], box[3])) return true;
  }
  return false;
}

/** The compiled core, when it takes this substep's contact work. */
export function contactCore(state: SimState): BondCore | null {
  const core = state.wasm;
  return core?.contactsOn && state.pass.candCount <= state.candList.length ? core : null;
}

/** Sorts the candidates by lattice cell, and into strips where contacts are solved in these. */
export function buildContactIndex(state: SimState, strips = false): void {
  const { pass } = state;
  const { candCount } = pass;
  pass.hashMask = Math.min(state.sizes.hashSize, nextPow2(Math.max(LEAST_KEYS, 4 * candCount))) - 1;
  overList(state, "place_candidates", placeCandidates, candCount, candCount);
  overList(state, "sort_candidates", sortCandidates, strips ? 2 : 1, candCount);
}
