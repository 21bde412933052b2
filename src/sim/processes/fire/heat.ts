// Heat moves along bonds and out of surfaces, and matter that gets hot enough melts and boils away.
import { largest, openPass, overChunks, total } from "../../state/chunkPasses";
import { PARTICLE_FLAGS, SIM_EVENT, TALLY } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import type { GasGrid } from "../gas/gasGrid";
import { GAS_KIND } from "../types";
import { coolBlocks } from "./cooling";

const { LIQUID } = PARTICLE_FLAGS;

/** Share of the vapour energy that shocks the matter around, when there is any. */
const SHOCK_SHARE = 0.3;

export interface HeatParams {
  /** K */
  ambient: number;
  coolingGain: number;
  gas: GasGrid | null;
  /** 1 for particles whose vapour stays at rest: dormant shaped-charge jets. */
  stillVapor: Uint8Array | null;
  /** Vapour goes into the gas without velocity. */
  windless: boolean;
  /** Records of the particles that boiled away: particle, joules. */
  flashSink: number[] | null;
  /** Particle, joules kept for shock heating, speed in m/s. */
  shockSink: number[] | null;
  /** Particle, joules, x and y velocity of the vapour in m/s. */
  vaporSink: number[] | null;
}

/** What has melted and boiled since the run start; energies in J. */
export interface HeatStats {
  melted: number;
  vaporized: number;
  /** Lost by surface cooling. */
  cooled: number;
  /** Vapour energy given to the gas. */
  vaporEnergy: number;
  /** Kinetic energy of vaporised particles, and the part of it that went into the gas. */
  vaporKE: number;
  vaporKEToGas: number;
}

export function newHeatStats(): HeatStats {
  return { melted: 0, vaporized: 0, cooled: 0, vaporEnergy: 0, vaporKE: 0, vaporKEToGas: 0 };
}

/** Conducts heat along the bonds for `dt` seconds. */
export function conductHeat(state: SimState, dt: number): void {
  const { numChunks, chunkThermal } = state;
  for (let c = 0; c < numChunks; c++) if (chunkThermal[c] !== 0) conductChunk(state, c, dt);
}

function conductChunk(state: SimState, chunk: number, dt: number): void {
  const { numChunks, bondRange, inBondRange, inBondIdx, bI, bJ, bMat, bState, bmG } = state;
  const { temp, invHeatCap, chunkOf, chunkThermal } = state;
  for (let bucket = chunk; bucket < 6 * numChunks; bucket += numChunks) {
    for (let b = bondRange[bucket]; b < bondRange[bucket + 1]; b++) {
      if (bState[b] === 0) continue;
      const i = bI[b];
      const j = bJ[b];
      const heat = bmG[bMat[b]] * (temp[j] - temp[i]) * dt;
      if (heat === 0) continue;
      temp[i] += heat * invHeatCap[i];
      temp[j] -= heat * invHeatCap[j];
      chunkThermal[chunkOf[j]] = 1;
    }
    for (let k = inBondRange[bucket]; k < inBondRange[bucket + 1]; k++) {
      const b = inBondIdx[k];
      const i = bI[b];
      // A hot chunk sees to its own bonds.
      if (bState[b] === 0 || chunkThermal[chunkOf[i]] !== 0) continue;
      const j = bJ[b];
      const heat = bmG[bMat[b]] * (temp[j] - temp[i]) * dt;
      if (heat === 0) continue;
      temp[i] += heat * invHeatCap[i];
      temp[j] -= heat * invHeatCap[j];
      chunkThermal[chunkOf[i]] = 1;
    }
  }
}

/** Cools, melts and boils the matter of hot chunks over `dt` seconds. */
export function phaseStep(state: SimState, dt: number, params: HeatParams, stats: HeatStats): void {
  const { h, numChunks, chunkStart, chunkLeft, leftOver } = state;
  const pass = openPass(state, dt);
  pass.ambient = params.ambient;
  pass.cooling = ((h * h) / 3) * dt * params.coolingGain;
  overChunks(state, "cool_blocks", coolBlocks);
  stats.cooled += total(state, TALLY.COOLED);
  state.hottest = Math.max(state.hottest, largest(state, TALLY.HOTTEST));
  for (let c = 0; c < numChunks; c++) {
    const end = chunkStart[c] + chunkLeft[c];
    for (let k = chunkStart[c]; k < end; k++) changePhase(state, leftOver[k], params, stats);
  }
}

