/*
 * Paints swatches into plain arrays, so no page is needed, and tells their patterns apart by the
 * red channel alone.
 */
import { expect, test } from "vitest";
import { materialIndex } from "../../sim/state/materials/materials";
import { paintSwatch, SWATCH_SIZE } from "./materialSwatch";

/** The red of each pixel, row by row. */
function redRows(id: string): number[][] {
  const pixels = new Uint8ClampedArray(4 * SWATCH_SIZE ** 2);
  paintSwatch(pixels, materialIndex(id));
  const reds = Array.from({ length: SWATCH_SIZE ** 2 }, (_, k) => pixels[4 * k]);
  return Array.from({ length: SWATCH_SIZE }, (_, y) => reds.slice(y * SWATCH_SIZE, (y + 1) * SWATCH_SIZE));
}

const mean = (values: readonly number[]) => values.reduce((sum, value) => sum + value) / values.length;

test("wood is drawn in fibres, steel in grains", () => {
  // Each pixel is held against the first of its group of three: x = 7 against x = 6.
  const fibres = (id: string) => redRows(id).every((row) => row.every((red, x) => red === row[x - (x % 3)]));
  expect(fibres("wood_oak")).toBe(true);
  expect(fibres("muscle")).toBe(true);
  expect(fibres("steel_rha")).toBe(false);
});

test("gold shines along its diagonal", () => {
  const rows = redRows("gold");
  const along = (sum: number) => mean(rows.flatMap((row, y) => row.filter((_, x) => x + y === sum)));
  // The shine peaks where x + y is 12; sums 3 and 21 lie nine to either side, where it has faded.
  expect(along(12)).toBeGreaterThan(along(3) + 20);
  expect(along(12)).toBeGreaterThan(along(21) + 20);
});
