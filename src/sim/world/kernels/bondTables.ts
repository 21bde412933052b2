// Works out what the bonds of each material are like in a substep, once for all that share it.
import type { SimState } from "../../state/SimState";
import { LEAST_CONF, SLOW_PHASE_CONF } from "./lawNumbers";

/** Tensile damage threshold of ductile bonds that have no ductility, in tensile limits. */
const SPALL_BASE = 1.2;
/** Its growth with their ductility. */
const SPALL_GAIN = 8.5;
/** How much more tension brittle bonds stand while the force isn't resolved. */
const BRITTLE_TENSION_GAIN = 3;
/**
 * Below this confidence, brittle bonds stand as much more as the passes lag: in the long steps of slow matter a soft touch
 * strains them like a blow, and glass would shatter under its own weight.
 */
const SLOW_CONF = 0.25;

/** Fills the tables of the bond materials for this substep. */
export function prepareBonds(state: SimState): void {
  const { bmK, bmFy, bmDuct, bmDamp, bmTm, bmDc, bmBrittle } = state;
  const { dt, ambient, forceConf } = state.pass;
  const slowPhase = forceConf < SLOW_PHASE_CONF ? forceConf / SLOW_PHASE_CONF : 1;
  for (let m = 0; m < bmK.length; m++) {
    const damping = Math.min(bmDamp[m] * dt, 2);
    const melting = bmTm[m] - ambient;
    const quiet = melting > 0 && bmDuct[m] >= 0 && (!(bmDc[m] > 0) || bmBrittle[m] !== 0);
    state.bmSoft[m] = 1 / (dt * dt * bmK[m]);
    state.bmDrag[m] = damping / (1 + damping);
    state.bmMelting[m] = melting;
    state.bmShare[m] = bmBrittle[m] === 0 ? slowPhase : 1;
    state.bmHolds[m] = quiet ? bmFy[m] : Number.NaN;
    state.bmTears[m] = tensileLimit(state, m, forceConf);
    state.bmCrushes[m] = compressiveLimit(state, m, forceConf);
  }
}

function tensileLimit(state: SimState, material: number, forceConf: number): number {
  const limit = state.bmFt[material];
  if (state.bmBrittle[material] === 0) return limit * (SPALL_BASE + SPALL_GAIN * state.bmDuct[material]);
  const strength = limit / loadShare(state, material, forceConf);
  return alwaysLags(state, material) ? strength : strength * (1 + BRITTLE_TENSION_GAIN * (1 - forceConf));
}

function compressiveLimit(state: SimState, material: number, forceConf: number): number {
  if (state.bmBrittle[material] === 0) return Number.POSITIVE_INFINITY;
  return state.bmFc[material] / loadShare(state, material, forceConf);
}

/** The share of a brittle bond's force that is load; the rest is the lag of the passes. */
function loadShare(state: SimState, material: number, forceConf: number): number {
  const conf = Math.max(forceConf, LEAST_CONF);
  return alwaysLags(state, material) ? conf : Math.min(conf / SLOW_CONF, 1);
}

/** Brittle metals, and what opens slowly, allow for any lag. */
function alwaysLags({ bmBrittle, bmDc }: SimState, material: number): boolean {
  return bmBrittle[material] === 2 || bmDc[material] > 0;
}
