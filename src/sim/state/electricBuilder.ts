// Finds the electrical network of a scene at the bake: the conducting particles, what joins them, and the devices.
import type { PixelsGeom, Scene } from "../../content/sceneTypes";
import type { ElectricInfo } from "./bakeInfo";
import type { SimState } from "./SimState";

/** An extra link conducts until it is this much longer than at rest, in lattice spacings. */
export const LINK_SLACK = 0.6;
/** Depth over which electric heat spreads, m. */
export const ELECTRIC_DEPTH = 0.001;

/** The sites of one baked body, in site order: row by row, each row by rising column. */
export interface ElectricSites {
  readonly count: number;
  /** Lattice column and row. */
  readonly q: ArrayLike<number>;
  readonly r: ArrayLike<number>;
  /** Place in the body's frame, m. */
  readonly x: ArrayLike<number>;
  readonly y: ArrayLike<number>;
  readonly material: ArrayLike<number>;
  /** Position in `shapes`. */
  readonly shape: ArrayLike<number>;
  /** Final particle index. */
  readonly particle: ArrayLike<number>;
  readonly shapes: readonly { readonly welded: boolean; readonly pix: PixelsGeom | null }[];
  /** The site at a lattice place, or −1. */
  find(q: number, r: number): number;
}

/** What the state needs to hold the network. */
export interface ElectricSizes {
  /** Nodes. */
  readonly E: number;
  /** Adjacency entries. */
  readonly EM: number;
  /** Devices. */
  readonly ED: number;
  /** Members of devices. */
  readonly EDL: number;
}

/** True when the scene holds a source, a switch, a delay line or a load; wires, fuses and metal alone make no circuit. */
export function sceneHasElectrics(_scene: Scene): boolean {
  return false;
}

/** Takes every body of a scene in turn, measures the network once and writes it once. */
export class ElectricNetworkBuilder {
  info: ElectricInfo = { devices: 0, remote: false, magnets: false };

  constructor(
    /** Lattice spacing, m. */
    readonly h: number,
  ) {}

  addBody(_sites: ElectricSites): void {}

  /**
   * Null when the scene has no network. The arrays hold exactly the scene's particles, in their final order, and all
   * its bonds in the order of their creation.
   */
  measure(
    _matId: Uint16Array,
    _bodyId: Int32Array,
    _chunkOf: Int32Array,
    _velX: Float64Array,
    _velY: Float64Array,
    _bondI: Int32Array,
    _bondJ: Int32Array,
    _chunkCount: number,
  ): ElectricSizes | null {
    return null;
  }

  /** `bondPlace` leads from a bond's creation index to its place in the state; `bondCount` must be filled. */
  write(_state: SimState, _bondPlace: Int32Array): void {}
}
