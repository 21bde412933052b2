/*
 * Calls each drawing builder once and puts the results to two uses. Rounds whose sheet holds a
 * listed charge are shot at a steel plate, and a particle of such a charge must be spent in time.
 * The other tests need no simulation: they compare sheet sizes and trace the profile helpers on a
 * small profile.
 */
import { expect, test } from "vitest";
import type { SceneBody } from "../../scene/sceneTypes";
import { shapesBounds, spacingForBudget } from "../../sim/state/bake/bodyShapes";
import { PARTICLE_FLAGS } from "../../sim/state/codes";
import { MATERIALS } from "../../sim/state/materials/materials";
import { SimWorld } from "../../sim/world/SimWorld";
import { gridMaterials } from "../pixelSheet";
import { profileAt } from "../sectionParts";
import * as drawings from "./drawnRounds";
import { wholeHeatRounds } from "./heatRounds";
import type { ProjectileDef } from "./model";
import { profileBand } from "./roundParts";
import { projectileShapes } from "./shapes";

const DRAWN = Object.values(drawings).map((draw) => draw());
const CHARGES = ["comp_b", "tnt", "rdx", "c4", "petn"];
/**
 * A round without a sheet counts as having no charge and drops out instead of failing.
 */
const CHARGED = [...DRAWN, ...wholeHeatRounds()].filter(({ art }) => {
  const materials = art ? gridMaterials(art) : [];
  return CHARGES.some((charge) => materials.includes(charge));
});

/** Fires a round at a steel plate from close by until its charge goes off. */
function chargeGoesOff(def: ProjectileDef): boolean {
  const shapes = projectileShapes(def);
  const [x0, y0, x1, y1] = shapesBounds(shapes);
  const length = x1 - x0;
  const height = y1 - y0;
  const plate = { kind: "rect", x: 0, y: 0, w: 0.1 * length, h: 1.3 * height } as const;
  // The plate is centred on its position, so 0.07 minus half its thickness of 0.1 leaves a gap of
  // 0.02 round lengths.
  const bodies: SceneBody[] = [
    { id: "round", kind: "projectile", shapes, position: [0, 0], velocity: [def.defaultSpeed, 0] },
    {
      id: "plate",
      kind: "target",
      shapes: [{ geom: plate, fill: { type: "material", material: "steel_rha" } }],
      position: [x1 + 0.07 * length, 0],
      anchor: { top: 0.05 * height, bottom: 0.05 * height },
    },
  ];
  const world = new SimWorld();
  world.load({ id: "shot", name: "Shot", h: spacingForBudget({ bodies }, 3000), bodies, gravity: 0 });
  const { state } = world;
  if (!state) throw new Error("Nothing was loaded");
  for (let k = 0; k < 300; k++) {
    world.substep();
    for (let i = 0; i < state.n; i++) {
      // The material is checked too, since a spent detonator of primer_poly would not prove that
      // the charge itself went off.
      const spent = (state.flags[i] & PARTICLE_FLAGS.SPENT) !== 0;
      if (spent && CHARGES.includes(MATERIALS[state.matId[i]].id)) return true;
    }
  }
  return false;
}

test.each(CHARGED.map((def) => [def.id, def] as const))("the charge of %s goes off on impact", (_, def) => {
  expect(chargeGoesOff(def)).toBe(true);
});

test("long drawings get larger cells instead of larger sheets", () => {
  // At 1 mm the 690 mm shell would need 690 columns. With 600 a cell is 1.15 mm, and 155 / 1.15
  // gives 135 rows.
  const sizes = DRAWN.map(({ id, art }) => [id, art?.w, art?.h]);
  expect(sizes).toContainEqual(["he_155_m107", 600, 135]);
  expect(sizes).toContainEqual(["he_shell", 360, 128]);
});

test("a profile is straight between its radii, level beyond them, and a layer ends where the body gets too slim", () => {
  // Of the two radii at x = 1 the later one, 6, holds. The band runs out along radius 2 and back
  // along the body: 6 is cut to 5, then come 4.5 and 3, and at x = 2.5 the radius of 1.5 is too
  // slim. A wall of 4 leaves 6 - 4 = 2, no more than the inner radius, hence null.
  const profile = [
    [0, 2],
    [1, 4],
    [1, 6],
    [3, 0],
  ] as const;
  expect([-1, 0.5, 1, 2, 9].map((x) => profileAt(profile, x))).toEqual([2, 3, 6, 3, 0]);
  expect(profileBand(profile, 1, 3, 0, 2, 5, -1, 0.5)).toEqual([1, -2, 1.5, -2, 2, -2, 2, -3, 1.5, -4.5, 1, -5]);
  expect(profileBand(profile, 1, 3, 4, 2, 5, 1, 0.5)).toBeNull();
});
