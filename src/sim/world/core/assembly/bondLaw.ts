// What a bond under load does beyond pulling: it flows, heats, takes damage and breaks. As `kernels/bondLaw.ts`.
import { heatPair, stampChunks } from "../../../state/chunks";
import { StateViews } from "../../../state/stateViews";
import {
  COHESIVE_FLOOR,
  COHESIVE_MIN_SPAN,
  COMPRESSION_BANK,
  COMPRESSION_HEAT_BLEND,
  LEAST_CONF,
  PLASTIC_HEAT,
  REST_FLOOR,
  SOFTENING_FLOOR,
} from "../../kernels/lawNumbers";
import { BondPass } from "../../kernels/passes";
import { addStaticCandidate } from "./chunks";

function criticalOpening(dc: f64, d0: f64): f64 {
  return Math.max(dc, COHESIVE_MIN_SPAN * d0);
}

export function tensileStiffness(state: StateViews, b: i32, material: i32): f64 {
  const left = 1 - state.bDmg[b];
  return state.bmK[material] * Math.max(left, COHESIVE_FLOOR);
}

export function loadBond<Effects>(state: StateViews, params: BondPass, effects: Effects, b: i32, opening: f64): void {
  const strain = flow(state, params, effects, b, opening);
  state.bPlastic[b] = strain;
  const material = state.bMat[b];
  const most = state.bmBrittle[material] !== 0 ? 0.25 : 0.06;
  const damage = state.bDmg[b] + Math.min(damageGrowth(state, params, b, opening), most);
  state.bDmg[b] = damage;
  if (damage >= 1) params.breaksDmg += 1;
  else if (strain > state.bmDuct[material]) params.breaksDuct += 1;
  else return;
  breakBond(state, params, effects, b);
}

function flow<Effects>(state: StateViews, params: BondPass, effects: Effects, b: i32, opening: f64): f64 {
  const bRest = state.bRest;
  const material = state.bMat[b];
  const i = state.bI[b];
  const j = state.bJ[b];
  const k = state.bmK[material];
  const ductile = state.bmBrittle[material] === 0;
  const force = k * opening * state.bmShare[material];
  const strength = state.bScale[b];
  const warmth = 0.5 * (state.temp[i] + state.temp[j] - 2 * params.ambient);
  const thermal = softening(warmth, state.bmMelting[material]);
  const strain = state.bPlastic[b];
  const limit = state.bmFy[material] * strength * thermal * (1 + params.hardening * Math.abs(strain));
  const rest = bRest[b];
  if (force > limit) {
    const grown = (force - limit) / k;
    bRest[b] = rest + grown;
    effects.heat(state, params, b, PLASTIC_HEAT * params.heatBoost * limit * grown);
    return strain + grown / rest;
  }
  if (!(force < -limit)) return strain;
  const shrunk = Math.max((force + limit) / k, REST_FLOOR * params.h - rest);
  if (!(shrunk < 0)) return strain;
  bRest[b] = rest + shrunk;
  const inert = state.matEnergy[state.matId[i]] === 0 && state.matEnergy[state.matId[j]] === 0;
  const resisting =
    ductile && inert
      ? Math.min(limit - COMPRESSION_HEAT_BLEND * (force + limit), state.bmFc[material] * strength)
      : limit;
  effects.heat(state, params, b, -PLASTIC_HEAT * params.heatBoost * resisting * shrunk);
  return Math.max(strain + shrunk / rest, -COMPRESSION_BANK * state.bmDuct[material]);
}

function softening(warmth: f64, melting: f64): f64 {
  const left = 1 - warmth / melting;
  return left > SOFTENING_FLOOR ? Math.min(left, 1) : SOFTENING_FLOOR;
}

export function giveHeat(state: StateViews, params: BondPass, b: i32, heat: f64): void {
  if (!(params.plasticWork < params.heatBudget)) return;
  heatPair(state, state.bI[b], state.bJ[b], heat);
  params.plasticWork += heat;
}

function damageGrowth(state: StateViews, params: BondPass, b: i32, opening: f64): f64 {
  const material = state.bMat[b];
  if (state.bmDc[material] > 0) return Math.max(cohesiveDamage(state, params, b, opening) - state.bDmg[b], 0);
  const conf = Math.max(params.forceConf, LEAST_CONF);
  const strength = state.bScale[b] * (1 - 0.75 * state.bDmg[b]);
  const time = (state.bmBrittle[material] === 2 ? params.damageDt / conf : params.damageDt) / state.bmTau[material];
  const tensile = state.bmTears[material] * strength;
  const force = state.bmK[material] * opening * state.bmShare[material];
  if (force > tensile) return overload(force / tensile) * time;
  const crush = state.bmCrushes[material] * strength;
  return -force > crush ? overload(-force / crush) * time : 0;
}

function overload(ratio: f64): f64 {
  return (ratio - 1) * (ratio - 1);
}

function cohesiveDamage(state: StateViews, params: BondPass, b: i32, opening: f64): f64 {
  const forceConf = params.forceConf;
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

function breakBond<Effects>(state: StateViews, params: BondPass, effects: Effects, b: i32): void {
  const bondCount = state.bondCount;
  const damage = state.damage;
  const material = state.bMat[b];
  const i = state.bI[b];
  const j = state.bJ[b];
  state.bState[b] = 0;
  bondCount[i]--;
  bondCount[j]--;
  damage[i] += 1.0 / 6;
  damage[j] += 1.0 / 6;
  stampChunks(state, <i32>params.renderFrame, i, j);
  params.breaks += 1;
  const limit = state.bmFt[material] * state.bScale[b];
  const elastic = limit / state.bmK[material];
  const dc = state.bmDc[material];
  effects.broken(state, params, b, 0.5 * limit * (dc > 0 ? criticalOpening(dc, elastic) : elastic));
}

/** Bares the ends of a broken bond, and adds the break to the substep's totals. */
export function bookBreak(state: StateViews, params: BondPass, b: i32, energy: f64): void {
  const i = state.bI[b];
  addStaticCandidate(state, params, i);
  addStaticCandidate(state, params, state.bJ[b]);
  params.bx += state.posX[i];
  params.by += state.posY[i];
  params.fractureEnergy += energy;
}
