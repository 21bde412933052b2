/*
 * Runs the gas grid on small baked scenes and checks where its energy goes and what that energy
 * does to the particles. Most scenes come from gasIn, which returns a state and a grid sized to
 * it; a test then deposits joules, steps the grid and reads cells, totals or particle speeds.
 * Pressures are set as joules over the cell volume, and places are compared through the
 * energy-weighted centre. Particle positions and speeds change only as far as the grid itself
 * changes them, since nothing else steps the state. Many tests pass a largest kick of 0, so that
 * the gas moves while the matter isn't pushed.
 */
import { expect, test } from "vitest";
import { bakeScene } from "../../state/bake/bakeScene";
import { materialIndex } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { PinRelease } from "../penetration/pinRelease";
import { bakeBlocks, blockScene, type TestBlock } from "../testScene";
import { GAS_KIND } from "../types";
import { GasGrid } from "./gasGrid";
import { GAS_DEFAULTS } from "./gasParams";

const H = 0.001;
const DT = 2e-6;
/**
 * An acceleration, m/s²: 120 m/s gained within one step of DT, which makes 6e7. A test with
 * another time step has to choose its own limit if it wants the same gain in speed.
 */
const MAX_KICK = (0.2 * 600) / DT;
/** Gas that stays in its cells. */
const STILL = { ...GAS_DEFAULTS, spreadSpeed: 0 };
/** The four walls of a box that is 30 mm wide inside. */
function wallsOf(thickness: number): (readonly [number, number, number, number])[] {
  // Half the inner width. The lower and upper walls span the full outer width and the side walls
  // fit between them, so no two blocks overlap in a corner. With a thickness of 0.009 the outer
  // faces lie at ±24 mm.
  const inner = 0.015;
  const outer = inner + thickness;
  return [
    [-outer, -outer, outer, -inner],
    [-outer, inner, outer, outer],
    [-outer, -inner, -inner, inner],
    [inner, -inner, outer, inner],
  ];
}
/**
 * At 3 mm to a cell, these walls are three cells thick.
 */
const WALLS = wallsOf(0.009);

/**
 * Bodies are numbered in the order of the blocks, which the tests rely on when they pick particles
 * by bodyId. The grid is sized from the baked bounds, so a lone small block gives a small grid;
 * add FAR where gas has to travel.
 */
function gasIn(blocks: readonly TestBlock[]): { state: SimState; grid: GasGrid } {
  const { state, info } = bakeBlocks(H, blocks);
  const grid = new GasGrid();
  grid.resize(info.bounds, info.h, state.gasEnergy);
  grid.noteMaterials(state);
  return { state, grid };
}

/** Gives the scene room on all sides. */
const FAR: readonly TestBlock[] = [-0.2, 0.2].map((at) => ({
  material: "granite",
  box: [at, at, at + 0.003, at + 0.003],
}));

/** The middle of the gas, m. */
function centreOf({ energy, total, nx, x0, y0, cell }: GasGrid): [x: number, y: number] {
  // Sums column and row numbers weighted by each cell's share of the energy. The half cell added
  // at the end turns a cell number into the cell's middle, and x0 and y0 bring in the part of the
  // gas's motion that is less than a cell. An empty grid would give NaN, as the total divides.
  let x = 0;
  let y = 0;
  for (const [i, joules] of energy.entries()) {
    x += (joules / total) * (i % nx);
    y += (joules / total) * Math.floor(i / nx);
  }
  return [x0 + (x + 0.5) * cell, y0 + (y + 0.5) * cell];
}

/** The share of the gas outside a square room in the middle of the scene, half as wide as told, m. */
function shareOutside({ energy, total, nx, x0, y0, cell }: GasGrid, half: number): number {
  // The larger of the two distances makes the room square. The extra half cell counts a cell that
  // straddles the edge as inside: for a half width of 24 mm and cells of 3 mm, only middles beyond
  // 25.5 mm are outside.
  const outside = energy.filter((_, i) => {
    const x = x0 + ((i % nx) + 0.5) * cell;
    const y = y0 + (Math.floor(i / nx) + 0.5) * cell;
    return Math.max(Math.abs(x), Math.abs(y)) > half + cell / 2;
  });
  return outside.reduce((sum, joules) => sum + joules, 0) / total;
}

