// Records that lie in a state's memory, where every thread and the compiled core see them. They read and write like others.
import type { StateBuffer } from "./BufferArena";

interface InMemory<Pass> {
  new (buffer: StateBuffer, at: number): Pass;
  readonly bytes: number;
}

/** The numbers of a kind of record, as 64-bit floats one after another. */
export function inMemory<Pass extends object>(kind: new () => Pass): InMemory<Pass> {
  const names = Object.keys(new kind());
  class Numbers {
    static readonly bytes = 8 * names.length;
    readonly numbers: Float64Array;
    constructor(buffer: StateBuffer, at: number) {
      this.numbers = new Float64Array(buffer, at, names.length);
    }
  }
  for (const [slot, name] of names.entries()) {
    Object.defineProperty(Numbers.prototype, name, {
      get(this: Numbers) {
        return this.numbers[slot];
      },
      set(this: Numbers, value: number) {
        this.numbers[slot] = value;
      },
    });
  }
  return Numbers as unknown as InMemory<Pass>;
}
