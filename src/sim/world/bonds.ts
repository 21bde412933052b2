// The springs of the lattice: bonds pull their particles to their rest lengths, flow, take damage and break.
import { envKnob } from "../../envKnob";
import { PARTICLE_FLAGS } from "../state/codes";
import type { BondParams, BondStats } from "../state/kernelRecords";
import type { SimState } from "../state/SimState";
import { heatPair } from "./contacts";
import { STEP_LIMIT } from "./integrate";

/** Growth of the tensile damage threshold of ductile bonds with their ductility. */
export const BOND_SPALL = 8.5;

/** Growth, per extra pass, of the correction below which masonry chunks sit the pass out. */
export const STONE_STEP = envKnob("TARVEX_DEGRAU", 2);

/** Corrections and extensions below this share of the lattice spacing don't matter. */
const TOLERANCE = 1e-4;
/** A rest length never flows below this share of the lattice spacing. */
const REST_FLOOR = 0.65;
/** Least stiffness share of a damaged cohesive bond in tension. */
const COHESIVE_FLOOR = 0.05;
/** The critical opening of a cohesive bond is at least this many times its elastic opening. */
const COHESIVE_MIN_SPAN = 1.5;
/** Below this confidence in the force, the plastic force of ductile bonds is scaled down. */
const SLOW_PHASE_CONF = 0.15;
/** Tensile damage threshold of ductile bonds that have no ductility, in tensile limits. */
const SPALL_BASE = 1.2;
/** Compression banks at most this share of the ductility for a later pull. */
const COMPRESSION_BANK = 0.5;
/** Blend of applied and yield force in the heat of compressive flow. */
const COMPRESSION_HEAT_BLEND = 0.5;
/** How much more tension brittle bonds stand while the force isn't resolved. */
const BRITTLE_TENSION_GAIN = 3;
/** Share of the plastic work that turns into heat. */
const PLASTIC_HEAT = 0.9;
/** Forces within this share of the limits skip the inelastic tests. */
const QUIET_SHARE = 0.24;
/** Heat leaves a bond at least this share of its yield force. */
const SOFTENING_FLOOR = 0.02;
/** Least confidence in the force that limits are divided by. */
const LEAST_CONF = 1e-3;
/** Strain below which both particles count as compressed. */
const COMPRESSED_STRAIN = -0.15;

export function newBondStats(): BondStats {
  return {
    breaks: 0,
    bx: 0,
    by: 0,
    plasticWork: 0,
    fractureEnergy: 0,
    elastic: 0,
    breaksDuct: 0,
    breaksDmg: 0,
  };
}

/** What the solver needs of each bond material at one step length and ambient temperature. */
export interface BondConstants {
  dt: number;
  ambient: number;
  /** Compliance 1 / (dt² k), 1/kg. */
  readonly compl: Float64Array;
  /** Damping over the step, at most 2, and the share of a bond's stretching that it takes out. */
  readonly dr: Float64Array;
  readonly g: Float64Array;
  /** Melting temperature above ambient, K. */
  readonly tmta: Float64Array;
  /** 1 when small forces need no inelastic tests. */
  readonly quiet: Uint8Array;
  /** The forces that count as small, N, before the bond's strength scale. */
  readonly ft24: Float64Array;
  readonly fc24: Float64Array;
}

const constantsOf = new WeakMap<Float32Array, BondConstants>();

/** The constants of a state's bond materials, kept until the step length or the ambient temperature changes. */
export function bondConstants(state: SimState, dt: number, ambient: number): BondConstants {
  const { bmK, bmFt, bmFc, bmDuct, bmDamp, bmTm, bmDc, bmBrittle } = state;
  let kept = constantsOf.get(bmK);
  if (kept === undefined) {
    kept = newConstants(bmK.length);
    constantsOf.set(bmK, kept);
  }
  if (kept.dt === dt && kept.ambient === ambient) return kept;
  kept.dt = dt;
  kept.ambient = ambient;
  for (let m = 0; m < bmK.length; m++) {
    const dr = Math.min(bmDamp[m] * dt, 2);
    kept.compl[m] = 1 / (dt * dt * bmK[m]);
    kept.dr[m] = dr;
    kept.g[m] = dr / (1 + dr);
    kept.tmta[m] = bmTm[m] - ambient;
    kept.quiet[m] = kept.tmta[m] > 0 && bmDuct[m] >= 0 && (!(bmDc[m] > 0) || bmBrittle[m] !== 0) ? 1 : 0;
    kept.ft24[m] = QUIET_SHARE * bmFt[m];
    kept.fc24[m] = bmBrittle[m] !== 0 ? -QUIET_SHARE * bmFc[m] : Number.NEGATIVE_INFINITY;
  }
  return kept;
}

