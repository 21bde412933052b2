// What a bond under load does beyond pulling: it flows, heats, takes damage and breaks. The compiled core reads this
// file, too.
import { heatPair, stampChunks, wakeChunk } from "../../state/chunks";
import { PARTICLE_FLAGS } from "../../state/codes";
import type { StateViews } from "../../state/stateViews";
import {
  BREAK_DAMAGE,
  COHESIVE_FLOOR,
  COHESIVE_MIN_SPAN,
  COMPRESSION_BANK,
  COMPRESSION_HEAT_BLEND,
  HARDENING,
  LEAST_CONF,
  PLASTIC_HEAT,
  REST_FLOOR,
  SOFTENING_FLOOR,
  TOLERANCE,
} from "./lawNumbers";

/**
 * What bonds do in the final pass beyond moving, stretching and breaking: it depends on what other bonds did before.
 * Threads that share the pass write it down in this place, for a replay in the order of one thread.
 */
export interface BondEffects {
  /** A correction, m, reached a particle of the chunk. */
  correct(state: StateViews, chunk: i32, corr: number): void;
  /** Plastic flow gives heat, J. */
  heat(state: StateViews, b: i32, heat: number): void;
  /** The bond is broken; it took this energy, J. */
  broken(state: StateViews, b: i32, energy: number): void;
}

/** The critical opening of a cohesive bond, m, given its material's and its own elastic opening. */
function criticalOpening(dc: number, d0: number): number {
  return Math.max(dc, COHESIVE_MIN_SPAN * d0);
}

/** Damage leaves a cohesive bond less and less stiffness against tension, N/m. */
export function tensileStiffness(state: StateViews, b: i32, material: i32): number {
  const left = 1 - state.bDmg[b];
  return state.bmK[material] * Math.max(left, COHESIVE_FLOOR);
}

/** The bond is on no other list of this pass: the chunk of its first particle sleeps. */
export function reachesIn(state: StateViews, b: i32): boolean {
  return state.chunkActive[state.chunkOf[state.bI[b]]] === 0;
}

/** Lets a loaded bond flow and take damage, given its extension at the start of the substep, m. */
export function loadBond<Effects extends BondEffects>(
  state: StateViews,
  effects: Effects,
  b: i32,
  opening: number,
): void {
  const strain = flow(state, effects, b, opening);
  state.bPlastic[b] = strain;
  const material = state.bMat[b];
  const most = state.bmBrittle[material] !== 0 ? 0.25 : 0.06;
  const damage = state.bDmg[b] + Math.min(damageGrowth(state, b, opening), most);
  state.bDmg[b] = damage;
  if (damage >= 1 || strain > state.bmDuct[material]) breakBond(state, effects, b);
}

/** Cast iron and its like: a pull cracks them, but pressure makes them flow. */
function isBrittleMetal(state: StateViews, material: i32): boolean {
  return state.bmBrittle[material] === 2;
}

/** Lengthens or shortens the rest length of a bond beyond its yield force; returns its plastic strain. */
function flow<Effects extends BondEffects>(state: StateViews, effects: Effects, b: i32, opening: number): number {
  const pass = state.pass;
  const bRest = state.bRest;
  const material = state.bMat[b];
  const i = state.bI[b];
  const j = state.bJ[b];
  const k = state.bmK[material];
  const ductile = state.bmBrittle[material] === 0;
  const force = k * opening * state.bmShare[material];
  const strength = state.bScale[b];
  const warmth = 0.5 * (state.temp[i] + state.temp[j] - 2 * pass.ambient);
  const thermal = softening(warmth, state.bmMelting[material]);
  const strain = state.bPlastic[b];
  const yields = isBrittleMetal(state, material) ? state.bmCrushes[material] : state.bmFy[material];
  const limit = yields * strength * thermal * (1 + HARDENING * Math.abs(strain));
  const rest = bRest[b];
  if (force > limit && ductile) {
    const grown = (force - limit) / k;
    bRest[b] = rest + grown;
    effects.heat(state, b, PLASTIC_HEAT * pass.heatBoost * limit * grown);
    return strain + grown / rest;
  }
  if (!(force < -limit)) return strain;
  const shrunk = Math.max((force + limit) / k, REST_FLOOR * pass.h - rest);
  if (!(shrunk < 0)) return strain;
  bRest[b] = rest + shrunk;
  const inert = state.matEnergy[state.matId[i]] === 0 && state.matEnergy[state.matId[j]] === 0;
  const resisting =
    ductile && inert
      ? Math.min(limit - COMPRESSION_HEAT_BLEND * (force + limit), state.bmFc[material] * strength)
      : limit;
  effects.heat(state, b, -PLASTIC_HEAT * pass.heatBoost * resisting * shrunk);
  return Math.max(strain + shrunk / rest, -COMPRESSION_BANK * state.bmDuct[material]);
}

