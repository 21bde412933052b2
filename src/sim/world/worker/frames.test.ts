/*
 * Puts neutrons straight into the slots of a test state and compares the list that `neutronFrame`
 * packs from them, four numbers to a neutron.
 */
import { expect, test } from "vitest";
import { NEUTRON_KIND } from "../../processes/nuclear/nuclear";
import { makeTestState } from "../testState";
import { neutronFrame } from "./frames";

test("neutrons are drawn against the frame's origin, with what is left of their flight", () => {
  const { state } = makeTestState([{ columns: 1, rows: 1 }]);
  const put = (slot: number, kind: number, vx: number, vy: number, life: number) => {
    state.nKind[slot] = kind;
    state.nX[slot] = 3;
    state.nY[slot] = 5;
    state.nVX[slot] = vx;
    state.nVY[slot] = vy;
    state.nLife[slot] = life;
    state.neutronAlive++;
  };
  expect(neutronFrame(state, 0, 0, 2)).toBeNull();
  put(7, NEUTRON_KIND.COLD, 1e4, 0, 0.5);
  put(4095, NEUTRON_KIND.HOT, 0, 1e4, 9);
  // The cold one has 0.5 / 2 = 0.25 of its flight left; the hot one's 9 / 2 is cut to 1, then gets
  // 2 added.
  expect(neutronFrame(state, 2, 1, 2)).toEqual(Float32Array.of(1, 4, 0, 0.25, 1, 4, Math.PI / 2, 3));
  expect(neutronFrame(state, 2, 1, 0)?.at(3)).toBe(1);
});
