// What hot vapour and air do as their temperature rises: how much energy they swallow, and how they glow.
import { smoothstep } from "../../../numbers";
import type { Material } from "../../state/materials/material";

/** Share of the vapour that is ionised as it is shown, 0 to 1. */
export function ionisationLevel(temperature: number): number {
  return smoothstep(temperature, 5000, 13000);
}

/** Share of the light that hot gas gives by itself, however thin it is. */
export function hotGlowShare(temperature: number): number {
  return smoothstep(temperature, 5500, 11000);
}

/** The electrons of an atom leave one after the other: from and up to which temperature, and what each costs. */
const IONISATION_STEPS: readonly (readonly [low: number, high: number, weight: number])[] = [
  [5000, 13000, 1],
  [14000, 30000, 2.1],
  [32000, 65000, 3.9],
];

/** Energy that ionisation has taken, as a multiple of the vapour's first ionisation energy. */
export function ionisationEnergy(temperature: number): number {
  let energy = 0;
  for (const [low, high, weight] of IONISATION_STEPS) {
    if (low >= temperature) break;
    energy += weight * smoothstep(temperature, low, high);
  }
  return energy;
}

/** Energy that air takes as its molecules break up and its atoms ionise, J/kg. */
export function airEnergy(temperature: number): number {
  return 17e6 * smoothstep(temperature, 3500, 7500) + 5e7 * smoothstep(temperature, 9000, 25000);
}

/** Red, green and blue, 0 to 1. */
type Glow = readonly [number, number, number];

const COPPER: Glow = [0.35, 1, 0.55];
const URANIUM: Glow = [1, 0.94, 0.78];
const ALUMINIUM: Glow = [0.86, 0.84, 1];
const TUNGSTEN: Glow = [1, 0.95, 0.84];
const PALE: Glow = [0.94, 0.96, 1];
const WATER: Glow = [1, 0.55, 0.66];

const MATERIAL_GLOW: ReadonlyMap<string, Glow> = new Map([
  ["copper", COPPER],
  ["wire_red", COPPER],
  ["wire_blue", COPPER],
  ["ground", COPPER],
  ["electromagnet", COPPER],
  ["brass", [0.42, 0.95, 0.78]],
  ["lead", [0.74, 0.64, 1]],
  ["tungsten", TUNGSTEN],
  ["wc", TUNGSTEN],
  ["du", URANIUM],
  ["u235", URANIUM],
  ["pu239", [1, 0.88, 0.78]],
  ["al_5083", ALUMINIUM],
  ["al_6061", ALUMINIUM],
  ["al_7075", ALUMINIUM],
  ["magnesium", [1, 1, 1]],
  ["titanium", [0.8, 0.9, 1]],
  ["tantalum", PALE],
  ["beryllium", PALE],
  ["zirconia", PALE],
  ["alumina", [1, 0.8, 0.5]],
  ["mercury", [0.6, 0.76, 1]],
  ["b4c", [0.5, 1, 0.4]],
  ["sic", [0.85, 0.9, 1]],
  ["water", WATER],
  ["ice", WATER],
  ["blood", WATER],
  ["gelatin", WATER],
]);

/** The colour in which a material's vapour glows. */
export function plumeGlow({ id, vaporizationHeat, boilingPoint }: Material): Glow {
  const own = MATERIAL_GLOW.get(id);
  if (own) return own;
  if (vaporizationHeat) return [1, 0.9, 0.72];
  return boilingPoint < 1100 ? [1, 0.6, 0.28] : [1, 0.72, 0.36];
}
