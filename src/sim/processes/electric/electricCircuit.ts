// An electrical network at work: what conducts in it, how that joins into nodes, and what flows through them. The
// passes of a step are files of their own over its fields.
import { rootOf } from "../../state/disjointSets";
import { CIRCUIT_ROLE, circuitRole, DEVICE_KIND, isConductiveRole } from "../../state/materials/electricKinds";
import type { SimState } from "../../state/SimState";
import { newReactionStats } from "../fire/reactions";
import { IS_LIQUID } from "./electricMaterials";

/** Marks of a device. Only CLOSED and BROADCAST are ever taken back during a run. */
export const DEVICE_FLAGS = {
  /** A switch conducts. */
  CLOSED: 1,
  /** A sensor has tripped for good. */
  LATCHED: 2,
  /** A one-shot load has acted. */
  FIRED: 4,
  /** It takes no part any more. */
  DEAD: 8,
  /** A delay line burns. */
  LIT: 16,
  /** A radio transmitter sends. */
  BROADCAST: 32,
  /** A battery is punctured. */
  SHORTED: 64,
} as const;

/** Marks of a slot: BARE for a wire whose insulation is gone. */
export const SLOT_FLAGS = { BARE: 1 } as const;

/** What the circuits have done since the run start. */
export interface ElectricStats {
  /** Heat put into particles, J. */
  heat: number;
  /** Kinetic energy given by magnets, J. */
  work: number;
  /** One-shot loads that fired. */
  fired: number;
  /** Times that a switch closed. */
  tripped: number;
}

export function newElectricStats(): ElectricStats {
  return { heat: 0, work: 0, fired: 0, tripped: 0 };
}

/** What a step tells the world. */
export class CircuitReport {
  /** Longest next time step, s. */
  dtCap = Number.POSITIVE_INFINITY;
  /** Something goes on that is worth watching slowly: at `speedCap` simulated seconds per wall-clock second. */
  busy = false;
  speedCap = 0.25;
  /** Live nets, their highest voltage (V) and the power that all loads take (W). */
  liveNets = 0;
  maxVoltage = 0;
  power = 0;

  /** Devices that a step switched on, for the modules that run them; whoever steps the network empties the lists. */
  readonly born: number[] = [];
  /** Pairs of device and mode: 1 for a battery or capacitor, 2 for a high-voltage generator. */
  readonly beams: number[] = [];
  readonly fields: number[] = [];
  readonly fusions: number[] = [];
  readonly vacuums: number[] = [];
  readonly warps: number[] = [];
}

/** The nodes of a network: first its components, then its devices. Only the values of a group's root count. */
class CircuitNodes {
  /** Leads to the group that a node has joined in this substep. */
  readonly parent: Int32Array;
  /** Capacitance (F), charge (C) and energy in capacitors (J). */
  readonly nodeC: Float64Array;
  readonly nodeQ: Float64Array;
  readonly nodeE: Float64Array;
  /** Conductance to ground (S) and the current that sources drive (A). */
  readonly nodeG: Float64Array;
  readonly nodeI: Float64Array;
  /** Voltage at the start and the end of the substep, and the one it tends to, V. */
  readonly nodeV0: Float64Array;
  readonly nodeV1: Float64Array;
  readonly nodeVinf: Float64Array;
  /** Integrals of the voltage (V·s) and of its square (V²·s) over the substep. */
  readonly nodeJ1: Float64Array;
  readonly nodeJ2: Float64Array;
  /** Largest pulse that came, J. */
  readonly nodePulse: Float64Array;
  /** What the loads take, W and A. */
  readonly nodePower: Float64Array;
  readonly nodeCurrent: Float64Array;
  /** 1 when a source feeds the node; when a capacitor or a charged battery does. */
  readonly nodeSrc: Uint8Array;
  readonly nodeStrong: Uint8Array;

  constructor(readonly size: number) {
    const values = () => new Float64Array(size);
    this.parent = new Int32Array(size);
    this.nodeC = values();
    this.nodeQ = values();
    this.nodeE = values();
    this.nodeG = values();
    this.nodeI = values();
    this.nodeV0 = values();
    this.nodeV1 = values();
    this.nodeVinf = values();
    this.nodeJ1 = values();
    this.nodeJ2 = values();
    this.nodePulse = values();
    this.nodePower = values();
    this.nodeCurrent = values();
    this.nodeSrc = new Uint8Array(size);
    this.nodeStrong = new Uint8Array(size);
  }

