// The user's changes to material properties: what makes a map of them safe to use, and what they do to a material.
import { isRecord } from "../../../isRecord";
import { clamp } from "../../../numbers";
import { isSolid, type Material } from "../materials/material";
import {
  factoryMaterial,
  readTunable,
  TUNABLES_BY_KEY,
  type TunableRange,
  tunablesFor,
  writeTunable,
} from "./tunables";

/** Values in SI units by the key of their property. */
export type MaterialOverrides = Record<string, number>;
/** Overrides by material id. */
export type MaterialTuning = Record<string, MaterialOverrides>;

/** How much of a map is read. */
export const MAX_TUNED_MATERIALS = 512;
export const MAX_TUNED_KEYS = 64;

/** A solid's thermal diffusivity grows to at most this many times its factory value. */
const MAX_DIFFUSIVITY_RATIO = 4;
/** Relative rounding error that no rule takes for a violation. */
const SLACK = 1e-9;

/** A temperature that must stay below another one. */
interface Coupling {
  readonly lower: string;
  readonly upper: string;
  /** K */
  readonly gap: number;
}

const MELTS_BEFORE_IT_BOILS: Coupling = { lower: "meltingPoint", upper: "boilingPoint", gap: 25 };
const BLOWS_BEFORE_IT_MELTS: Coupling = { lower: "electric.threshold", upper: "meltingPoint", gap: 5 };

/** Lowering one of these makes a material easier to set off. */
const SENSITIVITIES = [
  "flammable.ignitionTemp",
  "energetic.tempSensitivity",
  "energetic.shockSensitivity",
  "energetic.jolt",
  "energetic.cookOff",
];

const UNTUNED: MaterialOverrides = {};

type Ranges = ReadonlyMap<string, TunableRange>;

/** An override this close to its factory value counts as none. */
export function nearlyEqual(value: number, factory: number): boolean {
  return Math.abs(value - factory) <= Math.abs(factory) * 1e-5;
}

function couplingsOf(material: Readonly<Material>): Coupling[] {
  const couplings: Coupling[] = [];
  if (!material.flammable && !material.energetic) couplings.push(MELTS_BEFORE_IT_BOILS);
  if (material.electric?.kind === "fuse") couplings.push(BLOWS_BEFORE_IT_MELTS);
  return couplings;
}

/** The overridden value, else the factory's, else 0. */
function effective(material: Readonly<Material>, overrides: MaterialOverrides, key: string): number {
  const tunable = TUNABLES_BY_KEY.get(key);
  return overrides[key] ?? (tunable && readTunable(material, tunable)) ?? 0;
}

/** Effective value against the factory's. */
function change(material: Readonly<Material>, overrides: MaterialOverrides, key: string): number {
  return effective(material, overrides, key) / effective(material, UNTUNED, key);
}

/** Heat capacity per volume against the factory's. */
function heatCapacityChange(material: Readonly<Material>, overrides: MaterialOverrides): number {
  return change(material, overrides, "density") * change(material, overrides, "specificHeat");
}

/** The conductivity at which the diffusivity reaches its limit, W/(m·K). */
function maxConductivity(material: Readonly<Material>, overrides: MaterialOverrides): number {
  return MAX_DIFFUSIVITY_RATIO * material.thermalConductivity * heatCapacityChange(material, overrides);
}

/** Moves a property to the value that a coupling needs; where its range does not reach, its override goes. */
function moveTo(overrides: MaterialOverrides, ranges: Ranges, key: string, value: number): void {
  delete overrides[key];
  const range = ranges.get(key);
  if (!range || value < range.lo * (1 - SLACK) || value > range.hi * (1 + SLACK)) return;
  const clamped = clamp(value, range.lo, range.hi);
  if (!nearlyEqual(clamped, range.def)) overrides[key] = clamped;
}

/** Mends the overrides of one material. The property that the user has just edited stays, its partner gives way. */
export function coupleTuning(
  material: Readonly<Material>,
  overrides: MaterialOverrides,
  ranges: Ranges,
  editedKey?: string,
): void {
  for (const { lower, upper, gap } of couplingsOf(material)) {
    const low = () => effective(material, overrides, lower);
    const high = () => effective(material, overrides, upper);
    const clash = () => low() > 0 && high() > 0 && low() > high() - gap + high() * SLACK;
    if (!clash()) continue;
    if (editedKey === lower) moveTo(overrides, ranges, upper, low() + gap);
    else moveTo(overrides, ranges, lower, high() - gap);
    if (clash()) delete overrides[lower];
    if (clash()) delete overrides[upper];
  }
  if (!isSolid(material) || material.thermalConductivity <= 0) return;
  const limit = maxConductivity(material, overrides);
  if (effective(material, overrides, "thermalConductivity") <= limit * (1 + SLACK)) return;
  if (nearlyEqual(limit, material.thermalConductivity)) delete overrides.thermalConductivity;
  else overrides.thermalConductivity = limit;
}

