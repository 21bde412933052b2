// The electric circuits of a scene: what conducts forms a network that is solved anew in every substep.
import type { SimState } from "../state/SimState";
import type { GasGrid } from "./gasGrid";
import type { ReactionStats } from "./reactions";

/** What the circuits have done since the run start. */
export interface ElectricStats {
  /** Heat put into particles, J. */
  heat: number;
  /** Kinetic energy given by magnets, J. */
  work: number;
  /** One-shot loads that fired. */
  fired: number;
  /** Times that a switch closed. */
  tripped: number;
}

export function newElectricStats(): ElectricStats {
  return { heat: 0, work: 0, fired: 0, tripped: 0 };
}

export class ElectricNetwork {
  /** Longest next time step, s. */
  dtCap = Number.POSITIVE_INFINITY;
  /** Something goes on that is worth watching slowly: at `speedCap` simulated seconds per wall-clock second. */
  busy = false;
  speedCap = 0.25;
  /** Live nets, their highest voltage (V) and the power that all loads take (W). */
  liveNets = 0;
  maxVoltage = 0;
  power = 0;

  /** Devices that a step switched on, for the modules that run them; whoever steps the network empties the lists. */
  readonly born: number[] = [];
  /** Pairs of device and mode: 1 for a battery or capacitor, 2 for a high-voltage generator. */
  readonly beams: number[] = [];
  readonly fields: number[] = [];
  readonly fusions: number[] = [];
  readonly vacuums: number[] = [];
  readonly warps: number[] = [];

  /** Forgets the run, and with it the state. */
  reset(): void {}

  /** The user's remote button: the next step hands it to the sensors. */
  pressRemote(): void {}

  /** One substep, which ended at simulated time `now`. */
  step(
    _state: SimState,
    _dt: number,
    _now: number,
    _substep: number,
    _grid: GasGrid,
    _reactions: ReactionStats,
    _stats: ElectricStats,
  ): void {}

  /** Markers of everything that shows current; null when nothing does. */
  frame(_state: SimState, _originX: number, _originY: number, _now: number): Float32Array | null {
    return null;
  }
}
