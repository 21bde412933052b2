/*
 * Checks the layer of exotic effects by the pixels it leaves on a real canvas. The functions of
 * the page module run in the browser through callInPage, and only their types are imported here. A
 * table gives each effect's records, the time, a pixel and its colour, and is drawn twice, as for
 * a graphics chip and as for a processor. The other tests follow swallowed matter, the pause, the
 * hole's disk after a long time, and programs that are switched off.
 */
import type { Page } from "playwright-core";
import { beforeAll, expect, test } from "vitest";
import {
  BEAM_KIND,
  BURST_KIND,
  EXOTIC_KIND,
  KINETIC_KIND,
  SCIFI_KIND,
} from "../../src/sim/processes/exotic/exoticKinds";
import { callInPage, openBlank } from "./browser";
import type { diskGrain, ExoticRecord, followFall, lookAt, switchOff, watchPause } from "./exotic.page";

const PAGE = "tests/browser/exotic.page.ts";

const { HOLE, MASS, STREAM, BINARY } = EXOTIC_KIND;
const { ANTI, BURST, FUSION, MERGE } = BURST_KIND;
const { FIELD, WARP, VACUUM } = SCIFI_KIND;
const { CHARGE, PULSE } = KINETIC_KIND;

/**
 * The upper half of the background is cleared to 0.5 of green, and 0.5 × 255 = 127.5 is rounded to
 * 128.
 */
const GREEN = [0, 128, 0];
const BLACK = [0, 0, 0];
/** One step more or less is rounding. */
const near = (colour: readonly number[]) => colour.map((value) => expect.closeTo(value, -0.4));

/** The middle of a pixel on the left, just above the line between green and blue. */
const X = -119.5;
const Y = 0.5;
const hole = (radius: number) => [HOLE, X, Y, radius, 0, 0, 0, 0];
const vacuum = [VACUUM, X, Y, 46, 4, 1, 0, 1];

/** Records, how long they have been there, a pixel counted from that middle, and its colour; null for any light. */
const EFFECTS: readonly [string, ExoticRecord[], number, readonly [number, number], number[] | null][] = [
  ["the shadow of a hole", [hole(20)], 3, [0, 10], BLACK],
  ["a hole that is too small to see", [hole(0.01)], 3, [0, 10], BLACK],
  ["what lies on the other side of a hole, through a little glow", [hole(26)], 3, [0, 44], [21, 10, 132]],
  ["a pair of holes", [[BINARY, X, Y, 3, 0, 0.7, 1, 0]], 0, [0, 0], [23, 146, 31]],
  ["their merger", [[MERGE, X, Y, 30, 20, 0.02, 1, 1]], 0, [30, 0], null],
  ["dense matter", [[MASS, X, Y, 14, 0, 0, 10, 2]], 0, [0, 0], null],
  ["held antimatter", [[ANTI, X, Y, 14, 0, 0, 0, 0]], 0, [0, 0], null],
  ["the shock of antimatter", [[BURST, X, Y, 30, 20, 0.02, 1, 1]], 0, [30, 0], null],
  ["the star of a fusion", [[FUSION, X, Y, 30, 20, 0.02, 1, 1]], 0, [0, 0], null],
  ["the rim of a field", [[FIELD, X, Y, 30, 1, 0, 0, 1]], 1, [30, 0], null],
  ["the rim of a field that has just torn", [[FIELD, X, Y, 30, 2, 0, 0, 1]], 0.05, [-30, 0], null],
  ["where a torn field was", [[FIELD, X, Y, 30, 2, 0, 0, 1]], 1.8, [0, 8], GREEN],
  ["the bow of a warp bubble", [[WARP, X, Y, 1, 0, 10, 0.5, 1]], 1, [13, 0], null],
  ["vacuum", [vacuum], 4, [0, 0], BLACK],
  ["the disk of a hole in a vacuum bubble", [hole(20), vacuum], 4, [0, -10], BLACK],
  ["a kinetic pulse", [[PULSE, X, Y, 20, 20, 0.5, 1, 1]], 0, [20, 0], [69, 200, 95]],
  ["charged kinetic matter", [[CHARGE, X, Y, 10, 1, 0, 0, 0]], 0, [0, 0], [29, 142, 57]],
  ["a laser", [[BEAM_KIND.LASER, X - 20, Y, X + 20, Y, 2, 1, 0]], 0, [0, 0], null],
];

