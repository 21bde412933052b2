/*
 * Checks videos that the page has recorded frame by frame, once for their pictures and once for
 * their sound. The page films, plays and measures; here the numbers are compared with times worked
 * out from 60 frames a second. The hit comes with frame 66 in both films.
 */
import { expect, test } from "vitest";
import { readMp4 } from "../../src/app/recording/testMp4";
import { callInPage, openBlank } from "./browser";
import type { recordPictures, recordSound } from "./frameExact.page";

const PAGE = "tests/browser/frameExact.page.ts";

test("a video made frame by frame plays each picture in its place", async () => {
  const { page, errors } = await openBlank();
  const video = await callInPage<Awaited<ReturnType<typeof recordPictures>>>(page, PAGE, "recordPictures");
  // 130 frames last 2.167 s; two digits allow an error of 0.005 s, less than one frame.
  expect(video.duration).toBeCloseTo(130 / 60, 2);
  expect(video.size).toEqual([320, 180]);
  const { 65: before, 66: hit, 67: after, 129: upright } = video.looks;
  expect(hit[0]).toBeGreaterThan(200);
  for (const [green] of [before, after, upright]) expect(green).toBeLessThan(100);
  // The stage has become narrower: what it leaves free is black.
  expect(before[1]).toBeGreaterThan(40);
  expect(upright[1]).toBeLessThan(20);

  const { tracks } = await readMp4(new Blob([Buffer.from(video.file, "base64")]));
  expect(tracks.map(({ type }) => type)).toEqual(["video"]);
  expect(tracks[0].samples).toHaveLength(130);
  // A player can start from here.
  expect(tracks[0].samples[120].is_sync).toBe(true);
  expect(errors).toEqual([]);
});

test("the sound of a hit comes with its picture, whatever the encoder's delay", async () => {
  const { page, errors } = await openBlank();
  const sound = await callInPage<Awaited<ReturnType<typeof recordSound>>>(page, PAGE, "recordSound");
  expect(sound.delay).toBe(1024);
  // The film has 90 frames, so 1.5 s of sound, up to its very end.
  expect(sound.givenSamples).toBe(1.5 * 48_000);
  // The encoder gets it early by its delay; the click itself takes some milliseconds to begin.
  const heard = sound.hitGiven + 1024 / 48_000;
  expect(heard).toBeGreaterThanOrEqual(66 / 60);
  expect(heard).toBeLessThan(66 / 60 + 0.01);
  // The page's encoder delivers the same click whatever it is given, so this place depends on the
  // file and not on the film.
  expect(sound.click).toBe(8192 + 1024);
  expect(sound.duration).toBeCloseTo(1.5, 1);
  expect(errors).toEqual([]);
});
