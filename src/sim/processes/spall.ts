// Tears hot flakes off the back of a metal plate that a fast shot has struck.
import type { SimState } from "../state/SimState";

/** Tears off what leaves the plate faster than `speed` (m/s) and heats it to `flakeTemp` (K); returns how many particles. */
export function spallPass(_state: SimState, _flakeTemp: number, _speed: number): number {
  return 0;
}
