/*
 * Runs the same scene in a world with one thread and in worlds whose pool has four, and demands
 * that their states agree byte for byte. `load` builds such a world and waits for its threads, the
 * tests advance the worlds by equal numbers of substeps, and `result` takes what is compared.
 * Further tests cover strips left to the first thread, a restart, a change of scene and idle
 * threads. `helped` is shared between tests: the scene runs set it and a later test reads it, so
 * their order matters.
 */
import { afterAll, expect, test } from "vitest";
import type { Scene } from "../../../scene/sceneTypes";
import { blockScene } from "../../processes/testScene";
import { SimState } from "../../state/SimState";
import { SimWorld } from "../SimWorld";
import { warmupScenes } from "../worker/warmup";
import { endThreads, startPool, threadsReady } from "./testThreads";

const THREADS = 4;
/**
 * Taken by position, so the order of the warm-up scenes decides what each name means.
 */
const [metal, structure, charge] = warmupScenes;

/**
 * The substep counts are multiples of ten, so the comparison at every tenth substep includes the
 * last. The strips test takes the tank by its index, 4.
 */
const SCENES: [name: string, scene: Scene, substeps: number][] = [
  ["a dart in steel", metal, 80],
  ["a ball on aluminium, ceramic and steel", structure, 80],
  ["a charge between fuel and steel", charge, 120],
  [
    "a hammer on masonry",
    blockScene(0.004, [
      { material: "brick", box: [0, 0, 0.06, 0.15] },
      { material: "concrete", box: [0.0605, 0, 0.1, 0.15] },
      { material: "steel_mild", box: [-0.041, 0.06, -0.001, 0.1], velocity: [25, 0], kind: "projectile" },
    ]),
    300,
  ],
  [
    "a slug in a tank",
    blockScene(0.002, [
      { material: "water", box: [0, 0, 0.1, 0.08] },
      { material: "steel_mild", box: [0.102, 0, 0.11, 0.08], anchored: true },
      { material: "steel_mild", box: [-0.03, 0.03, -0.001, 0.04], velocity: [700, 0], kind: "projectile" },
    ]),
    80,
  ],
];

/** Other threads than the first have moved particles. */
let helped = false;

afterAll(endThreads);

/**
 * With one thread the pool has no workers and never attaches, so that world is the reference. Pool
 * and core are chosen before `load`, and the wait lets passes be shared from the first substep on.
 */
async function load(scene: Scene, threads: number, compiled: boolean): Promise<SimWorld> {
  const world = new SimWorld();
  const pool = await startPool(threads);
  // Even the smallest pass is shared.
  pool.minBonds = 0;
  // The pool keeps a pass when its size is below the limit, so at 0 even a pass that heats nothing
  // is handed out.
  pool.minHeated = 0;
  pool.minParticles = 0;
  pool.minQueries = 0;
  world.bondPool = pool;
  world.wasmWanted = compiled;
  world.load(scene);
  if (world.state) await threadsReady(pool, world.state);
  return world;
}

/** All that a run leaves, but for scratch lists whose order is free. */
function result({ state, ctx, time, brokenBonds }: SimWorld) {
  if (!state) throw new Error("Nothing is loaded");
  // This writes to the live state, so a result is taken only between substeps.
  for (const scratch of [state.wakeList, state.passTouched, state.stripWokenList]) scratch.fill(0);
  // The totals are copied, but `bytes` is a view of the state's memory: compare it before the
  // world steps on.
  const { bondsVisited, eventCount, prevCorrMax } = state;
  return {
    totals: { ...ctx, bondsVisited, eventCount, prevCorrMax, now: time.simTime, brokenBonds },
    bytes: Buffer.from(state.buffer, state.base, SimState.bytes(state.sizes)),
  };
}

