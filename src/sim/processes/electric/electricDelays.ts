// Delay lines: a live contact lights them, and they burn at their own speed from there.
import { PARAMETER, STATE } from "../../state/circuits/deviceParams";
import { SIM_EVENT } from "../../state/codes";
import { CIRCUIT_ROLE, DEVICE_KIND } from "../../state/materials/electricKinds";
import type { SimState } from "../../state/SimState";
import { type Circuit, DEVICE_FLAGS } from "./electricCircuit";
import { pushDeviceEvent } from "./electricDevices";

const { DEAD, LIT } = DEVICE_FLAGS;

/** A node lights what touches it from this voltage on, V, or with a pulse of this energy, J. */
export const LIVE_VOLTAGE = 1;
const LIGHTING_PULSE = 0.001;
/** Playback speed × burn speed while a line burns, m per wall-clock second. */
const SHOWN_SPEED = 0.08;
/** A shorter way must be shorter by this to count, m. */
const LEAST_GAIN = 1e-12;

/** How far a delay line has burnt at a time, m; −1 before it was lit. */
export function front({ devP, devS }: SimState, device: number, time: number): number {
  const litAt = devS[8 * device + STATE.LIT_AT];
  return litAt < 0 || time < litAt ? -1 : devP[8 * device + PARAMETER.SPEED] * (time - litAt);
}

/** How far a line must burn to a contact of one of its slots, m: at either end half a spacing of it lies beyond the slots. */
export function wayToContact({ eDist, h }: SimState, slot: number): number {
  return eDist[slot] < 0 ? Number.POSITIVE_INFINITY : eDist[slot] + h;
}

/** Whether a lit delay line has burnt up to one of its contacts with a node. */
export function reachedBy(circuit: Circuit, delay: number, node: number): boolean {
  const { state, now, contStart, contTarget, contSlot } = circuit;
  if ((state.devF[delay] & LIT) === 0) return false;
  const burnt = front(state, delay, now);
  for (let k = contStart[delay]; k < contStart[delay + 1]; k++) {
    if (contTarget[k] === node && wayToContact(state, contSlot[k]) <= burnt) return true;
  }
  return false;
}

/** Lights the delay lines that touch something live, and watches those that burn. */
export function lightDelays(circuit: Circuit): void {
  const { eDevCount, devKind, devF } = circuit.state;
  for (let device = 0; device < eDevCount; device++) {
    if (devKind[device] !== DEVICE_KIND.DELAY || (devF[device] & DEAD) !== 0) continue;
    if ((devF[device] & LIT) !== 0) watch(circuit, device);
    else light(circuit, device);
  }
}

function watch(circuit: Circuit, device: number): void {
  const { devStart, devList, eDist, h } = circuit.state;
  const burnt = front(circuit.state, device, circuit.now);
  for (let m = devStart[device]; m < devStart[device + 1]; m++) {
    if (eDist[devList[m]] + h <= burnt) continue;
    slowDown(circuit, device);
    return;
  }
}

/** Lets the fire pass every particle in a substep of its own, at a speed that can be followed. */
function slowDown({ state, report }: Circuit, device: number): void {
  const speed = Math.max(state.devP[8 * device + PARAMETER.SPEED], 1e-6);
  report.busy = true;
  report.dtCap = Math.min(report.dtCap, longestStep(state, device));
  report.speedCap = Math.min(report.speedCap, SHOWN_SPEED / speed);
}

/** s */
function longestStep({ devP, h }: SimState, device: number): number {
  return h / (2 * Math.max(devP[8 * device + PARAMETER.SPEED], 1e-6));
}

const seeds: number[] = [];

function light(circuit: Circuit, device: number): void {
  const { state, contStart, contTarget, contSlot, now, dt } = circuit;
  for (let k = contStart[device]; k < contStart[device + 1]; k++) {
    const isSink = circuit.roleOfNode(contTarget[k]) === CIRCUIT_ROLE.SINK;
    if (!isSink && isLive(circuit, circuit.root(contTarget[k]))) seeds.push(contSlot[k]);
  }
  if (seeds.length === 0) return;
  measureWays(circuit, device, seeds);
  seeds.length = 0;
  // A scene at rest takes long substeps: the line would be through before it had burnt.
  state.devS[8 * device + STATE.LIT_AT] = now - Math.min(dt, longestStep(state, device));
  state.devF[device] |= LIT;
  pushDeviceEvent(state, SIM_EVENT.SENSOR, device, DEVICE_KIND.DELAY);
  circuit.version++;
  slowDown(circuit, device);
}

function isLive({ nodes }: Circuit, root: number): boolean {
  const { nodeSrc, nodeV1, nodePulse } = nodes;
  return (nodeSrc[root] === 1 && Math.abs(nodeV1[root]) >= LIVE_VOLTAGE) || nodePulse[root] >= LIGHTING_PULSE;
}

/** Measures the way through the line to each of its slots from the nearest of `from`; `from` grows on the way. */
function measureWays({ state, edgeValid }: Circuit, device: number, from: number[]): void {
  const { devStart, devList, eDist, eDev, eList, eAdjStart, eAdjOther, posX, posY } = state;
  for (let m = devStart[device]; m < devStart[device + 1]; m++) eDist[devList[m]] = -1;
  for (const slot of from) eDist[slot] = 0;
  for (let at = 0; at < from.length; at++) {
    const slot = from[at];
    const i = eList[slot];
    for (let k = eAdjStart[slot]; k < eAdjStart[slot + 1]; k++) {
      const other = eAdjOther[k];
      if (edgeValid[k] === 0 || eDev[other] !== device) continue;
      const dx = posX[eList[other]] - posX[i];
      const dy = posY[eList[other]] - posY[i];
      // As it will be stored: a gain that falls between two roundings would be found again and again.
      const way = Math.fround(eDist[slot] + Math.sqrt(dx * dx + dy * dy));
      if (eDist[other] >= 0 && !(way < eDist[other] - LEAST_GAIN)) continue;
      eDist[other] = way;
      from.push(other);
    }
  }
}
