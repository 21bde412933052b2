/*
 * Checks blast waves against the fits and against simple mechanics, with no bonds or collisions in
 * play. A scene of a charge and steel blocks is baked into a state, the charge's particles are
 * handed to the shock, and a small loop then moves the matter and steps the shock by turns.
 * Detonating has to come before running, because the loop ends as soon as the shock is inactive.
 * The last two tests bypass the scene and probe the wave's geometry and the overpressure fits
 * directly.
 */
import { expect, test } from "vitest";
import type { Box, Scene, SceneBody } from "../../../scene/sceneTypes";
import { bakeScene } from "../../state/bake/bakeScene";
import { PARTICLE_FLAGS } from "../../state/codes";
import { materialById } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { markGrounded, markPieces } from "../../world/pieces/grounding";
import { peakOverpressure, scaledImpulse } from "./airBlastFits";
import { AirShock } from "./airShock";
import { BlastWave } from "./blastWave";

const H = 0.005;
const DT = 1e-5;
const TNT = materialById("tnt");
const STEEL = materialById("steel_mild");

/**
 * `rest` is spread last, so it can replace the shapes. Two steel blocks share an id, which is why
 * the tests address bodies by their index in the scene.
 */
function block(material: string, [x0, y0, x1, y1]: Box, rest: Partial<SceneBody> = {}): SceneBody {
  const geom = { kind: "rect", x: 0, y: 0, w: x1 - x0, h: y1 - y0 } as const;
  const fill = { type: "material", material } as const;
  const position = [(x0 + x1) / 2, (y0 + y1) / 2] as const;
  return { id: material, kind: "target", position, latticeAngle: 0, jitter: 0, shapes: [{ geom, fill }], ...rest };
}

/** A round charge at the origin. */
function charge(r: number): SceneBody {
  const shapes = [{ geom: { kind: "circle", x: 0, y: 0, r }, fill: { type: "material", material: "tnt" } }] as const;
  return block("tnt", [0, 0, 0, 0], { shapes });
}

/** Kilograms of TNT in the ball that a drawn disc stands for. */
function ballOf(r: number): number {
  // For a disc on a fine lattice `tntEquivalent` comes within about 2% of this: its energy covers
  // a volume of 4.27 r³, against 4.19 r³ for the ball.
  return ((4 / 3) * Math.PI * r ** 3 * TNT.density * (TNT.energetic?.energyPerKg ?? 0)) / 4.184e6;
}

class Site {
  readonly state: SimState;
  readonly shock = new AirShock();

  constructor(...bodies: SceneBody[]) {
    const scene: Scene = { id: "test", name: "Test", h: H, bodies };
    this.state = bakeScene(scene).state;
    markPieces(this.state, scene);
    markGrounded(this.state);
  }

  of(body: number): number[] {
    return [...Array(this.state.n).keys()].filter((i) => this.state.bodyId[i] === body);
  }

  detonate(particles = this.of(0)): this {
    const { mass, invMass, flags, matId, matEnergy } = this.state;
    const pairs = particles.flatMap((i) => [i, mass[i] * matEnergy[matId[i]]]);
    this.shock.collect(this.state, pairs);
    for (const i of particles) {
      // This overwrites all flags. With an inverse mass of 0 the shock's `press` passes over the
      // spent particle as well.
      flags[i] = PARTICLE_FLAGS.SPENT;
      invMass[i] = 0;
    }
    return this;
  }

  /** Lets the waves pass over matter that moves and is damped, but holds nothing together. */
  run(seconds: number): this {
    const { n, damp, velX, velY, posX, posY } = this.state;
    for (let t = 0; t < seconds && this.shock.active; t += DT) {
      for (let i = 0; i < n; i++) {
        // The implicit form keeps the factor between 0 and 1 at any damping rate: 1800 1/s leaves
        // 0.982 of the velocity per step.
        const kept = 1 / (1 + damp[i] * DT);
        velX[i] *= kept;
        velY[i] *= kept;
        posX[i] += velX[i] * DT;
        posY[i] += velY[i] * DT;
      }
      this.shock.step(this.state, DT);
    }
    return this;
  }

