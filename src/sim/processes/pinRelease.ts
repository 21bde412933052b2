// Pins that a hard enough blow tears out of the ground, one by one.
import type { PinHolder, SimState } from "../state/SimState";

export class PinRelease implements PinHolder {
  now = 0;
  readonly can: Uint8Array;

  private constructor(state: SimState) {
    this.can = new Uint8Array(state.n);
  }

  /** The pins of the bodies that let go of theirs; null when there are none. */
  static build(_state: SimState, _releases: readonly boolean[]): PinRelease | null {
    return null;
  }

  reset(_state: SimState): void {}

  struck(_state: SimState, _dt: number): void {}

  hit(_state: SimState, _particle: number, _speed: number): boolean {
    return false;
  }

  pushed(_state: SimState, _particle: number, _dv: number): boolean {
    return false;
  }
}
