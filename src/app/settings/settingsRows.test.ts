/*
 * Checks that slider positions and setting values convert into each other without loss for all
 * three kinds of steps, and that hints get a closing sign only where one is absent.
 */
import { expect, test } from "vitest";
import { withFullStop } from "./settingsRows";
import { sliderScale } from "./sliderScale";

test("every position of a slider gives its value and stands for it, the factory value included", () => {
  const lifetimes = [1, 2, 3, 60, 0];
  for (const [range, steps, factory, ends] of [
    [[0.25, 6], "logarithmic", 1, [0.25, 6]],
    [[0, 60], lifetimes, 0, [1, 0]],
    [[0, 3], 0.5, 1, [0, 3]],
  ] as const) {
    // The step of 0.5 is exact in binary, so adding it up reaches 3 without drift and toBe can
    // compare strictly.
    const { min, max, step, valueAt, positionOf } = sliderScale(range, steps, factory);
    for (let position = min; position <= max; position += step) expect(positionOf(valueAt(position))).toBe(position);
    // On the logarithmic row the factory value 1 falls at 87.24 and is rounded to position 87,
    // which would give about 0.996 if it were not tied to the factory value.
    expect(valueAt(positionOf(factory))).toBe(factory);
    expect([valueAt(min), valueAt(max)]).toEqual(ends);
  }
  // Stored by another version, or by hand.
  expect(sliderScale([0, 60], lifetimes, 0).positionOf(4)).toBe(3);
});

test("hints end like sentences", () => {
  const hints = ["It falls ", "It falls.", "Falls (or not)", "会掉落。"];
  expect(hints.map(withFullStop)).toEqual(["It falls.", "It falls.", "Falls (or not)", "会掉落。"]);
});
