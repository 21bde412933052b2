/*
 * Checks when a fast body may move as one rigid whole, when it must be solved particle by particle
 * again, and that both ways give the same flight. A run bundles a state, its `RigidBodies` and a
 * substep that calls the kernels in a fixed order, without bonds or contacts. The tests step such
 * runs and watch `rigidCount`, `chunkActive`, positions and kinetic energy; the last one calls
 * `holdSpin` alone.
 */
import { expect, test } from "vitest";
import type { SimState } from "../../state/SimState";
import { integrateChunks } from "../kernels/integrate";
import { updateVelocities } from "../kernels/velocities";
import { makeTestState, type TestBody } from "../testState";
import { RigidBodies } from "./rigidBodies";

const H = 0.001;
const AMBIENT = 293.15;
/** 64 particles on their way to a target 50 H further on. */
const SHOT: TestBody = { columns: 8, rows: 8, velocity: [20, 0], kind: "projectile" };
const TARGET: TestBody = { columns: 4, rows: 20, at: [0.058, -0.005] };

interface Run {
  readonly state: SimState;
  readonly rigid: RigidBodies;
  readonly substep: (dt: number, gravity?: number, gate?: boolean) => number;
}

/** A run whose substeps do all that moves a body but bonds and contacts; a substep returns the kinetic energy. */
function start(bodies: readonly TestBody[], spin = 0, hasJets = false, prepare?: (state: SimState) => unknown): Run {
  const { state, info } = makeTestState(bodies);
  // The spin has to be in the velocities before `setup`, which is also told the rate through the
  // baked body.
  if (spin !== 0) turn(state, info.bodies[0].particleEnd, spin);
  prepare?.(state);
  const rigid = new RigidBodies();
  const baked = info.bodies.map((body, index) => (index === 0 && spin !== 0 ? { ...body, spin } : body));
  rigid.setup(state, baked, hasJets);
  const substep = (dt: number, gravity = 0, gate = true) => {
    rigid.settle(state, gate);
    rigid.move(state, dt, 0, -gravity);
    rigid.holdSpin(state, dt);
    integrateChunks(state, dt, 0, -gravity, null);
    const report = updateVelocities(state, dt, 1e5, 1e9, [], null);
    // Taken before `rigid.report` receives the same object, whereas the energy is read after it.
    const vMax = report.vMax;
    rigid.report(state, report);
    rigid.decide(state, dt, vMax, null, AMBIENT, gate);
    return report.ke;
  };
  return { state, rigid, substep };
}

/** Turns the first `end` particles about their centre. */
function turn(state: SimState, end: number, omega: number): void {
  const mean = (values: Float64Array) => values.subarray(0, end).reduce((sum, v) => sum + v, 0) / end;
  const cx = mean(state.posX);
  const cy = mean(state.posY);
  for (let i = 0; i < end; i++) {
    state.velX[i] -= omega * (state.posY[i] - cy);
    state.velY[i] += omega * (state.posX[i] - cx);
  }
}

/** Runs until the body turns rigid; returns how many substeps that took, or −1. */
function substepsToRigid({ rigid, substep }: Run, dt: number): number {
  // At 1e-5 s and 20 m/s, 200 substeps cover 0.04 m, so the shot stays short of a target about
  // 0.05 m away.
  for (let k = 1; k <= 200; k++) {
    substep(dt);
    if (rigid.rigidCount > 0) return k;
  }
  return -1;
}

// Both minimums must be met. At 1e-5 s, 50 microseconds pass after five substeps, so the count of
// ten decides; at 1.1e-6 s, 45 substeps give 49.5 microseconds and 46 give 50.6.
test.each([
  ["ten substeps", 1e-5, 10],
  ["50 microseconds", 1.1e-6, 46],
])("a projectile in free flight moves as one after %s at least", (_, dt, substeps) => {
  expect(substepsToRigid(start([SHOT, TARGET]), dt)).toBe(substeps);
});

// Each case changes one thing about a setup that otherwise turns rigid after ten substeps. Some
// sit just past a limit: 9 × 7 is 63 particles, one fewer than the shot has, and `fill(…, 3, 4)`
// alters particle 3 alone.
test.each<[string, TestBody, { hasJets?: boolean; prepare?: (state: SimState) => unknown }?]>([
  ["too slow", { ...SHOT, velocity: [0.059, 0] }],
  ["too small", { ...SHOT, columns: 9, rows: 7 }],
  ["partly pinned", { ...SHOT, pinned: (column) => column === 0 }],
  ["structurally damped", SHOT, { prepare: (state) => state.damp.fill(1, 3, 4) }],
  ["warm in one place", SHOT, { prepare: (state) => state.temp.fill(AMBIENT + 0.02, 3, 4) }],
  ["vibrating", SHOT, { prepare: (state) => state.velX.fill(20.03, 3, 4) }],
  ["too close to the target", { ...SHOT, at: [0.0425, 0] }],
  ["in a scene with circuits", SHOT, { prepare: (state) => Object.assign(state, { eDevCount: 1 }) }],
  ["in a scene with jets", SHOT, { hasJets: true }],
  ["in a scene with self-fissioning matter", SHOT, { prepare: (state) => state.matSpontaneous.fill(1, 0, 1) }],
])("a body never moves as one when it is %s", (_, body, { hasJets, prepare } = {}) => {
  expect(substepsToRigid(start([body, TARGET], 0, hasJets, prepare), 1e-5)).toBe(-1);
});

