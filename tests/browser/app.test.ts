import { expect, test } from "vitest";
import { openApp } from "./browser";

test("the page opens isolated, so that threads can share memory, and without a complaint", async () => {
  const { page, errors } = await openApp();
  await page.getByRole("heading", { name: "Tarvex" }).waitFor();
  expect(await page.evaluate(() => crossOriginIsolated)).toBe(true);
  expect(errors).toEqual([]);
});
