import { expect, test } from "vitest";
import { PlaybackPace } from "./playbackPace";

test.each([1, 5])(
  "the pace is right where a step of the simulation lasts for %i frames, and after a pause",
  (frames) => {
    const pace = new PlaybackPace();
    let steps = 0;
    let t = 0;
    const play = (count: number) => {
      for (let frame = 0; frame < count * frames; frame++) {
        if (frame % frames === 0) steps++;
        t += 0.02;
        pace.advance(1e-6 * steps, t);
      }
      return pace.rate * frames;
    };
    expect(play(60)).toBeCloseTo(5e-5, 6);
    t += 10;
    expect(play(1)).toBeCloseTo(5e-5, 6);
  },
);

test("the pace is right where each step takes longer than a short pause, and a new run keeps it", () => {
  const pace = new PlaybackPace();
  for (let step = 1; step <= 60; step++) pace.advance(1e-6 * step, 0.4 * step);
  expect(pace.rate).toBeCloseTo(2.5e-6, 7);
  pace.clear();
  pace.advance(1e-4, 100);
  expect(pace.rate).toBeCloseTo(2.5e-6, 7);
});
