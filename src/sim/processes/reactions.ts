// Fire and detonation, particle by particle: what sets matter off, how the front runs through it, and where its energy
// goes.
import type { SimState } from "../state/SimState";
import type { GasGrid } from "./gasGrid";

export interface ReactionParams {
  /** K */
  ambient: number;
  /** Share of a detonation's energy that goes into the gas. */
  blastFraction: number;
  yieldScale: number;
}

export const REACTION_DEFAULTS: Readonly<ReactionParams> = { ambient: 293.15, blastFraction: 0.9, yieldScale: 1 };

/** What has burned and detonated since the run start; energies in J. */
export interface ReactionStats {
  ignitions: number;
  /** Detonations that a trigger started; particles that a front reached don't count. */
  detonations: number;
  /** Particles that burn. */
  burning: number;
  /** Particles whose detonation is still to come. */
  reactingLeft: number;
  /** The same without delay trains. */
  fastLeft: number;
  released: number;
  /** Detonation energy that went neither into the gas nor into shock heat. */
  uncoupled: number;
  shockHeat: number;
  /** Heat given to particles by combustion. */
  heated: number;
  /** Kinetic energy that consumed particles left to the gas. */
  consumedKE: number;
  /** The detonations of this substep: particle and joules of each. */
  blasts: number[] | null;
}

export function newReactionStats(): ReactionStats {
  return {
    ignitions: 0,
    detonations: 0,
    burning: 0,
    reactingLeft: 0,
    fastLeft: 0,
    released: 0,
    uncoupled: 0,
    shockHeat: 0,
    heated: 0,
    consumedKE: 0,
    blasts: null,
  };
}

/** One substep of ignition, burning and detonation; `now` is the simulated time at its end. */
export function reactStep(
  _state: SimState,
  _dt: number,
  _now: number,
  _grid: GasGrid,
  _params: ReactionParams,
  _stats: ReactionStats,
): void {}

/** Fires the impact fuzes whose speed has jumped. */
export function fuzePass(_state: SimState, _dt: number, _now: number, _stats: ReactionStats): void {}

/** Sets a particle burning at the given temperature or above; false when it can't burn. */
export function ignite(_state: SimState, _particle: number, _temperature: number, _stats: ReactionStats): boolean {
  return false;
}

/** Lets a particle detonate at the given time; false when it can't, or is about to already. */
export function startReacting(_state: SimState, _particle: number, _time: number): boolean {
  return false;
}

/** Detonates a particle in the coming reaction pass; false when it can't, or is about to already. */
export function detonateNow(_state: SimState, _particle: number, _now: number, _stats: ReactionStats): boolean {
  return false;
}
