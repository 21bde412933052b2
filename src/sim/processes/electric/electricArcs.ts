// High-voltage generators throw arcs over air gaps and through thin insulation to the nearest metal outside their net.
import { PARAMETER, STATE } from "../../state/circuits/deviceParams";
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import { DEVICE_KIND } from "../../state/materials/electricKinds";
import type { SimState } from "../../state/SimState";
import { chunkMeets, grown } from "../chunkBox";
import { ignite } from "../fire/reactions";
import { TouchCells } from "../touchCells";
import { type Circuit, DEVICE_FLAGS, SLOT_FLAGS } from "./electricCircuit";
import { heatParticle } from "./electricDevices";
import {
  AIR_BREAKDOWN,
  ARC_CLASS,
  ARC_CLASS_BY_MATERIAL,
  conducts,
  DIELECTRIC_STRENGTH,
  IS_FLAMMABLE,
} from "./electricMaterials";

const { ALIVE } = PARTICLE_FLAGS;

/** No arc starts below this voltage, V, nor between what lies closer than this, in lattice spacings. */
const LEAST_VOLTAGE = 1000;
const LEAST_GAP = 0.25;
const LEAST_DISTANCE = 1.6;
/** Arcs of one generator in one substep. */
const MOST_ARCS = 4;
/** Every arc takes at least this share of the generator's store. */
const LEAST_SHARE = 0.02;
/** An arc heats what lies so close to it, in lattice spacings. */
const HEATED_REACH = 0.75;
/** An arc is worth watching for this long, s. */
const SHOWN_TIME = 0.02;
/** Arcs of this energy light what burns, J, at this temperature, K, so far around them: lattice spacings and m. */
const LIGHTING_ENERGY = 0.001;
const ARC_TEMP = 1800;
const LIGHTING_REACH = 2;
const LEAST_LIGHTING_REACH = 0.005;

interface ArcTarget {
  /** The particle that the arc leaves, and the one that it strikes. */
  readonly from: number;
  readonly to: number;
  /** Voltage that it needs, V. */
  readonly voltage: number;
}

export class HighVoltage {
  /** Longest next time step, s, and whether something is there to see. */
  dtCap = Number.POSITIVE_INFINITY;
  busy = false;

  /** Where each generator's arcs go, null for nowhere; found for one topology. */
  private readonly targets = new Map<number, ArcTarget | null>();
  private topo = -1;
  /** 1 for the slots of the net that looks for a target. */
  private readonly inNet: Uint8Array;
  private readonly net: Int32Array;
  private readonly cells = new TouchCells();
  private readonly path: number[] = [];

  constructor(private readonly circuit: Circuit) {
    this.inNet = new Uint8Array(circuit.state.eCount);
    this.net = new Int32Array(circuit.state.eCount);
  }

  /** Charges the generators and lets them strike. Their targets are looked up anew on field turns. */
  step(fieldTurn: boolean): void {
    this.dtCap = Number.POSITIVE_INFINITY;
    this.busy = false;
    const { state, hasHV, topo } = this.circuit;
    if (!hasHV) return;
    if (this.topo !== topo) this.targets.clear();
    this.topo = topo;
    for (let device = 0; device < state.eDevCount; device++) {
      if (state.devKind[device] !== DEVICE_KIND.HV || (state.devF[device] & DEVICE_FLAGS.DEAD) !== 0) continue;
      if (state.devP[8 * device + PARAMETER.CAPACITY] > 0) this.run(device, fieldTurn);
    }
  }

  private run(device: number, fieldTurn: boolean): void {
    const { state, now, dt } = this.circuit;
    const { devP, devS } = state;
    const at = 8 * device;
    const capacity = devP[at + PARAMETER.CAPACITY];
    const voltage = Math.min(devS[at + STATE.VOLTAGE], devP[at + PARAMETER.VOLTAGE]);
    if (now - devS[at + STATE.LAST_TIME] < SHOWN_TIME) this.busy = true;
    const target = voltage >= LEAST_VOLTAGE ? this.targetOf(device, voltage, fieldTurn) : null;
    const left = target && target.voltage <= voltage ? this.discharge(device, target) : dt;
    devS[at + STATE.ENERGY] =
      capacity - (capacity - devS[at + STATE.ENERGY]) * Math.exp(-left / chargeTime(state, device));
  }

