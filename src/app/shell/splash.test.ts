/*
 * The keyframes are random, so they are tested by what has to hold for each draw; holding back and
 * the stage texts have fixed results.
 */
import { expect, test } from "vitest";
import { heldProgress, splashKeyframes, splashProgress, splashStage } from "./splash";

test("every start takes another way from nothing to full, in the same time and never back", () => {
  const halfway = new Set<number>();
  for (let run = 0; run < 200; run++) {
    const keyframes = splashKeyframes();
    const shown = Array.from({ length: 241 }, (_, n) => splashProgress(keyframes, 10 * n));
    expect(shown[0]).toBe(0);
    // Samples lie 10 ms apart, so 204 is 2040 ms: 0.85 of 2400, where the random part ends at 0.9.
    expect(shown[204]).toBeCloseTo(0.9);
    expect(shown[239]).toBeLessThan(1);
    expect(shown[240]).toBe(1);
    expect(shown.every((progress, n) => n === 0 || progress >= shown[n - 1])).toBe(true);
    halfway.add(shown[120]);
  }
  expect(halfway.size).toBeGreaterThan(100);
});

test("the bar waits for the library, but not for ever, and never says that all is ready before it is", () => {
  const keyframes = splashKeyframes();
  expect(heldProgress(keyframes, 2400, true)).toBe(1);
  expect(heldProgress(keyframes, 1000, false)).toBe(splashProgress(keyframes, 1000));
  // Not ready, the bar stays at 0.92 through 5999 ms and is let go at 6000.
  expect([2400, 5999, 6000].map((elapsed) => heldProgress(keyframes, elapsed, false))).toEqual([0.92, 0.92, 1]);
  // 0.92 still reads as the scene, because the ready text begins at 0.97.
  expect([0, 0.249, 0.25, 0.92, 1].map(splashStage)).toEqual([
    "splash.engine",
    "splash.engine",
    "splash.materials",
    "splash.scene",
    "splash.ready",
  ]);
});
