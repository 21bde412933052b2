/*
 * Feeds short sequences of work through `start`, `add` and `finish`, and checks which neighbouring
 * elements each of four lanes ends up with.
 */
import { expect, test } from "vitest";
import { bondPoolBytes, bondPoolLayout, POOL_CTL } from "./poolLayout";
import { WorkItems } from "./workItems";

const SHAPE = { threads: 4, chunks: 20, slots: 1, particles: 10_000 };
const sum = (work: readonly number[]) => work.reduce((total, amount) => total + amount, 0);

test.each([
  ["even work", Array(8).fill(1000), [2000, 2000, 2000, 2000]],
  ["work that is heaped up in the middle", [...Array(9).fill(100), 900, 900, 900, 900, 900], [900, 1800, 900, 1800]],
  ["less than is worth sharing", [10, 20, 30], [0, 0, 60, 0]],
  ["elements without any work", [0, 0], [0, 0, 0, 0]],
])("lanes get even shares of neighbouring elements, and all of them: %s", (_name, work, expected) => {
  const pool = bondPoolLayout(SHAPE, new ArrayBuffer(bondPoolBytes(SHAPE)));
  const items = new WorkItems();
  items.start(pool, sum(work));
  for (const [k, amount] of work.entries()) items.add(pool, k + 1, amount);
  items.finish(pool, work.length);
  const ends = Array.from(pool.shareEnd, (end) => pool.blocks[end]);
  // Sums the work between one lane's end and the next. For 10, 20 and 30, `finish` closes the only
  // item; its middle lies at half the work, 4 × 0.5 = 2, so lane 2 gets all 60.
  expect(ends.map((end, lane) => sum(work.slice(lane > 0 ? ends[lane - 1] : 0, end)))).toEqual(expected);
  expect([pool.shareEnd[3], pool.blocks[pool.ctl[POOL_CTL.BLOCKS]]]).toEqual([pool.ctl[POOL_CTL.BLOCKS], work.length]);
});
