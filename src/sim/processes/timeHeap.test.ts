/*
 * Checks the heap against a plain list that is sorted again before each removal.
 */
import { expect, test } from "vitest";
import { TimeHeap } from "./timeHeap";

test("the earliest entry comes out first, also while others still arrive", () => {
  const heap = new TimeHeap();
  const waiting: number[] = [];
  const takeEarliest = () => {
    waiting.sort((a, b) => a - b);
    expect(heap.earliest).toBe(waiting[0]);
    expect(heap.pop()).toBe(waiting.shift());
  };
  for (let k = 0; k < 700; k++) {
    // 701 is prime, so all 700 times differ and the order is unambiguous.
    const time = (k * 389) % 701;
    heap.push(time, time);
    waiting.push(time);
    // Leaves 600 entries, so the arrays of 256 must grow twice.
    if (k % 7 === 6) takeEarliest();
  }
  while (waiting.length > 0) takeEarliest();
  expect(heap.pop()).toBe(-1);
});
