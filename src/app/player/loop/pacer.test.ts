/*
 * Drives the pacer by hand over a test player whose simulation thread answers only when told to,
 * and checks the ticks that reach it. Times are plain numbers passed in, so no test waits for a
 * real clock. Each test starts a fresh run, whose first tick comes after the pacer is built at
 * 1000.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { useAppStore } from "../../../ui/state/store";
import { fire } from "../session/fire";
import { startTestPlayer } from "../session/testPlayer";
import { FRAME_MS, Pacer } from "./pacer";

/**
 * Stands in for `document`, of which the pacer reads `hidden`; tests change it in place, so it is
 * reset before each one.
 */
const page = { hidden: false };

beforeEach(() => {
  page.hidden = false;
  vi.stubGlobal("document", page);
});

afterEach(() => {
  vi.unstubAllGlobals();
});

/** A run that plays, its loop at the time 1000. */
async function startRun() {
  const player = startTestPlayer();
  const { session, thread, asked } = player;
  const fired = fire(session);
  thread.deliver();
  await fired;
  const pacer = new Pacer(session, 1000);
  /** Lets the loop ask, answers, and tells what it asked for, if anything. */
  const tick = (now: number) => {
    // The count taken beforehand is the index of a new request, so `at` gives undefined when the
    // pacer held back.
    const before = asked("tick").length;
    pacer.tick(now);
    thread.deliver();
    const frame = session.client?.take();
    if (frame) session.client?.recycle(frame.buffer);
    return asked("tick").at(before);
  };
  return { ...player, pacer, tick };
}

test("one tick is out at a time, for as long as the last one was ago", async () => {
  const { session, pacer, asked, tick } = await startRun();
  expect(tick(1000)?.wallDt).toBeCloseTo(FRAME_MS);
  expect(tick(1030)).toMatchObject({ wallDt: 30, wallNow: 1030, exact: false, readings: false });
  // Nothing answers this tick, so the one at 1050 is held back: two answered and one pending make
  // three.
  pacer.tick(1040);
  pacer.tick(1050);
  expect(asked("tick")).toHaveLength(3);
  expect(session.needTick).toBe(false);
});

test("neither a pause nor a hidden page nor the main menu counts as time of the run", async () => {
  const { session, tick } = await startRun();
  tick(1000);
  session.setPlaying(false);
  // The pause itself asks for one more frame, without time.
  expect(tick(1020)?.wallDt).toBe(0);
  expect(tick(1040)).toBeUndefined();
  session.setPlaying(true);
  expect(tick(11_000)?.wallDt).toBeCloseTo(FRAME_MS);
  page.hidden = true;
  expect(tick(12_000)).toBeUndefined();
  page.hidden = false;
  // The hidden tick cleared `wasPlaying`, so play resumes with one picture's time instead of the
  // 49 seconds since 11000.
  expect(tick(60_000)?.wallDt).toBeCloseTo(FRAME_MS);
  useAppStore.getState().setScreen("menu");
  expect(tick(61_000)).toBeUndefined();
  useAppStore.getState().setScreen("game");
  expect(tick(90_000)?.wallDt).toBeCloseTo(FRAME_MS);
});

test("the full statistics are asked for while someone looks at them", async () => {
  const { session, tick } = await startRun();
  session.set({ readingsOpen: true });
  expect(tick(1000)?.readings).toBe(true);
  // In drawer mode the store's `panelOpen` decides, and `readingsOpen` no longer counts.
  session.set({ drawerMode: true });
  expect(tick(1020)?.readings).toBe(false);
});

test("a recording steps picture by picture when it is ready, and the clock goes on from it without a jump", async () => {
  const { session, pacer, tick } = await startRun();
  pacer.beginFrame(2000);
  let ready = false;
  session.recorder = { sound: () => {}, ready: () => ready, addFrame: () => {} };
  pacer.beginFrame(2100);
  expect(tick(2100)).toBeUndefined();
  ready = true;
  // However slow the pictures come, each is a sixtieth of a second of the run.
  expect(tick(2500)).toMatchObject({ exact: true, wallDt: FRAME_MS, wallNow: 2100 + FRAME_MS });
  // Only 10 ms have passed since the last exact tick, less than a picture minus the early margin.
  expect(tick(2510)).toBeUndefined();
  pacer.advanceRecording();
  expect(tick(3000)?.wallNow).toBeCloseTo(2100 + 2 * FRAME_MS);
  expect(pacer.time(3000)).toBeCloseTo(2100 + FRAME_MS);
  session.recorder = null;
  pacer.beginFrame(4000);
  // The offset became 4000 − (2100 + FRAME_MS), so 10 ms later the clock reads 2110 + FRAME_MS.
  expect(pacer.time(4010)).toBeCloseTo(2110 + FRAME_MS);
  expect(tick(4010)?.wallDt).toBeCloseTo(10);
});
