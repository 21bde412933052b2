// Pools whose bond workers are threads of Node.js, for tests and benchmarks.
import { Worker } from "node:worker_threads";
import { build } from "vite";
import type { SimState } from "../../state/SimState";
import { BondPool } from "./BondPool";

/**
 * Holds the promise, not the text, so that pools started at the same time share one build.
 */
let script: Promise<string> | null = null;
const threads: Worker[] = [];

async function buildScript(): Promise<string> {
  const ssr = "src/sim/world/threads/testBondWorker.ts";
  const output = { format: "cjs" } as const;
  // With `write: false` the bundle stays in memory. It must be CommonJS, as a `Worker` with `eval`
  // runs its text as such.
  const built = await build({ logLevel: "error", build: { ssr, write: false, rolldownOptions: { output } } });
  if (!("output" in built)) throw new Error("One program is one output");
  return built.output[0].code;
}

export async function startPool(count: number): Promise<BondPool> {
  script ??= buildScript();
  const code = await script;
  return new BondPool(count, () => {
    const thread = new Worker(code, { eval: true });
    threads.push(thread);
    return { post: (message) => thread.postMessage(message), terminate: () => void thread.terminate() };
  });
}

/** Waits until all threads of a pool work on the state. */
export async function threadsReady(pool: BondPool, state: SimState): Promise<void> {
  // With one thread there is nothing to wait for. The timer gives way to the event loop between
  // two looks.
  while (pool.threads > 1 && !pool.ready(state)) await new Promise((resolve) => setTimeout(resolve, 1));
}

export async function endThreads(): Promise<void> {
  // `splice(0)` empties the list before the wait, so a second call finds no thread twice.
  await Promise.all(threads.splice(0).map((thread) => thread.terminate()));
}
