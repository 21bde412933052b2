// The springs of the lattice: bonds pull their particles towards their rest lengths. As `kernels/bonds.ts`.
import { F64s } from "./arrays";
import { bookBreak, giveHeat, loadBond, tensileStiffness } from "./bondLaw";
import { STEP_LIMIT, stampChunks, TOLERANCE, wakeChunk } from "./chunks";
import { BondBlock, State } from "./layout";

/** Strain below which both particles count as compressed. */
const COMPRESSED_STRAIN = -0.15;

/** One thread: everything happens in its turn. */
@unmanaged
export class AtOnce {
  /** Where the elastic energies, J, go one by one; null adds them up at once. */
  energies(_state: State): F64s | null {
    return null;
  }
  correct(state: State, params: BondBlock, chunk: i32, corr: f64): void {
    noteCorrection(state, params, chunk, corr);
  }
  heat(state: State, params: BondBlock, b: i32, heat: f64): void {
    giveHeat(state, params, b, heat);
  }
  broken(state: State, params: BondBlock, b: i32, energy: f64): void {
    bookBreak(state, params, b, energy);
  }
}

export function relaxBonds(state: State, params: BondBlock, from: i32, to: i32): i32 {
  const posX = state.posX;
  const posY = state.posY;
  const invMass = state.invMass;
  const bI = state.bI;
  const bJ = state.bJ;
  const bRest = state.bRest;
  const bMat = state.bMat;
  const bState = state.bState;
  const bmDc = state.bmDc;
  const compl = state.compl;
  const dt = params.dt;
  const reach = STEP_LIMIT * params.h;
  const tolerance = TOLERANCE * params.h;
  let visited = 0;
  for (let r = from; r < to; r++) {
    const reachingIn = state.rangeList[r] === 1;
    const end = state.rangeEnd[r];
    visited += end - state.rangeStart[r];
    for (let slot = state.rangeStart[r]; slot < end; slot++) {
      const b = reachingIn ? state.inBondIdx[slot] : slot;
      if (bState[b] === 0) continue;
      const i = bI[b];
      const j = bJ[b];
      if (reachingIn && state.chunkActive[state.chunkOf[i]] !== 0) continue;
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
      if (bmDc[material] > 0 && stretch > 0) soft = 1 / (dt * dt * tensileStiffness(state, params, b, material));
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

/** The full last pass over the ranges `from` up to but without `to`, in one thread. */
export function solveBonds(state: State, params: BondBlock, from: i32, to: i32): void {
  sweepBonds(state, params, changetype<AtOnce>(0), from, to);
}

/** Returns the number of bonds solved. */
export function sweepBonds<Effects>(state: State, params: BondBlock, effects: Effects, from: i32, to: i32): i32 {
  const posX = state.posX;
  const posY = state.posY;
  const prevX = state.prevX;
  const prevY = state.prevY;
  const invMass = state.invMass;
  const temp = state.temp;
  const bI = state.bI;
  const bJ = state.bJ;
  const bRest = state.bRest;
  const bScale = state.bScale;
  const bMat = state.bMat;
  const bState = state.bState;
  const bDmg = state.bDmg;
  const chunkOf = state.chunkOf;
  const chunkActive = state.chunkActive;
  const dt = params.dt;
  const reach = STEP_LIMIT * params.h;
  const warm = 2 * params.ambient;
  const lags = params.forceConf < params.SLOW_PHASE_CONF;
  const trackStrain = params.trackStrain !== 0;
  let material = -1;
  let k = 0.0;
  let soft = 0.0;
  let damping = 0.0;
  let cohesive = false;
  let ductile = false;
  let forceShare = 1.0;
  let yieldLimit = 0.0;
  let tearLimit = 0.0;
  let crushLimit = 0.0;
  let melting = 0.0;
  const energies = effects.energies(state);
  let solved = 0;
  let elastic = params.elastic;
  let farthest = params.diagBondCorr;
  for (let r = from; r < to; r++) {
    const reachingIn = state.rangeList[r] === 1;
    const end = state.rangeEnd[r];
    params.bondsVisited += end - state.rangeStart[r];
    const home = reachingIn ? -1 : chunkOf[bI[state.rangeStart[r]]];
    const homeStart = reachingIn ? 0 : state.chunkStart[home];
    const homeEnd = reachingIn ? 0 : state.chunkStart[home + 1];
    let homeCorr = 0.0;
    for (let slot = state.rangeStart[r]; slot < end; slot++) {
      const b = reachingIn ? state.inBondIdx[slot] : slot;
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
        k = state.bmK[material];
        soft = state.compl[material];
        damping = state.g[material];
        cohesive = state.bmDc[material] > 0;
        ductile = state.bmBrittle[material] === 0;
        forceShare = state.forceShare[material];
        yieldLimit = state.quiet[material] !== 0 ? state.bmFy[material] : NaN;
        tearLimit = state.tearLimit[material];
        crushLimit = state.crushLimit[material];
        melting = state.tmta[material];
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
        stiffness = tensileStiffness(state, params, b, material);
        mobility = w + 1 / (dt * dt * stiffness);
      }
      let pull = -stretch / mobility;
      let lighter = wi;
      if (wj > lighter) lighter = wj;
      if (Math.abs(pull) * lighter > reach) pull = (pull > 0 ? reach : -reach) / lighter;
      const size = Math.abs(pull);
      const px = prevX[i] - prevX[j];
      const py = prevY[i] - prevY[j];
      const damped = pull - (damping / w) * (length + w * pull - (px * ux + py * uy));
      posX[i] = xi + wi * damped * ux;
      posY[i] = yi + wi * damped * uy;
      posX[j] = xj - wj * damped * ux;
      posY[j] = yj - wj * damped * uy;

      if (trackStrain) noteStrain(state, i, j, stretch / rest);
      if (stretch < COMPRESSED_STRAIN * rest) markCompressed(state, params, i, j);

      const corr = size * lighter;
      if (corr > farthest) farthest = corr;
      if (j >= homeStart && j < homeEnd) {
        if (corr > homeCorr) homeCorr = corr;
      } else {
        effects.correct(state, params, chunkOf[j], size * wj);
        effects.correct(state, params, chunkOf[i], size * wi);
      }

      let opening = Math.sqrt(px * px + py * py) - rest;
      if (lags && ductile) {
        const left = length + w * damped - rest;
        if (left * opening < 0) opening = 0;
        else if (Math.abs(left) < Math.abs(opening)) opening = left;
      }
      const energy = 0.5 * (cohesive && opening > 0 ? stiffness : k) * opening * opening;
      if (energies === null) elastic += energy;
      else energies[solved] = energy;
      solved++;
      const force = k * opening * forceShare;
      const strength = bScale[b];
      const heat = temp[i] + temp[j];
      const firm = heat > warm ? 1 - (0.5 * (heat - warm)) / melting : 1;
      const yields = yieldLimit * strength * firm;
      const whole = strength * (1 - 0.75 * bDmg[b]);
      if (Math.abs(force) <= yields && force <= tearLimit * whole && -force <= crushLimit * whole) continue;
      loadBond(state, params, effects, b, opening);
    }
    if (!reachingIn) effects.correct(state, params, home, homeCorr);
  }
  params.elastic = elastic;
  params.diagBondCorr = farthest;
  return solved;
}

function noteStrain(state: State, i: i32, j: i32, strain: f64): void {
  const minStrain = state.minStrain;
  const maxStrain = state.maxStrain;
  if (strain < minStrain[i]) minStrain[i] = strain;
  if (strain < minStrain[j]) minStrain[j] = strain;
  if (strain > maxStrain[i]) maxStrain[i] = strain;
  if (strain > maxStrain[j]) maxStrain[j] = strain;
}

function markCompressed(state: State, params: BondBlock, i: i32, j: i32): void {
  const flags = state.flags;
  flags[i] |= <i32>params.COMPRESSED;
  flags[j] |= <i32>params.COMPRESSED;
  stampChunks(state, <i32>params.renderFrame, i, j);
}

export function noteCorrection(state: State, params: BondBlock, chunk: i32, corr: f64): void {
  if (corr > state.chunkMaxCorr[chunk]) state.chunkMaxCorr[chunk] = corr;
  if (state.chunkActive[chunk] !== 0) return;
  state.chunkStamp[chunk] = <i32>params.renderFrame;
  if (corr > TOLERANCE * params.h) wakeChunk(state, chunk);
}
