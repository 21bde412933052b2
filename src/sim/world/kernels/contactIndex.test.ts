/*
 * Checks which particles enter the search for contacts and how the grid index hands them out.
 * gatherCandidates marks the chunks near awake ones and lists particles from them, then
 * buildContactIndex gives each a cell key and sorts those that take part by cell; it has to run
 * second, as it works on that list. Tests change flags, boxes or positions in between and compare
 * the outcome with hand-written lists or a brute-force search. The last test covers the separate
 * question whether a box holds awake matter.
 */
import { expect, test } from "vitest";
import { CELL_RANGES, cellRanges } from "../../state/cellRanges";
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { makeTestState, type TestBody } from "../testState";
import { anyActiveIn, buildContactIndex, gatherCandidates } from "./contactIndex";

const H = 0.001;
const { ALIVE, COMPRESSED, HIDDEN } = PARTICLE_FLAGS;

function candidates(state: SimState): { awake: number[]; asleep: number[] } {
  gatherCandidates(state);
  buildContactIndex(state);
  const { candList, candKey, candAct, pass } = state;
  const listed = [...candList.subarray(0, pass.candCount)];
  expect(new Set(listed).size).toBe(listed.length);
  const awake = listed.filter((_, k) => candAct[k] !== 0);
  // Listed particles that take no part also have candAct 0; only their key, beyond the mask, tells
  // them from sleeping ones.
  const asleep = listed.filter((_, k) => candAct[k] === 0 && candKey[k] <= pass.hashMask);
  // The last cell start is the number of indexed entries, so those without a valid key must not be
  // in it.
  expect(state.cellStart[pass.hashMask + 1]).toBe(awake.length + asleep.length);
  return { awake, asleep };
}

/** What the index offers around a particle. */
function around(state: SimState, particle: number, r = 1): number[] {
  // Multiplies by 1 / h as placeCandidates does; dividing could round a particle on a cell edge
  // into another cell.
  const cell = (x: number) => Math.floor(x * (1 / state.h));
  const count = cellRanges(state, cell(state.posX[particle]), cell(state.posY[particle]), r);
  const found: number[] = [];
  for (let k = 0; k < count; k++) {
    // The ranges are start and end pairs in a shared array, to be read before the next call of
    // cellRanges.
    found.push(...state.cellEntries.subarray(CELL_RANGES[2 * k], CELL_RANGES[2 * k + 1]));
  }
  return found;
}

const BLOCK: TestBody = { columns: 5, rows: 5 };
/**
 * Particles count row by row, five to a row, so these are the middle three of the middle three
 * rows.
 */
const INSIDE = [6, 7, 8, 11, 12, 13, 16, 17, 18];

test("with everything asleep nothing is a candidate, not even in a hot chunk", () => {
  const { state } = makeTestState([BLOCK]);
  state.chunkThermal.fill(1);
  expect(candidates(state)).toEqual({ awake: [], asleep: [] });
  expect(state.chunkNear[0]).toBe(0);
});

// Particles 0 to 24 are the awake body, 25 to 49 the sleeping one whose distance varies, and from
// 50 on one far too distant to appear.
test("surfaces near an awake body take part, its own inside only under pressure, a reached body's whole inside", () => {
  const gap = (distance: number) => {
    const { state } = makeTestState([
      { ...BLOCK, velocity: [0, -1], at: [0, 5 * H] },
      { ...BLOCK, at: [0, -distance] },
      { ...BLOCK, at: [0, -1] },
    ]);
    // Pressure brings inner particle 12 in; 13 is pressed as well but hidden, and 0 is dead, so
    // both stay out.
    state.flags[12] |= COMPRESSED;
    state.flags[13] |= COMPRESSED | HIDDEN;
    state.flags[0] &= ~ALIVE;
    return candidates(state);
  };
  const surface = Array.from({ length: 25 }, (_, p) => p).filter((p) => !INSIDE.includes(p));
  const far = gap(0.1 * H);
  expect(far.awake).toEqual([...surface.slice(1), 12]);
  expect(far.asleep).toEqual(surface.map((p) => p + 25));
  // Raises the sleeping body by 1.3 spacings compared with the case before, enough for the awake
  // one to reach it.
  const touching = gap(-1.2 * H);
  expect(touching.asleep).toEqual([...surface, ...INSIDE].map((p) => p + 25));
});

test("an awake chunk does not open the inside of its own sleeping body", () => {
  const { state } = makeTestState([{ columns: 12, rows: 6 }], { chunkSize: 6 });
  state.chunkActive[0] = 1;
  const { asleep } = candidates(state);
  // Without this the next check would pass on an empty list.
  expect(asleep.length).toBeGreaterThan(0);
  expect(asleep.every((p) => state.bondCount[p] < 6)).toBe(true);
});

test("bared particles take part until they die; the dead are forgotten", () => {
  const { state } = makeTestState([{ ...BLOCK, velocity: [1, 0] }]);
  // Candidates from the making of the body come first; what the test adds follows from here.
  const baked = state.pass.candStaticCount;
  for (const p of [6, 7, 8]) state.addStaticCandidate(p);
  state.flags[7] &= ~ALIVE;
  state.flags[8] |= HIDDEN;
  expect(candidates(state).awake.slice(-1)).toEqual([6]);
  // The dead 7 is dropped from the list for good, while the hidden 8 keeps its place though it
  // takes no part now.
  expect([...state.candStatic.subarray(baked, state.pass.candStaticCount)]).toEqual([6, 8]);
});

