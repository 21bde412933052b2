/*
 * Checks how sheets of material cells are drawn from shapes, resampled, rescaled, padded and
 * written as an SVG path. In the cell data 0 stands for empty. The first test compares a random
 * scene with a second way of finding the top shape; the later ones use small cases whose result
 * can be counted by hand. They share no state, so their order does not matter.
 */
import { expect, test } from "vitest";
import type { Shape, ShapeFill, ShapeGeom } from "../scene/sceneTypes";
import { prepareShapes, shapeMaterialAt, topShape } from "../sim/state/bake/bodyShapes";
import { SeededRandom } from "../sim/state/random";
import { sheet } from "../sim/state/testSheet";
import {
  gridGeom,
  gridMaterials,
  gridShape,
  gridSvgPath,
  newGrid,
  padGrid,
  rasterizeShapes,
  rasterizeWhole,
  recellGrid,
  resampleGrid,
  scaleGrid,
} from "./pixelSheet";

test("a sheet drawn from shapes shows what a scene is filled with", () => {
  const random = new SeededRandom(7);
  // Points, fills and layers draw from one seeded generator, so adding or moving a call changes
  // the whole scene that follows.
  const number = () => random.range(-1, 1);
  const fills: ShapeFill[] = [
    { type: "material", material: "steel_mild" },
    { type: "material", material: "copper" },
    { type: "empty" },
  ];
  const shapes = Array.from({ length: 40 }, (_, k): Shape => {
    const points = Array.from({ length: 10 }, number);
    const geoms: ShapeGeom[] = [
      { kind: "polygon", points },
      { kind: "circle", x: number(), y: number(), r: 0.3 },
      { kind: "rect", x: number(), y: number(), w: 0.5, h: 0.2, rot: number() },
    ];
    return { geom: geoms[k % 3], fill: fills[Math.floor(random.range(0, 3))], z: Math.round(number()) };
  });
  shapes.push(gridShape({ ...sheet("s.b", ".r."), cell: 0.3 }, 0.1, 0.2));
  const art = rasterizeShapes(shapes, [-1, -0.8, 1, 0.8], 0.02);
  expect([art.w, art.h]).toEqual([100, 80]);

  const prepared = prepareShapes({ shapes });
  // Asks for the top shape at the centre of each cell, the first being (-0.99, -0.79). The added 1
  // keeps 0 free for empty cells.
  const expected = Array.from(art.data, (_, cell) => {
    const x = -1 + 0.02 * ((cell % 100) + 0.5);
    const y = -0.8 + 0.02 * (Math.floor(cell / 100) + 0.5);
    const top = topShape(prepared, prepared.length - 1, 0, null, x, y);
    return top < 0 ? 0 : shapeMaterialAt(prepared[top], x, y) + 1;
  });
  expect(Array.from(art.data)).toEqual(expected);
});

test("panels thinner than a cell stay in one piece when a drawing becomes a sheet", () => {
  // A roof of 1 mm that falls by 0.3 m over 1 m, on a post.
  const fill: ShapeFill = { type: "material", material: "steel_mild" };
  const roof: Shape = { geom: { kind: "polygon", points: [0, 0.3, 1, 0, 1, 0.001, 0, 0.301] }, fill };
  const post: Shape = { geom: { kind: "rect", x: 0.5, y: 0.075, w: 0.02, h: 0.15 }, fill };
  const { w, data } = rasterizeWhole([post, roof], [0, 0, 1, 0.32], 0.008, 1400);
  // The list is also the queue of a flood fill: for...of goes on to cells pushed during the loop.
  // Only side neighbours count, so cells that touch at a corner would be separate pieces.
  const piece = [data.findIndex((value) => value !== 0)];
  const seen = new Set(piece);
  for (const cell of piece) {
    for (const next of [cell - 1, cell + 1, cell - w, cell + w]) {
      if (!data[next] || seen.has(next)) continue;
      seen.add(next);
      piece.push(next);
    }
  }
  expect(piece).toHaveLength(data.filter((value) => value !== 0).length);
  // The whole roof, and no thicker than two cells.
  expect(piece.length).toBeGreaterThan(125);
  // The roof spans 1 / 0.008 = 125 columns, at two cells each; 60 leaves room for the post, about
  // 19 rows of up to three cells.
  expect(piece.length).toBeLessThan(2 * 125 + 60);

  // A ring round the middle of the only cell is too small for it.
  const ring: Shape[] = [
    { geom: { kind: "circle", x: 0, y: 0, r: 0.003 }, fill },
    { geom: { kind: "circle", x: 0, y: 0, r: 0.002 }, fill: { type: "empty" } },
  ];
  expect(gridMaterials(rasterizeWhole(ring, [-0.003, -0.003, 0.003, 0.003], 0.01, 1400))).toEqual([]);
});

