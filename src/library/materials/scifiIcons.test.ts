/*
 * Checks the icons through the text of their styles and markup, with matchMedia stubbed to give
 * the user's wish.
 */
import { afterEach, expect, test, vi } from "vitest";
import { scifiIconStyle, starDots } from "./scifiIcons";

afterEach(() => vi.unstubAllGlobals());

const askForLessMotion = (less: boolean) => vi.stubGlobal("matchMedia", () => ({ matches: less }));

test("an icon stands still for who wants less motion, and moves again afterwards", () => {
  const moves = () => String(scifiIconStyle("neutronium")?.backgroundImage).includes("animate");
  expect(moves()).toBe(true);
  askForLessMotion(true);
  expect(moves()).toBe(false);
  // The same material is asked for again, so the still image stored a moment ago must not come
  // back for the moving one.
  askForLessMotion(false);
  expect(moves()).toBe(true);
});

test("real materials have no icon", () => {
  expect(scifiIconStyle("steel_rha")).toBeNull();
});

test("a seed strews the same stars everywhere", () => {
  const stars = starDots(5, 12, "#c8d4ff").match(/<circle.*?\/>/g) ?? [];
  expect(stars).toHaveLength(12);
  // Where the draws end up shows that all of them were right.
  expect(stars[11]).toBe('<circle cx="26.1" cy="16.8" r="0.48" fill="#c8d4ff"/>');
});
