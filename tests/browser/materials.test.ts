/*
 * Works the material dialogs through their roles and visible texts, and checks the outcome against
 * the tuning in the store, which page functions read and write. All tests share one page that is
 * rendered once. The saved tuning is reset before each test but open dialogs are not, so a test
 * has to close its dialogs if the next one starts from the buttons of the page.
 */
import type { Page } from "playwright-core";
import { beforeAll, beforeEach, expect, test } from "vitest";
import { MATERIALS } from "../../src/sim/state/materials/materials";
import type { MaterialTuning } from "../../src/sim/state/tuning/tuning";
import { callInPage, openBlank } from "./browser";

const FILE = "tests/browser/materials.page.tsx";

let page: Page;

const saved = () => callInPage<MaterialTuning>(page, FILE, "savedTuning");
const tune = (tuning: MaterialTuning) => callInPage(page, FILE, "tune", tuning);
/**
 * A string matches any part of the name, whatever its case; a pattern with ^ ties it to the start.
 */
const button = (name: string | RegExp) => page.getByRole("button", { name });
/**
 * Takes the position of the slider, not the value of the property: for the density of mild steel
 * 500 is the factory value and 1000 gives 15,700.
 */
const slide = (name: string, position: number) =>
  page.getByRole("slider", { name, exact: true }).fill(String(position));
/**
 * Counts at once, without waiting for a dialog to come or go.
 */
const dialogs = () => page.getByRole("dialog").count();
/**
 * Serves as a check by itself: it fails if the text doesn't become visible in time.
 */
const text = (wanted: string) => page.getByText(wanted).waitFor();

/** Opens the lab on mild steel, as the info dialog does. */
async function openLab(): Promise<void> {
  await button("About this material").click();
  await button("Adjust").click();
  await page.getByRole("heading", { name: "Mild steel" }).waitFor();
}

beforeAll(async () => {
  ({ page } = await openBlank());
  await callInPage(page, FILE, "show", "steel_mild");
});

beforeEach(() => tune({}));

test("the info dialog shows the tuned material, and one explanation at a time", async () => {
  await button("About this material").click();
  const density = button(/^Density/);
  expect(await density.innerText()).toContain("7.8 g/cm³");
  await tune({ steel_mild: { density: 7000 } });
  // The locator looks the button up anew on each read. Polling gives the dialog time to render the
  // 7000 kg/m³ as 7.0 g/cm³.
  await expect.poll(() => density.innerText()).toContain("7.0 g/cm³");
  await text("with your changes");

  const explanations = () => page.locator("[aria-expanded=true]").allInnerTexts();
  await density.click();
  await text("Water is at 1 g/cm³");
  await button(/^Stiffness/).click();
  // Exactly one entry: opening Stiffness must have closed Density.
  expect(await explanations()).toEqual([expect.stringContaining("Stiffness")]);
  await button(/^Stiffness/).click();
  expect(await explanations()).toEqual([]);
  expect(await button(/^State/).isDisabled()).toBe(true);
  await page.keyboard.press("Escape");
  expect(await dialogs()).toBe(0);
});

test("edits count once they are saved", async () => {
  await openLab();
  await text("Every material is at its factory values.");
  await slide("Density", 1000);
  await slide("Stiffness", 250);
  await text("2 changes not saved");
  // Both edits are still held by the dialog alone.
  expect(await saved()).toEqual({});
  // The mark of the factory value takes the change back.
  await slide("Stiffness", 500);
  await text("1 change not saved");
  await button("Save").click();
  await text("Nothing changed since the last save.");
  expect(await button("Save").isDisabled()).toBe(true);
  expect(await saved()).toEqual({ steel_mild: { density: 15_700 } });
  await page.keyboard.press("Escape");
  expect(await dialogs()).toBe(0);
  await button("Material properties 1 change").waitFor();
});

