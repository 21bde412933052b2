// One thread's handle on the compiled core: an instance of the module and the thread's own parameter blocks.
import { PARTICLE_FLAGS } from "../../state/codes";
import type { ContactParams } from "../../state/kernelRecords";
import type { SimState } from "../../state/SimState";
import * as law from "../kernels/bondLaw";
import { IMPACT_SPEED, LIQUID_RELAX_SPEED, PRESSED_BLEND } from "../kernels/contacts";
import { IMPACT_SLOTS } from "../kernels/impacts";
import { WasmFault } from "./coreFault";
import { WASM_BOND_PARAM as BOND, WASM_CONTACT_PARAM as CONTACT, WASM_BOND_PARAMS, WASM_POINTERS_AT } from "./coreMap";

/** What the module exports; every argument is an address in its memory or an index. */
export interface CoreExports {
  project_ranges(pointers: number, block: number, from: number, to: number): number;
  solve_ranges(pointers: number, block: number, from: number, to: number): void;
  solve_contacts(pointers: number, block: number): void;
  solve_contacts_list(pointers: number, block: number): void;
  contact_strips(pointers: number, block: number): void;
  build_dense(pointers: number, block: number): number;
  build_hashed(pointers: number, block: number): void;
}

export function instantiateCore(module: WebAssembly.Module, memory: WebAssembly.Memory): CoreExports {
  return new WebAssembly.Instance(module, { env: { memory } }).exports as unknown as CoreExports;
}

export class WasmLane {
  readonly bonds: Float64Array;
  readonly contacts: Float64Array;

  constructor(
    private readonly core: CoreExports,
    memory: WebAssembly.Memory,
    private readonly bondsAt: number,
    private readonly contactsAt: number,
    contactParams: number,
  ) {
    this.bonds = new Float64Array(memory.buffer, bondsAt, WASM_BOND_PARAMS);
    this.contacts = new Float64Array(memory.buffer, contactsAt, contactParams);
  }

  /** Runs an export on the bond block. */
  runBonds(name: "project_ranges" | "solve_ranges", from: number, to: number): number {
    try {
      return this.core[name](WASM_POINTERS_AT, this.bondsAt, from, to) ?? 0;
    } catch (trap) {
      throw new WasmFault(trap);
    }
  }

  /** Runs an export on the contact block. */
  runContacts(
    name: "solve_contacts" | "solve_contacts_list" | "contact_strips" | "build_dense" | "build_hashed",
  ): number {
    try {
      return this.core[name](WASM_POINTERS_AT, this.contactsAt) ?? 0;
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
}

/** Fills in what all contact passes need; returns the block. */
export function fillContactParams(
  block: Float64Array,
  state: SimState,
  dt: number,
  params: ContactParams,
): Float64Array {
  fillContactConstants(block, state);
  block[CONTACT.DT] = dt;
  block[CONTACT.CONTACT_HEAT] = params.contactHeat;
  block[CONTACT.RELAX_SPEED] = params.relaxSpeed;
  block[CONTACT.HEAT_BUDGET] = params.heatBudget;
  block[CONTACT.COHESION_SPEED] = params.cohesionSpeed;
  block[CONTACT.VISCOSITY] = params.viscosity;
  block[CONTACT.FRAME] = state.renderFrame;
  block[CONTACT.MASK] = state.hashMask;
  block[CONTACT.W] = state.indexW;
  block[CONTACT.GH] = state.indexH;
  block[CONTACT.X0] = state.indexX0;
  block[CONTACT.Y0] = state.indexY0;
  return block;
}

export function fillContactConstants(block: Float64Array, state: SimState): void {
  block[CONTACT.H] = state.h;
  block[CONTACT.LIQUID] = PARTICLE_FLAGS.LIQUID;
  block[CONTACT.IMPACT_SPEED] = IMPACT_SPEED;
  block[CONTACT.PRESSED_BLEND] = PRESSED_BLEND;
  block[CONTACT.PRESSED_RELAX] = LIQUID_RELAX_SPEED;
  block[CONTACT.IMP_SLOTS] = IMPACT_SLOTS.e.length;
}
