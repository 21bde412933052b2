/*
 * Checks how squared speeds are binned and how a percentile is read back.
 */
import { expect, test } from "vitest";
import { SPEED_BINS, speedBin, speedPercentile } from "./speedBins";

test("each bin spans a factor of two of the squared speed", () => {
  expect([1, 1.99, 2, 1e-30, 1e30].map(speedBin)).toEqual([14, 14, 15, 0, 63]);
});

test("the reference speed ignores a few fast crumbs and never falls below the bonded matter's", () => {
  const histogram = new Float64Array(SPEED_BINS);
  expect(speedPercentile(histogram, 0, 0.005)).toBe(0);
  expect(speedPercentile(histogram, 3, 0.005)).toBe(3);
  histogram[33] = 0.004;
  histogram[15] = 0.996;
  // Bin 33 holds 0.4% of the mass, short of 0.5%, so the scan goes on to bin 15: 2^((15 − 13) / 2)
  // = 2.
  expect(speedPercentile(histogram, 0, 0.005)).toBe(2);
  expect(speedPercentile(histogram, 0, 0.004)).toBe(1024);
  expect(speedPercentile(histogram, 5000, 0.004)).toBe(5000);
});
