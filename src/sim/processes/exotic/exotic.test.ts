/*
 * Checks black holes and dense matter through the one module that drives both, on small scenes of
 * material blocks. Each test builds its blocks, hands their state to the module, spawns holes or
 * cuts, pulls for a while, and then reads the particles and the frame records. The order matters:
 * the scene is set first, and dense matter has to cut once before it can pull. Reading a frame
 * also empties the gathered stream and cuts, so a second read shows none of them.
 */
import { expect, test } from "vitest";
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import type { TestBlock } from "../testScene";
import { Exotic } from "./exotic";
import { EXOTIC_KIND } from "./exoticKinds";
import { recordsOf, TestMatter } from "./testMatter";

const H = 0.002;
const AMBIENT = 293.15;

/** A machine of 0.04 m in a square that opens a black hole. */
function generator(x: number, y = 0): TestBlock {
  return { material: "bh_generator", box: [x - 0.02, y - 0.02, x + 0.02, y + 0.02], battery: true };
}

/** Opens all holes of a scene at once. */
function openHoles(...blocks: TestBlock[]) {
  // Blocks keep their index for the whole run, and matter.of(k) asks for what is left of the k-th
  // one.
  const matter = new TestMatter(H, blocks);
  const exotic = new Exotic();
  exotic.setScene(matter.state, H, AMBIENT);
  exotic.spawn(matter.state, matter.devices("bh_generator"), 0);
  // Shared by pull and shown, so a later pull goes on where the last one ended.
  let now = 0;
  return {
    matter,
    exotic,
    // Stopping half a step early keeps rounding from adding a step: 0.03 s at 1e-4 s makes 300
    // steps, not 301.
    pull(seconds: number, dt = 1e-4): void {
      for (const end = now + seconds - dt / 2; now < end; now += dt) exotic.pull(matter.state, dt, now, matter.remove);
    },
    /** Radius of each hole, and position and distance of each pair. */
    shown() {
      const frame = exotic.frame(0, 0, now, matter.state);
      return {
        radii: recordsOf(frame, EXOTIC_KIND.HOLE).map(([, , r]) => r),
        pairs: recordsOf(frame, EXOTIC_KIND.BINARY),
      };
    },
  };
}

test("two black holes circle each other and are one, larger hole after 33 ms at the latest", () => {
  const { matter, exotic, pull, shown } = openHoles(generator(-0.3), generator(0.3));
  const [a, b] = shown().radii;
  pull(0.03);
  const [[x, , distance]] = shown().pairs;
  // The holes began 0.6 m apart and are alike, so their common centre stays at 0 while the
  // distance shrinks.
  expect([Math.abs(x) < 1e-3, distance > 0.2 && distance < 0.5]).toEqual([true, true]);
  pull(0.0032);
  // Two equal radii r give 1.05 · √2 · r, about 1.48 r.
  expect(shown().radii).toEqual([expect.closeTo(1.05 * Math.hypot(a, b), 6)]);
  expect(exotic.merged).toEqual([expect.objectContaining({ r: expect.closeTo(1.05 * Math.hypot(a, b), 6) })]);
  // Two openings and one merger.
  expect(matter.events(SIM_EVENT.HOLE)).toBe(3);
});

test("of three black holes the closest two merge first, and the third joins them", () => {
  const { exotic, pull, shown } = openHoles(generator(-0.5), generator(0.2), generator(0.4));
  const centre = () => shown().pairs.map(([x]) => x);
  // The holes at 0.2 and 0.4 pair up around 0.3; the one at −0.5 stays single.
  expect(centre()).toEqual([expect.closeTo(0.3, 2)]);
  pull(0.034);
  expect(exotic.merged).toHaveLength(1);
  expect(centre()).toHaveLength(1);
  pull(0.034);
  // Nobody empties the list of mergers here, so it counts both.
  expect([exotic.merged.length, shown().radii.length]).toEqual([2, 1]);
  // A vacuum bubble that has covered it leaves nothing.
  exotic.eraseInside(0, 0, 1);
  expect([exotic.active, exotic.holeOpen, exotic.dtCap]).toEqual([false, false, Number.POSITIVE_INFINITY]);
});

test("a generator that fires while 32 holes are open opens none, and a later one does when some have merged", () => {
  const dots = Array.from({ length: 34 }, (_, k): TestBlock => {
    const x = 0.2 * k;
    return { material: "bh_generator", box: [x, 0, x + 0.006, 0.006], battery: true };
  });
  const { matter, exotic, pull, shown } = openHoles(...dots);
  const opened = matter.events(SIM_EVENT.HOLE);
  // Two of the 34 generators get no hole, and the 32 open ones form 16 pairs.
  expect([opened, shown().radii.length, shown().pairs.length]).toEqual([32, 32, 16]);
  pull(0.034);
  const left = shown().radii.length;
  expect(left).toBeLessThan(32);
  exotic.spawn(matter.state, matter.devices("bh_generator").slice(-1), 0.034);
  expect(shown().radii).toHaveLength(left + 1);
});

