// Which matter still hangs on the stage, and which pieces of buildings and bodies have come loose.
import type { Scene } from "../../../scene/sceneTypes";
import { isSoftTissueIndex } from "../../state/bake/bondMaterial";
import { grainScaleOf, grainsEnabled } from "../../state/bake/grains";
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { STONE_STEP } from "../kernels/bonds";
import { restFillings } from "./vessels";

const { ALIVE, PINNED } = PARTICLE_FLAGS;

/**
 * Walks intact bonds from the particles in `queue` (from `head` up to `tail`) to live ones whose mark is below `open`.
 * Each gets `mark` and joins the queue; returns the queue's new end.
 */
export function flood(
  state: SimState,
  queue: Int32Array,
  head: number,
  tail: number,
  marks: Uint8Array | Int32Array,
  open: number,
  mark: number,
): number {
  const { nbrBond, bState, bI, bJ, flags } = state;
  for (let at = head; at < tail; at++) {
    const i = queue[at];
    for (let slot = 6 * i; slot < 6 * i + 6; slot++) {
      const bond = nbrBond[slot];
      if (bond < 0 || bState[bond] === 0) continue;
      const j = bI[bond] === i ? bJ[bond] : bI[bond];
      if (marks[j] >= open || (flags[j] & ALIVE) === 0) continue;
      marks[j] = mark;
      queue[tail++] = j;
    }
  }
  return tail;
}

/** Finds what hangs on a live pinned particle and, where pieces are tracked, which of them have come loose. */
export function markGrounded(state: SimState): void {
  const { n, flags, grounded, undamped, groundQueue, keepDamp, structural } = state;
  state.groundedAt = state.topology;
  grounded.fill(0);
  let pins = 0;
  for (let i = 0; i < n; i++) {
    if ((flags[i] & (ALIVE | PINNED)) !== (ALIVE | PINNED)) continue;
    grounded[i] = 1;
    groundQueue[pins++] = i;
  }
  flood(state, groundQueue, 0, pins, grounded, 1, 1);
  // The edges of walls and plates swallow waves only while they are held: what breaks off would hang in the air.
  for (let i = 0; i < n; i++) undamped[i] = grounded[i] !== 0 || structural?.[i] === 1 ? 0 : 1;
  restFillings(state);
  if (keepDamp === null || structural === null) return;
  markAttached(state, keepDamp, structural);
  markLoosePieces(state, keepDamp);
}

export function markGroundedIfChanged(state: SimState): void {
  if (state.topology !== state.groundedAt) markGrounded(state);
}

/**
 * Marks what hasn't come loose from a structure: what belongs to none, what is grounded, and in a body that something still
 * holds, what holds together with its piece's root.
 */
function markAttached(state: SimState, keepDamp: Uint8Array, structural: Uint8Array): void {
  const { n, flags, grounded, groundQueue, pieceRoots, bodyId } = state;
  const heldBodies = new Set<number>();
  for (let i = 0; i < n; i++) {
    keepDamp[i] = structural[i] === 0 || grounded[i] !== 0 ? 1 : 0;
    if (grounded[i] !== 0) heldBodies.add(bodyId[i]);
  }
  let roots = 0;
  for (const root of pieceRoots) {
    if (keepDamp[root] !== 0 || (flags[root] & ALIVE) === 0 || !heldBodies.has(bodyId[root])) continue;
    keepDamp[root] = 1;
    groundQueue[roots++] = root;
  }
  flood(state, groundQueue, 0, roots, keepDamp, 1, 1);
}

/** Numbers the loose pieces and lists their particles piece by piece. */
function markLoosePieces(state: SimState, keepDamp: Uint8Array): void {
  const { n, flags, bondCount, undamped, pieceOf, looseList } = state;
  const listed = 2;
  pieceOf.fill(-1);
  let pieces = 0;
  let count = 0;
  for (let i = 0; i < n; i++) {
    if (keepDamp[i] !== 0 || bondCount[i] === 0 || (flags[i] & ALIVE) === 0) continue;
    const start = count;
    keepDamp[i] = listed;
    looseList[count++] = i;
    count = flood(state, looseList, start, count, keepDamp, 1, listed);
    for (let at = start; at < count; at++) pieceOf[looseList[at]] = pieces;
    pieces++;
  }
  for (let at = 0; at < count; at++) {
    keepDamp[looseList[at]] = 0;
    undamped[looseList[at]] = 1;
  }
  state.looseCount = count;
}

/**
 * Sets up the tracking of pieces in scenes with structural bodies or soft tissue: each held piece gets the particle
 * nearest its middle as its root. The next `markGrounded` fills the rest.
 */
export function markPieces(state: SimState, scene: Scene): void {
  state.keepDamp = null;
  state.pieceRoots = new Int32Array(0);
  state.pieceOf = new Int32Array(0);
  state.looseList = new Int32Array(0);
  state.looseCount = 0;
  state.structural = structuralParticles(state, scene);
  if (state.structural === null) return;
  markGrounded(state);
  state.pieceRoots = findRoots(state, state.structural);
  state.keepDamp = new Uint8Array(state.n);
  state.pieceOf = new Int32Array(state.n).fill(-1);
  state.looseList = new Int32Array(state.n);
}

function structuralParticles(state: SimState, scene: Scene): Uint8Array | null {
  const { n, bodyId, matId, gasPush } = state;
  const damped = scene.bodies.map((body) => (body.structuralDamping ?? 0) > 0);
  const structural = new Uint8Array(n);
  for (let i = 0; i < n; i++) {
    const soft = gasPush[i] < 1 && isSoftTissueIndex(matId[i]);
    if (soft || damped[bodyId[i]]) structural[i] = 1;
  }
  return structural.includes(1) ? structural : null;
}

function findRoots(state: SimState, structural: Uint8Array): Int32Array<ArrayBuffer> {
  const { n, flags, bondCount, grounded, groundQueue } = state;
  const visited = new Uint8Array(n);
  const roots: number[] = [];
  for (let i = 0; i < n; i++) {
    if (structural[i] === 0 || grounded[i] !== 0 || visited[i] !== 0) continue;
    if (bondCount[i] === 0 || (flags[i] & ALIVE) === 0) continue;
    visited[i] = 1;
    groundQueue[0] = i;
    roots.push(middleOf(state, groundQueue, flood(state, groundQueue, 0, 1, visited, 1, 1)));
  }
  return Int32Array.from(roots);
}

/** Of the first `count` particles in the list, the one nearest their mean position. */
function middleOf(state: SimState, list: Int32Array, count: number): number {
  const { posX, posY } = state;
  let x = 0;
  let y = 0;
  for (let at = 0; at < count; at++) {
    x += posX[list[at]];
    y += posY[list[at]];
  }
  x /= count;
  y /= count;
  let middle = list[0];
  let least = Number.POSITIVE_INFINITY;
  for (let at = 0; at < count; at++) {
    const dx = posX[list[at]] - x;
    const dy = posY[list[at]] - y;
    const distance2 = dx * dx + dy * dy;
    if (distance2 >= least) continue;
    least = distance2;
    middle = list[at];
  }
  return middle;
}

/** Marks the chunks that hold grained masonry, unless the extra bond passes treat all alike. */
export function markStoneChunks({ n, matId, chunkOf, stoneChunk }: SimState): void {
  if (!grainsEnabled || STONE_STEP <= 1) return;
  for (let i = 0; i < n; i++) if (grainScaleOf(matId[i]) > 0) stoneChunk[chunkOf[i]] = 1;
}
