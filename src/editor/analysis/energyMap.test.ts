/*
 * Turns small drawn circuits into a graph, then into an energy map, and checks what each cell and
 * device does and when. Most sheets are rows of letters, the last string being row 0. Times have
 * two meanings: what has power from the start is numbered in steps from its source, while what
 * comes later is timed in seconds. The expected seconds are added up by hand from `STEP` and the
 * delays and speeds that the events use.
 */
import { expect, test } from "vitest";
import { PixelArtCanvas } from "../../content/targets/circuitSheets";
import type { PixelArt } from "../../scene/sceneTypes";
import { MATERIALS } from "../../sim/state/materials/materials";
import { sheet } from "../../sim/state/testSheet";
import { buildCircuitGraph } from "./circuitGraph";
import { buildEnergyMap } from "./energyMap";
import { REACTION } from "./energyParts";
import { CELL_CLASS, CELL_FLAG, DEVICE_STATE, type EnergyMap } from "./energyRecords";

/**
 * Seconds before the first event and after the last one. They count towards the period only if
 * something happens after the start.
 */
const LEAD_IN = 0.5;
const TAIL = 1.6;
/** Small circuits run at 30 cells a second. */
const STEP = 1 / 30;

/**
 * Either stage can give null; throwing here spares the tests a check of their own.
 */
function planOf(art: PixelArt): EnergyMap {
  const graph = buildCircuitGraph(art);
  const map = graph && buildEnergyMap(graph);
  if (!map) throw new Error("no plan");
  return map;
}

const CLASS_NAMES = Object.fromEntries(Object.entries(CELL_CLASS).map(([name, value]) => [value, name]));
/**
 * The position in these lists serves as the value, so the states and reactions must count up from
 * 0 in the order of their keys.
 */
const STATE_NAMES = Object.keys(DEVICE_STATE);
const REACTION_NAMES = Object.keys(REACTION);

/** The classes and the times of one row of cells, from the left; the lowest row is 0. */
function rowOf({ w, cells, cls, at }: EnergyMap, row = 0): [string, number][] {
  // A record's number is not its place on the sheet, so the cell index picks the row and then
  // sorts it.
  const places = [...cells.keys()].filter((record) => Math.floor(cells[record] / w) === row);
  places.sort((a, b) => cells[a] - cells[b]);
  return places.map((record) => [CLASS_NAMES[cls[record]], at[record]]);
}

/** State, time and reaction of the devices, by material. */
function devicesOf(art: PixelArt): Record<string, [state: string, at: number, react: string]> {
  // Devices keep their graph number in the map, which is how each finds its material. Of two
  // devices of one material, only the last would remain.
  const { devices } = planOf(art);
  const materials = buildCircuitGraph(art)?.devMat ?? [];
  return Object.fromEntries(
    devices.map(({ state, at, react }, index) => [
      MATERIALS[materials[index]].id,
      [STATE_NAMES[state], at, REACTION_NAMES[react]],
    ]),
  );
}

/**
 * A matcher rather than a number, so that rounded times can stand inside `toEqual`.
 */
const near = (value: number) => expect.closeTo(value, 5);

test("a lamp on a battery is on from the start, and current runs on the way to it only", () => {
  const map = planOf(sheet("r.....", "r.....", "r.....", "r.....", "BBrrLL"));
  expect(rowOf(map)).toEqual([
    ["SOURCE", 0],
    ["SOURCE", 0],
    ["CURRENT", 1],
    ["CURRENT", 2],
    ["LOAD", 2],
    ["LOAD", 2],
  ]);
  // The column of wire is a dead end: it has power, four steps from the battery, but no current.
  expect(rowOf(map, 4)).toEqual([["ENERGIZED", 4]]);
  expect(map.period).toBe(0);
  expect(map.flags[0]).toBe(CELL_FLAG.FLOW);
});

