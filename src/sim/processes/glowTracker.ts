// Chooses the glowing fragments that are drawn with trails, and stays with them from frame to frame.
import type { SimState } from "../state/SimState";

export class GlowTracker {
  reset(_particles: number): void {}

  /** The render fill starts. */
  begin(): void {}

  /** The render fill has met a particle that glows. */
  offer(_particle: number, _flags: number): void {}

  /** Particle, x, y, x and y velocity and temperature of each. */
  frame(_state: SimState, _advanced: boolean): Float32Array | null {
    return null;
  }
}
