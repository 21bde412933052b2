// Glowing plumes of the matter that boils away. They are only shown: nothing in the run feels them.
import type { SimState } from "../state/SimState";

export class Plumes {
  /** K */
  ambient = 293.15;

  reset(): void {}

  /** Takes the vapour of a heat pass: particle, joules, x and y velocity of each. */
  feed(_state: SimState, _vapour: readonly number[], _h: number): void {}

  step(_dt: number): void {}

  /** Sixteen numbers for each plume, null when there is none to see. */
  frame(_originX: number, _originY: number, _advanced: boolean): Float32Array | null {
    return null;
  }
}
