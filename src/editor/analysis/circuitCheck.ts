// What is connected in a drawn circuit, and what looks wrong: colours over the sheet and warnings for the message list.
import type { PixelArt } from "../../scene/sceneTypes";
import { aimDirection } from "../../sim/state/circuits/aimDirection";
import {
  CIRCUIT_ROLE,
  DEVICE_KIND,
  DEVICE_KIND_BY_MATERIAL,
  ROLE_BY_MATERIAL,
} from "../../sim/state/materials/electricKinds";
import { buildCircuitGraph, CELL_KINDS, type CircuitGraph, holdsCircuit, SOURCE_BIT } from "./circuitGraph";
import { pixel } from "./glow";

export type CircuitWarning =
  /** A material that goes off at once, wired straight to a source that sets it off; by its index. */
  | { readonly kind: "directFire"; readonly material: number }
  /** A material that neither a source nor a pulse can reach. */
  | { readonly kind: "noSource"; readonly material: number }
  /** A powered net with so many cells of bare metal. */
  | { readonly kind: "structure"; readonly cells: number };

export interface CircuitCheck {
  /** Red, green, blue and alpha of each cell, the highest row first; null without a circuit. */
  readonly overlay: Uint8Array | null;
  /** Nets that carry power now, and those that would if switches closed. */
  readonly live: number;
  readonly potential: number;
  readonly warnings: readonly CircuitWarning[];
  readonly graph: CircuitGraph | null;
  /** There is a circuit, but too large a one to check. */
  readonly tooLarge: boolean;
}

export const NO_CIRCUIT: CircuitCheck = {
  overlay: null,
  live: 0,
  potential: 0,
  warnings: [],
  graph: null,
  tooLarge: false,
};

const LARGE_CIRCUIT: CircuitCheck = { ...NO_CIRCUIT, tooLarge: true };

/** The sources that set off what acts only once, or does harm. */
const FIRED_BY: ReadonlyMap<number, number> = new Map([
  [DEVICE_KIND.DETONATOR, SOURCE_BIT.STEADY],
  [DEVICE_KIND.EBW, SOURCE_BIT.CAPACITOR],
  [DEVICE_KIND.IGNITER, SOURCE_BIT.STEADY],
  [DEVICE_KIND.BLACKHOLE, SOURCE_BIT.STEADY],
  [DEVICE_KIND.LASER, SOURCE_BIT.STEADY | SOURCE_BIT.HV],
  [DEVICE_KIND.PLASMA, SOURCE_BIT.STEADY | SOURCE_BIT.HV],
  [DEVICE_KIND.GAMMA, SOURCE_BIT.STEADY | SOURCE_BIT.HV],
  [DEVICE_KIND.FUSION, SOURCE_BIT.STEADY],
  [DEVICE_KIND.VACUUM, SOURCE_BIT.STEADY],
]);

/** Bare metal of this many cells in one powered net is probably no wiring. */
const STRUCTURE_WARN_CELLS = 60;

const LIVE = pixel(80, 255, 200, 200);
const POTENTIAL = pixel(255, 190, 70, 170);
const UNPOWERED = pixel(120, 140, 160, 110);
const WARNED = pixel(255, 70, 60, 220);
const LOAD = pixel(255, 140, 60, 170);
const CONTROL = pixel(255, 215, 90, 170);

const BEAM_PREVIEW_COLOURS: ReadonlyMap<number, number> = new Map([
  [DEVICE_KIND.LASER, pixel(255, 70, 70, 230)],
  [DEVICE_KIND.PLASMA, pixel(175, 120, 255, 230)],
  [DEVICE_KIND.GAMMA, pixel(90, 255, 160, 230)],
]);
const BEAM_PREVIEW_CELLS = 24;

export function checkCircuit(art: PixelArt): CircuitCheck {
  const graph = buildCircuitGraph(art);
  if (graph === null) return holdsCircuit(art) ? LARGE_CIRCUIT : NO_CIRCUIT;
  const deviceWarnings = warnOfDevices(graph);
  const structure = largestStructure(graph);
  const warnings: CircuitWarning[] = [...deviceWarnings];
  if (structure >= STRUCTURE_WARN_CELLS) warnings.push({ kind: "structure", cells: structure });

  const pixels = new Uint32Array(art.data.length);
  const warned = new Set(deviceWarnings.map(({ material }) => material));
  colourCells(graph, warned, pixels);
  for (const device of graph.devMat.keys()) previewBeam(graph, device, pixels);
  const live = graph.netSources.filter((sources) => sources !== 0).length;
  const potential = graph.netSources.filter((sources, net) => sources === 0 && graph.reachable(net)).length;
  return { overlay: new Uint8Array(pixels.buffer), live, potential, warnings, graph, tooLarge: false };
}

