// The circuit of a drawn sheet as a graph: which cells touch, which conductors form one net, where the devices are, and
// what power can reach. The simulation finds its own network when the design is baked; this one is read off the cells.
import type { PixelArt } from "../../content/sceneTypes";
import { joinSets, rootOf } from "../../sim/state/disjointSets";
import {
  CIRCUIT_ROLE,
  canJoin,
  DEVICE_KIND,
  DEVICE_KIND_BY_MATERIAL,
  isConductiveRole,
  isDeviceRole,
  isPlainSolid,
  ROLE_BY_MATERIAL,
} from "../../sim/state/materials/electricKinds";
import { MATERIALS } from "../../sim/state/materials/materials";

/** Turns a table by material into one by cell value: 0 is the empty cell. */
export function byCellValue(byMaterial: ArrayLike<number>): Uint8Array {
  const table = new Uint8Array(256);
  table.set(byMaterial, 1);
  return table;
}

/** By cell value. */
export const CELL_KINDS = byCellValue(DEVICE_KIND_BY_MATERIAL);
export const CELL_ROLES = byCellValue(ROLE_BY_MATERIAL);
export const CONDUCTIVE_CELLS = CELL_ROLES.map((role) => (isConductiveRole(role) ? 1 : 0));
const PLAIN_SOLID_CELLS = byCellValue(MATERIALS.map((material) => (isPlainSolid(material) ? 1 : 0)));

/** At 256 × one cell value + another: 0 for two conductors that don't join where they touch. */
export const JOIN_TABLE = joinTable();

function joinTable(): Uint8Array {
  const joins = new Uint8Array(256 * 256).fill(1);
  const channel = (value: number) => MATERIALS[value - 1].electric?.channel ?? 0;
  const conductors = [...CONDUCTIVE_CELLS.keys()].filter((value) => CONDUCTIVE_CELLS[value] === 1);
  for (const a of conductors) {
    for (const b of conductors) {
      // Nothing on the sheet has lost its insulation yet.
      if (!canJoin(CELL_ROLES[a], channel(a), false, CELL_ROLES[b], channel(b), false)) joins[256 * a + b] = 0;
    }
  }
  return joins;
}

/** Columns and rows to the neighbours of a cell, in the order of its link bits. */
const NEIGHBOUR_OFFSETS = [
  [-1, -1],
  [0, -1],
  [1, -1],
  [-1, 0],
  [1, 0],
  [-1, 1],
  [0, 1],
  [1, 1],
] as const;

/** The link bits of the four neighbours that share a side with the cell. */
export const SIDE_LINKS = 0b01011010;

const LIVE_SOURCES = CELL_KINDS.map((kind) =>
  kind === DEVICE_KIND.BATTERY || kind === DEVICE_KIND.CAPACITOR || kind === DEVICE_KIND.HV ? 1 : 0,
);

/** Sheets with more devices, or with more cells that take part in circuits, would hold the page for too long. */
export const MOST_DEVICES = 4000;
export const MOST_CIRCUIT_CELLS = 1_500_000;

/**
 * A device is one patch of a switch, delay line, pulse source or load; sources and fuses belong to nets. A net is named
 * by its lowest cell, its root. A node is such a root, or the number of cells + a device.
 */
export interface CircuitGraph {
  readonly art: PixelArt;
  /** The root of the net of a cell; any other cell is its own root. */
  find(cell: number): number;
  /** Visits the cells that a cell is linked to. */
  neighbours(cell: number, visit: (neighbour: number) => void): void;
  /** One bit of each cell for each linked neighbour. */
  readonly links: Uint8Array;
  /** By link bit, how far away the neighbour is in `links`. */
  readonly offsets: readonly number[];
  /** The device of each cell, −1 for none. */
  readonly dev: Int32Array;
  /** The material of each device. */
  readonly devMat: readonly number[];
  readonly devCells: readonly Int32Array[];
  /** The roots of the nets that each device touches, and the other devices. */
  readonly touchNets: readonly (readonly number[])[];
  readonly touchDevs: readonly (readonly number[])[];
  /** 1 at the root of each net with a battery, capacitor or generator in it. */
  readonly liveNet: Uint8Array;
  /** What a node would be joined with if every switch were closed, named by its lowest node. */
  f2(node: number): number;
  /** Whether power or a pulse could come to a node if every switch were closed. */
  reachable(node: number): boolean;
}

