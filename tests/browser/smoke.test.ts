/*
 * Stages puffs of smoke, dust and fire in a browser page and checks what the smoke layer makes of
 * them. Each staging goes through looksOf, which returns the records sent to the GPU, the share of
 * the screen covered and a few pixels. The tables pair stagings with expected numbers, and looks
 * come back in the order of the stagings, so results are matched by index.
 */
import { expect, test } from "vitest";
import type { GuardRung } from "../../src/render/gpu/guardLevels";
import { callInPage, openBlank } from "./browser";
import type { Look, Puff, Staging } from "./smoke.page";

/** Draws each staging; the GPU and the console must not complain. */
async function looksOf(stagings: readonly Staging[], rung: GuardRung = "main"): Promise<Look[]> {
  const { page, errors } = await openBlank();
  const looks = await callInPage<Look[]>(page, "tests/browser/smoke.page.ts", "looks", { rung, stagings });
  expect({ errors, gpuErrors: looks.flatMap(({ gpuErrors }) => gpuErrors) }).toEqual({ errors: [], gpuErrors: [] });
  return looks;
}

/**
 * At 4 s of a 10 s life, smoke has fully appeared, cooled down and not yet begun to fade.
 */
const SMOKE: Puff = { kind: "SMOKE", size: 0.2, age: 4, dens: 0.8 };
const DUST: Puff = { ...SMOKE, kind: "WAVE_DUST" };
const FIRE: Puff = { ...SMOKE, kind: "FIRE", age: 0.035 };

/** What a puff is drawn with. */
interface Drawn {
  readonly radius?: number;
  readonly strength?: number;
  readonly heat?: number;
  readonly red?: number;
  /** Screens that it covers. */
  readonly cover?: number;
}

/**
 * Only the listed values are checked. The view has 100 pixels a metre, and a puff's square reaches
 * 1.35 radii from its centre: smoke of 0.2 m at the right edge shows 27 by 54 pixels, of which
 * 0.79 count as covered. For the tiny puff, 8.1 pixels a side means a radius of 3 pixels, though
 * its own would be 0.1.
 */
const DRAWN: readonly [string, Staging, Drawn][] = [
  ["smoke in its prime", { puffs: [SMOKE] }, { radius: 0.2, strength: 0.8, heat: 0, red: 1 }],
  ["smoke that appears", { puffs: [{ ...SMOKE, age: 0.06 }] }, { strength: 0.4, heat: Math.exp(-0.06 / 0.35) }],
  ["smoke that fades", { puffs: [{ ...SMOKE, age: 7 }] }, { strength: 0.4 }],
  [
    "smoke that has spread",
    { puffs: [SMOKE], settings: { sceneSize: 25 } },
    { radius: 0.8, strength: 0.8 * 0.25 ** 0.8 },
  ],
  ["dust that appears", { puffs: [{ ...DUST, age: 0.03 }] }, { strength: 0.16, heat: -1 }],
  ["a new flame", { puffs: [FIRE] }, { strength: 0.8, heat: 1 - 0.0035 ** 0.75 }],
  ["a flame at half its life", { puffs: [{ ...FIRE, age: 5 }] }, { strength: 0.4, heat: 1 - 0.5 ** 0.75 }],
  ["smoke near an explosion", { puffs: [SMOKE], light: 0.3 }, { red: 1.3 }],
  ["smoke in glaring light", { puffs: [SMOKE], light: 5 }, { red: 1.6 }],
  ["a flame near an explosion", { puffs: [FIRE], light: 5 }, { red: 1 }],
  ["a tiny puff", { puffs: [{ ...SMOKE, size: 0.001 }] }, { cover: (0.79 * 8.1 ** 2) / 200 ** 2 }],
  ["smoke half in view", { puffs: [{ ...SMOKE, x: 1 }] }, { cover: (0.79 * 27 * 54) / 200 ** 2 }],
  [
    "smoke close to a wall",
    { puffs: [{ ...SMOKE, x: 0.25, size: 0.4 }], walls: { rows: ["...#", "...#"], cell: 0.1 } },
    { radius: 0.15 + 0.12 },
  ],
];

test("puffs appear, spread, cool and fade", async () => {
  const looks = await looksOf(DRAWN.map(([, staging]) => staging));
  DRAWN.forEach(([name, , expected], k) => {
    const { records, cover } = looks[k];
    // Each of these stagings has a single puff, so the first record is the one to check.
    const [, , radius, strength, , , heat, , red] = records[0];
    // A puff counts towards the cover of either smoke or fire, and the sum serves both.
    const drawn = { radius, strength, heat, red, cover: cover[0] + cover[1] };
    const near = Object.entries(expected).map(([key, value]) => [key, expect.closeTo(value, 3)]);
    expect(drawn, name).toMatchObject(Object.fromEntries(near));
  });
});

