/*
 * Checks the packed array that `BlastShadow.frame` returns, against a wall 1 m to the right of the
 * origin. Slot 0 counts the lights; a light then takes 4 head values and 512 distances, so one
 * light gives 517 values and two give 1033.
 */
import { expect, test } from "vitest";
import type { SimState } from "../../state/SimState";
import { bakeBlocks } from "../testScene";
import { BlastShadow } from "./blastShadow";

const H = 0.01;
const KILOGRAM = 4.184e6;

function wall(): { state: SimState; light: BlastShadow } {
  const { state } = bakeBlocks(H, [{ material: "concrete", box: [1, -1, 1.2, 1] }]);
  const light = new BlastShadow();
  light.reset(state);
  return { state, light };
}

/** How far the first light shines towards a quarter of the circle: 0 for +x, 1 for +y, 2 for −x, 3 for −y. */
function reach(map: Float32Array | null, quarter: number): number | undefined {
  return map?.[5 + 128 * quarter];
}

test("a wall stops the light of a blast in its own direction only", () => {
  const { state, light } = wall();
  light.note(0, 0, KILOGRAM);
  const map = light.frame(state, true);
  expect([reach(map, 0), reach(map, 2)]).toEqual([expect.closeTo(1, 1), expect.closeTo(3.64, 2)]);
  // At 300 m/s the wall is above the 250 m/s limit and throws no shadow. The second blast joins
  // the first light and clears its `made`; without that, this frame would return null.
  state.velX.fill(300);
  light.note(0, 0, KILOGRAM);
  expect(reach(light.frame(state, true), 0)).toBeGreaterThan(3.6);
});

test("blasts close together are one light where their energy lies; the brightest two of others are shown", () => {
  const { state, light } = wall();
  light.note(0, 0, 1000);
  light.note(-0.25, 0, 3000);
  const one = light.frame(state, true);
  // The joined position is weighted by energy: −0.25 × 3000 / 4000 = −0.1875.
  expect(one && [one[0], one[1], one[4]]).toEqual([1, expect.closeTo(-0.1875, 5), 4000]);
  light.note(-5, 0, 9000);
  light.note(-9, 0, 2000);
  const two = light.frame(state, true);
  expect(two && [two[0], two[1], two[517], two.length]).toEqual([2, -5, expect.closeTo(-0.1875, 5), 1033]);
});

test("a light is mapped every second frame in which time passes, and its end is told once", () => {
  const { state, light } = wall();
  for (const x of [0, -5, -9]) light.note(x, 0, 1000);
  const frames = Array.from({ length: 60 }, () => light.frame(state, true)?.length ?? 0);
  expect(frames.slice(0, 5)).toEqual([1033, 0, 1033, 0, 1033]);
  // The age passes 40 in the 41st frame, at index 40: the single 0 comes there, and null after it.
  expect(frames.slice(38)).toEqual([1033, 0, 1, ...Array(19).fill(0)]);
  light.note(0, 0, 1000);
  expect(Array.from({ length: 50 }, () => light.frame(state, false)?.length ?? 0)).toEqual([517, ...Array(49).fill(0)]);
});