test("many awake chunks find their neighbours through the grid as one by one", () => {
  const bodies = Array.from({ length: 90 }, (_, k): TestBody => {
    const [column, row] = [k % 10, Math.floor(k / 10)];
    return { columns: 2, rows: 2, at: [column * 5 * H, row * 4 * H], velocity: k % 3 === 0 ? [1, 0] : undefined };
  });
  const { state } = makeTestState(bodies);
  const near = (awake: number) => {
    let left = awake;
    state.chunkActive.forEach((_, c) => {
      // The count goes down at every third chunk only, so exactly the first `awake` of those are
      // woken, the same ones that `o / 3 < awake` picks below.
      state.chunkActive[c] = c % 3 === 0 && left-- > 0 ? 1 : 0;
    });
    gatherCandidates(state);
    return [...state.chunkNear];
  };
  const expected = (awake: number) => {
    // Boxes count as near up to two spacings apart, edges included.
    const grown = 2 * H;
    return bodies.map((_, c) => {
      const reaches = bodies.some(
        (_, o) =>
          o % 3 === 0 &&
          o / 3 < awake &&
          state.chunkMinX[c] <= state.chunkMaxX[o] + grown &&
          state.chunkMaxX[c] >= state.chunkMinX[o] - grown &&
          state.chunkMinY[c] <= state.chunkMaxY[o] + grown &&
          state.chunkMaxY[c] >= state.chunkMinY[o] - grown,
      );
      return reaches ? 1 : 0;
    });
  };
  expect(near(23)).toEqual(expected(23));
  expect(near(30)).toEqual(expected(30));
  // A box that is nowhere may be anywhere.
  state.chunkMinX[0] = Number.NaN;
  // Chunk 0 is awake, so its unknown box has to mark chunks all over. In expected() each
  // comparison with NaN is false, and chunk 0 reaches nothing there.
  expect(near(30).filter((mark) => mark === 1).length).toBeGreaterThan(expected(30).filter((m) => m === 1).length);
});

test("the index offers every candidate near a particle once, also where a row runs over the end of its keys", () => {
  // The awake block spans columns -4 to 4, then 1018 to 1026, so rows cross 0 in one case and 1024
  // in the other.
  for (const x of [0, 1022 * H]) {
    const { state } = makeTestState([
      { columns: 9, rows: 9, bonded: false, velocity: [1, 0], at: [x - 4 * H, -4 * H] },
      { columns: 3, rows: 3, at: [x + 7 * H, 0] },
    ]);
    gatherCandidates(state);
    buildContactIndex(state);
    for (const r of [1, 2]) {
      const listed = state.candList.subarray(0, state.pass.candCount);
      for (const p of listed.filter((_, k) => state.candAct[k] !== 0)) {
        const found = around(state, p, r);
        // Particles less than r spacings apart lie at most r cells apart on either axis, so the
        // ranges must hold them all.
        const near = listed.filter(
          (q) => Math.hypot(state.posX[p] - state.posX[q], state.posY[p] - state.posY[q]) < r * H,
        );
        expect(found.length).toBe(new Set(found).size);
        // More may be found than is near: cells are coarser than the distance, and far cells can
        // share a key.
        expect(found).toEqual(expect.arrayContaining([...near]));
      }
    }
  }
});

test("candidates whose cell does not fit 32 bits are wild", () => {
  const { state } = makeTestState([{ columns: 3, rows: 1, bonded: false, velocity: [1, 0] }]);
  // At 1000 cells per unit this is column 1e12, far beyond 32 bits, so the particle gets the
  // largest column instead.
  state.posX[1] = 1e9;
  gatherCandidates(state);
  buildContactIndex(state);
  expect([...state.candCx.subarray(0, 3)]).toEqual([0, 2147483647, 2]);
});

test("cells keep the order in which their candidates were gathered", () => {
  const { state } = makeTestState([{ columns: 4, rows: 1, bonded: false, velocity: [1, 0] }]);
  state.posX.set([1.5 * H, 0.5 * H, 1.5 * H, 0.5 * H]);
  gatherCandidates(state);
  buildContactIndex(state);
  // Particles 1 and 3 lie in column 0, 0 and 2 in column 1; within each the lower one was gathered
  // first.
  expect([...state.cellEntries.subarray(0, 4)]).toEqual([1, 3, 0, 2]);
});

test("a box holds awake matter when a live particle of an awake chunk lies in it or on its edge", () => {
  const { state } = makeTestState([BLOCK, { ...BLOCK, at: [1, 0], velocity: [1, 0] }]);
  expect(anyActiveIn(state, [-1, -1, 0.5, 1])).toBe(false);
  // The corner of this box is exactly where particle 25 sits, the first of the awake block and the
  // only one it touches.
  expect(anyActiveIn(state, [0.5, -1, 1, 0])).toBe(true);
  state.flags[25] &= ~ALIVE;
  expect(anyActiveIn(state, [0.5, -1, 1, 0])).toBe(false);
});