/** Melts or boils a particle that is hot enough. */
function changePhase(state: SimState, i: number, params: HeatParams, stats: HeatStats): void {
  const { flags, matId, matTb, matTm, matLatentK, temp, latent } = state;
  const boiling = matTb[matId[i]];
  const melting = matTm[matId[i]];
  const store = matLatentK[matId[i]];
  const t = temp[i];
  if (store > 0 ? latent[i] >= store : boiling > 0 && t > boiling) {
    if (store > 0) boilAway(state, i, latent[i] - store, params, stats);
    else flashAway(state, i, t - boiling, params, stats);
    vaporizeParticle(state, i, t, params.ambient, stats);
  } else if (melting > 0 && t > melting && (flags[i] & LIQUID) === 0) melt(state, i, t, stats);
}

function melt(state: SimState, i: number, temperature: number, stats: HeatStats): void {
  state.breakAllBonds(i);
  state.flags[i] |= LIQUID;
  stats.melted++;
  state.pushEvent(SIM_EVENT.MELT, state.posX[i], state.posY[i], temperature);
}

/** Gives the gas what a particle holds beyond its heat of vaporisation: `excess` kelvin, and its motion. */
function boilAway(state: SimState, i: number, excess: number, params: HeatParams, stats: HeatStats): void {
  const { posX, posY, velX, velY, mass, invHeatCap, contactCount, latent } = state;
  const { gas, stillVapor, flashSink, shockSink, vaporSink } = params;
  const speed2 = velX[i] * velX[i] + velY[i] * velY[i];
  const kinetic = 0.5 * mass[i] * speed2;
  const still = stillVapor !== null && stillVapor[i] !== 0;
  const given = still ? 0 : kinetic;
  const joules = excess * heatCapacity(invHeatCap[i]) + given;
  const vx = still || params.windless ? 0 : velX[i];
  const vy = still || params.windless ? 0 : velY[i];
  const shock = shockSink !== null && contactCount[i] > 0 ? SHOCK_SHARE * joules : 0;
  if (gas?.deposit(posX[i], posY[i], joules - shock, vx, vy, GAS_KIND.VAPOUR)) {
    stats.vaporEnergy += joules;
    stats.vaporKEToGas += given;
    if (!still) flashSink?.push(i, joules);
    if (shock > 0) shockSink?.push(i, shock, Math.sqrt(speed2));
    vaporSink?.push(i, joules, vx, vy);
  }
  stats.vaporKE += kinetic;
  latent[i] = 0;
}

/** The same for matter that boils at once; its motion is lost. */
function flashAway(state: SimState, i: number, excess: number, params: HeatParams, stats: HeatStats): void {
  const { posX, posY, velX, velY, mass, invHeatCap } = state;
  const { gas, stillVapor, vaporSink } = params;
  const still = stillVapor !== null && stillVapor[i] !== 0;
  const joules = excess * heatCapacity(invHeatCap[i]);
  const vx = still ? 0 : velX[i];
  const vy = still ? 0 : velY[i];
  if (gas?.deposit(posX[i], posY[i], joules, vx, vy, GAS_KIND.VAPOUR)) {
    stats.vaporEnergy += joules;
    vaporSink?.push(i, joules, vx, vy);
  }
  stats.vaporKE += 0.5 * mass[i] * (velX[i] * velX[i] + velY[i] * velY[i]);
}

/** J/K; what has no inverse has none. */
function heatCapacity(inverse: number): number {
  return inverse > 0 ? 1 / inverse : 0;
}

/** Takes a particle that has turned to vapour out of the run. */
function vaporizeParticle(
  state: SimState,
  particle: number,
  eventValue: number,
  temperature: number,
  stats: HeatStats,
): void {
  state.breakAllBonds(particle);
  state.takeOut(particle);
  stats.vaporized++;
  state.pushEvent(SIM_EVENT.VAPORIZE, state.posX[particle], state.posY[particle], eventValue);
  state.temp[particle] = temperature;
}
