// Drives a simulation whose compiled core fails in the middle of a shot.
import { SimClient } from "../../src/sim/world/client/SimClient";
import { nextFrame, SHOT } from "./simClient.page";

/** Runs in the worker: the core of the first shot after the self-check breaks down at its hundredth bond pass. */
const FAILING_CORE = `
  const PlainInstance = WebAssembly.Instance;
  const SELF_CHECKS = 2;
  let made = 0;
  let passes = 0;
  WebAssembly.Instance = function (module, imports) {
    const instance = new PlainInstance(module, imports);
    if (++made <= SELF_CHECKS) return instance;
    const solve_ranges = (...numbers) => {
      if (++passes === 100) throw new WebAssembly.RuntimeError("unreachable");
      return instance.exports.solve_ranges(...numbers);
    };
    return { exports: { ...instance.exports, solve_ranges } };
  };
`;

/** Plays one shot while the core proves itself and another one after that; returns what the frames tell of the core. */
export async function loseCore(): Promise<string[]> {
  const PlainWorker = Worker;
  window.Worker = class extends PlainWorker {
    constructor(url: string | URL, options?: WorkerOptions) {
      const script = `import "${new URL(url, location.href)}"; ${FAILING_CORE}`;
      super(URL.createObjectURL(new Blob([script], { type: "text/javascript" })), options);
    }
  };
  history.replaceState(null, "", "?threads=0&wasm=1");
  const client = new SimClient();
  const told: string[] = [];
  client.play();
  for (const last of ["next", "fault"]) {
    await client.load(SHOT);
    client.play();
    for (let frames = 0; ; frames++) {
      const frame = await nextFrame(client, 16 * frames, 16, 4);
      client.recycle(frame.buffer, frame.stamp, frame.fillEpoch);
      const now = `bonds ${frame.bondCore}, contacts ${frame.contactCore}: ${frame.bondCoreWhy}`;
      if (told.at(-1) !== now) told.push(now);
      if (frame.bondCoreWhy === last) break;
    }
  }
  const { simTime } = await nextFrame(client, 0);
  client.play();
  const later = await nextFrame(client, 16);
  client.dispose();
  return [...told, later.simTime > simTime ? "runs on" : "stands still"];
}
