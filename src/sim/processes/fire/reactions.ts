// Fire and detonation, particle by particle: what sets matter off, how the front runs through it, and where its energy
// goes.
import { SIM_DEFAULTS } from "../../../scene/geometry";
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import { MATERIALS } from "../../state/materials/materials";
import { addBonded, listNear, NEIGHBOURS } from "../../state/neighbours";
import type { SimState } from "../../state/SimState";
import type { GasGrid } from "../gas/gasGrid";
import { TimeHeap } from "../timeHeap";
import { GAS_KIND } from "../types";

const { ALIVE, BURNING, LIQUID, REACTING, SPENT } = PARTICLE_FLAGS;

/** Flames of liquid fuel get no hotter than this, K. */
const FLAME_TEMP_CAP = 2300;
/** Share of its heat of combustion that a liquid fuel gives: most of it burns later than a run lasts. */
const FLAME_YIELD = 0.015;
/** Where the heat of a fire goes. The rest rises with the smoke. */
const OWN_HEAT = 0.25;
const GAS_HEAT = 0.35;
const SPREAD_HEAT = 0.4;
const LEAST_SPREAD = 0.05;
const LEAST_BURN_TIME = 0.001;
/** Fire and detonation reach so far around a particle, in lattice spacings. */
const REACH = 1.4;
/** A fuze gets used to a new speed in this time, s. */
const FUZE_TIME = 1e-4;
/** 1 for materials whose flame lights liquid fuel as long as it burns. Heat alone would boil the fuel away first. */
const IS_IGNITER = Uint8Array.from(MATERIALS, ({ electric }) => (electric?.kind === "igniter" ? 1 : 0));

export interface ReactionParams {
  /** K */
  ambient: number;
  /** Share of a detonation's energy that goes into the gas. */
  blastFraction: number;
  yieldScale: number;
}

export const REACTION_DEFAULTS: Readonly<ReactionParams> = {
  ambient: SIM_DEFAULTS.ambientTemp,
  blastFraction: 0.9,
  yieldScale: 1,
};

/** What has burned and detonated since the run start; energies in J. */
export interface ReactionStats {
  ignitions: number;
  /** Detonations that a trigger started; particles that a front reached don't count. */
  detonations: number;
  /** Particles that burn. */
  burning: number;
  /** Particles whose detonation is still to come. */
  reactingLeft: number;
  /** The same without delay trains. */
  fastLeft: number;
  released: number;
  /** Detonation energy that went neither into the gas nor into shock heat. */
  uncoupled: number;
  shockHeat: number;
  /** Heat given to particles by combustion. */
  heated: number;
  /** Kinetic energy that consumed particles left to the gas. */
  consumedKE: number;
  /** Heat that sparks and igniters have set matter alight with, J. Only the readings count it. */
  lightingHeat: number;
  /** The detonations of this substep: particle and joules of each. */
  blasts: number[] | null;
}

export function newReactionStats(): ReactionStats {
  return {
    ignitions: 0,
    detonations: 0,
    burning: 0,
    reactingLeft: 0,
    fastLeft: 0,
    released: 0,
    uncoupled: 0,
    shockHeat: 0,
    heated: 0,
    consumedKE: 0,
    lightingHeat: 0,
    blasts: null,
  };
}

/** The detonation front of the current pass. */
const front = {
  /** Particles that detonate in this pass, by time. */
  due: new TimeHeap(),
  /** Simulated time up to which particles detonate. */
  horizon: 0,
  /** Particles whose time lies beyond it, and those of them that are no delay train. */
  waiting: 0,
  fastWaiting: 0,
};

/** Particles whose flame reaches their neighbours in this pass. */
const spreading: number[] = [];

