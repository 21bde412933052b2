// A bond worker: takes a lane of the pool that it is sent, and serves its jobs until that pool is given up.
import { SimState } from "../../state/SimState";
import { workerCoreLane } from "../core/coreModule";
import type { BondAttach } from "../protocol";
import { PoolLane, runJob } from "./poolJobs";
import { bondPoolLayout, POOL_CTL, POOL_MODE, POOL_PAR, type PoolViews } from "./poolLayout";

/** Reads of the job counter before the thread goes to sleep: jobs of one substep follow each other closely. */
const SPINS = 65536;

export function onBondWorkerMessage(message: BondAttach): void {
  if (message.type !== "attach") return;
  const { sizes, state, base, shape, pool, poolAt, memory, t } = message;
  const views = bondPoolLayout(shape, pool, poolAt);
  const core = memory ? workerCoreLane(memory, t) : null;
  serve(new PoolLane(new SimState(sizes, state, base), views, t, core));
}

function serve(lane: PoolLane): void {
  const { ctl } = lane.pool;
  let seen = Atomics.load(ctl, POOL_CTL.GEN);
  if (ctl[POOL_CTL.MODE] === POOL_MODE.QUIT) return;
  if (lane.core) Atomics.add(ctl, POOL_CTL.WASM_LANES, 1);
  Atomics.add(ctl, POOL_CTL.READY, 1);
  for (;;) {
    seen = nextGeneration(ctl, seen);
    if (ctl[POOL_CTL.MODE] === POOL_MODE.QUIT) return;
    followWorld(lane.state, lane.pool);
    runJob(lane);
    Atomics.add(ctl, POOL_CTL.DONE, 1);
    Atomics.notify(ctl, POOL_CTL.DONE);
  }
}

function nextGeneration(ctl: Int32Array, seen: number): number {
  for (let spin = 0; ; spin++) {
    const now = Atomics.load(ctl, POOL_CTL.GEN);
    if (now !== seen) return now;
    if (spin >= SPINS) Atomics.wait(ctl, POOL_CTL.GEN, seen);
  }
}

/** Copies what the simulation worker's state holds outside its buffer. */
function followWorld(state: SimState, { ctl, par, keep, pieceOf, pieceTouch }: PoolViews): void {
  state.h = par[POOL_PAR.H];
  state.trackStrain = par[POOL_PAR.TRACK] !== 0;
  state.renderFrame = ctl[POOL_CTL.FRAME];
  state.indexW = par[POOL_PAR.INDEX_W];
  state.indexH = par[POOL_PAR.INDEX_H];
  state.indexX0 = par[POOL_PAR.INDEX_X0];
  state.indexY0 = par[POOL_PAR.INDEX_Y0];
  state.hashMask = par[POOL_PAR.MASK];
  const kept = ctl[POOL_CTL.KEEP_LEN];
  if (kept < 0) {
    state.keepDamp = null;
    return;
  }
  if (state.keepDamp?.length !== kept) state.keepDamp = keep.subarray(0, kept);
  const pieces = ctl[POOL_CTL.PIECE_LEN];
  if (state.pieceOf.length !== pieces) state.pieceOf = pieceOf.subarray(0, pieces);
  const touches = ctl[POOL_CTL.TOUCH_LEN];
  if (state.pieceTouch.length !== touches) state.pieceTouch = pieceTouch.subarray(0, touches);
}
