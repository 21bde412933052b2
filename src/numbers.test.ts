import { expect, test } from "vitest";
import { niceStep } from "./numbers";

test.each([
  [2000, 0.05],
  [4800, 0.01],
  [48, 1],
  [20, 5],
  [5, 10],
])("at %d pixels a metre the grid's lines stand %d m apart", (zoom, spacing) => {
  expect(niceStep(1 / zoom, 48)).toBeCloseTo(spacing, 12);
});
