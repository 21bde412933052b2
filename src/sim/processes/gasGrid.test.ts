/*
 * Runs the gas grid on small baked scenes and checks energy balance, confinement, drift, heating
 * and size limits. gasIn bakes blocks, sizes a grid to their bounds and lets it note their
 * materials before gas is deposited. Each step call then changes both the grid and the particle
 * state passed to it, so the checks read from either side.
 */
import { expect, test } from "vitest";
import { materialIndex } from "../state/materials";
import type { SimState } from "../state/SimState";
import { GAS_DEFAULTS, GasGrid } from "./gasGrid";
import { bakeBlocks, type TestBlock } from "./testScene";

const H = 0.001;
const DT = 2e-6;
/**
 * With a step of 2e-6 s this is 6e7 m/s², so gas may add at most 120 m/s to a particle in one
 * step.
 */
const MAX_KICK = (0.2 * 600) / DT;
/** The inside of a box 30 mm wide with walls 9 mm thick. */
const WALLS: readonly (readonly [number, number, number, number])[] = [
  [-0.024, -0.024, 0.024, -0.015],
  [-0.024, 0.015, 0.024, 0.024],
  [-0.024, -0.015, -0.015, 0.015],
  [0.015, -0.015, 0.024, 0.015],
];

function gasIn(blocks: readonly TestBlock[]): { state: SimState; grid: GasGrid } {
  const { state, info } = bakeBlocks(H, blocks);
  const grid = new GasGrid();
  grid.resize(info.bounds, info.h);
  grid.noteMaterials(state);
  return { state, grid };
}

test("a blast bursts a box open, every joule stays in the books, and a repeated run is the same", () => {
  const blocks = WALLS.map((box) => ({ material: "steel_mild", box }));
  const { grid } = gasIn(blocks);
  const run = () => {
    const { state } = bakeBlocks(H, blocks);
    // Both runs share this grid while the state is baked afresh, so anything that reset left
    // behind would show up as a difference between them.
    grid.reset();
    const joules = 5e9 * grid.cellVolume;
    for (let k = -3; k <= 3; k++) for (let l = -3; l <= 3; l++) grid.deposit(k * grid.cell, l * grid.cell, joules);
    let least = 0;
    for (let step = 0; step < 100; step++) {
      grid.step(state, DT, GAS_DEFAULTS, MAX_KICK, true, step % 5);
      least = Math.min(least, ...grid.energy);
    }
    expect(grid.everStrong).toBe(true);
    expect(least).toBeGreaterThan(-1e-6 * joules);
    // The 100 steps last 200 µs, a hundredth of the decay time, so about 1 % of the gas cools
    // away. That is far above the tolerance of 5e-5, so cooled energy has to be in these sums too.
    expect((grid.total + grid.vented + grid.transferred) / (49 * joules)).toBeCloseTo(1, 4);
    expect(grid.pushWork).toBeGreaterThan(0.01 * grid.transferred);
    for (const [wall, [x0, y0, x1, y1]] of WALLS.entries()) {
      let outward = 0;
      for (let i = 0; i < state.n; i++) {
        // The sums of the corners point from the origin to the wall's centre. For the lowest wall
        // they are (0, -0.039), so downward speed counts as positive.
        if (state.bodyId[i] === wall) outward += state.velX[i] * (x0 + x1) + state.velY[i] * (y0 + y1);
      }
      expect(outward).toBeGreaterThan(0);
    }
    // A copy is needed because the next run works on the same grid and could overwrite the array
    // before the comparison.
    return grid.energy.slice();
  };
  expect(run()).toEqual(run());
});

test("gas that is shut in on all sides only cools", () => {
  const { state, grid } = gasIn([{ material: "steel_mild", box: [-0.02, -0.02, 0.02, 0.02], anchored: true }]);
  grid.deposit(0, 0, 100);
  for (let step = 0; step < 500; step++) grid.step(state, DT, GAS_DEFAULTS, MAX_KICK);
  // Each step divides the energy by 1 + 2e-6 / 0.02 = 1.0001, which leaves about 95.123 J of 100
  // after 500 steps.
  expect(grid.total).toBeCloseTo(100 * (1 + DT / GAS_DEFAULTS.decayTime) ** -500, 3);
  expect(grid.energy.filter((joules) => joules > 0)).toHaveLength(1);
});

test.each([
  ["water", false],
  ["gasoline", true],
])("gas and %s: it gets in: %s", (material, open) => {
  const { state, grid } = gasIn([{ material, box: [0, -0.02, 0.02, 0.02] }]);
  grid.deposit(-0.001, 0, 1);
  grid.deposit(-0.01, 0, 1);
  // Weak gas covers 1200 m/s × 2 µs = 2.4 mm a step, so five steps are enough to reach the cell 5
  // mm inside.
  for (let step = 0; step < 5; step++) grid.step(state, DT, GAS_DEFAULTS, MAX_KICK);
  expect(grid.energy[grid.indexAt(0.005, 0)] > 0).toBe(open);
});

test("gas flies on with its charge, and for a moment with the spray of the particle", () => {
  const { state, grid } = gasIn([{ material: "tnt", box: [0, 0, 0.01, 0.01], velocity: [100, 0] }]);
  const { x0, y0 } = grid;
  grid.depositDetonation(state, 0, 1, 100, 400);
  grid.step(state, 1e-5, GAS_DEFAULTS, 0);
  expect(grid.x0 - x0).toBeCloseTo(100e-5, 9);
  // The sideways speed has already faded by exp(-0.2) when the grid first moves, so it drifts 3.27
  // mm instead of 4 mm.
  expect(grid.y0 - y0).toBeCloseTo(400e-5 * Math.exp(-0.2), 9);
  for (let step = 0; step < 50; step++) grid.step(state, 1e-5, GAS_DEFAULTS, 0);
  expect(grid.x0 - x0).toBeCloseTo(51 * 100e-5, 9);
  // The fading drifts form a geometric series with the ratio exp(-0.2). Its limit is 18.1 mm, and
  // after 51 steps less than 1 µm of it is missing.
  expect(grid.y0 - y0).toBeCloseTo(400e-5 / (Math.exp(0.2) - 1), 5);
});

test("hot gas brings metal to its boiling point and not above", () => {
  const { state, grid } = gasIn([{ material: "copper", box: [0, 0, 0.01, 0.01] }]);
  const boiling = state.matTb[materialIndex("copper")];
  for (let step = 0; step < 30; step++) {
    for (let i = 0; i < state.n; i++) grid.deposit(state.posX[i], state.posY[i], 10);
    grid.step(state, DT, GAS_DEFAULTS, 0);
  }
  expect(Math.max(...state.temp)).toBeCloseTo(boiling, 1);
});

test("a scene that is too large leaves the loaded one whole", () => {
  const grid = new GasGrid();
  grid.resize([0, 0, 0.03, 0.03], H);
  grid.deposit(0.01, 0.01, 5);
  // Cells are 3 mm wide and eight are added to each side length, so this length needs 16377 + 8 =
  // 16385 cells. The small scene above gets 10 + 8 = 18.
  const side = (16385 - 8) * 3e-3 - 1e-4;
  expect(() => grid.resize([0, 0, side, side], H)).toThrow("scene too large: 16385×16385 gas cells");
  expect([grid.nx, grid.total, grid.energy[grid.indexAt(0.01, 0.01)]]).toEqual([18, 5, 5]);
  expect(grid.deposit(1, 0.01, 5)).toBe(false);
  expect(grid.deposit(0.01, 0.01, 0)).toBe(false);
});
