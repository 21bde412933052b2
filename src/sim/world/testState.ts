// A small scene for tests of the solver: lattices of one steel, laid out as a bake lays them out.

import { nextPow2 } from "../state/BufferArena";
import type { BakedBody, BakeInfo } from "../state/bakeInfo";
import { PARTICLE_FLAGS } from "../state/codes";
import { SimState } from "../state/SimState";
import type { StateSizes } from "../state/stateViews";

/** A block of `columns` × `rows` particles; odd rows stand half a spacing further right. */
export interface TestBody {
  readonly columns: number;
  readonly rows: number;
  /** Its lowest left particle; [0, 0] when absent. */
  readonly at?: readonly [number, number];
  /** The body is awake when it moves. */
  readonly velocity?: readonly [number, number];
  readonly kind?: "target" | "projectile";
  /** Material id of its particles; 0 when absent. */
  readonly material?: number;
  /** Loose grains when false. */
  readonly bonded?: boolean;
  /** Particle flags besides ALIVE and PINNED. */
  readonly flags?: number;
  readonly pinned?: (column: number, row: number) => boolean;
  /** Not alive yet. */
  readonly dormant?: boolean;
}

/**
 * `sizes` is spread last into the sizes of the state, so an entry given there replaces the
 * computed one.
 */
interface TestOptions {
  /** Lattice spacing; 1 mm when absent. */
  readonly h?: number;
  /** Lattice sites along a chunk's side; 14 when absent. */
  readonly chunkSize?: number;
  /** Room for what the lattice does not need by itself, such as fuzes. */
  readonly sizes?: Partial<StateSizes>;
}

interface Site {
  readonly body: number;
  /** Lattice column and row: one step of a row up goes half a spacing right. */
  readonly q: number;
  readonly r: number;
  /**
   * First the number within the body's own grid of chunks; `bodySites` then replaces it with the
   * number within the scene.
   */
  readonly chunk: number;
  readonly x: number;
  readonly y: number;
}

interface Bond {
  readonly i: number;
  readonly j: number;
  readonly direction: number;
  /**
   * Colours 0 to 5, two for each direction. Bonds of one colour share no particle.
   */
  readonly colour: number;
}

/**
 * Three of a site's six neighbours, as steps in `q` and `r`: right, up right and up left, each one
 * spacing away. The other three see the bond from their end, so each bond is made once.
 */
const DIRECTIONS = [
  [1, 0],
  [0, 1],
  [-1, 1],
] as const;

const SQRT3_HALF = Math.sqrt(3) / 2;
const AMBIENT = 293.15;
/** Out-of-plane thickness in lattice spacings. */
const DEPTH = 2;
/**
 * Every body gets these numbers, whatever its `material`: that id goes only into `matId` and so
 * into the report's list of materials.
 */
const STEEL = {
  density: 7850,
  young: 205e9,
  yield: 350e6,
  tensile: 500e6,
  compressive: 500e6,
  ductility: 0.3,
  crackSpeed: 2000,
  damping: 0.02,
  conductivity: 50,
  specificHeat: 480,
  melting: 1780,
  friction: 0.4,
};

/**
 * The state and report of a scene of such bodies. A body that fits into one chunk has its particles row by row from the
 * lowest, so particle `start + row × columns + column`.
 */
export function makeTestState(
  bodies: readonly TestBody[],
  options: TestOptions = {},
): { state: SimState; info: BakeInfo } {
  const h = options.h ?? 0.001;
  const sites: Site[] = [];
  const chunkBody: number[] = [];
  // Bodies are laid out in order, because each call appends its chunks to `chunkBody` and numbers
  // them from there. That way chunk numbers rise along `sites`, and body k ends where body k + 1
  // starts.
  const starts = bodies.map((body, index) => {
    const start = sites.length;
    sites.push(...bodySites(body, index, h, options.chunkSize ?? 14, chunkBody));
    return start;
  });
  const bonds = latticeBonds(sites, bodies);
  const chunks = chunkBody.length;
  // Bonds between two chunks are listed twice: under the chunk of `i` with all others, and again
  // under the chunk of `j`.
  const crossing = bonds.filter((bond) => sites[bond.i].chunk !== sites[bond.j].chunk);
  const state = new SimState({
    N: Math.max(sites.length, 1),
    B: Math.max(bonds.length, 1),
    BIN: Math.max(crossing.length, 1),
    C: Math.max(chunks, 1),
    BM: 1,
    hashSize: nextPow2(Math.max(4096, 2 * sites.length)),
    ...options.sizes,
  });
  state.n = sites.length;
  state.nb = bonds.length;
  state.nbIn = crossing.length;
  state.numChunks = chunks;
  state.numBM = 1;
  state.h = h;
  // The order counts: `fillParticles` empties `nbrBond` before `fillBonds` writes to it, and
  // `fillChunks` reads the flags and bond counts that those two leave.
  fillSteel(state);
  fillParticles(state, sites, bodies);
  fillBonds(state, sites, bonds);
  fillChunks(state, sites, bodies, chunkBody);
  return { state, info: describe(state, bodies, starts) };
}

