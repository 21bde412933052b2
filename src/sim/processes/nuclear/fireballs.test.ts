/*
 * Checks how a fireball's light, shock and growth act on baked blocks of matter. Blast joins one
 * particle state, one set of fireballs and one set of statistics. A test spawns a fireball and
 * calls run, which only steps the fireballs, so changes in speed and temperature come from them
 * alone. Later runs continue from the same state, which lets a test compare the moments before and
 * after the shock arrives.
 */
import { expect, test } from "vitest";
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { newReactionStats } from "../fire/reactions";
import { PinRelease } from "../penetration/pinRelease";
import { bakeBlocks, type TestBlock } from "../testScene";
import { FIREBALL_LIFETIME, Fireballs } from "./fireballs";

const H = 0.002;
const AMBIENT = 293.15;
/** Grows to a radius of 0.17 m. */
const MEGAJOULE = 1e6;

class Blast {
  readonly state: SimState;
  readonly fireballs = new Fireballs();
  readonly stats = newReactionStats();

  constructor(...blocks: TestBlock[]) {
    this.state = bakeBlocks(H, blocks).state;
  }

  run(steps: number, dt: number): void {
    for (let k = 0; k < steps; k++) this.fireballs.step(this.state, dt, this.stats);
  }

  /** The particles of a block. */
  of(block: number): number[] {
    // Blocks are numbered in the order in which they were passed to the constructor.
    return [...Array(this.state.n).keys()].filter((i) => this.state.bodyId[i] === block);
  }

  hottest(block: number): number {
    return Math.max(...this.of(block).map((i) => this.state.temp[i]));
  }

  kineticEnergy(): number {
    const { n, mass, velX, velY } = this.state;
    return [...Array(n).keys()].reduce((sum, i) => sum + 0.5 * mass[i] * (velX[i] ** 2 + velY[i] ** 2), 0);
  }
}

test("the first light burns the surfaces in sight, not what stands behind them nor the device itself", () => {
  const blast = new Blast(
    { material: "steel_mild", box: [-0.02, -0.02, 0.02, 0.02] },
    { material: "steel_mild", box: [0.2, -0.05, 0.23, 0.05] },
    { material: "steel_mild", box: [0.3, -0.03, 0.33, 0.03] },
  );
  // The 0.03 m reach past the corners of the first block, which lie 28.3 mm from its centre. That
  // block is the device that must stay cold.
  blast.fireballs.spawn(H / 4, H / 4, MEGAJOULE, 0.03);
  blast.run(1, 1e-9);
  const { state, stats } = blast;
  // The third block is hidden completely: a line from the origin to its corner at (0.3, 0.03)
  // crosses the second block at y = 0.02, well within its ±0.05.
  expect([blast.hottest(0), blast.hottest(2)].map(Math.round)).toEqual([293, 293]);
  expect(blast.hottest(1) / state.matTm[state.matId[0]]).toBeCloseTo(0.93, 2);
  const lit = blast.of(1).filter((i) => state.temp[i] > AMBIENT + 1);
  expect(Math.max(...lit.map((i) => state.posX[i]))).toBeLessThan(0.2 + 5 * H);
  expect(stats.heated).toBeGreaterThan(0);
  // Dividing a temperature rise by the inverse heat capacity gives joules, so the heat found in
  // the particles must match what the statistics booked.
  expect(lit.reduce((sum, i) => sum + (state.temp[i] - AMBIENT) / state.invHeatCap[i], 0) / stats.heated).toBeCloseTo(
    1,
    4,
  );
});

test("its shock pushes everything outwards once, at its pace, and books the work", () => {
  const blast = new Blast(
    { material: "steel_mild", box: [0.1, -0.02, 0.12, 0.02] },
    { material: "steel_mild", box: [0.6, -0.02, 0.62, 0.02], velocity: [-50, 0] },
  );
  const { state, fireballs } = blast;
  const before = blast.kineticEnergy();
  fireballs.spawn(0, 0, MEGAJOULE);
  blast.run(40, 1e-6);
  const [near, far] = [blast.of(0), blast.of(1)];
  expect(Math.min(...near.map((i) => state.velX[i]))).toBeGreaterThan(1000);
  // After 40 µs the front has passed 0.12 m but not reached 0.6 m, so the far block keeps its
  // exact starting speed.
  expect(Math.max(...far.map((i) => state.velX[i]))).toBe(-50);
  const pushed = near.map((i) => state.velX[i]);
  blast.run(200, 1e-6);
  // Exact equality shows that a particle the front has passed gets no second push during the next
  // 200 µs.
  expect(near.map((i) => state.velX[i])).toEqual(pushed);
  expect(Math.min(...far.map((i) => state.velX[i]))).toBeGreaterThan(100);
  expect((blast.kineticEnergy() - before) / fireballs.pushWork).toBeCloseTo(1, 3);
});

test.each([
  ["no push takes only inward speed away", 0, 1, 0],
  ["three times the push", 3, 1, 3],
])("the user's gains: %s", (_, shockGain, heatGain, times) => {
  const speed = (gain: number) => {
    const blast = new Blast({ material: "steel_mild", box: [0.1, -0.002, 0.104, 0.002], velocity: [-20, 0] });
    Object.assign(blast.fireballs, { shockGain: gain, heatGain });
    blast.fireballs.spawn(0, 0, MEGAJOULE);
    blast.run(40, 1e-6);
    return blast.state.velX[0];
  };
  // The ratio is exact only if inward speed is removed before the push. Merely adding a push of
  // 1000 m/s to -20 m/s would give 2980 / 980 = 3.04 instead of 3.
  expect(speed(shockGain) / speed(1)).toBeCloseTo(times, 2);
});

