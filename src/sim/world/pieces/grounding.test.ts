/*
 * Checks on small lattices which particles hang on pins, which keep their structural damping, and
 * how loose pieces are numbered and listed. The tests build a state, cut bonds or overwrite flags,
 * mark again and compare the marks. Where pieces are tracked, `markPieces` has to run on the
 * intact lattice, because the roots it picks then decide which part of a held body stays attached
 * after a cut.
 */
import { expect, test } from "vitest";
import type { Scene } from "../../../scene/sceneTypes";
import { PARTICLE_FLAGS } from "../../state/codes";
import { materialIndex } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { makeTestState } from "../testState";
import { markGrounded, markGroundedIfChanged, markPieces, markStoneChunks } from "./grounding";

/** A scene of so many structural bodies; only their damping matters here. */
function structures(count: number): Scene {
  const bodies = Array.from({ length: count }, (_, index) => ({
    id: `body${index}`,
    kind: "target" as const,
    shapes: [],
    position: [0, 0] as const,
    structuralDamping: 200,
  }));
  return { id: "structures", name: "Structures", h: 0.001, bodies };
}

/** Breaks all bonds across a horizontal line. */
function cutAt(state: SimState, y: number): void {
  for (let b = 0; b < state.nb; b++) {
    const i = state.bI[b];
    const j = state.bJ[b];
    // Comparisons bind tighter than `===`, so this skips bonds with both ends on one side, and
    // broken ones, whose counts would otherwise drop twice.
    if (state.bState[b] === 0 || state.posY[i] > y === state.posY[j] > y) continue;
    state.bState[b] = 0;
    state.bondCount[i]--;
    state.bondCount[j]--;
  }
  // Without a new count here `markGroundedIfChanged` would return at once and leave the old marks.
  state.topology++;
}

/** The values of the particles, by row. */
function byRow(values: ArrayLike<number>, columns: number): number[][] {
  const all = Array.from(values);
  // A uniform row shrinks to one value; a mixed row would show several and fail the comparison.
  return Array.from({ length: all.length / columns }, (_, row) => [
    ...new Set(all.slice(row * columns, (row + 1) * columns)),
  ]);
}

test("one pinned particle holds all that is bonded to it, and damping acts there, until the bonds are gone", () => {
  const { state } = makeTestState([
    { columns: 4, rows: 5, pinned: (column, row) => column === 2 && row === 0 },
    { columns: 4, rows: 1, at: [0.02, 0] },
  ]);
  markGrounded(state);
  expect(byRow(state.grounded, 4)).toEqual([[1], [1], [1], [1], [1], [0]]);
  cutAt(state, 0.002);
  markGroundedIfChanged(state);
  expect(byRow(state.grounded, 4)).toEqual([[1], [1], [1], [0], [0], [0]]);
  expect(byRow(state.undamped, 4)).toEqual([[0], [0], [0], [1], [1], [1]]);
  // No particle is both alive and pinned now, but the topology is unchanged, so the old marks must
  // stay.
  state.flags.fill(1);
  markGroundedIfChanged(state);
  expect(state.grounded[0]).toBe(1);
});

test("a building keeps its damping where it stands or holds together; each piece that falls off is told apart", () => {
  const { state } = makeTestState([
    { columns: 4, rows: 6, pinned: (_, row) => row === 0 },
    { columns: 4, rows: 7, at: [0.02, 0] },
  ]);
  // Nothing joins the second part to the rest of the building.
  state.bodyId.fill(0);
  // The free part gets its root in row 3 of its rows 0 to 6. It shares body 0 with the pinned
  // part, so that root counts as held.
  markPieces(state, structures(1));
  markGrounded(state);
  expect(state.keepDamp).toEqual(new Uint8Array(state.n).fill(1));
  expect(state.looseCount).toBe(0);

  // Rows 3 to 5 of the standing house come off in two pieces; of the free one, all but the middle rows.
  cutAt(state, 0.0022);
  cutAt(state, 0.004);
  markGroundedIfChanged(state);
  // Between the cuts, rows 3 and 4 of the free part still hold together with its root and keep
  // their damping.
  expect(byRow(state.keepDamp ?? [], 4).flat()).toEqual([1, 1, 1, 0, 0, 0, 0, 0, 0, 1, 1, 0, 0]);
  expect(byRow(state.pieceOf, 4).flat()).toEqual([-1, -1, -1, 0, 0, 1, 2, 2, 2, -1, -1, 3, 3]);
  // Particles of one piece must lie side by side in the list, since `dampLoosePieces` takes each
  // run of equal numbers as a piece.
  const listed = [...state.looseList.subarray(0, state.looseCount)].map((i) => state.pieceOf[i]);
  expect(listed).toEqual([0, 0, 0, 0, 0, 0, 0, 0, 1, 1, 1, 1, ...Array(12).fill(2), ...Array(8).fill(3)]);
});

test("a structural body that nothing holds any more isn't damped: it would hang in the air", () => {
  const { state } = makeTestState([
    { columns: 4, rows: 6, pinned: (_, row) => row === 0 },
    { columns: 4, rows: 7 },
  ]);
  markPieces(state, structures(2));
  markGrounded(state);
  // Body 1 has no grounded particle, so its root is refused and all seven rows come loose.
  expect(byRow(state.keepDamp ?? [], 4).flat()).toEqual([...Array(6).fill(1), ...Array(7).fill(0)]);
  state.flags.fill(PARTICLE_FLAGS.ALIVE);
  markGrounded(state);
  expect(state.keepDamp).toEqual(new Uint8Array(state.n));
});

test("soft tissue is tracked like a building, and a scene without either tracks nothing", () => {
  const { state } = makeTestState([{ columns: 3, rows: 3, material: materialIndex("muscle") }]);
  const plain = { ...structures(1), bodies: [{ ...structures(1).bodies[0], structuralDamping: 0 }] };
  markPieces(state, plain);
  expect(state.structural).toBeNull();
  // Muscle counts as soft tissue only where its gas push is below 1.
  state.gasPush.fill(0.5);
  markPieces(state, plain);
  expect(state.structural).toEqual(new Uint8Array(9).fill(1));
  expect([...state.pieceRoots]).toEqual([4]);
});

test("chunks that hold masonry are told from the others", () => {
  const { state } = makeTestState([
    { columns: 2, rows: 2 },
    { columns: 2, rows: 2, material: materialIndex("brick") },
  ]);
  markStoneChunks(state);
  expect([...state.stoneChunk]).toEqual([0, 1]);
});