test("a blast bursts a box open, every joule stays in the books, and a repeated run is the same", () => {
  const blocks = WALLS.map((box) => ({ material: "steel_mild", box }));
  const { state, grid } = gasIn(blocks);
  // A copy of the whole state, because the blast changes the particles. Without putting it back,
  // the second run would start from burst walls and could not be compared with the first.
  const start = new Uint8Array(state.buffer).slice();
  const run = () => {
    new Uint8Array(state.buffer).set(start);
    grid.reset();
    const joules = 5e9 * grid.cellVolume;
    // Seven by seven cells, hence the 49 in the balance below. They reach 9 mm from the middle and
    // so start clear of the walls at 15 mm.
    for (let k = -3; k <= 3; k++) for (let l = -3; l <= 3; l++) grid.deposit(k * grid.cell, l * grid.cell, joules);
    let least = 0;
    for (let step = 0; step < 100; step++) {
      grid.step(state, DT, GAS_DEFAULTS, MAX_KICK, true, step % 5);
      least = Math.min(least, ...grid.energy);
      expect(grid.liveIn(-1, -1, 1, 1)).toBe(grid.peakPressure() >= GAS_DEFAULTS.strongPressure);
    }
    expect(grid.everStrong).toBe(true);
    // Passing energy on in single precision may leave a cell a hair below zero; a millionth of one
    // deposit is allowed for that.
    expect(least).toBeGreaterThan(-1e-6 * joules);
    expect((grid.total + grid.vented + grid.transferred) / (49 * joules)).toBeCloseTo(1, 4);
    expect(grid.pushWork).toBeGreaterThan(0.01 * grid.transferred);
    for (const [wall, [x0, y0, x1, y1]] of WALLS.entries()) {
      // The sums of a wall's opposite edges point from the middle of the box to the wall. For the
      // lower wall they are 0 and −0.039, so a downward speed counts as positive.
      let outward = 0;
      for (let i = 0; i < state.n; i++) {
        if (state.bodyId[i] === wall) outward += state.velX[i] * (x0 + x1) + state.velY[i] * (y0 + y1);
      }
      expect(outward).toBeGreaterThan(0);
    }
    return grid.energy.slice();
  };
  expect(run()).toEqual(run());
});

// The steel fills the cells around both deposits, far above the two particles that close a cell.
// What is left to change the total is the decay, taken as a division by 1 + DT / decayTime in each
// of the 500 steps.
test.each([1, 100])("gas that is shut in on all sides only cools: %s J", (joules) => {
  const { state, grid } = gasIn([{ material: "steel_mild", box: [-0.02, -0.02, 0.02, 0.02], anchored: true }]);
  // Apart, so that each tries to get away from the other.
  grid.deposit(-0.006, -0.003, joules / 2);
  grid.deposit(0.006, 0.003, joules / 2);
  for (let step = 0; step < 500; step++) grid.step(state, DT, GAS_DEFAULTS, MAX_KICK);
  expect(grid.total / joules).toBeCloseTo((1 + DT / GAS_DEFAULTS.decayTime) ** -500, 5);
  expect(grid.energy.filter((energy) => energy > 0)).toHaveLength(2);
});

test("gas in the open leaks out under its pressure, and faster once there has been a blast, until the run restarts", () => {
  const { state, grid } = gasIn([{ material: "steel_mild", box: [0.01, 0.01, 0.012, 0.012] }]);
  // Share of a fresh deposit that is left after one step. It ends with clear, not reset: clear
  // empties the cells but keeps the memory of a blast, which the later calls depend on.
  const leak = (pressure: number, strongAllowed = true) => {
    const joules = pressure * grid.cellVolume;
    grid.deposit(0, 0, joules);
    grid.step(state, DT, STILL, 0, strongAllowed);
    const left = grid.total / joules;
    grid.clear();
    return left;
  };
  const { ventPressure, ventTime, strongPressure } = GAS_DEFAULTS;
  const pressed = 2 * ventPressure;
  const full = 1 / (1 + DT / ventTime);
  expect(leak(pressed)).toBeCloseTo(full, 6);
  expect(leak(ventPressure / 10)).toBeGreaterThan(full);
  // Strong pressure that may not act as a blast leaks like any other gas and leaves no memory of
  // one. The next call does allow the blast, so these two must stay in this order.
  expect(leak(2 * strongPressure, false)).toBeCloseTo(full, 6);
  leak(2 * strongPressure);
  expect(leak(pressed)).toBeLessThan(full - 0.005);
  grid.reset();
  expect(leak(pressed)).toBeCloseTo(full, 6);
});