test("nothing is drawn that can't be seen", async () => {
  const looks = await looksOf([
    {
      puffs: [
        { ...SMOKE, x: 1.28 },
        { ...SMOKE, dens: 0.0019 },
      ],
    },
    { puffs: [SMOKE, FIRE], settings: { gain: 0 } },
  ]);
  // A call sets one rung for all its stagings, so "off" needs a call of its own.
  looks.push(...(await looksOf([{ puffs: [SMOKE, FIRE] }], "off")));
  for (const { records, cover } of looks) expect({ records, cover }).toEqual({ records: [], cover: [0, 0] });
});

/** Puffs that fill the view, 0.79 screens each; the first and the third stay when half of them are left out. */
function crowd(puff: Puff): Puff[] {
  return [0, 0.1, 0.02, 0.05].map((seed) => ({ ...puff, size: 3, seed }));
}

/**
 * Four puffs cover 3.16 screens. Smoke left at half its number keeps its opacity: two layers of
 * 0.5 let 0.25 through, so one puff must have 0.75. Flames add light, so theirs simply doubles
 * from 0.8 to 1.6. The last row still draws one puff, however small the budget.
 */
const CROWDS: readonly [string, Puff, number, number[]][] = [
  ["a little too many", SMOKE, 1, [0.8165, 0.8165, 0.8165, 0.8165]],
  ["no budget set", SMOKE, 0, [0.8165, 0.8165, 0.8165, 0.8165]],
  ["twice as many as the device can draw", { ...SMOKE, dens: 0.5 }, 0.5266, [0.75, 0.75]],
  ["nearly opaque", { ...SMOKE, dens: 0.99 }, 0.5266, [0.9996, 0.9996]],
  ["flames", FIRE, 0.79, [1.6, 1.6]],
  ["a budget below that of any device", SMOKE, 0.01, [0.9989]],
];

test("when puffs cover too much of the screen, some are left out and the others are stronger", async () => {
  const looks = await looksOf(CROWDS.map(([, puff, budget]) => ({ puffs: crowd(puff), settings: { budget } })));
  CROWDS.forEach(([name, , , strengths], k) => {
    const drawn = looks[k].records.map(([, , , strength]) => strength);
    expect(drawn, name).toEqual(strengths.map((strength) => expect.closeTo(strength, 3)));
  });
});

test("smoke hides what is behind it, flames only add light, and neither gets into walls", async () => {
  const walls = { rows: ["#".repeat(9), "#".repeat(9)], cell: 0.1 };
  const big = { size: 0.9, dens: 1 };
  // The second smoke is only 0.12 s old and still hot, so it glows, more in red than in blue. In
  // the last staging the puffs would reach from -0.2 to 0.7 m, past the right-hand pixel at 0.5 m,
  // if no wall held them back.
  const [smoke, hot, dust, fire, masked] = await looksOf([
    { puffs: [{ ...SMOKE, ...big }] },
    { puffs: [{ ...SMOKE, ...big, age: 0.12 }] },
    { puffs: [{ ...DUST, ...big }] },
    { puffs: [{ ...FIRE, ...big }] },
    { puffs: [SMOKE, DUST, FIRE].map((puff) => ({ ...puff, ...big, x: -0.2 })), walls },
  ]);
  const middle = ({ colour: [, colour], glow: [, glow] }: Look) => ({ colour, glow, alpha: colour[3] });
  expect(middle(smoke).alpha).toBeGreaterThan(40);
  // Cold smoke adds no light of its own, but has the same alpha in the glow, so it dims light
  // behind it as it does the picture.
  expect(middle(smoke).glow).toEqual([0, 0, 0, middle(smoke).alpha]);
  expect(middle(dust).glow).toEqual([0, 0, 0, middle(dust).alpha]);
  const [red, , blue] = middle(hot).glow;
  expect(red).toBeGreaterThan(blue + 20);
  // Alpha 0 means that a flame covers nothing behind it.
  expect(fire.colour[0]).toEqual([expect.any(Number), expect.any(Number), expect.any(Number), 0]);
  expect(fire.glow[0][0]).toBeGreaterThan(1.2 * fire.colour[0][0]);
  const [left, ...inWall] = masked.colour;
  expect(left[3]).toBeGreaterThan(40);
  // Two pixels of four bytes, in the middle and on the right, both inside the wall.
  expect(inWall.flat()).toEqual(Array(8).fill(0));
});
