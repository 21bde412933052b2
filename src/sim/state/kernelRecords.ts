// The records that the solver's kernels take and fill.

/** The record of a run's contacts. */
export interface ContactStats {
  firstContact: boolean;
  /** Time, place and bodies of the first contact; −1 until there is one. */
  fcTime: number;
  fcX: number;
  fcY: number;
  fcBodyA: number;
  fcBodyB: number;
  contactPairs: number;
  /** Sums over the run, J. */
  frictionWork: number;
  contactHeat: number;
  /** Simulated time, copied in before the candidates are gathered. */
  simTime: number;
}

/** What the velocity pass saw. */
export interface VelocityReport {
  /** Largest speed of any movable particle of an awake chunk, m/s. */
  vMax: number;
  /** Largest speed among particles with at least two bonds that are not carried as free fragments. */
  vMaxBonded: number;
  activeChunks: number;
  activeParticles: number;
  /** Kinetic energy of the movable particles of the awake chunks, J. */
  ke: number;
}
