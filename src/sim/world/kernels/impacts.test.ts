/*
 * Feeds blows to `noteImpact` and checks which events `flushImpacts` makes of them: merged by
 * place, limited to four places, and kept out of the upper half of the queue.
 */
import { expect, test } from "vitest";
import { SIM_EVENT } from "../../state/codes";
import { SimState } from "../../state/SimState";
import { noteImpact } from "./contactLaw";
import { flushImpacts } from "./impacts";

const SIZES = { N: 1, B: 1, BIN: 1, C: 1, BM: 1, hashSize: 4096 };

function queued(state: SimState): number[][] {
  return Array.from({ length: state.eventCount }, (_, k) => [...state.events.subarray(4 * k, 4 * k + 4)]);
}

test("blows near each other become one impact at their energy-weighted place", () => {
  const state = new SimState(SIZES);
  noteImpact(state, 0, 0, 1, 4);
  noteImpact(state, 1, 1, 3, 4);
  // The first two merge at (0 * 1 + 1 * 3) / 4 = 0.75. This one stays apart: its squared distance
  // from the first blow is exactly the limit of 4.
  noteImpact(state, 2, 0, 5, 4);
  flushImpacts(state);
  expect(queued(state)).toEqual([
    [SIM_EVENT.IMPACT, 0.75, 0.75, 4],
    [SIM_EVENT.IMPACT, 2, 0, 5],
  ]);
  flushImpacts(state);
  expect(state.eventCount).toBe(2);
});

test("a fifth place joins the nearest of the four", () => {
  const state = new SimState(SIZES);
  for (const x of [0, 10, 20, 30]) noteImpact(state, x, 0, 1, 1);
  // Too far from 20 to merge by distance, yet it ends there: (20 + 24) / 2 = 22.
  noteImpact(state, 24, 0, 1, 1);
  flushImpacts(state);
  expect(queued(state).map((event) => event[1])).toEqual([0, 10, 22, 30]);
});

test("impacts leave half of the event queue to others", () => {
  const state = new SimState(SIZES);
  // One place is left below the limit of 2048, so the second blow is dropped.
  state.eventCount = 2047;
  for (const x of [0, 10]) noteImpact(state, x, 0, 1, 1);
  flushImpacts(state);
  expect(state.eventCount).toBe(2048);
});
