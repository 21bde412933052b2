/*
 * Checks the pixel geometry of the editing marks: arrow lengths, speed labels, the button row and
 * the spin arc. The functions take plain numbers and return positions or path text, so no page or
 * camera is needed.
 */
import { expect, test } from "vitest";
import { arrowLengthPx, buttonRow, labelPlace, longestArrow, spinMark } from "./layout";

test("arrows tell the speed, and stay in proportion to the target", () => {
  // Speeds are clamped to 5 to 8000 before the logarithm, so 0 is allowed. For 1000 the share is
  // ln 200 / ln 1600, about 0.718, and 30 + 165 * 0.718 gives 148.
  expect([0, 5, 1000, 8000, 20_000].map(arrowLengthPx).map(Math.round)).toEqual([30, 30, 148, 195, 195]);
  expect([0, 20, 100, 900].map(longestArrow).map(Math.round)).toEqual([195, 36, 140, 195]);
});

test.each([
  ["right", 0, "below"],
  ["left", Math.PI, "below"],
  ["up", Math.PI / 2, "right"],
  ["down", -Math.PI / 2, "right"],
])("the speed stands beside the tip of an arrow that points %s", (_, angle, side) => {
  const { x, y, halfWidth } = labelPlace([0, 0], angle, "800 m/s");
  // Half the text's height is 7, so a label below sits 23 pixels away; one at the right needs half
  // its width instead, 7 * 6.7 / 2 = 23.45.
  const [awayX, awayY] = side === "below" ? [0, 16 + 7] : [16 + halfWidth, 0];
  expect(x).toBeCloseTo(awayX, 9);
  expect(y).toBeCloseTo(awayY, 9);
});

/**
 * The row's centres must stay between y = 60 + 18 = 78 and 600 - 18 = 582.
 */
const VIEW = { width: 800, height: 600, covered: 60 };

test.each([
  ["below", [300, 200, 400, 300], true, [350, 324]],
  ["above", [300, 200, 400, 300], false, [350, 176]],
  ["below when the header leaves no room above", [300, 90, 400, 190], false, [350, 214]],
  ["above when there is no room below", [300, 400, 400, 580], true, [350, 376]],
  ["under the header when there is room nowhere", [300, 80, 400, 590], true, [350, 78]],
  ["inside a ring that fills the view", [-50, -50, 850, 650], false, [400, 582]],
  ["with the first button on screen", [-90, 200, 10, 300], true, [54, 324]],
  ["with the last button on screen", [780, 200, 880, 300], true, [746, 324]],
] as const)("the buttons stand %s", (_, ring, below, middle) => {
  // The middle button stands for the row; its neighbours are 36 pixels to either side, which keeps
  // its x between 54 and 746.
  expect(buttonRow(ring, below, VIEW)[1]).toEqual(middle);
});

test("a spin arc turns the way the shot does", () => {
  // Both begin at the tail of a shot that flies right: above it for a turn to the left, below it for one to the right.
  expect(spinMark([0, 0], 0, 50, 14).arc).toBe("M -7.7 -18.5 A 20 20 0 1 0 18.5 -7.7");
  // Only the sign of the spin counts: it mirrors the start and end points and flips the sweep
  // flag, while the radius stays 14 + 6 = 20.
  expect(spinMark([0, 0], 0, -50, 14).arc).toBe("M -7.7 18.5 A 20 20 0 1 1 18.5 7.7");
});
