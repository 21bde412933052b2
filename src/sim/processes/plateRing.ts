// Gives metal plates the shear resistance that a lattice of a few particles across a projectile lacks.
import type { BakeInfo } from "../state/bakeInfo";
import type { SimState } from "../state/SimState";

export class PlateRing {
  setScene(_state: SimState, _info: BakeInfo): void {}

  /** Returns to the moment after `setScene`. */
  reset(): void {}

  /** Holds the plugs under slow shots. */
  pass(_state: SimState, _info: BakeInfo, _dt: number): void {}

  /** Holds the rings around the holes of rods. */
  passRod(
    _state: SimState,
    _info: BakeInfo,
    _dt: number,
    _firstContact: boolean,
    _rodOn: boolean,
    _ringOn: boolean,
  ): void {}
}
