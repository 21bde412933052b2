/*
 * Checks the boxes of shapes, the rescaling of vector paths and the finished drawings. The pure
 * helpers are compared with exact values, while the drawings are searched for the few attributes
 * that matter, so other styling can change without breaking these tests.
 */
import { expect, test } from "vitest";
import type { Shape, ShapeGeom } from "../../scene/sceneTypes";
import { scaleSvgPath, shapeListBounds, shapesToSvg, shapesToSvgDataUrl } from "./thumbnails";

const STEEL = { type: "material", material: "steel_rha" } as const;
const VOID = { type: "empty" } as const;

/**
 * The sheet is centred on (1, 2) with cells of 0.5. `painted` holds cell indices, counted row by
 * row from the lowest row.
 */
function sheet(w: number, h: number, painted: readonly number[]): ShapeGeom {
  const data = new Uint8Array(w * h);
  for (const cell of painted) data[cell] = 1;
  return { kind: "pixels", x: 1, y: 2, w, h, cell: 0.5, data };
}

/**
 * In the sheet of 4 × 2, cell 5 is column 1 of row 1. The sheet begins at 1 − 1 = 0 and 2 − 0.5 =
 * 1.5, so the cell spans 0.5 to 1 across and 2 to 2.5 upwards.
 */
const boundsCases: readonly (readonly [string, readonly ShapeGeom[], readonly number[]])[] = [
  ["nothing", [], [-0.01, -0.01, 0.01, 0.01]],
  [
    "an upright rectangle turned to lie",
    [{ kind: "rect", x: 0, y: 0, w: 2, h: 1, rot: Math.PI / 2 }],
    [-0.5, -1, 0.5, 1],
  ],
  ["a circle", [{ kind: "circle", x: 1, y: 2, r: 3 }], [-2, -1, 4, 5]],
  ["a capsule from right to left", [{ kind: "capsule", x1: 2, y1: 0, x2: -1, y2: 1, r: 0.5 }], [-1.5, -0.5, 2.5, 1.5]],
  [
    "two polygons",
    [
      { kind: "polygon", points: [0, 0, 1, 3] },
      { kind: "polygon", points: [-2, 1, 0, 0] },
    ],
    [-2, 0, 1, 3],
  ],
  ["a sheet of 4 × 2 cells with one painted", [sheet(4, 2, [5])], [0.5, 2, 1, 2.5]],
  ["an empty sheet", [sheet(4, 2, [])], [-0.01, -0.01, 0.01, 0.01]],
];

test.each(boundsCases)("the box of %s", (_name, geoms, box) => {
  // The shapes are hidden voids on purpose: they count for the box all the same.
  const bounds = shapeListBounds(geoms.map((geom) => ({ geom, fill: VOID, hidden: true })));
  // Rounding takes away the error of the turned rectangle's sine and cosine; adding 0 makes −0 a
  // plain 0, which `toEqual` tells apart.
  expect(bounds.map((side) => Number(side.toFixed(9)) + 0)).toEqual(box);
});

test.each([
  ["absolute points are moved", "M1 2L+3,-.5Z", "M 0 10 L 20 -15 Z"],
  ["relative ones are only scaled", "m1 2 3 4h1v-2e-1", "m 10 20 30 40 h 10 v -2"],
  ["an arc keeps its turn and flags", "A1 2 33.33333 0 1 3 4", "A 10 20 33.3333 0 1 20 30"],
  ["what is no command draws nothing", "M1 1 X 5 L 2 2", "M 0 0 L 10 10"],
])("in a path %s", (_name, path, scaled) => {
  // With offset 1 and scale 10, the absolute 3 becomes (3 − 1) × 10 = 20, and the relative 3
  // becomes 30. An arc's radii are scaled without the offset.
  expect(scaleSvgPath(path, 1, 1, 10)).toBe(scaled);
});

test("a drawing has its longer side at 1024, also of shapes without a width", () => {
  expect(shapesToSvg([])).toContain(`width="1024" height="1024" viewBox="0 -1024 1024 1024"`);
  // The missing height counts as 0.0001. With a margin of 0.12 × 0.5 = 0.06 on each side the scale
  // is 1024 / 0.62, and 0.1201 times that is 198.36.
  const line = shapesToSvg([{ geom: { kind: "polygon", points: [0, 0, 0.5, 0] }, fill: STEEL }]);
  expect(line).toContain(`width="1024" height="198.36"`);
});

test("shapes lie over each other as in the simulation, voids too; hidden ones are left out", () => {
  const shapes: readonly Shape[] = [
    { geom: { kind: "rect", x: 0, y: 0, w: 1, h: 1 }, fill: VOID, z: 1 },
    { geom: { kind: "rect", x: 0, y: 0, w: 2, h: 2 }, fill: STEEL },
    { geom: { kind: "rect", x: 0, y: 0, w: 3, h: 3 }, fill: { type: "material", material: "unheard of" } },
    { geom: { kind: "rect", x: 0, y: 0, w: 4, h: 4 }, fill: { type: "material", material: "copper" }, hidden: true },
  ];
  // Fills are listed in drawing order. A missing `z` counts as 0, so the void with 1 comes last
  // although it is first in the list.
  const fills = Array.from(shapesToSvg(shapes).matchAll(/ fill="([^"]+)"/g), ([, fill]) => fill);
  expect(fills).toEqual([expect.stringMatching(/^rgb\(/), "#888", "#0b0e13"]);
});

test("a data address holds no sign that would end it", () => {
  const address = shapesToSvgDataUrl([{ geom: { kind: "rect", x: 0, y: 0, w: 1, h: 1 }, fill: VOID }]);
  // Double quotes have become single ones, and `#`, `<` and `>` are percent-encoded.
  expect(address).toMatch(/^data:image\/svg\+xml,%3Csvg xmlns='http[^"#<>]+%3C\/svg%3E$/);
  expect(decodeURIComponent(address)).toContain("fill='#0b0e13'");
});
