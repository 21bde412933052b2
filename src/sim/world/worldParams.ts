// The parameters of the world that the user can change while a scene runs.
import { SPALL_AMOUNT, SPALL_TEMP } from "../state/spallRules";

/** What each starts with. */
export const WORLD_PARAMS = {
  /** Downward acceleration, m/s²; every load takes the scene's. */
  gravity: 9.81,
  /** Heat created by plastic flow and contacts, as a multiple. */
  heatBoost: 1,
  /** Pace of the heat passes against simulated time. */
  heatRate: 1,
  /** Surface cooling, as a multiple. */
  coolingGain: 1,
  /** Share of the contact work that turns into heat. */
  contactHeat: 0.5,
  /** Bond strength of targets and projectiles, as a multiple; it counts from the next load. */
  strength: 1,
  projectileStrength: 1,
  /** How much events slow the playback down. */
  impactBrake: 2,
  /** Yield of explosives, as a multiple. */
  yieldScale: 1,
  /** Pull between liquid particles, m/s. */
  cohesionSpeed: 0.4,
  viscosity: 0.25,
  /** Plates throw flakes off their backs: 0 or 1. */
  spalling: 1,
  /** Least temperature of a fresh flake, K. */
  spallTemp: SPALL_TEMP,
  /** 0 to 1: how readily plates spall. */
  spallAmount: SPALL_AMOUNT,
  /** Plates hold a ring around the hole of a light projectile, and of a long rod: 0 or 1. */
  ring: 1,
  rodRing: 1,
  /** Detonations send shock waves through the air: 0 or 1. */
  airShock: 0,
  /** Wall-clock seconds before loose debris is gone; 0 for never. */
  debrisLife: 0,
  /** Loose debris is retired this far outside the scene, in scene spans. */
  farDebris: 2.5,
  /** Above 0, the same in view sizes outside the view. */
  farView: 0,
  /** Shock and heat of nuclear fireballs, as multiples. */
  nukeShock: 1,
  nukeHeat: 1,
} as const;

export type WorldParams = Record<keyof typeof WORLD_PARAMS, number>;

export function isWorldParam(key: string): key is keyof WorldParams {
  return Object.hasOwn(WORLD_PARAMS, key);
}

/** The gain of a nuclear fireball that a parameter asks for. */
export function fireballGain(value: number): number {
  return Number.isFinite(value) ? Math.min(3, Math.max(0, value)) : 1;
}

/** Least speed caps of some scenes, m/s: any scene, one with exotic matter or beams, and one where matter annihilates. */
export const LEAST_VCAP = 100;
export const EXOTIC_VCAP = 600;
export const ANTIMATTER_VCAP = 3500;
