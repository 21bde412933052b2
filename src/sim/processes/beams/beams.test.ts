/*
 * Fires lasers, gamma emitters and plasma guns at small baked scenes and checks what happens to
 * the matter, the playback caps and the records to draw. Most tests go through a range that
 * switches its emitter on before each substep and then steps the beams; hooks tally detonations,
 * neutrons and blast, while holes and heat are read from the particle state afterwards. Simulated
 * time carries over from one run to the next, so chained runs continue the same shot. The other
 * tests drive the beams directly to check aim and the limit on gamma emitters, or check the aiming
 * function alone.
 */
import { expect, test } from "vitest";
import type { Shape } from "../../../scene/sceneTypes";
import { bakeScene } from "../../state/bake/bakeScene";
import { aimDirection } from "../../state/circuits/aimDirection";
import { PARTICLE_FLAGS } from "../../state/codes";
import { DEVICE_KIND } from "../../state/materials/electricKinds";
import { FACTORY_MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { sheet } from "../../state/testSheet";
import { BEAM_KIND } from "../exotic/exoticKinds";
import { newReactionStats, REACTION_DEFAULTS, reactStep } from "../fire/reactions";
import { GasGrid } from "../gas/gasGrid";
import type { BeamHooks, Shield } from "../types";
import { Beams } from "./beams";

const H = 0.0005;
/**
 * The caps as they stand once the beams have stopped, so that an idle weapon no longer limits the
 * time step or playback.
 */
const INFINITE = { dtCap: Number.POSITIVE_INFINITY, speedCap: Number.POSITIVE_INFINITY };

/** An emitter on a battery at x = 0 that points to the right, and a block of some material in its way. */
class Range {
  readonly state: SimState;
  readonly beams = new Beams();
  readonly detonated = new Set<number>();
  neutrons = 0;
  /** Energy that plasma has left in the air, J, and where. */
  blast = 0;
  blastX = 0;
  now = 0;

  constructor(emitter: "W" | "P" | "Y", material: string, width = 0.02) {
    const still = { kind: "target", position: [0, 0], latticeAngle: 0, jitter: 0 } as const;
    const gun: Shape = {
      geom: { kind: "pixels", x: 0, y: 0, ...sheet(`BB${emitter}${emitter}`, `BB${emitter}${emitter}`) },
      fill: { type: "empty" },
      welded: true,
    };
    const block: Shape = {
      geom: { kind: "rect", x: 0.02 + width / 2, y: 0, w: width, h: 0.02 },
      fill: { type: "material", material },
    };
    // The order matters: the block comes second, and `depth` and `hot` pick out its particles by
    // body index 1.
    const bodies = [gun, block].map((shape, k) => ({ ...still, id: `${k}`, shapes: [shape] }));
    const { state, info } = bakeScene({ id: "range", name: "Range", h: H, bodies });
    this.state = state;
    this.beams.setScene(state, H, info.bounds);
  }

  private readonly hooks: BeamHooks = {
    detonate: (i) => void this.detonated.add(i),
    ignite: () => {},
    neutrons: (_x, _y, count) => {
      this.neutrons += count;
    },
    remove: (i) => {
      this.state.breakAllBonds(i);
      this.state.takeOut(i);
    },
    blast: (x, _y, joules) => {
      this.blast += joules;
      // Keeps the place of the latest blast, while the energy adds up over all of them.
      this.blastX = x;
    },
  };

  /** Runs for a time, s, with the emitter on in a mode, or off. */
  run(time: number, mode: number, dt: number): this {
    // The end is fixed before the first substep, so a run may overshoot by part of one: 1e-4 s at
    // 8e-6 s takes 13 substeps. With `time` equal to `dt`, both sums are the same and exactly one
    // substep runs.
    for (const end = this.now + time; this.now < end; ) {
      this.now += dt;
      // Power has to be renewed before each step, for an emitter lapses a few turns after its last
      // call. A plasma gun fires a new packet at every call, so its tests keep the powered run to
      // one substep.
      if (mode > 0) this.beams.power(this.state, [1, mode]);
      this.beams.step(this.state, dt, this.now, this.hooks);
    }
    return this;
  }

  /** How deep the hole in the block is, m. */
  depth(): number {
    // Takes the furthest dead particle of the block, so a single one sets the depth. The search
    // starts at the front face, x = 0.02, and an unharmed block gives 0.
    const { n, flags, posX, bodyId } = this.state;
    let deepest = 0.02;
    for (let i = 0; i < n; i++) {
      if (bodyId[i] === 1 && (flags[i] & PARTICLE_FLAGS.ALIVE) === 0) deepest = Math.max(deepest, posX[i]);
    }
    return deepest - 0.02;
  }

  /** Particles of the block that are hotter than a temperature. */
  hot(temperature: number): number {
    return this.state.temp.filter((t, i) => this.state.bodyId[i] === 1 && t > temperature).length;
  }
}

test("a weapon of a few particles points as it was drawn, and turns with its body", () => {
  const rows = ["BBYYYYYYYYYYYY", "BBYYYYYYYYYYYY", "BBYYYYYYYYYYYY"];
  const geom = { kind: "pixels", x: 0, y: 0, ...sheet(...rows) } as const;
  for (const seed of [1, 2, 3, 4]) {
    const body = { id: "gun", kind: "target", position: [0, 0], rotation: 0.3 } as const;
    const bodies = [{ ...body, shapes: [{ geom, fill: { type: "empty" } as const, welded: true }] }];
    const { state, info } = bakeScene({ id: "gun", name: "Gun", h: 0.003, seed, snapWires: true, bodies });
    const beams = new Beams();
    beams.setScene(state, info.h, info.bounds);
    // `power` aims the emitter from the current particle positions, so the angle is fresh at each
    // call even though no step runs.
    const angle = () => {
      beams.power(state, [state.devKind.indexOf(DEVICE_KIND.GAMMA), 1]);
      const [, , , dx, dy] = beams.frame(0, 0, 0);
      return Math.atan2(dy, dx);
    };
    expect(angle()).toBeCloseTo(0.3, 6);
    // A quarter turn about the origin. The right-hand array is built before either assignment, so
    // both coordinates come from the old position.
    for (let i = 0; i < state.n; i++) [state.posX[i], state.posY[i]] = [-state.posY[i], state.posX[i]];
    expect(angle()).toBeCloseTo(0.3 + Math.PI / 2, 6);
  }
});

test("a laser cuts steel at the speed of its source, and its caps go when it falls silent", () => {
  // Of the 13 substeps, the beams work on the even turns and use up 12: 60 × 9.6e-5 s = 5.76 mm.
  // That is within the 0.5 mm that three digits allow around 6 mm.
  const battery = new Range("W", "steel_mild").run(1e-4, 1, 8e-6);
  const shortSteps = new Range("W", "steel_mild").run(1e-4, 1, 3e-7);
  expect(battery.depth()).toBeCloseTo(60 * 1e-4, 3);
  expect(shortSteps.depth()).toBeCloseTo(60 * 1e-4, 3);
  expect(battery.beams.speedCap).toBe(8e-4);
  const highVoltage = new Range("W", "steel_mild").run(4e-6, 2, 2e-7);
  expect(highVoltage.depth()).toBeCloseTo(1500 * 4e-6, 3);

  const [kind, x, y, endX, , , mode, cutting] = battery.beams.frame(0, 0, battery.now);
  expect([kind, mode, cutting]).toEqual([BEAM_KIND.LASER, 1, 1]);
  expect(x).toBeGreaterThan(0.002);
  expect(Math.abs(y)).toBeLessThan(H);
  expect(endX).toBeCloseTo(0.02 + battery.depth(), 2);

  expect(battery.run(2e-5, 0, 2e-6).beams).toMatchObject({ active: false, ...INFINITE });
  highVoltage.beams.reset();
  expect(highVoltage.beams).toMatchObject({ active: false, work: 0, ...INFINITE });
});

// The first substep lasts 1 ms but counts as H / 60 ≈ 8.3 µs. With the 2 µs of the second, the
// laser works for about 10 µs and cuts some 0.6 mm; the full time would give 60 mm, more than the
// whole block.
test("a long substep before a laser came on is no time to cut", () => {
  const range = new Range("W", "steel_mild").run(1e-3, 1, 1e-3).run(2e-6, 1, 2e-6);
  expect(range.depth()).toBeLessThan(0.002);
});

// Odd and even counts differ because beams work on even turns. After 3 substeps the last power
// came at turn 2, after 4 at turn 3, and both stop at turn 6. In the second case the emitter is
// then just 3 turns old, still within the shown span, so the inactive state has to empty the
// frame.
test.each([3, 4])("a beam that falls silent after %i substeps is drawn no more", (substeps) => {
  const range = new Range("Y", "muscle").run((substeps - 0.5) * 1e-6, 1, 1e-6);
  expect(range.beams.frame(0, 0, range.now)).toHaveLength(8);
  expect(range.run(2e-5, 0, 1e-6).beams.frame(0, 0, range.now)).toEqual([]);
});

test("light goes through glass and makes explosives go off", () => {
  expect(new Range("W", "glass").run(2e-5, 1, 2e-6).depth()).toBeGreaterThan(60 * 2e-5 * 4);
  expect(new Range("W", "tnt").run(2e-5, 1, 2e-6).detonated.size).toBeGreaterThan(0);
});

test("lead casts a shadow in gamma rays; tissue suffers, uranium gives off neutrons", () => {
  const lead = new Range("Y", "lead", 0.1).run(1e-4, 1, 1e-5);
  // Mean warming above 293.15 K in a slab 5 mm deep, within 2 mm of the axis.
  const heat = (from: number) => {
    const { n, posX, posY, temp } = lead.state;
    let sum = 0;
    let count = 0;
    for (let i = 0; i < n; i++) {
      if (posX[i] < from || posX[i] > from + 0.005 || Math.abs(posY[i]) > 0.002) continue;
      sum += temp[i] - 293.15;
      count++;
    }
    return sum / count;
  };
  // The slabs at 0.02 and 0.03 both lie nearer than 50 mm to the muzzle, where intensity no longer
  // depends on distance. Their ratio therefore shows absorption: e^(-60 × 0.01) ≈ 0.55.
  expect(heat(0.1)).toBeGreaterThan(0);
  // Lead leaves about half behind 10 mm, also close to the emitter, where a particle lies across several rays.
  expect(heat(0.03) / heat(0.02)).toBeCloseTo(0.52, 1);
  // Deeper by 70 mm, e⁻⁴·² of the intensity is left, and the distance takes its share.
  expect(heat(0.1) / heat(0.03)).toBeLessThan(0.03);
  expect(new Range("Y", "muscle").run(1e-3, 1, 1e-4).hot(360)).toBeGreaterThan(100);
  expect(new Range("Y", "blood").run(1e-2, 1, 1e-4).hot(360)).toBeGreaterThan(100);
  expect(new Range("Y", "u235").run(1e-3, 1, 1e-4).neutrons).toBeGreaterThan(0);
});

test.each(FACTORY_MATERIALS)("a little gamma light warms $id, much sets it off if it explodes", (material) => {
  const range = new Range("Y", material.id, 0.002);
  const { state } = range;
  const grid = new GasGrid();
  const reactions = newReactionStats();
  // Reactions run after the beams, so they see the new temperatures. The detonation count carries
  // over between calls, which is why the weak dose must come first.
  const goesOff = (dt: number) => {
    for (let substep = 0; substep < 50; substep++) {
      range.run(dt, 1, dt);
      reactStep(state, dt, range.now, grid, REACTION_DEFAULTS, reactions);
    }
    return reactions.detonations > 0;
  };
  expect(goesOff(1e-6)).toBe(false);
  // Near the muzzle the intensity is at most 1 / 0.05 = 20, so 50 µs warm inorganic matter by up
  // to 2e4 × 20 × 5e-5 = 20 K.
  expect(range.hot(300)).toBeGreaterThan(0);
  expect(goesOff(1e-3)).toBe(material.energetic !== undefined);
});

test("of many gamma emitters that have power, the first 32 work", () => {
  const still = { kind: "target", position: [0, 0], latticeAngle: 0, jitter: 0 } as const;
  // Full battery rows keep the emitter rows apart, so 70 rows make 35 separate gamma emitters.
  const rows = Array.from({ length: 70 }, (_, row) => (row % 2 === 0 ? "BBBB" : "BBYY"));
  const shape: Shape = { geom: { kind: "pixels", x: 0, y: 0, ...sheet(...rows) }, fill: { type: "empty" } };
  const { state, info } = bakeScene({
    id: "many",
    name: "Many",
    h: H,
    bodies: [{ ...still, id: "0", shapes: [shape] }],
  });
  const gamma = [...state.devKind.keys()].filter((device) => state.devKind[device] === DEVICE_KIND.GAMMA);
  const beams = new Beams();
  beams.setScene(state, H, info.bounds);
  const muzzles = (devices: number[]) => {
    // Without the reset, emitters from the previous call would still count as on, since no step
    // advances the turn.
    beams.reset();
    beams.power(
      state,
      devices.flatMap((device) => [device, 1]),
    );
    const records = beams.frame(0, 0, 0);
    // A record has 8 numbers, and the third is the muzzle's y, which tells the rows apart.
    return records.filter((_, k) => k % 8 === 2);
  };
  const all = gamma.flatMap((device) => muzzles([device]));
  expect(all).toHaveLength(35);
  expect(muzzles(gamma)).toEqual(all.slice(0, 32));
  // Those without power take no one's place.
  expect(muzzles(gamma.slice(2))).toEqual(all.slice(2, 34));
});

test("a packet of plasma burns its way and leaves its blast in the air", () => {
  const range = new Range("P", "steel_mild").run(1e-6, 1, 1e-6);
  expect(range.beams.born).toBe(true);
  // The first turn does no work, so the packet has not moved yet and its budget is still whole.
  const [kind, , , dx, dy, , budget] = range.beams.frame(0, 0, range.now);
  expect([kind, dx, dy, budget]).toEqual([BEAM_KIND.PLASMA, 1, expect.closeTo(0), 1]);
  range.run(4e-5, 0, 1e-6);
  expect(range.hot(3000)).toBeGreaterThan(50);
  expect(range.blast).toBeGreaterThan(0);
  expect(range.state.kickV2Max).toBeGreaterThan(0);
  // The beams stay active until a dead packet has faded for 3 ms, so this run has to be much
  // longer than the flight.
  expect(range.run(0.02, 0, 1e-5).beams).toMatchObject({ active: false, ...INFINITE });
});

/** A field whose shell stands at x = 0.01 and shields what lies behind it. */
class Wall implements Shield {
  readonly on = true;
  blows = 0;
  /**
   * The gamma code passes the particle first and the muzzle second, so this asks whether the shell
   * stands between them.
   */
  blocks(x1: number, _y1: number, x2: number): boolean {
    return x1 > 0.01 && x2 <= 0.01;
  }
  ray(x: number): number {
    return 0.01 - x;
  }
  hit(): void {
    this.blows++;
  }
  tear(): void {}
}

test.each<["W" | "P" | "Y"]>([["W"], ["P"], ["Y"]])("a force field stops what a beam weapon sends (%s)", (emitter) => {
  const range = new Range(emitter, "muscle");
  const wall = new Wall();
  range.beams.shield = wall;
  range.run(1e-6, 1, 1e-6).run(1e-4, emitter === "P" ? 0 : 1, 1e-6);
  expect(range.hot(300)).toBe(0);
  // Gamma rays just skip shielded particles through `blocks` and strike no blow on the field.
  expect(wall.blows > 0).toBe(emitter !== "Y");
  if (emitter === "P") expect(range.blastX).toBeLessThanOrEqual(0.01);
});

test.each<[string, [number, number], (k: number) => [number, number, boolean]]>([
  ["a blob mounted below points up", [0, 1], (k) => [k % 6, Math.floor(k / 6), k < 6]],
  ["a barrel mounted at its end points along itself", [-1, 0], (k) => [Math.floor(k / 2), k % 2, k > 45]],
  ["a bar mounted along its side points across itself", [0, -1], (k) => [Math.floor(k / 2), k % 2, k % 2 === 1]],
  ["a slanted barrel follows its own line", [0.6, 0.8], (k) => [0.6 * k, 0.8 * k, k < 4]],
])("%s", (_, [dx, dy], point) => {
  // Lays out 48 particles per shape, the flag marking those that touch the mount. The blob, for
  // example, is 6 wide and 8 high with its bottom row mounted, so it aims up, away from the mount.
  const points = Array.from({ length: 48 }, (_, k) => point(k));
  const [x, y] = aimDirection(
    points.map((one) => one[0]),
    points.map((one) => one[1]),
    points.map((one) => (one[2] ? 1 : 0)),
  );
  expect(x).toBeCloseTo(dx, 1);
  expect(y).toBeCloseTo(dy, 1);
});