function newConstants(count: number): BondConstants {
  return {
    dt: Number.NaN,
    ambient: Number.NaN,
    compl: new Float64Array(count),
    dr: new Float64Array(count),
    g: new Float64Array(count),
    tmta: new Float64Array(count),
    quiet: new Uint8Array(count),
    ft24: new Float64Array(count),
    fc24: new Float64Array(count),
  };
}

/** The critical opening of a cohesive bond, m, given its material's and its own elastic opening. */
export function criticalOpening(dc: number, d0: number): number {
  return Math.max(dc, COHESIVE_MIN_SPAN * d0);
}

/** The correction, m, that lets a masonry chunk take part in an extra pass. */
export function stoneThreshold(state: SimState, level: number): number {
  return Math.max(TOLERANCE * state.h, 0.02 * state.prevCorrMax * STONE_STEP ** level);
}

/** Solves the bonds of one colour (0 to 5) over the awake chunks; `final` marks the last pass of the substep. */
export function solveBondDirection(
  state: SimState,
  dt: number,
  colour: number,
  stats: BondStats,
  params: BondParams,
  final: boolean,
): void {
  const count = final ? gatherRanges(state, colour, -1, -1) : gatherLoadedRanges(state, colour, params.extraLevel);
  if (count === 0) return;
  if (state.wasm) state.wasm.sweep(state, dt, count, stats, params, final);
  else if (final) sweepBonds(state, dt, count, stats, params);
  else state.bondsVisited += relaxBonds(state, dt, 0, count, params.ambient);
}

/** Extra passes only visit chunks that moved much in the substep before. */
function gatherLoadedRanges(state: SimState, colour: number, level: number): number {
  const threshold = Math.max(TOLERANCE * state.h, 0.02 * state.prevCorrMax);
  return gatherRanges(state, colour, threshold, stoneThreshold(state, level));
}

/**
 * Lists the bonds of one colour that the awake chunks have to solve: their own, and those that reach in from other
 * chunks. Returns the number of ranges.
 */
function gatherRanges(state: SimState, colour: number, threshold: number, stone: number): number {
  const { chunkActive, chunkPrevCorr, stoneChunk, bondRange, inBondRange, numChunks } = state;
  let count = 0;
  for (let c = 0; c < numChunks; c++) {
    if (chunkActive[c] === 0) continue;
    if (chunkPrevCorr[c] < (stoneChunk !== null && stoneChunk[c] !== 0 ? stone : threshold)) continue;
    const bucket = colour * numChunks + c;
    count = addRange(state, count, bondRange[bucket], bondRange[bucket + 1], 0);
    count = addRange(state, count, inBondRange[bucket], inBondRange[bucket + 1], 1);
  }
  return count;
}

function addRange(state: SimState, at: number, start: number, end: number, list: number): number {
  if (start === end) return at;
  state.rangeStart[at] = start;
  state.rangeEnd[at] = end;
  state.rangeList[at] = list;
  return at + 1;
}

/**
 * Draws bonds towards their rest lengths by stiffness alone: the ranges `from` up to but without `to` of the state's
 * range list. Returns the number of bond slots visited.
 */
export function relaxBonds(state: SimState, dt: number, from: number, to: number, ambient: number): number {
  const { posX, posY, invMass, bI, bJ, bRest, bMat, bState, bmDc } = state;
  const { rangeStart, rangeEnd, rangeList, inBondIdx, chunkOf, chunkActive, h } = state;
  const { compl } = bondConstants(state, dt, ambient);
  const reach = STEP_LIMIT * h;
  const tolerance = TOLERANCE * h;
  let visited = 0;
  for (let r = from; r < to; r++) {
    const reachingIn = rangeList[r] === 1;
    const end = rangeEnd[r];
    visited += end - rangeStart[r];
    for (let slot = rangeStart[r]; slot < end; slot++) {
      const b = reachingIn ? inBondIdx[slot] : slot;
      if (bState[b] === 0) continue;
      const i = bI[b];
      const j = bJ[b];
      // The bond is on the list of its first particle's chunk, too, when that one is awake.
      if (reachingIn && chunkActive[chunkOf[i]] !== 0) continue;
      const dx = posX[i] - posX[j];
      const dy = posY[i] - posY[j];
      const d2 = dx * dx + dy * dy;
      const wi = invMass[i];
      const wj = invMass[j];
      const w = wi + wj;
      if (w === 0 || d2 < 1e-24) continue;
      const length = Math.sqrt(d2);
      const stretch = length - bRest[b];
      if (Math.abs(stretch) < tolerance) continue;
      const material = bMat[b];
      let soft = compl[material];
      if (bmDc[material] > 0 && stretch > 0) soft = 1 / (dt * dt * tensileStiffness(state, b, material));
      let pull = -stretch / (w + soft);
      let lighter = wi;
      if (wj > lighter) lighter = wj;
      if (Math.abs(pull) * lighter > reach) pull = (pull > 0 ? reach : -reach) / lighter;
      const move = pull / length;
      posX[i] += wi * move * dx;
      posY[i] += wi * move * dy;
      posX[j] -= wj * move * dx;
      posY[j] -= wj * move * dy;
    }
  }
  return visited;
}

