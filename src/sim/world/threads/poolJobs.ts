// What each lane of the bond pool does of a job: the kernels of one thread, over some of the work. Whatever depends on the
// order of the work is written down for the simulation worker.
import { coolBlocks } from "../../processes/fire/cooling";
import { pushBlocks } from "../../processes/gas/gasPush";
import type { ChunkJob, ChunkKernel } from "../../state/chunkPasses";
import type { SimState } from "../../state/SimState";
import { WasmFault } from "../core/coreFault";
import type { WasmLane } from "../core/WasmLane";
import type { BondEffects } from "../kernels/bondLaw";
import { relaxBlocks, sweepBonds } from "../kernels/bonds";
import { listPressed, placeCandidates } from "../kernels/candidates";
import type { ContactEffects } from "../kernels/contactLaw";
import { boundStrip, sortCandidates } from "../kernels/contactSort";
import { stripContacts } from "../kernels/contactStrips";
import { integrateBlocks } from "../kernels/integrate";
import { COLOURS } from "../kernels/lawNumbers";
import { limitRebound, weighRebound } from "../kernels/reboundPasses";
import { updateBlocks } from "../kernels/velocities";
import type { LaneViews } from "./laneViews";
import { COUNTER_STRIDE, POOL_CTL, POOL_FAULT, POOL_MODE, type PoolViews, shareStart } from "./poolLayout";
import {
  closeRange,
  closeStrip,
  heatRanges,
  openRange,
  openStrip,
  recordBreak,
  recordCorrection,
  recordHeat,
  recordPush,
  recordTouch,
  someReachIn,
} from "./poolRecords";

/** The script kernels of the passes over chunks. */
const CHUNK_KERNELS: Record<ChunkJob, ChunkKernel> = {
  integrate_blocks: integrateBlocks,
  relax_bonds: relaxBlocks,
  list_pressed: listPressed,
  place_candidates: placeCandidates,
  sort_candidates: sortCandidates,
  weigh_rebound: weighRebound,
  limit_rebound: limitRebound,
  update_velocities: updateBlocks,
  cool_blocks: coolBlocks,
  push_blocks: pushBlocks,
};
/** Every thread tells a pass by its place here. */
export const CHUNK_JOBS = Object.keys(CHUNK_KERNELS) as ChunkJob[];

/** One lane of a pool: the state as its thread sees it, and what it needs to work on it. */
export class PoolLane {
  readonly views: LaneViews;
  /** In place of what bonds and contacts do beyond moving particles: it is written down. */
  readonly bondRecords: BondEffects;
  readonly contactRecords: ContactEffects;
  /** The `ROUND` of the contact records so far. */
  round = 0;

  constructor(
    readonly state: SimState,
    readonly pool: PoolViews,
    /** 0 for the simulation worker. */
    readonly index: number,
    readonly core: WasmLane | null,
  ) {
    const views = pool.lanes[index];
    this.views = views;
    this.bondRecords = {
      correct: (state, chunk, corr) => recordCorrection(state, pool, views, chunk, corr),
      heat: (_state, b, heat) => recordHeat(pool, views, b, heat),
      broken: (_state, b, energy) => recordBreak(pool, views, b, energy),
    };
    this.contactRecords = {
      woken: () => views.stripWoken,
      counts: () => views.contactCounts,
      push: (state, chunk, awake, distance) => recordPush(state, views, chunk, awake, distance),
      touch: (state, a, b, x, y, impact, friction, heat) =>
        recordTouch(state, pool, views, a, b, x, y, impact, friction, heat),
    };
  }
}

/**
 * Does a lane's share of the job that is open, then what others have left of theirs. Shares are the same chunks in pass
 * after pass, which a thread then finds in its own cache. A lane reads the orders only while it holds a work item, so they
 * can't change under it; and nobody waits for a lane that comes too late to take one.
 */
