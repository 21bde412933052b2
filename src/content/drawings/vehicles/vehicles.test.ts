/*
 * Vitest checks of the vehicle drawings as geometry, without running a shot. Shapes come from
 * targetShapes and are turned into polygons, bounds or a material probe, and then measured:
 * whether they hang together, share places, leave room for the crew, touch the ground and have the
 * right size. Shape coordinates are in metres, while the section probes take millimetres, so the
 * two must not be mixed. Some checks cover only the drawn vehicles, others the tanks as well.
 */
import { expect, test } from "vitest";
import { type PolygonRecord, pointInPolygon, shapePolygon } from "../../../scene/geometry";
import type { Shape } from "../../../scene/sceneTypes";
import { shapesBounds, spacingForBudget } from "../../../sim/state/bake/bodyShapes";
import { shapeOutlinePoints } from "../../people/fittingFigures";
import { rotateShapes, translateShapes } from "../../people/outlineKit";
import { seatDummy } from "../../placement";
import { getQualityPreset } from "../../quality";
import { tankTarget } from "../../tanks/section";
import { TANKS } from "../../tanks/tanks";
import { type TargetDef, targetHeight, targetShapes, targetToBody, targetWidth } from "../../targets/model";
import { getTarget } from "../../targets/registry";
import { largestPiece, materialAt, probeSection, touchingShare } from "../../testSection";
import { DRAWN_VEHICLES } from "./list";

test.each(DRAWN_VEHICLES)("nothing of $id falls off before a shot, however coarse the lattice", (def) => {
  // All three presets run in one test, because the spacing follows from the budget of each: a part
  // joined at a fine spacing may come loose at a coarse one.
  for (const quality of ["low", "medium", "high"]) {
    const { budget } = getQualityPreset(quality);
    // The spacing is worked out for this vehicle alone at the origin, with the whole budget to
    // itself.
    const spacing = spacingForBudget({ bodies: [targetToBody(def, [0, 0], 0)] }, budget);
    // A seat may leave a crumb or two between the back of its occupant and its own.
    expect(largestPiece(targetShapes(def), spacing)).toBeGreaterThan(0.9998);
  }
});

/**
 * Tanks are kept in another form, so tankTarget turns each into a target first; after that the
 * same checks fit both.
 */
const VEHICLES = [...DRAWN_VEHICLES, ...TANKS.map(tankTarget)];

test.each(VEHICLES)("nothing of $id hangs in the air", (def) => {
  // A seat may leave a crumb between its cushion and its back.
  expect(touchingShare(targetShapes(def))).toBeGreaterThan(0.9999);
});

/** Parts are layered on purpose, but these can't share a place. */
const APART: readonly (readonly [readonly string[], readonly string[]])[] = [
  [
    ["estojo", "granada"],
    ["bloco", "bloco do motor", "cabeçote", "antepara", "tank", "motorista: assento", "artilheiro: assento"],
  ],
  [["caixa de baterias"], ["bloco", "bloco do motor", "tank", "combustível", "estojo", "granada", "antepara"]],
  [["culatra"], ["artilheiro: encosto", "rádio", "reservatório"]],
  [
    ["aro do volante", "miolo do volante", "raio do volante"],
    ["para-brisa", "para-brisa blindado", "para-brisa blindado (policarbonato)"],
  ],
];

test.each(VEHICLES)("no two parts of $id are where only one can be", (def) => {
  // Shapes without a label count as "", which stands in none of the lists, so they are passed
  // over. The label is kept beside the polygon for the message of a failure.
  const outlinesOf = (labels: readonly string[]) =>
    targetShapes(def).flatMap(({ geom, label = "" }) =>
      labels.includes(label) ? [{ label, ...shapePolygon(geom) }] : [],
    );
  // Each clash is collected as text instead of stopping at the first, so comparing with an empty
  // list prints all the pairs at once.
  const shared = APART.flatMap(([some, others]) =>
    outlinesOf(some).flatMap((part) =>
      outlinesOf(others)
        .filter((other) => shareGround(part, other))
        .map((other) => `${part.label} and ${other.label}`),
    ),
  );
  expect(shared).toEqual([]);
});

