// Finds the particles around one particle: near it, and at the other ends of its bonds.
import { CELL_RANGES, cellRanges } from "./cellRanges";
import { PARTICLE_FLAGS } from "./codes";
import type { SimState } from "./SimState";

/** The particles found last. */
export const NEIGHBOURS: number[] = [];

/** Lists every live particle within `reach` lattice spacings, at most 2, that can touch anything; returns how many. */
export function listNear(state: SimState, particle: number, reach: number): number {
  const { h, posX, posY, flags, cellEntries } = state;
  const x = posX[particle];
  const y = posY[particle];
  const reach2 = reach * h * (reach * h);
  const ranges = cellRanges(state, Math.floor(x / h), Math.floor(y / h), Math.ceil(reach));
  let count = 0;
  for (let r = 0; r < ranges; r++) {
    for (let e = CELL_RANGES[2 * r]; e < CELL_RANGES[2 * r + 1]; e++) {
      const other = cellEntries[e];
      if (other === particle || (flags[other] & PARTICLE_FLAGS.ALIVE) === 0) continue;
      const dx = posX[other] - x;
      const dy = posY[other] - y;
      if (dx * dx + dy * dy <= reach2) NEIGHBOURS[count++] = other;
    }
  }
  return count;
}

/** Adds to `count` listed particles the live ones that are or were bonded to the particle; returns the new count. */
export function addBonded(state: SimState, particle: number, count: number): number {
  const { nbrBond, bI, bJ, flags } = state;
  let listed = count;
  for (let slot = 6 * particle; slot < 6 * particle + 6; slot++) {
    const bond = nbrBond[slot];
    if (bond < 0) continue;
    const other = bI[bond] === particle ? bJ[bond] : bI[bond];
    if ((flags[other] & PARTICLE_FLAGS.ALIVE) !== 0) NEIGHBOURS[listed++] = other;
  }
  return listed;
}
