// Matter that soaks up blows and throws their energy back in one pulse.
import type { SimState } from "../state/SimState";

export class Kinetic {
  present = false;
  /** Kinetic energy and heat given by pulses, and kinetic energy taken in, since the run start, J. */
  work = 0;
  heated = 0;
  absorbed = 0;
  /** The same of the last substep, J. */
  stepWork = 0;
  stepAbsorbed = 0;
  /** A pulse was fired in the last substep. */
  born = false;

  get pulsing(): boolean {
    return false;
  }

  /** Longest next time step, s. */
  get dtCap(): number {
    return Number.POSITIVE_INFINITY;
  }

  setScene(_state: SimState, _h: number): void {}

  reset(): void {}

  step(_state: SimState, _dt: number, _now: number): void {}

  frame(_originX: number, _originY: number, _now: number): number[] {
    return [];
  }
}
