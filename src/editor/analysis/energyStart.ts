// What a drawn circuit does the moment it is switched on: the nets with power, the wireless switches that it closes at
// once, the loads that it feeds, and what else it could feed if switches closed.
import { clamp } from "../../numbers";
import { joinSets, rootOf } from "../../sim/state/disjointSets";
import { CIRCUIT_ROLE, DEVICE_KIND } from "../../sim/state/materials/electricKinds";
import { CELL_ROLES, type CircuitGraph, CONDUCTIVE_CELLS, SOURCE_BIT } from "./circuitGraph";
import { type PlanDevice, passesOn, triggers } from "./energyDevices";
import { conductorDistances, deviceReaction, REACTION, UNREACHED } from "./energyParts";
import { CELL_FLAG } from "./energyRecords";

/** How often wireless switches may close each other before the plan starts. */
const WIRELESS_ROUNDS = 8;
/** Cells per second: energy crosses the circuit in about so many seconds, within limits. */
const CROSSING_TIME = 1.1;
const LEAST_SPEED = 30;
const MOST_SPEED = 240;

/** Values of `mask`. */
export const POWERED = { NO: 0, NET: 1, SWITCH: 2 } as const;

export class EnergyStart {
  /** Cells per second. */
  readonly speed: number;
  /** Of each device, the energy that could come to it if every switch were closed. */
  readonly potential: Uint8Array;
  /** 1 for each switch that is closed from the start. */
  readonly closed: Uint8Array;
  /** One of `POWERED` for each cell: of a live net, or of a closed switch that is live. */
  readonly mask: Uint8Array;
  /** The way from the nearest source, in half steps. */
  readonly sourceDistance: Int32Array;
  /** The way to the nearest load with steady power, and how far that load lies from its source, in half steps. */
  readonly loadDistance: Int32Array;
  readonly contactDistance: Int32Array;
  /** Of each load, the energy that it has from the start, and its way from the nearest source in cells. */
  readonly bits: Uint8Array;
  readonly distance: Float64Array;
  /** 1 for each switch that a load can close without a wire later. */
  readonly triggerable: Uint8Array;

  /** Nodes joined by closed switches, and the energy of each group at its root. */
  private readonly forest: Int32Array;
  private readonly liveBits: Uint8Array;
  /** What a group feeds, at its root. */
  private readonly feeds: Uint8Array;

  constructor(
    readonly graph: CircuitGraph,
    readonly devices: readonly PlanDevice[],
  ) {
    const { art, cells, netSources } = graph;
    const nodes = netSources.length + devices.length;
    this.speed = this.findSpeed();
    this.potential = this.findPotential();

    this.closed = new Uint8Array(devices.length);
    this.forest = new Int32Array(nodes);
    this.liveBits = new Uint8Array(nodes);
    this.closeSwitches();

    this.mask = this.findPowered();
    const sources: number[] = [];
    for (let k = 0; k < cells.length; k++) {
      const cell = cells[k];
      if (CELL_ROLES[art.data[cell]] === CIRCUIT_ROLE.SOURCE) sources.push(cell);
    }
    this.sourceDistance = conductorDistances(graph, sources, this.mask);

    this.bits = new Uint8Array(devices.length);
    this.distance = new Float64Array(devices.length);
    this.feeds = new Uint8Array(nodes);
    this.contactDistance = new Int32Array(art.data.length);
    this.loadDistance = conductorDistances(graph, this.feedLoads(), this.mask, this.contactDistance);
    this.triggerable = this.findTriggerable();
  }

  /** What a node is joined with from the start, named by its lowest node. */
  group(node: number): number {
    return rootOf(this.forest, node);
  }

  /** The group of a powered cell. */
  groupOf(cell: number): number {
    const { graph, mask } = this;
    return this.group(mask[cell] === POWERED.SWITCH ? this.node(graph.dev(cell)) : graph.find(cell));
  }

  /** `CELL_FLAG`s that all cells of a group share. */
  flags(group: number): number {
    return this.feeds[group] | ((this.liveBits[group] & SOURCE_BIT.STEADY) === 0 ? CELL_FLAG.HV : 0);
  }

  node(device: number): number {
    return this.graph.netSources.length + device;
  }

  /** The energy that a device finds at its sides. */
  bitsAround({ touchNets, touchDevs }: PlanDevice): number {
    const { liveBits, closed } = this;
    let bits = 0;
    for (const net of touchNets) bits |= liveBits[this.group(net)];
    for (const other of touchDevs) if (closed[other] === 1) bits |= liveBits[this.group(this.node(other))];
    return bits;
  }

  /** How fast energy shall run. */
  private findSpeed(): number {
    const { art, cells } = this.graph;
    const { w, data } = art;
    let c0 = w;
    let c1 = 0;
    let first = -1;
    let last = 0;
    for (let k = 0; k < cells.length; k++) {
      const cell = cells[k];
      const role = CELL_ROLES[data[cell]];
      if (role < CIRCUIT_ROLE.SOURCE || role === CIRCUIT_ROLE.FUSE) continue;
      if (first < 0) first = cell;
      last = cell;
      const col = cell % w;
      if (col < c0) c0 = col;
      if (col > c1) c1 = col;
    }
    const extent = Math.max(c1 - c0, Math.floor(last / w) - Math.floor(first / w)) + 1;
    return clamp(extent / CROSSING_TIME, LEAST_SPEED, MOST_SPEED);
  }

