/*
 * Checks the numbers of the material lab: how values and their changes are written, how slider
 * positions and values turn into each other, and how edits change a draft. The slider tests mostly
 * use made-up ranges, whose results can be worked out by hand. The later ones take real ranges of
 * mild steel, because the tie between melting and boiling point comes from the material's own
 * tuning rules.
 */
import { expect, test } from "vitest";
import { defineTunable, type TunableRange, type TunableUnit, tunablesFor } from "../../sim/state/tuning/tunables";
import { tunableRange } from "../../sim/state/tuning/tuning";
import {
  editTuning,
  formatTunable,
  fromSliderPosition,
  movedOverride,
  sliderToValue,
  toSliderPosition,
  tuningDelta,
  tuningDiffCount,
  withEdits,
} from "./tuningValues";

// Several rows lie near a change of unit: 9.99e8 stays in MPa as GPa begins at 1e9, and 6900 stays
// in m/s as km/s begins at 1e4.
test.each<[TunableUnit, number, string]>([
  ["density", 7850, "7.85 g/cm³"],
  ["stress", 2.05e11, "205 GPa"],
  ["stress", 9.99e8, "999 MPa"],
  ["stress", 5e4, "50 kPa"],
  ["toughness", 5e7, "50 MPa·√m"],
  ["strain", 0.125, "12.5%"],
  ["plain", 0.40001, "0.4"],
  ["speed", 6900, "6900 m/s"],
  ["speed", 12_000, "12 km/s"],
  ["temp", 1811, "1538 °C"],
  ["energyKg", 4.184e6, "4.18 MJ/kg"],
  ["energyKg", 8e13, "80 TJ/kg"],
  ["seconds", 0.04, "40 ms"],
  ["seconds", 1, "1 s"],
  ["perKgS", 3e6, "3.0M n/(kg·s)"],
  ["ratio", 1.25, "1.25×"],
  ["volts", 25_000, "25 kV"],
  ["energyArea", 1500, "1.5 kJ/m²"],
  ["joules", 0.004, "4 mJ"],
  ["field", 1.18e8, "118 kV/mm"],
  ["length", 0.03, "30 mm"],
])("%s %f is written as %s", (unit, value, text) => {
  expect(formatTunable(unit, value)).toBe(text);
});

test.each<[TunableUnit, value: number, factory: number, text: string]>([
  ["density", 0.95, 1, "-5%"],
  ["density", 1.234, 1, "+23%"],
  ["density", 1.0123, 1, "+1.2%"],
  ["temp", 1012.6, 1000, "+13 °C"],
  ["temp", 990, 1000, "-10 °C"],
])("%s %f instead of %f shows as %s", (unit, value, factory, text) => {
  expect(tuningDelta(unit, value, factory)).toBe(text);
});

/**
 * The key and group are mere filling: the slider functions look only at the unit, the kind of
 * scale and the numbers.
 */
const range = (unit: TunableUnit, log: boolean, lo: number, def: number, hi: number): TunableRange => ({
  tunable: defineTunable("density", "structure", unit, log, () => [lo, hi]),
  def,
  lo,
  hi,
});

test("a logarithmic slider has the geometric mean in its middle, and a straight one the plain mean", () => {
  const stress = range("stress", true, 1e6, 1e9, 1e12);
  // 1e9 is three of the six powers of ten between the ends, hence half of 1000 steps.
  expect(toSliderPosition(stress, 1e9)).toBeCloseTo(500, 9);
  expect(fromSliderPosition(stress, 500)).toBeCloseTo(1e9, 0);
  const friction = range("plain", false, 0.2, 0.6, 1);
  expect(toSliderPosition(friction, 0.6)).toBeCloseTo(500, 9);
  expect(fromSliderPosition(friction, 250)).toBeCloseTo(0.4, 9);
});

// Position 501 between 1000 and 2000 means 1501. Three digits give 1500, the old value, so a
// fourth is needed for the slider to move at all. Position 503 between 300 and 400 kelvin means
// 350.3, which rounds back to 350 and is pushed on to 351.
test.each<[string, TunableRange, position: number, old: number, value: number]>([
  ["takes three digits", range("plain", false, 0, 500, 1000), 123.4, 500, 123],
  ["takes a fourth digit where three would fall back", range("plain", false, 1000, 1500, 2000), 501, 1500, 1501],
  ["takes six where four would fall back", range("plain", false, 10_000, 10_500, 11_000), 500.3, 10_500, 10_500.3],
  ["moves a temperature by whole degrees", range("temp", false, 300, 350, 400), 503, 350, 351],
  ["moves a temperature down, too", range("temp", false, 300, 350, 400), 497, 350, 349],
  ["reaches the exact ends", range("plain", false, 0.12345, 0.5, 0.98765), 1000, 0.5, 0.98765],
])("a move of the slider %s", (_, of, position, old, value) => {
  expect(sliderToValue(of, position, old, [of.lo, of.hi])).toBe(value);
});

function steel(key: string): TunableRange {
  const found = tunablesFor("steel_mild").find(({ tunable }) => tunable.key === key);
  if (!found) throw new Error(`Steel has no ${key}`);
  return found;
}

test("a slider that is brought back to its mark leaves no change behind", () => {
  const density = steel("density");
  // Rounded, as movedOverride compares with the rounded position of the factory value.
  const mark = Math.round(toSliderPosition(density, density.def));
  const allowed = [density.lo, density.hi] as const;
  expect(movedOverride(density, mark, 9000, allowed)).toBeUndefined();
  expect(movedOverride(density, mark + 1, 9000, allowed)).toBeGreaterThan(density.def);
});

test("steel melts before it boils, whichever of the two is moved", () => {
  const [melting, boiling] = [steel("meltingPoint"), steel("boilingPoint")];
  const lowBoiling = editTuning({}, "steel_mild", "boilingPoint", 2400);
  const allowed = tunableRange("steel_mild", melting, lowBoiling.steel_mild);
  // The far right asks for the top of the range, but melting has to stay 25 below the boiling
  // point of 2400.
  expect(movedOverride(melting, 1000, melting.def, allowed)).toBe(2375);

  const highBoiling = editTuning({}, "steel_mild", "boilingPoint", boiling.hi);
  const both = editTuning(highBoiling, "steel_mild", "meltingPoint", 2700);
  // The latest edit wins: boiling stays at 2600, and the melting point of 2700 gives way to 2575.
  expect({ ...editTuning(both, "steel_mild", "boilingPoint", 2600).steel_mild }).toEqual({
    boilingPoint: 2600,
    meltingPoint: 2575,
  });
});

test("an edit touches its own material only, and the last one undone leaves no trace", () => {
  const draft = { copper: { density: 8000 } };
  const edited = withEdits(draft, editTuning(draft, "steel_mild", "density", 7000));
  expect(tuningDiffCount(edited, draft)).toBe(1);
  // Three differences: the density of copper, its friction, which only one side has, and the
  // density of steel.
  expect(tuningDiffCount(edited, { copper: { density: 8500, friction: 0.3 } })).toBe(3);
  // Undoing leaves an empty entry for steel, which withEdits drops.
  expect(withEdits(edited, editTuning(edited, "steel_mild", "density", undefined))).toEqual(draft);
});

test("what the store rounds is no change of the user's", () => {
  // The two differ only by floating-point noise.
  const [end, stored] = [2193.7999999999997, 2193.8];
  expect(tuningDiffCount({ steel_mild: { boilingPoint: end } }, { steel_mild: { boilingPoint: stored } })).toBe(0);
});
