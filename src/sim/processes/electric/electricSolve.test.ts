/*
 * Compares closed-form results for a node's relaxing voltage with a brute-force sum over small
 * steps. The same sum, cut off below a firing power, gives the energy expected for a bridge wire.
 * The remaining tests use limits that can be worked out by hand.
 */
import { expect, test } from "vitest";
import { ebwDriveEnergy, leakyIntegrate } from "./electricEffects";
import { integralV2, newRcResult, rcRelax } from "./electricSolve";

/** Sums a function of the voltage over a relaxation, in many small steps. */
function sum(start: number, c: number, g: number, i: number, time: number, of: (v: number) => number): number {
  const steps = 200_000;
  const dt = time / steps;
  let v = start;
  let total = 0;
  for (let k = 0; k < steps; k++) {
    // Half a step ahead gives the midpoint voltage, whose error shrinks with the square of the
    // step.
    const middle = v + ((i - g * v) / c) * (dt / 2);
    total += of(middle) * dt;
    v += ((i - g * middle) / c) * dt;
  }
  return total;
}

test.each([
  ["a capacitor runs down", 400, 1e-6, 10, 0, 3e-7],
  ["a battery charges a capacitor", 0, 1e-6, 0.5, 6, 4e-6],
  ["a short step changes little", 50, 1e-3, 0.2, 2.4, 1e-8],
  ["the voltage changes its sign", -20, 1e-6, 1, 12, 2e-6],
])("a step is exact however long it is: %s", (_, start, c, g, i, time) => {
  const result = newRcResult();
  rcRelax(start, c, g, i, time, result);
  const j1 = sum(start, c, g, i, time, (v) => v);
  const j2 = sum(start, c, g, i, time, (v) => v * v);
  // Ratios make the tolerance relative: the integrals are so small that an absolute one would hide
  // errors.
  expect(result.j1 / j1).toBeCloseTo(1, 6);
  expect(result.j2 / j2).toBeCloseTo(1, 6);
  expect(integralV2(start, i / g, c / g, time) / j2).toBeCloseTo(1, 6);
  // The charge that came is what the sources drove less what flowed off.
  expect(c * (result.v1 - start)).toBeCloseTo(i * time - g * j1, 9);
});

test("a node without capacitance takes its steady voltage at once, and one without load keeps its charge", () => {
  const result = newRcResult();
  // The start of 5 V drops out: 24 / 2 = 12 V, so j1 = 12 · 0.1 and j2 = 144 · 0.1.
  rcRelax(5, 0, 2, 24, 0.1, result);
  expect(result).toMatchObject({ v1: 12, vInf: 12, j1: expect.closeTo(1.2), j2: expect.closeTo(14.4) });
  rcRelax(5, 1, 0, 0, 0.1, result);
  expect(result).toMatchObject({ v1: 5, vInf: 5, j1: 0.5, j2: 2.5 });
});

test.each([
  ["all the time", 400, 5, 1e-8],
  ["until it has fallen too low", 400, 0, 5e-7],
  ["never", 30, 0, 5e-7],
  ["from when it has risen enough", 0, 700, 5e-7],
])("a bridge wire gathers what comes at its firing power: %s", (_, start, i, time) => {
  // The load reaches 2e4 W where 10 · V² does, at about 44.7 V; the last case crosses it while
  // rising toward 700 / 10 = 70 V.
  const [c, g, load, least] = [1e-6, 10, 10, 2e4];
  const expected = sum(start, c, g, i, time, (v) => (load * v * v >= least ? load * v * v : 0));
  expect(ebwDriveEnergy(start, c, g, i, time, load, least)).toBeCloseTo(expected, 4);
});

test("a detonator forgets small doses, but a steady power that is high enough fires it", () => {
  let gathered = 0;
  for (let k = 0; k < 1000; k++) gathered = leakyIntegrate(gathered, 0, 0.5, 1e-4, 0.005, 0.003);
  expect(gathered).toBeCloseTo(0.0025, 6);
  // Continues from about 0.0025; 0.7 · 0.005 = 0.0035 lies above the threshold of 0.003, whereas
  // 0.5 · 0.005 stayed below.
  for (let k = 0; k < 1000 && gathered < 0.003; k++) gathered = leakyIntegrate(gathered, 0, 0.7, 1e-4, 0.005, 0.003);
  expect(gathered).toBeGreaterThan(0.003);
});
