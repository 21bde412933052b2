/*
 * Takes one press of each kind from its start through allowed moves to the moment it is due, then
 * lets it stray.
 */
import { expect, test } from "vitest";
import { LongPress } from "./longPress";

test.each([
  ["touch", 2000, 10],
  ["mouse", 500, 5],
] as const)("a %s press is long after %i ms, unless it strays more than %i pixels", (kind, hold, slop) => {
  const press = new LongPress();
  press.start(7, 100, 100, 1000, kind);
  expect(press.move(8, 500, 500)).toBe(true);
  expect(press.move(7, 100, 100 + slop)).toBe(true);
  expect([press.due(1000 + hold - 1), press.due(1000 + hold)]).toEqual([false, true]);
  // One pixel too far ends the press for good.
  expect(press.move(7, 100, 101 + slop)).toBe(false);
  expect(press.due(1000 + hold)).toBe(false);
});
