// Force fields: round barriers that hold off matter, and shield what is inside them from the other processes.
import type { SimState } from "../state/SimState";
import type { Shield } from "./types";
import type { Warp } from "./warp";

export class ForceField implements Shield {
  /** The scene has a generator. */
  present = false;
  /** Kinetic energy taken from matter since the run start, J. */
  absorbed = 0;
  /** The scene's warp drives; what they carry breaks a field. */
  warp: Warp | null = null;

  get on(): boolean {
    return false;
  }

  setScene(_state: SimState, _h: number): void {}

  reset(_state?: SimState): void {}

  /** Raises and lowers the fields; `devices` are those that have power. */
  power(_state: SimState, _devices: readonly number[]): void {}

  /** Pushes back what comes from outside. */
  barrier(_state: SimState, _dt: number): void {}

  blocks(_x1: number, _y1: number, _x2: number, _y2: number): boolean {
    return false;
  }

  ray(_x: number, _y: number, _dx: number, _dy: number, maxT: number): number {
    return maxT;
  }

  hit(_x: number, _y: number, _joules: number): void {}

  tear(_state: SimState, _x: number, _y: number, _r: number): void {}

  frame(_originX: number, _originY: number): number[] {
    return [];
  }
}
