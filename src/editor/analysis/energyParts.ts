// What the energy plan of a drawn circuit is worked out with: how loads react, how far energy travels through
// conductors, and where high voltage arcs to.

import { clamp } from "../../numbers";
import type { PixelArt } from "../../scene/sceneTypes";
import {
  AIR_BREAKDOWN,
  ARC_CLASS,
  ARC_CLASS_BY_MATERIAL,
  DIELECTRIC_STRENGTH,
} from "../../sim/processes/electric/electricMaterials";
import { DEVICE_KIND } from "../../sim/state/materials/electricKinds";
import { MATERIALS } from "../../sim/state/materials/materials";
import { byCellValue, type CircuitGraph, JOIN_TABLE, SIDE_LINKS, SOURCE_BIT } from "./circuitGraph";

/** By cell value: 1 for what detonates, 2 for what deflagrates. Electrical parts react by their circuit alone. */
export const ENERGETIC_MODES = byCellValue(
  MATERIALS.map(({ energetic, electric }) => (!energetic || electric ? 0 : energetic.mode === "detonate" ? 1 : 2)),
);
export const FLAMMABLE_CELLS = byCellValue(
  MATERIALS.map(({ flammable, energetic, electric }) =>
    !electric && (flammable || energetic?.mode === "deflagrate") ? 1 : 0,
  ),
);
/** An arc may end on these cells; insulated wires are none of them. */
export const ARC_CONDUCTORS = byCellValue(ARC_CLASS_BY_MATERIAL.map((arc) => (arc === ARC_CLASS.BARE ? 1 : 0)));

/** An arc jumps at least two cells, and at most so many. */
const LEAST_ARC_CELLS = 2;
const MOST_ARC_CELLS = 16;
/** From longer lists no arcs are looked for. */
export const ARC_SEARCH_MAX_CELLS = 870;
/** An arc burns what lies as near to it as this, m, or as near as so many cells. */
const BURN_REACH = 0.003;
const BURN_CELLS = 1.5;

/** The distance of a cell that a walk did not reach. */
export const UNREACHED = 2 ** 30 - 1;

/** What a load does when energy reaches it. */
export const REACTION = {
  NONE: 0,
  LIGHT: 1,
  FLASH: 2,
  HEAT: 3,
  MAGNET: 4,
  RADIO: 5,
  SHORT: 6,
  FIRE: 7,
  FLAME: 8,
} as const;

export type Reaction = (typeof REACTION)[keyof typeof REACTION];

export function deviceReaction(kind: number, bits: number): Reaction {
  const steady = (bits & SOURCE_BIT.STEADY) !== 0;
  const any = steady || (bits & SOURCE_BIT.PULSE) !== 0;
  switch (kind) {
    case DEVICE_KIND.LAMP:
      return steady ? REACTION.LIGHT : any ? REACTION.FLASH : REACTION.NONE;
    case DEVICE_KIND.HEATER:
      return steady ? REACTION.HEAT : REACTION.NONE;
    case DEVICE_KIND.MAGNET:
      return steady ? REACTION.MAGNET : REACTION.NONE;
    case DEVICE_KIND.RADIO_TX:
      return any ? REACTION.RADIO : REACTION.NONE;
    case DEVICE_KIND.GROUND:
      return steady ? REACTION.SHORT : REACTION.NONE;
    case DEVICE_KIND.DETONATOR:
      return any ? REACTION.FIRE : REACTION.NONE;
    case DEVICE_KIND.EBW:
      return (bits & SOURCE_BIT.CAPACITOR) !== 0 ? REACTION.FIRE : REACTION.NONE;
    case DEVICE_KIND.IGNITER:
      return any ? REACTION.FLAME : REACTION.NONE;
    default:
      return REACTION.NONE;
  }
}

/**
 * How far each cell of the circuit lies from the nearest seed along conductors, in half steps: 2 to a side, 3 to a
 * corner. The walk keeps to cells whose mask isn't 0. Each cell that it reaches takes over the `owner` value of where it
 * came from.
 */
export function conductorDistances(
  { art, cells, links, offsets }: CircuitGraph,
  seeds: readonly number[],
  mask: Uint8Array,
  owner?: Int32Array,
): Int32Array {
  const { data } = art;
  const distances = new Int32Array(data.length);
  for (let k = 0; k < cells.length; k++) distances[cells[k]] = UNREACHED;
  // No step is longer than 3, so that four lists hold all distances that are due.
  const buckets: number[][] = [[], [], [], []];
  let pending = 0;
  for (const seed of seeds) {
    if (distances[seed] === 0) continue;
    distances[seed] = 0;
    buckets[0].push(seed);
    pending++;
  }
  for (let distance = 0; pending > 0; distance++) {
    const bucket = buckets[distance & 3];
    for (let cell = bucket.pop(); cell !== undefined; cell = bucket.pop()) {
      pending--;
      if (distances[cell] !== distance) continue;
      const joins = 256 * data[cell];
      const linked = links[cell];
      for (let bit = 0; bit < 8; bit++) {
        if ((linked & (1 << bit)) === 0) continue;
        const next = cell + offsets[bit];
        const reached = distance + ((SIDE_LINKS & (1 << bit)) !== 0 ? 2 : 3);
        if (reached >= distances[next] || mask[next] === 0 || JOIN_TABLE[joins + data[next]] === 0) continue;
        distances[next] = reached;
        if (owner) owner[next] = owner[cell];
        buckets[reached & 3].push(next);
        pending++;
      }
    }
  }
  return distances;
}