test("without heat gain it only warms what is colder than the air", () => {
  const blast = new Blast({ material: "steel_mild", box: [0.1, -0.02, 0.12, 0.02] });
  blast.fireballs.heatGain = 0;
  blast.state.temp[0] = 200;
  blast.fireballs.spawn(0, 0, MEGAJOULE);
  blast.run(40, 1e-6);
  expect(blast.hottest(0)).toBeCloseTo(AMBIENT, 3);
});

test("energy near a fireball feeds it, and a seventh fireball takes the oldest one's place", () => {
  const { fireballs } = new Blast({ material: "steel_mild", box: [0, 0, 0.01, 0.01] });
  // A frame holds eight numbers for each fireball, with x first. Rounding hides small shifts of a
  // centre.
  const places = () => [...(fireballs.frame(Number.NaN, 0) ?? [])].filter((_, k) => k % 8 === 0).map(Math.round);
  fireballs.spawn(0, 0, MEGAJOULE, 0.1);
  fireballs.spawn(0.2, 0, MEGAJOULE, 0.1);
  fireballs.spawn(0, 0, 0);
  // The second spawn lies close enough to join the first fireball, and the one without energy adds
  // none.
  expect(places()).toEqual([0]);
  expect([fireballs.feed(0.1, 0, MEGAJOULE, 0.12), fireballs.feed(1, 0, MEGAJOULE, 0.12)]).toEqual([true, false]);
  // The final radius grows with the root of the energy. Two spawns and one feed make 3 MJ, hence
  // 0.294 m where 1 MJ gives 0.17 m.
  expect(fireballs.frame(0, 0)?.[3]).toBeCloseTo(1.7e-4 * Math.sqrt(3 * MEGAJOULE), 5);
  // With the fireball at 0 these make seven, so the last spawn drops that one.
  for (let x = 10; x <= 60; x += 10) fireballs.spawn(x, 0, MEGAJOULE);
  expect(places()).toEqual([10, 20, 30, 40, 50, 60]);
});

test("it never shrinks, ends after its shown life, and hurries through it in short substeps", () => {
  const blast = new Blast({ material: "steel_mild", box: [0, 0, 0.01, 0.01] });
  const { fireballs } = blast;
  fireballs.setScene([-1, -1, 1, 1]);
  fireballs.spawn(0, 0, 100 * MEGAJOULE);
  let r = 0;
  let steps = 0;
  // The step limit keeps the loop finite even if the fireball stays active.
  for (; fireballs.active && steps < 5000; steps++) {
    blast.run(1, 1e-6);
    const record = fireballs.frame(0, 0);
    if (!record) break;
    expect(record[2]).toBeGreaterThanOrEqual(r);
    r = record[2];
  }
  // 0.85 of half the scene is its view, twice that at least its end.
  expect(r).toBeGreaterThan(1.5 * 0.85);
  expect(steps * 1e-6).toBeLessThan(FIREBALL_LIFETIME / 2);
  // Together with the line above, this puts the end between 0.4 and 0.5 of the nominal lifetime
  // when substeps last 1 µs.
  expect(steps).toBeGreaterThan(FIREBALL_LIFETIME / 2.5e-6);
});

test("a fireball tears pins out only where they can give way", () => {
  const foot: TestBlock = { material: "steel_mild", box: [0.1, -0.01, 0.12, 0.01], anchored: true };
  // The bedrock mirrors the steel foot at the same distance, so both face the same shock and only
  // the release setting and material differ.
  const blast = new Blast(foot, { ...foot, material: "bedrock", box: [-0.12, -0.01, -0.1, 0.01] });
  const { state, fireballs } = blast;
  // One entry for each block: the pins of the first may give way, those of the second may not.
  state.pinRelease = PinRelease.build(state, [true, false]);
  fireballs.spawn(0, 0, MEGAJOULE);
  blast.run(50, 1e-6);
  const held = (block: number) => blast.of(block).filter((i) => (state.flags[i] & PARTICLE_FLAGS.PINNED) !== 0).length;
  expect(held(0)).toBe(0);
  expect(held(1)).toBe(blast.of(1).length);
  expect(blast.of(1).some((i) => state.velX[i] !== 0)).toBe(false);
});

test("a raised force field holds light and shock off what is inside it", () => {
  const blast = new Blast({ material: "steel_mild", box: [0.1, -0.02, 0.12, 0.02] });
  const { fireballs } = blast;
  fireballs.shield = {
    on: true,
    // True only for a path from beyond x = 0.05 to a point before it, so the order of the ends
    // matters: the matter comes first, the fireball second.
    blocks: (x1, _y1, x2) => x1 > 0.05 && x2 < 0.05,
    ray: () => 0,
    hit: () => undefined,
    tear: () => undefined,
  };
  fireballs.spawn(0, 0, MEGAJOULE);
  blast.run(50, 1e-6);
  // Temperatures are held in single precision, so the untouched value equals the rounded ambient
  // one exactly.
  expect([blast.hottest(0), blast.kineticEnergy()]).toEqual([Math.fround(AMBIENT), 0]);
});
