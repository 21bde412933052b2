// What stands around a charge, in the order in which its wave gets there, and what shadows what.
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { attached, BLAST_BODY, type BlastBodies, type DrainRecord } from "./blastBodies";
import type { BlastWave } from "./blastWave";
import { findColumns, type WallColumns } from "./wallColumns";

const { ALIVE, PINNED, SPENT } = PARTICLE_FLAGS;

/** Loose matter that flies faster than this neither feels nor stops a wave, m/s. */
const TOO_FAST = 250;
/** The front reaches matter in steps of so many lattice spacings. */
const BUCKET = 2;

export interface BlastTargets {
  /** Where matter begins in each bin of the wave, m: of ordinary bodies, and of those inside the hot products. */
  readonly first: Float32Array;
  readonly firstEnveloped: Float32Array;
  readonly columns: WallColumns | null;
  /** The particles bucket by bucket, and where each bucket starts. */
  readonly order: Int32Array;
  readonly bucketStart: Int32Array;
  /** Width of a bucket, m. */
  readonly bucket: number;
  /** Buckets that the front has passed. */
  done: number;
}

/** Null when the wave reaches nothing. */
export function findTargets(
  state: SimState,
  wave: BlastWave,
  bodies: BlastBodies,
  draining: ReadonlyMap<number, DrainRecord>,
): BlastTargets | null {
  const { n, h, posX, posY, flags, bodyId, pinRelease } = state;
  const { rStart } = wave;
  const rEnd = findEnd(state, wave);
  if (!(rEnd > rStart)) return null;
  bodies.find(state, wave.x, wave.y, wave.rGas, draining);
  wave.layBins(rEnd, h);

  const first = new Float32Array(wave.nb).fill(Number.POSITIVE_INFINITY);
  const firstEnveloped = first.slice();
  const owner = new Int32Array(wave.nb).fill(-1);
  const bucket = BUCKET * h;
  const bucketStart = new Int32Array(Math.ceil((rEnd - rStart) / bucket) + 2);
  const found = new Int32Array(n);
  const bucketOf = new Int32Array(n);
  let count = 0;
  for (let i = 0; i < n; i++) {
    if (!standsInTheWay(state, i)) continue;
    const r = wave.coreDistance(posX[i], posY[i]);
    if (!(r >= rStart && r <= rEnd) || wave.excludes(posX[i], posY[i], h)) continue;
    const enveloped = (bodies.marks[bodyId[i]] & BLAST_BODY.ENVELOPED) !== 0;
    const nearest = enveloped ? firstEnveloped : first;
    wave.place(posX[i], posY[i], h);
    for (let k = wave.pk0; k <= wave.pk1; k++) {
      const bin = wave.wrap(k);
      if (!(r < nearest[bin])) continue;
      nearest[bin] = r;
      if (!enveloped) owner[bin] = i;
    }
    // What is pinned for good shadows the rest, but nothing moves it.
    if ((flags[i] & PINNED) !== 0 && (pinRelease === null || pinRelease.can[i] === 0)) continue;
    found[count] = i;
    bucketOf[count] = Math.floor((r - rStart) / bucket);
    bucketStart[bucketOf[count++]]++;
  }

  for (let b = 1; b < bucketStart.length; b++) bucketStart[b] += bucketStart[b - 1];
  const order = new Int32Array(count);
  for (let k = count - 1; k >= 0; k--) order[--bucketStart[bucketOf[k]]] = found[k];
  const columns = bodies.trackBodies.size > 0 ? findColumns(state, wave, bodies, order, first, owner) : null;
  return { first, firstEnveloped, columns, order, bucketStart, bucket, done: 0 };
}

/** How far the wave has anything to load, m. */
function findEnd({ n, h, flags, posX, posY }: SimState, wave: BlastWave): number {
  const reach = wave.reach();
  let farthest = Number.NEGATIVE_INFINITY;
  for (let i = 0; i < n && reach > wave.rStart; i++) {
    if ((flags[i] & ALIVE) === 0) continue;
    const r = wave.coreDistance(posX[i], posY[i]);
    if (r >= wave.rStart && r < reach && r > farthest) farthest = r;
  }
  return Math.min(reach, farthest + h);
}

function standsInTheWay(state: SimState, i: number): boolean {
  const { flags, velX, velY } = state;
  if ((flags[i] & (ALIVE | SPENT)) !== ALIVE) return false;
  return velX[i] * velX[i] + velY[i] * velY[i] <= TOO_FAST * TOO_FAST || attached(state, i);
}
