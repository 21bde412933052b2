// Shares the heavy passes of a substep with bond workers. The lanes do what doesn't depend on the order of the work and
// write down the rest; this thread then does that in the order of one thread, so that the result is the same to the bit.
import { blockCount, type ChunkJob, type Crew, total } from "../../state/chunkPasses";
import { TALLY } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { WasmFault } from "../core/coreFault";
import { LANES } from "../core/coreMap";
import { WasmBondCore } from "../core/WasmBondCore";
import { BOND_COLOURS, listRanges, solveBondDirection, solveRanges } from "../kernels/bonds";
import { contactCore } from "../kernels/contactIndex";
import { solveStrip, solveStripsColoured } from "../kernels/contactStrips";
import { COLOURS } from "../kernels/lawNumbers";
import { applyWakes } from "../kernels/stripWakes";
import type { BondAttach, PoolShape } from "../protocol";
import { CHUNK_JOBS, heatBonds, PoolLane, runJob } from "./poolJobs";
import {
  bondPoolBytes,
  bondPoolLayout,
  COUNTER_STRIDE,
  POOL_CTL,
  POOL_FAULT,
  POOL_MODE,
  type PoolViews,
  shareStart,
} from "./poolLayout";
import { mergeCorrections, mergeRound, replayBonds, replayContacts } from "./poolReplay";
import { WorkItems } from "./workItems";

/** Reads of the lanes' reports before this thread sleeps between them, and the length of a nap, ms. */
const SPINS = 1 << 20;
const NAP = 5;
/** A thread that hasn't reported after so many naps is dead: the browser ended it. */
const MOST_NAPS = 4000;

/** The way to a bond worker. */
interface BondPort {
  post(message: BondAttach): void;
  terminate(): void;
}

/** A lane has failed in the middle of a pass: the state it worked on is lost. */
export class PoolFault extends Error {
  override readonly name = "PoolFault";
}

export class BondPool implements Crew {
  /** Contacts are solved in strips. */
  readonly strips: boolean = true;
  /** Lanes, this thread's included. */
  readonly threads: number;
  private readonly workers: BondPort[];
  /** The state that the pool was last attached to, and this thread's lane; none when the pool can't serve it. */
  private state: SimState | null = null;
  private lane: PoolLane | null = null;
  /** Every bond worker has attached. */
  private live = false;
  /** The state's compiled core, when the pool lies in its memory: every lane can then work in it. */
  private core: WasmBondCore | null = null;
  /** Pools may lie there. */
  wasmPool = true;

  // Smaller passes stay in one thread: handing them out would take longer than doing them

  minBonds = 1500;
  minHeated = 500;
  minParticles = 8000;
  minQueries = 3000;
  contactRecordCap = Number.POSITIVE_INFINITY;

  /** Passes shared so far, and bond passes that were too small for it. */
  parallelSweeps = 0;
  serialSweeps = 0;
  parallelContacts = 0;
  /** Contact strips left to this thread because their records might not have fit. */
  stripsLeft = 0;

  private readonly items = new WorkItems();

  constructor(threads: number, port: (lane: number) => BondPort) {
    this.threads = Math.max(1, Math.floor(threads));
    this.workers = Array.from({ length: this.threads - 1 }, (_, k) => port(k + 1));
  }

  /** Lanes that run the compiled core. */
  get wasmThreads(): number {
    return this.lane && this.core ? 1 + this.lane.pool.ctl[POOL_CTL.WASM_LANES] : 0;
  }

  /** This thread's lane once all others work on the state, too; until then every pass stays in one thread. */
  ready(state: SimState): PoolLane | null {
    if (state !== this.state) this.attach(state);
    const { lane } = this;
    if (lane && !this.live) this.live = Atomics.load(lane.pool.ctl, POOL_CTL.READY) === this.workers.length;
    return this.live ? lane : null;
  }

  private attach(state: SimState): void {
    this.release();
    this.state = state;
    const { buffer, sizes, base } = state;
    if (this.workers.length === 0 || typeof SharedArrayBuffer === "undefined") return;
    if (!(buffer instanceof SharedArrayBuffer)) return;
    const shape = poolShape(state, this.threads);
    const bytes = bondPoolBytes(shape);
    const core = this.wasmPool && this.threads <= LANES && state.wasm instanceof WasmBondCore ? state.wasm : null;
    const poolAt = core ? core.poolArea(bytes) : -1;
    if (core && poolAt >= 0) {
      const { memory } = core;
      const shared = memory.buffer;
      this.core = core;
      const pool = bondPoolLayout(shape, shared, poolAt);
      core.poolPointers(pool);
      this.lane = new PoolLane(state, pool, 0, core);
      this.post({ type: "attach", sizes, state: shared, pool: shared, shape, base, memory, poolAt });
      return;
    }
    const pool = shareMemory(bytes);
    if (!pool) return;
    this.lane = new PoolLane(state, bondPoolLayout(shape, pool), 0, null);
    this.post({ type: "attach", sizes, state: buffer, pool, shape, base });
  }

