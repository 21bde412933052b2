/*
 * Checks the pixels that the particle layer draws, by calling the exports of particles.page.ts
 * inside a browser page and comparing the plain data they return. Only types are imported from
 * that module, so its drawing code doesn't run in the test process. The tests share one page and
 * one list of errors, which is not emptied in between: an error from one test also fails later
 * tests that look at the list.
 */
import type { Page } from "playwright-core";
import { beforeAll, expect, test } from "vitest";
import { PARTICLE_FLAGS } from "../../src/sim/state/codes";
import { callInPage, openBlank } from "./browser";
import type {
  changeScenes,
  compareVariants,
  headingSpeeds,
  LayerSettings,
  lookAt,
  Particle,
  refuseFinishes,
  shadows,
} from "./particles.page";

/**
 * Written without a leading slash, because `callExport` puts one before it to find the module.
 */
const PAGE = "tests/browser/particles.page.ts";
const { ALIVE, LIQUID, PINNED, CAND_STATIC, COMPRESSED, EXPOSED } = PARTICLE_FLAGS;
/**
 * Together these flags bring a particle down to a sixteenth of its strength in the table below:
 * 255 becomes 16.
 */
const FADED = ALIVE | PINNED | CAND_STATIC | COMPRESSED | EXPOSED;

/**
 * Holds only what a case wants checked; what it leaves out may have any value.
 */
interface Look {
  /**
   * Red, green, blue and alpha of the centre pixel, 0 to 255. Colours are multiplied by alpha, so
   * magenta at half strength is 128, 0, 128, 128.
   */
  readonly colour?: number[];
  readonly glow?: number[];
  /** Reach to the left, right, bottom and top, in pixels; the particle's own radius is 20. */
  readonly box?: number[];
}

/**
 * Each row has a name, the particle, the settings that differ from the defaults in `lookAt`, and
 * the expected look. Material 200 does not exist and is drawn in plain magenta, on which fading is
 * easy to read. A scale of 1000 pixels per metre makes the radius of 0.02 m 20 pixels, and the
 * outermost filled pixel is the 19th. The streak heads up, so its tail reaches down, to 37; the
 * way of 200 m/s × 4.8e-4 s would be 96 pixels, so its length is limited.
 */
const LOOKS: readonly [string, Particle, LayerSettings, Look][] = [
  ["a dead slot", { material: "steel_rha", flags: LIQUID }, {}, { colour: [0, 0, 0, 0], box: [0, 0, 0, 0] }],
  [
    "no such material",
    { material: 200 },
    {},
    { colour: [255, 0, 255, 255], glow: [0, 0, 0, 255], box: [19, 19, 19, 19] },
  ],
  ["not yet glowing", { material: 200, kelvin: 523 }, {}, { colour: [255, 0, 255, 255], glow: [0, 0, 0, 255] }],
  ["white hot", { material: "glass", kelvin: 3474 }, {}, { colour: [255, 255, 255, 255], glow: [230, 230, 230, 255] }],
  ["debris about to go", { material: 200, flags: FADED }, {}, { colour: [16, 0, 16, 16] }],
  ["ruined", { material: "tnt", damage: 1 }, { viewMode: 3 }, { colour: [255, 77, 26, 255] }],
  ["a ruined detonator", { material: "detonator", damage: 1 }, { viewMode: 5 }, { colour: [128, 57, 32, 255] }],
  ["inside the far box", { material: 200 }, { farBox: [-1, 0, 0, 1], farGone: 2.5 }, { colour: [255, 0, 255, 255] }],
  ["two metres outside", { material: 200 }, { farBox: [2, 0, 3, 1], farGone: 2.5 }, { colour: [128, 0, 128, 128] }],
  ["too far outside", { material: 200 }, { farBox: [2, 0, 3, 1], farGone: 2 }, { colour: [0, 0, 0, 0] }],
  ["no far fade", { material: 200 }, { farBox: [2, 0, 3, 1], farGone: 0 }, { colour: [255, 0, 255, 255] }],
  ["a spark", { material: 200, kelvin: 1000, bonds: 0, speed: 20, heading: 0 }, {}, { box: [29, 29, 24, 24] }],
  [
    "too slow for a spark",
    { material: 200, kelvin: 1000, bonds: 0, speed: 9, heading: 0 },
    {},
    { box: [19, 19, 19, 19] },
  ],
  ["a streak", { material: 200, speed: 200, heading: Math.PI / 2 }, { blurDt: 4.8e-4 }, { box: [19, 19, 37, 19] }],
  ["fast, heading unknown", { material: 200, speed: 200 }, { blurDt: 4.8e-4 }, { box: [19, 19, 19, 19] }],
];

