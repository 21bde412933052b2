// The records a scene is described with: shapes, pixel sheets, bodies, and the composition a user edits.
// Lengths are in metres, angles in radians, world y points up.

/** x, y. */
export type Point = readonly [number, number];

export type Box = readonly [minX: number, minY: number, maxX: number, maxY: number];

/** A sheet of square cells, each holding a material. */
export interface PixelArt {
  /** Cells. */
  readonly w: number;
  readonly h: number;
  /** Side of one cell, m. */
  readonly cell: number;
  /** One byte a cell, row by row from the lowest: 0 is empty, any other value is the material index + 1. */
  readonly data: Uint8Array;
}

interface RectGeom {
  readonly kind: "rect";
  /** Centre. */
  readonly x: number;
  readonly y: number;
  readonly w: number;
  readonly h: number;
  /** Turn about the centre; 0 when absent. */
  readonly rot?: number;
}

interface CircleGeom {
  readonly kind: "circle";
  readonly x: number;
  readonly y: number;
  readonly r: number;
  /** Outline points; chosen by size when absent. */
  readonly segments?: number;
}

interface CapsuleGeom {
  readonly kind: "capsule";
  /** The centres of the two round ends. */
  readonly x1: number;
  readonly y1: number;
  readonly x2: number;
  readonly y2: number;
  readonly r: number;
}

interface PolygonGeom {
  readonly kind: "polygon";
  /** x0, y0, x1, y1, …; where the outline overlaps itself an even number of times there is a hole. */
  readonly points: readonly number[];
}

export interface PixelsGeom extends PixelArt {
  readonly kind: "pixels";
  /** Centre of the sheet. */
  readonly x: number;
  readonly y: number;
}

export type ShapeGeom = RectGeom | CircleGeom | CapsuleGeom | PolygonGeom | PixelsGeom;

/** A material, or a void that cuts the shapes below it. The cells of a pixel sheet carry their own materials. */
export type ShapeFill = { readonly type: "material"; readonly material: string } | { readonly type: "empty" };

/** One part of a body. Where shapes overlap, the one with the highest `z` decides, and the later one at equal `z`. */
export interface Shape {
  readonly geom: ShapeGeom;
  readonly fill: ShapeFill;
  /** 0 when absent. */
  readonly z?: number;
  /** Name of the part; it travels with design files. */
  readonly label?: string;
  /** Particles of two different shapes bond only when both are welded; true when absent. */
  readonly welded?: boolean;
  /** Strength of the bonds to other shapes: the smaller factor of the two holds; 1 when absent. */
  readonly interfaceFactor?: number;
  /** Held in place. */
  readonly anchored?: boolean;
  /** Baked, but not drawn. */
  readonly hidden?: boolean;
}

/** Widths of bands along the sides of a body, m. */
export interface SideBands {
  readonly left?: number;
  readonly right?: number;
  readonly bottom?: number;
  readonly top?: number;
}

/** A shaped-charge jet that waits inside its host until the charge goes off. */
export interface DormantJet {
  /** Id of the body that carries the charge. */
  readonly host: string;
  /** m/s */
  readonly speed: number;
  /** The lowest speed it may get, m/s; `speed` when absent. */
  readonly slowest?: number;
  /** Speed of the tail as a share; 1 when absent. */
  readonly tailShare?: number;
  /** [from, to] along the host's axis: the explosive that feeds this jet. */
  readonly zone?: readonly [number, number];
  /** [from, to] across the host's axis. */
  readonly band?: readonly [number, number];
  /** Id of the jet body that this one arms. */
  readonly arms?: string;
}

export interface SceneBody {
  readonly id: string;
  /** The id when absent. */
  readonly name?: string;
  readonly kind: "target" | "projectile";
  /** In the body's own frame. */
  readonly shapes: readonly Shape[];
  readonly position: readonly [number, number];
  readonly rotation?: number;
  /** m/s */
  readonly velocity?: readonly [number, number];
  /** rad/s, counter-clockwise. */
  readonly angularVelocity?: number;
  readonly dormant?: DormantJet;
  /** Fixed depth factor of a projectile; computed when absent. */
  readonly slab?: number;
  readonly massScale?: number;
  readonly stiffScale?: number;
  readonly yieldScale?: number;
  /** Random when absent. */
  readonly latticeAngle?: number | "random";
  /** Random displacement of lattice sites as a fraction of the spacing. */
  readonly jitter?: number;
  /** Bands whose particles are held in place. */
  readonly anchor?: SideBands;
  /** Bands that swallow waves. */
  readonly absorb?: SideBands;
  /** 1/s; above 0 the body counts as structural. */
  readonly structuralDamping?: number;
  /** Hard blows tear the body off its anchors. */
  readonly pinRelease?: boolean;
}

/** What the simulation loads. */
export interface Scene {
  readonly id: string;
  readonly name: string;
  /** 1 when absent. */
  readonly seed?: number;
  /** Lattice spacing, m. */
  readonly h: number;
  readonly bodies: readonly SceneBody[];
  /** m/s² */
  readonly gravity?: number;
  /** Height of a ground line, m. */
  readonly ground?: number | null;
  /** K */
  readonly ambientTemp?: number;
  /** The spacing is too coarse for the thinnest wire: sites near wires take the wire's material. */
  readonly snapWires?: boolean;
  /** Some shot is so fast that its impact is a flash of vapour. */
  readonly ultraImpact?: boolean;
}

export interface TargetPlacement {
  readonly targetId: string;
  readonly x: number;
  readonly y: number;
  readonly rotation: number;
  /** The user has locked it on the stage. */
  readonly locked?: boolean;
}

export interface ShotPlacement {
  readonly projectileId: string;
  /** The projectile's centre. */
  readonly x: number;
  readonly y: number;
  /** m/s */
  readonly speed: number;
  /** Direction of flight. */
  readonly angle: number;
  /** Turn of the body against its line of flight. */
  readonly yaw?: number;
  /** rad/s */
  readonly spin?: number;
  readonly locked?: boolean;
}

/** The experiment that a user edits. */
export interface Composition {
  readonly targets: readonly TargetPlacement[];
  readonly shots: readonly ShotPlacement[];
  /** Id of a quality preset. */
  readonly quality: string;
  /** Particles; replaces the preset's number. */
  readonly budget?: number;
  /** A fixed lattice spacing, m. */
  readonly resolution?: number;
  readonly seed: number;
  readonly gravity: boolean;
}