test("a drawn sheet has at least one cell and at most the given number on a side; hidden shapes are left out", () => {
  const plate: Shape = { geom: { kind: "rect", x: 0, y: 0, w: 2, h: 2 }, fill: { type: "material", material: "lead" } };
  expect(rasterizeShapes([plate], [0, 0, 0.0001, 0.0001], 0.001)).toMatchObject({ w: 1, h: 1, cell: 0.001 });
  // 1 / 0.001 would need 1000 cells, so the longer side is held at 320 and the cell grows to 1 /
  // 320, which keeps the proportions.
  expect(rasterizeShapes([plate], [0, 0, 1, 0.5], 0.001)).toMatchObject({ w: 320, h: 160, cell: 1 / 320 });
  expect(gridMaterials(rasterizeShapes([{ ...plate, hidden: true }], [0, 0, 1, 1], 0.1))).toEqual([]);
});

test("a new cell takes the material that covers most of it, unless more of it is empty", () => {
  // Columns are the old rows, both scales and the new rows. In "psspp." at a third, "pss" gives s
  // and "pp." gives p. Half empty still counts as painted, but one painted quarter does not.
  const cases: [string[], number, number, string[]][] = [
    [["s"], 2, 2, ["ss", "ss"]],
    [["s"], 0.5, 0.5, ["."]],
    [["s."], 0.5, 1, ["s"]],
    [["sp"], 0.5, 1, ["s"]],
    [["p", "s"], 1, 0.5, ["s"]],
    [["psspp."], 1 / 3, 1, ["sp"]],
    [["s.b"], 1, 2, ["s.b", "s.b"]],
  ];
  for (const [rows, sx, sy, expected] of cases) {
    expect(resampleGrid(sheet(...rows), sx, sy, 0.002), rows.join("/")).toEqual({ ...sheet(...expected), cell: 0.002 });
  }
});

test("a drawing is redrawn in other cells as long as it fits into a sheet", () => {
  const dash = newGrid(1500, 21, 0.001);
  // The end of fill is exclusive, so 20 cells are painted. At a quarter of the cell size they
  // become 80 by 4, with 8 cells of margin on each side.
  dash.data.fill(1, 10 * 1500 + 740, 10 * 1500 + 760);
  // The whole sheet would be 6000 cells wide: only the painting and its margin are kept.
  expect(recellGrid(dash, 0.00025)).toMatchObject({ w: 80 + 16, h: 4 + 16 });
  // Painted from end to end, it leaves nothing to crop: 3000 cells would be needed, and the result
  // is null.
  const line = newGrid(1500, 1, 0.001);
  line.data.fill(1);
  expect(recellGrid(line, 0.0005)).toBeNull();
  expect(recellGrid(line, 0)).toBeNull();
  expect(recellGrid(newGrid(3, 2, 0.001), 0.01)).toEqual(newGrid(3, 2, 0.01));

  const stretched = scaleGrid(line, 3, 1);
  expect(stretched).toMatchObject({ w: 2030, cell: (0.001 * 4500) / 2030 });
  expect(scaleGrid(line, 1, Number.NaN)).toBeNull();
  expect(scaleGrid(newGrid(3, 2, 0.001), 2, 2)).toBeNull();
});

test("a sheet grows on both sides until a cell lies in it, up to the largest sheet", () => {
  // Column 11 with a margin of 3 needs 15 columns, 5 more than 10, and both sides grow by 5. From
  // 2047 there is room for one more column only, so dc stays 0.
  const cases: [width: number, col: number, margin: number, expected: object][] = [
    [10, 4, 2, { dc: 0, full: false, art: { w: 10 } }],
    [10, 11, 3, { dc: 5, full: false, art: { w: 20 } }],
    [10, -2, 0, { dc: 2, full: false, art: { w: 14 } }],
    [2047, 2047, 0, { dc: 0, full: false, art: { w: 2048 } }],
    [2048, 2048, 0, { dc: 0, full: true, art: { w: 2048 } }],
  ];
  for (const [width, col, margin, expected] of cases) {
    const art = newGrid(width, 9, 0.001);
    art.data[4 * width + 1] = 5;
    const padded = padGrid(art, col, 4, margin);
    expect(padded, `${col} in ${width}`).toMatchObject(expected);
    expect(padded.art.data[(4 + padded.dr) * padded.art.w + padded.dc + 1]).toBe(5);
  }
});

test("the path of a sheet has one rectangle for each run of painted cells", () => {
  // Three cells of 2 centred on x = 1 span -2 to 4. The last row of letters is the lowest, so its
  // run "ss" comes first in the path.
  const geom = gridGeom({ ...sheet("s.s", "ss."), cell: 2 }, 1, 0);
  expect(gridSvgPath(geom)).toBe("M -2 -2 L 2 -2 L 2 0 L -2 0 Z M -2 0 L 0 0 L 0 2 L -2 2 Z M 2 0 L 4 0 L 4 2 L 2 2 Z");
});