/** The simplest program knows no views, sparks and streaks. */
const BASIC_LOOKS: typeof LOOKS = [
  ["a dead slot", { material: 200, flags: LIQUID }, {}, { colour: [0, 0, 0, 0] }],
  ["ruined", { material: 200, damage: 1 }, { viewMode: 3 }, { colour: [153, 0, 153, 255], glow: [0, 0, 0, 255] }],
  ["white hot", { material: "glass", kelvin: 3474 }, {}, { colour: [255, 255, 255, 255], glow: [255, 255, 255, 255] }],
  ["two metres outside", { material: 200 }, { farBox: [2, 0, 3, 1], farGone: 2.5 }, { colour: [128, 0, 128, 128] }],
];

// One page for all: each call draws on a canvas of its own.
let page: Page;
let errors: string[];

beforeAll(async () => {
  ({ page, errors } = await openBlank());
});

test.each([
  ["main", LOOKS],
  ["safe", LOOKS],
  ["basic", BASIC_LOOKS],
])("a particle looks like what it is made of and what happens to it: %s program", async (rung, cases) => {
  // The page gets neither names nor expectations. It returns the looks in the order of the cases,
  // so the index `k` joins them again.
  const particles = cases.map(([, particle, settings]) => [particle, settings]);
  const result = await callInPage<ReturnType<typeof lookAt>>(page, PAGE, "lookAt", { rung, cases: particles });
  cases.forEach(([name, , , expected], k) => {
    // One step more or less is rounding.
    const near = (values: number[]) => values.map((value) => expect.closeTo(value, -0.4));
    // With a precision of -0.4, `closeTo` accepts differences below 10^0.4 / 2, about 1.26: for
    // 128, 129 passes and 130 fails. The same holds for the box.
    const look = Object.fromEntries(Object.entries(expected).map(([key, values]) => [key, near(values)]));
    expect(result.looks[k], name).toMatchObject(look);
  });
  expect({ errors, gpuErrors: result.gpuErrors }).toEqual({ errors: [], gpuErrors: [] });
});

test("the safe program draws the same picture as the full one", async () => {
  const result = await callInPage<ReturnType<typeof compareVariants>>(page, PAGE, "compareVariants");
  // One entry for each of six view modes, then one with lights and one with blur added. Each is
  // the greatest difference in any byte of colour or glow.
  expect(Math.max(...result.differences)).toBeLessThanOrEqual(1);
  expect({ errors, gpuErrors: result.gpuErrors }).toEqual({ errors: [], gpuErrors: [] });
});

test("an explosion lights what it sees, and not what stands behind something", async () => {
  // Each row blocks another quarter, each column is one particle, both counted from the upper
  // right. The particles are about 1.41 away; light reaches 0.2 in the blocked quarter and 9 in
  // the others, so only the diagonal stays dark.
  expect(await callInPage<ReturnType<typeof shadows>>(page, PAGE, "shadows")).toEqual([
    [false, true, true, true],
    [true, false, true, true],
    [true, true, false, true],
    [true, true, true, false],
  ]);
});

test("headings are asked for from a little below the speed at which streaks begin, 0.2 m/s here", async () => {
  const speeds = await callInPage<ReturnType<typeof headingSpeeds>>(page, PAGE, "headingSpeeds");
  // At 0.2 m/s and 2000 pixels per metre, a particle moves about 6.7 pixels in 1/60 s. The second
  // value is for a blur time of zero.
  expect(speeds).toEqual([expect.closeTo(0.16), 0]);
});

test("finishes are drawn until the first frame of a scene without them", async () => {
  // Loading steel doesn't change the program yet, as the gold particles are still on the layer;
  // the next upload does. Materials given as null count as possibly having finishes.
  expect(await callInPage<ReturnType<typeof changeScenes>>(page, PAGE, "changeScenes")).toEqual({
    "gold loaded": "fx",
    "steel loaded, gold still shown": "fx",
    "steel shown": "lean",
    "an unknown scene loaded": "fx",
  });
});

test("a driver that refuses the finishes still draws, and gets the safe program at the next start", async () => {
  // The page spoils each shader source that defines FX, so that it can't compile, and the layer
  // has to fall back while it draws.
  const result = await callInPage<ReturnType<typeof refuseFinishes>>(page, PAGE, "refuseFinishes");
  expect(result).toMatchObject({ variant: "lean", drawn: true, gpuErrors: [] });
  // The level is an index into the rungs for particles, so 1 is the second of them. If nothing had
  // been saved, parsing the empty text would throw.
  expect(JSON.parse(result.saved)).toMatchObject({ lv: { particle: 1 } });
  expect(errors).toEqual([]);
});
