// Sorts the events of a frame by what they are heard as. Those that lie close together become one sound.

import { LEAST_BLAST, SIM_EVENT } from "../../sim/state/codes";
import { MATERIALS } from "../../sim/state/materials/materials";
import type { ClickKind, SoundFrameInput, WorldPoint } from "../orders";

const EVENT_FLOATS = 4;
/** What imaginary physics lets loose counts as no energy of the run: it sounds like so much, J. */
const EXOTIC_BLAST = 1e5;
/** Far more than can sound at once: in a frame with still more places of a kind, the rest joins the nearest of them. */
const MOST_PLACES = 32;

/** Something heard at a place; `t` on the director's clock, s. */
export interface Timed extends WorldPoint {
  readonly t: number;
}

/** Events that are heard as one. */
export interface EventCluster {
  x: number;
  y: number;
  n: number;
  /** Of their values. */
  sum: number;
}

export interface ExplosionShot extends WorldPoint {
  /** A blast, not a pop. */
  readonly strong: boolean;
  /** What it brings beside the energy of the reactions, J. */
  readonly energy: number;
}

interface ClickSpot extends WorldPoint {
  readonly what: ClickKind;
}

/** Counts events, or a weight of them, along with their mean position. */
export class Tally {
  n = 0;
  private x = 0;
  private y = 0;

  add(x: number, y: number, weight = 1): void {
    this.n += weight;
    this.x += weight * x;
    this.y += weight * y;
  }

  get mean(): WorldPoint {
    return { x: this.x / this.n, y: this.y / this.n };
  }
}

export interface EventBins {
  contact: WorldPoint | null;
  /** Values: bonds broken. */
  readonly fractures: EventCluster[];
  /** Values: energy, J; once merged like everything else, once as they came. */
  readonly impacts: EventCluster[];
  readonly blows: (WorldPoint & { readonly energy: number })[];
  readonly shots: ExplosionShot[];
  readonly deflagrations: Tally;
  readonly ignitions: EventCluster[];
  /** Melting and boiling particles, and how many of them boil. */
  readonly heat: Tally;
  boiling: number;
  readonly sparks: EventCluster[];
  lastSpark: WorldPoint | null;
  /** Values: energy, J. */
  readonly arcs: EventCluster[];
  readonly clicks: ClickSpot[];
  /** What radiation detectors count. */
  readonly radiation: Tally;
}

/** How charges of an energy burn; events carry it as a 32-bit float. Two materials of one energy may differ. */
const ENERGETIC_MODE_BY_ENERGY = new Map<number, "detonate" | "deflagrate" | "both">();
for (const { energetic } of MATERIALS) {
  if (!energetic) continue;
  const energy = Math.fround(energetic.energyPerKg);
  const known = ENERGETIC_MODE_BY_ENERGY.get(energy) ?? energetic.mode;
  ENERGETIC_MODE_BY_ENERGY.set(energy, known === energetic.mode ? known : "both");
}

export function isWithin(a: WorldPoint, b: WorldPoint, distance: number): boolean {
  return (a.x - b.x) ** 2 + (a.y - b.y) ** 2 < distance * distance;
}

/** The nearest of some points within a distance of another. */
export function nearestWithin<T extends WorldPoint>(points: readonly T[], to: WorldPoint, distance: number): T | null {
  let nearest: T | null = null;
  let least = distance * distance;
  for (const point of points) {
    const away = (point.x - to.x) ** 2 + (point.y - to.y) ** 2;
    if (away >= least) continue;
    least = away;
    nearest = point;
  }
  return nearest;
}

/** The place that something joins although it lies apart; null while there is still room for a new one. */
export function nearestOfMany<T extends WorldPoint>(places: readonly T[], to: WorldPoint): T | null {
  return places.length < MOST_PLACES ? null : nearestWithin(places, to, Number.POSITIVE_INFINITY);
}

/** A cluster moves toward what it takes in, by its share of the value. */
export function addToCluster(clusters: EventCluster[], at: WorldPoint, value: number, distance: number): void {
  const cluster = clusters.find((other) => isWithin(other, at, distance)) ?? nearestOfMany(clusters, at);
  if (!cluster) {
    clusters.push({ x: at.x, y: at.y, n: 1, sum: value });
    return;
  }
  const total = cluster.sum + value;
  if (total > 0) {
    cluster.x += ((at.x - cluster.x) * value) / total;
    cluster.y += ((at.y - cluster.y) * value) / total;
  }
  cluster.n++;
  cluster.sum = total;
}

