// Finds the electrical network of a scene at the bake and writes it into the state, where the circuit runs on it.
import type { Scene } from "../../../scene/sceneTypes";
import type { ElectricInfo } from "../bakeInfo";
import { SQRT3_HALF } from "../lattice";
import {
  DEVICE_KIND,
  DEVICE_KIND_BY_MATERIAL,
  isBeamWeapon,
  isComponentRole,
  isDeviceRole,
  isFerromagnetic,
  ROLE_BY_MATERIAL,
} from "../materials/electricKinds";
import { MATERIALS, materialIndex } from "../materials/materials";
import type { SimState } from "../SimState";
import { PARAMETER, STATE, setDeviceParams } from "./deviceParams";
import { type ElectricGraph, electricGraph } from "./electricGraph";
import { ElectricLinks, type ElectricSites } from "./electricLinks";

/** An extra link conducts until it is this much longer than at rest, in lattice spacings. */
export const LINK_SLACK = 0.6;
/** Depth over which electric heat spreads, m. */
export const ELECTRIC_DEPTH = 0.001;

/** Temperature that the insulation of a wire stands unless its material says otherwise, K. */
const INSULATION_LIMIT = 423;

/** What the state needs to hold the network. */
interface ElectricSizes {
  /** Nodes. */
  readonly E: number;
  /** Adjacency entries. */
  readonly EM: number;
  /** Devices. */
  readonly ED: number;
  /** Members of devices. */
  readonly EDL: number;
}

function sheetHasDevice(data: Uint8Array): boolean {
  const seen = new Uint8Array(256);
  for (let cell = 0; cell < data.length; cell++) {
    const value = data[cell];
    if (seen[value] === 1) continue;
    seen[value] = 1;
    if (isDeviceRole(ROLE_BY_MATERIAL[value - 1])) return true;
  }
  return false;
}

/** Whether the scene holds a source, a switch, a delay line or a load: wires, fuses and metal make no circuit. */
export function sceneHasElectrics({ bodies }: Pick<Scene, "bodies">): boolean {
  return bodies.some(({ shapes }) =>
    shapes.some(({ geom, fill }) => {
      if (geom.kind === "pixels") return sheetHasDevice(geom.data);
      return fill.type === "material" && isDeviceRole(ROLE_BY_MATERIAL[materialIndex(fill.material)]);
    }),
  );
}

/** Connected nodes of one component material in one body. */
interface Devices {
  /** Device of each node, −1 for none. */
  readonly of: Int32Array;
  readonly material: readonly number[];
  readonly body: readonly number[];
  /** The nodes of the devices, device by device. */
  readonly members: readonly number[];
  /** First member of each device, and the number of members at the end. */
  readonly start: readonly number[];
}

function findDevices({ nodes, adjacency }: ElectricGraph, matId: Uint16Array, bodyId: Int32Array): Devices {
  const of = new Int32Array(nodes.length).fill(-1);
  const stack = new Int32Array(nodes.length);
  const material: number[] = [];
  const body: number[] = [];
  const members: number[] = [];
  const start = [0];
  for (let seed = 0; seed < nodes.length; seed++) {
    const seedMaterial = matId[nodes[seed]];
    if (of[seed] >= 0 || !isComponentRole(ROLE_BY_MATERIAL[seedMaterial])) continue;
    const seedBody = bodyId[nodes[seed]];
    const device = material.push(seedMaterial) - 1;
    body.push(seedBody);
    let depth = 0;
    stack[depth++] = seed;
    of[seed] = device;
    while (depth > 0) {
      const node = stack[--depth];
      members.push(node);
      for (let k = adjacency.start[node]; k < adjacency.start[node + 1]; k++) {
        const next = adjacency.other[k];
        if (of[next] >= 0 || matId[nodes[next]] !== seedMaterial || bodyId[nodes[next]] !== seedBody) continue;
        of[next] = device;
        stack[depth++] = next;
      }
    }
    start.push(members.length);
  }
  return { of, material, body, members, start };
}

interface Network {
  readonly graph: ElectricGraph;
  readonly devices: Devices;
  /** Of each device. */
  readonly kinds: readonly number[];
  /** m² */
  readonly areas: readonly number[];
  /** Eight values a device. */
  readonly parameters: Float64Array;
  readonly states: Float64Array;
}

/** Takes every body of a scene in turn, measures the network once and writes it once. */
export class ElectricNetworkBuilder {
  /** Null until a network is found. */
  info: ElectricInfo | null = null;

  private readonly links: ElectricLinks;
  private network: Network | null = null;

  constructor(
    /** Lattice spacing, m. */
    private readonly h: number,
  ) {
    this.links = new ElectricLinks();
  }

