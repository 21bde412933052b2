// Blast waves in air: they load what stands in sight of a charge, and shadow what stands behind it.
import type { SimState } from "../state/SimState";

export class AirShock {
  /** Kinetic energy given to matter, J. */
  work = 0;
  /** Height of the ground line, m. */
  ground: number | null = null;

  get active(): boolean {
    return false;
  }

  reset(): void {}

  /** Takes the detonations of a substep: particle and joules of each. */
  collect(_state: SimState, _pairs: readonly number[]): void {}

  step(_state: SimState, _dt: number): void {}
}
