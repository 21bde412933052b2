// What happens in a drawn circuit after the start, event by event: energy runs on through switches and delay lines,
// loads react and close other switches, arcs strike, and what can burn or detonate does.
import { TimeHeap } from "../../sim/processes/timeHeap";
import { CIRCUIT_ROLE, DEVICE_KIND } from "../../sim/state/materials/electricKinds";
import { CELL_ROLES, JOIN_TABLE, NEIGHBOUR_OFFSETS, SIDE_LINKS, SOURCE_BIT } from "./circuitGraph";
import type { PlanArc } from "./energyArcs";
import { distanceBetween, type PlanDevice, triggers } from "./energyDevices";
import { deviceReaction, ENERGETIC_MODES, FLAMMABLE_CELLS, REACTION, type Reaction } from "./energyParts";
import { ENERGY_TIMING } from "./energyRecords";
import { type EnergyStart, POWERED } from "./energyStart";

/** Fires spread no further once so many cells have caught. */
const MAX_BURNING_CELLS = 20_000;

/** Values of `fire`. */
export const FIRE = { NONE: 0, BLAST: 1, FLAME: 2 } as const;

const SPREAD_BY_MODE = [0, ENERGY_TIMING.DETONATION_SPREAD, ENERGY_TIMING.DEFLAGRATION_SPREAD];

/** Times are in seconds, infinite for what doesn't happen. */
export class EnergyEvents {
  /** Which kind of fire comes to each cell. */
  readonly fire: Uint8Array;
  /** Of each device: when energy comes to a load, and what it does then. */
  readonly loadTime: Float64Array;
  readonly reaction: Reaction[];
  /** When a switch closes, or a piezo is pressed; when a load goes off; −1 for never. */
  readonly click: Float64Array;
  readonly fired: Float64Array;
  /** 1 for switches and delay lines with energy on one side from the start. */
  readonly holds: Uint8Array;
  /** 1 for switches that have closed since. */
  readonly closed: Uint8Array;
  /** When each arc strikes, −1 for never. */
  readonly struck: number[];

  /**
   * When energy or fire comes to each cell, + 1 s, and 0 for never: on a large sheet, memory that stays as it was handed
   * out costs nothing.
   */
  private readonly cellTime: Float64Array;
  /** The lowest and the highest cell with a time. */
  private first = Number.POSITIVE_INFINITY;
  private last = -1;
  /** 1 where the energy of a cell or a load came by an arc. */
  private readonly cellPulse: Uint8Array;
  private readonly loadPulse: Uint8Array;
  /** When energy comes to a wireless switch, and when its trigger does. */
  private readonly contactTime: Float64Array;
  private readonly triggerTime: Float64Array;
  /** Cells, then the reactions of loads, then the closings of switches. */
  private readonly due = new TimeHeap();
  private readonly firstLoad: number;
  private readonly firstSwitch: number;
  /** The arc that waits for energy at a cell. */
  private readonly waiting: ReadonlyMap<number, number>;
  /** From a cell to its side neighbour, s. */
  private readonly step: number;
  private burning = 0;

  constructor(
    private readonly start: EnergyStart,
    private readonly arcs: readonly PlanArc[],
  ) {
    const cells = start.graph.art.data.length;
    const devices = start.devices.length;
    const never = (length: number) => new Float64Array(length).fill(Number.POSITIVE_INFINITY);
    this.cellTime = new Float64Array(cells);
    this.fire = new Uint8Array(cells);
    this.cellPulse = new Uint8Array(cells);
    this.loadTime = never(devices);
    this.loadPulse = new Uint8Array(devices);
    this.reaction = start.devices.map(() => REACTION.NONE);
    this.click = new Float64Array(devices).fill(-1);
    this.fired = new Float64Array(devices).fill(-1);
    this.holds = new Uint8Array(devices);
    this.closed = new Uint8Array(devices);
    this.contactTime = never(devices);
    this.triggerTime = never(devices);
    this.struck = arcs.map(() => -1);
    this.waiting = new Map(arcs.flatMap(({ from, now }, arc) => (now ? [] : [[from, arc]])));
    this.firstLoad = cells;
    this.firstSwitch = cells + devices;
    this.step = 1 / start.speed;

    for (const device of start.devices) this.seed(device);
    for (const [arc, { now }] of arcs.entries()) if (now) this.strike(arc, 0);
    while (this.due.size > 0) {
      const time = this.due.earliest;
      this.happen(this.due.pop(), time);
    }
  }

