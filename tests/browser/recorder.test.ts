/*
 * Records a shot in the built app and checks the saved video against a count kept in the page. The
 * page's video encoder is patched first, so the count covers the whole recording. The shot is then
 * fired, an attempt to close the page is turned down, and the file is downloaded, parsed and
 * played back. The numbers of pictures, the length and the content must agree.
 */
import { readFile } from "node:fs/promises";
import { expect, test } from "vitest";
import { readMp4 } from "../../src/app/recording/testMp4";
import { choosePlate, glimpse, makeCoarse, openApp, pauseBehindPlate } from "./browser";
import { watchVideo } from "./video";

declare global {
  /** How many pictures the page's video encoder was given one by one. */
  var encodedPictures: number;
}

test("a shot recorded frame by frame has every picture in its place, however slowly they come", async () => {
  const { page, errors } = await openApp("", { viewport: { width: 640, height: 320 } });
  const press = (name: string) => page.getByRole("button", { name }).click();
  await page.evaluate(() => {
    globalThis.encodedPictures = 0;
    const { encode } = VideoEncoder.prototype;
    // A plain function and not an arrow, since the original method must run on the encoder it was
    // called on.
    VideoEncoder.prototype.encode = function (frame, options) {
      // The one that tries the encoder out has no duration.
      if (frame.duration !== null) encodedPictures++;
      encode.call(this, frame, options);
    };
  });
  await choosePlate(page);
  await press("Open the panel");
  await makeCoarse(page);
  await page.getByRole("slider", { name: "Pace" }).press("End");
  await press("Close the panel");
  await page.getByRole("button", { name: "Menu", exact: true }).click();
  await page.getByRole("button", { name: "Settings", exact: true }).first().click();
  await page.getByText("smooth recording").click();
  await page.keyboard.press("Escape");

  await press("Full screen");
  await press("Record the simulation");
  const stop = page.getByRole("button", { name: "Stop and save the video" });
  await stop.waitFor();
  const paused = pauseBehindPlate(page);
  await press("Fire");
  // Whoever is about to leave learns that the video would be lost, and may stay.
  const question = page.waitForEvent("dialog");
  await page.close({ runBeforeUnload: true });
  // Dismissing the question keeps the page open, so the recording can still be stopped and saved
  // below.
  await (await question).dismiss();
  await paused;
  // Both waits begin before the click, or a short message or a quick download could be missed.
  const saved = glimpse(page, /Video saved to downloads/);
  const download = page.waitForEvent("download");
  await stop.click();
  const file = await readFile(await (await download).path());
  await saved;

  const { tracks } = await readMp4(new Blob([file]));
  const pictures = tracks.find(({ type }) => type === "video")?.samples.length ?? 0;
  // Without this, a file with no video track would count 0 pictures and could agree with a counter
  // still at 0.
  expect(pictures).toBeGreaterThan(5);
  expect(pictures).toBe(await page.evaluate(() => encodedPictures));
  const { duration, behindPlate } = await watchVideo(page, file);
  // The video runs at 60 pictures a second: 90 of them must last 1.5 s, give or take 5 ms.
  expect(duration).toBeCloseTo(pictures / 60, 2);
  expect(behindPlate[0]).toBe(0);
  expect(behindPlate[1]).toBeGreaterThan(50);
  expect(errors).toEqual([]);
});