  private findPotential(): Uint8Array {
    const { graph, devices } = this;
    const { netSources } = graph;
    const bits = new Uint8Array(netSources.length + devices.length);
    for (const [net, sources] of netSources.entries()) if (sources !== 0) bits[graph.f2(net)] |= sources;
    for (const { role, index, touchNets } of devices) {
      if (role !== CIRCUIT_ROLE.PULSE) continue;
      bits[graph.f2(this.node(index))] |= SOURCE_BIT.PULSE;
      for (const net of touchNets) bits[graph.f2(net)] |= SOURCE_BIT.PULSE;
    }
    return Uint8Array.from(devices, (device) => {
      let around = passesOn(device) ? bits[graph.f2(this.node(device.index))] : 0;
      for (const net of device.touchNets) around |= bits[graph.f2(net)];
      for (const other of device.touchDevs) {
        if (passesOn(devices[other])) around |= bits[graph.f2(this.node(other))];
      }
      return around;
    });
  }

  /** Joins what the closed switches touch. */
  private relink(): void {
    const { graph, forest, liveBits, closed, devices } = this;
    for (let node = 0; node < forest.length; node++) forest[node] = node;
    for (const { index, touchNets, touchDevs } of devices) {
      if (closed[index] === 0) continue;
      for (const net of touchNets) joinSets(forest, this.node(index), net);
      for (const other of touchDevs) if (closed[other] === 1) joinSets(forest, this.node(index), this.node(other));
    }
    liveBits.fill(0);
    for (const [net, sources] of graph.netSources.entries()) if (sources !== 0) liveBits[this.group(net)] |= sources;
  }

  /** Closes the wireless switches that a load with steady power holds closed, and those that follow from them. */
  private closeSwitches(): void {
    const { devices, closed } = this;
    this.relink();
    for (let round = 0; round < WIRELESS_ROUNDS; round++) {
      const loads = devices.filter(
        (device) =>
          (device.kind === DEVICE_KIND.RADIO_TX ||
            device.kind === DEVICE_KIND.LAMP ||
            device.kind === DEVICE_KIND.MAGNET) &&
          (this.bitsAround(device) & SOURCE_BIT.STEADY) !== 0,
      );
      const closing = devices.filter((gate) => closed[gate.index] === 0 && loads.some((load) => triggers(load, gate)));
      if (closing.length === 0) return;
      for (const { index } of closing) closed[index] = 1;
      this.relink();
    }
  }

  private findPowered(): Uint8Array {
    const { graph, devices, liveBits, closed } = this;
    const { data } = graph.art;
    const mask = new Uint8Array(data.length);
    for (let k = 0; k < graph.cells.length; k++) {
      const cell = graph.cells[k];
      if (CONDUCTIVE_CELLS[data[cell]] === 1 && liveBits[this.group(graph.find(cell))] !== 0) mask[cell] = POWERED.NET;
    }
    for (const { index } of devices) {
      if (closed[index] === 0 || liveBits[this.group(this.node(index))] === 0) continue;
      for (const cell of graph.devCells[index]) mask[cell] = POWERED.SWITCH;
    }
    return mask;
  }

  /** Finds the loads with power; returns the cells through which steady power comes to them. */
  private feedLoads(): number[] {
    const { graph, devices, mask, sourceDistance, contactDistance, feeds } = this;
    const contacts: number[] = [];
    for (const device of devices) {
      if (device.role !== CIRCUIT_ROLE.SINK) continue;
      const bits = this.bitsAround(device);
      this.bits[device.index] = bits;
      if (bits === 0) continue;
      const isSteady = (bits & SOURCE_BIT.STEADY) !== 0;
      const feed = CELL_FLAG.FLOW | (device.kind === DEVICE_KIND.GROUND ? CELL_FLAG.SHORT : 0);
      let nearest = UNREACHED;
      const meet = (cell: number) => {
        const distance = sourceDistance[cell];
        if (mask[cell] === POWERED.NO || distance === UNREACHED) return;
        if (distance < nearest) nearest = distance;
        if (!isSteady) return;
        contactDistance[cell] = distance;
        contacts.push(cell);
        feeds[this.groupOf(cell)] |= feed;
      };
      for (const cell of graph.devCells[device.index]) graph.neighbours(cell, meet);
      this.distance[device.index] = nearest === UNREACHED ? 0 : nearest / 2;
    }
    return contacts;
  }

  private findTriggerable(): Uint8Array {
    const { devices, closed, bits, potential } = this;
    const loads = devices.filter(
      ({ kind, index }) => deviceReaction(kind, bits[index] | potential[index]) !== REACTION.NONE,
    );
    return Uint8Array.from(devices, (gate) =>
      closed[gate.index] === 0 && loads.some((load) => triggers(load, gate)) ? 1 : 0,
    );
  }
}
