/*
 * Drives the library as a user would: searching, marking, importing, exporting, scrolling and
 * picking. The tests at a desk share one page, and the tests of the picker share another, so
 * search text, favorites, window size and chosen kinds carry over from one test to the next. Their
 * order therefore matters, and a test that needs a certain state sets it first. The phone has a
 * page of its own. Most waits poll, because the cards follow an input with some delay.
 */
import { readFile } from "node:fs/promises";
import type { Page } from "playwright-core";
import { beforeAll, expect, test } from "vitest";
import type { TargetDef } from "../../src/content/targets/model";
import { serializeDesigns } from "../../src/library/designs/designWriter";
import { materialIndex } from "../../src/sim/state/materials/materials";
import { callInPage, type OpenPage, openBlank, openStill, PHONE } from "./browser";

const PICKER = "tests/browser/library.page.tsx";

/**
 * One above the index, which keeps copper apart from the 0 that the art below also holds.
 */
const CUBE = materialIndex("copper") + 1;
/**
 * The name carries markup and an ampersand, so the tests notice if it is shown or searched as
 * anything but plain text. Three cells of 0.05 make the width of 0.15 that the phone's details
 * give as 150 mm.
 */
const DESIGN: TargetDef = {
  id: "my_wall",
  name: "Wall of <b>copper</b> & air",
  anchoring: "base",
  tags: ["mine"],
  spec: { kind: "pixels", art: { w: 3, h: 2, cell: 0.05, data: Uint8Array.of(CUBE, 0, CUBE, CUBE, CUBE, 0) } },
};
const DESIGN_FILE = serializeDesigns([{ kind: "target", def: DESIGN }]);

const cards = (page: Page) => page.getByRole("listitem");
const search = (page: Page) => page.getByRole("searchbox");

/**
 * The wait for the file chooser begins before the click, since an event that fires earlier would
 * be missed. Returning only after the message means that the caller finds the design already
 * imported.
 */
async function bringIn(page: Page): Promise<void> {
  const chooser = page.waitForEvent("filechooser");
  await page.getByRole("button", { name: "import" }).click();
  await (await chooser).setFiles({ name: "wall.json", mimeType: "application/json", buffer: Buffer.from(DESIGN_FILE) });
  await page.getByText("1 design imported.").waitFor();
}

// One page for whoever sits at a desk, and one for the pickers.
let desk: OpenPage;
let pickers: OpenPage;

beforeAll(async () => {
  pickers = await openBlank({ viewport: { width: 1440, height: 900 } });
  // Puts the buttons on the blank page; the picker tests have nothing to press before this.
  await callInPage(pickers.page, PICKER, "show");
  desk = await openStill({ viewport: { width: 1440, height: 900 } });
});

test("a user finds a tank, marks it and puts it on the stage", async () => {
  const { page, errors } = desk;
  const outlines = () => page.locator("canvas + svg path").count();
  // Waits until the stage is drawn; a count taken too early would differ later without any change
  // of target.
  await expect.poll(outlines).toBeGreaterThan(20);
  const before = await outlines();
  await page.getByRole("button", { name: "Library" }).click();
  await search(page).fill("tiger");
  const tiger = cards(page).filter({ hasText: "Tiger II" });
  await expect.poll(() => cards(page).count()).toBeLessThan(10);
  await tiger.locator("img").waitFor();
  await tiger.getByRole("button", { name: "Add to favorites" }).click();
  // With the search emptied the other cards return, and the marked one must now stand before them.
  await search(page).fill("");
  await expect.poll(() => cards(page).first().innerText()).toContain("Tiger II");

  // The mark has to outlast a reload. The button's label carries the count, so finding it already
  // shows that one favorite was kept.
  await page.reload();
  await page.getByRole("button", { name: "Library" }).click();
  await page.getByRole("button", { name: "favorites 1" }).click();
  await expect.poll(() => cards(page).count()).toBe(1);
  await page.getByRole("button", { name: "use" }).click();
  await page.getByRole("button", { name: "Fire" }).waitFor();
  // The new target is recognised by its number of outlines, which works because it differs from
  // that of the first one.
  await expect.poll(outlines).not.toBe(before);
  expect(errors).toEqual([]);
});

