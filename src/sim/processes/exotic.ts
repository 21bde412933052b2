// Black holes, which swallow what comes near, and dense matter, which destroys what it touches.
import type { SimState } from "../state/SimState";
import type { RemoveParticle, Shield, TriggerHooks } from "./types";

/** Two holes have become one. */
export interface MergeNote {
  readonly x: number;
  readonly y: number;
  readonly r: number;
}

export class Exotic {
  /** The scene can show black holes or holds dense matter. */
  present = false;
  active = false;
  /** Kinetic energy given to matter since the run start, J. */
  work = 0;
  /** Longest next time step, s. */
  dtCap = Number.POSITIVE_INFINITY;
  /** Mergers of black holes; whoever opens their bursts empties the list. */
  readonly merged: MergeNote[] = [];
  shield: Shield | null = null;

  get holeOpen(): boolean {
    return false;
  }

  setScene(_state: SimState, _h: number, _ambient: number): void {}

  reset(): void {}

  /** Opens a black hole in the place of each device. */
  spawn(_state: SimState, _devices: readonly number[], _now: number): void {}

  /** Dense matter destroys what touches it. */
  cut(_state: SimState, _remove: RemoveParticle, _hooks: TriggerHooks): void {}

  /** Black holes and dense matter pull. */
  pull(_state: SimState, _dt: number, _now: number, _remove: RemoveParticle): void {}

  /** Removes the black holes inside a circle. */
  eraseInside(_x: number, _y: number, _r: number): void {}

  frame(_originX: number, _originY: number, _now: number, _state: SimState | null): Float32Array | null {
    return null;
  }
}
