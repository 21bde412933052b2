// The particles of a device taken together: where it is, how hot and how badly damaged, and how heat spreads over it.

import { ELECTRIC_DEPTH } from "../../state/circuits/electricBuilder";
import { PARTICLE_FLAGS } from "../../state/codes";
import { SQRT3_HALF } from "../../state/lattice";
import type { SimState } from "../../state/SimState";
import type { Region } from "../chunkBox";
import type { Circuit } from "./electricCircuit";
import { VOLUMETRIC_HEAT_CAPACITY } from "./electricMaterials";

const { ALIVE } = PARTICLE_FLAGS;

/** K */
const LEAST_RISE = 0.01;

interface Point {
  readonly x: number;
  readonly y: number;
}

/** Where the live members are on average; where the first member was when none is left. */
export function centroid(state: SimState, device: number): Point {
  const { devStart, devList, eList, flags, posX, posY } = state;
  let x = 0;
  let y = 0;
  let live = 0;
  for (let k = devStart[device]; k < devStart[device + 1]; k++) {
    const i = eList[devList[k]];
    if ((flags[i] & ALIVE) === 0) continue;
    x += posX[i];
    y += posY[i];
    live++;
  }
  if (live > 0) return { x: x / live, y: y / live };
  const first = eList[devList[devStart[device]]];
  return { x: posX[first], y: posY[first] };
}

/** The box of the live members, null when none is left. */
export function bbox(state: SimState, device: number): Region | null {
  const { devStart, devList, eList, flags, posX, posY } = state;
  let x0 = Number.POSITIVE_INFINITY;
  let y0 = Number.POSITIVE_INFINITY;
  let x1 = Number.NEGATIVE_INFINITY;
  let y1 = Number.NEGATIVE_INFINITY;
  for (let k = devStart[device]; k < devStart[device + 1]; k++) {
    const i = eList[devList[k]];
    if ((flags[i] & ALIVE) === 0) continue;
    if (posX[i] < x0) x0 = posX[i];
    if (posX[i] > x1) x1 = posX[i];
    if (posY[i] < y0) y0 = posY[i];
    if (posY[i] > y1) y1 = posY[i];
  }
  return x0 <= x1 ? { x0, y0, x1, y1 } : null;
}

/** Temperature of the hottest live member, 0 when none is left. K */
export function maxTemp(state: SimState, device: number): number {
  const { devStart, devList, eList, flags, temp } = state;
  let hottest = 0;
  for (let k = devStart[device]; k < devStart[device + 1]; k++) {
    const i = eList[devList[k]];
    if ((flags[i] & ALIVE) !== 0 && temp[i] > hottest) hottest = temp[i];
  }
  return hottest;
}

/** 0 for a sound device, 1 for one that is gone. */
export function meanDamage(state: SimState, device: number): number {
  const { devStart, devList, eList, flags, damage } = state;
  const members = devStart[device + 1] - devStart[device];
  if (members === 0) return 0;
  let sum = 0;
  for (let k = devStart[device]; k < devStart[device + 1]; k++) {
    const i = eList[devList[k]];
    sum += (flags[i] & ALIVE) === 0 ? 1 : Math.min(1, damage[i]);
  }
  return sum / members;
}

export function pushDeviceEvent(state: SimState, code: number, device: number, value: number): void {
  const { x, y } = centroid(state, device);
  state.pushEvent(code, x, y, value);
}

/**
 * Spreads heat over a whole device. What a short substep gives may be too little for the precision of a temperature:
 * it is gathered until it is worth a step.
 */
export function heatDevice(circuit: Circuit, device: number, joules: number): void {
  const { state, devHeat } = circuit;
  const { devStart, devList, devArea, devMat, eList, flags } = state;
  const volume = devArea[device] * ELECTRIC_DEPTH;
  if (!(joules > 0 && volume > 0)) return;
  devHeat[device] += joules;
  const density = devHeat[device] / volume;
  if (density < LEAST_RISE * VOLUMETRIC_HEAT_CAPACITY[devMat[device]]) return;
  devHeat[device] = 0;
  for (let k = devStart[device]; k < devStart[device + 1]; k++) {
    const i = eList[devList[k]];
    if ((flags[i] & ALIVE) !== 0) warm(circuit, i, density);
  }
}

export function heatParticle(circuit: Circuit, particle: number, joules: number): void {
  const { h, flags } = circuit.state;
  if (!(joules > 0) || (flags[particle] & ALIVE) === 0) return;
  warm(circuit, particle, joules / (SQRT3_HALF * h * h * ELECTRIC_DEPTH));
}

/** Warms a particle by so many joules per cubic metre. */
function warm({ state, stats }: Circuit, particle: number, density: number): void {
  const { temp, invHeatCap, matId, chunkOf, chunkThermal } = state;
  if (!(invHeatCap[particle] > 0)) return;
  const rise = density / VOLUMETRIC_HEAT_CAPACITY[matId[particle]];
  temp[particle] += rise;
  stats.heat += rise / invHeatCap[particle];
  if (temp[particle] > state.hottest) state.hottest = temp[particle];
  chunkThermal[chunkOf[particle]] = 1;
}
