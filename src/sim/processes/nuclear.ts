// Fission: neutrons fly through nuclear matter, and a chain of them gathers the energy of fireballs.
import type { SimState } from "../state/SimState";
import type { Fireballs } from "./fireballs";
import type { ReactionStats } from "./reactions";

/** What a slot of the neutron ring holds. */
export const NEUTRON_KIND = {
  NONE: 0,
  /** Born of a fission outside a chain. */
  COLD: 1,
  /** Born of a spontaneous fission. */
  BACKGROUND: 2,
  /** Starts or carries a chain. */
  HOT: 3,
} as const;

/** What has fissioned since the run start; energies in J. */
export interface NuclearStats {
  fissions: number;
  /** Fission energy of the chain's matter. */
  nominal: number;
  /** Handed to fireballs. */
  blast: number;
  /** Heat of fissioned particles. */
  coupled: number;
  /** Neutrons in flight. */
  alive: number;
  /** Fissions of this substep. */
  burst: number;
}

export function newNuclearStats(): NuclearStats {
  return { fissions: 0, nominal: 0, blast: 0, coupled: 0, alive: 0, burst: 0 };
}

export class Nuclear {
  /** How far a neutron flies, m; 0 until the first fissile matter is seen. */
  range = 0;
  /** Neutrons of a chain are in flight. */
  hotFlying = false;

  get chainRunning(): boolean {
    return false;
  }

  reset(): void {}

  step(
    _state: SimState,
    _dt: number,
    _substep: number,
    _stats: NuclearStats,
    _reactions: ReactionStats,
    _fireballs: Fireballs | null,
  ): void {}

  /** Lets up to 512 neutrons of a chain fly from a point to all sides; returns how many. */
  inject(_state: SimState, _x: number, _y: number, _count: number): number {
    return 0;
  }
}
