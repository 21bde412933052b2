// The noise that gives smoke its billows: four unrelated fields that tile without a seam.
import { smoothstep } from "../../numbers";

export const NOISE_SIZE = 128;
/** Lattice cells along a side, octave by octave; each counts half as much as the one before. */
const LATTICES = [4, 8, 16, 32, 64];

/** Numbers from 0 to 1, the same in every run. */
function linearRandom(seed: number): () => number {
  let state = seed;
  return () => {
    state = (Math.imul(1664525, state) + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
}

/** RGBA bytes, row by row. */
export function makeSmokeNoise(): Uint8Array {
  const bytes = new Uint8Array(4 * NOISE_SIZE * NOISE_SIZE);
  const random = linearRandom(795580957);
  for (let channel = 0; channel < 4; channel++) {
    const field = new Float32Array(NOISE_SIZE * NOISE_SIZE);
    let weight = 1;
    for (const cells of LATTICES) {
      const lattice = Float32Array.from({ length: cells * cells }, random);
      addOctave(field, lattice, cells, weight);
      weight /= 2;
    }
    const least = field.reduce((a, b) => Math.min(a, b));
    const range = field.reduce((a, b) => Math.max(a, b)) - least;
    for (let at = 0; at < field.length; at++) bytes[4 * at + channel] = Math.round((255 * (field[at] - least)) / range);
  }
  return bytes;
}

/** Adds smooth noise that runs between the values of a lattice. */
function addOctave(field: Float32Array, lattice: Float32Array, cells: number, weight: number): void {
  for (let y = 0; y < NOISE_SIZE; y++) {
    const [below, above, up] = between(y, cells);
    for (let x = 0; x < NOISE_SIZE; x++) {
      const [left, right, along] = between(x, cells);
      const low = mix(lattice[below * cells + left], lattice[below * cells + right], along);
      const high = mix(lattice[above * cells + left], lattice[above * cells + right], along);
      field[y * NOISE_SIZE + x] += weight * mix(low, high, up);
    }
  }
}

/** The lattice points on both sides of a texel, and how far it is between them, eased. */
function between(texel: number, cells: number): [number, number, number] {
  const place = (texel * cells) / NOISE_SIZE;
  const first = Math.floor(place);
  const t = place - first;
  return [first, (first + 1) % cells, smoothstep(t, 0, 1)];
}

function mix(a: number, b: number, t: number): number {
  return a + (b - a) * t;
}
