// Turns the records of exotic matter into the items of the full-screen pass, and follows those that have to fade.
import {
  BURST_KIND,
  EXOTIC_KIND,
  EXOTIC_RECORD_SIZE,
  KINETIC_KIND,
  SCIFI_KIND,
} from "../../sim/processes/exotic/exoticKinds";
import { MATERIALS } from "../../sim/state/materials/materials";
import { EXOTIC_ITEM, ITEM_SLOTS, type ItemType } from "../shaders/exotic";
import { Burst, type Effect, ForceField, Hole, type ItemValues, VacuumBubble, WarpBubble } from "./exoticEffects";

/** Smallest size of an item, m: the shader divides by it. */
const LEAST_SIZE = 1e-4;
/** Particles that holes swallow in a frame when they are fed fully. */
const FULL_FEED = 2500;
/** How much each frame corrects the pace. */
const PACE_WEIGHT = 0.3;

/** Pions that fly out of a burst. */
export interface PionSpray {
  readonly x: number;
  readonly y: number;
  readonly count: number;
  /** Simulated seconds for which the first of them have been on their way. */
  readonly age: number;
  /** m */
  readonly blastRadius: number;
  readonly fusion: boolean;
}

/** Pions that follow for each radius that the shock goes, up to this one. */
const LATE_PIONS = 90;
const LAST_PION_RADIUS = 4;

type BurstKind = (typeof BURST_KIND)["BURST" | "FUSION" | "MERGE"];
const BURST_TYPES: Readonly<Record<BurstKind, Burst["type"]>> = {
  [BURST_KIND.BURST]: EXOTIC_ITEM.ANTI_BURST,
  [BURST_KIND.FUSION]: EXOTIC_ITEM.FUSION_BURST,
  [BURST_KIND.MERGE]: EXOTIC_ITEM.MERGER,
};

function isFusionCore(material: number): boolean {
  return MATERIALS[material]?.electric?.kind === "fusion";
}

/** Dense matter glows golden when its own colour is a warm one, else like ice. */
export function glowsGolden(material: number): boolean {
  const [red, , blue] = MATERIALS[material].color;
  return red > blue;
}

function denseValues(side: number, material: number, axis: number, halfLength: number, halfThickness: number) {
  const tint = glowsGolden(material) ? 1 : 0;
  const thickness = Math.min(Math.max(halfThickness, 0) / Math.max(side, LEAST_SIZE), 0.99);
  // The shader gets both numbers in one: the tint before the point, half the thickness after it.
  return [Math.cos(axis), Math.sin(axis), Math.max(halfLength, 0), tint + 0.5 * thickness] as const;
}

function found<Value>(map: Map<number, Value>, id: number, make: () => Value): Value {
  const known = map.get(id);
  if (known !== undefined) return known;
  const made = make();
  map.set(id, made);
  return made;
}

export class ExoticItems {
  /** Place, size and type of each item, and the values of its type: what the shader reads. */
  readonly a = new Float32Array(4 * ITEM_SLOTS);
  readonly b = new Float32Array(4 * ITEM_SLOTS);
  private shown: Effect[] = [];
  /** In the order of their records: holes have no names. */
  private holes: Hole[] = [];
  private readonly bursts = new Map<number, Burst>();
  /** Bursts that have faded: their records may go on. */
  private readonly burstsDone = new Set<number>();
  private readonly fields = new Map<number, ForceField>();
  private readonly warps = new Map<number, WarpBubble>();
  private readonly vacuums = new Map<number, VacuumBubble>();
  /** Simulated seconds in a second of wall time, as the ages of bursts tell; 0 until measured. */
  pace = 0;
  private readonly random: () => number;
  /** Pions that wait to be thrown out. */
  readonly pions: PionSpray[] = [];

  /** `random` draws from 0 to 1. */
  constructor(random: () => number) {
    this.random = random;
  }

  get count(): number {
    return this.shown.length;
  }

  /** Each type that is shown, in their order. */
  get types(): ItemType[] {
    return [...new Set(this.shown.map(({ type }) => type))].sort((one, other) => one - other);
  }

  /** Whether bursts or force fields are on their way. */
  get moving(): boolean {
    return this.bursts.size > 0 || this.fields.size > 0;
  }

  get bursting(): boolean {
    return this.bursts.size > 0;
  }

  clear(): void {
    this.shown = [];
    this.holes = [];
    for (const tracked of [this.bursts, this.burstsDone, this.fields, this.warps, this.vacuums]) tracked.clear();
    this.pace = 0;
    this.pions.length = 0;
  }

  /** Takes a frame's records, relative to (`ox`, `oy`); null when nothing exotic is left. `t` is the wall time, s. */
  upload(records: Float32Array | null, ox: number, oy: number, t: number): void {
    for (const tracked of [this.bursts, this.fields, this.warps, this.vacuums]) {
      for (const effect of tracked.values()) effect.end(t);
    }
    this.shown = [];
    if (!records) this.holes = [];
    else if (records.length > 0) this.read(records, ox, oy, t);
    this.showTracked(t);
    this.write(t);
  }

  /** Lets the effects go on to the wall time `t`. */
  write(t: number): void {
    this.shown.forEach((effect, k) => {
      this.a.set([effect.x, effect.y, effect.size, effect.type], 4 * k);
      this.b.set(effect.values(t), 4 * k);
    });
  }

