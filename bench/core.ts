// What the compiled core gains over the script kernels, on one thread: both run the same shots in turns, so that a busy
// machine slows both alike. The figures are medians of the turns.
import { composeScene } from "../src/content/composer";
import { getExperiment } from "../src/content/experiments";
import { solveBondDirection } from "../src/sim/world/kernels/bonds";
import { solveContacts } from "../src/sim/world/kernels/contacts";
import { integrateChunks } from "../src/sim/world/kernels/integrate";
import { SimWorld } from "../src/sim/world/SimWorld";
import type { BondPool } from "../src/sim/world/threads/BondPool";

const SHOTS = ["dart_rha", "dart_vs_abrams", "he_vehicle", "he_house", "rpg_vs_t72"];
/** Substeps after the first hit, and the most before it. */
const WARM_UP = 200;
const LONGEST_FLIGHT = 5000;
const TURNS = 25;
const SUBSTEPS = 10;

type Part = "substep" | "bonds" | "contacts" | "integration";

/** Milliseconds that the current turn has spent in each part. */
const spent: Record<Part, number> = { substep: 0, bonds: 0, contacts: 0, integration: 0 };

export function run(): void {
  for (const id of SHOTS) measure(id);
}

function measure(id: string): void {
  const { scene } = composeScene({ ...getExperiment(id).comp, quality: "high" });
  const worlds = [false, true].map((compiled) => {
    const world = new SimWorld();
    world.wasmWanted = compiled;
    world.load(scene);
    for (let k = 0; k < LONGEST_FLIGHT && !world.ctx.firstContact; k++) world.substep();
    for (let k = 0; k < WARM_UP; k++) world.substep();
    world.bondPool = TIMED_PASSES;
    return world;
  });
  const turns = Array.from({ length: TURNS }, () => worlds.map(runTurn));
  const particles = worlds[1].state?.n;
  console.log(
    `\n${id}: ${particles} particles, ${worlds[1].bondCore === "wasm" ? "" : "WITHOUT THE CORE, "}script, core`,
  );
  for (const part of Object.keys(spent) as Part[]) {
    const [script, core] = worlds.map((_, k) => median(turns.map((turn) => turn[k][part])) / SUBSTEPS);
    const gain = median(turns.map(([before, after]) => before[part] / after[part]));
    console.log(
      `  ${part.padEnd(11)} ${script.toFixed(2).padStart(6)} ms ${core.toFixed(2).padStart(6)} ms  ${gain.toFixed(2)} times as fast`,
    );
  }
}

function runTurn(world: SimWorld): Record<Part, number> {
  spent.bonds = 0;
  spent.contacts = 0;
  spent.integration = 0;
  const start = performance.now();
  for (let k = 0; k < SUBSTEPS; k++) world.substep();
  spent.substep = performance.now() - start;
  return { ...spent };
}

/** Stands where a pool of threads would, and looks at the clock. */
const TIMED_PASSES = {
  solveBonds: timed("bonds", solveBondDirection),
  contacts: timed("contacts", solveContacts),
  integrate: timed("integration", integrateChunks),
} as unknown as BondPool;

function timed<Arguments extends unknown[]>(part: Part, pass: (...pass: Arguments) => void) {
  return (...args: Arguments) => {
    const start = performance.now();
    pass(...args);
    spent[part] += performance.now() - start;
  };
}

function median(values: readonly number[]): number {
  return values.toSorted((a, b) => a - b)[values.length >> 1];
}
