/*
 * Pins down the geometry of the canvas view with numbers worked out by hand: fitting, zooming
 * about a point, wheel factors and the way from screen to cell. The tests start from `fitted`,
 * which lets `fitView` overwrite a throwaway view, so a change to the margins there also shifts
 * the expectations of the zoom and cell tests.
 */
import { expect, test } from "vitest";
import { newGrid } from "../../content/pixelSheet";
import { type CanvasView, cellAt, fitView, minZoom, wheelZoom, zoomCanvasAt } from "./view";

const SHEET = newGrid(300, 200, 0.005);
const BOX = { width: 1440, height: 900 };

function fitted(insetTop: number, art = SHEET, box = BOX): CanvasView {
  const view = { zoom: 4, raw: 4, x: 0, y: 0 };
  fitView(view, art, box, insetTop);
  return view;
}

test("a fitted sheet is centred in what bars and marks leave free, whole pixels a cell where it can be", () => {
  // 874 pixels of height are free, and 0.94 * 874 / 200 = 4.1 is cut to 4. That leaves (874 - 800)
  // / 2 = 37 above.
  expect(fitted(0)).toEqual({ zoom: 4, raw: 4, x: 120, y: 37 });
  // 56 + 36 pixels are taken above and 56 below.
  expect(fitted(56)).toEqual({ zoom: 3, raw: 3, x: 270, y: 168 });
  const large = newGrid(2048, 2048, 0.005);
  expect(fitted(0, large).zoom).toBeCloseTo((0.94 * 874) / 2048, 12);
  expect(fitted(0, newGrid(8, 8, 0.005)).zoom).toBe(48);
  expect(minZoom(large, BOX)).toBeCloseTo(450 / 2048, 12);
  expect(minZoom(SHEET, { width: 0, height: 0 })).toBe(0.5);
});

test("zooming keeps the point under the pointer, within limits and in whole pixels from 3 on", () => {
  const view = fitted(0);
  const zooms: number[] = [];
  // The raw zoom runs 4.4, 4.84, 2.42, 2.178 and then meets both limits.
  for (const factor of [1.1, 1.1, 0.5, 0.9, 100, 1e-6]) {
    const before = [(500 - view.x) / view.zoom, (400 - view.y) / view.zoom];
    zoomCanvasAt(view, 0.5, 500, 400, factor);
    expect((500 - view.x) / view.zoom).toBeCloseTo(before[0], 9);
    expect((400 - view.y) / view.zoom).toBeCloseTo(before[1], 9);
    zooms.push(view.zoom);
  }
  // Steps too small for a whole pixel add up.
  expect(zooms).toEqual([4, 5, expect.closeTo(2.42, 9), expect.closeTo(2.178, 9), 48, 0.5]);
});

test("one turn of the wheel zooms by a quarter at most", () => {
  expect([wheelZoom(100, false), wheelZoom(3, true), wheelZoom(-10, false), wheelZoom(-500, false)]).toEqual([
    expect.closeTo(0.8, 12),
    expect.closeTo(0.8, 12),
    expect.closeTo(Math.exp(0.12), 12),
    expect.closeTo(1.25, 12),
  ]);
});

test("rows are counted from below, also outside the sheet", () => {
  const view = fitted(0);
  expect(cellAt(view, SHEET, 120, 37)).toEqual([0, 199]);
  // The sheet ends 800 pixels below 37, so 837 is the first position under it.
  expect(cellAt(view, SHEET, 119, 36 + 801)).toEqual([-1, -1]);
});
