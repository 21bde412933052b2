/*
 * Builds small bodies of particles, runs them through substeps and checks three things: which
 * particles come out with FREE_FLAG, which speed still limits the next step, and how carried
 * fragments move. Bodies take particle indices in the order they are listed, so the scene holds 0
 * to 99, a first fragment 100 to 135, and the next body starts at 136. A decision takes effect one
 * substep later, so tests of carried motion decide in a first substep and look at the result of a
 * second move.
 */
import { describe, expect, test } from "vitest";
import { FREE_FLAG } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { buildContactIndex, gatherCandidates } from "../kernels/contactIndex";
import { FlightList } from "../kernels/flightList";
import { integrateChunks } from "../kernels/integrate";
import { updateVelocities } from "../kernels/velocities";
import { makeTestState, type TestBody } from "../testState";
import { FreeFragments } from "./freeFragments";

const H = 0.001;
const SPEED = 1000;
/** The step that a fragment of that speed dictates: it moves by 0.35 H. */
const DT = (0.35 * H) / SPEED;
/**
 * Lowest x and y, then highest x and y. A fragment whose box touches this one can't fly: one
 * starting at x = 0.012 does, since 0.012 ≤ 0.015, while one at 0.0155 is just clear.
 */
const AWAY = [-0.005, -0.005, 0.015, 0.015];

/** A target at rest in the scene's box: particles 0 to 99. */
const SCENE: TestBody = { columns: 10, rows: 10 };
const FRAGMENT: TestBody = { columns: 6, rows: 6, at: [0.03, 0], velocity: [SPEED, 0] };

interface Surroundings {
  readonly groundY?: number;
  readonly strongGas?: boolean;
}

/** One substep as the world runs it, without bonds; returns the speed by which outside matter limits the next one. */
function substep(state: SimState, free: FreeFragments, dt: number, around: Surroundings = {}): number {
  // Acts on the shifts that the previous substep left, so it must come before the integration, and
  // `decide` must come last, when velocities are up to date.
  if (free.shiftN > 0) free.shed(state, dt);
  integrateChunks(state, dt, 0, 0, new FlightList());
  gatherCandidates(state);
  buildContactIndex(state);
  if (free.shiftN > 0) free.carry(state, dt);
  const { vMax } = updateVelocities(state, dt, 1e5, 1e9, AWAY, free);
  // A stub that reports gas everywhere, whatever it is asked.
  const gas = around.strongGas ? { liveIn: () => true } : null;
  return free.decide(state, 10, dt, around.groundY ?? null, vMax, AWAY, gas);
}

/** Turns a range of particles about their common centre. */
function spin(state: SimState, start: number, end: number, omega: number): void {
  // Both centres are taken before the loop. Offsets from them add up to zero, so the spin leaves
  // the mean velocity as it was.
  const cx = mean(state.posX, start, end);
  const cy = mean(state.posY, start, end);
  for (let i = start; i < end; i++) {
    state.velX[i] -= omega * (state.posY[i] - cy);
    state.velY[i] += omega * (state.posX[i] - cx);
  }
}

function fillSeeds(free: FreeFragments): void {
  // Repeating one particle is enough to use up the room for seeds.
  for (let k = 0; k < 65536; k++) free.seed(100);
}

function mean(values: Float64Array, start: number, end: number): number {
  return values.subarray(start, end).reduce((sum, v) => sum + v, 0) / (end - start);
}

function carriedOf(state: SimState): number[] {
  return [...state.flags.keys()].filter((i) => (state.flags[i] & FREE_FLAG) !== 0);
}

// The larger limit wins. Without spin it is 1000 / 16 = 62.5. With omega = 6e4 it is 1.4 × 0.001 ×
// 6e4 = 84, and a step of 0.35 H / 84 then turns the lattice by 0.25 radians.
test.each([
  ["a sixteenth of its speed", 0, SPEED / 16],
  ["the speed at which its lattice turns by a quarter radian a step", 6e4, 1.4 * H * 6e4],
])("a fragment that flies off alone limits the step by %s", (_, omega, limit) => {
  const { state } = makeTestState([SCENE, FRAGMENT]);
  spin(state, 100, 136, omega);
  const free = new FreeFragments();
  expect(substep(state, free, DT, { groundY: -0.0065 })).toBeCloseTo(limit, 0);
  expect(carriedOf(state)).toHaveLength(36);
  expect(free.freed).toBe(1);
});

