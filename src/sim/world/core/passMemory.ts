// Records that lie in the core's memory: they read and write like those of the script kernels.

interface InMemory<Pass> {
  new (memory: WebAssembly.Memory, at: number): Pass;
  readonly bytes: number;
}

/** The numbers of a kind of record, as 64-bit floats one after another. */
export function inMemory<Pass extends object>(kind: new () => Pass): InMemory<Pass> {
  const names = Object.keys(new kind());
  class Numbers {
    static readonly bytes = 8 * names.length;
    readonly numbers: Float64Array;
    constructor(memory: WebAssembly.Memory, at: number) {
      this.numbers = new Float64Array(memory.buffer, at, names.length);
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
