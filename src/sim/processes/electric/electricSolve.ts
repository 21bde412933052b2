// The voltages of a substep: every group of nodes gathers its sources and loads and relaxes exactly, as one resistance
// with one capacitance.
import { PARAMETER, STATE } from "../../state/circuits/deviceParams";
import { CIRCUIT_ROLE, DEVICE_KIND } from "../../state/materials/electricKinds";
import type { SimState } from "../../state/SimState";
import { type Circuit, DEVICE_FLAGS } from "./electricCircuit";
import { reachedBy } from "./electricDelays";

const { DEAD, FIRED } = DEVICE_FLAGS;

/** A pulse passes in this time, s: shared over it, its energy must reach the power that fires a bridge wire. */
const PULSE_TIME = 2e-5;

/** Gathers what feeds and what loads every group of nodes. */
export function aggregate(circuit: Circuit): void {
  const { state, nodes, devRole } = circuit;
  const { eDevCount, devF } = state;
  nodes.clear();
  circuit.devStrong.fill(0);
  circuit.attCount = 0;
  for (let device = 0; device < eDevCount; device++) {
    if (devRole[device] === CIRCUIT_ROLE.SOURCE && (devF[device] & DEAD) === 0) addSource(circuit, device);
  }
  for (let device = 0; device < eDevCount; device++) {
    if (devRole[device] === CIRCUIT_ROLE.SINK && (devF[device] & (DEAD | FIRED)) === 0) addLoad(circuit, device);
  }
  circuit.devPulse.fill(0);
  circuit.devHp.fill(0);
}

/** What a source drives: an empty battery drives nothing, V. */
export function sourceVoltage({ devKind, devP, devS }: SimState, device: number): number {
  const isEmpty = devKind[device] === DEVICE_KIND.BATTERY && !(devS[8 * device + STATE.ENERGY] > 0);
  return isEmpty ? 0 : devP[8 * device + PARAMETER.VOLTAGE];
}

function addSource(circuit: Circuit, device: number): void {
  const { state, nodes, srcStart, srcComp, srcFrac } = circuit;
  const { devKind, devP, devS } = state;
  const { nodeC, nodeQ, nodeE, nodeG, nodeI, nodeSrc, nodeStrong } = nodes;
  const at = 8 * device;
  const voltage = sourceVoltage(state, device);
  for (let k = srcStart[device]; k < srcStart[device + 1]; k++) {
    const root = circuit.root(srcComp[k]);
    nodeSrc[root] = 1;
    if (devKind[device] === DEVICE_KIND.CAPACITOR) {
      const capacitance = srcFrac[k] * devP[at + PARAMETER.CAPACITANCE];
      const held = devS[at + STATE.VOLTAGE];
      nodeC[root] += capacitance;
      nodeQ[root] += capacitance * held;
      nodeE[root] += (capacitance * held * held) / 2;
      nodeStrong[root] = 1;
      continue;
    }
    const conductance = srcFrac[k] * devP[at + PARAMETER.CONDUCTANCE];
    nodeG[root] += conductance;
    nodeI[root] += conductance * voltage;
    if (devKind[device] === DEVICE_KIND.BATTERY && voltage > 0) nodeStrong[root] = 1;
  }
}

function addLoad(circuit: Circuit, device: number): void {
  const { state, nodes, nComp, contStart, contTarget, attDev, attRoot, devStrong } = circuit;
  const first = circuit.attCount;
  for (let k = contStart[device]; k < contStart[device + 1]; k++) {
    const target = contTarget[k];
    const isDelay = circuit.roleOfNode(target) === CIRCUIT_ROLE.DELAY;
    if (isDelay && !reachedBy(circuit, target - nComp, nComp + device)) continue;
    const root = circuit.root(target);
    let known = false;
    for (let a = first; a < circuit.attCount && !known; a++) known = attRoot[a] === root;
    if (known) continue;
    attDev[circuit.attCount] = device;
    attRoot[circuit.attCount++] = root;
    nodes.nodeG[root] += state.devP[8 * device + PARAMETER.CONDUCTANCE];
    if (nodes.nodeStrong[root] === 1) devStrong[device] = 1;
  }
}

/** Hands every pulse of the substep to the loads that it reaches. */
export function distributePulses(circuit: Circuit): void {
  const { pulseNode, pulseEnergy, pulseFromPiezo, nComp } = circuit;
  for (let k = 0; k < pulseNode.length; k++) {
    const node = pulseNode[k];
    if (circuit.roleOfNode(node) === CIRCUIT_ROLE.SINK) givePulse(circuit, node - nComp, pulseEnergy[k]);
    else sharePulse(circuit, node, pulseEnergy[k], pulseFromPiezo[k] === 1);
  }
}