/** The body's sites by chunk, then by row and column; its chunks are appended to `chunkBody`. */
function bodySites(body: TestBody, index: number, h: number, chunkSize: number, chunkBody: number[]): Site[] {
  const [x0, y0] = body.at ?? [0, 0];
  // The smallest `q` of the body, reached at the left end of its top row: rows lean, so `q` falls
  // by one every two rows. With 20 rows it is -9.
  const left = -Math.floor((body.rows - 1) / 2);
  const across = Math.ceil((body.columns - left) / chunkSize);
  const sites: Site[] = [];
  for (let r = 0; r < body.rows; r++) {
    for (let column = 0; column < body.columns; column++) {
      const q = column - Math.floor(r / 2);
      // Chunks are squares in `q` and `r`, so they lean in space. With 20 columns, 20 rows and a
      // side of 14, `across` is ceil(29 / 14) = 3; column 0 of row 15 has q = -7 and falls into
      // chunk 1 × 3 + floor(2 / 14) = 3.
      const chunk = Math.floor(r / chunkSize) * across + Math.floor((q - left) / chunkSize);
      sites.push({ body: index, q, r, chunk, x: x0 + h * (q + r / 2), y: y0 + h * r * SQRT3_HALF });
    }
  }
  // Some chunks of the leaning grid may hold no site. One column of 40 rows uses the numbers 0, 1,
  // 2 and 4, which become 0 to 3, so that every chunk of the state has a particle.
  const keys = [...new Set(sites.map((site) => site.chunk))].sort((a, b) => a - b);
  const first = chunkBody.length;
  for (const _ of keys) chunkBody.push(index);
  // Sorting by chunk first makes the particles of a chunk one unbroken run, which `chunkStart`
  // relies on.
  return sites
    .map((site) => ({ ...site, chunk: first + keys.indexOf(site.chunk) }))
    .sort((a, b) => a.chunk - b.chunk || a.r - b.r || a.q - b.q);
}

/**
 * Finds each bond from its lower or left end. The key holds the body, so bodies that touch are
 * never bonded to each other.
 */
function latticeBonds(sites: readonly Site[], bodies: readonly TestBody[]): Bond[] {
  const place = new Map(sites.map((site, index) => [`${site.body} ${site.q} ${site.r}`, index]));
  return sites.flatMap((site, i) => {
    if (bodies[site.body].bonded === false) return [];
    return DIRECTIONS.flatMap(([dq, dr], direction) => {
      const j = place.get(`${site.body} ${site.q + dq} ${site.r + dr}`);
      if (j === undefined) return [];
      // Along a line of bonds the ends alternate in parity: in `q` for direction 0, in `r` for the
      // other two. A particle is thus either `i` or `j` within a colour, and in one bond at most.
      // From q = 3, direction 0 gives colour 1; from q = 4, colour 0.
      const parity = (direction === 0 ? site.q : site.r) & 1;
      return [{ i, j, direction, colour: 2 * direction + parity }];
    });
  });
}

function fillSteel(state: SimState): void {
  const { h } = state;
  // Cross-section that a bond stands for: the lattice's √3/2 × h wide and `DEPTH` spacings thick.
  // At h = 1 mm that is 1.73e-6 m², so a bond yields at about 606 N.
  const area = SQRT3_HALF * h * h * DEPTH;
  state.bmK[0] = SQRT3_HALF * STEEL.young * h * DEPTH;
  state.bmFy[0] = STEEL.yield * area;
  state.bmFt[0] = STEEL.tensile * area;
  state.bmFc[0] = STEEL.compressive * area;
  state.bmDuct[0] = STEEL.ductility;
  // Time in which a crack crosses one spacing: 0.5 µs at 1 mm.
  state.bmTau[0] = h / STEEL.crackSpeed;
  state.bmDamp[0] = (STEEL.damping * Math.sqrt(STEEL.young / STEEL.density)) / h;
  state.bmG[0] = STEEL.conductivity * h * DEPTH;
  state.bmTm[0] = STEEL.melting;
  // Filled for all material ids, since a test may give its bodies any of them.
  state.matTm.fill(STEEL.melting);
}

