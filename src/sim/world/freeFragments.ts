// Carries fast fragments that have left the scene as rigid groups, so that they don't dictate everyone's time step.
import { widerI32 } from "./widerArrays";

/** Seeds that one substep may bring; more than that and nothing is carried. */
const MAX_SEEDS = 65536;

/** What the fragments ask of the hot gas. */
export interface StrongGas {
  /** Some cell inside the box holds strong gas. */
  liveIn(x0: number, y0: number, x1: number, y1: number): boolean;
}

export class FreeFragments {
  /** Fast bonded particles outside the scene, from which clusters are flooded. */
  seeds = new Int32Array(256);
  nSeeds = 0;
  /** Too many seeds in this substep. */
  overflow = false;
  /** Squared speed that a bonded outside particle must exceed to become a seed. */
  seed2 = 0;
  /** Largest squared speed of the outside particles, and of those with at least two bonds. */
  fast2 = 0;
  fastBonded2 = 0;
  /** Particles outside the scene. */
  outs = new Int32Array(256);
  nOuts = 0;
  /** Shifts recorded for the next substep. */
  shiftN = 0;
  /** Groups and grains that the last decision released. */
  freed = 0;

  reset(): void {
    this.nSeeds = 0;
    this.nOuts = 0;
    this.overflow = false;
    this.seed2 = 0;
    this.fast2 = 0;
    this.fastBonded2 = 0;
    this.freed = 0;
    this.shiftN = 0;
  }

  /** Notes a particle outside the scene. */
  out(particle: number): void {
    if (this.nOuts === this.outs.length) this.outs = widerI32(this.outs, 2 * this.nOuts);
    this.outs[this.nOuts++] = particle;
  }

  /** Notes a fast bonded particle outside the scene. */
  seed(particle: number): void {
    if (this.nSeeds === MAX_SEEDS) {
      this.overflow = true;
      return;
    }
    if (this.nSeeds === this.seeds.length) this.seeds = widerI32(this.seeds, 2 * this.nSeeds);
    this.seeds[this.nSeeds++] = particle;
  }
}
