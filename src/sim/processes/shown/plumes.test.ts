/*
 * Feeds measured amounts of vapour to plumes in small block scenes, steps them, and checks the
 * records that come out for drawing. Stepping changes the heat and size of a plume. Reading a
 * frame also ages it, unless the call says that no time has passed, so the number and order of
 * both calls decide what a test sees.
 */
import { expect, test } from "vitest";
import { bakeBlocks } from "../testScene";
import { Plumes } from "./plumes";

const H = 0.001;
const { state } = bakeBlocks(H, [
  { material: "copper", box: [0, 0, 0.002, 0.002] },
  { material: "lead", box: [0.02, 0, 0.022, 0.002] },
]);
const LEAD = state.bodyId.indexOf(1);
const BOILING = state.matTb[state.matId[0]];
/** Heats the vapour of one particle to tens of thousands of kelvins, J. */
const HOT = 1e5 / state.invHeatCap[0];

/** As much vapour as `count` particles give, all where one particle was. */
function vapour(particle: number, count: number, joules: number): number[] {
  return Array.from({ length: count }, () => [particle, joules, 0, 0]).flat();
}

function fed(...lists: number[][]): Plumes {
  const plumes = new Plumes();
  for (const list of lists) plumes.feed(state, list, H);
  return plumes;
}

interface Shown {
  readonly x: number;
  readonly radius: number;
  readonly temperature: number;
  readonly alpha: number;
  readonly glow: readonly number[];
}

function show(plumes: Plumes, advanced = true): Shown[] {
  const records = plumes.frame(0, 0, advanced) ?? new Float32Array(0);
  return Array.from({ length: records.length / 16 }, (_, k) => {
    const [x, , radius, temperature, , alpha] = records.subarray(16 * k);
    return { x, radius, temperature, alpha, glow: [...records.subarray(16 * k + 8, 16 * k + 11)] };
  });
}

test("vapour makes one glowing plume where it is, in the colour of its material", () => {
  const plumes = fed(vapour(0, 100, HOT), vapour(LEAD, 100, HOT));
  plumes.step(1e-7);
  const [copper, lead, ...others] = show(plumes);
  expect(others).toEqual([]);
  expect([copper.x, lead.x]).toEqual([expect.closeTo(0, 2), expect.closeTo(0.02, 2)]);
  // The first vapour sets the colour outright and more of the same leaves it unchanged, so only
  // rounding to 32 bits is left to allow for.
  expect(copper.glow).toEqual([0.35, 1, 0.55].map(Math.fround));
  expect(lead.glow).toEqual([0.74, 0.64, 1].map(Math.fround));
  expect(copper.temperature).toBeGreaterThan(5000);
  expect(plumes.frame(0.01, 0, false)?.[0]).toBeCloseTo(copper.x - 0.01, 6);
});

test("a plume pushes the air outwards, cools to its boiling point as it is shown, and fades away", () => {
  const plumes = fed(vapour(0, 5000, HOT));
  const seen: Shown[] = [];
  for (let k = 0; k < 200; k++) {
    plumes.step(1e-7);
    seen.push(...show(plumes));
  }
  // Fading starts in the 140th frame and takes its first 1/30 there, so the plume is gone at about
  // the 169th.
  expect(seen.length).toBeGreaterThan(160);
  expect(seen.length).toBeLessThan(172);
  for (const [k, { radius, temperature, alpha }] of seen.slice(1).entries()) {
    expect(radius).toBeGreaterThan(seen[k].radius);
    // The slack is needed: a fading plume stays at its boiling point, so neighbouring frames can
    // be equal.
    expect(temperature).toBeLessThan(1.01 * seen[k].temperature);
    expect(alpha).toBeLessThanOrEqual(seen[k].alpha);
  }
  expect(seen[139].temperature).toBeCloseTo(BOILING, 0);
});

test("plumes that meet become one", () => {
  const plumes = fed(vapour(0, 100, HOT), vapour(LEAD, 100, HOT));
  plumes.step(1e-7);
  expect(show(plumes).length).toBe(2);
  // Centres 20 mm apart need a radius of 20 / 0.6, about 33 mm. A step merges before it expands,
  // so growth counts from the next step.
  for (let k = 0; k < 5; k++) plumes.step(1e-5);
  expect(show(plumes).length).toBe(1);
});

test("vapour that never shone is not shown", () => {
  const plumes = fed(vapour(0, 100, HOT / 1e4));
  for (let k = 0; k < 5; k++) plumes.step(1e-6);
  expect(show(plumes)).toEqual([]);
});

test("there are at most forty plumes: further vapour joins the nearest", () => {
  const { state: field } = bakeBlocks(
    H,
    Array.from({ length: 42 }, (_, k) => ({ material: "copper", box: [k, 0, k + 0.003, 0.003] as const })),
  );
  const plumes = new Plumes();
  for (let body = 0; body < 42; body++) {
    const first = field.bodyId.indexOf(body);
    // Blocks 1 m apart are beyond the joining reach of 6 mm: the first 40 get a plume each, the
    // last two go to the nearest.
    plumes.feed(field, [first, 100 * HOT, 0, 0], H);
  }
  plumes.step(1e-9);
  expect(show(plumes).length).toBe(40);
});

test("a paused run keeps its plumes as they are", () => {
  const plumes = fed(vapour(0, 100, HOT));
  plumes.step(1e-7);
  const first = show(plumes, false);
  // If these frames counted, 300 would outlast the 170 or so that a plume is shown.
  for (let k = 0; k < 300; k++) plumes.frame(0, 0, false);
  expect(show(plumes, false)).toEqual(first);
});
