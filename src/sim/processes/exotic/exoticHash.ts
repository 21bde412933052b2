// Chance for exotic matter: whole numbers in, the same draw out on every run.
import { smoothstep } from "../../../numbers";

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

/** Smooth noise in [0, 1) over the plane, with a grain of the given size, m. */
export function grain(x: number, y: number, size: number): number {
  const i = Math.floor(x / size);
  const j = Math.floor(y / size);
  const u = x / size - i;
  const v = y / size - j;
  const right = smoothstep(u, 0, 1);
  const up = smoothstep(v, 0, 1);
  const column = 7919 * i + 13;
  const next = column + 7919;
  const low = hash2Unit(column, j) * (1 - right) + hash2Unit(next, j) * right;
  const high = hash2Unit(column, j + 1) * (1 - right) + hash2Unit(next, j + 1) * right;
  return low * (1 - up) + high * up;
}