test.each([
  ["water", false],
  ["gasoline", true],
])("gas and %s: it gets in: %s", (material, open) => {
  // The first deposit lies 1 mm from the surface and the second farther out. The cell read at 5 mm
  // is wholly within the block, since cells are 3 mm wide, so gas there must have entered the
  // material.
  const { state, grid } = gasIn([{ material, box: [0, -0.02, 0.02, 0.02] }]);
  grid.deposit(-0.001, 0, 1);
  grid.deposit(-0.01, 0, 1);
  for (let step = 0; step < 5; step++) grid.step(state, DT, GAS_DEFAULTS, MAX_KICK);
  expect(grid.energy[grid.indexAt(0.005, 0)] > 0).toBe(open);
});

test("gas pushes a wall with its pressure, by each particle's share, and no harder than it may", () => {
  // So short that the gas hardly spreads or leaks, which leaves the push of the pressure as it was
  // deposited.
  const dt = 1e-9;
  const push = (share: number, maxKick: number) => {
    const { state, grid } = gasIn([{ material: "steel_mild", box: [0, 0, 0.012, 0.03] }]);
    state.gasPush.fill(share);
    for (let y = 0.0005; y < 0.032; y += grid.cell) {
      for (let x = -0.0025; x > -0.01; x -= grid.cell) grid.deposit(x, y, 1e8 * grid.cellVolume);
    }
    grid.step(state, dt, GAS_DEFAULTS, maxKick);
    const momentum = state.mass.reduce((sum, mass, i) => sum + mass * state.velX[i], 0);
    // Momentum over time is the force, and 0.03 × H is the area of the wall's face, so the result
    // is in Pa and can be set against the 1e8 deposited.
    return { pressure: momentum / dt / (0.03 * H), acceleration: Math.max(...state.velX) / dt };
  };
  const free = push(1, 1e12);
  // The edge of the gas is blurred over two cells, and only one of them holds matter.
  expect(free.pressure / 1e8).toBeGreaterThan(0.35);
  expect(free.pressure / 1e8).toBeLessThan(0.5);
  expect(push(0.25, 1e12).pressure / free.pressure).toBeCloseTo(0.25, 4);
  expect(push(1, 1000).acceleration).toBeCloseTo(1000, 2);
});

test("gas between two equal plates pushes both alike", () => {
  const plates = [-0.022, 0.017].map((x) => ({ material: "steel_mild", box: [x, -0.03, x + 0.005, 0.03] as const }));
  const { state, grid } = gasIn([...plates, ...FAR]);
  const [left, right] = [0, 1].map((body) => [...Array(state.n).keys()].filter((i) => state.bodyId[i] === body));
  // Makes the right plate the left one turned by half a circle about the origin. Two plates baked
  // apart may have lattices that lie differently against their faces, and that alone would make
  // the pushes unequal.
  for (const [k, i] of left.toReversed().entries()) {
    state.posX[right[k]] = -state.posX[i];
    state.posY[right[k]] = -state.posY[i];
  }
  // The middle is the corner of four cells.
  grid.x0 = grid.cell * Math.round(grid.x0 / grid.cell);
  grid.y0 = grid.cell * Math.round(grid.y0 / grid.cell);
  const middle = [-0.0045, -0.0015, 0.0015, 0.0045];
  for (const x of middle) for (const y of middle) grid.deposit(x, y, 1e8 * grid.cellVolume);
  for (let step = 0; step < 100; step++) grid.step(state, DT, GAS_DEFAULTS, MAX_KICK);
  const push = (plate: readonly number[]) => plate.reduce((sum, i) => sum + state.mass[i] * state.velX[i], 0);
  expect(push(right)).toBeGreaterThan(0);
  // A particle may lie right between two cells.
  expect(-push(left) / push(right)).toBeCloseTo(1, 2);
});

