/*
 * Checks the grains that assignGrains gives to a square wall, and the factors that grainBondFactor
 * derives from them. The wall tests cover repeatability, nesting of the levels and the limits set
 * by lattice spacing and material. The last test builds its levels by hand, so that each pair of
 * particles takes a known path through the factor.
 */
import { expect, test } from "vitest";
import { materialIndex } from "../materials/materials";
import { assignGrains, grainBondFactor, grainScaleOf } from "./grains";

const CONCRETE = materialIndex("concrete");
const STEEL = materialIndex("steel_mild");

/** A wall of 60 × 60 particles, 1.2 m wide; every particle takes the material that `pick` gives it. */
function wall(h: number, body: number, pick: (i: number) => number = () => CONCRETE) {
  const count = 3600;
  // Particle 61 lies at x = 1.02, y = 1.02. The step stays 0.02 whatever `h` is; `h` only decides
  // which levels are used.
  const xs = Float64Array.from({ length: count }, (_, i) => 1 + (i % 60) * 0.02);
  const ys = Float64Array.from({ length: count }, (_, i) => 1 + Math.floor(i / 60) * 0.02);
  return assignGrains(
    count,
    xs,
    ys,
    Uint16Array.from(xs, (_, i) => pick(i)),
    grainScaleOf,
    h,
    body,
  );
}

test("grains are the same at every bake, whatever was baked in between", () => {
  const first = wall(0.01, 0);
  // Another body has another salt, so this call refills the seed caches that the first one left
  // behind.
  const other = wall(0.01, 1);
  expect(wall(0.01, 0)).toEqual(first);
  expect(other).not.toEqual(first);
});

test("a fine grain lies wholly inside one coarse grain", () => {
  const levels = wall(0.01, 0) ?? [];
  expect(levels.map((ids) => new Set(ids).size > 1)).toEqual([true, true, true, true]);
  for (let fine = 1; fine < 4; fine++) {
    const parents = new Map<number, number>();
    levels[fine].forEach((id, i) => {
      expect(id).toBeGreaterThanOrEqual(0);
      const parent = levels[fine - 1][i];
      // The first particle of a fine grain sets its parent; each later one must agree.
      expect(parents.get(id) ?? parent).toBe(parent);
      parents.set(id, parent);
    });
  }
});

test("only levels that the lattice can show are used", () => {
  // Grains of 0.07 m need a spacing of 0.035 m or less.
  const levels = wall(0.04, 0) ?? [];
  expect(levels.map((ids) => ids[0] >= 0)).toEqual([true, true, false, false]);
  // Twice 0.211 is 0.422, just over the coarsest size of 0.42, so no level is left.
  expect(wall(0.211, 0)).toBeNull();
  expect(wall(0.01, 0, () => STEEL)).toBeNull();
});

test("bonds are strong inside a grain, weak across the coarse boundaries, and plain where one side has no grain", () => {
  // Coarsest first; particles 0 to 4.
  const levels = [
    Int32Array.of(7, 7, 7, 8, -1),
    Int32Array.of(1, 1, 2, 3, -1),
    Int32Array.of(-1, -1, -1, -1, -1),
    Int32Array.of(5, 5, 6, 6, -1),
  ];
  // ln 6 / ln 1.08 is about 23.3, so the factor 6 is rounded to the 23rd power, about 5.87. The
  // level where both have −1 is passed over.
  expect(grainBondFactor(levels, 0, 1)).toBeCloseTo(1.08 ** 23, 12);
  expect(grainBondFactor(levels, 0, 4)).toBe(1);
  expect(grainBondFactor(levels, 4, 4)).toBe(1);
  expect(grainBondFactor(null, 0, 1)).toBe(1);
  expect(grainBondFactor(levels, 0, 2)).toBe(grainBondFactor(levels, 2, 0));

  const mean = (level: number) => {
    let sum = 0;
    for (let id = 0; id < 2000; id++) {
      // Only the tested level has differing ids, so its boundary alone sets the factor.
      const ids = [0, 1, 2, 3].map((k) => (k === level ? Int32Array.of(id, id + 1) : Int32Array.of(9, 9)));
      sum += grainBondFactor(ids, 0, 1);
    }
    return sum / 2000;
  };
  // One digit means within 0.05, enough to absorb sampling and the rounding to powers of 1.08.
  for (const [level, weight] of [0.65, 0.75, 0.9, 1.2].entries()) expect(mean(level)).toBeCloseTo(weight, 1);
});