  /** Upward momentum of a steel body for each square metre of its lower face, Pa·s. */
  impulse(body: number, width: number): number {
    const { mass, velY } = this.state;
    const particles = this.of(body);
    // Inverts mass = density × cell area × depth, as `collect` does, and takes the first
    // particle's depth for the whole body.
    const depth = mass[particles[0]] / (STEEL.density * (Math.sqrt(3) / 2) * H * H);
    return particles.reduce((sum, i) => sum + mass[i] * velY[i], 0) / (width * depth);
  }
}

/**
 * Seen from the charge, the plate spans 0.1 / 1.5 = 0.067 to each side and the block behind it
 * only 0.05 / 1.6 = 0.031, so the plate covers it fully.
 */
const PLATE: Box = [-0.1, 1.5, 0.1, 1.52];
const BEHIND: Box = [-0.05, 1.6, 0.05, 1.62];

// The fits hold for charges on the ground, so one in free air counts as 5/9 of its mass.
test.each([
  ["high in the air", null, 5 / 9],
  ["on the ground", -0.1, 1],
])("a plate gets the impulse of a measured blast: a charge %s", (_, ground, share) => {
  const site = new Site(charge(0.05), block("steel_mild", PLATE));
  site.shock.ground = ground;
  site.detonate().run(0.01);
  const root = Math.cbrt(ballOf(0.05) * share);
  expect(site.impulse(1, 0.2) / (root * scaledImpulse(1.5 / root))).toBeCloseTo(1, 1);
  const { n, mass, velX, velY } = site.state;
  // The matter starts at rest and the plate is undamped, so its kinetic energy must equal the work
  // that the shock has booked.
  const energy = [...Array(n).keys()].reduce((sum, i) => sum + 0.5 * mass[i] * (velX[i] ** 2 + velY[i] ** 2), 0);
  expect(energy / site.shock.pushWork).toBeCloseTo(1, 3);
  expect(site.shock.active).toBe(false);
});

test("matter shadows what stands behind it, but the charge's own casing doesn't", () => {
  // The casing is wide enough to hide the whole plate, so the plate gets an impulse only if the
  // casing casts no shadow.
  const casing = block("steel_mild", [-0.05, 0.06, 0.05, 0.07]);
  const site = new Site(charge(0.05), casing, block("steel_mild", PLATE), block("steel_mild", BEHIND));
  site.detonate().run(0.01);
  expect(site.impulse(2, 0.2)).toBeGreaterThan(100);
  expect(site.impulse(3, 0.1)).toBe(0);
});

test("what detonates together is one charge, what detonates later is another", () => {
  const impulse = (pause: number) => {
    const site = new Site(charge(0.05), block("steel_mild", PLATE));
    const all = site.of(0);
    const left = all.filter((i) => site.state.posX[i] < 0);
    site.detonate(left).run(pause);
    // With a pause of 0 the loop doesn't run, and both halves are collected before the first step.
    // A half joins the earlier wave only while that wave has no targets yet.
    site.detonate(all.filter((i) => !left.includes(i))).run(0.01);
    return site.impulse(1, 0.2);
  };
  expect(impulse(4 * DT) / impulse(0)).toBeCloseTo(1, 3);
  // By `tntEquivalent` a half disc is about 0.92 r wide and the full one 1.73 r, so two separate
  // halves count for less TNT than the whole.
  expect(impulse(0.002) / impulse(0)).toBeLessThan(0.9);
});

test("pins stay where they are, and shadow what stands behind", () => {
  // The anchored strip is deeper than the plate is thick, so the whole plate is pinned.
  const wall = block("steel_mild", PLATE, { anchor: { bottom: 1 } });
  const site = new Site(charge(0.05), wall, block("steel_mild", BEHIND));
  site.detonate().run(0.01);
  expect([site.impulse(1, 0.2), site.impulse(2, 0.1), site.shock.pushWork]).toEqual([0, 0, 0]);
});

test("pins that a blast tears out fly with the rest", () => {
  const site = new Site(charge(0.1), block("steel_mild", PLATE, { anchor: { bottom: 1 } }));
  const { state } = site;
  state.pinRelease = {
    now: 0,
    reset: () => {},
    struck: () => {},
    can: new Uint8Array(state.n).fill(1),
    hit: () => false,
    pushed,
  };
  function pushed({ invMass, mass }: SimState, i: number, dv: number): boolean {
    // The inverse mass must be restored here: returning true only queues the load, and `press`
    // drops loads on particles whose inverse mass is still 0.
    if (dv > 1) invMass[i] = 1 / mass[i];
    return dv > 1;
  }
  site.detonate().run(0.01);
  expect(site.impulse(1, 0.2)).toBeGreaterThan(100);
});

