// One thread's handle on the compiled core: an instance of the module and the thread's own parameter blocks.
import { FREE_FLAG, PARTICLE_FLAGS } from "../../state/codes";
import type { BondParams, BondStats, ContactParams } from "../../state/kernelRecords";
import type { SimState } from "../../state/SimState";
import * as law from "../kernels/bondLaw";
import { IMPACT_SPEED, LIQUID_RELAX_SPEED, PRESSED_BLEND } from "../kernels/contacts";
import { IMPACT_SLOTS } from "../kernels/impacts";
import { SUBSTEP_MARKS } from "../kernels/integrate";
import type { PoolViews } from "../threads/poolLayout";
import { WasmFault } from "./coreFault";
import {
  WASM_BOND_PARAM as BOND,
  WASM_CONTACT_PARAM as CONTACT,
  WASM_MOTION_PARAM as MOTION,
  WASM_BOND_PARAMS,
  WASM_MOTION_OFFSET,
  WASM_MOTION_PARAMS,
  WASM_POINTERS_AT,
} from "./coreMap";

/** What the module exports; every argument is an address in its memory or an index. */
export type CoreExports = Record<CoreFunction, (...numbers: number[]) => number | undefined>;

type CoreFunction =
  | "project_ranges"
  | "solve_ranges"
  | "slice_ranges"
  | "replay_ranges"
  | "solve_contacts"
  | "solve_contacts_list"
  | "contact_slice"
  | "contact_bounds"
  | "contact_strips"
  | "build_dense"
  | "build_hashed"
  | "integrate_chunks"
  | "update_velocities";

export function instantiateCore(module: WebAssembly.Module, memory: WebAssembly.Memory): CoreExports {
  return new WebAssembly.Instance(module, { env: { memory } }).exports as unknown as CoreExports;
}

export class WasmLane {
  readonly bonds: Float64Array;
  readonly motion: Float64Array;
  readonly contacts: Float64Array;

  constructor(
    private readonly core: CoreExports,
    memory: WebAssembly.Memory,
    private readonly bondsAt: number,
    private readonly contactsAt: number,
    contactParams: number,
  ) {
    this.bonds = new Float64Array(memory.buffer, bondsAt, WASM_BOND_PARAMS);
    this.motion = new Float64Array(memory.buffer, bondsAt + WASM_MOTION_OFFSET, WASM_MOTION_PARAMS);
    this.contacts = new Float64Array(memory.buffer, contactsAt, contactParams);
  }

  runBonds(name: CoreFunction, ...numbers: number[]): number {
    return this.run(name, this.bondsAt, ...numbers);
  }

  runMotion(name: CoreFunction, ...numbers: number[]): number {
    return this.run(name, this.bondsAt + WASM_MOTION_OFFSET, ...numbers);
  }

  runContacts(name: CoreFunction, ...numbers: number[]): number {
    return this.run(name, this.contactsAt, ...numbers);
  }

  private run(name: CoreFunction, block: number, ...numbers: number[]): number {
    try {
      return this.core[name](WASM_POINTERS_AT, block, ...numbers) ?? 0;
    } catch (trap) {
      throw new WasmFault(trap);
    }
  }

  /** Fills in what all bond passes need. */
  constants(state: SimState, dt: number): Float64Array {
    const { bonds } = this;
    bonds[BOND.COMPRESSED] = PARTICLE_FLAGS.COMPRESSED;
    bonds[BOND.CAND_STATIC] = PARTICLE_FLAGS.CAND_STATIC;
    bonds[BOND.REST_FLOOR] = law.REST_FLOOR;
    bonds[BOND.COHESIVE_FLOOR] = law.COHESIVE_FLOOR;
    bonds[BOND.COHESIVE_MIN_SPAN] = law.COHESIVE_MIN_SPAN;
    bonds[BOND.SLOW_PHASE_CONF] = law.SLOW_PHASE_CONF;
    bonds[BOND.SPALL_BASE] = law.SPALL_BASE;
    bonds[BOND.COMPRESSION_BANK] = law.COMPRESSION_BANK;
    bonds[BOND.COMPRESSION_HEAT_BLEND] = law.COMPRESSION_HEAT_BLEND;
    bonds[BOND.BRITTLE_TENSION_GAIN] = law.BRITTLE_TENSION_GAIN;
    bonds[BOND.CAND_CAP] = state.candStatic.length;
    bonds[BOND.DT] = dt;
    bonds[BOND.H] = state.h;
    return bonds;
  }

  /** Fills in what the final bond pass needs besides, with the totals that it adds to. */
  fillSweep(state: SimState, dt: number, stats: BondStats, params: BondParams): Float64Array {
    const block = this.constants(state, dt);
    block[BOND.TA] = params.ambient;
    block[BOND.HEATBOOST] = params.heatBoost;
    block[BOND.HEATBUDGET] = params.heatBudget;
    block[BOND.SPALL] = params.spall;
    block[BOND.HARDENING] = params.hardening;
    block[BOND.DAMAGEDT] = params.damageDt;
    block[BOND.FORCECONF] = params.forceConf;
    block[BOND.TRACK] = state.trackStrain ? 1 : 0;
    block[BOND.FRAME] = state.renderFrame;
    block[BOND.DIAGCORR] = state.diagBondCorr;
    block[BOND.CANDSTATIC] = state.candStaticCount;
    block[BOND.VISITED] = 0;
    block[BOND.BREAKS] = stats.breaks;
    block[BOND.BX] = stats.bx;
    block[BOND.BY] = stats.by;
    block[BOND.PLASTIC] = stats.plasticWork;
    block[BOND.FRACTURE] = stats.fractureEnergy;
    block[BOND.ELASTIC] = stats.elastic;
    block[BOND.BDUCT] = stats.breaksDuct;
    block[BOND.BDMG] = stats.breaksDmg;
    return block;
  }

