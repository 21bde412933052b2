/*
 * Drives a `SimClient` over a `TestThread`, whose answers arrive only when a test calls `deliver`,
 * so each test decides what is still under way when the next request is made. `start` loads a
 * scene and returns helpers: `tick` only asks for a frame, while `next` makes the whole round of
 * asking, delivering, taking and recycling. Faults are brought about by replacing a single call of
 * `SimWorld.prototype`. The tests cover playback and buffers, refused scenes, recovery, pacing,
 * single steps and readings.
 */
import { afterEach, expect, test, vi } from "vitest";
import type { Scene } from "../../../scene/sceneTypes";
import { SCIFI_KIND } from "../../processes/exotic/exoticKinds";
import { blockScene } from "../../processes/testScene";
import { currentTuning } from "../../state/tuning/liveTuning";
import { WasmFault } from "../core/coreFault";
import type { SimFrame } from "../protocol";
import { SimWorld } from "../SimWorld";
import { SimClient } from "./SimClient";
import { TestThread } from "./testThread";

/** A steel block that flies at a plate. */
const SHOT = blockScene(
  0.001,
  [
    { material: "steel_rha", box: [-0.002, -0.015, 0.002, 0.015] },
    { material: "steel_mild", box: [-0.012, -0.004, -0.004, 0.004], velocity: [800, 0], kind: "projectile" },
  ],
  { gravity: 0 },
);

/** Far more particles than a scene may have. */
const TOO_LARGE: Scene = { ...SHOT, h: 1e-7 };

async function start(scene = SHOT) {
  const thread = new TestThread();
  const client = new SimClient(thread, { on: false, engine: true, contacts: true });
  const errors: [string, string?][] = [];
  // An error without a code becomes an entry of one element, since the tests compare whole
  // entries.
  client.onError = (message, code) => errors.push(code ? [message, code] : [message]);
  const load = async (next: Scene) => {
    // The promise can't settle before the answer is delivered, so it is kept here and awaited by
    // the caller; awaiting it first would hang.
    const loaded = client.load(next);
    thread.deliver();
    return loaded;
  };
  await load(scene);
  let wallNow = 0;
  const tick = (options: Partial<Parameters<SimClient["tick"]>[0]> = {}) => {
    wallNow += 16;
    // Ten seconds of budget leave the 30 substeps as the practical cap, so that a slow machine
    // doesn't change how far a frame gets. Options come last in the spread and override both.
    const limits = { budgetMs: 1e4, maxSubsteps: 30 };
    return client.tick({ wallDt: 16, wallNow, originX: 0, originY: 0, ...limits, ...options });
  };
  /** The frame that a tick is answered with, while its buffer goes back. */
  const next = (options?: Parameters<typeof tick>[0]): SimFrame => {
    expect(tick(options)).toBe(true);
    thread.deliver();
    const frame = client.take();
    if (!frame) throw new Error(`No frame: ${errors.at(-1)}`);
    // The buffer goes back at once, but stays readable until the next tick sends it off. Whoever
    // wants the records for longer has to copy them.
    client.recycle(frame.buffer, frame.stamp, frame.fillEpoch);
    return frame;
  };
  return { thread, client, errors, load, tick, next };
}

afterEach(() => {
  // The spies sit on a prototype that all tests share; one left behind would reach into the next
  // test.
  vi.restoreAllMocks();
});

test("a scene plays frame by frame, and a restart repeats the run to the bit", async () => {
  const { client, next } = await start();
  const run = () => {
    client.play();
    const frames = Array.from({ length: 12 }, () => {
      const { buffer, simTime, events, scalars } = next();
      // Copied because the next tick takes this very buffer away, and read as whole words so that
      // a difference in a single bit shows.
      return { records: new Uint32Array(buffer.slice(0)), simTime, events, broken: scalars.brokenBonds };
    });
    client.restart();
    return frames;
  };
  const first = run();
  expect(first.at(-1)?.simTime).toBeGreaterThan(first[0].simTime);
  expect(first.at(-1)?.broken).toBeGreaterThan(0);
  const paused = next();
  expect([paused.simTime, paused.substeps, paused.playing]).toEqual([0, 0, false]);
  expect(run()).toEqual(first);
});

