/*
 * Hands frames to a SoundFeed and checks the orders that reach a mocked engine or a tap. The shot
 * runs through the simulation, whose replies playScene passes on to the feed; the other tests
 * build their frames by hand to fix speeds, events and scalars. Each run gets its own feed and
 * engine from startFeed, so no blow or planned sound carries over.
 */
import { expect, test, vi } from "vitest";
import type { Scene } from "../../scene/sceneTypes";
import type { BakeInfo } from "../../sim/state/bakeInfo";
import { PARTICLE_FLAGS, SIM_EVENT } from "../../sim/state/codes";
import { MOTION_WORD, packMotion, RECORD_WORDS, recordSpeed } from "../../sim/state/renderRecord";
import type { SimFrame } from "../../sim/world/protocol";
import { WorkerHandler } from "../../sim/world/worker/workerHandler";
import { energyGainDb } from "../director/voiceTable";
import type { SoundOrder } from "../orders";
import { SoundFeed } from "./SoundFeed";

/**
 * At 10,000 pixels per metre the view reaches 0.04 m to each side of its centre; sounds merge
 * within 0.15 × 400 / 10,000 = 0.006 m.
 */
const VIEW = { x: 0, y: 0, zoom: 10_000, width: 800, height: 400 };

/** A steel bolt in front of two sheets, the first of which it goes through. */
const SCENE: Scene = {
  id: "bolt",
  name: "bolt",
  seed: 7,
  h: 0.0005,
  gravity: 0,
  bodies: [
    {
      id: "sheets",
      kind: "target",
      position: [0, 0],
      shapes: [
        { geom: { kind: "rect", x: 0, y: 0, w: 0.003, h: 0.03 }, fill: { type: "material", material: "al_6061" } },
        { geom: { kind: "rect", x: 0.04, y: 0, w: 0.01, h: 0.03 }, fill: { type: "material", material: "steel_rha" } },
      ],
      anchor: { top: 0.002, bottom: 0.002 },
    },
    {
      id: "bolt",
      kind: "projectile",
      position: [-0.015, 0],
      velocity: [1200, 0],
      shapes: [
        {
          geom: { kind: "capsule", x1: -0.008, y1: 0, x2: 0.003, y2: 0, r: 0.002 },
          fill: { type: "material", material: "tungsten" },
        },
      ],
    },
  ],
};

/** Plays the scene, with each frame's positions relative to another origin. */
function playScene(feed: SoundFeed, frames: number, originOf: (frame: number) => number): void {
  let heard = 0;
  const simulation = new WorkerHandler((reply) => {
    if (reply.type === "loaded") feed.setScene(reply.info);
    if (reply.type === "error") throw new Error(reply.message);
    if (reply.type === "frame") feed.frame(reply, heard++ / 60, 1 / 60, VIEW);
  });
  simulation.handle({ type: "load", scene: SCENE });
  for (let k = 1; k <= frames; k++) {
    simulation.handle({
      type: "tick",
      wallDt: 0,
      wallNow: 0,
      originX: originOf(k),
      originY: 0,
      budgetMs: 0,
      maxSubsteps: 0,
      buffer: null,
      bufferStamp: -1,
      bufferEpoch: -1,
      gen: 0,
      readings: false,
      exact: false,
      view: null,
      blur: 0,
    });
    // At 1200 m/s a step of 1.5e-6 s moves the bolt 1.8 mm. Its tip starts 8.5 mm before the first
    // sheet, so about five steps of flight come before the hit.
    simulation.handle({ type: "step", mode: "time", amount: 1.5e-6 });
  }
}

function startFeed({ isPaused = false, running = true, cinema = false } = {}) {
  const engine = { isPaused, running, play: vi.fn<(orders: readonly SoundOrder[]) => void>(), stopAll: vi.fn() };
  return { engine, feed: new SoundFeed(engine, { cinema }) };
}

test("a shot is heard to fly, to hit and to tear the first plate, wherever the frames have their origin", () => {
  // The second run moves the origin by 0.3 m a frame, far more than the view's half width of 0.04
  // m, so positions that weren't brought back to the scene would alter the orders.
  const runs = [() => 0, (k: number) => 0.3 * k].map((originOf) => {
    const { engine, feed } = startFeed();
    playScene(feed, 24, originOf);
    return engine.play.mock.calls.map(([orders]) => orders.filter(({ op }) => /fly|hit|tear/.test(op)));
  });
  const [frames, moved] = runs;
  const opsOf = (run: typeof frames) => run.map((orders) => orders.map(({ op }) => op));
  expect(opsOf(moved)).toEqual(opsOf(frames));
  const orders = frames.flat();
  const blow = orders.findIndex(({ op }) => op !== "fly");
  expect(orders[blow]).toMatchObject({ op: "hit", timbre: { kind: "solid" }, tick: { weight: expect.any(Number) } });
  // Arrays must match in length here: after the blow exactly one flight order follows, the one
  // without a level.
  expect(orders.slice(blow).filter(({ op }) => op === "fly")).toMatchObject([{ level: null }]);
  // It comes out of the first sheet's far face.
  const place = { pan: expect.closeTo((0.7 * 0.0015) / 0.04, 2), far: false };
  // Taken from the run with the moving origin: the pan of about 0.026 holds only if the shift is
  // undone, and toEqual admits no second tear.
  expect(moved.flat().filter(({ op }) => op === "tear")).toEqual([expect.objectContaining(place)]);
});

