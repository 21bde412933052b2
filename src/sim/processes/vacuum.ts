// Bubbles of false vacuum, which grow and erase everything inside them.
import type { SimState } from "../state/SimState";
import type { RemoveParticle } from "./types";

export class Vacuum {
  /** The scene has a generator. */
  present = false;

  get active(): boolean {
    return false;
  }

  setScene(_state: SimState, _h: number, _bounds: readonly [number, number, number, number]): void {}

  reset(): void {}

  /** Opens a bubble in the place of each device. */
  spawn(_state: SimState, _devices: readonly number[]): void {}

  /** Grows the bubbles by time on the screen; null when they follow simulated time. */
  screen(_seconds: number | null): void {}

  step(
    _state: SimState,
    _now: number,
    _remove: RemoveParticle,
    _eraseHoles: (x: number, y: number, r: number) => void,
  ): void {}

  frame(_originX: number, _originY: number): number[] {
    return [];
  }
}
