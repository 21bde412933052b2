/*
 * Builds small states directly, without a bake, and checks what the simulation relies on: that the
 * memory layout is the same wherever it starts, that limits fail or drop cleanly, and that bond
 * breaking and counters keep their books. Arrays are filled by hand with just the entries a test
 * reads.
 */
import { expect, test } from "vitest";
import { BufferArena } from "./BufferArena";
import { decodeSmokeValue, MAX_EVENTS, PARTICLE_FLAGS, SIM_EVENT } from "./codes";
import { SimState } from "./SimState";

const SIZES = { N: 5, B: 7, BIN: 1, C: 3, BM: 1, hashSize: 4096 };

test("a state at a page of the compiled core has the bytes of one that starts at 0", () => {
  const base = 65536;
  const size = SimState.bytes(SIZES);
  const plain = new SimState(SIZES);
  const placed = new SimState(SIZES, new ArrayBuffer(base + size), base);
  expect(plain.buffer.byteLength).toBe(size);
  for (const state of [plain, placed]) {
    state.posX.fill(1.5);
    state.bState.fill(1);
    state.nKind.fill(2);
    state.latent[4] = 7;
  }
  // `latent` and `burnLeft` are two names for one slot. The buffer of `placed` ends right after
  // its state, so the view from `base` is as long as `plain`.
  expect(Buffer.compare(new Uint8Array(placed.buffer, base), new Uint8Array(plain.buffer))).toBe(0);
  expect(plain.burnLeft[4]).toBe(7);
  expect(() => new SimState(SIZES, new ArrayBuffer(size - 1))).toThrow();
});

test("a layout beyond two gigabytes keeps its offsets", () => {
  const arena = new BufferArena(null, 2 ** 31 + 1);
  // Rounding up to a multiple of 8 with 32-bit operators would wrap to a negative offset here.
  expect(arena.take(8, 8)).toBe(2 ** 31 + 8);
});

test("an impossible amount of memory is a scene that is too large", () => {
  const sizes = { ...SIZES, N: 1e12 };
  expect(() => new SimState(sizes)).toThrow(expect.objectContaining({ code: "sceneTooLarge" }));
});

test("a full event queue drops what comes until it is drained", () => {
  const state = new SimState(SIZES);
  // One push more than fits: k = MAX_EVENTS is dropped, so the last stored x is MAX_EVENTS − 1.
  for (let k = 0; k <= MAX_EVENTS; k++) state.pushEvent(SIM_EVENT.IMPACT, k, 0, 1);
  expect(state.eventCount).toBe(MAX_EVENTS);
  expect(state.events[4 * (MAX_EVENTS - 1) + 1]).toBe(MAX_EVENTS - 1);
});

test("a particle torn out of its lattice wakes its neighbours and makes them contact candidates", () => {
  const state = new SimState(SIZES);
  state.nbrBond.fill(-1);
  state.chunkOf.set([0, 1, 2, 2, 2]);
  state.bondCount.set([3, 1, 1, 1, 0]);
  for (const [bond, other] of [1, 2, 3].entries()) {
    // Bond 1 is stored with its ends swapped, since the neighbour must be found from either end.
    state.bI[bond] = bond === 1 ? other : 0;
    state.bJ[bond] = bond === 1 ? 0 : other;
    state.bState[bond] = 1;
    state.nbrBond[bond] = bond;
  }
  expect(state.breakAllBonds(0)).toBe(3);
  expect([...state.bondCount]).toEqual([0, 0, 0, 0, 0]);
  expect(state.damage[0]).toBeCloseTo(0.5);
  expect(state.damage[2]).toBeCloseTo(1 / 6);
  expect([...state.chunkActive]).toEqual([0, 1, 1]);
  // Neighbours are listed as their bonds are cut, the torn particle after them.
  expect([...state.candStatic.subarray(0, state.pass.candStaticCount)]).toEqual([1, 2, 3, 0]);
  expect(state.flags[3] & PARTICLE_FLAGS.CAND_STATIC).not.toBe(0);
  expect(state.breakAllBonds(0)).toBe(0);
  expect(state.topology).toBe(1);
});

test("counters travel as a record, and a record without the newer ones reads them as 0", () => {
  const state = new SimState(SIZES);
  state.n = 5;
  state.spallCount = 3;
  const saved = state.scalars();
  const other = new SimState(SIZES);
  other.setScalars(saved);
  expect(other.scalars()).toEqual(saved);
  other.setScalars({ ...saved, spallCount: undefined });
  expect(other.spallCount).toBe(0);
});

test("a smoke value carries its material and area", () => {
  const { mat, area } = decodeSmokeValue(1216);
  expect(mat).toBe(12);
  expect(area).toBeCloseTo(1e-4, 12);
});