test("gas that comes up in a long step pushes no longer than it takes to leak out", () => {
  const speedAfter = (dt: number) => {
    const { state, grid } = gasIn([{ material: "steel_mild", box: [0, 0, 0.012, 0.012] }]);
    grid.deposit(-0.001, 0.006, 1e7 * grid.cellVolume);
    grid.step(state, dt, GAS_DEFAULTS, 1e12);
    return Math.max(...state.velX);
  };
  expect(speedAfter(1e-4)).toBeGreaterThan(0);
  // A step a hundred times as long gives only four times the speed. If the short step counts in
  // full, the long one pushes for just 4e-4 s.
  expect(speedAfter(0.01) / speedAfter(1e-4)).toBeCloseTo(4, 3);
});

test("a blast tears matter off its pins where they let go", () => {
  const moved = ["bedrock", "glass"].map((material) => {
    const { state, grid } = gasIn([{ material, box: [0, 0, 0.012, 0.012], anchored: true }]);
    // Has to be set before the first step; bedrock and glass differ only in whether their pins
    // give way.
    state.pinRelease = PinRelease.build(state, [true]);
    for (let step = 0; step < 5; step++) {
      grid.deposit(-0.001, 0.006, 1e9 * grid.cellVolume);
      grid.step(state, DT, GAS_DEFAULTS, MAX_KICK);
    }
    return state.velX.some((speed) => speed > 0);
  });
  expect(moved).toEqual([false, true]);
});

test("a blast waits behind matter at rest and keeps up with matter that flies", () => {
  const leftBehind = [0, 2000].map((speed) => {
    const { state, grid } = gasIn([{ material: "steel_mild", box: [0.005, 0, 0.006, 0.003], velocity: [speed, 0] }]);
    const joules = 1e9 * grid.cellVolume;
    grid.deposit(0, 0, joules);
    // With no kick allowed the blast can't speed the plate up itself, so the two runs differ only
    // in the speed given to the plate. It lies one or two cells from the deposit, within the reach
    // in which matter draws a blast along.
    grid.step(state, DT, GAS_DEFAULTS, 0);
    return grid.energy[grid.indexAt(0, 0)] / joules;
  });
  expect(leftBehind[0]).toBeGreaterThan(0.7);
  expect(leftBehind[1]).toBeLessThan(0.5);
});

test.each([
  ["steel", "steel_mild", "for a moment", 5e-5],
  ["a chain reaction", "u235", "for good", 1e-3],
])("vapour in a scene of %s carries its gas along %s", (_scene, material, _time, seconds) => {
  const { state, grid } = gasIn([{ material, box: [0, 0, 0.01, 0.01] }, ...FAR]);
  // The deposit moves at 100 m/s along x. The run lasts 1 ms, so a gas that keeps its speed goes
  // 100 mm, while one that is slowed as by steel goes 5 mm in all.
  grid.deposit(-0.05, -0.05, 1, 100, 0, GAS_KIND.VAPOUR);
  const [x] = centreOf(grid);
  for (let step = 0; step < 1000; step++) grid.step(state, 1e-6, STILL, 0);
  expect((centreOf(grid)[0] - x) / (100 * seconds)).toBeCloseTo(1, 1);
});

test("gas flies on with its charge, and for a moment with the spray of the particle", () => {
  const { state, grid } = gasIn([{ material: "tnt", box: [0, 0, 0.01, 0.01], velocity: [100, 0] }, ...FAR]);
  // The charge flies at 100 m/s along x, and the particle adds 400 m/s along y. The first part
  // stays with the gas, the second fades.
  grid.depositDetonation(state, 0, 1, 100, 400);
  const start = centreOf(grid);
  const way = () => centreOf(grid).map((place, axis) => place - start[axis]);
  grid.step(state, 1e-5, STILL, 0);
  expect(way()[0]).toBeCloseTo(100e-5, 9);
  expect(way()[1]).toBeCloseTo(400e-5 * Math.exp(-0.2), 9);
  for (let step = 0; step < 50; step++) grid.step(state, 1e-5, STILL, 0);
  expect(way()[0]).toBeCloseTo(51 * 100e-5, 9);
  // The spray loses a factor of exp(−0.2) in each step of 10 µs, and the way is the sum of that
  // series: 4 mm × 4.52, about 18 mm. After 51 steps the missing tail is too small to show.
  expect(way()[1]).toBeCloseTo(400e-5 / (Math.exp(0.2) - 1), 5);
});

