// The flashes of blasts, and what stands in their light.
import type { SimState } from "../state/SimState";

export class BlastShadow {
  reset(_h: number): void {}

  note(_x: number, _y: number, _joules: number): void {}

  /** The number of lights, then for each its position, range, energy and how far it shines in every direction. */
  frame(_state: SimState, _advanced: boolean): Float32Array | null {
    return null;
  }
}
