/*
 * Checks the critical sizes and free paths derived from neutron cross-sections, with real table
 * records and one made up for the limiting case.
 */
import { expect, test } from "vitest";
import { defineMetal } from "./material";
import { materialById } from "./materials";
import { criticalSize, meanFreePath } from "./neutronFacts";

test.each([
  ["u235", 0.01797, 0.01356, 0.1953],
  ["du", 0.274, 0.2068, 703.6],
])("%s has its critical size", (id, discRadius, sphereRadius, sphereMass) => {
  const size = criticalSize(materialById(id));
  // Dividing by the expected value makes the tolerance relative, 0.05 percent, for grams and
  // tonnes alike. A null size gives 0 and fails.
  expect((size?.discRadius ?? 0) / discRadius).toBeCloseTo(1, 3);
  expect((size?.sphereRadius ?? 0) / sphereRadius).toBeCloseTo(1, 3);
  expect((size?.sphereMass ?? 0) / sphereMass).toBeCloseTo(1, 3);
});

test("what loses more neutrons than it makes never goes critical", () => {
  expect(criticalSize(materialById("beryllium"))).toBeNull();
  // 2/3 times the yield factor of 1.5 is one neutron per fission, the limit itself, which still
  // counts as never critical.
  const weak = defineMetal({ id: "weak", name: "weak", nuclear: { fissionSigma: 30, neutronYield: 2 / 3 } });
  expect(criticalSize(weak)).toBeNull();
});

test("a neutron flies freely where nothing stops it", () => {
  expect(meanFreePath(25)).toBe(0.04);
  expect(meanFreePath(0)).toBe(Number.POSITIVE_INFINITY);
});
