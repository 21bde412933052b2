/*
 * Checks the contact solver on scenes of one to four grains and, at the end, on a stirred pile. A
 * scene is built with both its present and its previous positions, since the solver takes speed,
 * fresh overlap and slip from their difference. Most tests then go through `solve`, which opens a
 * pass, gathers and sorts the candidates, solves them in list or strip order and books the totals
 * into a stats record. Expected values follow from a spacing of H and a substep of DT, so 10 m/s
 * covers 0.01 H in a substep.
 */
import { expect, test } from "vitest";
import { openPass } from "../../state/chunkPasses";
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import type { ContactStats } from "../../state/kernelRecords";
import type { Pass } from "../../state/passes";
import type { SimState } from "../../state/SimState";
import { makeTestState, type TestBody } from "../testState";
import { buildContactIndex, gatherCandidates } from "./contactIndex";
import { solveStrip, solveStripsColoured } from "./contactStrips";
import { bookContacts, newContactStats, solveContacts } from "./contacts";
import { flushImpacts } from "./impacts";
import { applyWakes } from "./stripWakes";

const H = 0.001;
const DT = 1e-6;
/**
 * In a substep, an old overlap may relax by 20 × 1e-6 m = 0.02 H, and cohesion may move a particle
 * by 0.4 × 1e-6 m = 0.0004 H.
 */
const TOLD = { contactHeat: 0.5, relaxSpeed: 20, heatBudget: 1e9, cohesionSpeed: 0.4, viscosity: 0.25 };

/** Two grains of different bodies, the second to the right of the first, as their velocities have brought them there. */
function pair(distance: number, v0: [number, number], v1: [number, number], body: Partial<TestBody> = {}): SimState {
  const grain = { columns: 1, rows: 1, ...body };
  const { state } = makeTestState([
    { ...grain, velocity: v0 },
    { ...grain, velocity: v1, at: [distance * H, 0] },
  ]);
  // The positions given are where the substep ends, so the previous ones are traced back from the
  // velocities. At 0.99 H and 10 m/s the grains stood exactly 1 H apart before, which makes the
  // whole overlap fresh.
  for (const p of [0, 1]) {
    state.prevX[p] = state.posX[p] - state.velX[p] * DT;
    state.prevY[p] = state.posY[p] - state.velY[p] * DT;
  }
  return state;
}

/**
 * Handing in the same `stats` twice lets a test see what carries over from one substep to the
 * next.
 */
function solve(state: SimState, told: Partial<Pass> = {}, strips = false, stats = newContactStats()): ContactStats {
  findContacts(state, told);
  if (strips) solveStripsColoured(state);
  else solveContacts(state);
  bookContacts(state, stats);
  return stats;
}

function findContacts(state: SimState, told: Partial<Pass> = {}): void {
  // The numbers must be in the pass before the solving reads them. Gathering sets the candidate
  // count that the index is built from, and the index is sorted for strips too, so either order
  // can follow.
  Object.assign(openPass(state, DT), TOLD, told);
  gatherCandidates(state);
  buildContactIndex(state, true);
}

/** Velocity that the substep leaves, m/s. */
function velocity(state: SimState, p: number): [number, number] {
  return [(state.posX[p] - state.prevX[p]) / DT, (state.posY[p] - state.prevY[p]) / DT];
}

const gap = (state: SimState) => (state.posX[1] - state.posX[0]) / H;

test("a new overlap is undone in full, an old one only as fast as it may relax", () => {
  const fresh = pair(0.99, [10, 0], [0, 0]);
  expect(solve(fresh).contactPairs).toBe(1);
  expect(gap(fresh)).toBeCloseTo(1, 9);
  expect(velocity(fresh, 0)[0]).toBeCloseTo(velocity(fresh, 1)[0], 6);

  // Nearly all of the 0.1 H overlap was there before the substep, so the gap grows by the 0.02 H
  // of relaxing and no more.
  const old = pair(0.9, [1e-9, 0], [0, 0]);
  solve(old);
  expect(gap(old)).toBeCloseTo(0.92, 6);
});

