// Walls in the way of a blast wave. In each direction the nearest wall is loaded through its whole thickness, as one
// column; how far it spans between what holds it tells how it will bend.
import { PARTICLE_FLAGS } from "../../state/codes";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { BLAST_BODY, type BlastBodies } from "./blastBodies";
import type { BlastWave } from "./blastWave";

const { ALIVE, PINNED } = PARTICLE_FLAGS;

/** A column ends after a gap of so many lattice spacings, and is no deeper than this, m. */
const COLUMN_GAP = 1.3;
const MAX_DEPTH = 0.6;
/** Matter this close behind a column still belongs to the wall, in lattice spacings. */
const FACE_MARGIN = 2;
const MAX_SPAN = 3;

export interface WallColumns {
  /** For each bin of the wave, the body of its column; −1 for none. */
  readonly body: Int32Array;
  /** Where the column ends, m, and its density, kg/m³. */
  readonly end: Float32Array;
  readonly density: Float32Array;
  /** Distance of each particle of a wall from what holds the wall, m; 0 elsewhere. */
  readonly spans: Float32Array;
}

/**
 * Finds the columns among the particles of `order`, which starts with the nearest. `first` is where matter begins in
 * each bin, and `owner` the particle there. Null when there is no wall.
 */
export function findColumns(
  state: SimState,
  wave: BlastWave,
  bodies: BlastBodies,
  order: Int32Array,
  first: Float32Array,
  owner: Int32Array,
): WallColumns | null {
  const { h, posX, posY, bodyId, matId } = state;
  const body = new Int32Array(wave.nb).fill(-1);
  let found = false;
  for (let bin = 0; bin < wave.nb; bin++) {
    if (owner[bin] < 0 || !bodies.trackable(state, owner[bin])) continue;
    body[bin] = bodyId[owner[bin]];
    found = true;
  }
  if (!found) return null;

  const end = first.slice();
  const density = new Float32Array(wave.nb);
  const count = new Int32Array(wave.nb);
  for (const i of order) {
    if ((bodies.marks[bodyId[i]] & BLAST_BODY.TRACKED) === 0) continue;
    wave.place(posX[i], posY[i], h);
    for (let k = wave.pk0; k <= wave.pk1; k++) {
      const bin = wave.wrap(k);
      if (body[bin] !== bodyId[i] || wave.pd > first[bin] + MAX_DEPTH || wave.pd > end[bin] + COLUMN_GAP * h) continue;
      end[bin] = Math.max(end[bin], wave.pd);
      density[bin] += MATERIALS[matId[i]].density;
      count[bin]++;
    }
  }
  for (let bin = 0; bin < wave.nb; bin++) {
    if (count[bin] > 0) density[bin] /= count[bin];
    else if (body[bin] >= 0) density[bin] = MATERIALS[matId[owner[bin]]].density;
  }
  return { body, end, density, spans: findSpans(state, wave, bodies, order, body, end) };
}

/** Walks through the walls from what holds them, bond by bond. */
function findSpans(
  state: SimState,
  wave: BlastWave,
  bodies: BlastBodies,
  order: Int32Array,
  body: Int32Array,
  end: Float32Array,
): Float32Array {
  const { n, h, posX, posY, flags, bodyId, nbrBond, bState, bI, bJ } = state;
  /** Infinite for what belongs to a wall and has not been reached. */
  const spans = new Float32Array(n);
  const face = order.filter((i) => {
    if ((flags[i] & PINNED) !== 0 || (bodies.marks[bodyId[i]] & BLAST_BODY.TRACKED) === 0) return false;
    wave.place(posX[i], posY[i], h);
    return body[wave.pk] === bodyId[i] && wave.pd <= end[wave.pk] + FACE_MARGIN * h;
  });
  for (const i of face) spans[i] = Number.POSITIVE_INFINITY;

  const queue = new Int32Array(face.length);
  let queued = 0;
  for (const i of face) if (isHeld(state, wave, spans, i)) queue[queued++] = i;
  for (let at = 0; at < queued; at++) spans[queue[at]] = h;
  for (let at = 0; at < queued; at++) {
    const i = queue[at];
    if (spans[i] >= MAX_SPAN) break;
    for (let slot = 6 * i; slot < 6 * i + 6; slot++) {
      const bond = nbrBond[slot];
      if (bond < 0 || bState[bond] === 0) continue;
      const other = bI[bond] === i ? bJ[bond] : bI[bond];
      if (spans[other] !== Number.POSITIVE_INFINITY || bodyId[other] !== bodyId[i]) continue;
      spans[other] = spans[i] + h;
      queue[queued++] = other;
    }
  }
  for (const i of face) if (spans[i] === Number.POSITIVE_INFINITY) spans[i] = MAX_SPAN;
  return spans;
}

/** An intact bond ties the wall's particle to a pin, or to matter of its body that the wave leaves standing. */
function isHeld(state: SimState, wave: BlastWave, spans: Float32Array, i: number): boolean {
  const { h, posX, posY, flags, bodyId, nbrBond, bState, bI, bJ } = state;
  for (let slot = 6 * i; slot < 6 * i + 6; slot++) {
    const bond = nbrBond[slot];
    if (bond < 0 || bState[bond] === 0) continue;
    const other = bI[bond] === i ? bJ[bond] : bI[bond];
    if ((flags[other] & ALIVE) === 0 || bodyId[other] !== bodyId[i] || spans[other] > 0) continue;
    if ((flags[other] & PINNED) !== 0 || !wave.excludes(posX[other], posY[other], h)) return true;
  }
  return false;
}