/** Whether two outlines cover a point in common, of a grid with lines every 4 mm. */
function shareGround(a: PolygonRecord, b: PolygonRecord): boolean {
  // Metres. Samples sit half a step inside the common bounds: where these run from 0 to 9 mm, the
  // points are at 2 and 6 mm. Parts that only touch along an edge of their bounds give no sample
  // at all, so contact doesn't count as sharing.
  const step = 0.004;
  for (let x = Math.max(a.minX, b.minX) + step / 2; x < Math.min(a.maxX, b.maxX); x += step) {
    for (let y = Math.max(a.minY, b.minY) + step / 2; y < Math.min(a.maxY, b.maxY); y += step) {
      if (pointInPolygon(a, x, y) && pointInPolygon(b, x, y)) return true;
    }
  }
  return false;
}

/** The solid parts of the people in the seats of a vehicle, one list for each. */
function seatedCrew(def: TargetDef): (readonly Shape[])[] {
  return (def.crew ?? []).map(({ dummyId, x, y, recline }) => {
    const dummy = getTarget(dummyId);
    // The vehicle stands at the origin without rotation, so the place that comes back is in the
    // same coordinates as its own shapes.
    const placed = seatDummy({ targetId: def.id, x: 0, y: 0, rotation: 0 }, dummy, x, y, recline);
    const solids = targetShapes(dummy).filter(({ fill }) => fill.type === "material");
    // Rotation about the origin has to come before the shift; the other way round, the person
    // would swing away from the seat.
    return translateShapes(rotateShapes(solids, 0, 0, placed.rotation), placed.x, placed.y);
  });
}

/** Square centimetres of the drawing that lie inside the people in its seats. */
function crewOverlap(def: TargetDef): number {
  const materialOf = probeSection(targetShapes(def));
  // Metres: one sample stands for 1 cm by 1 cm, which is why the plain count of hits is already an
  // area in square centimetres.
  const step = 0.01;
  let hits = 0;
  for (const parts of seatedCrew(def)) {
    const body = parts.map(({ geom }) => shapePolygon(geom));
    const [x0, y0, x1, y1] = shapesBounds(parts);
    for (let x = x0; x < x1; x += step) {
      for (let y = y0; y < y1; y += step) {
        // The polygons are in metres and the probe wants millimetres, hence the factor of 1000. A
        // point inside several parts of one body counts once, because some() stops at the first;
        // null means that the vehicle has nothing there.
        if (body.some((poly) => pointInPolygon(poly, x, y)) && materialOf(1000 * x, 1000 * y) !== null) hits++;
      }
    }
  }
  return hits;
}

test.each(DRAWN_VEHICLES)("the crew of $id has room", (def) => {
  // The limit is for the whole crew together, in square centimetres. A vehicle without a crew
  // gives 0 and passes.
  expect(crewOverlap(def)).toBeLessThan(3);
});

test("the motorcyclist holds the grips", () => {
  const def = getTarget("motorcycle_standard");
  const [rider] = seatedCrew(def);
  const hands = shapeOutlinePoints(rider.filter(({ label }) => label?.startsWith("mão")));
  const grips = targetShapes(def).filter(({ label }) => label === "manopla");
  const polys = grips.map(({ geom }) => shapePolygon(geom));
  // A centimetre ahead of the hands.
  expect(polys.some((poly) => hands.some(([x, y]) => pointInPolygon(poly, x - 0.01, y)))).toBe(true);
});

test.each(DRAWN_VEHICLES)("$id stands on its wheels or tracks", (def) => {
  const shapes = targetShapes(def);
  // Index 1 of the bounds is the lowest y. Two digits allow less than 5 mm of error. Tracked
  // vehicles have only this check if none of their parts is labelled as a tyre.
  expect(shapesBounds(shapes)[1]).toBeCloseTo(0, 2);
  for (const { geom, label } of shapes) if (label === "pneu") expect(shapePolygon(geom).minY).toBeCloseTo(0, 2);
});

