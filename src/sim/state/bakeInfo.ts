// What a bake reports of a scene, to the world and to the page.
import type { Box } from "../../scene/sceneTypes";

/** One body of the scene as it was baked; bodies keep the scene's order. */
export interface BakedBody {
  readonly id: string;
  readonly name: string;
  readonly kind: "target" | "projectile";
  /** Position in the scene's body list. */
  readonly index: number;
  /** The body's particles: from `particleStart` up to but without `particleEnd`. */
  readonly particleStart: number;
  readonly particleEnd: number;
  /** kg, before any thinning. */
  readonly mass: number;
  /** Centre of mass, m. */
  readonly centroid: readonly [number, number];
  readonly velocity: readonly [number, number];
  /** rad/s */
  readonly spin?: number;
  readonly dormant?: boolean;
  /** Depth factor of a projectile that is thicker than one lattice spacing. */
  readonly planar?: number;
  /** A projectile with a fixed depth factor: a shaped-charge jet. */
  readonly jet?: true;
  /** Share of the projectile's zone: how much of the matter ahead of it is thinned. */
  hole?: number;
}

export interface ElectricInfo {
  readonly devices: number;
  /** A radio receiver or a manual switch exists. */
  readonly remote: boolean;
  /** An electromagnet exists. */
  readonly magnets: boolean;
}

export interface BakeInfo {
  readonly particleCount: number;
  readonly bondCount: number;
  readonly chunkCount: number;
  /** Lattice spacing, m. */
  readonly h: number;
  /** [minX, minY, maxX, maxY], with a margin. */
  readonly bounds: Box;
  readonly bodies: readonly BakedBody[];
  /** K */
  readonly ambientTemp: number;
  /** m/s² */
  readonly gravity: number;
  /** Height of the ground line, m. */
  readonly ground: number | null;
  /** Speeds in m/s, steps in s. */
  readonly maxLaunchSpeed: number;
  readonly blastDriveSpeed: number;
  readonly maxNeutronDt: number;
  readonly dtHeat: number;
  readonly maxSoundSpeed: number;
  readonly minSoundSpeed: number;
  readonly maxGravityDt: number;
  readonly maxReactionDt: number;
  readonly electric: ElectricInfo | null;
  readonly electricDriveSpeed: number;
  /** Material indices that particles use, ascending. */
  readonly materials: readonly number[];
  readonly bakeMs: number;
}