/** One substep of ignition, burning and detonation; `now` is the simulated time at its end. */
export function reactStep(
  state: SimState,
  dt: number,
  now: number,
  grid: GasGrid,
  params: ReactionParams,
  stats: ReactionStats,
): void {
  if (!reactionsPossible(state, stats)) return;
  const { numChunks, chunkReactStart, chunkReactEnd, chunkActive, chunkThermal, chunkReacting, flags } = state;
  front.horizon = now;
  front.waiting = 0;
  front.fastWaiting = 0;
  let burning = 0;
  for (let c = 0; c < numChunks; c++) {
    if (chunkReactStart[c] === chunkReactEnd[c]) continue;
    if (chunkActive[c] === 0 && chunkThermal[c] === 0 && !(chunkReacting[c] > 0)) continue;
    burning += scanChunk(state, dt, now, grid, params, stats, c);
  }
  // Only now: what a flame reaches passes it on in a later pass, however long this one is.
  for (const i of spreading) igniteNeighbours(state, i, stats);
  spreading.length = 0;
  while (front.due.size > 0) {
    const i = front.due.pop();
    if ((flags[i] & (ALIVE | REACTING)) === (ALIVE | REACTING)) detonate(state, i, grid, params, stats);
  }
  stats.burning = burning;
  stats.reactingLeft = front.waiting;
  stats.fastLeft = front.fastWaiting;
}

function reactionsPossible(state: SimState, stats: ReactionStats): boolean {
  return (
    stats.reactingLeft > 0 ||
    stats.burning > 0 ||
    state.hottest >= state.minReactTemp ||
    state.vMaxSeen >= state.minShockTrigger
  );
}

/** Looks through a chunk's reactive particles, forgetting the dead; returns how many burn. */
function scanChunk(
  state: SimState,
  dt: number,
  now: number,
  grid: GasGrid,
  params: ReactionParams,
  stats: ReactionStats,
  chunk: number,
): number {
  const { reactive, chunkReactStart, chunkReactEnd, chunkReacting, flags, matId, matEnergy, matIgnition } = state;
  const disturbed = state.chunkActive[chunk] !== 0 || state.chunkThermal[chunk] !== 0;
  const end = chunkReactEnd[chunk];
  let kept = chunkReactStart[chunk];
  let burning = 0;
  for (let k = kept; k < end; k++) {
    const i = reactive[k];
    const before = flags[i];
    if ((before & ALIVE) === 0) {
      // Another process took it out in the middle of its reaction.
      if ((before & (BURNING | REACTING)) !== 0) chunkReacting[chunk]--;
      continue;
    }
    reactive[kept++] = i;
    if (!disturbed && (before & (BURNING | REACTING)) === 0) continue;
    if (matEnergy[matId[i]] > 0) {
      if ((before & (REACTING | SPENT)) === 0 && isTriggered(state, dt, i)) trigger(state, i, now, stats);
      if ((flags[i] & REACTING) !== 0 && !waits(state, i)) continue;
    }
    if (!(matIgnition[matId[i]] > 0)) continue;
    if ((before & BURNING) === 0) {
      if (catchesFire(state, i)) setBurning(state, i, stats);
      continue;
    }
    burning++;
    burn(state, dt, i, grid, params, stats);
  }
  chunkReactEnd[chunk] = kept;
  return burning;
}

/** An explosive goes off when it is hot, for some after a while, or when something hits it fast enough. */
function isTriggered(state: SimState, dt: number, i: number): boolean {
  const { temp, velX, velY, burnLeft, contactCount, matId, matTempTrigger, matCookOff, matShockTrigger } = state;
  const material = matId[i];
  if (temp[i] >= matTempTrigger[material]) {
    if (!(matCookOff[material] > 0)) return true;
    burnLeft[i] += dt;
    if (burnLeft[i] >= matCookOff[material]) return true;
  }
  const shock = matShockTrigger[material];
  return contactCount[i] > 0 && velX[i] * velX[i] + velY[i] * velY[i] >= shock * shock;
}

function trigger(state: SimState, i: number, now: number, stats: ReactionStats): void {
  if (!startReacting(state, i, now)) return;
  stats.detonations++;
  pushDetonate(state, i);
}

function pushDetonate(state: SimState, i: number): void {
  state.pushEvent(SIM_EVENT.DETONATE, state.posX[i], state.posY[i], state.matEnergy[state.matId[i]]);
}

