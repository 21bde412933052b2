// A typed array that keeps its contents while it grows: the bake gathers its columns in them.

type Column = Float64Array | Float32Array | Int32Array | Uint16Array | Uint8Array;

export class GrowableArray<T extends Column> {
  data: T;

  constructor(readonly make: (length: number) => T) {
    this.data = make(0);
  }

  /** Makes room for `n` elements and a few more, so that small bodies don't each copy all that came before them. */
  reserve(n: number): void {
    if (n <= this.data.length) return;
    const grown = this.make(n + Math.min(Math.floor(n / 8), 65536));
    grown.set(this.data);
    this.data = grown;
  }
}
