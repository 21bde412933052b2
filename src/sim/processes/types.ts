// What the process modules share: their common face, how they call back into the world, and how a force field shields them.
import type { SimState } from "../state/SimState";

/** What the world asks of all its process modules. Energies are in J since the start of the run; what is missing is 0. */
export interface ProcessModule {
  /** Goes back to the start of the run, as the state has. */
  reset(state: SimState): void;
  /** Kinetic energy and heat given to matter out of nothing else in the run. */
  readonly work?: number;
  readonly heated?: number;
  /** Kinetic energy given to matter by explosions, which count as their explosives' energy. */
  readonly pushWork?: number;
  /** Energy that became explosions. */
  readonly blastJ?: number;
  /** Kinetic energy taken from matter. */
  readonly absorbed?: number;
  /** Longest next time step, s. */
  readonly dtCap?: number;
}

/** The ways an exotic module sets off ordinary matter. */
export interface TriggerHooks {
  detonate(particle: number): void;
  ignite(particle: number): void;
}

/** Hooks of modules that also erase matter and set neutrons free. */
export interface MatterHooks extends TriggerHooks {
  neutrons(x: number, y: number, count: number): void;
  remove(particle: number): void;
}

/** Hooks of the beam weapons. */
export interface BeamHooks extends MatterHooks {
  blast(x: number, y: number, joules: number, vx: number, vy: number): void;
}

/** Takes a particle out of the run. */
export type RemoveParticle = (particle: number) => void;

/** The raised force fields, as the modules see them whose effects they hold off. */
export interface Shield {
  /** Some field is up. */
  readonly on: boolean;
  /** The first point lies inside a raised field and the second outside it. */
  blocks(x1: number, y1: number, x2: number, y2: number): boolean;
  /** Distance along a unit ray to the nearest shell that it enters from outside, at most `maxT`. */
  ray(x: number, y: number, dx: number, dy: number, maxT: number): number;
  /** A blow on the nearest shell, J. */
  hit(x: number, y: number, joules: number): void;
  /** Breaks every field that a disc reaches. */
  tear(state: SimState, x: number, y: number, r: number): void;
}

/** What a gas deposit is: plain heat, a detonation or beam blast, or vapour and combustion gas. */
export const GAS_KIND = { PLAIN: 0, BLAST: 1, VAPOUR: 2 } as const;