test("two buffers go round, and what comes back is only brought up to date", async () => {
  const { thread, client, tick } = await start();
  client.dirtyRanges = true;
  client.play();
  // The second tick is refused because the first is still out, although another buffer could be
  // made.
  expect([tick(), tick()]).toEqual([true, false]);
  thread.deliver();
  expect(tick()).toBe(true);
  thread.deliver();
  // Two frames wait.
  expect(tick()).toBe(false);
  const first = client.take();
  // One frame still waits, which alone would be allowed, but both buffers are in use: one in that
  // frame, the other in the hands of the test.
  expect(tick()).toBe(false);
  if (!first) throw new Error("Two frames have arrived");
  expect([first.dirtySince, first.dirty]).toEqual([-1, null]);
  client.recycle(first.buffer, first.stamp, first.fillEpoch);
  expect(tick()).toBe(true);
  // The buffer was transferred with the tick, not copied, which leaves the page's side empty.
  expect(first.buffer.byteLength).toBe(0);
  thread.deliver();
  // Drops the frame that was already waiting; the one after it came in the recycled buffer and
  // only has to list what changed since that buffer's stamp.
  client.take();
  expect(client.take()?.dirtySince).toBe(first.stamp);
  expect(client.queue.bufferCount).toBe(2);
});

test("frames of an earlier run are never shown", async () => {
  const { thread, client, load, tick, next } = await start();
  tick();
  thread.deliver();
  tick();
  client.restart();
  thread.deliver();
  // One buffer held a waiting frame at the restart and the other was still out; both end up as
  // spares and neither frame is shown.
  expect([client.take(), client.queue.spareCount]).toEqual([null, 2]);
  tick();
  // This time the tick is still unanswered when a new scene is loaded, so its late frame belongs
  // to the old scene.
  await load({ ...SHOT, h: 0.0005 });
  expect(client.take()).toBeNull();
  const { count, buffer } = next();
  expect(count).toBe(client.info?.particleCount);
  expect(buffer.byteLength).toBeGreaterThanOrEqual(16 * count);
});

test("a scene that can't be loaded is refused with its reason, and the run before it goes on", async () => {
  const { client, errors, load, next } = await start();
  client.play();
  const { simTime, count } = next();
  await expect(load(TOO_LARGE)).rejects.toMatchObject({ code: "sceneTooLarge" });
  // The refusal is told twice: through the rejected promise and through `onError`.
  expect(errors).toEqual([[expect.stringContaining("scene too large"), "sceneTooLarge"]]);
  const after = next();
  expect([after.count, after.playing]).toEqual([count, true]);
  expect(after.simTime).toBeGreaterThan(simTime);
});

test("without its worker, the client refuses every scene", async () => {
  const { thread, client } = await start();
  thread.onerror?.(new Event("error") as ErrorEvent);
  await expect(client.load(SHOT)).rejects.toThrow("does not start");
});

test("the materials are tuned with a scene, and not by one that fails", async () => {
  const { thread, client, errors, next } = await start();
  const load = (scene: Scene, density: number) => {
    const loaded = client.load(scene, { steel_rha: { density } });
    thread.deliver();
    return loaded;
  };
  const massNow = () => next({ readings: true }).stats?.bodies[0].mass;
  const before = massNow();
  await load(SHOT, 8000);
  const tuned = massNow();
  expect(tuned).not.toBe(before);
  await expect(load(TOO_LARGE, 9000)).rejects.toThrow();
  // The 9000 of the refused scene must leave no trace, so both the tuning and the measured mass
  // are still those of the last scene that loaded.
  expect(currentTuning()).toEqual({ steel_rha: { density: 8000 } });
  expect(massNow()).toBe(tuned);
  expect(errors).toHaveLength(1);
});

test("a tick that fails costs its buffer, not the run", async () => {
  const { thread, client, errors, tick, next } = await start();
  client.play();
  next();
  vi.spyOn(SimWorld.prototype, "step").mockImplementationOnce(() => {
    throw new Error("boom");
  });
  tick();
  thread.deliver();
  expect(errors).toEqual([[expect.stringMatching(/^boom\nError: boom\n/)]]);
  // The tick before had left one spare, which went out with the failing tick and was lost with it:
  // 1 − 1 = 0. The next tick has a new buffer made.
  expect([client.take(), client.queue.bufferCount]).toEqual([null, 0]);
  expect(next().substeps).toBeGreaterThan(0);
});

test("after a fault of the compiled core the scene starts over, and what was asked is answered", async () => {
  const { thread, client, errors, next } = await start();
  const warn = vi.spyOn(console, "warn").mockReturnValue();
  const trap = () => {
    // A fault that was constructed would keep the core off for the test files that share this thread.
    throw Object.create(WasmFault.prototype);
  };
  client.play();
  next();
  // The first fault strikes during a tick, which is still answered, with a frame of the reloaded
  // scene at time 0 and paused. The second strikes during a load, whose promise still resolves.
  vi.spyOn(SimWorld.prototype, "step").mockImplementationOnce(trap);
  const { simTime, substeps, playing } = next();
  expect({ simTime, substeps, playing }).toEqual({ simTime: 0, substeps: 0, playing: false });
  vi.spyOn(SimWorld.prototype, "load").mockImplementationOnce(trap);
  const loaded = client.load({ ...SHOT, h: 0.0005 });
  thread.deliver();
  expect((await loaded).h).toBe(0.0005);
  // Each of the two faults gives a warning, and neither reaches `onError`.
  expect([errors, warn.mock.calls.length]).toEqual([[], 2]);
});

