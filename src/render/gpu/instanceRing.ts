// Per-instance data for instanced draws, in three buffers that take turns: a frame never writes into a buffer that
// the GPU may still be reading for one of the two frames before it.

/** What a particle frame says about itself: its content equals that of fill `since` with `ranges` rewritten. */
export interface DirtyUploadInfo {
  /** Rises at every scene load and restart. */
  readonly epoch: number;
  /** The number of the fill that made this frame. */
  readonly stamp: number;
  /** -1: the whole frame was written. */
  readonly since: number;
  /** Pairs of particle indices, start and end, the end exclusive. */
  readonly ranges: Uint32Array | null;
  /** Particles in the frame. */
  readonly count: number;
  /** The origin that the positions are relative to. */
  readonly ox: number;
  readonly oy: number;
}

const BLOCK = 4096;

function ringCapacity(needed: number, min: number, headroom: number): number {
  return Math.max(min, Math.ceil((needed * headroom) / BLOCK) * BLOCK);
}

/** Particles between two ranges that are sent along rather than split over two writes. */
const GAP = 64;
const MAX_WRITES = 32;
/** Above the most particles a scene can have, so that start and end share one number that sorts by start. */
const INDEX_LIMIT = 2 ** 26;

/**
 * Whether a buffer that holds the frame `held` becomes the frame `info` by writing only what has changed. `plan` then
 * has the ranges to write. `recent` are the two frames uploaded before this one.
 */
export function planDirtyUpload(
  held: DirtyUploadInfo | null,
  recent: readonly (DirtyUploadInfo | null)[],
  info: DirtyUploadInfo,
  plan: number[],
): boolean {
  plan.length = 0;
  if (!held || held.epoch !== info.epoch || held.count !== info.count || held.stamp > info.stamp) return false;
  if (held.ox !== info.ox || held.oy !== info.oy) return false;
  const chain: DirtyUploadInfo[] = [];
  for (const frame of [...recent, info]) {
    if (!frame?.ranges || frame.since < 0 || frame.epoch !== info.epoch || frame.count !== info.count) return false;
    chain.push(frame);
  }
  if (!coversChanges(held.stamp, info.stamp, chain)) return false;
  mergeRanges(chain, info.count, plan);
  let sum = 0;
  for (let k = 0; k < plan.length; k += 2) sum += plan[k + 1] - plan[k];
  if (plan.length <= 2 * MAX_WRITES && 2 * sum <= info.count) return true;
  plan.length = 0;
  return false;
}

/** Whether the frames together list every change between two fills. */
function coversChanges(from: number, to: number, frames: DirtyUploadInfo[]): boolean {
  frames.sort((a, b) => a.since - b.since);
  let known = from;
  for (const frame of frames) {
    if (frame.since > known) break;
    known = Math.max(known, frame.stamp);
  }
  return known >= to;
}

/** Collects the ranges of all frames in order, neighbours joined. */
function mergeRanges(frames: readonly DirtyUploadInfo[], count: number, plan: number[]): void {
  const packed: number[] = [];
  for (const { ranges } of frames) {
    if (!ranges) continue;
    for (let k = 0; k + 1 < ranges.length; k += 2) {
      const end = Math.min(ranges[k + 1], count);
      if (ranges[k] < end) packed.push(ranges[k] * INDEX_LIMIT + end);
    }
  }
  packed.sort((a, b) => a - b);
  for (const pair of packed) {
    const start = Math.floor(pair / INDEX_LIMIT);
    const end = pair % INDEX_LIMIT;
    const last = plan.length - 1;
    if (last > 0 && start <= plan[last] + GAP) plan[last] = Math.max(plan[last], end);
    else plan.push(start, end);
  }
}

export class InstanceRing {
  private readonly gl: WebGL2RenderingContext;
  private readonly min: number;
  private readonly headroom: number;
  private readonly bufs: readonly WebGLBuffer[];
  private readonly caps = [0, 0, 0];
  /** The buffer written last. */
  private slot = 0;
  /** The frame that each buffer holds. */
  private readonly held: (DirtyUploadInfo | null)[] = [null, null, null];
  private recent: readonly (DirtyUploadInfo | null)[] = [null, null];
  private readonly plan: number[] = [];
  /** Bytes that the last upload sent. */
  lastBytes = 0;

  /** `min` is the smallest size of a buffer in bytes; `headroom` the factor by which one grows beyond its need. */
  constructor(gl: WebGL2RenderingContext, min = 1024, headroom = 1) {
    this.gl = gl;
    this.min = min;
    this.headroom = headroom;
    this.bufs = this.caps.map(() => {
      const buffer = gl.createBuffer();
      if (!buffer) throw new Error("createBuffer falhou");
      return buffer;
    });
  }

  /** The buffer with the latest data: bind it before setting the instance attributes, in every frame. */
  get current(): WebGLBuffer {
    return this.bufs[this.slot];
  }

  upload(data: ArrayBufferView): void {
    this.advance(data.byteLength);
    this.writeAll(data);
    this.remember(null);
  }

  /** Sends only what changed since the buffer was last written, where that is known and worth it. */
  uploadDirty(bytes: Uint8Array, info: DirtyUploadInfo, stride: number): void {
    const grown = this.advance(bytes.byteLength);
    const whole = bytes.byteLength === info.count * stride;
    if (!grown && whole && planDirtyUpload(this.held[this.slot], this.recent, info, this.plan)) {
      this.writePlan(bytes, stride);
    } else {
      this.writeAll(bytes);
    }
    this.remember(whole ? info : null);
  }

  /** Binds the next buffer and tells whether it had to grow, which empties it. */
  private advance(needed: number): boolean {
    const { gl, caps } = this;
    this.slot = (this.slot + 1) % this.bufs.length;
    gl.bindBuffer(gl.ARRAY_BUFFER, this.current);
    if (needed <= caps[this.slot]) return false;
    caps[this.slot] = ringCapacity(needed, this.min, this.headroom);
    gl.bufferData(gl.ARRAY_BUFFER, caps[this.slot], gl.DYNAMIC_DRAW);
    return true;
  }

  private writeAll(data: ArrayBufferView): void {
    this.gl.bufferSubData(this.gl.ARRAY_BUFFER, 0, data);
    this.lastBytes = data.byteLength;
  }

  private writePlan(bytes: Uint8Array, stride: number): void {
    const { gl, plan } = this;
    this.lastBytes = 0;
    for (let k = 0; k < plan.length; k += 2) {
      const from = plan[k] * stride;
      const length = (plan[k + 1] - plan[k]) * stride;
      gl.bufferSubData(gl.ARRAY_BUFFER, from, bytes, from, length);
      this.lastBytes += length;
    }
  }

  private remember(info: DirtyUploadInfo | null): void {
    this.held[this.slot] = info;
    this.recent = [this.recent[1], info];
  }
}
