/*
 * Checks the path of a user's tuning from raw input to the material table: the ranges derived from
 * factory values, the cleaning and coupling of overrides, the slider limits and warnings built on
 * them, and finally the live table. Expected values are mostly computed from factory values, so
 * they follow a change of the material data, while the range table and the temperature cases hold
 * literal numbers. Only the last test alters the live table, and it ends by clearing its
 * overrides.
 */
import { describe, expect, test, vi } from "vitest";
import { defineElectrical } from "../materials/material";
import { materialById } from "../materials/materials";
import { applyTuning, currentTuning, onTuningChange } from "./liveTuning";
import { factoryValue, TUNABLES_BY_KEY, type TunableRange, tunablesFor } from "./tunables";
import {
  coupleTuning,
  type MaterialOverrides,
  sanitizeTuning,
  tunableRange,
  tunedMaterial,
  tuningRaisesSensitivity,
  tuningSlowdown,
} from "./tuning";

function rangeOf(id: string, key: string): TunableRange | undefined {
  return tunablesFor(id).find(({ tunable }) => tunable.key === key);
}

/** A factory value that the material must have. */
function factory(id: string, key: string): number {
  // Throwing makes a missing property fail at once; a null would count as 0 in the arithmetic of
  // the tests.
  const value = factoryValue(id, key);
  if (value === null) throw new Error(`${id} has no ${key}`);
  return value;
}

const density = factory("steel_mild", "density");
const conductivity = factory("steel_mild", "thermalConductivity");
const specificHeat = factory("steel_mild", "specificHeat");

// Water's boiling point shows the floor at work: 0.7 * 373 = 261.1 lies below 323.15, so the floor
// becomes the low end, while the high end is 1.5 * 373 = 559.5. The last row uses a name that
// every plain object inherits, which must not pass for a material id.
test.each([
  ["steel_mild", "meltingPoint", [1267.7, 2716.5]],
  ["steel_mild", "ductility", [0.0625, 0.75]],
  ["water", "friction", [0.005, 0.05]],
  ["water", "boilingPoint", [323.15, 559.5]],
  ["glass", "ductility", null],
  ["glass", "yieldStrength", null],
  ["water", "youngModulus", null],
  ["rubber", "boilingPoint", null],
  ["fuse_link", "electric.threshold@inertia", null],
  ["inertia_switch", "electric.threshold", null],
  ["constructor", "density", null],
])("of %s, %s may be changed within %j", (id, key, expected) => {
  const range = rangeOf(id, key);
  expect(range ? [range.lo, range.hi] : null).toEqual(expected?.map((bound) => expect.closeTo(bound, 6)) ?? null);
});

describe("a map of overrides is made safe", () => {
  // In the gelatin case the melting point would have to drop to 325 - 25 = 300, which its range
  // does not reach, so the boiling override goes instead. In the heat case the limit is 4 * 0.5 *
  // 0.5 = 1 times the factory conductivity, so that override disappears altogether.
  test.each<[string, string, object, string | undefined, MaterialOverrides]>([
    ["values outside their range are clamped", "steel_mild", { density: 1e9 }, undefined, { density: 2 * density }],
    ["a factory value is no override", "steel_mild", { density: density * (1 + 5e-6) }, undefined, {}],
    ["what is no number is dropped", "steel_mild", { density: "7000", friction: Number.NaN }, undefined, {}],
    ["what the material lacks is dropped", "water", { meltingPoint: 300, toString: 1 }, undefined, {}],
    [
      "metal melts 25 K below its boiling point",
      "steel_mild",
      { meltingPoint: 2700, boilingPoint: 2400 },
      undefined,
      { meltingPoint: 2375, boilingPoint: 2400 },
    ],
    [
      "the melting point that was just moved takes the boiling point along",
      "steel_mild",
      { meltingPoint: 2700, boilingPoint: 2400 },
      "meltingPoint",
      { meltingPoint: 2700, boilingPoint: 2725 },
    ],
    ["a boiling point without room for its melting point is dropped", "gelatin", { boilingPoint: 325 }, undefined, {}],
    [
      "heat runs at most four times as fast as by nature",
      "steel_mild",
      { density: density / 2, specificHeat: specificHeat / 2, thermalConductivity: 4 * conductivity },
      undefined,
      { density: density / 2, specificHeat: specificHeat / 2 },
    ],
  ])("%s", (_, id, overrides, editedKey, expected) => {
    // A material left without overrides is absent from the result; spreading undefined turns that
    // into the empty object expected here.
    expect({ ...sanitizeTuning({ [id]: overrides }, editedKey)[id] }).toEqual(expected);
  });

  test("a fuse blows 5 K before it melts", () => {
    const fuse = defineElectrical({
      id: "fuse",
      name: "Fuse",
      meltingPoint: 600,
      electric: { kind: "fuse", threshold: 500 },
    });
    // The ranges are built by hand because this fuse is not in the material table, so tunablesFor
    // would return nothing for it.
    const ranges = new Map<string, TunableRange>();
    for (const [key, def] of [
      ["electric.threshold", 500],
      ["meltingPoint", 600],
    ] as const) {
      const tunable = TUNABLES_BY_KEY.get(key);
      if (tunable) ranges.set(key, { tunable, def, lo: 0.7 * def, hi: 1.5 * def });
    }
    // Without an edited key the lower temperature gives way: 600 - 5 = 595. coupleTuning changes
    // the object it is given, hence a fresh one for the second call.
    const lowered = { "electric.threshold": 700 };
    coupleTuning(fuse, lowered, ranges);
    expect(lowered).toEqual({ "electric.threshold": 595 });
    const raised = { "electric.threshold": 700 };
    // Naming the threshold as just edited keeps it at 700 and moves the melting point to 705,
    // within its range of 420 to 900.
    coupleTuning(fuse, raised, ranges, "electric.threshold");
    expect(raised).toEqual({ "electric.threshold": 700, meltingPoint: 705 });
  });

  test("what is no map holds nothing, and only the first 512 materials count", () => {
    for (const map of [null, 5, "steel_mild", [{ density: 7000 }], { steel_mild: [7000] }]) {
      expect(Object.keys(sanitizeTuning(map))).toEqual([]);
    }
    // Unknown ids are dropped but still use up places: after 511 of them steel is the 512th entry
    // and copper the 513th, which is not read.
    const unknown = Object.fromEntries(Array.from({ length: 511 }, (_, k) => [`unknown${k}`, {}]));
    const map = { ...unknown, steel_mild: { density: 7000 }, copper: { density: 8000 } };
    expect(Object.keys(sanitizeTuning(map))).toEqual(["steel_mild"]);
  });
});

