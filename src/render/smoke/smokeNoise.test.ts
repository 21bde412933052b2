/*
 * Checks each channel of the smoke noise for its full byte range and for abrupt jumps between
 * neighbouring texels.
 */
import { expect, test } from "vitest";
import { makeSmokeNoise, NOISE_SIZE } from "./smokeNoise";

test("the noise uses its whole range and tiles without a seam", () => {
  const bytes = makeSmokeNoise();
  for (let channel = 0; channel < 4; channel++) {
    // Coordinates wrap, so the texel after the last is the first and a seam would count as a step.
    const at = (x: number, y: number) => bytes[4 * (NOISE_SIZE * (y % NOISE_SIZE) + (x % NOISE_SIZE)) + channel];
    const places = Array.from({ length: NOISE_SIZE ** 2 }, (_, k) => [k % NOISE_SIZE, Math.floor(k / NOISE_SIZE)]);
    const values = places.map(([x, y]) => at(x, y));
    expect([Math.min(...values), Math.max(...values)]).toEqual([0, 255]);
    const steps = places.map(([x, y]) =>
      Math.max(Math.abs(at(x + 1, y) - at(x, y)), Math.abs(at(x, y + 1) - at(x, y))),
    );
    expect(Math.max(...steps)).toBeLessThan(40);
  }
});