/** Whether the sheet holds a source, a switch, a delay line or a load. */
export function holdsCircuit({ data }: PixelArt): boolean {
  return data.some((value) => isDeviceRole(CELL_ROLES[value]));
}

/** Null for a sheet without a circuit, and for one with too large a circuit. */
export function buildCircuitGraph(art: PixelArt): CircuitGraph | null {
  const { w, h, data } = art;
  const count = w * h;
  if (!holdsCircuit(art) || circuitCells(data) > MOST_CIRCUIT_CELLS) return null;
  const devices = findDevices(art);
  if (devices === null) return null;

  const { dev, devMat, devCells } = devices;
  const links = linkCells(art);
  const offsets = NEIGHBOUR_OFFSETS.map(([col, row]) => row * w + col);
  const parent = joinNets(data, links, offsets);
  const neighbours = (cell: number, visit: (neighbour: number) => void) => {
    for (let bit = 0, left = links[cell]; left !== 0; bit++, left >>= 1) {
      if ((left & 1) === 1) visit(cell + offsets[bit]);
    }
  };

  const touchNets: number[][] = devCells.map(() => []);
  const touchDevs: number[][] = devCells.map(() => []);
  /** The device that met a net or another device last, + 1. */
  const metBy = new Int32Array(count + devCells.length);
  for (const [device, cells] of devCells.entries()) {
    const touch = (neighbour: number) => {
      const isNet = CONDUCTIVE_CELLS[data[neighbour]] === 1;
      if (!isNet && (dev[neighbour] < 0 || dev[neighbour] === device)) return;
      const node = isNet ? parent[neighbour] : count + dev[neighbour];
      if (metBy[node] === device + 1) return;
      metBy[node] = device + 1;
      if (isNet) touchNets[device].push(node);
      else touchDevs[device].push(dev[neighbour]);
    };
    for (const cell of cells) neighbours(cell, touch);
  }

  const liveNet = new Uint8Array(count);
  for (let cell = 0; cell < count; cell++) if (LIVE_SOURCES[data[cell]] === 1) liveNet[parent[cell]] = 1;

  const roles = devMat.map((material) => ROLE_BY_MATERIAL[material]);
  const forest = newForest(count + devMat.length);
  for (const [device, role] of roles.entries()) {
    if (role !== CIRCUIT_ROLE.SWITCH && role !== CIRCUIT_ROLE.DELAY) continue;
    for (const net of touchNets[device]) joinSets(forest, count + device, net);
    for (const other of touchDevs[device]) {
      if (roles[other] !== CIRCUIT_ROLE.SINK) joinSets(forest, count + device, count + other);
    }
  }

  const reached = new Uint8Array(count + devMat.length);
  for (let net = 0; net < count; net++) if (liveNet[net] === 1) reached[rootOf(forest, net)] = 1;
  for (const [device, role] of roles.entries()) {
    if (role !== CIRCUIT_ROLE.PULSE) continue;
    reached[rootOf(forest, count + device)] = 1;
    for (const net of touchNets[device]) reached[rootOf(forest, net)] = 1;
  }

  return {
    art,
    find: (cell) => parent[cell],
    neighbours,
    links,
    offsets,
    dev,
    devMat,
    devCells,
    touchNets,
    touchDevs,
    liveNet,
    f2: (node) => rootOf(forest, node),
    reachable: (node) => reached[rootOf(forest, node)] === 1,
  };
}

/** Groups of one, for `joinSets`. */
export function newForest(size: number): Int32Array {
  const parent = new Int32Array(size);
  for (let member = 0; member < size; member++) parent[member] = member;
  return parent;
}

