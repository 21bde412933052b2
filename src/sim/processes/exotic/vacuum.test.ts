/*
 * Grows a bubble of false vacuum from a generator and checks its radius on the two clocks that can
 * drive it, screen time and simulated time. Steps erase what lies within the radius; the steel 0.4
 * m away tells whether the bubble has reached across the scene.
 */
import { expect, test } from "vitest";
import { SCIFI_KIND } from "./exoticKinds";
import { recordsOf, TestMatter } from "./testMatter";
import { Vacuum } from "./vacuum";

const H = 0.002;

function openBubble() {
  const matter = new TestMatter(H, [
    { material: "vacuum_generator", box: [-0.01, -0.01, 0.01, 0.01], battery: true },
    { material: "steel_mild", box: [0.4, -0.01, 0.42, 0.01], anchored: true },
  ]);
  const [x0, y0, x1, y1] = matter.bounds;
  const vacuum = new Vacuum();
  vacuum.setScene(matter.state, matter.bounds);
  vacuum.spawn(matter.state, matter.devices("vacuum_generator"));
  const erased: number[] = [];
  return {
    matter,
    vacuum,
    diagonal: Math.hypot(x1 - x0, y1 - y0),
    /** The circles in which black holes were erased. */
    erased,
    step: (now: number) => vacuum.step(matter.state, now, matter.remove, (_x, _y, r) => erased.push(r)),
    radius: () => recordsOf(vacuum.frame(0, 0), SCIFI_KIND.VACUUM)[0][2],
  };
}

test("a bubble grows by time on the screen, whatever the simulation's steps are, and swallows all", () => {
  const fine = openBubble();
  const coarse = openBubble();
  for (let frame = 0; frame < 60; frame++) {
    fine.vacuum.screen(1 / 60);
    for (let k = 0; k < 10; k++) fine.step(1e-6 * (10 * frame + k));
  }
  coarse.vacuum.screen(1);
  coarse.step(0.5);
  expect(fine.radius() / coarse.radius()).toBeCloseTo(1, 9);
  expect([fine.matter.of(0).length, fine.matter.of(1).length > 0]).toEqual([0, true]);

  // The age becomes 1 + 6.35 = 7.35 s: 0.35 s of smooth growth and the 7 s that lead to 1.6
  // diagonals.
  fine.vacuum.screen(6.35);
  fine.step(1e-3);
  expect(fine.radius() / fine.diagonal).toBeCloseTo(1.6, 1);
  expect(fine.matter.of(1)).toHaveLength(0);
  expect(fine.erased.at(-1)).toBeCloseTo(fine.radius(), 5);
  fine.vacuum.screen(100);
  expect(fine.radius() / fine.diagonal).toBeCloseTo(6, 1);
});

test("at a speed that the user sets, a bubble follows simulated time", () => {
  const timed = openBubble();
  const shown = openBubble();
  timed.vacuum.screen(null);
  timed.step(0.01);
  // The first step just sets the clock; this one brings 0.003 s × 1400 / 3 = 1.4 s of growth.
  timed.step(0.013);
  shown.vacuum.screen(1.4);
  expect(timed.radius() / shown.radius()).toBeCloseTo(1, 9);
});
