// Records that lie in a state's memory, where every thread and the compiled core see them: 64-bit floats one after another,
// with the names that the fields of their class have.
import type { StateBuffer } from "./BufferArena";

export type InMemory<Kind> = Kind & { readonly numbers: Float64Array };

interface MemoryClass<Kind> {
  new (buffer: StateBuffer, at: number): InMemory<Kind>;
  readonly bytes: number;
}

const known = new Map<new () => object, unknown>();

export function inMemory<Kind extends object>(kind: new () => Kind): MemoryClass<Kind> {
  if (!known.has(kind)) known.set(kind, nameNumbers(Object.keys(new kind())));
  return known.get(kind) as MemoryClass<Kind>;
}

function nameNumbers(names: readonly string[]): unknown {
  // The array is a field: on arrays of a class of their own, the script engine finds names slowly.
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
  return Numbers;
}
