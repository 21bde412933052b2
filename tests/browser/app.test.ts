import { expect, inject, test } from "vitest";
import { gotoApp } from "../../scripts/headless";
import { openApp, openBlank } from "./browser";

test("a screen that fails says so in its place, and the others go on", async () => {
  const { page } = await openBlank();
  await page.addInitScript("delete globalThis.Worker");
  await gotoApp(page, inject("builtUrl"));
  const failure = page.getByRole("alert").getByText("This screen could not be loaded");
  await failure.waitFor();
  await page.getByRole("button", { name: "Library", exact: true }).click();
  await page.getByRole("searchbox").first().waitFor();
  expect(await failure.isVisible()).toBe(false);
});

test("the picture comes back after the graphics driver has started anew", async () => {
  const { page, errors } = await openApp();
  await page.getByRole("combobox", { name: "Ready-made experiments" }).click();
  await page.getByRole("option", { name: "9 mm × 3 mm plate" }).click();
  await page.getByRole("button", { name: "Fire" }).click();
  await page.getByRole("button", { name: "Pause" }).click();
  const surface = page.locator("main canvas").first();
  /** Of a line across the stage that passes through the plate. */
  const brightest = () =>
    surface.evaluate((canvas: HTMLCanvasElement) => {
      const { width, height } = canvas;
      const line = new OffscreenCanvas(width, 1).getContext("2d");
      line?.drawImage(canvas, 0, height / 4, width, 1, 0, 0, width, 1);
      const colours = line?.getImageData(0, 0, width, 1).data ?? [];
      return Math.max(...colours.filter((_, n) => n % 4 < 3));
    });
  await expect.poll(brightest).toBeGreaterThan(80);
  await surface.evaluate(async (canvas: HTMLCanvasElement) => {
    const driver = canvas.getContext("webgl2")?.getExtension("WEBGL_lose_context");
    driver?.loseContext();
    await new Promise((resolve) => canvas.addEventListener("webglcontextlost", () => setTimeout(resolve)));
    driver?.restoreContext();
  });
  await expect.poll(brightest).toBeGreaterThan(80);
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
});