/** Keeps of one material's map what fits it, inside the ranges. */
function sanitizeOverrides(id: string, wanted: Record<string, unknown>, editedKey?: string): MaterialOverrides {
  const kept: MaterialOverrides = Object.create(null);
  const material = factoryMaterial(id);
  if (!material) return kept;
  const ranges: Ranges = new Map(tunablesFor(id).map((range) => [range.tunable.key, range]));
  for (const key of Object.keys(wanted).slice(0, MAX_TUNED_KEYS)) {
    const range = ranges.get(key);
    const value = wanted[key];
    if (!range || typeof value !== "number" || !Number.isFinite(value)) continue;
    const clamped = clamp(value, range.lo, range.hi);
    if (!nearlyEqual(clamped, range.def)) kept[key] = clamped;
  }
  coupleTuning(material, kept, ranges, editedKey);
  return kept;
}

/** The part of a map of any origin that is safe to store and to apply. */
export function sanitizeTuning(overrides: unknown, editedKey?: string): MaterialTuning {
  const tuning: MaterialTuning = Object.create(null);
  if (!isRecord(overrides)) return tuning;
  for (const id of Object.keys(overrides).slice(0, MAX_TUNED_MATERIALS)) {
    const wanted = overrides[id];
    if (!isRecord(wanted)) continue;
    const kept = sanitizeOverrides(id, wanted, editedKey);
    if (Object.keys(kept).length > 0) tuning[id] = kept;
  }
  return tuning;
}

/** The part of a property's range that the material's other overrides leave open. */
export function tunableRange(
  id: string,
  { tunable, lo, hi }: TunableRange,
  overrides = UNTUNED,
): [lo: number, hi: number] {
  const material = factoryMaterial(id);
  if (!material) return [lo, hi];
  let low = lo;
  let high = hi;
  for (const { lower, upper, gap } of couplingsOf(material)) {
    const below = effective(material, overrides, lower);
    const above = effective(material, overrides, upper);
    if (tunable.key === lower && above > 0) high = Math.min(high, above - gap);
    if (tunable.key === upper && below > 0) low = Math.max(low, below + gap);
  }
  if (tunable.key === "thermalConductivity") high = Math.min(high, maxConductivity(material, overrides));
  return [low, Math.max(low, high)];
}

/** The stress at which the material first gives way, Pa. */
function strength(material: Readonly<Material>, overrides: MaterialOverrides): number {
  return Math.min(effective(material, overrides, "tensileStrength"), effective(material, overrides, "yieldStrength"));
}

/** How many times slower the simulation may run with these overrides: at least 1. */
export function tuningSlowdown(id: string, overrides: MaterialOverrides | undefined): number {
  const material = factoryMaterial(id);
  if (!material || !overrides) return 1;
  const front = material.energetic?.mode === "detonate" ? change(material, overrides, "energetic.frontSpeed") : 1;
  if (!isSolid(material)) return Math.max(1, front);
  const stiffness = change(material, overrides, "youngModulus");
  const sound = Math.sqrt(stiffness / change(material, overrides, "density"));
  const factoryStrength = strength(material, UNTUNED);
  const strain = factoryStrength > 0 ? (stiffness * factoryStrength) / strength(material, overrides) : 1;
  return Math.max(1, 1 + 0.75 * (sound - 1), Math.sqrt(strain), front);
}

/** Whether the overrides make the material catch fire or go off more easily. */
export function tuningRaisesSensitivity(id: string, overrides: MaterialOverrides | undefined): boolean {
  const material = factoryMaterial(id);
  if (!material || !overrides || (!material.flammable && !material.energetic)) return false;
  return (
    SENSITIVITIES.some((key) => change(material, overrides, key) < 1) ||
    heatCapacityChange(material, overrides) < 1 - 1e-6
  );
}

/** The record as the user has tuned it: a copy, or the record itself when nothing is changed. */
export function tunedMaterial(material: Material, tuning: MaterialTuning): Material {
  const overrides = Object.hasOwn(tuning, material.id) ? Object.entries(tuning[material.id]) : [];
  if (overrides.length === 0) return material;
  const tuned = structuredClone(material);
  for (const [key, value] of overrides) {
    const tunable = TUNABLES_BY_KEY.get(key);
    if (tunable) writeTunable(tuned, tunable, value);
  }
  return tuned;
}

/** The number of overridden properties. */
export function tuningCount(tuning: MaterialTuning): number {
  return Object.values(tuning).reduce((count, overrides) => count + Object.keys(overrides).length, 0);
}
