/*
 * Feeds made-up front records to the layer and reads back its rings of embers and sparks.
 * `Math.random` is pinned: 0.99 keeps a front of small weight from throwing a spark, and 0 lets it
 * throw one while there is room. Wall time and simulated time go into `feed` separately, so a test
 * can halt or rewind the run while the embers go on cooling.
 */
import { afterEach, expect, test, vi } from "vitest";
import { SIM_EVENT } from "../../sim/state/codes";
import { FRONT_KIND } from "../shaders/flash";
import { BlastFronts } from "./blastFronts";

afterEach(() => vi.restoreAllMocks());

const fronts = (...values: number[]) => Float32Array.from(values.flatMap((value) => [SIM_EVENT.FRONT, 1, 2, value]));
const NOTHING = new Float32Array(0);

/** Fronts in a scene of this size, of which each throws sparks as long as there may be more. */
function sparkling(sceneSize: number, gain = 1): BlastFronts {
  vi.spyOn(Math, "random").mockReturnValue(0);
  return new BlastFronts({ gain, h: 0.001, sceneSize });
}

test("an ember knows what burnt, how much, and when within the frame", () => {
  vi.spyOn(Math, "random").mockReturnValue(0.99);
  const layer = new BlastFronts({ gain: 1, h: 0.001, sceneSize: 1 });
  layer.feed(NOTHING, 9, 0);
  // The frame took 9.04 - 9 = 0.04 s. In -3.25 the sign means burning, 3 is the weight and 0.25
  // the share of the frame gone by since, so this ember is born at 9.03 and starts the ring's
  // clock.
  layer.feed(fronts(-3.25, 1), 9.04, 1e-6);
  const { embers } = layer;
  expect([...embers.points.subarray(0, 16)]).toEqual([
    ...[1, 2, 0, Math.fround(0.6), FRONT_KIND.BURNING, 0.75, 3, 0],
    ...[1, 2, expect.closeTo(0.01), Math.fround(0.32), FRONT_KIND.DETONATION, 1, 1, 0],
  ]);
  expect(embers.clockAt(9.04)).toBeCloseTo(0.01);
});

test("while the simulation stands still, embers cool and sparks hang in the air", () => {
  const layer = sparkling(1);
  layer.feed(fronts(1), 9, 1e-4);
  const { embers, sparks, pace } = layer;
  const before = sparks.clockAt(pace.simNow);
  for (let t = 9; t < 10; t += 0.02) layer.feed(NOTHING, t, 1e-4);
  // `feed` expires only the sparks; embers need a call of their own with the wall time.
  embers.expire(10);
  expect([embers.count, sparks.count, sparks.clockAt(pace.simNow), pace.runsAt(10)]).toEqual([0, 1, before, false]);
  layer.feed(NOTHING, 10, 1);
  expect([sparks.count, pace.runsAt(10)]).toEqual([0, true]);
});

test("a restart takes the sparks away and leaves the embers to cool", () => {
  const layer = sparkling(1);
  layer.feed(fronts(1), 9, 1e-4);
  layer.feed(NOTHING, 9.02, 0);
  expect([layer.embers.count, layer.sparks.count]).toEqual([1, 0]);
});

test.each([
  ["a small charge throws a few sparks", 1000, 1, 7],
  ["a large charge throws many", 0.01, 1, 92],
  ["without brightness there are none", 0.01, 0, 0],
])("%s", (_, sceneSize, gain, sparks) => {
  const layer = sparkling(sceneSize, gain);
  // A weight of 50 makes the chance 0.05 * 50 = 2.5, so only the room for sparks limits them.
  layer.feed(fronts(...Array(200).fill(50)), 9, 1e-6);
  // The sparks of the first frame still fly and are taken off the room, 92 - 92 = 0, so none are
  // added.
  layer.feed(fronts(...Array(200).fill(50)), 9.02, 1.1e-6);
  expect(layer.sparks.count).toBe(sparks);
});
