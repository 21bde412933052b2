// The ways that current takes from the sources to the loads, as the electric frame shows them.
import { CIRCUIT_ROLE } from "../../state/materials/electricKinds";
import { type Circuit, DEVICE_FLAGS } from "./electricCircuit";
import { front } from "./electricDelays";

const { CLOSED, LIT } = DEVICE_FLAGS;

/** Slots that are searched for one drawing, and those that it keeps. */
const SEARCHED_SLOTS = 60000;
const MOST_SLOTS = 8192;
/** Nodes that deliver less show no paths, W. */
const LEAST_POWER = 0.001;

export class CurrentPaths {
  /** Each slot on a path, the root node that it was reached from, and its way from the source, m. */
  readonly pathSlot: number[] = [];
  readonly pathRoot: number[] = [];
  readonly pathPhase: number[] = [];
  /** The circuit's version that they were found for. */
  private pathVersion = -1;

  /** Way from the nearest source to each slot that the search has reached, −1 for the others, m. */
  private readonly way: Float64Array;
  private readonly before: Int32Array;
  /** The root node whose search has reached each slot. */
  private readonly owner: Int32Array;
  /** 1 for the slots that are on a path. */
  private readonly entered: Uint8Array;
  private readonly queue: Int32Array;

  constructor(private readonly circuit: Circuit) {
    const { eCount } = circuit.state;
    this.way = new Float64Array(eCount);
    this.before = new Int32Array(eCount);
    this.owner = new Int32Array(eCount);
    this.entered = new Uint8Array(eCount);
    this.queue = new Int32Array(eCount);
  }

  /** Finds the paths at a simulated time, unless they are known. */
  update(now: number): void {
    const { state, nodes, nComp, version } = this.circuit;
    if (this.pathVersion === version) return;
    this.pathVersion = version;
    this.pathSlot.length = 0;
    this.pathRoot.length = 0;
    this.pathPhase.length = 0;
    this.way.fill(-1);
    this.entered.fill(0);
    const { parent, nodeSrc, nodePower } = nodes;
    let budget = SEARCHED_SLOTS;
    for (let node = 0; node < nComp + state.eDevCount && budget > 0; node++) {
      if (parent[node] !== node || nodeSrc[node] === 0 || !(nodePower[node] > LEAST_POWER)) continue;
      budget -= this.search(node, budget, now);
      this.trace(node);
    }
  }

  /** Walks from the sources of a root node through all that it feeds; returns how many slots it took. */
  private search(root: number, budget: number, now: number): number {
    const { circuit, way, before, owner, queue } = this;
    const { state, edgeValid } = circuit;
    const { eList, eAdjStart, eAdjOther, posX, posY } = state;
    let end = this.queueSources(root);
    let at = 0;
    for (; at < end && at < budget; at++) {
      const slot = queue[at];
      const i = eList[slot];
      for (let k = eAdjStart[slot]; k < eAdjStart[slot + 1]; k++) {
        const other = eAdjOther[k];
        if (edgeValid[k] === 0 || way[other] >= 0) continue;
        const node = this.nodeOf(other, now);
        if (node < 0 || circuit.root(node) !== root) continue;
        way[other] = way[slot] + Math.hypot(posX[eList[other]] - posX[i], posY[eList[other]] - posY[i]);
        before[other] = slot;
        owner[other] = root;
        queue[end++] = other;
      }
    }
    return at;
  }

  private queueSources(root: number): number {
    const { circuit, way, before, owner, queue } = this;
    const { state, comp, devRole } = circuit;
    const { eDevCount, devStart, devList } = state;
    let count = 0;
    for (let device = 0; device < eDevCount; device++) {
      if (devRole[device] !== CIRCUIT_ROLE.SOURCE) continue;
      for (let m = devStart[device]; m < devStart[device + 1]; m++) {
        const slot = devList[m];
        if (way[slot] >= 0 || comp[slot] < 0 || circuit.root(comp[slot]) !== root) continue;
        way[slot] = 0;
        before[slot] = -1;
        owner[slot] = root;
        queue[count++] = slot;
      }
    }
    return count;
  }

  /** The node that a slot passes current on to, −1 for none. */
  private nodeOf(slot: number, now: number): number {
    const { state, comp, devRole, nComp } = this.circuit;
    if (comp[slot] >= 0) return comp[slot];
    const device = state.eDev[slot];
    if (device < 0) return -1;
    const role = devRole[device];
    const marks = state.devF[device];
    if (role === CIRCUIT_ROLE.SWITCH && (marks & CLOSED) !== 0) return nComp + device;
    const burnt = role === CIRCUIT_ROLE.DELAY && (marks & LIT) !== 0 ? front(state, device, now) : -1;
    return state.eDist[slot] >= 0 && state.eDist[slot] <= burnt ? nComp + device : -1;
  }

  /** Takes up the way to each load of a root node. */
  private trace(root: number): void {
    const { circuit, way, before, entered } = this;
    const { attDev, attRoot, attCount } = circuit;
    for (let a = 0; a < attCount; a++) {
      if (attRoot[a] !== root) continue;
      for (let slot = this.nearestSlot(attDev[a], root); slot >= 0; slot = before[slot]) {
        if (entered[slot] === 1) break;
        entered[slot] = 1;
        if (this.pathSlot.length === MOST_SLOTS) return;
        this.pathSlot.push(slot);
        this.pathRoot.push(root);
        this.pathPhase.push(way[slot]);
      }
    }
  }

  /** The slot next to a load that lies nearest to a source along the wires of a root node, −1 for none. */
  private nearestSlot(load: number, root: number): number {
    const { way, owner } = this;
    const { devStart, devList, eAdjStart, eAdjOther } = this.circuit.state;
    let nearest = -1;
    for (let m = devStart[load]; m < devStart[load + 1]; m++) {
      for (let k = eAdjStart[devList[m]]; k < eAdjStart[devList[m] + 1]; k++) {
        const slot = eAdjOther[k];
        if (way[slot] < 0 || owner[slot] !== root) continue;
        if (nearest < 0 || way[slot] < way[nearest]) nearest = slot;
      }
    }
    return nearest;
  }
}
