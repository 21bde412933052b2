/*
 * Feeds hand-made particle lists to an `EventCollector` and reads back what `drain` returns. Stub
 * fields record each note they get, so a test can compare the drained records with what the
 * render-only fields heard. The expected numbers rest on a particle spacing of 1 mm.
 */
import { describe, expect, it } from "vitest";
import { decodeSmokeValue, SIM_EVENT } from "../state/codes";
import { EventCollector, type EventFields } from "./events";
import { makeTestState } from "./testState";

/** Takes what the gathered events tell the render-only fields. */
function fieldsThatListen() {
  const heard: [string, ...number[]][] = [];
  const fields: EventFields = {
    blastShadow: { note: (...what) => heard.push(["shadow", ...what]) },
    airWave: { note: (...what) => heard.push(["air", ...what]) },
    smokeWalls: { note: (...what) => heard.push(["smoke", ...what]) },
  };
  return { heard, fields };
}

/** The drained records by their code: x, y and value. */
function recordsOf(events: Float32Array, code: number): number[][] {
  return Array.from({ length: events.length / 4 }, (_, k) => [...events.subarray(4 * k, 4 * k + 4)])
    .filter(([of]) => of === code)
    .map(([, ...rest]) => rest);
}

describe("the events of a frame", () => {
  it("join blasts that are close together into one, at their centre of energy", () => {
    const { state } = makeTestState([{ columns: 30, rows: 1 }]);
    const collector = new EventCollector();
    const { heard, fields } = fieldsThatListen();
    state.pushEvent(SIM_EVENT.MELT, 1, 2, 3);
    // The join radius is 5 mm, as four spacings are less. Particles 0 and 4 are 4 mm apart and
    // merge at (0 · 100 + 4 · 300) / 400 = 3 mm; particle 29 is too far away and stays alone.
    // Pairs without positive energy are skipped.
    collector.collectBlasts(state, [0, 100, 4, 300, 29, 50, 12, 0, 13, -5]);
    const events = collector.drain(state, 0.5, fields);
    expect([...events.subarray(0, 4)]).toEqual([SIM_EVENT.MELT, 1, 2, 3]);
    const blasts = recordsOf(events, SIM_EVENT.BLAST);
    expect(blasts.map(([, , joules]) => joules)).toEqual([400, 50]);
    expect(blasts[0][0]).toBeCloseTo(0.003, 6);
    expect(heard.filter(([field]) => field === "air")).toHaveLength(2);
    // Draining empties both the state's queue and the groups, so a second drain has nothing left.
    expect(collector.drain(state, 0.6, fields)).toHaveLength(0);
  });

  it("give the 33rd blast to the nearest of 32", () => {
    const { state } = makeTestState([{ columns: 33 * 10, rows: 1 }]);
    const collector = new EventCollector();
    // Blasts 10 mm apart each open a group until all 32 are taken. The last, at particle 320, then
    // joins the one at 310 despite the distance, which makes its energy 2.
    for (let k = 0; k < 33; k++) collector.collectBlasts(state, [10 * k, 1]);
    const blasts = recordsOf(collector.drain(state, 0, fieldsThatListen().fields), SIM_EVENT.BLAST);
    expect(blasts).toHaveLength(32);
    expect(blasts[31][2]).toBe(2);
  });

  it("stand for all detonated particles by a sample that tells how old each is", () => {
    const { state } = makeTestState([{ columns: 50, rows: 40, material: 9 }]);
    state.matFrontSpeed[9] = 8000;
    state.reactAt.fill(0.75);
    const collector = new EventCollector();
    collector.reset(0);
    const pairs = Array.from({ length: 2000 }, (_, i) => [i, 1]).flat();
    collector.collectFront(state, pairs);
    const { heard, fields } = fieldsThatListen();
    const events = collector.drain(state, 1, fields);
    const front = recordsOf(events, SIM_EVENT.FRONT);
    expect(front).toHaveLength(1024);
    // The whole part is the weight: 2000 particles over 1024 samples round to 2. The fraction is
    // the age: 1 − 0.75 of an interval that began at the reset to 0. The sign is positive because
    // 8000 m/s counts as hot.
    expect(front.every(([, , value]) => value === 2.25)).toBe(true);
    const late = front.filter(([x]) => x > 0.025);
    expect(late.length / front.length).toBeGreaterThan(0.3);

    const smoke = recordsOf(events, SIM_EVENT.SMOKE).map(([, , value]) => decodeSmokeValue(value));
    expect(smoke.every(({ mat }) => mat === 9)).toBe(true);
    // One particle covers √3/2 · h² = 8.66e-7 m². The areas come back from a logarithm in a 32-bit
    // float, so the sum only has to agree roughly.
    expect(smoke.reduce((sum, { area }) => sum + area, 0) / (2000 * 8.66e-7)).toBeCloseTo(1, 1);
    expect(heard.filter(([field]) => field === "smoke")).toHaveLength(smoke.length);
  });

  it("mark slow fronts by a negative value and keep the smoke of different materials apart", () => {
    const { state } = makeTestState([{ columns: 2, rows: 1 }]);
    state.matId[1] = 7;
    const collector = new EventCollector();
    collector.collectFront(state, [0, 1, 1, 1]);
    const events = collector.drain(state, 0, fieldsThatListen().fields);
    // The weight is at least 1, so the value can't be zero and its sign is never lost.
    expect(recordsOf(events, SIM_EVENT.FRONT).every(([, , value]) => value < 0)).toBe(true);
    expect(recordsOf(events, SIM_EVENT.SMOKE).map(([, , value]) => decodeSmokeValue(value).mat)).toEqual([0, 7]);
  });
});
