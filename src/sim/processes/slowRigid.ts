// Keeps long stiff projectiles straight while the time step is too long for their bonds to do it.
import type { SimState } from "../state/SimState";

export class SlowRigid {
  /** `projectileBodies` has 1 at the index of every projectile. */
  setScene(_state: SimState, _projectileBodies: Uint8Array): void {}

  reset(): void {}

  /** `passes` is the number of bond passes of this substep. */
  pass(_state: SimState, _h: number, _dt: number, _passes: number): void {}
}