test("a switch closes at once and lets energy run on", () => {
  // Closing gives energy to both cells of the switch at time 0. The wire follows after one and two
  // steps, and the lamp gets a single time for all its cells.
  const map = planOf(sheet("BBrnnrrLL"));
  expect(rowOf(map).slice(3)).toEqual([
    ["GATE", 0],
    ["GATE", 0],
    ["ARMED", near(STEP)],
    ["ARMED", near(2 * STEP)],
    ["LOAD", near(3 * STEP)],
    ["LOAD", near(3 * STEP)],
  ]);
  expect(map.devices).toMatchObject([
    { holds: true, click: 0, react: REACTION.NONE },
    { state: DEVICE_STATE.LATER, react: REACTION.LIGHT },
  ]);
  expect(map.period).toBeCloseTo(LEAD_IN + 3 * STEP + TAIL, 6);
});

test("a delay line burns slowly; its detonator sets off what detonates and lights what burns", () => {
  const canvas = new PixelArtCanvas(14, 1)
    .rect(0, 0, 2, 1, "battery")
    .rect(2, 0, 3, 1, "delay_line")
    .rect(5, 0, 1, 1, "detonator")
    .rect(6, 0, 2, 1, "tnt")
    .rect(8, 0, 2, 1, "black_powder")
    .rect(10, 0, 2, 1, "wood_oak");
  const map = planOf(canvas.art);
  // The delay line's first cell touches the battery and starts at 0. Two more cells take 5 steps
  // each, and the way into the detonator one ordinary step: 11/30 s.
  const fire = 2 * 5 * STEP + STEP;
  // The cell being entered sets the pace: half a step for each cell of TNT, two steps for each of
  // powder.
  const powder = fire + 2 * (STEP / 2) + STEP / 0.5;
  const wood = powder + STEP / 0.5 + STEP / 0.35;
  expect(rowOf(map).slice(2)).toEqual([
    ["DELAY", 0],
    ["DELAY", near(5 * STEP)],
    ["DELAY", near(10 * STEP)],
    ["LOAD", near(fire)],
    ["BLAST", near(fire + STEP / 2)],
    ["BLAST", near(fire + STEP)],
    ["BLAST", near(powder)],
    ["BLAST", near(powder + STEP / 0.5)],
    ["FLAME", near(wood)],
    ["FLAME", near(wood + STEP / 0.35)],
  ]);
  expect(map.devices[1]).toMatchObject({ react: REACTION.FIRE, fire: near(fire) });
  // Both kinds of explosive are of class BLAST; this flag tells the two powder cells from the TNT.
  expect([...map.flags].filter((flags) => flags === CELL_FLAG.DEFLAGRATE)).toHaveLength(2);
});

test("fire doesn't run from the end of a row to the start of the next", () => {
  // With a width of 2, a diagonal step from cell 5 adds 3 and gives cell 8, in the other column
  // two rows on. Only the column check in `spreadFire` rules that out.
  const canvas = new PixelArtCanvas(2, 5)
    .rect(0, 0, 1, 1, "tnt")
    .rect(1, 2, 1, 1, "detonator")
    .rect(1, 3, 1, 1, "battery");
  expect([...planOf(canvas.art).cls]).not.toContain(CELL_CLASS.BLAST);
});

test("a long plan plays in six seconds", () => {
  const map = planOf(sheet(`BB${"d".repeat(28)}`, `${".".repeat(29)}d`, `L${"d".repeat(29)}`));
  // The way cuts both corners.
  const cells = 5 * (26 + 2 * Math.SQRT2 + 27) + 1;
  // About 280 steps would take 9.3 s at 30 cells a second, so the speed rises to about 46.7 to fit
  // them into 6 s.
  expect(map.devices[0].at).toBeCloseTo(6, 5);
  expect(map.speed).toBeCloseTo(cells / 6, 6);
  expect(map.period).toBeCloseTo(LEAD_IN + 6 + TAIL, 6);
});

test("what has steady power holds wireless switches closed; a switched transmitter closes them later", () => {
  const always = devicesOf(sheet("BBrTT....", ".........", "BBrRRrLL."));
  expect(always).toEqual({
    radio_tx: ["NOW", 1, "RADIO"],
    radio_rx: ["NOW", 2, "NONE"],
    lamp: ["NOW", 4, "LIGHT"],
  });
  const later = devicesOf(sheet("BBSTT....", ".........", "BBrRRrLL."));
  // The transmitter gets energy after one step. Its signal then crosses the 2 cells between the
  // centres at 1.6 times the plan's speed, arriving at 0.075 s.
  const signal = STEP + 2 / (1.6 * 30);
  expect(later).toEqual({
    manual_switch: ["LATER", 0, "NONE"],
    radio_tx: ["LATER", near(STEP), "RADIO"],
    radio_rx: ["LATER", near(signal), "NONE"],
    lamp: ["LATER", near(signal + 2 * STEP), "LIGHT"],
  });
});

