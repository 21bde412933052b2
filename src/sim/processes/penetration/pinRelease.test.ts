/*
 * Exercises the release of pinned particles, by direct blows, by added-up pushes, by strained
 * bonds and by a body that runs into them. Each test bakes a small scene, builds a `PinRelease`
 * from its state, acts on it, then reads the pins back from `flags` and `invMass`. The scenes
 * share one steel record whose values are overwritten in place, so it must be set before a scene
 * is built and restored after the last test.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { PARTICLE_FLAGS } from "../../state/codes";
import { materialById } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { buildContactIndex, gatherCandidates } from "../../world/kernels/contactIndex";
import { bakeBlocks, type TestBlock } from "../testScene";
import { PinRelease } from "./pinRelease";

const H = 0.001;
const steel = materialById("steel_mild");
/**
 * A copy, since `Object.assign` writes into the very record that `materialById` returned.
 */
const original = { ...steel };

/** A steel that yields to a blow of 50.5 m/s. */
const STEEL = { yieldStrength: 1e9, youngModulus: 2e11, density: 7850 };

beforeAll(() => Object.assign(steel, STEEL));
afterAll(() => Object.assign(steel, original));

const FOOT: TestBlock = { material: "steel_mild", box: [0, 0, 0.01, 0.003], anchored: true };

function pinned(...blocks: TestBlock[]): { state: SimState; pins: PinRelease } {
  const { state } = bakeBlocks(H, blocks);
  // One entry per block: every body here may come off its anchors.
  const pins = PinRelease.build(
    state,
    blocks.map(() => true),
  );
  if (!pins) throw new Error("nothing is pinned");
  return { state, pins };
}

/**
 * Builds a new list on each call, so a caller can release pins while looping over it.
 */
function heldPins({ n, flags }: SimState): number[] {
  return [...Array(n).keys()].filter((i) => (flags[i] & PARTICLE_FLAGS.PINNED) !== 0);
}

// With STEEL, 2 · 1e9 / √(2e11 · 7850) gives 50.5 m/s. The same sum gives 0.05 and 505 for the
// other two, yet they are expected to tear near 10 and 150: the release speed is bounded at both
// ends.
test.each([
  ["ordinary steel", {}, 50, 51],
  ["a weak material", { yieldStrength: 1e6 }, 9.9, 10.1],
  ["a very strong material", { yieldStrength: 1e10 }, 149, 151],
])("a blow tears the pins of %s out above its release speed only", (_, change, holds, tears) => {
  Object.assign(steel, STEEL, change);
  const { state, pins } = pinned(FOOT);
  // The steel is put back before the first blow, so the changed strength counts only if `build`
  // has already taken it in.
  Object.assign(steel, STEEL);
  // A speed that is not a number must release nothing, and a failed blow leaves the inverse mass
  // at 0.
  expect([pins.hit(state, 0, Number.NaN), pins.hit(state, 0, holds), state.invMass[0]]).toEqual([false, false, 0]);
  expect(pins.hit(state, 0, tears)).toBe(true);
  expect(state.invMass[0] * state.mass[0]).toBeCloseTo(1, 6);
  // The particle is free by now, so even a far harder blow reports no release.
  expect(pins.hit(state, 0, 1000)).toBe(false);
});

// One push of 40 stays below 50.5 and two make 80, so the second tears only while the first still
// counts: after 0.1 ms, but no longer after 2 ms.
test.each([
  [1e-4, true],
  [2e-3, false],
])("two pushes %s s apart add up: %s", (apart, tears) => {
  const { state, pins } = pinned(FOOT);
  pins.now = 0.01;
  expect(pins.pushed(state, 0, 40)).toBe(false);
  pins.now += apart;
  expect(pins.pushed(state, 0, 40)).toBe(tears);
});

/** A steel block whose lower half is pinned. */
function standing(releases: boolean): { state: SimState; pins: PinRelease } {
  const { state } = bakeBlocks(H, [{ material: "steel_mild", box: [0, 0, 0.01, 0.006] }]);
  state.chunkNear.fill(1);
  for (let i = 0; i < state.n; i++) {
    if (state.posY[i] >= 0.003) continue;
    // Flag and zero inverse mass go together, and both are set before `build` looks for pins.
    state.flags[i] |= PARTICLE_FLAGS.PINNED;
    state.invMass[i] = 0;
  }
  const pins = PinRelease.build(state, [releases]);
  if (!pins) throw new Error("nothing is pinned");
  return { state, pins };
}

