// The bins of the speed histogram, which holds the moving mass by its speed. Bin b ends at 2^((b − 13) / 2) m/s: each spans a
// factor 2 of the squared speed, and can be read off its exponent.

export const SPEED_BINS = 64;

const floatOfBin = new Float32Array(1);
const bitsOfBin = new Uint32Array(floatOfBin.buffer);

/** The bin that a squared speed falls into. The compiled core reckons it by itself. */
export function speedBin(v2: number): number {
  floatOfBin[0] = v2;
  return Math.min(Math.max((bitsOfBin[0] >>> 23) - 113, 0), SPEED_BINS - 1);
}

/** The speed that only `fraction` of the moving mass exceeds, at least `floor`: a few fast crumbs don't set the pace. */
export function speedPercentile(histogram: Float64Array, floor: number, fraction: number): number {
  let total = 0;
  for (let bin = 0; bin < SPEED_BINS; bin++) total += histogram[bin];
  let mass = 0;
  for (let bin = SPEED_BINS - 1; total > 0 && bin >= 0; bin--) {
    mass += histogram[bin];
    if (mass >= fraction * total) return Math.max(2 ** ((bin - 13) / 2), floor);
  }
  return Math.max(0, floor);
}
