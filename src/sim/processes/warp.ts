// Warp drives, which speed up the whole body that they are built into.
import type { SimState } from "../state/SimState";

/** m/s */
export const WARP_MAX_SPEED = 3e4;

export class Warp {
  /** The scene has a drive. */
  present = false;
  /** Kinetic energy given to bodies since the run start, J. */
  work = 0;
  /** Fastest playback, simulated seconds per wall-clock second. */
  speedCap = Number.POSITIVE_INFINITY;

  get on(): boolean {
    return false;
  }

  /** A drive that is on carries the body. */
  carries(_body: number): boolean {
    return false;
  }

  setScene(_state: SimState): void {}

  reset(): void {}

  /** One substep; `devices` are those that have power. */
  power(_state: SimState, _devices: readonly number[], _dt: number): void {}

  frame(_originX: number, _originY: number): number[] {
    return [];
  }
}
