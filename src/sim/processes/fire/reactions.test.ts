/*
 * Checks how explosives, fuzes, delay trains and fuels are set off, how their fronts spread and
 * where their energy goes. Reaction wraps a baked block with a gas grid, stats and a clock, and
 * its run method calls reactStep and nothing else: particles aren't moved and contacts aren't
 * found there. Tests that need contacts therefore build the index or set the counts themselves
 * before they start a reaction with detonateNow, ignite, fuzePass or a hot particle. Results are
 * read from particle flags, the event buffer, the stats and the grid.
 */
import { expect, test } from "vitest";
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import { materialIndex } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { buildContactIndex, gatherCandidates } from "../../world/kernels/contactIndex";
import { GasGrid } from "../gas/gasGrid";
import { bakeBlocks, type TestBlock } from "../testScene";
import { detonateNow, fuzePass, ignite, newReactionStats, REACTION_DEFAULTS, reactStep } from "./reactions";

const { ALIVE, BURNING, REACTING, SPENT } = PARTICLE_FLAGS;
const H = 0.001;

/** A scene with its gas and reaction records. */
class Reaction {
  readonly state: SimState;
  readonly grid = new GasGrid();
  readonly stats = newReactionStats();
  /**
   * Seconds since the start, carried on from one call of run to the next.
   */
  now = 0;

  constructor(...blocks: TestBlock[]) {
    const { state, info } = bakeBlocks(H, blocks);
    this.state = state;
    this.grid.resize(info.bounds, info.h);
  }

  run(steps: number, dt: number): void {
    for (let step = 0; step < steps; step++) {
      // The clock moves first, so reactStep gets the time at the end of its substep.
      this.now += dt;
      reactStep(this.state, dt, this.now, this.grid, REACTION_DEFAULTS, this.stats);
    }
  }

  /**
   * Indices of the particles with at least one bit of the flag set, in ascending order.
   */
  particles(flag: number): number[] {
    return [...this.state.flags.subarray(0, this.state.n).keys()].filter((i) => (this.state.flags[i] & flag) !== 0);
  }

  /** Particles of the events of a kind. */
  events(code: number): number {
    // An event takes four numbers: code, x, y and a value. The buffer is cut at eventCount, so
    // that unused slots aren't counted.
    const codes = this.state.events.subarray(0, 4 * this.state.eventCount).filter((_, k) => k % 4 === 0);
    return codes.filter((one) => one === code).length;
  }

  /** The particle nearest to a point. */
  at(x: number, y: number): number {
    const { posX, posY, n } = this.state;
    const distance = (i: number) => (posX[i] - x) ** 2 + (posY[i] - y) ** 2;
    // On a tie the lower index wins. A scene without particles would throw, as reduce has no start
    // value.
    return [...Array(n).keys()].reduce((best, i) => (distance(i) < distance(best) ? i : best));
  }
}

const CHARGE: TestBlock = { material: "tnt", box: [0, 0, 0.06, 0.01] };

