import { expect, test } from "vitest";
import { shapesBounds, spacingForBudget } from "../../../sim/state/bodyShapes";
import { pointInPolygon, rotatePoint, shapePolygon } from "../../geometry";
import { seatDummy } from "../../placement";
import { DEFAULT_QUALITY, getQualityPreset } from "../../quality";
import { type TargetDef, targetHeight, targetShapes, targetToBody, targetWidth } from "../../targets/model";
import { getTarget } from "../../targets/registry";
import { largestPiece, materialAt, probeSection } from "../../testSection";
import { DRAWN_VEHICLES } from "./list";

test.each(DRAWN_VEHICLES)("nothing of $id falls off before a shot", (def) => {
  const spacing = spacingForBudget(
    { bodies: [targetToBody(def, [0, 0], 0)] },
    getQualityPreset(DEFAULT_QUALITY).budget,
  );
  // A seat may leave a crumb or two between the back of its occupant and its own.
  expect(largestPiece(targetShapes(def), spacing)).toBeGreaterThan(0.9998);
});

/** Square centimetres of the drawing that lie inside the people in its seats. */
function crewOverlap(def: TargetDef): number {
  const materialOf = probeSection(targetShapes(def));
  const step = 0.01;
  let hits = 0;
  for (const { dummyId, x, y, recline } of def.crew ?? []) {
    const dummy = getTarget(dummyId);
    const placed = seatDummy({ targetId: def.id, x: 0, y: 0, rotation: 0 }, dummy, x, y, recline);
    const solids = targetShapes(dummy).filter(({ fill }) => fill.type === "material");
    const body = solids.map(({ geom }) => shapePolygon(geom));
    const [x0, y0, x1, y1] = shapesBounds(solids);
    for (let px = x0; px < x1; px += step) {
      for (let py = y0; py < y1; py += step) {
        if (!body.some((poly) => pointInPolygon(poly, px, py))) continue;
        const [dx, dy] = rotatePoint(px, py, 0, 0, placed.rotation);
        if (materialOf(1000 * (placed.x + dx), 1000 * (placed.y + dy)) !== null) hits++;
      }
    }
  }
  return hits;
}

test.each(DRAWN_VEHICLES)("the crew of $id has room", (def) => {
  expect(crewOverlap(def)).toBeLessThan(3);
});

test.each(DRAWN_VEHICLES)("$id stands on its wheels or tracks", (def) => {
  const shapes = targetShapes(def);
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
])("%s is %f m long and %f m high", (id, width, height) => {
  const def = getTarget(id);
  expect(Math.abs(targetWidth(def) - width)).toBeLessThan(0.01);
  expect(Math.abs(targetHeight(def) - height)).toBeLessThan(0.01);
});

test("the rotor of the AH-64D stays level while its fuselage leans back", () => {
  const blades = targetShapes(getTarget("heli_ah64d")).filter(({ label }) => label === "pá do rotor");
  const [front, rear] = blades.map(({ geom }) => shapePolygon(geom).minY);
  expect(front).toBeCloseTo(rear, 9);
});

test("the rear tyre of the tractor doesn't reach into its cab", () => {
  const shapes = targetShapes(getTarget("tractor_farm"));
  expect([3600, 3800, 3950].map((x) => materialAt(shapes, x, 1650))).toEqual([null, null, "rubber"]);
});