test("a liquid that was pressed into a wall comes out again, however slow the scene is", () => {
  const { LIQUID } = PARTICLE_FLAGS;
  // Relaxing at 1 m/s gives 0.001 H. With one liquid in the pair, the speed is raised to the least
  // one for liquids, and the gap grows by 0.01 H instead.
  const gaps = [0, LIQUID].map((liquid) => {
    const pressed = pair(0.9, [1e-9, 0], [0, 0]);
    pressed.flags[0] |= liquid;
    solve(pressed, { relaxSpeed: 1 });
    return gap(pressed);
  });
  expect(gaps).toEqual([expect.closeTo(0.901, 6), expect.closeTo(0.91, 6)]);
});

test("a light grain takes most of the push, and all of it from a fixed one, up to 0.4 spacings", () => {
  const uneven = pair(0.99, [10, 0], [0, 0]);
  // With a third of the inverse mass on the right, the left grain takes 1 / (1 + 1/3) = 0.75 of
  // the push: 10 − 7.5 = 2.5 m/s.
  uneven.invMass[1] /= 3;
  solve(uneven);
  expect(velocity(uneven, 0)[0]).toBeCloseTo(2.5, 3);

  // The grain came 0.5 H in one substep, so the push would be 0.5 H; the step limit cuts it to 0.4
  // H.
  const fixed = pair(0.5, [500, 0], [0, 0], { velocity: [1, 0] });
  fixed.invMass[1] = 0;
  solve(fixed);
  expect(fixed.posX[1]).toBe(0.5 * H);
  expect(fixed.posX[0]).toBeCloseTo(-0.4 * H, 12);
  // The two still overlap by 0.1 H, but the shares of a push are divided by the sum of the inverse
  // masses, which is now 0.
  fixed.invMass[0] = 0;
  expect(solve(fixed).contactPairs).toBe(0);
});

test.each(["list", "strip"])("in %s order a crowd pushes a grain out as far as one of its grains would", (order) => {
  const grain = { columns: 1, rows: 1, velocity: [1, 0] } as const;
  const { state } = makeTestState([0, 0.5, 0.5, 0.5].map((x) => ({ ...grain, at: [x * H, 0] })));
  // The three fixed grains share one place. The first pushes the loose one by the limit of 0.4 H;
  // the next measures from where it has got to and finds 0.1 H left. Measured from the start of
  // the turn, the pushes would add up beyond 1 H.
  state.invMass.fill(0, 1);
  state.prevX[0] = -H;
  solve(state, {}, order === "strip");
  expect(gap(state)).toBeCloseTo(1, 9);
});

test("bonded neighbours don't touch until their bond breaks", () => {
  const { state } = makeTestState([{ columns: 2, rows: 1, velocity: [1, 0] }]);
  state.posX[1] = 0.9 * H;
  expect(solve(state).contactPairs).toBe(0);
  state.breakAllBonds(0);
  expect(solve(state).contactPairs).toBe(1);
  // Both particles belong to one body, and a meeting is noted between different bodies.
  expect(solve(state).firstContact).toBe(false);
});

test.each([
  ["stops a slow slip and books what it cost", 1],
  ["takes only its limit from a fast slip", 200],
])("friction %s", (_, speed) => {
  // The friction limit is 0.4 × 0.01 H, or 4 m/s over the substep. A slip of 1 m/s lies below it
  // and stops; one of 200 m/s loses 0.8 × 4 = 3.2 m/s.
  const state = pair(0.99, [10, speed], [0, 0]);
  const momentum = speed / state.invMass[0];
  const energy = (v: number) => (0.5 * v * v) / state.invMass[0];
  const { frictionWork } = solve(state);
  const [up0, up1] = [velocity(state, 0)[1], velocity(state, 1)[1]];
  expect((up0 + up1) / state.invMass[0]).toBeCloseTo(momentum, 9);
  // The limit is 0.4 × 0.01 h, of which 0.8 are taken from the relative motion.
  expect(up0 - up1).toBeCloseTo(speed === 1 ? 0 : 200 - 3.2, 4);
  // The work booked must equal the kinetic energy lost along the surface; as a ratio, the
  // tolerance is relative.
  expect(frictionWork / (energy(speed) - energy(up0) - energy(up1))).toBeCloseTo(1, 4);
});

