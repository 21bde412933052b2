/*
 * Drives `PlateRing` alone on baked scenes: no solver runs, so the tests shift particles along the
 * line of fire by hand and see what the shear model moves back. Body 0 is the plate, body 1 the
 * shot, and further blocks follow from 2. Contacts are set by hand too and stay with the same
 * particles, wherever these are pushed. Each scene must be held for some substeps while the shot
 * still touches, since a plate's rest places are taken then; only later shifts count as offsets.
 */
import { expect, test } from "vitest";
import type { BakeInfo } from "../../state/bakeInfo";
import type { SimState } from "../../state/SimState";
import { bakeBlocks, type TestBlock } from "../testScene";
import { PlateRing } from "./plateRing";

const H = 0.001;
const DT = 1e-6;
const PLATE = 0.01;
const BULLET = { box: [-0.026, -0.0035, -0.001, 0.0035], velocity: [500, 0], kind: "projectile" } as const;
const ROD = { box: [-0.121, -0.004, -0.001, 0.004], velocity: [1500, 0], kind: "projectile" } as const;

/** A plate that a projectile touches. */
class Impact {
  readonly state: SimState;
  readonly info: BakeInfo;
  readonly ring = new PlateRing();

  constructor(shot: TestBlock, plate: string, fixed = false, ...more: TestBlock[]) {
    const { state, info } = bakeBlocks(H, [{ material: plate, box: [0, -0.05, PLATE, 0.05] }, shot, ...more]);
    this.state = state;
    this.info = info;
    // Plugs in inactive chunks are passed over, so all chunks are woken.
    state.chunkActive.fill(1);
    // The outer 2 mm at both ends can't move, which fixes the plate.
    if (fixed) for (const i of this.of(0, 0.048)) state.invMass[i] = 0;
    this.ring.setScene(state, info);
    this.touch();
  }

  /** The front of the projectile touches something. */
  touch(): void {
    const shot = this.of(1);
    const front = Math.max(...shot.map((i) => this.state.posX[i]));
    for (const i of shot) this.state.contactCount[i] = this.state.posX[i] > front - H ? 1 : 0;
  }

  /** The particles of a body, up to a distance from the line of fire. */
  of(body: number, from = 0, to = 1): number[] {
    const { n, bodyId, posY } = this.state;
    // Distance counts on both sides of the line, from `from` up to but without `to`. Pushes go
    // along x, so a group stays the same after them.
    return [...Array(n).keys()].filter((i) => {
      return bodyId[i] === body && Math.abs(posY[i]) >= from && Math.abs(posY[i]) < to;
    });
  }

  push(particles: readonly number[], way: number): void {
    for (const i of particles) this.state.posX[i] += way;
  }

  hold(substeps: number, rodOn = true, ringOn = true): void {
    for (let k = 0; k < substeps; k++) {
      // `pass` goes first: it may turn a hard bullet into a rod, which `passRod` then takes up in
      // the same substep. Without it, the bullet stays a bullet and `passRod` skips it.
      if (ringOn) this.ring.pass(this.state, this.info, DT);
      this.ring.passRod(this.state, this.info, DT, true, rodOn, ringOn);
    }
  }

  /** Mean place of some particles along the line of fire, by mass. */
  place(particles: readonly number[]): number {
    const { posX, mass } = this.state;
    const total = particles.reduce((sum, i) => sum + mass[i], 0);
    return particles.reduce((sum, i) => sum + mass[i] * posX[i], 0) / total;
  }
}

test("the plug under a soft bullet springs back to the plate, but stays where it has flowed to", () => {
  const impact = new Impact({ material: "lead", ...BULLET }, "steel_mild", true);
  const plug = impact.of(0, 0, 0.002);
  const start = impact.place(plug);
  // The bullet must strike before the plug is moved, or the shifted place would count as its rest.
  impact.hold(1);
  impact.push(plug, 1e-6);
  impact.hold(200);
  expect(impact.place(plug) - start).toBeCloseTo(0, 9);
  // This goes far beyond the elastic limit: the excess adds to the set, and only the elastic rest
  // springs back.
  impact.push(plug, 1e-3);
  impact.hold(2000);
  const set = impact.place(plug) - start;
  expect(set).toBeGreaterThan(5e-4);
  expect(set).toBeLessThan(1e-3);
  // The plate moves as a whole, fixings included. The plug's offset is measured against the plate
  // around it, so it goes along and keeps its set.
  impact.push(impact.of(0), 1e-3);
  impact.hold(200);
  expect(impact.place(plug) - start - set).toBeCloseTo(1e-3, 9);
});

const HARD_BULLET: TestBlock = { material: "steel_hha", ...BULLET };
const TUNGSTEN_ROD: TestBlock = { material: "tungsten", ...ROD };

/** The shot has come out behind the plate, and the ring around its hole has moved with it. */
function pierce(impact: Impact): number[] {
  const ring = impact.of(0, 0.007, 0.02);
  impact.hold(5);
  // The front goes from −1 mm to 19 mm, 9 mm behind the plate. About 8 mm of the 120 mm rod then
  // lie more than a spacing behind it: some 6.7%, above the 5% that arms the ring.
  impact.push(impact.of(1), PLATE + 0.01);
  impact.push(ring, 1e-6);
  return ring;
}