test("exact ticks keep pace with the film, whatever the length of a substep", async () => {
  const { client, next } = await start();
  client.setSpeed("manual", 1e-5);
  client.restart();
  client.play();
  const step = 1000 / 60;
  let wallNow = 0;
  for (let frame = 1; frame <= 60; frame++) {
    wallNow += step;
    // At 1e-5 simulated seconds per second of film, each frame is due about 1.67e-7 s. The substep
    // cap is lifted so that it can't hold a frame back, and checking the total after every frame
    // keeps errors from adding up.
    const { simTime, dt } = next({ wallDt: step, wallNow, exact: true, maxSubsteps: 1e6 });
    expect(Math.abs(simTime - (frame * 1e-5) / 60)).toBeLessThan(2 * dt);
  }
});

test("at the middle pace a shot flies two lattice spacings a frame", async () => {
  // Only the projectile is loaded, so nothing slows it down.
  const { client, next } = await start({ ...SHOT, bodies: [SHOT.bodies[1]] });
  client.setSpeed("auto", undefined, 1);
  client.play();
  for (let frame = 0; frame < 200; frame++) next();
  const { speed, vRef } = next().scalars;
  // Speed is simulated time per wall time and a frame lasts 16 ms. For a reference of 800 m/s, two
  // spacings of 1 mm need a speed of 0.002 / (0.016 · 800), about 1.56e-4.
  expect(speed * 0.016 * vRef).toBeCloseTo(0.002, 6);
});

test("single steps go as far as they are told, and the run stands still after them", async () => {
  const { client, next } = await start();
  client.setParam("dtMax", 1e-8);
  client.restart();
  client.play();
  client.step("substep", 0);
  expect(next().simTime).toBeCloseTo(1e-8, 15);
  // Counts become whole and at least one: the 0 above made one substep, and 2.6 makes three, so
  // the clock goes from 1e-8 to 4e-8 s.
  client.step("substep", 2.6);
  expect(next().simTime).toBeCloseTo(4e-8, 15);
  client.step("time", 1e-7);
  const { simTime, playing } = next();
  expect(simTime).toBeCloseTo(1.4e-7, 7);
  expect(playing).toBe(false);
  client.step("visual");
  expect(next().simTime).toBeGreaterThan(simTime);
});

test("only the latest question for a particle's speed is answered", async () => {
  const { thread, client } = await start();
  const ball = client.info?.bodies[1].particleStart ?? 0;
  const answers: number[] = [];
  client.probeSpeed(0, () => answers.push(-1));
  // Asked before the first question was delivered, this one replaces it, so −1 never appears among
  // the answers. An index of −1 yields NaN.
  client.probeSpeed(ball, (speed) => answers.push(speed));
  thread.deliver();
  client.probeSpeed(-1, (speed) => answers.push(speed));
  thread.deliver();
  expect(answers).toEqual([800, Number.NaN]);
});

test("full statistics come when somebody looks at them and something is new, else ten times a second", async () => {
  const { client, next } = await start();
  let now = 0;
  vi.spyOn(performance, "now").mockImplementation(() => now);
  const comes = (readings: boolean) => next({ readings }).stats !== null;
  expect([comes(false), comes(true), comes(true)]).toEqual([false, true, false]);
  // A frame without readings in between makes the next look count as a new one, so statistics come
  // again though nothing has changed.
  expect([comes(false), comes(true), comes(true)]).toEqual([false, true, false]);
  client.step("substep");
  expect([comes(true), comes(true)]).toEqual([true, false]);
  // The clock stood still until now, so only looking or stepping could bring statistics; 100 ms
  // more are enough by themselves.
  now += 100;
  expect([comes(true), comes(true)]).toEqual([true, false]);
});

test("frame by frame, false vacuum grows as in a run that plays", async () => {
  const generator = { material: "vacuum_generator", box: [-0.01, -0.01, 0.01, 0.01], battery: true } as const;
  const { client, next } = await start(blockScene(0.002, [generator]));
  const radius = () => {
    const { exotic } = next();
    return exotic?.[0] === SCIFI_KIND.VACUUM ? exotic[3] : 0;
  };
  client.play();
  // The body is empty because `radius` itself plays a frame on each call. The loop ends when the
  // bubble appears, or after 100 frames.
  for (let k = 0; k < 100 && radius() === 0; k++);
  client.pause();
  const before = radius();
  expect(before).toBeGreaterThan(0);
  expect(radius()).toBe(before);
  // All thirty steps are asked for before another frame is fetched, and that one frame must show a
  // radius more than 2 % larger.
  for (let k = 0; k < 30; k++) client.step("visual");
  expect(radius()).toBeGreaterThan(1.02 * before);
});
