// Nuclear fireballs: they grow, push what their shock reaches, and burn every surface in their sight.
import type { SimState } from "../state/SimState";
import type { ReactionStats } from "./reactions";
import type { Shield } from "./types";

/** Life of a fireball as it is shown, s. */
export const FIREBALL_LIFETIME = 0.003;

export class Fireballs {
  /** Kinetic energy given to matter, J. */
  work = 0;
  /** K */
  ambient = 293.15;
  shield: Shield | null = null;
  shockGain = 1;
  heatGain = 1;

  get active(): boolean {
    return false;
  }

  setScene(_bounds: readonly [number, number, number, number]): void {}

  reset(): void {}

  /** A new fireball, or energy for one that is there already. `fuel` is the radius of what it comes from, m. */
  spawn(_x: number, _y: number, _joules: number, _fuel = 0): void {}

  /** Gives energy to the nearest fireball within `radius`; false when there is none. */
  feed(_x: number, _y: number, _joules: number, _radius: number): boolean {
    return false;
  }

  step(_state: SimState, _dt: number, _stats: ReactionStats): void {}

  /** Eight numbers for each fireball. */
  frame(_originX: number, _originY: number): Float32Array | null {
    return null;
  }
}
