// Runs experiments as a recording does, and listens to them.
import type { SoundTrackFrame } from "../../src/audio/engine/renderSoundOffline";
import { SoundFeed } from "../../src/audio/feed/SoundFeed";
import { composeScene } from "../../src/content/composer";
import { getExperiment } from "../../src/content/experiments";
import { SimClient } from "../../src/sim/world/client/SimClient";
import type { SimFrame } from "../../src/sim/world/protocol";
import { brightness, FRAME, loudest, RATE, render, rms } from "./sound.page";

/** One for all runs: a worker of the sources takes seconds to start. */
const client = new SimClient();

function exactFrame(now: number): Promise<SimFrame> {
  return new Promise((resolve, reject) => {
    client.onError = (message) => reject(new Error(message));
    client.onFrame = () => {
      const frame = client.take();
      if (frame) resolve(frame);
    };
    const limits = { budgetMs: Number.POSITIVE_INFINITY, maxSubsteps: 1e6 };
    client.tick({ wallDt: 1000 * FRAME, wallNow: 1000 * now, originX: 0, originY: 0, exact: true, ...limits });
  });
}

/** Runs an experiment for some seconds, and listens to all but the flights. */
export async function hearRun({ experiment, seconds }: { experiment: string; seconds: number }) {
  const info = await client.load(composeScene({ ...getExperiment(experiment).comp, quality: "low" }).scene);
  const [left, bottom, right, top] = info.bounds;
  const view = { x: (left + right) / 2, y: (bottom + top) / 2, zoom: 1000 / (right - left), width: 1000, height: 600 };

  const feed = new SoundFeed({ isPaused: false, running: false, play() {}, stopAll() {} }, { cinema: true });
  feed.setScene(info);
  const entries: SoundTrackFrame[] = [];
  let now = 0;
  feed.tap = (orders, stretch, stopAll) => {
    entries.push({ at: now, orders: orders.filter(({ op }) => op !== "fly"), stretch, stopAll });
  };
  client.play();
  for (let k = 1; k <= seconds / FRAME; k++) {
    now = k * FRAME;
    const frame = await exactFrame(now);
    feed.frame(frame, now, FRAME, view);
    client.recycle(frame.buffer, frame.stamp, frame.fillEpoch);
  }
  const sounding = entries.filter(({ orders }) => orders.length > 0);
  const ops = [...new Set(sounding.flatMap(({ orders }) => orders.map(({ op }) => op)))];

  // A restart, and another one: there is nothing left to stop.
  feed.reset();
  feed.reset();
  const stillActive = entries.at(-1)?.orders.length;

  const event = sounding[0]?.at ?? seconds;
  const points = await render(entries.slice(0, -2), seconds);
  const start = Math.floor(event * RATE);
  const sound = points.subarray(start);
  return {
    ops,
    before: loudest(points.subarray(0, start)),
    delay: sound.findIndex((point) => Math.abs(point) > 0.001) / RATE,
    peak: loudest(points),
    brightness: brightness(sound),
    /** How loud it goes on after a moment. */
    rumble: rms(sound.subarray(0.3 * RATE)),
    stillActive,
  };
}
