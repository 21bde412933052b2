/*
 * Holds `compareRuns` to both answers: equal for two worlds loaded alike, different once a single
 * temperature has been nudged. The warm-up shots go through the same `finish` and only have to end
 * without throwing.
 */
import { expect, test } from "vitest";
import { type CheckResult, compareRuns } from "./coreCheck";
import { SimWorld } from "./SimWorld";
import type { SlicedWork } from "./slicedWork";
import { warmupRuns, warmupScenes } from "./warmup";

/**
 * Progress of the single slices is dropped; only the value that comes with `done` counts.
 */
function finish<Result>(work: SlicedWork<Result>): Result {
  for (;;) {
    const progress = work.next();
    if (progress.done) return progress.value;
  }
}

/** Runs the check's scene in two worlds; the second gets one particle that is a hair warmer. */
function compare(warmth: number): CheckResult {
  const worlds = [new SimWorld(), new SimWorld()] as const;
  for (const world of worlds) world.load(warmupScenes[0]);
  const { state } = worlds[1];
  if (state) state.temp[100] += warmth;
  return finish(compareRuns(...worlds));
}

test("the check of the compiled core sees the smallest difference between two runs, and none where there is none", () => {
  const alike = compare(0);
  expect(alike).toMatchObject({ same: true, substeps: 80, firstDiffByte: -1 });
  expect(alike.broken).toBeGreaterThan(0);
  // The warmer particle shows up at 20 substeps, where equal runs go on to 80.
  const different = compare(1e-4);
  expect(different).toMatchObject({ same: false, substeps: 20 });
  expect(different.firstDiffByte).toBeGreaterThan(0);
});

test("every shot of the warm-up runs to its end", () => {
  expect(() => finish(warmupRuns())).not.toThrow();
});