test("undamped metal that stands on the ground is damped until the blast is over", () => {
  const site = new Site(charge(0.05), block("steel_mild", [1.5, -0.5, 1.52, 0.5], { anchor: { bottom: 0.02 } }));
  const { damp, invMass } = site.state;
  site.detonate().run(0.004);
  const free = site.of(1).filter((i) => invMass[i] > 0);
  expect(Math.min(...free.map((i) => damp[i]))).toBeGreaterThan(100);
  // The drain lasts 4 ms beyond a pulse, so this leaves time for it to end and give the metal its
  // damping of 0 back.
  site.run(0.02);
  expect(Math.max(...free.map((i) => damp[i]))).toBe(0);
  expect(site.shock.active).toBe(false);
});

test.each([0.01, 0.03])("a wall of %s m that stands on the ground bends as far as its strength lets it", (thick) => {
  // Damping of 1800 1/s stays under the limit of 2000 up to which it counts as structural;
  // together with the pins, that makes the wall a tracked one.
  const wall = block("steel_mild", [1.5, -0.5, 1.5 + thick, 0.5], {
    anchor: { bottom: 0.02 },
    structuralDamping: 1800,
  });
  const site = new Site(charge(0.1), wall);
  const { posX, posY } = site.state;
  const middle = site.of(1).filter((i) => Math.abs(posY[i]) < 0.05);
  const place = () => middle.reduce((sum, i) => sum + posX[i], 0) / middle.length;
  const before = place();
  site.detonate().run(0.02);
  const root = Math.cbrt((ballOf(0.1) * 5) / 9);
  const speed = (root * scaledImpulse(1.5 / root)) / (STEEL.density * thick);
  // Half a metre above its pins.
  const load = (STEEL.density * speed * speed * 0.48 * 0.48) / (STEEL.yieldStrength * thick * thick);
  // A load of 1 bends the wall by half its thickness, a load of 8 by twice its thickness: linear
  // at first, then with the root of the load.
  const deflection = (thick / 2) * (Math.sqrt(1 + 3 * load) - 1);
  expect((place() - before) / deflection).toBeGreaterThan(0.7);
  expect((place() - before) / deflection).toBeLessThan(1);
});

test("directions run once around a long charge without a gap, and matter is pushed away from it", () => {
  const wave = new BlastWave(0, 0);
  for (let x = -0.3; x <= 0.3; x += H) wave.join(x, x / 2, 1, 1, H);
  // The order matters: the charge is weighed and centred before its bins are laid, and `place`
  // looks up those bins.
  wave.weigh(H, null);
  wave.centre();
  wave.layBins(1, H);
  const visited: number[] = [];
  for (let angle = 0; angle < 2 * Math.PI; angle += 5e-4) {
    const x = 0.8 * Math.cos(angle);
    const y = 0.8 * Math.sin(angle);
    wave.place(x, y, H);
    // Only changes are recorded, so a skipped bin or a step back breaks the sequence. Starting in
    // bin 5 of 200, it must read 5, 4, … 0, 199.
    if (visited.at(-1) !== wave.pk) visited.push(wave.pk);
    const faults = [
      wave.pnx * x + wave.pny * y <= 0,
      Math.abs(wave.pd - wave.coreDistance(x, y)) > 1e-9,
      wave.pk < wave.pk0 || wave.pk > wave.pk1,
    ];
    if (faults.includes(true)) throw new Error(`at ${angle} rad: ${faults}`);
  }
  expect(wave.ns).toBeGreaterThan(100);
  // Clockwise, and back in the bin where it began.
  expect(visited).toEqual(visited.map((_, k) => (visited[0] - k + wave.nb) % wave.nb));
  expect(visited.length).toBeGreaterThanOrEqual(wave.nb);
});

// The fits switch at exactly these distances, so the two values come from different polynomials;
// they may differ by 5%.
test.each([2, 40])("the fits of the overpressure meet at a scaled distance of %s", (z) => {
  expect(peakOverpressure(z - 1e-6) / peakOverpressure(z)).toBeCloseTo(1, 1);
});
