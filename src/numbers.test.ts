/*
 * Checks the grid step at five zooms and how numbers are written without idle zeros.
 */
import { expect, test } from "vitest";
import { niceStep, trimNumber } from "./numbers";

test.each([
  [2000, 0.05],
  [4800, 0.01],
  [48, 1],
  [20, 5],
  [5, 10],
])("at %d pixels a metre the grid's lines stand %d m apart", (zoom, spacing) => {
  // At 2000, 48 / 2000 = 0.024 m is needed; 0.02 falls short, so 0.05.
  expect(niceStep(1 / zoom, 48)).toBeCloseTo(spacing, 12);
});

test("numbers lose the zeros that say nothing", () => {
  expect([0.5, 100, -0.001, 1.25, 1024].map((value) => trimNumber(value, 2))).toEqual([
    "0.5",
    "100",
    "0",
    "1.25",
    "1024",
  ]);
  expect(trimNumber(100, 0)).toBe("100");
});
