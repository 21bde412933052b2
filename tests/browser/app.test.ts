import { expect, test } from "vitest";
import { openApp } from "./browser";

test("the page opens isolated, so that threads can share memory, and without a complaint", async () => {
  const { page, errors } = await openApp();
  await page.getByRole("heading", { name: "Tarvex" }).waitFor();
  expect(await page.evaluate(() => crossOriginIsolated)).toBe(true);
  expect(errors).toEqual([]);
});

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
