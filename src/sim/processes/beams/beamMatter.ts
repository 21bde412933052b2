// What the beam weapons share: their table of materials, what it costs them to heat matter, and the heating itself.
import type { BeamWeapon } from "../../state/materials/electricKinds";
import { FACTORY_MATERIALS, materialIndex } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import type { Shield, TriggerHooks } from "../types";

/** Energy that turns steel into vapour, J/m³: budgets count how many particles of steel they could vaporise. */
const STEEL_VAPOR_ENERGY = 7850 * 7435270;
const LEAST_VAPOR_COST = 0.02;
const LEAST_HEAT_COST = 0.005;
/** Matter that is to leave as vapour is heated so far beyond what that takes, K. */
const VAPOR_MARGIN = 50;

/** By material index. The user's tuning doesn't reach the beams. */
export const DENSITY = Float64Array.from(FACTORY_MATERIALS, ({ density }) => density);
const SPECIFIC_HEAT = Float64Array.from(FACTORY_MATERIALS, ({ specificHeat }) => specificHeat);
const VAPOR_HEAT = Float64Array.from(FACTORY_MATERIALS, ({ vaporizationHeat }) => vaporizationHeat ?? 0);
export const MELTING_POINT = Float64Array.from(FACTORY_MATERIALS, ({ meltingPoint }) => meltingPoint);
export const BOILING_POINT = Float64Array.from(FACTORY_MATERIALS, ({ boilingPoint }) => boilingPoint);
export const IS_CLEAR = Uint8Array.from(FACTORY_MATERIALS, ({ alpha }) => (alpha < 0.85 ? 1 : 0));
export const IS_ORGANIC = Uint8Array.from(FACTORY_MATERIALS, ({ category }) => (category === "organic" ? 1 : 0));
const IS_ENERGETIC = Uint8Array.from(FACTORY_MATERIALS, ({ energetic }) => (energetic ? 1 : 0));
const IS_FLAMMABLE = Uint8Array.from(FACTORY_MATERIALS, ({ flammable }) => (flammable ? 1 : 0));
/** Gives off neutrons when it is irradiated. */
export const IS_FISSILE = Uint8Array.from(FACTORY_MATERIALS, ({ nuclear }, index) =>
  (nuclear && nuclear.fissionSigma > 0) || index === materialIndex("beryllium") ? 1 : 0,
);

/** A laser, gamma emitter or plasma gun of the scene. */
export interface Emitter {
  readonly device: number;
  readonly kind: BeamWeapon;
  /** Its particles, where they were when the scene was loaded, and the direction in which it pointed then. */
  readonly members: Int32Array;
  readonly startX: Float64Array;
  readonly startY: Float64Array;
  readonly aim: readonly [number, number];
  /** Turn in which it was switched on last. */
  on: number;
  /** 1 with a battery or capacitor, 2 with a high-voltage generator. */
  mode: number;
  /** Muzzle and direction. */
  x: number;
  y: number;
  dx: number;
  dy: number;
  /** How far its beam comes, and how wide it is itself, m. */
  reach: number;
  across: number;
  cutting: boolean;
  /** Time that a laser has shone since it last took matter away, s. */
  shone: number;
}

/** What the beams of a scene have in common. */
export class BeamScene {
  /** Energy given to particles since the run start, J. */
  work = 0;
  /** The force fields that stop beams. */
  shield: Shield | null = null;
  /** Lattice spacing, and a length that leads out of the scene from everywhere, m. */
  h = 0.001;
  diag = 1;
  /** Counts the substeps in which beams were active. */
  turn = 0;
}

/** Share of a particle of steel's vapour energy that vaporises this particle. */
export function vaporCost({ matId, temp }: SimState, particle: number): number {
  const material = matId[particle];
  const rise = Math.max(BOILING_POINT[material] - temp[particle], 0);
  const energy = DENSITY[material] * (SPECIFIC_HEAT[material] * rise + VAPOR_HEAT[material]);
  return Math.max(LEAST_VAPOR_COST, energy / STEEL_VAPOR_ENERGY);
}

/** The same for heating it to a temperature; 0 when it is hotter already. */
export function heatCost({ matId, temp }: SimState, particle: number, target: number): number {
  const from = temp[particle];
  if (from >= target) return 0;
  const material = matId[particle];
  const boiling = BOILING_POINT[material];
  const rise = Math.min(target, boiling) - Math.min(from, boiling);
  const vapor = target > boiling && boiling >= from ? VAPOR_HEAT[material] : 0;
  const energy = DENSITY[material] * (SPECIFIC_HEAT[material] * rise + vapor);
  return Math.max(LEAST_HEAT_COST, energy / STEEL_VAPOR_ENERGY);
}

/** Temperature at which matter leaves as vapour, K. */
export function vaporTemp(material: number): number {
  const latent = SPECIFIC_HEAT[material] > 0 ? VAPOR_HEAT[material] / SPECIFIC_HEAT[material] : 0;
  return BOILING_POINT[material] + latent + VAPOR_MARGIN;
}

/** Heats a colder particle to a temperature, K. */
export function heatTo(beams: BeamScene, state: SimState, particle: number, target: number): void {
  const { temp, invHeatCap, chunkOf, chunkThermal, chunkStamp } = state;
  if (!(target > temp[particle])) return;
  beams.work += (target - temp[particle]) / Math.max(invHeatCap[particle], 1e-30);
  temp[particle] = target;
  if (target > state.hottest) state.hottest = target;
  chunkThermal[chunkOf[particle]] = 1;
  chunkStamp[chunkOf[particle]] = state.renderFrame;
}

/** Sets off an explosive, or lights what burns. */
export function trigger({ matId }: SimState, particle: number, hooks: TriggerHooks): void {
  if (IS_ENERGETIC[matId[particle]] === 1) hooks.detonate(particle);
  else if (IS_FLAMMABLE[matId[particle]] === 1) hooks.ignite(particle);
}

/** The device that a particle belongs to, −1 for none. */
export function deviceOf({ eOf, eDev }: SimState, particle: number): number {
  return eOf[particle] < 0 ? -1 : eDev[eOf[particle]];
}

/** A draw from [0, 1) that two whole numbers decide. */
export function beamHash(a: number, b: number): number {
  let n = Math.imul(a ^ 739982445, 695872825) ^ Math.imul(b + 1374496523, 1821285621);
  n = Math.imul(n ^ (n >>> 15), 2246822507);
  n ^= n >>> 13;
  return (n >>> 0) / 2 ** 32;
}
