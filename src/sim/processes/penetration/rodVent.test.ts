/*
 * Bakes small two-body scenes and checks how many particles, and which, one `RodVent` pass takes
 * out. No simulation step runs: a channel bakes its blocks, the test sets velocities, bonds,
 * materials or flags by hand, and a pass then works on that frozen state. Removed indices pile up
 * in the channel, so tests can compare amount, depth and order. Body 0 is the target and body 1
 * the shot, which the helpers and the jet host set rely on.
 */
import { expect, test } from "vitest";
import { PARTICLE_FLAGS } from "../../state/codes";
import { materialIndex } from "../../state/materials/materials";
import { bakeBlocks, type TestBlock } from "../testScene";
import { RodVent } from "./rodVent";

const H = 0.001;
const SPEED = 1500;
const SHOT = { kind: "projectile", velocity: [SPEED, 0] } as const;
/**
 * Lengths are in metres: 40 mm long, 20 mm wide, its nose 1 mm short of the target's face at x =
 * 0.
 */
const SLUG: TestBlock = { material: "tungsten", box: [-0.041, -0.01, -0.001, 0.01], ...SHOT };

class Channel {
  readonly vent = new RodVent();
  readonly removed: number[] = [];
  readonly state;
  readonly info;

  /** The first block is the target, the second one the shot. */
  constructor(...blocks: TestBlock[]) {
    const { state, info } = bakeBlocks(H, blocks);
    this.state = state;
    this.info = info;
    this.vent.setScene(state, info);
  }

  of(body: number): number[] {
    return [...Array(this.state.n).keys()].filter((i) => this.state.bodyId[i] === body);
  }

  /** How many particles a pass takes out. */
  pass(contact = true): number {
    const before = this.removed.length;
    this.vent.pass(this.state, this.info, contact, 0.5, (i) => {
      this.removed.push(i);
      this.state.breakAllBonds(i);
      this.state.takeOut(i);
    });
    return this.removed.length - before;
  }

  /** Sets the target in motion, up to this depth. */
  push(speed: number, depth = 1): void {
    // The default depth of 1 m exceeds any target here, so the whole target moves.
    for (const i of this.of(0)) if (this.state.posX[i] < depth) this.state.velX[i] = speed;
  }
}

function armour(material = "steel_rha", thickness = 0.06): TestBlock {
  return { material, box: [0, -0.05, thickness, 0.05] };
}

test("half of what the nose pushes along goes, once and always the same", () => {
  const channel = new Channel(armour(), SLUG);
  expect([channel.pass(false), channel.pass()]).toEqual([0, 0]);
  channel.push(0.5 * SPEED);
  const { posX, posY } = channel.state;
  const ahead = channel.of(0).filter((i) => posX[i] < 0.018 && Math.abs(posY[i]) < 0.0095);
  const gone = channel.pass();
  expect(gone / ahead.length).toBeGreaterThan(0.45);
  expect(gone / ahead.length).toBeLessThan(0.55);
  // These bounds are 2 mm deeper and 1 mm wider than those of `ahead`, so particles at the edge
  // may go too.
  expect(channel.removed.every((i) => posX[i] < 0.02 && Math.abs(posY[i]) < 0.0105)).toBe(true);
  expect(channel.pass()).toBe(0);

  // This channel skips the two empty passes, so equal lists show that earlier passes do not sway
  // the choice.
  const again = new Channel(armour(), SLUG);
  again.push(0.5 * SPEED);
  again.pass();
  expect(again.removed).toEqual(channel.removed);
});

test.each<[string, TestBlock[]]>([
  ["a slow slug", [armour(), { ...SLUG, velocity: [90, 0] }]],
  ["a slug in water", [armour("water"), SLUG]],
])("%s vents nothing", (_, blocks) => {
  const channel = new Channel(...blocks);
  channel.push(SPEED);
  expect(channel.pass()).toBe(0);
});

test.each([
  ["a slug with a small charge", true, 0.1, []],
  ["a shell", false, 0.15, []],
  ["the carrier of a jet", false, 0, [1]],
])("%s clears its channel: %s", (_, clears, explosive, jetHosts) => {
  const channel = new Channel(armour(), SLUG);
  const { state, info, vent } = channel;
  const slug = channel.of(1);
  for (const i of slug.slice(0, explosive * slug.length)) state.matId[i] = materialIndex("tnt");
  // The constructor has already set the scene with a pure tungsten slug; it must be set again once
  // the charge is in.
  vent.setScene(state, info, new Set(jetHosts));
  channel.push(SPEED);
  expect(channel.pass() > 0).toBe(clears);
});

test.each([
  ["gives way as one piece, only what the tip presses on", 1, 0.005],
  ["holds still, all that is pushed against it", 0.018, 0.02],
])("of a plate whose back %s goes", (_, pushed, reach) => {
  const channel = new Channel(armour("steel_rha", 0.035), SLUG);
  // With 0.018 only the front 18 mm of the 35 mm plate move and the back rests; with 1 all of it
  // moves.
  channel.push(0.5 * SPEED, pushed);
  expect(channel.pass()).toBeGreaterThan(0);
  const deepest = Math.max(...channel.removed.map((i) => channel.state.posX[i]));
  expect(deepest).toBeGreaterThan(reach - 0.004);
  expect(deepest).toBeLessThan(reach);
});

test("a slug whose charge has gone off vents nothing any more", () => {
  const channel = new Channel(armour(), SLUG);
  const { state } = channel;
  const [first] = channel.of(1);
  channel.push(SPEED);
  // Set after `setScene`, so the pass itself must notice it; one spent particle is enough.
  state.matEnergy[state.matId[first]] = 4e6;
  state.flags[first] |= PARTICLE_FLAGS.SPENT;
  expect(channel.pass()).toBe(0);
});

test("a long rod sheds half of what has come loose from it, and keeps what holds together", () => {
  // At y = 1 m the rod is far to the side of the target, so only its own broken bonds matter.
  const rod: TestBlock = { material: "tungsten", box: [-0.121, 0.996, -0.001, 1.004], ...SHOT };
  const channel = new Channel(armour(), rod);
  const { state } = channel;
  expect(channel.pass()).toBe(0);
  const nose = channel.of(1).filter((i) => state.posX[i] > -0.01);
  for (const i of nose) state.breakAllBonds(i);
  const gone = channel.pass();
  expect(gone / nose.length).toBeGreaterThan(0.4);
  expect(gone / nose.length).toBeLessThan(0.6);
});

test("a plate that flies flat against the target stays whole", () => {
  // Only 8 mm long in flight but 100 mm across, where the rod above is 120 mm by 8 mm.
  const flat: TestBlock = { material: "tungsten", box: [-0.009, 0.95, -0.001, 1.05], ...SHOT };
  expect(new Channel(armour(), flat).pass()).toBe(0);
});
