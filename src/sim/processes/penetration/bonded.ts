// What holds a particle: the other ends of its intact bonds.
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";

/** The particle at the other end of the bond in a slot of `nbrBond`, −1 when there is none or it is broken. */
export function bondedAt({ nbrBond, bState, bI, bJ }: SimState, particle: number, slot: number): number {
  const bond = nbrBond[slot];
  if (bond < 0 || bState[bond] === 0) return -1;
  return bI[bond] === particle ? bJ[bond] : bI[bond];
}

/** Alive, and part of something that holds together. */
export function isHeld({ flags, bondCount }: SimState, particle: number): boolean {
  return (flags[particle] & PARTICLE_FLAGS.ALIVE) !== 0 && bondCount[particle] >= 2;
}
