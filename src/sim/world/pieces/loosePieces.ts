// How pieces that have come loose from buildings, vehicles and bodies stop swinging, and come to rest.
import { listNear, NEIGHBOURS } from "../../state/neighbours";
import type { SimState } from "../../state/SimState";
import { RigidMotion } from "./rigidMotion";

/** Matter so near may have been touched, in lattice spacings. */
const TOUCH_REACH = 1.4;

const motion = new RigidMotion();

/**
 * Damps how the particles of each loose piece move against each other. The piece as a whole flies, falls, slides and turns
 * on; where it touched held matter in the last substep, that rubs with its weight at most, and it comes to rest.
 */
export function dampLoosePieces(state: SimState, dt: number, gravity: number): void {
  const { looseCount, looseList, pieceOf } = state;
  let from = 0;
  while (from < looseCount) {
    let to = from + 1;
    while (to < looseCount && pieceOf[looseList[to]] === pieceOf[looseList[from]]) to++;
    dampPiece(state, from, to, dt, gravity * dt);
    from = to;
  }
}

/** Damps the particles from `from` up to `to` in the list. Held matter that it touches slows it by `grip` m/s at most. */
function dampPiece(state: SimState, from: number, to: number, dt: number, grip: number): void {
  const { looseList, posX, posY, velX, velY, mass, damp, bondCount, contactCount } = state;
  const { chunkOf, chunkActive } = state;
  let touching = -1;
  let total = 0;
  motion.clear();
  for (let at = from; at < to; at++) {
    const i = looseList[at];
    // It has broken off since the pieces were told apart.
    if (bondCount[i] < 2) continue;
    // Weighed by what each particle loses, the piece as a whole loses nothing.
    motion.add(mass[i] * lostShare(damp[i], dt), posX[i], posY[i], velX[i], velY[i]);
    total += mass[i];
    if (touching < 0 && contactCount[i] !== 0 && touchesHeld(state, i)) touching = i;
  }
  if (!(motion.m > 0)) return;
  motion.solve();
  if (touching >= 0) motion.rub(posX[touching], posY[touching], grip * total);
  for (let at = from; at < to; at++) {
    const i = looseList[at];
    if (bondCount[i] < 2 || chunkActive[chunkOf[i]] === 0) continue;
    const lost = lostShare(damp[i], dt);
    velX[i] += lost * (motion.ux - motion.omega * (posY[i] - motion.cy) - velX[i]);
    velY[i] += lost * (motion.uy + motion.omega * (posX[i] - motion.cx) - velY[i]);
  }
}

/** The share of its velocity that a damping rate takes over `dt`. */
function lostShare(rate: number, dt: number): number {
  return (rate * dt) / (1 + rate * dt);
}

/** A splinter that rides along doesn't count: it would hold the piece up in the air. */
function touchesHeld(state: SimState, particle: number): boolean {
  const { bodyId, grounded } = state;
  const count = listNear(state, particle, TOUCH_REACH);
  for (let k = 0; k < count; k++) {
    const other = NEIGHBOURS[k];
    if (bodyId[other] !== bodyId[particle] && grounded[other] !== 0) return true;
  }
  return false;
}
