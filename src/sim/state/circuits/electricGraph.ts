// The particles that a scene's electrical parts can reach through conductors, as a graph.
import { joinSets, rootOf } from "../disjointSets";
import { CIRCUIT_ROLE, IS_ELECTRICAL_PART, isDeviceRole, ROLE_BY_MATERIAL } from "../materials/electricKinds";
import type { ElectricLinks } from "./electricLinks";

/** For each node, a range of entries: its bonds first, then its extra links, both in order of creation. */
class Adjacency {
  readonly other: Int32Array;
  /** Creation index of the bond, −1 for an extra link. */
  readonly bond: Int32Array;
  /** Rest length of an extra link, m; 0 for a bond. */
  readonly rest: Float32Array;
  private readonly next: Int32Array;

  constructor(
    /** Where the entries of each node begin, and their number at the end. */
    readonly start: Int32Array,
  ) {
    const size = start[start.length - 1];
    this.other = new Int32Array(size);
    this.bond = new Int32Array(size);
    this.rest = new Float32Array(size);
    this.next = start.slice();
  }

  connect(a: number, b: number, bond: number, rest: number): void {
    this.enter(a, b, bond, rest);
    this.enter(b, a, bond, rest);
  }

  private enter(from: number, to: number, bond: number, rest: number): void {
    const at = this.next[from]++;
    this.other[at] = to;
    this.bond[at] = bond;
    this.rest[at] = rest;
  }
}

export interface ElectricGraph {
  /** Particle of each node, ascending. */
  readonly nodes: Int32Array;
  readonly adjacency: Adjacency;
  /** First node of each chunk, and the number of nodes at the end. */
  readonly chunkStart: Int32Array;
}

/** Turns the counts that stand at 1, 2, … into starts. */
function accumulate(counts: Int32Array): void {
  for (let k = 1; k < counts.length; k++) counts[k] += counts[k - 1];
}

/** Null when no source, switch, delay line or load is there. The bonds stand in order of creation. */
export function electricGraph(
  links: ElectricLinks,
  matId: Uint16Array,
  chunkOf: Int32Array,
  chunkCount: number,
  bondI: Int32Array,
  bondJ: Int32Array,
): ElectricGraph | null {
  const linkCount = links.list.count;
  const linkI = links.list.i.data;
  const linkJ = links.list.j.data;
  const count = matId.length;
  const parent = new Int32Array(count);
  for (let p = 0; p < count; p++) parent[p] = p;
  // A byte is enough: a particle has six neighbours, and six that links can reach behind them.
  const degree = new Uint8Array(count);
  const conducts = new Uint8Array(bondI.length);
  for (let b = 0; b < bondI.length; b++) {
    const i = bondI[b];
    const j = bondJ[b];
    if (ROLE_BY_MATERIAL[matId[i]] === CIRCUIT_ROLE.NONE || ROLE_BY_MATERIAL[matId[j]] === CIRCUIT_ROLE.NONE) continue;
    if (links.areParted(i, j)) continue;
    conducts[b] = 1;
    degree[i]++;
    degree[j]++;
    joinSets(parent, i, j);
  }
  for (let k = 0; k < linkCount; k++) {
    degree[linkI[k]]++;
    degree[linkJ[k]]++;
    joinSets(parent, linkI[k], linkJ[k]);
  }

  // Metal belongs to the network only where a part reaches it.
  const reached = new Uint8Array(count);
  let hasDevice = false;
  for (let p = 0; p < count; p++) {
    if (IS_ELECTRICAL_PART[matId[p]] === 0) continue;
    reached[rootOf(parent, p)] = 1;
    if (isDeviceRole(ROLE_BY_MATERIAL[matId[p]])) hasDevice = true;
  }
  if (!hasDevice) return null;

  const nodeOf = new Int32Array(count).fill(-1);
  let nodeCount = 0;
  for (let p = 0; p < count; p++) if (reached[rootOf(parent, p)] === 1) nodeOf[p] = nodeCount++;
  const nodes = new Int32Array(nodeCount);
  const adjStart = new Int32Array(nodeCount + 1);
  const chunkStart = new Int32Array(chunkCount + 1);
  for (let p = 0; p < count; p++) {
    const node = nodeOf[p];
    if (node < 0) continue;
    nodes[node] = p;
    adjStart[node + 1] = degree[p];
    chunkStart[chunkOf[p] + 1]++;
  }
  accumulate(adjStart);
  accumulate(chunkStart);

  const adjacency = new Adjacency(adjStart);
  for (let b = 0; b < bondI.length; b++) {
    const node = nodeOf[bondI[b]];
    if (conducts[b] === 1 && node >= 0) adjacency.connect(node, nodeOf[bondJ[b]], b, 0);
  }
  for (let k = 0; k < linkCount; k++) {
    const node = nodeOf[linkI[k]];
    if (node >= 0) adjacency.connect(node, nodeOf[linkJ[k]], -1, links.list.length.data[k]);
  }
  return { nodes, adjacency, chunkStart };
}