test("a blow heats both grains by its share, until the budget is spent", () => {
  const head = () => pair(0.99, [10, 0], [0, 0]);
  const warm = head();
  const { contactHeat } = solve(warm);
  // The blow is half the squared speed over the summed inverse masses, and `contactHeat` turns
  // half of it into heat. Each grain then gets half of that.
  expect(contactHeat).toBeCloseTo((0.5 * 0.5 * 100) / (2 * warm.invMass[0]), 12);
  const rise = 0.5 * contactHeat * warm.invHeatCap[0];
  expect(warm.temp[0]).toBeCloseTo(293.15 + rise, 3);
  expect([...warm.chunkThermal]).toEqual([1, 1]);
  expect(solve(head(), { heatBudget: 0 }).contactHeat).toBe(0);
});

test.each([
  ["19 m/s", 19, 1, 0, 0],
  ["21 m/s", 21, 1, 0, 1],
  ["21 m/s between liquids", 21, 0.9, PARTICLE_FLAGS.LIQUID, 0],
])("a blow of %s is heard only when it is fast and hard", (_, speed, contact, flags, impacts) => {
  // Before the substep the pair stood just at its touching distance, so the speed of the blow is
  // the speed given.
  const state = pair(contact - (speed * DT) / H, [speed, 0], [0, 0], { flags });
  expect(solve(state, { viscosity: 0 }).contactPairs).toBe(1);
  // Booking has already told of the first contact, which would be counted among the impacts.
  state.eventCount = 0;
  flushImpacts(state);
  expect(state.eventCount).toBe(impacts);
});

test("the first contact of two bodies is told once, midway between them", () => {
  const state = pair(0.99, [10, 0], [0, 0]);
  const stats = { ...newContactStats(), simTime: 0.25 };
  for (let k = 0; k < 2; k++) {
    solve(state, {}, false, stats);
    state.posX[1] = 0.99 * H;
  }
  expect(stats).toMatchObject({ firstContact: true, fcTime: 0.25, fcBodyA: 0, fcBodyB: 1 });
  // The midpoint lies between where the first grain began its turn, 0, and where the second was
  // pushed to, 0.995 H.
  expect(stats.fcX).toBeCloseTo(0.4975 * H, 9);
  expect([...state.events.subarray(0, 4)]).toEqual([SIM_EVENT.FIRST_CONTACT, Math.fround(stats.fcX), 0, 0]);
  expect(state.eventCount).toBe(1);
});

test("liquid particles pull from afar, rest in between and share their motion", () => {
  const water = (distance: number) => {
    const state = pair(distance, [1, 0], [0, 0], { flags: PARTICLE_FLAGS.LIQUID });
    // A melting point of 0 marks a liquid by nature, whose motion and cohesion are shared by mass.
    state.matTm.fill(0);
    return state;
  };
  const resting = water(1);
  expect(solve(resting).contactPairs).toBe(0);
  expect([...resting.contactCount]).toEqual([1, 1]);
  // Blending takes 1/16 of the slip of 1 m/s from one particle and gives it to the other.
  expect(velocity(resting, 0)[0]).toBeCloseTo(1 - 0.0625, 6);

  const apart = water(1.1);
  expect(solve(apart, { viscosity: 0 }).contactPairs).toBe(1);
  // Cohesion fades from full at 1.06 H to nothing at 1.22 H. At 1.1 H, 0.12 / 0.16 of it is left,
  // and both particles move.
  expect(1.1 - gap(apart)).toBeCloseTo((2 * 0.4 * DT * (0.12 / 0.16)) / H, 9);
  const strong = water(1.1);
  solve(strong, { viscosity: 0, cohesionSpeed: 1e6 });
  // However strong the pull, neither particle goes beyond half the way to the resting distance.
  expect(gap(strong)).toBeCloseTo(1.06, 9);

  const pressed = water(0.8);
  expect(solve(pressed).contactPairs).toBe(1);
  expect(gap(pressed)).toBeGreaterThan(0.8);
  expect(solve(water(1.23)).contactPairs).toBe(0);
});

