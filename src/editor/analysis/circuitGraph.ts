// The circuit of a drawn sheet as a graph: which cells touch, which conductors form one net, where the devices are, and
// what power can reach. The simulation finds its own network when the design is baked; this one is read off the cells.
import type { PixelArt } from "../../scene/sceneTypes";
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
export const NEIGHBOUR_OFFSETS = [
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

/** What kinds of energy a net or a device has. */
export const SOURCE_BIT = { BATTERY: 1, CAPACITOR: 2, HV: 4, PULSE: 8, STEADY: 3 } as const;

const BIT_BY_SOURCE: ReadonlyMap<number, number> = new Map([
  [DEVICE_KIND.BATTERY, SOURCE_BIT.BATTERY],
  [DEVICE_KIND.CAPACITOR, SOURCE_BIT.CAPACITOR],
  [DEVICE_KIND.HV, SOURCE_BIT.HV],
]);
const SOURCE_BITS = CELL_KINDS.map((kind) => BIT_BY_SOURCE.get(kind) ?? 0);

/** Larger circuits would hold the page for too long: so many devices and powered nets together, and so many cells. */
export const MOST_PARTS = 4000;
const MOST_CIRCUIT_CELLS = 400_000;

/**
 * A net is what conductors form that join where they touch; sources and fuses belong to nets. A device is one patch of
 * a switch, delay line, pulse source or load. Nets and devices are numbered; a node is a net, or the number of nets +
 * a device.
 */
export interface CircuitGraph {
  readonly art: PixelArt;
  /** The cells that take part in the circuit, in order. */
  readonly cells: Int32Array;
  /** The net of a conductive cell. */
  find(cell: number): number;
  /** The device of a cell, −1 for none. */
  dev(cell: number): number;
  /** Visits the cells that a cell of the circuit is linked to. */
  neighbours(cell: number, visit: (neighbour: number) => void): void;
  /** Of each cell of the circuit, one bit for each linked neighbour. */
  readonly links: Uint8Array;
  /** By link bit, how far away the neighbour is in `links`. */
  readonly offsets: readonly number[];
  /** The material of each device. */
  readonly devMat: readonly number[];
  readonly devCells: readonly Int32Array[];
  /** The nets and the other devices that each device touches. */
  readonly touchNets: readonly (readonly number[])[];
  readonly touchDevs: readonly (readonly number[])[];
  /** Of each net, the `SOURCE_BIT`s of the batteries, capacitors and generators in it; 0 without one. */
  readonly netSources: Uint8Array;
  /** The group of nodes that a node would belong to if every switch were closed, named by its lowest node. */
  f2(node: number): number;
  /** Whether power or a pulse could come to a node if every switch were closed. */
  reachable(node: number): boolean;
}

/** Whether the sheet holds a source, a switch, a delay line or a load. */
export function holdsCircuit({ data }: PixelArt): boolean {
  for (let cell = 0; cell < data.length; cell++) if (isDeviceRole(CELL_ROLES[data[cell]])) return true;
  return false;
}

/** Null for a sheet without a circuit, and for one with too large a circuit. */
export function buildCircuitGraph(art: PixelArt): CircuitGraph | null {
  const { data } = art;
  const cells = holdsCircuit(art) ? circuitCells(data) : null;
  if (cells === null) return null;
  // The net of each conductive cell, ~ the device of each cell of one.
  const partOf = new Int32Array(data.length);
  const devices = findDevices(art, cells, partOf);
  if (devices === null) return null;

  const { devMat, devCells } = devices;
  const find = (cell: number) => partOf[cell];
  const dev = (cell: number) => (partOf[cell] < 0 ? ~partOf[cell] : -1);
  const offsets = NEIGHBOUR_OFFSETS.map(([col, row]) => row * art.w + col);
  const links = linkCells(art, cells);
  const netCount = findNets(data, cells, links, offsets, partOf);
  const netSources = new Uint8Array(netCount);
  for (let k = 0; k < cells.length; k++) {
    const bits = SOURCE_BITS[data[cells[k]]];
    if (bits !== 0) netSources[partOf[cells[k]]] |= bits;
  }
  if (netSources.reduce((parts, sources) => parts + (sources === 0 ? 0 : 1), devMat.length) > MOST_PARTS) return null;

  const neighbours = (cell: number, visit: (neighbour: number) => void) => {
    for (let bit = 0, left = links[cell]; left !== 0; bit++, left >>= 1) {
      if ((left & 1) === 1) visit(cell + offsets[bit]);
    }
  };
  const touches = findTouches({ art, find, dev, neighbours, devCells, netSources });
  const { forest, reached } = closeAllSwitches(devMat, touches, netSources);
  return {
    art,
    cells,
    find,
    dev,
    neighbours,
    links,
    offsets,
    devMat,
    devCells,
    ...touches,
    netSources,
    f2: (node) => rootOf(forest, node),
    reachable: (node) => reached[rootOf(forest, node)] === 1,
  };
}

type Touches = Pick<CircuitGraph, "touchNets" | "touchDevs">;

function findTouches({
  art,
  find,
  dev,
  neighbours,
  devCells,
  netSources,
}: Pick<CircuitGraph, "art" | "find" | "dev" | "neighbours" | "devCells" | "netSources">): Touches {
  const touchNets: number[][] = devCells.map(() => []);
  const touchDevs: number[][] = devCells.map(() => []);
  /** The device that met a node last, + 1. */
  const metBy = new Int32Array(netSources.length + devCells.length);
  for (const [device, cells] of devCells.entries()) {
    const touch = (neighbour: number) => {
      const other = dev(neighbour);
      const isNet = CONDUCTIVE_CELLS[art.data[neighbour]] === 1;
      if (!isNet && (other < 0 || other === device)) return;
      const node = isNet ? find(neighbour) : netSources.length + other;
      if (metBy[node] === device + 1) return;
      metBy[node] = device + 1;
      if (isNet) touchNets[device].push(node);
      else touchDevs[device].push(other);
    };
    for (const cell of cells) neighbours(cell, touch);
  }
  return { touchNets, touchDevs };
}

/** Joins the nodes as if every switch were closed; tells by their roots which groups power or a pulse can reach. */
function closeAllSwitches(
  devMat: readonly number[],
  { touchNets, touchDevs }: Touches,
  netSources: Uint8Array,
): { readonly forest: Int32Array; readonly reached: Uint8Array } {
  const firstDevice = netSources.length;
  const roles = devMat.map((material) => ROLE_BY_MATERIAL[material]);
  const forest = Int32Array.from({ length: firstDevice + devMat.length }, (_, node) => node);
  for (const [device, role] of roles.entries()) {
    if (role !== CIRCUIT_ROLE.SWITCH && role !== CIRCUIT_ROLE.DELAY) continue;
    for (const net of touchNets[device]) joinSets(forest, firstDevice + device, net);
    for (const other of touchDevs[device]) {
      if (roles[other] !== CIRCUIT_ROLE.SINK) joinSets(forest, firstDevice + device, firstDevice + other);
    }
  }

  const reached = new Uint8Array(forest.length);
  for (const [net, sources] of netSources.entries()) if (sources !== 0) reached[rootOf(forest, net)] = 1;
  for (const [device, role] of roles.entries()) {
    if (role !== CIRCUIT_ROLE.PULSE) continue;
    reached[rootOf(forest, firstDevice + device)] = 1;
    for (const net of touchNets[device]) reached[rootOf(forest, net)] = 1;
  }
  return { forest, reached };
}

/** Null when there are too many. */
function circuitCells(data: Uint8Array): Int32Array | null {
  let count = 0;
  for (let cell = 0; cell < data.length; cell++) if (CELL_ROLES[data[cell]] !== CIRCUIT_ROLE.NONE) count++;
  if (count > MOST_CIRCUIT_CELLS) return null;
  const cells = new Int32Array(count);
  for (let cell = 0, place = 0; place < count; cell++) {
    if (CELL_ROLES[data[cell]] !== CIRCUIT_ROLE.NONE) cells[place++] = cell;
  }
  return cells;
}

/** Links what touches, also at corners, unless the cells on both sides of the corner insulate. */
function linkCells({ w, h, data }: PixelArt, cells: Int32Array): Uint8Array {
  const links = new Uint8Array(w * h);
  for (let k = 0; k < cells.length; k++) {
    const cell = cells[k];
    const col = cell % w;
    const hasLeft = col > 0;
    const hasRight = col < w - 1;
    const left = hasLeft ? data[cell - 1] : 0;
    const right = hasRight ? data[cell + 1] : 0;
    let bits = (left !== 0 ? 1 << 3 : 0) | (right !== 0 ? 1 << 4 : 0);
    const insulates = PLAIN_SOLID_CELLS;
    if (cell >= w) {
      const below = data[cell - w];
      if (below !== 0) bits |= 1 << 1;
      if (hasLeft && data[cell - w - 1] !== 0 && (insulates[below] & insulates[left]) === 0) bits |= 1;
      if (hasRight && data[cell - w + 1] !== 0 && (insulates[below] & insulates[right]) === 0) bits |= 1 << 2;
    }
    if (cell < data.length - w) {
      const above = data[cell + w];
      if (above !== 0) bits |= 1 << 6;
      if (hasLeft && data[cell + w - 1] !== 0 && (insulates[above] & insulates[left]) === 0) bits |= 1 << 5;
      if (hasRight && data[cell + w + 1] !== 0 && (insulates[above] & insulates[right]) === 0) bits |= 1 << 7;
    }
    links[cell] = bits;
  }
  return links;
}

/** Numbers the nets by their lowest cells; returns how many there are. */
function findNets(
  data: Uint8Array,
  cells: Int32Array,
  links: Uint8Array,
  offsets: readonly number[],
  netOf: Int32Array,
): number {
  for (let k = 0; k < cells.length; k++) {
    const cell = cells[k];
    const value = data[cell];
    if (CONDUCTIVE_CELLS[value] === 0) continue;
    netOf[cell] = cell;
    // From its lower neighbours and its left one on each pair is met once.
    for (let bit = 0; bit < 4; bit++) {
      if ((links[cell] & (1 << bit)) === 0) continue;
      const other = cell + offsets[bit];
      if (CONDUCTIVE_CELLS[data[other]] === 1 && JOIN_TABLE[256 * value + data[other]] === 1) {
        joinSets(netOf, cell, other);
      }
    }
  }
  // What a cell leads to lies before it, and has its number already.
  let netCount = 0;
  for (let k = 0; k < cells.length; k++) {
    const cell = cells[k];
    if (CONDUCTIVE_CELLS[data[cell]] === 1) netOf[cell] = netOf[cell] === cell ? netCount++ : netOf[netOf[cell]];
  }
  return netCount;
}

/** Null when there are too many. */
function findDevices(
  { w, data }: PixelArt,
  circuit: Int32Array,
  partOf: Int32Array,
): Pick<CircuitGraph, "devMat" | "devCells"> | null {
  const devMat: number[] = [];
  const devCells: Int32Array[] = [];
  const stack: number[] = [];
  for (let k = 0; k < circuit.length; k++) {
    const start = circuit[k];
    const value = data[start];
    if (CELL_ROLES[value] < CIRCUIT_ROLE.SWITCH || partOf[start] < 0) continue;
    const device = devMat.length;
    if (device === MOST_PARTS) return null;
    const cells: number[] = [];
    const offer = (cell: number) => {
      if (data[cell] !== value || partOf[cell] < 0) return;
      partOf[cell] = ~device;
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
  return { devMat, devCells };
}
