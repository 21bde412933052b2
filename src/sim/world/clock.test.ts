/*
 * Checks how `SimClock` picks the length of the next substep and the playback speed of a display
 * frame. The substep tests go through `pace`, which feeds speeds in as a finished substep would.
 * The playback tests start from `running` and let `settle` repeat 10 ms frames until the eased
 * speed has reached its target. Wall-clock marks are plain numbers handed in, so no real time
 * passes.
 */
import { expect, test } from "vitest";
import { SimClock } from "./clock";

/** Ends a substep with these speeds. */
function pace(clock: SimClock, vRef: number, vMax: number, quiet: boolean): void {
  clock.updateDt(vRef, vMax, clock.longestStep(vRef, quiet));
}

test("the step is cut at once and lengthened by at most 15 % a substep", () => {
  const clock = new SimClock();
  clock.reset(0.001);
  pace(clock, 3500, 4000, false);
  // 0.35 * 0.001 m / 3500 m/s = 1e-7 s. The next pace allows 1e-6 s, but growth stops at 1.15e-7;
  // from 1e-7 it takes 17 substeps to get there, so 100 are ample.
  expect(clock.dt).toBeCloseTo(1e-7, 15);
  pace(clock, 350, 400, false);
  expect(clock.dt).toBeCloseTo(1.15e-7, 15);
  for (let k = 0; k < 100; k++) pace(clock, 350, 400, false);
  expect(clock.dt).toBeCloseTo(1e-6, 15);
  expect([clock.vRef, clock.vMax]).toEqual([350, 400]);
});

test("each bound of the step holds in its own circumstances", () => {
  const step = (quiet: boolean, change: Partial<SimClock>) => {
    // Starting from a `dt` of 1 keeps the growth limit out of play, and a reference speed of 0
    // makes the smallest bound in force the result.
    const clock = Object.assign(new SimClock(), { dt: 1, dtMaxGravity: 5e-4, dtMaxReaction: 4e-4, dtMaxNeutron: 3e-4 });
    pace(Object.assign(clock, change), 0, 0, quiet);
    return clock.dt;
  };
  expect(step(false, { dtMaxGravity: Number.POSITIVE_INFINITY })).toBe(0.001);
  expect(step(false, {})).toBe(5e-4);
  expect(step(true, {})).toBe(0.01);
  expect(step(true, { reacting: true })).toBe(4e-4);
  expect(step(false, { reacting: true, fissioning: true })).toBe(3e-4);
  expect(step(true, { dtMaxModules: 2e-4 })).toBe(2e-4);
  // `updateDt` never goes below `dtMin`, even when a bound asks for less.
  expect(step(false, { dtMaxModules: 1e-12 })).toBe(1e-9);
});

/** A clock whose reference particle would need a playback speed of 0.01 at the far displacement. */
function running(change: Partial<SimClock> = {}): SimClock {
  const clock = new SimClock();
  clock.reset(0.001);
  pace(clock, 10, 10, false);
  // The change comes after the reset, which would otherwise clear caps and start a manual clock at
  // its target speed instead of 0.001.
  return Object.assign(clock, change);
}

function settle(clock: SimClock, fromMs: number, frames: number): number {
  // 500 frames span 5 s, many times the 0.3 s over which a rising speed settles.
  for (let k = 0; k < frames; k++) clock.frameAdvance(10, fromMs + 10 * k);
  return clock.speed;
}

test("the automatic speed carries the fastest particle one spacing per frame and half of it after an event", () => {
  const clock = running();
  expect(settle(clock, 0, 500)).toBeCloseTo(0.01, 5);
  expect(clock.frameAdvance(10, 5000)).toBeCloseTo(1e-4, 7);
  clock.markEvent(5010);
  // An ease this long holds the pace at `dispNear`, half a spacing, for the whole run.
  clock.easeSeconds = 1e6;
  expect(settle(clock, 5010, 500)).toBeCloseTo(0.005, 5);
});

test("an event brakes a long cruise only down to its share, an early one as far as the debris asks", () => {
  const struck = (cruiseFrames: number) => {
    const clock = running();
    settle(clock, 0, 500);
    // Overrides the counted frames to land on either side of the threshold of 10. The debris alone
    // asks for at most 0.001 / (1000 * 0.01) = 1e-4; a trusted cruise of 0.01 lifts that to 0.01 /
    // 2 = 0.005.
    clock.framesBeforeEvent = cruiseFrames;
    clock.markEvent(5000);
    pace(clock, 1000, 1000, false);
    return settle(clock, 5000, 500);
  };
  expect(struck(10)).toBeCloseTo(0.005, 5);
  expect(struck(9)).toBeLessThan(0.0002);
});

test("caps hold the automatic speed, not the manual one", () => {
  // `autoMul` doubles the uncapped target to 0.02. The electrical cap ignores it and stays at
  // 0.004, whereas the other two caps scale with it: 0.001 becomes 0.002.
  const capped = { electricBusy: true, electricSpeedCap: 0.004, autoMul: 2 };
  expect(settle(running(capped), 0, 500)).toBeCloseTo(0.004, 6);
  expect(settle(running({ ...capped, fireballSpeedCap: 0.001 }), 0, 500)).toBeCloseTo(0.002, 6);
  expect(settle(running({ ...capped, exoticSpeedCap: 0.0005 }), 0, 500)).toBeCloseTo(0.001, 6);
  expect(settle(running({ ...capped, speedMode: "manual", manualSpeed: 0.5 }), 0, 500)).toBeCloseTo(0.5, 4);
});

test("a frame counts for 1 to 100 ms, and the speed falls faster than it rises", () => {
  const advance = (wallMs: number, manualSpeed: number) => {
    const clock = running({ speedMode: "manual", manualSpeed });
    return { covered: clock.frameAdvance(wallMs, 0), speed: clock.speed };
  };
  expect(advance(0, 0.001).covered).toBeCloseTo(1e-6, 12);
  expect(advance(250, 0.001).covered).toBeCloseTo(1e-4, 12);
  // Easing runs on the logarithm of the speed, so a tenfold change is one decade and a frame
  // covers a share of it. In 50 ms a rise covers about 15 % (0.3 s settling) and a fall about 63 %
  // (0.05 s).
  expect(advance(50, 0.01).speed).toBeCloseTo(0.001 * 10 ** (1 - Math.exp(-0.05 / 0.3)), 9);
  expect(advance(50, 0.0001).speed).toBeCloseTo(0.001 / 10 ** (1 - Math.exp(-1)), 9);
});

test("a new run keeps the user's speed and the scene's bounds and forgets the events", () => {
  const clock = running({ speedMode: "manual", manualSpeed: 0.2, dtMaxReaction: 1e-5, electricBusy: true });
  clock.markEvent(300);
  clock.reset(0.002);
  // `dt` restarts at `dtMax`, not at the last substep's length.
  expect(clock).toMatchObject({ h: 0.002, speed: 0.2, dtMaxReaction: 1e-5, electricBusy: false, dt: 0.001 });
  expect([clock.firstEventWall, clock.lastEventWall]).toEqual([-1, -1e9]);
});

test.each([
  [Number.NaN, 2],
  [0.5, 1],
  [7, 3],
  [1.6, 1.6],
])("an impact brake of %s divides by %s", (asked, brake) => {
  const clock = new SimClock();
  clock.setImpactBrake(asked);
  expect(clock.maxBrake).toBe(brake);
  expect(clock.dispNear).toBeCloseTo(1 / brake, 12);
});