  /** Takes away what a substep gathers; the groups and the voltages stay. */
  clear(): void {
    this.nodeC.fill(0);
    this.nodeQ.fill(0);
    this.nodeE.fill(0);
    this.nodeG.fill(0);
    this.nodeI.fill(0);
    this.nodePulse.fill(0);
    this.nodePower.fill(0);
    this.nodeCurrent.fill(0);
    this.nodeSrc.fill(0);
    this.nodeStrong.fill(0);
  }
}

const LEAST_NODES = 16;

export class Circuit {
  /** The current substep: simulated time at its end and its length, s. */
  now = 0;
  dt = 0;
  stats = newElectricStats();
  reactions = newReactionStats();

  /** Raised whenever the components are found anew: no node number outlives it. */
  topo = 0;
  /** Raised whenever the current may take other ways. */
  version = 0;
  /** The components are out of date. */
  dirty = true;
  /** No substep has joined anything yet. */
  isNew = true;

  /** Some device is a field generator, a warp drive or the like: then sources can break too. */
  readonly hasScifi: boolean;
  readonly hasHV: boolean;
  readonly hasLiquid: boolean;
  /** The chunks that hold slots. */
  readonly chunks: readonly number[];

  // Slots

  readonly slotRole: Uint8Array;
  readonly slotChan: Uint8Array;
  readonly slotLiquid: Uint8Array;
  /** The slot conducted, and its bonds, when the components were found. */
  readonly snapState: Uint8Array;
  readonly snapBond: Uint8Array;
  /** Component of each slot, −1 for none. */
  readonly comp: Int32Array;
  nComp = 0;
  /** 1 for each adjacency entry that conducted when the components were found. */
  readonly edgeValid: Uint8Array;

  // Devices

  readonly devRole: Uint8Array;
  /** Bonds of all members at the start of the run. */
  readonly bond0: Float64Array;
  /** The nodes that each device touches, and the member slot that does; not for sources and fuses. */
  readonly contStart: Int32Array;
  readonly contTarget: number[] = [];
  readonly contSlot: number[] = [];
  /** The components of each source and fuse, and the share of its members in them. */
  readonly srcStart: Int32Array;
  readonly srcComp: number[] = [];
  readonly srcFrac: number[] = [];
  /** Pulses received in this substep, and energy that came at the power that fires a bridge wire, J. */
  readonly devPulse: Float64Array;
  readonly devHp: Float64Array;
  /** Pulses received since the last frame, J. */
  readonly devPulseFlash: Float64Array;
  /**
   * What the circuit gave a load in this substep, J, split into what came faster than in the steady state, J, and that
   * steady power, W.
   */
  readonly etot: Float64Array;
  readonly lump: Float64Array;
  readonly pinf: Float64Array;
  /** Heat that a device is still to get, J. */
  readonly devHeat: Float64Array;
  /** 1 for a load on a node that a capacitor or a charged battery feeds. */
  readonly devStrong: Uint8Array;

  // Nodes

  nodes = new CircuitNodes(LEAST_NODES);
  /** Each load with the root nodes that feed it. */
  attDev = new Int32Array(0);
  attRoot = new Int32Array(0);
  attCount = 0;
  /** Slots that touch other bodies, and the particles there. */
  readonly touchSlot: number[] = [];
  readonly touchOther: number[] = [];
  /** Scratch of `placeIn`, for every slot and node. */
  readonly places: Int32Array;
  /** Pulses of this substep: the node they go to, J, and 1 for those of a piezo element. */
  readonly pulseNode: number[] = [];
  readonly pulseEnergy: number[] = [];
  readonly pulseFromPiezo: number[] = [];

