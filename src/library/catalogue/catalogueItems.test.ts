/*
 * Checks how targets and projectiles are sorted into groups, ordered, made searchable and labelled
 * with their origin. The grouping tests call the functions directly with altered copies of
 * registry entries. The tests of the whole list first register such copies as the user's own
 * designs. Registries and language outlive a test, so the hook removes the designs and restores
 * English every time.
 */
import { afterEach, expect, test } from "vitest";
import type { ProjectileDef } from "../../content/projectiles/model";
import { getProjectile, registerUserProjectile, unregisterUserProjectile } from "../../content/projectiles/registry";
import type { TargetDef } from "../../content/targets/model";
import { getTarget, registerUserTarget, unregisterUserTarget } from "../../content/targets/registry";
import { setLanguage } from "../../i18n/language";
import { type CatalogueItem, catalogueItems, projectileGroup, targetGroup, vehicleOriginYear } from "./catalogueItems";

/**
 * Without tags, only the facts of each case below and the base round's own class and family decide
 * its group. The capital Ё in the name serves the search test.
 */
const ROUND: ProjectileDef = {
  ...getProjectile("9mm_fmj"),
  id: "mine",
  name: "Ёлка",
  tags: [],
  description: undefined,
};
/**
 * Shares its id with the round on purpose: the two registries are separate, and an item is known
 * only by kind and id together.
 */
const TANK: TargetDef = { ...getTarget("tiger_i"), id: "mine", name: "My tank" };

afterEach(() => {
  unregisterUserProjectile("mine");
  unregisterUserTarget("mine");
  setLanguage("en");
});

// Several rows also meet a later rule and so fix the order: HE with the tag "anti-tank" is
// explosive, and HEAT with the tag "exotic" is anti-tank.
test.each<readonly [string, Partial<ProjectileDef>]>([
  ["nuclear", { tags: ["missile", "nuclear"] }],
  ["missiles", { tags: ["missile"], roundClass: "HE" }],
  ["explosive", { roundClass: "HE", tags: ["anti-tank"] }],
  ["anti-tank", { roundClass: "HEAT", tags: ["exotic"] }],
  ["exotic", { roundClass: "AP", tags: ["historical"] }],
  ["cannon", { roundClass: "AP", tags: ["autocannon"] }],
  ["armour-piercing", { roundClass: "APCR" }],
  ["armour-piercing", { family: "rod" }],
  ["small-arms", { roundClass: "FMJ", tags: undefined }],
])("a round goes into the first group that fits: %s", (group, facts) => {
  expect(projectileGroup({ ...ROUND, ...facts })).toBe(group);
});

// The first two rows put the losing tag first, so the order of a target's tags is shown not to
// matter.
test.each<readonly [string, TargetDef["tags"]]>([
  ["electrical", ["nuclear", "electrical"]],
  ["bodies", ["vehicles", "organic"]],
  ["structures", ["construction"]],
  ["armour", undefined],
])("a target goes into the first group that fits: %s", (group, tags) => {
  expect(targetGroup({ ...TANK, tags })).toBe(group);
});

test("vehicles come first, then people, buildings and the rest, the user's own last; rounds follow the targets", () => {
  registerUserTarget(TANK);
  registerUserProjectile(ROUND);
  // The kinds are given in reverse to show that targets lead all the same.
  const items = catalogueItems(["projectile", "target"]);
  const place = (kind: CatalogueItem["kind"], id: string) =>
    items.findIndex((item) => item.kind === kind && item.id === id);
  const places = [
    place("target", "tiger_i"),
    place("target", "dummy_standing"),
    place("target", "house_furnished"),
    place("target", "rha25"),
    place("target", "mine"),
    place("projectile", "9mm_fmj"),
    place("projectile", "mine"),
  ];
  // The places were collected in the expected order, so they must already be rising. Comparing
  // them with a sorted copy shows the actual positions when the test fails.
  expect(places).toEqual([...places].sort((a, b) => a - b));
  expect(items[0].target?.vehicle).toBeDefined();
  expect(items.filter(({ mine }) => mine).map(({ group, kind }) => [group, kind])).toEqual([
    ["mine", "target"],
    ["mine", "projectile"],
  ]);
  expect(items.some((item) => (item.projectile ?? item.target).unlisted)).toBe(false);
});

test("an item is found by its texts in the user's language, with е for ё", () => {
  setLanguage("ru");
  registerUserProjectile({ ...ROUND, roundClass: "HEAT", origin: "Germany", tags: ["Tag"] });
  // Only the round registered above is the user's own, so this finds it without its id.
  const search = catalogueItems(["projectile"]).find(({ mine }) => mine)?.search;
  // The name is matched with its letter folded, the class in lower case and the country by its
  // Russian name, though the record says "Germany".
  for (const text of ["елка", "heat", "германия", "tag"]) expect(search).toContain(text);
});

test("a vehicle tells its country and, if known, its year", () => {
  const { vehicle } = TANK;
  expect(vehicleOriginYear(TANK)).toBe("Germany · 1942");
  // A year of 0 stands for unknown and leaves the country alone, without the dot.
  expect(vehicleOriginYear({ ...TANK, vehicle: vehicle && { ...vehicle, year: 0 } })).toBe("Germany");
  expect(vehicleOriginYear(getTarget("rha25"))).toBeNull();
});
