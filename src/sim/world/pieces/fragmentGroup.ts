// Neighbouring clusters taken as one: how they would fly as a rigid body, and what is left over.
import type { SimState } from "../../state/SimState";
import type { FragmentClusters } from "./fragmentClusters";
import { RigidMotion } from "./rigidMotion";

/** One record, filled for one group after the other. */
export class FragmentGroup {
  readonly motion = new RigidMotion();
  /** Lowest x and y, highest x and y. */
  readonly box = new Float64Array(4);
  /** Some cluster lies next to matter that can't fly. */
  blocked = false;
  /** Some cluster is more than a grain. */
  bonded = false;
  /** Largest squared speed of all particles, and of those that aren't grains. */
  fast2 = 0;
  bondedFast2 = 0;
  /** Largest squared speed relative to the rigid motion, of all particles and of those with at least two bonds. */
  residual2 = 0;
  bondedResidual2 = 0;

  /** Adds up the clusters of a root's group. */
  sumUp(clusters: FragmentClusters, root: number): void {
    const { cBox, cM, cPx, cPy, cMx, cMy, cMr2, cL, cFast2, cBlocked, cGrain, cHead, cNext } = clusters;
    const { box, motion } = this;
    motion.clear();
    box.set([Infinity, Infinity, -Infinity, -Infinity]);
    this.blocked = false;
    this.bonded = false;
    this.fast2 = 0;
    this.bondedFast2 = 0;
    for (let c = cHead.data[root]; c >= 0; c = cNext.data[c]) {
      motion.m += cM.data[c];
      motion.px += cPx.data[c];
      motion.py += cPy.data[c];
      motion.mx += cMx.data[c];
      motion.my += cMy.data[c];
      motion.mr2 += cMr2.data[c];
      motion.l += cL.data[c];
      const fast2 = cFast2.data[c];
      if (fast2 > this.fast2) this.fast2 = fast2;
      if (cBlocked.data[c] !== 0) this.blocked = true;
      if (cGrain.data[c] === 0) {
        this.bonded = true;
        if (fast2 > this.bondedFast2) this.bondedFast2 = fast2;
      }
      box[0] = Math.min(box[0], cBox.data[4 * c]);
      box[1] = Math.min(box[1], cBox.data[4 * c + 1]);
      box[2] = Math.max(box[2], cBox.data[4 * c + 2]);
      box[3] = Math.max(box[3], cBox.data[4 * c + 3]);
    }
    motion.solve();
  }

  /** Compares every particle of the group with the rigid motion. */
  compare(state: SimState, clusters: FragmentClusters, root: number): void {
    const { posX, posY, velX, velY, bondCount } = state;
    const { visit, cStart, cEnd, cHead, cNext } = clusters;
    this.residual2 = 0;
    this.bondedResidual2 = 0;
    for (let c = cHead.data[root]; c >= 0; c = cNext.data[c]) {
      const end = cEnd.data[c];
      for (let at = cStart.data[c]; at < end; at++) {
        const i = visit[at];
        const w2 = this.motion.residual2(posX[i], posY[i], velX[i], velY[i]);
        if (w2 > this.residual2) this.residual2 = w2;
        if (w2 > this.bondedResidual2 && bondCount[i] >= 2) this.bondedResidual2 = w2;
      }
    }
  }
}
