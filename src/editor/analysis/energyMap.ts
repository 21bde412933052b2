// Works out the energy plan of a drawn circuit: in which order and when everything gets energy, if every switch closes as
// soon as it can. A picture, not the simulation: energy has one speed, and only what burns is used up.
import { CIRCUIT_ROLE, DEVICE_KIND } from "../../sim/state/materials/electricKinds";
import { CELL_KINDS, CELL_ROLES, type CircuitGraph } from "./circuitGraph";
import { findArcs, type PlanArc } from "./energyArcs";
import { distanceBetween, type PlanDevice, planDevices, triggers } from "./energyDevices";
import { EnergyEvents, FIRE } from "./energyEvents";
import { type CellBox, deviceReaction, ENERGETIC_MODES, REACTION, UNREACHED } from "./energyParts";
import {
  CELL_CLASS,
  CELL_FLAG,
  DEVICE_STATE,
  ENERGY_TIMING,
  type EnergyArc,
  type EnergyBeam,
  type EnergyDevice,
  type EnergyMap,
} from "./energyRecords";
import { EnergyStart, POWERED } from "./energyStart";

/** Detour, in half steps, that still counts as a way of the current. */
const CURRENT_SLACK = 6;
/** How far the rings of a transmitter run beyond the last receiver, and without any, in cells. */
const RADIO_REACH_MARGIN = 4;
const RADIO_DEFAULT_REACH = 18;

/** More beams than this would hold up the picture, and nobody could tell them apart. */
const MOST_BEAMS = 100;

/** Null when nothing has or gets energy. */
export function buildEnergyMap(graph: CircuitGraph): EnergyMap | null {
  const { w, h } = graph.art;
  const start = new EnergyStart(graph, planDevices(graph));
  // The order counts: the search for arcs reads the state at the start, and the events are worked
  // out from both, so neither step can move up.
  const arcs = findArcs(start);
  const events = new EnergyEvents(start, arcs);
  const later = events.laterCells();
  const { duration, isEventful } = lengthOf(start, events, later);
  // A plan of 12 s gets a scale of 6 / 12 = 0.5: its times are halved, and `speed` is divided by
  // the same 0.5, so that energy runs twice as fast and still arrives on time. Plans of up to 6 s
  // keep a scale of 1.
  const scale = duration > ENERGY_TIMING.MAX_PLAY ? ENERGY_TIMING.MAX_PLAY / duration : 1;

  // Made before the cells and beams, which read state, time and reaction from these records by
  // device index.
  const devices = start.devices.map((device) => deviceRecord(device, start, events, scale));
  const { cells, cls, at, dev, flags } = cellRecords(start, events, devices, later, scale);
  // Leaving here also keeps `boundsOf` from an empty list, for which it would return an infinite
  // row.
  if (cells.length === 0) return null;
  const map = {
    w,
    h,
    cells,
    cls,
    at,
    dev,
    flags,
    devices,
    beams: findBeams(start, devices),
    arcs: arcs.flatMap((arc, index) =>
      events.struck[index] < 0 ? [] : arcRecord(arc, events.struck[index] * scale, w),
    ),
    speed: start.speed / scale,
    period: isEventful ? ENERGY_TIMING.LEAD_IN + duration * scale + ENERGY_TIMING.TAIL : 0,
    ...boundsOf(cells, w),
  };
  return { ...map, signature: signatureOf(map) };
}

function lengthOf(
  { devices, bits }: EnergyStart,
  events: EnergyEvents,
  later: readonly number[],
): { duration: number; isEventful: boolean } {
  // These times are not scaled yet, as the scale is derived from the duration that comes out here.
  const { loadTime, click, fired, closed, struck } = events;
  let duration = 0;
  let isEventful = struck.length + later.length > 0;
  const include = (at: number) => {
    // A time of −1 never gets past the first test, since the duration starts at 0. An infinite one
    // has to be kept out: it would make the scale 0 and the period NaN.
    if (at > duration && at < Number.POSITIVE_INFINITY) duration = at;
  };
  for (const cell of later) include(events.time(cell));
  for (const { index } of devices) {
    // Being eventful is kept apart from the duration: a charge that goes off at 0 leaves the
    // duration at 0, yet the plan still loops, with a period of 0.5 + 0 + 1.6 = 2.1 s.
    if (fired[index] >= 0) isEventful = true;
    // Loads with energy from the start have nonzero bits and add nothing to the length.
    if (bits[index] === 0 && loadTime[index] < Number.POSITIVE_INFINITY) {
      isEventful = true;
      include(loadTime[index]);
    }
    if (closed[index] === 1) include(click[index]);
  }
  for (const at of struck) include(at);
  return { duration, isEventful };
}

