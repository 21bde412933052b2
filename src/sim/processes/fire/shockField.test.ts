/*
 * Checks the heat that shocks leave in matter against energy balances instead of stored results.
 * The first test integrates a pressure curve itself and compares; the others bake small scenes of
 * blocks, run one pass of a fresh field over them and read the temperatures back. The joules that
 * the field reports as spent must turn up as heat in the particles.
 */
import { expect, test } from "vitest";
import { materialIndex } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { GasGrid } from "../gas/gasGrid";
import { bakeBlocks, type TestBlock } from "../testScene";
import { ShockField } from "./shockField";
import { shockWasteHeat } from "./shockTables";

const H = 0.002;
const AMBIENT = 293.15;
/**
 * The order matters: the tests find the charge as body 0 and the steel as body 1.
 */
const BLOCKS: readonly TestBlock[] = [
  { material: "c4", box: [0, 0, 0.01, 0.03] },
  { material: "steel_mild", box: [0.01, 0, 0.05, 0.03] },
  { material: "water", box: [0.01, -0.03, 0.05, 0] },
];

/**
 * Heat in J above the ambient temperature, so it equals what a shock gave only if the scene starts
 * out at AMBIENT.
 */
function heatIn(state: SimState): number {
  return state.temp.reduce((sum, t, i) => sum + (t - AMBIENT) / state.invHeatCap[i], 0);
}

test("what a shock leaves is what it puts in less what the expansion along the same curve gives back", () => {
  const [density, soundSpeed, slope] = [8930, 3940, 1.49];
  const compression = 0.25;
  const pressureAt = (c: number) => (density * soundSpeed ** 2 * c) / (1 - slope * c) ** 2;
  let back = 0;
  // Midpoint sum of pressure over specific volume, which is (1 - c) / density: a step in
  // compression is that step over density in volume.
  for (let k = 0; k < 1000; k++) back += pressureAt(((k + 0.5) / 1000) * compression) * (compression / 1000 / density);
  const put = (pressureAt(compression) * compression) / (2 * density);
  const waste = shockWasteHeat(pressureAt(compression), density, soundSpeed, slope);
  expect(waste / (put - back)).toBeCloseTo(1, 4);
});

test("a detonation heats the metal around it, most beside it, all in the same measure when its energy is short", () => {
  const detonate = (joules: number) => {
    const { state } = bakeBlocks(H, BLOCKS);
    const charge = [...state.bodyId.keys()].filter((i) => state.bodyId[i] === 0);
    const pairs = charge.flatMap((i) => [i, joules / charge.length]);
    const used = new ShockField().applyDetonations(state, pairs, H, AMBIENT, 0.1);
    expect(used / heatIn(state)).toBeCloseTo(1, 4);
    return { state, used };
  };
  const rich = detonate(1e5);
  const poor = detonate(500);
  expect(rich.used).toBeLessThan(1e4);
  // A tenth of 500 J is 50 J, less than the steel could take, so all of it is spent.
  expect(poor.used).toBeCloseTo(50, 3);
  // The rich charge meets every need in full, so this ratio is the share that each particle gets
  // from the poor one.
  const share = poor.used / rich.used;
  const { posX, bodyId, temp, n } = rich.state;
  for (let i = 0; i < n; i++) {
    const rise = temp[i] - AMBIENT;
    if (bodyId[i] !== 1) expect(rise).toBeCloseTo(0, 3);
    else if (posX[i] < 0.015) expect(rise).toBeGreaterThan(20);
    else if (posX[i] > 0.045) expect(rise).toBeLessThan(10);
    expect(poor.state.temp[i] - AMBIENT).toBeCloseTo(share * rise, 2);
  }
});

test("each charge heats what is near it with its own energy, and a slow one heats nothing", () => {
  const { state } = bakeBlocks(H, [
    { material: "c4", box: [0, 0, 0.01, 0.03] },
    { material: "lead", box: [0.01, 0, 0.02, 0.03] },
    { material: "c4", box: [0.8, 0, 0.81, 0.03] },
    { material: "copper", box: [0.79, -0.01, 0.8, -0.002] },
    { material: "delay_pellet", box: [2, 0, 2.01, 0.03] },
    { material: "copper", box: [2.01, 0, 2.02, 0.03] },
  ]);
  // One particle stands for each charge. They lie in different 0.3 m squares, so no energy is
  // shared: the second has 10 J * 0.1 = 1 J to give.
  const pairs = [0, 2, 4].flatMap((body, k) => [state.bodyId.indexOf(body), [1e9, 10, 1e9][k]]);
  new ShockField().applyDetonations(state, pairs, H, AMBIENT, 0.1);
  const [near, poor, slow] = [1, 3, 5].map((body) => {
    return state.temp.reduce(
      (sum, t, i) => sum + (state.bodyId[i] === body ? (t - AMBIENT) / state.invHeatCap[i] : 0),
      0,
    );
  });
  // Lead gets hot, but doesn't melt.
  expect(Math.max(...state.temp) / state.matTm[materialIndex("lead")]).toBeCloseTo(0.95, 4);
  expect(near).toBeGreaterThan(10);
  expect([poor, slow]).toEqual([expect.closeTo(1, 3), expect.closeTo(0, 3)]);
});

test("vapour that hits metal fast heats it, and the gas gets the rest", () => {
  const { state, info } = bakeBlocks(H, BLOCKS);
  const gas = new GasGrid();
  gas.resize(info.bounds, H);
  const steel = state.bodyId.indexOf(1);
  // The second burst, at 10 m/s, is too weak to make a shock, but its 1e4 J still join the budget
  // of the square, hence 4e4 J in all.
  const used = new ShockField().applyVapor(state, [steel, 3e4, 3000, steel + 1, 1e4, 10], H, AMBIENT, gas);
  expect(used).toBeGreaterThan(0);
  expect(heatIn(state) / used).toBeCloseTo(1, 4);
  expect(gas.total + used).toBeCloseTo(4e4, 3);
});
