// The memory of the compiled core: a fixed area that holds array addresses, parameters and tables, then the state, then
// perhaps a pool of bond threads. `assembly/layout.ts` says the same in the core's own terms.
import type { SimState } from "../../state/SimState";
import type { StateSizes } from "../../state/stateViews";
import { bondPoolBytes, type PoolViews } from "../threads/poolLayout";

export const WASM_PAGE = 65536;
/** The pointer table: the addresses of arrays, unsigned 32-bit. */
export const WASM_POINTERS_AT = 65536;
export const WASM_POINTER_SLOTS = 128;
/** Parameter blocks of lane 0, 64-bit floats. */
export const WASM_BOND_PARAMS_AT = 66048;
export const WASM_CONTACT_PARAMS_AT = 66560;
/** The motion block of a lane starts so many bytes after its bond block. */
export const WASM_MOTION_OFFSET = 280;
/** Parameter blocks of lanes 1 to 15, lane by lane: the bond block, and further on the contact block. */
export const WASM_LANE_PARAMS_AT = 67584;
export const WASM_LANE_STRIDE = 1024;
export const WASM_LANE_CONTACTS = 512;
export const WASM_LANES = 16;
/** Tables by bond material. */
export const WASM_TABLES_AT = 83968;

/** The first slot of the pointer table for each of the lists below. */
export const WASM_FIRST_SLOT = {
  state: 0,
  tables: 44,
  contacts: 51,
  pool: 61,
  strips: 70,
  poolContacts: 81,
  more: 92,
  keepsDamping: 107,
} as const;

/** What bonds need of the state. */
export const WASM_STATE_VIEWS = [
  "posX",
  "posY",
  "prevX",
  "prevY",
  "invMass",
  "temp",
  "invHeatCap",
  "flags",
  "minStrain",
  "maxStrain",
  "bI",
  "bJ",
  "bRest",
  "bScale",
  "bPlastic",
  "bDmg",
  "bMat",
  "bState",
  "matId",
  "matEnergy",
  "bmK",
  "bmFy",
  "bmFt",
  "bmFc",
  "bmDuct",
  "bmTau",
  "bmBrittle",
  "bmDc",
  "chunkOf",
  "chunkActive",
  "chunkMaxCorr",
  "chunkThermal",
  "rangeStart",
  "rangeEnd",
  "rangeList",
  "inBondIdx",
  "chunkStamp",
  "bondCount",
  "damage",
  "candStatic",
  "chunkQuiet",
  "chunkQuietTime",
  "chunkMaxV2",
  "chunkPrevCorr",
] as const satisfies readonly (keyof SimState)[];

/** What contacts need besides. */
export const WASM_CONTACT_VIEWS = [
  "fric",
  "bodyId",
  "contactCount",
  "nbrBond",
  "candActive",
  "cellStart",
  "cellEntries",
  "matTm",
  "candList",
  "candKey",
] as const satisfies readonly (keyof SimState)[];

/** Where the lanes of a pool write down what bonds do beyond moving their particles. */
export const WASM_POOL_VIEWS = [
  "E",
  "HQ",
  "HB",
  "KF",
  "KB",
  "WA",
  "WI",
  "counts",
  "posStart",
] as const satisfies readonly (keyof PoolViews)[];

/** What contact strips need of the state. */
export const WASM_STRIP_VIEWS = [
  "candCx",
  "candCy",
  "contactSeq",
  "wakeMark",
  "wakeList",
  "passMax",
  "passTouched",
  "stripStart",
  "stripEnd",
  "stripWoken",
  "stripWokenList",
] as const satisfies readonly (keyof SimState)[];

/** Where the lanes of a pool write down what contacts do beyond moving their particles. */
export const WASM_POOL_CONTACT_VIEWS = [
  "crI",
  "crJ",
  "crQ",
  "crQf",
  "crX",
  "crY",
  "crE",
  "crF",
  "csCount",
  "csHasFc",
  "csFc",
] as const satisfies readonly (keyof PoolViews)[];

/** The rest of the state that the core reads. */
export const WASM_MORE_VIEWS = [
  "stripMap",
  "seqCx",
  "seqCy",
  "candAct",
  "chunkStart",
  "velX",
  "velY",
  "mass",
  "speedHist",
  "chunkMinX",
  "chunkMinY",
  "chunkMaxX",
  "chunkMaxY",
  "damp",
  "grounded",
] as const satisfies readonly (keyof SimState)[];

