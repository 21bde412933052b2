/*
 * Checks how a body's shapes are stacked, looked up by place and measured before a bake. Small
 * scenes made by `bodyOf` and `rect` pass through `prepareShapes`, and `topShape` then decides
 * points of them, with or without the index. The other tests give unprepared shapes to the
 * measuring functions, whose boxes and areas lead to the lattice spacing and the site estimate.
 * The gas grid's size is checked on bare boxes. No test leaves state for another.
 */
import { expect, test } from "vitest";
import type { PixelsGeom, SceneBody, Shape, ShapeGeom } from "../../../scene/sceneTypes";
import { latticeSiteEstimate } from "../lattice";
import { gasGridFor } from "../limits";
import { materialIndex } from "../materials/materials";
import { SeededRandom } from "../random";
import {
  bodiesArea,
  bodyBounds,
  bodyLatticeSites,
  buildShapeGrid,
  prepareShapes,
  shapeCell,
  shapeMaterialAt,
  shapesBounds,
  spacingForBudget,
  topShape,
} from "./bodyShapes";

const steel = { type: "material", material: "steel_mild" } as const;
const empty = { type: "empty" } as const;

function bodyOf(...shapes: Shape[]): SceneBody {
  return { id: "body", kind: "target", position: [0, 0], shapes };
}

/**
 * `x` and `y` are the middle, not a corner: `rect(5, 0, 20, 4)` reaches from −5 to 15 and from −2
 * to 2.
 */
function rect(x: number, y: number, w: number, h: number): ShapeGeom {
  return { kind: "rect", x, y, w, h };
}

/** 3 × 2 cells of 1 m around (10, 0); only the lower right one is painted, with lead. */
const sheet: PixelsGeom = {
  kind: "pixels",
  x: 10,
  y: 0,
  w: 3,
  h: 2,
  cell: 1,
  data: Uint8Array.of(0, 0, materialIndex("lead") + 1, 0, 0, 0),
};

test("the highest shape decides, then the later one; voids cut, and empty cells let the shapes below show", () => {
  const shapes = prepareShapes(
    bodyOf(
      { geom: rect(0, 0, 2, 2), fill: empty, z: 2 },
      { geom: sheet, fill: empty, z: 1 },
      { geom: rect(5, 0, 20, 4), fill: steel },
      { geom: rect(5, 0, 6, 4), fill: { type: "material", material: "copper" } },
    ),
  );
  const at = (x: number, y: number) => {
    // Without an index the candidates are all positions, so the search runs from the last shape
    // down to 0.
    const position = topShape(shapes, shapes.length - 1, 0, null, x, y);
    return position < 0 ? "nothing" : shapeMaterialAt(shapes[position], x, y);
  };
  // −1 means that a void decides the point, "nothing" that no shape contains it. At (11, −0.5) the
  // sheet's painted cell lies above the steel; at (11, 0.5) its cell is empty and the steel shows.
  const cases: [number, number, number | string][] = [
    [0, 0, -1],
    [-3, 0, materialIndex("steel_mild")],
    [5, 0, materialIndex("copper")],
    [11, -0.5, materialIndex("lead")],
    [11, 0.5, materialIndex("steel_mild")],
    [0, 3, "nothing"],
  ];
  for (const [x, y, material] of cases) expect(at(x, y), `${x}, ${y}`).toBe(material);
});

test("a shape of an unknown material is refused", () => {
  // Plain objects inherit a property of this name, so a lookup that counts inherited properties
  // would take it for a material.
  const body = bodyOf({ geom: rect(0, 0, 1, 1), fill: { type: "material", material: "constructor" } });
  expect(() => prepareShapes(body)).toThrow("Unknown material: constructor");
});