function warnOfDevices(graph: CircuitGraph): Exclude<CircuitWarning, { kind: "structure" }>[] {
  const { devMat, touchNets, touchDevs, netSources, reachable } = graph;
  const firstDevice = netSources.length;
  const directFire = new Set<number>();
  const noSource = new Set<number>();
  const warnings: Exclude<CircuitWarning, { kind: "structure" }>[] = [];
  const warn = (kind: "directFire" | "noSource", material: number) => {
    const named = kind === "directFire" ? directFire : noSource;
    if (!named.has(material)) warnings.push({ kind, material });
    named.add(material);
  };
  for (const [device, material] of devMat.entries()) {
    const role = ROLE_BY_MATERIAL[material];
    const kind = DEVICE_KIND_BY_MATERIAL[material];
    if (role === CIRCUIT_ROLE.SINK) {
      const firedBy = FIRED_BY.get(kind) ?? 0;
      if (touchNets[device].some((net) => (netSources[net] & firedBy) !== 0)) warn("directFire", material);
      const isReached =
        touchNets[device].some(reachable) || touchDevs[device].some((other) => reachable(firstDevice + other));
      if (kind !== DEVICE_KIND.GROUND && !isReached) warn("noSource", material);
    } else if (role !== CIRCUIT_ROLE.PULSE && !reachable(firstDevice + device)) warn("noSource", material);
  }
  return warnings;
}

/** The most cells of bare metal in one net that power can reach. */
function largestStructure({ art, cells, find, netSources, reachable }: CircuitGraph): number {
  const metal = new Int32Array(netSources.length);
  for (let k = 0; k < cells.length; k++) {
    const cell = cells[k];
    if (CELL_KINDS[art.data[cell]] === DEVICE_KIND.METAL) metal[find(cell)]++;
  }
  return metal.reduce((largest, count, net) => (count > largest && reachable(net) ? count : largest), 0);
}

/** The pixel of a cell: images count their rows from the top. */
function placeOf({ w, h }: PixelArt, cell: number): number {
  const col = cell % w;
  return w * (h - 1) - (cell - col) + col;
}

/** Colours what takes part in the circuit. */
function colourCells(
  { art, cells, find, dev, devMat, netSources, reachable }: CircuitGraph,
  warned: ReadonlySet<number>,
  pixels: Uint32Array,
): void {
  const netColours = Array.from(netSources, (sources, net) => {
    if (sources !== 0) return LIVE;
    return reachable(net) ? POTENTIAL : UNPOWERED;
  });
  const deviceColours = devMat.map((material) => {
    if (warned.has(material)) return WARNED;
    return ROLE_BY_MATERIAL[material] === CIRCUIT_ROLE.SINK ? LOAD : CONTROL;
  });
  for (let k = 0; k < cells.length; k++) {
    const cell = cells[k];
    const device = dev(cell);
    pixels[placeOf(art, cell)] = device >= 0 ? deviceColours[device] : netColours[find(cell)];
  }
}

/** A dotted line that leaves a beam weapon the way it points. */
function previewBeam(
  { art, dev, devMat, devCells, neighbours }: CircuitGraph,
  device: number,
  pixels: Uint32Array,
): void {
  const colour = BEAM_PREVIEW_COLOURS.get(DEVICE_KIND_BY_MATERIAL[devMat[device]]);
  if (colour === undefined) return;
  const { w, h } = art;
  const cells = devCells[device];
  const cols = Float64Array.from(cells, (cell) => cell % w);
  const rows = Float64Array.from(cells, (cell) => Math.floor(cell / w));
  const mounted = cells.map((cell) => {
    let isMounted = 0;
    neighbours(cell, (neighbour) => {
      if (dev(neighbour) !== device) isMounted = 1;
    });
    return isMounted;
  });
  const [ux, uy] = aimDirection(cols, rows, mounted);
  const mean = (values: Float64Array) => values.reduce((sum, value) => sum + value, 0) / values.length;
  const middleCol = mean(cols);
  const middleRow = mean(rows);
  const cellAt = (step: number) => {
    const col = Math.round(middleCol + ux * step);
    const row = Math.round(middleRow + uy * step);
    return col >= 0 && row >= 0 && col < w && row < h ? row * w + col : -1;
  };

  let muzzle = 0;
  while (muzzle < w + h && dev(cellAt(muzzle)) === device) muzzle += 0.5;
  for (let step = 1; step <= BEAM_PREVIEW_CELLS; step++) {
    const cell = cellAt(muzzle + step);
    if (cell < 0) return;
    if (step % 2 === 1) pixels[placeOf(art, cell)] = colour;
  }
}
