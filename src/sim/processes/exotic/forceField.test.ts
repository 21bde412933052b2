/*
 * Flies small blocks of matter at one powered field generator and checks what the field does to
 * them, to gas, to beams and to black holes. The scene helper puts the generator first and raises
 * its field, so a test's own blocks count from 1. Flight is stepped by hand: positions advance,
 * the chunks' x extents follow, then the barrier acts. Reading the records clears the hits
 * gathered so far, so a second reading can differ from the first.
 */
import { expect, test } from "vitest";
import { PARTICLE_FLAGS } from "../../state/codes";
import type { TestBlock } from "../testScene";
import { Exotic } from "./exotic";
import { SCIFI_KIND } from "./exoticKinds";
import { ForceField } from "./forceField";
import { recordsOf, TestMatter } from "./testMatter";
import { Warp } from "./warp";

const H = 0.002;
/** Its field has a radius of 0.18 m. */
const GENERATOR: TestBlock = { material: "field_generator", box: [-0.01, -0.01, 0.01, 0.01], battery: true };
const RADIUS = 0.18;

/** A scene whose only field is up. */
function raised(...blocks: TestBlock[]) {
  const matter = new TestMatter(H, [GENERATOR, ...blocks]);
  const { state } = matter;
  const field = new ForceField();
  const devices = matter.devices("field_generator");
  field.setScene(state, H);
  field.power(state, devices);
  return {
    matter,
    state,
    field,
    devices,
    /** Lets a block fly on into the field. */
    fly(block: number, steps: number, dt = 1e-5): void {
      for (let k = 0; k < steps; k++) {
        for (const i of matter.of(block)) {
          state.posX[i] += state.velX[i] * dt;
          state.posY[i] += state.velY[i] * dt;
        }
        // As the world does after every move.
        for (let c = 0; c < state.numChunks; c++) {
          // The barrier skips chunks whose box doesn't meet its band, so stale extents could hide
          // particles that have just moved.
          const xs = state.posX.subarray(state.chunkStart[c], state.chunkStart[c + 1]);
          state.chunkMinX[c] = Math.min(...xs);
          state.chunkMaxX[c] = Math.max(...xs);
        }
        field.barrier(state, dt);
      }
    },
    /** The latest record of the field: value 4 to the id. */
    shown: () => recordsOf(field.frame(0, 0), SCIFI_KIND.FIELD).map((record) => record.slice(3)),
  };
}

test("a field stops a shot at its shell, keeps the energy in its books and shows the dent", () => {
  const { matter, state, field, fly, shown } = raised({
    material: "steel_mild",
    box: [-0.3, -0.01, -0.26, 0.01],
    velocity: [800, 0],
  });
  const before = matter.motion().energy;
  fly(1, 40);
  const [[dented, direction, level]] = shown();
  expect(dented).toBeGreaterThan(1);
  expect(Math.abs(direction)).toBeCloseTo(Math.PI, 1);
  expect(level).toBeGreaterThan(0.1);
  for (const i of matter.of(1)) {
    expect(Math.hypot(state.posX[i], state.posY[i])).toBeGreaterThan(0.93 * RADIUS);
    expect(Math.abs(state.velX[i])).toBeLessThan(80);
  }
  expect((before - matter.motion().energy) / field.absorbed).toBeCloseTo(1, 5);
  // These 2000 steps last 0.02 s, ten time constants of the dent, which leaves about exp(−10) of
  // its energy.
  fly(1, 2000);
  expect(shown()[0][0]).toBeCloseTo(1, 3);
});

test("a loose ball that reaches into a rising field flies on whole", () => {
  const ball: TestBlock = { material: "steel_mild", box: [-0.2, -0.01, -0.16, 0.01], velocity: [100, 0] };
  const { matter, state, fly } = raised(ball);
  fly(1, 10);
  // Exact equality works because neither slowing nor repelling touches particles marked as inside;
  // the mark spreads through bonds from the part within 0.18 m to the rest.
  expect(matter.of(1).every((i) => state.velX[i] === 100)).toBe(true);
});

test("what a field has stopped falls", () => {
  const { matter, state, fly } = raised({ material: "steel_mild", box: [-0.21, -0.01, -0.19, 0.01] });
  const [i] = matter.of(1);
  const start = state.posY[i];
  // In 0.1 s the block gains about 0.98 m/s, below the 3 m/s above which the field slows matter,
  // so it falls freely: 0.5 · 9.81 · 0.1² ≈ 0.049 m.
  for (let k = 0; k < 100; k++) {
    for (const j of matter.of(1)) state.velY[j] -= 9.81 * 0.001;
    fly(1, 1, 0.001);
  }
  expect(start - state.posY[i]).toBeCloseTo(0.05, 2);
});

