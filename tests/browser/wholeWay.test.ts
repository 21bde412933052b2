/*
 * Goes the whole way of a new user in one test: introduction, drawing a round, firing it and
 * recording a video, which is then played and measured. Each step builds on the state that the one
 * before has left, so their order can't be changed.
 */
import { readFile } from "node:fs/promises";
import { expect, test } from "vitest";
import { choosePlate, makeCoarse, openFirstTime, pauseBehindPlate } from "./browser";
import { hearVideo, watchVideo } from "./video";

test("a new user draws a round, fires it at a plate, sees and hears it go through, and keeps a video of it", async () => {
  const { page, errors } = await openFirstTime("", { viewport: { width: 1024, height: 600 } });
  const press = (name: string) => page.getByRole("button", { name }).click();
  const reading = (label: string) =>
    page.locator("dt", { hasText: label }).locator("xpath=following-sibling::dd[1]").innerText();

  for (const name of ["Play", "Next", "Next", "Next", "Start"]) await press(name);
  // Browsers give a page shared memory only if it is isolated like this.
  expect(await page.evaluate(() => crossOriginIsolated)).toBe(true);
  await choosePlate(page);

  await press("Builder");
  await press("Ammunition");
  await press("Rectangle");
  const sheet = await page.getByRole("main").locator("canvas").filter({ visible: true }).boundingBox();
  if (!sheet) throw new Error("The sheet has no room");
  const [x, y] = [sheet.x + sheet.width / 2, sheet.y + sheet.height / 2];
  // Draws a rectangle of 120 by 40 pixels around the middle of the sheet.
  await page.mouse.move(x - 60, y - 20);
  await page.mouse.down();
  await page.mouse.move(x + 60, y + 20, { steps: 4 });
  await page.mouse.up();
  await page.getByRole("textbox", { name: "Name" }).fill("Doorknocker");
  await press("Save and test in the simulator");
  await press("Projectiles 1");
  await page.getByRole("button", { name: "Doorknocker" }).waitFor();

  await makeCoarse(page);
  await page.getByRole("slider", { name: "Pace" }).press("End");
  await press("Full screen");
  const stop = page.getByRole("button", { name: "Stop and save the video" });
  // The true start of the recording lies between `asked` and `begun`, its end between `ending` and
  // `ended`. These give the bounds for the video's duration below.
  const asked = performance.now();
  await press("Record the simulation");
  await stop.waitFor();
  const begun = performance.now();
  // Begins to watch before the shot, so that the right moment can't slip by.
  const paused = pauseBehindPlate(page);
  await press("Fire");
  await paused;
  // Neither the end of full screen nor another tab ends the video.
  await press("Leave full screen");
  await press("Readings");
  await expect.poll(() => reading("Since impact")).toMatch(/^t \+ \d\d\d/);
  expect(Number.parseFloat(await reading("Penetration"))).toBeGreaterThan(3);
  await press("Library");
  await page.getByRole("searchbox").waitFor();
  await press("Simulation");
  const download = page.waitForEvent("download");
  const ending = performance.now();
  await stop.click();
  const ended = performance.now();

  const video = await download;
  expect(video.suggestedFilename()).toMatch(/^tarvex-\d{4}(-\d\d){5}\.mp4$/);
  const file = await readFile(await video.path());
  const { duration, size, behindPlate } = await watchVideo(page, file);
  expect(duration).toBeGreaterThan((ending - begun) / 1000);
  expect(duration).toBeLessThan((ended - asked) / 1000);
  expect(size).toEqual([1024, 544]);
  // Nothing is behind the plate before the shot, and something bright is there at the end.
  expect(behindPlate[0]).toBe(0);
  expect(behindPlate[1]).toBeGreaterThan(50);
  expect(await hearVideo(page, file)).toBeGreaterThan(0.01);
  expect(errors).toEqual([]);
});
