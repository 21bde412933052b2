// One thread's handle on the compiled core: an instance of the module and the thread's own records in its memory.
import { BondPass, ContactPass, MotionPass } from "../../state/passes";
import type { SimState } from "../../state/SimState";
import type { PoolViews } from "../threads/poolLayout";
import { WasmFault } from "./coreFault";
import { LANE_STRIDE, LANES_AT, STATE_POINTERS_AT } from "./coreMap";
import { inMemory } from "./passMemory";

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
  | "limit_rebound"
  | "update_velocities";

const BondMemory = inMemory(BondPass);
const MotionMemory = inMemory(MotionPass);
const ContactMemory = inMemory(ContactPass);

export function instantiateCore(module: WebAssembly.Module, memory: WebAssembly.Memory): CoreExports {
  return new WebAssembly.Instance(module, { env: { memory } }).exports as unknown as CoreExports;
}

export class WasmLane {
  readonly bonds: BondPass;
  readonly motion: MotionPass;
  readonly contacts: ContactPass;
  private readonly bondsAt: number;
  private readonly motionAt: number;
  private readonly contactsAt: number;

  /** Lane 0 is the simulation worker's. */
  constructor(
    private readonly core: CoreExports,
    memory: WebAssembly.Memory,
    lane: number,
  ) {
    this.bondsAt = LANES_AT + LANE_STRIDE * lane;
    this.motionAt = this.bondsAt + BondMemory.bytes;
    this.contactsAt = this.motionAt + MotionMemory.bytes;
    this.bonds = new BondMemory(memory, this.bondsAt);
    this.motion = new MotionMemory(memory, this.motionAt);
    this.contacts = new ContactMemory(memory, this.contactsAt);
  }

  runBonds(name: CoreFunction, ...numbers: number[]): number {
    return this.run(name, this.bondsAt, ...numbers);
  }

  runMotion(name: CoreFunction, ...numbers: number[]): number {
    return this.run(name, this.motionAt, ...numbers);
  }

  runContacts(name: CoreFunction, ...numbers: number[]): number {
    return this.run(name, this.contactsAt, ...numbers);
  }

  private run(name: CoreFunction, pass: number, ...numbers: number[]): number {
    try {
      return this.core[name](STATE_POINTERS_AT, pass, ...numbers) ?? 0;
    } catch (trap) {
      throw new WasmFault(trap);
    }
  }

  /** Draws the bonds of some ranges towards their rest lengths; returns the number visited. */
  project(state: SimState, dt: number, from: number, to: number): number {
    this.bonds.dt = dt;
    this.bonds.h = state.h;
    return this.runBonds("project_ranges", from, to);
  }

  /** This lane's share of a final bond pass, with its records. */
  slice(from: number, to: number, pool: PoolViews, lane: number): void {
    const { lmax, touched } = pool.bondLanes[lane];
    const ntouched = pool.ntouched.byteOffset + 4 * lane;
    this.runBonds("slice_ranges", from, to, lmax.byteOffset, touched.byteOffset, ntouched);
  }

  /** As `BondCore` has it. */
  integrate(state: SimState, dt: number, gx: number, gy: number, cuts: boolean, from: number, to: number): number {
    const pass = this.motion;
    pass.dt = dt;
    pass.h = state.h;
    pass.gx = gx;
    pass.gy = gy;
    pass.trackStrain = state.trackStrain ? 1 : 0;
    pass.cuts = cuts ? 1 : 0;
    return this.runMotion("integrate_chunks", from, to);
  }

  /** The contacts of one strip, with its records. */
  contactSlice(state: SimState, from: number, to: number, pool: PoolViews, lane: number, strip: number): void {
    fillIndex(this.contacts, state);
    const { cStripWoken, cStripList, cPassMax, cTouched, cWake, cWakeList } = pool.contactLanes[lane];
    this.runContacts(
      "contact_slice",
      from,
      to,
      strip,
      pool.csStart[strip],
      cStripWoken.byteOffset,
      cStripList.byteOffset,
      cPassMax.byteOffset,
      cTouched.byteOffset,
      cWake.byteOffset,
      cWakeList.byteOffset,
    );
  }
}

/** Fills in how to read the contact index. */
export function fillIndex(pass: ContactPass, state: SimState): void {
  pass.hashMask = state.hashMask;
  pass.indexW = state.indexW;
  pass.indexH = state.indexH;
  pass.indexX0 = state.indexX0;
  pass.indexY0 = state.indexY0;
}
