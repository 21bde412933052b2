// What switches, burning delay lines and touching metal join in a substep: nodes become groups of one voltage.
import { CELL_RANGES, cellRanges } from "../../state/cellRanges";
import { PARAMETER } from "../../state/circuits/deviceParams";
import { PARTICLE_FLAGS } from "../../state/codes";
import { joinSets } from "../../state/disjointSets";
import { CIRCUIT_ROLE, DEVICE_KIND } from "../../state/materials/electricKinds";
import type { SimState } from "../../state/SimState";
import { chunkMeets } from "../chunkBox";
import { TouchCells } from "../touchCells";
import { type Circuit, DEVICE_FLAGS, SLOT_FLAGS } from "./electricCircuit";
import { front, wayToContact } from "./electricDelays";
import { conducts } from "./electricMaterials";
import { JOIN_DISTANCE } from "./electricTopology";

const { CLOSED, LIT } = DEVICE_FLAGS;
const { SWITCH, DELAY, SINK, WIRE } = CIRCUIT_ROLE;

/** Groups the nodes anew. */
export function joinNodes(circuit: Circuit): void {
  const { state, nodes, nComp, devRole } = circuit;
  const { eDevCount, devF } = state;
  const { parent } = nodes;
  for (let node = 0; node < nComp + eDevCount; node++) parent[node] = node;
  for (let device = 0; device < eDevCount; device++) {
    if (devRole[device] === SWITCH && (devF[device] & CLOSED) !== 0) joinSwitch(circuit, device);
  }
  for (let device = 0; device < eDevCount; device++) {
    if (devRole[device] === DELAY && (devF[device] & LIT) !== 0) joinDelay(circuit, device);
  }
  joinTouching(circuit);
}

/** A device passes current on while it is a closed switch or a burning delay line; components always do. */
function carries({ state, devRole, nComp }: Circuit, node: number): boolean {
  const device = node - nComp;
  if (device < 0) return true;
  const marks = state.devF[device];
  if (devRole[device] === SWITCH) return (marks & CLOSED) !== 0;
  return devRole[device] === DELAY && (marks & LIT) !== 0;
}

function joinSwitch(circuit: Circuit, device: number): void {
  const { nodes, nComp, contStart, contTarget } = circuit;
  for (let k = contStart[device]; k < contStart[device + 1]; k++) {
    if (carries(circuit, contTarget[k])) joinSets(nodes.parent, nComp + device, contTarget[k]);
  }
}

/** Joins the contacts that the fire has reached; those that it passes in this substep get a pulse. */
function joinDelay(circuit: Circuit, device: number): void {
  const { state, nodes, nComp, contStart, contTarget, contSlot, now, dt } = circuit;
  const burnt = front(state, device, now);
  const before = front(state, device, now - dt);
  const pulse = state.devP[8 * device + PARAMETER.PULSE];
  for (let k = contStart[device]; k < contStart[device + 1]; k++) {
    const target = contTarget[k];
    const way = wayToContact(state, contSlot[k]);
    if (way > burnt) continue;
    if (circuit.roleOfNode(target) === SINK) {
      if (way > before) circuit.queuePulse(target, pulse, false);
    } else if (carries(circuit, target)) {
      joinSets(nodes.parent, nComp + device, target);
      // Where the line was lit, the way is a single spacing.
      if (way > before && way > state.h) circuit.queuePulse(target, pulse, false);
    }
  }
}

/** The first component that touches each body from outside the network in this substep. */
const componentAt = new Map<number, number>();

/** Bodies that touch pass current on, and a loose piece of metal shorts what it lies across. */
function joinTouching(circuit: Circuit): void {
  const { state, comp, nodes, touchSlot, touchOther } = circuit;
  const { eCount, eList, eOf, bodyId, contactCount } = state;
  if (circuit.isNew) findResting(circuit);
  else keepResting(circuit);
  circuit.isNew = false;
  for (let slot = 0; slot < eCount; slot++) {
    if (contactCount[eList[slot]] !== 0 && passesOn(circuit, slot)) findTouched(circuit, slot);
  }
  componentAt.clear();
  for (let k = 0; k < touchSlot.length; k++) {
    const component = comp[touchSlot[k]];
    const other = touchOther[k];
    if (eOf[other] >= 0) {
      joinSets(nodes.parent, component, comp[eOf[other]]);
      continue;
    }
    const first = componentAt.get(bodyId[other]);
    if (first === undefined) componentAt.set(bodyId[other], component);
    else joinSets(nodes.parent, first, component);
  }
}

