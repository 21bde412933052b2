/*
 * Checks which particles `spallPass` tears off a struck steel plate and how it leaves them. No
 * simulation step runs: `struckPlate` bakes plate and rod, then writes the velocities and chunk
 * values that the pass reads. The tests alter that state where needed, call the pass and look at
 * the particle arrays and the candidate list.
 */
import { expect, test } from "vitest";
import type { SimState } from "../../state/SimState";
import { bakeBlocks } from "../testScene";
import { spallPass } from "./spall";

const H = 0.002;
const OUTWARD = 150;

/** A plate that a rod has just struck: its whole back flies outwards. */
function struckPlate(thickness = 0.03): SimState {
  const { state } = bakeBlocks(H, [
    { material: "steel_rha", box: [-0.1, -thickness, 0.1, 0] },
    { material: "tungsten", box: [-0.01, 0.01, 0.01, 0.06], velocity: [0, -1500], kind: "projectile" },
  ]);
  // The pass skips chunks that are inactive or whose `chunkMaxV2` is below the squared speed, so
  // both are set here.
  state.chunkActive.fill(1);
  state.chunkMaxV2.fill(OUTWARD * OUTWARD);
  for (let i = 0; i < state.n; i++) {
    if (state.bodyId[i] !== 0) continue;
    state.velX[i] = 5;
    state.velY[i] = -OUTWARD;
  }
  return state;
}

function hotParticles({ n, temp }: SimState): number[] {
  return [...Array(n).keys()].filter((i) => temp[i] > 300);
}

test("the back of a plate sheds hot flakes at twice its speed, but not where the shot comes through", () => {
  const state = struckPlate();
  const candidates = state.spallCount;
  const flakes = spallPass(state);
  expect(flakes).toBeGreaterThan(20);
  expect(state.spallCount).toBe(candidates - flakes);
  const hot = hotParticles(state);
  expect(hot.every((i) => state.chunkThermal[state.chunkOf[i]] === 1)).toBe(true);
  expect(hot.length).toBe(flakes);
  for (const i of hot) {
    expect(state.posY[i]).toBeLessThan(2 * H - 0.03);
    expect(Math.abs(state.posX[i])).toBeGreaterThan(state.spallClear);
    // A flake beside the gap of another one flies off at an angle.
    expect(-state.velY[i] / OUTWARD).toBeGreaterThan(1.7);
    // The velocity gains its outward part along the flake's own normal: straight down gives 150 +
    // 150 = 300 m/s, ratio 2; a normal tilted by 30° gives about 1 + cos² 30° = 1.75.
    expect(-state.velY[i] / OUTWARD).toBeLessThan(2.05);
    expect([state.temp[i], state.bondCount[i]]).toEqual([Math.fround(443.15), 0]);
  }
});

test.each<[string, number, (state: SimState) => void]>([
  ["from a thin plate", 0.01, () => {}],
  ["from a plate that moves too slowly", 0.03, (state) => state.velY.fill(-99)],
  ["towards the shot", 0.03, (state) => state.velY.fill(OUTWARD)],
  ["while it touches something", 0.03, (state) => state.contactCount.fill(1)],
  ["from metal that has flowed", 0.03, (state) => state.bPlastic.fill(-0.02)],
])("nothing spalls %s", (_, thickness, change) => {
  const state = struckPlate(thickness);
  // `chunkMaxV2` stays at 150², so the slow plate passes the chunk check and is refused particle
  // by particle.
  change(state);
  expect(spallPass(state)).toBe(0);
});

test("what was held back by a contact spalls later; what has flowed never does", () => {
  const touched = struckPlate();
  touched.contactCount.fill(1);
  spallPass(touched);
  touched.contactCount.fill(0);
  expect(spallPass(touched)).toBeGreaterThan(20);

  const flowed = struckPlate();
  flowed.bPlastic.fill(0.02);
  spallPass(flowed);
  // Unstretching the bonds comes too late: the pass before has dropped these particles from the
  // list, while a contact leaves them on it.
  flowed.bPlastic.fill(0);
  expect([spallPass(flowed), flowed.spallCount]).toEqual([0, 0]);
});
