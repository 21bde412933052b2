// What a bake gathers while it goes through the bodies of a scene; the state is laid out and filled from it.
import type { Scene, SceneBody } from "../../../scene/sceneTypes";
import type { BakedBody } from "../bakeInfo";
import { ElectricNetworkBuilder, sceneHasElectrics } from "../circuits/electricBuilder";
import { GrowableArray } from "../GrowableArray";
import { SQRT3_HALF } from "../lattice";
import { MAX_PARTICLES } from "../limits";
import type { Material } from "../materials/material";
import { MATERIALS } from "../materials/materials";
import { SeededRandom, weibullScale } from "../random";
import { bodiesArea } from "./bodyShapes";
import { BondMaterialTable, SOFT_TISSUE, SOFT_TISSUE_DEPTH } from "./bondMaterial";

/** The world's settings for a bake. */
interface BakeSettings {
  /** Strength factors of the bodies, by kind. */
  readonly strength: Readonly<Record<SceneBody["kind"], number>>;
  /** Confinement of target bonds. */
  readonly confinement: number;
  readonly ductility: number;
}

const reals = (length: number) => new Float64Array(length);
const floats = (length: number) => new Float32Array(length);
const integers = (length: number) => new Int32Array(length);
const shorts = (length: number) => new Uint16Array(length);
const bytes = (length: number) => new Uint8Array(length);

/** One entry a particle, in the order of the state. */
class ParticleColumns {
  readonly posX = new GrowableArray(reals);
  readonly posY = new GrowableArray(reals);
  readonly velX = new GrowableArray(reals);
  readonly velY = new GrowableArray(reals);
  readonly matId = new GrowableArray(shorts);
  readonly bodyId = new GrowableArray(integers);
  readonly chunkOf = new GrowableArray(integers);
  /** PARTICLE_FLAGS */
  readonly flags = new GrowableArray(shorts);
  /** 1/s */
  readonly damping = new GrowableArray(floats);

  reserve(n: number): void {
    const { posX, posY, velX, velY, matId, bodyId, chunkOf, flags, damping } = this;
    for (const column of [posX, posY, velX, velY, matId, bodyId, chunkOf, flags, damping]) column.reserve(n);
  }
}

/** One entry a bond, in order of creation. */
class BondColumns {
  readonly i = new GrowableArray(integers);
  readonly j = new GrowableArray(integers);
  /** 2 × direction + parity. */
  readonly colour = new GrowableArray(bytes);
  /** Rest length, m. */
  readonly rest = new GrowableArray(floats);
  readonly material = new GrowableArray(shorts);
  /** Random strength factor. */
  readonly scale = new GrowableArray(floats);
  /** Strength factor of the joint between two shapes. */
  readonly joint = new GrowableArray(floats);
  readonly grain = new GrowableArray(floats);

  reserve(n: number): void {
    const { i, j, colour, rest, material, scale, joint, grain } = this;
    for (const column of [i, j, colour, rest, material, scale, joint, grain]) column.reserve(n);
  }
}

/** What sets the particles and bonds of one body apart from others of the same materials. */
export interface BodyFactors {
  readonly isTarget: boolean;
  /** Depth of the body's slab in lattice spacings. */
  depth: number;
  readonly confine: number;
  readonly strength: number;
  readonly massScale: number;
  readonly stiff: number;
  readonly yieldBoost: number;
  /** A shaped-charge jet, or the body that carries one. */
  readonly jetOrHost: boolean;
}

export class BakeRun {
  readonly h: number;
  /** Volume of a particle one lattice spacing deep, m³. */
  readonly volume: number;
  /** The draws of hidden shapes come from a stream of their own, so that they change nothing that shows. */
  readonly random: SeededRandom;
  readonly hiddenRandom: SeededRandom;
  /** Particles that there is room for at once: columns that grow later have to move. */
  readonly expected: number;
  /** Null without circuits. */
  readonly electric: ElectricNetworkBuilder | null;
  readonly bondMaterials = new BondMaterialTable();

  readonly particles = new ParticleColumns();
  particleCount = 0;
  readonly bonds = new BondColumns();
  bondCount = 0;
  /** Body of each chunk. */
  readonly chunkBody: number[] = [];

  readonly bodies: BakedBody[] = [];
  /** Of each body. */
  readonly factors: BodyFactors[] = [];
  /** Ids of the bodies that carry a jet. */
  readonly hosts: ReadonlySet<string>;
  /** The scale that gives the strength factors of each material's bonds a mean of 1. */
  readonly weibullScales = Float64Array.from(MATERIALS, ({ weibullModulus }) => weibullScale(weibullModulus));
  /** 1 for each material that some lattice site had, kept or not. */
  readonly met = new Uint8Array(MATERIALS.length);
  /** m/s */
  maxLaunchSpeed = 0;
  maxStiff = 1;

  constructor(
    readonly scene: Scene,
    readonly settings: BakeSettings,
  ) {
    const { h, seed = 1, bodies } = scene;
    this.h = h;
    this.volume = SQRT3_HALF * h * h * h;
    this.random = new SeededRandom(seed);
    this.hiddenRandom = new SeededRandom(seed ^ 0x5bd1e995);
    this.electric = sceneHasElectrics(scene) ? new ElectricNetworkBuilder(h) : null;
    this.hosts = new Set(bodies.flatMap(({ dormant }) => (dormant ? [dormant.host] : [])));

    const expected = Math.ceil((1.02 * bodiesArea(bodies)) / (SQRT3_HALF * h * h));
    this.expected = expected <= MAX_PARTICLES ? expected : 0;
    this.particles.reserve(this.expected);
    this.bonds.reserve(3 * this.expected);
  }
}

/** The materials that some lattice site of the scene had, kept or not. */
export function materialsMet({ met }: BakeRun): Material[] {
  return MATERIALS.filter((_, index) => met[index] === 1);
}

/** The depth of a material in a body, in lattice spacings: soft tissue yields as if it were thinner than its target. */
export function depthOf(factors: BodyFactors, material: number): number {
  return factors.isTarget && SOFT_TISSUE[material] === 1 ? SOFT_TISSUE_DEPTH : factors.depth;
}

/** Mass of a particle before any thinning, kg. */
export function particleMass({ volume }: BakeRun, factors: BodyFactors, material: number): number {
  return MATERIALS[material].density * volume * depthOf(factors, material) * factors.massScale;
}
