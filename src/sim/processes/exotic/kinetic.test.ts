/*
 * Drives a kinetic absorber through whole charge and discharge cycles on a small baked scene. Each
 * test strikes the plate, advances the clock in fixed steps, then checks energy totals, pulse
 * state and frame records. Time and charge carry over between runs, so the order of calls matters.
 */
import { expect, test } from "vitest";
import { KINETIC_KIND } from "./exoticKinds";
import { Kinetic } from "./kinetic";
import { recordsOf, TestMatter } from "./testMatter";

const H = 0.002;
const DT = 1e-5;

/** A plate of kinetium with steel to either side. A blow makes every second particle of the plate fast. */
function plate() {
  const matter = new TestMatter(H, [
    { material: "kinetium", box: [-0.01, -0.02, 0.01, 0.02] },
    { material: "steel_mild", box: [0.03, -0.02, 0.05, 0.02] },
    { material: "steel_mild", box: [-0.05, -0.02, -0.03, 0.02] },
  ]);
  const { state } = matter;
  // Particles in inactive chunks are skipped when energy is taken in.
  state.chunkActive.fill(1);
  const kinetic = new Kinetic();
  kinetic.setScene(state, H);
  const body = matter.of(0);
  const mass = body.reduce((sum, i) => sum + state.mass[i], 0);
  let now = 0;
  return {
    matter,
    kinetic,
    mass,
    now: () => now,
    blow(joulesPerKg: number): void {
      // Alternating signs nearly cancel the momentum, so the blow counts as motion about the mean,
      // which is what gets absorbed; 300 J/kg gives about ±24.5 m/s.
      for (const [k, i] of body.entries()) state.velY[i] += (k % 2 === 0 ? 1 : -1) * Math.sqrt(2 * joulesPerKg);
    },
    run(seconds: number): void {
      for (let left = Math.round(seconds / DT); left > 0; left--) {
        now += DT;
        kinetic.step(state, DT, now);
      }
    },
    shown: (kind: number) => recordsOf(kinetic.frame(0, 0, now), kind),
  };
}

test("kinetium soaks up a blow and, 0.6 ms after the last, throws what is around it away", () => {
  const { matter, kinetic, mass, blow, run, shown } = plate();
  const { state } = matter;
  const outward = () => [1, 2].map((block) => Math.sign(matter.of(block).reduce((sum, i) => sum + state.velX[i], 0)));
  blow(300);
  run(5 * DT);
  expect(kinetic.absorbed / (300 * mass)).toBeCloseTo(1, 1);
  expect(matter.motion().energy).toBeLessThan(3 * mass);
  expect(shown(KINETIC_KIND.CHARGE)).toHaveLength(1);
  run(5e-4);
  expect([kinetic.pulsing, kinetic.dtCap]).toEqual([false, Number.POSITIVE_INFINITY]);
  // Now 0.65 ms in; a live pulse caps the step at 0.03 / 450, about 6.7e-5 s.
  run(1e-4);
  expect([kinetic.pulsing, kinetic.dtCap < 1e-4]).toEqual([true, true]);
  run(3e-4);
  expect(outward()).toEqual([1, -1]);
  expect(kinetic.work / matter.motion().energy).toBeCloseTo(1, 2);
  expect(kinetic.work).toBeLessThan(0.85 * kinetic.absorbed * 1.01);

  // For 20 ms it only swallows.
  blow(300);
  // Within the refractory time each step empties the charge, so no record is left.
  run(1.5e-3);
  expect([kinetic.pulsing, shown(KINETIC_KIND.CHARGE)]).toEqual([false, []]);
});

test("a weak blow leaks away", () => {
  const { kinetic, blow, run, shown } = plate();
  // Stays below the firing charge of 150 J/kg.
  blow(100);
  run(2e-3);
  const [[, , , before]] = shown(KINETIC_KIND.CHARGE);
  // One leak time constant leaves about 37 J/kg, so the level falls from roughly 0.14 to 0.07.
  run(0.25);
  expect(shown(KINETIC_KIND.CHARGE)[0][3]).toBeLessThan(before);
  expect(kinetic.work).toBe(0);
});
