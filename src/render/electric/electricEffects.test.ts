/*
 * Feeds hand-made simulation events to the effects and checks what appears, where lightning runs
 * and when each effect ends. The events go in at 7 s, so later times minus 7 are ages. Sparks and
 * lightning are random, so their places are checked by bounds, their numbers exactly.
 */
import { expect, test } from "vitest";
import { SIM_EVENT } from "../../sim/state/codes";
import { DEVICE_KIND } from "../../sim/state/materials/electricKinds";
import { ELECTRIC_EFFECT } from "../shaders/electric";
import { ElectricEffects } from "./electricEffects";

const { ELECTRIC_FIRE, SENSOR, PULSE, ARC, ARC_END, SPARK } = SIM_EVENT;

/** The effects of events in a lattice of 1 mm. */
function effectsOf(...events: [code: number, x: number, value: number][]): ElectricEffects {
  const effects = new ElectricEffects();
  effects.spawnFromEvents(Float32Array.from(events.flatMap(([code, x, value]) => [code, x, 0, value])), 7);
  return effects;
}

/**
 * Kinds that are absent are dropped, so a table row also proves that nothing else appeared.
 */
function kindsOf({ effects }: ElectricEffects): Record<string, number> {
  const counts = Object.entries(ELECTRIC_EFFECT).map(([name, code]) => [
    name,
    effects.filter(({ kind }) => kind === code).length,
  ]);
  return Object.fromEntries(counts.filter(([, count]) => count !== 0));
}

/**
 * The end must directly follow its arc, or the arc counts as a breakdown.
 */
const bolt = (length: number): [number, number, number][] => [
  [ARC, 0, 0.5],
  [ARC_END, length, 0.5],
];

// An arc of 0.01 m takes ceil(0.01 / 0.00055) = 19 steps, hence 20 points; at 0.001 m the least of
// 4 steps gives 5. Of three arcs in one call the third is not drawn.
test.each<[string, [number, number, number][], Record<string, number>]>([
  ["a detonator", [[ELECTRIC_FIRE, 0, 0]], { FIRED: 1, SPARK: 8 }],
  ["a switch", [[SENSOR, 0, DEVICE_KIND.CONTACT]], { SENSOR: 1 }],
  ["a radio receiver", [[SENSOR, 0, DEVICE_KIND.RADIO_RX]], { RADIO: 1 }],
  ["a piezo element", [[PULSE, 0, 0.5]], { PULSE: 1, SPARK: 3 }],
  ["a neutron sensor", [[PULSE, 0, -3]], { NEUTRONS: 1 }],
  ["an arc", bolt(0.01), { BOLT: 20, PULSE: 2, SPARK: 4 }],
  ["a short arc", bolt(0.001), { BOLT: 5, PULSE: 2, SPARK: 4 }],
  ["an arc without length", bolt(0), {}],
  ["many arcs", [...bolt(0.01), ...bolt(0.01), ...bolt(0.01)], { BOLT: 40, PULSE: 4, SPARK: 8 }],
  [
    "a breakdown",
    [
      [ARC, 0, 0.5],
      [SPARK, 0, 0],
    ],
    { PULSE: 1, SPARK: 6 },
  ],
])("%s shows what it does", (_, events, expected) => {
  expect(kindsOf(effectsOf(...events))).toEqual(expected);
});

test("lightning wanders, but starts and ends where the arc does", () => {
  const points = effectsOf(...bolt(0.02)).effects.filter(({ kind }) => kind === ELECTRIC_EFFECT.BOLT);
  const [first, last] = [points[0], points[points.length - 1]];
  expect([first.x, first.y, last.x, last.y]).toEqual([0, 0, expect.closeTo(0.02), expect.closeTo(0)]);
  const aside = Math.max(...points.map(({ y }) => Math.abs(y)));
  expect(aside).toBeGreaterThan(0);
  expect(aside).toBeLessThan(0.16 * 0.02);
});

test("effects fly and end, each in its time", () => {
  const effects = effectsOf([ELECTRIC_FIRE, 0, 0], [SENSOR, 1, DEVICE_KIND.RADIO_RX]);
  // At age 0.3 s the flash, which lasts 0.28, is gone, so the eight sparks now come first in the
  // list.
  effects.advance(7.3, 0.3);
  expect(kindsOf(effects)).toEqual({ SPARK: 8, RADIO: 1 });
  const distances = effects.effects.slice(0, 8).map(({ x, y }) => Math.hypot(x, y) / (0.3 * effects.h));
  expect(Math.min(...distances)).toBeGreaterThanOrEqual(8);
  expect(Math.max(...distances)).toBeLessThan(26);
  // Age 0.4 s is past the sparks' 0.35 but within the radio ring's 0.9.
  effects.advance(7.4, 0.1);
  expect(kindsOf(effects)).toEqual({ RADIO: 1 });
});