test.each([
  ["heli_ah64d", 17.91, 4.85],
  ["heli_mi24v", 20.66, 6.58],
  ["crawler_dozer", 9.11, 4.35],
  ["car_classic_compact", 4.13, 1.5],
  ["van_classic", 4.54, 2.04],
  ["car_compact_hatch", 3.71, 1.45],
  ["tractor_farm", 4.935, 2.95],
  ["car_sedan", 4.89, 1.45],
  ["pickup_midsize", 5.34, 1.82],
  ["suv_offroad", 4.26, 1.85],
  ["car_sports_coupe", 4.53, 1.3],
  ["car_supercar", 4.79, 1.14],
  ["car_formula", 5.59, 0.96],
  ["motorcycle_standard", 2.01, 1.08],
  ["bus_school", 12.19, 3.12],
  ["truck_tractor", 5.715, 3.78],
  ["killdozer", 6.61, 4.68],
  ["plane_light", 8.26, 2.725],
  ["humvee_m1151", 4.91, 2.37],
  ["jet_f16c", 15.16, 5.14],
])("%s is %f m long and %f m high", (id, width, height) => {
  const def = getTarget(id);
  // A plain difference gives a tolerance of 1 cm; toBeCloseTo offers only half powers of ten.
  expect(Math.abs(targetWidth(def) - width)).toBeLessThan(0.01);
  expect(Math.abs(targetHeight(def) - height)).toBeLessThan(0.01);
});

test("the rotor of the AH-64D stays level while its fuselage leans back", () => {
  const blades = targetShapes(getTarget("heli_ah64d")).filter(({ label }) => label === "pá do rotor");
  // Only the first two blades are compared. If the rotor leaned with the fuselage, their lowest
  // points would differ in height.
  const [front, rear] = blades.map(({ geom }) => shapePolygon(geom).minY);
  expect(front).toBeCloseTo(rear, 9);
});

test("the rear tyre of the tractor doesn't reach into its cab", () => {
  const shapes = targetShapes(getTarget("tractor_farm"));
  // At a height of 1.65 m the tyre has to begin somewhere between x = 3.8 m and x = 3.95 m; the
  // two points ahead of it must be open air.
  expect([3600, 3800, 3950].map((x) => materialAt(shapes, x, 1650))).toEqual([null, null, "rubber"]);
});

/** Millimetres: from one point to the next along the way of a shot, or up through a tank. */
test.each([
  [
    "killdozer",
    "steel, concrete and steel round its cab",
    [3960, 3350, 4100, 3350, 4235, 3350, 4300, 3350],
    ["steel_mild", "concrete", "steel_mild", null],
  ],
  ["humvee_m1151", "armoured glass backed by plastic", [1490, 1612, 1527, 1612], ["glass", "polycarbonate"]],
  [
    "jet_f16c",
    "air over the level fuel of both sloping tanks",
    [5800, 2440, 7400, 2440, 7400, 2470, 8500, 2510, 8500, 2540],
    ["diesel", "diesel", null, "diesel", null],
  ],
  [
    "m113",
    "a steel fuel tank at the gunner's back, on an aluminium floor",
    [1620, -300, 1700, -300, 1620, -700],
    ["steel_mild", "diesel", "al_5083"],
  ],
  ["car_sports_coupe", "one piston of three", [3740, 440, 3920, 440, 4100, 440], [null, "al_6061", null]],
  ["truck_tractor", "a slot in the fifth wheel, open to the rear", [4200, 1110, 4600, 1110], ["steel_cast", null]],
  [
    "motorcycle_standard",
    "a cylinder that leans forward",
    [805, 543, 763, 702, 860, 715],
    ["al_6061", "al_6061", null],
  ],
] as const)("a section shows what a shot meets: %s, %s", (id, _, xy, materials) => {
  const materialOf = probeSection(targetShapes(getTarget(id)));
  // The points lie flat in one list, x and y by turns: k = 1 reads xy[2] and xy[3]. The list of
  // materials sets how many are read, so it needs one entry for each pair.
  expect(materials.map((__, k) => materialOf(xy[2 * k], xy[2 * k + 1]))).toEqual(materials);
});