  private read(records: Float32Array, ox: number, oy: number, t: number): void {
    let swallowed = 0;
    for (let at = 0; at < records.length; at += EXOTIC_RECORD_SIZE) {
      if (records[at] === EXOTIC_KIND.STREAM) swallowed += records[at + 6];
    }
    const feed = Math.min(1, swallowed / FULL_FEED);
    const holes: Hole[] = [];
    for (let at = 0; at < records.length; at += EXOTIC_RECORD_SIZE) {
      const kind = records[at];
      // There are thousands of these, and they show no item.
      if (kind === EXOTIC_KIND.STREAM || kind === BURST_KIND.GLINT) continue;
      const x = records[at + 1] + ox;
      const y = records[at + 2] + oy;
      const values = records.subarray(at + 3, at + EXOTIC_RECORD_SIZE);
      if (kind !== EXOTIC_KIND.HOLE) this.take(kind, x, y, values, t);
      else if (this.shown.length < ITEM_SLOTS) {
        const hole = this.holes[holes.length] ?? new Hole(t);
        hole.update(x, y, values[0], feed);
        holes.push(hole);
        this.shown.push(hole);
      }
    }
    this.holes = holes;
  }

  /** `values` are the five that depend on the kind; what takes them names them. */
  private take(kind: number, x: number, y: number, values: Float32Array, t: number): void {
    const [v3, v4, v5, v6, v7] = values;
    switch (kind) {
      case EXOTIC_KIND.MASS:
        this.showStill(EXOTIC_ITEM.DENSE, x, y, v3, denseValues(v3, v4, v5, v6, v7));
        break;
      case EXOTIC_KIND.BINARY:
        this.showStill(EXOTIC_ITEM.BINARY, x, y, v3, [v4, v5, 0, 0]);
        break;
      case BURST_KIND.ANTI:
        this.showStill(EXOTIC_ITEM.HELD, x, y, v3, [0, 0, 0, isFusionCore(v5) ? 1 : 0]);
        break;
      case KINETIC_KIND.PULSE:
        this.showStill(EXOTIC_ITEM.PULSE, x, y, v3, [v4, v5, v6, 0]);
        break;
      case KINETIC_KIND.CHARGE:
        this.showStill(EXOTIC_ITEM.CHARGE, x, y, 1.3 * v3, [v4, 0, 0, 0]);
        break;
      case SCIFI_KIND.FIELD:
        found(this.fields, v7, () => new ForceField(t)).update(x, y, v3, v4, v5, v6, t);
        break;
      case SCIFI_KIND.WARP:
        found(this.warps, v7, () => new WarpBubble(t)).update(x, y, v3, v4, v5, v6);
        break;
      case SCIFI_KIND.VACUUM:
        found(this.vacuums, v7, () => new VacuumBubble(t)).update(x, y, v3, v4, v5);
        break;
      case BURST_KIND.BURST:
      case BURST_KIND.FUSION:
      case BURST_KIND.MERGE:
        this.takeBurst(kind, x, y, values, t);
    }
  }

  /** Shows an effect as its record tells it, which only the next frame can change. */
  private showStill(type: Effect["type"], x: number, y: number, size: number, values: ItemValues): void {
    if (this.shown.length === ITEM_SLOTS) return;
    this.shown.push({ type, x, y, size: Math.max(size, LEAST_SIZE), values: () => values });
  }

  private takeBurst(kind: BurstKind, x: number, y: number, values: Float32Array, t: number): void {
    const [shock, blastRadius, age, strength, id] = values;
    if (this.burstsDone.has(id)) return;
    const known = this.bursts.get(id);
    const burst = known ?? new Burst(t, BURST_TYPES[kind]);
    const before = burst.age;
    if (known) this.measurePace(age - before, t - known.reportedAt);
    burst.update(x, y, Math.max(blastRadius, LEAST_SIZE), shock, strength, age, t);
    this.bursts.set(id, burst);
    // Black holes that merge throw out none.
    if (kind === BURST_KIND.MERGE) return;
    const spray = { x, y, blastRadius: burst.size, fusion: kind === BURST_KIND.FUSION };
    if (!known) {
      const count = Math.floor((spray.fusion ? 420 : 260) + 480 * strength);
      this.pions.push({ ...spray, count, age });
      return;
    }
    const radii = Math.min(burst.inRadii(age), LAST_PION_RADIUS) - burst.inRadii(before);
    if (radii <= 0) return;
    const count = Math.floor(radii * LATE_PIONS * (0.5 + strength) + this.random());
    this.pions.push({ ...spray, count, age: 0 });
  }

  private measurePace(simulated: number, passed: number): void {
    if (passed <= 0 || simulated < 0) return;
    const pace = simulated / passed;
    this.pace = this.pace === 0 ? pace : this.pace + (pace - this.pace) * PACE_WEIGHT;
  }

  /** Gives the slots that are left to the effects that are followed, and forgets those that are over. */
  private showTracked(t: number): void {
    const { shown } = this;
    for (const [id, burst] of this.bursts) {
      if (burst.isOver(t)) {
        this.bursts.delete(id);
        this.burstsDone.add(id);
      } else if (shown.length < ITEM_SLOTS) shown.push(burst);
    }
    for (const [id, field] of this.fields) {
      if (field.isOver(t)) this.fields.delete(id);
      else if (shown.length < ITEM_SLOTS) shown.push(field);
    }
    for (const [id, vacuum] of this.vacuums) {
      if (vacuum.isOver()) this.vacuums.delete(id);
      // It swallows the picture: it may not be missing.
      else shown[Math.min(shown.length, ITEM_SLOTS - 1)] = vacuum;
    }
    for (const [id, warp] of this.warps) {
      if (warp.isOver(t)) this.warps.delete(id);
      else if (shown.length < ITEM_SLOTS) shown.push(warp);
    }
  }
}