test.each([
  ["a quarter of a body that may come off its anchors", true, 1 / 4],
  ["all of any other body", false, 1],
])(
  "of the pins that hold more than pins, %s stay whatever strikes them, until it has broken off",
  (_, releases, share) => {
    const { state, pins } = standing(releases);
    const { flags, posY } = state;
    const fresh = flags.slice();
    const all = heldPins(state);
    const strike = () => {
      for (const i of all) pins.hit(state, i, 1000);
      return heldPins(state);
    };
    // The uppermost pinned matter, bonded to the free half above.
    const top = all.filter((i) => posY[i] > 0.002);
    expect(strike()).toHaveLength(Math.ceil(share * top.length));
    for (const i of top) state.breakAllBonds(i);
    expect(strike()).toEqual([]);

    // Only the flags are put back by hand; the bonds broken above stay broken.
    flags.set(fresh);
    pins.reset(state);
    expect(heldPins(state)).toEqual(all);
  },
);

test("a body that has lost half of what it hangs on keeps its share of the rest", () => {
  const { state, pins } = standing(true);
  const { n, posX, posY } = state;
  const top = heldPins(state).filter((i) => posY[i] > 0.002);
  for (let i = 0; i < n; i++) if (posY[i] >= 0.003 && posX[i] < 0.005) state.breakAllBonds(i);
  pins.struck(state, 1e-6);
  for (const i of heldPins(state)) pins.hit(state, i, 1000);
  // The quarter is counted from all the top pins, not from those that still hold something: of
  // ten, three stay, not two of the remaining five.
  expect(heldPins(state)).toHaveLength(Math.ceil(top.length / 4));
});

test("bedrock and loose grains stay pinned", () => {
  const build = (material: string) => PinRelease.build(bakeBlocks(H, [{ ...FOOT, material }]).state, [true]);
  expect([build("bedrock"), build("sand")]).toEqual([null, null]);
});

test("a strained bond tears its pin out, from the edge of the pinned matter inwards", () => {
  const { state, pins } = standing(true);
  const { posY, nbrBond, bPlastic } = state;
  const count = () => heldPins(state).length;
  const held = count();
  // Without strain this step must release nothing, which shows that the later losses come from
  // `bPlastic`.
  pins.struck(state, 1e-6);
  expect(count()).toBe(held);

  // The deepest pins are strained too, but what surrounds them holds.
  const lowest = heldPins(state).filter((i) => posY[i] < 0.0009);
  const top = heldPins(state).filter((i) => posY[i] > 0.002);
  for (const i of [...lowest, ...top]) {
    for (let slot = 6 * i; slot < 6 * i + 6; slot++) if (nbrBond[slot] >= 0) bPlastic[nbrBond[slot]] = -0.003;
  }
  pins.struck(state, 1e-6);
  expect(top.filter((i) => state.invMass[i] === 0)).toHaveLength(Math.ceil(top.length / 4));
  expect(lowest.filter((i) => state.invMass[i] > 0)).toEqual([]);
});

test.each([
  ["a fast ball of the same steel", 150, "steel_mild", true],
  ["a slow one", 60, "steel_mild", false],
  ["a fast but light one", 150, "polycarbonate", false],
])("what strikes a pin counts with its share of the mass: %s", (_, speed, material, tears) => {
  const dt = 1e-6;
  const { state, pins } = pinned(FOOT, { material, box: [0.004, 0.003, 0.006, 0.005], velocity: [0, -speed] });
  const { n, posY, prevY, invMass } = state;
  const top = Math.max(...heldPins(state).map((i) => posY[i]));
  // The foot is anchored throughout, so whatever has an inverse mass belongs to the ball.
  const ball = [...Array(n).keys()].filter((i) => invMass[i] > 0);
  const lowest = Math.min(...ball.map((i) => posY[i]));
  for (const i of ball) {
    // The ball has just sunk into the top row.
    prevY[i] = posY[i] + top + 0.8 * H - lowest;
    // At 150 m/s one step covers 0.15 mm, which takes the lowest row from 0.8 to 0.65 spacings
    // above the top pins.
    posY[i] = prevY[i] - speed * dt;
  }
  // The contacts are gathered from the shifted positions, so this has to follow the loop and
  // precede `struck`.
  gatherCandidates(state);
  buildContactIndex(state);
  const held = heldPins(state).length;
  pins.struck(state, dt);
  expect(heldPins(state).length < held).toBe(tears);
});
