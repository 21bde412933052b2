// The parameters of the world that the user can change while a scene runs.
import { SPALL_AMOUNT, SPALL_TEMP } from "../state/spallRules";

export interface WorldParams {
  /** Downward acceleration, m/s²; every load takes the scene's. */
  gravity: number;
  /** Heat created by plastic flow and contacts, as a multiple. */
  heatBoost: number;
  /** Pace of the heat passes against simulated time. */
  heatRate: number;
  /** Surface cooling, as a multiple. */
  coolingGain: number;
  /** Share of the contact work that turns into heat. */
  contactHeat: number;
  /** Bond strength of targets and projectiles, as a multiple; a change bakes the scene anew. */
  strength: number;
  projectileStrength: number;
  /** How much events slow the playback down. */
  impactBrake: number;
  /** Yield of explosives, as a multiple. */
  yieldScale: number;
  /** Pull between liquid particles, m/s. */
  cohesionSpeed: number;
  viscosity: number;
  /** Plates throw flakes off their backs: 0 or 1. */
  spalling: number;
  /** Least temperature of a fresh flake, K. */
  spallTemp: number;
  /** 0 to 1: how readily plates spall. */
  spallAmount: number;
  /** Plates hold a ring around the hole of a light projectile, and of a long rod: 0 or 1. */
  ring: number;
  rodRing: number;
  /** Detonations send shock waves through the air: 0 or 1. */
  airShock: number;
  /** Wall-clock seconds before loose debris is gone; 0 for never. */
  debrisLife: number;
  /** Loose debris is retired this far outside the scene, in scene spans. */
  farDebris: number;
  /** Above 0, the same in view sizes outside the view. */
  farView: number;
  /** Shock and heat of nuclear fireballs, as multiples. */
  nukeShock: number;
  nukeHeat: number;
}

export const WORLD_PARAMS: Readonly<WorldParams> = {
  gravity: 9.81,
  heatBoost: 1,
  heatRate: 1,
  coolingGain: 1,
  contactHeat: 0.5,
  strength: 1,
  projectileStrength: 1,
  impactBrake: 2,
  yieldScale: 1,
  cohesionSpeed: 0.4,
  viscosity: 0.25,
  spalling: 1,
  spallTemp: SPALL_TEMP,
  spallAmount: SPALL_AMOUNT,
  ring: 1,
  rodRing: 1,
  airShock: 0,
  debrisLife: 0,
  farDebris: 2.5,
  farView: 0,
  nukeShock: 1,
  nukeHeat: 1,
};

const WORLD_PARAM_KEYS: ReadonlySet<string> = new Set(Object.keys(WORLD_PARAMS));

export function isWorldParam(key: string): key is keyof WorldParams {
  return WORLD_PARAM_KEYS.has(key);
}

/** The gain of a nuclear fireball that a parameter asks for. */
export function fireballGain(value: number): number {
  return Number.isFinite(value) ? Math.min(3, Math.max(0, value)) : 1;
}

/** Least speed caps of some scenes, m/s: any scene, one with exotic matter or beams, and one where matter annihilates. */
export const LEAST_VCAP = 100;
export const EXOTIC_VCAP = 600;
export const ANTIMATTER_VCAP = 3500;
