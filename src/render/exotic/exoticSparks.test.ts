/*
 * Plays frames and steps through the sparks and items at chosen times and checks the squares that
 * come out: how many, of which shapes, where and how old. Nothing is drawn, so no graphics context
 * is needed. The generator behind the sparks starts from a fixed seed, so counts that depend on
 * chance come out the same in every run.
 */
import { expect, test } from "vitest";
import { BEAM_KIND, BURST_KIND, EXOTIC_KIND, GLINT_KIND } from "../../sim/processes/exotic/exoticKinds";
import { SPARK_SHAPE } from "../shaders/beam";
import { ExoticItems } from "./exoticItems";
import { ExoticSparks } from "./exoticSparks";

const { STREAK, STAR, PUFF } = SPARK_SHAPE;
/** A pixel is a millimetre. */
const CAMERA = { x: 0, y: 0, zoom: 1000, width: 800, height: 600 };

type Record = readonly number[];
interface Square {
  readonly shape: number;
  readonly x: number;
  readonly y: number;
  /**
   * Share of its life that a spark has spent, from 0 at birth; in a beam's square, the sixth value
   * of its record.
   */
  readonly age: number;
}

class Play {
  private readonly sparks = new ExoticSparks();
  /**
   * Draws from the generator of the sparks, so `sparks` has to be set up first.
   */
  private readonly items = new ExoticItems(this.sparks.random);

  /** Shows a frame at the wall time `t`. */
  frame(t: number, ...records: Record[]): this {
    const all = records.length > 0 ? Float32Array.from(records.flat()) : null;
    this.sparks.upload(all, 0, 0);
    this.items.upload(all, 0, 0, t);
    return this.step(t);
  }

  step(t: number): this {
    this.sparks.step(CAMERA, t, this.items);
    return this;
  }

  /**
   * Beams come before sparks and count as squares too. Reading moves nothing on.
   */
  get squares(): Square[] {
    const floats = this.sparks.write(this.items.pace);
    return Array.from({ length: floats.length / 8 }, (_, k) => {
      const [shape, x, y, , , age] = floats.subarray(8 * k);
      return { shape, x, y, age };
    });
  }

  get active(): boolean {
    return this.sparks.beaming || this.sparks.flying;
  }
}

/**
 * Runs from (0, 0) to (0.1, 0) in mode 1; the last value, above 0.5, makes it cut at its end.
 */
const LASER: Record = [BEAM_KIND.LASER, 0, 0, 0.1, 0, 0.001, 1, 1];

test("a laser sprays sparks back from its cut, and less and less for a while after it stops", () => {
  const play = new Play();
  const born = (from: number, to: number, ...records: Record[]) => {
    let sparks = 0;
    for (let k = Math.round(from * 50); k < Math.round(to * 50); k++) {
      play.frame(k / 50, ...records);
      // Sparks age before new ones are thrown, so age 0 marks those of this very step and none is
      // counted twice.
      sparks += play.squares.filter(({ shape, age }) => shape === STREAK && age === 0).length;
    }
    return sparks;
  };
  // The first step has no length: 49 steps of 0.02 s make 0.98 s.
  expect(born(0, 1, LASER)).toBeCloseTo(450 * 0.98, -1.5);
  expect(play.squares.filter(({ x }) => x < 0.1).length).toBeGreaterThan(0.8 * play.squares.length);
  // The spray fades with the square of the time left out of 0.6 s: over the first 0.3 s that adds
  // up to 0.2 · (1 − 0.5³) = 0.175 s at the full rate.
  expect(born(1, 1.3)).toBeCloseTo(450 * 0.175, -1.3);
  expect(born(1.3, 1.6)).toBeLessThan(15);
  expect(born(1.6, 3)).toBe(0);
  expect(play.active).toBe(false);
});

const burst = (age: number): Record => [BURST_KIND.BURST, 0, 0, 6000 * age, 0.6, age, 0, 7];