test.each<[where: string, vx: number, vy: number, least: number, most: number, ...blocks: TestBlock[]]>([
  ["in the open", 500, 0, 0.045, 0.055],
  ["past armour", 500, 0, 0.045, 0.055, { material: "steel_rha", box: [-0.03, -0.04, 0.05, -0.006], anchored: true }],
  ["against armour", 500, 0, -0.005, 0.003, { material: "steel_rha", box: [0.01, -0.03, 0.03, 0.04], anchored: true }],
  ["onto the ground", 0, -500, -0.005, 0.003, { material: "granite", box: [-0.03, -0.02, 0.04, 0], anchored: true }],
])("the gas of a shell flies on with it until something stops it: %s", (_where, vx, vy, least, most, ...others) => {
  const shell: TestBlock = { material: "tnt", box: [0, 0, 0.01, 0.01], velocity: [vx, vy] };
  const { state, grid } = gasIn([shell, ...others, ...FAR]);
  for (let i = 0; i < state.n; i++) {
    if (state.bodyId[i] === 0) grid.depositDetonation(state, i, 1, vx, vy);
  }
  const start = centreOf(grid);
  for (let step = 0; step < 50; step++) grid.step(state, DT, GAS_DEFAULTS, 0);
  const [x, y] = centreOf(grid);
  // The way along the line of flight, where 500 is the length of the velocity. Free gas covers 500
  // m/s × 100 µs = 50 mm, the middle of the range for the open cases.
  const way = ((x - start[0]) * vx + (y - start[1]) * vy) / 500;
  expect(way).toBeGreaterThan(least);
  expect(way).toBeLessThan(most);
});

test.each([
  [0.009, 500, 0],
  [0.009, 500, -200],
  [0.009, -300, 300],
  [0.002, 500, 0],
])("the gas of a shell stays in the room that it bursts in: walls of %s m, %s and %s m/s", (thickness, vx, vy) => {
  const walls = wallsOf(thickness).map((box) => ({ material: "steel_rha", box, anchored: true }));
  const { state, grid } = gasIn([{ material: "tnt", box: [0, 0, 0.01, 0.01], velocity: [vx, vy] }, ...walls, ...FAR]);
  for (let i = 0; i < state.n; i++) if (state.bodyId[i] === 0) grid.depositDetonation(state, i, 1, vx, vy);
  // Unhindered, gas at 500 m/s would go 50 mm in this time, well past walls whose outer faces lie
  // at 24 or 17 mm.
  for (let step = 0; step < 50; step++) grid.step(state, DT, GAS_DEFAULTS, 0);
  expect(shareOutside(grid, 0.015 + thickness)).toBeLessThan(0.02);
});

test.each([0, 0.1, 0.4])(
  "a wall of a single layer holds gas back, however its lattice lies: %s rad",
  (latticeAngle) => {
    const walls = wallsOf(H).map((box) => ({ material: "steel_rha", box, anchored: true }));
    const scene = blockScene(H, [...walls, ...FAR]);
    // Turns the lattice but not the blocks, so a layer of particles crosses the cells at a slant.
    // This is the case for which OCCUPIED is as low as 2.
    const bodies = scene.bodies.map((body) => ({ ...body, latticeAngle }));
    const { state, info } = bakeScene({ ...scene, bodies });
    const grid = new GasGrid();
    grid.resize(info.bounds, info.h, state.gasEnergy);
    grid.deposit(0, 0, 10);
    for (let step = 0; step < 100; step++) grid.step(state, DT, GAS_DEFAULTS, 0);
    expect(shareOutside(grid, 0.015 + H)).toBe(0);
  },
);

