// Drives the simulation in its own worker, as the player does.
import { blockScene } from "../../src/sim/processes/testScene";
import { SimClient } from "../../src/sim/world/client/SimClient";
import type { SimFrame } from "../../src/sim/world/protocol";

/** A steel block that flies at a plate. */
export const SHOT = blockScene(0.0005, [
  { material: "steel_rha", box: [-0.002, -0.015, 0.002, 0.015] },
  { material: "steel_mild", box: [-0.011, -0.004, -0.003, 0.004], velocity: [900, 0], kind: "projectile" },
]);

/** The frame that a tick at this wall-clock time is answered with, or the error. */
export function nextFrame(client: SimClient, wallNow: number, wallDt = 16, maxSubsteps = 40): Promise<SimFrame> {
  return new Promise((resolve, reject) => {
    client.onError = (message) => reject(new Error(message));
    client.onFrame = () => {
      const frame = client.take();
      if (frame) resolve(frame);
    };
    client.tick({ wallDt, wallNow, originX: 0, originY: 0, budgetMs: 1e4, maxSubsteps });
  });
}

/** Plays some frames and returns what each showed: simulated time, broken bonds and a sum over all records. */
async function play(client: SimClient, frames: number): Promise<number[][]> {
  const shown: number[][] = [];
  client.play();
  for (let k = 0; k < frames; k++) {
    const frame = await nextFrame(client, 16 * k);
    const words = new Uint32Array(frame.buffer, 0, 4 * frame.count);
    const sum = words.reduce((total, word) => (Math.imul(total, 31) + word) | 0, 0);
    shown.push([frame.simTime, frame.scalars.brokenBonds, sum]);
    client.recycle(frame.buffer, frame.stamp, frame.fillEpoch);
  }
  return shown;
}

/** Loads a shot and plays it twice. */
export async function playTwice() {
  const client = new SimClient();
  const info = await client.load(SHOT);
  const first = await play(client, 30);
  client.restart();
  const second = await play(client, 30);
  client.dispose();
  return { particles: info.particleCount, first, second };
}

/** Plays a shot, asks for a scene that is far too large, and plays on. */
export async function refuseInBetween() {
  const client = new SimClient();
  await client.load(SHOT);
  const [before] = (await play(client, 3)).slice(-1);
  const refusal = await client.load({ ...SHOT, h: 1e-7 }).then(
    () => null,
    ({ message, code }) => ({ message, code }),
  );
  const [after] = (await play(client, 3)).slice(-1);
  client.dispose();
  return { before, refusal, after };
}
