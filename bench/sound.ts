// What hearing a run costs the page: a shell bursts in a furnished house, and every frame is listened to.
import { Camera2D } from "../src/app/player/stage/camera";
import { SoundFeed } from "../src/audio/feed/SoundFeed";
import { composeScene } from "../src/content/composer";
import { getExperiment } from "../src/content/experiments";
import { compositionBounds } from "../src/content/placement";
import { WorkerHandler } from "../src/sim/world/worker/workerHandler";

const EXPERIMENT = "he_house";
const QUALITY = "high";
const FRAMES = 1500;
const FRAME_MS = 1000 / 60;

export async function run(): Promise<void> {
  const comp = { ...getExperiment(EXPERIMENT).comp, quality: QUALITY };
  const camera = new Camera2D();
  camera.width = 1440;
  camera.height = 900;
  camera.fit(compositionBounds(comp));
  const feed = new SoundFeed({ isPaused: false, running: true, play() {}, stopAll() {} }, { cinema: true });
  const costs: number[] = [];
  let events = 0;
  // Each frame's buffer goes back with the next tick; before the first frame there is none to
  // give.
  let buffer: ArrayBuffer | null = null;
  const simulation = new WorkerHandler((reply) => {
    if (reply.type === "loaded") feed.setScene(reply.info);
    if (reply.type === "error") throw new Error(reply.message);
    if (reply.type !== "frame") return;
    // The number of costs so far serves as the frame's index, so the clock starts at 0 and frame
    // 60 is heard at 1 s. The cost must be pushed after this call.
    feed.frame(reply, (costs.length * FRAME_MS) / 1000, FRAME_MS / 1000, camera);
    costs.push(feed.lastMs);
    // One event takes four entries of the flat array.
    events += reply.events.length / 4;
    buffer = reply.buffer;
  });
  simulation.handle({ type: "load", scene: composeScene(comp).scene });
  simulation.handle({ type: "play" });
  for (let k = 1; k <= FRAMES; k++) {
    // The wall clock is made up, a sixtieth of a second per tick, so 1500 ticks stand for 25 s
    // however long they really take.
    simulation.handle({
      type: "tick",
      wallDt: FRAME_MS,
      wallNow: k * FRAME_MS,
      originX: 0,
      originY: 0,
      budgetMs: 13,
      maxSubsteps: 256,
      buffer,
      bufferStamp: -1,
      bufferEpoch: -1,
      gen: 0,
      readings: false,
      exact: false,
      view: null,
      blur: 0,
    });
  }
  // share picks by position and needs the costs in ascending order. Of 1500 costs, 0.99 picks
  // index 1484 and 1 picks the last, the longest.
  costs.sort((a, b) => a - b);
  const mean = costs.reduce((sum, ms) => sum + ms, 0) / costs.length;
  const share = (part: number) => `${costs[Math.floor(part * (costs.length - 1))].toFixed(2)} ms`;
  console.log(
    `${EXPERIMENT}, ${QUALITY}: ${mean.toFixed(3)} ms a frame, 99 % of them within ${share(0.99)}, the longest ` +
      `${share(1)}; ${(events / costs.length).toFixed(1)} events a frame`,
  );
}
