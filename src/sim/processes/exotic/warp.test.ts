/*
 * Launches a body with a warp generator and feeds its drive one substep at a time, reading back
 * speed, energy and the drawn record. The drive speeds up the whole body while it has power, and
 * gives up until a reset once the body is slowed too much, power fails or the generator is gone.
 */
import { expect, test } from "vitest";
import { SCIFI_KIND } from "./exoticKinds";
import { recordsOf, TestMatter } from "./testMatter";
import { WARP_MAX_SPEED, Warp } from "./warp";

const DT = 1e-6;

function launch(speed: number) {
  const matter = new TestMatter(0.002, [
    { material: "warp_generator", box: [-0.01, -0.01, 0.01, 0.01], velocity: [0, speed], battery: true },
    { material: "steel_mild", box: [0.1, -0.01, 0.12, 0.01] },
  ]);
  const warp = new Warp();
  warp.setScene(matter.state);
  const devices = matter.devices("warp_generator");
  const body = matter.of(0);
  return {
    matter,
    warp,
    run(steps: number, powered = true): void {
      for (let k = 0; k < steps; k++) warp.power(matter.state, powered ? devices : [], DT);
    },
    speed: () => matter.state.velY[body[0]],
    setSpeed(value: number): void {
      // Generator and battery particles belong to one body, and the drive goes by its mean speed,
      // so both have to be set.
      for (const i of [...body, ...matter.of(0, "battery")]) matter.state.velY[i] = value;
    },
    shown: () => recordsOf(warp.frame(0, 0), SCIFI_KIND.WARP),
  };
}

test("a drive speeds its body up along its way, from 50 m/s by a factor of e in 0.15 ms, to 30 km/s", () => {
  const { matter, warp, run, speed, shown } = launch(10);
  const before = matter.motion().energy;
  run(1);
  // Below 50 m/s the gain is that of 50 m/s: 50 × (e^(1/150) − 1) ≈ 0.33, so 10 becomes 10.33 m/s.
  expect(speed()).toBeCloseTo(10 + 50 * Math.expm1(DT / 1.5e-4), 3);
  run(600);
  const earlier = speed();
  run(150);
  expect(speed() / earlier).toBeCloseTo(Math.E, 2);
  run(1000);
  expect(speed() / WARP_MAX_SPEED).toBeCloseTo(1, 5);
  expect((matter.motion().energy - before) / warp.work).toBeCloseTo(1, 4);
  expect(shown()).toEqual([
    [expect.any(Number), expect.any(Number), 0, 1, expect.closeTo(0.021, 3), expect.closeTo(1, 5), 1],
  ]);
  expect([warp.carries(0), warp.carries(1), warp.speedCap]).toEqual([true, false, Number.POSITIVE_INFINITY]);
  expect(matter.of(1).every((i) => matter.state.velY[i] === 0)).toBe(true);
});

test.each<[string, boolean, (run: ReturnType<typeof launch>) => void]>([
  ["slowed to half its speed", true, ({ setSpeed, speed }) => setSpeed(0.5 * speed())],
  ["slowed a little", false, ({ setSpeed, speed }) => setSpeed(0.7 * speed())],
  ["left without power", true, ({ run }) => run(1, false)],
  ["robbed of its generator", true, ({ matter }) => matter.of(0).forEach(matter.remove)],
])("a drive that is %s collapses for good: %s", (_, collapses, happen) => {
  const drive = launch(500);
  // 100 steps bring 500 m/s to about 974, and the drive collapses below 0.6 of that, 584: half the
  // speed, 487, is under the limit, and 0.7 of it, 682, is not.
  drive.run(100);
  happen(drive);
  drive.run(5);
  expect(drive.warp.on).toBe(!collapses);
  drive.warp.reset();
  drive.run(1);
  // With a new run it works again, unless it is gone.
  expect(drive.warp.on).toBe(drive.matter.of(0).length > 0);
});
