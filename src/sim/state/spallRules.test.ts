/*
 * Checks the spall formulas against worked values, and the two geometric rules on a small
 * hand-built column whose bonds a test can cut.
 */
import { expect, test } from "vitest";
import { defineMetal } from "./materials/material";
import { SimState } from "./SimState";
import { hasPlateBehind, outsideSpallClear, spallSpeedFor, spallVelocityRatio } from "./spallRules";

test.each([
  [-1, 300],
  [0, 300],
  [0.3, 100],
  [0.5, 58.16],
  [1, 15],
  [2, 15],
])("at spall amount %d, flakes need %d m/s", (amount, speed) => {
  expect(spallSpeedFor(amount)).toBeCloseTo(speed, 2);
});

test("a metal four times as strong as armour steel needs four times the speed", () => {
  // Tearing speed is 2σ / √(ρE), so with the reference's density and modulus, 4.6e9 against 1.15e9
  // gives 4.
  const steel = defineMetal({ id: "steel", name: "Steel", tensileStrength: 4.6e9, density: 7850, youngModulus: 205e9 });
  expect(spallVelocityRatio(steel)).toBeCloseTo(4, 12);
});

/** A straight row of bonded particles that leads down from particle 0. */
function column(length: number, h: number): SimState {
  const state = new SimState({ N: length, B: length, BIN: 1, C: 1, BM: 1, hashSize: 4096 });
  state.h = h;
  // A zero would name bond 0, so empty slots must hold −1.
  state.nbrBond.fill(-1);
  for (let p = 0; p < length; p++) state.posY[p] = -p * h;
  for (let bond = 0; bond < length - 1; bond++) {
    state.bI[bond] = bond;
    state.bJ[bond] = bond + 1;
    state.bState[bond] = 1;
    state.nbrBond[6 * bond] = bond;
    state.nbrBond[6 * (bond + 1) + 3] = bond;
  }
  return state;
}

test("a flake needs 15 mm of whole plate behind it", () => {
  // At 1 mm spacing the walk takes 15 steps, exactly the bonds of 16 particles: starting one
  // lower, or cutting bond 7, ends it early.
  const state = column(16, 0.001);
  expect(hasPlateBehind(state, 0, 0, 1)).toBe(true);
  expect(hasPlateBehind(state, 0, 0, -1)).toBe(false);
  expect(hasPlateBehind(state, 1, 0, 1)).toBe(false);
  state.bState[7] = 0;
  expect(hasPlateBehind(state, 0, 0, 1)).toBe(false);
  // At 20 mm spacing a single step suffices.
  expect(hasPlateBehind(column(2, 0.02), 0, 0, 1)).toBe(true);
});

test("nothing spalls in the corridor around the shot", () => {
  const state = column(3, 0.01);
  state.spallDirX = 1;
  state.spallClear = 0.01;
  // With the axis along x the offsets are 0, −0.01 and −0.02 m; one equal to the limit counts as
  // inside.
  expect([0, 1, 2].map((particle) => outsideSpallClear(state, particle))).toEqual([false, false, true]);
  state.spallClear = 0;
  expect([0, 1].map((particle) => outsideSpallClear(state, particle))).toEqual([false, true]);
});
