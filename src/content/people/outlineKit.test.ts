/*
 * Checks the outline geometry on figures simple enough to work out by hand: moving inward, bands
 * between two outlines, and bent limbs. The expected values follow from the coordinates, and the
 * tests share only a square that none of them changes.
 */
import { expect, test } from "vitest";
import { pointInPolygon, polygonOf } from "../../scene/geometry";
import type { Point } from "../../scene/sceneTypes";
import { limbOutline, segmentIntersection } from "./limbOutline";
import { polygonOffsetter, ringPolygon } from "./outlineKit";

const SQUARE: Point[] = [
  [0, 0],
  [1, 0],
  [1, 1],
  [0, 1],
];

test("skin peels off an outline whichever way round it runs, but not off a cut", () => {
  const inner = [
    [0.1, 0.1],
    [0.9, 0.1],
    [0.9, 0.9],
    [0.1, 0.9],
  ];
  // The offsets come from square roots and divisions, so rounding to nine decimals is needed
  // before an exact comparison.
  const round = (points: readonly Point[]) => points.map((point) => point.map((v) => Math.round(v * 1e9) / 1e9));
  expect(round(polygonOffsetter(SQUARE)(0.1))).toEqual(inner);
  expect(round(polygonOffsetter(SQUARE.toReversed())(0.1))).toEqual(inner.toReversed());
  expect(round(polygonOffsetter(SQUARE, [0, 0, 1, 1])(0.1))).toEqual([...SQUARE.slice(0, 2), ...inner.slice(2)]);
});

test("a needle's tip moves by at most twice the distance", () => {
  const needle = polygonOffsetter([
    [0, 0],
    [1, 0.01],
    [0, 0.02],
  ]);
  // Without the limit the tip would move about 10, since its edges are almost parallel; with it, 2
  // × 0.1.
  const [, [x]] = needle(0.1);
  expect(1 - x).toBeCloseTo(0.2, 3);
});

test("a band covers what lies between its outlines, and nothing else", () => {
  const { geom } = ringPolygon(SQUARE, polygonOffsetter(SQUARE)(0.2), "skin", "band");
  if (geom.kind !== "polygon") throw new Error("A band is a polygon");
  const band = polygonOf(geom.points);
  // The line at 0.45 misses the corners and the seam joining both outlines: 0.1 and 0.9 hit the
  // band, 0.5 the hole.
  const covered = [-0.1, 0.1, 0.5, 0.9, 1.1].map((x) => pointInPolygon(band, x, 0.45));
  expect(covered).toEqual([false, true, false, true, false]);
});

test.each([-1.9, -0.6, 0, 0.6, 1.9])("a limb bent by %d rad has an outline that never crosses itself", (bend) => {
  const { points } = limbOutline(
    [
      [-0.4, 0],
      [0, 0],
      [0.4 * Math.cos(bend), 0.4 * Math.sin(bend)],
    ],
    [
      [
        [0, 0.07, 0.06],
        [1, 0.05, 0.05],
      ],
      [
        [0, 0.05, 0.05],
        [1, 0.03, 0.04],
      ],
    ],
  );
  const at = (i: number) => points[i % points.length];
  const crossings: [number, number][] = [];
  for (let i = 0; i < points.length; i++) {
    for (let j = i + 2; j < points.length; j++) {
      // The closing edge touches the first one at their shared point, which is no crossing.
      if ((j + 1) % points.length === i) continue;
      if (segmentIntersection(at(i), at(i + 1), at(j), at(j + 1))) crossings.push([i, j]);
    }
  }
  expect(crossings).toEqual([]);
});
