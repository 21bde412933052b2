/*
 * Follows shaped-charge jets from the explosive that launches them to free flight. `loadCharge`
 * builds a small charge with its dormant jets and a stub of the world; `spend` marks explosive as
 * gone off, `swapJets` then decides whether a jet fires, and `step` runs the kernels until the
 * waiting particles are released. Since the stub only records detonations, a test has to mark
 * spent explosive itself.
 */
import { expect, test } from "vitest";
import type { DormantJet, Scene } from "../../scene/sceneTypes";
import { PARTICLE_FLAGS } from "../state/codes";
import { SimClock } from "./clock";
import { findJets, ShapedJets } from "./jets";
import { solveBondDirection } from "./kernels/bonds";
import { prepareBonds } from "./kernels/bondTables";
import { gatherCandidates } from "./kernels/contactIndex";
import { integrateChunks } from "./kernels/integrate";
import { updateVelocities } from "./kernels/velocities";
import { makeTestState } from "./testState";

const { ALIVE, SPENT } = PARTICLE_FLAGS;
const EXPLOSIVE = 1;
const LINER = 2;
const H = 0.001;
const SPEED = 8000;
const TOLD = { ambient: 293.15, heatBoost: 1, heatBudget: 0, damageDt: 1e-8, forceConf: 1 };

/**
 * A charge of 10 × 4 particles that points to the right: columns 0 to 4 are explosive, 5 and 6 the liner, the rest a
 * casing. Each of its jets is 12 × 3 particles and lies somewhere else.
 */
function loadCharge(...dormant: Partial<DormantJet>[]) {
  // The state and the scene list the same bodies in the same order, the charge first and then one
  // jet for each argument. Particles 0 to 39 are therefore the charge, numbered row by row.
  const { state, info } = makeTestState(
    [
      { columns: 10, rows: 4, kind: "projectile" },
      ...dormant.map((_, k) => ({
        columns: 12,
        rows: 3,
        at: [0.1 * k - 1, 0.3] as const,
        kind: "projectile" as const,
        material: LINER,
        velocity: [5, 0] as const,
        dormant: true,
      })),
    ],
    { sizes: { F: 1 } },
  );
  // Five columns of four rows give 20 explosive particles, two columns give 8 of the liner, and
  // the remaining 12 keep the default material as casing.
  for (let i = 0; i < 40; i++) {
    const column = i % 10;
    if (column < 7) state.matId[i] = column < 5 ? EXPLOSIVE : LINER;
  }
  state.matEnergy[EXPLOSIVE] = 5e6;
  state.matDetonates[EXPLOSIVE] = 1;
  const shape = { kind: "projectile" as const, shapes: [], position: [0, 0] as const };
  const scene: Scene = {
    id: "charge",
    name: "Charge",
    h: H,
    bodies: [
      { ...shape, id: "charge" },
      ...dormant.map((jet, k) => ({
        ...shape,
        id: `jet${k}`,
        velocity: [5, 0] as const,
        dormant: { host: "charge", speed: SPEED, ...jet },
      })),
    ],
  };
  const time = new SimClock();
  time.reset(H);
  const detonated: number[] = [];
  const world = {
    time,
    wallNowMs: 0,
    jetRandom: false,
    reactAcc: { detonations: 1 },
    // `push` returns the new length, so this reports success for each particle it records.
    detonate: (particle: number) => detonated.push(particle) > 0,
    lastKe: 0,
    jetWork: 0,
  };
  const jets = new ShapedJets(findJets(state, info, scene), world);
  // Counts from the first explosive particle on, including those already spent: `spend(10)` after
  // `spend(9)` adds just one. The count must not exceed the 20 there are, as the loop ends only
  // when it has found them all.
  const spend = (count: number) => {
    let left = count;
    for (let i = 0; left > 0; i++) if (state.matId[i] === EXPLOSIVE && left-- > 0) state.flags[i] |= SPENT;
  };
  /** One substep without contacts. */
  const step = () => {
    // Taken before `updateDt` chooses the next step, so that the clock advances by the same step
    // that the kernels used. Jets are held and revealed last, on the new velocities and the new
    // time.
    const { dt } = time;
    Object.assign(state.pass, TOLD);
    integrateChunks(state, dt, 0, -9.81, null);
    prepareBonds(state);
    for (let colour = 0; colour < 6; colour++) solveBondDirection(state, colour);
    const report = updateVelocities(state, dt, 3 * SPEED, 1e12, [-2, -2, 2, 2], null);
    world.lastKe = report.ke;
    time.simTime += dt;
    time.updateDt(report.vMax, report.vMax, time.longestStep(report.vMax, report.activeChunks === 0));
    jets.holdJets(state);
    jets.revealJets(state);
  };
  return { state, world, jets, spend, step, detonated };
}

test("a jet fires once half of its explosive has gone off", () => {
  const { state, world, jets, spend } = loadCharge({});
  const [jet] = jets.jets;
  expect(jet.explosive).toBe(20);
  // Nine of 20 are too few. The tenth makes half, yet the jet still stays dormant while no
  // detonation is on the books.
  spend(9);
  jets.swapJets(state);
  expect(jet.at).toBe(-1);
  spend(10);
  world.reactAcc.detonations = 0;
  jets.swapJets(state);
  expect(jet.at).toBe(-1);
  world.reactAcc.detonations = 1;
  jets.swapJets(state);
  expect(jet.at).toBe(0);
  expect(jet.waiting).toBe(36);
});

