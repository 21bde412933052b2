/*
 * Drives SmokeSim with hand-made events, gas and wall maps, and checks the puffs that come out.
 * Two clocks run apart: `simulate` passes simulated time through `feed`, which raises dust, while
 * `wait` passes wall clock time through `advance`, which releases smoke and ages the puffs.
 * `explode` also goes through `feed` but leaves the time as it is, so a charge raises wave dust
 * only at a later `simulate` and smokes only at a later `advance`. Each test starts from a fresh
 * simulation with the same seed.
 */
import { beforeEach, expect, test } from "vitest";
import { SIM_EVENT } from "../../sim/state/codes";
import { materialIndex } from "../../sim/state/materials/materials";
import { SeededRandom } from "../../sim/state/random";
import type { GasFrame } from "../../sim/world/protocol";
import { MOST_PUFFS, PUFF_KIND, type SmokePuffs } from "./smokePuffs";
import { SmokeSim } from "./smokeSim";
import { smokeStyleOf } from "./smokeStyles";
import { drawnWalls } from "./testWalls";

const { SMOKE, FIRE, FLOW_DUST, WAVE_DUST, SHAKE_DUST } = PUFF_KIND;
const TNT = materialIndex("tnt");
/**
 * Holds no whole record of four floats, so `feed` finds no event in it.
 */
const NOTHING = new Float32Array(0);

let smoke: SmokeSim;
let now: number;
beforeEach(() => {
  smoke = new SmokeSim();
  // Sources and wall dust read `random` from the scene at each use, so replacing it after
  // construction still takes effect.
  smoke.random = new SeededRandom(5);
  now = 0;
});

/** Explosive of `area` m² goes off. */
function explode(x: number, y: number, area: number, material = TNT): void {
  // An area of 0.001 m² has the logarithm -3, which makes the value 100 * material + 17.
  const value = 100 * material + Math.log10(area) + 20;
  // The leading impact record must be skipped. Passing `smoke.gas` back keeps the current gas,
  // which `feed` would otherwise overwrite, and null keeps the walls.
  smoke.feed(Float32Array.of(SIM_EVENT.IMPACT, 0, 0, 1, SIM_EVENT.SMOKE, x, y, value), smoke.gas, null, now);
}

function wait(seconds: number): void {
  // Steps stay below the 0.1 s at which `advance` cuts them off; longer ones would lose time.
  for (let step = 0; step < Math.round(20 * seconds); step++) smoke.advance(0.05);
}

/** Lets simulated time pass. */
function simulate(seconds: number, gas: GasFrame | null = null): void {
  now += seconds;
  smoke.feed(NOTHING, gas, null, now);
}

function places(puffs: SmokePuffs): [number, number][] {
  return Array.from({ length: puffs.n }, (_, i) => [puffs.x[i], puffs.y[i]]);
}

// The ten parts merge into one source, and a puff stands for a fixed fraction of its whole area.
// For TNT that gives 30 * (1 + 0.3) = 39 clouds and 20 * 1 flames; black powder reaches the cap,
// 30 * 1.4 = 42.
test.each([
  ["tnt", 39, 20],
  // The grey smoke of explosives that have none of their own.
  ["detonator", 27, 12],
  ["black_powder", 42, 16],
  ["primer_poly", 0, 0],
  ["steel_rha", 0, 0],
])("%s gives off %i puffs of smoke and %i flames, however it went off", (id, clouds, flames) => {
  let most = 0;
  for (let part = 0; part < 10; part++) explode(0, 0, 0.001, materialIndex(id));
  expect(smoke.active).toBe(clouds > 0);
  for (let step = 0; step < 30; step++) {
    wait(0.05);
    most = Math.max(most, smoke.puffs.countKind(FIRE));
  }
  wait(0.5);
  // The release decays exponentially, so the last fraction of a puff may stay in the store.
  expect(Math.abs(smoke.puffs.countKind(SMOKE) - clouds)).toBeLessThanOrEqual(2);
  // The first flames are gone before the last ones come.
  expect(most).toBeGreaterThanOrEqual(0.6 * flames);
  expect(most).toBeLessThanOrEqual(flames);
  wait(15);
  expect(smoke.active).toBe(false);
});

