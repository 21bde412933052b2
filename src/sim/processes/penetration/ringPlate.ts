// One metal plate on the way of a rod. While the rod passes, the ring of material around the hole is held against the
// plate beyond it; what that takes from the ring goes back to whatever the ring is part of.
import { PARTICLE_FLAGS } from "../../state/codes";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import type { ParticleMarks } from "../particleMarks";
import { bondedAt, isHeld } from "./bonded";
import { elasticOffset, flowAcceleration, shearStiffness, springMove } from "./plasticSpring";
import { type FireLine, type FirstPlaces, inWindow, type MetalPatch, type PlateSearch } from "./plateSearch";

const { ALIVE } = PARTICLE_FLAGS;

/** The ring lies between these distances from the line of fire, in widths of the shot. */
const RING_FROM = 0.75;
const RING_TO = 4;
/** Depth of the rim by which the ring hangs on the plate, in lattice spacings. */
const RIM = 2;
/** A larger patch measures the plate's movement on every so many-th particle. */
const SAMPLED_FROM = 64;
const SAMPLE = 8;
/** Holds between two looks at what the ring is bonded to, and between two returns of its momentum. */
const PERIOD = 4;

/** What all plates share. */
export interface PlateMatter {
  readonly first: FirstPlaces;
  readonly search: PlateSearch;
  /** A set for one search. */
  readonly marks: ParticleMarks;
  /** The plate that each particle belongs to, and its place in that plate's ring; −1 for none. */
  readonly owner: Int32Array;
  readonly slot: Int32Array;
}

/** A part of the plate that has come loose together with some of the ring. */
interface Island {
  readonly particles: Int32Array;
  /** Mass × way that it still has to give back, kg·m. */
  owed: number;
}

/** How far a plate's ring reaches from the line of fire; 0 when the metal is too small to be a plate. */
export function ringEdge({ perp }: MetalPatch, d: number, h: number): number {
  const widest = perp.length > 0 ? perp[perp.length - 1] : 0;
  return widest < RING_FROM * d + 3 * h ? 0 : Math.min(RING_TO * d, widest - RIM * h);
}

export class RingPlate {
  armed = false;
  /** How long it has been held, s. */
  held = 0;
  /** The plate's back along the line of fire from the point of impact, m. */
  readonly back: number;
  /** Its thickness there, in lattice rows. */
  private readonly rows: number;
  /** Holds since the plate was armed. */
  private since = 0;
  /** The plate beyond the ring, and where it was along the line of fire. */
  private readonly outer: MetalPatch;

  /** The ring's particles, with their places along the line, stiffness (1/s²), elastic limit and set (m). */
  private readonly ring: Int32Array;
  private readonly along: Float64Array;
  private readonly stiffness: Float64Array;
  private readonly limit: Float64Array;
  private readonly given: Float64Array;
  /** The places in the ring to which the six bonds of each lead, −1 for none. */
  private readonly beside: Int32Array;
  /** The places by which the ring hangs on the plate. */
  private readonly rim: Int32Array;
  /** 1 for those that still hang on the rim. */
  private readonly linked: Uint8Array;
  /** Mass × way that each was moved since the islands were last looked for, kg·m. */
  private readonly pushed: Float64Array;
  /** 1 for each particle of the state that was so far from here at the start that it counts as fixed. */
  private readonly beyond: Uint8Array;
  /** The island of each, −1 for none. */
  private islandOf: Int32Array;
  private islands: Island[] = [];
  private topology = -1;

  /** What is owed to the loose piece that the whole plate is, kg·m. */
  private owed = 0;

  /**
   * @param x the point of impact
   * @param edge outer radius of the ring
   * @param piece the whole loose piece that pays for the ring's momentum; when it is empty, islands do
   */
  constructor(
    state: SimState,
    private readonly matter: PlateMatter,
    private readonly line: FireLine,
    private readonly id: number,
    private readonly x: number,
    private readonly y: number,
    patch: MetalPatch,
    edge: number,
    private readonly piece: Int32Array,
  ) {
    const { list, along, perp } = patch;
    const { owner, slot } = matter;
    const { d } = line;
    let front = Number.POSITIVE_INFINITY;
    let back = Number.NEGATIVE_INFINITY;
    for (let k = 0; k < list.length && perp[k] < d; k++) {
      front = Math.min(front, along[k]);
      back = Math.max(back, along[k]);
    }
    this.back = Number.isFinite(back) ? back : 0;
    this.rows = front < back ? Math.max(1, Math.round((back - front) / state.h) + 1) : 1;

    const places = [...list.keys()];
    const beyond = places.filter((k) => perp[k] >= edge);
    this.outer = pick(patch, beyond.length < SAMPLED_FROM ? beyond : beyond.filter((_, k) => k % SAMPLE === 0));
    const ring = pick(
      patch,
      places
        .filter((k) => perp[k] >= RING_FROM * d && perp[k] < edge && owner[list[k]] < 0)
        .sort((a, b) => list[a] - list[b]),
    );
    for (const i of list) if (owner[i] < 0) owner[i] = id;

    const { first } = matter;
    this.beyond = Uint8Array.from(first.x, (_, i) => (inWindow(line, first.x[i] - x, first.y[i] - y) ? 0 : 1));
    const count = ring.list.length;
    this.ring = ring.list;
    this.along = ring.along;
    this.stiffness = new Float64Array(count);
    this.limit = new Float64Array(count);
    this.given = new Float64Array(count);
    this.linked = new Uint8Array(count);
    this.pushed = new Float64Array(count);
    this.islandOf = new Int32Array(count).fill(-1);
    for (const [k, i] of ring.list.entries()) {
      const material = MATERIALS[state.matId[i]];
      const arm = Math.max(ring.perp[k], d / 2);
      slot[i] = k;
      this.stiffness[k] = shearStiffness(material, arm);
      this.limit[k] = flowAcceleration(material, arm + d / 2) / this.stiffness[k];
    }
    this.rim = Int32Array.from([...ring.list.keys()].filter((k) => ring.perp[k] >= edge - RIM * state.h));
    this.beside = Int32Array.from({ length: 6 * count }, (_, at) => {
      const i = ring.list[Math.floor(at / 6)];
      const other = bondedAt(state, i, 6 * i + (at % 6));
      return other >= 0 && owner[other] === id ? slot[other] : -1;
    });
  }

