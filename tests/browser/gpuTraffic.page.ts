// Drives the traffic to a real GPU: instance data, and frames that the GPU has not finished.
import { GpuBrake } from "../../src/render/gpu/gpuBrake";
import { InstanceRing } from "../../src/render/gpu/instanceRing";
import { SeededRandom } from "../../src/sim/state/random";
import { RenderStage } from "./renderStage";

/**
 * Uploads a frame again and again while parts of it change, as the worker fills two frames in turn. Returns the
 * uploads after which the buffer did not hold the frame, and the bytes that each upload sent.
 */
export function uploadChanges({ count, steps }: { count: number; steps: number }) {
  const stage = new RenderStage(8, 8);
  const { gl } = stage;
  const ring = new InstanceRing(gl);
  const random = new SeededRandom(5);
  const frame = new Uint32Array(4 * count);
  const held = new Uint32Array(4 * count);
  let earlier: number[] = [];
  const wrong: number[] = [];
  const sent: number[] = [];
  for (let stamp = 1; stamp <= steps; stamp++) {
    const changed: number[] = [];
    for (let k = 0; k < 5; k++) {
      const start = random.int(count);
      const end = Math.min(count, start + random.int(count / 50));
      frame.fill(stamp, 4 * start, 4 * end);
      changed.push(start, end);
    }
    // Every tenth frame the origin moves, so the worker writes the whole frame.
    const ox = Math.floor(stamp / 10);
    const whole = stamp < 3 || stamp % 10 < 2;
    if (whole) frame.fill(stamp);
    const ranges = whole ? null : Uint32Array.from([...earlier, ...changed]);
    const since = whole ? -1 : stamp - 2;
    ring.uploadDirty(new Uint8Array(frame.buffer), { epoch: 1, stamp, since, ranges, count, ox, oy: 0 }, 16);
    earlier = changed;
    gl.bindBuffer(gl.ARRAY_BUFFER, ring.current);
    gl.getBufferSubData(gl.ARRAY_BUFFER, 0, held);
    if (held.some((word, k) => word !== frame[k])) wrong.push(stamp);
    sent.push(ring.lastBytes);
  }
  return { wrong, sent, gpuErrors: stage.gpuErrors() };
}

/** What the brake says while the GPU has not answered, and once it has. */
export async function brakeFrames() {
  const { gl } = new RenderStage(8, 8);
  const brake = new GpuBrake(gl);
  const answers: Record<string, unknown> = {};
  // A page learns of finished work only between its tasks: up to the first await nothing is finished.
  brake.mark(0);
  answers["one old frame"] = brake.behind(5000);
  brake.mark(100);
  answers["the oldest is 199 ms old"] = brake.behind(199);
  answers["200 ms"] = brake.behind(200);
  answers["held for 249 ms"] = brake.behind(449);
  answers["held for 250 ms"] = brake.behind(450);
  answers["right after"] = brake.behind(451);
  answers["held, released, pending"] = [brake.held, brake.released, brake.pending];
  for (let k = 0; k < 65; k++) brake.mark(1000 + k);
  answers["frames remembered"] = brake.pending;
  while (brake.pending > 0) {
    await new Promise((resolve) => setTimeout(resolve, 10));
    brake.clean();
  }
  answers["all finished"] = brake.behind(9000);
  brake.mark(9000);
  brake.mark(9000);
  gl.getExtension("WEBGL_lose_context")?.loseContext();
  answers["the context is lost"] = [brake.behind(9500), brake.pending];
  return answers;
}
