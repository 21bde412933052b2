/*
 * Checks conduction, surface cooling, melting and boiling on small blocks of particles, against
 * closed formulas or sums of energy. A test bakes a block, writes temperatures straight into the
 * state and sets chunkThermal by hand, because conductHeat and phaseStep both pass over chunks
 * whose flag is 0. Energy is then read back from the temperatures, the stats, the gas grid and the
 * sinks, which have to agree. Steps inside a test build on the state that earlier ones left, so
 * their order matters.
 */
import { expect, test } from "vitest";
import { PARTICLE_FLAGS } from "../../state/codes";
import { materialById, materialIndex } from "../../state/materials/materials";
import { GasGrid } from "../gas/gasGrid";
import { bakeBlocks } from "../testScene";
import { TEMP_CAP } from "./cooling";
import { conductHeat, type HeatParams, newHeatStats, phaseStep } from "./heat";

const H = 0.001;
const AMBIENT = 293.15;
/**
 * With a gain of 0 no surface loses heat, and null sinks record nothing; a test overrides just
 * what it looks at.
 */
const PARAMS: HeatParams = {
  ambient: AMBIENT,
  coolingGain: 0,
  gas: null,
  stillVapor: null,
  windless: false,
  flashSink: null,
  shockSink: null,
  vaporSink: null,
};

test("a heat wave in a bar fades as fast as the lattice conducts, and no heat is lost", () => {
  const length = 0.06;
  const { state, info } = bakeBlocks(H, [{ material: "copper", box: [0, 0, length, 0.006] }]);
  // Half a cosine is flat at both ends, as the temperature in a bar with insulated ends must be,
  // so it keeps its shape while it fades.
  const wave = (i: number) => Math.cos((Math.PI * state.posX[i]) / length);
  // Projects the temperatures on the wave. The uniform 100 K on top nearly cancels out, since the
  // wave sums to about zero over the bar.
  const amplitude = () => {
    let sum = 0;
    let norm = 0;
    for (let i = 0; i < state.n; i++) {
      sum += (state.temp[i] - AMBIENT) * wave(i);
      norm += wave(i) ** 2;
    }
    return sum / norm;
  };
  // Joules above ambient: dividing by the inverse heat capacity multiplies by the capacity.
  const heat = () => state.temp.reduce((sum, t, i) => sum + (t - AMBIENT) / state.invHeatCap[i], 0);
  for (let i = 0; i < state.n; i++) state.temp[i] = AMBIENT + 100 + 100 * wave(i);
  const before = heat();
  state.chunkThermal.fill(1);
  const { thermalConductivity, density, specificHeat } = materialById("copper");
  // A triangular lattice conducts √3 times as well as its bonds.
  const rate = Math.sqrt(3) * (thermalConductivity / (density * specificHeat)) * (Math.PI / length) ** 2;
  // Runs for half a decay time, so about exp(-0.5) = 0.61 of the first 100 K should be left.
  for (let time = 0; time < 0.5 / rate; time += info.dtHeat) conductHeat(state, info.dtHeat);
  expect(amplitude() / 100).toBeCloseTo(Math.exp(-0.5), 1);
  expect(heat() / before).toBeCloseTo(1, 5);
});

