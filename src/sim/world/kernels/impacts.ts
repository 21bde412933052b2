// Gathers the blows of a substep into a few impact events, so that sound and display get one for each place.
import { SIM_EVENT } from "../../state/codes";
import type { SimState } from "../../state/SimState";

const SLOTS = 4;
/** Impacts leave the rest of the event queue to others. */
const LAST_EVENT = 2048;

/** The impacts gathered so far. The compiled core works on a copy of them. */
export const IMPACT_SLOTS = {
  /** Slots in use. */
  count: 0,
  /** Energy, J. */
  e: new Float64Array(SLOTS),
  /** Sums of energy × position. */
  x: new Float64Array(SLOTS),
  y: new Float64Array(SLOTS),
  /** Where the slot's first blow fell, m. */
  ax: new Float64Array(SLOTS),
  ay: new Float64Array(SLOTS),
};

/** Adds a blow to the first impact nearby; when all slots are taken, to the nearest one. */
export function noteImpact(x: number, y: number, energy: number, mergeRadius2: number): void {
  const slots = IMPACT_SLOTS;
  let slot = -1;
  let nearest = Number.POSITIVE_INFINITY;
  for (let s = 0; s < slots.count; s++) {
    const dx = x - slots.ax[s];
    const dy = y - slots.ay[s];
    const d2 = dx * dx + dy * dy;
    if (d2 < nearest) {
      nearest = d2;
      slot = s;
    }
    if (d2 < mergeRadius2) break;
  }
  if (!(nearest < mergeRadius2) && slots.count < SLOTS) {
    slot = slots.count++;
    slots.e[slot] = 0;
    slots.x[slot] = 0;
    slots.y[slot] = 0;
    slots.ax[slot] = x;
    slots.ay[slot] = y;
  }
  slots.e[slot] += energy;
  slots.x[slot] += energy * x;
  slots.y[slot] += energy * y;
}

/** Queues the gathered impacts as events and frees their slots. */
export function flushImpacts(state: SimState): void {
  const { e, x, y, count } = IMPACT_SLOTS;
  for (let s = 0; s < count && state.eventCount < LAST_EVENT; s++) {
    if (e[s] > 0) state.pushEvent(SIM_EVENT.IMPACT, x[s] / e[s], y[s] / e[s], e[s]);
  }
  IMPACT_SLOTS.count = 0;
}
