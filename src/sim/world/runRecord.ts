// Everything that the world counts and carries over from substep to substep, and that starts afresh with every run.
import { type ElectricStats, newElectricStats } from "../processes/electric/electricNetwork";
import { type HeatStats, newHeatStats } from "../processes/fire/heat";
import { newReactionStats, type ReactionStats } from "../processes/fire/reactions";
import { type NuclearStats, newNuclearStats } from "../processes/nuclear/nuclear";
import type { ContactStats } from "../state/kernelRecords";
import { newContactStats } from "./kernels/contacts";

/** Energies in J, times in s. */
export class RunRecord {
  substepCount = 0;
  /** Kinetic energy at the start of the run. */
  keInitial = 0;
  /** Some solid matter flew fast enough to bend what it strikes. */
  solidsThrown = false;
  /** Kinetic energy after the last substep, with what its later passes took or gave. */
  lastKe = 0;
  /** Motion that bonds and contacts may still give back (`rebound.ts`). */
  reboundBudget = 0;
  /**
   * Elastic energy of the last substep's bonds, and its slowly sinking peak. The peak tells whether bonds are loaded, and so
   * take several passes, and how short a strained step may get.
   */
  elasticEnergy = 0;
  elasticPeak = 0;
  /** Work that plastic flow and contacts turned into heat. */
  heatReleased = 0;
  /** The contacts' heat at the end of the last substep. */
  lastContactHeat = 0;
  /** Kinetic energy that left the run with its particles. */
  farKE = 0;
  /** Energy that shaped-charge jets brought into the run. */
  jetWork = 0;

  /** Bonds broken, all of them and by their cause. */
  brokenBonds = 0;
  breaksDuct = 0;
  breaksDmg = 0;
  /** Particles torn off the backs of plates. */
  spalled = 0;
  plasticWork = 0;
  fractureEnergy = 0;
  /** Awake chunks and their particles after the last substep. */
  lastActiveChunks = 0;
  lastActiveParticles = 0;

  /** What the contacts have done, and where two bodies met first. */
  ctx: ContactStats = newContactStats();
  reactAcc: ReactionStats = newReactionStats();
  nuclearAcc: NuclearStats = newNuclearStats();
  electricAcc: ElectricStats = newElectricStats();
  heatAcc: HeatStats = newHeatStats();

  /** Lists that one pass fills and a later one empties. Particle and joules: */
  blastSink: number[] = [];
  vaporFlash: number[] = [];
  /** Particle, joules and speed: */
  shockSources: number[] = [];
  /** Particle, joules, x and y velocity: */
  plumeSources: number[] = [];

  /** Fast fragments outside the scene may be carried in this substep. */
  freeNow = false;
  /** Time that the heat conduction and the gas have yet to cover. */
  heatAccum = 0;
  gasAccum = 0;
  /** There was gas at the end of the last substep. */
  hadGas = false;
  /** Substeps since the gas last moved, and the sum of their `stretch`. */
  gasCount = 0;
  gasPace = 0;
  /** How much longer the coming substep is than it would be without carried fragments. */
  stretch = 1;
}
