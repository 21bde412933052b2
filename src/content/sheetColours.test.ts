/*
 * Compares the painter's output byte by byte on a tiny sheet, and pins the hash that mottles
 * bedrock to exact numbers, so that a change to either shows here.
 */
import { expect, test } from "vitest";
import { materialById, materialIndex } from "../sim/state/materials/materials";
import { cellHash, paintGrid } from "./sheetColours";

test("a sheet is painted upright, with clear gaps, mottled bedrock and magenta for what has no material", () => {
  const bedrock = materialIndex("bedrock") + 1;
  const data = Uint8Array.of(materialIndex("steel_mild") + 1, bedrock, bedrock, 0, 255, bedrock);
  const image = { data: new Uint8ClampedArray(24) };
  paintGrid(image, { w: 3, h: 2, cell: 1, data });
  const rock = (tone: number) => [tone, tone, tone + 3, 255];
  // Data row 0 is the bottom one, so the picture opens with data row 1.
  expect(Array.from(image.data)).toEqual([
    ...[0, 0, 0, 0],
    ...[255, 0, 255, 255],
    ...rock(92),
    ...[...materialById("steel_mild").color, 255],
    ...rock(92),
    ...rock(132),
  ]);
});

test("the hash of a cell is exact for large sheets too", () => {
  expect(cellHash(0, 0, 0)).toBe(0);
  expect(cellHash(2047, 1999, 9)).toBe(0.9738753878045827);
});