/** Damage leaves a cohesive bond less and less stiffness against tension, N/m. */
function tensileStiffness(state: SimState, b: number, material: number): number {
  const left = 1 - state.bDmg[b];
  return state.bmK[material] * Math.max(left, COHESIVE_FLOOR);
}

/**
 * The full last pass over the ranges `from` up to but without `to` of the state's range list: besides drawing the bonds,
 * it damps them, and lets them flow, take damage and break.
 */
export function sweepBonds(
  state: SimState,
  dt: number,
  to: number,
  stats: BondStats,
  params: BondParams,
  from = 0,
): void {
  const { posX, posY, prevX, prevY, invMass, temp, bI, bJ, bRest, bScale, bMat, bState, bDmg } = state;
  const { bmK, bmFy, bmDc, bmBrittle, chunkStart, chunkMaxCorr } = state;
  const { rangeStart, rangeEnd, rangeList, inBondIdx, chunkOf, chunkActive, trackStrain, h } = state;
  const { compl, g, tmta, quiet, ft24, fc24 } = bondConstants(state, dt, params.ambient);
  const reach = STEP_LIMIT * h;
  const warm = 2 * params.ambient;
  const calm = params.spall >= 0 && params.hardening >= 0 && params.forceConf <= 1;
  const slowPhase = params.forceConf < SLOW_PHASE_CONF ? params.forceConf / SLOW_PHASE_CONF : 1;
  // Neighbouring bonds mostly share their material: its constants stay here until another one comes.
  let material = -1;
  let k = 0;
  let soft = 0;
  let damping = 0;
  let cohesive = false;
  let forceShare = 1;
  let yieldLimit = 0;
  let tearLimit = 0;
  let crushLimit = 0;
  let melting = 0;
  let quietMax = 0;
  let quietMin = 0;
  let elastic = stats.elastic;
  let farthest = state.diagBondCorr;
  for (let r = from; r < to; r++) {
    const reachingIn = rangeList[r] === 1;
    const end = rangeEnd[r];
    state.bondsVisited += end - rangeStart[r];
    // A chunk's own bonds mostly join two of its particles; none of those that reach in does.
    const home = reachingIn ? -1 : chunkOf[bI[rangeStart[r]]];
    const homeStart = reachingIn ? 0 : chunkStart[home];
    const homeEnd = reachingIn ? 0 : chunkStart[home + 1];
    let homeCorr = 0;
    for (let slot = rangeStart[r]; slot < end; slot++) {
      const b = reachingIn ? inBondIdx[slot] : slot;
      if (bState[b] === 0) continue;
      const i = bI[b];
      const j = bJ[b];
      if (reachingIn && chunkActive[chunkOf[i]] !== 0) continue;
      const xi = posX[i];
      const yi = posY[i];
      const xj = posX[j];
      const yj = posY[j];
      const dx = xi - xj;
      const dy = yi - yj;
      const d2 = dx * dx + dy * dy;
      const wi = invMass[i];
      const wj = invMass[j];
      const w = wi + wj;
      if (w === 0 || d2 < 1e-24) continue;
      if (bMat[b] !== material) {
        material = bMat[b];
        k = bmK[material];
        soft = compl[material];
        damping = g[material];
        cohesive = bmDc[material] > 0;
        forceShare = bmBrittle[material] === 0 ? slowPhase : 1;
        yieldLimit = calm && quiet[material] !== 0 ? bmFy[material] : Number.NEGATIVE_INFINITY;
        tearLimit = tensileLimit(state, material, params);
        crushLimit = compressiveLimit(state, material, params);
        melting = tmta[material];
        quietMax = Math.min(yieldLimit, ft24[material]);
        quietMin = Math.max(-yieldLimit, fc24[material]);
      }

      const length = Math.sqrt(d2);
      const perLength = 1 / length;
      const ux = dx * perLength;
      const uy = dy * perLength;
      const rest = bRest[b];
      const stretch = length - rest;
      let stiffness = k;
      let mobility = w + soft;
      if (cohesive && stretch > 0) {
        stiffness = tensileStiffness(state, b, material);
        mobility = w + 1 / (dt * dt * stiffness);
      }
      let pull = -stretch / mobility;
      let lighter = wi;
      if (wj > lighter) lighter = wj;
      if (Math.abs(pull) * lighter > reach) pull = (pull > 0 ? reach : -reach) / lighter;
      const size = Math.abs(pull);
      const px = prevX[i] - prevX[j];
      const py = prevY[i] - prevY[j];
      // Damping takes back its share of what the bond has lengthened over the substep, this pull included.
      const damped = pull - (damping / w) * (length + w * pull - (px * ux + py * uy));
      posX[i] = xi + wi * damped * ux;
      posY[i] = yi + wi * damped * uy;
      posX[j] = xj - wj * damped * ux;
      posY[j] = yj - wj * damped * uy;

      if (trackStrain) noteStrain(state, i, j, stretch / rest);
      if (stretch < COMPRESSED_STRAIN * rest) markCompressed(state, i, j);

      const corr = size * lighter;
      if (corr > farthest) farthest = corr;
      if (j >= homeStart && j < homeEnd) {
        if (corr > homeCorr) homeCorr = corr;
      } else {
        noteCorrection(state, chunkOf[j], size * wj);
        noteCorrection(state, chunkOf[i], size * wi);
      }

      // The force is that at the start of the substep, before the pulls of this one.
      const opening = Math.sqrt(px * px + py * py) - rest;
      elastic += 0.5 * (cohesive && opening > 0 ? stiffness : k) * opening * opening;
      const force = k * opening * forceShare;
      const strength = bScale[b];
      const heat = temp[i] + temp[j];
      if (force <= quietMax * strength && force >= quietMin * strength && heat <= warm) continue;
      // Most bonds that are warm or under more force hold, too.
      const yields = yieldLimit * strength * (heat > warm ? softening(0.5 * (heat - warm), melting) : 1);
      const whole = strength * (1 - 0.75 * bDmg[b]);
      if (Math.abs(force) <= yields && force <= tearLimit * whole && -force <= crushLimit * whole) continue;
      loadBond(state, b, opening, stats, params);
    }
    if (!reachingIn && homeCorr > chunkMaxCorr[home]) chunkMaxCorr[home] = homeCorr;
  }
  stats.elastic = elastic;
  state.diagBondCorr = farthest;
}

