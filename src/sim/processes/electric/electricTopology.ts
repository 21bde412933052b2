// Which particles carry current and what that joins: slots merge into components, and every device learns which of
// them it touches. All of it is found anew when something has changed.

import { LINK_SLACK } from "../../state/circuits/electricBuilder";
import { PARTICLE_FLAGS } from "../../state/codes";
import { joinSets, rootOf } from "../../state/disjointSets";
import { CIRCUIT_ROLE, canJoin, DEVICE_KIND, isConductiveRole } from "../../state/materials/electricKinds";
import type { SimState } from "../../state/SimState";
import { TouchCells } from "../touchCells";
import { type Circuit, DEVICE_FLAGS, isSciFiDevice, placeIn, SLOT_FLAGS } from "./electricCircuit";
import { conducts } from "./electricMaterials";

const { ALIVE } = PARTICLE_FLAGS;
const { WIRE, SWITCH, DELAY, PULSE, SINK } = CIRCUIT_ROLE;
const { BARE } = SLOT_FLAGS;
const { DEAD } = DEVICE_FLAGS;

/** A device with fewer of its members connected is lost. */
const MIN_CONNECTED_SHARE = 0.3;
/** What lies so close touches, in lattice spacings. */
export const JOIN_DISTANCE = 1.15;
/** A wire loses its insulation at this damage. */
const BARING_DAMAGE = 0.5;
/** A machine that breaks works on while one piece keeps this share of it, and all pieces this share of its bonds. */
const LEAST_PIECE = 0.5;
const LEAST_BONDS = 0.7;

/** Marks the topology dirty when something has changed since it was found. */
export function scanTopology(circuit: Circuit): void {
  const { state, chunks } = circuit;
  for (const chunk of chunks) {
    const awake = state.chunkActive[chunk] !== 0;
    if (awake || state.chunkThermal[chunk] !== 0) scanChunk(circuit, chunk, awake);
    if (circuit.dirty) return;
  }
}

function scanChunk(circuit: Circuit, chunk: number, awake: boolean): void {
  const { state, snapState, snapBond, slotLiquid } = circuit;
  const { eChunkStart, eList, bondCount } = state;
  for (let slot = eChunkStart[chunk]; slot < eChunkStart[chunk + 1]; slot++) {
    if (awake && slotLiquid[slot] === 1) circuit.dirty = true;
    if (slotConducts(state, slot) !== (snapState[slot] === 1) || bondCount[eList[slot]] !== snapBond[slot]) {
      circuit.dirty = true;
    }
    if (losesInsulation(circuit, slot)) {
      state.eFlags[slot] |= BARE;
      circuit.dirty = true;
    }
    if (awake && !circuit.dirty && linkChanged(circuit, slot)) circuit.dirty = true;
  }
}

function slotConducts(state: SimState, slot: number): boolean {
  const { eList, eDev, devKind, devF, flags, matId } = state;
  const i = eList[slot];
  const device = eDev[slot];
  const blown = device >= 0 && devKind[device] === DEVICE_KIND.FUSE && (devF[device] & DEAD) !== 0;
  return !blown && conducts(flags[i], matId[i]);
}

function losesInsulation({ state, slotRole }: Circuit, slot: number): boolean {
  if (slotRole[slot] !== WIRE || (state.eFlags[slot] & BARE) !== 0) return false;
  const i = state.eList[slot];
  return state.temp[i] >= state.matEInsul[state.matId[i]] || state.damage[i] >= BARING_DAMAGE;
}

/** Whether one of the slot's links without a bond has opened or closed. */
function linkChanged({ state, snapState, edgeValid }: Circuit, slot: number): boolean {
  const { eAdjStart, eAdjOther, eAdjBond } = state;
  if (snapState[slot] === 0) return false;
  // The links stand after the bonds, and most slots have none.
  for (let k = eAdjStart[slot + 1] - 1; k >= eAdjStart[slot] && eAdjBond[k] < 0; k--) {
    if (snapState[eAdjOther[k]] === 1 && linkCloses(state, slot, k) !== (edgeValid[k] === 1)) return true;
  }
  return false;
}

function linkCloses({ h, posX, posY, eList, eAdjOther, eAdjRest }: SimState, slot: number, edge: number): boolean {
  const a = eList[slot];
  const b = eList[eAdjOther[edge]];
  const dx = posX[a] - posX[b];
  const dy = posY[a] - posY[b];
  const reach = eAdjRest[edge] + LINK_SLACK * h;
  return dx * dx + dy * dy <= reach * reach;
}

