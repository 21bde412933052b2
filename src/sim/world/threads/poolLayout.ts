// The memory that the lanes of a bond pool share besides the state: orders, and what the lanes write down
// for the simulation worker. Its order is a contract between the threads and the compiled core.
import { BufferArena, type StateBuffer } from "../../state/BufferArena";
import { STRIP_CAPACITY } from "../../state/codes";
import type { PoolShape } from "../protocol";
import { LaneViews } from "./laneViews";

/** Cells of the control block. */
export const POOL_CTL = {
  /** Raised by 1 for every job and for the order to quit. */
  GEN: 0,
  /** Work items of the job that are done. */
  DONE: 1,
  /** Bond workers that have attached. */
  READY: 2,
  /** One of `POOL_MODE`. */
  MODE: 3,
  /** Colour of the contact strips. */
  COLOR: 4,
  /** Contact records of all lanes: each has the same part of them. */
  RECORDS: 5,
  /** Work items of the job. */
  BLOCKS: 7,
  /** Which pass a `CHUNKS` job does: its place in `CHUNK_KERNELS`. */
  PASS: 8,
  /** One of `POOL_FAULT`, 0 for none. */
  FAULT: 11,
  /** Bond workers that run the compiled core. */
  WASM_LANES: 12,
  /** 1 when contacts stay on the script kernels, also where bonds run in the core. */
  SCRIPT_CONTACTS: 13,
  /** Bond workers that sleep: only these need a call to wake up. */
  ASLEEP: 14,
  /** Raised by 1 for every job that writes contact records. */
  ROUND: 15,
} as const;

/** Jobs of the lanes. */
export const POOL_MODE = { BONDS: 1, QUIT: 2, CHUNKS: 3, CONTACTS: 4, HEAT: 5 } as const;

/** Why a lane gave up its job: a trap of the compiled core, or any other error. */
export const POOL_FAULT = { CORE: 1, LANE: 2 } as const;

/** Cells between two counters that different threads change: a cache line, so that they don't wait for each other. */
export const COUNTER_STRIDE = 16;

/** The first work item of a lane's share. */
export function shareStart(items: number, lane: number, threads: number): number {
  return Math.floor((items * lane) / threads);
}

/** Contact records of the strips of one colour. */
function contactRecordCount(particles: number): number {
  return 2 * Math.max(particles, 4096);
}

/** Lays every view out at a multiple of 8 bytes. */
class PoolArena extends BufferArena {
  override take(byteCount: number): number {
    return super.take(byteCount, 8);
  }
}

/** The room that the views are carved from; it exists before them, so that they can be plain fields. */
class PoolRoom {
  /** Capacity of the state's range list, and of the contact records. */
  protected readonly ranges: number;
  protected readonly contacts: number;

  constructor(
    protected readonly shape: PoolShape,
    protected readonly arena: PoolArena,
  ) {
    this.ranges = 2 * shape.chunks + 2;
    this.contacts = contactRecordCount(shape.particles);
  }
}

export class PoolViews extends PoolRoom {
  /** Lanes, the simulation worker's included. */
  readonly threads = this.shape.threads;
  readonly ctl = this.arena.i32(16);
  /** Where each lane's share of the work items ends. */
  readonly shareEnd = this.arena.i32(this.shape.threads);
  /** Work items left to take of each share, `COUNTER_STRIDE` cells apart. */
  readonly left = this.arena.i32(COUNTER_STRIDE * this.shape.threads);

  // Work items, and the records of a final bond pass. Those of range r start at `posStart[r]`, each kind at the same slot

  readonly posStart = this.arena.i32(this.ranges + 1);
  /** Where the work items end; the first starts at 0. */
  readonly blocks = this.arena.i32(this.ranges + 1);
  /** Four for each range: 1 when some of its bonds reach in from a sleeping chunk, then its heat, break and wake records. */
  readonly counts = this.arena.i32(4 * this.ranges);
  /** Elastic energy of each range, J. */
  readonly E = this.arena.f64(this.ranges);
  /** Plastic heat, J, and its bond. */
  readonly HQ = this.arena.f64(this.shape.slots);
  readonly HB = this.arena.i32(this.shape.slots);
  /** Fracture energy, J, and its bond. */
  readonly KF = this.arena.f64(this.shape.slots);
  readonly KB = this.arena.i32(this.shape.slots);
  /** A correction that reached a sleeping chunk, m, and the chunk. */
  readonly WA = this.arena.f64(this.shape.slots);
  readonly WI = this.arena.i32(this.shape.slots);

  // Contact records. Strip s has `csCount[s]` of them from `csStart[s]` on; −1 when there might not have been enough room

  /** The particles that touched. */
  readonly crI = this.arena.i32(this.contacts);
  readonly crJ = this.arena.i32(this.contacts);
  /** Heat with friction, friction alone, J. */
  readonly crQ = this.arena.f64(this.contacts);
  readonly crQf = this.arena.f64(this.contacts);
  /** Where they touched, m. */
  readonly crX = this.arena.f64(this.contacts);
  readonly crY = this.arena.f64(this.contacts);
  /** Energy of an impact, J. */
  readonly crE = this.arena.f64(this.contacts);
  readonly csStart = this.arena.i32(STRIP_CAPACITY);
  readonly csCount = this.arena.i32(STRIP_CAPACITY);
  /** The first meeting of two bodies in the strip: x, y, and the bodies. */
  readonly csFc = this.arena.f64(4 * STRIP_CAPACITY);
  readonly csHasFc = this.arena.u8(STRIP_CAPACITY);
  readonly lanes = Array.from({ length: this.shape.threads }, () => new LaneViews(this.shape.chunks, this.arena));
}

/** The views of a pool that starts at byte `at` of the buffer. */
export function bondPoolLayout(shape: PoolShape, buffer: StateBuffer, at = 0): PoolViews {
  return new PoolViews(shape, new PoolArena(buffer, at));
}

/** The byte size of a pool. */
export function bondPoolBytes(shape: PoolShape): number {
  const measure = new PoolArena(null);
  new PoolViews(shape, measure);
  return measure.offset;
}
