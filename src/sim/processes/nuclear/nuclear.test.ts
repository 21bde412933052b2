/*
 * Bakes small discs of material into a simulation state and drives the nuclear step over them,
 * checking neutrons, fissions and fireballs. Matter gets its squeeze, speed or death by direct
 * writes to the state's arrays, since the harness calls no motion solver. Chains are started by
 * injected neutrons or by the state of the matter itself, and then judged by totals and
 * inequalities. Most cases lean on thresholds in the fissile grid and the fission pools, so
 * changing those constants can shift the outcomes.
 */
import { expect, test } from "vitest";
import type { Shape } from "../../../scene/sceneTypes";
import { bakeScene } from "../../state/bake/bakeScene";
import { MAX_NEUTRONS, PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { newReactionStats } from "../fire/reactions";
import { Fireballs } from "./fireballs";
import { NEUTRON_KIND, Nuclear, newNuclearStats } from "./nuclear";

const { ALIVE, SPENT } = PARTICLE_FLAGS;
const H = 0.001;
/**
 * 400 substeps make 0.32 ms, well inside the 3 ms that a fireball is shown.
 */
const DT = 8e-7;

function disc(r: number, material: string): Shape[] {
  return [{ geom: { kind: "circle", x: 0, y: 0, r }, fill: { type: "material", material } }];
}

class Core {
  readonly state: SimState;
  readonly nuclear = new Nuclear();
  readonly fireballs = new Fireballs();
  readonly stats = newNuclearStats();
  readonly reactions = newReactionStats();
  /**
   * Runs on across calls of `run`, so that the nuclear step sees one unbroken count.
   */
  private substep = 0;

  constructor(shapes: Shape[], h = H) {
    const body = { id: "core", kind: "target", position: [0, 0], shapes } as const;
    const { state, info } = bakeScene({ id: "test", name: "Test", h, bodies: [body] });
    this.state = state;
    this.fireballs.setScene(info.bounds);
  }

  run(substeps: number): void {
    const { state, stats, reactions, fireballs } = this;
    for (let k = 0; k < substeps; k++) this.nuclear.step(state, DT, this.substep++, stats, reactions, fireballs);
  }

  /** The run after so many hot neutrons have entered its centre. */
  ignite(neutrons: number, substeps: number): this {
    // Before its first step the nuclear process takes no neutrons and `inject` returns 0, so one
    // substep has to come first.
    this.run(1);
    this.nuclear.inject(this.state, 0, 0, neutrons);
    this.run(substeps);
    return this;
  }

  count(kind: number): number {
    return this.state.nKind.filter((one) => one === kind).length;
  }
}

test("a chain dies out below the critical size, and bursts into a fireball above it", () => {
  const small = new Core(disc(0.009, "u235")).ignite(50, 400);
  const large = new Core(disc(0.03, "u235")).ignite(50, 400);
  expect(small.stats.fissions).toBeLessThan(50);
  expect(small.fireballs.active).toBe(false);
  expect(large.stats.fissions).toBeGreaterThan(1000);
  expect(large.fireballs.active).toBe(true);
  expect(large.stats.blast).toBeGreaterThan(1e6);
  // What has split is used up, and at its boiling point at least.
  const { n, flags, temp } = large.state;
  const spent = [...Array(n).keys()].filter((i) => (flags[i] & SPENT) !== 0);
  expect(spent).toHaveLength(large.stats.fissions);
  // The minimum of an empty list would be Infinity and pass; the length check above rules that
  // out.
  expect(Math.min(...spent.map((i) => temp[i]))).toBeGreaterThanOrEqual(4404);
  expect(large.reactions.released).toBeCloseTo(large.stats.coupled, 3);
});

test("a chain also bursts in a core of few particles, but a handful that is squeezed starts none", () => {
  // At this spacing a fission counts for (0.012 / 0.0026)² ≈ 21.3, so two in quick succession
  // reach the 40 that a burst needs.
  const coarse = 0.012;
  const core = new Core(disc(0.03, "u235"), coarse).ignite(50, 400);
  expect(core.state.n).toBeLessThan(30);
  expect(core.fireballs.active).toBe(true);

  // By area this disc holds about 5 particles of 0.866 h² each, fewer than the 8 that must be
  // squeezed.
  const { state, nuclear } = new Core(disc(0.014, "pu239"), coarse);
  for (let i = 0; i < state.n; i++) {
    state.posX[i] *= 0.8;
    state.posY[i] *= 0.8;
  }
  nuclear.grid.rebuild(state);
  expect(nuclear.grid.compressed).toBe(false);
});

test("beryllium throws neutrons back into the core, and boron swallows them", () => {
  const bare = new Core(disc(0.014, "u235")).ignite(50, 300).stats.fissions;
  // The later shape has to cover the earlier one: uranium fills the middle here, and boron does in
  // the poisoned core below.
  const shelled = new Core([...disc(0.02, "beryllium"), ...disc(0.014, "u235")]).ignite(50, 300).stats.fissions;
  expect(shelled).toBeGreaterThan(1.5 * bare);
  const poisoned = new Core([...disc(0.032, "u235"), ...disc(0.025, "b4c")]).ignite(50, 300);
  expect(poisoned.stats.fissions).toBeLessThan(10);
});

test("fissile matter at rest only crackles", () => {
  const core = new Core(disc(0.03, "pu239"));
  core.run(3000);
  expect(core.stats.fissions).toBeGreaterThan(0);
  expect([core.nuclear.chainRunning, core.nuclear.hotFlying, core.stats.coupled, core.stats.nominal]).toEqual([
    false,
    false,
    0,
    0,
  ]);
  // These fissions are counted but use up no particle, unlike those of a running chain.
  expect(core.state.flags.some((flag) => (flag & SPENT) !== 0)).toBe(false);
});

test("fissile matter that is squeezed enough sets itself off", () => {
  const core = new Core(disc(0.03, "pu239"));
  const { n, posX, posY } = core.state;
  // Bonds of one spacing shrink to 0.88 of it, which gives a compression of (1 / 0.88)³ ≈ 1.47.
  for (let i = 0; i < n; i++) {
    posX[i] *= 0.88;
    posY[i] *= 0.88;
  }
  core.run(400);
  expect(core.stats.nominal).toBeGreaterThan(0);
  expect(core.fireballs.active).toBe(true);
});

test("an impact initiator stays silent until it is crushed, and then fires for 0.2 ms", () => {
  const core = new Core(disc(0.005, "impact_initiator"));
  core.run(100);
  expect(core.state.neutronAlive).toBe(0);
  // A uniform speed squeezes nothing, so the initiator fires by its crush speed and not by its
  // density.
  core.state.velX.fill(70);
  core.run(100);
  expect(core.count(NEUTRON_KIND.HOT)).toBeGreaterThan(100);
  core.run(1000);
  expect(core.count(NEUTRON_KIND.HOT)).toBe(0);
  expect(core.count(NEUTRON_KIND.BACKGROUND)).toBeGreaterThan(0);
});

test("a full ring loses its oldest neutrons, and its counts stay right", () => {
  const core = new Core(disc(0.004, "u235"));
  expect(core.nuclear.inject(core.state, 0, 0, 5)).toBe(0);
  core.run(1);
  expect(core.nuclear.inject(core.state, Number.NaN, 0, 5)).toBe(0);
  // Each call is cut to 512. Nine make 4608, and a head at 512 fits a ring of 4096 that has
  // wrapped once.
  for (let k = 0; k < 9; k++) expect(core.nuclear.inject(core.state, 1, 1, 600)).toBe(512);
  const { state } = core;
  expect([state.neutronAlive, state.neutronHot, state.neutronHead]).toEqual([MAX_NEUTRONS, MAX_NEUTRONS, 512]);
  core.run(20);
  // The running counts are compared with a fresh count of the slots, where kind 0 is a free one.
  expect([state.neutronAlive, state.neutronHot]).toEqual([
    state.nKind.filter((kind) => kind > 0).length,
    core.count(NEUTRON_KIND.HOT),
  ]);
});

test("neutrons that have outlived the nuclear matter fly off, and hold nothing up", () => {
  const core = new Core(disc(0.004, "u235"));
  core.run(1);
  core.nuclear.inject(core.state, 1, 1, 10);
  expect(core.nuclear.hotFlying).toBe(true);
  // The fissile list keeps its entries; the grid turns empty because it counts live particles
  // alone.
  for (let i = 0; i < core.state.n; i++) core.state.flags[i] &= ~ALIVE;
  core.run(7);
  expect(core.nuclear.hotFlying).toBe(false);
  core.run(50);
  expect(core.state.neutronAlive).toBe(0);
});

test("a scene in which nothing gives off neutrons never holds one", () => {
  const core = new Core(disc(0.01, "du"));
  core.run(10);
  // A step has already run, so this 0 comes from the material and not from a missing first step.
  expect(core.nuclear.inject(core.state, 0, 0, 100)).toBe(0);
});
