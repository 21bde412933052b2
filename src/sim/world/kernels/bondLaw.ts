// What a bond under load does beyond pulling: it flows, heats, takes damage and breaks.
import { heatPair } from "../../state/chunks";
import type { BondParams, BondStats } from "../../state/kernelRecords";
import type { SimState } from "../../state/SimState";
import {
  COHESIVE_FLOOR,
  COHESIVE_MIN_SPAN,
  COMPRESSION_BANK,
  COMPRESSION_HEAT_BLEND,
  LEAST_CONF,
  PLASTIC_HEAT,
  REST_FLOOR,
  SOFTENING_FLOOR,
} from "./lawNumbers";

/**
 * What bonds do in the final pass beyond moving, stretching and breaking: it depends on what other bonds did before.
 * Threads that share the pass write it down in this place, for a replay in the order of one thread.
 */
export interface BondEffects {
  /** A correction, m, reached a particle of the chunk. */
  correct(state: SimState, chunk: number, corr: number): void;
  /** Plastic flow gives heat, J. */
  heat(state: SimState, b: number, heat: number, stats: BondStats, budget: number): void;
  /** The bond is broken; it took this energy, J. */
  broken(state: SimState, b: number, energy: number, stats: BondStats): void;
}

/** The critical opening of a cohesive bond, m, given its material's and its own elastic opening. */
export function criticalOpening(dc: number, d0: number): number {
  return Math.max(dc, COHESIVE_MIN_SPAN * d0);
}

/** Damage leaves a cohesive bond less and less stiffness against tension, N/m. */
export function tensileStiffness(state: SimState, b: number, material: number): number {
  const left = 1 - state.bDmg[b];
  return state.bmK[material] * Math.max(left, COHESIVE_FLOOR);
}

/** Lets a loaded bond flow and take damage, given its extension at the start of the substep, m. */
export function loadBond(
  state: SimState,
  b: number,
  opening: number,
  stats: BondStats,
  params: BondParams,
  effects: BondEffects,
): void {
  const strain = flow(state, b, opening, stats, params, effects);
  state.bPlastic[b] = strain;
  const material = state.bMat[b];
  const most = state.bmBrittle[material] !== 0 ? 0.25 : 0.06;
  const damage = state.bDmg[b] + Math.min(damageGrowth(state, b, opening, params), most);
  state.bDmg[b] = damage;
  if (damage >= 1) stats.breaksDmg++;
  else if (strain > state.bmDuct[material]) stats.breaksDuct++;
  else return;
  breakBond(state, b, stats, effects);
}

/** Lengthens or shortens the rest length of a bond beyond its yield force; returns its plastic strain. */
function flow(
  state: SimState,
  b: number,
  opening: number,
  stats: BondStats,
  params: BondParams,
  effects: BondEffects,
): number {
  const { bI, bJ, bRest, temp, matId, matEnergy } = state;
  const material = state.bMat[b];
  const i = bI[b];
  const j = bJ[b];
  const k = state.bmK[material];
  const ductile = state.bmBrittle[material] === 0;
  const force = k * opening * state.bmShare[material];
  const strength = state.bScale[b];
  const thermal = softening(0.5 * (temp[i] + temp[j] - 2 * params.ambient), state.bmMelting[material]);
  const strain = state.bPlastic[b];
  const limit = state.bmFy[material] * strength * thermal * (1 + params.hardening * Math.abs(strain));
  const rest = bRest[b];
  if (force > limit) {
    const grown = (force - limit) / k;
    bRest[b] = rest + grown;
    effects.heat(state, b, PLASTIC_HEAT * params.heatBoost * limit * grown, stats, params.heatBudget);
    return strain + grown / rest;
  }
  if (!(force < -limit)) return strain;
  const shrunk = Math.max((force + limit) / k, REST_FLOOR * state.h - rest);
  if (!(shrunk < 0)) return strain;
  bRest[b] = rest + shrunk;
  const inert = matEnergy[matId[i]] === 0 && matEnergy[matId[j]] === 0;
  const resisting =
    ductile && inert
      ? Math.min(limit - COMPRESSION_HEAT_BLEND * (force + limit), state.bmFc[material] * strength)
      : limit;
  effects.heat(state, b, -PLASTIC_HEAT * params.heatBoost * resisting * shrunk, stats, params.heatBudget);
  return Math.max(strain + shrunk / rest, -COMPRESSION_BANK * state.bmDuct[material]);
}

