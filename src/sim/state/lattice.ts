// The triangular lattice that every body is filled with. Site (q, r) lies in column q of row r; each row is shifted by
// half a spacing against the one below, and the whole lattice is turned by the body's lattice angle.

export const SQRT3_HALF = Math.sqrt(3) / 2;

type Offset = readonly [dq: number, dr: number];

/** The directions of bonds: each bond belongs to the site that it starts from. */
export const FORWARD_DIRECTIONS: readonly Offset[] = [
  [1, 0],
  [0, 1],
  [-1, 1],
];

/** Half of the sites that touch two neighbours of a site, but not the site itself, each with these two. */
export const SECOND_RING: readonly { readonly to: Offset; readonly between: readonly Offset[] }[] = [
  {
    to: [1, 1],
    between: [
      [1, 0],
      [0, 1],
    ],
  },
  {
    to: [-1, 2],
    between: [
      [0, 1],
      [-1, 1],
    ],
  },
  {
    to: [-2, 1],
    between: [
      [-1, 1],
      [-1, 0],
    ],
  },
];

/** How far outside a body's box a site may lie and still matter, m. */
export function latticeMargin(h: number, jitter: number): number {
  return 2 * h + Math.abs(jitter);
}

/** An upper estimate of the sites that the bake walks for a box of this size. */
export function latticeSiteEstimate(width: number, height: number, h: number, jitter: number): number {
  const rowH = h * SQRT3_HALF;
  const margin = latticeMargin(h, jitter);
  const w = width + 2 * margin;
  const t = height + 2 * margin;
  const diagonal = Math.sqrt(w * w + t * t);
  return (w * t) / (h * rowH) + diagonal / h + 3 * (diagonal / rowH + 7);
}

/** The rows and columns of the lattice that cover a body's box. */
export interface LatticeFrame {
  /** Cosine and sine of the lattice angle. */
  readonly ct: number;
  readonly st: number;
  /** Distance between rows, m. */
  readonly rowH: number;
  readonly rmin: number;
  readonly rmax: number;
  readonly qmin: number;
  readonly qmax: number;
  /** Columns and rows. */
  readonly W: number;
  readonly H: number;
  /** Columns of the row last given to `span`; the row is empty when qa > qb. */
  qa: number;
  qb: number;
  /** Sets `qa` and `qb` to the columns of row `r` whose sites can lie in the box. */
  span(r: number): void;
}

/** The least q for which q × step + offset can lie in [from, to]. */
function firstWithin(step: number, offset: number, from: number, to: number): number {
  if (step === 0) return Number.NEGATIVE_INFINITY;
  return ((step > 0 ? from : to) - offset) / step;
}

/** The greatest q for which q × step + offset can lie in [from, to]. */
function lastWithin(step: number, offset: number, from: number, to: number): number {
  if (step === 0) return offset < from || offset > to ? Number.NEGATIVE_INFINITY : Number.POSITIVE_INFINITY;
  return ((step > 0 ? to : from) - offset) / step;
}

export function latticeFrame(
  minX: number,
  minY: number,
  maxX: number,
  maxY: number,
  h: number,
  angle: number,
  jitter: number,
): LatticeFrame {
  const ct = Math.cos(angle);
  const st = Math.sin(angle);
  const us = [minX * ct + minY * st, maxX * ct + minY * st, maxX * ct + maxY * st, minX * ct + maxY * st];
  const vs = [-minX * st + minY * ct, -maxX * st + minY * ct, -maxX * st + maxY * ct, -minX * st + maxY * ct];
  const rowH = h * SQRT3_HALF;
  const rmin = Math.floor(Math.min(...vs) / rowH) - 2;
  const rmax = Math.ceil(Math.max(...vs) / rowH) + 2;
  const qmin = Math.floor(Math.min(...us) / h - rmax / 2) - 2;
  const qmax = Math.ceil(Math.max(...us) / h - rmin / 2) + 2;
  const margin = latticeMargin(h, jitter);
  const stepX = h * ct;
  const stepY = h * st;

  return {
    ct,
    st,
    rowH,
    rmin,
    rmax,
    qmin,
    qmax,
    W: qmax - qmin + 1,
    H: rmax - rmin + 1,
    qa: qmin,
    qb: qmax,
    span(r) {
      this.qa = qmin;
      this.qb = qmax;
      if (!Number.isFinite(margin)) return;
      const x = (r / 2) * stepX - r * rowH * st;
      const y = (r / 2) * stepY + r * rowH * ct;
      const first = Math.max(
        firstWithin(stepX, x, minX - margin, maxX + margin),
        firstWithin(stepY, y, minY - margin, maxY + margin),
      );
      const last = Math.min(
        lastWithin(stepX, x, minX - margin, maxX + margin),
        lastWithin(stepY, y, minY - margin, maxY + margin),
      );
      // One spare column on each side, against rounding.
      this.qa = Math.max(qmin, Math.ceil(first) - 1);
      this.qb = Math.min(qmax, Math.floor(last) + 1);
    },
  };
}

/** The sites of one body, row by row and in rising columns, with a cursor for each row. */
export interface LatticeSites {
  /** Lattice row of the first row here. */
  readonly rmin: number;
  /** Rows. */
  readonly H: number;
  /** Column of each site; it may be longer than the list. */
  q: Int32Array;
  /** Where each row starts in the list, with the site count at the end: H + 1 entries. */
  readonly rowStart: Int32Array;
  /** Where the last search of each row ended; 0 at first, and again whenever the row starts change. */
  readonly cursor: Int32Array;
}

/**
 * The position of site (q, r) in the list, or −1. It gallops from where the last search of the row ended, so a walk in
 * rising columns costs one or two probes a site.
 */
export function findLatticeSite(sites: LatticeSites, q: number, r: number): number {
  const row = r - sites.rmin;
  if (row < 0 || row >= sites.H) return -1;
  const { q: column, cursor } = sites;
  const first = sites.rowStart[row];
  const last = sites.rowStart[row + 1] - 1;
  if (last < first) return -1;
  let at = cursor[row];
  if (at < first || at > last) at = first;
  let low: number;
  let high: number;
  let step = 1;
  if (column[at] < q) {
    low = high = at + 1;
    while (high <= last && column[high] < q) {
      low = high + 1;
      step *= 2;
      high = at + step;
    }
    if (high > last) high = last;
  } else {
    high = at;
    low = at - 1;
    while (low >= first && column[low] > q) {
      high = low - 1;
      step *= 2;
      low = at - step;
    }
    if (low < first) low = first;
  }
  while (low <= high) {
    const mid = (low + high) >>> 1;
    const found = column[mid];
    if (found < q) low = mid + 1;
    else if (found > q) high = mid - 1;
    else {
      cursor[row] = mid;
      return mid;
    }
  }
  cursor[row] = Math.min(low, last);
  return -1;
}
