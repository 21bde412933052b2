/*
 * Checks how updateVelocities turns the way travelled in a substep into speeds, and what it does
 * with them: capping, sleep, the mass histogram and the lists of fragments. Each test sets up one
 * block of 16 particles, shifts previous positions to fake a motion, and then reads both the
 * report and the arrays in the state.
 */
import { expect, test } from "vitest";
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { FreeFragments } from "../pieces/freeFragments";
import { makeTestState } from "../testState";
import { updateVelocities } from "./velocities";

const DT = 1e-6;
const CAP = 1000;
const AWAY = [-1, -1, 1, 1];

/** A block whose particles all moved as at this velocity. */
function moved(vx: number): SimState {
  const { state } = makeTestState([{ columns: 4, rows: 4, velocity: [1, 0] }]);
  // Velocity is position minus previous position over DT, so moving only the previous position
  // sets the speed.
  for (let i = 0; i < state.n; i++) state.prevX[i] = state.posX[i] - vx * DT;
  return state;
}

test("no particle ends faster than the cap, unless a flight or a kick has the energy for it", () => {
  // The energy limit lifts the cap for flights but never lowers it: 1500 leaves 1500, while 0
  // still leaves 1000. The kick goes 700 m/s × 1e-6 s = 0.7 mm and passes its cap of 500; the long
  // jump goes 2 mm and is cut.
  const cases = [
    { name: "a long jump", speed: 2000, flight: false, energy: 1e9, left: CAP },
    { name: "a flight", speed: 2000, flight: true, energy: 1e9, left: 2000 },
    { name: "a flight beyond the run's energy", speed: 2000, flight: true, energy: 1500, left: 1500 },
    { name: "a flight without energy", speed: 2000, flight: true, energy: 0, left: CAP },
    { name: "a kick within 0.8 spacings", cap: 500, speed: 700, flight: false, energy: 1e9, left: 700 },
    { name: "below the cap", speed: 500, flight: false, energy: 0, left: 500 },
  ];
  for (const { name, speed, flight, energy, left, cap = CAP } of cases) {
    const state = moved(speed);
    if (flight) state.flags.fill(PARTICLE_FLAGS.ALIVE | PARTICLE_FLAGS.SUBSTEPPED);
    // The energies of the table are the speeds that they would give one particle.
    const report = updateVelocities(state, DT, cap, 0.5 * state.mass[0] * energy ** 2, AWAY, null);
    expect(report.vMax, name).toBeCloseTo(left, 3);
    expect(state.velX[5], name).toBeCloseTo(left, 3);
    expect(report.ke / (0.5 * 16 * state.mass[0] * left ** 2), name).toBeCloseTo(1, 6);
  }
});

test("a chunk sleeps after 10 quiet substeps that last 5e-5 s, and any stir starts the count again", () => {
  const still = (dt: number, stirAt = -1, gravity = 0, held = 0) => {
    const state = moved(0);
    state.grounded.fill(held);
    state.pass.gravity = gravity;
    for (let n = 1; n < 100; n++) {
      // The stir lasts a single substep, since the next turn sets the correction back to 0.
      state.chunkMaxCorr[0] = n === stirAt ? 1e-6 : 0;
      const report = updateVelocities(state, dt, CAP, 0, AWAY, null);
      expect(report.activeChunks).toBe(state.chunkActive[0]);
      expect(report.activeParticles).toBe(16 * state.chunkActive[0]);
      if (state.chunkActive[0] === 0) return n;
    }
    return 100;
  };
  // Here the count decides, as ten substeps already last 1e-4 s; at 2e-6 s the time decides, 25 ×
  // 2e-6 = 5e-5.
  expect(still(1e-5)).toBe(10);
  expect(still(2e-6)).toBe(25);
  expect(still(1e-5, 7)).toBe(17);
  // What hangs on nothing has to stay quiet for longer than the top of a throw.
  expect(still(1e-4, -1, 9.81)).toBe(62);
  // Grounded particles skip the wait of 3 × 0.02 / 9.81 = 6.12e-3 s, which takes 62 substeps of
  // 1e-4 s.
  expect(still(1e-4, -1, 9.81, 1)).toBe(10);
});

test("the histogram holds the moving mass by its speed", () => {
  const state = moved(1.1);
  for (const i of [0, 1]) state.prevX[i] = state.posX[i];
  state.invMass[2] = 0;
  updateVelocities(state, DT, CAP, 0, AWAY, null);
  // Two still particles and the immovable one stay out, which leaves 13 of 16.
  expect(state.speedHist[14]).toBeCloseTo(13 * state.mass[0], 9);
  expect(state.speedHist.reduce((sum, mass) => sum + mass, 0)).toBe(state.speedHist[14]);
  expect(state.velX[2]).toBe(0);
});

test("fragments outside the scene are reported apart and don't set the time step", () => {
  const state = moved(100);
  state.prevX[5] = state.posX[5] - 300 * DT;
  const free = new FreeFragments();
  // Only particle 5, at 300 m/s, exceeds this squared threshold.
  free.seed2 = 200 ** 2;
  // The right edge lies just short of particle 5, which puts it outside.
  const box = [-1, -1, state.posX[5] - 1e-9, 1];
  const report = updateVelocities(state, DT, CAP, 0, box, free);
  expect(report.vMax).toBeCloseTo(300, 3);
  expect(report.vMaxBonded).toBeCloseTo(100, 3);
  expect(Math.sqrt(free.fastBonded2)).toBeCloseTo(300, 3);
  expect([...free.seeds.data.subarray(0, free.nSeeds)]).toEqual([5]);
  const outside = [...state.posX.keys()].filter((i) => state.posX[i] > box[2]);
  expect([...free.outs.data.subarray(0, free.nOuts)]).toEqual(outside);
  expect(state.speedHist.reduce((sum, mass) => sum + mass, 0)).toBeCloseTo((16 - outside.length) * state.mass[0], 9);
});
