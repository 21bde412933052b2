// What two particles do that touch without a bond. The compiled core reads this file, too.
import { MAX_IMPACTS } from "../../state/codes";
import type { StateViews } from "../../state/stateViews";

/** Adds a blow to the first impact nearby; when there are no more, to the nearest one. */
export function noteImpact(state: StateViews, x: number, y: number, energy: number, mergeRadius2: number): void {
  const impactE = state.impactE;
  const impactX = state.impactX;
  const impactY = state.impactY;
  const impactAtX = state.impactAtX;
  const impactAtY = state.impactAtY;
  const count = state.impactCount[0];
  let slot = -1;
  let nearest = Infinity;
  for (let s = 0; s < count; s++) {
    const dx = x - impactAtX[s];
    const dy = y - impactAtY[s];
    const d2 = dx * dx + dy * dy;
    if (d2 < nearest) {
      nearest = d2;
      slot = s;
    }
    if (d2 < mergeRadius2) break;
  }
  if (!(nearest < mergeRadius2) && count < MAX_IMPACTS) {
    slot = count;
    state.impactCount[0] = count + 1;
    impactE[slot] = 0;
    impactX[slot] = 0;
    impactY[slot] = 0;
    impactAtX[slot] = x;
    impactAtY[slot] = y;
  }
  // A blow that is nowhere is lost.
  if (slot < 0) return;
  impactE[slot] += energy;
  impactX[slot] += energy * x;
  impactY[slot] += energy * y;
}
