/*
 * Connects a test player to the app store and checks how changes on either side reach the stage,
 * the simulation, the camera and the sound. startWired builds the player, and its run fires and
 * lets the simulation thread answer. Anything that starts another build stays pending until
 * thread.deliver is called. The function asked returns the messages of one kind sent so far, so
 * its counts grow through a test and have to be read as totals. The app store is one object for
 * the whole module, which is why the wiring is taken off after each test.
 */
import { afterEach, expect, onTestFinished, test, vi } from "vitest";
import { soundEngine } from "../../audio/engine/SoundEngine";
import type { TargetDef } from "../../content/targets/model";
import { getTarget, registerUserTarget, unregisterUserTarget } from "../../content/targets/registry";
import { useAppStore } from "../../ui/state/store";
import { easeCamera } from "./loop/cameraMotion";
import { fire } from "./session/fire";
import { backToCompose, fitView, keepInSight, loadExperiment, pickQuality, restartRun } from "./session/runControls";
import { planScene } from "./session/scenePlan";
import { SMALL_STAGE, startTestPlayer } from "./session/testPlayer";
import { wirePlayer } from "./wiring";

/**
 * Does nothing until startWired replaces it, so afterEach can call it even if a test fails before
 * that.
 */
let stop = () => {};

afterEach(() => {
  stop();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

async function startWired() {
  const player = startTestPlayer();
  stop = wirePlayer(player.session);
  /** Fires and lets the simulation answer. */
  const run = async () => {
    // The promise is kept and not awaited at once, because the thread answers when deliver is
    // called. Only then can the end of firing be awaited.
    const fired = fire(player.session);
    player.thread.deliver();
    await fired;
  };
  return { ...player, run };
}

test("what the library hands over is put on the stage, and ends a run", async () => {
  const { session, run, asked } = await startWired();
  await run();
  expect(useAppStore.getState()).toMatchObject({ playerBusy: true });
  // Handing over a target replaces the targets with that one at the origin. The shot keeps its
  // projectile and its speed but has to start left of the target, which the check of x below
  // confirms.
  useAppStore.getState().testInPlayer("target", "rha25");
  const [moved] = session.state.composition.shots;
  expect(session.state).toMatchObject({ mode: "compose", playing: false });
  expect(session.state.composition.targets).toEqual([{ targetId: "rha25", x: 0, y: 0, rotation: 0 }]);
  expect(moved).toMatchObject({ projectileId: "9mm_fmj", speed: 400 });
  expect(moved.x).toBeLessThan(-0.02);
  expect(asked("pause")).toHaveLength(1);
  // The target is moved away from the origin to show that a projectile handed over next is placed
  // by it: at the same height of 3, and with an x that rounds to about 5.
  session.edit({ ...session.state.composition, targets: [{ targetId: "rha25", x: 5, y: 3, rotation: 0 }] });
  useAppStore.getState().testInPlayer("projectile", "50bmg");
  expect(session.state.composition.shots).toMatchObject([{ projectileId: "50bmg", y: 3 }]);
  expect(session.state.composition.shots[0].x).toBeCloseTo(5, 0);
  // The pending entries are emptied once they are used, so the same item isn't put on the stage a
  // second time.
  expect(useAppStore.getState()).toMatchObject({ playerBusy: false, pendingProjectile: null, pendingTarget: null });
});

test("a run ends when a design on the stage is changed or deleted, and not for any other design", async () => {
  const plate = { ...getTarget("steel3"), id: "meu_plate" };
  const saveTarget = (def: TargetDef) => {
    registerUserTarget(def);
    // The tests register a design and then call bumpLibrary, which is the change in the store that
    // the wiring can notice.
    useAppStore.getState().bumpLibrary();
  };
  registerUserTarget(plate);
  // Registered designs outlive a test, so this one is removed even when an expectation fails.
  onTestFinished(() => unregisterUserTarget(plate.id));
  const { session, run } = await startWired();
  session.edit({ ...SMALL_STAGE, targets: [{ targetId: plate.id, x: 0, y: 0, rotation: 0 }] });
  await run();
  // A design that isn't on the stage is added and removed first, and the run has to survive that.
  saveTarget({ ...plate, id: "meu_other" });
  unregisterUserTarget("meu_other");
  expect(session.state.playing).toBe(true);

  // Kept from the running state for two comparisons. After the change the composition still has
  // the same content, but effective must be a new object, because the design behind the same id is
  // different.
  const { effective } = session.state;
  saveTarget({ ...plate, spec: { kind: "block", width: 0.01, height: 0.02, material: "lead" } });
  expect(session.state).toMatchObject({ mode: "compose", playing: false, composition: effective });
  expect(session.state.effective).not.toBe(effective);

  await run();
  // Deleting the design takes its target off the stage as well, so the composition ends up without
  // targets.
  unregisterUserTarget(plate.id);
  useAppStore.getState().bumpLibrary();
  expect(session.state).toMatchObject({ mode: "compose", playing: false, composition: { targets: [] } });
  // The controls may still ask about the stage as it was.
  expect(planScene(effective, 5).particles).toBeGreaterThan(0);
});

test("a run goes on when another tab changes a design on the stage, which is the new one afterwards", async () => {
  const plate = { ...getTarget("steel3"), id: "meu_plate" };
  registerUserTarget(plate);
  onTestFinished(() => unregisterUserTarget(plate.id));
  const { session, run } = await startWired();
  session.edit({ ...SMALL_STAGE, targets: [{ targetId: plate.id, x: 0, y: 0, rotation: 0 }] });
  await run();
  const { effective } = session.state;
  registerUserTarget({ ...plate, spec: { kind: "block", width: 0.01, height: 0.02, material: "lead" } });
  // The argument true marks the change as coming from another tab. The run keeps the design it was
  // built with, and the new one is taken up when backToCompose ends the run.
  useAppStore.getState().bumpLibrary(true);
  expect(session.state).toMatchObject({ mode: "sim", playing: true });
  backToCompose(session);
  expect(session.state.effective).not.toBe(effective);
});

test("a lock does not end a run, a move does", async () => {
  const { session, run } = await startWired();
  await run();
  const [shot] = SMALL_STAGE.shots;
  // Both edits start from SMALL_STAGE and differ from it in one property. A lock changes nothing
  // that the simulation computes, while a new x does.
  session.edit({ ...SMALL_STAGE, shots: [{ ...shot, locked: true }] });
  expect(session.state.playing).toBe(true);
  session.edit({ ...SMALL_STAGE, shots: [{ ...shot, x: -0.03 }] });
  expect(session.state).toMatchObject({ mode: "compose", playing: false });
});

test("the camera fits a new stage, and keeps still when things are only moved", async () => {
  const { session } = await startWired();
  const { camera } = session;
  // An arbitrary position that fitting would not produce, so a camera still at 5 proves that the
  // move of the target left it alone.
  camera.x = 5;
  const [target] = session.state.composition.targets;
  session.edit({ ...session.state.composition, targets: [{ ...target, x: 0.01 }] });
  expect(camera.x).toBe(5);
  loadExperiment(session, "rifle_steel");
  expect(Math.abs(camera.x)).toBeLessThan(1);
  expect(session.state.composition.quality).toBe("high");

  const { composition } = session.state;
  const wasFar = camera.zoom;
  // The added shot lies 3 to the left, far outside the fitted view, so keepInSight has to zoom out
  // to less than a third.
  session.edit({ ...composition, shots: [...composition.shots, { ...composition.shots[0], x: -3 }] });
  keepInSight(session);
  expect(camera.zoom).toBeLessThan(wasFar / 3);
  // After zooming in by hand, keepInSight has to leave the view as it is, although not everything
  // is visible.
  camera.zoomAt(100, 100, 3);
  const moved = camera.zoom;
  keepInSight(session);
  expect(camera.zoom).toBe(moved);
  loadExperiment(session, "rifle_steel");
  expect(camera.zoom).toBeCloseTo(wasFar);
});

test("the layout comes back in the view in which it was left", async () => {
  const { session, run } = await startWired();
  const { camera } = session;
  // Nine significant digits are compared, so tiny rounding differences from restoring the view
  // don't fail the test.
  const view = () => [camera.x, camera.y, camera.zoom].map((value) => value.toPrecision(9));
  fitView(session);
  const fitted = view();
  camera.zoomAt(100, 100, 3);
  const moved = view();
  // The order matters: the camera stands in the moved view when the loop begins, and fitView at
  // the end of the first pass prepares the fitted view for the second.
  for (const left of [moved, fitted]) {
    await run();
    // Following something pulls the camera far from the layout during the run, so the comparison
    // would fail if the view were not brought back.
    session.follow = { x: 0.3, y: 0.1, zoom: 1e5 };
    easeCamera(session, 1000);
    session.set({ probe: { x: 1, y: 1, lines: [] } });
    backToCompose(session);
    expect(session.state).toMatchObject({ mode: "compose", playing: false, probe: null });
    expect(view()).toEqual(left);
    fitView(session);
  }
});

test("who leaves a run while it is built anew stays with the layout", async () => {
  const { session, run, thread, asked } = await startWired();
  await run();
  useAppStore.setState({ materialTuning: { steel_mild: { density: 9000 } } });
  expect(session.state.building).toBe(true);
  backToCompose(session);
  // The answer to the abandoned build arrives after the user has left. It may end the building but
  // must not start the run: the count of play stays at the 1 from the first run.
  thread.deliver();
  await expect.poll(() => session.state.building).toBe(false);
  expect(session.state).toMatchObject({ mode: "compose", playing: false });
  expect(asked("play")).toHaveLength(1);
});

test.each([
  ["behind another screen", () => useAppStore.getState().setTab("library")],
  ["in another tab of the browser", () => useAppStore.setState({ tunedElsewhere: true })],
])("materials that change %s wait for a restart", async (_, leave) => {
  const { session, run, asked, thread } = await startWired();
  await run();
  leave();
  useAppStore.setState({ materialTuning: { steel_mild: { density: 9000 } } });
  // The single load is that of the first run, so the changed material has not caused another one.
  expect(asked("load")).toHaveLength(1);
  restartRun(session);
  // The first restart has to load because the materials differ from those of the run. The second
  // one finds nothing changed and sends a plain restart, after which the run doesn't play yet.
  expect(asked("load")).toHaveLength(2);
  expect(asked("restart")).toHaveLength(0);
  thread.deliver();
  await expect.poll(() => session.state.playing).toBe(true);
  restartRun(session);
  expect(asked("restart")).toHaveLength(1);
  expect(session.state.playing).toBe(false);
});

test("a run is built anew of stronger matter, but not for every step of the slider", async () => {
  const { session, run, asked, thread } = await startWired();
  // Without a run there is nothing to build anew, so the setting alone sends no load.
  useAppStore.getState().patchSettings({ strength: 2 });
  expect(asked("load")).toHaveLength(0);
  await run();
  // Three steps bring the total from 1 to only 2: strength 3 starts a build, while 4 and 5 arrive
  // during it. Once that build is delivered, a single third load follows for both.
  for (const strength of [3, 4, 5]) useAppStore.getState().patchSettings({ strength });
  expect(asked("load")).toHaveLength(2);
  thread.deliver();
  await expect.poll(() => asked("load").length).toBe(3);
  thread.deliver();
  await expect.poll(() => session.state.building).toBe(false);
  expect(asked("load")).toHaveLength(3);
});

test("settings reach the running simulation and are kept", async () => {
  const { asked } = await startWired();
  useAppStore.getState().patchSettings({ gravity: false, spallTempC: 200 });
  // The map keeps the last value sent for a key, so repeated messages collapse and its size is the
  // number of different parameters.
  const last = new Map(asked("setParam").map(({ key, value }) => [key, value]));
  expect(last.get("gravity")).toBe(0);
  // The setting is in degrees Celsius and the parameter in kelvin: 200 + 273.15 = 473.15.
  expect(last.get("spallTemp")).toBeCloseTo(473.15);
  expect(last.size).toBe(18);
});

test("an experiment without gravity stays so until it gets other targets, and the setting turns off all gravity", async () => {
  const { session, run, asked } = await startWired();
  const weightless = { ...SMALL_STAGE, gravity: false };
  const [target] = SMALL_STAGE.targets;
  const gravity = async () => {
    await run();
    // Earlier runs have left their messages in the list, so the last one for gravity is the one
    // that counts.
    return asked("setParam").findLast(({ key }) => key === "gravity")?.value;
  };
  session.edit(weightless, { experimentId: "scifi_laser" });
  expect(await gravity()).toBe(0);
  // Moving the target keeps the experiment weightless. Changing its targetId brings gravity back
  // to 9.81, although the composition passed in still says false.
  session.edit({ ...weightless, targets: [{ ...target, x: 0.01 }] });
  expect(await gravity()).toBe(0);
  session.edit({ ...weightless, targets: [{ ...target, targetId: "steel6" }] });
  expect(await gravity()).toBe(9.81);
  useAppStore.getState().patchSettings({ gravity: false });
  expect(await gravity()).toBe(0);
});

test("a higher quality that the device bears raises the limit for good", async () => {
  // Fixes what the browser tells about the device, so the result doesn't depend on the machine
  // that runs the test.
  vi.stubGlobal("navigator", { userAgent: "", hardwareConcurrency: 4, maxTouchPoints: 0 });
  const { session } = await startWired();
  useAppStore.getState().patchSettings({ maxQuality: 0 });
  // The limit of 0 would forbid quality 1. Picking it raises the limit to 1 and turns off the
  // automatic choice, so the decision stays with the user.
  expect(pickQuality(session, 1)).toBe(true);
  expect(useAppStore.getState().settings).toMatchObject({ maxQuality: 1, qualityAuto: false });
});

test("the sound stands still with the run, and is as loud as it is set", async () => {
  const setVolume = vi.spyOn(soundEngine, "setVolume");
  const setBusVolume = vi.spyOn(soundEngine, "setBusVolume");
  const setReverb = vi.spyOn(soundEngine, "setReverb");
  const { session, run } = await startWired();
  // Sound needs a playing run and the game screen at once. The steps below take away one of the
  // two at a time.
  expect(soundEngine.isPaused).toBe(true);
  await run();
  expect(soundEngine.isPaused).toBe(false);
  const { patchSettings, setScreen } = useAppStore.getState();
  setScreen("menu");
  expect(soundEngine.isPaused).toBe(true);
  setScreen("game");
  session.setPlaying(false);
  expect(soundEngine.isPaused).toBe(true);

  patchSettings({ soundVolume: 0.3, volFire: 0.5, maxQuality: 1 });
  expect(setVolume).toHaveBeenLastCalledWith(0.3);
  expect(setBusVolume).toHaveBeenCalledWith("fire", 0.5);
  expect(setReverb).toHaveBeenLastCalledWith(false);
  // Earlier calls are forgotten here, so the last check shows that an unrelated setting doesn't
  // set the volume again.
  setVolume.mockClear();
  patchSettings({ glow: 1 });
  expect(setVolume).not.toHaveBeenCalled();
});
