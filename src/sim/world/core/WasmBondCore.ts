// The compiled core of a state, which lies in the core's memory.
import { BufferArena } from "../../state/BufferArena";
import type { BondCore, SimState } from "../../state/SimState";
import { StateViews } from "../../state/stateViews";
import type { LaneViews } from "../threads/laneViews";
import type { PoolViews } from "../threads/poolLayout";
import { LANE_POINTERS_AT, LANE_POINTERS_STRIDE, POOL_POINTERS_AT, STATE_POINTERS_AT } from "./coreMap";
import { type CoreExports, WasmLane } from "./WasmLane";

export const WASM_PAGE = 65536;

/** The core as the simulation worker runs it. */
export class WasmBondCore extends WasmLane implements BondCore {
  contactsOn = true;

  constructor(
    core: CoreExports,
    readonly memory: WebAssembly.Memory,
    { sizes, base }: SimState,
    readonly shared: boolean,
  ) {
    super(core, 0);
    this.enter(STATE_POINTERS_AT, new StateViews(sizes, new BufferArena(memory.buffer, base)));
  }

  /** Writes the addresses of arrays into the core's memory, where it reads them in this order. */
  private enter(at: number, views: StateViews | PoolViews | LaneViews): void {
    const addresses = Object.values(views)
      .map((view) => view.numbers ?? view)
      .filter(ArrayBuffer.isView)
      .map((view) => view.byteOffset);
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
    this.enter(POOL_POINTERS_AT, pool);
    for (const [lane, views] of pool.lanes.entries()) this.enter(LANE_POINTERS_AT + LANE_POINTERS_STRIDE * lane, views);
  }
}
