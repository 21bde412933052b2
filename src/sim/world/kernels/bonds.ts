// The springs of the lattice: bonds pull their particles towards their rest lengths.
import { envKnob } from "../../../envKnob";
import type { BondParams, BondStats } from "../../state/kernelRecords";
import { BondPass } from "../../state/passes";
import type { SimState } from "../../state/SimState";
import {
  type BondEffects,
  bookBreak,
  correctNow,
  giveHeat,
  loadBond,
  markCompressed,
  noteStrain,
  tensileStiffness,
} from "./bondLaw";
import { prepareBonds } from "./bondTables";
import { COMPRESSED_STRAIN, LEAST_DISTANCE2, SLOW_PHASE_CONF, STEP_LIMIT, TOLERANCE } from "./lawNumbers";

/** Growth of the tensile damage threshold of ductile bonds with their ductility. */
export const BOND_SPALL = 8.5;

/** Growth, per extra pass, of the correction below which masonry chunks sit the pass out. */
export const STONE_STEP = envKnob("TARVEX_DEGRAU", 2);

/** One thread: everything happens in its turn. */
export const AT_ONCE: BondEffects = { correct: correctNow, heat: giveHeat, broken: bookBreak };

const pass = new BondPass();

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

/** The correction, m, that lets a masonry chunk take part in an extra pass. */
function stoneThreshold(state: SimState, level: number): number {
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
  solveRanges(state, dt, listRanges(state, colour, params, final), stats, params, final);
}

/** Lists the bonds of one colour that a pass has to solve; returns the number of ranges. */
export function listRanges(state: SimState, colour: number, params: BondParams, final: boolean): number {
  return final ? gatherRanges(state, colour, -1, -1) : gatherLoadedRanges(state, colour, params.extraLevel);
}

/** Solves the first `count` ranges of the state's range list. */
export function solveRanges(
  state: SimState,
  dt: number,
  count: number,
  stats: BondStats,
  params: BondParams,
  final: boolean,
): void {
  if (count === 0) return;
  prepareBonds(state, dt, params);
  if (state.wasm) state.wasm.sweep(state, dt, count, stats, params, final);
  else if (final) {
    openBonds(pass, state, dt, stats, params);
    sweepBonds(state, pass, 0, count, AT_ONCE);
    closeBonds(pass, state, stats);
  } else state.bondsVisited += relaxBonds(state, dt, 0, count);
}

/** Starts the record of a final bond pass: its totals go on from where they stand. */
export function openBonds(pass: BondPass, state: SimState, dt: number, stats: BondStats, params: BondParams): void {
  pass.dt = dt;
  pass.h = state.h;
  pass.ambient = params.ambient;
  pass.heatBoost = params.heatBoost;
  pass.heatBudget = params.heatBudget;
  pass.hardening = params.hardening;
  pass.damageDt = params.damageDt;
  pass.forceConf = params.forceConf;
  pass.trackStrain = state.trackStrain ? 1 : 0;
  pass.renderFrame = state.renderFrame;
  pass.diagBondCorr = state.diagBondCorr;
  pass.candStaticCount = state.candStaticCount;
  pass.candCapacity = state.candStatic.length;
  pass.bondsVisited = 0;
  pass.breaks = stats.breaks;
  pass.bx = stats.bx;
  pass.by = stats.by;
  pass.plasticWork = stats.plasticWork;
  pass.fractureEnergy = stats.fractureEnergy;
  pass.elastic = stats.elastic;
  pass.breaksDuct = stats.breaksDuct;
  pass.breaksDmg = stats.breaksDmg;
}

