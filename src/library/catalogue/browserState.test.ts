/*
 * Checks the group chips and the filtered list against the registries' own targets and
 * projectiles. The list is built once when the module loads and shared by the tests, which only
 * read it. A small helper reduces each filtered list to ids, so that membership and order are
 * compared together.
 */
import { expect, test } from "vitest";
import { ALL, FAVOURITES_GROUP, groupChips, visibleItems } from "./browserState";
import { catalogueItems } from "./catalogueItems";

const items = catalogueItems(["target", "projectile"]);
const NONE: ReadonlySet<string> = new Set();
/**
 * Keys join kind and id with a colon. The last one matches no item, so three marks count as two.
 */
const MARKED = new Set(["projectile:rpg7", "target:t72", "target:gone"]);

function shown(group: string, search: string, favourites = MARKED): string[] {
  return visibleItems(items, { group, search }, favourites).map(({ id }) => id);
}

test("every group that holds something can be chosen, the user's own always and the marked items when there are any", () => {
  const chips = groupChips(items, NONE);
  expect(chips.slice(0, 3)).toEqual([
    { id: "mine", label: "mine", count: 0 },
    { id: "vehicles", label: "vehicles", count: expect.any(Number) },
    { id: "bodies", label: "bodies", count: expect.any(Number) },
  ]);
  // With nothing marked there is no favourites chip, which would count items a second time.
  expect(chips.reduce((sum, { count }) => sum + count, 0)).toBe(items.length);
  expect(groupChips(items, MARKED)[0]).toEqual({ id: FAVOURITES_GROUP, label: "favorites", count: 2 });
});

test("marked items come first, each part in the order of the catalogue", () => {
  const everything = items.map(({ id }) => id);
  const others = everything.filter((id) => id !== "t72" && id !== "rpg7");
  // Two spaces trim to an empty query, which leaves every item in.
  expect(shown(ALL, "  ")).toEqual(["t72", "rpg7", ...others]);
  expect(shown(FAVOURITES_GROUP, "")).toEqual(["t72", "rpg7"]);
});

test("a search finds part of any text, whatever its case, within the chosen group", () => {
  expect(shown("vehicles", " TIGER ")).toEqual(["tiger_i", "tiger2"]);
  expect(shown("missiles", "tiger")).toEqual([]);
  expect(shown(FAVOURITES_GROUP, "soviet")).toContain("t72");
});
