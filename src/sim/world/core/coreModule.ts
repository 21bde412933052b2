// The compiled core as a module: its bytes, its variant for shared memory, and a state inside its memory.
import { SimState, type StateSizes } from "../../state/SimState";
import { bondPoolBytes } from "../threads/poolLayout";
import base64 from "./assembly/index.ts?compiled";
import { type CoreFailure, latchedFailure } from "./coreFault";
import { LANES, STATE_AT } from "./coreMap";
import { WASM_PAGE, WasmBondCore } from "./WasmBondCore";
import { instantiateCore, WasmLane } from "./WasmLane";

/** Pages that 32-bit addresses reach. */
const MOST_PAGES = 65536;

const IMPORT_SECTION = 2;
/** The import section of the core: one memory, `env.memory`, from one page up. */
const PLAIN_IMPORT = [1, 3, ...letters("env"), 6, ...letters("memory"), 2, 0, 1];
/** The same for a shared memory, which has to name its largest size: 65536 pages. */
const SHARED_IMPORT = [1, 3, ...letters("env"), 6, ...letters("memory"), 2, 3, 1, 128, 128, 4];

function letters(word: string): number[] {
  return Array.from(word, (letter) => letter.charCodeAt(0));
}

/** The compiled module, or null where the platform can't run it. */
export function embeddedWasmBytes(): Uint8Array<ArrayBuffer> | null {
  if (typeof WebAssembly === "undefined" || typeof atob === "undefined") return null;
  return Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0));
}

/** The same module for a shared memory, or null when its imports aren't those of the core. */
export function shareWasmMemory(bytes: Uint8Array): Uint8Array<ArrayBuffer> | null {
  // Each section has its number, its size and its body; the first starts after the format's name and version.
  let at = 8;
  while (at < bytes.length && bytes[at] !== IMPORT_SECTION) at = sectionEnd(bytes, at);
  const from = at + 2;
  const to = from + PLAIN_IMPORT.length;
  if (bytes[at + 1] !== PLAIN_IMPORT.length || PLAIN_IMPORT.some((byte, k) => bytes[from + k] !== byte)) return null;
  return Uint8Array.from([...bytes.subarray(0, at + 1), SHARED_IMPORT.length, ...SHARED_IMPORT, ...bytes.subarray(to)]);
}

/** The size is written in groups of seven bits, the lowest first; the eighth bit says that another group follows. */
function sectionEnd(bytes: Uint8Array, start: number): number {
  let at = start + 1;
  let size = bytes[at] & 127;
  for (let shift = 7; bytes[at] > 127; shift += 7) size += (bytes[++at] & 127) << shift;
  return at + 1 + size;
}

/** Makes a module once and keeps it; null when there are no bytes or they don't compile. */
function compileOnce(bytes: () => Uint8Array<ArrayBuffer> | null): () => WebAssembly.Module | null {
  let module: WebAssembly.Module | null | undefined;
  return () => {
    if (module !== undefined) return module;
    module = null;
    try {
      const source = bytes();
      if (source) module = new WebAssembly.Module(source);
    } catch {
      // A browser that lacks what the core uses: the script kernels do its work.
    }
    return module;
  };
}

const compileWasm = compileOnce(embeddedWasmBytes);

const compileSharedWasm = compileOnce(() => {
  const bytes = embeddedWasmBytes();
  return bytes && shareWasmMemory(bytes);
});

/** Why the core can't be used, over shared memory or plain; null when it can. */
export function wasmUnavailableReason(shared: boolean): CoreFailure | "unavailable" | "threads" | null {
  const failure = latchedFailure();
  if (failure) return failure;
  if (!compileWasm()) return "unavailable";
  return shared && !compileSharedWasm() ? "threads" : null;
}

/** A state inside a memory of the core's own, or null when there is no room for one. */
export function createWasmState(sizes: StateSizes, shared: boolean): SimState | null {
  if (wasmUnavailableReason(shared) !== null) return null;
  const module = shared ? compileSharedWasm() : compileWasm();
  const end = STATE_AT + SimState.bytes(sizes);
  const initial = Math.ceil(end / WASM_PAGE);
  if (!module || initial > MOST_PAGES) return null;
  const withPool = Math.ceil((end + largestPool(sizes) + 8) / WASM_PAGE) + 1;
  const maximum = shared ? Math.min(MOST_PAGES, withPool) : initial;
  try {
    const memory = new WebAssembly.Memory({ initial, maximum, shared });
    if (shared && !(memory.buffer instanceof SharedArrayBuffer)) return null;
    const state = new SimState(sizes, memory.buffer, STATE_AT);
    state.wasm = new WasmBondCore(instantiateCore(module, memory), memory, state, shared);
    return state;
  } catch {
    return null;
  }
}

/** The bytes of the largest pool that a state of these sizes may get. */
function largestPool({ N, B, BIN, C }: StateSizes): number {
  return bondPoolBytes({
    threads: LANES,
    chunks: Math.max(C, 1),
    slots: Math.max(B + BIN, 1),
    particles: Math.max(N, 1),
  });
}

/** A bond worker's own instance of the core over the shared memory; null when it has to do without. */
export function workerCoreLane(memory: WebAssembly.Memory, lane: number): WasmLane | null {
  if (lane < 1 || lane >= LANES || latchedFailure()) return null;
  const module = compileSharedWasm();
  if (!module) return null;
  try {
    return new WasmLane(instantiateCore(module, memory), lane);
  } catch {
    return null;
  }
}