test.each(["list", "strip"])("in %s order a push wakes the sleeping side and marks it for drawing", (order) => {
  const state = pair(0.95, [50, 0], [0, 0]);
  state.renderFrame = 7;
  expect([...state.chunkActive]).toEqual([1, 0]);
  solve(state, {}, order === "strip");
  expect([...state.chunkActive]).toEqual([1, 1]);
  expect(state.chunkStamp[1]).toBe(7);
  // A wake clears the chunk's correction; only in strip order it comes before the correction is written.
  expect(state.chunkMaxCorr[1] > 0).toBe(order === "strip");
  // The working marks of both chunks must be zero again, or the next pass would start with old
  // wakes.
  expect([...state.passMax, ...state.wakeMark, ...state.stripWoken]).toEqual([0, 0, 0, 0, 0, 0]);

  const gentle = pair(1 - 1e-5, [0.001, 0], [0, 0]);
  expect(solve(gentle, {}, order === "strip").contactPairs).toBe(1);
  expect([...gentle.chunkActive]).toEqual([1, 0]);
});

test("a particle that sleeps is met from any awake one, an awake pair only once", () => {
  const state = pair(0.99, [10, 0], [0, 0]);
  state.chunkActive.set([0, 1]);
  expect(solve(state).contactPairs).toBe(1);
  expect([...state.chunkActive]).toEqual([1, 1]);
  state.posX.set([0, 0.99 * H]);
  expect(solve(state).contactPairs).toBe(1);
});

/** A pile of loose grains, pressed together and stirred, over a sleeping floor. */
function pile(): SimState {
  const { state } = makeTestState(
    [
      { columns: 90, rows: 12, bonded: false, velocity: [0, -1] },
      { columns: 94, rows: 3, at: [-2 * H, -2.55 * H] },
    ],
    { chunkSize: 6 },
  );
  // The stirring counts as motion of this substep. It depends on the particle number alone, so two
  // piles come out identical and can be compared.
  for (let p = 0; p < state.n; p++) {
    state.prevX[p] = state.posX[p];
    state.prevY[p] = state.posY[p];
    state.posX[p] += 0.05 * H * Math.sin(7 * p);
    state.posY[p] += 0.05 * H * Math.cos(11 * p);
  }
  findContacts(state);
  return state;
}

test("the strips of a pass may be solved in any order", () => {
  const forward = pile();
  solveStripsColoured(forward);
  const { candCount, stripWild: awake, stripCount } = forward.pass;
  expect(stripCount).toBeGreaterThan(6);
  expect(forward.contactCounts.pairs).toBeGreaterThan(awake);
  const listed = forward.candList.slice(0, candCount).filter((_, k) => forward.candAct[k] !== 0);
  expect(forward.contactSeq.slice(0, awake).sort()).toEqual(listed.sort());
  expect(forward.chunkActive.subarray(-4)).toContain(1);

  const backward = pile();
  for (let colour = 0; colour < 3; colour++) {
    // Colours keep their order and wakes still follow each one; just the strips within a colour
    // are turned round.
    for (let s = stripCount - 1; s >= 0; s--) {
      if (s % 3 === colour) solveStrip(backward, backward.stripStart[s], backward.stripEnd[s]);
    }
    applyWakes(backward);
  }
  expect(backward.contactCounts.pairs).toBe(forward.contactCounts.pairs);
  // The fields must agree exactly, not nearly. Sums of work and heat are left out, as adding in
  // another order may round differently.
  for (const field of ["posX", "posY", "temp", "contactCount", "chunkActive", "chunkMaxCorr", "chunkStamp"] as const) {
    expect(backward[field], field).toEqual(forward[field]);
  }
});

test("candidates too far out for a strip are solved after the others", () => {
  const state = pair(0.99, [10, 0], [0, 0]);
  const far = 2 ** 33 * H;
  // Positions so far out are coarse: the grains overlap by half a spacing.
  state.posX.set([far, far + 0.5 * H]);
  state.prevX.set([far - H, far + 0.5 * H]);
  // The chunk boxes must move along, since the search for near chunks goes by them.
  for (const c of [0, 1]) state.chunkMinX[c] = state.chunkMaxX[c] = far;
  expect(solve(state, {}, true).contactPairs).toBe(1);
  // Columns near 2 ** 33 don't fit in 32 bits, so no candidate is placed in a strip and the wild
  // ones start at entry 0.
  expect([state.pass.stripCount, state.pass.stripWild]).toEqual([0, 0]);
});
