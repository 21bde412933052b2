/*
 * Checks outlines, the even-odd test and pixel sheet lookup on small shapes with hand-checkable
 * numbers. Points on an edge matter most, since they decide which of two touching shapes owns
 * them.
 */
import { expect, test } from "vitest";
import { gridValueAt, pointInPolygon, polygonOf, shapePolygon } from "./geometry";
import type { ShapeGeom } from "./sceneTypes";

test("a round shape gets as many outline points as its size needs", () => {
  // Radius times 4000, held to 24–96: 0.001 gives 4, raised to 24. Explicit `segments` skip the
  // limits; a capsule has 17 points an end, even when its ends coincide.
  const cases: [ShapeGeom, number][] = [
    [{ kind: "circle", x: 0, y: 0, r: 0.001 }, 24],
    [{ kind: "circle", x: 0, y: 0, r: 0.01 }, 40],
    [{ kind: "circle", x: 0, y: 0, r: 0.03 }, 96],
    [{ kind: "circle", x: 0, y: 0, r: 0.03, segments: 7 }, 7],
    [{ kind: "capsule", x1: 1, y1: 1, x2: 1, y2: 1, r: 1 }, 34],
  ];
  for (const [geom, n] of cases) expect(shapePolygon(geom).n).toBe(n);
});

test("neighbouring squares share no point: left and bottom edges are inside, right and top edges are not", () => {
  const square = polygonOf([0, 0, 1, 0, 1, 1, 0, 1]);
  const cases: [number, number, boolean][] = [
    [0.5, 0.5, true],
    [0, 0.5, true],
    [0.5, 0, true],
    [1, 0.5, false],
    [0.5, 1, false],
    [1.1, 0.5, false],
  ];
  for (const [x, y, inside] of cases) expect(pointInPolygon(square, x, y), `${x}, ${y}`).toBe(inside);
  // Without points the bounds stay infinite and reject everything.
  expect(pointInPolygon(polygonOf([]), 0, 0)).toBe(false);
});

test("a turned rectangle covers what it covers after the turn", () => {
  // Now spans x 1.5 to 2.5 and y −2 to 2.
  const upright = shapePolygon({ kind: "rect", x: 2, y: 0, w: 4, h: 1, rot: Math.PI / 2 });
  expect(pointInPolygon(upright, 2, 1.9)).toBe(true);
  expect(pointInPolygon(upright, 3.9, 0)).toBe(false);
});

test("a sheet is read from its lowest row up, and is empty at its far edges", () => {
  // Centred on the origin, so it spans −1 to 1; x = 1 falls in column 2, outside.
  const sheet = { kind: "pixels", x: 0, y: 0, w: 2, h: 2, cell: 1, data: new Uint8Array([3, 0, 0, 5]) } as const;
  expect(gridValueAt(sheet, -0.5, -0.5)).toBe(2);
  expect(gridValueAt(sheet, 0.5, 0.5)).toBe(4);
  expect(gridValueAt(sheet, 0.5, -0.5)).toBe(-1);
  expect(gridValueAt(sheet, 1, 0.5)).toBe(-1);
});
