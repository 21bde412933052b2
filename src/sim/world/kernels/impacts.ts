// Tells sound and display of the blows that a substep has gathered, once for each place.
import { SIM_EVENT } from "../../state/codes";
import type { SimState } from "../../state/SimState";

/** Impacts leave the rest of the event queue to others. */
const LAST_EVENT = 2048;

/** Queues the gathered impacts as events and forgets them. */
export function flushImpacts(state: SimState): void {
  const { impactCount, impactE, impactX, impactY } = state;
  for (let s = 0; s < impactCount[0] && state.eventCount < LAST_EVENT; s++) {
    const energy = impactE[s];
    if (energy > 0) state.pushEvent(SIM_EVENT.IMPACT, impactX[s] / energy, impactY[s] / energy, energy);
  }
  impactCount[0] = 0;
}
