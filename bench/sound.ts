// What hearing a run costs the page: a shell bursts in a furnished house, and every frame is listened to.
import { SoundFeed } from "../src/audio/feed/SoundFeed";
import type { SoundOrder } from "../src/audio/orders";
import { composeScene } from "../src/content/composer";
import { getExperiment } from "../src/content/experiments";
import { compositionBounds } from "../src/content/placement";
import type { SimFrame, SimReply } from "../src/sim/world/protocol";
import { WorkerHandler } from "../src/sim/world/worker/workerHandler";

const EXPERIMENT = "he_house";
const FRAMES = 1500;
const FRAME_MS = 1000 / 60;
const VIEW = { width: 1440, height: 900 };

export async function run(): Promise<void> {
  const comp = { ...getExperiment(EXPERIMENT).comp, quality: "high" };
  const counts = new Map<SoundOrder["op"], number>();
  const output = {
    isPaused: false,
    running: true,
    play(orders: readonly SoundOrder[]) {
      for (const { op } of orders) counts.set(op, (counts.get(op) ?? 0) + 1);
    },
    stopAll() {},
  };
  const feed = new SoundFeed(output, { cinema: true });
  const [x0, y0, x1, y1] = compositionBounds(comp);
  const zoom = Math.min(VIEW.width / (x1 - x0), VIEW.height / (y1 - y0));
  const ear = { ...VIEW, x: (x0 + x1) / 2, y: (y0 + y1) / 2, zoom };
  const costs: number[] = [];
  let events = 0;
  const hear = (frame: SimFrame) => {
    feed.frame(frame, (costs.length * FRAME_MS) / 1000, FRAME_MS / 1000, ear);
    costs.push(feed.lastMs);
    events += frame.events.length / 4;
  };

  let buffer: ArrayBuffer | null = null;
  const simulation = new WorkerHandler((reply: SimReply) => {
    if (reply.type === "loaded") feed.setScene(reply.info);
    if (reply.type !== "frame") return;
    hear(reply);
    buffer = reply.buffer;
  });
  simulation.handle({ type: "load", scene: composeScene(comp).scene });
  simulation.handle({ type: "play" });
  for (let k = 1; k <= FRAMES; k++) {
    simulation.handle({
      type: "tick",
      wallDt: FRAME_MS,
      wallNow: k * FRAME_MS,
      originX: 0,
      originY: 0,
      budgetMs: 14,
      maxSubsteps: 400,
      buffer,
      bufferStamp: -1,
      bufferEpoch: -1,
      gen: 0,
      readings: false,
      exact: false,
      view: [x0, y0, x1, y1],
      blur: 0,
    });
  }
  costs.sort((a, b) => a - b);
  const mean = costs.reduce((sum, ms) => sum + ms, 0) / costs.length;
  const at = (share: number) => costs[Math.floor(share * (costs.length - 1))].toFixed(2);
  console.log(
    `${costs.length} frames with ${events} events: ${mean.toFixed(3)} ms a frame on average, half of them under ` +
      `${at(0.5)} ms, 99 % under ${at(0.99)} ms, ${at(1)} ms at most`,
  );
  console.log(`orders: ${[...counts].map(([op, n]) => `${n} ${op}`).join(", ")}`);
}
