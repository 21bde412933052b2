// Beam weapons: lasers, gamma emitters and plasma guns that a circuit has switched on.
import type { SimState } from "../state/SimState";
import type { BeamHooks, Shield } from "./types";

export class Beams {
  /** The scene has an emitter. */
  present = false;
  /** Some emitter is on or a plasma packet flies. */
  active = false;
  /** Heat put into particles since the run start, J. */
  work = 0;
  /** Energy that the gas grid took from plasma since the run start, J: counted by whoever hands it over. */
  blastJ = 0;
  /** Longest next time step, s. */
  dtCap = Number.POSITIVE_INFINITY;
  /** Fastest playback, simulated seconds per wall-clock second. */
  speedCap = Number.POSITIVE_INFINITY;
  /** A packet was fired; whoever takes note clears it. */
  born = false;
  shield: Shield | null = null;

  /** Finds the emitters of a new scene. */
  setScene(_state: SimState, _h: number, _bounds: readonly [number, number, number, number]): void {}

  reset(): void {}

  /** Switches emitters on for this substep: pairs of device and mode. */
  power(_state: SimState, _pairs: readonly number[], _now: number): void {}

  step(_state: SimState, _dt: number, _now: number, _hooks: BeamHooks): void {}

  /** Records of the beams and packets to show. */
  frame(_originX: number, _originY: number, _now: number): number[] {
    return [];
  }
}
