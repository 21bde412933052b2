// The thread of a bond worker in Node.js.
import { parentPort } from "node:worker_threads";
import { onBondWorkerMessage } from "./bondWorker";

parentPort?.on("message", onBondWorkerMessage);
