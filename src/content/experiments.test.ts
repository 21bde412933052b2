/*
 * Checks the list of experiments and the functions that build it. Most tests look only at the
 * composition: ids, places of shots, rotation and speed. One goes further and runs the electric
 * delays in a SimWorld until the charges have fired.
 */
import { expect, test } from "vitest";
import { SimWorld } from "../sim/world/SimWorld";
import { composeScene } from "./composer";
import { EXPERIMENTS, experimentFromSpec, getExperiment, LISTED_EXPERIMENTS } from "./experiments";
import { getProjectile } from "./projectiles/registry";
import { sceneSizeEstimate, sceneTooLarge } from "./sceneSize";
import { targetHeight } from "./targets/model";
import { getTarget } from "./targets/registry";

test("every experiment has an id of its own and can be built", () => {
  expect(new Set(EXPERIMENTS.map(({ id }) => id)).size).toBe(EXPERIMENTS.length);
  // The id goes along as a message, since one test covers the whole list and a failure would not
  // tell which scene it was.
  for (const { id, comp } of EXPERIMENTS) {
    const estimate = sceneSizeEstimate(composeScene(comp).scene);
    expect(estimate.particles, id).toBeGreaterThan(1000);
    expect(sceneTooLarge(estimate), id).toBe(false);
  }
});

test("the shots of a burst fly one behind the other, above and below the first", () => {
  const { length } = getProjectile("762x39").params;
  const height = targetHeight(getTarget("steel6"));
  const [first, ...others] = getExperiment("burst").comp.shots;
  // Dividing by the bullet's length and the plate's height leaves the bare factors of the burst,
  // whatever the sizes of the two are.
  const places = others.map(({ x, y }) => [(x - first.x) / length, (y - first.y) / height]);
  expect(places).toEqual([
    [expect.closeTo(-2.2, 9), expect.closeTo(0.12, 9)],
    [expect.closeTo(-4.4, 9), expect.closeTo(-0.12, 9)],
  ]);
});

test("a round may start nearer than usual, or further away", () => {
  const spec = { id: "", name: "", whatToWatch: "", target: "rha100", projectile: "apfsds_120", shots: 2 };
  const usual = experimentFromSpec(spec).comp.shots;
  for (const nearer of [0.8, -0.4]) {
    const moved = experimentFromSpec({ ...spec, nearer }).comp.shots;
    // Everything but x must stay as it was, for both shots: the whole burst moves, not just its
    // first round.
    expect(moved).toEqual(usual.map((shot) => ({ ...shot, x: expect.closeTo(shot.x + nearer, 9) })));
  }
});

test("an oblique plate turns, and the line of fire stays", () => {
  const spec = { id: "", name: "", whatToWatch: "", target: "hha12", projectile: "762x51" };
  const upright = experimentFromSpec(spec).comp;
  const oblique = experimentFromSpec({ ...spec, obliquity: 90 }).comp;
  expect(oblique.targets[0].rotation).toBeCloseTo(Math.PI / 2, 12);
  // Exact equality holds because the shots are placed from the target before it is turned.
  expect(oblique.shots).toEqual(upright.shots);
});

test("an experiment can start without a shot", () => {
  expect(getExperiment("nuke_subcritical").comp.shots).toEqual([]);
});

test("an unlisted experiment is found by its id all the same", () => {
  const glass = getExperiment("glass");
  expect(glass.comp.shots[0].speed).toBe(120);
  expect(LISTED_EXPERIMENTS).not.toContain(glass);
  // The call is wrapped in a function so that expect can catch the error.
  expect(() => getExperiment("moon")).toThrow("Unknown experiment: moon");
});

test("no charge of the three delays spoils the next one", () => {
  const world = new SimWorld();
  world.wasmWanted = true;
  world.load(composeScene(getExperiment("elec_delays").comp).scene);
  // The limit of 5 ms of simulated time ends the loop if a charge stays silent; the count below
  // then fails instead of the test hanging.
  while (world.time.simTime < 0.005 && world.electricAcc.fired < 3) world.substep();
  expect(world.electricAcc.fired).toBe(3);
});
