// The grain of masonry and rock: cracks run along the boundaries of grains, the coarse ones first.
import { envKnob } from "../../../envKnob";
import { MATERIALS } from "../materials/materials";
import { fractalNoise, hash3 } from "../random";

export const grainsEnabled = envKnob("TARVEX_GRAOS", 1) !== 0;

/** Grain size by level, coarsest first, before the material's scale; m. */
const GRAIN_SIZES = [0.42, 0.17, 0.07, 0.03] as const;
/** Strength of a bond across a boundary of each level. */
const GRAIN_BOUNDARY_WEIGHTS = [0.65, 0.75, 0.9, 1.2] as const;
/** Strength of a bond inside one grain. */
const SAME_GRAIN_FACTOR = 6;
/** Spread of the log-normal strength of boundaries. */
const GRAIN_SIGMA = 0.35;
/** A level needs grains of at least so many lattice spacings. */
const GRAIN_MIN_SPACINGS = 2;
/** Wavelength and amplitude of the warp that bends the boundaries, in sizes of the finest grain. */
const GRAIN_WARP_WAVELENGTH = 0.7;
const GRAIN_WARP_AMPLITUDE = 0.45;
/** Largest cohesive opening that a strong grain may give a bond, in lattice spacings. */
export const GRAIN_COHESIVE_CAP = 0.5;
/** Powers of the grain factor for tensile strength, compressive strength and cohesive opening. */
const TENSILE_EXPONENT = 1;
const COMPRESSIVE_EXPONENT = 0.7;
const COHESIVE_EXPONENT = 2;

const GRAIN_SCALE = Float64Array.from(MATERIALS, ({ grain = 0 }) => grain);

/** The grain size scale of a material index; 0 for none. */
export function grainScaleOf(material: number): number {
  return GRAIN_SCALE[material];
}

/** The grain of each particle at each of the four levels, coarsest first; −1 for none. */
type GrainLevels = readonly Int32Array[];

/** Seeds of the nine cells around one cell, kept because neighbouring particles ask for the same ones. */
class GrainSeedCache {
  gx = Number.NaN;
  gy = Number.NaN;
  size = Number.NaN;
  salt = Number.NaN;
  count = 0;
  readonly places = new Float64Array(2 * 18);
  readonly ids = new Int32Array(18);
}

const seedCaches = GRAIN_SIZES.map(() => new GrainSeedCache());
const cellSeeds = new Float64Array(4);
const seedPlace = new Float64Array(2);

/** Writes the places of the grain seeds of a cell to `out`, x and y in turn, and returns how many there are: 0 to 2. */
function grainSeedsInCell(
  level: number,
  salt: number,
  cx: number,
  cy: number,
  size: number,
  out: Float64Array,
): number {
  const base = salt + 7919 * level;
  const p = (hash3(cx, cy, base) & 0xffff) / 65536;
  const count = p < 0.2 ? 0 : p < 0.8 ? 1 : 2;
  for (let k = 0; k < count; k++) {
    out[2 * k] = (cx + hash3(cx, cy, base + 101 + 2 * k) / 2 ** 32) * size;
    out[2 * k + 1] = (cy + hash3(cx, cy, base + 102 + 2 * k) / 2 ** 32) * size;
  }
  return count;
}

function fillSeedCache(cache: GrainSeedCache, level: number, salt: number, gx: number, gy: number, size: number): void {
  cache.gx = gx;
  cache.gy = gy;
  cache.size = size;
  cache.salt = salt;
  cache.count = 0;
  for (let cy = gy - 1; cy <= gy + 1; cy++) {
    for (let cx = gx - 1; cx <= gx + 1; cx++) {
      const count = grainSeedsInCell(level, salt, cx, cy, size, cellSeeds);
      for (let k = 0; k < count; k++) {
        const at = cache.count++;
        cache.places[2 * at] = cellSeeds[2 * k];
        cache.places[2 * at + 1] = cellSeeds[2 * k + 1];
        cache.ids[at] = hash3(cx, cy, 31 + k) & 0x3fffffff;
      }
    }
  }
}