/** The share of its yield force that heat leaves a bond, given how far it and its melting point are above ambient, K. */
function softening(warmth: number, melting: number): number {
  const left = 1 - warmth / melting;
  return left > SOFTENING_FLOOR ? Math.min(left, 1) : SOFTENING_FLOOR;
}

/** Shares plastic heat, J, between the particles of a bond while the substep has some to give. */
export function giveHeat(state: StateViews, b: i32, heat: number): void {
  const stats = state.bondStats;
  if (!(stats.plasticWork < state.pass.heatBudget)) return;
  heatPair(state, state.bI[b], state.bJ[b], heat);
  stats.plasticWork += heat;
}

/** How much the load would add to the damage of a bond. */
function damageGrowth(state: StateViews, b: i32, opening: number): number {
  const pass = state.pass;
  const material = state.bMat[b];
  const metal = isBrittleMetal(state, material);
  if (metal && opening < 0) return 0;
  if (state.bmDc[material] > 0) return Math.max(cohesiveDamage(state, b, opening) - state.bDmg[b], 0);
  const conf = Math.max(pass.forceConf, LEAST_CONF);
  const strength = state.bScale[b] * (1 - 0.75 * state.bDmg[b]);
  const time = (metal ? pass.damageDt / conf : pass.damageDt) / state.bmTau[material];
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
function cohesiveDamage(state: StateViews, b: i32, opening: number): number {
  const forceConf = state.pass.forceConf;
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

function breakBond<Effects extends BondEffects>(state: StateViews, effects: Effects, b: i32): void {
  const bondCount = state.bondCount;
  const damage = state.damage;
  const material = state.bMat[b];
  const i = state.bI[b];
  const j = state.bJ[b];
  state.bState[b] = 0;
  bondCount[i]--;
  bondCount[j]--;
  damage[i] += BREAK_DAMAGE;
  damage[j] += BREAK_DAMAGE;
  stampChunks(state, i, j);
  const limit = state.bmFt[material] * state.bScale[b];
  const elastic = limit / state.bmK[material];
  const dc = state.bmDc[material];
  effects.broken(state, b, 0.5 * limit * (dc > 0 ? criticalOpening(dc, elastic) : elastic));
}

/** Bares the ends of a broken bond, and adds the break to the substep's totals. */
export function bookBreak(state: StateViews, b: i32, energy: number): void {
  const stats = state.bondStats;
  const i = state.bI[b];
  listBared(state, i);
  listBared(state, state.bJ[b]);
  stats.breaks += 1;
  if (state.bDmg[b] >= 1) stats.breaksDmg += 1;
  else stats.breaksDuct += 1;
  stats.bx += state.posX[i];
  stats.by += state.posY[i];
  stats.fractureEnergy += energy;
}

/** From now on, others can touch the particle. */
function listBared(state: StateViews, particle: i32): void {
  const pass = state.pass;
  const flags = state.flags;
  if ((flags[particle] & PARTICLE_FLAGS.CAND_STATIC) !== 0) return;
  flags[particle] |= PARTICLE_FLAGS.CAND_STATIC;
  state.candStatic[pass.candStaticCount as i32] = particle;
  pass.candStaticCount += 1;
}

/** Compressed particles become contact candidates for this substep. */
export function markCompressed(state: StateViews, i: i32, j: i32): void {
  const flags = state.flags;
  flags[i] |= PARTICLE_FLAGS.COMPRESSED;
  flags[j] |= PARTICLE_FLAGS.COMPRESSED;
  stampChunks(state, i, j);
}

export function noteStrain(state: StateViews, i: i32, j: i32, strain: number): void {
  const minStrain = state.minStrain;
  const maxStrain = state.maxStrain;
  if (strain < minStrain[i]) minStrain[i] = strain;
  if (strain < minStrain[j]) minStrain[j] = strain;
  if (strain > maxStrain[i]) maxStrain[i] = strain;
  if (strain > maxStrain[j]) maxStrain[j] = strain;
}

/** A pull or push that reaches a sleeping chunk wakes it. */
export function noteCorrection(state: StateViews, chunk: i32, corr: number): void {
  const pass = state.pass;
  if (corr > state.chunkMaxCorr[chunk]) state.chunkMaxCorr[chunk] = corr;
  if (state.chunkActive[chunk] !== 0) return;
  state.chunkStamp[chunk] = pass.renderFrame as i32;
  if (corr > TOLERANCE * pass.h) wakeChunk(state, chunk);
}
