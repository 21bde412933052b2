// The energy plan of a drawn circuit, as the overlay plays it: which cells have energy from the start, and when it comes
// to the others. Times are in seconds from the start of the plan.
import type { CellBox, Reaction } from "./energyParts";

export const CELL_CLASS = {
  /** A conductor that is powered from the start, without current. */
  ENERGIZED: 1,
  /** The same on the way from a source to a load. */
  CURRENT: 2,
  /** A conductor that energy comes to later. */
  ARMED: 3,
  SOURCE: 4,
  /** A switch that lets energy through later, or waits for ever. */
  GATE: 5,
  DELAY: 6,
  PIEZO: 7,
  LOAD: 8,
  /** Set off by a detonator or by a blast beside it. */
  BLAST: 9,
  FLAME: 10,
} as const;

export const CELL_FLAG = {
  /** What is powered with the cell feeds a ground. */
  SHORT: 1,
  /** It has no other source than high voltage. */
  HV: 2,
  /** Of a source: it feeds a load. */
  FLOW: 4,
  CAPACITOR: 8,
  HV_SOURCE: 16,
  DEFLAGRATE: 32,
  FUSE: 64,
} as const;

export const DEVICE_STATE = {
  /** No energy ever comes. */
  DEAD: 0,
  NOW: 1,
  LATER: 2,
} as const;

/** Seconds, and speeds as multiples of the speed at which energy runs through conductors. */
export const ENERGY_TIMING = {
  LEAD_IN: 0.5,
  TAIL: 1.6,
  /** Longer plans play faster. */
  MAX_PLAY: 6,
  RADIO_SPEED: 1.6,
  LIGHT_SPEED: 4,
  DELAY_LINE_SPEED: 0.2,
  DETONATION_SPREAD: 2,
  DEFLAGRATION_SPREAD: 0.5,
  FLAME_SPREAD: 0.35,
  MAGNET_DELAY: 0.2,
  HEAT_DELAY: 1,
  ARC_DELAY: 0.05,
} as const;

export interface EnergyDevice extends CellBox {
  readonly kind: number;
  readonly state: (typeof DEVICE_STATE)[keyof typeof DEVICE_STATE];
  /**
   * NOW: how far it lies from its source, in cells. LATER: when energy comes, infinite for a switch that waits for ever.
   */
  readonly at: number;
  readonly react: Reaction;
  /** A switch or delay line with energy on one side from the start. */
  readonly holds: boolean;
  /** When a switch closes or a piezo is pressed, and when a charge or an igniter goes off; −1 for never. */
  readonly click: number;
  readonly fire: number;
  /** Centre and radius, in cells from the corner of the sheet. */
  readonly cx: number;
  readonly cy: number;
  readonly radius: number;
  /** How far the rings of a transmitter run, in cells; 0 for other devices. */
  readonly reach: number;
}

/** A lamp and a photocell that sees it, by their devices. */
export interface EnergyBeam {
  readonly lamp: number;
  readonly eye: number;
}

export interface EnergyArc {
  /** Ends, in cells from the corner of the sheet. */
  readonly x0: number;
  readonly y0: number;
  readonly x1: number;
  readonly y1: number;
  readonly at: number;
  /** It strikes from the start, again and again. */
  readonly now: boolean;
}

/** `c0` to `r1` is the box of the cells with a record. */
export interface EnergyMap extends CellBox {
  /** Of the sheet, in cells. */
  readonly w: number;
  readonly h: number;
  /** One entry a record: its cell, its `CELL_CLASS`, its time, its device or −1, its `CELL_FLAG`s. */
  readonly cells: Int32Array;
  readonly cls: Uint8Array;
  /** For what is powered from the start, the way from the nearest source in cells. */
  readonly at: Float32Array;
  readonly dev: Int32Array;
  readonly flags: Uint8Array;
  readonly devices: readonly EnergyDevice[];
  readonly beams: readonly EnergyBeam[];
  readonly arcs: readonly EnergyArc[];
  /** Cells per second. */
  readonly speed: number;
  /** Length of a loop, s; 0 when nothing happens after the start. */
  readonly period: number;
  /** Equal plans have equal signatures. */
  readonly signature: number;
}