function deviceRecord(device: PlanDevice, start: EnergyStart, events: EnergyEvents, scale: number): EnergyDevice {
  const { index, kind, cx, cy, radius, c0, r0, c1, r1 } = device;
  // Keeps the mark for never at exactly −1; scaled by 0.5 it would turn into −0.5.
  const scaled = (time: number) => (time < 0 ? -1 : time * scale);
  return {
    kind,
    ...stateOf(device, start, events, scale),
    holds: events.holds[index] === 1,
    click: scaled(events.click[index]),
    fire: scaled(events.fired[index]),
    cx,
    cy,
    radius,
    reach: kind === DEVICE_KIND.RADIO_TX ? radioReach(device, start.devices) : 0,
    c0,
    r0,
    c1,
    r1,
  };
}

function stateOf(
  { index, kind, role }: PlanDevice,
  start: EnergyStart,
  events: EnergyEvents,
  scale: number,
): Pick<EnergyDevice, "state" | "at" | "react"> {
  const dead = { state: DEVICE_STATE.DEAD, at: 0, react: REACTION.NONE };
  if (role === CIRCUIT_ROLE.SINK) {
    const bits = start.bits[index];
    // This `at` is a way in cells, not a time, so it isn't scaled; the map's speed already carries
    // the scale.
    if (bits !== 0) return { state: DEVICE_STATE.NOW, at: start.distance[index], react: deviceReaction(kind, bits) };
    const time = events.loadTime[index];
    if (time === Number.POSITIVE_INFINITY) return dead;
    return { state: DEVICE_STATE.LATER, at: time * scale, react: events.reaction[index] };
  }
  const cells = start.graph.devCells[index];
  // One cell can speak for the whole device, because `findPowered` marks all cells of a closed
  // live switch together. The way is in half steps, so 9 of them give 4.5 cells.
  if (start.mask[cells[0]] === POWERED.SWITCH) {
    const distance = least(cells, (cell) => start.sourceDistance[cell]);
    return { state: DEVICE_STATE.NOW, at: distance / 2, react: REACTION.NONE };
  }
  const time = least(cells, (cell) => events.time(cell));
  // A switch or delay line that holds energy back is not dead even if nothing ever gets through.
  // It goes on as LATER with an infinite time, which stays infinite when scaled because the scale
  // is above 0.
  if (events.holds[index] === 0 && time === Number.POSITIVE_INFINITY) return dead;
  return { state: DEVICE_STATE.LATER, at: time * scale, react: REACTION.NONE };
}

function least(cells: Int32Array, at: (cell: number) => number): number {
  // Stays infinite for an empty list, which callers read as never.
  let smallest = Number.POSITIVE_INFINITY;
  for (const cell of cells) smallest = Math.min(smallest, at(cell));
  return smallest;
}

function radioReach(transmitter: PlanDevice, devices: readonly PlanDevice[]): number {
  // −1 tells a sheet without receivers from one with a receiver at distance 0. A farthest receiver
  // 25 cells away gives 29, one at 0 gives 4, and none gives 18.
  let farthest = -1;
  for (const device of devices) {
    if (device.kind === DEVICE_KIND.RADIO_RX) farthest = Math.max(farthest, distanceBetween(transmitter, device));
  }
  return farthest < 0 ? RADIO_DEFAULT_REACH : farthest + RADIO_REACH_MARGIN;
}

type CellRecords = Pick<EnergyMap, "cells" | "cls" | "at" | "dev" | "flags">;

/** A list of records that is filled one by one. */
class RecordList implements CellRecords {
  /**
   * Five parallel columns: the same index belongs to the same record in all of them. `at` has to
   * hold infinity and `dev` has to hold −1, so neither can become an unsigned integer array.
   */
  readonly cells: Int32Array;
  readonly cls: Uint8Array;
  readonly at: Float32Array;
  readonly dev: Int32Array;
  readonly flags: Uint8Array;
  private count = 0;

  constructor(length: number) {
    this.cells = new Int32Array(length);
    this.cls = new Uint8Array(length);
    this.at = new Float32Array(length);
    this.dev = new Int32Array(length);
    this.flags = new Uint8Array(length);
  }

  add(cell: number, cellClass: number, at: number, device: number, flags: number): void {
    // The arrays can't grow, and a write past the end of a typed array is dropped without an
    // error, so the length given to the constructor must cover all calls.
    const place = this.count++;
    this.cells[place] = cell;
    this.cls[place] = cellClass;
    this.at[place] = at;
    this.dev[place] = device;
    this.flags[place] = flags;
  }
}

