// Slow throws: their steps are the longest, so false strain shows in them first. Each row tells what one would see.
import { expect, test } from "vitest";
import { composeScene } from "../../content/composer";
import type { Scene } from "../../scene/sceneTypes";
import { blocks, Run, shot, withJars } from "./testRun";

/**
 * The scenes are built when the module loads, but each check gets a fresh `Run` and decides itself
 * how long to run it. Bodies are numbered in the order in which the scene lists them, with jars
 * after the blocks.
 */
const THROWS: readonly [what: string, scene: Scene, check: (run: Run) => void][] = [
  [
    "a bar that falls on its end stays straight",
    blocks(
      0.002,
      [
        { material: "steel_mild", box: [-0.02, -0.03, 0.02, -0.001], anchored: true },
        shot("steel_mild", [-0.019, 0.0005, 0.181, 0.0105], 0, -1.4),
      ],
      { gravity: 9.81 },
    ),
    (run) => {
      // Slices of 2 cm at both ends and in the middle of the 20 cm bar, picked before it moves so
      // that the same particles are compared afterwards.
      const [left, middle, right] = [-0.019, 0.071, 0.161].map((from) =>
        run.of(1, (x) => x >= from && x < from + 0.02),
      );
      run.go(0.02);
      const [a, b, c] = [left, middle, right].map((part) => run.mean(part));
      // The cross product over the chord's length is the distance of the middle from the line
      // between the ends. With ends at (0, 0) and (0.18, 0) and the middle at (0.09, 0.004) it is
      // −0.00072 / 0.18 = −0.004 m; the sign only tells the side.
      const bow = ((b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x)) / Math.hypot(c.x - a.x, c.y - a.y);
      expect(Math.abs(bow)).toBeLessThan(0.005);
      expect(run.slowedAt).toBeGreaterThanOrEqual(0);
    },
  ],
  [
    "a glass jar of water can be set down on steel, but not thrown",
    withJars(
      blocks(0.002, [{ material: "steel_mild", box: [-0.03, -0.03, 0.23, -0.017], anchored: true }], { gravity: 9.81 }),
      [
        { x: 0, vy: -0.2 },
        { x: 0.2, vy: -8 },
      ],
    ),
    (run) => {
      const cracked = (body: number) => run.of(body).filter((i) => run.state.damage[i] > 0).length;
      run.go(0.02);
      // In free fall the jar would reach about −0.2 − 9.81 × 0.02 ≈ −0.4 m/s, so this shows that
      // the steel holds it.
      expect(run.mean(1).vy).toBeGreaterThan(-0.1);
      expect(cracked(1)).toBe(0);
      // The fast jar has to break, or a solver that never damages glass would pass as well.
      expect(cracked(2)).toBeGreaterThan(50);
    },
  ],
  [
    "it can also be set down while a shot flies by",
    withJars(
      blocks(
        0.002,
        [
          { material: "steel_mild", box: [-0.03, -0.03, 0.03, -0.017], anchored: true },
          shot("steel_mild", [0.1, 0.1, 0.12, 0.12], 20),
        ],
        { gravity: 9.81 },
      ),
      [{ x: 0, vy: -0.2 }],
    ),
    (run) => {
      run.go(0.02);
      // The shot carries far more energy than the jar's landing. If that counted as available for
      // strain, `strainedStep` would let the long steps through and the jar could crack.
      expect(run.of(2).filter((i) => run.state.damage[i] > 0)).toHaveLength(0);
    },
  ],
  [
    "water that pours onto steel doesn't hold up the run",
    blocks(
      0.002,
      [
        { material: "steel_rha", box: [-0.06, 0, 0.06, 0.02] },
        { material: "water", box: [-0.02, 0.021, 0.02, 0.05], velocity: [0, -5] },
      ],
      { gravity: 9.81, ground: 0 },
    ),
    (run) => {
      run.go(0.2);
      // Over 0.2 s this asks for a mean substep of at least 0.2 / 2500 = 80 µs.
      expect(run.world.substepCount).toBeLessThan(2500);
    },
  ],
  [
    "sand that is thrown at boards doesn't shatter them",
    blocks(
      0.002,
      [
        { material: "wood_pine", box: [-0.06, 0, 0.06, 0.02] },
        { material: "wood_pine", box: [-0.06, 0.02, 0.06, 0.04] },
        { material: "sand", box: [-0.02, 0.041, 0.02, 0.07], velocity: [0, -50] },
      ],
      { gravity: 9.81, ground: 0 },
    ),
    (run) => {
      // At 50 m/s the 29 mm of sand would need about 0.6 ms to pass its own height, so the run
      // lasts well beyond the first impact.
      run.go(3.5e-3);
      expect(run.world.brokenBonds).toBeLessThan(200);
    },
  ],
  [
    "gelatin that a splash presses flat on the ground doesn't fly apart",
    blocks(
      0.002,
      [
        { material: "gelatin", box: [-0.06, 0, 0.06, 0.03] },
        { material: "water", box: [-0.02, 0.031, 0.02, 0.06], velocity: [0, -30] },
      ],
      { gravity: 9.81, ground: 0 },
    ),
    (run) => {
      run.go(2e-3);
      // The splash has to lose its energy; false strain would hand it back as motion.
      expect(run.world.lastKe).toBeLessThan(0.5 * run.world.keInitial);
      expect(run.world.brokenBonds).toBeLessThan(10);
    },
  ],
  [
    "foam and rubber come back from steel slower than they came",
    blocks(0.001, [
      { material: "steel_hha", box: [0, -0.03, 0.04, 0.03], anchored: true },
      shot("foam_pu", [-0.011, 0.01, -0.001, 0.02], 2),
      shot("rubber", [-0.011, -0.02, -0.001, -0.01], 5),
    ]),
    (run) => {
      run.go(4e-3);
      const [foam, rubber] = [1, 2].map((body) => run.mean(body).vx);
      // Both fly towards +x at first, so a negative speed means that they bounced, and the lower
      // bounds are the speeds at which they came.
      expect(foam).toBeLessThan(0);
      expect(foam).toBeGreaterThan(-2);
      expect(rubber).toBeLessThan(0);
      expect(rubber).toBeGreaterThan(-5);
    },
  ],
  [
    "what long steps press into the ground doesn't spring out of it, nor beside a charge",
    blocks(
      0.001,
      [
        { material: "rubber", box: [-0.03, -0.01, 0.03, -0.001], anchored: true },
        shot("gelatin", [-0.0115, 0.002, 0.0115, 0.02], 0, -1),
        { material: "tnt", box: [0.04, 0, 0.05, 0.01], anchored: true },
      ],
      { gravity: 9.81 },
    ),
    (run) => {
      run.go(0.025);
      // The gelatin came down at 1 m/s, so rising at that speed would mean that it lost nothing or
      // gained motion.
      expect(run.mean(1).vy).toBeLessThan(1);
    },
  ],
  [
    "a steel bar that strikes hard steel at 50 m/s keeps its length",
    blocks(0.001, [
      { material: "steel_hha", box: [0, -0.03, 0.03, 0.03], anchored: true },
      shot("steel_mild", [-0.0405, -0.005, -0.0005, 0.005], 50),
    ]),
    (run) => {
      // Both ends are chosen while the bar is whole; chosen again later, the bounds on x would
      // catch other particles.
      const [tail, nose] = [run.of(1, (x) => x < -0.039), run.of(1, (x) => x > -0.002)];
      const length = () => run.mean(nose).x - run.mean(tail).x;
      const before = length();
      run.go(4e-4);
      expect(length() / before).toBeGreaterThan(0.85);
    },
  ],
  [
    "a rubber bar gets no motion from the long steps",
    blocks(0.001, [
      { material: "steel_hha", box: [0, -0.015, 0.01, 0.015], anchored: true },
      shot("rubber", [-0.031, -0.0015, -0.001, 0.0015], 2),
    ]),
    ({ world }) => {
      let most = 0;
      // Goes substep by substep, because a short peak of the energy would be gone by the end of
      // the run.
      while (world.time.simTime < 0.02) {
        world.substep();
        most = Math.max(most, world.lastKe / world.keInitial);
      }
      // The steel is anchored and the bar brings all the motion, so anything above its first
      // energy is false; 1 % is left as tolerance.
      expect(most).toBeLessThan(1.01);
    },
  ],
  [
    "nor does steel bend a thick plate that a charge throws at it, where all was at rest",
    blocks(0.002, [
      { material: "tnt", box: [-0.025, -0.005, -0.021, 0.005] },
      { material: "steel_mild", box: [-0.0205, -0.005, -0.0005, 0.005] },
      { material: "steel_mild", box: [0.06, -0.08, 0.09, 0.08] },
    ]),
    (run) => {
      // The plate reaches from −0.08 to 0.08 in y. Both groups start with the same mean x, and the
      // rim takes in both ends, so a tilt cancels out and the difference is the bend.
      const middle = run.of(2, (_, y) => Math.abs(y) < 0.01);
      const rim = run.of(2, (_, y) => Math.abs(y) > 0.07);
      run.fire(0);
      run.go(3e-3);
      // Makes sure that the blow arrived, since a plate that was never struck would stay straight
      // too.
      expect(run.mean(2).vx).toBeGreaterThan(1);
      expect(run.mean(middle).x - run.mean(rim).x).toBeLessThan(0.006);
    },
  ],
  [
    "a bunker cracks where a shell bursts on it, not from end to end",
    composeScene({
      targets: [{ targetId: "bunker_casemate", x: 0, y: 0, rotation: 0 }],
      shots: [{ projectileId: "he_shell_105", x: -5.13, y: 3.6, speed: 800, angle: 0 }],
      quality: "medium",
      budget: 30000,
      seed: 1,
      gravity: true,
    }).scene,
    (run) => {
      run.go(0.015);
      // The lower bound asks for real cracking where the shell bursts, the upper one keeps it from
      // running through the whole bunker.
      expect(run.world.brokenBonds).toBeGreaterThan(1000);
      expect(run.world.brokenBonds).toBeLessThan(5000);
    },
  ],
];

// The small lead shot starts 0.2 m away and flies off without touching the ball, so it can disturb
// the fall only through what the bodies share, such as the time step.
test.each([50, 75, 100, 125, 150])("a body falls on when a shot of %d m/s beside it leaves the scene", (speed) => {
  const ball = shot("steel_mild", [-0.015, -0.015, 0.015, 0.015], 0, -0.1);
  const run = new Run(
    blocks(0.002, [ball, shot("lead", [0.2, 0, 0.201, 0.001], speed, speed / 10)], { gravity: 9.81 }),
  );
  run.go(0.03);
  // Free fall from −0.1 m/s, taken at the time actually reached, as the last substep may end past
  // 0.03 s. Two digits allow an error of 0.005 m/s.
  expect(run.mean(0).vy).toBeCloseTo(-0.1 - 9.81 * run.world.time.simTime, 2);
});

test.each(THROWS)("%s", (_, scene, check) => check(new Run(scene)));
