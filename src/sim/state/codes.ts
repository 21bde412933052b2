// Codes and capacities that every thread of the simulation shares. The compiled core reads this file, too: codes are
// enums, since its compiler knows no constant records.

/** Length of the contact strip arrays. */
export const STRIP_CAPACITY = 4096;
/** Events the queue holds between two drains. */
export const MAX_EVENTS = 4096;
/** Impacts that a substep tells apart. */
export const MAX_IMPACTS = 4;
/** Slots of the neutron ring. */
export const MAX_NEUTRONS = 4096;
/** Chunks that a pass does in one go. Sums are added up block by block, so that threads can share the blocks. */
export const CHUNK_BLOCK = 8;
/**
 * The contact index keys a cell by its column and so much for each row: the cells of a row follow each other, and distant
 * rows may lie over each other, but never any of five that are neighbours.
 */
export const CELL_ROW = 40503;
/** Marks a cell coordinate that does not fit 32 bits. */
export const INT32_MAX = 2147483647;

/** The 16-bit flags of each particle; 4096 and 8192 are private marks of the free-fragment pass. */
export enum PARTICLE_FLAGS {
  /** Takes part in the simulation. */
  ALIVE = 1,
  /** Held in place. */
  PINNED = 2,
  /** Liquid by nature, or melted. */
  LIQUID = 4,
  /** Listed in `candStatic`, once and for good. */
  CAND_STATIC = 8,
  /** Under compression in this substep. */
  COMPRESSED = 16,
  BURNING = 32,
  /** No pass sets it: its place in the frame's record carries a part of how far debris has faded. */
  EXPOSED = 64,
  GRANULAR = 128,
  /** A detonation or deflagration is under way. */
  REACTING = 256,
  /** Reaction or fission used up. */
  SPENT = 512,
  /** Fissioned in this substep. */
  FISSIONING = 1024,
  /** Moves along a sub-path in this substep. */
  SUBSTEPPED = 2048,
  /** Neither drawn nor a contact candidate. */
  HIDDEN = 16384,
}

/** Where the sums and maxima of a block stand in `tally`, behind its bins of the speed histogram. */
export enum TALLY {
  /** Largest correction in the substep before, m. */
  CORRECTION = 64,
  /** Twice the energy before the solver, what the solver added to it, and that of the change alone, J. */
  BEFORE = 65,
  GAIN = 66,
  CHANGE = 67,
  /** Squares of the largest speed, and of that among bonded particles. */
  FASTEST = 68,
  FASTEST_BONDED = 69,
  ACTIVE_CHUNKS = 70,
  ACTIVE_PARTICLES = 71,
  /** Kinetic energy, J. */
  ENERGY = 72,
  /** Heat lost at surfaces, J, and the highest temperature, K. */
  COOLED = 73,
  HOTTEST = 74,
  /** Bonds visited. */
  VISITED = 75,
  /** Work that gas does on particles that gain energy by it, and on all, J, and the square of the largest speed then. */
  PUSHED = 76,
  WORK = 77,
  KICKED = 78,
  /** Numbers of a block. */
  SIZE = 79,
}

/** Marks a particle that the free fragments carry in the coming substep; integration clears it. */
export const FREE_FLAG = 4096;

/** Marks that hold for one substep. */
export const SUBSTEP_MARKS =
  PARTICLE_FLAGS.SUBSTEPPED | PARTICLE_FLAGS.COMPRESSED | PARTICLE_FLAGS.FISSIONING | FREE_FLAG;

/** What an event says; its value depends on the code. */
export enum SIM_EVENT {
  FIRST_CONTACT = 1,
  FRACTURE = 2,
  IMPACT = 3,
  IGNITE = 4,
  DETONATE = 5,
  VAPORIZE = 6,
  MELT = 7,
  BURN_OUT = 8,
  SPARK = 9,
  ARC = 10,
  SENSOR = 11,
  ELECTRIC_FIRE = 12,
  PULSE = 13,
  ARC_END = 14,
  BLAST = 15,
  HOLE = 16,
  ANNIHILATE = 17,
  FRONT = 18,
  SMOKE = 19,
}

/** A DETONATE event tells what the explosive releases, J/kg: from this on it is a blast, below it only pops. */
export const LEAST_BLAST = 1e6;

/** What the value of a SMOKE event packs. */
interface SmokeValue {
  /** Material index. */
  mat: number;
  /** m² */
  area: number;
}

export function decodeSmokeValue(value: number): SmokeValue {
  const mat = Math.floor(value / 100);
  return { mat, area: 10 ** (value - 100 * mat - 20) };
}
