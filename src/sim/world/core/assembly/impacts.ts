// Gathers the blows of a substep into a few impacts. As `kernels/impacts.ts`.
import { ContactBlock } from "./layout";

export function noteImpact(params: ContactBlock, x: f64, y: f64, energy: f64, mergeRadius2: f64): void {
  const count = <i32>params.impactCount;
  let slot = -1;
  let nearest = Infinity;
  for (let s = 0; s < count; s++) {
    const dx = x - params.impactAx[s];
    const dy = y - params.impactAy[s];
    const d2 = dx * dx + dy * dy;
    if (d2 < nearest) {
      nearest = d2;
      slot = s;
    }
    if (d2 < mergeRadius2) break;
  }
  if (!(nearest < mergeRadius2) && count < <i32>params.IMPACT_SLOTS) {
    slot = count;
    params.impactCount = count + 1;
    params.impactE[slot] = 0;
    params.impactX[slot] = 0;
    params.impactY[slot] = 0;
    params.impactAx[slot] = x;
    params.impactAy[slot] = y;
  }
  // A blow that is nowhere is lost, as in the script.
  if (slot < 0) return;
  params.impactE[slot] += energy;
  params.impactX[slot] += energy * x;
  params.impactY[slot] += energy * y;
}
