/*
 * Puts small blocks of unstable and ordinary matter side by side and checks what the exotic-matter
 * module does to them within microseconds to milliseconds. A harness builds the scene, then calls
 * touch and, unless told not to, burst for each substep, and carries simulated time from one call
 * to the next. Results are read from the particle arrays, from the tallies that the test matter
 * keeps and from the records meant for drawing.
 */
import { expect, test } from "vitest";
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import { materialIndex } from "../../state/materials/materials";
import type { TestBlock } from "../testScene";
import type { Shield } from "../types";
import { BURST_KIND, GLINT_KIND } from "./exoticKinds";
import { recordsOf, TestMatter } from "./testMatter";
import { Unstable } from "./unstable";

const H = 0.001;
const AMBIENT = 293.15;

/** Runs unstable matter without the rest of the world: what doesn't fly stays where it is. */
class Run {
  readonly matter: TestMatter;
  readonly unstable = new Unstable();
  now = 0;

  constructor(ground: number | null, ...blocks: TestBlock[]) {
    this.matter = new TestMatter(H, blocks);
    this.unstable.setScene(this.matter.state, H, AMBIENT, this.matter.bounds, ground);
  }

  /** Steps for some seconds; with `bursts`, they spread. */
  run(seconds: number, dt = 1e-6, bursts = true): this {
    const { matter, unstable } = this;
    // Half a step is taken off so that rounding in the sum can't add a step: 6e-6 s at 1e-6 s ends
    // at 5.5e-6 and gives six steps, at 0 to 5e-6. The next call goes on from there.
    for (const end = this.now + seconds - dt / 2; this.now < end; this.now += dt) {
      unstable.stepDt = dt;
      unstable.touch(matter.state, this.now, matter.hooks, false);
      // Without spreading, a burst that has opened stays at its start, and the matter around it
      // shows what contact alone has done.
      if (bursts) unstable.burst(matter.state, dt, matter.hooks);
    }
    return this;
  }

  /** Shock radius, blast radius, age, size and id of each burst of a kind. */
  bursts(kind: number): number[][] {
    // Drops the position at the front of the record. Asking for a frame also empties the gathered
    // glints.
    return recordsOf(this.unstable.frame(this.matter.state, 0, 0), kind).map((record) => record.slice(2));
  }
}

const ANTIMATTER: TestBlock = { material: "antimatter", box: [0, 0, 0.01, 0.01] };

test.each<[string, string, number, boolean]>([
  ["steel that touches it", "steel_mild", 0.0101, true],
  ["steel 3 mm away", "steel_mild", 0.013, false],
  ["a stabilizer", "elemental_stabilizer", 0.0101, false],
  ["bedrock", "bedrock", 0.0101, false],
  ["more antimatter", "antimatter", 0.0101, false],
])("antimatter beside %s", (_, material, x, goesOff) => {
  // The boxes are 0.1 mm or 3 mm apart, on either side of the reach of 1.3 spacings, which is 1.3
  // mm here.
  const run = new Run(null, ANTIMATTER, { material, box: [x, 0, x + 0.01, 0.01] }).run(6e-6, 1e-6, false);
  const { matter } = run;
  const left = matter.of(0).length;
  expect(left < 110).toBe(goesOff);
  expect(run.bursts(BURST_KIND.BURST)).toHaveLength(goesOff ? 1 : 0);
  // The fuse runs through the whole piece at about 2500 m/s, and all of it feeds one burst.
  run.run(4e-6, 1e-6, false);
  // Ten steps in all let a fuse of 2500 m/s run 25 mm, more than the block's diagonal of 14 mm.
  expect(matter.of(0).length === 0).toBe(goesOff);
  if (!goesOff) return;
  const [[, blastRadius]] = run.bursts(BURST_KIND.BURST);
  // 110 particles at 0.866 H² cover 9.5e-5 m², a disc of 5.5 mm radius; 18 such radii are about
  // 0.099 m, and the match has to be within 5 %.
  expect(blastRadius / (18 * Math.sqrt((110 * 0.866 * H * H) / Math.PI))).toBeCloseTo(1, 1);
  expect(matter.neutrons).toBe(24);
});

test("antimatter is announced when it goes off, and with all that has joined in", () => {
  const run = new Run(null, ANTIMATTER, { material: "steel_mild", box: [0.0101, 0, 0.02, 0.01] }).run(3e-6);
  expect(run.matter.events(SIM_EVENT.ANNIHILATE)).toBe(0);
  run.run(1.2e-5);
  const { events, eventCount } = run.matter.state;
  const [[, blastRadius]] = run.bursts(BURST_KIND.BURST);
  const announced = Array.from({ length: eventCount }, (_, k) => [...events.subarray(4 * k, 4 * k + 4)]);
  const radii = announced.filter(([code]) => code === SIM_EVENT.ANNIHILATE).map(([, , , radius]) => radius);
  expect(Math.max(...radii)).toBeCloseTo(blastRadius, 5);
});