/** Slots of a bond block. */
export const WASM_BOND_PARAM = {
  DT: 0,
  H: 1,
  TA: 2,
  HEATBOOST: 3,
  HEATBUDGET: 4,
  SPALL: 5,
  HARDENING: 6,
  DAMAGEDT: 7,
  FORCECONF: 8,
  TRACK: 9,
  FRAME: 10,
  DIAGCORR: 11,
  CANDSTATIC: 12,
  VISITED: 13,
  BREAKS: 14,
  BX: 15,
  BY: 16,
  PLASTIC: 17,
  FRACTURE: 18,
  ELASTIC: 19,
  BDUCT: 20,
  BDMG: 21,
  COMPRESSED: 22,
  CAND_STATIC: 23,
  REST_FLOOR: 24,
  COHESIVE_FLOOR: 25,
  COHESIVE_MIN_SPAN: 26,
  SLOW_PHASE_CONF: 27,
  SPALL_BASE: 28,
  COMPRESSION_BANK: 29,
  COMPRESSION_HEAT_BLEND: 30,
  BRITTLE_TENSION_GAIN: 31,
  TAB_DT: 32,
  TAB_TA: 33,
  CAND_CAP: 34,
} as const;

export const WASM_BOND_PARAMS = 35;

/** Slots of a motion block. The box of the scene takes four. */
export const WASM_MOTION_PARAM = {
  DT: 0,
  H: 1,
  V_CAP: 2,
  ENERGY_IN: 3,
  V_SLEEP: 4,
  CORR_EPS: 5,
  MIN_SUBSTEPS: 6,
  MIN_TIME: 7,
  AWAY: 8,
  SUBSTEPPED: 12,
  FRAME: 13,
  CHUNKS: 14,
  V_MAX: 15,
  V_MAX_BONDED: 16,
  ACTIVE_CHUNKS: 17,
  ACTIVE_PARTICLES: 18,
  KE: 19,
  GX: 20,
  GY: 21,
  TRACK: 22,
  CUTS: 23,
  SUBSTEP_MARKS: 24,
  FREE: 25,
} as const;

export const WASM_MOTION_PARAMS = 26;

/** Slots of a contact block. Those of impacts start eight slots each. */
export const WASM_CONTACT_PARAM = {
  DT: 0,
  H: 1,
  CONTACT_HEAT: 2,
  RELAX_SPEED: 3,
  HEAT_BUDGET: 4,
  COHESION_SPEED: 5,
  VISCOSITY: 6,
  LIQUID: 7,
  FRAME: 8,
  MASK: 9,
  W: 10,
  GH: 11,
  X0: 12,
  Y0: 13,
  N: 14,
  DIAG: 15,
  FIRST: 16,
  FC_NEW: 17,
  FC_X: 18,
  FC_Y: 19,
  FC_A: 20,
  FC_B: 21,
  PAIRS: 22,
  FRICTION: 23,
  HEAT: 24,
  IMPACT_SPEED: 25,
  PRESSED_BLEND: 26,
  PRESSED_RELAX: 27,
  IMP_N: 28,
  IMP_SLOTS: 29,
  N_WAKE: 30,
  N_TOUCHED: 31,
  IMP_E: 32,
  IMP_X: 40,
  IMP_Y: 48,
  IMP_AX: 56,
  IMP_AY: 64,
  CAND_N: 80,
  SIZE: 81,
  STRIPS: 82,
  WILD: 83,
  MAX_STRIPS: 84,
  STRIP_MIN_W: 85,
  CMIN: 86,
  CMAX: 87,
  NWILD: 88,
  STRIPMODE: 89,
} as const;

export const WASM_CONTACT_PARAMS = 128;
/** Contact blocks of lanes from 1 on end before the impacts. */
export const WASM_LANE_CONTACT_PARAMS = 32;

/** Bytes of the tables by bond material: seven of 64-bit floats. */
function wasmTableBytes(bondMaterials: number): number {
  return 56 * bondMaterials;
}

/** Where the state of a scene with so many bond materials starts. */
export function wasmStateBase(bondMaterials: number): number {
  return WASM_PAGE * Math.ceil((WASM_TABLES_AT + wasmTableBytes(bondMaterials)) / WASM_PAGE);
}

/** What the core keeps behind the state: a mark for each particle that damping acts on. */
export function wasmExtraBytes({ N }: StateSizes): number {
  return N;
}

/** Room for the largest pool that a state of these sizes may get. */
export function wasmPoolBytes({ N, B, BIN, C }: StateSizes): number {
  return bondPoolBytes({
    threads: WASM_LANES,
    chunks: Math.max(C, 1),
    slots: Math.max(B + BIN, 1),
    particles: Math.max(N, 1),
  });
}
