// Heat moves along bonds and out of surfaces, and matter that gets hot enough melts and boils away.
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import type { GasGrid } from "../gas/gasGrid";
import { GAS_KIND } from "../types";

const { ALIVE, LIQUID } = PARTICLE_FLAGS;

/** Heat that a surface loses to still air, W/(m²·K), and by radiation, W/(m²·K⁴). */
const CONVECTION = 40;
const RADIATION = 0.8 * 5.670374e-8;
/** Share of the vapour energy that shocks the matter around, when there is any. */
const SHOCK_SHARE = 0.3;
/** A chunk this close to the ambient temperature needs no heat passes, K. */
const SETTLED = 0.5;

/** The highest temperature of matter that can't boil away, K. */
export const TEMP_CAP = 2e4;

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
  const { numChunks, chunkThermal, chunkStamp } = state;
  for (let c = 0; c < numChunks; c++) {
    if (chunkThermal[c] === 0) continue;
    chunkStamp[c] = state.renderFrame;
    if (stepChunk(state, c, dt, params, stats) < SETTLED) chunkThermal[c] = 0;
  }
}

/** Returns how far the temperature of what is left lies from the ambient one at most, K. */
function stepChunk(state: SimState, chunk: number, dt: number, params: HeatParams, stats: HeatStats): number {
  const { h, chunkStart, flags, matId, matTb, matTm, matLatentK, temp, latent, invHeatCap, bondCount } = state;
  const { ambient } = params;
  const ambient4 = ambient * ambient * ambient * ambient;
  const coolingPerBond = ((h * h) / 3) * dt * params.coolingGain;
  let farthest = 0;
  for (let i = chunkStart[chunk]; i < chunkStart[chunk + 1]; i++) {
    if ((flags[i] & ALIVE) === 0) continue;
    const boiling = matTb[matId[i]];
    const store = matLatentK[matId[i]];
    let t = temp[i];
    let stored = 0;
    if (store > 0) {
      stored = latent[i];
      if (t > boiling) {
        stored += t - boiling;
        t = boiling;
      }
    } else if (t > TEMP_CAP) t = TEMP_CAP;
    if (t > state.hottest) state.hottest = t;

    if (bondCount[i] < 6 && t > ambient) {
      const flux = CONVECTION * (t - ambient) + RADIATION * (t * t * t * t - ambient4);
      const lost = coolingPerBond * (6 - bondCount[i]) * flux;
      stats.cooled += lost;
      t = Math.max(t - lost * invHeatCap[i], ambient);
    }

    if (store > 0) {
      if (stored > 0 && t < boiling) {
        const back = Math.min(boiling - t, stored);
        t += back;
        stored -= back;
      }
      latent[i] = stored;
      if (stored >= store) {
        boilAway(state, i, stored - store, params, stats);
        vaporizeParticle(state, i, t, ambient, stats);
        continue;
      }
    } else if (boiling > 0 && t > boiling) {
      flashAway(state, i, t - boiling, params, stats);
      vaporizeParticle(state, i, t, ambient, stats);
      continue;
    }
    if (t > matTm[matId[i]] && matTm[matId[i]] > 0 && (flags[i] & LIQUID) === 0) melt(state, i, t, stats);
    temp[i] = t;
    farthest = Math.max(farthest, Math.abs(t - ambient));
  }
  return farthest;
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
