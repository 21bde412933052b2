/*
 * Compares the pixel bytes that the page script draws in a browser with the colours expected here.
 * Each table row pairs a name and an input with its expected look; just the input is sent, and
 * results are matched to rows by index. One page, opened before the first test, serves them all.
 */
import type { Page } from "playwright-core";
import { beforeAll, expect, test } from "vitest";
import { callInPage, openBlank } from "./browser";
import type {
  burnWindows,
  composeSights,
  handOverPicture,
  Light,
  lookAtLights,
  moveEdge,
  Sight,
  trailProfile,
} from "./lights.page";

/**
 * The types above are imported from this same script for type checking alone; its code runs in the
 * page, where its functions are called by name.
 */
const PAGE = "tests/browser/lights.page.ts";

/** One step more or less is rounding. */
const near = (colour: readonly number[]) => colour.map((value) => expect.closeTo(value, -0.4));

const NIGHT = [11, 14, 19, 255];
/**
 * The scene's colour already includes its alpha. In the second row 0.25 * 255 = 63.75, plus half
 * of the night's 11, gives 69. The last row expects the same bytes as plain blooming light, so gas
 * and grid must leave no trace there.
 */
const SIGHTS: readonly [string, Sight, number[]][] = [
  ["nothing", {}, NIGHT],
  ["matter that half hides what is behind it", { scene: [0.25, 0.25, 0.25, 0.5] }, [69, 71, 73, 255]],
  ["light that blooms", { light: [0.2, 0, 0, 0] }, [72, 14, 19, 255]],
  ["light where the driver can't copy it", { levels: { copy: 1 }, light: [0.2, 0, 0, 0] }, NIGHT],
  ["a line of the grid", { grid: true }, [67, 83, 111, 255]],
  ["gas that boils as it burns", { gas: 64 }, [71, 24, 15, 255]],
  ["hardly any gas", { gas: 5 }, NIGHT],
  ["gas that burns evenly in the safe program", { levels: { comp: 1 }, gas: 64 }, [168, 69, 17, 255]],
  ["the simplest program", { levels: { comp: 2 }, gas: 64, grid: true, light: [0.2, 0, 0, 0] }, [72, 14, 19, 255]],
];

// One page for all: each call draws on a canvas of its own.
let page: Page;
let errors: string[];

beforeAll(async () => {
  // Without the parentheses the brace would open a block instead of an assignment.
  ({ page, errors } = await openBlank());
});

test("the picture is put together from background, grid, scene, glow and fire", async () => {
  const sights = SIGHTS.map(([, sight]) => sight);
  const seen = await callInPage<ReturnType<typeof composeSights>>(page, PAGE, "composeSights", sights);
  SIGHTS.forEach(([name, , colour], k) => {
    // The tolerance is 10^0.4 / 2, about 1.26, so an expected 72 accepts 71 to 73.
    expect(seen[k], name).toEqual({ colour: near(colour), gpuError: 0 });
  });
  expect(errors).toEqual([]);
});

test("gas burns where the latest frame has it, and nowhere else", async () => {
  // The result lists the frames in which a cell burned wrongly, so a failure names them. From
  // frame 30 on the grid shrinks from 12 by 10 cells to 10 by 8.
  expect(await callInPage<ReturnType<typeof burnWindows>>(page, PAGE, "burnWindows", 60)).toEqual([]);
});

// The numbers are pixels by which the bright half falls short of 100. The order in the page
// matters: "no news" passes null right after a small wave and still expects 3, since a wave ends
// with an empty frame, not with null.
test("a blast wave bends light until it ends, a large one more, and matter less", async () => {
  expect(await callInPage<ReturnType<typeof moveEdge>>(page, PAGE, "moveEdge")).toEqual({
    "no wave": 0,
    "a small blast": 3,
    matter: 1,
    "no news": 3,
    "a large blast": 9,
    "its end": 0,
  });
});

test("a layer that bends the picture gets it whole and draws the screen alone", async () => {
  // Each entry holds width, height and the pixel in the far corner, which has the night's colour
  // only if the picture fills the new size. The layer itself draws nothing, so the screen stays
  // empty.
  expect(await callInPage<ReturnType<typeof handOverPicture>>(page, PAGE, "handOverPicture")).toEqual({
    handed: [
      [8, 8, ...NIGHT],
      [16, 16, ...NIGHT],
    ],
    screen: [0, 0, 0, 0],
    gpuError: 0,
  });
});

