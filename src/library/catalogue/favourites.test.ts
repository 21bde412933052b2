/*
 * Checks how marks are cleaned, toggled, announced and limited, against a stubbed browser store.
 * The module under test keeps its set in a variable, so modules are reset before each test and
 * each imports a fresh copy. Stubs have to be in place before that import, because the module
 * starts listening for changes from elsewhere while it loads.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubStorage } from "../../ui/device/testDevice";

const KEY = "tarvex.favorites.v1";

// The marks are read once for each page.
beforeEach(() => vi.resetModules());
afterEach(() => vi.unstubAllGlobals());

test("of a stored list only what can be a mark is kept", async () => {
  const { sanitizeFavourites } = await import("./favourites");
  const good = ["target:t72", "projectile:meu:my-round-1a2b", "target:my wall"];
  // In turn: no text twice, nothing after the colon, an unknown kind, 201 characters where 200 are
  // allowed, and a duplicate that the set absorbs.
  const bad = [7, null, "target:", "experiment:x", `target:${"x".repeat(201)}`, good[0]];
  expect([...sanitizeFavourites([...good, ...bad])]).toEqual(good);
  expect(sanitizeFavourites({ 0: good[0], length: 1 }).size).toBe(0);
});

test("a mark is stored, told to all lists and taken back", async () => {
  const stored = stubStorage({ [KEY]: `["target:t72"]` });
  const { getFavourites, subscribeFavourites, toggleFavourite } = await import("./favourites");
  const before = getFavourites();
  const heard = vi.fn();
  const leave = subscribeFavourites(heard);
  toggleFavourite("projectile", "9mm");
  expect(stored.get(KEY)).toBe(`["target:t72","projectile:9mm"]`);
  // A toggle works on a copy, so a set handed out earlier keeps its size.
  expect(before.size).toBe(1);
  toggleFavourite("target", "t72");
  leave();
  toggleFavourite("projectile", "9mm");
  expect(stored.get(KEY)).toBe("[]");
  // The third toggle comes after `leave()`: it is stored but not heard.
  expect(heard).toHaveBeenCalledTimes(2);
});

test("what is marked in two tabs of the browser is kept of both", async () => {
  const stored = stubStorage();
  let changeElsewhere: (event: { key: string }) => void = () => {};
  // Catches the listener that the module registers on import, so that the test can play the other
  // tab.
  vi.stubGlobal("addEventListener", (_: string, listener: typeof changeElsewhere) => {
    changeElsewhere = listener;
  });
  const { subscribeFavourites, toggleFavourite } = await import("./favourites");
  toggleFavourite("target", "t72");
  const heard = vi.fn();
  subscribeFavourites(heard);
  // Written past the module, whose own set still lacks t34. The event discards that set, and the
  // next toggle reads the store again before it writes.
  stored.set(KEY, `["target:t72","target:t34"]`);
  changeElsewhere({ key: KEY });
  expect(heard).toHaveBeenCalledOnce();
  toggleFavourite("projectile", "9mm");
  expect(stored.get(KEY)).toBe(`["target:t72","target:t34","projectile:9mm"]`);
});

test("with 2000 marks there is no room for another until one goes", async () => {
  // Reading stops at 2000, so `target:2000` is dropped and the set starts out full.
  stubStorage({ [KEY]: JSON.stringify(Array.from({ length: 2001 }, (_, n) => `target:${n}`)) });
  const { getFavourites, toggleFavourite } = await import("./favourites");
  toggleFavourite("target", "new");
  expect(getFavourites().size).toBe(2000);
  toggleFavourite("target", "0");
  toggleFavourite("target", "new");
  expect([getFavourites().size, getFavourites().has("target:new")]).toEqual([2000, true]);
});

test("without a store marks last for the visit", async () => {
  vi.stubGlobal("localStorage", undefined);
  const { getFavourites, toggleFavourite } = await import("./favourites");
  toggleFavourite("target", "t72");
  expect([...getFavourites()]).toEqual(["target:t72"]);
});