// Both cases cover 8 µs (80 × 1e-7 s), so the front has to get equally far however the time is cut
// up.
test.each([
  ["many short substeps", 80, 1e-7],
  ["one long substep", 1, 8e-6],
])("a charge detonates along its length at its front speed, in order, in %s", (_, steps, dt) => {
  const run = new Reaction({ ...CHARGE, velocity: [1000, 0] });
  const { state, stats, grid } = run;
  // Filled with pairs: particle, joules. The filters further down pick even entries for particles
  // and odd ones for energies.
  const blasts: number[] = [];
  stats.blasts = blasts;
  detonateNow(state, run.at(0, 0.005), 0, stats);
  run.run(steps, dt);

  const front = Math.max(...run.particles(SPENT).map((i) => state.posX[i]));
  const speed = state.matFrontSpeed[materialIndex("tnt")];
  expect(front / (speed * run.now)).toBeCloseTo(1, 1);
  const times = blasts.filter((_, k) => k % 2 === 0).map((i) => state.reactAt[i]);
  // Blasts must be recorded in the order of their reaction times, even when a single substep holds
  // them all. toSorted copies, so the list isn't compared with itself.
  expect(times).toEqual(times.toSorted((a, b) => a - b));
  expect(stats.reactingLeft).toBe(run.particles(REACTING).length);
  expect(run.events(SIM_EVENT.DETONATE)).toBe(1);

  // Long enough for the rest of the charge to react, so the energy sums can be checked in full.
  run.run(1, 1e-4);
  expect(run.particles(ALIVE)).toEqual([]);
  const mass = state.mass.reduce((sum, kilograms) => sum + kilograms, 0);
  const energy = mass * state.matEnergy[materialIndex("tnt")];
  const motion = 0.5 * mass * 1000 ** 2;
  const inBlasts = blasts.filter((_, k) => k % 2 === 1).reduce((sum, joules) => sum + joules, 0);
  // All the chemical energy counts as released, yet a tenth is uncoupled. The grid therefore gets
  // 0.9 of it plus the whole energy of motion at 1000 m/s.
  expect([stats.released / energy, inBlasts / energy, stats.uncoupled / energy, stats.consumedKE / motion]).toEqual(
    [1, 1, 0.1, 1].map((share) => expect.closeTo(share, 5)),
  );
  expect(grid.total / (0.9 * energy + motion)).toBeCloseTo(1, 5);
  expect([stats.detonations, stats.reactingLeft, state.chunkReacting.every((count) => count === 0)]).toEqual([
    1,
    0,
    true,
  ]);
});

test.each([
  ["a charge that has crumbled", 0, true],
  ["another one that lies against it", 0.5 * H, true],
  ["nothing farther away", 3 * H, false],
])("a detonation passes to %s", (_, gap, reached) => {
  // The second charge starts 0, half a spacing or three spacings behind the first.
  const run = new Reaction(CHARGE, { material: "tnt", box: [0.06 + gap, 0, 0.08, 0.01] });
  const { state, stats } = run;
  // With every bond broken, contacts alone can carry the detonation on.
  for (let i = 0; i < state.n; i++) if (gap === 0) state.breakAllBonds(i);
  state.chunkActive.fill(1);
  // The candidates and the index have to be there before the run, which calls neither function.
  gatherCandidates(state);
  buildContactIndex(state);
  detonateNow(state, run.at(0, 0.005), 0, stats);
  // 1 ms is 125 times the 8 µs used above, so a charge that isn't reached was not merely short of
  // time.
  run.run(1, 1e-3);
  expect(Math.max(...run.particles(SPENT).map((i) => state.posX[i])) > 0.078).toBe(reached);
});

test.each([
  ["its fuze", 0.01],
  ["its fuze and all the rest at once", 0.06],
])("a charge is told of by itself when something sets off %s", (_, reach) => {
  const run = new Reaction(CHARGE);
  const { state } = run;
  const materials = [materialIndex("fuze_inertia"), materialIndex("tnt")];
  // The first 10 mm become the fuze, the rest stays TNT. A reach of 0.01 sets off just the fuze,
  // 0.06 the whole charge.
  for (let i = 0; i < state.n; i++) if (state.posX[i] < 0.01) state.matId[i] = materials[0];
  const start = run.at(0, 0.005);
  // Rounded to 32-bit floats, so that toEqual can match them exactly with the numbers in the
  // event.
  const place = [state.posX[start], state.posY[start]].map(Math.fround);
  // This one goes first, so the first event has to carry its place.
  detonateNow(state, start, 0, run.stats);
  for (const i of run.particles(ALIVE)) if (state.posX[i] < reach) detonateNow(state, i, 0, run.stats);
  run.run(200, 1e-7);
  const events = state.events.subarray(0, 4 * state.eventCount);
  expect([...events.subarray(0, 3)]).toEqual([SIM_EVENT.DETONATE, ...place]);
  // A set keeps the order of first appearance: the value of the fuze must come before that of TNT,
  // and no third one may turn up.
  const energies = new Set(events.filter((_, k) => k % 4 === 3));
  expect([...energies]).toEqual(materials.map((material) => state.matEnergy[material]));
  // Not by each of its particles.
  expect(state.eventCount).toBeLessThan(10);
});

