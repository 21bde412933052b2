// A bond worker: takes a lane of the pool that it is sent, and serves its jobs until that pool is given up.
import { SimState } from "../../state/SimState";
import { workerCoreLane } from "../core/coreModule";
import type { BondAttach } from "../protocol";
import { PoolLane, runJob } from "./poolJobs";
import { bondPoolLayout, POOL_CTL, POOL_MODE } from "./poolLayout";

/**
 * How long a thread looks out for the next job before it goes to sleep, ms: longer than what one thread does alone in most
 * substeps, since waking costs more than many a job. And the looks between two looks at the clock.
 */
const AWAKE = 4;
const LOOKS = 1024;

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
    runJob(lane);
  }
}

function nextGeneration(ctl: Int32Array, seen: number): number {
  const start = performance.now();
  for (let look = 1; ; look++) {
    const now = Atomics.load(ctl, POOL_CTL.GEN);
    if (now !== seen) return now;
    if (look % LOOKS !== 0 || performance.now() - start < AWAKE) continue;
    Atomics.add(ctl, POOL_CTL.ASLEEP, 1);
    Atomics.wait(ctl, POOL_CTL.GEN, seen);
    Atomics.sub(ctl, POOL_CTL.ASLEEP, 1);
  }
}
