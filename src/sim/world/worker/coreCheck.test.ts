/*
 * Holds the byte comparison of `compareRuns` against two worlds of the same shot, once alike and
 * once with one particle changed, and lets the warm-up run through.
 */
import { expect, test } from "vitest";
import { blockScene } from "../../processes/testScene";
import { SimWorld } from "../SimWorld";
import { type CheckResult, compareRuns } from "./coreCheck";
import type { SlicedWork } from "./slicedWork";
import { warmupRuns } from "./warmup";

const SHOT = blockScene(0.001, [
  { material: "steel_rha", box: [0, -0.008, 0.004, 0.008], anchored: true },
  { material: "tungsten", box: [-0.0085, -0.002, -0.0005, 0.002], velocity: [1500, 0], kind: "projectile" },
]);

/**
 * Drives sliced work to its end without a pause, and gives back what the generator returns.
 */
function finish<Result>(work: SlicedWork<Result>): Result {
  for (;;) {
    const progress = work.next();
    if (progress.done) return progress.value;
  }
}

/** Runs a shot in two worlds; the second gets one particle that is a hair warmer. */
function compare(warmth: number): CheckResult {
  const worlds = [new SimWorld(), new SimWorld()] as const;
  for (const world of worlds) world.load(SHOT);
  const { state } = worlds[1];
  if (state) state.temp[20] += warmth;
  return finish(compareRuns(...worlds));
}

test("the check of the compiled core sees the smallest difference between two runs, and none where there is none", () => {
  const alike = compare(0);
  // Equal worlds go through all 80 substeps. The changed one is caught at 20, the first substep at
  // which bytes are compared.
  expect(alike).toMatchObject({ same: true, substeps: 80, firstDiffByte: -1 });
  expect(alike.broken).toBeGreaterThan(0);
  const different = compare(1e-4);
  expect(different).toMatchObject({ same: false, substeps: 20 });
  // Above 0, because 0 is also the answer for states of unequal length.
  expect(different.firstDiffByte).toBeGreaterThan(0);
});

test("every shot of the warm-up runs to its end", () => {
  expect(() => finish(warmupRuns())).not.toThrow();
});
