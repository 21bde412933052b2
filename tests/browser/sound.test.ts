/*
 * Checks what the sound engine makes audible by calling functions in a browser page and comparing
 * the numbers they return. The page modules are imported as types only, so their code runs in the
 * page and not in this process. Tests that just render offline share one page; those that replace
 * browser functions, need a click or pause the engine open their own.
 */
import { beforeAll, expect, test } from "vitest";
import { callInPage, openBlank } from "./browser";
import type {
  compareTakes,
  fireEnd,
  hearRecordings,
  playOn,
  recordPause,
  restOfBoom,
  Take,
  useWithoutSound,
} from "./sound.page";
import type { hearRun } from "./soundRuns.page";

type PageFunction = (...args: never[]) => unknown;

/** Calls functions of a module in one new page, in which nothing may go wrong. */
async function openSounds() {
  const { page, errors } = await openBlank();
  // Called can't be inferred from the name, so each caller gives it explicitly, and nothing checks
  // that the two agree.
  const call = async <Called extends PageFunction>(
    name: string,
    argument?: Parameters<Called>[0],
    file = "sound.page.ts",
  ) => {
    const result = await callInPage<Awaited<ReturnType<Called>>>(page, `tests/browser/${file}`, name, argument);
    expect(errors).toEqual([]);
    return result;
  };
  return { page, call };
}

/** For all that is only rendered: this page decodes the recordings once. */
let renderer: Awaited<ReturnType<typeof openSounds>>;

beforeAll(async () => {
  renderer = await openSounds();
});

test("a run is heard when something happens in it, and sounds like what happens", async () => {
  const hear = async (experiment: string, seconds: number) => {
    const run = await renderer.call<typeof hearRun>("hearRun", { experiment, seconds }, "soundRuns.page.ts");
    expect(run.before).toBe(0);
    // In a silent run findIndex finds nothing and the delay is -1 / RATE, so the lower bound also
    // proves that there is sound.
    expect(run.delay).toBeGreaterThan(0);
    expect(run.delay).toBeLessThan(0.05);
    expect(run.peak).toBeLessThanOrEqual(1);
    expect(run.stillActive).toBe(0);
    return run;
  };
  const armour = await hear("tiger_vs_t34", 0.9);
  const glass = await hear("glass", 1.1);
  const explosion = await hear("primer", 0.5);
  const shell = await hear("bunker", 1);
  const chainReaction = await hear("nuke_reflected", 2.1);
  expect(armour.ops).toContain("hit");
  expect(glass.brightness).toBeGreaterThan(1.5 * armour.brightness);
  expect(explosion.ops).toContain("boom");
  expect(chainReaction.ops).toContain("boom");
  // It isn't the pop of its fuze.
  expect(shell.rumble).toBeGreaterThan(0.08);
});

test("an order sounds the same wherever it falls, and is stretched within limits", async () => {
  // 0.15 s is sample 7200, and 512 samples later is 7712, so both takes begin on a whole sample
  // and can be compared point by point.
  const at = 0.15;
  // Each pair differs only in its start or its stretch. For 10 and 3 to sound alike, a hit's
  // stretch must stop growing at 3 or sooner; 0.2 and 0.75 test its lower limit the same way.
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
    expect(await renderer.call<typeof compareTakes>("compareTakes", takes), JSON.stringify(takes)).toBeLessThan(0.02);
  }
});

test("a fire goes out at once when it is stopped, and soon when it is no longer fed", async () => {
  const stopped = await renderer.call<typeof fireEnd>("fireEnd", true);
  expect(stopped).toBeGreaterThan(1);
  expect(stopped).toBeLessThan(1.1);
  const unfed = await renderer.call<typeof fireEnd>("fireEnd", false);
  expect(unfed).toBeGreaterThan(1.3);
  expect(unfed).toBeLessThan(2.2);
});

test("recordings strike at once and alternate; what can't be had is synthesised", async () => {
  const { call } = await openSounds();
  const heard = await call<typeof hearRecordings>("hearRecordings");
  for (const { delay } of heard) {
    // Each tone file opens with 0.1 s of silence, so a delay under 0.02 s means that this silence
    // was skipped.
    expect(delay).toBeGreaterThan(0);
    expect(delay).toBeLessThan(0.02);
  }
  // Their seeds are the same.
  const [first, second, third, fourth] = heard.map(({ brightness }) => brightness);
  // The tones are whole octaves apart, 400 * 2 ** n Hz, so two different files should differ by
  // about 1 or more here.
  expect(Math.abs(Math.log2(second / first))).toBeGreaterThan(0.8);
  expect(third / first).toBeCloseTo(1, 1);
  expect(fourth / second).toBeCloseTo(1, 1);
});

test("a recording takes the sound with the speakers off, and lasts through a pause", async () => {
  const { call } = await openSounds();
  const { before, paused, runsOn } = await call<typeof recordPause>("recordPause");
  expect(before).toBeGreaterThan(0.01);
  expect(paused).toBeLessThan(0.01 * before);
  expect(runsOn).toBe(false);
});

test("a click on the page lets the sound begin, though the run is paused", async () => {
  const { page, call } = await openSounds();
  await call("attachPaused");
  // Browsers hold an AudioContext back until the user acts, so the click has to come between
  // attaching and playing.
  await page.mouse.click(50, 50);
  expect(await call<typeof playOn>("playOn")).toBe(true);
});

test("an explosion fades out when its run pauses, and nothing is left of it when the run starts anew", async () => {
  const { page, call } = await openSounds();
  // The ear hooks into connect before the engine attaches, so this has to come before anything
  // else that starts the sound.
  await call("attachEar");
  await page.mouse.click(50, 50);
  for (const fromPause of [false, true]) {
    const { before, end, after } = await call<typeof restOfBoom>("restOfBoom", fromPause);
    expect(before).toBeGreaterThan(0.05);
    expect(end).toBeLessThan(0.001);
    expect(after).toBeLessThan(0.001);
  }
});

test("in a browser that has no sound, or refuses it, the run goes on in silence", async () => {
  const { call } = await openSounds();
  for (const refuses of [false, true]) {
    expect(await call<typeof useWithoutSound>("useWithoutSound", refuses)).toEqual({ stream: null, running: false });
  }
});