  /** Sends every bond worker its lane. */
  private post(attach: Omit<BondAttach, "t">): void {
    for (const [k, worker] of this.workers.entries()) worker.post({ ...attach, t: k + 1 });
  }

  /** Lets the bond workers go; the next pass attaches them again. */
  release(): void {
    if (this.lane) {
      const { ctl, left } = this.lane.pool;
      left.fill(0);
      ctl[POOL_CTL.MODE] = POOL_MODE.QUIT;
      Atomics.add(ctl, POOL_CTL.GEN, 1);
      Atomics.notify(ctl, POOL_CTL.GEN);
    }
    this.lane = null;
    this.core = null;
    this.state = null;
    this.live = false;
  }

  dispose(): void {
    this.release();
    for (const worker of this.workers) worker.terminate();
    this.workers.length = 0;
  }

  /** Gives every lane the same job and returns when it is done. */
  private run(lane: PoolLane, mode: number): void {
    const { pool } = lane;
    const { ctl } = pool;
    ctl[POOL_CTL.MODE] = mode;
    Atomics.store(ctl, POOL_CTL.FAULT, 0);
    this.dispatch(pool);
    runJob(lane);
    this.join(ctl);
    const fault = Atomics.load(ctl, POOL_CTL.FAULT);
    if (fault === POOL_FAULT.CORE)
      throw new WasmFault(new Error(mode === POOL_MODE.CONTACTS ? "contact thread" : "bond thread"));
    if (fault !== 0) throw new PoolFault("A bond thread has failed");
  }

  /** Opens the job's work items to all lanes. */
  private dispatch({ ctl, left, shareEnd }: PoolViews): void {
    Atomics.store(ctl, POOL_CTL.DONE, 0);
    let start = 0;
    for (let lane = 0; lane < this.threads; lane++) {
      Atomics.store(left, COUNTER_STRIDE * lane, shareEnd[lane] - start);
      start = shareEnd[lane];
    }
    Atomics.add(ctl, POOL_CTL.GEN, 1);
    // A call that nobody needs would take as long as a small pass.
    if (Atomics.load(ctl, POOL_CTL.ASLEEP) > 0) Atomics.notify(ctl, POOL_CTL.GEN);
  }

  /** Waits until every work item is done, not for lanes that have come too late to take one. */
  private join(ctl: Int32Array): void {
    for (let spin = 0; ; spin++) {
      const done = Atomics.load(ctl, POOL_CTL.DONE);
      if (done === ctl[POOL_CTL.BLOCKS]) return;
      if (spin < SPINS) continue;
      if (spin - SPINS > MOST_NAPS) throw new PoolFault("A bond thread doesn't answer");
      Atomics.wait(ctl, POOL_CTL.DONE, done, NAP);
    }
  }

  /** Solves one colour of bonds in the last pass. */
  solveBonds(state: SimState, colour: number): void {
    const lane = this.ready(state);
    if (!lane) {
      solveBondDirection(state, colour);
      return;
    }
    const ranges = listRanges(state, colour);
    if (ranges === 0) return;
    if (!this.cutRanges(state, lane.pool, ranges)) {
      this.serialSweeps++;
      solveRanges(state, ranges);
      return;
    }
    this.parallelSweeps++;
    this.run(lane, POOL_MODE.BONDS);
    mergeCorrections(state, lane.pool);
    const heated = this.core ? this.core.run("replay_ranges", ranges) : replayBonds(state, ranges, lane.pool);
    if (heated < this.minHeated) heatBonds(lane, 0, ranges);
    else this.run(lane, POOL_MODE.HEAT);
  }