test("a black hole tears loose what is pinned near it, heats and swallows it, and pulls at all the rest", () => {
  const { matter, exotic, pull } = openHoles(
    generator(0),
    { material: "steel_mild", box: [0.06, -0.03, 0.09, 0.03], anchored: true },
    { material: "steel_mild", box: [0.6, -0.03, 0.63, 0.03], anchored: true },
    { material: "steel_mild", box: [0.7, -0.03, 0.73, 0.03] },
  );
  const { state } = matter;
  const near = matter.of(1);
  const before = matter.motion().energy;
  pull(6e-4, 1e-5);
  const left = matter.of(1);
  expect(left.length).toBeLessThan(near.length);
  expect(left.every((i) => (state.flags[i] & PARTICLE_FLAGS.PINNED) === 0 && state.temp[i] > 400)).toBe(true);
  // The block at 0.6 m stays pinned and at rest, while the loose one farther out at 0.7 m already
  // moves towards the hole.
  expect(matter.of(2).every((i) => (state.flags[i] & PARTICLE_FLAGS.PINNED) !== 0 && state.velX[i] === 0)).toBe(true);
  expect(matter.of(3).every((i) => state.velX[i] < 0 && state.temp[i] < 294)).toBe(true);
  expect(exotic.work).toBeGreaterThan(matter.motion().energy - before);
  expect(exotic.dtCap).toBeLessThan(1e-3);
});

test("a frame tells how many swallowed particles each of its records stands for", () => {
  const { matter, exotic, pull } = openHoles(generator(0), { material: "sand", box: [-0.16, 0.03, 0.16, 0.23] });
  pull(0.1, 0.01);
  const swallowed = matter.state.n - matter.of(0).length - matter.of(0, "battery").length - matter.of(1).length;
  expect(swallowed).toBeGreaterThan(14_000);
  const stream = recordsOf(exotic.frame(0, 0, 0, matter.state), EXOTIC_KIND.STREAM);
  expect(stream).toHaveLength(14_000);
  // The stream keeps 14,000 entries at most, so each weighs more than one: 15,400 swallowed would
  // give 1.1.
  expect(stream[0][5]).toBeCloseTo(swallowed / 14_000, 5);
  expect(recordsOf(exotic.frame(0, 0, 0, matter.state), EXOTIC_KIND.STREAM)).toHaveLength(0);
});

// Speeds of 19 and 21 m/s lie on either side of the least speed at which degenerate matter cuts.
// Neutronium cuts even at rest, but dense matter is never a target.
test.each<[string, number, string, boolean]>([
  ["neutronium", 0, "steel_mild", true],
  ["neutronium", 0, "degenerate_matter", false],
  ["degenerate_matter", 19, "steel_mild", false],
  ["degenerate_matter", 21, "steel_mild", true],
])("%s at %i m/s destroys the %s that it touches: %s", (dense, speed, other, destroyed) => {
  // The blocks share the edge at x = 0.02, within the cutting reach of 1.45 · 2 mm = 2.9 mm, so
  // one cut without any motion is enough.
  const matter = new TestMatter(H, [
    { material: dense, box: [0, 0, 0.02, 0.02], velocity: [speed, 0] },
    { material: other, box: [0.02, 0, 0.06, 0.02] },
  ]);
  const exotic = new Exotic();
  exotic.setScene(matter.state, H, AMBIENT);
  const count = [matter.of(0).length, matter.of(1).length];
  exotic.cut(matter.state, matter.remove, matter.hooks);
  expect(matter.of(0)).toHaveLength(count[0]);
  expect(matter.of(1).length < count[1]).toBe(destroyed);
  // The edge of the cut glows, the far side stays cold.
  const temps = matter.of(1).map((i) => Math.round(matter.state.temp[i]));
  // Heat goes 13 rings of bonds deep, about 26 mm of the 40 mm block, so its far side keeps 293 K.
  expect([Math.max(...temps) > 1500, Math.min(...temps)]).toEqual([destroyed, 293]);
  const cuts = recordsOf(exotic.frame(0, 0, 0, matter.state), EXOTIC_KIND.CUT);
  // One record for each destroyed particle holds only while there are no more than 240 cuts per
  // frame; this edge is just ten spacings high.
  expect(cuts).toHaveLength(count[1] - matter.of(1).length);
});

test("explosives go off beside a cut, and what dense matter pulls at pulls back", () => {
  const matter = new TestMatter(H, [
    { material: "neutronium", box: [0, 0, 0.02, 0.02] },
    { material: "tnt", box: [0.02, 0, 0.04, 0.02] },
    { material: "steel_mild", box: [-0.06, 0, -0.04, 0.02] },
  ]);
  const exotic = new Exotic();
  exotic.setScene(matter.state, H, AMBIENT);
  // The cut also measures the mass and centre of the group; without it the mass would still be 0
  // and the pull would skip the group.
  exotic.cut(matter.state, matter.remove, matter.hooks);
  // Only survivors count here, so the charge was set off by the heated rings and not by its own
  // destruction.
  expect([...matter.detonated].some((i) => matter.of(1).includes(i))).toBe(true);
  exotic.pull(matter.state, 1e-5, 0, matter.remove);
  const { px, py, energy } = matter.motion();
  const pulled = matter.of(2).reduce((sum, i) => sum + matter.state.mass[i] * matter.state.velX[i], 0);
  expect(pulled).toBeGreaterThan(0);
  // All blocks began at rest, so the recoil has to cancel the whole momentum of what was pulled.
  expect([px / pulled, py / pulled]).toEqual([expect.closeTo(0, 4), expect.closeTo(0, 4)]);
  // The energy of the recoil itself isn't part of the work, which the single decimal allows for.
  expect(exotic.work / energy).toBeCloseTo(1, 1);
});
