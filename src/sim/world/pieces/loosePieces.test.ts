/*
 * Checks that damping a loose piece removes its inner swinging but keeps its momentum and spin. A
 * block is given flight, rotation and optional swinging, and its sums of motion are compared
 * before and after.
 */
import { expect, test } from "vitest";
import type { SimState } from "../../state/SimState";
import { makeTestState } from "../testState";
import { dampLoosePieces } from "./loosePieces";

/** A free block, all of it one loose piece, that flies, turns and swings. */
function swinging(swing: number): SimState {
  const { state } = makeTestState([{ columns: 8, rows: 6, velocity: [3, -2] }]);
  const { n, posX, posY, velX, velY, damp } = state;
  state.looseList = Int32Array.from({ length: n }, (_, i) => i);
  state.looseCount = n;
  state.pieceOf = new Int32Array(n);
  for (let i = 0; i < n; i++) {
    // Unequal rates lose unequal shares, about 0.15 and 0.02 at 1e-4 s, so momentum survives only
    // if the common motion is weighed by them.
    damp[i] = i < n / 2 ? 1800 : 200;
    velX[i] += -500 * posY[i] + swing * Math.sin(i);
    velY[i] += 500 * posX[i] + swing * Math.cos(3 * i);
  }
  return state;
}

/** Momentum, angular momentum and energy. */
function motion({ n, mass, posX, posY, velX, velY }: SimState): number[] {
  const sums = [0, 0, 0, 0];
  for (let i = 0; i < n; i++) {
    sums[0] += mass[i] * velX[i];
    sums[1] += mass[i] * velY[i];
    sums[2] += mass[i] * (posX[i] * velY[i] - posY[i] * velX[i]);
    sums[3] += 0.5 * mass[i] * (velX[i] ** 2 + velY[i] ** 2);
  }
  return sums;
}

test("a loose piece stops swinging, but flies and turns on", () => {
  const state = swinging(1);
  const before = motion(state);
  for (let k = 0; k < 1000; k++) dampLoosePieces(state, 1e-4, 9.81);
  const after = motion(state);
  // The fourth sum, energy, is left out here because it has to fall.
  for (let k = 0; k < 3; k++) expect(after[k] / before[k]).toBeCloseTo(1, 5);
  expect(after[3]).toBeLessThan(0.99 * before[3]);

  // Without swinging the fitted motion matches each particle's velocity, so nothing is lost.
  const rigid = swinging(0);
  const start = motion(rigid);
  dampLoosePieces(rigid, 1e-4, 9.81);
  expect(motion(rigid)[3] / start[3]).toBeCloseTo(1, 6);
});
