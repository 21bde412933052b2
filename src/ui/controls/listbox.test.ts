/*
 * Checks the key steps and the placement arithmetic as plain numbers, without a page.
 */
import { expect, test } from "vitest";
import { listboxMove, placeListbox } from "./listbox";

test.each([
  ["ArrowDown", -1, 5, 0],
  ["ArrowDown", 1, 5, 2],
  ["ArrowDown", 4, 5, 4],
  ["ArrowUp", -1, 5, 4],
  ["ArrowUp", 0, 5, 0],
  ["Home", 3, 5, 0],
  ["End", 0, 5, 4],
  ["a", 2, 5, -1],
  ["ArrowDown", -1, 0, -1],
])("%s from row %i of %i leads to %i", (key, active, count, next) => {
  expect(listboxMove(key, active, count)).toBe(next);
});

const button = (left: number, top: number, bottom: number, width = 200) => ({ left, top, bottom, width });

// In the first row 686 − 636 − 8 leaves 42 below against 592 above, so the top is 600 − 2 − 248 =
// 350. The second has 192 below, which passes the 160 that suffice. In the last, left is held to
// 400 − 8 − 120 = 272.
test.each([
  ["opens upwards where there is more room", button(20, 600, 636), 248, [1000, 686], { top: 350, maxHeight: 248 }],
  ["opens downwards with enough room", button(20, 600, 636), 248, [1000, 836], { top: 638, maxHeight: 192 }],
  ["keeps a height that can be used", button(20, 38, 62), 248, [1000, 100], { maxHeight: 80 }],
  ["stays inside the window", button(310, 100, 136, 90), 88, [400, 800], { left: 272, minWidth: 120 }],
])("the list %s", (_name, rect, height, [viewWidth, viewHeight], expected) => {
  expect(placeListbox(rect, height, viewWidth, viewHeight)).toMatchObject(expected);
});
