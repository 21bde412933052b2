/*
 * Checks how bright each cell of a one-row circuit is at chosen clock times while its energy plan
 * plays. The tests share one blank page, but each call of play gets a new overlay, so no animation
 * carries over. A result has one list per moment and one number per column, and a moment without
 * rows goes on with the circuit before it.
 */
import type { Page } from "playwright-core";
import { beforeAll, expect, test } from "vitest";
import { callInPage, openBlank } from "./browser";
import type { FlowMoment } from "./circuitFlow.page";

let page: Page;

const play = (...moments: FlowMoment[]) =>
  callInPage<number[][]>(page, "tests/browser/circuitFlow.page.ts", "playFlow", moments);

const WIRE = "r".repeat(20);
/**
 * Columns 0 to 3 are BBSS, 4 to 23 the wire, 24 and 25 LL; LIVE lacks the SS and has 24 columns.
 */
const SWITCHED = `BBSS${WIRE}LL`;
const LIVE = `BB${WIRE}LL`;
/** Lead-in, 21 cells at 30 a second, and tail, ms. */
const PERIOD = 500 + 700 + 1600;

const lamp = (cells: readonly number[]) => cells[cells.length - 1];

beforeAll(async () => {
  ({ page } = await openBlank());
});

test("energy runs from the switch to the lamp, fades, and starts again", async () => {
  const [, waiting, halfway, lit, faded, again] = await play(
    { rows: [SWITCHED], now: 1000 },
    { now: 1400 },
    { now: 1800 },
    { now: 2300 },
    { now: 3700 },
    { now: 1800 + PERIOD },
  );
  expect(lamp(waiting)).toBeLessThan(20);
  expect(Math.max(...waiting.slice(6))).toBeLessThan(60);
  // 0.3 s after the switch has closed, nine cells from it.
  expect(halfway.indexOf(Math.max(...halfway))).toBe(3 + 9);
  // At 2300 the plan is 1300 ms old, past lead-in and run (1200 ms); at 3700 it is 2700 ms old,
  // 100 ms before it starts again.
  expect(lamp(lit)).toBeGreaterThan(500);
  expect(lamp(faded)).toBeLessThan(100);
  expect(again).toEqual(halfway);
});

test("newly powered cells light up from the source on, but none that had power before the sheet grew", async () => {
  // The third sheet adds an empty column on either side and moves the circuit by one, yet its
  // cells stay lit. The fourth adds a single column, and there all cells start dark again.
  const [, first, later, grown, oddlyGrown] = await play(
    { rows: [LIVE], now: 1000 },
    { now: 1100 },
    { now: 2000 },
    { rows: [`.${LIVE}.`], now: 2000 },
    { rows: [`.${LIVE}..`], now: 2000 },
  );
  expect(first[6]).toBeGreaterThan(500);
  expect(Math.max(...first.slice(10))).toBe(0);
  expect(Math.min(...later)).toBeGreaterThan(100);
  expect(Math.min(...grown.slice(1, -1))).toBeGreaterThan(100);
  expect(Math.max(...oddlyGrown)).toBeLessThan(20);
});

test("the plan goes on while the user draws beside the circuit, and restarts when the circuit changes", async () => {
  const [, before, beside, changed] = await play(
    { rows: [`${SWITCHED}..`], now: 1000 },
    { now: 1800 },
    { rows: [`${SWITCHED}.p`], now: 1800 },
    { rows: [`BBSS${WIRE}rLL.`], now: 1800 },
  );
  // Both are read at 1800, so equal pictures mean that the plan has kept its starting time.
  expect(beside).toEqual(before);
  expect(Math.max(...changed.slice(6))).toBeLessThan(60);
});

test("with reduced motion the picture stands still", async () => {
  const [first, later] = await play({ rows: [SWITCHED], now: 1000, reduced: true }, { now: 1777, reduced: true });
  expect(later).toEqual(first);
  expect(Math.max(...first)).toBeGreaterThan(100);
});
