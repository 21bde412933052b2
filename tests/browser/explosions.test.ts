/*
 * Checks in a real browser page how explosions, sparks and circuits look once they are drawn. A
 * table row joins a name, the sight to draw and the look to expect; the sights go to the page in
 * one call, and the looks that come back are matched with the rows by position. The other tests
 * let the page do a whole job and compare what it returns. All of them share one page and one list
 * of errors that nothing here empties, so an error from an earlier test also fails the later ones
 * that compare the list.
 */
import type { Page } from "playwright-core";
import { beforeAll, expect, test } from "vitest";
import { SIM_EVENT } from "../../src/sim/state/codes";
import { DEVICE_KIND } from "../../src/sim/state/materials/electricKinds";
import { callInPage, openBlank } from "./browser";
import type {
  ElectricSight,
  FlashSight,
  lightUp,
  lookAtCircuits,
  lookAtFlashes,
  markFirstDraws,
  pulsePlaces,
} from "./explosions.page";

/**
 * Named by its path because it runs in the page; only its types are imported here.
 */
const PAGE = "tests/browser/explosions.page.ts";
const { BLAST, FRONT, SENSOR } = SIM_EVENT;

/**
 * What a row leaves out is not checked, so a case names just the properties that matter to it.
 */
interface Look {
  readonly colour?: number[];
  readonly glow?: number[];
  /** The first and last lit pixel of the row, from its middle. */
  readonly lit?: (number | undefined)[];
}

/** One step more or less is rounding. */
const near = (colour: readonly number[]) => colour.map((value) => expect.closeTo(value, -0.4));

/**
 * Row k belongs to look k, so the looks must come in the order of the cases. The name serves as
 * the message of a failed check.
 */
function expectLooks(looks: readonly Look[], cases: readonly (readonly [string, unknown, Look])[]): void {
  cases.forEach(([name, , { colour, glow, lit }], k) => {
    // With -0.4 digits, closeTo allows a difference below 10^0.4 / 2, about 1.26: for 114 it takes
    // 113 to 115, but not 116.
    if (colour) expect(looks[k].colour, name).toEqual(near(colour));
    if (glow) expect(looks[k].glow, name).toEqual(near(glow));
    // Compared exactly, unlike the colours: an edge that moves by one pixel fails.
    if (lit) expect(looks[k].lit, name).toEqual(lit);
  });
}

/**
 * Two undefined ends mean that the row has no lit pixel. The pair itself is still there, so the
 * check is made.
 */
const DARK = { colour: [0, 0, 0], lit: [undefined, undefined] };
const blast = (joules: number) => ({ frames: [[0, 0, [[BLAST, 0, 0, joules]]]], t: 0.12, metres: 1 }) as const;
/**
 * Has no time of its own: a row adds its t. The rows below pass 1 for a detonation and -1 for a
 * fire.
 */
const front = (value: number) => ({ frames: [[0, 0, [[FRONT, 0, 0, value]]]], metres: 0.1 }) as const;
/** A spark that the simulation has carried on for as long as its drag takes to slow it. */
const SPARK = { frames: [...front(1).frames, [0.1, 2.8e-5, []]], metres: 0.1, sparks: true } as const;

const FLASHES: readonly [string, FlashSight, Look][] = [
  ["a large flash", blast(4e6), { colour: [114, 98, 75], glow: [125, 108, 83], lit: [-65, 65] }],
  ["a small flash", blast(900), { colour: [12, 10, 8] }],
  ["a flash turned down", { ...blast(4e6), gain: 0 }, DARK],
  ["a flash without its program", { ...blast(4e6), levels: { flash: 1 } }, DARK],
  ["a fresh detonation", { ...front(1), t: 0 }, { colour: [227, 226, 239] }],
  ["embers of a detonation", { ...front(1), t: 0.16 }, { lit: [-12, 12] }],
  ["a detonation that is over", { ...front(1), t: 0.33 }, { colour: [0, 0, 0] }],
  ["a fire that still glows", { ...front(-1), t: 0.33 }, { lit: [-12, 12] }],
  ["a spark in flight", { ...SPARK, t: 0.5 }, { lit: [-8, 25] }],
  ["the spark later, while the run is paused", { ...SPARK, t: 50 }, { lit: [-8, 25] }],
];

// One page for all: each call draws on a canvas of its own.
let page: Page;
let errors: string[];

