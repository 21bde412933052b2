// What keeps the compiled core off. It stands apart from the core, so that whoever catches a fault needn't know it.

export type CoreFailure = "check" | "fault";

/** The compiled core has failed in the middle of a pass: the state it worked on is lost. */
export class WasmFault extends Error {
  override readonly name = "WasmFault";

  constructor(override readonly cause: unknown) {
    super(`WebAssembly bond sweep failed: ${cause instanceof Error ? cause.message : String(cause)}`);
    latchWasmOff("fault");
  }
}

let latched: CoreFailure | null = null;

/** Keeps the core off for the life of this thread; the first reason stays. */
export function latchWasmOff(reason: CoreFailure): void {
  latched ??= reason;
}

/** What has latched the core off, null when nothing has. */
export function latchedFailure(): CoreFailure | null {
  return latched;
}
