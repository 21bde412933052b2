// The thread of a bond worker.
import { onBondWorkerMessage } from "./bondWorker";

addEventListener("message", ({ data }) => onBondWorkerMessage(data));