function cellRecords(
  start: EnergyStart,
  events: EnergyEvents,
  devices: readonly EnergyDevice[],
  later: readonly number[],
  scale: number,
): CellRecords {
  const { graph, mask } = start;
  // A switch with energy on one side that doesn't close in the events. It gets its cells from its
  // device below, with an infinite time.
  const waits = ({ role, index }: PlanDevice) =>
    role === CIRCUIT_ROLE.SWITCH && events.holds[index] === 1 && events.closed[index] === 0;
  const shown = start.devices.filter(
    (device) =>
      waits(device) || (device.role === CIRCUIT_ROLE.SINK && devices[device.index].state !== DEVICE_STATE.DEAD),
  );
  // This count must match what the loops below add: 5 later cells, 12 powered ones and 2 shown
  // devices of 4 cells make 25. Too few would lose records, and too many would leave empty ones
  // that point at cell 0.
  let length = later.length;
  for (let k = 0; k < graph.cells.length; k++) {
    const cell = graph.cells[k];
    if (mask[cell] !== POWERED.NO) length++;
  }
  for (const { index } of shown) length += graph.devCells[index].length;

  const records = new RecordList(length);
  for (let k = 0; k < graph.cells.length; k++) {
    const cell = graph.cells[k];
    if (mask[cell] !== POWERED.NO) addPowered(records, start, cell);
  }
  for (const cell of later) addLater(records, start, events, cell, scale);
  for (const device of shown) {
    const { index } = device;
    const cellClass = waits(device) ? CELL_CLASS.GATE : CELL_CLASS.LOAD;
    // All cells of a load share the `at` of its device: a way in cells for NOW, a scaled time for
    // LATER.
    const at = waits(device) ? Number.POSITIVE_INFINITY : devices[index].at;
    for (const cell of graph.devCells[index]) records.add(cell, cellClass, at, index, 0);
  }
  return records;
}

/** A cell with power from the start. */
function addPowered(records: RecordList, start: EnergyStart, cell: number): void {
  const { graph, mask, sourceDistance, loadDistance, contactDistance } = start;
  const value = graph.art.data[cell];
  const kind = CELL_KINDS[value];
  const shared = start.flags(start.groupOf(cell));
  // Sources leave early with distance 0 and keep the FLOW flag, which is taken off other cells
  // below.
  if (CELL_ROLES[value] === CIRCUIT_ROLE.SOURCE) {
    const own =
      kind === DEVICE_KIND.CAPACITOR ? CELL_FLAG.CAPACITOR : kind === DEVICE_KIND.HV ? CELL_FLAG.HV_SOURCE : 0;
    records.add(cell, CELL_CLASS.SOURCE, 0, -1, shared | own);
    return;
  }
  const way = sourceDistance[cell];
  // A cell carries current if the way from the source through it to the load is hardly longer than
  // the shortest. With a load contact 20 half steps from its source, 11 + 14 = 25 passes the limit
  // of 26, while 12 + 15 = 27 marks a dead end or a long detour. Groups without steady power never
  // show current.
  const carriesCurrent =
    (shared & CELL_FLAG.HV) === 0 &&
    loadDistance[cell] !== UNREACHED &&
    way + loadDistance[cell] <= contactDistance[cell] + CURRENT_SLACK;
  records.add(
    cell,
    carriesCurrent ? CELL_CLASS.CURRENT : CELL_CLASS.ENERGIZED,
    way === UNREACHED ? 0 : way / 2,
    mask[cell] === POWERED.SWITCH ? graph.dev(cell) : -1,
    (shared & ~CELL_FLAG.FLOW) | (kind === DEVICE_KIND.FUSE ? CELL_FLAG.FUSE : 0),
  );
}

/**
 * Conductors with any other role fall back to ARMED in `addLater`.
 */
const LATER_CLASS_BY_ROLE: ReadonlyMap<number, number> = new Map([
  [CIRCUIT_ROLE.SWITCH, CELL_CLASS.GATE],
  [CIRCUIT_ROLE.DELAY, CELL_CLASS.DELAY],
  [CIRCUIT_ROLE.PULSE, CELL_CLASS.PIEZO],
]);