export function runJob(lane: PoolLane): void {
  const { ctl, threads } = lane.pool;
  let done = 0;
  for (let turn = 0; turn < threads; turn++) {
    const owner = (lane.index + turn) % threads;
    for (let item = takeItem(lane.pool, owner); item >= 0; item = takeItem(lane.pool, owner)) {
      // After a fault the state is lost: what is left of the job is only counted.
      if (Atomics.load(ctl, POOL_CTL.FAULT) === 0) tryItem(lane, item);
      done++;
    }
  }
  if (done === 0) return;
  const items = ctl[POOL_CTL.BLOCKS];
  if (Atomics.add(ctl, POOL_CTL.DONE, done) === items - done) Atomics.notify(ctl, POOL_CTL.DONE);
}

/** Takes a work item of a lane's share; −1 when none is left. */
function takeItem({ left, shareEnd }: PoolViews, owner: number): number {
  const at = COUNTER_STRIDE * owner;
  if (Atomics.load(left, at) <= 0) return -1;
  const taken = Atomics.sub(left, at, 1);
  return taken > 0 ? shareEnd[owner] - taken : -1;
}

function tryItem(lane: PoolLane, item: number): void {
  try {
    runItem(lane, item);
  } catch (error) {
    const fault = error instanceof WasmFault ? POOL_FAULT.CORE : POOL_FAULT.LANE;
    Atomics.store(lane.pool.ctl, POOL_CTL.FAULT, fault);
    console.warn("Tarvex: erro em um dos núcleos", error);
  }
}

function runItem(lane: PoolLane, item: number): void {
  const { ctl, blocks } = lane.pool;
  switch (ctl[POOL_CTL.MODE]) {
    case POOL_MODE.CHUNKS:
      chunkItem(lane, blocks[item], blocks[item + 1]);
      break;
    case POOL_MODE.CONTACTS:
      for (let k = blocks[item]; k < blocks[item + 1]; k++) contactItem(lane, ctl[POOL_CTL.COLOR] + COLOURS * k);
      break;
    case POOL_MODE.HEAT:
      heatBonds(lane, blocks[item], blocks[item + 1]);
      break;
    default:
      if (lane.core) lane.core.run("slice_ranges", blocks[item], blocks[item + 1]);
      else sliceBonds(lane, blocks[item], blocks[item + 1]);
  }
}

/** The final pass over some ranges. Bonds that reach in wait for the replay: whether they count depends on who wakes. */
function sliceBonds({ state, pool, views, bondRecords }: PoolLane, from: number, to: number): void {
  for (let range = from; range < to; range++) {
    if (state.rangeList[range] !== 0) {
      pool.counts[4 * range] = someReachIn(state, range) ? 1 : 0;
      continue;
    }
    openRange(pool, views, range);
    closeRange(pool, views, range, sweepBonds(state, range, range + 1, bondRecords, 0));
  }
}

/** Gives the particles of some ranges the heat of their bonds. */
export function heatBonds({ state, pool, core }: PoolLane, from: number, to: number): void {
  if (core) core.run("heat_ranges", from, to);
  else heatRanges(state, pool, from, to);
}

/** Solves a strip, unless its records might not fit: it is then left over. */
function contactItem(lane: PoolLane, strip: number): void {
  const { state, pool, index, views, contactRecords } = lane;
  const { ctl, csCount, threads } = pool;
  const core = ctl[POOL_CTL.SCRIPT_CONTACTS] === 0 ? lane.core : null;
  if (lane.round !== ctl[POOL_CTL.ROUND]) {
    lane.round = ctl[POOL_CTL.ROUND];
    views.next.touch = shareStart(ctl[POOL_CTL.RECORDS], index, threads);
  }
  const room = shareStart(ctl[POOL_CTL.RECORDS], index + 1, threads) - views.next.touch;
  if ((core ? core.run("bound_strip", strip) : boundStrip(state, strip)) > room) {
    csCount[strip] = -1;
    return;
  }
  if (core) {
    core.run("slice_strip", strip);
    return;
  }
  openStrip(pool, views, strip);
  stripContacts(state, contactRecords, state.stripStart[strip], state.stripEnd[strip]);
  closeStrip(pool, views, strip);
}

function chunkItem({ state, pool, core }: PoolLane, from: number, to: number): void {
  const job = CHUNK_JOBS[pool.ctl[POOL_CTL.PASS]];
  if (core) core.run(job, from, to);
  else CHUNK_KERNELS[job](state, from, to);
}