describe("a fragment keeps its full say in the step", () => {
  const debris: TestBody = { columns: 3, rows: 3 };
  // Each case spoils one condition of free flight, so the limit stays at 1000 instead of falling
  // to 62.5. In the case that doesn't move as one, half of the 36 particles fly backwards.
  test.each<[string, readonly TestBody[], Surroundings, ((state: SimState, free: FreeFragments) => void)?]>([
    ["while it overlaps the scene", [{ ...FRAGMENT, at: [0.012, 0] }], {}],
    ["while something pins it", [{ ...FRAGMENT, pinned: (column) => column === 0 }], {}],
    ["close above the ground", [FRAGMENT], { groundY: -0.0044 }],
    ["in strong gas", [FRAGMENT], { strongGas: true }],
    ["beside sleeping debris", [FRAGMENT, { ...debris, at: [0.0365, 0] }], {}],
    // Beyond the 2 H within which contacts look for partners, but within reach.
    ["a little further from sleeping debris", [FRAGMENT, { ...debris, at: [0.038, 0] }], {}],
    [
      "close to matter inside the scene",
      [
        { ...FRAGMENT, at: [0.0155, 0] },
        { ...debris, at: [0.0125, 0] },
      ],
      {},
    ],
    ["while it doesn't move as one", [FRAGMENT], {}, (state) => state.velX.fill(-SPEED, 100, 118)],
    ["among too many others", [FRAGMENT], {}, (_, free) => fillSeeds(free)],
  ])("%s", (_, bodies, around, prepare) => {
    const { state } = makeTestState([SCENE, ...bodies]);
    const free = new FreeFragments();
    prepare?.(state, free);
    expect(substep(state, free, DT, around)).toBeCloseTo(SPEED, 6);
    expect(carriedOf(state)).toEqual([]);
    expect(free.shiftN).toBe(0);
  });
});

test("a loose grain flies at any speed, even beside a fragment that can't be carried", () => {
  const grain: TestBody = { columns: 1, rows: 1, at: [0.0375, 0], velocity: [1.1 * SPEED, 0] };
  const { state } = makeTestState([SCENE, FRAGMENT, grain]);
  // The grain is faster, yet its share is only 1100 / 16 = 68.75, so the fragment's 1000 decides.
  expect(substep(state, new FreeFragments(), DT, { strongGas: true })).toBeCloseTo(SPEED, 6);
  expect(carriedOf(state)).toEqual([136]);
});

test("a carried group flies as it would by itself, each fragment pulled together as its spin needs", () => {
  const { state } = makeTestState([SCENE, FRAGMENT, { ...FRAGMENT, at: [0.0385, 0] }]);
  const omega = 2e4;
  // One spin about the common centre of both fragments, so that together they move as a single
  // rigid body.
  spin(state, 100, 172, omega);
  const free = new FreeFragments();
  substep(state, free, DT);
  expect(free.shiftN).toBe(2);
  const { posX, posY, velX, velY } = state;
  const dt = 8 * DT;
  // The turn is 2e4 × 2.8e-6 = 0.056 radians, its square about 0.0031. Each particle is drawn
  // towards its own fragment's centre by that share of its offset, which offsets the spreading of
  // straight flight.
  const pull = (omega * dt) ** 2;
  const goals = [100, 136].flatMap((start) => {
    const mx = mean(posX, start, start + 36);
    const my = mean(posY, start, start + 36);
    return Array.from({ length: 36 }, (_, k) => start + k).map((i) => ({
      x: posX[i] + velX[i] * dt - pull * (posX[i] - mx),
      y: posY[i] + velY[i] * dt - pull * (posY[i] - my),
    }));
  });
  // The goals had to be worked out first, since this overwrites the positions in place.
  substep(state, free, dt);
  for (const [k, { x, y }] of goals.entries()) {
    expect(Math.hypot(posX[100 + k] - x, posY[100 + k] - y)).toBeLessThan(1e-3 * H);
  }
});

test("no substep turns a carried fragment by more than 60 degrees", () => {
  const { state } = makeTestState([SCENE, FRAGMENT]);
  spin(state, 100, 136, 2e4);
  const free = new FreeFragments();
  substep(state, free, DT);
  const heading = () => Math.atan2(state.posY[135] - state.posY[100], state.posX[135] - state.posX[100]);
  const before = heading();
  // Uncapped, this step would turn the fragment by 2e4 × 1e-3 = 20 radians. Nothing is integrated
  // in between, so the change of heading comes from these two calls alone.
  free.shed(state, 1e-3);
  free.carry(state, 1e-3);
  expect(heading() - before).toBeCloseTo(Math.PI / 3, 9);
});

test("fragments that close in on each other are watched closely, however far a substep carries both", () => {
  const closing = 30;
  const { state } = makeTestState([SCENE, FRAGMENT, { ...FRAGMENT, at: [0.0385, 0], velocity: [SPEED - closing, 0] }]);
  const free = new FreeFragments();
  let dt = DT;
  let limit = SPEED;
  for (let k = 0; k < 100 && state.posX[136] - state.posX[105] > 1.1 * H; k++) {
    limit = substep(state, free, dt);
    // The step grows by at most 15 percent at a time, up to what the last limit allows.
    dt = Math.min(1.15 * dt, (0.35 * H) / limit);
  }
  // At a limit of 8 × 30 = 240 the step is 0.35 H / 240, in which a fragment travels about 1.46 H.
  // The closing speed governs here, as a sixteenth of the flying speed would be only 62.5.
  expect(SPEED * dt).toBeGreaterThan(H);
  expect(limit).toBeCloseTo(8 * closing, 3);
});
