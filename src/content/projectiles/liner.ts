// Finds the metal liner of a shaped charge: the column of liner metal with explosive right behind it and free space
// ahead. The projectile's nose points toward +x, so behind is where x is smaller.
import { MATERIALS, materialIndex } from "../../sim/state/materials/materials";

/** The metals that liners are made of, in the order in which they are looked for. */
export const LINER_METALS = ["copper", "tantalum"] as const;

const COPPER = materialIndex("copper");

/** Lowest and highest y, m. */
type Band = readonly [from: number, to: number];

interface LinerWidth {
  /** Across the projectile, m. */
  readonly width: number;
  /** Where the liner stands when it lies off the projectile's middle. */
  readonly band?: Band;
}

/** The particles of a projectile in its own frame, how far they are apart, and the metal that may be its liner. */
interface Particles {
  readonly xs: ArrayLike<number>;
  readonly ys: ArrayLike<number>;
  readonly matIds: ArrayLike<number>;
  readonly count: number;
  readonly h: number;
  readonly liner: number;
}

/** The liner width of a projectile in its own frame, or null when it has none. */
export function findLinerWidth(
  xs: ArrayLike<number>,
  ys: ArrayLike<number>,
  matIds: ArrayLike<number>,
  count: number,
  h: number,
  liner = COPPER,
): LinerWidth | null {
  if (count < 8) return null;
  let hasLiner = false;
  let meanY = 0;
  let charge = 0;
  let chargeY = 0;
  let chargeLow = Number.POSITIVE_INFINITY;
  let chargeHigh = Number.NEGATIVE_INFINITY;
  for (let i = 0; i < count; i++) {
    const y = ys[i];
    meanY += y;
    if (matIds[i] === liner) hasLiner = true;
    else if (MATERIALS[matIds[i]].energetic?.mode === "detonate") {
      charge++;
      chargeY += y;
      if (y < chargeLow) chargeLow = y;
      if (y > chargeHigh) chargeHigh = y;
    }
  }
  if (!hasLiner || charge === 0) return null;
  meanY /= count;
  const particles = { xs, ys, matIds, count, h, liner };
  const width = linerWidthAt(particles, meanY);
  if (width > 0) return { width };

  chargeY /= charge;
  if (Math.abs(chargeY - meanY) <= h / 2) return null;
  const band: Band = [chargeLow - h, chargeHigh + h];
  const bandWidth = linerWidthAt(particles, chargeY, band);
  return bandWidth > 0 ? { width: bandWidth, band } : null;
}

/** The width of the liner that the row at height `yRef` passes through; 0 for none. */
function linerWidthAt(particles: Particles, yRef: number, band?: Band): number {
  const { xs, ys, matIds, count, h, liner } = particles;
  const inRow = (i: number) => Math.abs(ys[i] - yRef) <= h;
  const linerXs: number[] = [];
  for (let i = 0; i < count; i++) if (matIds[i] === liner && inRow(i)) linerXs.push(xs[i]);
  if (linerXs.length === 0) return 0;
  linerXs.sort((a, b) => a - b);
  const first = linerXs[0];
  const last = linerXs[linerXs.length - 1];
  const width = linerColumnWidth(particles, inRow, first, last, band);
  if (width > 0) return width;

  // The metal may also line the nose: then the liner is its rearmost cluster.
  let end = first;
  for (const x of linerXs) {
    if (x - end > 2 * h) break;
    end = x;
  }
  return end < last ? linerColumnWidth(particles, inRow, first, end, band) : 0;
}

/** The width of the liner between `xLo` and `xHi`; 0 without explosive behind it or free space ahead. */
function linerColumnWidth(
  { xs, ys, matIds, count, h, liner }: Particles,
  inRow: (particle: number) => boolean,
  xLo: number,
  xHi: number,
  band: Band = [Number.NEGATIVE_INFINITY, Number.POSITIVE_INFINITY],
): number {
  let charged = false;
  let nextAhead = Number.POSITIVE_INFINITY;
  let low = Number.POSITIVE_INFINITY;
  let high = Number.NEGATIVE_INFINITY;
  for (let i = 0; i < count; i++) {
    const x = xs[i];
    const y = ys[i];
    if (inRow(i)) {
      if (x >= xLo - 2 * h && x < xLo && MATERIALS[matIds[i]].energetic) charged = true;
      if (x > xHi && x < nextAhead) nextAhead = x;
    }
    if (matIds[i] !== liner || x < xLo - h || x > xHi + h || y < band[0] || y > band[1]) continue;
    if (y < low) low = y;
    if (y > high) high = y;
  }
  if (!charged || nextAhead === Number.POSITIVE_INFINITY) return 0;
  const width = high - low + h;
  if (width < 3 * h) return 0;
  return nextAhead - xHi - h >= Math.max(2 * h, 0.2 * width) ? width : 0;
}
