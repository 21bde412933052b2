/*
 * Pins the seeded generator, its distributions, the hash and the noise. Exact numbers guard what
 * must repeat to the bit, while the distributions are checked by their averages over many draws;
 * fixed seeds make those averages the same in every run.
 */
import { expect, test } from "vitest";
import { gammaFunction, hash3, SeededRandom, valueNoise, weibullScale } from "./random";

test("a seed always gives the same stream, and 0 is a seed", () => {
  const draws = (seed: number, n: number) => {
    const random = new SeededRandom(seed);
    return Array.from({ length: n }, () => random.nextU32());
  };
  expect(draws(1, 3)).toEqual([2693262067, 11749833, 2265367787]);
  expect(draws(0, 1)).toEqual([1541420728]);
  // Seed 0 is replaced by 2654435769, which is 0x9e3779b9, so both give one stream.
  expect(draws(0, 5)).toEqual(draws(2654435769, 5));
});

test("passing over draws leads to the same place as drawing them", () => {
  for (const [skip, draws] of [
    [0, 0],
    [7, 7],
    [1000, 1000],
    [2 ** 32 + 7, 7],
  ]) {
    // The state has 32 bits, so 2³² steps lead back to where they began, and skipping 2³² + 7
    // draws equals drawing 7.
    const skipped = new SeededRandom(5);
    skipped.skip(skip);
    const drawn = new SeededRandom(5);
    for (let k = 0; k < draws; k++) drawn.nextU32();
    expect(skipped.nextU32(), `${skip}`).toBe(drawn.nextU32());
  }
});

test("Weibull strengths keep the mean strength of the material", () => {
  const random = new SeededRandom(3);
  for (const modulus of [4, 10]) {
    let sum = 0;
    for (let k = 0; k < 20_000; k++) sum += random.weibull(modulus, weibullScale(modulus));
    expect(sum / 20_000).toBeCloseTo(1, 2);
  }
  expect(weibullScale(4)).toBeCloseTo(1.1033, 4);
  expect(gammaFunction(5)).toBeCloseTo(24, 9);
  // Arguments below 0.5 take the reflection branch: π / (sin(−π/2) · Γ(1.5)) = −2√π.
  expect(gammaFunction(-0.5)).toBeCloseTo(-2 * Math.sqrt(Math.PI), 9);
});

test("normal draws have mean 0 and deviation 1", () => {
  const random = new SeededRandom(11);
  const draws = Array.from({ length: 20_000 }, () => random.gaussian());
  const mean = draws.reduce((sum, z) => sum + z, 0) / draws.length;
  const variance = draws.reduce((sum, z) => sum + z * z, 0) / draws.length;
  expect(mean).toBeCloseTo(0, 1);
  expect(variance).toBeCloseTo(1, 1);
});

test("hashes of integers are the same everywhere", () => {
  expect(hash3(0, 0, 0)).toBe(0);
  expect(hash3(1, 2, 3)).toBe(1631111411);
  // Arguments count modulo 2³², so −1 equals 2³² − 1, and 2³² + 2 equals 2.
  expect(hash3(-1, 2 ** 32 + 2, 3)).toBe(hash3(2 ** 32 - 1, 2, 3));
});

test("noise runs smoothly across the borders of its cells", () => {
  for (const [x, y] of [
    [3, 0.4],
    [-2, -0.7],
    [0.3, 5],
  ]) {
    // One coordinate of each point is an integer, so the tiny step back lands in the neighbouring
    // cell: from x = 3, the floor drops to 2.
    expect(valueNoise(x - 1e-9, y - 1e-9, 7)).toBeCloseTo(valueNoise(x, y, 7), 6);
  }
});