// A hot chunk conducts along its own bonds and along those that reach it from cold chunks.
// Starting at opposite ends sends the heat across chunk borders both ways.
test.each([
  ["lower", 0],
  ["upper", 0.3],
])("heat at the %s end of a bar spreads to its cold chunks, and none is lost", (_, hotEnd) => {
  const { state, info } = bakeBlocks(H, [{ material: "copper", box: [0, 0, 0.003, 0.3] }]);
  const hot = state.posY.findIndex((y) => Math.abs(y - hotEnd) < H);
  const chunk = state.chunkOf[hot];
  const heat = () => state.temp.reduce((sum, t, i) => sum + (t - AMBIENT) / state.invHeatCap[i], 0);
  for (let i = state.chunkStart[chunk]; i < state.chunkStart[chunk + 1]; i++) state.temp[i] = 1000;
  // Just this chunk is flagged; the others have to be woken by the heat that arrives, or the front
  // would stop at the border.
  state.chunkThermal[chunk] = 1;
  const before = heat();
  for (let k = 0; k < 50; k++) conductHeat(state, info.dtHeat);
  expect(state.temp.findIndex((t, i) => t > 400 && state.chunkOf[i] !== chunk)).toBeGreaterThan(-1);
  expect(state.chunkThermal.reduce((sum, thermal) => sum + thermal, 0)).toBeGreaterThan(1);
  expect(heat() / before).toBeCloseTo(1, 4);
});

test("metal melts, stays at its boiling point while its store fills, and leaves the rest of its energy to the gas", () => {
  const { state, info } = bakeBlocks(H, [{ material: "copper", box: [0, 0, 0.004, 0.004], velocity: [500, 0] }]);
  const gas = new GasGrid();
  gas.resize(info.bounds, H);
  const vaporSink: number[] = [];
  const shockSink: number[] = [];
  const params = { ...PARAMS, gas, vaporSink, shockSink };
  const stats = newHeatStats();
  const copper = materialIndex("copper");
  const boiling = state.matTb[copper];
  const store = state.matLatentK[copper];
  // Sets the temperature without touching the heat already stored, so each call continues from the
  // last one. Cooling is off, so the 1e-6 s change nothing.
  const heatTo = (kelvin: number) => {
    state.temp[0] = kelvin;
    state.chunkThermal.fill(1);
    phaseStep(state, 1e-6, params, stats);
  };

  heatTo(state.matTm[copper] + 10);
  expect(state.hottest).toBeCloseTo(state.matTm[copper] + 10, 3);
  expect([stats.melted, state.bondCount[0], state.flags[0] & PARTICLE_FLAGS.LIQUID]).toEqual([
    1,
    0,
    PARTICLE_FLAGS.LIQUID,
  ]);
  // The 0.7 stores above boiling move into the store. It isn't full, so the particle stays.
  heatTo(boiling + 0.7 * store);
  expect(state.temp[0]).toBeCloseTo(boiling, 2);
  // What is cooled takes its heat back.
  heatTo(boiling - 0.1 * store);
  // It was set 0.1 stores below boiling: coolChunk pays that back out of the 0.7, which leaves 0.6
  // and the temperature at boiling again.
  expect(state.temp[0]).toBeCloseTo(boiling, 2);
  expect(state.latent[0] / store).toBeCloseTo(0.6, 4);

  // A particle that touches something gives 0.3 of its vapour energy to shockSink; without a
  // contact the gas would get it all.
  state.contactCount[0] = 1;
  heatTo(boiling + 0.5 * store);
  // 0.6 + 0.5 makes 1.1 stores: one is used up by boiling, 0.1 is left over, and the motion comes
  // on top.
  const joules = (0.1 * store) / state.invHeatCap[0] + 0.5 * state.mass[0] * 500 ** 2;
  expect([stats.melted, stats.vaporized, state.flags[0] & PARTICLE_FLAGS.ALIVE]).toEqual([1, 1, 0]);
  expect(stats.vaporEnergy / joules).toBeCloseTo(1, 3);
  expect(gas.total / joules).toBeCloseTo(0.7, 3);
  expect(vaporSink[1] / joules).toBeCloseTo(1, 3);
  expect(shockSink[1] / joules).toBeCloseTo(0.3, 3);
  expect([vaporSink[2], shockSink[2]]).toEqual([500, 500]);
});

