// The material properties that the user may change, each within a range that follows from its factory value.
import { type ElectricKind, isBrittle, isSolid, type Material } from "../materials/material";
import { FACTORY_MATERIALS, MATERIAL_INDEX } from "../materials/materials";

export type TunableGroup =
  "structure" | "fracture" | "contact" | "heat" | "fire" | "explosive" | "nuclear" | "electric";

/** How a value is shown; it is always kept in SI units. */
export type TunableUnit =
  | "density"
  | "stress"
  /** Shown in per cent. */
  | "strain"
  /** Pa·√m */
  | "toughness"
  | "speed"
  | "plain"
  | "seconds"
  | "specificHeat"
  | "conductivity"
  | "temp"
  | "energyKg"
  | "perMetre"
  /** 1/(kg·s) */
  | "perKgS"
  /** Shown as a factor. */
  | "ratio"
  | "volts"
  | "energyArea"
  | "capArea"
  | "joules"
  | "watts"
  | "accel"
  | "length"
  /** V/m */
  | "field";

/** The lowest and the highest value allowed, or null when the material does not offer the property. */
type RangeRule = (value: number, material: Readonly<Material>) => readonly [lo: number, hi: number] | null;

export interface Tunable<Key = string> {
  /**
   * Path of the property in a material: a field, or a block and a field. Behind an "@" stands the name of a variant
   * that writes the same field under another range.
   */
  readonly key: Key;
  readonly block: string | null;
  /** The variant included. */
  readonly field: string;
  readonly group: TunableGroup;
  readonly unit: TunableUnit;
  /** The slider moves on a logarithmic scale. */
  readonly log: boolean;
  readonly range: RangeRule;
  /** A change may slow the simulation. */
  readonly slows?: true;
}

/** A property of one material, with its factory value and its range. */
export interface TunableRange {
  readonly tunable: ListedTunable;
  readonly def: number;
  readonly lo: number;
  readonly hi: number;
}

/** No solid melts or boils below 50 °C: a warm day would be enough. */
const TUNING_TEMP_FLOOR = 323.15;

function scaleRange(low: number, high: number): RangeRule {
  return (value) => [low * value, high * value];
}

/** The low end stays above the floor, unless the factory value itself lies below it. */
function scaleRangeWithFloor(low: number, high: number, floor: number): RangeRule {
  return (value) => [Math.max(low * value, Math.min(value, floor)), high * value];
}

/** Between a floor and a ceiling, which gives way to a factory value above it. */
function boundedRange(low: number, high: number, floor: number, ceiling: number): RangeRule {
  return (value) => [Math.max(floor, low * value), Math.max(value, Math.min(ceiling, high * value))];
}

/** K; no temperature is raised beyond 20,000. */
function temperatureRange(low: number): RangeRule {
  return (value) => [Math.max(0.7 * value, Math.min(value, low)), Math.min(1.5 * value, Math.max(value, 20000))];
}

function solidOnly(rule: RangeRule): RangeRule {
  return (value, material) => (isSolid(material) ? rule(value, material) : null);
}

/** Fuels and explosives react before they boil. */
function inertOnly(rule: RangeRule): RangeRule {
  return (value, material) => (material.flammable || material.energetic ? null : rule(value, material));
}

function partOnly(kinds: readonly ElectricKind[], rule: RangeRule): RangeRule {
  return (value, material) =>
    material.electric && kinds.includes(material.electric.kind) ? rule(value, material) : null;
}

function ductileOnly(rule: RangeRule): RangeRule {
  return (value, material) => (isBrittle(material) ? null : rule(value, material));
}

const weibullRange: RangeRule = (value) => [Math.max(2, 0.5 * value), Math.min(40, 2 * value)];

/** Such strengths stand for "never yields". */
const yieldRange: RangeRule = (value) => (value >= 1e11 ? null : [0.25 * value, 4 * value]);

const frontSpeedRange: RangeRule = (value, material) =>
  material.energetic?.mode === "detonate" ? [0.5 * value, 2 * value] : [0.25 * value, 4 * value];

export function defineTunable<Key extends string>(
  key: Key,
  group: TunableGroup,
  unit: TunableUnit,
  log: boolean,
  range: RangeRule,
  slows = false,
): Tunable<Key> {
  const dot = key.indexOf(".");
  const block = dot < 0 ? null : key.slice(0, dot);
  return { key, block, field: key.slice(dot + 1), group, unit, log, range, ...(slows && { slows }) };
}

