// What the compiled core gains over the script kernels, and four threads over one: all run the same shots in turns, so that
// a busy machine slows them alike. But with fewer than four idle processors, four threads show little of what they can do.
// The figures are medians of the turns; the passes come from a run of their own.
import { composeScene } from "../src/content/composer";
import { getExperiment } from "../src/content/experiments";
import type { Scene } from "../src/scene/sceneTypes";
import { SimWorld } from "../src/sim/world/SimWorld";
import { endThreads, startPool, threadsReady } from "../src/sim/world/threads/testThreads";
import { passShares } from "./passShares";

const SHOTS = ["dart_rha", "dart_vs_abrams", "he_vehicle", "he_house", "rpg_vs_t72"];
/**
 * Substeps after the first hit, and the most before it. Soon after a hit, a substep takes a few tenths of what it takes
 * later, when most of the target moves: that is what users wait for.
 */
const WARM_UP = 1000;
const LONGEST_FLIGHT = 5000;
const TURNS = 25;
const SUBSTEPS = 10;
/** Passes that take less than this in every variant are left out, ms. */
const LEAST_COST = 0.05;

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
  // Without a pool, contacts are solved in another order: it would be another shot.
  world.bondPool = await startPool(threads);
  world.wasmWanted = compiled;
  world.jetRandom = false;
  world.load(scene);
  if (world.state) await threadsReady(world.bondPool, world.state);
  for (let k = 0; k < LONGEST_FLIGHT && !world.ctx.firstContact; k++) world.substep();
  for (let k = 0; k < WARM_UP; k++) world.substep();
  return world;
}

async function measure(id: string): Promise<void> {
  const { scene } = composeScene({ ...getExperiment(id).comp, quality: "high" });
  const worlds: SimWorld[] = [];
  for (const variant of VARIANTS) worlds.push(await start(scene, variant));
  const turns = Array.from({ length: TURNS }, () => worlds.map(runTurn));
  console.log(`\n${id}: ${worlds[0].state?.n} particles`);
  for (const [k, { name, compiled }] of VARIANTS.entries()) {
    const gains = VARIANTS.slice(0, k).map((other, o) => {
      return `${median(turns.map((turn) => turn[o] / turn[k])).toFixed(2)} times as fast as the ${other.name}`;
    });
    const cost = median(turns.map((turn) => turn[k])).toFixed(2);
    const missing = compiled && worlds[k].bondCore !== "wasm" ? ["WITHOUT THE CORE"] : [];
    console.log(`  ${name.padEnd(18)} ${cost.padStart(6)} ms  ${[...gains, ...missing].join(", ")}`);
  }
  await printPasses(worlds);
}

/** Milliseconds that a substep takes, over one turn. */
function runTurn(world: SimWorld): number {
  const start = performance.now();
  for (let k = 0; k < SUBSTEPS; k++) world.substep();
  return (performance.now() - start) / SUBSTEPS;
}

/** What each pass of a substep takes, a column for each variant. */
async function printPasses(worlds: readonly SimWorld[]): Promise<void> {
  const costs = new Map<string, number[]>();
  for (const [k, world] of worlds.entries()) {
    let cost = 0;
    const shares = await passShares(() => {
      cost = median(Array.from({ length: TURNS }, () => runTurn(world)));
    }, ["runSubstep"]);
    for (const [pass, share] of shares) {
      const row = costs.get(pass) ?? worlds.map(() => 0);
      row[k] = share * cost;
      costs.set(pass, row);
    }
  }
  for (const [pass, row] of costs) {
    if (Math.max(...row) < LEAST_COST) continue;
    console.log(`    ${pass.padEnd(20)} ${row.map((ms) => ms.toFixed(2).padStart(6)).join(" ")} ms`);
  }
}

function median(values: readonly number[]): number {
  return values.toSorted((a, b) => a - b)[values.length >> 1];
}
