/*
 * Checks how a key map is repaired from stored data, how rebinding moves a key from one action to
 * another, and how the names of a pressed key are looked up in the result.
 */
import { describe, expect, test } from "vitest";
import {
  actionForKey,
  keyLabel,
  PAINT_KEY_DEFAULTS,
  type PaintAction,
  rebindPaintKey,
  sanitizeKeyMap,
} from "./paintKeys";

describe("a stored map of keys", () => {
  test.each<[stored: Record<string, unknown>, keys: Partial<Record<PaintAction, string>>]>([
    [{}, {}],
    [
      { brush: "B", line: "b" },
      { brush: "b", line: "l" },
    ],
    [{ brush: "l" }, { brush: "l", line: "" }],
    [{ brush: "Enter", line: " ", rect: 5 }, {}],
    // The eraser has taken what the brush would fall back to.
    [
      { brush: 5, eraser: "b" },
      { brush: "", eraser: "b" },
    ],
    [{ brush: "" }, { brush: "" }],
  ])("%o is repaired", (stored, keys) => {
    // Each row gives only what differs from the defaults.
    expect(sanitizeKeyMap(stored)).toEqual({ ...PAINT_KEY_DEFAULTS, ...keys });
  });
});

test("a key belongs to one action, and what the user bound goes before what stands in its place", () => {
  // The eraser holds "x" by default, so it is left without a key.
  const keys = rebindPaintKey(PAINT_KEY_DEFAULTS, "brush", "x");
  expect(actionForKey(keys, ["x"])).toBe("brush");
  expect(keyLabel(keys.eraser)).toBe("-");
  expect(keyLabel(keys.smaller)).toBe("[");
  // "b" went free when the brush moved, and the empty text must not find the eraser, whose entry
  // is empty too.
  for (const unbound of ["b", ""]) expect(actionForKey(keys, [unbound])).toBeUndefined();
  expect(actionForKey(keys, ["я", "x"])).toBe("brush");
  // The order of the names decides: "я" comes first and wins as soon as an action has it.
  expect(actionForKey(rebindPaintKey(keys, "line", "я"), ["я", "x"])).toBe("line");
  // Two actions without a key don't take it from each other.
  expect(rebindPaintKey(keys, "line", "")).toMatchObject({ eraser: "", line: "" });
});