test("a slider stops where the material's other properties would have to give way", () => {
  const reach = (key: string, overrides: MaterialOverrides) => {
    const range = rangeOf("steel_mild", key);
    return range && tunableRange("steel_mild", range, overrides);
  };
  expect(reach("meltingPoint", { boilingPoint: 2400 })?.[1]).toBe(2375);
  expect(reach("boilingPoint", { meltingPoint: 2700 })?.[0]).toBe(2725);
  // Half the density halves the heat capacity per volume, so the limit of four times the factory
  // diffusivity is met at 4 * 0.5 = 2 times the conductivity.
  expect(reach("thermalConductivity", { density: density / 2 })?.[1]).toBeCloseTo(2 * conductivity, 6);
});

test("the lab knows which changes slow the simulation or make a material touchier", () => {
  const youngModulus = 2 * factory("steel_mild", "youngModulus");
  // Sound runs sqrt(2 / 0.5) = 2 times as fast, giving 1 + 0.75 * (2 - 1) = 1.75. That outweighs
  // the strain term, sqrt(2), about 1.41.
  expect(tuningSlowdown("steel_mild", { youngModulus, density: density / 2 })).toBeCloseTo(1.75, 9);
  expect(tuningSlowdown("steel_mild", { density: 2 * density })).toBe(1);
  // The slowdown is computed from the overrides as given, without clamping, so a factor beyond the
  // slider's range still counts in full.
  expect(tuningSlowdown("tnt", { "energetic.frontSpeed": 3 * factory("tnt", "energetic.frontSpeed") })).toBeCloseTo(3);
  const shock = factory("tnt", "energetic.shockSensitivity");
  expect(tuningRaisesSensitivity("tnt", { "energetic.shockSensitivity": 0.9 * shock })).toBe(true);
  expect(tuningRaisesSensitivity("tnt", { "energetic.shockSensitivity": 1.1 * shock })).toBe(false);
  // Less heat capacity lets a fuel or explosive warm up faster, which counts as touchier; steel is
  // neither, so the same change reports false.
  expect(tuningRaisesSensitivity("tnt", { specificHeat: 0.9 * factory("tnt", "specificHeat") })).toBe(true);
  expect(tuningRaisesSensitivity("steel_mild", { specificHeat: 0.9 * specificHeat })).toBe(false);
});

test("a tuned material is a copy", () => {
  const switchFactory = materialById("inertia_switch");
  const threshold = factory("inertia_switch", "electric.threshold@inertia") * 2;
  const tuned = tunedMaterial(switchFactory, { inertia_switch: { "electric.threshold@inertia": threshold } });
  expect(tuned.electric?.threshold).toBe(threshold);
  expect(switchFactory.electric?.threshold).toBe(threshold / 2);
  // With no overrides for this id the very same record comes back, not a copy.
  expect(tunedMaterial(switchFactory, { steel_mild: { density: 7000 } })).toBe(switchFactory);
});

test("the live table takes the overrides in force and gives back what they no longer hold", () => {
  const changed = vi.fn();
  onTuningChange(changed);
  const steel = materialById("steel_mild");
  const inertia = materialById("inertia_switch");
  const threshold = factory("inertia_switch", "electric.threshold@inertia");
  const first = { steel_mild: { density: 7000 }, inertia_switch: { "electric.threshold@inertia": threshold * 2 } };
  expect(applyTuning(first)).toBe(true);
  expect([steel.density, inertia.electric?.threshold]).toEqual([7000, threshold * 2]);
  // Overrides are compared by value, so an equal clone changes nothing and calls no listener.
  expect(applyTuning(structuredClone(first))).toBe(false);
  // A new map replaces the old one instead of adding to it: density and threshold return to their
  // factory values.
  expect(applyTuning({ steel_mild: { friction: 0.3 } })).toBe(true);
  expect([steel.density, steel.friction, inertia.electric?.threshold]).toEqual([density, 0.3, threshold]);
  expect(applyTuning(undefined)).toBe(true);
  expect(Object.keys(currentTuning())).toEqual([]);
  expect(steel.friction).toBe(factory("steel_mild", "friction"));
  // Four calls were made, but the one with equal overrides did not notify.
  expect(changed).toHaveBeenCalledTimes(3);
});
