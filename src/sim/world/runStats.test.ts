/*
 * Checks `buildRunStats` on a small scene: a plate at rest and a shot that flies at it along x. No
 * substep runs here. Each test edits the state's arrays or the contact record by hand and reads
 * the statistics straight away, so the expected numbers follow from that input alone. The shared
 * frame readings are only copied through, which is why zeros will do for them.
 */
import { describe, expect, it } from "vitest";
import { PARTICLE_FLAGS } from "../state/codes";
import { newContactStats } from "./kernels/contacts";
import type { FrameScalars } from "./runReadings";
import { buildRunStats } from "./runStats";
import { makeTestState } from "./testState";

const readings: FrameScalars = {
  simTime: 0,
  dt: 0,
  vRef: 0,
  vMax: 0,
  speed: 0,
  activeChunks: 0,
  activeParticles: 0,
  candidates: 0,
  contactPairs: 0,
  brokenBonds: 0,
  totalBonds: 0,
  plasticWork: 0,
  frictionWork: 0,
  fractureEnergy: 0,
  melted: 0,
  vaporized: 0,
  received: 0,
  burning: 0,
  detonations: 0,
  ignitions: 0,
  reactionEnergy: 0,
  blastEnergy: 0,
  neutrons: 0,
  fissions: 0,
  fissionEnergy: 0,
  electricNets: 0,
  electricVoltage: 0,
  electricPower: 0,
  electricFired: 0,
  electricTripped: 0,
  firstContactTime: -1,
};

/**
 * The plate is `bodies[0]` and owns particle 0; the shot is `bodies[1]`, with 9 × 4 = 36
 * particles.
 */
function shotAtPlate() {
  return makeTestState([
    { columns: 5, rows: 5, at: [0, 0] },
    { columns: 9, rows: 4, at: [-0.02, 0], velocity: [100, 0], kind: "projectile" },
  ]);
}

describe("the statistics of a run", () => {
  it("measure how deep the projectile's core has gone, along its flight and past the first contact", () => {
    const { state, info } = shotAtPlate();
    const contacts = newContactStats();
    // Without a first contact there is no point to measure from, so the depth is 0 although the
    // shot has a core.
    expect(buildRunStats(state, info, contacts, readings, 0).bodies[1].penetration).toBe(0);
    contacts.firstContact = true;
    contacts.fcX = -0.02;
    const [plate, shot] = buildRunStats(state, info, contacts, readings, 0).bodies;
    expect(plate.penetration).toBe(0);
    // The foremost particle with three bonds stands at the end of the second row.
    expect(shot.penetration).toBeCloseTo(0.0085, 5);
  });

  it("count live matter only", () => {
    const { state, info } = shotAtPlate();
    const [, { particleStart, particleEnd }] = info.bodies;
    state.temp[0] = 900;
    state.temp[1] = 5000;
    state.flags[1] &= ~PARTICLE_FLAGS.ALIVE;
    // Every second particle of the shot dies, which leaves 18 of 36.
    for (let i = particleStart; i < particleEnd; i += 2) state.flags[i] &= ~PARTICLE_FLAGS.ALIVE;
    const stats = buildRunStats(state, info, newContactStats(), readings, 7);
    const [, shot] = stats.bodies;
    expect(shot.alive).toBe(18);
    expect(shot.mass).toBeCloseTo(18 * state.mass[0], 12);
    expect(stats.ke / (0.5 * shot.mass * 1e4)).toBeCloseTo(1, 6);
    expect(stats.maxTemp).toBe(900);
    // Of the live particles only number 0 is warmer than ambient, so all the heat must be its own.
    expect((stats.thermal * state.invHeatCap[0]) / (900 - info.ambientTemp)).toBeCloseTo(1, 4);
    expect(stats.peakPressure).toBe(7);
  });

  it("give a body without a core the velocity of all its matter, and dead matter no temperature", () => {
    const { state, info } = shotAtPlate();
    // No particle reaches three bonds now, so the core readings fall back on the sums over the
    // whole shot.
    state.bondCount.fill(0);
    const [, shot] = buildRunStats(state, info, newContactStats(), readings, 0).bodies;
    expect(shot.coreSpeed).toBeCloseTo(100, 3);
    expect(shot.coreMass).toBe(shot.mass);
    state.flags.fill(0);
    const empty = buildRunStats(state, info, newContactStats(), readings, 0);
    expect(empty.maxTemp).toBe(0);
    expect(empty.bodies[1].coreSpeed).toBe(0);
  });
});