  /** Draws the bonds of some ranges towards their rest lengths; returns the number visited. */
  project(state: SimState, dt: number, from: number, to: number): number {
    this.constants(state, dt);
    return this.runBonds("project_ranges", from, to);
  }

  /** This lane's share of a final bond pass, with its records. */
  slice(
    state: SimState,
    dt: number,
    from: number,
    to: number,
    stats: BondStats,
    params: BondParams,
    pool: PoolViews,
    lane: number,
  ): void {
    const block = this.fillSweep(state, dt, stats, params);
    const { lmax, touched } = pool.bondLanes[lane];
    const ntouched = pool.ntouched.byteOffset + 4 * lane;
    this.runBonds("slice_ranges", from, to, lmax.byteOffset, touched.byteOffset, ntouched);
    stats.breaks = block[BOND.BREAKS];
    stats.breaksDuct = block[BOND.BDUCT];
    stats.breaksDmg = block[BOND.BDMG];
    pool.visited[lane] += block[BOND.VISITED];
    pool.diag[lane] = Math.max(pool.diag[lane], block[BOND.DIAGCORR]);
  }

  /** As `BondCore` has it. */
  integrate(state: SimState, dt: number, gx: number, gy: number, cuts: boolean, from: number, to: number): number {
    const block = this.motion;
    block[MOTION.DT] = dt;
    block[MOTION.H] = state.h;
    block[MOTION.GX] = gx;
    block[MOTION.GY] = gy;
    block[MOTION.TRACK] = state.trackStrain ? 1 : 0;
    block[MOTION.CUTS] = cuts ? 1 : 0;
    block[MOTION.SUBSTEP_MARKS] = SUBSTEP_MARKS;
    block[MOTION.FREE] = FREE_FLAG;
    return this.runMotion("integrate_chunks", from, to);
  }

  /** The contacts of one strip, with its records. */
  contactSlice(
    state: SimState,
    dt: number,
    params: ContactParams,
    from: number,
    to: number,
    pool: PoolViews,
    lane: number,
    strip: number,
    firstRecord: number,
  ): void {
    const block = fillContactParams(this.contacts, state, dt, params);
    block[CONTACT.DIAG] = pool.cDiag[lane];
    block[CONTACT.N_TOUCHED] = pool.cNTouched[lane];
    block[CONTACT.N_WAKE] = pool.cNWake[lane];
    block[CONTACT.PAIRS] = 0;
    const { cStripWoken, cStripList, cPassMax, cTouched, cWake, cWakeList } = pool.contactLanes[lane];
    this.runContacts(
      "contact_slice",
      from,
      to,
      strip,
      firstRecord,
      cStripWoken.byteOffset,
      cStripList.byteOffset,
      cPassMax.byteOffset,
      cTouched.byteOffset,
      cWake.byteOffset,
      cWakeList.byteOffset,
    );
    pool.cPairs[lane] += block[CONTACT.PAIRS];
    pool.cDiag[lane] = block[CONTACT.DIAG];
    pool.cNTouched[lane] = block[CONTACT.N_TOUCHED];
    pool.cNWake[lane] = block[CONTACT.N_WAKE];
  }
}

/** Fills in what all contact passes need; returns the block. */
export function fillContactParams(
  block: Float64Array,
  state: SimState,
  dt: number,
  params: ContactParams,
): Float64Array {
  block[CONTACT.DT] = dt;
  block[CONTACT.H] = state.h;
  block[CONTACT.CONTACT_HEAT] = params.contactHeat;
  block[CONTACT.RELAX_SPEED] = params.relaxSpeed;
  block[CONTACT.HEAT_BUDGET] = params.heatBudget;
  block[CONTACT.COHESION_SPEED] = params.cohesionSpeed;
  block[CONTACT.VISCOSITY] = params.viscosity;
  block[CONTACT.LIQUID] = PARTICLE_FLAGS.LIQUID;
  block[CONTACT.FRAME] = state.renderFrame;
  block[CONTACT.IMPACT_SPEED] = IMPACT_SPEED;
  block[CONTACT.PRESSED_BLEND] = PRESSED_BLEND;
  block[CONTACT.PRESSED_RELAX] = LIQUID_RELAX_SPEED;
  block[CONTACT.IMP_SLOTS] = IMPACT_SLOTS.e.length;
  fillIndex(block, state);
  return block;
}

/** Fills in how to read the contact index. */
export function fillIndex(block: Float64Array, state: SimState): void {
  block[CONTACT.MASK] = state.hashMask;
  block[CONTACT.W] = state.indexW;
  block[CONTACT.GH] = state.indexH;
  block[CONTACT.X0] = state.indexX0;
  block[CONTACT.Y0] = state.indexY0;
}
