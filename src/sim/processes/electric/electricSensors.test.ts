/*
 * Puts each sensor into the only wire between a battery and a lamp, disturbs it, and checks
 * whether its switch closes. The first table changes the state by hand to just below or above what
 * a sensor notices. The second places a powered magnet or lamp next to the sensor's own circuit.
 */
import { expect, test } from "vitest";
import { TestBoard } from "./testBoard";

/** Lets neutrons fly through the detector from the left in every substep. */
function shoot(board: TestBoard, neutrons: number): void {
  const { state } = board;
  // The detectors skip the ring altogether while this count is zero, so filling the slots alone
  // would do nothing.
  state.neutronAlive = neutrons;
  state.nKind.fill(1, 0, neutrons);
  state.nX.fill(-0.02, 0, neutrons);
  state.nY.fill(state.posY[board.particles("neutron_detector")[0]], 0, neutrons);
  state.nVX.fill(1, 0, neutrons);
}

function warm(board: TestBoard, material: string, temperature: number): void {
  for (const i of board.particles(material)) board.state.temp[i] = temperature;
  // A photocell passes over chunks that aren't marked as thermal, however hot their particles are.
  board.state.chunkThermal.fill(1);
}

test.each<[string, string, string, boolean, (board: TestBoard) => void]>([
  ["tripwire", "w", "one lost bond", true, (board) => board.state.breakBond(0, 6 * board.particles("tripwire")[0])],
  ["contact_switch", "c", "a touch", true, ({ state }) => state.contactCount.fill(1)],
  ["pressure_switch", "n", "a light squeeze", false, ({ state }) => state.minStrain.fill(-0.005)],
  ["pressure_switch", "n", "a squeeze", true, ({ state }) => state.minStrain.fill(-0.02)],
  ["inertia_switch", "i", "a push", false, ({ state }) => state.velX.fill(4)],
  ["inertia_switch", "i", "a blow", true, ({ state }) => state.velX.fill(-6)],
  ["thermal_switch", "k", "a warm day", false, (board) => warm(board, "thermal_switch", 320)],
  ["thermal_switch", "k", "boiling water", true, (board) => warm(board, "thermal_switch", 373)],
  ["photocell", "e", "hot steel", false, (board) => warm(board, "steel_mild", 900)],
  ["photocell", "e", "glowing steel on its own body", true, (board) => warm(board, "steel_mild", 1100)],
  ["neutron_detector", "N", "a few neutrons", false, (board) => shoot(board, 30)],
  ["neutron_detector", "N", "a burst of neutrons", true, (board) => shoot(board, 1500)],
])("%s (%s) notices %s: %s", (material, letter, _, notices, disturb) => {
  const board = new TestBoard(
    `BBr${letter}${letter}rLL`,
    `BB.${letter}${letter}.LL`,
    "......ss",
    "......ss",
    "......ss",
  ).run(3);
  // Pressure and contact switches ignore sleeping chunks.
  board.state.chunkActive.fill(1);
  expect(board.is(material, "CLOSED")).toBe(false);
  disturb(board);
  // Sensors that look around do so in one of four substeps, so four in a row include exactly one
  // such turn.
  board.run(4);
  expect(board.is(material, "CLOSED")).toBe(notices);
  expect(board.value("lamp", "POWER") > 0).toBe(notices);
  // Staying closed for further substeps must not count again.
  expect(board.stats.tripped).toBe(notices ? 1 : 0);
});

test.each<[string, string, string, boolean]>([
  ["magnetic_sensor", "a", "M", true],
  ["magnetic_sensor", "a", "L", false],
  ["photocell", "e", "L", true],
  ["photocell", "e", "M", false],
])("a %s (%s) notices %s with current nearby: %s", (material, letter, part, notices) => {
  const battery = "B".repeat(20);
  // The large battery feeds the part below it, and a gap of two cells keeps that circuit apart
  // from the sensor's.
  const board = new TestBoard(
    `${battery}..BB${letter}${letter}LL`,
    ...Array(8).fill(`${battery}..BB..LL`),
    ...Array(10).fill(`${part.repeat(20)}........`),
  ).run(10);
  expect(board.is(material, "CLOSED")).toBe(notices);
});
