/*
 * Runs drawn circuits inside a whole `SimWorld` and checks what physical events do to them, and
 * they to their surroundings. `board` turns rows of characters into one body, `block` adds a
 * rectangle of a single material, and `load` puts them into a world without gravity. The tests
 * then substep, either a fixed number of times or through `runUntil`, and read the power or the
 * electric counters. Those readings always follow at least one substep.
 */
import { expect, test } from "vitest";
import type { SceneBody } from "../../scene/sceneTypes";
import { materialIndex } from "../state/materials/materials";
import { sheet } from "../state/testSheet";
import { SimWorld } from "./SimWorld";

const STRAIGHT = { latticeAngle: 0, jitter: 0 } as const;

/** A drawn circuit, one string for each millimetre from its highest row down. */
function board(rows: string[], anchored = true): SceneBody {
  const geom = { kind: "pixels", x: -1e-5, y: -1e-5, ...sheet(...rows) } as const;
  // Anchoring keeps the rails in place under a load. The shot and magnet tests pass false, as
  // their boards have to give way or take up momentum.
  const shape = { geom, fill: { type: "empty" }, welded: true, anchored } as const;
  return { ...STRAIGHT, id: "board", kind: "target", position: [0, 0], shapes: [shape] };
}

/**
 * The material doubles as the body's id, so one scene should hold at most one block of each
 * material. A velocity turns the block from a target into a projectile.
 */
function block(
  material: string,
  box: readonly [number, number, number, number],
  velocity?: [number, number],
): SceneBody {
  const [x, y, w, h] = box;
  const shape = { geom: { kind: "rect", x: 0, y: 0, w, h }, fill: { type: "material", material } } as const;
  const kind = velocity ? "projectile" : "target";
  return { ...STRAIGHT, id: material, kind, position: [x, y], velocity, shapes: [shape] };
}

function load(...bodies: SceneBody[]): SimWorld {
  const world = new SimWorld();
  world.load({ id: "circuit", name: "Circuit", h: 0.0005, gravity: 0, bodies });
  return world;
}

/** Runs until something is so, at most for a time in s; true when it came so. */
function runUntil(world: SimWorld, time: number, isSo: () => boolean): boolean {
  // The condition is asked only after a substep, so one that held beforehand isn't reported
  // without a step. The last substep may run past the end.
  const end = world.time.simTime + time;
  while (world.time.simTime < end) {
    world.substep();
    if (isSo()) return true;
  }
  return false;
}

test("a shot through the wire puts the lamp out", () => {
  const rows = ["BBBrrrrrrrrrrrrrrLLL", "BBB..............LLL"];
  const world = load(board(rows, false), block("steel_mild", [0, 0.006, 0.003, 0.006], [0, -400]));
  world.substep();
  expect(world.electric.power).toBeGreaterThan(0.1);
  expect(runUntil(world, 1e-4, () => world.electric.power === 0)).toBe(true);
});

test("steel that comes to lie across two rails closes the circuit, also while everything rests", () => {
  const rows = ["BBss......ssLL", "BB..........LL"];
  // The block starts 0.55 mm above the board and closes in at 0.3 m/s, so it lands after about 2
  // ms of the 50 allowed.
  const world = load(board(rows), block("steel_mild", [0, 0.00255, 0.009, 0.002], [0, -0.3]));
  const { state } = world;
  world.substep();
  expect(world.electric.power).toBe(0);
  expect(runUntil(world, 0.05, () => world.electric.power > 0)).toBe(true);
  // It stays where it is.
  state?.velX.fill(0);
  state?.velY.fill(0);
  // With every chunk asleep, the contact has to go on conducting although nothing solves it
  // afresh.
  state?.chunkActive.fill(0);
  for (let k = 0; k < 10; k++) world.substep();
  expect(state?.chunkActive).not.toContain(1);
  expect(world.electric.power).toBeGreaterThan(0);
});

