// Where the high-voltage generators of a drawn circuit throw arcs: only those do that feed no load.
import { CIRCUIT_ROLE, DEVICE_KIND } from "../../sim/state/materials/electricKinds";
import { MATERIALS } from "../../sim/state/materials/materials";
import { CELL_KINDS, CONDUCTIVE_CELLS } from "./circuitGraph";
import { passesOn } from "./energyDevices";
import { ARC_CONDUCTORS, ARC_SEARCH_MAX_CELLS, type ArcEnds, cellsBurntByArc, findArcTarget } from "./energyParts";
import { type EnergyStart, POWERED } from "./energyStart";

/** The arcs of a whole plan start from at most so many cells: more would hold the page. */
const MOST_SEARCHED_CELLS = 8000;

export interface PlanArc extends ArcEnds {
  /** Cells that it sets alight. */
  readonly burns: readonly number[];
  /** It strikes from the start; any other one waits for energy at `from`. */
  readonly now: boolean;
}

export function findArcs(start: EnergyStart): PlanArc[] {
  const { graph, mask } = start;
  const { art, find, f2 } = graph;
  const { data } = art;
  const generators = graph.cells.filter((cell) => CELL_KINDS[data[cell]] === DEVICE_KIND.HV);
  if (generators.length === 0) return [];

  const groupOfNet = (cell: number) => start.group(find(cell));
  const potentialOfNet = (cell: number) => f2(find(cell));
  const loaded = groupsWithLoads(start);
  const cellsOfGroup = arcStarts(start, generators, groupOfNet, (cell) => mask[cell] === POWERED.NET);
  const cellsOfPotential = arcStarts(start, generators, potentialOfNet, (cell) => CONDUCTIVE_CELLS[data[cell]] === 1);

  const arcs: PlanArc[] = [];
  let searched = 0;
  const search = (candidates: readonly number[], accept: (cell: number) => boolean, voltage: number) => {
    if (candidates.length > ARC_SEARCH_MAX_CELLS || searched + candidates.length > MOST_SEARCHED_CELLS) return false;
    searched += candidates.length;
    const ends = findArcTarget(art, candidates, (cell) => ARC_CONDUCTORS[data[cell]] === 1 && accept(cell), voltage);
    if (ends === null) return false;
    const now = mask[ends.from] !== POWERED.NO;
    arcs.push({ ...ends, burns: cellsBurntByArc(art, ends.from, ends.to), now });
    return true;
  };

  const seenGroups = new Set<number>();
  const seenPotentials = new Set<number>();
  for (const cell of generators) {
    const group = groupOfNet(cell);
    if (seenGroups.has(group)) continue;
    seenGroups.add(group);
    const voltage = MATERIALS[data[cell] - 1].electric?.voltage ?? 0;
    const potential = potentialOfNet(cell);
    const isOutside = (to: number) => mask[to] !== POWERED.NET || groupOfNet(to) !== group;
    if (!loaded.groups.has(group) && search(cellsOfGroup.get(group) ?? [], isOutside, voltage)) {
      seenPotentials.add(potential);
      continue;
    }
    if (seenPotentials.has(potential)) continue;
    seenPotentials.add(potential);
    if (loaded.potentials.has(potential)) continue;
    const isBeyond = (to: number) => CONDUCTIVE_CELLS[data[to]] === 0 || potentialOfNet(to) !== potential;
    search(cellsOfPotential.get(potential) ?? [], isBeyond, voltage);
  }
  return arcs;
}

/** The groups that feed a load, as the switches stand and with all of them closed. */
function groupsWithLoads(start: EnergyStart): { groups: Set<number>; potentials: Set<number> } {
  const groups = new Set<number>();
  const potentials = new Set<number>();
  for (const { role, touchNets, touchDevs } of start.devices) {
    if (role !== CIRCUIT_ROLE.SINK) continue;
    const passing = touchDevs.filter((other) => passesOn(start.devices[other])).map((other) => start.node(other));
    for (const node of [...touchNets, ...passing]) {
      groups.add(start.group(node));
      potentials.add(start.graph.f2(node));
    }
  }
  return { groups, potentials };
}

/** The cells from which arcs may start, for each group with a generator. */
function arcStarts(
  { graph }: EnergyStart,
  generators: Int32Array,
  groupOf: (cell: number) => number,
  belongs: (cell: number) => boolean,
): Map<number, number[]> {
  const { data } = graph.art;
  const cells = new Map<number, number[]>(Array.from(generators, (cell) => [groupOf(cell), []]));
  for (let k = 0; k < graph.cells.length; k++) {
    const cell = graph.cells[k];
    if (ARC_CONDUCTORS[data[cell]] === 1 && belongs(cell)) cells.get(groupOf(cell))?.push(cell);
  }
  return cells;
}