test("a delay train burns slowly along its bonds and sets off the charge that it reaches at once", () => {
  const run = new Reaction(CHARGE);
  const { state, stats } = run;
  const train = materialIndex("delay_pellet");
  // The train fills the first 20 mm.
  for (let i = 0; i < state.n; i++) if (state.posX[i] < 0.02) state.matId[i] = train;
  detonateNow(state, run.at(0, 0.005), 0, stats);
  run.run(40, 1e-5);
  // 40 steps of 1e-5 s at 40 m/s make 16 mm, still short of the charge.
  expect(Math.max(...run.particles(SPENT).map((i) => state.posX[i]))).toBeCloseTo(40 * 40e-5, 2);
  expect([run.events(SIM_EVENT.DETONATE), stats.fastLeft]).toEqual([1, 0]);
  // After 60 steps the train would be at 24 mm, past its end at 20 mm. About 0.1 ms remains for
  // the charge, enough to react to its far end.
  run.run(20, 1e-5);
  expect(run.events(SIM_EVENT.DETONATE)).toBeGreaterThan(1);
  expect(run.particles(SPENT).some((i) => state.posX[i] > 0.058)).toBe(true);
});

// A blow needs both speed and a contact. Heat needs time: at 600 K the limit for this material
// lies between 0.019 and 0.021 s, while TNT at 1000 K fires within a microsecond.
test.each([
  { material: "tnt", speed: 2500, touching: 1, fires: true },
  { material: "tnt", speed: 2500, touching: 0, fires: false },
  { material: "tnt", speed: 20, touching: 1, fires: false },
  { material: "explosive_d", kelvin: 600, hot: 0.019, fires: false },
  { material: "explosive_d", kelvin: 600, hot: 0.021, fires: true },
  { material: "tnt", kelvin: 1000, hot: 1e-6, fires: true },
])(
  "what sets off an explosive: $material, $speed m/s, $kelvin K",
  ({ material, speed, touching, kelvin, hot, fires }) => {
    const run = new Reaction({ ...CHARGE, material, velocity: [speed ?? 0, 0] });
    const { state, stats } = run;
    const i = run.at(0.03, 0.005);
    state.chunkActive.fill(1);
    state.vMaxSeen = speed ?? 0;
    state.contactCount[i] = touching ?? 0;
    if (kelvin) {
      // The highest temperature of the state is set along with the particle, because no heat pass
      // runs here to find it.
      state.temp[i] = state.hottest = kelvin;
      // It cools in between: the time spent hot counts on.
      run.run(50, (hot ?? 0) / 100);
      state.temp[i] = 300;
      // 0.1 s at 300 K between two halves of the hot time. If the pause counted, 0.019 s would
      // fire; if it cleared the sum, 0.021 s would not, as each half is 0.0105 s.
      run.run(10, 0.01);
      state.temp[i] = kelvin;
      run.run(50, (hot ?? 0) / 100);
    } else run.run(1, 1e-6);
    expect([stats.detonations, run.events(SIM_EVENT.DETONATE)]).toEqual(fires ? [1, 1] : [0, 0]);
  },
);

// Both cases lose 60 m/s in total: at once, or in 400 steps of 0.15 m/s. The steady 500 m/s must
// not matter.
test("a fuze fires when its speed jumps, not when it changes slowly", () => {
  for (const { steps, fires } of [
    { steps: 1, fires: true },
    { steps: 400, fires: false },
  ]) {
    const run = new Reaction({ material: "fuze_inertia", box: [0, 0, 0.004, 0.004], velocity: [500, 0] });
    const { state, stats } = run;
    for (let step = 0; step < steps; step++) {
      for (let i = 0; i < state.n; i++) state.velX[i] -= 60 / steps;
      fuzePass(state, 1e-5, 0, stats);
    }
    expect(stats.detonations).toBe(fires ? state.n : 0);
  }
});