/** Whether a reacting particle's time is still to come; if not, it joins the front. */
function waits(state: SimState, i: number): boolean {
  const time = state.reactAt[i];
  if (time <= front.horizon) {
    front.due.push(time, i);
    return false;
  }
  countWaiting(state, i, 1);
  return true;
}

function countWaiting(state: SimState, i: number, change: number): void {
  front.waiting += change;
  if (state.matTrain[state.matId[i]] === 0) front.fastWaiting += change;
}

/** What lies at a surface, or is liquid, burns once it is hot enough. */
function catchesFire(state: SimState, i: number): boolean {
  const { temp, fuel, flags, bondCount, matId, matIgnition } = state;
  const exposed = bondCount[i] < 6 || (flags[i] & LIQUID) !== 0;
  return exposed && temp[i] >= matIgnition[matId[i]] && fuel[i] > 0;
}

function setBurning(state: SimState, i: number, stats: ReactionStats): void {
  const { flags, burnLeft, matId, matBurnTime, matFlameSpeed, chunkOf, chunkReacting, chunkThermal } = state;
  const chunk = chunkOf[i];
  if ((flags[i] & REACTING) === 0) chunkReacting[chunk]++;
  flags[i] |= BURNING;
  burnLeft[i] = matBurnTime[matId[i]];
  stats.ignitions++;
  state.pushEvent(SIM_EVENT.IGNITE, state.posX[i], state.posY[i], state.temp[i]);
  chunkThermal[chunk] = 1;
  if (matFlameSpeed[matId[i]] > 0) state.disturb(i);
}

function burn(
  state: SimState,
  dt: number,
  i: number,
  grid: GasGrid,
  params: ReactionParams,
  stats: ReactionStats,
): void {
  const { h, fuel, burnLeft, matId, matBurnTime, matFlameSpeed } = state;
  const burnTime = matBurnTime[matId[i]];
  const flameSpeed = matFlameSpeed[matId[i]];
  // As it will be stored: a front that falls between two roundings would never be seen.
  const left = Math.fround(burnLeft[i] - dt);
  const spreadsAt = burnTime - h / flameSpeed;
  const spreads = flameSpeed > 0 ? burnLeft[i] > spreadsAt && left <= spreadsAt : IS_IGNITER[matId[i]] === 1;
  if (spreads) spreading.push(i);
  const share = Math.min(dt / Math.max(burnTime, LEAST_BURN_TIME), fuel[i]);
  if (share > 0) {
    fuel[i] -= share;
    giveBurnHeat(state, i, share, grid, params, stats);
  }
  burnLeft[i] = left;
  if (fuel[i] > 0 && left > 0) return;
  const { posX, posY, temp } = state;
  kineticToGas(state, i, grid, stats, GAS_KIND.VAPOUR);
  endReaction(state, i);
  state.pushEvent(SIM_EVENT.BURN_OUT, posX[i], posY[i], temp[i]);
}

/** Burns a share of a particle's fuel. */
function giveBurnHeat(
  state: SimState,
  i: number,
  share: number,
  grid: GasGrid,
  params: ReactionParams,
  stats: ReactionStats,
): void {
  const { posX, posY, velX, velY, mass, temp, invHeatCap, matId, matBurnEnergy, matSpread, matFlameSpeed } = state;
  const material = matId[i];
  const flame = matFlameSpeed[material] > 0;
  const joules = matBurnEnergy[material] * mass[i] * share * params.yieldScale * (flame ? FLAME_YIELD : 1);
  temp[i] += OWN_HEAT * joules * invHeatCap[i];
  grid.deposit(posX[i], posY[i], GAS_HEAT * joules, velX[i], velY[i], GAS_KIND.VAPOUR);
  stats.released += joules;
  state.chunkThermal[state.chunkOf[i]] = 1;
  stats.heated += OWN_HEAT * joules + shareHeat(state, i, matSpread[material], SPREAD_HEAT * joules);
  if (!flame || !(temp[i] > FLAME_TEMP_CAP)) return;
  const excess = (temp[i] - FLAME_TEMP_CAP) / invHeatCap[i];
  temp[i] = FLAME_TEMP_CAP;
  grid.deposit(posX[i], posY[i], excess, velX[i], velY[i], GAS_KIND.VAPOUR);
  stats.heated -= excess;
}

