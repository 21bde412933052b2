// Liquids and grains that were baked into a vessel rest in it while it is whole and nothing stirs them: like the vessel
// itself, they hang on the ground. A long step turns weight into blows, and falling liquid settles first: both would crack
// what is brittle.
import { PARTICLE_FLAGS } from "../../state/codes";
import { listNear, NEIGHBOURS } from "../../state/neighbours";
import type { SimState, Vessel } from "../../state/SimState";
import { buildContactIndex } from "../kernels/contactIndex";

const { ALIVE, GRANULAR, HIDDEN, LIQUID, PINNED } = PARTICLE_FLAGS;

// Distances in lattice spacings. What is as close as the first touches; what holds a particle on one side lies the second
// over there; a filling is stirred once one of its particles has moved the third.
const TOUCH_REACH = 1.3;
const ASIDE = 0.4;
const STIRRED = 1;

/**
 * Finds the vessels of a fresh state. Loose matter that touches is one filling, and the rest of what it touches are its
 * walls, unless some of it could run off.
 */
export function findVessels(state: SimState): void {
  const { n, flags, candStatic, candList, pass } = state;
  const vessels: Vessel[] = [];
  state.vessels = vessels;
  state.contained = new Uint8Array(0);
  const touchable = candStatic.subarray(0, pass.candStaticCount).filter((i) => (flags[i] & (ALIVE | HIDDEN)) === ALIVE);
  const loose = touchable.filter((i) => isLoose(state, i));
  if (loose.length === 0) return;

  candList.set(touchable);
  pass.candCount = touchable.length;
  // Nothing is too far away.
  state.chunkNear.fill(1);
  buildContactIndex(state);
  /** The number of the last filling that has or touches a particle, from 1. */
  const seenBy = new Int32Array(n);
  const found = new Int32Array(loose.length);
  let number = 0;
  let end = 0;
  for (const first of loose) {
    if (seenBy[first] !== 0) continue;
    seenBy[first] = ++number;
    const start = end;
    found[end++] = first;
    const walls: number[] = [];
    let lies = true;
    for (let at = start; at < end; at++) {
      const count = listNear(state, found[at], TOUCH_REACH);
      if (!isHeld(state, found[at], count)) lies = false;
      for (let k = 0; k < count; k++) {
        const other = NEIGHBOURS[k];
        if (seenBy[other] === number) continue;
        seenBy[other] = number;
        if (isLoose(state, other)) found[end++] = other;
        else walls.push(other);
      }
    }
    if (lies) vessels.push(describeVessel(state, found.slice(start, end), new Int32Array(walls)));
  }
  state.contained = new Uint8Array(n);
}

function describeVessel(state: SimState, filling: Int32Array, walls: Int32Array): Vessel {
  const { posX, posY, chunkOf } = state;
  const chunks = new Set<number>();
  const startX = new Float64Array(filling.length);
  const startY = new Float64Array(filling.length);
  for (let k = 0; k < filling.length; k++) {
    startX[k] = posX[filling[k]];
    startY[k] = posY[filling[k]];
    chunks.add(chunkOf[filling[k]]);
  }
  for (const i of walls) chunks.add(chunkOf[i]);
  return {
    filling,
    walls,
    chunks: new Int32Array(chunks),
    hold: holdOf(state, walls),
    startX,
    startY,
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

/** The first `count` listed neighbours hold a particle on both sides and from below. */
function isHeld({ h, posX, posY }: SimState, i: number, count: number): boolean {
  const far = ASIDE * h;
  let left = false;
  let right = false;
  let below = false;
  for (let k = 0; k < count; k++) {
    const other = NEIGHBOURS[k];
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