test("fire takes hold at the surface of wood, and burns liquid fuel from one end to the other", () => {
  const wood = new Reaction({ material: "wood_oak", box: [0, 0, 0.01, 0.01] });
  wood.state.temp.fill(700);
  wood.state.hottest = 700;
  wood.state.chunkThermal.fill(1);
  wood.run(1, 1e-4);
  // At 700 K throughout, just the particles with a missing bond may catch fire.
  expect(wood.particles(BURNING)).toEqual(wood.particles(ALIVE).filter((i) => wood.state.bondCount[i] < 6));
  const heat = () => wood.state.temp.reduce((sum, t, i) => sum + t / wood.state.invHeatCap[i], 0);
  const before = heat();
  wood.run(20, 1e-3);
  expect(wood.grid.total / wood.stats.released).toBeCloseTo(0.35, 3);
  expect(wood.stats.heated / wood.stats.released).toBeGreaterThan(0.25);
  expect((heat() - before) / wood.stats.heated).toBeCloseTo(1, 2);
  // Another process takes one out in the middle of its fire.
  wood.state.takeOut(wood.particles(BURNING)[0]);
  wood.run(1, 1e-4);
  expect(wood.state.chunkReacting.reduce((sum, count) => sum + count, 0)).toBe(wood.stats.burning);

  const fuel = new Reaction({ material: "gasoline", box: [0, 0, 0.02, 0.003] });
  const { state, stats, grid } = fuel;
  state.chunkActive.fill(1);
  gatherCandidates(state);
  buildContactIndex(state);
  const first = fuel.at(0, 0);
  ignite(state, first, 5000, stats);
  // ignite writes the temperature and raises the highest one of the state immediately; the next
  // step brings the particle down to 2300 K.
  expect([state.temp[first], state.hottest]).toEqual([5000, 5000]);
  fuel.run(1, 0.001);
  expect(state.temp[first]).toBe(2300);
  // A long substep doesn't carry the flame through the whole pool.
  expect(fuel.particles(BURNING).length).toBeLessThan(6);
  const speed = state.matFlameSpeed[materialIndex("gasoline")];
  // The steps add up to the time in which the flame covers 10 mm, so the farthest burning particle
  // should lie between 8 and 15 mm.
  fuel.run(1000, 0.01 / speed / 1000);
  const lit = fuel.particles(BURNING).map((i) => state.posX[i]);
  expect(Math.max(...lit)).toBeGreaterThan(0.008);
  expect(Math.max(...lit)).toBeLessThan(0.015);
  fuel.run(1000, 1e-4);
  expect(fuel.particles(ALIVE)).toEqual([]);
  // One event for each particle, none twice or missing.
  expect(fuel.events(SIM_EVENT.BURN_OUT)).toBe(state.n);
  const burned = state.mass.reduce((sum, mass) => sum + mass, 0) * state.matBurnEnergy[materialIndex("gasoline")];
  expect(stats.released / (0.015 * burned)).toBeCloseTo(1, 2);
  // Gas and heated matter together get less than was released; the remainder goes to neither.
  expect(grid.total + stats.heated).toBeLessThan(stats.released);
});

// Wood is lit at the same 1800 K and touches the petrol, yet must not light it: being hot and
// close isn't enough.
test.each([
  ["an igniter", true, "igniter", 0],
  ["an igniter that doesn't touch it", false, "igniter", 3 * H],
  ["wood", false, "wood_oak", 0],
])("%s lights petrol as soon as it burns: %s", (_, lights, material, gap) => {
  const run = new Reaction(
    { material, box: [0, 0, 0.004, 0.004] },
    { material: "gasoline", box: [0.004 + gap, 0, 0.01, 0.004] },
  );
  const { state, stats } = run;
  // Bodies are told apart by the order of the blocks: 0 is the lighter, 1 the petrol.
  const petrol = run.particles(ALIVE).filter((i) => state.bodyId[i] === 1);
  state.chunkActive.fill(1);
  gatherCandidates(state);
  buildContactIndex(state);
  for (const i of run.particles(ALIVE)) if (state.bodyId[i] === 0) ignite(state, i, 1800, stats);
  run.run(3, 1e-5);
  expect(petrol.some((i) => (state.flags[i] & BURNING) !== 0)).toBe(lights);
});