/** Heats what lies around a particle with a share of the energy; returns the heat given, J. */
function shareHeat(state: SimState, i: number, share: number, joules: number): number {
  if (!(joules > 0)) return 0;
  const count = listNear(state, i, REACH) || addBonded(state, i, 0);
  if (count === 0) return 0;
  const { temp, invHeatCap, chunkOf, chunkThermal } = state;
  const given = joules * Math.max(share, LEAST_SPREAD);
  for (let k = 0; k < count; k++) {
    const other = NEIGHBOURS[k];
    temp[other] += (given / count) * invHeatCap[other];
    chunkThermal[chunkOf[other]] = 1;
  }
  return given;
}

/** Sets the liquid fuel around a particle on fire. */
function igniteNeighbours(state: SimState, i: number, stats: ReactionStats): void {
  const { matId, matFlameSpeed, matIgnition } = state;
  const count = addBonded(state, i, listNear(state, i, REACH));
  for (let k = 0; k < count; k++) {
    const material = matId[NEIGHBOURS[k]];
    if (matFlameSpeed[material] > 0) ignite(state, NEIGHBOURS[k], matIgnition[material], stats);
  }
}

/** Releases a particle's energy and carries the front on to its neighbours. */
function detonate(state: SimState, i: number, grid: GasGrid, params: ReactionParams, stats: ReactionStats): void {
  const { h, mass, velX, velY, reactAt, matId, matEnergy, matFrontSpeed, matTrain, flags } = state;
  const material = matId[i];
  const joules = matEnergy[material] * mass[i] * params.yieldScale;
  grid.depositDetonation(state, i, joules * params.blastFraction, velX[i], velY[i]);
  stats.blasts?.push(i, joules);
  kineticToGas(state, i, grid, stats, GAS_KIND.BLAST);
  stats.released += joules;
  stats.uncoupled += joules * (1 - params.blastFraction);

  const speed = matFrontSpeed[material];
  const time = speed > 0 ? reactAt[i] + h / speed : reactAt[i];
  // A delay train burns on along its own bonds, and sets off at once whatever charge it ends in.
  const train = matTrain[material] !== 0;
  const count = addBonded(state, i, train ? 0 : listNear(state, i, REACH));
  announceCharge(state, material, count);
  for (let k = 0; k < count; k++) {
    const other = NEIGHBOURS[k];
    scheduleDetonation(state, other, train && matTrain[matId[other]] === 0 ? reactAt[i] : time);
  }

  endReaction(state, i);
  flags[i] |= SPENT;
  state.disturb(i);
}

/**
 * Tells where the front has come upon a charge of another material among the listed neighbours, once for each such place:
 * what has set the charge off may be no more than a fuze.
 */
function announceCharge(state: SimState, material: number, count: number): void {
  const { flags, matId, matEnergy } = state;
  let first = -1;
  for (let k = 0; k < count; k++) {
    const other = NEIGHBOURS[k];
    if (matId[other] === material || !(matEnergy[matId[other]] > 0)) continue;
    if ((flags[other] & (REACTING | SPENT)) !== 0) return;
    if (first < 0) first = other;
  }
  if (first >= 0) pushDetonate(state, first);
}

/** Lets the front reach a particle at the given time, unless it gets there earlier. */
function scheduleDetonation(state: SimState, i: number, time: number): void {
  const { flags, reactAt } = state;
  const { due, horizon } = front;
  if (startReacting(state, i, time)) {
    if (time <= horizon) due.push(time, i);
    else countWaiting(state, i, 1);
    return;
  }
  if ((flags[i] & (ALIVE | REACTING | SPENT)) !== (ALIVE | REACTING) || !(time < reactAt[i])) return;
  if (reactAt[i] > horizon && time <= horizon) countWaiting(state, i, -1);
  reactAt[i] = time;
  // One that is due already gets a second, earlier place, so that the front keeps its order.
  if (time <= horizon) due.push(time, i);
}

