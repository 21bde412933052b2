/*
 * Refines a sloping plane of 7 × 6 cells and compares the result with the plane.
 */
import { expect, test } from "vitest";
import { upsampleWave2x } from "./waveField";

test("a refined pressure field keeps its slopes, and its values beyond the border are those at it", () => {
  const [w, h] = [7, 6];
  const slope = (x: number, y: number) => 3 * x - 2 * y;
  const source = Float32Array.from({ length: w * h }, (_, k) => slope(k % w, Math.floor(k / w)));
  const fine = new Float32Array(4 * w * h);
  upsampleWave2x(source, w, h, new Float32Array(2 * w * h), fine);
  // Four fine values are left out at each border, so that none of the taps is clamped; fine x lies
  // at x / 2 - 0.25 source cells.
  for (let y = 4; y < 2 * h - 4; y++) {
    for (let x = 4; x < 2 * w - 4; x++) expect(fine[y * 2 * w + x]).toBeCloseTo(slope(x / 2 - 0.25, y / 2 - 0.25), 5);
  }
  // In the corner only the last of the four weights falls on another cell.
  expect(fine[0]).toBeCloseTo(slope(27 / 384, 27 / 384), 5);
});
