/*
 * Checks that an outline is cut where a corner repeats, and that the two-corner crossing is
 * dropped.
 */
import { expect, test } from "vitest";
import { shapePath } from "./shapePath";

test("a ring has an outer and an inner edge, and no line between them", () => {
  const points = [0, 0, 9, 0, 9, 9, 0, 9, 0, 0, 3, 3, 6, 3, 6, 6, 3, 3];
  expect(shapePath({ kind: "polygon", points })).toBe("M 0 0 L 9 0 L 9 9 L 0 9 Z M 3 3 L 6 3 L 6 6 Z");
});
