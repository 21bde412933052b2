// How many threads and which core the simulation gets on this device. Page parameters have the last word.
import { isMobileDevice, isNativeIos, isNativePlatform, pageParameter } from "../../../platformProbes";
import { MOST_THREADS, type WasmChoice } from "../protocol";

/** A machine with fewer cores has none to spare. */
const LEAST_CORES = 4;

/** What the page parameter `wasm` asks for; "ligacoes" is the core for bonds alone. */
const WASM_CHOICES: ReadonlyMap<string | null, WasmChoice> = new Map([
  ["1", { on: true, engine: true, contacts: true }],
  ["0", { on: false, engine: true, contacts: true }],
  ["ligacoes", { on: true, engine: true, contacts: false }],
]);

/** Threads that solve bonds, the simulation worker included; 0 when it works alone. */
export function bondThreadCount(): number {
  const canShare = globalThis.crossOriginIsolated && typeof SharedArrayBuffer !== "undefined";
  if (!canShare || typeof Atomics === "undefined" || isNativePlatform() || isMobileDevice()) return 0;
  const cores = navigator.hardwareConcurrency || 1;
  if (cores < LEAST_CORES) return 0;
  const parameter = pageParameter("threads");
  const asked = parameter === null ? MOST_THREADS : Number(parameter);
  if (asked === 0) return 0;
  const count = Math.min(Number.isInteger(asked) && asked > 0 ? asked : MOST_THREADS, MOST_THREADS, cores - 1);
  return count > 1 ? count : 0;
}

export function wasmChoice(): WasmChoice {
  const asked = WASM_CHOICES.get(pageParameter("wasm"));
  if (asked) return asked;
  const suited = isChromiumBrowser(navigator.userAgent, isNativeIos());
  return { on: suited, engine: suited, contacts: true };
}

/** On iOS every browser runs on the system's own engine, whatever its name. */
export function isChromiumBrowser(userAgent: string, nativeIos: boolean): boolean {
  if (nativeIos || /CriOS|FxiOS|EdgiOS|OPiOS|iPhone|iPad|iPod/.test(userAgent)) return false;
  return /(Chrome|Chromium)\/\d/.test(userAgent) && !userAgent.includes("Firefox/");
}