  /** Cuts the range list into work items and gives every range its records; false when the pass is too small, or too large. */
  private cutRanges(state: SimState, pool: PoolViews, ranges: number): boolean {
    const { rangeStart, rangeEnd, rangeList } = state;
    const { posStart } = pool;
    let slots = 0;
    let work = 0;
    for (let r = 0; r < ranges; r++) {
      const length = rangeEnd[r] - rangeStart[r];
      posStart[r] = slots;
      slots += length;
      // Bonds that reach in are left to the replay.
      if (rangeList[r] === 0) work += length;
    }
    if (work < this.minBonds || slots > pool.HQ.length) return false;
    this.items.start(pool, work);
    for (let r = 0; r < ranges; r++) {
      this.items.add(pool, r + 1, rangeList[r] !== 0 ? 0 : rangeEnd[r] - rangeStart[r]);
    }
    this.items.finish(pool, ranges);
    return true;
  }

  /** Solves the contacts of a substep in strip order. */
  contacts(state: SimState): void {
    const lane = this.ready(state);
    const { stripCount, stripWild, wildEnd } = state.pass;
    if (!lane || stripCount < 2 || stripWild < this.minQueries) {
      solveStripsColoured(state);
      return;
    }
    this.parallelSweeps++;
    this.parallelContacts++;
    const { pool } = lane;
    const { ctl } = pool;
    ctl[POOL_CTL.SCRIPT_CONTACTS] = contactCore(state) ? 0 : 1;
    ctl[POOL_CTL.RECORDS] = Math.min(pool.crI.length, this.contactRecordCap);
    state.contactCounts.numbers.fill(0);
    for (let colour = 0; colour < COLOURS; colour++) {
      ctl[POOL_CTL.ROUND]++;
      ctl[POOL_CTL.COLOR] = colour;
      this.cutStrips(state, pool, colour);
      this.run(lane, POOL_MODE.CONTACTS);
      this.stripsLeft += replayContacts(state, pool);
      mergeRound(state, pool);
      applyWakes(state);
    }
    if (stripWild < wildEnd) {
      solveStrip(state, stripWild, wildEnd);
      applyWakes(state);
    }
  }

  private cutStrips({ stripStart, stripEnd, pass }: SimState, pool: PoolViews, colour: number): void {
    const next = colour + 1 < Math.min(COLOURS, pass.stripCount) ? stripStart[colour + 1] : pass.stripWild;
    this.items.start(pool, next - stripStart[colour]);
    let strips = 0;
    for (let s = colour; s < pass.stripCount; s += COLOURS) this.items.add(pool, ++strips, stripEnd[s] - stripStart[s]);
    this.items.finish(pool, strips);
  }

  share(state: SimState, job: ChunkJob): boolean {
    const lane = this.ready(state);
    // Who was awake at the last velocity update.
    const awake = lane ? total(state, TALLY.ACTIVE_PARTICLES) : 0;
    if (!lane || awake < this.minParticles) return false;
    const blocks = blockCount(state);
    this.items.start(lane.pool, awake);
    for (let block = 0; block < blocks; block++) {
      this.items.add(lane.pool, block + 1, state.tally[TALLY.SIZE * block + TALLY.ACTIVE_PARTICLES]);
    }
    this.items.finish(lane.pool, blocks);
    this.runPass(lane, job);
    return true;
  }

  shareList(state: SimState, job: ChunkJob, length: number, work: number): boolean {
    const lane = this.ready(state);
    if (!lane || work < this.minQueries) return false;
    const parts = Math.min(length, this.threads);
    this.items.start(lane.pool, work);
    for (let part = 1; part <= parts; part++) {
      this.items.add(lane.pool, shareStart(length, part, parts), work / parts);
    }
    this.items.finish(lane.pool, length);
    this.runPass(lane, job);
    return true;
  }

  private runPass(lane: PoolLane, job: ChunkJob): void {
    this.parallelSweeps++;
    lane.pool.ctl[POOL_CTL.PASS] = CHUNK_JOBS.indexOf(job);
    this.run(lane, POOL_MODE.CHUNKS);
  }
}

/** The size of a pool for a state: room for the records of its largest bond pass. */
function poolShape(state: SimState, threads: number): PoolShape {
  const { numChunks, n, bondRange, inBondRange } = state;
  let slots = 1;
  for (let colour = 0; colour < BOND_COLOURS; colour++) {
    const from = colour * numChunks;
    const to = from + numChunks;
    slots = Math.max(slots, bondRange[to] - bondRange[from] + inBondRange[to] - inBondRange[from]);
  }
  return { threads, chunks: Math.max(1, numChunks), slots, particles: Math.max(1, n) };
}

/** Null when there is no room for it. */
function shareMemory(bytes: number): SharedArrayBuffer | null {
  try {
    return new SharedArrayBuffer(bytes);
  } catch {
    return null;
  }
}