  /** Called for every body, in scene order; `rotation` in rad. */
  addBody(sites: ElectricSites, rotation: number): void {
    this.links.addBody(sites, rotation);
  }

  /**
   * Null when the scene has no network. The arrays hold exactly the scene's particles, in their final order, and all
   * its bonds in order of creation.
   */
  measure(
    matId: Uint16Array,
    bodyId: Int32Array,
    chunkOf: Int32Array,
    velX: Float64Array,
    velY: Float64Array,
    bondI: Int32Array,
    bondJ: Int32Array,
    chunkCount: number,
  ): ElectricSizes | null {
    const graph = electricGraph(this.links, matId, chunkOf, chunkCount, bondI, bondJ);
    if (!graph) return null;
    const devices = findDevices(graph, matId, bodyId);
    const count = devices.material.length;
    const kinds = devices.material.map((material) => DEVICE_KIND_BY_MATERIAL[material]);
    const areas = kinds.map((_, device) => {
      const size = devices.start[device + 1] - devices.start[device];
      return size * SQRT3_HALF * this.h * this.h;
    });
    const parameters = new Float64Array(8 * count);
    const states = new Float64Array(8 * count);
    for (let device = 0; device < count; device++) {
      const material = MATERIALS[devices.material[device]];
      setDeviceParams(parameters, states, device, kinds[device], material, areas[device]);
      if (isBeamWeapon(kinds[device])) {
        const [x, y] = this.links.aimOf(graph.nodes[devices.members[devices.start[device]]]);
        parameters[8 * device + PARAMETER.AIM_X] = x;
        parameters[8 * device + PARAMETER.AIM_Y] = y;
      }
      if (kinds[device] !== DEVICE_KIND.INERTIA) continue;
      // An inertia switch feels changes of the velocity that it starts with.
      const members = devices.members.slice(devices.start[device], devices.start[device + 1]);
      const mean = (velocity: Float64Array) =>
        members.reduce((sum, node) => sum + velocity[graph.nodes[node]], 0) / members.length;
      states[8 * device + STATE.VELOCITY_X] = mean(velX);
      states[8 * device + STATE.VELOCITY_Y] = mean(velY);
    }
    this.network = { graph, devices, kinds, areas, parameters, states };
    this.info = {
      devices: count,
      remote: kinds.includes(DEVICE_KIND.RADIO_RX) || kinds.includes(DEVICE_KIND.MANUAL),
      magnets: kinds.includes(DEVICE_KIND.MAGNET),
    };
    return {
      E: graph.nodes.length,
      EM: graph.adjacency.other.length,
      ED: count,
      EDL: devices.members.length,
    };
  }

  /**
   * Writes the network into a state of the measured sizes whose `bondCount` is filled. `bondPlace` leads from the
   * creation index of a bond to its place in the state.
   */
  write(state: SimState, bondPlace: Int32Array): void {
    if (!this.network) return;
    const { graph, devices, kinds, areas, parameters, states } = this.network;
    const { nodes, adjacency } = graph;
    const { eOf, eBond0, eAdjBond, bondCount } = state;

    state.eCount = nodes.length;
    state.eList.set(nodes);
    state.eDev.set(devices.of);
    state.eDist.fill(-1);
    state.eFlags.fill(0);
    eOf.fill(-1);
    for (let node = 0; node < nodes.length; node++) {
      eOf[nodes[node]] = node;
      eBond0[node] = bondCount[nodes[node]];
    }
    state.eAdjStart.set(adjacency.start);
    state.eAdjOther.set(adjacency.other);
    state.eAdjRest.set(adjacency.rest);
    for (let k = 0; k < adjacency.bond.length; k++) {
      const bond = adjacency.bond[k];
      eAdjBond[k] = bond < 0 ? -1 : bondPlace[bond];
    }
    state.eChunkStart.set(graph.chunkStart);

    state.eDevCount = kinds.length;
    state.devKind.set(kinds);
    state.devMat.set(devices.material);
    state.devBody.set(devices.body);
    state.devArea.set(areas);
    state.devF.fill(0);
    state.devStart.set(devices.start);
    state.devList.set(devices.members);
    state.devP.set(parameters);
    state.devS.set(states);

    for (const [index, material] of MATERIALS.slice(0, 256).entries()) {
      const part = material.electric;
      state.matEKind[index] = DEVICE_KIND_BY_MATERIAL[index];
      state.matERole[index] = ROLE_BY_MATERIAL[index];
      state.matEChannel[index] = part?.channel ?? 0;
      state.matEFerro[index] = isFerromagnetic(material) ? 1 : 0;
      state.matEInsul[index] = part?.kind === "wire" ? (part.insulationLimit ?? INSULATION_LIMIT) : 0;
    }
  }
}
