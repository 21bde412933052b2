/*
 * Feeds hand-made frames of exotic records to `ExoticItems` and checks the numbers that the shader
 * would read. Wall time is an argument and the random source is fixed at 0.5, so each fade, pion
 * count and pace can be worked out exactly. Helpers build records of eight numbers, and `Play`
 * carries one `ExoticItems` from frame to frame, since most results depend on earlier frames. The
 * last test checks `readKineticCharge` by itself.
 */
import { expect, test } from "vitest";
import { BURST_KIND, EXOTIC_KIND, KINETIC_KIND, SCIFI_KIND } from "../../sim/processes/exotic/exoticKinds";
import { materialIndex } from "../../sim/state/materials/materials";
import { EXOTIC_ITEM } from "../shaders/exotic";
import { ExoticItems } from "./exoticItems";
import { readKineticCharge } from "./exoticLayer";

const { HOLE, MASS } = EXOTIC_KIND;
const { BURST, FUSION, MERGE } = BURST_KIND;
const { FIELD, WARP, VACUUM } = SCIFI_KIND;

type Record = readonly number[];

const hole = (x: number): Record => [HOLE, x, 0, 0.01, 0, 0, 0, 0];
/** Each has its place. */
const vacuum = (id: number): Record => [VACUUM, 10 * id, 0, 0.1, 1, 0.01, 0, id];
/** A burst whose shock takes a millisecond for its radius, by simulated age in s. */
const burst = (age: number, kind: number = BURST): Record => [kind, 0, 0, 6000 * age, 6, age, 0.5, 7];
/**
 * The last number is the id: with the same 7 in each frame, the records update one field instead
 * of starting new ones.
 */
const field = (state: number, angle = 0, hit = 0): Record => [FIELD, 0, 0, 1, state, angle, hit, 7];

class Play {
  readonly items = new ExoticItems(() => 0.5);

  /** Shows a frame at the wall time `t`; without records none is sent. */
  at(t: number, ...records: Record[]): this {
    // Null, unlike an empty array, also makes the items forget their holes. The origin adds 100 to
    // each x.
    this.items.upload(records.length > 0 ? Float32Array.from(records.flat()) : null, 100, 0, t);
    return this;
  }

  get types(): number[] {
    const { a, count } = this.items;
    // Only the first `count` items are read, as slots beyond them keep numbers of earlier frames.
    return Array.from({ length: count }, (_, k) => a[4 * k + 3]);
  }

  /** The values of the first item. */
  get values(): number[] {
    return [...this.items.b.subarray(0, 4)];
  }
}

test("with more than eight effects the later ones are not shown, but a vacuum bubble always is", () => {
  const eight = Array.from({ length: 8 }, (_, k) => hole(k));
  const play = new Play().at(0, ...eight, hole(8), burst(0), field(1), vacuum(1), vacuum(2), hole(9));
  // Eight holes fill the slots, so the ninth, the burst and the field find none. Each vacuum
  // bubble then overwrites the last slot, and the second stays: x is 10 * 2 + 100 = 120.
  expect(play.types).toEqual([...Array(7).fill(EXOTIC_ITEM.HOLE), EXOTIC_ITEM.VACUUM]);
  expect([play.items.a[4 * 6], play.items.a[4 * 7]]).toEqual([106, 120]);
  // The next frame has room for all.
  expect(play.at(1, hole(0), burst(0.001), vacuum(2), field(1)).types).toEqual([
    EXOTIC_ITEM.HOLE,
    EXOTIC_ITEM.ANTI_BURST,
    EXOTIC_ITEM.FIELD,
    EXOTIC_ITEM.VACUUM,
  ]);
});

const FADES: readonly [string, Record, number][] = [
  ["a burst", burst(0.001), 0.6],
  ["a whole field", field(1), 0.35],
  ["a warp bubble", [WARP, 0, 0, 1, 0, 0.1, 0.5, 7], 1.3],
  ["a vacuum bubble", vacuum(7), 0],
  ["a black hole", hole(0), 0],
];

test.each(FADES)("%s fades for its time once its records stop", (_, record, time) => {
  // The frame at 2 brings no records, so fading counts from there and not from the last record at
  // 1.
  const play = new Play().at(0, record).at(1, record).at(2);
  expect(play.types).toHaveLength(time > 0 ? 1 : 0);
  expect(play.at(2 + 0.95 * time).types).toHaveLength(time > 0 ? 1 : 0);
  expect(play.at(2.05 + 1.05 * time).types).toHaveLength(0);
});

test("a torn field collapses to the end, and a new one may rise", () => {
  const play = new Play().at(0, field(1)).at(1, field(2, 2)).at(1.5);
  expect(play.values).toEqual([0.5, 2, 0, 0]);
  // It tore at 1 and takes 2.4 s to collapse: 2.3 s have passed here, 2.5 s at the next check. Its
  // id is then free again, unlike that of a burst.
  expect(play.at(3.3).types).toEqual([EXOTIC_ITEM.TORN_FIELD]);
  expect(play.at(3.5).types).toHaveLength(0);
  expect(play.at(4, field(1)).at(5, field(1)).values[0]).toBe(1);
});

