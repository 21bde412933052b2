// Whether the compiled core may be trusted on this machine: it must leave the very bytes that the script kernels leave.
import type { Scene } from "../../../scene/sceneTypes";
import { SimState } from "../../state/SimState";
import { SimWorld } from "../SimWorld";
import type { SlicedWork } from "./slicedWork";
import { warmupScenes } from "./warmup";

const SUBSTEPS = 80;
/** Substeps between two comparisons. */
const COMPARE_PERIOD = 20;

export interface CheckResult {
  readonly same: boolean;
  readonly substeps: number;
  /** Bonds that broke: a check without any says little. */
  readonly broken: number;
  /** Substep and byte of the first difference, −1 without one. */
  readonly firstDiffStep: number;
  readonly firstDiffByte: number;
}

/** Runs a metal and a brittle scene on the script kernels and in the core. */
export function* wasmSelfCheck(): SlicedWork<CheckResult> {
  const [metal, structure] = warmupScenes;
  const result = yield* checkScene(metal);
  return result.same ? yield* checkScene(structure) : result;
}

function* checkScene(scene: Scene): SlicedWork<CheckResult> {
  const scripted = new SimWorld();
  scripted.wasmWanted = false;
  const compiled = new SimWorld();
  compiled.wasmWanted = true;
  // Without a pause between them: a load of the user's could change the materials.
  scripted.load(scene);
  compiled.load(scene);
  if (!compiled.state?.wasm) return { same: false, substeps: 0, broken: 0, firstDiffStep: -1, firstDiffByte: -1 };
  yield;
  return yield* compareRuns(scripted, compiled);
}

/** Runs two worlds side by side until they differ. */
export function* compareRuns(a: SimWorld, b: SimWorld): SlicedWork<CheckResult> {
  for (let substep = 1; substep <= SUBSTEPS; substep++) {
    a.substep();
    b.substep();
    if (substep % COMPARE_PERIOD === 0) {
      const firstDiffByte = firstDifference(a, b);
      if (firstDiffByte >= 0 || accumDigest(a) !== accumDigest(b)) {
        return { same: false, substeps: substep, broken: a.brokenBonds, firstDiffStep: substep, firstDiffByte };
      }
    }
    yield;
  }
  return { same: true, substeps: SUBSTEPS, broken: a.brokenBonds, firstDiffStep: -1, firstDiffByte: -1 };
}

function stateBytes({ state }: SimWorld): Uint8Array {
  return state ? new Uint8Array(state.buffer, state.base, SimState.bytes(state.sizes)) : new Uint8Array(0);
}

function firstDifference(a: SimWorld, b: SimWorld): number {
  const bytesA = stateBytes(a);
  const bytesB = stateBytes(b);
  if (bytesA.length !== bytesB.length) return 0;
  for (let i = 0; i < bytesA.length; i++) if (bytesA[i] !== bytesB[i]) return i;
  return -1;
}

/** What the kernels count outside the state's arrays. */
function accumDigest({ state, time, ctx, brokenBonds }: SimWorld): string {
  return JSON.stringify([time.simTime, brokenBonds, ctx, state?.bondsVisited, state?.eventCount]);
}