/** In the order in which they are shown. */
const MATERIAL_TUNABLES = [
  defineTunable("density", "structure", "density", true, scaleRange(0.5, 2), true),
  defineTunable("youngModulus", "structure", "stress", true, solidOnly(scaleRange(0.5, 2)), true),
  defineTunable("yieldStrength", "structure", "stress", true, ductileOnly(yieldRange), true),
  defineTunable("tensileStrength", "structure", "stress", true, scaleRange(0.25, 4), true),
  defineTunable("compressiveStrength", "structure", "stress", true, solidOnly(scaleRange(0.25, 4))),
  defineTunable("ductility", "fracture", "strain", true, solidOnly(ductileOnly(boundedRange(0.25, 3, 0.02, 8)))),
  defineTunable("fractureToughness", "fracture", "toughness", true, solidOnly(scaleRange(0.25, 4))),
  defineTunable("crackSpeed", "fracture", "speed", true, solidOnly(scaleRange(0.25, 4))),
  defineTunable("weibullModulus", "fracture", "plain", true, solidOnly(weibullRange)),
  defineTunable("friction", "contact", "plain", false, boundedRange(0.25, 2.5, 0, 1.2)),
  defineTunable("damping", "contact", "plain", true, solidOnly(boundedRange(0.25, 2, 0, 1))),
  defineTunable("sticky.adhesion", "contact", "seconds", true, scaleRange(0.25, 4)),
  defineTunable("sticky.viscosity", "contact", "seconds", true, scaleRange(0.25, 4)),
  defineTunable("specificHeat", "heat", "specificHeat", true, scaleRange(0.5, 2)),
  defineTunable("thermalConductivity", "heat", "conductivity", true, solidOnly(scaleRange(0.25, 4))),
  defineTunable("meltingPoint", "heat", "temp", false, solidOnly(temperatureRange(TUNING_TEMP_FLOOR))),
  defineTunable("boilingPoint", "heat", "temp", false, inertOnly(temperatureRange(TUNING_TEMP_FLOOR))),
  defineTunable("vaporizationHeat", "heat", "energyKg", true, inertOnly(scaleRange(0.25, 4))),
  defineTunable("flammable.ignitionTemp", "fire", "temp", false, temperatureRange(373.15), true),
  defineTunable("flammable.heatOfCombustion", "fire", "energyKg", true, scaleRange(0.25, 4)),
  defineTunable("flammable.burnDuration", "fire", "seconds", true, scaleRange(0.25, 4)),
  defineTunable("flammable.spreadFactor", "fire", "plain", false, boundedRange(0.25, 2, 0.05, 1)),
  defineTunable("flammable.flameSpeed", "fire", "speed", true, scaleRange(0.25, 4)),
  defineTunable("energetic.energyPerKg", "explosive", "energyKg", true, scaleRange(0.25, 4)),
  defineTunable("energetic.frontSpeed", "explosive", "speed", true, frontSpeedRange, true),
  defineTunable("energetic.tempSensitivity", "explosive", "temp", false, temperatureRange(343.15), true),
  defineTunable("energetic.shockSensitivity", "explosive", "speed", true, scaleRangeWithFloor(0.25, 4, 8), true),
  defineTunable("energetic.ddtPressure", "explosive", "stress", true, scaleRange(0.25, 4)),
  defineTunable("energetic.jolt", "explosive", "speed", true, scaleRangeWithFloor(0.25, 4, 5), true),
  defineTunable("energetic.cookOff", "explosive", "seconds", true, scaleRange(0.25, 4), true),
  defineTunable("nuclear.fissionSigma", "nuclear", "perMetre", true, scaleRange(0.5, 2)),
  defineTunable("nuclear.neutronYield", "nuclear", "plain", false, boundedRange(0.7, 1.4, 0.7, 4)),
  defineTunable("nuclear.energyPerKg", "nuclear", "energyKg", true, scaleRange(0.25, 4)),
  defineTunable("nuclear.spontaneous", "nuclear", "perKgS", true, scaleRange(0.25, 4)),
  defineTunable("nuclear.armDensity", "nuclear", "ratio", false, boundedRange(0.85, 1.25, 1.05, 2)),
  defineTunable("nuclear.crushSpeed", "nuclear", "speed", true, scaleRangeWithFloor(0.25, 4, 10)),
  defineTunable("nuclear.reflectSigma", "nuclear", "perMetre", true, scaleRange(0.25, 4)),
  defineTunable("nuclear.absorbSigma", "nuclear", "perMetre", true, scaleRange(0.25, 4)),
  defineTunable("electric.voltage", "electric", "volts", true, scaleRange(0.25, 4)),
  defineTunable("electric.energyPerArea", "electric", "energyArea", true, scaleRange(0.25, 4)),
  defineTunable("electric.capacitancePerArea", "electric", "capArea", true, scaleRange(0.25, 4)),
  defineTunable("electric.fireEnergy", "electric", "joules", true, scaleRange(0.25, 4)),
  defineTunable("electric.firePower", "electric", "watts", true, scaleRange(0.25, 4)),
  defineTunable("electric.pulse", "electric", "joules", true, scaleRange(0.25, 4)),
  defineTunable("electric.nominalPower", "electric", "watts", true, scaleRange(0.25, 4)),
  defineTunable("electric.force", "electric", "accel", true, scaleRange(0.25, 4)),
  defineTunable("electric.speed", "electric", "speed", true, scaleRange(0.25, 4)),
  defineTunable("electric.range", "electric", "length", true, scaleRange(0.5, 2)),
  defineTunable("electric.dielectric", "electric", "field", true, scaleRange(0.25, 4)),
  defineTunable("electric.insulationLimit", "electric", "temp", false, partOnly(["wire"], temperatureRange(373.15))),
  defineTunable(
    "electric.threshold",
    "electric",
    "temp",
    false,
    partOnly(["fuse", "thermal"], temperatureRange(TUNING_TEMP_FLOOR)),
  ),
  defineTunable(
    "electric.threshold@inertia",
    "electric",
    "speed",
    true,
    partOnly(["inertia"], scaleRangeWithFloor(0.25, 4, 5)),
  ),
] as const;

