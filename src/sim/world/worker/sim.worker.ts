// The thread of the simulation.
import { WorkerHandler } from "./workerHandler";

const handler = new WorkerHandler((reply, transfer) => postMessage(reply, { transfer }));
addEventListener("message", ({ data }) => handler.handle(data));