  /** When energy or fire comes to a cell. */
  time(cell: number): number {
    return this.cellTime[cell] === 0 ? Number.POSITIVE_INFINITY : this.cellTime[cell] - 1;
  }

  private setTime(cell: number, time: number): void {
    this.cellTime[cell] = time + 1;
    if (cell < this.first) this.first = cell;
    if (cell > this.last) this.last = cell;
  }

  /** The cells without power at the start that energy or fire comes to, in order. */
  laterCells(): number[] {
    const { cellTime, start } = this;
    const cells: number[] = [];
    for (let cell = this.first; cell <= this.last; cell++) {
      if (cellTime[cell] !== 0 && start.mask[cell] === POWERED.NO) cells.push(cell);
    }
    return cells;
  }

  /** Entries that have been overtaken by an earlier time are still in the heap. */
  private happen(id: number, time: number): void {
    const { start, firstLoad, firstSwitch, loadTime } = this;
    if (id >= firstSwitch) {
      const gate = id - firstSwitch;
      if (this.closed[gate] === 0 && time === Math.max(this.contactTime[gate], this.triggerTime[gate])) {
        this.close(gate, this.triggerTime[gate], time);
      }
    } else if (id >= firstLoad) {
      const load = id - firstLoad;
      if (time === loadTime[load]) this.react(start.devices[load], time);
    } else if (time + 1 === this.cellTime[id]) {
      if (this.fire[id] !== FIRE.NONE) this.spreadFire(id, time, this.fire[id] === FIRE.BLAST);
      else {
        const arc = this.waiting.get(id);
        if (arc !== undefined && this.struck[arc] < 0) this.strike(arc, time);
        this.relax(id, time);
      }
    }
  }

  private seed(device: PlanDevice): void {
    const { start } = this;
    const { index, role } = device;
    const cells = start.graph.devCells[index];
    if (role === CIRCUIT_ROLE.SWITCH) {
      if (start.closed[index] === 1 || start.bitsAround(device) === 0) return;
      this.holds[index] = 1;
      if (start.triggerable[index] === 1) this.contact(index, 0);
      else this.close(index, 0, 0);
    } else if (role === CIRCUIT_ROLE.PULSE) {
      this.click[index] = 0;
      for (const cell of cells) this.energise(cell, 0, 0);
    } else if (role === CIRCUIT_ROLE.DELAY) {
      for (const cell of cells) {
        let isLive = false;
        start.graph.neighbours(cell, (neighbour) => {
          if (start.mask[neighbour] !== POWERED.NO) isLive = true;
        });
        if (!isLive) continue;
        this.holds[index] = 1;
        this.energise(cell, 0, 0);
      }
    } else if (start.bits[index] !== 0) this.reachLoad(index, 0, 0);
  }

  private energise(cell: number, time: number, pulse: number): void {
    const known = this.cellTime[cell];
    if (known !== 0 && time + 1 >= known) return;
    this.setTime(cell, time);
    this.cellPulse[cell] = pulse;
    this.due.push(time, cell);
  }

  private ignite(cell: number, time: number, fire: number): void {
    const known = this.cellTime[cell];
    if ((known !== 0 && time + 1 >= known) || this.burning >= MAX_BURNING_CELLS) return;
    if (known === 0) this.burning++;
    this.setTime(cell, time);
    this.fire[cell] = fire;
    this.due.push(time, cell);
  }

  private reachLoad(load: number, time: number, pulse: number): void {
    if (time >= this.loadTime[load]) return;
    this.loadTime[load] = time;
    this.loadPulse[load] = pulse;
    this.due.push(time, this.firstLoad + load);
  }

  /** Energy comes to a wireless switch. */
  private contact(gate: number, time: number): void {
    if (time >= this.contactTime[gate]) return;
    this.contactTime[gate] = time;
    this.planClosing(gate);
  }

  private trigger(gate: number, time: number): void {
    if (time >= this.triggerTime[gate]) return;
    this.triggerTime[gate] = time;
    this.planClosing(gate);
  }

  private planClosing(gate: number): void {
    const time = Math.max(this.contactTime[gate], this.triggerTime[gate]);
    if (time < Number.POSITIVE_INFINITY && this.closed[gate] === 0) this.due.push(time, this.firstSwitch + gate);
  }

  private close(gate: number, click: number, time: number): void {
    this.closed[gate] = 1;
    this.click[gate] = click;
    for (const cell of this.start.graph.devCells[gate]) this.energise(cell, time, 0);
  }

