/*
 * Checks what the head-up display tells during a run, and the light that flashes add to the
 * picture. The readings come from real frames of a shot fired in a test player, taken before and
 * after it strikes. The played speed, the note about a slow computer and the flashes keep state
 * from frame to frame, so their tests feed one object a series of steps in which each builds on
 * those before.
 */
import { expect, test } from "vitest";
import type { GasFrame } from "../../../sim/world/protocol";
import { DEFAULT_SETTINGS } from "../../../ui/state/settings";
import { useAppStore } from "../../../ui/state/store";
import { FlashBoost } from "../loop/flashBoost";
import { fire } from "../session/fire";
import { startTestPlayer } from "../session/testPlayer";
import { CpuNote } from "./cpuNote";
import { PlayedSpeed } from "./playedSpeed";
import { frameTexts, statsTexts } from "./updateHud";

/** A frame of a shot, after so many seconds. */
async function frameAfter(seconds: number) {
  // The thread's messages wait until `deliver` is called, so it comes before the result of the
  // shot is awaited, and again before the frame is taken.
  const { session, thread } = startTestPlayer();
  const fired = fire(session);
  thread.deliver();
  await fired;
  const { client } = session;
  client?.step("time", seconds);
  const limits = { wallDt: 0, wallNow: 0, originX: 0, originY: 0, budgetMs: 0, maxSubsteps: 0 };
  // The statistics come only when the readings are asked for; without them the check below throws.
  client?.tick({ ...limits, readings: true });
  thread.deliver();
  const frame = client?.take();
  if (!frame?.stats) throw new Error("No frame with statistics came");
  return { frame, stats: frame.stats };
}

test("the readings tell of the first contact, and nothing of what did not happen", async () => {
  // The round hasn't struck after 1 µs, but has after 60 µs.
  const before = await frameAfter(1e-6);
  expect(frameTexts(before.frame)).toMatchObject({ contact: "not yet", fission: "-", electric: "-" });
  expect(statsTexts(before.stats)).toMatchObject({ projSpeed: "400 m/s", pen: "-", pressure: "-" });

  const after = await frameAfter(6e-5);
  expect(frameTexts(after.frame).time).toMatch(/^6\d\.\d µs$/);
  expect(frameTexts(after.frame).contact).toMatch(/^t \+ \d+\.\d µs$/);
  const texts = statsTexts(after.stats);
  expect(texts.pen).toMatch(/^\d+\.\d\d mm$/);
  expect(texts.energy?.split("\n")).toHaveLength(3);
  // What has fallen may hold more than the run was given.
  expect(statsTexts({ ...after.stats, received: 1e-3 }).energy).toContain("(100%)");
  // A warhead that has blown off its own nose ends short of the armour.
  const short = after.stats.bodies.map((body) => ({ ...body, penetration: -0.03277 }));
  // The depth is cut off at zero, so no minus sign shows.
  expect(statsTexts({ ...after.stats, bodies: short }).pen).toBe("0.00 mm");
  // The units are read from the shared store, so the metric texts have to be checked before this
  // line.
  useAppStore.setState({ settings: { ...DEFAULT_SETTINGS, imperial: true } });
  expect(statsTexts(after.stats)).toMatchObject({
    projSpeed: expect.stringMatching(/ ft\/s$/),
    pen: expect.stringMatching(/ in$/),
    maxT: expect.stringMatching(/ °F$/),
  });
  expect(statsTexts({ ...after.stats, bodies: [] })).toMatchObject({ projSpeed: "-", projKe: "-", pen: "-" });
});