function noteStrain(state: SimState, i: number, j: number, strain: number): void {
  const { minStrain, maxStrain } = state;
  if (strain < minStrain[i]) minStrain[i] = strain;
  if (strain < minStrain[j]) minStrain[j] = strain;
  if (strain > maxStrain[i]) maxStrain[i] = strain;
  if (strain > maxStrain[j]) maxStrain[j] = strain;
}

/** Compressed particles become contact candidates for this substep. */
function markCompressed(state: SimState, i: number, j: number): void {
  const { flags } = state;
  flags[i] |= PARTICLE_FLAGS.COMPRESSED;
  flags[j] |= PARTICLE_FLAGS.COMPRESSED;
  stampChunks(state, i, j);
}

function stampChunks(state: SimState, i: number, j: number): void {
  const { chunkStamp, chunkOf, renderFrame } = state;
  chunkStamp[chunkOf[i]] = renderFrame;
  chunkStamp[chunkOf[j]] = renderFrame;
}

/** A pull that reaches a sleeping chunk wakes it. */
function noteCorrection(state: SimState, chunk: number, corr: number): void {
  if (corr > state.chunkMaxCorr[chunk]) state.chunkMaxCorr[chunk] = corr;
  if (state.chunkActive[chunk] !== 0) return;
  state.chunkStamp[chunk] = state.renderFrame;
  if (corr > TOLERANCE * state.h) state.wakeChunk(chunk);
}

/** Lets a loaded bond flow and take damage, given its extension at the start of the substep, m. */
function loadBond(state: SimState, b: number, opening: number, stats: BondStats, params: BondParams): void {
  const strain = flow(state, b, opening, stats, params);
  state.bPlastic[b] = strain;
  const material = state.bMat[b];
  const most = state.bmBrittle[material] !== 0 ? 0.25 : 0.06;
  const damage = state.bDmg[b] + Math.min(damageGrowth(state, b, opening, params), most);
  state.bDmg[b] = damage;
  if (damage >= 1) stats.breaksDmg++;
  else if (strain > state.bmDuct[material]) stats.breaksDuct++;
  else return;
  breakBond(state, b, stats);
}