  /** Place of a particle along the line of fire from the point of impact, m. */
  alongOf({ posX, posY }: SimState, i: number): number {
    return (posX[i] - this.x) * this.line.dx + (posY[i] - this.y) * this.line.dy;
  }

  /** Holds the ring for a substep. */
  hold(state: SimState, dt: number): void {
    this.held += dt;
    if (this.ring.length === 0) return;
    const drift = plateDrift(state, this.outer, 0, 1, this.line, this.x, this.y);
    if (Number.isNaN(drift)) return;
    if (this.since % PERIOD === 0) this.lookAround(state);
    this.pullBack(state, drift, dt);
    this.since++;
    if (this.since % PERIOD === 0) this.payBack(state);
  }

  private pullBack(state: SimState, drift: number, dt: number): void {
    const { posX, posY, mass, flags, chunkOf, chunkActive } = state;
    const { ring, along, stiffness, limit, given, linked, pushed, islandOf, islands, x, y } = this;
    const { dx, dy } = this.line;
    let owed = this.owed;
    for (let k = 0; k < ring.length; k++) {
      const i = ring[k];
      if (linked[k] === 0 || chunkActive[chunkOf[i]] === 0 || (flags[i] & ALIVE) === 0) continue;
      const offset = (posX[i] - x) * dx + (posY[i] - y) * dy - along[k] - drift;
      const move = springMove(stiffness[k], elasticOffset(given, k, offset, limit[k]), dt);
      posX[i] += move * dx;
      posY[i] += move * dy;
      const push = mass[i] * move;
      owed += push;
      pushed[k] += push;
      if (islandOf[k] >= 0) islands[islandOf[k]].owed += push;
    }
    this.owed = owed;
  }

  /** The momentum that the ring was given comes out of the loose piece or the islands that it belongs to. */
  private payBack(state: SimState): void {
    if (this.piece.length > 0 && shift(state, this.piece, this.line, -this.owed)) this.owed = 0;
    for (const island of this.islands) if (shift(state, island.particles, this.line, -island.owed)) island.owed = 0;
  }

  /** After bonds have broken, finds out anew what the ring hangs on. */
  private lookAround(state: SimState): void {
    if (this.topology === state.topology) {
      this.pushed.fill(0);
      return;
    }
    this.topology = state.topology;
    this.link(state);
    if (this.piece.length === 0) this.findIslands(state);
  }

  /** Marks the part of the ring that hangs on its rim. */
  private link(state: SimState): void {
    const { ring, rim, beside, linked } = this;
    const { queue } = this.matter.search;
    const { nbrBond, bState } = state;
    linked.fill(0);
    let tail = 0;
    for (const k of rim) {
      if (!isHeld(state, ring[k])) continue;
      linked[k] = 1;
      queue[tail++] = k;
    }
    for (let at = 0; at < tail; at++) {
      const k = queue[at];
      for (let d = 0; d < 6; d++) {
        const other = beside[6 * k + d];
        if (other < 0 || linked[other] !== 0 || bState[nbrBond[6 * ring[k] + d]] === 0) continue;
        if (!isHeld(state, ring[other])) continue;
        linked[other] = 1;
        queue[tail++] = other;
      }
    }
  }

