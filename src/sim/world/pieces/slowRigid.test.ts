/*
 * Checks when SlowRigid pulls a bent bar back into shape and when it leaves it to its bonds. Each
 * test starts from a flying bar whose first pass has already noted the straight shape, then
 * disturbs positions, speeds, heat or bonds directly in the state and runs further passes. Shapes
 * are compared through distances between particles, which ignore turning, while bars that must be
 * left alone are compared by their exact heights.
 */
import { expect, test } from "vitest";
import { bakeBlocks } from "../../processes/testScene";
import type { SimState } from "../../state/SimState";
import { SlowRigid } from "./slowRigid";

const H = 0.001;
/** One bond pass in so long a step carries a push at 10 m/s. */
const LONG_STEP = H / 10;

/** A bar in flight whose shape has been seen while it was straight. */
function bar(material = "steel_mild", length = 0.04, speed = 1) {
  const { state } = bakeBlocks(H, [{ material, box: [0, 0, length, 0.005], velocity: [speed, 0], kind: "projectile" }]);
  const rigid = new SlowRigid();
  rigid.setScene(state, Uint8Array.of(1));
  // With no shape to return to yet, this pass only notes where the particles are, so it must run
  // before any bending.
  rigid.pass(state, H, LONG_STEP, 1);
  return { state, rigid, straight: shapeOf(state) };
}

/** Lifts both ends by 4 mm. */
function bend({ posX, posY }: SimState): void {
  for (const [i, x] of posX.entries()) posY[i] += 10 * (x - 0.02) ** 2;
}

/** Distances of all particles from the first and the last one: they don't change as the bar turns. */
function shapeOf({ posX, posY }: SimState): number[] {
  return [0, posX.length - 1].flatMap((end) => {
    return Array.from(posX, (x, i) => Math.hypot(x - posX[end], posY[i] - posY[end]));
  });
}

function difference(a: readonly number[], b: readonly number[]): number {
  return Math.max(...a.map((value, k) => Math.abs(value - b[k])));
}

test("a bar that bends in flight is pulled straight", () => {
  const { state, rigid, straight } = bar();
  bend(state);
  expect(difference(shapeOf(state), straight)).toBeGreaterThan(1e-4);
  rigid.pass(state, H, LONG_STEP, 1);
  // One pass is enough because the pull is full: 1 m/s is below the speed where it fades, and 40
  // mm over 5 mm is a ratio of 8, above the 4 needed.
  expect(difference(shapeOf(state), straight)).toBeLessThan(1e-12);
});

test("a bar may turn", () => {
  const { state, rigid } = bar();
  const { posX, posY } = state;
  for (const [i, x] of posX.entries()) {
    // A quarter turn; `x` was read before this write, so the next line still gets the old value.
    posX[i] = -posY[i];
    posY[i] = x;
  }
  const turned = posX.slice();
  rigid.pass(state, H, LONG_STEP, 1);
  for (const [i, x] of posX.entries()) expect(x).toBeCloseTo(turned[i], 12);
});

test.each<[string, Parameters<typeof bar>, number]>([
  ["a soft bar", ["rubber"], LONG_STEP],
  ["a short piece", ["steel_mild", 0.002], LONG_STEP],
  ["a compact piece", ["steel_mild", 0.007], LONG_STEP],
  ["a fast bar", ["steel_mild", 0.04, 3], LONG_STEP],
  ["a bar whose bonds are solved in short steps", [], 1e-6],
])("%s is left to its bonds", (_, shape, step) => {
  const { state, rigid } = bar(...shape);
  bend(state);
  const bent = state.posY.slice();
  // For the last case, the step of 1e-6 s gives a reach of 0.001 / 1e-6 = 1000 m/s, which ends the
  // pulling for the run, so the long step that follows must change nothing.
  rigid.pass(state, H, step, 1);
  rigid.pass(state, H, LONG_STEP, 1);
  expect(state.posY).toEqual(bent);
});

test.each<[string, (state: SimState, rigid: SlowRigid) => void]>([
  [
    "has flown fast",
    (state, rigid) => {
      // At 3 m/s, over the limit of 2.5, the pass marks the parts as having been fast, and slowing
      // to 1 m/s doesn't clear that.
      state.velX.fill(3);
      rigid.pass(state, H, LONG_STEP, 1);
      state.velX.fill(1);
    },
  ],
  ["is red-hot", (state) => state.temp.fill(1500)],
])("a bar that %s is left alone", (_, change) => {
  const { state, rigid } = bar();
  change(state, rigid);
  rigid.pass(state, H, LONG_STEP, 1);
  bend(state);
  const bent = state.posY.slice();
  rigid.pass(state, H, LONG_STEP, 1);
  expect(state.posY).toEqual(bent);
});

test("both halves of a broken bar are still pulled straight", () => {
  const { state, rigid } = bar("steel_mild", 0.08);
  const { n, posX } = state;
  // The particles are picked while the bar is straight, leaving out the strip from 38 to 40 mm
  // where the bonds get broken.
  const halves = [0, 0.04].map((from) => [...Array(n).keys()].filter((i) => posX[i] > from && posX[i] < from + 0.038));
  const distances = () =>
    halves.map((half) => {
      const last = half[half.length - 1];
      return Math.hypot(posX[half[0]] - posX[last], state.posY[half[0]] - state.posY[last]);
    });
  const straight = distances();
  for (const [i, x] of posX.entries()) if (Math.abs(x - 0.039) < 0.001) state.breakAllBonds(i);
  bend(state);
  expect(distances()).not.toEqual(straight.map((distance) => expect.closeTo(distance, 5)));
  // The pieces are found anew only here, after the bend, so they must inherit the old shape;
  // noting a new one would keep them bent.
  rigid.pass(state, H, LONG_STEP, 1);
  expect(distances()).toEqual(straight.map((distance) => expect.closeTo(distance, 12)));
});
