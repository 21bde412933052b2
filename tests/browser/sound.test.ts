import { expect, test } from "vitest";
import { callInPage, openBlank } from "./browser";
import type { compareTakes, fireEnd, hearRecordings, playOn, recordPause, Take, useWithoutSound } from "./sound.page";
import type { hearRun } from "./soundRuns.page";

type PageFunction = (...args: never[]) => unknown;

/** Calls functions of a module in one new page, in which nothing may go wrong. */
async function openSounds(file = "sound.page.ts") {
  const { page, errors } = await openBlank();
  const call = async <Called extends PageFunction>(name: string, argument?: Parameters<Called>[0]) => {
    const result = await callInPage<Awaited<ReturnType<Called>>>(page, `tests/browser/${file}`, name, argument);
    expect(errors).toEqual([]);
    return result;
  };
  return { page, call };
}

test("a run is heard when something happens in it, and sounds like what happens", { timeout: 180_000 }, async () => {
  const { call } = await openSounds("soundRuns.page.ts");
  const hear = async (experiment: string, seconds: number) => {
    const run = await call<typeof hearRun>("hearRun", { experiment, seconds });
    expect(run.before).toBe(0);
    expect(run.delay).toBeGreaterThan(0);
    expect(run.delay).toBeLessThan(0.05);
    expect(run.peak).toBeLessThanOrEqual(1);
    expect(run.stillActive).toBe(0);
    return run;
  };
  const armour = await hear("tiger_vs_t34", 0.9);
  const glass = await hear("glass", 1.1);
  const explosion = await hear("primer", 0.5);
  const chainReaction = await hear("nuke_reflected", 2.1);
  expect(armour.ops).toContain("hit");
  expect(glass.brightness).toBeGreaterThan(1.5 * armour.brightness);
  expect(explosion.ops).toContain("boom");
  expect(chainReaction.ops).toContain("boom");
});

test("an order sounds the same wherever it falls, and is stretched within limits", async () => {
  const { call } = await openSounds();
  const at = 0.15;
  const alike: [Take, Take][] = [
    [
      { op: "click", at, stretch: 1 },
      { op: "click", at: at + 512 / 48_000, stretch: 1 },
    ],
    [
      { op: "hit", at, stretch: 10 },
      { op: "hit", at, stretch: 3 },
    ],
    [
      { op: "hit", at, stretch: 0.2 },
      { op: "hit", at, stretch: 0.75 },
    ],
    [
      { op: "tear", at, stretch: 3 },
      { op: "tear", at, stretch: 2 },
    ],
  ];
  for (const takes of alike) {
    expect(await call<typeof compareTakes>("compareTakes", takes), JSON.stringify(takes)).toBeLessThan(0.02);
  }
});

test("a fire goes out at once when it is stopped, and soon when it is no longer fed", async () => {
  const { call } = await openSounds();
  const stopped = await call<typeof fireEnd>("fireEnd", true);
  expect(stopped).toBeGreaterThan(1);
  expect(stopped).toBeLessThan(1.1);
  const unfed = await call<typeof fireEnd>("fireEnd", false);
  expect(unfed).toBeGreaterThan(1.3);
  expect(unfed).toBeLessThan(2.2);
});

test("recordings strike at once and alternate; what can't be had is synthesised", async () => {
  const { call } = await openSounds();
  const heard = await call<typeof hearRecordings>("hearRecordings");
  for (const { delay } of heard) {
    expect(delay).toBeGreaterThan(0);
    expect(delay).toBeLessThan(0.02);
  }
  // Their seeds are the same.
  const [first, second, third, fourth] = heard.map(({ brightness }) => brightness);
  expect(Math.abs(Math.log2(second / first))).toBeGreaterThan(0.8);
  expect(third / first).toBeCloseTo(1, 1);
  expect(fourth / second).toBeCloseTo(1, 1);
});

test("a recording takes the sound with the speakers off, and lasts through a pause", async () => {
  const { call } = await openSounds();
  const { missing, before, paused, runsOn } = await call<typeof recordPause>("recordPause");
  expect(Math.abs(missing)).toBeLessThan(0.4);
  expect(before).toBeGreaterThan(0.01);
  expect(paused).toBeLessThan(0.01 * before);
  expect(runsOn).toBe(false);
});

test("a click on the page lets the sound begin, though the run is paused", async () => {
  const { page, call } = await openSounds();
  await call("attachPaused");
  await page.mouse.click(50, 50);
  expect(await call<typeof playOn>("playOn")).toBe(true);
});

test.each([
  ["has no sound", false],
  ["refuses it", true],
])("in a browser that %s the run goes on in silence", async (_, refuses) => {
  const { call } = await openSounds();
  const { stream, running } = await call<typeof useWithoutSound>("useWithoutSound", refuses);
  expect(stream).toBeNull();
  expect(running).toBe(false);
});