test("a wave of gas passes what is inside a field until the field falls", () => {
  const { matter, state, field, devices } = raised(
    { material: "steel_mild", box: [0.05, -0.01, 0.07, 0.01] },
    { material: "steel_mild", box: [0.3, -0.01, 0.32, 0.01] },
  );
  const shares = () => [1, 2].map((block) => state.gasPush[matter.of(block)[0]]);
  expect(shares()).toEqual([0, 1]);
  field.power(state, []);
  expect(shares()).toEqual([1, 1]);
  field.power(state, devices);
  expect(shares()).toEqual([0, 1]);
  field.reset(state);
  expect([shares(), field.on]).toEqual([[1, 1], false]);
});

test("the jet of a charge that stands in a field leaves it freely", () => {
  const jet: TestBlock = { material: "copper", box: [0.1, -0.005, 0.14, 0.005], velocity: [5000, 0] };
  const { matter, state, field, devices, fly } = raised(jet);
  const particles = matter.of(1);
  // The field must go down first, as its rise is what marks the inside; that marking ignores
  // whether a particle is alive, so the jet is covered while it still waits.
  field.power(state, []);
  for (const i of particles) state.flags[i] &= ~PARTICLE_FLAGS.ALIVE;
  field.power(state, devices);
  for (const i of particles) state.flags[i] |= PARTICLE_FLAGS.ALIVE;
  fly(1, 5);
  expect(particles.every((i) => state.posX[i] > 1.5 * RADIUS && state.velX[i] === 5000)).toBe(true);
});

test.each<[string, string, number, boolean]>([
  ["neutronium inside the shell breaks a field for good", "neutronium", -0.1, true],
  ["neutronium outside the shell leaves a field alone", "neutronium", -0.2, false],
  ["steel inside the shell is put out", "steel_mild", -0.1, false],
])("%s", (_, material, x, broken) => {
  const { matter, state, field, devices, fly, shown } = raised({ material, box: [-0.4, -0.01, -0.38, 0.01] });
  // Moves the right edge from −0.38 to x after the field rose, so the block isn't marked as
  // inside: with −0.1 it spans −0.12 to −0.1.
  for (const i of matter.of(1)) state.posX[i] += x + 0.38;
  fly(1, 1);
  expect(field.on).toBe(!broken);
  const outside = matter.of(1).every((i) => Math.hypot(state.posX[i], state.posY[i]) > 0.95 * RADIUS);
  expect(outside).toBe(!broken);
  field.power(state, devices);
  expect(field.on).toBe(!broken);
  // A break is recorded once, with the mark 2, so the next reading is empty; a field that is up
  // gives a record at each reading, marked 1 plus the dent's depth.
  expect(shown().map(([mark]) => mark >= 2)).toEqual([broken]);
  expect(shown()).toHaveLength(broken ? 0 : 1);
});

test("a body on a warp drive breaks a field", () => {
  const { matter, state, field, fly } = raised({
    material: "warp_generator",
    box: [-0.3, -0.01, -0.28, 0.01],
    velocity: [500, 0],
    battery: true,
  });
  const warp = new Warp();
  warp.setScene(state);
  warp.power(state, matter.devices("warp_generator"), 1e-6);
  field.warp = warp;
  fly(1, 60);
  expect(field.on).toBe(false);
});

test("black holes and dense matter outside leave alone what is inside, until the hole tears the field", () => {
  const { matter, state, field } = raised(
    { material: "steel_mild", box: [0.1, -0.01, 0.12, 0.01] },
    { material: "bh_generator", box: [0.4, -0.02, 0.44, 0.02], battery: true },
  );
  const exotic = new Exotic();
  exotic.setScene(state, H, 293);
  exotic.shield = field;
  exotic.spawn(state, matter.devices("bh_generator"), 0);
  const pull = (steps: number) => {
    for (let k = 0; k < steps; k++) exotic.pull(state, 1e-4, 0, matter.remove);
  };
  const moves = () => matter.of(1).some((i) => state.velX[i] !== 0);
  pull(4);
  // The steel must keep exactly zero speed while the field is up; once the hole has torn it, the
  // pull gets through.
  expect([field.on, moves()]).toEqual([true, false]);
  pull(40);
  expect([field.on, moves()]).toEqual([false, true]);
});

test("a beam meets the shell from outside only, and a blow shows on the nearest field", () => {
  const { field, shown } = raised();
  expect(field.ray(-1, 0, 1, 0, 5)).toBeCloseTo(1 - RADIUS, 2);
  // In turn: a start inside the shell, a path 0.3 m from the centre, and a range that ends before
  // the shell; each gives back its range.
  expect([field.ray(0, 0, 1, 0, 5), field.ray(-1, 0.3, 1, 0, 5), field.ray(-1, 0, 1, 0, 0.5)]).toEqual([5, 5, 0.5]);
  field.hit(0, 1, 400);
  const [[mark, direction, level]] = shown();
  // The 400 J equal the energy scale of the glow, so the level is 1 − 1/e; the mark stays 1
  // because a hit reported this way makes no dent.
  expect([mark, direction, level]).toEqual([1, expect.closeTo(Math.PI / 2, 1), expect.closeTo(1 - 1 / Math.E, 5)]);
});
