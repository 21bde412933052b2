// Tells the frame loop to wait while the GPU lags behind, before the driver's queue fills and the page freezes.

/** A GPU that never answers must not pile up fences. */
const MAX_FENCES = 64;

export class GpuBrake {
  private readonly gl: WebGL2RenderingContext;
  private readonly depth: number;
  private readonly maxWaitMs: number;
  private readonly lagMs: number;
  /** One fence for each frame that the GPU has not finished, oldest first, and when it was sent. */
  private readonly fences: WebGLSync[] = [];
  private readonly sentAt: number[] = [];
  /** Since when frames have been held back; -1 when none are. */
  private heldSince = -1;
  /** Frames held back so far, and how often the brake gave up waiting. */
  held = 0;
  released = 0;

  /**
   * The brake holds once `depth` frames are unfinished and the oldest was sent `lagMs` ago, but never longer than
   * `maxWaitMs` at a stretch.
   */
  constructor(gl: WebGL2RenderingContext, depth = 2, maxWaitMs = 250, lagMs = 200) {
    this.gl = gl;
    this.depth = depth;
    this.maxWaitMs = maxWaitMs;
    this.lagMs = lagMs;
  }

  get pending(): number {
    return this.fences.length;
  }

  /** Whether to skip the frame that begins at `now` (ms). */
  behind(now: number): boolean {
    if (this.gl.isContextLost()) {
      this.drop();
      return false;
    }
    this.clean();
    if (this.fences.length < this.depth || now - this.sentAt[0] < this.lagMs) {
      this.heldSince = -1;
      return false;
    }
    if (this.heldSince < 0) this.heldSince = now;
    if (now - this.heldSince >= this.maxWaitMs) {
      this.drop();
      this.released++;
      return false;
    }
    this.held++;
    return true;
  }

  /** Notes that a frame was drawn whose time was `time` (ms). */
  mark(time: number): void {
    const { gl, fences, sentAt } = this;
    if (gl.isContextLost()) return;
    this.clean();
    const fence = gl.fenceSync(gl.SYNC_GPU_COMMANDS_COMPLETE, 0);
    if (!fence) return;
    fences.push(fence);
    sentAt.push(time);
    while (fences.length > MAX_FENCES) this.dropOldest();
  }

  /** Forgets the frames that the GPU has finished. */
  clean(): void {
    const { gl, fences } = this;
    while (fences.length > 0 && gl.getSyncParameter(fences[0], gl.SYNC_STATUS) === gl.SIGNALED) this.dropOldest();
  }

  /** Forgets every frame and stops holding. */
  drop(): void {
    while (this.fences.length > 0) this.dropOldest();
    this.heldSince = -1;
  }

  private dropOldest(): void {
    this.gl.deleteSync(this.fences.shift() ?? null);
    this.sentAt.shift();
  }
}
