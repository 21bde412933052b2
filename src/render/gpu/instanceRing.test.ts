/*
 * Checks when a buffer may be patched instead of written whole, and which ranges are then planned.
 * In the usual case the buffer holds fill 11, fills 12 and 13 went to the other buffers, and 14 is
 * new. Planning makes no GL calls, so bare frame descriptions are enough.
 */
import { expect, test } from "vitest";
import { type DirtyUploadInfo, planDirtyUpload } from "./instanceRing";

/** A fill of one of two frames that go round between the threads, with what changed since that frame's last fill. */
function fill(stamp: number, ranges: number[] | null = [], changes: Partial<DirtyUploadInfo> = {}): DirtyUploadInfo {
  // With two frames taking turns, fill 14 lists its changes since 12, so 12, 13 and 14 together
  // cover all that happened after 11.
  const since = ranges ? stamp - 2 : -1;
  return { epoch: 1, stamp, since, ranges: ranges && Uint32Array.from(ranges), count: 1000, ox: 0, oy: 0, ...changes };
}

/** 0-1, 100-101, … */
const spread = (ranges: number) => Array.from({ length: ranges }, (_, k) => [100 * k, 100 * k + 1]).flat();

test.each<[string, (DirtyUploadInfo | null)[], number[] | null]>([
  ["nothing changed", [fill(11), fill(12), fill(13), fill(14)], []],
  [
    "the changes of all frames",
    [fill(11), fill(12, [900, 910]), fill(13, [300, 310]), fill(14, [0, 9])],
    [0, 9, 300, 310, 900, 910],
  ],
  ["ranges that overlap", [fill(11), fill(12, [10, 90]), fill(13, [20, 30]), fill(14, [80, 95])], [10, 95]],
  ["a gap of 64", [fill(11), fill(12), fill(13), fill(14, [0, 10, 74, 80])], [0, 80]],
  ["a gap of 65", [fill(11), fill(12), fill(13), fill(14, [0, 10, 75, 80])], [0, 10, 75, 80]],
  ["ranges past the end", [fill(11), fill(12), fill(13), fill(14, [990, 1100, 1000, 1200])], [990, 1000]],
  ["half of all particles", [fill(11), fill(12), fill(13), fill(14, [0, 500])], [0, 500]],
  ["more than half", [fill(11), fill(12), fill(13), fill(14, [0, 501])], null],
  ["an empty buffer", [null, fill(12), fill(13), fill(14)], null],
  ["an upload between that nothing is known of", [fill(11), fill(12), null, fill(14)], null],
  ["a frame that was written whole", [fill(11), fill(12), fill(13, null), fill(14)], null],
  ["a frame that was never uploaded", [fill(11), fill(12), fill(13), fill(16, [], { since: 15 })], null],
  ["a restart", [fill(11), fill(12), fill(13), fill(14, [], { epoch: 2 })], null],
  ["a moved origin", [fill(11), fill(12), fill(13), fill(14, [], { oy: 8 })], null],
])("a buffer is brought up to date where the changes are known and few: %s", (_, frames, expected) => {
  const [held, older, newer, info] = frames;
  if (!info) throw new Error("the new frame is missing");
  // Leftovers from an earlier plan: they must go even when the answer is false.
  const plan = [7, 8];
  expect(planDirtyUpload(held, [older, newer], info, plan)).toBe(expected !== null);
  expect(plan).toEqual(expected ?? []);
});

test("more than 32 writes would cost more than a whole upload", () => {
  // The ranges start 100 apart, too far to be joined, and 33 of them touch only 33 of 10,000
  // particles. So the number of writes alone decides, and a refused plan is left empty, which
  // counts as 0.
  const count = 10_000;
  const planned = (ranges: number) => {
    const frames = [11, 12, 13].map((stamp) => fill(stamp, [], { count }));
    const plan: number[] = [];
    planDirtyUpload(frames[0], frames.slice(1), fill(14, spread(ranges), { count }), plan);
    return plan.length / 2;
  };
  expect([32, 33].map(planned)).toEqual([32, 0]);
});
