// What the compiled core gains over the script kernels, on one thread and on four: all run the same shots in turns, so that
// a busy machine slows them alike. But with fewer than four idle processors, four threads show little of what they can do.
// The figures are medians of the turns.
import { composeScene } from "../src/content/composer";
import { getExperiment } from "../src/content/experiments";
import type { Scene } from "../src/content/sceneTypes";
import { solveBondDirection } from "../src/sim/world/kernels/bonds";
import { solveContacts } from "../src/sim/world/kernels/contacts";
import { SimWorld } from "../src/sim/world/SimWorld";
import type { BondPool } from "../src/sim/world/threads/BondPool";
import { endThreads, startPool, threadsReady } from "../src/sim/world/threads/testThreads";

const SHOTS = ["dart_rha", "dart_vs_abrams", "he_vehicle", "he_house", "rpg_vs_t72"];
/**
 * Substeps after the first hit, and the most before it. Soon after a hit, a substep takes a few tenths of what it takes
 * later, when most of the target moves: that is what users wait for.
 */
const WARM_UP = 1000;
const LONGEST_FLIGHT = 5000;
const TURNS = 25;
const SUBSTEPS = 10;

type Part = "substep" | "bonds" | "contacts";

/** Milliseconds that the current turn has spent in each part. */
const spent: Record<Part, number> = { substep: 0, bonds: 0, contacts: 0 };

const VARIANTS = [
  { name: "script", compiled: false, threads: 1 },
  { name: "core", compiled: true, threads: 1 },
  { name: "core, four threads", compiled: true, threads: 4 },
] as const;

export async function run(): Promise<void> {
  for (const id of SHOTS) {
    await measure(id);
    await endThreads();
  }
}

/** A shot that has hit a while ago. */
async function start(scene: Scene, { compiled, threads }: (typeof VARIANTS)[number]): Promise<SimWorld> {
  const world = new SimWorld();
  const pool = threads > 1 ? await startPool(threads) : null;
  world.bondPool = pool;
  world.wasmWanted = compiled;
  world.load(scene);
  if (pool && world.state) await threadsReady(pool, world.state);
  for (let k = 0; k < LONGEST_FLIGHT && !world.ctx.firstContact; k++) world.substep();
  for (let k = 0; k < WARM_UP; k++) world.substep();
  world.bondPool = timedPasses(pool);
  return world;
}

async function measure(id: string): Promise<void> {
  const { scene } = composeScene({ ...getExperiment(id).comp, quality: "high" });
  const worlds: SimWorld[] = [];
  for (const variant of VARIANTS) worlds.push(await start(scene, variant));
  const turns = Array.from({ length: TURNS }, () => worlds.map(runTurn));
  console.log(`\n${id}: ${worlds[0].state?.n} particles`);
  for (const [k, { name, compiled }] of VARIANTS.entries()) {
    console.log(`  ${name}${compiled && worlds[k].bondCore !== "wasm" ? ", WITHOUT THE CORE" : ""}`);
    for (const part of Object.keys(spent) as Part[]) {
      const cost = median(turns.map((turn) => turn[k][part])) / SUBSTEPS;
      const gain = median(turns.map((turn) => turn[0][part] / turn[k][part]));
      console.log(`    ${part.padEnd(11)} ${cost.toFixed(2).padStart(6)} ms, ${gain.toFixed(2)} times as fast`);
    }
  }
}

function runTurn(world: SimWorld): Record<Part, number> {
  spent.bonds = 0;
  spent.contacts = 0;
  const start = performance.now();
  for (let k = 0; k < SUBSTEPS; k++) world.substep();
  spent.substep = performance.now() - start;
  return { ...spent };
}

/** Stands where the pool would, and looks at the clock. */
function timedPasses(pool: BondPool | null): BondPool {
  return {
    solveBonds: timed("bonds", pool ? pool.solveBonds.bind(pool) : solveBondDirection),
    contacts: timed("contacts", pool ? pool.contacts.bind(pool) : solveContacts),
    share: pool ? pool.share.bind(pool) : () => false,
  } as unknown as BondPool;
}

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
