// Which bodies stand around a charge, and which of them ring after a blast: what is held by pins and gives way like metal.
import { PARTICLE_FLAGS } from "../../state/codes";
import { MAX_BODIES } from "../../state/limits";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";

const { ALIVE, PINNED } = PARTICLE_FLAGS;

/** Marks of a body in `BlastBodies.marks`. */
export const BLAST_BODY = {
  /** Near the charge. */
  NEAR: 1,
  /** Has damped metal. */
  DAMPED: 2,
  /** Its walls are loaded as a whole, and their damping is taken back while the blast moves them. */
  TRACKED: 4,
  /** The charge's products enclose it. */
  ENVELOPED: 8,
} as const;

const { NEAR, DAMPED, TRACKED, ENVELOPED } = BLAST_BODY;

/** Damping above this is a boundary's, not a structure's, 1/s. */
const TRACK_DAMP_MAX = 2000;
/** A body counts as enclosed with this share of it inside. */
const ENVELOPED_SHARE = 0.8;
const MOST_PINS = 256;

/** A body that comes to rest after the blast, while its drain is on. */
export interface DrainRecord {
  /** Its undamped metal. */
  readonly members: readonly number[];
  /** Some of its pins. */
  readonly pins: readonly number[];
  on: boolean;
  /** s, in the air shock's time. */
  until: number;
}

/** The newest wave finds the bodies afresh: older ones that are still under way go on with what it found. */
export class BlastBodies {
  readonly marks = new Uint8Array(MAX_BODIES);
  /** Pins of the tracked bodies. */
  readonly trackBodies = new Map<number, readonly number[]>();
  /** The bodies that may be drained. */
  readonly drainBodies = new Map<number, DrainRecord>();
  private readonly all = new Int32Array(MAX_BODIES);
  private readonly inside = new Int32Array(MAX_BODIES);

  reset(): void {
    this.marks.fill(0);
    this.trackBodies.clear();
    this.drainBodies.clear();
  }

  /** Looks at the bodies around a charge whose products reach `inner`; those in `draining` keep their record. */
  find(state: SimState, x: number, y: number, inner: number, draining: ReadonlyMap<number, DrainRecord>): void {
    const { n, flags, posX, posY, bodyId, damp, grounded } = state;
    const { marks, all, inside } = this;
    this.reset();
    all.fill(0);
    inside.fill(0);
    const pins = new Map<number, number[]>();
    const members = new Map<number, number[]>();
    for (let i = 0; i < n; i++) {
      if ((flags[i] & ALIVE) === 0) continue;
      const body = bodyId[i];
      const dx = posX[i] - x;
      const dy = posY[i] - y;
      const away2 = dx * dx + dy * dy;
      all[body]++;
      if (away2 <= inner * inner) inside[body]++;
      if (away2 <= 4 * inner * inner) marks[body] |= NEAR;
      if ((flags[i] & PINNED) !== 0) listUnder(pins, body, i);
      else if (hasStructuralDamping(damp[i])) {
        if (isDrainable(state, i)) marks[body] |= DAMPED;
      } else if (grounded[i] !== 0 && !(damp[i] > 0) && givesWay(state, i)) listUnder(members, body, i);
    }

    for (const [body, list] of pins) {
      if ((marks[body] & DAMPED) === 0) continue;
      marks[body] |= TRACKED;
      this.trackBodies.set(body, thinList(list));
    }
    for (let body = 0; body < MAX_BODIES; body++) {
      if (inside[body] > 0 && inside[body] >= ENVELOPED_SHARE * all[body]) marks[body] |= ENVELOPED;
    }
    for (const [body, record] of draining) this.drainBodies.set(body, record);
    for (const [body, list] of members) {
      const held = pins.get(body);
      if (!held || draining.has(body) || (marks[body] & NEAR) !== 0) continue;
      this.drainBodies.set(body, { members: list, pins: thinList(held), on: false, until: 0 });
    }
  }

  /** The particle belongs to a wall whose damping is taken back while a blast moves it. */
  trackable(state: SimState, i: number): boolean {
    const marked = (this.marks[state.bodyId[i]] & TRACKED) !== 0;
    return marked && hasStructuralDamping(state.damp[i]) && isDrainable(state, i);
  }
}

function hasStructuralDamping(rate: number): boolean {
  return rate > 0 && rate <= TRACK_DAMP_MAX;
}

/** It hasn't come loose, and gives way like metal. */
function isDrainable(state: SimState, i: number): boolean {
  const held = state.keepDamp ?? state.grounded;
  return held[i] !== 0 && givesWay(state, i);
}

function givesWay({ matId }: SimState, i: number): boolean {
  const { category, ductility, yieldStrength } = MATERIALS[matId[i]];
  return category === "metal" && ductility >= 0.05 && yieldStrength < 1e11;
}

/** The particle hangs on the ground, directly or by its structure. */
export function attached({ grounded, structural, keepDamp }: SimState, i: number): boolean {
  if (grounded[i] !== 0) return true;
  return structural !== null && structural[i] !== 0 && keepDamp !== null && keepDamp[i] !== 0;
}

/** Distance to the nearest of the pins, m. */
export function pinDistance({ posX, posY }: SimState, i: number, pins: readonly number[]): number {
  let least2 = Number.POSITIVE_INFINITY;
  for (const pin of pins) {
    const dx = posX[pin] - posX[i];
    const dy = posY[pin] - posY[i];
    const away2 = dx * dx + dy * dy;
    if (away2 < least2) least2 = away2;
  }
  return Math.sqrt(least2);
}

function listUnder(lists: Map<number, number[]>, body: number, i: number): void {
  const list = lists.get(body);
  if (list) list.push(i);
  else lists.set(body, [i]);
}

/** At most 256 entries, evenly chosen, in their order. */
function thinList(list: readonly number[]): readonly number[] {
  if (list.length <= MOST_PINS) return list;
  return Array.from({ length: MOST_PINS }, (_, k) => list[Math.floor((k * list.length) / MOST_PINS)]);
}
