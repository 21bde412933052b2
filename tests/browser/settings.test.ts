// The settings as they lie over the finished app.
import type { Locator, Page } from "playwright-core";
import { beforeAll, expect, test } from "vitest";
import { type OpenPage, openStill, PHONE } from "./browser";

const dialog = (page: Page) => page.getByRole("dialog", { name: "Settings" });
/**
 * Names match by any part and regardless of case, so "Restore all" finds "Restore all settings".
 */
const button = (page: Page, name: string) => dialog(page).getByRole("button", { name });
/**
 * Exact, so that "grid" can't also match a slider whose longer name contains that word.
 */
const slider = (page: Page, name: string) => dialog(page).getByRole("slider", { name, exact: true });

/**
 * Looked up outside the dialog, because the dialog has a tab bar and buttons of its own.
 */
const opener = (page: Page) => page.getByRole("complementary").getByRole("button", { name: "Settings" });
const openSettings = (page: Page) => opener(page).click();

// One page for whoever sits at a desk.
let desk: OpenPage;

// The first two tests share this page and run in order, so the first must leave the settings
// closed for the second.
beforeAll(async () => {
  desk = await openStill();
});

test("a change counts at once, can be taken back, and is there after a reload", async () => {
  const { page, errors } = desk;
  const stage = page.locator("main canvas").first();
  // The whole canvas as text. Comparing it for equality works only while nothing but the changed
  // setting alters the picture.
  const picture = () => stage.evaluate((canvas: HTMLCanvasElement) => canvas.toDataURL());
  const radio = (name: string) => dialog(page).getByRole("radio", { name });
  const restoreTab = button(page, "restore this tab");
  await openSettings(page);
  const before = await picture();
  await slider(page, "grid").fill("1");
  // The canvas is redrawn some time after the input, hence the polling.
  await expect.poll(picture).not.toBe(before);
  await button(page, "Default: 22%").click();
  await expect.poll(picture).toBe(before);

  await button(page, "Physics").click();
  await dialog(page).getByRole("checkbox", { name: "spalling" }).uncheck();
  // The amount has a slider only while its checkbox is ticked. Restoring the tab ticks the box
  // again and brings the slider back.
  expect(await slider(page, "spalling amount").count()).toBe(0);
  await restoreTab.click();
  await slider(page, "spalling amount").waitFor();
  // With the whole tab at its defaults there is nothing left to restore.
  expect(await restoreTab.isDisabled()).toBe(true);

  await button(page, "Performance").click();
  await radio("Low").check();
  await button(page, "General").click();
  await radio("Imperial").check();
  // As on a device that bears no more than the second level.
  const limit = { maxQuality: 1, qualityAuto: false };
  // Merges changes into the settings that the app has saved and returns the result. Called with
  // none, it serves to read them.
  const stored = (changes = {}) =>
    page.evaluate((changed) => {
      const settings = { ...JSON.parse(localStorage.getItem("tarvex.settings.v4") ?? ""), ...changed };
      localStorage.setItem("tarvex.settings.v4", JSON.stringify(settings));
      return settings;
    }, changes);
  // Low is kept as 0, so maxQuality 1 allows Medium at most. The limit is written straight to the
  // storage, and the app takes it up with the reload below.
  expect(await stored(limit)).toMatchObject({ ...limit, defaultQuality: 0, imperial: true });

  await page.reload();
  await openSettings(page);
  await button(page, "Performance").click();
  expect(await radio("Low").isChecked()).toBe(true);
  await dialog(page).getByText("On automatic, this device opens on Medium.").waitFor();
  await button(page, "General").click();
  await button(page, "Restore all settings").click();
  // isChecked and isDisabled answer at once, so the restore must have taken effect by the time the
  // click returns.
  expect([await radio("Metric").isChecked(), await button(page, "Restore all").isDisabled()]).toEqual([true, true]);
  // Restoring takes back what the player chose: defaultQuality goes from 0 to -1 and the units to
  // metric. What was found out about the device, maxQuality and qualityAuto, stays.
  expect(await stored()).toMatchObject({ ...limit, defaultQuality: -1, imperial: false });
  await button(page, "Close").click();
  expect(errors).toEqual([]);
});

test("the settings keep the keys to themselves, and give the focus back", async () => {
  const { page } = desk;
  const hasFocus = (control: Locator) => control.evaluate((element) => element === document.activeElement);
  await openSettings(page);
  // Space and F must not reach the game. Shift+Tab then wraps round to the last control of the
  // dialog, and the Tab below from there to Close, so the focus stays inside.
  for (const key of [" ", "f", "Shift+Tab"]) await page.keyboard.press(key);
  expect(await hasFocus(dialog(page).getByRole("checkbox", { name: "smooth recording" }))).toBe(true);
  await page.keyboard.press("Tab");
  expect(await hasFocus(button(page, "Close"))).toBe(true);
  await page.keyboard.press("Escape");
  expect(await dialog(page).count()).toBe(0);
  expect(await hasFocus(opener(page))).toBe(true);
  // Space would have fired.
  await page.getByRole("button", { name: "Fire" }).waitFor();
});

test("a finger that scrolls over a slider leaves it as it was", async () => {
  const { page } = await openStill(PHONE);
  await page.getByRole("button", { name: "Settings" }).click();
  await button(page, "Physics").click();
  const control = slider(page, "spalling amount");
  await control.scrollIntoViewIfNeeded();
  const place = async () => (await control.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  const before = await control.inputValue();
  const { x, y, width, height } = await place();
  const touch = await page.context().newCDPSession(page);
  // The finger goes down near the right end of the slider and moves up 80 pixels in steps of 20. A
  // slider that followed the touch would jump towards that end.
  for (const way of [0, 20, 40, 60, 80]) {
    const touchPoints = [{ x: x + 0.9 * width, y: y + height / 2 - way }];
    await touch.send("Input.dispatchTouchEvent", { type: way === 0 ? "touchStart" : "touchMove", touchPoints });
  }
  await touch.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
  // Shows that the page did scroll; otherwise a touch without any effect would pass the test too.
  await expect.poll(async () => (await place()).y).toBeLessThan(y - 20);
  await expect.poll(() => control.inputValue()).toBe(before);
});

test("the back button asks about edits of materials that were left unsaved", async () => {
  const { page } = await openStill({
    ...PHONE,
    before: () => Object.assign(globalThis, { TarvexShell: { platform: "android" } }),
  });
  // Gives undefined if the page has no such function, which would fail the strict check for false
  // at the end.
  const back = () => page.evaluate(() => globalThis.__tarvexBack?.());
  const question = dialog(page).getByText("Discard the changes you have not saved?");
  await page.getByRole("button", { name: "Settings" }).click();
  await button(page, "Materials").click();
  await button(page, "Mild steel").click();
  await slider(page, "Density").fill("1000");
  // The unsaved edit must survive a change of tab, and the question must come up from there as
  // well.
  await button(page, "Sound").click();
  await back();
  await question.waitFor();
  await button(page, "Keep editing").click();
  // Keep editing has left the edit in place, so going back asks a second time.
  await back();
  await question.waitFor();
  await button(page, "Discard").click();
  expect(await dialog(page).count()).toBe(0);
  // With the settings closed, the page has nothing left to go back from and says so with false.
  expect(await back()).toBe(false);
});