test("a field shows its dent, and of its hits the one that is brightest now", () => {
  const play = new Play()
    .at(0, field(1))
    .at(1, field(1, 0.5, 0.8))
    .at(1.1, field(1, 1.5, 0.4));
  // After 0.1 s the blow of 0.8 still counts as 0.8 * exp(-0.22), about 0.64, so 0.4 doesn't
  // replace it.
  expect(play.values).toEqual([1, 0.5, expect.closeTo(0.1), expect.closeTo(0.8)]);
  // The first one has faded.
  expect(play.at(1.3, field(1, 1.5, 0.1)).values).toEqual([1, 1.5, 0, expect.closeTo(0.1)]);
  // The dent of 0.0625 gives floor(62.5) = 62 before the point, and the last hit of 0.1 follows
  // it. The dent's angle goes before the hit's.
  expect(play.at(1.4, field(1.0625, 2.5)).values).toEqual([1, 2.5, expect.closeTo(0.1), expect.closeTo(62.1)]);
});

test("a burst that has faded stays gone until the run ends", () => {
  const play = new Play().at(0, burst(0.001)).at(1).at(2).at(3, burst(0.002));
  expect(play.types).toEqual([]);
  play.items.clear();
  expect(play.at(4, burst(0.001)).types).toEqual([EXOTIC_ITEM.ANTI_BURST]);
});

test("bursts throw pions at once and until their shock has gone four radii, at the pace of the simulation", () => {
  const pions = (kind: number) => {
    const play = new Play();
    return [0.001, 0.003, 0.02, 0.03].map((age, k) => {
      // Sprays pile up until they are taken, so each frame has to start from none to be counted
      // alone.
      play.items.pions.length = 0;
      play.at(k, burst(age, kind));
      return play.items.pions.reduce((sum, { count }) => sum + count, 0);
    });
  };
  // At strength 0.5 the first frame gives 260 + 240. The shock then goes from 1 radius to 3, which
  // gives 2 * 90, and from 3 to the limit of 4, which gives 90; past it none follow.
  expect(pions(BURST)).toEqual([500, 180, 90, 0]);
  expect(pions(FUSION)).toEqual([660, 180, 90, 0]);
  expect(pions(MERGE)).toEqual([0, 0, 0, 0]);
  const { items } = new Play().at(0, burst(0.001)).at(1, burst(0.003)).at(2, burst(0.004));
  // The first step measures 0.002, the second 0.001, which corrects it by 0.3 of the difference.
  expect(items.pace).toBeCloseTo(0.0017);
});

test("a hole flashes up when it opens, and shows how much it swallows", () => {
  const stream: Record = [EXOTIC_KIND.STREAM, 0, 0, 0, 300, 0, 5000, 0];
  const play = new Play().at(0, hole(0), stream);
  // 5000 particles are capped to a feed of 1, of which one frame takes over 0.15.
  expect(play.values).toEqual([0, 1, 1, expect.closeTo(0.15)]);
  play.items.write(0.6);
  expect(play.values.slice(0, 2)).toEqual([expect.closeTo(0.6), expect.closeTo(0.125)]);
  expect(play.at(2, hole(0)).values).toEqual([2, 0, 1, expect.closeTo(0.1275)]);
  // The frame without records dropped the hole, so this one starts anew with no feed.
  expect(play.at(3).at(4, hole(0)).values).toEqual([0, 1, 1, 0]);
});

test("dense matter tells its kind and its thickness in one number", () => {
  const mass = (material: string, halfThickness: number): Record => [
    MASS,
    0,
    0,
    0.02,
    materialIndex(material),
    0,
    0.03,
    halfThickness,
  ];
  expect(new Play().at(0, mass("neutronium", 0.005)).values).toEqual([1, 0, expect.closeTo(0.03), 0.125]);
  // The thickness ratio is capped at 0.99, so its half stays below 0.5 and can't spill into the
  // tint of 1.
  expect(new Play().at(0, mass("degenerate_matter", 9)).values[3]).toBeCloseTo(1.495);
});

test("the strongest charge of kinetic matter is found, the first of equals", () => {
  // Filled with nines, so that a number left unwritten would show.
  const out = new Float32Array(4).fill(9);
  const charge = (x: number, level: number) => [KINETIC_KIND.CHARGE, x, 1, 2, level, 0, 0, 0];
  readKineticCharge(Float32Array.from([charge(1, 0.5), charge(2, 0.75), charge(3, 0.75)].flat()), out);
  expect([...out]).toEqual([2, 1, 3, 0.75]);
  readKineticCharge(Float32Array.from(charge(1, 0)), out);
  expect([...out]).toEqual([0, 0, 0, 0]);
});