test("a shot that flies through a charge leaves the gas where it is", () => {
  const { state, grid } = gasIn([
    { material: "tnt", box: [0, 0, 0.01, 0.01] },
    { material: "steel_mild", box: [-0.01, 0, 0, 0.01], velocity: [1500, 0] },
  ]);
  for (let i = 0; i < state.n; i++) if (state.bodyId[i] === 0) grid.depositDetonation(state, i, 1, 0, 0);
  const [x] = centreOf(grid);
  for (let step = 0; step < 50; step++) grid.step(state, DT, GAS_DEFAULTS, 0);
  // Within 5 mm, while the shot covers 150 mm: the gas takes its speed from the charge, not from
  // whatever matter passes through.
  expect(centreOf(grid)[0]).toBeCloseTo(x, 2);
});

test("once a shell's gas has flown out of the scene, what burns where it burst still gives gas", () => {
  const { state, grid } = gasIn([{ material: "tnt", box: [0, 0, 0.01, 0.01], velocity: [500, 0] }]);
  grid.depositDetonation(state, 0, 100, 500, 0);
  for (let step = 0; step < 80; step++) {
    grid.step(state, DT, GAS_DEFAULTS, 0);
    // The grid moves along with the gas, yet the place of the burst must still lie in it. These
    // deposits add up to 8e-5 J, too little to upset the balance against 100 J below.
    expect(grid.deposit(0, 0, 1e-6)).toBe(true);
  }
  expect(grid.total).toBeLessThan(5);
  expect((grid.total + grid.vented + grid.transferred) / 100).toBeCloseTo(1, 4);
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

test.each([false, true])(
  "the pressure of a long fire falls from its middle outward, with a blast before it: %s",
  (blast) => {
    const { state, grid } = gasIn(FAR);
    const flames = Array.from({ length: 21 }, (_, k) => (k - 10) * grid.cell);
    const burn = () => {
      grid.reset();
      if (blast) grid.deposit(0, 0, 1e9 * grid.cellVolume);
      for (let step = 0; step < 300; step++) {
        // Adds 1 Pa per step to 21 × 21 cells. The profile read later runs 14 cells out from the
        // middle, so it covers both the fire and the gas beyond its edge at 10 cells.
        for (const x of flames) for (const y of flames) grid.deposit(x, y, grid.cellVolume);
        grid.step(state, 1e-4, GAS_DEFAULTS, 0, true, step % 5);
      }
      return grid.energy.slice();
    };
    const first = burn();
    // What the first run has left in the cells changes nothing.
    expect(burn()).toEqual(first);
    const pressures = Array.from({ length: 15 }, (_, k) => grid.energy[grid.indexAt(k * grid.cell, 0)]);
    // The list must equal itself sorted from high to low; equal neighbours pass, but a single dip
    // or ring of higher pressure fails.
    expect(pressures).toEqual(pressures.toSorted((a, b) => b - a));
  },
);

test("the gas of a small fire is round", () => {
  const { state, grid } = gasIn(FAR);
  grid.deposit(0, 0, 1);
  for (let step = 0; step < 10; step++) grid.step(state, 1e-4, GAS_DEFAULTS, 0);
  // Five cells away from the fire, straight and aslant.
  const straight = grid.energy[grid.indexAt(5 * grid.cell, 0)];
  const aslant = grid.energy[grid.indexAt(3 * grid.cell, -4 * grid.cell)];
  // Needed before the ratio: without gas in both cells it would say nothing about roundness.
  expect(straight).toBeGreaterThan(0);
  expect(aslant / straight).toBeCloseTo(1, 1);
});

test("a scene that is too large leaves the loaded one whole", () => {
  const grid = new GasGrid();
  grid.resize([0, 0, 0.03, 0.03], H);
  grid.deposit(0.01, 0.01, 5);
  // Asks for 16129 cells of 3 mm, to which the grid adds 256. Taking off 0.1 mm keeps rounding
  // from adding one more cell, which would change the numbers in the message.
  const side = (16385 - 256) * 3e-3 - 1e-4;
  expect(() => grid.resize([0, 0, side, side], H)).toThrow("scene too large: 16385×16385 gas cells");
  // The refusal must come before anything is replaced: size, total and the deposited cell are
  // still those of the first resize.
  expect([grid.nx, grid.total, grid.energy[grid.indexAt(0.01, 0.01)]]).toEqual([30, 5, 5]);
  expect(grid.deposit(1, 0.01, 5)).toBe(false);
  expect(grid.deposit(0.01, 0.01, 0)).toBe(false);
});
