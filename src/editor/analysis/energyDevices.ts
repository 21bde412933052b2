// The devices of a drawn circuit as the energy plan sees them: where they are, and what reaches them without a wire.
import {
  CIRCUIT_ROLE,
  DEVICE_KIND,
  DEVICE_KIND_BY_MATERIAL,
  ROLE_BY_MATERIAL,
} from "../../sim/state/materials/electricKinds";
import { MATERIALS } from "../../sim/state/materials/materials";
import type { CircuitGraph } from "./circuitGraph";
import { type CellBox, distanceToDeviceBox } from "./energyParts";

/** Lengths are in cells, places count from the corner of the sheet. */
export interface PlanDevice extends CellBox {
  /** Its number in the graph. */
  readonly index: number;
  readonly kind: number;
  readonly role: number;
  readonly cx: number;
  readonly cy: number;
  readonly radius: number;
  /** How far a sensor notices things. */
  readonly range: number;
  /** How far a magnet is noticed beyond that. */
  readonly pull: number;
  /** The nets and the other devices that it touches. */
  readonly touchNets: readonly number[];
  readonly touchDevs: readonly number[];
}

export function planDevices({ art, devMat, devCells, touchNets, touchDevs }: CircuitGraph): PlanDevice[] {
  const { w, cell: side } = art;
  return devCells.map((cells, index) => {
    let cols = 0;
    let rows = 0;
    let c0 = Number.POSITIVE_INFINITY;
    let r0 = Number.POSITIVE_INFINITY;
    let c1 = 0;
    let r1 = 0;
    for (const cell of cells) {
      const col = cell % w;
      const row = (cell - col) / w;
      cols += col;
      rows += row;
      c0 = Math.min(c0, col);
      c1 = Math.max(c1, col);
      r0 = Math.min(r0, row);
      r1 = Math.max(r1, row);
    }
    const material = devMat[index];
    const { range = 0, rangeFactor = 0 } = MATERIALS[material].electric ?? {};
    const radius = Math.sqrt(cells.length / Math.PI);
    return {
      index,
      kind: DEVICE_KIND_BY_MATERIAL[material],
      role: ROLE_BY_MATERIAL[material],
      cx: cols / cells.length + 0.5,
      cy: rows / cells.length + 0.5,
      radius,
      range: range / side,
      pull: rangeFactor * radius,
      c0,
      r0,
      c1,
      r1,
      touchNets: touchNets[index],
      touchDevs: touchDevs[index],
    };
  });
}

/** Whether a device passes energy on when it has some: a switch, a delay line or a source of pulses. */
export function passesOn({ role }: PlanDevice): boolean {
  return role === CIRCUIT_ROLE.SWITCH || role === CIRCUIT_ROLE.DELAY || role === CIRCUIT_ROLE.PULSE;
}

export function distanceBetween(a: PlanDevice, b: PlanDevice): number {
  return Math.hypot(a.cx - b.cx, a.cy - b.cy);
}

/** Whether a load closes a switch without a wire once it reacts. Radio reaches everywhere. */
export function triggers(load: PlanDevice, gate: PlanDevice): boolean {
  switch (gate.kind) {
    case DEVICE_KIND.RADIO_RX:
      return load.kind === DEVICE_KIND.RADIO_TX;
    case DEVICE_KIND.PHOTOCELL:
      return load.kind === DEVICE_KIND.LAMP && distanceToDeviceBox(gate, load.cx, load.cy) <= gate.range;
    case DEVICE_KIND.MAGNETIC:
      return load.kind === DEVICE_KIND.MAGNET && distanceToDeviceBox(gate, load.cx, load.cy) <= gate.range + load.pull;
    case DEVICE_KIND.THERMAL:
      return load.kind === DEVICE_KIND.HEATER && gate.touchDevs.includes(load.index);
    default:
      return false;
  }
}
