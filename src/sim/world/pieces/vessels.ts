// Liquids and grains that were baked into a vessel rest in it while it is whole and nothing stirs them: like the vessel
// itself, they hang on the ground. A long step turns weight into blows, and falling liquid settles first: both would crack
// what is brittle.
import { listNear, NEIGHBOURS } from "../../processes/fire/neighbours";
import { PARTICLE_FLAGS } from "../../state/codes";
import { joinSets, rootOf } from "../../state/disjointSets";
import type { SimState, Vessel } from "../../state/SimState";
import { buildContactIndex } from "../kernels/contactIndex";

const { ALIVE, GRANULAR, HIDDEN, LIQUID, PINNED } = PARTICLE_FLAGS;

// Distances in lattice spacings. What is as close as the first touches; what holds a particle on one side lies the second
// over there; a filling is stirred once one of its particles has moved the third.
const TOUCH_REACH = 1.3;
const ASIDE = 0.4;
const STIRRED = 1;

/** Finds the vessels of a fresh state. Loose matter that touches shares one, unless some of it could run off. */
export function findVessels(state: SimState): void {
  const { n, flags, candStatic, candStaticCount, candList } = state;
  state.vessels = [];
  state.contained = new Uint8Array(0);
  const touchable = candStatic.subarray(0, candStaticCount).filter((i) => (flags[i] & (ALIVE | HIDDEN)) === ALIVE);
  const loose = touchable.filter((i) => isLoose(state, i));
  if (loose.length === 0) return;

  candList.set(touchable);
  state.candCount = touchable.length;
  buildContactIndex(state);
  const parent = new Int32Array(n);
  for (let i = 0; i < n; i++) parent[i] = i;
  const leaking = new Uint8Array(n);
  for (const i of loose.filter((i) => !joinTouching(state, parent, i))) leaking[rootOf(parent, i)] = 1;

  /** Of each group of particles that touch, the number of its vessel, from 1. */
  const vesselOf = new Int32Array(n);
  const vessels: { filling: number[]; walls: number[] }[] = [];
  for (const i of loose) {
    const root = rootOf(parent, i);
    if (leaking[root] === 1) continue;
    if (vesselOf[root] === 0) vesselOf[root] = vessels.push({ filling: [], walls: [] });
    vessels[vesselOf[root] - 1].filling.push(i);
  }
  for (const i of touchable) {
    const vessel = vesselOf[rootOf(parent, i)];
    if (vessel > 0 && !isLoose(state, i)) vessels[vessel - 1].walls.push(i);
  }
  state.contained = new Uint8Array(n);
  state.vessels = vessels.map(({ filling, walls }) => describeVessel(state, filling, walls));
}

function describeVessel(state: SimState, filling: readonly number[], walls: readonly number[]): Vessel {
  const { posX, posY, chunkOf } = state;
  const chunks = new Set<number>();
  for (const i of filling) chunks.add(chunkOf[i]);
  for (const i of walls) chunks.add(chunkOf[i]);
  return {
    filling: Int32Array.from(filling),
    walls: Int32Array.from(walls),
    chunks: Int32Array.from(chunks),
    hold: holdOf(state, walls),
    startX: Float64Array.from(filling, (i) => posX[i]),
    startY: Float64Array.from(filling, (i) => posY[i]),
    whole: true,
    rests: false,
  };
}

/** Marks what lies in whole vessels, and lets it hang on the ground where they do; what no longer rests wakes up. */
export function restFillings(state: SimState): void {
  const { vessels, contained, grounded } = state;
  for (const vessel of vessels) {
    const { filling, walls, rests } = vessel;
    vessel.whole = holdOf(state, walls) === vessel.hold;
    vessel.rests = vessel.whole && walls.every((i) => grounded[i] !== 0) && !isStirred(state, vessel);
    for (const i of filling) {
      contained[i] = vessel.whole ? 1 : 0;
      grounded[i] = vessel.rests ? 1 : 0;
      if (rests && !vessel.rests) state.disturb(i);
    }
  }
}

/** Does the same once a vessel has cracked or its filling is stirred. */
export function watchVessels(state: SimState): void {
  const { chunkActive, vessels } = state;
  const changed = vessels.some(
    (vessel) =>
      vessel.whole &&
      vessel.chunks.some((chunk) => chunkActive[chunk] !== 0) &&
      (holdOf(state, vessel.walls) !== vessel.hold || (vessel.rests && isStirred(state, vessel))),
  );
  if (changed) restFillings(state);
}

function isLoose({ flags }: SimState, i: number): boolean {
  return (flags[i] & (LIQUID | GRANULAR)) !== 0 && (flags[i] & PINNED) === 0;
}

/** Joins a particle with what it touches; tells whether that holds it on both sides and from below. */
function joinTouching(state: SimState, parent: Int32Array, i: number): boolean {
  const { h, posX, posY } = state;
  const far = ASIDE * h;
  const count = listNear(state, i, TOUCH_REACH);
  let left = false;
  let right = false;
  let below = false;
  for (let k = 0; k < count; k++) {
    const other = NEIGHBOURS[k];
    joinSets(parent, i, other);
    left ||= posX[other] < posX[i] - far;
    right ||= posX[other] > posX[i] + far;
    below ||= posY[other] < posY[i] - far;
  }
  return left && right && below;
}

/** The live particles of a wall and their bonds: any crack makes this less. */
function holdOf({ flags, bondCount }: SimState, walls: ArrayLike<number>): number {
  let hold = 0;
  for (let k = 0; k < walls.length; k++) if ((flags[walls[k]] & ALIVE) !== 0) hold += 1 + bondCount[walls[k]];
  return hold;
}

function isStirred({ h, posX, posY }: SimState, { filling, startX, startY }: Vessel): boolean {
  const far = STIRRED * h;
  for (let k = 0; k < filling.length; k++) {
    const i = filling[k];
    if (Math.abs(posX[i] - startX[k]) > far || Math.abs(posY[i] - startY[k]) > far) return true;
  }
  return false;
}
