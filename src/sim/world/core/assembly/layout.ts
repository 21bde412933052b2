// What the program hands over at each call: the pointer table and the parameter blocks, read as records. The order of
// their fields is that of the slots in `coreMap.ts`.
import { F32s, F64s, I32s, U8s, U16s } from "./arrays";

@unmanaged
export class State {
  // Bonds
  posX: F64s;
  posY: F64s;
  prevX: F64s;
  prevY: F64s;
  invMass: F32s;
  temp: F32s;
  invHeatCap: F32s;
  flags: U16s;
  minStrain: F32s;
  maxStrain: F32s;
  bI: I32s;
  bJ: I32s;
  bRest: F32s;
  bScale: F32s;
  bPlastic: F32s;
  bDmg: F32s;
  bMat: U16s;
  bState: U8s;
  matId: U16s;
  matEnergy: F32s;
  bmK: F32s;
  bmFy: F32s;
  bmFt: F32s;
  bmFc: F32s;
  bmDuct: F32s;
  bmTau: F32s;
  bmBrittle: U8s;
  bmDc: F32s;
  chunkOf: U16s;
  chunkActive: U8s;
  chunkMaxCorr: F32s;
  chunkThermal: U8s;
  rangeStart: I32s;
  rangeEnd: I32s;
  rangeList: U8s;
  inBondIdx: I32s;
  chunkStamp: I32s;
  bondCount: U8s;
  damage: F32s;
  candStatic: I32s;
  chunkQuiet: I32s;
  chunkQuietTime: F32s;
  chunkMaxV2: F32s;
  chunkPrevCorr: F32s;

  // Tables by bond material
  compl: F64s;
  forceShare: F64s;
  g: F64s;
  tmta: F64s;
  yieldLimit: F64s;
  tearLimit: F64s;
  crushLimit: F64s;

  // Contacts
  fric: F32s;
  bodyId: U16s;
  contactCount: U8s;
  nbrBond: I32s;
  candActive: I32s;
  cellStart: I32s;
  cellEntries: I32s;
  matTm: F32s;
  candList: I32s;
  candKey: I32s;

  // Records of the thread pool's bond passes
  E: F64s;
  HQ: F64s;
  HB: I32s;
  KF: F64s;
  KB: I32s;
  WA: F64s;
  WI: I32s;
  counts: I32s;
  posStart: I32s;

  // Contact strips
  candCx: I32s;
  candCy: I32s;
  contactSeq: I32s;
  wakeMark: U8s;
  wakeList: I32s;
  passMax: F64s;
  passTouched: I32s;
  stripStart: I32s;
  stripEnd: I32s;
  stripWoken: U8s;
  stripWokenList: I32s;

  // Records of the thread pool's contacts
  crI: I32s;
  crJ: I32s;
  crQ: F64s;
  crQf: F64s;
  crX: F64s;
  crY: F64s;
  crE: F64s;
  crF: U8s;
  csCount: I32s;
  csHasFc: U8s;
  csFc: F64s;

  // More of the state
  stripMap: I32s;
  seqCx: I32s;
  seqCy: I32s;
  candAct: U8s;
  chunkStart: I32s;
  velX: F32s;
  velY: F32s;
  mass: F32s;
  speedHist: F64s;
  chunkMinX: F32s;
  chunkMinY: F32s;
  chunkMaxX: F32s;
  chunkMaxY: F32s;
  damp: F32s;
  grounded: U8s;
  /** 1 for each particle that damping acts on. */
  keepsDamping: U8s;
}

/** Parameters of the bond passes, and what they count. */
@unmanaged
export class BondBlock {
  dt: f64;
  h: f64;
  ambient: f64;
  heatBoost: f64;
  heatBudget: f64;
  spall: f64;
  hardening: f64;
  damageDt: f64;
  forceConf: f64;
  trackStrain: f64;
  renderFrame: f64;
  diagBondCorr: f64;
  candStaticCount: f64;
  bondsVisited: f64;
  breaks: f64;
  bx: f64;
  by: f64;
  plasticWork: f64;
  fractureEnergy: f64;
  elastic: f64;
  breaksDuct: f64;
  breaksDmg: f64;
  COMPRESSED: f64;
  CAND_STATIC: f64;
  REST_FLOOR: f64;
  COHESIVE_FLOOR: f64;
  COHESIVE_MIN_SPAN: f64;
  SLOW_PHASE_CONF: f64;
  SPALL_BASE: f64;
  COMPRESSION_BANK: f64;
  COMPRESSION_HEAT_BLEND: f64;
  BRITTLE_TENSION_GAIN: f64;
  tablesDt: f64;
  tablesAmbient: f64;
  candCapacity: f64;