test("a design comes out of a file, stays, goes into a file unchanged and can be deleted", async () => {
  const { page, errors } = desk;
  await page.getByRole("button", { name: "Library" }).click();
  // Set on purpose to something that the design does not match, so the import has to get past the
  // search.
  await search(page).fill("tank");
  await bringIn(page);
  // The user's own items are shown, whatever was searched for.
  await expect.poll(() => cards(page).count()).toBe(1);

  await page.reload();
  await page.getByRole("button", { name: "Library" }).click();
  // The capital B checks that case does not matter, and the bracket that it is searched for as a
  // plain character.
  await search(page).fill("wall of <B>");
  await expect.poll(() => cards(page).count()).toBe(1);
  const download = page.waitForEvent("download");
  await page.getByRole("button", { name: "Export to a file" }).click();
  const file = await download;
  // Letters become small and each run of other characters becomes one hyphen: "</" gives one, and
  // so does "> & " before "air".
  expect(file.suggestedFilename()).toBe("wall-of-b-copper-b-air.tarvex.json");
  const { designs } = JSON.parse(await readFile(await file.path(), "utf8"));
  // Only the designs are compared, not what else the file may hold around them.
  expect(designs).toEqual(JSON.parse(DESIGN_FILE).designs);
  await page.getByText("saved to the downloads").waitFor();

  await page.getByRole("button", { name: "Delete from memory" }).click();
  // Looked up inside the dialog, because a name matches in part: on the whole page "Delete" would
  // also find "Delete from memory".
  await page.getByRole("alertdialog").getByRole("button", { name: "Delete" }).click();
  await page.getByText("was deleted").waitFor();
  await expect.poll(() => cards(page).count()).toBe(0);
  await page.getByRole("button", { name: "export mine" }).click();
  await page.getByText("no design of your own").waitFor();
  // The message already on screen has to change its language too. English is chosen again because
  // the next test finds its buttons on this page by English names.
  const language = page.locator("header select");
  await language.selectOption("Português");
  await page.getByText("nenhum desenho seu").waitFor();
  await language.selectOption("English");
  expect(errors).toEqual([]);
});

test("the list is found where it was left, after a search and after another tab", async () => {
  const { page } = desk;
  await page.getByRole("button", { name: "Library" }).click();
  // The page is shared, so a search left by an earlier test is cleared first.
  await search(page).fill("");
  // It is the list's parent that scrolls, not the list itself.
  const list = page.getByRole("list").locator("..");
  const offset = () => list.evaluate((element) => element.scrollTop);
  await page.getByRole("button", { name: "Projectiles" }).click();
  // The cards follow a moment later.
  const every = page.getByRole("button", { name: /^all / });
  // Waits until there are as many cards as the button counts. A list that is still short could not
  // be scrolled to 2000.
  await expect.poll(async () => `all ${await cards(page).count()}`).toBe(await every.innerText());
  await list.evaluate(async (element) => {
    const frames = () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));
    // The list settles in its new place first, and hears of being scrolled in the next frame.
    await frames();
    // The frames awaited after this let the scroll event arrive before the search changes the
    // list; otherwise the place might not have been noted.
    element.scrollTo(0, 2000);
    await frames();
  });
  expect(await offset()).toBe(2000);
  await search(page).fill("mortar");
  // A search shows other cards and starts at the top; clearing it must bring back the old place,
  // not this 0.
  await expect.poll(offset).toBe(0);
  await search(page).fill("");
  await expect.poll(offset).toBe(2000);
  // A filter behaves like a search: it starts at the top, and the place in the full list is kept
  // meanwhile.
  await page.getByRole("button", { name: "missiles" }).click();
  await expect.poll(offset).toBe(0);
  await page.getByRole("button", { name: /^all / }).click();
  await page.getByRole("button", { name: "Simulation" }).click();
  await page.getByRole("button", { name: "Library" }).click();
  await expect.poll(offset).toBe(2000);
});

