/*
 * Checks the way from pressing Fire to a running scene against a test player, whose simulation
 * answers a load when `thread.deliver()` is called. Most tests therefore start `fire` without
 * awaiting it, change something while the load is pending, then deliver and await the end. `asked`
 * gives the messages of one kind sent so far, which shows whether a scene was built, refused or
 * held back for a question.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { useAppStore } from "../../../ui/state/store";
import { fire, runAnyway, runLighter } from "./fire";
import { SMALL_STAGE, startTestPlayer } from "./testPlayer";

/** More than twice what four cores are trusted with. */
const HEAVY_STAGE = { ...SMALL_STAGE, quality: "high", budget: 200_000 };

beforeEach(() => {
  // A fixed core count keeps the limits of the device from following the machine that runs the
  // tests.
  vi.stubGlobal("navigator", { userAgent: "", hardwareConcurrency: 4, maxTouchPoints: 0 });
});

afterEach(() => {
  vi.unstubAllGlobals();
});

test("a shot is built once and plays at once, however often Fire is pressed", async () => {
  const { session, thread, asked } = startTestPlayer();
  session.set({ speedMode: "manual", manualSpeed: 0.01, drawerMode: true });
  useAppStore.setState({ panelOpen: true });
  const fired = fire(session);
  // This can be awaited before anything is delivered: the first call has set `building` before its
  // first wait, so the second returns at once.
  await fire(session);
  expect(session.state.building).toBe(true);
  thread.deliver();
  await fired;
  expect(session.state).toMatchObject({ mode: "sim", playing: true, building: false, errorText: null });
  expect(session.state.bakeInfo?.bodies.map(({ kind }) => kind)).toEqual(["target", "projectile"]);
  expect(asked("load")).toHaveLength(1);
  expect(asked("play")).toHaveLength(1);
  expect(asked("setSpeed").at(-1)).toMatchObject({ mode: "manual", manualSpeed: 0.01, autoMul: 1 });
  expect(useAppStore.getState().panelOpen).toBe(false);
});

test("what is changed on the stage while a scene is built stays to be seen", async () => {
  const { session, thread } = startTestPlayer();
  const fired = fire(session);
  // The edit replaces `effective`, which `runScene` compares after the load; it then returns
  // before switching to "sim".
  session.edit({ ...SMALL_STAGE, shots: [] });
  thread.deliver();
  await fired;
  expect(session.state).toMatchObject({ mode: "compose", playing: false, building: false });
});

test("materials that change while a scene is built are fired anew, once", async () => {
  const { session, thread, asked } = startTestPlayer();
  const fired = fire(session);
  const materialTuning = { steel_mild: { density: 9000 } };
  // `isOtherMatter` compares tunings by identity, so a new object counts as a change.
  useAppStore.setState({ materialTuning });
  thread.deliver();
  // The second load is asked for after the first has ended, so delivering earlier would answer
  // nothing.
  await expect.poll(() => asked("load").length).toBe(2);
  thread.deliver();
  await fired;
  expect(asked("load").map(({ materials }) => materials)).toEqual([{}, materialTuning]);
  expect(session.state.playing).toBe(true);
});

test("a scene over the limits is refused before the simulation hears of it, which no other scene is blamed for", async () => {
  const { session, asked } = startTestPlayer();
  // The size estimate stops this scene in `composeToFire`, ahead of `markUnfinished` and
  // `client.load`.
  session.edit({ ...SMALL_STAGE, resolution: 1e-7 });
  await fire(session);
  expect(session.state).toMatchObject({ mode: "compose", building: false });
  expect(session.state.errorText).toContain("too");
  expect(asked("load")).toEqual([]);
  session.edit(SMALL_STAGE);
  expect(session.state.errorText).toBeNull();
});

test("a heavy scene is asked about until the user has answered for it", async () => {
  const { session, thread, asked } = startTestPlayer();
  session.edit(HEAVY_STAGE);
  await fire(session);
  expect(session.state.building).toBe(false);
  expect(session.state.heavyOffer).toMatchObject({ wide: false, lighter: { quality: "medium" } });
  expect(asked("load")).toEqual([]);

  // `fire` runs up to its first wait within this call, so the load can be checked right below.
  runLighter(session, true);
  expect(session.state).toMatchObject({ heavyOffer: null, building: true });
  expect(session.state.composition.budget).toBeUndefined();
  expect(useAppStore.getState().settings.heavyWarn).toBe(false);
  expect(asked("load")).toHaveLength(1);
  thread.deliver();
});

test("two small targets far apart are asked about for the memory of the air between them", async () => {
  const { session, asked } = startTestPlayer();
  const [target] = SMALL_STAGE.targets;
  // `wide` is true as the particles alone stay within the limit; the gas cells beyond four for
  // each particle bring the weight above it.
  session.edit({ ...SMALL_STAGE, quality: "medium", budget: 30_000, targets: [target, { ...target, x: 55 }] });
  await fire(session);
  expect(session.state.heavyOffer).toMatchObject({ wide: true, lighter: { quality: "low" } });
  expect(asked("load")).toEqual([]);
});

test("a scene that runs anyway is not asked about again until it changes", async () => {
  const { session, asked } = startTestPlayer();
  session.edit(HEAVY_STAGE);
  await fire(session);
  // Nothing is baked here: the scene is heavy indeed.
  if (session.client) session.client.load = () => Promise.reject(new Error("enough"));
  // With `dontAsk` false the warning stays on, so what silences the next question is
  // `acceptedHeavy` alone.
  runAnyway(session, false);
  await expect.poll(() => session.state.building).toBe(false);
  expect(session.state).toMatchObject({ heavyOffer: null, errorText: "enough" });
  await fire(session);
  expect(session.state.heavyOffer).toBeNull();
  session.edit({ ...HEAVY_STAGE, shots: [] });
  await fire(session);
  expect(session.state.heavyOffer).not.toBeNull();
  expect(asked("load")).toEqual([]);
});
