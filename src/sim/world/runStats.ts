// How a run stands: the readings of every frame, and the full statistics that look at every particle.
import type { BakedBody, BakeInfo } from "../state/bakeInfo";
import { PARTICLE_FLAGS } from "../state/codes";
import type { ContactStats } from "../state/kernelRecords";
import type { SimState } from "../state/SimState";
import { energyCeiling } from "./energyBooks";
import type { BodyReading, FrameScalars, RunStats } from "./runReadings";
import type { SimWorld } from "./SimWorld";

/** A particle with this many bonds belongs to the core of its body. */
const CORE_BONDS = 3;

/** The readings that the world's counters hold. */
export function readScalars(world: SimWorld): FrameScalars {
  // The world may have no state; the candidates, bonds and neutrons then read 0, while the other
  // counters live on the world itself and can be read regardless.
  const { time, state, ctx, heatAcc, reactAcc, nuclearAcc, electric, electricAcc } = world;
  return {
    simTime: time.simTime,
    dt: time.dt,
    vRef: time.vRef,
    vMax: time.vMax,
    speed: time.speed,
    activeChunks: world.lastActiveChunks,
    activeParticles: world.lastActiveParticles,
    candidates: state?.pass.candCount ?? 0,
    contactPairs: ctx.contactPairs,
    brokenBonds: world.brokenBonds,
    totalBonds: state?.nb ?? 0,
    plasticWork: world.plasticWork,
    frictionWork: ctx.frictionWork,
    fractureEnergy: world.fractureEnergy,
    melted: heatAcc.melted,
    vaporized: heatAcc.vaporized,
    received: energyCeiling(world) + reactAcc.lightingHeat,
    burning: reactAcc.burning,
    detonations: reactAcc.detonations,
    ignitions: reactAcc.ignitions,
    reactionEnergy: reactAcc.released,
    blastEnergy: world.grid.total,
    neutrons: state?.neutronAlive ?? 0,
    fissions: nuclearAcc.fissions,
    fissionEnergy: nuclearAcc.nominal,
    electricNets: electric.liveNets,
    electricVoltage: electric.maxVoltage,
    electricPower: electric.power,
    electricFired: electricAcc.fired,
    electricTripped: electricAcc.tripped,
    firstContactTime: ctx.fcTime,
  };
}

/** Adds what only a look at every particle tells to the readings. */
export function buildRunStats(
  state: SimState,
  info: BakeInfo,
  contacts: ContactStats,
  readings: FrameScalars,
  peakPressure: number,
): RunStats {
  // As the state holds it, or cold matter would seem to have lost some heat.
  const ambient = Math.fround(info.ambientTemp);
  // The spread makes a new object, so the caller's readings stay as they are. The sums and the
  // maximum start at 0, and that is what they remain when nothing is alive.
  const stats: RunStats = { ...readings, maxTemp: 0, ke: 0, thermal: 0, peakPressure, bodies: [] };
  for (const body of info.bodies) {
    addHeat(state, ambient, body, stats);
    const reading = readBody(state, body, contacts);
    stats.ke += reading.ke;
    stats.bodies.push(reading);
  }
  return stats;
}

/**
 * Adds one body's heat straight into the run's totals. Matter colder than ambient counts negative,
 * so it offsets warmer matter in the sum.
 */
function addHeat(state: SimState, ambient: number, body: BakedBody, stats: RunStats): void {
  const { flags, temp, invHeatCap, latent, matId, matLatentK } = state;
  for (let i = body.particleStart; i < body.particleEnd; i++) {
    if ((flags[i] & PARTICLE_FLAGS.ALIVE) === 0) continue;
    if (temp[i] > stats.maxTemp) stats.maxTemp = temp[i];
    // Latent heat is kept in kelvin, so it can be added to the temperature before the division
    // turns both into joules. At 900 K, with an ambient of 300 K, 100 K stored and an inverse heat
    // capacity of 2, a particle holds (600 + 100) / 2 = 350 J.
    const stored = matLatentK[matId[i]] > 0 ? latent[i] : 0;
    stats.thermal += (temp[i] - ambient + stored) / invHeatCap[i];
  }
}

/**
 * Gathers everything in one pass over the body's particles, with one set of sums for all live
 * matter and one for the core.
 */
function readBody(state: SimState, body: BakedBody, contacts: ContactStats): BodyReading {
  const { flags, posX, posY, velX, velY, mass, bondCount } = state;
  const { fcX, fcY, firstContact } = contacts;
  const [vx, vy] = body.velocity;
  const launch = Math.sqrt(vx * vx + vy * vy);
  // Depth is measured along the velocity that the scene gave the body, not its present one, so a
  // shot that is deflected or bounces keeps its axis. A velocity of (3, 4) gives (0.6, 0.8); a
  // body launched at rest gets the x axis instead of a division by zero.
  const dirX = launch > 0 ? vx / launch : 1;
  const dirY = launch > 0 ? vy / launch : 0;
  let alive = 0;
  let total = 0;
  let ke = 0;
  let sumX = 0;
  let sumY = 0;
  let momentumX = 0;
  let momentumY = 0;
  let core = 0;
  let coreX = 0;
  let coreY = 0;
  // Starting from 0 would hide the negative depth of a core that still lies short of the contact.
  let deepest = Number.NEGATIVE_INFINITY;
  for (let i = body.particleStart; i < body.particleEnd; i++) {
    if ((flags[i] & PARTICLE_FLAGS.ALIVE) === 0) continue;
    const m = mass[i];
    alive++;
    total += m;
    ke += 0.5 * m * (velX[i] * velX[i] + velY[i] * velY[i]);
    sumX += m * posX[i];
    sumY += m * posY[i];
    momentumX += m * velX[i];
    momentumY += m * velY[i];
    // Loose particles have already entered the body's totals; only the core's sums and its tip
    // leave them out.
    if (bondCount[i] < CORE_BONDS) continue;
    core += m;
    coreX += m * velX[i];
    coreY += m * velY[i];
    // The offset from the contact point, projected on the flight axis: an offset of (0.03, 0.04)
    // along (0.6, 0.8) gives 0.018 + 0.032 = 0.05 m.
    deepest = Math.max(deepest, (posX[i] - fcX) * dirX + (posY[i] - fcY) * dirY);
  }
  const whole = core === 0;
  const coreMass = whole ? total : core;
  const coreVx = coreMass > 0 ? (whole ? momentumX : coreX) / coreMass : 0;
  const coreVy = coreMass > 0 ? (whole ? momentumY : coreY) / coreMass : 0;
  // The depth needs a core, or `deepest` would still be minus infinity. A projectile that has gone
  // wholly to pieces therefore reads 0, as does any target.
  return {
    id: body.id,
    name: body.name,
    kind: body.kind,
    alive,
    mass: total,
    coreVx,
    coreVy,
    coreSpeed: Math.sqrt(coreVx * coreVx + coreVy * coreVy),
    coreMass,
    ke,
    cx: total > 0 ? sumX / total : 0,
    cy: total > 0 ? sumY / total : 0,
    penetration: body.kind === "projectile" && firstContact && core > 0 ? deepest : 0,
  };
}
