// Antimatter, strange matter, hyper-acid and fusion cores, and the bursts that they cause.
import type { SimState } from "../state/SimState";
import type { MatterHooks, Shield } from "./types";

export class Unstable {
  /** The scene holds unstable matter. */
  present = false;
  active = false;
  /** Kinetic energy and heat given to matter since the run start, J. */
  work = 0;
  heated = 0;
  /** Fastest playback, simulated seconds per wall-clock second. */
  speedCap = Number.POSITIVE_INFINITY;
  /** A burst opened in this substep. */
  born = false;
  /** Downward acceleration, m/s², and length of the substep, s: set before every touch. */
  gravity = 9.81;
  stepDt = 0;
  shield: Shield | null = null;

  /** Antimatter or fusion cores exist. */
  get hasAnti(): boolean {
    return false;
  }

  get bursting(): boolean {
    return false;
  }

  setScene(
    _state: SimState,
    _h: number,
    _ambient: number,
    _bounds: readonly [number, number, number, number],
    _ground: number | null,
  ): void {}

  reset(_state?: SimState): void {}

  /** One substep of everything but the bursts. */
  touch(_state: SimState, _now: number, _hooks: MatterHooks, _fireballsActive: boolean): void {}

  /** The burst of two merged black holes. */
  openMerger(_state: SimState, _x: number, _y: number, _r: number, _hooks: MatterHooks): void {}

  /** Fires the fusion cores that devices belong to. */
  fuse(_state: SimState, _devices: readonly number[], _now: number, _hooks: MatterHooks): void {}

  /** Spreads the bursts. */
  burst(_state: SimState, _dt: number, _hooks: MatterHooks): void {}

  frame(_state: SimState, _originX: number, _originY: number): Float32Array | null {
    return null;
  }
}