/** Finds the components and what each device touches. All node numbers change. */
export function findTopology(circuit: Circuit): void {
  circuit.dirty = false;
  circuit.topo++;
  circuit.version++;
  snapshot(circuit);
  joinSlots(circuit);
  numberComponents(circuit);
  findContacts(circuit);
  findShares(circuit);
  circuit.reserveNodes();
}

function snapshot({ state, snapState, snapBond, edgeValid }: Circuit): void {
  const { eCount, eList, eAdjStart, eAdjOther, eAdjBond, bondCount, bState } = state;
  for (let slot = 0; slot < eCount; slot++) {
    snapState[slot] = slotConducts(state, slot) ? 1 : 0;
    snapBond[slot] = bondCount[eList[slot]];
  }
  for (let slot = 0; slot < eCount; slot++) {
    for (let k = eAdjStart[slot]; k < eAdjStart[slot + 1]; k++) {
      const bond = eAdjBond[k];
      const closed = bond >= 0 ? bState[bond] !== 0 : linkCloses(state, slot, k);
      edgeValid[k] = closed && snapState[slot] === 1 && snapState[eAdjOther[k]] === 1 ? 1 : 0;
    }
  }
}

/** Groups the slots of the conductor class: `comp` leads from each to its group. */
function joinSlots(circuit: Circuit): void {
  const { state, comp, slotRole, slotChan, edgeValid } = circuit;
  const { eCount, eAdjStart, eAdjOther, eFlags } = state;
  for (let slot = 0; slot < eCount; slot++) comp[slot] = slot;
  for (let slot = 0; slot < eCount; slot++) {
    const role = slotRole[slot];
    if (!isConductiveRole(role)) continue;
    const bare = (eFlags[slot] & BARE) !== 0;
    for (let k = eAdjStart[slot]; k < eAdjStart[slot + 1]; k++) {
      const other = eAdjOther[k];
      if (other < slot || edgeValid[k] === 0) continue;
      const otherBare = (eFlags[other] & BARE) !== 0;
      if (canJoin(role, slotChan[slot], bare, slotRole[other], slotChan[other], otherBare)) joinSets(comp, slot, other);
    }
  }
  if (circuit.hasLiquid) joinLiquids(circuit);
}

/** A conducting slot that isn't wrapped in insulation. */
function isOpen({ state, snapState, slotRole }: Circuit, slot: number): boolean {
  if (snapState[slot] === 0 || !isConductiveRole(slotRole[slot])) return false;
  return slotRole[slot] !== WIRE || (state.eFlags[slot] & BARE) !== 0;
}

const liquids = new TouchCells();

/** Liquid metal joins whatever it wets. */
function joinLiquids(circuit: Circuit): void {
  const { state, slotLiquid, comp } = circuit;
  const { eCount, eList, eOf, posX, posY } = state;
  liquids.begin(JOIN_DISTANCE * state.h);
  for (let slot = 0; slot < eCount; slot++) {
    const i = eList[slot];
    if (slotLiquid[slot] === 1 && isOpen(circuit, slot)) liquids.add(i, posX[i], posY[i]);
  }
  for (let slot = 0; slot < eCount; slot++) {
    const i = eList[slot];
    if (!liquids.holds(posX[i], posY[i]) || !isOpen(circuit, slot)) continue;
    const count = liquids.listTouching(state, i);
    for (let k = 0; k < count; k++) joinSets(comp, slot, eOf[liquids.found[k]]);
  }
}

/** Turns the groups into components 0, 1, 2 …, in the order of their lowest slots. */
function numberComponents(circuit: Circuit): void {
  const { state, comp, snapState, slotRole } = circuit;
  const { eCount } = state;
  for (let slot = 0; slot < eCount; slot++) comp[slot] = rootOf(comp, slot);
  let count = 0;
  for (let slot = 0; slot < eCount; slot++) {
    if (snapState[slot] === 0 || !isConductiveRole(slotRole[slot])) comp[slot] = -1;
    // The root is the lowest slot: it has its number already.
    else comp[slot] = comp[slot] === slot ? count++ : comp[comp[slot]];
  }
  circuit.nComp = count;
}

/** Lists the nodes that each switch, delay line, pulse source and load touches. */
function findContacts(circuit: Circuit): void {
  const { state, devRole, snapState, edgeValid, contStart, contTarget, contSlot, places } = circuit;
  const { eDevCount, devStart, devList, devF, eAdjStart, eAdjOther } = state;
  contTarget.length = 0;
  contSlot.length = 0;
  for (let device = 0; device < eDevCount; device++) {
    const first = contTarget.length;
    contStart[device] = first;
    if (isConductiveRole(devRole[device])) continue;
    let live = 0;
    for (let m = devStart[device]; m < devStart[device + 1]; m++) {
      const slot = devList[m];
      if (snapState[slot] === 0) continue;
      live++;
      for (let k = eAdjStart[slot]; k < eAdjStart[slot + 1]; k++) {
        const target = edgeValid[k] === 0 ? -1 : targetOf(circuit, device, eAdjOther[k]);
        if (target < 0) continue;
        // How far a delay line has burnt tells which of its contacts are reached: it keeps them all.
        if (devRole[device] !== DELAY && placeIn(contTarget, first, places, target) >= 0) continue;
        places[target] = contTarget.push(target) - 1;
        contSlot.push(slot);
      }
    }
    if (live < MIN_CONNECTED_SHARE * (devStart[device + 1] - devStart[device]) || isWrecked(circuit, device)) {
      devF[device] |= DEAD;
    }
  }
  contStart[eDevCount] = contTarget.length;
}