/** The id of the grain seed nearest to a point, whose place is written to `out`; where there is none, 0 and the point. */
function nearestGrainSeed(level: number, salt: number, x: number, y: number, size: number, out: Float64Array): number {
  const gx = Math.floor(x / size);
  const gy = Math.floor(y / size);
  const cache = seedCaches[level];
  if (cache.gx !== gx || cache.gy !== gy || cache.size !== size || cache.salt !== salt) {
    fillSeedCache(cache, level, salt, gx, gy, size);
  }
  const { places, ids, count } = cache;
  out[0] = x;
  out[1] = y;
  let id = 0;
  let nearest = Number.POSITIVE_INFINITY;
  for (let k = 0; k < count; k++) {
    const dx = places[2 * k] - x;
    const dy = places[2 * k + 1] - y;
    const distance = dx * dx + dy * dy;
    if (distance >= nearest) continue;
    nearest = distance;
    id = ids[k];
    out[0] = places[2 * k];
    out[1] = places[2 * k + 1];
  }
  return id;
}

/**
 * Gives the particles of a body their grains, or null when none has any. The places are those in the body's own frame,
 * so the grains move and turn with the body.
 */
export function assignGrains(
  count: number,
  xs: ArrayLike<number>,
  ys: ArrayLike<number>,
  matIds: ArrayLike<number>,
  scaleOf: (material: number) => number,
  h: number,
  body: number,
): GrainLevels | null {
  let levels: Int32Array[] | null = null;
  for (let u = 0; u < count; u++) {
    const scale = scaleOf(matIds[u]);
    if (!(scale > 0) || GRAIN_SIZES[0] * scale < GRAIN_MIN_SPACINGS * h) continue;
    levels ??= GRAIN_SIZES.map(() => new Int32Array(count).fill(-1));
    const code = Math.round(100 * scale);
    const salt = code * 131 + body;
    const mask = Math.imul(code, 16777619);
    let px = xs[u];
    let py = ys[u];
    let warped = false;
    for (let level = GRAIN_SIZES.length - 1; level >= 0; level--) {
      const size = GRAIN_SIZES[level] * scale;
      if (size < GRAIN_MIN_SPACINGS * h) continue;
      if (!warped) {
        const inv = 1 / (GRAIN_WARP_WAVELENGTH * size);
        const amplitude = GRAIN_WARP_AMPLITUDE * size;
        px += amplitude * 2 * (fractalNoise(px * inv, py * inv, body + 11) - 0.5);
        py += amplitude * 2 * (fractalNoise(px * inv, py * inv, body + 23) - 0.5);
        warped = true;
      }
      const id = nearestGrainSeed(level, salt, px, py, size, seedPlace);
      levels[level][u] = (id ^ mask) & 0x7fffffff;
      // The next level asks for this grain's seed, not the particle: a fine grain lies wholly inside a coarse one.
      px = seedPlace[0];
      py = seedPlace[1];
    }
  }
  return levels;
}

/** The strength of one boundary against others of its level: around 1, the same from both sides. */
function grainBoundaryLogNormal(level: number, idA: number, idB: number): number {
  const low = Math.min(idA, idB);
  const high = Math.max(idA, idB);
  const z = (hash3(low, high, 977 + level) / 2 ** 32 + hash3(high, low, 1931 + level) / 2 ** 32 - 1) * 2.449;
  return Math.exp(GRAIN_SIGMA * z - (GRAIN_SIGMA * GRAIN_SIGMA) / 2);
}

/** The nearest power of 1.08: few distinct factors keep the bond materials few. */
function quantizeFactor(g: number): number {
  const k = Math.round(Math.log(g) / Math.log(1.08));
  return 1.08 ** Math.min(24, Math.max(-24, k));
}

const INSIDE_GRAIN = quantizeFactor(SAME_GRAIN_FACTOR);

/** The strength factor of the bond between two particles of a body. */
export function grainBondFactor(levels: GrainLevels | null, i: number, j: number): number {
  if (levels === null) return 1;
  let grained = false;
  for (let level = 0; level < levels.length; level++) {
    const a = levels[level][i];
    const b = levels[level][j];
    if (a === b) {
      if (a !== -1) grained = true;
      continue;
    }
    if (a === -1 || b === -1) return 1;
    return quantizeFactor(GRAIN_BOUNDARY_WEIGHTS[level] * grainBoundaryLogNormal(level, a, b));
  }
  return grained ? INSIDE_GRAIN : 1;
}

/** What a grain factor does to tensile strength, compressive strength and cohesive opening. */
export function grainExponents(g: number): readonly [tensile: number, compressive: number, opening: number] {
  if (g === 1) return [1, 1, 1];
  return [g ** TENSILE_EXPONENT, g ** COMPRESSIVE_EXPONENT, g ** COHESIVE_EXPONENT];
}
