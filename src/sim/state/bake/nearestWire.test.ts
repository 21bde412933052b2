/*
 * Checks which wire a lattice site joins. The tests go through `snap`, which prepares the shapes,
 * runs `nearestWire` and then looks up the material at the place that search leaves in `wireX` and
 * `wireY`, so the order of the two calls matters. A result pairs material index and shape
 * position, both −1 when nothing is in reach.
 */
import { expect, test } from "vitest";
import type { Shape } from "../../../scene/sceneTypes";
import { IS_ELECTRICAL_PART } from "../materials/electricKinds";
import { materialIndex } from "../materials/materials";
import { prepareShapes, shapeMaterialAt } from "./bodyShapes";
import { nearestWire, wireX, wireY } from "./nearestWire";

const RED = materialIndex("wire_red");
const BLUE = materialIndex("wire_blue");

function rect(material: string, x: number, y: number, w: number, h: number): Shape {
  return { geom: { kind: "rect", x, y, w, h }, fill: { type: "material", material } };
}

/** What a site at a point takes from the shapes, with a reach of 0.5. */
function snap(shapes: Shape[], x: number, y: number): [material: number, shape: number] {
  const prepared = prepareShapes({ shapes });
  const shape = nearestWire(prepared, prepared.length - 1, 0, null, IS_ELECTRICAL_PART, x, y, 0.5);
  // After a miss `wireX` and `wireY` keep their values from an earlier search, so they are not
  // read then.
  return [shape < 0 ? -1 : shapeMaterialAt(prepared[shape], wireX, wireY), shape];
}

test("a site beside a thin wire joins it; the nearest wire wins", () => {
  const shapes = [
    rect("steel_mild", 0, 0, 10, 10),
    rect("wire_red", 0, 0, 10, 0.1),
    rect("wire_blue", 0, 0.8, 10, 0.1),
  ];
  // Red reaches y = ±0.05: −0.54 is 0.49 away, −0.56 is 0.51 and out of reach. At 0.5, blue wins
  // with 0.25 against 0.45.
  const cases: [number, number, [number, number]][] = [
    [1, 0.3, [RED, 1]],
    [1, -0.54, [RED, 1]],
    [1, -0.56, [-1, -1]],
    [1, 0.5, [BLUE, 2]],
    [5.3, 0, [RED, 1]],
  ];
  for (const [x, y, wire] of cases) expect(snap(shapes, x, y), `${x}, ${y}`).toEqual(wire);
});

test("a wire that runs behind a plate does not come through it, but its free end is found", () => {
  const shapes = [rect("wire_red", 0, 0, 10, 0.1), rect("steel_mild", 2, 0, 6, 10)];
  expect(snap(shapes, 2, 0.2)).toEqual([-1, -1]);
  expect(snap(shapes, 2, 0)).toEqual([-1, -1]);
  // The plate starts at x = −1, so here the wire shows, 0.15 away.
  expect(snap(shapes, -3, 0.2)).toEqual([RED, 0]);
});

test("the cells of a sheet are wires too", () => {
  const data = new Uint8Array(100).fill(materialIndex("pvc") + 1);
  // Cells store the material index plus one. Entries 50 to 59 are row 5, y from 0 to 0.1.
  data.fill(RED + 1, 50, 60);
  data[0] = BLUE + 1;
  const shapes: Shape[] = [
    { geom: { kind: "pixels", x: 0, y: 0, w: 10, h: 10, cell: 0.1, data }, fill: { type: "empty" } },
  ];
  expect(snap(shapes, 0.2, 0.35)).toEqual([RED, 0]);
  expect(snap(shapes, -0.45, -0.35)).toEqual([BLUE, 0]);
  expect(snap(shapes, 0.2, 0.65)).toEqual([-1, -1]);
});