test("the speed that is told is the one that the device reaches", () => {
  const played = new PlayedSpeed();
  // A speed is measured over at least 500 ms, and counts only if a frame in that window was
  // capped. At 600 ms the run has advanced 0.0012 s, which makes 0.002. The pause ends the window
  // but keeps that result, the uncapped window up to 9500 ms lifts it, and a run time that jumps
  // back clears it.
  const steps: [now: number, simTime: number, changes: { capped?: boolean; playing?: boolean }, speed: number][] = [
    [0, 0, {}, 0.01],
    [300, 0.003, { capped: true }, 0.01],
    [600, 0.0012, { capped: true }, 0.002],
    [900, 0.0015, { capped: true }, 0.002],
    // Stopped, and played again much later.
    [1000, 0.0016, { playing: false }, 0.002],
    [9000, 0.0016, { capped: true }, 0.002],
    [9500, 0.0066, {}, 0.01],
    [10_000, 0.0076, { capped: true }, 0.002],
    // Restarted.
    [10_300, 0, {}, 0.01],
  ];
  for (const [now, simTime, changes, speed] of steps) {
    const frame = { capped: false, playing: true, simTime, scalars: { speed: 0.01 }, ...changes };
    // The clock is compared along with the speed, so that a failure shows which step it was.
    expect([now, played.take(frame, now)]).toEqual([now, expect.closeTo(speed, 6)]);
  }
});

test("that the computer can't keep up is said after two slow seconds, and until one second is good", () => {
  const note = new CpuNote();
  // The good frame at 1950 ms starts the count again, so the note waits until 4000 ms, two seconds
  // after the next slow one. Later the slow frame at 4200 ms restarts the good second, which ends
  // at 5300 ms. Recording hides the note but doesn't stop the count: at 8100 ms it is back at
  // once, as slow frames have come since 6000 ms.
  const steps: [now: number, capped: boolean, recording: boolean, shown: boolean][] = [
    [0, true, false, false],
    [1900, true, false, false],
    [1950, false, false, false],
    [2000, true, false, false],
    [3990, true, false, false],
    [4000, true, false, true],
    [4100, false, false, true],
    [4200, true, false, true],
    [4300, false, false, true],
    [5300, false, false, false],
    [6000, true, false, false],
    [8000, true, true, false],
    [8100, true, false, true],
  ];
  for (const [now, capped, recording, shown] of steps) {
    note.update(capped, recording, now);
    expect([now, note.shown]).toEqual([now, shown]);
  }
});

test("fissions and new fireballs light up the picture, and the light fades", async () => {
  const { frame } = await frameAfter(1e-6);
  const settings = { ...DEFAULT_SETTINGS, glow: 1, fireGain: 1, flashGain: 1 };
  const postFx = { glowGain: 1, fireGain: 1 };
  const boost = new FlashBoost();
  // Feeds one frame and applies the light to `postFx`; gives the strength of the shake.
  const feed = (fissions: number, fireballs: Float32Array | null, burning: GasFrame | null = null) => {
    const shake = boost.feed({ scalars: { ...frame.scalars, fissions }, fireballs, gas: burning });
    boost.light(postFx, settings);
    return shake;
  };
  const cell = { nx: 1, ny: 1, x0: 0, y0: 0, cell: 1, sx: 0, sy: 0, sw: 1, sh: 1 };
  const gas: GasFrame = { ...cell, data: Uint8Array.of(255), max: 1, strength: 1 };
  const fireball = Float32Array.of(0, 0, 1, 1, 1, 0, 0.5, 0);
  expect(feed(6, null)).toBe(0);
  expect(postFx).toEqual({ glowGain: 2.25, fireGain: 1.75 });
  expect(feed(6, fireball)).toBeCloseTo(0.675);
  expect(postFx).toEqual({ glowGain: 3.5, fireGain: 0.3 });
  // The same fireball, seen in a second frame, shakes nothing.
  expect(feed(6, fireball)).toBe(0);
  // What still burns doesn't flare up when the fireball is gone.
  feed(6, null, gas);
  expect(postFx.fireGain).toBe(0.3);
  // A new run starts counting afresh, without gas.
  feed(0, null);
  // The count of fissions has dropped from 6 to 0, which marks the new run.
  expect(postFx.fireGain).toBe(2.5);
  expect(boost.decay(1000 / 60)).toBe(true);
  boost.light(postFx, settings);
  // The light of 2.5 falls to nine tenths within a sixtieth of a second.
  expect(postFx.glowGain).toBeCloseTo(1 + 2.5 * 0.9);
  for (let k = 0; k < 100; k++) boost.decay(1000 / 60);
  // `decay` tells whether light is left; after a hundred more such frames there is none.
  expect(boost.decay(1000 / 60)).toBe(false);
});