/** The lowest and the highest column and row of some cells. */
export interface CellBox {
  readonly c0: number;
  readonly r0: number;
  readonly c1: number;
  readonly r1: number;
}

/** From a point to the squares of the box, in cells; 0 inside. */
export function distanceToDeviceBox({ c0, r0, c1, r1 }: CellBox, x: number, y: number): number {
  const dx = Math.max(c0 - x, x - (c1 + 1), 0);
  const dy = Math.max(r0 - y, y - (r1 + 1), 0);
  return Math.sqrt(dx * dx + dy * dy);
}

/** What it takes to arc straight from one cell to another, V: air and insulators on the way hold it up, metal doesn't. */
export function arcBreakdownVoltage({ w, cell, data }: PixelArt, a: number, b: number): number {
  const col = a % w;
  const row = Math.floor(a / w);
  const dc = (b % w) - col;
  const dr = Math.floor(b / w) - row;
  const distance = Math.sqrt(dc * dc + dr * dr);
  const gap = Math.max(0, distance - 1) * cell;
  const samples = Math.ceil(4 * distance);
  let insulated = 0;
  let voltage = 0;
  let last = a;
  for (let i = 1; i < samples; i++) {
    const along = i / samples;
    const at = Math.floor(row + 0.5 + dr * along) * w + Math.floor(col + 0.5 + dc * along);
    if (at === a || at === b || at === last) continue;
    last = at;
    const value = data[at];
    if (value === 0 || ARC_CONDUCTORS[value] === 1) continue;
    insulated += cell;
    voltage += DIELECTRIC_STRENGTH[value - 1] * cell;
  }
  return AIR_BREAKDOWN * (gap - Math.min(insulated, gap)) + voltage;
}

export interface ArcEnds {
  readonly from: number;
  readonly to: number;
}

/** Columns and rows to all cells that an arc can jump to, the nearest first. */
const ARC_STEPS: readonly (readonly [number, number])[] = arcSteps();

function arcSteps(): [number, number][] {
  const steps: [number, number][] = [];
  for (let dr = -MOST_ARC_CELLS; dr <= MOST_ARC_CELLS; dr++) {
    for (let dc = -MOST_ARC_CELLS; dc <= MOST_ARC_CELLS; dc++) {
      if (Math.max(Math.abs(dc), Math.abs(dr)) >= LEAST_ARC_CELLS) steps.push([dc, dr]);
    }
  }
  return steps.sort(([ac, ar], [bc, br]) => ac * ac + ar * ar - (bc * bc + br * br));
}

/** The shortest arc from one of the candidates to a cell that is accepted; null when the voltage reaches none. */
export function findArcTarget(
  art: PixelArt,
  candidates: readonly number[],
  accept: (cell: number) => boolean,
  voltage: number,
): ArcEnds | null {
  if (candidates.length > ARC_SEARCH_MAX_CELLS) return null;
  const { w, h, cell, data } = art;
  const reach = voltage / AIR_BREAKDOWN / cell + 1;
  const side = Math.min(MOST_ARC_CELLS, Math.floor(reach));
  if (side < LEAST_ARC_CELLS) return null;
  let best: ArcEnds | null = null;
  let shortest = Number.POSITIVE_INFINITY;
  for (const from of candidates) {
    const col = from % w;
    const row = Math.floor(from / w);
    for (const [dc, dr] of ARC_STEPS) {
      const distance = dc * dc + dr * dr;
      if (distance >= shortest || distance > reach * reach) break;
      if (Math.abs(dc) > side || Math.abs(dr) > side) continue;
      if (col + dc < 0 || row + dr < 0 || col + dc >= w || row + dr >= h) continue;
      const to = from + dr * w + dc;
      if (data[to] === 0 || !accept(to) || arcBreakdownVoltage(art, from, to) > voltage) continue;
      best = { from, to };
      shortest = distance;
      break;
    }
  }
  return best;
}

/** What an arc between two cells sets alight. */
export function cellsBurntByArc({ w, h, cell, data }: PixelArt, a: number, b: number): number[] {
  const x = (a % w) + 0.5;
  const y = Math.floor(a / w) + 0.5;
  const dx = (b % w) + 0.5 - x;
  const dy = Math.floor(b / w) + 0.5 - y;
  const length2 = dx * dx + dy * dy;
  const reach = Math.max(BURN_CELLS, BURN_REACH / cell);
  const lastRow = Math.min(h - 1, Math.ceil(Math.max(y, y + dy) + reach));
  const lastCol = Math.min(w - 1, Math.ceil(Math.max(x, x + dx) + reach));
  const burnt: number[] = [];
  for (let row = Math.max(0, Math.floor(Math.min(y, y + dy) - reach)); row <= lastRow; row++) {
    for (let col = Math.max(0, Math.floor(Math.min(x, x + dx) - reach)); col <= lastCol; col++) {
      if (FLAMMABLE_CELLS[data[row * w + col]] === 0) continue;
      const px = col + 0.5 - x;
      const py = row + 0.5 - y;
      const along = length2 > 0 ? clamp((px * dx + py * dy) / length2, 0, 1) : 0;
      const away = Math.hypot(px - along * dx, py - along * dy);
      if (away <= reach) burnt.push(row * w + col);
    }
  }
  return burnt;
}