/** The node that a device touches in a slot next to it, −1 for none. */
function targetOf({ state, devRole, comp, nComp }: Circuit, device: number, slot: number): number {
  if (comp[slot] >= 0) return comp[slot];
  const other = state.eDev[slot];
  if (other < 0 || other === device) return -1;
  const role = devRole[other];
  const joins = role === SWITCH || role === DELAY || role === PULSE || (role === SINK && devRole[device] === DELAY);
  return joins ? nComp + other : -1;
}

/** Lists the components that each source and fuse belongs to. */
function findShares(circuit: Circuit): void {
  const { state, devRole, comp, srcStart, srcComp, srcFrac, places } = circuit;
  const { eDevCount, devStart, devList, devF } = state;
  srcComp.length = 0;
  srcFrac.length = 0;
  for (let device = 0; device < eDevCount; device++) {
    const first = srcComp.length;
    srcStart[device] = first;
    if (!isConductiveRole(devRole[device])) continue;
    let connected = 0;
    for (let m = devStart[device]; m < devStart[device + 1]; m++) {
      const component = comp[devList[m]];
      if (component < 0) continue;
      connected++;
      const place = placeIn(srcComp, first, places, component);
      if (place >= 0) srcFrac[place]++;
      else {
        places[component] = srcComp.push(component) - 1;
        srcFrac.push(1);
      }
    }
    for (let k = first; k < srcFrac.length; k++) srcFrac[k] /= connected;
    if (connected < MIN_CONNECTED_SHARE * (devStart[device + 1] - devStart[device]) || isWrecked(circuit, device)) {
      devF[device] |= DEAD;
    }
  }
  srcStart[eDevCount] = srcComp.length;
}

/** Whether a machine that can break is broken: such machines exist only in scenes with one from the future. */
function isWrecked(circuit: Circuit, device: number): boolean {
  const { state, hasScifi, bond0 } = circuit;
  const kind = state.devKind[device];
  const breaks = kind === DEVICE_KIND.BATTERY || kind === DEVICE_KIND.CAPACITOR || kind === DEVICE_KIND.HV;
  if (!isSciFiDevice(kind) && !(breaks && hasScifi)) return false;
  const { devStart, devList, eList, flags, bondCount } = state;
  let bonds = 0;
  for (let m = devStart[device]; m < devStart[device + 1]; m++) {
    const i = eList[devList[m]];
    if ((flags[i] & ALIVE) !== 0) bonds += bondCount[i];
  }
  if (bond0[device] > 0 && bonds < LEAST_BONDS * bond0[device]) return true;
  return largestPiece(circuit, device) < LEAST_PIECE * (devStart[device + 1] - devStart[device]);
}

const pieces: number[] = [];

/** Live members of the largest piece that hangs together by bonds. */
function largestPiece({ state, places }: Circuit, device: number): number {
  const { devStart, devList, eList, eOf, eDev, flags, nbrBond, bState, bI, bJ } = state;
  pieces.length = 0;
  let largest = 0;
  for (let m = devStart[device]; m < devStart[device + 1]; m++) {
    const seed = devList[m];
    if ((flags[eList[seed]] & ALIVE) === 0 || placeIn(pieces, 0, places, seed) >= 0) continue;
    const first = pieces.length;
    places[seed] = pieces.push(seed) - 1;
    for (let at = first; at < pieces.length; at++) {
      const i = eList[pieces[at]];
      for (let k = 6 * i; k < 6 * i + 6; k++) {
        const bond = nbrBond[k];
        if (bond < 0 || bState[bond] === 0) continue;
        const other = bI[bond] === i ? bJ[bond] : bI[bond];
        const slot = eOf[other];
        if ((flags[other] & ALIVE) === 0 || slot < 0 || eDev[slot] !== device) continue;
        if (placeIn(pieces, 0, places, slot) < 0) places[slot] = pieces.push(slot) - 1;
      }
    }
    largest = Math.max(largest, pieces.length - first);
  }
  return largest;
}