test.each<[string, TestBlock, string, boolean]>([
  ["a loose plate that a hard bullet pierces", HARD_BULLET, "steel_mild", false],
  ["a loose plate that a rod pierces", TUNGSTEN_ROD, "steel_rha", false],
  ["a fixed plate that a rod pierces", TUNGSTEN_ROD, "steel_rha", true],
  ["a fixed plate that a hard bullet pierces", HARD_BULLET, "steel_mild", true],
])("%s holds the ring around the hole, and only fixings take up momentum", (_, shot, plate, fixed) => {
  const impact = new Impact(shot, plate, fixed);
  const ring = pierce(impact);
  const all = impact.of(0);
  const rim = impact.of(0, 0.035);
  const [allBefore, ringBefore, rimBefore] = [all, ring, rim].map((part) => impact.place(part));
  impact.hold(8);
  expect(impact.place(ring)).toBeLessThan(ringBefore - 1e-7);
  if (fixed) {
    expect(impact.place(rim)).toBe(rimBefore);
  } else {
    expect(impact.place(rim)).toBeGreaterThan(rimBefore);
    // What pulls the ring back pushes the rest of a loose plate forward, so the centre of mass
    // stays within rounding.
    expect(impact.place(all) - allBefore).toBeCloseTo(0, 15);
  }
});

test.each<[string, TestBlock]>([
  ["a soft bullet", { material: "lead", ...BULLET }],
  ["a rod", TUNGSTEN_ROD],
])("a plate lets go long after %s has struck: it would push for good", (_, shot) => {
  const impact = new Impact(shot, "steel_mild");
  pierce(impact);
  const struck = impact.of(0, 0, 0.02);
  const moves = () => {
    const before = impact.place(struck);
    impact.push(struck, 1e-5);
    impact.hold(1);
    return impact.place(struck) - before;
  };
  expect(moves()).toBeLessThan(0.9999e-5);
  // These 20 ms outlast the hold times, 100 flights of the shot's own length: about 8 ms for the
  // rod, 5 ms for the bullet.
  for (let k = 0; k < 20; k++) {
    impact.ring.pass(impact.state, impact.info, 1e-3);
    impact.ring.passRod(impact.state, impact.info, 1e-3, true);
  }
  expect(moves()).toBeCloseTo(1e-5, 12);
});

test("a rod meets one plate after the other", () => {
  const behind: TestBlock = { material: "steel_rha", box: [0.03, -0.05, 0.03 + PLATE, 0.05] };
  const impact = new Impact(TUNGSTEN_ROD, "steel_rha", false, behind);
  // The front stands at −1, 29 and 49 mm: before each plate, then behind both. Five substeps cover
  // the four calls between two looks for plates.
  for (const way of [0, 0.03, 0.02]) {
    impact.push(impact.of(1), way);
    impact.hold(5);
  }
  for (const plate of [0, 2]) {
    const ring = impact.of(plate, 0.007, 0.02);
    impact.push(ring, 1e-6);
    const before = impact.place(ring);
    impact.hold(8);
    expect(impact.place(ring)).toBeLessThan(before - 1e-7);
  }
});

test.each([0.012, 0.031])(
  "what has broken off the plate is not held: it cracks %s m from the line of fire",
  (crack) => {
    const impact = new Impact(TUNGSTEN_ROD, "steel_rha", true);
    const ring = pierce(impact);
    const { state } = impact;
    // Cuts both sides. The nearer crack borders the loose part itself; the farther one leaves the
    // ring whole but parts it from the fixed rim.
    for (const i of impact.of(0, crack, crack + 0.003)) state.breakAllBonds(i);
    const loose = ring.filter((i) => Math.abs(state.posY[i]) < 0.012);
    const before = impact.place(loose);
    impact.hold(4);
    expect(impact.place(loose)).toBe(before);
  },
);

test.each<[string, TestBlock, string, boolean, boolean]>([
  ["rods when they are switched off", TUNGSTEN_ROD, "steel_rha", false, true],
  ["hard bullets when they are switched off", HARD_BULLET, "steel_mild", true, false],
  ["a slow ball", { material: "steel_mild", ...BULLET, velocity: [25, 0] }, "al_5083", true, true],
  ["bullets in brick", { material: "lead", ...BULLET }, "brick", true, true],
  ["a dart that lies still", { material: "tungsten", ...ROD, velocity: [0, 0] }, "steel_rha", true, true],
])("plates don't hold against %s", (_, shot, plate, rodOn, ringOn) => {
  const impact = new Impact(shot, plate);
  // `pierce` would hold with both switches on, so its steps are repeated here.
  impact.hold(5, rodOn, ringOn);
  impact.push(impact.of(1), PLATE + 0.01);
  impact.push(impact.of(0, 0, 0.02), 1e-6);
  const before = impact.state.posX.slice();
  impact.hold(8, rodOn, ringOn);
  expect(impact.state.posX).toEqual(before);
});

test("a run that starts anew goes the same way", () => {
  const impact = new Impact(HARD_BULLET, "steel_mild");
  const { state, ring } = impact;
  const start = state.posX.slice();
  const run = () => {
    // `reset` clears only what the ring remembers, so the places are put back here. It also has to
    // make a bullet again of the rod that this one turned into.
    state.posX.set(start);
    ring.reset();
    pierce(impact);
    const pushed = state.posX.slice();
    impact.hold(20);
    // Two runs in which nothing moves would agree as well.
    expect(state.posX).not.toEqual(pushed);
    return state.posX.slice();
  };
  const first = run();
  expect(run()).toEqual(first);
});
