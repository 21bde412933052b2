/*
 * Runs whole simulations on small scenes and checks what must hold of a run: identical repeats, a
 * failed load that changes nothing, energy that isn't created, bounded steps, and events handed
 * over once. Tests build a scene, load it into a fresh world, advance it by substeps or by timed
 * steps, then read the world's fields and the state's arrays. Those arrays are live: what a test
 * wants to compare later has to be copied before the world moves on.
 */
import { describe, expect, it, vi } from "vitest";
import { composeScene } from "../../content/composer";
import type { Scene } from "../../scene/sceneTypes";
import { RodVent } from "../processes/penetration/rodVent";
import { blockScene, type TestBlock } from "../processes/testScene";
import { SIM_EVENT } from "../state/codes";
import { availableEnergy } from "./energyBooks";
import { SimWorld } from "./SimWorld";

/** A tungsten block that hits a held steel plate within its first substeps. */
function shotAtPlate(options: Partial<Scene> = {}): Scene {
  // The gap is 0.5 mm, which 1200 m/s closes in about 0.4 µs. The options are spread last, so a
  // caller's gravity or ground wins over the default here.
  return blockScene(
    0.001,
    [
      { material: "steel_rha", box: [0, -0.015, 0.006, 0.015] },
      { material: "tungsten", box: [-0.0125, -0.002, -0.0005, 0.002], velocity: [1200, 0], kind: "projectile" },
    ],
    { gravity: 0, ...options },
  );
}

/**
 * The returned state stays the world's own through a restart, which writes into the same buffer,
 * and through a failed load. Only a successful load replaces it.
 */
function loaded(scene = shotAtPlate()) {
  const world = new SimWorld();
  world.load(scene);
  const { state } = world;
  if (!state) throw new Error("Nothing was loaded");
  return { world, state };
}

function run(world: SimWorld, substeps: number): void {
  for (let k = 0; k < substeps; k++) world.substep();
}

