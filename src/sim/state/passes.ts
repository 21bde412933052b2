// What the solver's passes are told, and what they count. The compiled core reads this file, too: such a record then lies
// in its memory, number by number in the order of its fields.

/** The bond passes. */
export class BondPass {
  dt: number = 0;
  h: number = 0;
  ambient: number = 0;
  heatBoost: number = 0;
  heatBudget: number = 0;
  hardening: number = 0;
  damageDt: number = 0;
  forceConf: number = 0;
  /** 1 when strains are noted. */
  trackStrain: number = 0;
  renderFrame: number = 0;
  diagBondCorr: number = 0;
  candStaticCount: number = 0;
  candCapacity: number = 0;
  bondsVisited: number = 0;
  breaks: number = 0;
  bx: number = 0;
  by: number = 0;
  plasticWork: number = 0;
  fractureEnergy: number = 0;
  elastic: number = 0;
  breaksDuct: number = 0;
  breaksDmg: number = 0;
}

/** The contact passes, and what the contact index and the strips are built from. */
export class ContactPass {
  dt: number = 0;
  h: number = 0;
  contactHeat: number = 0;
  relaxSpeed: number = 0;
  heatBudget: number = 0;
  cohesionSpeed: number = 0;
  viscosity: number = 0;
  renderFrame: number = 0;
  hashMask: number = 0;
  candCount: number = 0;
  candActiveCount: number = 0;
  stripCount: number = 0;
  stripWild: number = 0;
  diagContactCorr: number = 0;
  /** 1 when two bodies have met, and 1 when they met in this pass: then where, and which. */
  firstContact: number = 0;
  fcNew: number = 0;
  fcX: number = 0;
  fcY: number = 0;
  fcBodyA: number = 0;
  fcBodyB: number = 0;
  pairs: number = 0;
  frictionWork: number = 0;
  heatWork: number = 0;
  /** Entries in `stripWokenList`, `wakeList` and `passTouched`. */
  nStrip: number = 0;
  nWake: number = 0;
  nTouched: number = 0;
}

/** The passes over chunks. They are only told here: what they find stands in the state's tallies. */
export class ChunkPass {
  dt: number = 0;
  h: number = 0;
  renderFrame: number = 0;
  numChunks: number = 0;
  gx: number = 0;
  gy: number = 0;
  /** 1 when strains are noted. */
  trackStrain: number = 0;
  /** 1 when loose particles keep what is cut of their move. */
  cuts: number = 0;
  /** The colour of the bonds, and the least correction, m, in the substep before with which a chunk takes part in extra passes. */
  colour: number = 0;
  loaded: number = 0;
  /** The same for chunks of masonry. */
  loadedStone: number = 0;
  /** How much of the solver's change of velocity is taken back, times `dt`. */
  back: number = 0;
  vCap: number = 0;
  energyIn: number = 0;
  vSleep: number = 0;
  corrEps: number = 0;
  minSubsteps: number = 0;
  minTime: number = 0;
  gravity: number = 0;
  awayX0: number = 0;
  awayY0: number = 0;
  awayX1: number = 0;
  awayY1: number = 0;
  /** Flags of particles that touch nothing. */
  passable: number = 0;
  ambient: number = 0;
  /** What a surface loses for each missing bond, J per W/m². */
  cooling: number = 0;
}
