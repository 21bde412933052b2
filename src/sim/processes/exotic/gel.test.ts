/*
 * Shifts a thin liquid layer on a steel block by hand and checks how far the gel pass lets it go.
 * A pass needs active chunks and a contact index built after the shift, since it finds neighbours
 * through cells and takes a particle's move as its position minus the previous one. The results
 * are compared as mean displacements or as sums of mass times displacement.
 */
import { expect, test } from "vitest";
import { PARTICLE_FLAGS } from "../../state/codes";
import { buildContactIndex, gatherCandidates } from "../../world/kernels/contactIndex";
import { Gel } from "./gel";
import { TestMatter } from "./testMatter";

const H = 0.002;
const DT = 1e-4;

/** Moves a layer of a liquid on a held floor by (x, y) metres in one step; returns the mean way that gel leaves of it. */
function slide(material: string, x: number, y: number, gasActive: boolean, burning = false): [number, number] {
  const matter = new TestMatter(H, [
    { material: "steel_mild", box: [0, 0, 0.04, 0.01], anchored: true },
    { material, box: [0, 0.01, 0.04, 0.0117] },
  ]);
  const { state } = matter;
  state.chunkActive.fill(1);
  const gel = new Gel();
  gel.setScene(state);
  const layer = matter.of(1);
  for (const i of layer) {
    state.posX[i] += x;
    state.posY[i] += y;
    if (burning) state.flags[i] |= PARTICLE_FLAGS.BURNING;
  }
  gatherCandidates(state);
  buildContactIndex(state);
  // Petrol isn't sticky, so there is no gel to pass over and its shift stays whole.
  if (gel.present) gel.pass(state, DT, gasActive);
  const mean = (now: Float64Array, before: Float64Array) =>
    layer.reduce((sum, i) => sum + now[i] - before[i], 0) / layer.length;
  return [mean(state.posX, state.prevX), mean(state.posY, state.prevY)];
}

test("napalm clings to what it lies on; petrol runs", () => {
  expect(slide("gasoline", 1e-4, 0, false)[0]).toBeCloseTo(1e-4, 9);
  const heldBack = 1 - slide("napalm", 1e-4, 0, false)[0] / 1e-4;
  // One step should take back a share of 1 − exp(−1e-4 / 0.03), about 0.0033; the ratio may be off
  // by up to 0.5.
  expect(heldBack / (1 - Math.exp(-DT / 0.03))).toBeCloseTo(1, 0);
});

test("what napalm clings to is dragged along, and the two together keep their momentum", () => {
  const matter = new TestMatter(H, [
    { material: "steel_mild", box: [0, 0, 0.01, 0.01] },
    { material: "napalm", box: [0, 0.01, 0.01, 0.0117] },
  ]);
  const { state } = matter;
  state.chunkActive.fill(1);
  const gel = new Gel();
  gel.setScene(state);
  for (const i of matter.of(1)) state.posX[i] += 1e-4;
  // Mass times way stands for momentum, as the step is equally long for both bodies.
  const momentum = (body: number) =>
    matter.of(body).reduce((sum, i) => sum + state.mass[i] * (state.posX[i] - state.prevX[i]), 0);
  const given = momentum(1);
  gatherCandidates(state);
  buildContactIndex(state);
  gel.pass(state, DT, false);
  expect(momentum(0)).toBeGreaterThan(0);
  expect((momentum(0) + momentum(1)) / given).toBeCloseTo(1, 6);
});

// Gas may carry gel 0.15 m/s · 1e-4 s = 1.5e-5 m in a step, and sideways ten times that while it
// burns; a downward move has no such limit.
test.each<[string, number, number, boolean, [number, number]]>([
  ["sideways", 1e-3, 0, false, [1.5e-5, 0]],
  ["sideways while it burns", 1e-3, 0, true, [1.5e-4, 0]],
  ["up", 0, 2e-4, false, [0, 1.5e-5]],
  ["down", 0, -2e-4, false, [0, -2e-4]],
])("gas moves napalm only so far %s", (_, x, y, burning, [toX, toY]) => {
  const [wayX, wayY] = slide("napalm", x, y, true, burning);
  expect([wayX, wayY]).toEqual([expect.closeTo(toX, 5), expect.closeTo(toY, 5)]);
});
