/*
 * Makes sure that ids in the target list are unique, and names repeats.
 */
import { expect, test } from "vitest";
import { TARGETS } from "./catalogue";

test("no two targets share an id", () => {
  const ids = TARGETS.map(({ id }) => id);
  expect(ids.filter((id, n) => ids.indexOf(id) !== n)).toEqual([]);
});