test.each(SCENES)("four threads leave what one thread leaves, to the bit: %s", async (_name, scene, substeps) => {
  const alone = await load(scene, 1, false);
  const shared = [await load(scene, THREADS, false), await load(scene, THREADS, true)];
  // Shows that the second world's lanes really run the compiled core, and the first one's don't.
  expect(shared.map(({ bondPool }) => bondPool?.wasmThreads)).toEqual([0, THREADS]);
  for (let substep = 1; substep <= substeps; substep++) {
    alone.substep();
    for (const world of shared) {
      world.substep();
      const lanes = world.state && world.bondPool?.ready(world.state)?.pool.lanes;
      // Lane 0 is this thread. Which lane gets work depends on timing, so one sign of help in any
      // scene is enough.
      helped ||= lanes?.slice(1).some(({ corrected }) => corrected.some((chunk) => chunk > 0)) ?? false;
    }
    if (substep % 10 !== 0) continue;
    const one = result(alone);
    for (const world of shared) {
      const many = result(world);
      // `substep` and `core` stand on both sides only to show in a failure where the runs parted.
      expect({ substep, core: world.bondCore, ...many.totals }).toEqual({
        substep,
        core: world.bondCore,
        ...one.totals,
      });
      expect(one.bytes.equals(many.bytes)).toBe(true);
    }
  }
  // Without a contact the run would say nothing about shared contacts.
  expect(alone.ctx.firstContact).toBe(true);
  for (const { bondPool } of shared) expect(bondPool?.parallelContacts).toBeGreaterThan(0);
});

test.each([
  ["inside", true],
  ["beside", false],
])("strips whose records might not fit change nothing, in a pool %s the core's memory", async (_place, inside) => {
  const [, tank] = SCENES[4];
  const alone = await load(tank, 1, false);
  const shared = new SimWorld();
  const pool = await startPool(THREADS);
  // When false, the pool gets memory of its own. The world still solves with the compiled core,
  // but no lane counts as working in it.
  pool.wasmPool = inside;
  // A low cap on contact records makes the pool leave some strips to this thread, which
  // `stripsLeft` counts.
  pool.contactRecordCap = 5000;
  pool.minBonds = 0;
  pool.minQueries = 0;
  shared.bondPool = pool;
  shared.wasmWanted = true;
  shared.load(tank);
  if (shared.state) await threadsReady(pool, shared.state);
  for (let substep = 0; substep < 100; substep++) for (const world of [alone, shared]) world.substep();
  expect([shared.bondCore, pool.wasmThreads]).toEqual(["wasm", inside ? THREADS : 0]);
  expect(pool.stripsLeft).toBeGreaterThan(0);
  expect(result(shared).bytes.equals(result(alone).bytes)).toBe(true);
});

test("a restarted run is still shared between threads that work in the compiled core", async () => {
  const alone = await load(metal, 1, false);
  const shared = await load(metal, THREADS, true);
  for (const world of [alone, shared]) {
    world.substep();
    world.restart();
    for (let substep = 0; substep < 40; substep++) world.substep();
  }
  expect(shared.bondPool?.wasmThreads).toBe(THREADS);
  expect(result(shared).bytes.equals(result(alone).bytes)).toBe(true);
});

test("the threads go on to the next scene, also from one that is gone before they come", async () => {
  const alone = await load(charge, 1, true);
  const shared = await load(metal, THREADS, true);
  shared.substep();
  shared.load(charge);
  // The pool attaches to the first state and at once to the second, so the workers are sent a
  // state that has already been let go. The shared world has to come last.
  for (const { state } of [alone, shared]) if (state) shared.bondPool?.ready(state);
  if (shared.state && shared.bondPool) await threadsReady(shared.bondPool, shared.state);
  for (let substep = 0; substep < 60; substep++) for (const world of [alone, shared]) world.substep();
  expect(shared.bondPool?.wasmThreads).toBe(THREADS);
  expect(result(shared).bytes.equals(result(alone).bytes)).toBe(true);
});

// Depends on the scene runs above: run by itself, it finds `helped` still false.
test("the threads beside the first have done a part of that work", () => {
  expect(helped).toBe(true);
});

test("threads that have nothing to do sleep", async () => {
  const world = await load(metal, THREADS, false);
  world.substep();
  /** Processors that this process keeps busy. */
  const busy = async () => {
    const [start, before] = [performance.now(), process.cpuUsage()];
    await new Promise((resolve) => setTimeout(resolve, 100));
    const { user, system } = process.cpuUsage(before);
    // CPU time comes in microseconds and covers all threads of the process. 200,000 µs within 100
    // ms make 2; a single thread that spins gives about 1, well over the limit of 0.5.
    return (user + system) / 1000 / (performance.now() - start);
  };
  // What else the process has to tidy up is over after a while.
  await expect.poll(busy, { timeout: 30_000 }).toBeLessThan(0.5);
});
