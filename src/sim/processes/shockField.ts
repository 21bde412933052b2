// The shock waves of detonations and of violent boiling heat the matter that they pass through.
import type { SimState } from "../state/SimState";
import type { GasGrid } from "./gasGrid";

export class ShockField {
  reset(): void {}

  /** Heats from the detonations of a substep (particle and joules of each); returns the joules spent. */
  applyDetonations(
    _state: SimState,
    _pairs: readonly number[],
    _h: number,
    _ambient: number,
    _uncoupledFraction: number,
  ): number {
    return 0;
  }

  /** Heats from bursts of vapour (particle, joules and speed of each); returns the joules spent, the gas gets the rest. */
  applyVapor(_state: SimState, _triples: readonly number[], _h: number, _ambient: number, _grid: GasGrid): number {
    return 0;
  }
}