  /** Finds the pieces that hold parts of the ring and have come loose from the plate. */
  private findIslands(state: SimState): void {
    const { ring, rim, linked, pushed, outer } = this;
    const { search, marks } = this.matter;
    const before = this.islandOf;
    this.islandOf = new Int32Array(ring.length).fill(-1);
    this.islands = [];
    search.seen.clear(state.n);
    for (const k of rim) {
      if (linked[k] === 0 || search.seen.has(ring[k]) || this.hangsOnPlate(state, ring[k])) continue;
      const particles = this.listPiece(state, ring[k]);
      const members = this.ringPlaces(particles);
      marks.clear(state.n);
      for (const i of outer.list) marks.add(i);
      if (!particles.some((i) => marks.has(i))) {
        // It has broken away inwards, into the hole.
        for (const place of members) linked[place] = 0;
        continue;
      }
      let owed = 0;
      for (const place of members) {
        this.islandOf[place] = this.islands.length;
        if (before[place] < 0) owed += pushed[place];
      }
      this.islands.push({ particles, owed });
    }
    pushed.fill(0);
  }

  /**
   * The piece around a particle has as many bonds to what is fixed or far away as the plate has rows. The search makes
   * straight for the far end, and stops where it meets an earlier one: that has found the same piece to hang there.
   */
  private hangsOnPlate(state: SimState, from: number): boolean {
    const { rows } = this;
    const { search, marks } = this.matter;
    const { queue: stack, seen } = search;
    let depth = 1;
    let ties = 0;
    stack[0] = from;
    marks.clear(state.n);
    marks.add(from);
    seen.add(from);
    while (depth > 0) {
      const i = stack[--depth];
      for (let bond = 6 * i; bond < 6 * i + 6; bond++) {
        const other = bondedAt(state, i, bond);
        if (other < 0) continue;
        if (this.isTied(state, other)) {
          if (++ties >= rows) return true;
        } else if (marks.add(other)) {
          if (!seen.add(other)) return true;
          const top = stack[depth - 1];
          stack[depth] = other;
          // What is farther from the line of fire stays on top.
          if (depth > 0 && this.aside(state, top) > this.aside(state, other)) {
            stack[depth - 1] = other;
            stack[depth] = top;
          }
          depth++;
        }
      }
    }
    return false;
  }

  /** The particle is fixed, or far away. */
  private isTied({ invMass }: SimState, i: number): boolean {
    return this.beyond[i] !== 0 || invMass[i] === 0;
  }

  /** Distance of a particle from the line of fire, m. */
  private aside({ posX, posY }: SimState, i: number): number {
    return Math.abs((posY[i] - this.y) * this.line.dx - (posX[i] - this.x) * this.line.dy);
  }

  /** Lists a loose piece from one of its particles on. */
  private listPiece(state: SimState, from: number): Int32Array {
    const { search, marks } = this.matter;
    const { queue } = search;
    let count = 1;
    queue[0] = from;
    marks.clear(state.n);
    marks.add(from);
    for (let at = 0; at < count; at++) {
      const i = queue[at];
      for (let bond = 6 * i; bond < 6 * i + 6; bond++) {
        const other = bondedAt(state, i, bond);
        if (other >= 0 && !this.isTied(state, other) && marks.add(other)) queue[count++] = other;
      }
    }
    return queue.slice(0, count);
  }

  /** The places in the ring of those particles that belong to it. */
  private ringPlaces(particles: Int32Array): number[] {
    const { owner, slot } = this.matter;
    const places: number[] = [];
    for (const i of particles) if (owner[i] === this.id && slot[i] >= 0) places.push(slot[i]);
    return places;
  }
}

function pick({ list, along, perp }: MetalPatch, places: readonly number[]): MetalPatch {
  return {
    list: Int32Array.from(places, (k) => list[k]),
    along: Float64Array.from(places, (k) => along[k]),
    perp: Float64Array.from(places, (k) => perp[k]),
  };
}

/**
 * How far a patch has moved along the line of fire since it was found, m, told by every `step`-th of its particles from
 * the place `from` on; not a number when nothing is left of them.
 */
export function plateDrift(
  state: SimState,
  patch: MetalPatch,
  from: number,
  step: number,
  { dx, dy }: FireLine,
  x: number,
  y: number,
): number {
  const { posX, posY, mass } = state;
  const { list, along } = patch;
  let total = 0;
  let sum = 0;
  for (let k = from; k < list.length; k += step) {
    const i = list[k];
    if (!isHeld(state, i)) continue;
    total += mass[i];
    sum += mass[i] * ((posX[i] - x) * dx + (posY[i] - y) * dy - along[k]);
  }
  return sum / total;
}

/** Moves awake particles together by `push` (mass × way, kg·m) along the line of fire; false when there is none. */
function shift(state: SimState, particles: Int32Array, { dx, dy }: FireLine, push: number): boolean {
  const { posX, posY, mass, flags, chunkOf, chunkActive } = state;
  let total = 0;
  for (const i of particles) if ((flags[i] & ALIVE) !== 0 && chunkActive[chunkOf[i]] !== 0) total += mass[i];
  if (total === 0) return false;
  const move = push / total;
  for (const i of particles) {
    if ((flags[i] & ALIVE) === 0 || chunkActive[chunkOf[i]] === 0) continue;
    posX[i] += move * dx;
    posY[i] += move * dy;
  }
  return true;
}
