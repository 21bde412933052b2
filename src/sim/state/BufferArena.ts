// Carves typed views one after another out of one buffer; without a buffer it only measures.
import { type InMemory, inMemory } from "./passMemory";
import { SceneTooLargeError } from "./SceneTooLargeError";

/** Shared where the platform has shared memory, plain otherwise. */
export type StateBuffer = ArrayBuffer | SharedArrayBuffer;

export class BufferArena {
  constructor(
    readonly buffer: StateBuffer | null,
    /** The next free byte. */
    public offset = 0,
  ) {}

  /** Takes so many bytes and returns where they start. Plain arithmetic: a state may pass 2³¹ bytes. */
  take(byteCount: number, alignment: number): number {
    const start = Math.ceil(this.offset / alignment) * alignment;
    this.offset = start + byteCount;
    return start;
  }

  f64(count: number): Float64Array {
    const at = this.take(count * 8, 8);
    return this.buffer ? new Float64Array(this.buffer, at, count) : new Float64Array(0);
  }

  f32(count: number): Float32Array {
    const at = this.take(count * 4, 4);
    return this.buffer ? new Float32Array(this.buffer, at, count) : new Float32Array(0);
  }

  i32(count: number): Int32Array {
    const at = this.take(count * 4, 4);
    return this.buffer ? new Int32Array(this.buffer, at, count) : new Int32Array(0);
  }

  u16(count: number): Uint16Array {
    const at = this.take(count * 2, 2);
    return this.buffer ? new Uint16Array(this.buffer, at, count) : new Uint16Array(0);
  }

  u8(count: number): Uint8Array {
    const at = this.take(count, 1);
    return this.buffer ? new Uint8Array(this.buffer, at, count) : new Uint8Array(0);
  }

  /** A record of this kind: its numbers have names. */
  record<Kind extends object>(kind: new () => Kind): InMemory<Kind> {
    const Numbers = inMemory(kind);
    const at = this.take(Numbers.bytes, 8);
    return this.buffer ? new Numbers(this.buffer, at) : new Numbers(new ArrayBuffer(Numbers.bytes), 0);
  }
}

/** Memory for a state: shared when the platform offers it and has room, else plain. */
export function allocStateBuffer(byteCount: number): StateBuffer {
  if (typeof SharedArrayBuffer !== "undefined") {
    try {
      return new SharedArrayBuffer(byteCount);
    } catch {
      // No room for a shared buffer: a plain one may still fit.
    }
  }
  try {
    return new ArrayBuffer(byteCount);
  } catch {
    throw new SceneTooLargeError(`${byteCount} bytes of state`);
  }
}

/** The smallest power of two not below `n`, for `n` up to 2³⁰. */
export function nextPow2(n: number): number {
  let power = 1;
  while (power < n) power *= 2;
  return power;
}