type ListedTunable = (typeof MATERIAL_TUNABLES)[number];

export const TUNABLES_BY_KEY: ReadonlyMap<string, ListedTunable> = new Map(
  MATERIAL_TUNABLES.map((tunable) => [tunable.key, tunable]),
);

/** The field without the name of its variant. */
function tunableField({ field }: Tunable): string {
  const at = field.indexOf("@");
  return at < 0 ? field : field.slice(0, at);
}

/** The record or the block of it that holds the property. */
function tunableHome(material: Readonly<Material>, { block }: Tunable): object | null {
  const home: unknown = block === null ? material : Reflect.get(material, block);
  return typeof home === "object" ? home : null;
}

/** Undefined when the material lacks the property. */
export function readTunable(material: Readonly<Material>, tunable: Tunable): number | undefined {
  const home = tunableHome(material, tunable);
  const value: unknown = home && Reflect.get(home, tunableField(tunable));
  return typeof value === "number" ? value : undefined;
}

/** Does nothing when the material lacks the block. */
export function writeTunable(material: Material, tunable: Tunable, value: number): void {
  const home = tunableHome(material, tunable);
  if (home) Reflect.set(home, tunableField(tunable), value);
}

export function isPositiveNumber(value: unknown): value is number {
  return typeof value === "number" && value > 0 && value < Number.POSITIVE_INFINITY;
}

/** The record as built, untouched by any tuning; null for an unknown id. */
export function factoryMaterial(id: string): Readonly<Material> | null {
  const index = MATERIAL_INDEX.get(id);
  return index === undefined ? null : FACTORY_MATERIALS[index];
}

/** What the user may change about a material. It follows from the factory values alone, never from other changes. */
export function tunablesFor(id: string): TunableRange[] {
  const material = factoryMaterial(id);
  if (!material) return [];
  const ranges: TunableRange[] = [];
  for (const tunable of MATERIAL_TUNABLES) {
    const def = readTunable(material, tunable);
    if (!isPositiveNumber(def)) continue;
    const range = tunable.range(def, material);
    if (!range) continue;
    const [lo, hi] = range;
    if (lo > 0 && lo <= def && def <= hi && hi > lo && Number.isFinite(hi)) ranges.push({ tunable, def, lo, hi });
  }
  return ranges;
}

/** Null when the material does not offer the property. */
export function factoryValue(id: string, key: string): number | null {
  return tunablesFor(id).find(({ tunable }) => tunable.key === key)?.def ?? null;
}
