// How hot gas spreads, cools and pushes.
import { SIM_DEFAULTS } from "../../../scene/geometry";

export interface GasParams {
  /** K */
  ambient: number;
  /** Time in which all gas cools away, s. */
  decayTime: number;
  /** Time in which a fully open cell under full pressure leaks out, s. */
  ventTime: number;
  /** Pressure at which leakage reaches its full rate, Pa. */
  ventPressure: number;
  /** Ceiling of the pressure that pushes matter, Pa. */
  maxPressure: number;
  /** Spreading speed of weak gas, m/s. */
  spreadSpeed: number;
  /** Pressure from which gas counts as a strong blast, Pa. */
  strongPressure: number;
  /** Blast speed at `maxPressure`, m/s. */
  blastSpeed: number;
  blastSpeedMax: number;
  /** A blast keeps up with the matter that it drives, times this. */
  blastFollow: number;
  /** Time constant of the faster leakage once there has been a blast, s. */
  blastVentTime: number;
}

export const GAS_DEFAULTS: Readonly<GasParams> = {
  ambient: SIM_DEFAULTS.ambientTemp,
  decayTime: 0.02,
  ventTime: 4e-4,
  ventPressure: 5e7,
  maxPressure: 1e10,
  spreadSpeed: 1200,
  strongPressure: 3e8,
  blastSpeed: 250,
  blastSpeedMax: 4000,
  blastFollow: 1.5,
  blastVentTime: 1.5e-4,
};