function addClickSpot(spots: ClickSpot[], what: ClickKind, at: WorldPoint, distance: number): void {
  if (!spots.some((spot) => spot.what === what && isWithin(spot, at, distance))) spots.push({ ...at, what });
}

/** Whether a charge of an energy in J/kg burns without a blast. */
function deflagrates({ material }: SoundFrameInput, energy: number, { x, y }: WorldPoint): boolean {
  const mode = ENERGETIC_MODE_BY_ENERGY.get(Math.fround(energy));
  if (mode !== "both") return mode === "deflagrate";
  return MATERIALS[material(x, y, "any")]?.energetic?.mode === "deflagrate";
}

export function binEvents(input: SoundFrameInput): EventBins {
  const { events, mergeDist } = input;
  const bins: EventBins = {
    contact: null,
    fractures: [],
    impacts: [],
    blows: [],
    shots: [],
    deflagrations: new Tally(),
    ignitions: [],
    heat: new Tally(),
    boiling: 0,
    sparks: [],
    lastSpark: null,
    arcs: [],
    clicks: [],
    radiation: new Tally(),
  };
  for (let k = 0; k + EVENT_FLOATS <= events.length; k += EVENT_FLOATS) {
    const at = { x: events[k + 1], y: events[k + 2] };
    const value = events[k + 3];
    switch (events[k]) {
      case SIM_EVENT.FIRST_CONTACT:
        bins.contact ??= at;
        break;
      case SIM_EVENT.FRACTURE:
        if (value > 0) addToCluster(bins.fractures, at, value, mergeDist);
        break;
      case SIM_EVENT.IMPACT:
        if (!(value > 0)) break;
        addToCluster(bins.impacts, at, value, mergeDist);
        bins.blows.push({ ...at, energy: value });
        break;
      case SIM_EVENT.DETONATE: {
        const strong = value >= LEAST_BLAST;
        if (strong && deflagrates(input, value, at)) bins.deflagrations.add(at.x, at.y);
        else bins.shots.push({ ...at, strong, energy: 0 });
        break;
      }
      case SIM_EVENT.HOLE:
      case SIM_EVENT.ANNIHILATE:
        bins.shots.push({ ...at, strong: true, energy: EXOTIC_BLAST });
        break;
      case SIM_EVENT.IGNITE:
        addToCluster(bins.ignitions, at, 1, mergeDist);
        break;
      case SIM_EVENT.VAPORIZE:
        bins.boiling++;
        bins.heat.add(at.x, at.y);
        break;
      case SIM_EVENT.MELT:
        bins.heat.add(at.x, at.y);
        break;
      case SIM_EVENT.SPARK:
        addToCluster(bins.sparks, at, Math.max(value, 1), mergeDist);
        bins.lastSpark = at;
        break;
      case SIM_EVENT.ARC:
        addToCluster(bins.arcs, middleOfArc(events, k), Math.max(value, 0), mergeDist);
        break;
      case SIM_EVENT.SENSOR:
        addClickSpot(bins.clicks, "relay", at, mergeDist);
        break;
      case SIM_EVENT.ELECTRIC_FIRE:
        addClickSpot(bins.clicks, "pop", at, mergeDist);
        break;
      case SIM_EVENT.PULSE:
        if (value < 0) bins.radiation.add(at.x, at.y, -value);
        else addClickSpot(bins.clicks, "tick", at, mergeDist);
        break;
    }
  }
  return bins;
}

/** An arc between two places is followed by its other end. */
function middleOfArc(events: ArrayLike<number>, k: number): WorldPoint {
  const x = events[k + 1];
  const y = events[k + 2];
  const next = k + EVENT_FLOATS;
  if (next + EVENT_FLOATS > events.length || events[next] !== SIM_EVENT.ARC_END) return { x, y };
  return { x: (x + events[next + 1]) / 2, y: (y + events[next + 2]) / 2 };
}
