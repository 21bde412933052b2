// Heat moves along bonds and out of surfaces, and matter that gets hot enough melts and boils away.
import type { SimState } from "../state/SimState";
import type { GasGrid } from "./gasGrid";

/** The highest temperature of matter that can't boil away, K. */
export const TEMP_CAP = 2e4;

export interface HeatParams {
  /** K */
  ambient: number;
  coolingGain: number;
  gas: GasGrid | null;
  /** 1 for particles whose vapour stays at rest: dormant shaped-charge jets. */
  stillVapor: Uint8Array | null;
  /** Vapour goes into the gas without velocity. */
  windless: boolean;
  /** Records of the particles that boiled away: particle, joules. */
  flashSink: number[] | null;
  /** Particle, joules kept for shock heating, speed in m/s. */
  shockSink: number[] | null;
  /** Particle, joules, x and y velocity of the vapour in m/s. */
  vaporSink: number[] | null;
}

/** What has melted and boiled since the run start; energies in J. */
export interface HeatStats {
  melted: number;
  vaporized: number;
  /** Lost by surface cooling. */
  cooled: number;
  /** Vapour energy given to the gas. */
  vaporEnergy: number;
  /** Kinetic energy of vaporised particles, and the part of it that went into the gas. */
  vaporKE: number;
  vaporKEToGas: number;
}

export function newHeatStats(): HeatStats {
  return { melted: 0, vaporized: 0, cooled: 0, vaporEnergy: 0, vaporKE: 0, vaporKEToGas: 0 };
}

/** Conducts heat along the bonds for `dt` seconds. */
export function conductHeat(_state: SimState, _dt: number): void {}

/** Cools, melts and boils the matter of hot chunks over `dt` seconds. */
export function phaseStep(_state: SimState, _dt: number, _params: HeatParams, _stats: HeatStats): void {}

/** Takes a particle that has turned to vapour out of the run. */
export function vaporizeParticle(
  _state: SimState,
  _particle: number,
  _eventValue: number,
  _temperature: number,
  _stats: HeatStats,
): void {}
