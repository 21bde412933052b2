// Clears the channel of a fast rod: matter that the nose only pushes along would pile up ahead of it on a lattice.
import type { BakeInfo } from "../state/bakeInfo";
import type { SimState } from "../state/SimState";
import type { RemoveParticle } from "./types";

export class RodVent {
  /** `jetHosts` are the bodies that carry a dormant jet. */
  setScene(_state: SimState, _info: BakeInfo, _jetHosts: ReadonlySet<number> = new Set()): void {}

  reset(): void {}

  /** Removes `fraction` of what the noses push along. */
  pass(_state: SimState, _info: BakeInfo, _firstContact: boolean, _fraction: number, _remove: RemoveParticle): void {}
}
