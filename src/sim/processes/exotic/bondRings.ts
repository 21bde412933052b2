// Walks from a particle over intact bonds, ring by ring.
import type { SimState } from "../../state/SimState";
import { ParticleMarks } from "../particleMarks";

export class BondRings {
  /** The particles of the last walk: where it started, then one ring after the other. */
  readonly found: number[] = [];
  /** Where each ring ends in `found`; ring 0 is the start. */
  readonly ends: number[] = [];
  private readonly seen = new ParticleMarks();

  /** Goes out to ring `rings` through materials that `open` marks with 1. */
  walk(state: SimState, from: number, rings: number, open: ArrayLike<number>): void {
    const { n, nbrBond, bState, bI, bJ, matId } = state;
    const { found, ends, seen } = this;
    seen.clear(n);
    seen.add(from);
    found.length = 0;
    ends.length = 0;
    found.push(from);
    ends.push(1);
    let at = 0;
    for (let ring = 1; ring <= rings; ring++) {
      const end = found.length;
      for (; at < end; at++) {
        const i = found[at];
        for (let slot = 6 * i; slot < 6 * i + 6; slot++) {
          const bond = nbrBond[slot];
          if (bond < 0 || bState[bond] === 0) continue;
          const other = bI[bond] === i ? bJ[bond] : bI[bond];
          if (open[matId[other]] === 1 && seen.add(other)) found.push(other);
        }
      }
      ends.push(found.length);
    }
  }
}
