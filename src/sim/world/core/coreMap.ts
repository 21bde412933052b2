// The layout of the compiled core's memory: the fixed area of `assembly/map.ts`, then the state, then perhaps a pool.
import type { StateSizes } from "../../state/stateViews";
import { bondPoolBytes } from "../threads/poolLayout";
import { WASM_LANES, WASM_PAGE, WASM_TABLES_AT, WASM_VIEW } from "./assembly/map";

/** The arrays of the pointer table from one slot up to another, each with its slot. */
function views(from: WASM_VIEW, to: WASM_VIEW): readonly (readonly [slot: number, name: string])[] {
  const slots = Array.from({ length: to - from + 1 }, (_, at) => from + at);
  return slots.map((slot) => [slot, WASM_VIEW[slot]] as const);
}

/** Arrays of the state that bonds, contacts and strips need. */
export const WASM_STATE_VIEWS = views(WASM_VIEW.posX, WASM_VIEW.chunkPrevCorr);
export const WASM_CONTACT_VIEWS = views(WASM_VIEW.fric, WASM_VIEW.candKey);
export const WASM_STRIP_VIEWS = views(WASM_VIEW.candCx, WASM_VIEW.stripWokenList);
export const WASM_MORE_VIEWS = views(WASM_VIEW.stripMap, WASM_VIEW.chunkStart);
/** Tables by bond material. */
export const WASM_TABLES = views(WASM_VIEW.compl, WASM_VIEW.crushLimit);
/** Arrays of a pool: records of bonds and of contacts. */
export const WASM_POOL_VIEWS = views(WASM_VIEW.E, WASM_VIEW.posStart);
export const WASM_POOL_CONTACT_VIEWS = views(WASM_VIEW.crI, WASM_VIEW.csFc);

/** Bytes of the tables by bond material: six of 64-bit floats and one of bytes, padded. */
export function wasmTableBytes(bondMaterials: number): number {
  return 48 * bondMaterials + 8 * Math.ceil(bondMaterials / 8);
}

/** Where the state of a scene with so many bond materials starts. */
export function wasmStateBase(bondMaterials: number): number {
  return WASM_PAGE * Math.ceil((WASM_TABLES_AT + wasmTableBytes(bondMaterials)) / WASM_PAGE);
}

/** Room for the largest pool that a state of these sizes may get. */
export function wasmPoolBytes({ N, B, BIN, C }: StateSizes): number {
  return bondPoolBytes({
    threads: WASM_LANES,
    chunks: Math.max(C, 1),
    slots: Math.max(B + BIN, 1),
    particles: Math.max(N, 1),
  });
}