function circuitCells(data: Uint8Array): number {
  let cells = 0;
  for (let cell = 0; cell < data.length; cell++) if (CELL_ROLES[data[cell]] !== CIRCUIT_ROLE.NONE) cells++;
  return cells;
}

/** Links what touches, also at corners, unless the cells on both sides of the corner insulate. */
function linkCells({ w, h, data }: PixelArt): Uint8Array {
  const links = new Uint8Array(w * h);
  for (let row = 0, cell = 0; row < h; row++) {
    const hasUpper = row < h - 1;
    for (let col = 0; col < w; col++, cell++) {
      if (data[cell] === 0) continue;
      const hasRight = col < w - 1;
      // Each pair is met once, from its lower or its left cell.
      if (hasRight && data[cell + 1] !== 0) {
        links[cell] |= 1 << 4;
        links[cell + 1] |= 1 << 3;
      }
      if (!hasUpper) continue;
      const upper = cell + w;
      if (data[upper] !== 0) {
        links[cell] |= 1 << 6;
        links[upper] |= 1 << 1;
      }
      const upperInsulates = PLAIN_SOLID_CELLS[data[upper]];
      if (col > 0 && data[upper - 1] !== 0 && (upperInsulates & PLAIN_SOLID_CELLS[data[cell - 1]]) === 0) {
        links[cell] |= 1 << 5;
        links[upper - 1] |= 1 << 2;
      }
      if (hasRight && data[upper + 1] !== 0 && (upperInsulates & PLAIN_SOLID_CELLS[data[cell + 1]]) === 0) {
        links[cell] |= 1 << 7;
        links[upper + 1] |= 1;
      }
    }
  }
  return links;
}

/** The root of each cell's net. */
function joinNets(data: Uint8Array, links: Uint8Array, offsets: readonly number[]): Int32Array {
  const parent = newForest(data.length);
  for (let cell = 0; cell < data.length; cell++) {
    const value = data[cell];
    if (CONDUCTIVE_CELLS[value] === 0) continue;
    // From its lower neighbours and its left one each pair is met once.
    for (let bit = 0; bit < 4; bit++) {
      if ((links[cell] & (1 << bit)) === 0) continue;
      const other = cell + offsets[bit];
      if (CONDUCTIVE_CELLS[data[other]] === 1 && JOIN_TABLE[256 * value + data[other]] === 1) {
        joinSets(parent, cell, other);
      }
    }
  }
  // Parents lie before their cells, so that each is at its root when its cells come.
  for (let cell = 0; cell < data.length; cell++) parent[cell] = parent[parent[cell]];
  return parent;
}

/** Null when there are too many. */
function findDevices({ w, h, data }: PixelArt): Pick<CircuitGraph, "dev" | "devMat" | "devCells"> | null {
  const dev = new Int32Array(w * h).fill(-1);
  const devMat: number[] = [];
  const devCells: Int32Array[] = [];
  const stack: number[] = [];
  for (let start = 0; start < data.length; start++) {
    const value = data[start];
    if (dev[start] >= 0 || CELL_ROLES[value] < CIRCUIT_ROLE.SWITCH) continue;
    const device = devMat.length;
    if (device === MOST_DEVICES) return null;
    const cells: number[] = [];
    const offer = (cell: number) => {
      if (data[cell] !== value || dev[cell] >= 0) return;
      dev[cell] = device;
      stack.push(cell);
    };
    offer(start);
    for (let cell = stack.pop(); cell !== undefined; cell = stack.pop()) {
      cells.push(cell);
      const col = cell % w;
      if (col > 0) offer(cell - 1);
      if (col < w - 1) offer(cell + 1);
      if (cell >= w) offer(cell - w);
      if (cell < data.length - w) offer(cell + w);
    }
    devMat.push(value - 1);
    devCells.push(Int32Array.from(cells));
  }
  return { dev, devMat, devCells };
}
