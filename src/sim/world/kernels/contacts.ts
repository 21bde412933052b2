// Contacts push apart what touches without a bond, with friction, heat, and the pull and drag of liquids. They correct
// positions; velocities follow from the way that a particle has made.
import { CELL_RANGES, cellRanges } from "../../state/cellRanges";
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import type { ContactParams, ContactStats } from "../../state/kernelRecords";
import { ContactPass } from "../../state/passes";
import type { SimState } from "../../state/SimState";
import { contactCore } from "./contactIndex";
import { bondBetween, type ContactEffects, pushNow, solvePair, touchNow } from "./contactLaw";
import { LEAST_DISTANCE2, LIQUID_REACH } from "./lawNumbers";

const { LIQUID } = PARTICLE_FLAGS;

/** List order: a pushed chunk wakes at once. */
const AT_ONCE: ContactEffects = { woken: stripMarks, push: pushNow, touch: touchNow };

const pass = new ContactPass();

export function newContactStats(): ContactStats {
  return {
    firstContact: false,
    fcTime: -1,
    fcX: 0,
    fcY: 0,
    fcBodyA: -1,
    fcBodyB: -1,
    contactPairs: 0,
    frictionWork: 0,
    contactHeat: 0,
    simTime: 0,
  };
}

/** Solves the contacts of the awake candidates one after another. */
export function solveContacts(state: SimState, dt: number, stats: ContactStats, params: ContactParams): void {
  const core = contactCore(state);
  if (core) {
    core.contactsList(state, dt, stats, params);
    return;
  }
  const { posX, posY, candActive, candActiveCount } = state;
  const inv = 1 / state.h;
  openContacts(pass, state, dt, stats, params);
  for (let k = 0; k < candActiveCount; k++) {
    const a = candActive[k];
    solveParticle(state, pass, AT_ONCE, a, Math.floor(posX[a] * inv), Math.floor(posY[a] * inv));
  }
  closeContacts(pass, state, stats);
}

/** Starts the record of a contact pass. */
export function openContacts(
  pass: ContactPass,
  state: SimState,
  dt: number,
  stats: ContactStats,
  params: ContactParams,
): void {
  fillContacts(pass, state, dt, params);
  pass.diagContactCorr = state.diagContactCorr;
  pass.firstContact = stats.firstContact ? 1 : 0;
  pass.nWake = 0;
  pass.nTouched = 0;
}

/** Fills in what every thread needs of a pass, and starts its totals. */
export function fillContacts(pass: ContactPass, state: SimState, dt: number, params: ContactParams): void {
  pass.dt = dt;
  pass.h = state.h;
  pass.hashMask = state.hashMask;
  pass.contactHeat = params.contactHeat;
  pass.relaxSpeed = params.relaxSpeed;
  pass.heatBudget = params.heatBudget;
  pass.cohesionSpeed = params.cohesionSpeed;
  pass.viscosity = params.viscosity;
  pass.renderFrame = state.renderFrame;
  pass.fcNew = 0;
  pass.pairs = 0;
  pass.frictionWork = 0;
  pass.heatWork = 0;
  pass.nStrip = 0;
}

/** Writes what a pass has done into the run's record. */
export function closeContacts(pass: ContactPass, state: SimState, stats: ContactStats): void {
  state.diagContactCorr = pass.diagContactCorr;
  if (pass.fcNew !== 0) noteFirstContact(state, stats, pass.fcBodyA, pass.fcBodyB, pass.fcX, pass.fcY);
  stats.contactPairs = pass.pairs;
  stats.frictionWork += pass.frictionWork;
  stats.contactHeat += pass.heatWork;
}

/** Solves the pairs of an awake candidate with everything around its cell (cx, cy). */
export function solveParticle(
  state: SimState,
  pass: ContactPass,
  effects: ContactEffects,
  a: number,
  cx: number,
  cy: number,
): void {
  const { h, posX, posY, invMass, flags, chunkOf, chunkActive, cellEntries, bState } = state;
  const woken = effects.woken(state);
  const x = posX[a];
  const y = posY[a];
  const awake = chunkActive[chunkOf[a]] !== 0;
  const liquid = flags[a] & LIQUID;
  const reach2 = h * h;
  const liquidReach2 = LIQUID_REACH * h * (LIQUID_REACH * h);
  const ranges = cellRanges(state, cx, cy, 1);
  for (let r = 0; r < ranges; r++) {
    const end = CELL_RANGES[2 * r + 1];
    for (let e = CELL_RANGES[2 * r]; e < end; e++) {
      const b = cellEntries[e];
      if (b === a) continue;
      // Two awake candidates meet once, in the turn of the lower one.
      if (b < a && (chunkActive[chunkOf[b]] !== 0 || woken[chunkOf[b]] !== 0)) continue;
      const dx = x - posX[b];
      const dy = y - posY[b];
      const d2 = dx * dx + dy * dy;
      if (!(d2 >= LEAST_DISTANCE2 && d2 < ((liquid & flags[b]) === 0 ? reach2 : liquidReach2))) continue;
      if (invMass[a] + invMass[b] === 0) continue;
      const bond = bondBetween(state, a, b);
      if (bond >= 0 && bState[bond] !== 0) continue;
      solvePair(state, pass, effects, a, b, bond, x, y, awake);
    }
  }
}

export function stripMarks(state: SimState): Uint8Array {
  return state.stripWoken;
}

/** Two bodies meet for the first time in the run. */
export function noteFirstContact(
  state: SimState,
  stats: ContactStats,
  bodyA: number,
  bodyB: number,
  x: number,
  y: number,
): void {
  stats.firstContact = true;
  stats.fcTime = stats.simTime;
  stats.fcX = x;
  stats.fcY = y;
  stats.fcBodyA = bodyA;
  stats.fcBodyB = bodyB;
  state.pushEvent(SIM_EVENT.FIRST_CONTACT, x, y, 0);
}