test.each<[what: string, rows: string[], lamp: [string, number, string]]>([
  ["a magnet closes a magnetic sensor", ["BBSMM.", "......", "BBaLL."], ["LATER", STEP + 0.2 + STEP, "LIGHT"]],
  [
    "a heater closes a thermal switch that it touches",
    ["BBShh.", "...kk.", "BB.kkL", "BBrr.."],
    ["LATER", STEP + 1 + STEP, "LIGHT"],
  ],
  ["a lamp never closes the photocell that it hangs on", ["BBeLL"], ["DEAD", 0, "NONE"]],
  ["a crystal makes a lamp flash", ["zzrLL"], ["LATER", 2 * STEP, "FLASH"]],
  ["a generator makes none shine", ["HHrLL"], ["NOW", 1, "NONE"]],
])("%s", (_, rows, [state, at, react]) => {
  expect(devicesOf(sheet(...rows)).lamp).toEqual([state, near(at), react]);
});

test("a switch that waits for ever neither ends nor begins a plan", () => {
  const map = planOf(sheet("BBeLL"));
  // An infinite time must not enter the period, or the plan would never end.
  expect(rowOf(map).at(-1)).toEqual(["GATE", Number.POSITIVE_INFINITY]);
  expect([map.period, map.devices[0].click]).toEqual([0, -1]);
});

test("a ground shorts its net, fuse and all", () => {
  const { flags, cells } = planOf(sheet("BBsfsGG"));
  const { SHORT, FLOW, FUSE } = CELL_FLAG;
  // The fuse is flagged as part of the short, the ground's own cells are not, and current flows
  // only in the battery.
  expect([...cells].map((cell, record) => [cell, flags[record]])).toEqual([
    [0, SHORT | FLOW],
    [1, SHORT | FLOW],
    [2, SHORT],
    [3, SHORT | FUSE],
    [4, SHORT],
    [5, 0],
    [6, 0],
  ]);
});

test("high voltage without a load arcs to metal in reach, and on into what hangs on it", () => {
  const { arcs, period, devices } = planOf(sheet("HHs..strLL"));
  expect(arcs).toEqual([{ x0: 2.5, y0: 0.5, x1: 5.5, y1: 0.5, at: 0, now: true }]);
  // The arc lands after 0.05 s, then energy takes three steps to the lamp. Having come by an arc
  // it counts as a pulse, hence a flash and not a steady light.
  const lamp = 0.05 + 3 * STEP;
  expect(devices[0]).toMatchObject({ state: DEVICE_STATE.LATER, react: REACTION.FLASH, at: near(lamp) });
  expect(period).toBeCloseTo(LEAD_IN + lamp + TAIL, 6);
  expect(planOf(sheet("HHs..s", "LL....")).arcs).toEqual([]);
  // The switch is still open when arcs are sought, so this one starts from the generator's own
  // cell 1, not from the metal behind the switch.
  expect(planOf(sheet("HHSs..s")).arcs).toMatchObject([{ x0: 1.5 }]);
});

test("equal plans have equal signatures, whatever stands beside them", () => {
  const signature = (...rows: string[]) => planOf(sheet(...rows)).signature;
  const first = signature("BBrrLL....", "..........");
  expect(signature("BBrrLL....", ".........p")).toBe(first);
  // As many wire cells as before, but the second no longer touches the lamp.
  expect(signature("BBr.LL....", "..r.......")).not.toBe(first);
});

test("without any source there is no plan; a crystal alone has one", () => {
  const graph = buildCircuitGraph(sheet("rSSrLL"));
  expect(graph && buildEnergyMap(graph)).toBeNull();
  const map = planOf(sheet("zz"));
  expect(rowOf(map)).toEqual([
    ["PIEZO", 0],
    ["PIEZO", 0],
  ]);
  // The crystal's pulse is an event at time 0, so the period is 2.1 s and not 0 as with steady
  // power.
  expect(map.period).toBeCloseTo(LEAD_IN + TAIL, 6);
});
