/*
 * Checks the words and numbers that the editor shows by calling its helpers directly, without
 * rendering a component. Numbers are read and written, a criticality result is turned into a
 * sentence, and the palette's groups, short names and key hints are compared with fixed results.
 * The tests share no state. The sizes and sentences are expected in English form, so they depend
 * on the language in force.
 */
import { describe, expect, test } from "vitest";
import { MATERIALS, materialIndex } from "../../sim/state/materials/materials";
import type { CriticalityResult } from "../analysis/criticality";
import { formatMillimetres, parseLooseNumber } from "./looseNumbers";
import { paletteGroups, shortName } from "./MaterialPalette";
import { criticalityMessage } from "./messages";
import { keyHint } from "./ToolColumn";

// With a comma present the points are dropped, so "1.234,5" becomes "1234,5" and then 1234.5. Only
// the first comma turns into a point: "1,2,3" ends as "1.2,3", which is no number.
test.each([
  ["1.234,5", 1234.5],
  ["1,5", 1.5],
  [" 2 000 ", 2000],
  ["1,2,3", Number.NaN],
  ["", Number.NaN],
])("%j is read as %d", (text, value) => {
  expect(parseLooseNumber(text)).toBe(value);
});

test("sizes have as many digits as say something", () => {
  expect([9.876, 98.76, 987.6, 12_345].map((value) => formatMillimetres(value))).toEqual([
    "9.88",
    "98.8",
    "988",
    "12,345",
  ]);
  expect(formatMillimetres(12_345, false)).toBe("12345");
});

describe("the message on a fissile cluster", () => {
  // Only the ratio varies; the spans stay fixed and need not match it. The gap is 52 − 19.6 = 32.4
  // mm, told as 32 mm.
  const cluster = (ratio: number): CriticalityResult => ({
    ratio,
    material: MATERIALS[materialIndex("pu239")],
    span: 0.0196,
    criticalSpan: 0.052,
  });
  test.each([
    [1, "from 52 mm"],
    [0.85, "32 mm short"],
    [0.846, "85% of the 52 mm"],
    [0.45, "45%"],
    [0.44, "fizzle"],
  ])("at %d of the critical size says “%s”", (ratio, text) => {
    const message = criticalityMessage(cluster(ratio));
    expect(message).toContain(text);
    expect(message).toContain("19.6 mm");
    expect(message.includes("short")).toBe(ratio === 0.85);
  });
});

test("the palette finds materials by name and id, and orders electrical parts by their use", () => {
  const steels = paletteGroups(" STEEL ").flatMap(({ items }) => items.map(({ material }) => material.id));
  expect(steels).toContain("steel_rha");
  expect(steels).not.toContain("copper");
  expect(paletteGroups("no such thing")).toEqual([]);
  const parts = paletteGroups("").find(({ category }) => category === "electrical")?.items ?? [];
  const place = (id: string) => parts.findIndex(({ material }) => material.id === id);
  const order = ["wire_red", "battery", "photocell", "delay_line", "lamp"].map(place);
  expect(order).toEqual(order.toSorted((a, b) => a - b));
  // A missing part has place −1, which could still pass as sorted at the front of the list.
  expect(order).not.toContain(-1);
});

test("labels are short, and tooltips name the keys", () => {
  expect([shortName("Mild steel (A36)"), shortName("低碳钢（A36）"), shortName("Lead")]).toEqual([
    "Mild steel",
    "低碳钢",
    "Lead",
  ]);
  expect([keyHint("h", "Esc"), keyHint("", "Esc"), keyHint("")]).toEqual([" (H · Esc)", " (Esc)", ""]);
});