/** Lengthens or shortens the rest length of a bond beyond its yield force; returns its plastic strain. */
function flow(state: SimState, b: number, opening: number, stats: BondStats, params: BondParams): number {
  const { bI, bJ, bRest, temp, matId, matEnergy } = state;
  const { ambient, forceConf } = params;
  const material = state.bMat[b];
  const i = bI[b];
  const j = bJ[b];
  const k = state.bmK[material];
  const ductile = state.bmBrittle[material] === 0;
  const force = k * opening * (ductile && forceConf < SLOW_PHASE_CONF ? forceConf / SLOW_PHASE_CONF : 1);
  const strength = state.bScale[b];
  const thermal = softening(0.5 * (temp[i] + temp[j] - 2 * ambient), state.bmTm[material] - ambient);
  const strain = state.bPlastic[b];
  const limit = state.bmFy[material] * strength * thermal * (1 + params.hardening * Math.abs(strain));
  const rest = bRest[b];
  if (force > limit) {
    const grown = (force - limit) / k;
    bRest[b] = rest + grown;
    giveHeat(state, i, j, PLASTIC_HEAT * params.heatBoost * limit * grown, stats, params.heatBudget);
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
  giveHeat(state, i, j, -PLASTIC_HEAT * params.heatBoost * resisting * shrunk, stats, params.heatBudget);
  return Math.max(strain + shrunk / rest, -COMPRESSION_BANK * state.bmDuct[material]);
}

/** The share of its yield force that heat leaves a bond, given how far it and its melting point are above ambient, K. */
function softening(warmth: number, melting: number): number {
  const left = 1 - warmth / melting;
  return left > SOFTENING_FLOOR ? Math.min(left, 1) : SOFTENING_FLOOR;
}

/** Shares plastic heat, J, between two particles while the substep has some to give. */
function giveHeat(state: SimState, i: number, j: number, heat: number, stats: BondStats, budget: number): void {
  if (!(stats.plasticWork < budget)) return;
  heatPair(state, i, j, heat);
  stats.plasticWork += heat;
}

/** How much the load would add to the damage of a bond. */
function damageGrowth(state: SimState, b: number, opening: number, params: BondParams): number {
  const { bmK, bmTau, bmBrittle } = state;
  const material = state.bMat[b];
  if (state.bmDc[material] > 0) return Math.max(cohesiveDamage(state, b, opening, params) - state.bDmg[b], 0);
  const { forceConf } = params;
  const kind = bmBrittle[material];
  const conf = Math.max(forceConf, LEAST_CONF);
  const strength = state.bScale[b] * (1 - 0.75 * state.bDmg[b]);
  const time = (kind === 2 ? params.damageDt / conf : params.damageDt) / bmTau[material];
  const tensile = tensileLimit(state, material, params) * strength;
  const force = bmK[material] * opening;
  const slowed = kind === 0 && forceConf < SLOW_PHASE_CONF ? (force * forceConf) / SLOW_PHASE_CONF : force;
  if (slowed > tensile) return overload(slowed / tensile) * time;
  const crush = compressiveLimit(state, material, params) * strength;
  return -force > crush ? overload(-force / crush) * time : 0;
}

/** The tension, N, beyond which whole bonds of a material take damage. */
function tensileLimit(state: SimState, material: number, { spall, forceConf }: BondParams): number {
  const limit = state.bmFt[material];
  const kind = state.bmBrittle[material];
  if (kind === 0) return limit * (SPALL_BASE + spall * state.bmDuct[material]);
  if (kind === 2 || state.bmDc[material] > 0) return limit / Math.max(forceConf, LEAST_CONF);
  return limit * (1 + BRITTLE_TENSION_GAIN * (1 - forceConf));
}

/** The pressure, N, beyond which they do. */
function compressiveLimit(state: SimState, material: number, { forceConf }: BondParams): number {
  const limit = state.bmFc[material];
  const kind = state.bmBrittle[material];
  if (kind === 0) return Number.POSITIVE_INFINITY;
  return kind === 2 || state.bmDc[material] > 0 ? limit / Math.max(forceConf, LEAST_CONF) : limit;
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

function breakBond(state: SimState, b: number, stats: BondStats): void {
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
  state.addStaticCandidate(i);
  state.addStaticCandidate(j);
  stats.breaks++;
  stats.bx += state.posX[i];
  stats.by += state.posY[i];
  const limit = state.bmFt[material] * state.bScale[b];
  const elastic = limit / bmK[material];
  const dc = state.bmDc[material];
  stats.fractureEnergy += 0.5 * limit * (dc > 0 ? criticalOpening(dc, elastic) : elastic);
}
