// Chance for exotic matter: whole numbers in, the same draw out on every run.

/** An unsigned 32-bit number. */
export function hash2(a: number, b: number): number {
  let x = Math.imul(a ^ 2654435769, 2246822507) ^ Math.imul(b + 1663821227, 3266489909);
  x = Math.imul(x ^ (x >>> 16), 2146121005);
  x = Math.imul(x ^ (x >>> 15), 2221713035);
  return (x ^ (x >>> 16)) >>> 0;
}

/** In [0, 1). */
export function hash2Unit(a: number, b: number): number {
  return hash2(a, b) / 2 ** 32;
}
