// Repeatable chance: the same seed gives the same draws, hashes and noise on every thread, to the bit.
import { smoothstep } from "../../numbers";

const INCREMENT = 0x6d2b79f5;
const TO_FRACTION = 1 / 2 ** 32;

/** The Mulberry32 generator with the draws that a bake needs. */
export class SeededRandom {
  private state: number;

  constructor(seed: number) {
    this.state = seed >>> 0 || 0x9e3779b9;
  }

  nextU32(): number {
    this.state = (this.state + INCREMENT) | 0;
    let z = this.state;
    z = Math.imul(z ^ (z >>> 15), z | 1);
    z ^= z + Math.imul(z ^ (z >>> 7), z | 61);
    return (z ^ (z >>> 14)) >>> 0;
  }

  /** Uniform in [0, 1). */
  next(): number {
    return this.nextU32() * TO_FRACTION;
  }

  /** Passes over `n` draws at once: the state only ever advances by a constant. */
  skip(n: number): void {
    this.state = (this.state + Math.imul(n, INCREMENT)) | 0;
  }

  range(a: number, b: number): number {
    return a + (b - a) * this.next();
  }

  int(n: number): number {
    return Math.floor(this.next() * n);
  }

  /** Normal, with mean 0 and deviation 1. */
  gaussian(): number {
    let u = this.next();
    while (u === 0) u = this.next();
    return Math.sqrt(-2 * Math.log(u)) * Math.cos(2 * Math.PI * this.next());
  }

  /** Weibull of shape `k`, always finite. */
  weibull(k: number, scale: number): number {
    const u = Math.max(1e-12, 1 - this.next());
    return (-Math.log(u)) ** (1 / k) * scale;
  }
}

/** Lanczos coefficients for g = 7, n = 9. */
const LANCZOS = [
  0.9999999999998099, 676.5203681218851, -1259.1392167224028, 771.3234287776531, -176.6150291621406, 12.507343278686905,
  -0.13857109526572012, 9.984369578019572e-6, 1.5056327351493116e-7,
];

export function gammaFunction(x: number): number {
  if (x < 0.5) return Math.PI / (Math.sin(Math.PI * x) * gammaFunction(1 - x));
  const y = x - 1;
  let sum = LANCZOS[0];
  for (let n = 1; n < LANCZOS.length; n++) sum += LANCZOS[n] / (y + n);
  const t = y + 7.5;
  return Math.sqrt(2 * Math.PI) * t ** (y + 0.5) * Math.exp(-t) * sum;
}

/** The scale at which a Weibull variate of modulus `m` has a mean of 1. */
export function weibullScale(m: number): number {
  return 1 / gammaFunction(1 + 1 / m);
}

/** An unsigned 32-bit hash of three integers, each taken modulo 2³². */
export function hash3(a: number, b: number, c: number): number {
  let r = Math.imul(a, 0x27d4eb2d) ^ Math.imul(b, 0x165667b1) ^ Math.imul(c, 0x9e3779b1);
  r = Math.imul(r ^ (r >>> 15), 0x85ebca6b);
  r = Math.imul(r ^ (r >>> 13), 0xc2b2ae35);
  return (r ^ (r >>> 16)) >>> 0;
}

/** Smooth noise in [0, 1) with a wavelength of 1. */
export function valueNoise(x: number, y: number, seed: number): number {
  const ix = Math.floor(x);
  const iy = Math.floor(y);
  const fx = x - ix;
  const fy = y - iy;
  const sx = smoothstep(fx, 0, 1);
  const sy = smoothstep(fy, 0, 1);
  const a = hash3(ix, iy, seed) * TO_FRACTION;
  const b = hash3(ix + 1, iy, seed) * TO_FRACTION;
  const c = hash3(ix, iy + 1, seed) * TO_FRACTION;
  const d = hash3(ix + 1, iy + 1, seed) * TO_FRACTION;
  return a + (b - a) * sx + (c - a) * sy + (a - b - c + d) * sx * sy;
}

/** Two octaves of noise. */
export function fractalNoise(x: number, y: number, seed: number): number {
  return (2 * valueNoise(x, y, seed) + valueNoise(2.3 * x + 17.1, 2.3 * y - 9.7, seed + 1)) / 3;
}
