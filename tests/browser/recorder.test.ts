import { readFile } from "node:fs/promises";
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { readMp4 } from "../../src/app/recording/testMp4";
import { openApp, SLOW } from "./browser";

declare global {
  /** The page's last video, and how many pictures its encoder was given one by one. */
  var savedVideo: Blob;
  var encodedPictures: number;
}

/** Fires at a thin plate, waits until the bullet is through, and lets `meanwhile` happen before the recording ends. */
async function recordShot(page: Page, meanwhile: () => Promise<unknown>) {
  await page.getByRole("button", { name: "Full screen" }).click();
  await page.getByRole("button", { name: "Record the simulation" }).click();
  const stop = page.getByRole("button", { name: "Stop and save the video" });
  await stop.waitFor();
  const startedAt = performance.now();
  await page.getByRole("button", { name: "Fire" }).click();
  await expect.poll(() => page.getByText("t =").innerText(), SLOW).toMatch(/[3-9]\d\d\.\d µs|ms/);
  await page.getByRole("button", { name: "Leave full screen" }).click();
  await meanwhile();
  const download = page.waitForEvent("download", SLOW);
  await stop.click();
  const seconds = (performance.now() - startedAt) / 1000;
  const file = await download;
  expect(file.suggestedFilename()).toMatch(/^tarvex-\d{4}(-\d\d){5}\.mp4$/);
  await page.getByText("Video saved to downloads").waitFor();
  const { tracks } = await readMp4(new Blob([await readFile(await file.path())]));
  const [{ samples, timescale }] = tracks.filter(({ type }) => type === "video");
  return {
    seconds,
    // Browsers write first what they have first: sound or pictures.
    types: tracks.map(({ type }) => type).sort(),
    pictures: samples.length,
    lastPicture: samples[samples.length - 1].cts / timescale,
    ...(await watch(page)),
  };
}

/** Plays the video, and tells how much is to be seen behind the plate in its first and in its last picture. */
function watch(page: Page) {
  return page.evaluate(async () => {
    const video = document.createElement("video");
    video.muted = true;
    video.src = URL.createObjectURL(savedVideo);
    await new Promise((resolve, reject) => {
      video.oncanplaythrough = resolve;
      video.onerror = () => reject(new Error(video.error?.message));
    });
    const { duration, videoWidth: width, videoHeight: height } = video;
    const behindPlate: number[] = [];
    for (const time of [0, duration - 0.01]) {
      // The picture may change only after the seek has ended.
      const shown = new Promise((resolve) => video.requestVideoFrameCallback(resolve));
      await new Promise((resolve) => {
        video.onseeked = resolve;
        video.currentTime = time;
      });
      await shown;
      const context = new OffscreenCanvas(width, height).getContext("2d");
      context?.drawImage(video, 0, 0);
      const { data = [] } = context?.getImageData(0.56 * width, 0.3 * height, 0.4 * width, 0.5 * height) ?? {};
      behindPlate.push(data.filter((value, k) => k % 4 === 1 && value > 90).length);
    }
    return { duration, size: [width, height], behindPlate };
  });
}

test("a shot becomes a video that plays for as long as was recorded and shows the impact, filmed or frame by frame", async () => {
  const { page, errors } = await openApp("", { viewport: { width: 640, height: 320 } });
  await page.evaluate(() => {
    const { createObjectURL } = URL;
    URL.createObjectURL = (file: Blob) => {
      savedVideo = file;
      return createObjectURL(file);
    };
    globalThis.encodedPictures = 0;
    const { encode } = VideoEncoder.prototype;
    VideoEncoder.prototype.encode = function (frame, options) {
      // The one that tries the encoder out has no duration.
      if (frame.duration !== null) encodedPictures++;
      encode.call(this, frame, options);
    };
  });
  await page.getByRole("combobox", { name: "Ready-made experiments" }).click();
  await page.getByRole("option", { name: "9 mm × 3 mm plate" }).click();
  await page.getByRole("button", { name: "Open the panel" }).click();
  await page.getByRole("switch", { name: "Particles" }).click();
  await page.getByRole("spinbutton", { name: "Particles" }).fill("1000");
  await page.keyboard.press("Enter");
  await page.getByRole("slider", { name: "Pace" }).focus();
  await page.keyboard.press("End");

  // Neither the end of full screen nor another tab changes the video.
  const filmed = await recordShot(page, async () => {
    await page.getByRole("button", { name: "Library" }).click();
    await page.waitForTimeout(1000);
    await page.getByRole("button", { name: "Simulation" }).click();
  });
  expect(filmed.types).toEqual(["audio", "video"]);
  // A busy machine answers clicks late and draws seldom.
  expect(Math.abs(filmed.duration - filmed.seconds)).toBeLessThan(1.5);
  expect(filmed.duration - filmed.lastPicture).toBeLessThan(1);
  expect(filmed.size).toEqual([640, 264]);
  expect(filmed.behindPlate[0]).toBe(0);
  expect(filmed.behindPlate[1]).toBeGreaterThan(50);

  await page.getByRole("button", { name: "Back to the layout" }).click();
  await page.getByRole("button", { name: "Menu", exact: true }).click();
  await page.getByRole("button", { name: "Settings", exact: true }).first().click();
  await page.getByText("smooth recording").click();
  await page.keyboard.press("Escape");
  const exact = await recordShot(page, async () => {});
  expect(exact.pictures).toBeGreaterThan(5);
  expect(exact.pictures).toBe(await page.evaluate(() => encodedPictures));
  expect(exact.duration).toBeCloseTo(exact.pictures / 60, 2);
  expect(exact.behindPlate[0]).toBe(0);
  expect(exact.behindPlate[1]).toBeGreaterThan(50);
  expect(errors).toEqual([]);
}, 240_000);
