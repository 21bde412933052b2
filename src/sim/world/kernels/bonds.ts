// The springs of the lattice: bonds pull their particles towards their rest lengths.
import { envKnob } from "../../../envKnob";
import { overChunks, total } from "../../state/chunkPasses";
import { CHUNK_BLOCK, TALLY } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import type { StateViews } from "../../state/stateViews";
import {
  type BondEffects,
  bookBreak,
  giveHeat,
  loadBond,
  markCompressed,
  noteCorrection,
  noteStrain,
  tensileStiffness,
} from "./bondLaw";
import { COMPRESSED_STRAIN, LEAST_DISTANCE2, SLOW_PHASE_CONF, STEP_LIMIT, TOLERANCE } from "./lawNumbers";

/** Growth, per extra pass, of the correction below which masonry chunks sit the pass out. */
export const STONE_STEP = envKnob("TARVEX_DEGRAU", 2);

/** Two for each direction of the lattice: no particle has two bonds of one colour. */
export const BOND_COLOURS = 6;

/** One thread: everything happens in its turn. */
export const AT_ONCE: BondEffects = { correct: noteCorrection, heat: giveHeat, broken: bookBreak };

/**
 * Draws all bonds towards their rest lengths once more, in the chunks that moved much in the substep before. `level` is
 * the number of such passes before this one.
 */
export function relaxBonds(state: SimState, level: number): void {
  const { h, prevCorrMax, pass } = state;
  pass.loaded = Math.max(TOLERANCE * h, 0.02 * prevCorrMax);
  pass.loadedStone = Math.max(TOLERANCE * h, 0.02 * prevCorrMax * STONE_STEP ** level);
  for (let colour = 0; colour < BOND_COLOURS; colour++) {
    pass.colour = colour;
    overChunks(state, "relax_bonds", relaxBlocks);
    state.bondsVisited += total(state, TALLY.VISITED);
  }
}

/** Solves the bonds of one colour (0 to 5) over the awake chunks, in the last pass of a substep. */
export function solveBondDirection(state: SimState, colour: number): void {
  solveRanges(state, listRanges(state, colour));
}

/**
 * Lists the bonds of one colour that the awake chunks have to solve: their own, and those that reach in from other
 * chunks. Returns the number of ranges.
 */
export function listRanges(state: SimState, colour: number): number {
  const { chunkActive, bondRange, inBondRange, numChunks } = state;
  let count = 0;
  for (let c = 0; c < numChunks; c++) {
    if (chunkActive[c] === 0) continue;
    const bucket = colour * numChunks + c;
    count = addRange(state, count, bondRange[bucket], bondRange[bucket + 1], 0);
    count = addRange(state, count, inBondRange[bucket], inBondRange[bucket + 1], 1);
  }
  return count;
}

/** Solves the first `count` ranges of the state's range list. */
export function solveRanges(state: SimState, count: number): void {
  if (count === 0) return;
  if (state.wasm) state.wasm.run("solve_ranges", count);
  else state.bondStats.elastic = sweepBonds(state, 0, count, AT_ONCE, state.bondStats.elastic);
}

function addRange(state: SimState, at: number, start: number, end: number, list: number): number {
  if (start === end) return at;
  state.rangeStart[at] = start;
  state.rangeEnd[at] = end;
  state.rangeList[at] = list;
  state.bondsVisited += end - start;
  return at + 1;
}

/** Draws the bonds of one colour towards their rest lengths by stiffness alone, in some blocks of chunks. */
export function relaxBlocks(state: StateViews, from: number, to: number): void {
  const { chunkActive, chunkPrevCorr, stoneChunk, bondRange, inBondRange, tally } = state;
  const { numChunks, colour, loaded, loadedStone } = state.pass;
  for (let block = from; block < to; block++) {
    const end = Math.min(CHUNK_BLOCK * (block + 1), numChunks);
    let visited = 0;
    for (let c = CHUNK_BLOCK * block; c < end; c++) {
      if (chunkActive[c] === 0 || chunkPrevCorr[c] < (stoneChunk[c] === 0 ? loaded : loadedStone)) continue;
      const bucket = colour * numChunks + c;
      relaxRange(state, bondRange[bucket], bondRange[bucket + 1], false);
      relaxRange(state, inBondRange[bucket], inBondRange[bucket + 1], true);
      visited += bondRange[bucket + 1] - bondRange[bucket] + inBondRange[bucket + 1] - inBondRange[bucket];
    }
    tally[TALLY.SIZE * block + TALLY.VISITED] = visited;
  }
}

function relaxRange(state: StateViews, start: number, end: number, reachingIn: boolean): void {
  const { posX, posY, invMass, bI, bJ, bRest, bMat, bState, bmDc, bmSoft, inBondIdx, chunkOf, chunkActive } = state;
  const { dt, h } = state.pass;
  const reach = STEP_LIMIT * h;
  const tolerance = TOLERANCE * h;
  for (let slot = start; slot < end; slot++) {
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

/**
 * The full last pass over the ranges `from` up to but without `to` of the state's range list: besides drawing the bonds,
 * it damps them, and lets them flow, take damage and break. Returns `elastic`, J, and their elastic energy.
 */
export function sweepBonds(state: SimState, from: number, to: number, effects: BondEffects, elastic: number): number {
  const { posX, posY, prevX, prevY, invMass, temp, bI, bJ, bRest, bScale, bMat, bState, bDmg } = state;
  const { bmK, bmDc, bmBrittle, bmSoft, bmDrag, bmMelting, bmShare, bmHolds, bmTears, bmCrushes, chunkStart } = state;
  const { rangeStart, rangeEnd, rangeList, inBondIdx, chunkOf, chunkActive, pass } = state;
  const { dt } = pass;
  const trackStrain = pass.trackStrain !== 0;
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
  let total = elastic;
  for (let r = from; r < to; r++) {
    const reachingIn = rangeList[r] === 1;
    const end = rangeEnd[r];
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
      if (stretch < COMPRESSED_STRAIN * rest) markCompressed(state, i, j);

      const corr = size * lighter;
      if (j >= homeStart && j < homeEnd) {
        if (corr > homeCorr) homeCorr = corr;
      } else {
        effects.correct(state, chunkOf[j], size * wj);
        effects.correct(state, chunkOf[i], size * wi);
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
      loadBond(state, effects, b, opening);
    }
    if (!reachingIn) effects.correct(state, home, homeCorr);
    total += held;
  }
  return total;
}