export function closeBonds(pass: BondPass, state: SimState, stats: BondStats): void {
  stats.breaks = pass.breaks;
  stats.bx = pass.bx;
  stats.by = pass.by;
  stats.plasticWork = pass.plasticWork;
  stats.fractureEnergy = pass.fractureEnergy;
  stats.elastic = pass.elastic;
  stats.breaksDuct = pass.breaksDuct;
  stats.breaksDmg = pass.breaksDmg;
  state.bondsVisited += pass.bondsVisited;
  state.diagBondCorr = pass.diagBondCorr;
  state.candStaticCount = pass.candStaticCount;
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
export function relaxBonds(state: SimState, dt: number, from: number, to: number): number {
  const { posX, posY, invMass, bI, bJ, bRest, bMat, bState, bmDc, bmSoft } = state;
  const { rangeStart, rangeEnd, rangeList, inBondIdx, chunkOf, chunkActive, h } = state;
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
      if (w === 0 || d2 < LEAST_DISTANCE2) continue;
      const length = Math.sqrt(d2);
      const stretch = length - bRest[b];
      if (Math.abs(stretch) < tolerance) continue;
      const material = bMat[b];
      let soft = bmSoft[material];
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

/**
 * The full last pass over the ranges `from` up to but without `to` of the state's range list: besides drawing the bonds,
 * it damps them, and lets them flow, take damage and break.
 */
export function sweepBonds(state: SimState, pass: BondPass, from: number, to: number, effects: BondEffects): void {
  const { posX, posY, prevX, prevY, invMass, temp, bI, bJ, bRest, bScale, bMat, bState, bDmg } = state;
  const { bmK, bmDc, bmBrittle, bmSoft, bmDrag, bmMelting, bmShare, bmHolds, bmTears, bmCrushes, chunkStart } = state;
  const { rangeStart, rangeEnd, rangeList, inBondIdx, chunkOf, chunkActive, trackStrain } = state;
  const { dt } = pass;
  const reach = STEP_LIMIT * pass.h;
  const warm = 2 * pass.ambient;
  const lags = pass.forceConf < SLOW_PHASE_CONF;
  // Neighbouring bonds mostly share their material: its constants stay here until another one comes.
  let material = -1;
  let k = 0;
  let soft = 0;
  let damping = 0;
  let cohesive = false;
  let ductile = false;
  let forceShare = 1;
  let yieldLimit = 0;
  let tearLimit = 0;
  let crushLimit = 0;
  let melting = 0;
  let elastic = pass.elastic;
  let farthest = pass.diagBondCorr;
  for (let r = from; r < to; r++) {
    const reachingIn = rangeList[r] === 1;
    const end = rangeEnd[r];
    pass.bondsVisited += end - rangeStart[r];
    // A chunk's own bonds mostly join two of its particles; none of those that reach in does.
    const home = reachingIn ? -1 : chunkOf[bI[rangeStart[r]]];
    const homeStart = reachingIn ? 0 : chunkStart[home];
    const homeEnd = reachingIn ? 0 : chunkStart[home + 1];
    let homeCorr = 0;
    // Summed range by range, so that threads can share the ranges and the total be the same.
    let held = 0;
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
      if (w === 0 || d2 < LEAST_DISTANCE2) continue;
      if (bMat[b] !== material) {
        material = bMat[b];
        k = bmK[material];
        soft = bmSoft[material];
        damping = bmDrag[material];
        cohesive = bmDc[material] > 0;
        ductile = bmBrittle[material] === 0;
        forceShare = bmShare[material];
        yieldLimit = bmHolds[material];
        tearLimit = bmTears[material];
        crushLimit = bmCrushes[material];
        melting = bmMelting[material];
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
      if (stretch < COMPRESSED_STRAIN * rest) markCompressed(state, pass, i, j);

      const corr = size * lighter;
      if (corr > farthest) farthest = corr;
      if (j >= homeStart && j < homeEnd) {
        if (corr > homeCorr) homeCorr = corr;
      } else {
        effects.correct(state, pass, chunkOf[j], size * wj);
        effects.correct(state, pass, chunkOf[i], size * wi);
      }

      // The force is that at the start of the substep, before the pulls of this one.
      let opening = Math.sqrt(px * px + py * py) - rest;
      if (lags && ductile) {
        // Except in a long substep, whose pulls take much of it back at once: only what they leave is a load.
        // Brittle bonds allow for the lag in their limits instead; spared twice, glass would hardly break.
        const left = length + w * damped - rest;
        if (left * opening < 0) opening = 0;
        else if (Math.abs(left) < Math.abs(opening)) opening = left;
      }
      held += 0.5 * (cohesive && opening > 0 ? stiffness : k) * opening * opening;
      const force = k * opening * forceShare;
      const strength = bScale[b];
      // Nearly every bond holds, also warm or under load: it needs no inelastic law.
      const heat = temp[i] + temp[j];
      // The softening by heat, written out: a call would allocate its numbers for every warm bond.
      const firm = heat > warm ? 1 - (0.5 * (heat - warm)) / melting : 1;
      const yields = yieldLimit * strength * firm;
      const whole = strength * (1 - 0.75 * bDmg[b]);
      if (Math.abs(force) <= yields && force <= tearLimit * whole && -force <= crushLimit * whole) continue;
      loadBond(state, pass, effects, b, opening);
    }
    if (!reachingIn) effects.correct(state, pass, home, homeCorr);
    elastic += held;
  }
  pass.elastic = elastic;
  pass.diagBondCorr = farthest;
}
