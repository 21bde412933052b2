/*
 * Feeds a stepped clock to the pace and checks the rate it settles on.
 */
import { expect, test } from "vitest";
import { PlaybackPace } from "./playbackPace";

test.each([1, 5, 20])("the pace is right where a step of the simulation lasts for %i frames", (frames) => {
  const pace = new PlaybackPace();
  for (let frame = 0; frame < 60 * frames; frame++) pace.advance(1e-6 * Math.floor(frame / frames), 0.02 * frame);
  expect(pace.rate * frames).toBeCloseTo(5e-5, 6);
  // With no earlier step to measure from, the next jump must leave the rate alone.
  pace.clear();
  pace.advance(1e-4, 100);
  expect(pace.rate * frames).toBeCloseTo(5e-5, 6);
});
