// Cuts a job of the pool into work items, and hands each lane an even share of the work. What lies together in the job's
// sequence stays with one lane, which then has it in its cache for the next job.
import { POOL_CTL, type PoolViews } from "./poolLayout";

/** Work items for each lane, and the least work of an item: bonds or particles. */
const ITEMS_PER_LANE = 8;
const LEAST_ITEM = 256;

export class WorkItems {
  private count = 0;
  /** An item is closed once it has so much work. */
  private enough = 0;
  /** The work of the whole job, of the items so far, and in the one being filled. */
  private work = 0;
  private done = 0;
  private filled = 0;

  /** Starts with a job of so much work; each call of `add` adds the next element of its sequence. */
  start({ shareEnd, threads }: PoolViews, work: number): void {
    this.count = 0;
    this.enough = Math.max(LEAST_ITEM, work / (threads * ITEMS_PER_LANE));
    this.work = Math.max(1, work);
    this.done = 0;
    this.filled = 0;
    shareEnd.fill(0);
  }

  add(pool: PoolViews, end: number, work: number): void {
    this.filled += work;
    if (this.filled >= this.enough) this.close(pool, end);
  }

  finish(pool: PoolViews, end: number): void {
    if (pool.blocks[this.count] !== end) this.close(pool, end);
    pool.ctl[POOL_CTL.BLOCKS] = this.count;
  }

  /** The item belongs to the lane whose part of the work holds its middle. */
  private close({ threads, blocks, shareEnd }: PoolViews, end: number): void {
    blocks[++this.count] = end;
    const middle = (this.done + this.filled / 2) / this.work;
    shareEnd.fill(this.count, Math.min(threads - 1, Math.floor(threads * middle)));
    this.done += this.filled;
    this.filled = 0;
  }
}
