// What the solver's passes are told, and what they count: records that lie in a state's memory, number by number in the
// order of their fields. The compiled core reads this file, too.

/**
 * What the passes are told. Only the simulation worker writes it, and not while other threads work on a pass; but the
 * numbers of the strips come from the thread that sorts into them.
 */
export class Pass {
  /** Lattice spacing, m. */
  h: number = 0;
  numChunks: number = 0;
  /** s */
  dt: number = 0;
  /** The state's `renderFrame`. */
  renderFrame: number = 0;
  /** Ambient temperature, K. */
  ambient: number = 0;
  /** 1 when strains are noted. */
  trackStrain: number = 0;

  // Motion

  gx: number = 0;
  gy: number = 0;
  /** 1 when loose particles keep what is cut of their move. */
  cuts: number = 0;
  /** How much of the solver's change of velocity is taken back, times `dt`. */
  back: number = 0;
  /** No particle gets faster than this, m/s, unless the run's energy, J, accounts for it. */
  vCap: number = 0;
  energyIn: number = 0;
  /** Downwards, m/s². */
  gravity: number = 0;
  /** Particles outside this box are left over. */
  awayX0: number = 0;
  awayY0: number = 0;
  awayX1: number = 0;
  awayY1: number = 0;

  // Heat

  /** What a surface loses for each missing bond, J per W/m². */
  cooling: number = 0;
  heatBoost: number = 0;
  /** Heat that plastic flow, then contacts, may still give in this substep, J. */
  heatBudget: number = 0;

  // Gas

  /** Lower left corner of the grid, m, the side of its cells, m, and how many there are in a row and in a column. */
  gasX: number = 0;
  gasY: number = 0;
  gasCell: number = 0;
  gasColumns: number = 0;
  gasRows: number = 0;
  /** More energy in a cell than this, J, pushes no harder. */
  gasMost: number = 0;
  /** Momentum that a particle gets for each joule by which the energy falls across its cell, kg·m/s; the most speed, m/s. */
  gasForce: number = 0;
  gasKick: number = 0;

  // Bonds

  /** The colour of the bonds, and the least correction, m, in the substep before with which a chunk takes part in extra passes. */
  colour: number = 0;
  loaded: number = 0;
  /** The same for chunks of masonry. */
  loadedStone: number = 0;
  /** Time over which damage grows in this substep, s. */
  damageDt: number = 0;
  /** 0 to 1: how well this substep's passes resolve the fastest elastic wave. */
  forceConf: number = 0;

  // Contacts

  /** Flags of particles that touch nothing. */
  passable: number = 0;
  /** Particles in `candStatic` and in `candList`. */
  candStaticCount: number = 0;
  candCount: number = 0;
  /** One less than the number of keys that the contact index has in this substep. */
  hashMask: number = 0;
  stripCount: number = 0;
  /** Where the entries of candidates outside every strip begin and end. */
  stripWild: number = 0;
  wildEnd: number = 0;
  /** Share of the approach energy turned into heat. */
  contactHeat: number = 0;
  /** Speed at which an old overlap is relaxed, m/s. */
  relaxSpeed: number = 0;
  /** Pull speed of liquid cohesion, m/s. */
  cohesionSpeed: number = 0;
  /** Liquid velocity blending. */
  viscosity: number = 0;
}

/** What the bonds have done in a substep. */
export class BondStats {
  /** Breaks, and those by ductility and by damage. */
  breaks: number = 0;
  breaksDuct: number = 0;
  breaksDmg: number = 0;
  /** Sums of the break positions, m. */
  bx: number = 0;
  by: number = 0;
  /** Plastic heat given, J. */
  plasticWork: number = 0;
  fractureEnergy: number = 0;
  /** Elastic energy of the bonds swept, J. */
  elastic: number = 0;
}

/** What a thread has done of a pass over the contacts. */
export class ContactCounts {
  pairs: number = 0;
  /** J */
  frictionWork: number = 0;
  heatWork: number = 0;
  /** 1 when two bodies have met: then where, and which. */
  met: number = 0;
  fcX: number = 0;
  fcY: number = 0;
  fcBodyA: number = 0;
  fcBodyB: number = 0;
  /** Entries in `stripWokenList`, `wakeList` and `passTouched`. */
  nStrip: number = 0;
  nWake: number = 0;
  nTouched: number = 0;
}

/** The next records of a thread that shares a pass: heat, breaks and wakes of bonds, chunks that bonds have moved, touches. */
export class NextRecords {
  heat: number = 0;
  broken: number = 0;
  wake: number = 0;
  corrected: number = 0;
  touch: number = 0;
  /** The contact strip that it is at. */
  strip: number = 0;
}