  /** Strikes each time that the store holds enough; returns what is left of the substep after the last arc, s. */
  private discharge(device: number, target: ArcTarget): number {
    const { state, now, dt } = this.circuit;
    const { devP, devS } = state;
    const at = 8 * device;
    const capacity = devP[at + PARAMETER.CAPACITY];
    const share = target.voltage / devP[at + PARAMETER.VOLTAGE];
    const energy = Math.max(LEAST_SHARE * capacity, capacity * share * share);
    if (energy >= capacity) return dt;
    const time = chargeTime(state, device);
    this.dtCap = Math.min(this.dtCap, time / 8);
    let left = dt;
    for (let arcs = 0; arcs < MOST_ARCS; arcs++) {
      const wait =
        devS[at + STATE.ENERGY] >= energy
          ? 0
          : time * Math.log((capacity - devS[at + STATE.ENERGY]) / (capacity - energy));
      if (wait > left) break;
      left -= wait;
      this.strike(target, energy);
      devS[at + STATE.ENERGY] = 0;
      devS[at + STATE.LAST_TIME] = now - left;
      this.busy = true;
    }
    return left;
  }

  private targetOf(device: number, voltage: number, fieldTurn: boolean): ArcTarget | null {
    const { flags } = this.circuit.state;
    const known = this.targets.get(device);
    const lost = known && (flags[known.from] & flags[known.to] & ALIVE) === 0;
    if (known !== undefined && !lost && !fieldTurn) return known;
    const target = this.findTarget(device, voltage / AIR_BREAKDOWN);
    this.targets.set(device, target);
    return target;
  }

  /** The nearest metal that an arc of the generator's net can reach over `gap` metres of air. */
  private findTarget(device: number, gap: number): ArcTarget | null {
    const { state } = this.circuit;
    if (gap < LEAST_GAP * state.h) return null;
    const count = this.listNet(device);
    if (count === 0) return null;
    for (let k = 0; k < count; k++) this.inNet[this.net[k]] = 1;
    const target = this.nearestTarget(count, gap + state.h);
    for (let k = 0; k < count; k++) this.inNet[this.net[k]] = 0;
    return target;
  }

  /** Lists the slots that are joined to a generator in this substep. */
  private listNet(device: number): number {
    const { circuit, net } = this;
    const { state, comp } = circuit;
    let count = 0;
    for (let slot = 0; slot < state.eCount; slot++) {
      if (comp[slot] >= 0 && circuit.shareIn(device, circuit.root(comp[slot])) >= 0) net[count++] = slot;
    }
    return count;
  }

  private nearestTarget(netCount: number, reach: number): ArcTarget | null {
    const { cells } = this;
    const { state } = this.circuit;
    const { h, numChunks, chunkStart, posX, posY } = state;
    this.placeNet(netCount, reach);
    const least = LEAST_DISTANCE * h * (LEAST_DISTANCE * h);
    let nearest = reach * reach;
    let from = -1;
    let to = -1;
    for (let chunk = 0; chunk < numChunks; chunk++) {
      if (!chunkMeets(state, chunk, cells)) continue;
      for (let i = chunkStart[chunk]; i < chunkStart[chunk + 1]; i++) {
        if (!cells.holds(posX[i], posY[i]) || !this.canBeStruck(i)) continue;
        const count = cells.listTouching(state, i);
        for (let k = 0; k < count; k++) {
          const source = cells.found[k];
          const dx = posX[source] - posX[i];
          const dy = posY[source] - posY[i];
          const distance2 = dx * dx + dy * dy;
          if (distance2 >= nearest || distance2 < least) continue;
          nearest = distance2;
          from = source;
          to = i;
        }
      }
    }
    return from < 0 ? null : { from, to, voltage: this.breakdown(from, to) };
  }

  /** Lays out the particles that arcs can leave: those at the surface of the net. */
  private placeNet(count: number, reach: number): void {
    const { circuit, net, cells } = this;
    const { eList, posX, posY, flags, matId } = circuit.state;
    cells.begin(reach);
    for (let k = 0; k < count; k++) {
      const i = eList[net[k]];
      const wrapped = ARC_CLASS_BY_MATERIAL[matId[i]] === ARC_CLASS.WIRE && !isBareWire(circuit.state, i);
      if (!wrapped && conducts(flags[i], matId[i]) && !this.isInside(net[k])) cells.add(i, posX[i], posY[i]);
    }
  }

  /** Whether a slot has its own net on all six sides. */
  private isInside(slot: number): boolean {
    const { edgeValid, state } = this.circuit;
    const { eAdjStart, eAdjOther, eAdjBond } = state;
    let sides = 0;
    for (let k = eAdjStart[slot]; k < eAdjStart[slot + 1]; k++) {
      if (edgeValid[k] === 1 && eAdjBond[k] >= 0 && this.inNet[eAdjOther[k]] === 1) sides++;
    }
    return sides === 6;
  }

