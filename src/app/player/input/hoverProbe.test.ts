/*
 * Packs particles into record words by hand and checks the text lines read back from them, then
 * searches a small list of records for the nearest one.
 */
import { expect, test } from "vitest";
import { PARTICLE_FLAGS } from "../../../sim/state/codes";
import { materialIndex } from "../../../sim/state/materials/materials";
import { speedCode } from "../../../sim/world/worker/renderFill";
import { nearestRecord, particleLines } from "./hoverProbe";

const { ALIVE, LIQUID } = PARTICLE_FLAGS;
const COPPER = materialIndex("copper");

test.each([
  ["a bound particle at rest", COPPER, 293, 5, ALIVE, 0, ["Copper", "20 °C · 0.0 m/s", "5 bonds"]],
  ["a fast loose one", COPPER, 1273, 0, ALIVE, 400, ["Copper", "1000 °C · 386 m/s", "loose fragment"]],
  ["a drop", COPPER, 1500, 3, ALIVE | LIQUID, 5, ["Copper", "1227 °C · 4.9 m/s", "liquid"]],
  ["an unknown material", 250, 293, 2, ALIVE, 0, ["?", "20 °C · 0.0 m/s", "2 bonds"]],
])("the probe tells of %s", (_, material, kelvin, bonds, flags, speed, lines) => {
  const first = material | (bonds << 12) | (kelvin << 16);
  // Speed keeps only the eight bits of its code, so 400 reads back as 386 and 5 as 4.9.
  const second = flags | (speedCode(speed) << 24);
  expect(particleLines(first, second)).toEqual(lines);
});

test("the nearest particle within reach is found", () => {
  // Four floats a record, x and y first: from 3.1 the second is 0.1 away, while 1.5 lies 1.5 from
  // its neighbours, beyond the reach of 1.
  const floats = new Float32Array([0, 0, 0, 0, 3, 0, 0, 0, 3.5, 0, 0, 0]);
  const copy = { floats, words: new Uint32Array(floats.buffer), count: 3, originX: 0, originY: 0 };
  expect([nearestRecord(copy, 3.1, 0, 1), nearestRecord(copy, 1.5, 0, 1), nearestRecord(copy, 9, 0, 1)]).toEqual([
    1, -1, -1,
  ]);
});
