// Lets at most two render buffers go round between the page and the simulation worker.
import type { SimFrame } from "../protocol";

const MAX_BUFFERS = 2;

/** A buffer at rest; stamp and epoch tell what it was filled with, −1 for nothing of use. */
interface SpareBuffer {
  readonly buffer: ArrayBuffer;
  readonly stamp: number;
  readonly epoch: number;
}

export class FrameQueue {
  /** Every load and restart raises it: frames that still carry an older one are never shown. */
  gen = 0;
  /** A tick is out, and neither its frame nor its error has come back. */
  inFlight = false;
  /** Frames that wait to be taken, oldest first. */
  private ready: SimFrame[] = [];
  private spares: SpareBuffer[] = [];
  /** Buffers that exist, in whichever thread. */
  private buffers = 0;

  get bufferCount(): number {
    return this.buffers;
  }

  get spareCount(): number {
    return this.spares.length;
  }

  get canSend(): boolean {
    return !this.inFlight && this.ready.length <= 1 && (this.spares.length > 0 || this.buffers < MAX_BUFFERS);
  }

  /** Marks a tick as sent and gives the buffer that goes with it; without one the worker makes a new buffer. */
  send(): SpareBuffer | null {
    if (!this.canSend) throw new Error("FrameQueue.send sem vez");
    this.inFlight = true;
    const spare = this.spares.pop();
    if (spare) return spare;
    this.buffers++;
    return null;
  }

  /** Takes a frame in; false for one of an earlier run. */
  arrive(frame: SimFrame): boolean {
    if (this.inFlight) this.inFlight = false;
    else this.buffers++;
    if (frame.gen !== this.gen) {
      this.recycle(frame.buffer);
      return false;
    }
    this.ready.push(frame);
    return true;
  }

  /** The tick that was out has failed; its buffer is gone. */
  lost(): void {
    if (!this.inFlight) return;
    this.inFlight = false;
    this.buffers--;
  }

  take(): SimFrame | null {
    return this.ready.shift() ?? null;
  }

  recycle(buffer: ArrayBuffer, stamp = -1, epoch = -1): void {
    this.spares.push({ buffer, stamp, epoch });
  }

  /** Starts a run. For a new scene the spares are dropped too: they may be too small for it. */
  reset(dropSpares: boolean): void {
    this.gen++;
    const returned = [...this.spares, ...this.ready].map(({ buffer }) => ({ buffer, stamp: -1, epoch: -1 }));
    this.ready = [];
    this.spares = dropSpares ? [] : returned;
    if (dropSpares) this.buffers -= returned.length;
  }
}