const surface = new TouchCells();

/** Finds what touches from the start: nothing has woken it yet, so that the contact index doesn't know it. */
function findResting(circuit: Circuit): void {
  const { state, touchSlot, touchOther } = circuit;
  const { h, eCount, eList, eOf, posX, posY, bodyId, bondCount, numChunks, chunkStart } = state;
  surface.begin(JOIN_DISTANCE * h);
  for (let slot = 0; slot < eCount; slot++) {
    const i = eList[slot];
    if (bondCount[i] < 6 && passesOn(circuit, slot)) surface.add(i, posX[i], posY[i]);
  }
  for (let chunk = 0; chunk < numChunks; chunk++) {
    if (!chunkMeets(state, chunk, surface)) continue;
    for (let i = chunkStart[chunk]; i < chunkStart[chunk + 1]; i++) {
      if (bondCount[i] === 6 || !surface.holds(posX[i], posY[i]) || !takesOn(circuit, i)) continue;
      const count = surface.listTouching(state, i);
      for (let k = 0; k < count; k++) {
        const other = surface.found[k];
        if (bodyId[other] === bodyId[i] || !rests(state, i, other)) continue;
        touchSlot.push(eOf[other]);
        touchOther.push(i);
      }
    }
  }
}

/** The contact index leaves out what rests far from any motion: there, what touched last still touches. */
function keepResting(circuit: Circuit): void {
  const { state, touchSlot, touchOther } = circuit;
  let kept = 0;
  for (let k = 0; k < touchSlot.length; k++) {
    if (!rests(state, state.eList[touchSlot[k]], touchOther[k])) continue;
    if (!passesOn(circuit, touchSlot[k]) || !takesOn(circuit, touchOther[k])) continue;
    touchSlot[kept] = touchSlot[k];
    touchOther[kept++] = touchOther[k];
  }
  touchSlot.length = kept;
  touchOther.length = kept;
}

function rests({ chunkActive, chunkOf }: SimState, a: number, b: number): boolean {
  return chunkActive[chunkOf[a]] === 0 && chunkActive[chunkOf[b]] === 0;
}

/** A slot of some component that isn't a wire in its insulation. */
function passesOn({ state, comp, slotRole }: Circuit, slot: number): boolean {
  return comp[slot] >= 0 && (slotRole[slot] !== WIRE || (state.eFlags[slot] & SLOT_FLAGS.BARE) !== 0);
}

/** A particle that current can enter from outside: a slot like that, or metal outside the network. */
function takesOn(circuit: Circuit, particle: number): boolean {
  const { eOf, flags, matId, matEKind } = circuit.state;
  if (eOf[particle] >= 0) return passesOn(circuit, eOf[particle]);
  return matEKind[matId[particle]] === DEVICE_KIND.METAL && conducts(flags[particle], matId[particle]);
}

function findTouched(circuit: Circuit, slot: number): void {
  const { state, touchSlot, touchOther } = circuit;
  const { h, posX, posY, bodyId, flags, eList, cellEntries } = state;
  const i = eList[slot];
  const x = posX[i];
  const y = posY[i];
  const reach = JOIN_DISTANCE * h;
  const ranges = cellRanges(state, Math.floor(x / h), Math.floor(y / h), 1);
  for (let r = 0; r < ranges; r++) {
    for (let e = CELL_RANGES[2 * r]; e < CELL_RANGES[2 * r + 1]; e++) {
      const other = cellEntries[e];
      if (bodyId[other] === bodyId[i] || (flags[other] & PARTICLE_FLAGS.ALIVE) === 0) continue;
      const dx = posX[other] - x;
      const dy = posY[other] - y;
      if (dx * dx + dy * dy > reach * reach || rests(state, i, other) || !takesOn(circuit, other)) continue;
      touchSlot.push(slot);
      touchOther.push(other);
    }
  }
}
