// Nothing sets free matter in motion but what strikes it: whatever the passes push, something else pays for.
import { expect, test } from "vitest";
import { blocks, Run, shot } from "./testRun";

/** Momentum along the flight, kg·m/s, and angular momentum about the origin, kg·m²/s. */
function motion({ state }: Run): readonly [number, number] {
  const { mass, posX, posY, velX, velY } = state;
  const sum = (of: (i: number) => number) => mass.reduce((total, m, i) => total + m * of(i), 0);
  return [sum((i) => velX[i]), sum((i) => posX[i] * velY[i] - posY[i] * velX[i])];
}

test.each([
  ["water", "mercury", 300],
  ["mercury", "water", 30],
  ["sand", "steel_mild", 30],
  ["lead", "steel_mild", 300],
])("%s that strikes free %s shares its momentum with it", (striker, target, speed) => {
  const run = new Run(
    blocks(0.002, [
      { material: target, box: [0, -0.02, 0.03, 0.02] },
      shot(striker, [-0.024, 0, -0.004, 0.014], speed),
    ]),
  );
  const [push, turn] = motion(run);
  for (let k = 0; k < 200; k++) run.world.substep();
  expect(run.world.ctx.firstContact).toBe(true);
  const [pushAfter, turnAfter] = motion(run);
  expect(pushAfter / push).toBeCloseTo(1, 1);
  // Friction between liquids swallows a part of the turn.
  expect(turnAfter / turn).toBeCloseTo(1, 0);
});

test("a free plate has all the momentum that a rod lost in it", () => {
  const rod = shot("tungsten", [-0.1025, -0.005, -0.0025, 0.005], 1400);
  const run = new Run(blocks(0.0025, [{ material: "steel_rha", box: [0, -0.1, 0.02, 0.1] }, rod]));
  const [push] = motion(run);
  for (let k = 0; k < 400; k++) run.world.substep();
  expect(motion(run)[0] / push).toBeCloseTo(1, 1);
});