test("the jet streams out of the liner tip first, each particle at its own speed and none moved twice", () => {
  const { state, world, jets, spend, step } = loadCharge({ slowest: 7000, tailShare: 0.8 });
  const [jet] = jets.jets;
  const { particleStart: first, particleEnd: end } = jet.jet;
  spend(20);
  jets.swapJets(state);
  // Midway between the slowest speed, 7000, and the full 8000.
  expect(jet.speed).toBe(7500);
  // The tip lies on the front of the liner, and nothing of the casing is left ahead of it.
  expect(Math.max(...state.posX.subarray(first, end))).toBeCloseTo(0.0065, 9);
  // Particle 9 is casing at the end of the first row, right ahead of the liner; particle 6 is the
  // liner's front in that row and stays.
  expect(state.flags[9] & ALIVE).toBe(0);
  expect(state.flags[6] & ALIVE).not.toBe(0);

  const placed = state.posX[first];
  // The first particle is the tail and the last to be released. Until then it travels at the speed
  // of the jet, 7500, not at its own; being moved by both the kernels and the jet would show up
  // here as twice the distance.
  while (jet.wait[0] !== 0) {
    step();
    expect(state.posX[first] - placed).toBeCloseTo(jet.speed * world.time.simTime, 9);
  }
  expect(jet.waiting).toBe(0);
  expect(world.time.simTime).toBeGreaterThan(0.9 * jet.span);
  expect(world.time.simTime).toBeLessThan(1.3 * jet.span);
  // The tail gets 0.8 · 7500 = 6000. Particle 23 ends the second row of twelve, so it belongs to
  // the tip and has the full 7500.
  expect(state.velX[first]).toBeCloseTo(6000, 0);
  expect(state.velX[first + 23]).toBeCloseTo(7500, 0);
  // The books: the jet brought in its motion and its heat; bonds took a little of it.
  const heat = ((1075 - 293.15) * 36) / state.invHeatCap[first];
  let moving = 0;
  for (let i = first; i < end; i++) moving += 0.5 * state.mass[i] * (state.velX[i] ** 2 + state.velY[i] ** 2);
  expect(world.lastKe / moving).toBeCloseTo(1, 5);
  expect((world.jetWork - heat) / moving).toBeGreaterThan(1);
  expect((world.jetWork - heat) / moving).toBeLessThan(1.5);
  expect([...jet.free]).not.toContain(1);
});

test("a jet keeps its course until it meets something or is slowed down", () => {
  const { state, jets, spend, step } = loadCharge({});
  const [jet] = jets.jets;
  spend(20);
  jets.swapJets(state);
  while (jet.waiting > 0) step();
  const first = jet.jet.particleStart;
  state.velY[first] = 300;
  // At 0.86 of its speed the first particle is put back on course, sideways motion included. At
  // 0.84 the second is let go and keeps its velocity. The third is hardly slowed, but a contact is
  // enough to free it.
  state.velX[first] = 0.86 * SPEED;
  state.velX[first + 1] = 0.84 * SPEED;
  state.velX[first + 2] = 0.99 * SPEED;
  state.contactCount[first + 2] = 1;
  jets.holdJets(state);
  expect([state.velX[first], state.velY[first]]).toEqual([SPEED, 0]);
  expect(state.velX[first + 1]).toBeCloseTo(0.84 * SPEED, 2);
  expect(state.velX[first + 2]).toBeCloseTo(0.99 * SPEED, 2);
  expect([...jet.free.subarray(0, 4)]).toEqual([0, 1, 1, 0]);
});

test("the front jet of a tandem charge sets off the fuze explosive of the main one", () => {
  const half = 0.0022;
  const { state, jets, detonated, spend } = loadCharge(
    { zone: [half, 1], arms: "jet1" },
    { zone: [-1, half], band: [0, 0] },
    { host: "elsewhere" },
  );
  // Every other row is shifted by half a spacing. Ahead of 2.2 mm lie two explosive particles in
  // an even row and three in an odd one, ten in four rows. The jet whose host doesn't exist is
  // left out.
  expect(jets.jets.map(({ explosive }) => explosive)).toEqual([10, 5]);
  state.matJolt[EXPLOSIVE] = 50;
  state.flags[0] |= SPENT;
  for (let i = 0; i < 40; i++) if (state.matId[i] === EXPLOSIVE && state.posX[i] > half) state.flags[i] |= SPENT;
  jets.swapJets(state);
  expect(jets.jets.map(({ at }) => at)).toEqual([0, -1]);
  // The main jet's explosive is particles 0, 1, 2, 10 and 11. Particle 0 is already spent, so only
  // the other four are set off.
  expect(detonated).toEqual([1, 2, 10, 11]);
  // The stub has left the flags alone: with one of its five spent, the main jet waits until the
  // rest are marked here.
  spend(20);
  jets.swapJets(state);
  expect(jets.jets[1].at).toBe(0);
});

test("a particle whose surface opened while it waited can touch things after its release", () => {
  const { state, jets, spend, step } = loadCharge({});
  const [jet] = jets.jets;
  // Sixth in the middle one of the jet's three rows, so it has neighbours on all sides.
  const inner = jet.jet.particleStart + 12 + 5;
  spend(20);
  jets.swapJets(state);
  state.addStaticCandidate(inner);
  // Not alive yet: gathering drops it from the list for good.
  gatherCandidates(state);
  while (jet.waiting > 0) step();
  gatherCandidates(state);
  const touching = state.candList.subarray(0, state.pass.candCount);
  // Exactly one entry: the release has put the particle back on the list, and not twice.
  expect(touching.filter((i) => i === inner)).toHaveLength(1);
});
