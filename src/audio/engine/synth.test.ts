/*
 * Checks the mean of poissonCount over many seeded draws, its cap included.
 */
import { expect, test } from "vitest";
import { orderRandom, poissonCount } from "./synth";

test.each([
  [0, 0],
  [0.05, 0.05],
  [3, 3],
  // Never more than 49, however large the frame.
  [1000, 49],
])("what happens %f times on average is drawn %f times on average", (mean, expected) => {
  const draw = orderRandom(0.5);
  const draws = 20_000;
  let sum = 0;
  for (let k = 0; k < draws; k++) sum += poissonCount(mean, draw);
  // One digit allows an error below 0.05; at mean 3 the standard error is about 0.012.
  expect(sum / draws).toBeCloseTo(expected, 1);
});