test("antimatter goes off on the ground", () => {
  // Both grounds are measured from the lowest particle centre, which pins the limit of contact
  // between 0.5 and 0.6 spacings below it.
  const lowest = Math.min(...new TestMatter(H, [ANTIMATTER]).state.posY);
  expect(new Run(lowest - 0.5 * H, ANTIMATTER).run(2e-6).matter.of(0).length).toBeLessThan(110);
  expect(new Run(lowest - 0.6 * H, ANTIMATTER).run(2e-6).matter.of(0)).toHaveLength(110);
});

test("a burst erases, heats, pushes and sets off what it reaches, each particle once, and ends", () => {
  const run = new Run(
    null,
    { material: "fusion_core", box: [0, 0, 0.006, 0.006], battery: true },
    { material: "steel_mild", box: [0.03, 0, 0.05, 0.01] },
    { material: "steel_mild", box: [0.3, 0, 0.31, 0.01] },
    { material: "tnt", box: [0.2, 0, 0.21, 0.01] },
    { material: "antimatter", box: [0.4, 0, 0.405, 0.005] },
  );
  const { matter, unstable } = run;
  const { state } = matter;
  // Fired directly, before any substep: the core is gone at once, and the shock stands at radius 0
  // until burst is first called.
  unstable.fuse(state, matter.devices("fusion_core"), 0, matter.hooks);
  expect([unstable.born, matter.of(0).length, matter.neutrons]).toEqual([true, 0, 300]);
  const [[shock, blastRadius]] = run.bursts(BURST_KIND.FUSION);
  expect([shock, blastRadius]).toEqual([0, expect.closeTo(0.14, 1)]);

  // After 30 µs the front has passed the steel at 3 to 5 cm but not the steel at 30 cm; after 90
  // µs it has passed both, and the near steel must still have its old speeds.
  run.run(3e-5);
  const near = matter.of(1);
  const speeds = near.map((i) => state.velX[i]);
  expect(Math.min(...speeds)).toBeGreaterThan(1000);
  expect(matter.of(2).every((i) => state.velX[i] === 0)).toBe(true);
  run.run(6e-5);
  expect(near.map((i) => state.velX[i])).toEqual(speeds);
  expect(matter.of(2).every((i) => state.velX[i] > 100 && state.temp[i] > 1000)).toBe(true);
  expect([matter.detonated.size, matter.of(3).length]).toEqual([matter.of(3).length, matter.of(3).length]);
  expect(matter.of(4)).toHaveLength(0);
  expect(unstable.work / matter.motion().energy).toBeCloseTo(1, 3);
  const heat = [1, 2].flatMap((block) => matter.of(block));
  // A temperature rise divided by the inverse heat capacity is heat in joules. Just the steel is
  // summed, so this is a lower bound for what the module has booked.
  const given = heat.reduce((sum, i) => sum + (state.temp[i] - AMBIENT) / state.invHeatCap[i], 0);
  expect(unstable.heated).toBeGreaterThanOrEqual(0.99 * given);
  expect([unstable.active, unstable.speedCap < 1e-3]).toEqual([true, true]);
  run.run(2e-3, 1e-5);
  // Since touch looks at the bursts before burst spreads them, the module goes idle one substep
  // after the last one ends.
  expect([unstable.bursting, unstable.active, unstable.speedCap]).toEqual([false, false, Number.POSITIVE_INFINITY]);
});

/** A force field over everything to the right of `edge`; it adds up the blows that it takes. */
function fieldFrom(edge: number): Shield & { joules: number } {
  return {
    on: true,
    joules: 0,
    // The first point is the one under the field, the second the source: cover works for a target
    // right of the edge against a source left of it, not the other way round.
    blocks: (x1, _y1, x2) => x1 > edge && x2 <= edge,
    ray: (_x, _y, _dx, _dy, most) => most,
    hit(_x, _y, joules) {
      this.joules += joules;
    },
    tear: () => undefined,
  };
}

test("merged black holes shatter what is near and throw it less; a force field takes the blow for what it covers", () => {
  const left: TestBlock = { material: "steel_mild", box: [-0.07, 0, -0.05, 0.01] };
  const run = new Run(null, left, { ...left, box: [0.05, 0, 0.07, 0.01] });
  const { matter, unstable } = run;
  const { bondCount, velX, temp } = matter.state;
  const field = fieldFrom(0.01);
  unstable.shield = field;
  // The blast radius is 55 × 2 mm = 0.11 m, so both blocks, which end at 0.07 m, lie within it,
  // while its centre is left of the field's edge. Opening it also wakes the module, which is idle
  // in a scene of plain steel.
  unstable.openMerger(matter.state, 0, 0, 0.002, matter.hooks);
  run.run(5e-5);
  const speeds = matter.of(0).map((i) => -velX[i]);
  expect(Math.min(...speeds)).toBeGreaterThan(200);
  expect(Math.max(...speeds)).toBeLessThan(0.15 * 2800);
  expect(matter.of(0).some((i) => bondCount[i] > 0)).toBe(false);
  expect(matter.of(1).some((i) => velX[i] !== 0 || temp[i] > AMBIENT + 1 || bondCount[i] === 0)).toBe(false);
  expect([field.joules > 0, matter.neutrons]).toEqual([true, 0]);
});