/** The share of its yield force that heat leaves a bond, given how far it and its melting point are above ambient, K. */
function softening(warmth: number, melting: number): number {
  const left = 1 - warmth / melting;
  return left > SOFTENING_FLOOR ? Math.min(left, 1) : SOFTENING_FLOOR;
}

/** Shares plastic heat, J, between the particles of a bond while the substep has some to give. */
export function giveHeat(state: SimState, b: number, heat: number, stats: BondStats, budget: number): void {
  if (!(stats.plasticWork < budget)) return;
  heatPair(state, state.bI[b], state.bJ[b], heat);
  stats.plasticWork += heat;
}

/** How much the load would add to the damage of a bond. */
function damageGrowth(state: SimState, b: number, opening: number, params: BondParams): number {
  const { bmTau, bmBrittle } = state;
  const material = state.bMat[b];
  if (state.bmDc[material] > 0) return Math.max(cohesiveDamage(state, b, opening, params) - state.bDmg[b], 0);
  const { forceConf } = params;
  const kind = bmBrittle[material];
  const conf = Math.max(forceConf, LEAST_CONF);
  const strength = state.bScale[b] * (1 - 0.75 * state.bDmg[b]);
  const time = (kind === 2 ? params.damageDt / conf : params.damageDt) / bmTau[material];
  const tensile = state.bmTears[material] * strength;
  const force = state.bmK[material] * opening * state.bmShare[material];
  if (force > tensile) return overload(force / tensile) * time;
  const crush = state.bmCrushes[material] * strength;
  return -force > crush ? overload(-force / crush) * time : 0;
}

function overload(ratio: number): number {
  return (ratio - 1) * (ratio - 1);
}

/** The damage that an opened or crushed cohesive bond has earned: its traction falls in a straight line to 0. */
function cohesiveDamage(state: SimState, b: number, opening: number, params: BondParams): number {
  const { forceConf } = params;
  const material = state.bMat[b];
  const k = state.bmK[material];
  const open = opening * (forceConf < 1 ? Math.max(forceConf, LEAST_CONF) : 1);
  const limit = (open > 0 ? state.bmFt[material] : state.bmFc[material]) * state.bScale[b];
  const elastic = limit / k;
  const way = Math.abs(open);
  if (!(way > elastic)) return 0;
  const span = open > 0 ? criticalOpening(state.bmDc[material], elastic) - elastic : 2 * elastic;
  const gone = (way - elastic) / span;
  return gone >= 1 ? 1 : 1 - (limit * (1 - gone)) / (k * way);
}

function breakBond(state: SimState, b: number, stats: BondStats, effects: BondEffects): void {
  const { bondCount, damage, bmK } = state;
  const material = state.bMat[b];
  const i = state.bI[b];
  const j = state.bJ[b];
  state.bState[b] = 0;
  bondCount[i]--;
  bondCount[j]--;
  damage[i] += 1 / 6;
  damage[j] += 1 / 6;
  stampChunks(state, i, j);
  stats.breaks++;
  const limit = state.bmFt[material] * state.bScale[b];
  const elastic = limit / bmK[material];
  const dc = state.bmDc[material];
  effects.broken(state, b, 0.5 * limit * (dc > 0 ? criticalOpening(dc, elastic) : elastic), stats);
}

/** Bares the ends of a broken bond, and adds the break to the substep's totals. */
export function bookBreak(state: SimState, b: number, energy: number, stats: BondStats): void {
  const i = state.bI[b];
  state.addStaticCandidate(i);
  state.addStaticCandidate(state.bJ[b]);
  stats.bx += state.posX[i];
  stats.by += state.posY[i];
  stats.fractureEnergy += energy;
}

export function stampChunks(state: SimState, i: number, j: number): void {
  const { chunkStamp, chunkOf, renderFrame } = state;
  chunkStamp[chunkOf[i]] = renderFrame;
  chunkStamp[chunkOf[j]] = renderFrame;
}
