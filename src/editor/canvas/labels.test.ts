/*
 * Holds the scale bar and the size texts to exact results, with cell sizes in metres and zoom in
 * pixels per cell.
 */
import { expect, test } from "vitest";
import { cellSizeText, type SizeLabel, scaleBar, sizeText } from "./labels";

test("the scale has a round length that can be read off", () => {
  const bars = [
    [0.005, 4],
    [0.0005, 30],
    [0.02, 0.5],
    [0.00005, 48],
  ].map(([cell, zoom]) => scaleBar(cell, zoom));
  // Width over zoom gives the cells: 160 / 4 = 40 cells of 5 mm make 200 mm.
  expect(bars).toEqual([
    { width: 160, text: "200 mm" },
    { width: 120, text: "2 mm" },
    { width: 125, text: "5 m" },
    { width: expect.closeTo(192, 9), text: "0.2 mm" },
  ]);
  expect([0.005, 0.0005, 0.00005].map(cellSizeText)).toEqual([
    "5.0 mm per cell",
    "0.50 mm per cell",
    "0.05 mm per cell",
  ]);
});

test("a shape being drawn tells its size in the world", () => {
  // Rectangles and ellipses count both end cells, so 0 to 299 is 300 × 5 mm = 1.50 m; a line
  // counts steps, 29 × 5 mm = 145 mm.
  const cases: [SizeLabel["tool"], end: [number, number], cell: number, text: string][] = [
    ["line", [29, 0], 0.005, "145 mm · 0°"],
    ["line", [0, -1], 0.001, "1.0 mm · -90°"],
    ["ellipse", [-29, 29], 0.005, "⌀ 150 mm"],
    ["ellipse", [29, 9], 0.005, "150 mm × 50 mm"],
    ["rect", [299, 1], 0.005, "1.50 m × 10 mm"],
    ["rect", [199, 199], 0.01, "2 m × 2 m"],
  ];
  for (const [tool, end, cell, text] of cases) expect(sizeText({ tool, start: [0, 0], end }, cell)).toBe(text);
});