/** A frame of no particles at all, in which something explodes. */
const BLAST = {
  buffer: new ArrayBuffer(0),
  count: 0,
  originX: 0,
  originY: 0,
  events: Float32Array.of(16, 0, 0, 0),
  scalars: { reactionEnergy: 0, fissionEnergy: 0, burning: 0, speed: 0.001 },
} as SimFrame;

test.each([
  { what: "a ball that falls", velocity: [0, 0] },
  { what: "one that has lost its launch speed", velocity: [700, 0] },
])("$what strikes as hard as it flies, whatever waits in it", ({ velocity }) => {
  const { engine, feed } = startFeed();
  const count = 100;
  const ball = { kind: "projectile", particleStart: 0, particleEnd: count, mass: 1, velocity };
  // Dormant, it counts among the projectiles but not the strikers, so neither its mass nor its
  // speed enters the blow.
  const jet = { ...ball, particleStart: count, particleEnd: count + 10, velocity: [8000, 0], dormant: true };
  feed.setScene({ bodies: [ball, jet] } as unknown as BakeInfo);
  const words = new Uint32Array(RECORD_WORDS * (count + 10));
  const motion = packMotion(PARTICLE_FLAGS.ALIVE, 0, 0, 128);
  for (let i = 0; i < count; i++) words[RECORD_WORDS * i + MOTION_WORD] = motion;
  const frame = { ...BLAST, buffer: words.buffer, count: count + 10, events: new Float32Array() };
  // At −1 there was no contact yet, so the feed replaces the launch speed, 0 or 700 m/s, with the
  // mean measured from the particle records.
  feed.frame({ ...frame, scalars: { ...BLAST.scalars, firstContactTime: -1 } }, 0, 1 / 60, VIEW);
  const events = Float32Array.of(SIM_EVENT.FIRST_CONTACT, 0, 0, 0);
  // A contact time of 0 is no longer negative, so the blow measured one frame earlier is kept and
  // used.
  feed.frame({ ...frame, events, scalars: { ...BLAST.scalars, firstContactTime: 0 } }, 1 / 60, 1 / 60, VIEW);
  const blow = engine.play.mock.calls.flatMap(([orders]) => orders).find(({ op }) => op === "hit");
  // With a mass of 1 the energy is half the squared speed. That speed is read back from the packed
  // word, so any rounding in it is on both sides.
  expect(blow).toMatchObject({ level: expect.closeTo(energyGainDb(0.5 * recordSpeed(motion) ** 2), 6) });
});

test("slow motion draws sounds out while that is wished for", () => {
  for (const [cinema, stretch] of [
    [true, 2],
    [false, 1],
  ] as const) {
    const { engine, feed } = startFeed({ cinema });
    feed.frame(BLAST, 0, 1 / 60, VIEW);
    // BLAST runs at speed 0.001, so the stretch is worked out for a slowdown of 1000; without
    // cinema it stays 1.
    expect(engine.play).toHaveBeenCalledWith([expect.objectContaining({ op: "boom" })], expect.closeTo(stretch, 9));
  }
});

test("a recording hears what the speakers don't, and nothing of a run that stands still", () => {
  const { engine, feed } = startFeed({ running: false });
  feed.frame(BLAST, 0, 1 / 60, VIEW);
  expect(feed.lastMs).toBe(0);
  const tap = vi.fn();
  feed.tap = tap;
  feed.frame(BLAST, 0.1, 1 / 60, VIEW);
  expect(tap).toHaveBeenCalledExactlyOnceWith([expect.objectContaining({ op: "boom" })], 1, false);
  // Has to be checked before the resets below, since reset hands its stops to the engine even when
  // that isn't running.
  expect(engine.play).not.toHaveBeenCalled();
  engine.isPaused = true;
  feed.frame(BLAST, 0.2, 1 / 60, VIEW);
  expect(tap).toHaveBeenCalledOnce();
  feed.reset();
  expect(tap).toHaveBeenLastCalledWith([{ op: "stop", id: expect.any(Number) }], 1, true);
  feed.reset();
  // The first reset has already stopped the boom, so no order is left, yet the tap is still told
  // to stop everything.
  expect(tap).toHaveBeenLastCalledWith([], 1, true);
  expect(engine.stopAll).toHaveBeenCalledTimes(2);
});