/** A cell that energy or fire comes to. */
function addLater(
  records: RecordList,
  { graph }: EnergyStart,
  events: EnergyEvents,
  cell: number,
  scale: number,
): void {
  const value = graph.art.data[cell];
  const at = events.time(cell) * scale;
  // Fire is asked about first, so a cell that burns or blows up is shown that way whatever its
  // role in the circuit.
  const fire = events.fire[cell];
  if (fire === FIRE.BLAST) {
    records.add(cell, CELL_CLASS.BLAST, at, -1, ENERGETIC_MODES[value] === 2 ? CELL_FLAG.DEFLAGRATE : 0);
  } else if (fire === FIRE.FLAME) records.add(cell, CELL_CLASS.FLAME, at, -1, 0);
  else {
    const cellClass = LATER_CLASS_BY_ROLE.get(CELL_ROLES[value]) ?? CELL_CLASS.ARMED;
    records.add(cell, cellClass, at, graph.dev(cell), CELL_KINDS[value] === DEVICE_KIND.FUSE ? CELL_FLAG.FUSE : 0);
  }
}

/** The lamps that light, and the photocells that see them. */
function findBeams({ devices }: EnergyStart, records: readonly EnergyDevice[]): EnergyBeam[] {
  const beams: EnergyBeam[] = [];
  for (const lamp of devices) {
    const { react } = records[lamp.index];
    // The reaction decides, so a lamp that stays dark throws no beam.
    if (react !== REACTION.LIGHT && react !== REACTION.FLASH) continue;
    for (const eye of devices) {
      if (eye.kind !== DEVICE_KIND.PHOTOCELL || !triggers(lamp, eye)) continue;
      // Tested before the push, so exactly 100 beams fit; pairs after that are left out.
      if (beams.length === MOST_BEAMS) return beams;
      beams.push({ lamp: lamp.index, eye: eye.index });
    }
  }
  return beams;
}

function arcRecord({ from, to, now }: PlanArc, at: number, w: number): EnergyArc {
  // Half a cell is added to reach the centre: on a sheet 10 wide, cell 23 becomes 3.5, 2.5.
  return {
    x0: (from % w) + 0.5,
    y0: Math.floor(from / w) + 0.5,
    x1: (to % w) + 0.5,
    y1: Math.floor(to / w) + 0.5,
    at,
    now,
  };
}

function boundsOf(cells: Int32Array, w: number): CellBox {
  let c0 = w;
  let c1 = 0;
  let first = Number.POSITIVE_INFINITY;
  let last = 0;
  for (let k = 0; k < cells.length; k++) {
    const cell = cells[k];
    const col = cell % w;
    if (col < c0) c0 = col;
    if (col > c1) c1 = col;
    // Cells are numbered row by row, so the lowest and highest index give the rows, in whatever
    // order the cells come. With w = 10, cells 12, 31 and 25 give columns 1 to 5 and rows 1 to 3.
    if (cell < first) first = cell;
    if (cell > last) last = cell;
  }
  return { c0, r0: Math.floor(first / w), c1, r1: Math.floor(last / w) };
}

/** What the signature knows of a time: 64 steps a second. */
function ticks(time: number): number {
  // Infinity needs a number of its own, as the xor in the hash would turn it into 0, the same as a
  // time of 0. −7 is free: real times give 0 or more, and −1 gives −64.
  return time === Number.POSITIVE_INFINITY ? -7 : Math.round(64 * time);
}

/** A 32-bit FNV-1a hash over whole words. */
function signatureOf(map: Omit<EnergyMap, "signature">): number {
  const { w, h, cells, cls, flags, dev, at, devices, arcs, period } = map;
  let hash = 2166136261 | 0;
  const mix = (value: number) => {
    // A plain product could pass 2 ** 53 and lose its low bits; `Math.imul` keeps the low 32
    // exactly.
    hash = Math.imul(hash ^ value, 16777619);
  };
  for (let k = 0; k < cells.length; k++) {
    mix(cells[k]);
    // Class and flags take 8 bits each and the device starts at bit 16, moved up by one so that −1
    // becomes 0. Class 5, flags 64 and device 2 give 5 + 16384 + 196608 = 212997.
    mix(cls[k] | (flags[k] << 8) | ((dev[k] + 1) << 16));
    mix(ticks(at[k]));
  }
  for (const { state, react, holds, click, fire } of devices) {
    for (const value of [state, react, holds ? 1 : 0, ticks(click), ticks(fire)]) mix(value);
  }
  for (const { x0, y0, x1, y1, at: strikes } of arcs) {
    // Arc ends lie on half cells, and the xor drops fractions, so they are doubled to whole
    // numbers: 3.5 goes in as 7.
    for (const value of [2 * x0, 2 * y0, 2 * x1, 2 * y1, ticks(strikes)]) mix(value);
  }
  for (const value of [w, h, ticks(period)]) mix(value);
  // Turns the signed result into a number from 0 to 2 ** 32 − 1.
  return hash >>> 0;
}
