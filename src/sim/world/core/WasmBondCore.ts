// Runs the passes of a state in the compiled core. The state lies in the core's memory, and so do the records that tell a
// pass what it needs.
import { BufferArena } from "../../state/BufferArena";
import type { ChunkJob } from "../../state/chunkPasses";
import type { BondParams, BondStats, ContactParams, ContactStats } from "../../state/kernelRecords";
import type { ContactPass } from "../../state/passes";
import type { BondCore, SimState } from "../../state/SimState";
import { StateViews } from "../../state/stateViews";
import { closeBonds, openBonds } from "../kernels/bonds";
import { closeContacts, openContacts } from "../kernels/contacts";
import type { PoolViews } from "../threads/poolLayout";
import { POOL_POINTERS_AT, STATE_POINTERS_AT } from "./coreMap";
import { type CoreExports, WasmLane } from "./WasmLane";

export const WASM_PAGE = 65536;

export class WasmBondCore implements BondCore {
  contactsOn = true;
  /** The core as the simulation worker runs it. */
  readonly lane: WasmLane;

  constructor(
    core: CoreExports,
    readonly memory: WebAssembly.Memory,
    readonly state: SimState,
    readonly shared: boolean,
  ) {
    const { sizes, base } = state;
    const views = new StateViews(sizes, new BufferArena(memory.buffer, base));
    this.enter(STATE_POINTERS_AT, Object.values(views));
    this.lane = new WasmLane(core, memory, 0);
  }

  /** Writes the addresses of arrays into the core's memory, where it reads them in this order. */
  private enter(at: number, fields: readonly unknown[]): void {
    const addresses = fields.filter(ArrayBuffer.isView).map((view) => view.byteOffset);
    new Uint32Array(this.memory.buffer, at, addresses.length).set(addresses);
  }

  /** Room for a pool of so many bytes behind the state: where it starts, or −1 when there is none. */
  poolArea(bytes: number): number {
    if (!this.shared) return -1;
    const length = this.memory.buffer.byteLength;
    const start = 8 * Math.ceil(length / 8);
    const pages = Math.ceil((start + bytes - length) / WASM_PAGE);
    try {
      if (pages > 0) this.memory.grow(pages);
      return start;
    } catch {
      return -1;
    }
  }

  /** Tells the core where the records of a pool in this memory are. */
  poolPointers(pool: PoolViews): void {
    this.enter(POOL_POINTERS_AT, Object.values(pool));
  }

  sweep(state: SimState, dt: number, ranges: number, stats: BondStats, params: BondParams): void {
    if (state !== this.state) throw new Error("wasm: varredura pedida para um estado que não é o deste módulo");
    openBonds(this.lane.bonds, state, dt, stats, params);
    this.lane.runBonds("solve_ranges", 0, ranges);
    closeBonds(this.lane.bonds, state, stats);
  }

  contacts(state: SimState, dt: number, stats: ContactStats, params: ContactParams): void {
    const pass = this.contactInputs(state);
    pass.stripCount = state.stripCount;
    pass.stripWild = state.stripWild;
    this.solveContacts("solve_contacts", state, dt, stats, params);
  }

  contactsList(state: SimState, dt: number, stats: ContactStats, params: ContactParams): void {
    this.contactInputs(state);
    this.solveContacts("solve_contacts_list", state, dt, stats, params);
  }

  /** What the contact index and the passes over it need. */
  private contactInputs(state: SimState): ContactPass {
    if (state !== this.state) throw new Error("wasm: contatos pedidos para um estado que não é o deste módulo");
    const pass = this.lane.contacts;
    pass.h = state.h;
    pass.hashMask = state.hashMask;
    pass.candCount = state.candCount;
    pass.candActiveCount = state.candActiveCount;
    return pass;
  }

  private solveContacts(
    order: "solve_contacts" | "solve_contacts_list",
    state: SimState,
    dt: number,
    stats: ContactStats,
    params: ContactParams,
  ): void {
    const pass = this.lane.contacts;
    openContacts(pass, state, dt, stats, params);
    this.lane.runContacts(order);
    closeContacts(pass, state, stats);
  }

  overChunks(job: ChunkJob, from: number, to: number): void {
    this.lane.overChunks(this.state, job, from, to);
  }

  cells(state: SimState): void {
    this.contactInputs(state);
    this.lane.runContacts("sort_by_cell");
  }

  strips(state: SimState): void {
    const pass = this.contactInputs(state);
    this.lane.runContacts("sort_into_strips");
    state.stripCount = pass.stripCount;
    state.stripWild = pass.stripWild;
  }
}
