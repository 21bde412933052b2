/*
 * Checks the distances, reactions and arcs behind the energy plan on tiny drawn sheets whose
 * answers can be worked out by hand. Walks along conductors start from cell numbers and a mask
 * made from the sheet. Arcs are first priced in volts between two fixed cells, then searched for
 * with a given voltage. Cell numbers start in the row that a sheet is given last.
 */
import { expect, test } from "vitest";
import type { PixelArt } from "../../scene/sceneTypes";
import { DEVICE_KIND } from "../../sim/state/materials/electricKinds";
import { sheet } from "../../sim/state/testSheet";
import { buildCircuitGraph, SOURCE_BIT } from "./circuitGraph";
import {
  ARC_SEARCH_MAX_CELLS,
  arcBreakdownVoltage,
  conductorDistances,
  deviceReaction,
  distanceToDeviceBox,
  findArcTarget,
  REACTION,
  UNREACHED,
} from "./energyParts";

test("energy takes the shortest way through conductors that join, and knows which seed it came from", () => {
  // The lowest row comes last; the blue wire lies beside the red one.
  const art = sheet("..r...", "rr.rrB", "bbbbbb");
  const graph = buildCircuitGraph(art);
  if (!graph) throw new Error("no circuit");
  const mask = Uint8Array.from(art.data, (value) => (value === 0 ? 0 : 1));
  const owner = new Int32Array(art.data.length);
  const row = (of: Int32Array, from: number) => [...of.subarray(from, from + 6)];

  owner[6] = 7;
  owner[11] = 9;
  // The seed given twice counts once. From cell 7 the way goes over two corners through cell 14, 2
  // + 3 + 3 = 8, around the gap at cell 8.
  expect(row(conductorDistances(graph, [6, 6], mask, owner), 6)).toEqual([0, 2, 0, 8, 10, 12]);
  expect(row(owner, 6)).toEqual([7, 7, 0, 7, 7, 7]);
  const blue = conductorDistances(graph, [0], mask);
  expect(row(blue, 0)).toEqual([0, 2, 4, 6, 8, 10]);
  // The two colours join in the battery only.
  expect(blue[11]).toBe(11);
  // 11 to the battery, by a corner from cell 4 (8 + 3), then 12 back along the red wire.
  expect(blue[6]).toBe(11 + 12);
  mask[14] = 0;
  expect(conductorDistances(graph, [6], mask)[9]).toBe(UNREACHED);
});

const { BATTERY, CAPACITOR, HV, PULSE } = SOURCE_BIT;

test.each<[keyof typeof DEVICE_KIND, [battery: string, capacitor: string, hv: string, pulse: string]]>([
  ["LAMP", ["LIGHT", "LIGHT", "NONE", "FLASH"]],
  ["HEATER", ["HEAT", "HEAT", "NONE", "NONE"]],
  ["RADIO_TX", ["RADIO", "RADIO", "NONE", "RADIO"]],
  ["DETONATOR", ["FIRE", "FIRE", "NONE", "FIRE"]],
  ["EBW", ["NONE", "FIRE", "NONE", "NONE"]],
  ["IGNITER", ["FLAME", "FLAME", "NONE", "FLAME"]],
  ["LASER", ["NONE", "NONE", "NONE", "NONE"]],
])("%s on a battery, a capacitor, high voltage and a pulse", (kind, expected) => {
  const names = Object.keys(REACTION);
  // Works because `REACTION` lists its values from 0 without gaps, so a value is also the index of
  // its name.
  const reactions = [BATTERY, CAPACITOR, HV, PULSE].map((bits) => names[deviceReaction(DEVICE_KIND[kind], bits)]);
  expect(reactions).toEqual(expected);
});

test("distances to a device count from the edges of its cells", () => {
  const box = { c0: 2, r0: 1, c1: 3, r1: 1 };
  expect(distanceToDeviceBox(box, 3, 1.5)).toBe(0);
  expect(distanceToDeviceBox(box, 5, 1.5)).toBe(1);
  // The box spans x from 2 to 4 and y from 1 to 2, so the point is 3 and 4 away: √(9 + 16) = 5.
  expect(distanceToDeviceBox(box, -1, -3)).toBe(5);
});

test.each<[row: string, volts: number]>([
  ["s..s", 6000],
  ["s.ss", 6000],
  // 30 kV for each millimetre of plastic.
  ["sp.s", 3000 + 30_000],
  ["spps", 60_000],
])("an arc through %s needs %d V", (row, volts) => {
  expect(arcBreakdownVoltage(sheet(row), 0, row.length - 1)).toBeCloseTo(volts, 6);
});

/** The target as cells from the left, with steel as targets and the first cell as the only candidate. */
function struck(art: PixelArt, voltage: number, candidates = [0]): number | undefined {
  const steel = sheet("s").data[0];
  return findArcTarget(art, candidates, (cell) => art.data[cell] === steel, voltage)?.to;
}

test("an arc finds the nearest metal that it has the voltage for", () => {
  expect(struck(sheet("H.s.s"), 20_000)).toBe(2);
  expect(struck(sheet("Hs..."), 20_000)).toBeUndefined();
  // Seven cells from centre to centre leave a gap of 6, at 3000 V a cell exactly 18000 V.
  expect(struck(sheet("H......s"), 18_000)).toBe(7);
  expect(struck(sheet("H......s"), 17_999)).toBeUndefined();
  // Plastic before the nearer one.
  expect(struck(sheet("s...", "....", "....", "Hps."), 20_000)).toBe(12);
  // One candidate over the limit stops the search, though 6000 V would do for this gap.
  expect(struck(sheet("H..s"), 20_000, Array(ARC_SEARCH_MAX_CELLS + 1).fill(0))).toBeUndefined();
});
