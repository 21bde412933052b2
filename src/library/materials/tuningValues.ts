// The numbers of the material lab: how a tuned value is written, where it stands on its slider, and what an edit does
// to the draft.
import type { TextKey } from "../../i18n/translate";
import { clamp } from "../../numbers";
import type { TunableRange, TunableUnit } from "../../sim/state/tuning/tunables";
import {
  type MaterialOverrides,
  type MaterialTuning,
  nearlyEqual,
  sanitizeTuning,
} from "../../sim/state/tuning/tuning";
import { formatCount, formatKelvinAsCelsius, formatShortLength, withUnit } from "../../ui/units";

/** Positions of a slider, from 0 on. */
export const SLIDER_STEPS = 1000;

/** Without trailing zeros. */
function threeSignificant(value: number): string {
  return String(Number(value.toPrecision(3)));
}

/** From the value `from` on, a quantity is written in a unit that is worth `worth` in SI. */
type UnitStep = readonly [from: number, worth: number, unitKey: TextKey];

/** The largest unit first. */
const UNIT_STEPS: Readonly<Partial<Record<TunableUnit, readonly UnitStep[]>>> = {
  density: [[0, 1000, "unit.gcm3"]],
  stress: [
    [1e9, 1e9, "unit.GPa"],
    [1e6, 1e6, "unit.MPa"],
    [0, 1000, "unit.kPa"],
  ],
  toughness: [[0, 1e6, "unit.MPam"]],
  speed: [
    [1e4, 1000, "unit.kmps"],
    [0, 1, "unit.mps"],
  ],
  specificHeat: [[0, 1, "unit.JkgK"]],
  conductivity: [[0, 1, "unit.WmK"]],
  energyKg: [
    [1e10, 1e12, "tune.unit.TJkg"],
    [0, 1e6, "unit.MJkg"],
  ],
  seconds: [
    [1, 1, "unit.s"],
    [0, 0.001, "unit.ms"],
  ],
  perMetre: [[0, 1, "tune.unit.perM"]],
  volts: [
    [1000, 1000, "unit.kV"],
    [0, 1, "unit.V"],
  ],
  energyArea: [
    [1e6, 1e6, "tune.unit.MJm2"],
    [1000, 1000, "tune.unit.kJm2"],
    [0, 1, "tune.unit.Jm2"],
  ],
  capArea: [[0, 1, "tune.unit.Fm2"]],
  joules: [
    [1, 1, "unit.J"],
    [0, 0.001, "unit.mJ"],
  ],
  watts: [
    [1000, 1000, "unit.kW"],
    [0, 1, "unit.W"],
  ],
  field: [[0, 1e6, "unit.kVmm"]],
  accel: [[0, 1, "tune.unit.ms2"]],
};

export function formatTunable(unit: TunableUnit, value: number): string {
  switch (unit) {
    case "temp":
      return formatKelvinAsCelsius(value);
    case "length":
      return formatShortLength(value);
    case "perKgS":
      return withUnit(formatCount(value), "tune.unit.perKgS");
    case "strain":
      return `${threeSignificant(value * 100)}%`;
    case "ratio":
      return `${threeSignificant(value)}×`;
  }
  const step = UNIT_STEPS[unit]?.find(([from]) => value >= from);
  if (!step) return threeSignificant(value);
  const [, worth, unitKey] = step;
  return withUnit(threeSignificant(value / worth), unitKey);
}

function withSign(value: number): string {
  return value > 0 ? `+${value}` : String(value);
}

/** How far a value has moved from the factory's: degrees for a temperature, else per cent. */
export function tuningDelta(unit: TunableUnit, value: number, factory: number): string {
  if (unit === "temp") return `${withSign(Math.round(value - factory))} °C`;
  const percent = (value / factory - 1) * 100;
  return `${withSign(Math.abs(percent) < 10 ? Math.round(percent * 10) / 10 : Math.round(percent))}%`;
}

export function toSliderPosition({ tunable, lo, hi }: TunableRange, value: number): number {
  const share = tunable.log ? Math.log(value / lo) / Math.log(hi / lo) : (value - lo) / (hi - lo);
  return SLIDER_STEPS * share;
}

export function fromSliderPosition({ tunable, lo, hi }: TunableRange, position: number): number {
  const share = position / SLIDER_STEPS;
  return tunable.log ? lo * (hi / lo) ** share : lo + (hi - lo) * share;
}

/** The cleanest number near `raw` that is a step from `old` in the direction of the move. */
function cleanValue(isTemperature: boolean, raw: number, old: number): number {
  const direction = Math.sign(raw - old);
  if (isTemperature) {
    const kelvin = Math.round(raw);
    return kelvin === Math.round(old) ? kelvin + direction : kelvin;
  }
  const moves = (value: number) => direction === 0 || Math.sign(value - old) === direction;
  const [three, four, six] = [3, 4, 6].map((digits) => Number(raw.toPrecision(digits)));
  if (moves(three)) return three;
  return moves(four) ? four : six;
}

/** The value at a slider's position, coming from `old`. `allowed` is the part of the range that is open now. */
export function sliderToValue(
  range: TunableRange,
  position: number,
  old: number,
  allowed: readonly [lo: number, hi: number],
): number {
  const { tunable, lo, hi } = range;
  let value: number;
  if (position <= 0) value = lo;
  else if (position >= SLIDER_STEPS) value = hi;
  else value = cleanValue(tunable.unit === "temp", fromSliderPosition(range, position), old);
  return clamp(value, ...allowed);
}

/** The override that a move of the slider leaves; undefined for the factory value. */
export function movedOverride(
  range: TunableRange,
  position: number,
  old: number,
  allowed: readonly [lo: number, hi: number],
): number | undefined {
  if (position === Math.round(toSliderPosition(range, range.def))) return undefined;
  const value = sliderToValue(range, position, old, allowed);
  return nearlyEqual(value, range.def) ? undefined : value;
}

/** A material with one property set, or put back to its factory value. What clashes with the edit gives way to it. */
export function editTuning(draft: MaterialTuning, id: string, key: string, value: number | undefined): MaterialTuning {
  const { [key]: _, ...overrides }: MaterialOverrides = draft[id] ?? {};
  if (value !== undefined) overrides[key] = value;
  return { [id]: {}, ...sanitizeTuning({ [id]: overrides }, key) };
}

/** The tuning with other values for the edited materials: none put them back to the factory's. */
export function withEdits(tuning: MaterialTuning, edits: MaterialTuning): MaterialTuning {
  const materials = Object.entries({ ...tuning, ...edits });
  return Object.fromEntries(materials.filter(([, overrides]) => Object.keys(overrides).length > 0));
}

/** The number of properties in which two maps differ, but for the rounding that storing them leaves. */
export function tuningDiffCount(a: MaterialTuning, b: MaterialTuning): number {
  let count = 0;
  for (const id of new Set([...Object.keys(a), ...Object.keys(b)])) {
    const [left, right] = [a[id] ?? {}, b[id] ?? {}];
    const keys = new Set([...Object.keys(left), ...Object.keys(right)]);
    // What stands on one side only is equal to nothing.
    for (const key of keys) if (!nearlyEqual(left[key], right[key])) count++;
  }
  return count;
}