// Charges merge within 0.6 s and, for this area, 2.5 * √0.001 + 0.06 ≈ 0.14 m. By 0.5 s about 30
// puffs are out; the rest then come in puffs of twice the area, some 24 more, against 2 * 39 = 78
// from separate sources.
test.each([
  ["soon after, next to it", 0.5, 0.05, 45, 60],
  ["later", 0.7, 0.05, 76, 80],
  ["far away", 0.5, 1, 76, 80],
])("a second charge that goes off %s: one cloud or two", (_, seconds, x, least, most) => {
  explode(0, 0, 0.001);
  wait(seconds);
  explode(x, 0, 0.001);
  wait(2.5);
  expect(smoke.puffs.countKind(SMOKE)).toBeGreaterThanOrEqual(least);
  expect(smoke.puffs.countKind(SMOKE)).toBeLessThanOrEqual(most);
});

test("when more charges go off than can smoke, the oldest gives way", () => {
  // All sources have age 0 here, and a tie goes to the first in the list, so charge 0 is replaced.
  for (let charge = 0; charge < 25; charge++) explode(10 * charge, 0, 0.001);
  wait(1);
  const smoking = new Set(places(smoke.puffs).map(([x]) => Math.round(x / 10)));
  expect([smoking.size, smoking.has(0), smoking.has(24)]).toEqual([24, false, true]);
});

/** A window of gas 2 m by 1 m whose lower left corner is (x0, 0), with a share of `of(x)` in the column at x. */
function gasOver(x0: number, of: (x: number) => number): GasFrame {
  // Bytes drop the fraction: a share of 0.9 is stored as 229.
  const data = Uint8Array.from({ length: 200 }, (_, k) => 255 * of(x0 + 0.1 * (k % 20) + 0.05));
  return { data, nx: 20, ny: 10, x0, y0: 0, cell: 0.1, max: 1, strength: 1, sx: 0, sy: 0, sw: 20, sh: 10 };
}

test("smoke and flames start in the gas of their explosion", () => {
  smoke.gas = gasOver(-1, (x) => (x > 0 ? 0.9 : 0));
  explode(0, 0.5, 0.01);
  smoke.advance(0.1);
  expect(smoke.puffs.n).toBeGreaterThan(10);
  expect(places(smoke.puffs).filter(([x]) => x < -0.01)).toEqual([]);
});

test("smoke fills a closed room and never gets into its walls", () => {
  const open = `#${".".repeat(18)}#`;
  smoke.sceneSize = 2;
  smoke.feed(
    NOTHING,
    null,
    drawnWalls({ rows: ["#".repeat(20), ...Array(8).fill(open), "#".repeat(20)], cell: 0.1 }),
    0,
  );
  explode(0.5, 0.3, 0.02);
  for (let step = 0; step < 60; step++) {
    smoke.advance(0.1);
    const outside = places(smoke.puffs).filter(([x, y]) => x < 0.1 || x > 1.9 || y < 0.1 || y > 0.9);
    expect(outside, `after ${step} steps`).toEqual([]);
  }
  // Without this, a room with no smoke at all would pass.
  expect(smoke.puffs.n).toBeGreaterThan(20);
});

test("smoke slides along a ceiling to its nearer end and rises past it", () => {
  // The beam spans x from 0.6 to 1.4 m and y from 0.3 to 0.4 m, so each puff starts below it, 0.1
  // m from an end.
  const beam = `......${"#".repeat(8)}......`;
  const air = ".".repeat(20);
  smoke.sceneSize = 2;
  smoke.feed(NOTHING, null, drawnWalls({ rows: [air, air, air, beam, air, air, air], cell: 0.1 }), 0);
  const style = smokeStyleOf(TNT);
  if (!style) throw new Error("TNT smokes");
  for (const x of [0.7, 1.3]) smoke.puffs.spawnSmoke({ x, y: 0.2, vx: 0, vy: 0, size: 0.05, life: 99 }, style, 0);
  wait(15);
  const [[leftX, leftY], [rightX, rightY]] = places(smoke.puffs);
  expect(leftX).toBeLessThan(0.9);
  expect(rightX).toBeGreaterThan(1.1);
  expect(Math.min(leftY, rightY)).toBeGreaterThan(0.4);
});

test("a blast front throws dust off the walls that see it, once it gets there", () => {
  const row = ".......##.....##........";
  const air = ".".repeat(row.length);
  const { puffs } = smoke;
  smoke.feed(NOTHING, null, drawnWalls({ rows: [air, ...Array(10).fill(row), air], cell: 0.25 }), now);
  explode(0.5, 1.5, 0.05);
  simulate(1e-4);
  expect(puffs.countKind(WAVE_DUST)).toBe(0);
  // These 0.01 s let the front cross the 1.25 m to the first wall. That wall shields the second,
  // and faces turned away from the blast are passed over.
  for (let frame = 0; frame < 20; frame++) simulate(5e-4);
  expect(puffs.countKind(WAVE_DUST)).toBeGreaterThan(2);
  expect(places(puffs).filter(([x]) => x > 1.75)).toEqual([]);
});