function fillParticles(state: SimState, sites: readonly Site[], bodies: readonly TestBody[]): void {
  // A particle owns the hexagonal cell around it, √3/2 × h² in area, times the thickness: 1.36e-5
  // kg at 1 mm.
  const mass = STEEL.density * SQRT3_HALF * state.h ** 3 * DEPTH;
  // Bond 0 is a real bond, so a free neighbour slot has to hold -1.
  state.nbrBond.fill(-1);
  for (const [p, site] of sites.entries()) {
    const body = bodies[site.body];
    // Undoes the lean of `q`, so that the test's function gets the column it was laid out with.
    const pinned = body.pinned?.(site.q + Math.floor(site.r / 2), site.r) ?? false;
    state.posX[p] = state.prevX[p] = site.x;
    state.posY[p] = state.prevY[p] = site.y;
    state.velX[p] = body.dormant ? 0 : (body.velocity?.[0] ?? 0);
    state.velY[p] = body.dormant ? 0 : (body.velocity?.[1] ?? 0);
    state.mass[p] = mass;
    // A pinned particle keeps its mass, but with an inverse mass of 0 no impulse scaled by it
    // changes its velocity.
    state.invMass[p] = pinned ? 0 : 1 / mass;
    state.invHeatCap[p] = 1 / (mass * STEEL.specificHeat);
    state.temp[p] = AMBIENT;
    state.fric[p] = STEEL.friction;
    state.fuel[p] = 1;
    state.gasPush[p] = 1;
    state.reactAt[p] = -1;
    state.matId[p] = body.material ?? 0;
    state.bodyId[p] = site.body;
    state.chunkOf[p] = site.chunk;
    state.seed[p] = p;
    state.flags[p] =
      (body.dormant ? 0 : PARTICLE_FLAGS.ALIVE) | (pinned ? PARTICLE_FLAGS.PINNED : 0) | (body.flags ?? 0);
  }
}

function fillBonds(state: SimState, sites: readonly Site[], bonds: readonly Bond[]): void {
  const chunks = state.numChunks;
  // Bonds are stored by colour, then by the chunk of `i`, so that each colour of a chunk is one
  // range in `bondRange`.
  const bucket = (bond: Bond) => bond.colour * chunks + sites[bond.i].chunk;
  const ordered = bonds.toSorted((a, b) => bucket(a) - bucket(b));
  for (const [b, { i, j, direction }] of ordered.entries()) {
    state.bI[b] = i;
    state.bJ[b] = j;
    state.bRest[b] = state.h;
    state.bScale[b] = 1;
    state.bState[b] = 1;
    // Slots 0 to 2 of a particle hold the bonds that start at it, slots 3 to 5 the opposite
    // directions, where it is `j`.
    state.nbrBond[6 * i + direction] = b;
    state.nbrBond[6 * j + direction + 3] = b;
    state.bondCount[i]++;
    state.bondCount[j]++;
  }
  fillStarts(state.bondRange, 6 * chunks, ordered.map(bucket));
  // The same bucket seen from the other end. `inBondIdx` holds indices into the ordered bonds, so
  // it can be filled only after they are sorted.
  const inBucket = (b: number) => ordered[b].colour * chunks + sites[ordered[b].j].chunk;
  const crossing = [...ordered.keys()]
    .filter((b) => sites[ordered[b].i].chunk !== sites[ordered[b].j].chunk)
    .sort((a, b) => inBucket(a) - inBucket(b));
  state.inBondIdx.set(crossing);
  fillStarts(state.inBondRange, 6 * chunks, crossing.map(inBucket));
}