  private strike(arc: number, time: number): void {
    const { start } = this;
    const { to, burns } = this.arcs[arc];
    const arrival = time + ENERGY_TIMING.ARC_DELAY;
    this.struck[arc] = time;
    const device = start.graph.dev(to);
    if (device >= 0 && start.devices[device].role === CIRCUIT_ROLE.SINK) this.reachLoad(device, arrival, 1);
    else if (start.mask[to] === POWERED.NO) this.energise(to, arrival, 1);
    for (const cell of burns) this.ignite(cell, arrival, FIRE.FLAME);
  }

  private react(load: PlanDevice, time: number): void {
    const { start } = this;
    const { index, kind } = load;
    const bits = start.bits[index] || start.potential[index];
    const reaction = deviceReaction(kind, bits | (this.loadPulse[index] === 1 ? SOURCE_BIT.PULSE : 0));
    this.reaction[index] = reaction;
    if (reaction === REACTION.NONE) return;
    if (reaction === REACTION.FIRE || reaction === REACTION.FLAME) {
      this.fired[index] = time;
      for (const cell of start.graph.devCells[index]) this.spreadFire(cell, time, reaction === REACTION.FIRE);
      return;
    }
    for (const gate of start.devices) {
      if (start.triggerable[gate.index] === 1 && triggers(load, gate)) {
        this.trigger(gate.index, time + this.signalTime(load, gate));
      }
    }
  }

  private signalTime(load: PlanDevice, gate: PlanDevice): number {
    switch (load.kind) {
      case DEVICE_KIND.MAGNET:
        return ENERGY_TIMING.MAGNET_DELAY;
      case DEVICE_KIND.HEATER:
        return ENERGY_TIMING.HEAT_DELAY;
      default: {
        const isRadio = load.kind === DEVICE_KIND.RADIO_TX;
        const speed = isRadio ? ENERGY_TIMING.RADIO_SPEED : ENERGY_TIMING.LIGHT_SPEED;
        return distanceBetween(load, gate) / (this.start.speed * speed);
      }
    }
  }

  /** Fire needs no contact in the sense of the circuit: it goes to every neighbour that isn't part of it. */
  private spreadFire(cell: number, time: number, detonating: boolean): void {
    const { art, offsets } = this.start.graph;
    const { w, data } = art;
    for (let bit = 0; bit < 8; bit++) {
      const next = cell + offsets[bit];
      const col = (cell % w) + NEIGHBOUR_OFFSETS[bit][0];
      if (next < 0 || next >= data.length || col < 0 || col >= w) continue;
      const value = data[next];
      if (value === 0 || CELL_ROLES[value] !== CIRCUIT_ROLE.NONE) continue;
      const step = (SIDE_LINKS & (1 << bit)) !== 0 ? this.step : Math.SQRT2 * this.step;
      const mode = ENERGETIC_MODES[value];
      if (detonating && mode !== 0) this.ignite(next, time + step / SPREAD_BY_MODE[mode], FIRE.BLAST);
      else if (FLAMMABLE_CELLS[value] === 1) {
        this.ignite(next, time + step / ENERGY_TIMING.FLAME_SPREAD, FIRE.FLAME);
      }
    }
  }

  /** Lets the energy of a cell run on to its neighbours. */
  private relax(cell: number, time: number): void {
    const { start, cellPulse } = this;
    const { art, links, offsets, dev } = start.graph;
    const { data } = art;
    const own = dev(cell);
    const joins = 256 * data[cell];
    const pulse = cellPulse[cell];
    for (let bit = 0; bit < 8; bit++) {
      if ((links[cell] & (1 << bit)) === 0) continue;
      const next = cell + offsets[bit];
      if (start.mask[next] !== POWERED.NO) continue;
      const step = (SIDE_LINKS & (1 << bit)) !== 0 ? this.step : Math.SQRT2 * this.step;
      const device = dev(next);
      switch (CELL_ROLES[data[next]]) {
        case CIRCUIT_ROLE.NONE:
        case CIRCUIT_ROLE.PULSE:
          break;
        case CIRCUIT_ROLE.SINK:
          this.reachLoad(device, time + step, pulse);
          break;
        case CIRCUIT_ROLE.DELAY:
          this.energise(next, time + (device === own ? step / ENERGY_TIMING.DELAY_LINE_SPEED : step), pulse);
          break;
        case CIRCUIT_ROLE.SWITCH:
          if (device !== own && start.triggerable[device] === 1 && this.closed[device] === 0) {
            this.contact(device, time + step);
          } else this.energise(next, time + step, pulse);
          break;
        default:
          if (JOIN_TABLE[joins + data[next]] === 1) this.energise(next, time + step, pulse);
      }
    }
  }
}
