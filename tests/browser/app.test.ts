import { expect, inject, test } from "vitest";
import { gotoApp } from "../../scripts/headless";
import { openApp, openBlank } from "./browser";

test("the page opens isolated, so that threads can share memory, and without a complaint", async () => {
  const { page, errors } = await openApp();
  await page.getByRole("heading", { name: "Tarvex" }).waitFor();
  expect(await page.evaluate(() => crossOriginIsolated)).toBe(true);
  expect(errors).toEqual([]);
});

test("a screen that fails says so in its place, and the others go on", async () => {
  const { page } = await openBlank();
  await page.addInitScript("delete globalThis.Worker");
  await gotoApp(page, inject("builtUrl"));
  const failure = page.getByRole("alert").getByText("This screen could not be loaded");
  await failure.waitFor();
  await page.getByRole("button", { name: "Library", exact: true }).click();
  await page.getByRole("searchbox").first().waitFor();
  expect(await failure.isVisible()).toBe(false);
}, 120_000);

test("an upright phone has room for all controls of the header, and for a sheet to draw on", async () => {
  const { page } = await openApp("", { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true });
  for (const button of await page.getByRole("banner").or(page.locator("header + div")).getByRole("button").all()) {
    await button.tap({ trial: true });
  }
  await page.getByRole("button", { name: "Builder" }).tap();
  await page.getByRole("slider", { name: "nib" }).waitFor();
  const sheet = await page.locator("main canvas:visible").first().boundingBox();
  expect(sheet?.width).toBeGreaterThan(195);
  await page.getByRole("searchbox", { name: "Search material" }).tap({ trial: true });
}, 120_000);