  get notes(): BondNotes {
    return changetype<BondNotes>(SCRATCH_BYTES * ((changetype<usize>(this) - FIRST_BOND_BLOCK) / LANE_STRIDE));
  }
}

/** Where the blocks of the first thread are; those of the next threads are so much further each, or a little more. */
const FIRST_BOND_BLOCK: usize = 66048;
const FIRST_CONTACT_BLOCK: usize = 66560;
const LANE_STRIDE: usize = 1024;
/** Each thread has so much room to itself in the first page of the memory, which belongs to the core. */
export const SCRATCH_BYTES: usize = 4096;

/** Bonds that a thread's notes have room for. */
export const NOTES: i32 = 128;

/** What a thread notes of the bonds that do more than pull their particles. */
@unmanaged
export class BondNotes {
  /** Corrections, m, of other chunks than the bonds' own. */
  get corr(): F64s {
    return changetype<F64s>(this);
  }
  get chunk(): I32s {
    return changetype<I32s>(changetype<usize>(this) + 16 * NOTES);
  }
  /** Bonds that need the inelastic law, and their openings, m. */
  get opening(): F64s {
    return changetype<F64s>(changetype<usize>(this) + 8 * NOTES);
  }
  get bond(): I32s {
    return changetype<I32s>(changetype<usize>(this) + 20 * NOTES);
  }
}

/** Parameters of the contact passes, and what they count. */
@unmanaged
export class ContactBlock {
  dt: f64;
  h: f64;
  contactHeat: f64;
  relaxSpeed: f64;
  heatBudget: f64;
  cohesionSpeed: f64;
  viscosity: f64;
  LIQUID: f64;
  renderFrame: f64;
  hashMask: f64;
  indexW: f64;
  indexH: f64;
  indexX0: f64;
  indexY0: f64;
  candActiveCount: f64;
  diagContactCorr: f64;
  firstContact: f64;
  fcNew: f64;
  fcX: f64;
  fcY: f64;
  fcBodyA: f64;
  fcBodyB: f64;
  pairs: f64;
  frictionWork: f64;
  heatWork: f64;
  IMPACT_SPEED: f64;
  PRESSED_BLEND: f64;
  LIQUID_RELAX_SPEED: f64;
  impactCount: f64;
  IMPACT_SLOTS: f64;
  nWake: f64;
  nTouched: f64;

  /** The impacts gathered so far, as `kernels/impacts.ts` keeps them. */
  get impactE(): F64s {
    return changetype<F64s>(changetype<usize>(this) + 8 * 32);
  }
  get impactX(): F64s {
    return changetype<F64s>(changetype<usize>(this) + 8 * 40);
  }
  get impactY(): F64s {
    return changetype<F64s>(changetype<usize>(this) + 8 * 48);
  }
  get impactAx(): F64s {
    return changetype<F64s>(changetype<usize>(this) + 8 * 56);
  }
  get impactAy(): F64s {
    return changetype<F64s>(changetype<usize>(this) + 8 * 64);
  }
  get index(): IndexBlock {
    return changetype<IndexBlock>(changetype<usize>(this) + 8 * 80);
  }
  /** Room for a list of particles in the thread's own memory. */
  get scratch(): I32s {
    return changetype<I32s>(SCRATCH_BYTES * ((changetype<usize>(this) - FIRST_CONTACT_BLOCK) / LANE_STRIDE));
  }
}

/** The end of a contact block: what the contact index and the strips are built from. */
@unmanaged
export class IndexBlock {
  candCount: f64;
  hashSize: f64;
  stripCount: f64;
  stripWild: f64;
  STRIP_CAPACITY: f64;
  MIN_COLUMNS: f64;
  stripCMin: f64;
  stripCMax: f64;
  stripNWild: f64;
  stripMode: f64;
}

/** Parameters of the integration and of the velocity update, and the report of the latter. */
@unmanaged
export class MotionBlock {
  dt: f64;
  h: f64;
  vCap: f64;
  energyIn: f64;
  vSleep: f64;
  corrEps: f64;
  minSubsteps: f64;
  minTime: f64;
  awayX0: f64;
  awayY0: f64;
  awayX1: f64;
  awayY1: f64;
  SUBSTEPPED: f64;
  renderFrame: f64;
  numChunks: f64;
  vMax: f64;
  vMaxBonded: f64;
  activeChunks: f64;
  activeParticles: f64;
  ke: f64;
  gx: f64;
  gy: f64;
  trackStrain: f64;
  cuts: f64;
  SUBSTEP_MARKS: f64;
  FREE_FLAG: f64;
}
