// The simulation worker inside the thread of a test: messages are cloned and memory moves as between real threads.
import type { SimReply, SimRequest } from "../protocol";
import { WorkerHandler } from "../worker/workerHandler";
import type { SimThread } from "./SimClient";

export class TestThread implements SimThread {
  onmessage: SimThread["onmessage"] = null;
  onerror: SimThread["onerror"] = null;
  /** Replies on their way to the client, oldest first. */
  readonly replies: SimReply[] = [];
  private readonly handler = new WorkerHandler((reply, transfer) => {
    this.replies.push(structuredClone(reply, { transfer }));
  });

  postMessage(request: SimRequest, transfer: Transferable[]): void {
    this.handler.handle(structuredClone(request, { transfer }));
  }

  /** Hands the waiting replies over. */
  deliver(): void {
    for (const data of this.replies.splice(0)) this.onmessage?.(new MessageEvent("message", { data }));
  }

  terminate(): void {}
}