const BALL = { layer: "fireball", metres: 1.2 } as const;
const PLUME = { layer: "plume", metres: 0.1 } as const;
/**
 * Temperature is at index 3 and opacity at index 11 of the 16 numbers.
 */
const plume = (kelvin: number, opacity: number) => [0, 0, 0.02, kelvin, 0, 1, 0, 0.3, 1, 1, 1, opacity, 0, 0, 0, 0];

interface Look {
  readonly colour?: number[];
  readonly glow?: number[];
  /** Lit pixels in the row. */
  readonly lit?: number;
}

/**
 * A neutron's fourth number is its life, plus 2 if it is hot: 1 is cold with a full life, 2 is hot
 * with none left. From afar a pixel covers 1000 / 200 = 5 m, far more than the neutron's 0.05 m,
 * yet some pixels must stay lit.
 */
const LIGHTS: readonly [string, Light, Look][] = [
  [
    "half-way along a cold neutron",
    { layer: "neutron", record: [0, 0, 0, 1], at: [-0.025, 0], metres: 0.1, gain: 8 },
    { colour: [38, 67, 99, 0], glow: [43, 78, 114, 0] },
  ],
  [
    "half-way along a hot neutron at its end",
    { layer: "neutron", record: [0, 0, 0, 2], at: [-0.025, 0], metres: 0.1, gain: 8 },
    { colour: [38, 31, 42, 0] },
  ],
  [
    "the shock before a fireball",
    { ...BALL, record: [0, 0, 0.05, 0.1, 0.5, 0.3, 1, 1], at: [0.5, 0] },
    { colour: [33, 39, 45, 0] },
  ],
  [
    "the same shock from the safe program",
    { ...BALL, record: [0, 0, 0.05, 0.1, 0.5, 0.3, 1, 1], at: [0.5, 0], levels: { fireball: 1 } },
    { colour: [33, 39, 45, 0] },
  ],
  ["a fireball that is over", { ...BALL, record: [0, 0, 0.3, 0.3, 0.4, 1.1, 1, 1] }, { lit: 0 }],
  [
    "a fireball without its program",
    { ...BALL, record: [0, 0, 0.3, 0.3, 0.4, 0.2, 1, 1], levels: { fireball: 2 } },
    { lit: 0 },
  ],
  ["a neutron from afar", { layer: "neutron", record: [0, 0, 0, 1], metres: 1000, gain: 8 }, { lit: 7 }],
  ["a plume from afar", { layer: "plume", record: plume(9000, 1), metres: 1000 }, { lit: 5 }],
  ["a plume that hides nothing", { ...PLUME, record: plume(9000, 0) }, { lit: 0 }],
  ["a plume that is too cool to glow", { ...PLUME, record: plume(1100, 1) }, { lit: 0 }],
  ["a plume, lights turned down", { ...PLUME, record: plume(9000, 1), gain: 0 }, { lit: 0 }],
];

test("neutrons, fireballs and plumes shine as their records say", async () => {
  const lights = LIGHTS.map(([, light]) => light);
  const { looks, gpuErrors } = await callInPage<ReturnType<typeof lookAtLights>>(page, PAGE, "lookAtLights", lights);
  LIGHTS.forEach(([name, , { colour, glow, lit }], k) => {
    if (colour) expect(looks[k].colour, name).toEqual(near(colour));
    if (glow) expect(looks[k].glow, name).toEqual(near(glow));
    // Compared with undefined because 0 is an expectation too, which a plain truth test would
    // skip.
    if (lit !== undefined) expect(looks[k].lit, name).toBe(lit);
  });
  expect({ errors, gpuErrors }).toEqual({ errors: [], gpuErrors: [] });
});

test("a glowing trail fades evenly over its segments", async () => {
  const profile = await callInPage<ReturnType<typeof trailProfile>>(page, PAGE, "trailProfile");
  // Cuts the row before its last fully bright pixel, so that the drop at the head doesn't count as
  // a step of the fading tail.
  const shown = profile.slice(0, profile.lastIndexOf(255));
  const steps = shown.slice(1).map((byte, k) => byte - shown[k]);
  expect(shown.filter((byte) => byte > 0).length).toBeGreaterThan(90);
  expect(Math.min(...steps)).toBeGreaterThan(-6);
  expect(Math.max(...steps)).toBeLessThan(14);
});