  constructor(
    readonly state: SimState,
    readonly report: CircuitReport,
  ) {
    const { eCount, eDevCount, eList, eAdjOther, matId, matERole, matEChannel } = state;
    const kinds = state.devKind.subarray(0, eDevCount);
    this.hasScifi = kinds.some(isSciFiDevice);
    this.hasHV = kinds.includes(DEVICE_KIND.HV);
    this.chunks = chunksWithSlots(state);

    this.slotRole = Uint8Array.from(eList, (particle) => matERole[matId[particle]]);
    this.slotChan = Uint8Array.from(eList, (particle) => matEChannel[matId[particle]]);
    this.slotLiquid = Uint8Array.from(eList, (particle) => IS_LIQUID[matId[particle]]);
    this.hasLiquid = this.slotLiquid.some((liquid, slot) => liquid === 1 && isConductiveRole(this.slotRole[slot]));
    this.snapState = new Uint8Array(eCount);
    this.snapBond = new Uint8Array(eCount);
    this.comp = new Int32Array(eCount).fill(-1);
    this.edgeValid = new Uint8Array(eAdjOther.length);

    this.places = new Int32Array(eCount + eDevCount);
    this.devRole = Uint8Array.from(kinds, circuitRole);
    this.bond0 = bondsOfDevices(state);
    this.contStart = new Int32Array(eDevCount + 1);
    this.srcStart = new Int32Array(eDevCount + 1);
    this.devPulse = new Float64Array(eDevCount);
    this.devHp = new Float64Array(eDevCount);
    this.devPulseFlash = new Float64Array(eDevCount);
    this.etot = new Float64Array(eDevCount);
    this.lump = new Float64Array(eDevCount);
    this.pinf = new Float64Array(eDevCount);
    this.devHeat = new Float64Array(eDevCount);
    this.devStrong = new Uint8Array(eDevCount);
  }

  /** Makes room for the nodes and the attachments of a new topology. */
  reserveNodes(): void {
    const size = this.nComp + this.state.eDevCount;
    if (this.nodes.size < size) this.nodes = new CircuitNodes(size);
    // A load is listed once for each node it touches at most.
    if (this.attDev.length < this.contTarget.length) {
      this.attDev = new Int32Array(this.contTarget.length);
      this.attRoot = new Int32Array(this.contTarget.length);
    }
  }

  /** The root of the group that a node belongs to in this substep. */
  root(node: number): number {
    return rootOf(this.nodes.parent, node);
  }

  /** The role of the device whose node it is, NONE for a component. */
  roleOfNode(node: number): number {
    return node < this.nComp ? CIRCUIT_ROLE.NONE : this.devRole[node - this.nComp];
  }

  /** The first share that a source or fuse has in the group of a root node, −1 for none. */
  shareIn(device: number, root: number): number {
    const { srcStart, srcComp } = this;
    for (let k = srcStart[device]; k < srcStart[device + 1]; k++) if (this.root(srcComp[k]) === root) return k;
    return -1;
  }

  clearPulses(): void {
    this.pulseNode.length = 0;
    this.pulseEnergy.length = 0;
    this.pulseFromPiezo.length = 0;
  }

  queuePulse(node: number, joules: number, fromPiezo: boolean): void {
    if (!(joules > 0)) return;
    this.pulseNode.push(node);
    this.pulseEnergy.push(joules);
    this.pulseFromPiezo.push(fromPiezo ? 1 : 0);
  }
}

/** Where a list holds a value from `first` on, −1 for nowhere; `places` remembers where each value was put last. */
export function placeIn(list: readonly number[], first: number, places: Int32Array, value: number): number {
  const place = places[value];
  return place >= first && list[place] === value ? place : -1;
}

/** Devices that other modules run once they are switched on. */
export function isSciFiDevice(kind: number): boolean {
  return kind >= DEVICE_KIND.BLACKHOLE && kind <= DEVICE_KIND.WARP;
}

function chunksWithSlots({ numChunks, eChunkStart }: SimState): number[] {
  const chunks: number[] = [];
  for (let chunk = 0; chunk < numChunks; chunk++) if (eChunkStart[chunk] < eChunkStart[chunk + 1]) chunks.push(chunk);
  return chunks;
}

function bondsOfDevices({ eDevCount, devStart, devList, eList, bondCount }: SimState): Float64Array {
  const bonds = new Float64Array(eDevCount);
  for (let device = 0; device < eDevCount; device++) {
    for (let k = devStart[device]; k < devStart[device + 1]; k++) bonds[device] += bondCount[eList[devList[k]]];
  }
  return bonds;
}
