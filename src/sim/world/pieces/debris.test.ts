/*
 * Checks when particles leave a run and what that does to the rest of the state. Small lattices
 * are loaded, their bonds, flags, temperatures or positions are changed by hand, and then
 * retirement, the debris passes or a single removal is called directly. Time is driven by the
 * tests themselves, through the debris clock, so the fade levels come out exact. Particles are
 * numbered in the order of the bodies, which is what the expected strings and lists rely on.
 */
import { expect, test } from "vitest";
import { PARTICLE_FLAGS } from "../../state/codes";
import { integrateChunks } from "../kernels/integrate";
import { updateVelocities } from "../kernels/velocities";
import { makeTestState, type TestBody } from "../testState";
import { Debris } from "./debris";
import { markGrounded } from "./grounding";

const { ALIVE, CAND_STATIC, PINNED, LIQUID, GRANULAR } = PARTICLE_FLAGS;
const AMBIENT = 293.15;

/** A freshly loaded scene and the world that its debris sees. */
function load(bodies: readonly TestBody[], params: { debrisLife?: number; farDebris?: number; farView?: number } = {}) {
  const { state, info } = makeTestState(bodies);
  // Has to come before `Debris` is built, which copies the grounding as the state that later
  // tearing off is measured against.
  markGrounded(state);
  const world = {
    params: { debrisLife: 0, farDebris: 2.5, farView: 0, ...params },
    view: null as [number, number, number, number] | null,
    shotBody: Uint8Array.from(bodies, ({ kind }) => (kind === "projectile" ? 1 : 0)),
    lastKe: 0,
    farKE: 0,
  };
  // The copy keeps the starting positions: a view of the live buffer would move along with the
  // particles, and the way travelled would always be 0.
  const debris = new Debris(state, info, new Uint8Array(state.buffer).slice(), world);
  debris.reset();
  return { state, world, debris, isAlive: (i: number) => (state.flags[i] & ALIVE) !== 0 };
}

test("what has left the run neither moves nor counts, and its energy leaves the books", () => {
  const { state, world, debris } = load([{ columns: 3, rows: 2, velocity: [100, 0] }]);
  const dt = 1e-6;
  const step = () => {
    integrateChunks(state, dt, 0, 0, null);
    // The cap of 1e4 m/s lies far above the 100 m/s of the body, and without free fragments the
    // box is ignored, so neither alters the energy.
    return updateVelocities(state, dt, 1e4, 1e9, [-1, -1, 1, 1], null);
  };
  const before = step().ke;
  // Removal subtracts from this book, which only the test fills here.
  world.lastKe = before;
  const { topology } = state;
  debris.ventOut(0);
  const x = state.posX[0];
  const after = step();
  expect(state.posX[0]).toBe(x);
  expect(after.ke).toBeCloseTo((before * 5) / 6, 9);
  expect(world.lastKe).toBeCloseTo(after.ke, 9);
  expect(world.farKE).toBeCloseTo(before / 6, 9);
  expect(state.topology).toBeGreaterThan(topology);
  // Particle 0 was bonded to 1 and 3, which lose one bond each.
  expect([...state.bondCount]).toEqual([0, 3, 3, 2, 4, 2]);
});

test("what erased matter leaves bare can be touched and may fall, and takes no damage", () => {
  const { state, debris } = load([{ columns: 5, rows: 5 }]);
  expect(state.flags[13] & CAND_STATIC).toBe(0);
  debris.ventOut(12);
  expect(state.flags[13] & CAND_STATIC).not.toBe(0);
  expect(state.chunkActive[0]).toBe(1);
  expect([...state.damage]).toEqual(Array(25).fill(0));
});

test("free particles that have come to rest at a mild temperature leave the run", () => {
  const grains = { columns: 2, rows: 1, bonded: false };
  const { state, debris, isAlive } = load([
    grains,
    { ...grains, at: [0.01, 0], flags: LIQUID },
    { ...grains, at: [0.02, 0], flags: GRANULAR },
    { columns: 2, rows: 1, at: [0.03, 0] },
    { ...grains, at: [0.04, 0], velocity: [0, 0.031] },
    { ...grains, at: [0.05, 0], velocity: [0, 0.029] },
  ]);
  state.temp[0] = AMBIENT + 29.9;
  state.temp[1] = AMBIENT + 31;
  debris.retireDebris(AMBIENT);
  // Only 0, which is less than 30 K too warm, and the slower pair 10 and 11 go; 8 and 9 are just
  // too fast.
  expect(Array.from({ length: 12 }, (_, i) => (isAlive(i) ? 1 : 0)).join("")).toBe("011111111100");
});

