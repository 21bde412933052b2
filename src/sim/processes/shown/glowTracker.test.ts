/*
 * Runs fills through `GlowTracker`, a begin, the offers and then a frame, and compares the
 * particle numbers that lead the six-value records. The block is shared but only read, so what
 * carries over between fills lies in the tracker.
 */
import { expect, test } from "vitest";
import { PARTICLE_FLAGS } from "../../state/codes";
import { bakeBlocks } from "../testScene";
import { GlowTracker } from "./glowTracker";

const { ALIVE, SPENT } = PARTICLE_FLAGS;
const { state } = bakeBlocks(0.001, [{ material: "steel_mild", box: [0, 0, 0.04, 0.04] }]);

/** The particles shown after a fill that offers those from `from` up to `to`. */
function shown(glow: GlowTracker, from: number, to: number, flags: number = ALIVE): number[] {
  glow.begin();
  for (let i = from; i < to; i++) glow.offer(i, flags);
  const records = glow.frame(state, true) ?? new Float32Array(0);
  return [...records].filter((_, at) => at % 6 === 0);
}

function tracker(): GlowTracker {
  const glow = new GlowTracker();
  glow.reset(state);
  return glow;
}

test("fragments keep their trails as long as they glow, and new ones take the free places", () => {
  const glow = tracker();
  const first = shown(glow, 0, 1000);
  expect(new Set(first).size).toBe(128);
  // The first 128 offers fill the places and later ones replace some at random, so the sample
  // reaches past 500.
  expect(Math.max(...first)).toBeGreaterThan(500);
  expect(shown(glow, 0, 1000)).toEqual(first);
  const kept = first.filter((i) => i >= 500);
  const next = shown(glow, 500, 1000);
  expect(next.slice(0, kept.length)).toEqual(kept);
  expect(new Set(next).size).toBe(128);
  // What was tracked is 500 or above and not offered now, so 2 and 3 take the first places in
  // order.
  expect(shown(glow, 2, 4)).toEqual([2, 3]);
});

test("every run chooses the same fragments", () => {
  expect(shown(tracker(), 0, 1000)).toEqual(shown(tracker(), 0, 1000));
});

test("nothing glows when no time has passed, nor what has burnt out", () => {
  const glow = tracker();
  expect(shown(glow, 0, 10, ALIVE | SPENT)).toEqual([]);
  glow.begin();
  // A valid candidate waits, so the null comes from `advanced` alone.
  glow.offer(1, ALIVE);
  expect(glow.frame(state, false)).toBeNull();
});
