// Whatever corrects positions gives back no more motion than it took. The compiled core reads this file, too.
import type { MotionPass } from "../../state/passes";
import type { StateViews } from "../../state/stateViews";

/** Rounding may add this share of the motion in a substep. */
const ROUNDING = 1e-6;

/**
 * In long steps bonds and contacts push harder than they were pressed. Where that would give more motion than the `taken`
 * joules that they have left from earlier substeps, all velocities are drawn back towards those before the solver, which
 * keeps momentum. Returns what may still be given back, J.
 */
export function limitRebound(state: StateViews, pass: MotionPass, taken: number): number {
  const numChunks = pass.numChunks as i32;
  const dt = pass.dt;
  const chunkActive = state.chunkActive;
  const chunkStart = state.chunkStart;
  const mass = state.mass;
  const invMass = state.invMass;
  const posX = state.posX;
  const posY = state.posY;
  const prevX = state.prevX;
  const prevY = state.prevY;
  const velX = state.velX;
  const velY = state.velY;
  const perSecond = 1 / dt;
  // Twice the energy before the solver, what it added, and that of the change alone.
  let before: number = 0;
  let gain: number = 0;
  let change: number = 0;
  for (let c = 0; c < numChunks; c++) {
    if (chunkActive[c] === 0) continue;
    for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
      if (invMass[i] === 0) continue;
      const m = mass[i];
      const vx = velX[i];
      const vy = velY[i];
      const dx = (posX[i] - prevX[i]) * perSecond - vx;
      const dy = (posY[i] - prevY[i]) * perSecond - vy;
      const moved = m * (dx * dx + dy * dy);
      before += m * (vx * vx + vy * vy);
      gain += 2 * m * (vx * dx + vy * dy) + moved;
      change += moved;
    }
  }
  if (gain <= Math.max(2 * taken, ROUNDING * before)) return Math.max(taken - 0.5 * gain, 0);

  // With the share s of the change, the gain is s (gain − change) + s² change.
  const slope = 0.5 * (gain - change);
  const share = (Math.sqrt(slope * slope + 2 * taken * change) - slope) / change;
  const back = (1 - share) * dt;
  for (let c = 0; c < numChunks; c++) {
    if (chunkActive[c] === 0) continue;
    for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
      if (invMass[i] === 0) continue;
      // Velocities follow from the way travelled.
      prevX[i] += back * ((posX[i] - prevX[i]) * perSecond - velX[i]);
      prevY[i] += back * ((posY[i] - prevY[i]) * perSecond - velY[i]);
    }
  }
  return 0;
}
