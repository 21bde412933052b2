/*
 * Flies single grains so fast that one substep carries them many spacings, and checks where they
 * end, what they hand on and what is booked. Each case builds a small state, runs the substep
 * through `move` and then reads positions, temperatures and the returned stats. Velocities are
 * derived from `posX` and `prevX`, because the sweep writes its result there and leaves `velX`
 * alone.
 */
import { expect, test } from "vitest";
import { PARTICLE_FLAGS } from "../../state/codes";
import type { ContactStats } from "../../state/kernelRecords";
import type { SimState } from "../../state/SimState";
import { makeTestState, type TestBody } from "../testState";
import { buildContactIndex, gatherCandidates } from "./contactIndex";
import { bookContacts, newContactStats, solveContacts } from "./contacts";
import { FlightList } from "./flightList";
import { sweepFlights } from "./flights";
import { groundConstraint, integrateChunks } from "./integrate";

const H = 0.001;
const DT = 1e-6;
/**
 * `relaxSpeed` parts old overlap by 20 m/s times the step, at most 0.02 spacings in a whole
 * substep, so the large velocities below come from fresh impacts.
 */
const TOLD = { contactHeat: 0.5, relaxSpeed: 20, heatBudget: 1e9, cohesionSpeed: 0.4, viscosity: 0.25 };
const GRAIN = { columns: 1, rows: 1 };

/** The motion of a substep without bonds. */
function move(
  state: SimState,
  ground: number | null = null,
  heatBudget = 1e9,
  away: number[] | null = null,
): ContactStats {
  // Integration fills this list and the sweep empties no entry itself, so both must get the same
  // one. The contact index has to stand before the sweep, which looks up its neighbours there.
  // Booking comes before the sweep too: `bookContacts` assigns `contactPairs`, while
  // `sweepFlights` adds to it.
  const flight = new FlightList();
  const stats = newContactStats();
  Object.assign(state.pass, TOLD);
  integrateChunks(state, DT, 0, 0, flight);
  gatherCandidates(state);
  buildContactIndex(state);
  solveContacts(state);
  bookContacts(state, stats);
  if (ground !== null) groundConstraint(state, ground, 0.5);
  sweepFlights(state, DT, flight, stats, heatBudget, ground, 0.5, away);
  return stats;
}

function velocity(state: SimState, p: number): [number, number] {
  return [(state.posX[p] - state.prevX[p]) / DT, (state.posY[p] - state.prevY[p]) / DT];
}

/** A grain that flies 20 spacings to the right in a substep, and what stands in its way. */
function shoot(...targets: TestBody[]): SimState {
  return makeTestState([{ ...GRAIN, velocity: [20_000, 0] }, ...targets]).state;
}

test("a grain alone makes its whole way in one substep and keeps its velocity, inside the scene and out", () => {
  // Three ways to the same end: no box; a box that holds the whole way, so `fly` does the work;
  // and a box that ends at x = -0.5, left of both ends of the way, so `staysOutside` lets the
  // grain jump there at once.
  for (const away of [null, [-1, -1, 1, 1], [-1, -1, -0.5, 1]]) {
    const state = shoot({ ...GRAIN, at: [0.01, 0.01] });
    expect(move(state, -0.1, 1e9, away).contactPairs).toBe(0);
    expect(state.posX[0]).toBeCloseTo(0.02, 12);
    expect(velocity(state, 0)[0]).toBeCloseTo(20_000, 4);
    // The sweep doesn't touch the chunk bounds, so they must cover the uncut move beforehand.
    expect(state.chunkMaxX[0]).toBeCloseTo(0.02, 6);
  }
});