test.each([
  // Scene of about 0.1 m, which counts as 0.3 m: with 2.5 spans it reaches 0.75 m beyond its box.
  { name: "far from the scene", move: 0.8, view: null, farView: 0, gone: "10011" },
  { name: "close enough", move: 0.7, view: null, farView: 0, gone: "00000" },
  { name: "far from the view", move: 0.05, view: [0, 0, 0.01, 0.01], farView: 3, gone: "10011" },
  { name: "far from the view, but hardly moved", move: 0.02, view: [0, 0, 0.001, 0.001], farView: 1, gone: "00000" },
  { name: "no view known", move: 0.7, view: null, farView: 0.25, gone: "00000" },
] as const)("$name: matter leaves the run unless it is pinned or part of a shot", ({ move, view, farView, gone }) => {
  const { state, world, debris, isAlive } = load(
    [
      { columns: 2, rows: 1 },
      { columns: 2, rows: 1, kind: "projectile", at: [0.04, 0] },
      { columns: 2, rows: 1, kind: "projectile", at: [0.08, 0], bonded: false },
    ],
    { farView },
  );
  world.view = view && [...view];
  state.flags[1] |= PINNED;
  // Too hot to count as settled, so only distance can remove the resting free pair.
  state.temp.fill(1000);
  for (let i = 0; i < state.n; i++) state.posY[i] += move;
  debris.retireDebris(AMBIENT);
  // Particle 3 is left out, being bonded to 2 in the same shot.
  const left = [0, 1, 2, 4, 5].map((i) => (isAlive(i) ? 0 : 1));
  expect(left.join("")).toBe(gone);
});

test("loose debris fades over the end of its lifetime, then leaves the run", () => {
  const { state, debris, isAlive } = load([{ columns: 2, rows: 1 }], { debrisLife: 1 });
  state.breakAllBonds(0);
  debris.advance(50);
  // A lifetime of 1000 ms fades over its last 400. At age 973 that is 15 · 373 / 400 = 13.99, so
  // level 14; one more ms gives 14.03, so level 15. The chunk is stamped only when a level changes
  // or a particle goes.
  const levels = [600, 1, 372, 1, 25, 2].map((ms) => {
    debris.debrisClock += ms;
    state.chunkStamp[0] = 0;
    state.renderFrame++;
    debris.debrisPass(false);
    return [isAlive(0) ? debris.fadeOf[0] : "gone", state.chunkStamp[0] > 0];
  });
  expect(levels).toEqual([
    [0, false],
    [1, true],
    [14, true],
    [15, true],
    [15, false],
    ["gone", true],
  ]);
});

test("only small pieces that came loose are debris, and so is molten metal, but not sand", () => {
  const { state, debris } = load(
    [
      { columns: 41, rows: 1, pinned: (column) => column === 0 },
      { columns: 2, rows: 1, at: [0, 0.01] },
      { columns: 2, rows: 1, at: [0, 0.02], bonded: false, flags: GRANULAR },
    ],
    { debrisLife: 10 },
  );
  const found = () => [...debris.debrisList.subarray(0, debris.debrisCount)];
  state.breakAllBonds(41);
  state.flags[41] |= LIQUID;
  debris.debrisPass(true);
  expect(found()).toEqual([41, 42]);
  // The pin gives way: 41 particles fall together, too many to vanish.
  state.flags[0] &= ~PINNED;
  markGrounded(state);
  debris.debrisPass(true);
  expect(found()).toEqual([41, 42]);
  // Cutting off the last particle leaves a piece of 40, the largest that still counts as small.
  state.breakAllBonds(40);
  debris.debrisPass(true);
  expect(found()).toEqual(Array.from({ length: 43 }, (_, i) => i));
});

test("what had begun to fade is whole again once debris may stay", () => {
  const { state, debris } = load([{ columns: 2, rows: 1 }], { debrisLife: 1 });
  state.breakAllBonds(0);
  debris.advance(250);
  // Loose since 250 ms, the pair is now 900 ms old: past the 600 at which fading starts, but short
  // of its end at 1000.
  debris.advance(900);
  expect(debris.fadeOf[0]).toBeGreaterThan(0);
  state.renderFrame = 7;
  debris.forget();
  expect([...debris.fadeOf]).toEqual([0, 0]);
  expect(state.chunkStamp[0]).toBe(7);
});