  private canBeStruck(i: number): boolean {
    const { eOf, flags, matId } = this.circuit.state;
    const open = ARC_CLASS_BY_MATERIAL[matId[i]] === ARC_CLASS.BARE || isBareWire(this.circuit.state, i);
    return open && conducts(flags[i], matId[i]) && (eOf[i] < 0 || this.inNet[eOf[i]] === 0);
  }

  /** Voltage that an arc between two particles needs: for the air on its way, and for what else lies there. */
  private breakdown(from: number, to: number): number {
    const { state } = this.circuit;
    const { h, posX, posY, flags, matId } = state;
    const air = Math.max(0, Math.hypot(posX[to] - posX[from], posY[to] - posY[from]) - h);
    let solid = 0;
    let voltage = 0;
    this.listPath(from, to, h / 2);
    for (const i of this.path) {
      const metal = ARC_CLASS_BY_MATERIAL[matId[i]] === ARC_CLASS.BARE && conducts(flags[i], matId[i]);
      if (metal || isBareWire(state, i)) continue;
      solid += h;
      voltage += DIELECTRIC_STRENGTH[matId[i]] * h;
    }
    return AIR_BREAKDOWN * (air - Math.min(solid, air)) + voltage;
  }

  /** One arc: half of its energy may enter a circuit, the rest heats its way. */
  private strike({ from, to }: ArcTarget, joules: number): void {
    const { circuit, path } = this;
    const { state, comp, nComp, reactions } = circuit;
    const { h, posX, posY, matId, eOf, eDev } = state;
    const slot = eOf[to];
    const node = slot < 0 ? -1 : comp[slot] >= 0 ? comp[slot] : eDev[slot] >= 0 ? nComp + eDev[slot] : -1;
    if (node >= 0) circuit.queuePulse(node, joules / 2, false);
    const heat = node >= 0 ? joules / 2 : joules;
    this.listPath(from, to, HEATED_REACH * h);
    const endShare = path.length > 0 ? heat / 4 : heat / 2;
    heatParticle(circuit, from, endShare);
    heatParticle(circuit, to, endShare);
    for (const i of path) heatParticle(circuit, i, heat / 2 / path.length);

    if (joules >= LIGHTING_ENERGY) {
      this.listPath(from, to, Math.max(LIGHTING_REACH * h, LEAST_LIGHTING_REACH));
      path.push(from, to);
      for (const i of path) if (IS_FLAMMABLE[matId[i]] === 1) ignite(state, i, ARC_TEMP, reactions);
    }
    state.pushEvent(SIM_EVENT.ARC, posX[from], posY[from], joules);
    state.pushEvent(SIM_EVENT.ARC_END, posX[to], posY[to], joules);
  }

  /** Lists in `path` the live particles beside the straight way between two others, nearer to it than `reach`. */
  private listPath(from: number, to: number, reach: number): void {
    const { state } = this.circuit;
    const { numChunks, chunkStart, posX, posY, flags } = state;
    this.path.length = 0;
    const x = posX[from];
    const y = posY[from];
    const dx = posX[to] - x;
    const dy = posY[to] - y;
    const length2 = dx * dx + dy * dy;
    const way = { x0: Math.min(x, x + dx), y0: Math.min(y, y + dy), x1: Math.max(x, x + dx), y1: Math.max(y, y + dy) };
    const around = grown(way, reach);
    for (let chunk = 0; chunk < numChunks; chunk++) {
      if (!chunkMeets(state, chunk, around)) continue;
      for (let i = chunkStart[chunk]; i < chunkStart[chunk + 1]; i++) {
        if (i === from || i === to || (flags[i] & ALIVE) === 0) continue;
        const ax = posX[i] - x;
        const ay = posY[i] - y;
        const along = ax * dx + ay * dy;
        if (!(along > 0 && along < length2)) continue;
        const across = ax * dy - ay * dx;
        if (across * across < reach * reach * length2) this.path.push(i);
      }
    }
  }
}

/** Time constant with which the store of a generator fills up, s. */
function chargeTime({ devP }: SimState, device: number): number {
  return Math.max(devP[8 * device + PARAMETER.HOLD], 1e-6);
}

/** A wire of the network that has lost its insulation. */
function isBareWire({ eOf, eFlags, matId }: SimState, i: number): boolean {
  const slot = eOf[i];
  return slot >= 0 && ARC_CLASS_BY_MATERIAL[matId[i]] === ARC_CLASS.WIRE && (eFlags[slot] & SLOT_FLAGS.BARE) !== 0;
}
