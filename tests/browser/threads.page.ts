// Drives the simulation over several threads.
import { blockScene } from "../../src/sim/processes/testScene";
import { SimClient } from "../../src/sim/world/client/SimClient";
import type { SimFrame } from "../../src/sim/world/protocol";
import { nextFrame } from "./simClient.page";

/** A block that flies at a plate large enough for its bonds to be shared. */
const SHOT = blockScene(0.0003, [
  { material: "steel_rha", box: [-0.01, -0.015, 0.01, 0.015] },
  { material: "steel_mild", box: [-0.0182, -0.004, -0.0102, 0.004], velocity: [900, 0], kind: "projectile" },
]);

/** Frames after which not much moves any more. */
const RUN_LENGTH = 400;

/** Plays until a frame is as wanted. Threads may take so long to start that the run is over: it then begins anew. */
async function playUntil(client: SimClient, wanted: (frame: SimFrame) => boolean): Promise<SimFrame> {
  client.play();
  for (let k = 1; ; k++) {
    if (k % RUN_LENGTH === 0) {
      client.restart();
      client.play();
    }
    const frame = await nextFrame(client, 16 * k, 16, 4);
    client.recycle(frame.buffer, frame.stamp, frame.fillEpoch);
    if (wanted(frame)) return frame;
  }
}

function summary({ simTime, parallelSweeps, bondThreads, wasmThreads, bondCore, contactCore }: SimFrame) {
  return { simTime, parallelSweeps, bondThreads, wasmThreads, bondCore, contactCore };
}

function startClient(): SimClient {
  // As many threads as a desktop has, also on a small machine.
  Object.defineProperty(navigator, "hardwareConcurrency", { value: 8 });
  history.replaceState(null, "", "?threads=4&wasm=1");
  return new SimClient();
}

/** Plays a shot on the script kernels, and again in the compiled core as soon as that has proved itself. */
export async function shareWork() {
  const client = startClient();
  await client.load(SHOT);
  const scripted = await playUntil(client, ({ parallelSweeps }) => parallelSweeps > 0);
  await playUntil(client, ({ bondCoreWhy }) => bondCoreWhy === "next");
  await client.load(SHOT);
  const { parallelSweeps } = await playUntil(client, () => true);
  const compiled = await playUntil(client, (frame) => frame.parallelSweeps > parallelSweeps);
  client.dispose();
  return { scripted: summary(scripted), compiled: summary(compiled) };
}

/** Lets something break in every bond thread that starts from now on. */
function breakBondThreads(breakage: string): void {
  const PlainWorker = Worker;
  window.Worker = class extends PlainWorker {
    constructor(url: string | URL, options?: WorkerOptions) {
      const script = `import "${new URL(url, location.href)}"; ${breakage}`;
      const broken = URL.createObjectURL(new Blob([script], { type: "text/javascript" }));
      super(String(url).includes("bondWorker") ? broken : url, options);
    }
  };
}

/** Plays a shot with bond threads that fail in the middle of their first bonds. */
export async function loseThread() {
  breakBondThreads(`Math.sqrt = () => { throw new Error("lost"); };`);
  const client = startClient();
  await client.load(SHOT);
  const before = await playUntil(client, ({ simTime }) => simTime > 0);
  const reloaded = await playUntil(client, ({ bondThreads }) => bondThreads === 1);
  const after = await playUntil(client, ({ simTime }) => simTime > 0);
  client.dispose();
  return [before, reloaded, after].map(summary);
}

/** Plays a shot in the compiled core, which traps in the bond threads as soon as they have to work in it. */
export async function trapCore() {
  breakBondThreads(`WebAssembly.Instance = class {
    exports = new Proxy({}, {
      get: (_, name) => () => { if (name !== "use_lane") throw new WebAssembly.RuntimeError("unreachable"); },
    });
  };`);
  const client = startClient();
  await client.load(SHOT);
  await playUntil(client, ({ bondCoreWhy }) => bondCoreWhy === "next");
  await client.load(SHOT);
  const before = await playUntil(client, ({ bondCore }) => bondCore === "wasm");
  const reloaded = await playUntil(client, ({ bondCoreWhy }) => bondCoreWhy === "fault");
  const after = await playUntil(client, ({ parallelSweeps }) => parallelSweeps > reloaded.parallelSweeps);
  client.dispose();
  return [before, reloaded, after].map(summary);
}