test("a search through the index finds what a search through all shapes finds", () => {
  const random = new SeededRandom(4);
  const number = () => random.range(-1, 1);
  const shapes = prepareShapes(
    bodyOf(
      ...Array.from({ length: 80 }, (_, k): Shape => {
        const points = Array.from({ length: 6 }, number);
        // Polygons without points are in the mix because the index has to pass over them without
        // shifting the positions of the others.
        const geom: ShapeGeom[] = [
          { kind: "circle", x: number(), y: number(), r: 0.2 * random.next() },
          { kind: "polygon", points },
          { kind: "polygon", points: [] },
          { kind: "capsule", x1: points[0], y1: points[1], x2: points[2], y2: points[3], r: 0.02 },
        ];
        return { geom: geom[k % 4], fill: steel, z: random.int(3) };
      }),
    ),
  );
  const grid = buildShapeGrid(shapes);
  if (grid === null) throw new Error("no index");
  for (let k = 0; k < 5000; k++) {
    // Points reach past ±1, so some can fall outside the index's box, where `shapeCell` clamps
    // them to a border cell.
    const x = 1.2 * number();
    const y = 1.2 * number();
    const cell = shapeCell(grid, x, y);
    // A cell's items end just before the next cell's start. An empty cell gives a highest below
    // its lowest, and the search returns −1.
    const found = topShape(shapes, grid.start[cell + 1] - 1, grid.start[cell], grid.items, x, y);
    expect(found).toBe(topShape(shapes, shapes.length - 1, 0, null, x, y));
  }
});

test("a sheet is measured by its painted cells, but baked over its whole rectangle", () => {
  const shapes = [{ geom: sheet, fill: empty, hidden: true }];
  expect(shapesBounds(shapes)).toEqual([10.5, -1, 11.5, 0]);
  expect(bodyBounds(bodyOf(...shapes))).toEqual([8.5, -1, 11.5, 1]);
  // One painted cell of 1 m² counts although the sheet is hidden: `hidden` takes away only the
  // area of other shapes.
  expect(bodiesArea([bodyOf(...shapes)])).toBe(1);
});

test("voids have no size", () => {
  const body = bodyOf({ geom: rect(0, 0, 1, 1), fill: empty });
  // The scene still needs a box to show, so a small one around the origin stands in, whereas
  // `bodyBounds` answers null.
  expect(shapesBounds(body.shapes)).toEqual([-0.01, -0.01, 0.01, 0.01]);
  expect(bodyBounds(body)).toBeNull();
  expect(bodyLatticeSites(body, 0.001)).toBe(0);
  expect(spacingForBudget({ bodies: [body] }, 1000)).toBe(0.001);
});

test("the spacing follows from the visible area and the budget", () => {
  const plate = (side: number) => ({
    bodies: [
      bodyOf({ geom: rect(3, 4, side, side), fill: steel }, { geom: rect(0, 0, 9, 9), fill: steel, hidden: true }),
    ],
  });
  // √(1 / (0.866 × 110 000)) ≈ 0.00324. The hidden 9 m plate must not count, or the spacing would
  // be about nine times as wide. The next two plates meet the lower and the upper limit.
  expect(spacingForBudget(plate(1), 110_000)).toBeCloseTo(0.00324, 5);
  expect(spacingForBudget(plate(1e-4), 110_000)).toBe(5e-5);
  expect(spacingForBudget(plate(100), 110_000)).toBe(0.05);
});

test("a body's size estimate is the one that the bake checks", () => {
  const body = { ...bodyOf({ geom: rect(0, 0, 2, 1), fill: steel }), jitter: 0.1 };
  // Jitter is given in spacings, and the estimate takes metres: 0.1 × 0.01 = 0.001.
  expect(bodyLatticeSites(body, 0.01)).toBe(latticeSiteEstimate(2, 1, 0.01, 0.001));
});

test("the gas grid surrounds the scene with as much room as its smaller side, within limits", () => {
  const grid = gasGridFor([-1, 0, 1, 0.3], 0.001);
  // 0.3 m of room on both sides makes 2.6 m × 0.9 m, which cells of 3 mm cover with 867 × 300.
  expect([grid.nx, grid.ny]).toEqual([867, 300]);
  expect(grid.margin).toBeCloseTo(0.3, 12);
  // Here the room is capped: 256 more columns in all, where a full 2 m on either side would take
  // over 1300.
  expect(gasGridFor([-1, -1, 1, 1], 0.001).nx).toBe(667 + 256);
  expect(gasGridFor([0, 0, 0, 0], 1e-5)).toMatchObject({ cell: 1e-4, nx: 8 });
});
