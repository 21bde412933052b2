// Contacts push apart what touches without a bond, with friction, heat, and the pull and drag of liquids. They correct
// positions; velocities follow from the way that a particle has made.
import { CELL_RANGES, cellRanges } from "../../state/cellRanges";
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import type { ContactStats } from "../../state/kernelRecords";
import type { ContactCounts } from "../../state/passes";
import type { SimState } from "../../state/SimState";
import type { StateViews } from "../../state/stateViews";
import { contactCore } from "./contactIndex";
import { bondBetween, type ContactEffects, pushNow, solvePair, touchNow } from "./contactLaw";
import { LEAST_DISTANCE2, LIQUID_REACH } from "./lawNumbers";

const { LIQUID } = PARTICLE_FLAGS;

/** List order: a pushed chunk wakes at once. */
const AT_ONCE: ContactEffects = { woken: stripMarks, counts: passCounts, push: pushNow, touch: touchNow };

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
export function solveContacts(state: SimState): void {
  const { posX, posY, candList, candAct, contactCounts, pass } = state;
  const { candCount } = pass;
  contactCounts.numbers.fill(0);
  const core = contactCore(state);
  if (core) {
    core.run("solve_contacts");
    return;
  }
  const inv = 1 / pass.h;
  for (let k = 0; k < candCount; k++) {
    if (candAct[k] === 0) continue;
    const a = candList[k];
    solveParticle(state, AT_ONCE, a, Math.floor(posX[a] * inv), Math.floor(posY[a] * inv));
  }
}

/** Adds what the contacts of a substep have done to the run's record. */
export function bookContacts(state: SimState, stats: ContactStats): void {
  const { met, fcBodyA, fcBodyB, fcX, fcY, pairs, frictionWork, heatWork } = state.contactCounts;
  if (met !== 0 && !stats.firstContact) noteFirstContact(state, stats, fcBodyA, fcBodyB, fcX, fcY);
  stats.contactPairs = pairs;
  stats.frictionWork += frictionWork;
  stats.contactHeat += heatWork;
}

/** Solves the pairs of an awake candidate with everything around its cell (cx, cy). */
export function solveParticle(state: SimState, effects: ContactEffects, a: number, cx: number, cy: number): void {
  const { posX, posY, invMass, flags, chunkOf, chunkActive, cellEntries, bState } = state;
  const { h } = state.pass;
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
      solvePair(state, effects, a, b, bond, x, y, awake);
    }
  }
}

export function stripMarks(state: StateViews): Uint8Array {
  return state.stripWoken;
}

export function passCounts(state: StateViews): ContactCounts {
  return state.contactCounts;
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
