// One thread's handle on the compiled core: an instance of the module and the thread's own records in its memory.
import type { ChunkJob } from "../../state/chunkPasses";
import { BondPass, ContactPass } from "../../state/passes";
import { inMemory } from "../../state/passMemory";
import type { SimState } from "../../state/SimState";
import type { PoolViews } from "../threads/poolLayout";
import { WasmFault } from "./coreFault";
import { LANE_STRIDE, LANES_AT, STATE_POINTERS_AT } from "./coreMap";

/** What the module exports; every argument is an address in its memory or an index. */
export type CoreExports = Record<CoreFunction, (...numbers: number[]) => number | undefined>;

type CoreFunction =
  | "solve_ranges"
  | "slice_ranges"
  | "replay_ranges"
  | "solve_contacts"
  | "solve_contacts_list"
  | "contact_slice"
  | "bound_strip"
  | "sort_by_cell"
  | "sort_into_strips"
  | ChunkJob;

const BondMemory = inMemory(BondPass);
const ContactMemory = inMemory(ContactPass);

export function instantiateCore(module: WebAssembly.Module, memory: WebAssembly.Memory): CoreExports {
  return new WebAssembly.Instance(module, { env: { memory } }).exports as unknown as CoreExports;
}

export class WasmLane {
  readonly bonds: BondPass;
  readonly contacts: ContactPass;
  private readonly bondsAt: number;
  private readonly contactsAt: number;

  /** Lane 0 is the simulation worker's. */
  constructor(
    private readonly core: CoreExports,
    memory: WebAssembly.Memory,
    lane: number,
  ) {
    this.bondsAt = LANES_AT + LANE_STRIDE * lane;
    this.contactsAt = this.bondsAt + BondMemory.bytes;
    this.bonds = new BondMemory(memory.buffer, this.bondsAt);
    this.contacts = new ContactMemory(memory.buffer, this.contactsAt);
  }

  runBonds(name: CoreFunction, ...numbers: number[]): number {
    return this.run(name, this.bondsAt, ...numbers);
  }

  /** Does a pass in the blocks of chunks `from` up to but without `to`; its record is the state's. */
  overChunks(state: SimState, job: ChunkJob, from: number, to: number): void {
    this.run(job, state.orders.byteOffset, from, to);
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

  /** This lane's share of a final bond pass, with its records. */
  slice(from: number, to: number, pool: PoolViews, lane: number): void {
    const { lmax, touched } = pool.bondLanes[lane];
    const ntouched = pool.ntouched.byteOffset + 4 * lane;
    this.runBonds("slice_ranges", from, to, lmax.byteOffset, touched.byteOffset, ntouched);
  }

  /** Counts the pairs that a strip might have. */
  boundStrip(strip: number): number {
    return this.runContacts("bound_strip", strip);
  }

  /** The contacts of one strip, with its records. */
  contactSlice(from: number, to: number, pool: PoolViews, lane: number, strip: number): void {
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