test("a rigid body flies like any other, and is solved again for good before it meets the target", () => {
  const run = start([SHOT, TARGET]);
  const solved = start([SHOT, TARGET]);
  const { state, rigid } = run;
  const dt = 1e-5;
  let flown = 0;
  // The first 20 substeps run regardless, because the body isn't rigid before the tenth; after
  // that the loop ends as soon as it is solved again.
  while (flown < 5000 && (flown < 20 || rigid.rigidCount > 0)) {
    const ke = run.substep(dt, 9.81);
    // The comparison run advances inside the expectation, with its gate closed, so both have flown
    // equally far.
    expect(ke).toBeCloseTo(solved.substep(dt, 9.81, false), 6);
    flown++;
  }
  expect(state.posX[0]).toBeCloseTo(solved.state.posX[0], 8);
  expect(state.posY[0]).toBeCloseTo(solved.state.posY[0], 8);
  expect(state.chunkMaxX[0]).toBeCloseTo(Math.max(...state.posX.subarray(0, 64)), 6);
  // 8 H, and three times the way that both could come closer in a substep.
  expect(0.058 - state.chunkMaxX[0]).toBeLessThan(8 * H + 3 * 40 * dt + 1e-6);
  expect(state.chunkActive[0]).toBe(1);
  // Another 200 substeps carry it 0.04 m on, right through the target's place as no contacts act
  // here, and it still mustn't turn rigid.
  expect(substepsToRigid(run, dt)).toBe(-1);
});

// The step of 2.1e-5 s covers 0.42 H at 20 m/s. In the last case gravity takes 19.961 m/s within
// one substep and leaves 0.039 m/s, which is why the shot flies along y here.
test.each<[string, (run: Run) => unknown]>([
  ["the world closes the gate", ({ substep }) => substep(1e-5, 0, false)],
  ["something wakes it", ({ state, substep }) => [state.wakeChunk(0), substep(1e-5)]],
  ["a step would be longer than 0.4 H", ({ substep }) => substep(2.1e-5)],
  ["it has slowed down", ({ substep }) => substep(1e-5, (20 - 0.039) / 1e-5)],
])("a rigid body is solved again when %s", (_, disturb) => {
  const run = start([{ ...SHOT, velocity: [0, 20] }, TARGET]);
  expect(substepsToRigid(run, 1e-5)).toBe(10);
  disturb(run);
  expect(run.rigid.rigidCount).toBe(0);
  expect(run.state.chunkActive[0]).toBe(1);
});

test("a spinning body turns as one, whatever the length of the step", () => {
  const omega = 1000;
  const run = start([SHOT, TARGET], omega);
  const { state, rigid, substep } = run;
  expect(substepsToRigid(run, 1.1e-6)).toBe(46);
  // Particles 0 and 63 are opposite corners, so the line between them shows both the turn and any
  // stretching.
  const heading = () => Math.atan2(state.posY[63] - state.posY[0], state.posX[63] - state.posX[0]);
  const size = () => Math.hypot(state.posY[63] - state.posY[0], state.posX[63] - state.posX[0]);
  const [heading0, size0] = [heading(), size()];
  const ke = substep(1e-6);
  for (let k = 0; k < 10; k++) expect(substep(1e-4)).toBeCloseTo(ke, 6);
  expect(rigid.rigidCount).toBe(1);
  // One substep of 1e-6 s and ten of 1e-4 s make 1.001e-3 s, a turn of 1.001 radians.
  expect(heading() - heading0).toBeCloseTo(omega * 1.001e-3, 3);
  expect(size()).toBeCloseTo(size0, 12);
});

test("a spinning piece is pulled together as its spin needs, a splinter of it is not", () => {
  const omega = 1000;
  const dt = 1e-6;
  const { state, info } = makeTestState([SHOT]);
  turn(state, 64, omega);
  // The lowest row breaks off: 8 particles.
  for (let b = 0; b < state.nb; b++) {
    // Breaks the bonds that join particles 0 to 7 to the rest; those within either part stay.
    if (state.bI[b] < 8 !== state.bJ[b] < 8) state.bState[b] = 0;
  }
  const rigid = new RigidBodies();
  rigid.setup(state, [{ ...info.bodies[0], spin: omega }], false);
  const before = state.velY.slice();
  rigid.holdSpin(state, dt);
  expect(state.velY.subarray(0, 8)).toEqual(before.subarray(0, 8));
  // The centre of the remaining rows lies halfway between particles 8 and 63. As omega² × dt is 1
  // per second here, the corner gains as many m/s downwards as it lies metres above that centre.
  expect(state.velY[63] - before[63]).toBeCloseTo(-omega * omega * dt * 0.5 * (state.posY[63] - state.posY[8]), 5);
});