test("the user is told when the device doesn't keep what was saved, and can try again", async () => {
  await openLab();
  await slide("Density", 1000);
  await page.evaluate(() => {
    // Fills the storage greedily: each size that fits stays, then half of it is tried, down to a
    // single character. Hardly any room is left for the tuning after that.
    for (let length = 2 ** 23; length >= 1; length /= 2) {
      try {
        localStorage.setItem(`filler ${length}`, "x".repeat(length));
      } catch {
        // Half as much may still have room.
      }
    }
  });
  await button("Save").click();
  await text("Saving on this device failed.");
  // The change counts in the running program although the device refused to keep it.
  expect(await saved()).toEqual({ steel_mild: { density: 15_700 } });
  await page.evaluate(() => localStorage.clear());
  await button("Save").click();
  await text("Nothing changed since the last save.");
  await page.keyboard.press("Escape");
});

test("unsaved edits survive another tab, and closing asks before they go", async () => {
  await openLab();
  await slide("Density", 1000);
  await page.keyboard.press("Escape");
  await text("Discard the changes you have not saved?");
  // This Escape answers the question, not the lab: the edit must still be there.
  await page.keyboard.press("Escape");
  await text("1 change not saved");

  // Once the change is taken back, there is nothing to ask about.
  await button("Cancel").click();
  await slide("Density", 500);
  await text("Every material is at its factory values.");
  await slide("Density", 1000);
  await text("1 change not saved");

  // Leaving the lab for another tab neither saves nor drops the edit, so Escape has to ask from
  // here as well.
  await button("Visuals").click();
  await text("Brightness of the glow");
  await page.keyboard.press("Escape");
  await text("Discard the changes you have not saved?");
  await button("Keep editing").click();
  await text("1 change not saved");

  await button("Cancel").click();
  await button("Discard").click();
  expect(await dialogs()).toBe(0);
  expect(await saved()).toEqual({});
  await openLab();
  await text("Every material is at its factory values.");
  await page.keyboard.press("Escape");
});

test("what another tab saves counts here too, and leaves alone what is edited here", async () => {
  // A page of the same browser context shares its local storage with the first, as two tabs of one
  // user do.
  const second = await page.context().newPage();
  await second.goto(page.url());
  await openLab();
  await slide("Density", 1000);
  await callInPage(second, FILE, "tune", { lead: { density: 9000 }, steel_mild: { friction: 0.2 } });
  await expect.poll(saved).toEqual({ lead: { density: 9000 }, steel_mild: { friction: 0.2 } });
  await button("Save").click();
  // Saving replaces the whole entry of the edited material, so the friction from the other tab
  // goes, while lead, which wasn't edited here, stays.
  const both = { lead: { density: 9000 }, steel_mild: { density: 15_700 } };
  expect(await saved()).toEqual(both);
  await expect.poll(() => callInPage(second, FILE, "savedTuning")).toEqual(both);
  await page.keyboard.press("Escape");
});

test("a material is found by its name, its id and its kind, or because it is changed", async () => {
  await button("Material properties").click();
  const listed = page.locator("section button");
  const search = page.getByPlaceholder("Search materials…");
  // The first search also covers capitals and surrounding spaces, the last one goes by kind.
  for (const [typed, found] of [
    [" MILD ", "Mild steel"],
    ["steel_hha", "High-hardness steel"],
    ["liquids", "Mercury"],
  ]) {
    await search.fill(typed);
    await listed.filter({ hasText: found }).waitFor();
    // Copper fits none of the searches; without this check a list that ignores the search would
    // pass.
    expect(await listed.filter({ hasText: "Copper" }).count()).toBe(0);
  }
  await search.fill("");
  await text(`${MATERIALS.length} materials`);
  await page.getByRole("checkbox", { name: "Only modified" }).check();
  // The tuning was emptied before the test, so no material counts as modified.
  await text("No material matches.");
});

test("every imaginary material has an icon that can be drawn, moving and still", async () => {
  const drawn = () => callInPage<Record<string, boolean>>(page, FILE, "iconsDrawn");
  const moving = await drawn();
  // A material without an icon has no key, so a lost icon shows in this count and not as false.
  expect(Object.keys(moving)).toHaveLength(16);
  await page.emulateMedia({ reducedMotion: "reduce" });
  // The addresses are asked for again, now that the page prefers reduced motion.
  const still = await drawn();
  expect([...Object.values(moving), ...Object.values(still)]).not.toContain(false);
});
