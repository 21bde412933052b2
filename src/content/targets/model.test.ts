/*
 * Checks how a target record becomes shapes, measures and finally a scene body. The same few
 * records pass through the functions of the model: small specs are built by hand or by the makers,
 * then measured, and targetToBody is called where the held sides or the stiffness matter. Expected
 * values are worked out by hand in metres, so a changed factor in the model fails here.
 */
import { expect, test } from "vitest";
import { mm } from "../../scene/geometry";
import type { SceneBody, Shape, ShapeGeom } from "../../scene/sceneTypes";
import { gridShape, newGrid } from "../pixelSheet";
import { layeredTarget, plateTarget } from "./makers";
import {
  type TargetDef,
  targetHeight,
  targetMaterials,
  targetMinFeature,
  targetShapes,
  targetToBody,
  targetWidth,
} from "./model";

const steel: Shape = {
  geom: { kind: "rect", x: 0, y: 0, w: 1, h: 1 },
  fill: { type: "material", material: "steel_rha" },
};

/**
 * The spec claims a width of 2 although its only shape is 1 wide: measures and bands follow the
 * spec, not the shape. What extra holds wins, a whole spec included.
 */
function custom(extra: Partial<TargetDef> = {}): TargetDef {
  return {
    id: "t",
    name: "T",
    spec: { kind: "custom", shapes: [steel], width: 2, height: 1 },
    anchoring: "base",
    ...extra,
  };
}

test("layers stand one behind the other, centred with the air in front of them", () => {
  const layers = [
    { thickness: mm(25), material: "steel_rha" },
    { thickness: mm(40), material: "steel_rha", gap: mm(60) },
  ];
  const spaced = layeredTarget("spaced", "Spaced", layers, mm(320));
  // The depth is 25 + 60 + 40 = 125 mm, so the layers start at -62.5. The first centre is -62.5 +
  // 12.5 = -50, the second -37.5 + 60 + 20 = 42.5.
  const centres = targetShapes(spaced).map(({ geom }) => (geom.kind === "rect" ? geom.x : Number.NaN));
  expect(centres[0]).toBeCloseTo(-0.05, 12);
  expect(centres[1]).toBeCloseTo(0.0425, 12);
  expect(targetWidth(spaced)).toBeCloseTo(0.125, 12);
  expect(targetMaterials(spaced)).toEqual(["steel_rha"]);
});

test("a painted target is as large as its painting", () => {
  const art = newGrid(100, 50, 0.004);
  const def: TargetDef = { id: "p", name: "P", spec: { kind: "pixels", art }, anchoring: "base" };
  expect([targetWidth(def), targetHeight(def)]).toEqual([0.4, 0.2]);
  // In rows of 100 cells, index 205 is column 5 of row 2 and 307 is column 7 of row 3. The bounds
  // span 3 by 2 cells of 4 mm.
  art.data[205] = 1;
  art.data[307] = 1;
  expect(targetWidth(def)).toBeCloseTo(0.012, 12);
  expect(targetHeight(def)).toBeCloseTo(0.008, 12);
});

/** One painted cell, three rows above the lowest. */
const painting: TargetDef = {
  ...custom(),
  spec: {
    kind: "pixels",
    art: { w: 4, h: 8, cell: 0.005, data: Uint8Array.from({ length: 32 }, (_, i) => +(i === 13)) },
  },
};

type Bands = Readonly<Record<string, number>>;

// The first bands are the anchor, the second the absorb. For the painting, one cell of 5 mm gives
// 0.02 * 5 = 0.1 mm, and the three empty rows below add 15 mm.
test.each<[string, TargetDef, Bands, Bands]>([
  [
    "a thin plate by at least 4 mm at its edges",
    plateTarget("p", "P", mm(5), "steel_mild", mm(30)),
    { top: 0.004, bottom: 0.004 },
    { top: 0.0042, bottom: 0.0042 },
  ],
  ["what stands on its base by the bottom", custom(), { bottom: 0.02 }, { bottom: 0.05 }],
  [
    "a block by all sides but the one that is hit",
    custom({ anchoring: "block" }),
    { right: 0.1, top: 0.04, bottom: 0.04 },
    { right: 0.24, top: 0.1, bottom: 0.1 },
  ],
  ["a painting by its lowest rows, not by those of its sheet", painting, { bottom: 0.0151 }, { bottom: 0.01525 }],
  ["what is free by nothing", custom({ anchoring: "free" }), {}, {}],
])("holds %s", (_, def, anchor, absorb) => {
  const near = (bands: Bands) =>
    Object.fromEntries(Object.entries(bands).map(([side, width]) => [side, expect.closeTo(width, 12)]));
  const body = targetToBody(def, [0, 0], 0);
  // A painting's bands also carry undefined sides, which toEqual ignores.
  expect([body.anchor ?? {}, body.absorb ?? {}]).toEqual([near(anchor), near(absorb)]);
});

test("only vehicles tear off their anchors, and only their bodies are stiffened by default", () => {
  const facts = { year: 1970, origin: "Germany", lengthM: 4, massKg: 800, fuel: "petrol", topSpeedKmh: 115 } as const;
  const stiffness = ({ pinRelease, structuralDamping, massScale, yieldScale }: SceneBody) => [
    pinRelease,
    structuralDamping,
    massScale,
    yieldScale,
  ];
  const of = (extra: Partial<TargetDef>) => stiffness(targetToBody(custom(extra), [0, 0], 0));
  expect(of({})).toEqual([undefined, undefined, undefined, undefined]);
  expect(of({ cut: facts, hull: "vehicle" })).toEqual([true, 1800, 1.2, 2]);
  expect(of({ hull: "vehicle", damping: 500 })).toEqual([undefined, 500, 1.2, 2]);
  // Facts of a vehicle release the pins only on a base, so a block with them keeps its anchors.
  expect(of({ anchoring: "block", cut: facts, bending: 8 })).toEqual([undefined, undefined, undefined, 8]);
});

test("the thinnest part counts, voids and flat outlines do not", () => {
  const thin = (geom: ShapeGeom): Shape => ({ ...steel, geom });
  const parts: Shape[] = [
    thin({ kind: "rect", x: 0, y: 0, w: 0.3, h: 1 }),
    thin({ kind: "polygon", points: [0, 0, 1, 0, 2, 0] }),
    { geom: { kind: "circle", x: 0, y: 0, r: 0.01 }, fill: { type: "empty" } },
  ];
  const least = (shapes: Shape[]) =>
    targetMinFeature(custom({ spec: { kind: "custom", shapes, width: 1, height: 1 } }));
  expect(least(parts)).toBe(0.3);
  expect(least([...parts, thin({ kind: "capsule", x1: 0, y1: 0, x2: 1, y2: 0, r: 0.1 })])).toBe(0.2);
  // A grid counts by its cell even when nothing is painted on it.
  expect(least([...parts, gridShape(newGrid(2, 2, 0.05))])).toBe(0.05);
  expect(least(parts.slice(1))).toBe(Number.POSITIVE_INFINITY);
});
