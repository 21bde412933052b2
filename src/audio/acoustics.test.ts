/*
 * Checks the laws that turn a material's record into sound: its class, pitch and ring, the
 * recordings layered for a hit, and how long explosions and slowed sounds last. The functions keep
 * no state, so the tests need no order. Many inputs sit on a threshold or beyond a clamp, where a
 * changed constant shows first.
 */
import { expect, test } from "vitest";
import { materialById } from "../sim/state/materials/materials";
import {
  acousticClass,
  acousticProfile,
  boomDuration,
  boomSize,
  DEFAULT_ACOUSTICS,
  energyProfile,
  hitDuration,
  impactLayers,
  pitchRatio,
  slowMotionStretch,
} from "./acoustics";

test.each([
  ["steel_rha", "metal"],
  ["tungsten", "metal"],
  ["lead", "dullMetal"],
  ["glass", "glass"],
  ["alumina", "glass"],
  ["concrete", "stone"],
  ["brick", "stone"],
  ["wood_oak", "wood"],
  ["rubber", "soft"],
  ["gelatin", "flesh"],
  ["water", "liquid"],
  ["sand", "sand"],
])("%s sounds like %s", (id, sound) => {
  expect(acousticClass(acousticProfile(materialById(id)))).toBe(sound);
});

test("armour steel has its own note, which sinks and rings on with a harder hit", () => {
  const steel = acousticProfile(materialById("steel_rha"));
  expect(steel).toMatchObject({ kind: "solid", ring: 0.9 });
  expect(steel.pitch).toBeCloseTo(748, 0);
  expect(energyProfile(steel, 100)).toEqual(steel);
  const hard = energyProfile(steel, 1e7);
  // The factor is (1e7 / 100) ** 0.05 = 10 ** 0.25 = 1.778, within its limits of 0.5 and 2, so the
  // pitch falls from 748 to about 421 Hz.
  expect(steel.pitch / hard.pitch).toBeCloseTo(1.778, 3);
  expect(hitDuration(hard)).toBeGreaterThan(hitDuration(steel));
});

test("a soft blow on metal takes lighter recordings than a hard one", () => {
  const steel = acousticProfile(materialById("steel_rha"));
  // A level equal to a threshold still takes the heavier recipe, so -14 and -26 are each paired
  // with a value just below.
  const families = [-14, -14.1, -26, -26.1].map((level) => impactLayers(steel, level).map(({ fam }) => fam));
  expect(families).toEqual([
    ["impact_heavy", "metal_heavy"],
    ["impact_heavy", "plate_medium"],
    ["impact_heavy", "plate_medium"],
    ["metal_medium", "plate_light"],
  ]);
  const ratio = pitchRatio(steel);
  expect(impactLayers(steel, 0)[0]).toEqual({ fam: "impact_heavy", gain: 1, rate: 0.85 * ratio, lowpass: 0, delay: 0 });
  // A ring under 0.08 s makes the class `soft`, tuned to 100 Hz: sqrt(3000 / 100) = 5.5 is cut to
  // 1.5.
  expect(pitchRatio({ ...DEFAULT_ACOUSTICS, ring: 0.01, pitch: 3000 })).toBe(1.5);
});

test("an explosion lasts by its size, and only a nuclear one goes beyond 10 MJ", () => {
  expect([1, 1e2, 1e7, 1e12].map((energy) => boomSize(energy, false))).toEqual([0, 0, 1, 1]);
  expect(boomSize(1e15, true)).toBe(1.5);
  // At size 0 the recording decides, 5 / 1.25 + 0.1 = 4.1 s; at 0.5 the synthesised tail does,
  // 0.75 * 7 + 0.5 = 5.75 s.
  const lives = [boomDuration(0, false), boomDuration(0.5, false), boomDuration(1, false), boomDuration(1, true)];
  expect(lives.map((life) => life.toFixed(2))).toEqual(["4.10", "5.75", "8.90", "17.30"]);
});

test.each([
  [1, 1],
  [1000, 2],
  [1e9, 3],
  [0.1, 0.794],
  [1e-9, 0.75],
  [0, 1],
  [-5, 1],
])("in a run %s times slower than life sounds last %s times as long", (slowdown, stretch) => {
  expect(slowMotionStretch(slowdown)).toBeCloseTo(stretch, 3);
});