// The last two columns are the share of kinetic energy that reaches the gas and the expected x
// velocity of the vapour. Copper has a latent store and goes through boilAway; brick has none and
// goes through flashAway.
test.each<[string, string, Partial<HeatParams>, number, number]>([
  ["of flying metal takes its motion along", "copper", {}, 1, 500],
  ["of an ultra-fast impact keeps its energy, but gives no wind", "copper", { windless: true }, 1, 0],
  ["of a dormant jet lies still", "copper", { stillVapor: Uint8Array.of(1) }, 0, 0],
  ["of what boils at once leaves its energy of motion behind", "brick", {}, 0, 500],
])("vapour %s", (_, material, how, motion, wind) => {
  const { state, info } = bakeBlocks(H, [{ material, box: [0, 0, 0.004, 0.004], velocity: [500, 0] }]);
  const gas = new GasGrid();
  gas.resize(info.bounds, H);
  const vaporSink: number[] = [];
  const flashSink: number[] = [];
  const stats = newHeatStats();
  const { boilingPoint } = materialById(material);
  // Whether the store is filled or zero, exactly 100 K is left over.
  state.temp[0] = boilingPoint + state.matLatentK[state.matId[0]] + 100;
  state.chunkThermal.fill(1);
  phaseStep(state, 0, { ...PARAMS, gas, vaporSink, flashSink, ...how }, stats);
  const kinetic = 0.5 * state.mass[0] * 500 ** 2;
  const joules = 100 / state.invHeatCap[0] + motion * kinetic;
  expect([stats.vaporKE / kinetic, stats.vaporKEToGas / kinetic]).toEqual(
    [1, motion].map((share) => expect.closeTo(share, 4)),
  );
  expect([gas.total / joules, vaporSink[1] / joules, vaporSink[2]]).toEqual(
    [1, 1, wind].map((value) => expect.closeTo(value, 3)),
  );
  // A flash record is two numbers. Still vapour and matter that boils at once leave none.
  expect(flashSink.length).toBe(2 * motion);
});

test("hot surfaces cool towards their surroundings, and a chunk near them is left in peace", () => {
  const { state } = bakeBlocks(H, [{ material: "steel_mild", box: [0, 0, 0.01, 0.01] }]);
  const stats = newHeatStats();
  const params = { ...PARAMS, coolingGain: 1 };
  state.temp.fill(1500);
  state.chunkThermal.fill(1);
  const heat = () => state.temp.reduce((sum, t, i) => sum + t / state.invHeatCap[i], 0);
  const before = heat();
  phaseStep(state, 0.1, params, stats);
  // A particle with all six bonds has no free surface, so it must keep its 1500 K exactly.
  for (let i = 0; i < state.n; i++) expect(state.temp[i] < 1500).toBe(state.bondCount[i] < 6);
  expect(stats.cooled / (before - heat())).toBeCloseTo(1, 3);
  // One single step, so the loss is taken at 1500 K throughout and can be compared with the plain
  // formula. Below, 0.04 is the outline of the block and H its depth.
  const flux = 40 * (1500 - AMBIENT) + 0.8 * 5.67e-8 * (1500 ** 4 - AMBIENT ** 4);
  // A flat edge of the lattice lacks two bonds at each particle: it counts for two thirds of its length.
  expect(stats.cooled / (flux * 0.04 * H * 0.1)).toBeCloseTo(2 / 3, 1);

  // Brackets the 0.5 K limit from both sides. The warmer case comes first because the other one
  // clears the flags, which are not set again in between.
  for (const [above, thermal] of [
    [0.51, 1],
    [0.49, 0],
  ]) {
    state.temp.fill(AMBIENT + above);
    phaseStep(state, 0, params, stats);
    expect(Math.max(...state.chunkThermal)).toBe(thermal);
  }
  state.temp.fill(1e6);
  // Without a boiling point and a store nothing can carry the heat away as vapour, so the
  // temperature is clamped to TEMP_CAP.
  state.matTb.fill(0);
  state.matLatentK.fill(0);
  state.chunkThermal.fill(1);
  phaseStep(state, 0, params, stats);
  expect(Math.max(...state.temp)).toBe(TEMP_CAP);
});