function givePulse({ state, devPulse, devPulseFlash, devHp }: Circuit, device: number, joules: number): void {
  devPulse[device] += joules;
  devPulseFlash[device] += joules;
  const fires =
    state.devKind[device] === DEVICE_KIND.EBW && joules / PULSE_TIME >= state.devP[8 * device + PARAMETER.FIRE_POWER];
  if (fires) devHp[device] += joules;
}

const reached: number[] = [];

/** Shares a pulse among the loads of its group, and those of all groups that a piezo element touches. */
function sharePulse(circuit: Circuit, node: number, joules: number, fromPiezo: boolean): void {
  const { state, nodes, nComp, contStart, contTarget, attDev, attRoot, attCount } = circuit;
  reached.length = 0;
  reached.push(circuit.root(node));
  if (fromPiezo) {
    const piezo = node - nComp;
    for (let k = contStart[piezo]; k < contStart[piezo + 1]; k++) {
      const root = circuit.root(contTarget[k]);
      if (!reached.includes(root)) reached.push(root);
    }
  }
  for (const root of reached) nodes.nodePulse[root] = Math.max(nodes.nodePulse[root], joules);
  const conductance = (load: number) => state.devP[8 * load + PARAMETER.CONDUCTANCE];
  let total = 0;
  for (let a = 0; a < attCount; a++) if (reached.includes(attRoot[a])) total += conductance(attDev[a]);
  if (!(total > 0)) return;
  for (let a = 0; a < attCount; a++) {
    if (reached.includes(attRoot[a])) givePulse(circuit, attDev[a], (joules * conductance(attDev[a])) / total);
  }
}

/** Finds the voltages of every group of nodes; without a source they are 0. */
export function solve({ state, nodes, nComp, dt }: Circuit): void {
  const { parent, nodeC, nodeQ, nodeG, nodeI, nodeV0, nodeV1, nodeVinf, nodeJ1, nodeJ2 } = nodes;
  for (let node = 0; node < nComp + state.eDevCount; node++) {
    if (parent[node] !== node) continue;
    nodeV0[node] = nodeC[node] > 0 ? nodeQ[node] / nodeC[node] : 0;
    rcRelax(nodeV0[node], nodeC[node], nodeG[node], nodeI[node], dt, result);
    nodeV1[node] = result.v1;
    nodeVinf[node] = result.vInf;
    nodeJ1[node] = result.j1;
    nodeJ2[node] = result.j2;
  }
}

/** Voltage at the end and in the long run, V, and the integrals of V and V² over the time. */
interface RcResult {
  v1: number;
  vInf: number;
  j1: number;
  j2: number;
}

export function newRcResult(): RcResult {
  return { v1: 0, vInf: 0, j1: 0, j2: 0 };
}

const result = newRcResult();

/**
 * Relaxes a node for a time `dt` from a voltage: with a capacitance (F) and a conductance (S) to ground, while its
 * sources drive a current (A).
 */
export function rcRelax(
  start: number,
  capacitance: number,
  conductance: number,
  current: number,
  dt: number,
  out: RcResult,
): void {
  const steady = conductance > 0 ? current / conductance : capacitance > 0 ? start : 0;
  out.v1 = steady;
  out.vInf = steady;
  out.j1 = steady * dt;
  out.j2 = steady * steady * dt;
  if (!(conductance > 0 && capacitance > 0)) return;
  const time = capacitance / conductance;
  const away = start - steady;
  // Exact for steps that are tiny beside the time constant.
  const fallen = -Math.expm1(-dt / time);
  const fallen2 = -Math.expm1((-2 * dt) / time);
  out.v1 = steady + away * Math.exp(-dt / time);
  out.j1 += away * time * fallen;
  out.j2 += 2 * steady * away * time * fallen + (away * away * time * fallen2) / 2;
}

/** The integral of V² over a time while V moves from `start` toward `end` with a time constant. */
export function integralV2(start: number, end: number, timeConstant: number, time: number): number {
  if (!(timeConstant > 0 && Number.isFinite(timeConstant))) return start * start * time;
  const away = start - end;
  const fallen = -Math.expm1(-time / timeConstant);
  const fallen2 = -Math.expm1((-2 * time) / timeConstant);
  return end * end * time + 2 * end * away * timeConstant * fallen + (away * away * timeConstant * fallen2) / 2;
}
