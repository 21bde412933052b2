/*
 * Weighs one projectile for each way of reckoning mass and compares the result with grams worked
 * out beforehand. Parameters left out of a case come from the defaults, so the elliptical nose is
 * made of lead.
 */
import { expect, test } from "vitest";
import { mm } from "../../scene/geometry";
import { sheet } from "../../sim/state/testSheet";
import { projectileMass } from "./mass";
import {
  apfsdsDef,
  type ProjectileDef,
  type ProjectileFamily,
  type ProjectileParams,
  withDefaultParams,
} from "./model";

function round(family: ProjectileFamily, params: Partial<ProjectileParams>): ProjectileDef {
  return { id: "", name: "", family, defaultSpeed: 1, params: withDefaultParams(params) };
}

const CASES: [string, ProjectileDef, grams: number][] = [
  ["a steel ball", round("sphere", { caliber: mm(10), core: "steel_mild" }), 4.11],
  ["a tungsten cylinder", round("cylinder", { caliber: mm(30), length: mm(90), core: "tungsten" }), 1113.3],
  // Two thirds of a cylinder: the volume of half an ellipsoid.
  [
    "an elliptical nose",
    round("bullet", { caliber: mm(30), length: mm(90), noseFraction: 1, pointiness: 0.5 }),
    480.95,
  ],
  [
    "a drawing, as the section of a steel ring on a plastic disc",
    { ...round("pixels", {}), art: { ...sheet("..", "s.", "p.", "s."), cell: 0.01 } },
    50.4,
  ],
  ["a drawn projectile without a drawing", round("pixels", {}), 0],
  ["a long rod with its cap", apfsdsDef("", "", mm(22), mm(650), 1650, "tungsten"), 3905],
];

// The result is in kilograms, hence the factor 1000. Above 1000 g the match must be within 0.5 g,
// below that within 0.05 g, since the second argument counts decimal places.
test.each(CASES)("%s has its mass", (_, def, grams) => {
  expect(projectileMass(def) * 1000).toBeCloseTo(grams, grams > 1000 ? 0 : 1);
});
