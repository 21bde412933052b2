/*
 * Deposits energy in gas grids and checks the byte pictures drawn from them. The live gas is drawn
 * straight from the grid, while a GasCloud also keeps cells of its own between calls, so the order
 * of deposits, clears and frames matters in its tests. The second argument of its `frame` asks for
 * the cloud instead of the live gas, and the third lets the cloud drift.
 */
import { expect, test } from "vitest";
import { GasGrid } from "../../processes/gas/gasGrid";
import { GAS_DEFAULTS } from "../../processes/gas/gasParams";
import { bakeBlocks } from "../../processes/testScene";
import type { GasFrame } from "../protocol";
import { GasCloud, liveGasFrame } from "./gasFrames";

function makeGrid(): GasGrid {
  const grid = new GasGrid();
  grid.resize([0, 0, 0.06, 0.06], 0.001);
  return grid;
}

/** Energy at which a cell is drawn at full strength, J. */
const fullEnergy = ({ cellVolume }: GasGrid) => 2e7 * cellVolume;

function centreOf(grid: GasGrid, column: number, row: number): [number, number] {
  return [grid.x0 + (column + 0.5) * grid.cell, grid.y0 + (row + 0.5) * grid.cell];
}

/** Bytes of the window, the highest row first as it is seen. */
function picture({ data, sw, sh }: GasFrame): number[][] {
  return Array.from({ length: sh }, (_, row) => [...data.subarray((sh - 1 - row) * sw, (sh - row) * sw)]);
}

test("gas is drawn within a frame of empty cells, also at the edge of the grid", () => {
  const grid = makeGrid();
  expect(liveGasFrame(grid)).toBeNull();
  const full = fullEnergy(grid);
  grid.deposit(...centreOf(grid, 0, 5), full);
  // A quarter of the full energy is drawn at √0.25 = 0.5 of full strength, and 127.5 rounds up to
  // 128.
  grid.deposit(...centreOf(grid, 1, 6), full / 4);
  const frame = liveGasFrame(grid);
  if (!frame) throw new Error("There is gas");
  expect(picture(frame)).toEqual([
    [0, 0, 0],
    [0, 128, 0],
    [255, 0, 0],
    [0, 0, 0],
  ]);
  const { sx, sy, nx, ny, x0, y0, cell, max, strength } = frame;
  // The window reaches one cell beyond the gas but can't pass column 0, which leaves columns 0 to
  // 2 and rows 4 to 7.
  expect({ sx, sy, nx, ny, x0, y0, cell, max }).toEqual({
    sx: 0,
    sy: 4,
    nx,
    ny,
    x0: grid.x0,
    y0: grid.y0,
    cell,
    max: expect.closeTo(full),
  });
  expect(strength).toBeCloseTo(1);
});

test("a new blast doesn't dim the fire of the last one", () => {
  const grid = makeGrid();
  grid.deposit(...centreOf(grid, 5, 5), fullEnergy(grid) / 4);
  // Brightness is measured against full strength, not against this peak, which would push the
  // weaker cell down to a byte of 4.
  grid.deposit(...centreOf(grid, 6, 5), 1000 * fullEnergy(grid));
  const frame = liveGasFrame(grid);
  expect(frame && picture(frame)[1]).toEqual([0, 128, 255, 0]);
});

test("the flash of an ultra-fast impact leaves a cloud that spreads, rises and fades away", () => {
  const grid = makeGrid();
  const cloud = new GasCloud();
  const energy = fullEnergy(grid);
  grid.deposit(...centreOf(grid, 10, 10), energy);
  // The cloud is still empty, so it takes in the gas without drifting, and its window has no
  // margin yet.
  const flash = cloud.frame(grid, true, true);
  expect(flash && picture(flash)).toEqual([[255]]);
  grid.clear();
  // The grid is empty now: this picture comes from the cloud's own cells, unchanged because no
  // time has passed.
  expect(cloud.frame(grid, true, false)).toEqual(flash);

  const drifted = cloud.frame(grid, true, true);
  if (!drifted) throw new Error("The cloud is still there");
  // What a cell holds, and gives to the cells beside, above and below it.
  const shade = (share: number) => Math.round(255 * (share / 0.44) ** 0.3);
  // Bytes are relative to the densest cell, so the 2 % lost in a drift cancels out: the cell above
  // shows 255 · (0.24 / 0.44)^0.3 ≈ 213.
  expect(picture(drifted)).toEqual([
    [0, shade(0.24), 0],
    [shade(0.12), 255, shade(0.12)],
    [0, shade(0.08), 0],
  ]);
  expect(drifted.max).toBeCloseTo(0.98 * 0.44 * energy, 4);

  let last = drifted;
  for (let frame = 0; frame < 1000; frame++) {
    const next = cloud.frame(grid, true, true);
    if (!next) break;
    last = next;
  }
  // A cloud ends once its densest cell holds 1e5 J/m³ or less, so the last picture must lie just
  // above that.
  expect(last.max).toBeLessThan(1.1e5 * grid.cellVolume);
  // The quotient is a row plus a fraction for the column: above 11, the brightest cell has left
  // row 10, where it began.
  expect(last.sy + last.data.indexOf(255) / last.sw).toBeGreaterThan(11);
  expect(cloud.frame(grid, true, true)).toBeNull();
});

test("the cloud of an impact flies on with its gas", () => {
  const { state, info } = bakeBlocks(0.001, [{ material: "granite", box: [0, 0, 0.1, 0.001] }]);
  const grid = new GasGrid();
  grid.resize(info.bounds, info.h, state.gasEnergy);
  const cloud = new GasCloud();
  const brightest = (frame: GasFrame | null) => {
    if (!frame) throw new Error("There is a cloud");
    const at = frame.data.indexOf(255);
    return frame.x0 + (frame.sx + (at % frame.sw)) * frame.cell;
  };
  grid.deposit(0.02, 0.008, fullEnergy(grid), 1000, 0);
  // Without `advance` the cloud doesn't drift, so its brightest cell can move only by following
  // the gas through the grid.
  const start = brightest(cloud.frame(grid, true, false));
  // The gas itself cools, so that the picture shows what the cloud remembers.
  const still = { ...GAS_DEFAULTS, spreadSpeed: 0 };
  // 1000 m/s over 50 steps of 1e-6 s make the 0.05 m expected below.
  for (let step = 0; step < 50; step++) grid.step(state, 1e-6, still, 0);
  expect(brightest(cloud.frame(grid, true, false)) - start).toBeCloseTo(0.05, 3);
});

test("other scenes show only the gas that is there", () => {
  const grid = makeGrid();
  const cloud = new GasCloud();
  grid.deposit(...centreOf(grid, 10, 10), 50);
  expect(cloud.frame(grid, false, true)).toEqual(liveGasFrame(grid));
  grid.clear();
  expect(cloud.frame(grid, false, true)).toBeNull();
});