test("a grain can't fly through another: it hands on its momentum and stops there", () => {
  // The target sits 0.2 spacings off the line of flight, so the push is slanted and both axes take
  // part.
  const state = shoot({ ...GRAIN, at: [0.0103, 0.0002] });
  const stats = move(state);
  expect(stats).toMatchObject({ contactPairs: 1, firstContact: true, fcBodyA: 0, fcBodyB: 1 });
  expect(state.posX[0]).toBeLessThan(state.posX[1]);
  // `fly` returns once something movable was met, even with time left, so the grain stays near the
  // point of impact.
  expect(state.posX[0]).toBeGreaterThan(0.009);
  expect(state.chunkActive[1]).toBe(1);
  const [a, b] = [velocity(state, 0), velocity(state, 1)];
  expect(b[0]).toBeGreaterThan(5000);
  // With equal masses the sum of velocities stands for momentum: 20,000 m/s along x and none along
  // y, as before the blow.
  expect(a[0] + b[0]).toBeCloseTo(20_000, 4);
  expect(a[1] + b[1]).toBeCloseTo(0, 4);
  // What motion has lost, at least, is in the books as heat or friction, or went into the impact.
  const kinetic = 0.5 * state.mass[0] * (a[0] ** 2 + a[1] ** 2 + b[0] ** 2 + b[1] ** 2);
  expect(kinetic).toBeLessThan(0.5 * state.mass[0] * 20_000 ** 2);
  expect(state.impactCount[0]).toBe(1);
});

test("a wall of fixed particles holds whatever flies against it", () => {
  const state = shoot({ columns: 2, rows: 11, at: [0.0101, -0.0043], pinned: () => true });
  for (let n = 0; n < 5; n++) {
    move(state);
    // Integration starts from `velX` and `velY`, so the outcome of the sweep must be carried over
    // by hand before the next substep.
    [state.velX[0], state.velY[0]] = velocity(state, 0);
    expect(state.posX[0]).toBeLessThan(0.0101);
  }
});

test("a blow that frees a pin carries the freed particle along", () => {
  const asked: number[] = [];
  for (const holds of [true, false]) {
    const state = shoot({ ...GRAIN, at: [0.0103, 0], pinned: () => true });
    state.pinRelease = {
      now: 0,
      can: new Uint8Array(state.n),
      reset() {},
      struck() {},
      pushed: () => false,
      hit(_state, particle, speed) {
        asked.push(speed);
        if (holds) return false;
        // `meet` ignores the answer of `hit` and reads `invMass` right after the call. Both the
        // flag and the inverse mass must therefore change in here for the same blow to move the
        // particle.
        state.flags[particle] &= ~PARTICLE_FLAGS.PINNED;
        state.invMass[particle] = 1 / state.mass[particle];
        return true;
      },
    };
    move(state);
    // Exact equality holds because a zero inverse mass makes push and drag on the target zero.
    if (holds) expect(state.posX[1]).toBe(0.0103);
    else expect(velocity(state, 1)[0]).toBeGreaterThan(1000);
  }
  // Two equal masses share the speed at which they close in.
  expect(asked[0]).toBeLessThanOrEqual(10_000);
  // The speed is fresh overlap divided by the step, so it can fall short of the full share when
  // the grain only grazes contact distance at the end of a step.
  expect(asked[0]).toBeGreaterThan(1000);
});

test("heat comes out of a budget and is shared by both", () => {
  // The budget is compared before heat is given: 0 < 0 fails and nothing is booked, while with 1
  // the first contact still gives all its heat.
  for (const budget of [1, 0]) {
    const state = shoot({ ...GRAIN, at: [0.0103, 0] });
    const stats = move(state, null, budget);
    const gained = [0, 1].map((p) => (state.temp[p] - 293.15) / state.invHeatCap[p]);
    expect(gained[0]).toBeCloseTo(0.5 * stats.contactHeat, 3);
    expect(gained[1]).toBeCloseTo(0.5 * stats.contactHeat, 3);
    expect(stats.contactHeat > 0).toBe(budget > 0);
  }
});

test("a grain that flies into the ground stays above it and loses speed along it", () => {
  // Uncut, the move would end at y = -0.005, so the grain reaches the ground about halfway.
  const { state } = makeTestState([{ ...GRAIN, at: [0, 0.005], velocity: [10_000, -10_000] }]);
  move(state, 0);
  expect(state.posY[0]).toBeCloseTo(0.5 * H, 12);
  const [vx] = velocity(state, 0);
  // Stopping the fall takes 10,000 m/s; friction of 0.5 takes up to half as much from the slide,
  // which leaves about 5,000.
  expect(vx).toBeGreaterThan(1000);
  expect(vx).toBeLessThan(9000);
});