describe("a world", () => {
  // Each case brings a check that its process really took place within the run. Without it, two
  // runs in which nothing happened would pass as a perfect repeat.
  it.each<[string, Scene, (world: SimWorld) => boolean]>([
    ["a shot at a plate", shotAtPlate({ ground: -0.02, gravity: 9.81 }), ({ brokenBonds }) => brokenBonds > 20],
    [
      "a warp drive",
      blockScene(0.001, [{ material: "warp_generator", box: [0, 0, 0.01, 0.01], battery: true }]),
      ({ warp }) => warp.work > 0,
    ],
    [
      "two black holes that merge",
      blockScene(0.001, [
        { material: "bh_generator", box: [0, 0, 0.004, 0.004], battery: true },
        { material: "bh_generator", box: [0.006, 0, 0.01, 0.004], battery: true },
      ]),
      ({ unstable }) => unstable.bursting,
    ],
  ])("repeats a run to the bit after a restart: %s", (_, scene, hasHappened) => {
    const { world, state } = loaded(scene);
    // The first time step and the speed cap are noted before any substep, since a run changes the
    // one and may raise the other.
    const first = world.time.dt;
    const { vCap } = world;
    run(world, 150);
    // The slice is a copy. A mere view would show the second run's bytes on both sides, because
    // the restart reuses the buffer.
    const bytes = new Uint8Array(state.buffer).slice();
    const readings = JSON.stringify(world.stats());
    expect(hasHappened(world)).toBe(true);
    const epoch = world.fillEpoch;
    world.restart();
    expect(world.fillEpoch).toBe(epoch + 1);
    expect(world.time.simTime).toBe(0);
    expect(world.time.dt).toBe(first);
    expect(world.vCap).toBe(vCap);
    expect(world.ctx.firstContact).toBe(false);
    run(world, 150);
    // Comparing bytes is stricter than comparing numbers: 0 and -0 differ, and a NaN equals itself
    // when its bits agree. The readings then cover what the world keeps outside this buffer.
    expect(Buffer.compare(bytes, new Uint8Array(state.buffer))).toBe(0);
    expect(JSON.stringify(world.stats())).toBe(readings);
  });

  it("starts every module that it holds afresh with a run", () => {
    const { world } = loaded();
    // The clock and the collector are reset apart from the modules, so they count as known. Any
    // other field with a reset method must be among the modules, or its name turns up in the
    // failure.
    const known: readonly unknown[] = [...world.modules, world.time, world.collector];
    const forgotten = Object.entries(world).filter(
      ([, part]) => typeof part?.reset === "function" && !known.includes(part),
    );
    expect(forgotten.map(([name]) => name)).toEqual([]);
  });

  it.each<[string, string, TestBlock[]]>([
    ["of a material that doesn't exist", "unobtainium", [{ material: "unobtainium", box: [0, 0, 1e-3, 1e-3] }]],
    [
      "that needs too large a gas grid",
      "gas cells",
      [
        { material: "lead", box: [0, 0, 1e-3, 1e-3] },
        { material: "lead", box: [400, 400, 400.001, 400.001] },
      ],
    ],
    ["that memory runs out for", "no memory", [{ material: "lead", box: [0, 0, 1e-3, 1e-3] }]],
  ])("goes on undisturbed after a scene %s", (_, reason, blocks) => {
    const { world, state } = loaded();
    run(world, 20);
    if (reason === "no memory") {
      // A load calls this late, after the bake but before it assigns the world's fields, so much
      // work is already done when it throws. It throws only once, so the world loaded below for
      // comparison is unaffected.
      vi.spyOn(RodVent.prototype, "setScene").mockImplementationOnce(() => {
        throw new RangeError(reason);
      });
    }
    expect(() => world.load(blockScene(1e-4, blocks))).toThrow(reason);
    run(world, 20);
    const undisturbed = loaded();
    // 40 substeps match the 20 before and 20 after the failed load.
    run(undisturbed.world, 40);
    expect(Buffer.compare(new Uint8Array(state.buffer), new Uint8Array(undisturbed.state.buffer))).toBe(0);
    // Restarting both also shows that the snapshot still belongs to the old scene.
    world.restart();
    undisturbed.world.restart();
    expect(Buffer.compare(new Uint8Array(state.buffer), new Uint8Array(undisturbed.state.buffer))).toBe(0);
  });

  it("keeps the user's gravity when it bakes its scene anew, but not for another scene", () => {
    const { world } = loaded();
    world.setParam("gravity", 9.81);
    run(world, 5);
    // No fault is needed for this call: it loads the same scene again, which sets gravity to the
    // scene's 0, and then puts the 9.81 back.
    world.reloadAfterWasmFault();
    expect(world.time.simTime).toBe(0);
    expect(world.params.gravity).toBe(9.81);
    world.load(shotAtPlate());
    expect(world.params.gravity).toBe(0);
  });

  it("keeps its energy in the books", () => {
    const { world } = loaded();
    // The books are checked every 25 substeps up to 300, so a passing excess can show up too.
    for (let k = 0; k < 12; k++) {
      run(world, 25);
      const used = world.lastKe + world.elasticEnergy + world.heatReleased;
      expect(used / availableEnergy(world)).toBeLessThan(1.01);
    }
    // These two bounds rule out a shot that missed: it would keep its kinetic energy and heat
    // nothing, yet satisfy the check above.
    expect(world.lastKe / world.keInitial).toBeLessThan(0.8);
    expect(world.heatReleased / world.keInitial).toBeGreaterThan(0.1);
  });

  it("turns a slow blow on a thick plate into heat, not into a bend", () => {
    const { world, state } = loaded(
      blockScene(0.002, [
        { material: "steel_mild", box: [0, -0.08, 0.03, 0.08] },
        { material: "steel_mild", box: [-0.021, -0.005, -0.001, 0.005], velocity: [150, 0], kind: "projectile" },
      ]),
    );
    const before = state.posX.slice();
    const plate = [...Array(state.n).keys()].filter((i) => state.bodyId[i] === 0);
    while (world.time.simTime < 2e-3) world.substep();
    // Mean shift along x of the plate's particles whose present height lies in a band on either
    // side of the middle. An empty band gives NaN, which fails the comparison below.
    const moved = (from: number, to: number) => {
      const band = plate.filter((i) => Math.abs(state.posY[i]) >= from && Math.abs(state.posY[i]) < to);
      return band.reduce((sum, i) => sum + state.posX[i] - before[i], 0) / band.length;
    };
    // The middle is compared with the ends, so a plate pushed along as a whole doesn't count: if
    // both moved 1 mm, the difference is 0.
    expect(Math.abs(moved(0, 0.01) - moved(0.07, 0.1))).toBeLessThan(2 * state.h);
    expect(world.heatReleased / world.keInitial).toBeGreaterThan(0.8);
  });

  it.each<[string, number, Scene]>([
    [
      "a ball on granite",
      1.01,
      composeScene({
        targets: [{ targetId: "granite300", x: 0, y: 0, rotation: 0 }],
        shots: [{ projectileId: "ball_bearing", x: -0.158, y: 0, speed: 30, angle: 0 }],
        quality: "medium",
        budget: 5000,
        seed: 1,
        gravity: false,
      }).scene,
    ],
    // Steel on soft matter may gain a little, but that must not feed on itself.
    [
      "steel on plastic",
      3,
      blockScene(
        0.002,
        [
          { material: "pvc", box: [0, -0.03, 0.05, 0.03] },
          { material: "steel_mild", box: [-0.025, -0.01, -0.005, 0.01], velocity: [30, 0], kind: "projectile" },
        ],
        { gravity: 0 },
      ),
    ],
  ])("lets no slow blow gain energy from nothing: %s", (_, limit, scene) => {
    const { world } = loaded(scene);
    let most = 0;
    while (world.time.simTime < 3e-3) {
      world.substep();
      // The peak over the whole run counts, since energy gained for a moment could be gone again
      // by the end.
      most = Math.max(most, world.lastKe / world.keInitial);
    }
    // Guards against a shot that never arrives. The steel, for instance, has 5 mm to go at 30 m/s,
    // about 0.17 ms of the 3 ms.
    expect(world.ctx.firstContact).toBe(true);
    expect(most).toBeLessThan(limit);
  });

  it("starts a blast gently, however long the substeps before it were", () => {
    // Both blocks fly at the same 20 m/s, so the 2 mm between them stays open and no impact
    // shortens the steps before the blast.
    const { world, state } = loaded(
      blockScene(0.001, [
        { material: "steel_mild", box: [0, 0, 0.02, 0.02], velocity: [20, 0] },
        { material: "c4", box: [0.022, 0, 0.03, 0.02], velocity: [20, 0] },
      ]),
    );
    run(world, 7);
    expect(world.time.dt).toBeGreaterThan(1e-5);
    // As a fuze does it within a substep: the next one is short.
    expect(world.detonate(state.n - 1)).toBe(true);
    world.time.reacting = true;
    world.time.updateDt(20, 20, world.time.longestStep(20, false));
    for (let k = 0; k < 20; k++) {
      const before = state.posX.slice(0, state.n);
      world.substep();
      const moves = before.map((x, i) => Math.abs(state.posX[i] - x));
      // Measured per substep, because a single overlong step would throw particles far past their
      // neighbours, while an average over the 20 could hide it.
      expect(Math.max(...moves)).toBeLessThan(3 * state.h);
    }
    expect(world.grid.total).toBeGreaterThan(0);
  });

  // Capped means that a limit ended the step with time still to cover. Asking for 0 s is done at
  // once, whereas 1e-12 s is covered by a single substep that overshoots it.
  it.each([
    { advance: 0, most: 9, substeps: 0, capped: false },
    { advance: 1, most: 0, substeps: 0, capped: true },
    { advance: 1, most: 3, substeps: 3, capped: true },
    { advance: 1e-12, most: 3, substeps: 1, capped: false },
  ])("steps $substeps times for $advance s with at most $most substeps", ({ advance, most, substeps, capped }) => {
    const { world } = loaded();
    expect(world.step(advance, 1000, most, 0)).toMatchObject({ substeps, capped });
    expect(world.substepCount).toBe(substeps);
  });

  it("finishes one substep however small the time it is given", () => {
    const { world } = loaded();
    // The budget of 0 ms is spent from the start, yet one substep still runs, so repeated calls
    // make progress.
    expect(world.step(1, 0, 100, 0)).toMatchObject({ substeps: 1, capped: true });
  });

  it("slows its playback for the first contact, and reports it once", () => {
    const { world } = loaded();
    // 777 is an arbitrary wall-clock time that must come back as the moment of the first event.
    // The 3 µs asked for are ample for a contact due after about 0.4 µs.
    world.step(3e-6, 1e4, 1000, 777);
    expect(world.time.firstEventWall).toBe(777);
    const events = world.drainEvents();
    // Events come as one flat array of four values each, with the code first.
    const codes = Array.from({ length: events.length / 4 }, (_, k) => events[4 * k]);
    expect(codes.filter((code) => code === SIM_EVENT.FIRST_CONTACT)).toHaveLength(1);
    expect(codes).toContain(SIM_EVENT.IMPACT);
    expect(world.drainEvents()).toHaveLength(0);
  });

  it("takes only a view that has an area", () => {
    const { world } = loaded();
    world.setView([0, 0, 2, 1]);
    expect(world.view).toEqual([0, 0, 2, 1]);
    for (const view of [null, [1, 0, 1, 2], [0, 0, Number.NaN, 1]] as const) {
      // A valid view is set before each bad one, so the null shows that the bad view cleared it
      // rather than being ignored.
      world.setView([0, 0, 1, 1]);
      world.setView(view);
      expect(world.view).toBeNull();
    }
  });
});
