/*
 * Checks the quality rules with plain numbers, where levels run from 0, the lowest preset,
 * upwards. Most rules are pure functions, but the cost sampler keeps its findings across runs, so
 * the order of its calls within a test matters. The built-in experiments are composed for real, to
 * hold the weight rule against actual scenes.
 */
import { expect, test } from "vitest";
import { composeScene } from "../../../content/composer";
import { EXPERIMENTS } from "../../../content/experiments";
import { sceneSizeEstimate } from "../../../content/sceneSize";
import type { Composition } from "../../../scene/sceneTypes";
import {
  createCostSampler,
  effectiveQualityCap,
  findLighterQuality,
  heavyLimit,
  qualityDecision,
  qualityForCost,
  qualityIndexOf,
  roundBudget,
  sceneWeight,
} from "./qualityRules";

/** So many equal frames of 100,000 particles. */
function frames(sampler: ReturnType<typeof createCostSampler>, count: number, costPerParticle: number): void {
  for (let k = 0; k < count; k++) sampler.sample(costPerParticle * 100_000, 100_000, 3);
}

test("the largest preset whose substep fits the frame is chosen", () => {
  // At 13 ms, a cost of 1e-4 leaves room for 130,000 particles, which gives level 2. At a cost of
  // 1 no preset fits, and the result is still 0.
  expect([1e-6, 2e-5, 1e-4, 1e-3, 1].map((cost) => qualityForCost(cost, 13))).toEqual([5, 4, 2, 0, 0]);
});

test("a run speaks for another quality from its fiftieth frame on, and only once", () => {
  const sampler = createCostSampler();
  sampler.begin();
  // The first frames of a run are slow for reasons of their own; frames without a substep tell nothing.
  frames(sampler, 20, 1);
  for (let k = 0; k < 50; k++) sampler.sample(1, 100_000, 0);
  // With the 20 skipped frames this makes 49 that count, one short of enough.
  frames(sampler, 29, 2e-5);
  expect(sampler.take(5, 13, 5)).toBeNull();
  frames(sampler, 1, 2e-5);
  // The cost speaks for level 4, but the cap makes it 3, the current level. Such a null doesn't
  // use the finding up, so the next call still gets it.
  expect(sampler.take(3, 13, 3)).toBeNull();
  expect(sampler.take(5, 13, 5)).toBe(4);
  expect(sampler.take(5, 13, 5)).toBeNull();
  // A costlier run changes nothing, a cheaper one does.
  sampler.begin();
  frames(sampler, 50, 1e-3);
  // The cheapest run stays the best, and its finding has been taken already.
  expect(sampler.take(4, 13, 5)).toBeNull();
  sampler.begin();
  frames(sampler, 50, 1e-6);
  expect(sampler.take(4, 13, 5)).toBe(5);
});

test("a small scene may raise the quality but never lowers it", () => {
  const sampler = createCostSampler();
  const run = (particles: number, substepMs: number) => {
    sampler.begin();
    for (let k = 0; k < 50; k++) sampler.sample(substepMs, particles, 3);
  };
  // Mostly what a substep costs without any particle.
  run(2000, 0.4);
  // 0.4 ms for 2000 particles is 2e-4 each, so 13 ms allow 65,000 particles: level 1. Going down
  // to it needs a run of at least 12,000 particles.
  expect(sampler.take(2, 13, 5)).toBeNull();
  expect(sampler.take(0, 13, 5)).toBe(1);
  // The cost is again 2e-4, but now from a scene large enough to lower the level.
  run(60_000, 12);
  expect(sampler.take(4, 13, 5)).toBe(1);
});

const HEAVY: Composition = {
  targets: [],
  shots: [],
  quality: "max",
  budget: 900_000,
  resolution: 0.001,
  seed: 7,
  gravity: true,
};

test("a heavy scene is offered at the best preset that the device bears", () => {
  const asked: string[] = [];
  const estimates: Record<string, number> = { high: 300_000, medium: 200_000, low: 18_000 };
  const estimate = ({ quality, budget, resolution }: Composition) => {
    expect([budget, resolution]).toEqual([undefined, undefined]);
    asked.push(quality);
    return estimates[quality];
  };
  expect(findLighterQuality(HEAVY, 900_000, 2, estimate)).toMatchObject({ quality: "medium", particles: 200_000 });
  // The search starts at the cap, not at "max", and stops at the first preset within the limit, so
  // "low" isn't estimated.
  expect(asked).toEqual(["high", "medium"]);
  // Not worth a question: nothing gets much lighter.
  expect(findLighterQuality(HEAVY, 900_000, 2, () => 800_000)).toBeNull();
  // The bar is 0.8 of 900,000, that is 720,000. No preset gets within the limit here, so the
  // lowest one is offered.
  expect(findLighterQuality(HEAVY, 900_000, 2, () => 700_000)).toMatchObject({ quality: "low" });
});

test("gas cells weigh as much as their memory, but no built-in experiment is heavy for them at its own quality", () => {
  const weight = (particles: number, gasCells: number) =>
    sceneWeight({ particles, gasCells, latticeSites: 0, chunks: 0 });
  // Four cells for each particle are free, 400,000 here, so 90,000 add nothing.
  expect(weight(100_000, 90_000)).toBe(100_000);
  // 2.8 GB of gas.
  expect(weight(2000, 2e8) / (2.8e9 / 580)).toBeCloseTo(1, 2);
  const newlyHeavy = EXPERIMENTS.filter(({ comp }) => {
    const size = sceneSizeEstimate(composeScene(comp).scene);
    const limit = heavyLimit(qualityIndexOf(comp.quality));
    // Experiments that are heavy by their particles alone are left out; this looks for those that
    // gas makes heavy.
    return size.particles <= limit && sceneWeight(size) > limit;
  });
  expect(newlyHeavy).toEqual([]);
});

test("who sets the limit by hand may go above what the device is trusted with, after a question", () => {
  expect(effectiveQualityCap(2, 4, true)).toBe(2);
  expect(effectiveQualityCap(2, 4, false)).toBe(4);
  expect([qualityDecision(3, 3, true), qualityDecision(4, 3, true), qualityDecision(4, 3, false)]).toEqual([
    "apply",
    "ask",
    "confirm",
  ]);
});

test("particle counts are told in thousands, and unknown presets count as the lowest", () => {
  // 300 would round to 0, so the floor of 1000 steps in.
  expect([300, 1499, 1500].map(roundBudget)).toEqual([1000, 1000, 2000]);
  expect(qualityIndexOf("none")).toBe(0);
});