test("on a phone the filters and the details open over small cards, and each closes by itself", async () => {
  const { page, errors } = await openStill(PHONE);
  await page.getByRole("button", { name: "Library" }).click();
  await page.getByRole("button", { name: "Filters" }).click();
  // The import is started from the open filters, and the card is pressed right after it, which
  // works only if they no longer cover it.
  await bringIn(page);
  await page.getByRole("button", { name: DESIGN.name }).click();
  const sheet = page.getByRole("dialog", { name: DESIGN.name });
  await sheet.getByText("150 mm").waitFor();
  await page.keyboard.press("Escape");
  // Asked once, without polling: the details must be gone as soon as the key press has been
  // handled.
  expect(await sheet.count()).toBe(0);
  await page.getByRole("button", { name: DESIGN.name }).click();
  // Playwright clicks an element only where it would receive the pointer, so the click on the
  // message below fails if the details still lie over it.
  await sheet.getByRole("button", { name: "Export" }).click();
  // Nothing hides what became of the file.
  await page.getByText("saved to the downloads").click();
  await page.getByRole("button", { name: DESIGN.name }).click();
  await sheet.getByRole("button", { name: "Delete" }).click();
  // The question isn't asked over the details.
  expect(await sheet.count()).toBe(0);
  await page.getByRole("button", { name: "Cancel" }).click();
  // After Cancel the design must still be there.
  await expect.poll(() => cards(page).count()).toBe(1);
  expect(errors).toEqual([]);
});

test("a picker gives back what is pressed, or nothing when it is left", async () => {
  const { page, errors } = pickers;
  // Taking empties the page's log, so each check sees only what has happened since the one before.
  const taken = () => callInPage<string[]>(page, PICKER, "taken");
  const picker = page.getByRole("dialog", { name: "Projectiles" });
  await page.getByRole("button", { name: "Choose" }).click();
  // The pressed card shows that the picker marks the item it was opened with.
  await picker.getByRole("button", { name: "RPG-7 PG", pressed: true }).waitFor();
  // The field has the focus.
  await page.keyboard.type("9 mm hollow");
  await expect.poll(() => cards(page).count()).toBe(1);
  // Marking a favorite inside a card must not count as picking it: the log below has one pick and
  // one closing.
  await picker.getByRole("button", { name: "Add to favorites" }).click();
  await picker.getByRole("button", { name: "9 mm hollow point" }).click();
  expect(await taken()).toEqual(["projectile 9mm_jhp", "closed"]);

  await page.setViewportSize(PHONE.viewport);
  await page.getByRole("button", { name: "Choose" }).click();
  await page.getByRole("button", { name: "Filters" }).click();
  // Escape closes only the filters that lie on top. The picker stays open, so nothing is logged
  // and a card can still be pressed.
  await page.keyboard.press("Escape");
  expect(await taken()).toEqual([]);
  await picker.getByRole("button", { name: "9 mm hollow point" }).click();
  await page.getByRole("button", { name: "Choose" }).click();
  await page.keyboard.press("Escape");
  // The first two entries come from the pick, the last from leaving the second picker, which logs
  // a closing without a pick.
  expect(await taken()).toEqual(["projectile 9mm_jhp", "closed", "closed"]);
  expect(errors).toEqual([]);
});

test("a picker of both kinds starts with the one that is asked for, until the user has chosen", async () => {
  const { page } = pickers;
  // The test before leaves this page at the size of a phone.
  await page.setViewportSize({ width: 1440, height: 900 });
  const startsWith = async (use: string, kind: string) => {
    await page.getByRole("button", { name: use }).click();
    // The name must match exactly, or "All" would also find a button whose label merely contains
    // it.
    await page.getByRole("button", { name: kind, exact: true, pressed: true }).waitFor();
  };
  await startsWith("Copy into a target", "Targets");
  await page.keyboard.press("Escape");
  await startsWith("Copy into a round", "Projectiles");
  // From here on the user's own choice counts: the same use that started with "Targets" above must
  // now start with "All".
  await page.getByRole("button", { name: "All", exact: true }).click();
  await page.keyboard.press("Escape");
  await startsWith("Copy into a target", "All");
});
