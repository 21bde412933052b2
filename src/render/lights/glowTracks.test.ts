/*
 * Feeds made-up frames to the tracker and compares the segments it cuts. Simulated time runs 300
 * times slower than wall time here, while trail length is given in wall time, so the expected
 * values also depend on the measured pace. Each test needs its own tracker, because tracks and
 * pace carry over from frame to frame.
 */
import { expect, test } from "vitest";
import { GlowTracks, SEGMENT_FLOATS } from "./glowTracks";

const EVERYWHERE = { x: 0, y: 0, zoom: 1, width: 1e6, height: 1e6 };
/** Simulated seconds in a second of wall time, as a run begins. */
const PACE = 1 / 300;

/** A particle that flies to the right at 300 m/s. */
const at = (id: number, x: number, kelvin = 2000) => [id, x, 0, 300, 0, kelvin];

/** Feeds frames at an even pace, `step` seconds of wall time apart; null for a frame that never came. */
function feedAll(tracks: GlowTracks, frames: readonly (number[] | null)[], step: number, from = 0): void {
  frames.forEach((glow, k) => {
    const t = from + k * step;
    if (glow) tracks.feed(glow.length > 0 ? Float32Array.from(glow) : null, t * PACE, t);
  });
}

function segmentsOf(tracks: GlowTracks, camera = EVERYWHERE): number[][] {
  const count = tracks.cut(camera);
  // The spread copies each row, as the next cut writes into the same array.
  return Array.from({ length: count }, (_, k) => [
    ...tracks.segments.subarray(k * SEGMENT_FLOATS, (k + 1) * SEGMENT_FLOATS),
  ]);
}

const close = (values: number[]) => values.map((value) => expect.closeTo(value, 3));

test("a trail covers 0.26 s of wall time, its last segment cut there", () => {
  const tracks = new GlowTracks();
  // The first segment spans 0.1 s, of which 0.04 s is too old, so 0.4 of it is cut: x starts at
  // 0.04 and the temperature at 1000 + 0.4 × 400 = 1160.
  feedAll(tracks, [at(5, 0, 1000), at(5, 0.1, 1400), at(5, 0.2, 1800), at(5, 0.3, 2000)], 0.1);
  // The oldest point is 0.3 s old, 0.04 s too much.
  expect(segmentsOf(tracks)).toEqual([
    close([0.04, 0, 0.1, 0, 1, 0.2 / 0.26, 1160, 1400]),
    close([0.1, 0, 0.2, 0, 0.2 / 0.26, 0.1 / 0.26, 1400, 1800]),
    close([0.2, 0, 0.3, 0, 0.1 / 0.26, 0, 1800, 2000]),
  ]);
  // The left edge is at 5 − 4.65 = 0.35, past the trail's end at 0.3; a width of 950 moves it to
  // 0.25.
  expect(segmentsOf(tracks, { x: 5, y: 0, zoom: 100, width: 930, height: 100 })).toEqual([]);
  expect(segmentsOf(tracks, { x: 5, y: 0, zoom: 100, width: 950, height: 100 })).toHaveLength(1);
});

test("trails freeze with the simulation and go when it begins again", () => {
  const tracks = new GlowTracks();
  feedAll(tracks, [at(5, 0), at(5, 0.1)], 0.1);
  const trail = segmentsOf(tracks);
  // No simulated time has passed, so the newest point is overwritten and none is added.
  tracks.feed(Float32Array.from(at(5, 0.1)), 0.1 * PACE, 0.2);
  tracks.feed(null, 0.1 * PACE, 9);
  expect(segmentsOf(tracks)).toEqual(trail);
  expect([tracks.pace.runsAt(0.3), tracks.pace.runsAt(0.4)]).toEqual([true, false]);
  tracks.feed(null, 0, 9.1);
  expect(tracks.size).toBe(0);
});

// At 300 m/s a step of 0.1 s allows 0.3 m plus four lattice spacings, 0.304 m in all, so 0.4 m is
// a jump. An absence of 0.6 s exceeds twice the trail time, 0.52 s.
test.each([
  ["jumps", [at(5, 0), at(5, 0.1), at(5, 0.5), at(5, 0.6)], 1],
  ["was away for long", [at(5, 0), at(5, 0.1), null, null, null, null, null, at(5, 0.7), at(5, 0.8)], 1],
  ["is gone", [at(5, 0), at(5, 0.1), [], [], []], 0],
])("a particle that %s has no trail across the gap", (_, frames, segments) => {
  const tracks = new GlowTracks();
  feedAll(tracks, frames, 0.1);
  expect(segmentsOf(tracks)).toHaveLength(segments);
});

test("among too many particles the one seen longest ago loses its trail", () => {
  const tracks = new GlowTracks();
  const many = Array.from({ length: 384 }, (_, id) => id);
  feedAll(tracks, [many.flatMap((id) => at(id, 0)), many.slice(1).flatMap((id) => at(id, 0.01)), at(999, 0)], 0.01);
  expect(tracks.size).toBe(384);
  // Particles 1 to 383 tie as seen longest ago, and one makes room. Particles 999 and 0 have a
  // single point each, hence no segment.
  feedAll(tracks, [at(0, 0.03)], 0.01, 0.03);
  // Only particle 0 starts anew.
  expect(segmentsOf(tracks)).toHaveLength(383 - 1);
});
