// The records that the solver's kernels take and fill.

/** What the bond solver needs to know in a substep. */
export interface BondParams {
  /** Ambient temperature, K. */
  ambient: number;
  heatBoost: number;
  /** Heat that plastic flow may still give in this substep, J. */
  heatBudget: number;
  /** Growth of the tensile damage threshold of ductile bonds with their ductility. */
  spall: number;
  /** Strain hardening factor. */
  hardening: number;
  /** Time over which damage grows in this substep, s. */
  damageDt: number;
  /** 0 to 1: how well this substep's passes resolve the fastest elastic wave. */
  forceConf: number;
  /** Index of the current extra pass. */
  extraLevel: number;
}

/** Totals of the bond passes of one substep. */
export interface BondStats {
  breaks: number;
  /** Sums of the break positions, m. */
  bx: number;
  by: number;
  /** Plastic heat given, J. */
  plasticWork: number;
  fractureEnergy: number;
  /** Elastic energy of the bonds swept, J. */
  elastic: number;
  breaksDuct: number;
  breaksDmg: number;
}

export interface ContactParams {
  /** Share of the approach energy turned into heat. */
  contactHeat: number;
  /** Speed at which an old overlap is relaxed, m/s. */
  relaxSpeed: number;
  /** The most heat that contacts may add in this substep, J. */
  heatBudget: number;
  /** Pull speed of liquid cohesion, m/s. */
  cohesionSpeed: number;
  /** Liquid velocity blending. */
  viscosity: number;
}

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

/** When matter counts as at rest. */
export interface SleepParams {
  /** m/s */
  vSleep: number;
  /** Largest correction of a substep, m. */
  corrEps: number;
  minSubsteps: number;
  /** s */
  minTime: number;
  /** m/s² */
  gravity: number;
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