test.each(["antimatter", "strange_matter", "hyper_acid"])("a force field keeps %s off what it covers", (material) => {
  const harmed = (shield: Shield | null) => {
    const run = new Run(
      null,
      { material, box: [0, 0, 0.01, 0.01] },
      { material: "steel_mild", box: [0.0101, 0, 0.03, 0.01] },
    );
    const { matter, unstable } = run;
    const count = matter.of(1).length;
    unstable.shield = shield;
    run.run(1e-3, 1e-5, false);
    const left = matter.of(1, "steel_mild");
    return left.length < count || left.some((i) => matter.state.damage[i] > 0);
  };
  // The run without a field is the control that shows the harm. The edge at 10.05 mm lies in the
  // 0.1 mm gap between the blocks.
  expect([harmed(null), harmed(fieldFrom(0.01005))]).toEqual([true, false]);
});

test("strange matter turns what it touches at its pace, but spares circuits, stabilizers and other invented matter", () => {
  const run = new Run(
    null,
    { material: "strange_matter", box: [0, 0, 0.01, 0.01] },
    { material: "steel_mild", box: [0.0101, 0, 0.1, 0.01] },
    { material: "elemental_stabilizer", box: [-0.01, 0, -0.0001, 0.01] },
    { material: "lamp", box: [0, 0.0101, 0.01, 0.02], battery: false },
    { material: "kinetium", box: [0, -0.01, 0.01, -0.0001] },
  );
  const { matter } = run;
  const turned = () =>
    matter.of(1, "strange_matter").length / (matter.of(1).length + matter.of(1, "strange_matter").length);
  run.run(3e-4, 1e-5);
  expect(turned()).toBeGreaterThan(0.1);
  expect(turned()).toBeLessThan(0.6);
  run.run(3e-3, 1e-5);
  expect([turned(), ...[2, 3, 4].map((block) => matter.of(block, "strange_matter").length)]).toEqual([1, 0, 0, 0]);
  // The next run starts from the strange matter of the scene.
  matter.state.matId.fill(materialIndex("steel_mild"), matter.of(1, "strange_matter")[0], matter.state.n);
  // Has to come after the materials are restored, since the strange matter is reset from the
  // state. The harness keeps its own clock, which goes back separately.
  run.unstable.reset(matter.state);
  run.now = 0;
  run.run(1e-4, 1e-5);
  expect(turned()).toBeLessThan(0.2);
});

test.each<[string, boolean, string | null]>([
  ["steel_mild", true, "corroded_metal"],
  ["alumina", true, null],
  ["muscle", true, "necrotic_tissue"],
  ["elemental_stabilizer", false, null],
  ["bedrock", false, null],
])("acid on %s", (material, eats, remains) => {
  const run = new Run(
    null,
    { material, box: [0, 0, 0.03, 0.02] },
    { material: "hyper_acid", box: [0.01, 0.0195, 0.02, 0.025] },
  );
  const { matter, unstable } = run;
  const { state } = matter;
  run.run(1e-4, 1e-5);
  expect(unstable.speedCap < 1).toBe(eats);
  run.run(2e-3, 1e-5);
  // Either sign of acid counts: a particle of the first body that has turned liquid, or damage
  // anywhere. The index is −1 when nothing there is liquid.
  const solid = state.flags.findIndex((flag, i) => state.bodyId[i] === 0 && (flag & PARTICLE_FLAGS.LIQUID) !== 0);
  expect(solid >= 0 || state.damage.some((level) => level > 0)).toBe(eats);
  for (const left of ["corroded_metal", "necrotic_tissue"]) {
    expect(matter.of(0, left).length > 0).toBe(left === remains);
  }
});

test("a drop dissolves six particles and is spent; the sludge evaporates", () => {
  const run = new Run(
    null,
    { material: "concrete", box: [0, 0, 0.02, 0.02] },
    { material: "hyper_acid", box: [0.01, 0.01, 0.0109, 0.0109] },
  );
  const { matter, unstable } = run;
  const { state } = matter;
  // The box of 0.9 mm is smaller than a spacing and holds a single particle, which sits inside the
  // concrete.
  expect(matter.of(1)).toHaveLength(1);
  run.run(0.002, 2e-5);
  const sludge = matter.of(0).filter((i) => (state.flags[i] & PARTICLE_FLAGS.LIQUID) !== 0);
  expect([matter.of(1).length, sludge.length]).toEqual([0, 6]);
  expect(sludge.every((i) => state.bondCount[i] === 0 && state.damage[i] === 1)).toBe(true);
  const glints = recordsOf(unstable.frame(state, 0, 0), BURST_KIND.GLINT).map(([, , kind]) => kind);
  expect(glints).toEqual(expect.arrayContaining([GLINT_KIND.ACID, GLINT_KIND.DISSOLVED, GLINT_KIND.SLUDGE]));
  run.run(0.01, 5e-5);
  expect(sludge.some((i) => (state.flags[i] & PARTICLE_FLAGS.ALIVE) !== 0)).toBe(false);
});
