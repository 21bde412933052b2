// Runs in a page: how long the main thread is busy with handing a particle frame to the GPU.
import type { DirtyUploadInfo } from "../src/render/gpu/instanceRing";
import { ParticleRenderer } from "../src/render/particles/particleLayer";
import { PARTICLE_FLAGS } from "../src/sim/state/codes";
import { RenderStage } from "../tests/browser/renderStage";

const FRAMES = 300;
/** Where particles change when few do: round an impact and at some fragments. */
const CLUSTERS = 10;

export interface FrameCost {
  readonly uploadMs: number;
  readonly drawMs: number;
  readonly megabytes: number;
}

/** The median frame of `count` particles of which a share changes from frame to frame. */
export function frameCost({ count, changed }: { count: number; changed: number }): FrameCost {
  const stage = new RenderStage(640, 360);
  const { gl } = stage;
  // A GPU in software takes seconds for so many instances; for the page a call costs the same with a few.
  const draw = gl.drawElementsInstanced.bind(gl);
  gl.drawElementsInstanced = (mode, indices, type, offset) => draw(mode, indices, type, offset, 100);
  const layer = new ParticleRenderer(gl);
  layer.setMaterials([]);
  const columns = Math.ceil(Math.sqrt(1.8 * count));
  layer.radius = 0.9 / columns;
  const buffer = blockOf(count, columns);
  const camera = stage.camera(0.5, 0.28, 1.1);
  const ranges = new Uint32Array(2 * CLUSTERS);
  for (let k = 0; k < CLUSTERS; k++) {
    ranges[2 * k] = Math.floor((k * count) / CLUSTERS);
    ranges[2 * k + 1] = ranges[2 * k] + Math.ceil((changed * count) / CLUSTERS);
  }
  const uploads: number[] = [];
  const draws: number[] = [];
  for (let stamp = 1; stamp <= FRAMES; stamp++) {
    const known = changed < 1 && stamp > 2;
    const info: DirtyUploadInfo = {
      epoch: 1,
      stamp,
      since: known ? stamp - 2 : -1,
      ranges: known ? ranges : null,
      count,
      ox: 0,
      oy: 0,
    };
    stage.begin();
    const start = performance.now();
    layer.upload(buffer, count, info);
    const uploaded = performance.now();
    layer.draw(camera, 0, 0, 1);
    const drawn = performance.now();
    // The GPU's own time must not show up in the next frame.
    gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4));
    if (stamp <= FRAMES / 3) continue;
    uploads.push(uploaded - start);
    draws.push(drawn - uploaded);
  }
  return { uploadMs: median(uploads), drawMs: median(draws), megabytes: layer.uploadedBytes / 1e6 };
}

/** A block of cold steel, a metre wide. */
function blockOf(count: number, columns: number): ArrayBuffer {
  const buffer = new ArrayBuffer(16 * count);
  const floats = new Float32Array(buffer);
  const words = new Uint32Array(buffer);
  for (let k = 0; k < count; k++) {
    floats[4 * k] = (k % columns) / columns;
    floats[4 * k + 1] = Math.floor(k / columns) / columns;
    words[4 * k + 2] = (293 << 16) | (6 << 12);
    words[4 * k + 3] = PARTICLE_FLAGS.ALIVE;
  }
  return buffer;
}

function median(values: number[]): number {
  return values.sort((a, b) => a - b)[values.length >> 1];
}