function fillChunks(state: SimState, sites: readonly Site[], bodies: readonly TestBody[], chunkBody: number[]): void {
  fillStarts(
    state.chunkStart,
    chunkBody.length,
    sites.map((site) => site.chunk),
  );
  for (const [c, owner] of chunkBody.entries()) {
    const { dormant, velocity } = bodies[owner];
    const inside = sites.filter((site) => site.chunk === c);
    state.chunkBody[c] = owner;
    // A chunk starts awake only if its body is alive and has a velocity other than zero; without a
    // velocity it sleeps.
    state.chunkActive[c] = !dormant && velocity?.some((v) => v !== 0) ? 1 : 0;
    state.chunkMinX[c] = Math.min(...inside.map((site) => site.x));
    state.chunkMinY[c] = Math.min(...inside.map((site) => site.y));
    state.chunkMaxX[c] = Math.max(...inside.map((site) => site.x));
    state.chunkMaxY[c] = Math.max(...inside.map((site) => site.y));
    state.candChunkStart[c] = state.pass.candStaticCount;
    for (let p = state.chunkStart[c]; p < state.chunkStart[c + 1]; p++) {
      const grain = state.flags[p] & (PARTICLE_FLAGS.LIQUID | PARTICLE_FLAGS.GRANULAR);
      // A particle with all six bonds lies inside the lattice and is left out. Edges, loose
      // grains, and liquid or granular particles become candidates.
      if (state.bondCount[p] < 6 || grain !== 0) state.addStaticCandidate(p);
    }
  }
  // Closes the last chunk, so that the candidates of chunk c run from entry c to entry c + 1.
  state.candChunkStart[chunkBody.length] = state.pass.candStaticCount;
  state.candStaticBase = state.pass.candStaticCount;
}

/** Writes where each bucket starts, given the ascending bucket of every item. */
function fillStarts(starts: Int32Array, buckets: number, bucketOf: readonly number[]): void {
  // Counts go one place further, so that the sums turn them into starts: buckets 0, 0, 2 out of
  // three give 0, 2, 2, 3. The array must hold zeros before.
  for (const bucket of bucketOf) starts[bucket + 1]++;
  for (let k = 0; k < buckets; k++) starts[k + 1] += starts[k];
}

/**
 * Builds the report from the filled state, so it runs last. A body ends where the next one starts,
 * the last one at `n`. The launch speed counts dormant bodies too, though their particles stand
 * still.
 */
function describe(state: SimState, bodies: readonly TestBody[], starts: readonly number[]): BakeInfo {
  const margin = 10 * state.h;
  const xs = state.posX.subarray(0, state.n);
  const ys = state.posY.subarray(0, state.n);
  return {
    particleCount: state.n,
    bondCount: state.nb,
    chunkCount: state.numChunks,
    h: state.h,
    bounds: [Math.min(...xs) - margin, Math.min(...ys) - margin, Math.max(...xs) + margin, Math.max(...ys) + margin],
    bodies: bodies.map((body, index) => describeBody(state, body, index, starts[index], starts[index + 1] ?? state.n)),
    ambientTemp: AMBIENT,
    gravity: 9.81,
    ground: null,
    maxLaunchSpeed: Math.max(0, ...bodies.map(({ velocity: [vx, vy] = [0, 0] }) => Math.sqrt(vx * vx + vy * vy))),
    blastDriveSpeed: 0,
    maxNeutronDt: Number.POSITIVE_INFINITY,
    dtHeat: 0.001,
    maxSoundSpeed: Math.sqrt(STEEL.young / STEEL.density),
    minSoundSpeed: Math.sqrt(STEEL.young / STEEL.density),
    maxGravityDt: Number.POSITIVE_INFINITY,
    maxReactionDt: Number.POSITIVE_INFINITY,
    electric: null,
    electricDriveSpeed: 0,
    materials: [...new Set(state.matId.subarray(0, state.n))].sort((a, b) => a - b),
    bakeMs: 0,
  };
}

function describeBody(state: SimState, body: TestBody, index: number, start: number, end: number): BakedBody {
  // A plain mean is the centre of mass here, as all particles weigh the same. A body without
  // particles would give NaN.
  const mean = (values: Float64Array) => values.subarray(start, end).reduce((sum, v) => sum + v, 0) / (end - start);
  return {
    id: `body${index}`,
    name: `body${index}`,
    kind: body.kind ?? "target",
    index,
    particleStart: start,
    particleEnd: end,
    mass: state.mass.subarray(start, end).reduce((sum, m) => sum + m, 0),
    centroid: [mean(state.posX), mean(state.posY)],
    velocity: body.velocity ?? [0, 0],
    ...(body.dormant ? { dormant: true } : {}),
  };
}
