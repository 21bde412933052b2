/*
 * Runs the registry on the real catalogue, with no mocks. The user's projectiles live in a map of
 * the module that outlasts a single test, so the second test removes what it adds. The third asks
 * for rpg7 again and needs the built-in one, not the shadow.
 */
import { expect, test } from "vitest";
import { PROJECTILES } from "./catalogue";
import { projectileMass } from "./mass";
import {
  allProjectiles,
  getProjectile,
  isBuiltinProjectile,
  listUserProjectiles,
  makeJetProjectile,
  registerUserProjectile,
  unregisterUserProjectile,
} from "./registry";

test("the catalogue keeps its rounds, each with a drawing, a mass and a description", () => {
  expect(new Set(PROJECTILES.map(({ id }) => id)).size).toBe(99);
  expect([PROJECTILES[0].id, PROJECTILES.at(-1)?.id]).toEqual(["9mm_fmj", "missile_48n6"]);
  for (const def of PROJECTILES) {
    // An unknown material would throw.
    expect(projectileMass(def), def.id).toBeGreaterThan(0);
    // One run of text that ends in a full stop, without dashes, exclamation marks or question
    // marks.
    expect(def.description, def.id).toMatch(/^[^—–!?]+\.$/);
    if (def.jet) expect(getProjectile(def.jet), def.id).toMatchObject({ roundClass: "HEAT", slab: 1 });
  }
});

test("the user's projectiles stand beside the built-in ones and come first by id", () => {
  const mine = { ...getProjectile("9mm_fmj"), id: "mine" };
  const shadow = { ...mine, id: "rpg7", name: "Mine" };
  registerUserProjectile(mine);
  registerUserProjectile(shadow);
  registerUserProjectile({ ...mine, name: "Newer" });
  // Setting a key that a Map already holds keeps its place, so "Newer" stands first although it
  // was registered last.
  expect(listUserProjectiles().map(({ name }) => name)).toEqual(["Newer", "Mine"]);
  expect(getProjectile("rpg7")).toBe(shadow);
  expect(isBuiltinProjectile("rpg7")).toBe(true);
  // Nothing is merged by id: rpg7 counts twice, as the built-in one and as its shadow.
  expect(allProjectiles()).toHaveLength(PROJECTILES.length + 2);

  unregisterUserProjectile("rpg7");
  unregisterUserProjectile("mine");
  expect(getProjectile("rpg7").defaultSpeed).toBe(4200);
  expect(() => getProjectile("mine")).toThrow("Unknown projectile: mine");
});

test("a jet takes its size from the cone and everything else from a jet of the catalogue", () => {
  const jet = makeJetProjectile(0.1, getProjectile("rpg7"), "tantalum");
  expect(jet).toMatchObject({ id: "rpg7", defaultSpeed: 4200, params: { core: "tantalum" } });
  // Of the base, just id, name, speed, description and tags are handed on.
  expect(jet.year).toBeUndefined();
  expect(jet.params.caliber).toBeCloseTo(0.013);
  expect(makeJetProjectile(0.1)).toMatchObject({ id: "heat_jet", defaultSpeed: 2800, slab: 1, roundClass: "HEAT" });
});