// The parentheses make this an assignment to the two variables above; without them the brace would
// open a block.
beforeAll(async () => {
  ({ page, errors } = await openBlank());
});

// The two clocks show in the rows: a detonation has embers at t = 0.16 and is dark at 0.33, while
// the spark lies in the same pixels at t = 0.5 and at 50, since its frames are the same.
test("explosions shine by the wall clock, and sparks fly in simulated time", async () => {
  const sights = FLASHES.map(([, sight]) => sight);
  const { looks, gpuErrors } = await callInPage<ReturnType<typeof lookAtFlashes>>(page, PAGE, "lookAtFlashes", sights);
  // The check of the particles below takes the first four rows by position, so a row put among
  // them would shift it. Of these, only the flash with gain 0 expects no particles.
  expectLooks(looks, FLASHES);
  // Particles are lit up even when the flash itself can't be drawn.
  expect(looks.slice(0, 4).map(({ particles }) => particles)).toEqual([1, 1, 0, 1]);
  expect({ errors, gpuErrors }).toEqual({ errors: [], gpuErrors: [] });
});

test("a driver that dies at the first ember is found out like one that dies at the first flash", async () => {
  const marks = await callInPage<ReturnType<typeof markFirstDraws>>(page, PAGE, "markFirstDraws");
  expect(marks).toEqual(["prog:flash:0", "prog:flash:0", "draw:flash:0", "", "draw:flash:0", ""]);
});

test("particles and smoke lie in the same shadow", async () => {
  const result = await callInPage<ReturnType<typeof lightUp>>(page, PAGE, "lightUp");
  // One list for both, so particles and smoke must agree with each other as well as with this
  // pattern, in which only the second place is dark.
  const lit = [true, false, true, true];
  // The whole result is spread in, so a further field with a value from the page would fail here
  // too.
  expect({ errors, ...result }).toEqual({ errors: [], particles: lit, smoke: lit, gpuErrors: [] });
});

/**
 * The phase matters to one pair of rows: the fire and its ashes have the same mark, 3.999, and
 * differ only in phase 0 and 9.
 */
const marker = (mark: number, phase = 0) => ({ markers: [[0, mark, phase]] }) as const;
const CIRCUITS: readonly [string, ElectricSight, Look][] = [
  ["a lamp at half its brightness", marker(2.5), { colour: [128, 112, 79], glow: [153, 135, 95], lit: [-3, 3] }],
  ["the fire in a delay line", marker(3.999), { colour: [255, 153, 36] }],
  ["its ashes", marker(3.999, 9), { colour: [46, 28, 6] }],
  ["a closed switch", marker(4.6), { colour: [12, 10, 4] }],
  ["a charge", marker(5.5), { colour: [7, 6, 11] }],
  ["a magnet", marker(6.5), { colour: [109, 79, 140] }],
  ["a switch that closes", { events: [[SENSOR, 0, 0, DEVICE_KIND.CONTACT]], t: 0.2 }, { lit: [-9, 9] }],
  ["a radio receiver", { events: [[SENSOR, 0, 0, DEVICE_KIND.RADIO_RX]], t: 0.4 }, { lit: [-39, 39] }],
  ["circuits turned down", { ...marker(2.5), gain: 0 }, DARK],
  ["circuits without their program", { ...marker(2.5), levels: { electric: 1 } }, DARK],
];

test("circuits show what they do", async () => {
  const sights = CIRCUITS.map(([, sight]) => sight);
  const { looks, gpuErrors } = await callInPage<ReturnType<typeof lookAtCircuits>>(
    page,
    PAGE,
    "lookAtCircuits",
    sights,
  );
  expectLooks(looks, CIRCUITS);
  expect({ errors, gpuErrors }).toEqual({ errors: [], gpuErrors: [] });
});

test("current runs away from its source", async () => {
  const [now, later] = await callInPage<ReturnType<typeof pulsePlaces>>(page, PAGE, "pulsePlaces", [0, 0.25]);
  // Each later place is held against the earlier place one position before it: if now[0] is 0.1,
  // later[1] must be within 0.005 of 0.139. The first later place and the last earlier one have no
  // partner and are left out.
  expect(later.slice(1)).toEqual(now.slice(0, -1).map((place) => expect.closeTo(place + 0.039)));
});
