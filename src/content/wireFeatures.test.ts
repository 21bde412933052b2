/*
 * Measures small sheets drawn with letters and compares the width found with the expected number
 * of cells. The later tests cover what the cached variant relies on: a sheet repainted in place
 * must give another hash, or its old width would be returned.
 */
import { expect, test } from "vitest";
import type { PixelArt } from "../scene/sceneTypes";
import { sheet } from "../sim/state/testSheet";
import { hashBytesPair, wireFeatureCells, wireFeatureCellsCached } from "./wireFeatures";

test.each<[string, number, PixelArt]>([
  ["a wire one cell wide", 1, sheet("rrrrr")],
  ["a wire two cells wide", 2, sheet("rrrrr", "rrrrr")],
  ["a block", 4, sheet("rrrrr", "rrrrr", "rrrrr", "rrrrr", "rrrrr")],
  ["two blocks joined by a neck", 1, sheet("rrr.rrr", "rrrrrrr", "rrr.rrr")],
  [
    "a thick wire that meets a battery along three cells",
    3,
    sheet("rrrr....", "rrrrBBBB", "rrrrBBBB", "rrrrBBBB", "....BBBB"),
  ],
  ["wires that touch at a corner", 1, sheet("...rrr", "...rrr", "...rrr", "bbb...", "bbb...", "bbb...")],
  ["thin metal soldered to a thick wire", 1, sheet("rrrs", "rrr.", "rrr.")],
  ["a thick wire beside loose thin metal", 3, sheet("rrr.s", "rrr.s", "rrr.s")],
  ["metal alone", Number.POSITIVE_INFINITY, sheet("sss")],
  ["insulated metal", Number.POSITIVE_INFINITY, sheet("spp")],
])("%s asks for a lattice that fills %d cells", (_, cells, art) => {
  expect(wireFeatureCells(art)).toBe(cells);
});

test("a repainted sheet is measured again", () => {
  const art = sheet("rrrrr", "rrrrr");
  expect(wireFeatureCellsCached(art)).toBe(2);
  // The array stays the same object, so only its hash can tell that one row is now a cell shorter.
  art.data[4] = 0;
  expect(wireFeatureCellsCached(art)).toBe(1);
});

test("every byte of a sheet counts in its hash, wherever the array starts", () => {
  // Offset 0 is read as two words and three single bytes, offset 1 byte by byte.
  for (const offset of [0, 1]) {
    const bytes = new Uint8Array(new ArrayBuffer(16), offset, 11);
    const hashes = new Set([hashBytesPair(bytes).join()]);
    for (let k = 0; k < bytes.length; k++) {
      bytes[k] = 7;
      hashes.add(hashBytesPair(bytes).join());
      bytes[k] = 0;
    }
    // One hash for all zeros and one for each of the 11 changed bytes.
    expect(hashes.size).toBe(12);
  }
});