// One page for all: each call draws on a canvas of its own.
let page: Page;
let errors: string[];

beforeAll(async () => {
  ({ page, errors } = await openBlank());
});

test.each([
  ["a graphics chip", false],
  ["a processor", true],
])("drawn by %s, each effect shows in its place and leaves the rest of the picture alone", async (_, inSoftware) => {
  // Records lie in the middle of a pixel, but pixels are looked up by whole numbers, so half a
  // pixel is taken off: -119.5 - 0.5 = -120, which is column 40 of 320. The second pixel is far to
  // the right in the green, where no effect may reach.
  const sights = EFFECTS.map(([, records, after, [x, y]]) => ({
    records,
    after,
    at: [
      [X - 0.5 + x, Y - 0.5 + y],
      [155, 20],
    ],
  }));
  const { colours, gpuError } = await callInPage<ReturnType<typeof lookAt>>(page, PAGE, "lookAt", {
    sights,
    inSoftware,
  });
  EFFECTS.forEach(([name, , , , colour], k) => {
    const [here, afar] = colours[k];
    // Without a given colour, one channel has to be more than 60 brighter than the green behind:
    // [40, 200, 30] passes by 200 - 128 = 72.
    if (colour) expect(here, name).toEqual(near(colour));
    else expect(Math.max(...here.map((value, c) => value - GREEN[c])), name).toBeGreaterThan(60);
    expect(afar, name).toEqual(near(GREEN));
  });
  expect({ errors, gpuError }).toEqual({ errors: [], gpuError: 0 });
});

test("swallowed matter ends in its hole, or between the two of a pair", async () => {
  const fall = [
    [HOLE, 0, 0, 5, 0, 0, 0, 0],
    [STREAM, 140, 0, 0, 3000, 0, 1, 0],
  ];
  const follow = (...records: ExoticRecord[]) =>
    callInPage<ReturnType<typeof followFall>>(page, PAGE, "followFall", [...fall, ...records]);
  // A negative precision widens the range: 10^1.7 / 2 is about 25 m to either side.
  const about = (x: number) => expect.closeTo(x, -1.7);
  expect(await follow()).toEqual({ first: about(140), last: about(0) });
  // The pair's middle is put 100 m to the left of the hole, so the end of the fall tells which of
  // the two the matter went to.
  expect(await follow([BINARY, -100, 0, 5, 0, 0, 0, 0])).toEqual({ first: about(140), last: about(-100) });
});

test("sparks and swallowed matter stand still in a pause, and cost nothing", async () => {
  expect(await callInPage<ReturnType<typeof watchPause>>(page, PAGE, "watchPause")).toEqual({
    paused: { moves: false, streaming: false },
    playing: { moves: true, streaming: true },
  });
});

test("the disk of a hole doesn't turn to snow while the page stays open", async () => {
  // The first time is the measure for the others: noise that grows with the clock would at least
  // double the grain.
  const [early, ...later] = await callInPage<ReturnType<typeof diskGrain>>(page, PAGE, "diskGrain", [5, 600, 3500]);
  expect(Math.max(...later)).toBeLessThan(2 * early);
});

test("without one of its programs the layer does with those before it", async () => {
  // Each program that is switched off takes those after it along: without beam only the beams are
  // missing, without accretion the fall as well, and without exotic all of it.
  const levels = [{}, { beam: 1 }, { accretion: 1 }, { exotic: 1 }];
  const parts = await callInPage<ReturnType<typeof switchOff>>(page, PAGE, "switchOff", levels);
  expect(parts).toEqual([
    { screen: true, fall: true, beam: true, gpuError: 0 },
    { screen: true, fall: true, beam: false, gpuError: 0 },
    { screen: true, fall: false, beam: false, gpuError: 0 },
    { screen: false, fall: false, beam: false, gpuError: 0 },
  ]);
  expect(errors).toEqual([]);
});
