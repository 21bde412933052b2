// One thread's handle on the compiled core: an instance of the module over the memory that all threads share.
import type { CoreJob } from "../../state/SimState";
import { WasmFault } from "./coreFault";
import { STATE_POINTERS_AT } from "./coreMap";

/** What the module exports; every argument is an address in its memory or an index. */
export type CoreExports = Record<CoreJob | "use_lane", (...numbers: number[]) => number | undefined>;

export function instantiateCore(module: WebAssembly.Module, memory: WebAssembly.Memory): CoreExports {
  return new WebAssembly.Instance(module, { env: { memory } }).exports as unknown as CoreExports;
}

export class WasmLane {
  /** Lane 0 is the simulation worker's. */
  constructor(
    private readonly core: CoreExports,
    lane: number,
  ) {
    core.use_lane(lane);
  }

  run(job: CoreJob, ...numbers: number[]): number {
    try {
      return this.core[job](STATE_POINTERS_AT, ...numbers) ?? 0;
    } catch (trap) {
      throw new WasmFault(trap);
    }
  }
}