test("pions fly at the pace of the simulation, and are soon gone without their burst", () => {
  const play = new Play().frame(0, burst(1e-5));
  const reach = () => Math.max(...play.squares.map(({ x, y }) => Math.hypot(x, y)));
  const start = reach();
  expect(play.squares).toHaveLength(260);
  // The pace is not known yet.
  expect(play.step(0.04) && reach()).toBe(start);
  // 20 µs in 40 ms of wall time.
  play.frame(0.04, burst(3e-5)).step(0.08);
  // The fastest pions fly at 0.2 + 0.85 = 1.05 times the pion speed, here 0.126 m.
  expect(reach() - start).toBeCloseTo(6000 * 1.05 * 2e-5, 2);
  play.frame(0.1).frame(1);
  expect(play.squares.length).toBeGreaterThan(0);
  // Orphans spend their whole life in 0.5 s; the 13 steps of 0.04 s that count here make 0.52 s.
  for (let t = 1; t < 1.55; t += 0.04) play.step(t);
  expect(play.squares).toHaveLength(0);
});

test("sparks wait out a long pause", () => {
  const play = new Play().frame(0, LASER).frame(0.04, LASER).frame(0.05);
  const { length } = play.squares;
  expect(length).toBeGreaterThan(10);
  // The step is cut to 0.05 s, less than the shortest life of 0.35 s, and the embers have run out,
  // so none goes and none comes.
  expect(play.step(100).squares).toHaveLength(length);
});

test("what cuts and glitters throws no sparks while the run stands still", () => {
  const dense: Record = [EXOTIC_KIND.CUT, 0, 0, 900, 0, 0, 0, 9];
  const acid: Record = [BURST_KIND.GLINT, 0, 0, GLINT_KIND.SLUDGE, 0, 0, 0, 0];
  const play = new Play().frame(0).frame(0.02, dense, dense, dense, acid);
  const { length } = play.squares;
  expect(length).toBeGreaterThan(1);
  // The time stays at 0.02, so these steps have no length and their glints and cuts are dropped.
  for (let k = 0; k < 20; k++) play.frame(0.02, dense, dense, dense, acid);
  expect(play.squares).toHaveLength(length);
});

const GLINTS: readonly [string, number, number[]][] = [
  ["matter that turns strange", GLINT_KIND.CONVERTED, [STREAK, STAR]],
  ["strange matter", GLINT_KIND.STRANGE, [STAR]],
  ["antimatter", GLINT_KIND.ANTI, [STAR]],
  ["what acid dissolves", GLINT_KIND.DISSOLVED, [STAR, PUFF]],
  ["acid", GLINT_KIND.ACID, [STAR]],
  ["sludge", GLINT_KIND.SLUDGE, [PUFF]],
];

test.each(GLINTS)("%s glitters in its own way", (_, kind, shapes) => {
  // Many at one place, because some sparks come only by chance: a streak from 3 in 10 converted
  // glints.
  const glints = Array.from({ length: 40 }, () => [BURST_KIND.GLINT, 0, 0, kind, 0, 0, 0, 0]);
  const play = new Play().frame(0).frame(0.02, ...glints);
  expect([...new Set(play.squares.map(({ shape }) => shape))].sort()).toEqual(shapes);
});

test("what is too much for a picture is dropped", () => {
  const many = (record: (k: number) => Record) => Array.from({ length: 2000 }, (_, k) => record(k));
  expect(new Play().frame(0, ...many(() => [BEAM_KIND.GAMMA, 0, 0, 1, 0, 1, 0.2, 1])).squares).toHaveLength(64);
  // A metre apart, far beyond the 14 mm that a star keeps free here.
  const stars = (row: number) => many((k) => [BURST_KIND.GLINT, k, row, 1, 0, 0, 0, 0]);
  expect(new Play().frame(0).frame(0.01, ...stars(0)).squares).toHaveLength(600);
  const play = new Play();
  // The first frame throws nothing; the other nine offer 9 · 600 = 5400 stars, more than the pool
  // holds.
  for (let k = 0; k < 10; k++) play.frame(0.01 * k, ...stars(k));
  expect(play.squares).toHaveLength(5000);
});

test("stars leave each other room, so that glinting matter doesn't turn white", () => {
  const play = new Play();
  for (let k = 0; k < 10; k++)
    play.frame(0.01 * k, [BURST_KIND.GLINT, 0, 0, 1, 0, 0, 0, 0], [BURST_KIND.GLINT, 1, 0, 1, 0, 0, 0, 0]);
  expect(play.squares.map(({ x }) => x)).toEqual([0, 1]);
});
