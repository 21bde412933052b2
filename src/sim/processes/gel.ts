// Sticky matter: it clings to what it lies on and runs slowly.
import type { SimState } from "../state/SimState";

export class Gel {
  /** Sticky matter is left. */
  present = false;

  setScene(_state: SimState): void {}

  reset(): void {}

  /** One substep, after contacts; with `gasActive`, gas is pushing matter. */
  pass(_state: SimState, _dt: number, _gasActive: boolean): void {}
}