/** A floor of concrete 8 m long, at heights from 0.05 m to 0.15 m. */
function floor(shake = 0) {
  const air = ".".repeat(160);
  return drawnWalls({ rows: [...Array(20).fill(air), "#".repeat(160), "#".repeat(160), air], cell: 0.05, shake });
}

test("however much explodes, dust stays within its limits", () => {
  const { puffs } = smoke;
  smoke.feed(NOTHING, null, floor(), now);
  explode(4, 1, 0.05);
  simulate(0.02);
  expect(puffs.countKind(WAVE_DUST)).toBe(60);
  // The charges are 0.02 s apart, too long to merge, so each makes its own wave. No wall clock
  // time passes, so no dust dies before the total is reached.
  for (let charge = 0; charge < 6; charge++) {
    explode(4, 1, 0.05);
    simulate(0.02);
  }
  expect(puffs.countKind(WAVE_DUST)).toBe(150);
});

test("gas lifts dust off the floor that it flows along", () => {
  const { puffs } = smoke;
  smoke.feed(NOTHING, null, floor(), now);
  // A share of 0.1 is below the least that lifts dust, 0.12.
  simulate(
    1e-3,
    gasOver(3, () => 0.1),
  );
  expect(puffs.n).toBe(0);
  for (let frame = 1; frame <= 10; frame++) {
    simulate(
      1e-3,
      gasOver(3, () => 0.9),
    );
    // Even one spot among the 48 samples makes 25,000 * 0.001 * 200 * 0.9 / 48 ≈ 93 puffs due, so
    // the limit of 10 a frame decides.
    expect(puffs.countKind(FLOW_DUST)).toBe(Math.min(80, 10 * frame));
  }
  expect(places(puffs).filter(([x, y]) => x < 2.9 || x > 5.1 || y > 0.5)).toEqual([]);
  // No dust has piled up while there was too much of it.
  wait(8);
  // So short a step makes far less than one puff due; any puff seen would come from a backlog.
  simulate(
    1e-9,
    gasOver(3, () => 0.9),
  );
  expect(puffs.n).toBe(0);
  smoke.clear();
  // After `clear` the last time is not a number, so this second does not count as a step, and
  // there are no walls either.
  simulate(
    1,
    gasOver(3, () => 0.9),
  );
  expect(puffs.n).toBe(0);
});

// The slower speed is under the threshold of 0.6 m/s. At 3 m/s each map adds up to 6 puffs until
// 70 are alive; the time need not change, as shedding goes by maps.
test.each([
  [0.55, 0, 0],
  [3, 6, 70],
])("masonry that shakes at %f m/s sheds %i puffs of dust at once, and %i in all", (speed, first, most) => {
  smoke.feed(NOTHING, null, floor(speed), now);
  expect(smoke.puffs.countKind(SHAKE_DUST)).toBe(first);
  for (let map = 0; map < 30; map++) smoke.feed(NOTHING, null, floor(speed), now);
  expect(smoke.puffs.countKind(SHAKE_DUST)).toBe(most);
});

test("a new puff takes the place of the oldest, and the others keep their order", () => {
  const { puffs } = smoke;
  // Puff 20 alone dies in the step below, so its neighbours 19 and 21 must close up in order.
  const spawn = (x: number) =>
    puffs.spawnDust({ x, y: 0, vx: 0, vy: 0, size: 1, life: x === 20 ? 0.01 : 9 }, FLOW_DUST, 1, 1);
  for (let x = 0; x < MOST_PUFFS + 10; x++) spawn(x);
  expect(puffs.n).toBe(MOST_PUFFS);
  expect([puffs.x[0], puffs.x[MOST_PUFFS - 1]]).toEqual([10, MOST_PUFFS + 9]);
  smoke.advance(0.02);
  expect([puffs.x[9], puffs.x[10]].map(Math.round)).toEqual([19, 21]);
});

test("smoke stands still while the playback is paused, and never jumps after a hitch", () => {
  explode(0, 0, 0.001);
  smoke.advance(0);
  expect(smoke.puffs.n).toBe(0);
  smoke.advance(5);
  const { n } = smoke.puffs;
  smoke.advance(5);
  expect(n).toBeGreaterThan(0);
  // Both steps of 5 s are cut to 0.1 s. Sources release before the puffs advance, so the first
  // puff ages in the very step that bears it.
  expect(smoke.puffs.age[0]).toBeCloseTo(0.2);
});