/** Takes a particle that has burned out or detonated out of the run. */
function endReaction(state: SimState, i: number): void {
  state.breakAllBonds(i);
  state.takeOut(i);
  state.flags[i] &= ~(BURNING | REACTING);
  state.chunkReacting[state.chunkOf[i]]--;
}

/** Leaves the kinetic energy of a particle that is about to go to the gas. */
function kineticToGas(state: SimState, i: number, grid: GasGrid, stats: ReactionStats, kind: number): void {
  const { posX, posY, velX, velY, mass } = state;
  const vx = velX[i];
  const vy = velY[i];
  const joules = 0.5 * mass[i] * (vx * vx + vy * vy);
  const taken =
    kind === GAS_KIND.BLAST
      ? grid.depositDetonation(state, i, joules, vx, vy)
      : grid.deposit(posX[i], posY[i], joules, vx, vy, kind);
  if (taken) stats.consumedKE += joules;
}

/** Fires the impact fuzes whose speed has jumped. */
export function fuzePass(state: SimState, dt: number, now: number, stats: ReactionStats): void {
  const { fuzeCount, fuzeList, fuzeVX, fuzeVY, velX, velY, flags, matId, matJolt } = state;
  const follow = Math.min(dt / FUZE_TIME, 1);
  for (let k = 0; k < fuzeCount; k++) {
    const i = fuzeList[k];
    if ((flags[i] & (ALIVE | REACTING | SPENT)) !== ALIVE) continue;
    const dx = velX[i] - fuzeVX[k];
    const dy = velY[i] - fuzeVY[k];
    const jolt = matJolt[matId[i]];
    if (dx * dx + dy * dy >= jolt * jolt) {
      detonateNow(state, i, now, stats);
      continue;
    }
    fuzeVX[k] += follow * dx;
    fuzeVY[k] += follow * dy;
  }
}

/** Sets a particle burning at the given temperature or above; false when it can't burn. */
export function ignite(state: SimState, particle: number, temperature: number, stats: ReactionStats): boolean {
  const { flags, fuel, temp, invHeatCap, matId, matIgnition } = state;
  if ((flags[particle] & (ALIVE | BURNING)) !== ALIVE) return false;
  if (!(matIgnition[matId[particle]] > 0 && fuel[particle] > 0)) return false;
  if (temp[particle] < temperature) {
    stats.lightingHeat += (temperature - temp[particle]) / invHeatCap[particle];
    temp[particle] = temperature;
  }
  if (temp[particle] > state.hottest) state.hottest = temp[particle];
  setBurning(state, particle, stats);
  stats.burning++;
  state.disturb(particle);
  return true;
}

/** Lets a particle detonate at the given time; false when it can't, or is about to already. */
function startReacting(state: SimState, particle: number, time: number): boolean {
  const { flags, reactAt, matId, matEnergy, chunkOf, chunkReacting } = state;
  if ((flags[particle] & (ALIVE | REACTING | SPENT)) !== ALIVE || !(matEnergy[matId[particle]] > 0)) return false;
  if ((flags[particle] & BURNING) === 0) chunkReacting[chunkOf[particle]]++;
  flags[particle] |= REACTING;
  reactAt[particle] = time;
  return true;
}

/** Detonates a particle in the coming reaction pass; false when it can't, or is about to already. */
export function detonateNow(state: SimState, particle: number, now: number, stats: ReactionStats): boolean {
  if (!startReacting(state, particle, now)) return false;
  stats.detonations++;
  // A device or a shock may set off thousands at once, more than there is room for: the first tells of its charge.
  if (!joinsCharge(state, particle)) pushDetonate(state, particle);
  stats.reactingLeft++;
  if (state.matTrain[state.matId[particle]] === 0) stats.fastLeft++;
  return true;
}

/** Whether explosive of the same kind that a particle is or was bonded to is about to detonate already. */
function joinsCharge(state: SimState, particle: number): boolean {
  const { flags, matId } = state;
  const count = addBonded(state, particle, 0);
  for (let k = 0; k < count; k++) {
    const other = NEIGHBOURS[k];
    if (matId[other] === matId[particle] && (flags[other] & REACTING) !== 0) return true;
  }
  return false;
}