// Board and block are both 2 mm high and centred on their positions: the gaps are 0.25 mm and 1
// mm, half a lattice spacing and two.
test.each([
  ["lies on", true, 0.00225],
  ["hangs just over", false, 0.003],
])("steel that %s two rails from the start closes the circuit: %s", (_, closes, y) => {
  const world = load(board(["BBss......ssLL", "BB..........LL"]), block("steel_mild", [0, y, 0.009, 0.002]));
  for (let k = 0; k < 3; k++) world.substep();
  expect(world.electric.power > 0).toBe(closes);
});

test("a detonator that fires while everything rests sets off the charge beside it", () => {
  const world = load(board(["BBrSSrDD", "BB.SS.DD"]), block("tnt", [0.0091, 0, 0.01, 0.01]));
  // Without any charge the index is −1, which reads as undefined below, so the last check fails
  // instead of passing by accident.
  const charge = world.state?.matId.indexOf(materialIndex("tnt")) ?? -1;
  for (let k = 0; k < 5; k++) world.substep();
  world.pressRemote();
  expect(runUntil(world, 5e-3, () => world.electricAcc.fired === 1)).toBe(true);
  expect(runUntil(world, 2e-5, () => (world.state?.reactAt[charge] ?? -1) > 0)).toBe(true);
});

test.each([0.0005, 0.002, 0.004])("a delay line takes as long as it was drawn, on a lattice of %d m, too", (h) => {
  const rows = [
    "BBBddddddddddddddddddddLLL",
    "BBBddddddddddddddddddddLLL",
    ...Array(2).fill("BBB....................LLL"),
  ];
  // `load` fixes the spacing at 0.5 mm and doesn't snap wires. At 4 mm the spacing is twice the
  // thickness of the drawn line.
  const world = new SimWorld();
  world.load({ id: "delay", name: "Delay", h, gravity: 0, snapWires: true, bodies: [board(rows)] });
  world.substep();
  const lit = world.time.simTime;
  // The line should take 0.8 ms. A precision of 0.7 digits lets the ratio stray by 10^-0.7 / 2,
  // about 10 %.
  expect(runUntil(world, 2e-3, () => world.electric.power > 0)).toBe(true);
  // 20 mm at 25 m/s.
  expect((world.time.simTime - lit) / 8e-4).toBeCloseTo(1, 0.7);
});

test("a proximity sensor notices a shot before it strikes", () => {
  const shot = block("steel_mild", [-0.06, 0, 0.008, 0.008], [800, 0]);
  const world = load(board(["qqrBB", "qqrBB", "..rLL"]), shot);
  world.substep();
  expect(world.electricAcc.tripped).toBe(0);
  // The shot's front has 53.5 mm to go, about 67 µs at 800 m/s. It could strike within the time
  // allowed, so the check of `firstContact` counts.
  expect(runUntil(world, 1e-4, () => world.electricAcc.tripped === 1)).toBe(true);
  expect(world.ctx.firstContact).toBe(false);
});

test("a magnet and the steel that it pulls get the same momentum, and the energy is in the books", () => {
  const rows = Array.from({ length: 12 }, () => "BBBBBBBBBBBBMMMMMM");
  const world = load(board(rows, false), block("steel_mild", [0.0125, 0, 0.004, 0.004]));
  for (let k = 0; k < 20; k++) world.substep();
  const { state } = world;
  if (!state) throw new Error("no scene");
  const momentum = [0, 0];
  // Both bodies start at rest and there is no gravity, so their whole kinetic energy has to come
  // from the magnet's work.
  let energy = 0;
  for (let i = 0; i < state.n; i++) {
    const { mass, velX, velY, bodyId } = state;
    momentum[bodyId[i]] += mass[i] * velX[i];
    energy += 0.5 * mass[i] * (velX[i] * velX[i] + velY[i] * velY[i]);
  }
  expect(momentum[1]).toBeLessThan(0);
  expect(momentum[0] / momentum[1]).toBeCloseTo(-1, 3);
  expect(world.electricAcc.work / energy).toBeCloseTo(1, 1);
});
