// How long the analysis of the largest drawings holds the page.
import { MAX_GRID, newGrid } from "../src/content/pixelSheet";
import { checkCircuit } from "../src/editor/analysis/circuitCheck";
import { checkCriticality } from "../src/editor/analysis/criticality";
import { buildEnergyMap } from "../src/editor/analysis/energyMap";
import type { PixelArt } from "../src/scene/sceneTypes";
import { materialIndex } from "../src/sim/state/materials/materials";

/** The material of each cell; the empty text for none. */
type Pattern = (col: number, row: number) => string;

/**
 * Cells that share an edge differ by one in col + row, so they get different materials, and equal
 * ones meet only at corners.
 */
const chequered =
  (one: string, other: string): Pattern =>
  (col, row) =>
    (col + row) % 2 === 0 ? one : other;

/** A battery, a switch and an igniter in a corner of something else. */
const withCircuit =
  (rest: string, side = MAX_GRID): Pattern =>
  (col, row) => {
    // The sheet keeps its full size; a smaller side just leaves the cells beyond it empty.
    if (row >= side || col >= side) return "";
    if (row > 0 || col > 8) return rest;
    // Reached by columns 0 to 8 of the top row: three cells of each device, side by side.
    return col < 3 ? "battery" : col < 6 ? "manual_switch" : "igniter";
  };

/** Two kinds of devices in turn, on wires that a battery feeds. */
const wired =
  (one: string, other: string, step: number): Pattern =>
  (col, row) => {
    if (col === 0) return "battery";
    if (row % step === 0) return "wire_red";
    if (row % step !== 1 || col % step !== 0) return "";
    // Here col and row - 1 are both multiples of step, so the remainder is 0 or step. With step
    // 33, row 1 gets the other kind at column 33 (33 % 66 = 33) and the first kind at column 66.
    return (col + row - 1) % (2 * step) === 0 ? one : other;
  };

/** A thousand of each on a block of batteries as large as is checked. */
const lampsOnBatteries: Pattern = (col, row) => {
  if (col >= 600 || row >= 600) return "";
  // 0 to 598 holds 47 multiples of 13, which gives 47 × 47 = 2209 devices, each with batteries
  // around it inside the block.
  if (col % 13 !== 0 || row % 13 !== 0) return "battery";
  return (col + row) % 2 === 0 ? "lamp" : "photocell";
};

const DRAWINGS: readonly (readonly [name: string, pattern: Pattern])[] = [
  ["wire and battery, chequered", chequered("wire_red", "battery")],
  ["wire and lamps, chequered", chequered("wire_red", "lamp")],
  ["plutonium, chequered", chequered("pu239", "")],
  ["a circuit in plastic", withCircuit("pvc")],
  ["a circuit in petrol", withCircuit("gasoline")],
  ["a circuit in steel", withCircuit("steel_mild")],
  ["a circuit in as much steel as is checked", withCircuit("steel_mild", 630)],
  ["lamps and photocells", wired("lamp", "photocell", 33)],
  ["lamps and photocells on batteries", lampsOnBatteries],
  ["transmitters and receivers", wired("radio_tx", "radio_rx", 33)],
  ["generators and magnets", wired("hv_generator", "electromagnet", 33)],
  ["generators in plastic", (col, row) => (col % 33 === 0 && row % 33 < 30 ? "hv_generator" : "pvc")],
];

function draw(pattern: Pattern): PixelArt {
  const art = newGrid(MAX_GRID, MAX_GRID, 0.0005);
  for (let row = 0; row < MAX_GRID; row++) {
    for (let col = 0; col < MAX_GRID; col++) {
      const material = pattern(col, row);
      // A cell stores the material's index plus one, row by row. Cells without a material keep
      // what newGrid gave them.
      if (material !== "") art.data[row * MAX_GRID + col] = materialIndex(material) + 1;
    }
  }
  return art;
}

/**
 * The work has to be synchronous: of a promise, only the time until it is returned would count.
 */
function timed<Result>(work: () => Result): readonly [milliseconds: number, Result] {
  const start = performance.now();
  const result = work();
  return [Math.round(performance.now() - start), result];
}

export function run(): void {
  for (const [name, pattern] of DRAWINGS) {
    const art = draw(pattern);
    const [critical] = timed(() => checkCriticality(art));
    const [check, { graph, tooLarge }] = timed(() => checkCircuit(art));
    // Without a graph there is no map to build: the time is then about 0 ms, and the count below
    // falls back to 0.
    const [plan, map] = timed(() => graph && buildEnergyMap(graph));
    const outcome = tooLarge ? "too large" : `${map?.cells.length ?? 0} cells with energy`;
    console.log(`${name}: ${critical} + ${check} + ${plan} ms, ${outcome}`);
  }
}
