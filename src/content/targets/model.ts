// What can be hit: the record of a target, its shapes and its measures, and the scene body it becomes.
// Metres, in the target's own frame: y points up, and shots fly toward +x.
import { type CellBounds, gridBounds, mm, shapePolygon } from "../../scene/geometry";
import type { PixelArt, Point, SceneBody, Shape, SideBands } from "../../scene/sceneTypes";
import { shapesBounds } from "../../sim/state/bake/bodyShapes";
import { gridMaterials, gridShape } from "../pixelSheet";

export interface TargetLayer {
  readonly thickness: number;
  readonly material: string;
  /** Air in front of the layer; 0 when absent. */
  readonly gap?: number;
  readonly label?: string;
  /** True when absent. */
  readonly welded?: boolean;
}

interface LayeredSpec {
  readonly kind: "layered";
  /** Side by side along x; the first one faces the shots. */
  readonly layers: readonly TargetLayer[];
  readonly height: number;
}

interface BlockSpec {
  readonly kind: "block";
  readonly width: number;
  readonly height: number;
  readonly material: string;
}

export interface CustomSpec {
  readonly kind: "custom";
  readonly shapes: readonly Shape[];
  /** The extents that others place the target by, and that its card tells. */
  readonly width: number;
  readonly height: number;
}

export interface PixelsSpec {
  readonly kind: "pixels";
  readonly art: PixelArt;
}

export type TargetSpec = LayeredSpec | BlockSpec | CustomSpec | PixelsSpec;

/** Which sides are held: top and bottom, the bottom alone, all but the one that faces the shots, or none. */
export type Anchoring = "edges" | "base" | "block" | "free";

/** A seat, and the dummy that fits it. */
export interface CrewMember {
  readonly dummyId: string;
  readonly x: number;
  readonly y: number;
  /** How far the dummy leans back, degrees. */
  readonly recline?: number;
}

/** Where a tank keeps its ammunition. */
export type StowageKind = "floor" | "sponson" | "carousel" | "bustle";

/** What the catalogue card of a tank shows. */
export interface TankFacts {
  readonly year: number;
  readonly origin: string;
  readonly glacisMm: number;
  readonly glacisAngle: number;
  readonly turretFrontMm: number;
  readonly gunMm: number;
  readonly ammo: StowageKind;
  readonly fuel: "diesel" | "petrol";
}

/** What the catalogue card of a drawn vehicle shows. */
export interface VehicleFacts {
  readonly year: number;
  /** English country name. */
  readonly origin: string;
  readonly lengthM: number;
  readonly massKg: number;
  readonly fuel: "jet" | "diesel" | "petrol" | "avgas";
  readonly topSpeedKmh: number;
}

export interface TargetDef {
  /** Catalogue key, and key of the translated texts. */
  readonly id: string;
  /** English. */
  readonly name: string;
  readonly description?: string;
  readonly spec: TargetSpec;
  readonly anchoring: Anchoring;
  /** The first one tells the catalogue group. */
  readonly tags?: readonly string[];
  /** Found by id, but left out of the lists. */
  readonly unlisted?: boolean;
  /** Where default shots aim. */
  readonly aimPoint?: Point;
  /** Height of the ground that it is drawn with; it stands on its lowest part when absent. */
  readonly ground?: number;
  /** The point of a dummy that lands on a crew seat. */
  readonly seat?: Point;
  readonly crew?: readonly CrewMember[];
  /** The first crew seat. */
  readonly crewSeat?: Point;
  /** A vehicle body takes the vehicle defaults for what the next three leave open. */
  readonly hull?: "vehicle";
  /** Structural damping, 1/s. */
  readonly damping?: number;
  readonly massScale?: number;
  /** Factor on the yield strength. */
  readonly bending?: number;
  /** Facts of a tank. */
  readonly vehicle?: TankFacts;
  /** Facts of a drawn vehicle. */
  readonly cut?: VehicleFacts;
}

/** As large as what its shapes fill. */
export function customSpec(shapes: readonly Shape[]): CustomSpec {
  const [x0, y0, x1, y1] = shapesBounds(shapes);
  return { kind: "custom", shapes, width: x1 - x0, height: y1 - y0 };
}

/** Layers side by side, the air in front of the first one included, centred on x = 0. */
function layerShapes({ layers, height }: LayeredSpec): Shape[] {
  let x = -layersDepth(layers) / 2;
  return layers.map(({ thickness, material, gap = 0, label, welded = true }) => {
    const centre = x + gap + thickness / 2;
    x += gap + thickness;
    return {
      geom: { kind: "rect", x: centre, y: 0, w: thickness, h: height },
      fill: { type: "material", material },
      welded,
      label,
    };
  });
}

/** The air between the layers included. */
export function layersDepth(layers: readonly TargetLayer[]): number {
  return layers.reduce((depth, { thickness, gap = 0 }) => depth + gap + thickness, 0);
}

export function targetShapes({ name, spec }: TargetDef): readonly Shape[] {
  switch (spec.kind) {
    case "pixels":
      return [gridShape(spec.art, 0, 0, name)];
    case "custom":
      return spec.shapes;
    case "block": {
      const { width, height, material } = spec;
      return [{ geom: { kind: "rect", x: 0, y: 0, w: width, h: height }, fill: { type: "material", material } }];
    }
    case "layered":
      return layerShapes(spec);
  }
}

/** The whole sheet when nothing is painted. */
function paintedCells(art: PixelArt): CellBounds {
  return gridBounds(art) ?? { c0: 0, r0: 0, c1: art.w - 1, r1: art.h - 1 };
}

function paintedSize(art: PixelArt): Point {
  const { c0, r0, c1, r1 } = paintedCells(art);
  return [(c1 - c0 + 1) * art.cell, (r1 - r0 + 1) * art.cell];
}

export function targetWidth({ spec }: TargetDef): number {
  if (spec.kind === "pixels") return paintedSize(spec.art)[0];
  return spec.kind === "layered" ? layersDepth(spec.layers) : spec.width;
}

export function targetHeight({ spec }: TargetDef): number {
  return spec.kind === "pixels" ? paintedSize(spec.art)[1] : spec.height;
}

/** The thinnest measure of one part; infinite for a void. */
export function partFeature({ geom, fill }: Shape): number {
  if (geom.kind === "pixels") return geom.cell;
  if (fill.type === "empty") return Number.POSITIVE_INFINITY;
  if (geom.kind === "rect") return Math.min(geom.w, geom.h);
  if (geom.kind === "circle" || geom.kind === "capsule") return 2 * geom.r;
  const { minX, minY, maxX, maxY } = shapePolygon(geom);
  const thinner = Math.min(maxX - minX, maxY - minY);
  return thinner > 0 ? thinner : Number.POSITIVE_INFINITY;
}

/** The thinnest part, which the lattice must resolve; infinite when there is none. */
export function targetMinFeature({ spec }: TargetDef): number {
  switch (spec.kind) {
    case "layered":
      return Math.min(...spec.layers.map(({ thickness }) => thickness));
    case "block":
      return Math.min(spec.width, spec.height);
    case "pixels":
      return spec.art.cell;
    case "custom":
      return spec.shapes.reduce((least, shape) => Math.min(least, partFeature(shape)), Number.POSITIVE_INFINITY);
  }
}

export function isVehicleLike({ hull, massScale = 1 }: TargetDef): boolean {
  return hull === "vehicle" || massScale > 1;
}

/** The ids of the materials in use, in the order of their first use. */
export function targetMaterials({ spec }: TargetDef): string[] {
  switch (spec.kind) {
    case "block":
      return [spec.material];
    case "pixels":
      return gridMaterials(spec.art);
    case "layered":
      return [...new Set(spec.layers.map(({ material }) => material))];
    case "custom": {
      const ids = spec.shapes.flatMap(({ fill }) => (fill.type === "material" ? [fill.material] : []));
      return [...new Set(ids)];
    }
  }
}

/** Bands count from the edge of a sheet: they reach over its empty margins to what is painted. */
function beyondMargins(bands: SideBands, art: PixelArt): SideBands {
  const { c0, r0, c1, r1 } = paintedCells(art);
  const { left, right, bottom, top } = bands;
  const from = (band: number | undefined, cells: number) => (band === undefined ? undefined : band + cells * art.cell);
  return {
    left: from(left, c0),
    right: from(right, art.w - 1 - c1),
    bottom: from(bottom, r0),
    top: from(top, art.h - 1 - r1),
  };
}

type HeldSides = Pick<SceneBody, "anchor" | "absorb" | "pinRelease">;

function heldSides(def: TargetDef): HeldSides {
  const held = heldBands(def);
  if (def.spec.kind !== "pixels") return held;
  const { art } = def.spec;
  return {
    ...held,
    ...(held.anchor && { anchor: beyondMargins(held.anchor, art) }),
    ...(held.absorb && { absorb: beyondMargins(held.absorb, art) }),
  };
}

/** The bands that are held and, behind them, the bands that swallow waves. */
function heldBands(def: TargetDef): HeldSides {
  const width = targetWidth(def);
  const height = targetHeight(def);
  switch (def.anchoring) {
    case "edges": {
      const held = Math.max(mm(4), 0.05 * height);
      const soft = 0.14 * height;
      return { anchor: { top: held, bottom: held }, absorb: { top: soft, bottom: soft } };
    }
    case "base": {
      const bands = { anchor: { bottom: 0.02 * height }, absorb: { bottom: 0.05 * height } };
      return def.vehicle || def.cut ? { ...bands, pinRelease: true } : bands;
    }
    case "block":
      return {
        anchor: { right: 0.05 * width, top: 0.04 * height, bottom: 0.04 * height },
        absorb: { right: 0.12 * width, top: 0.1 * height, bottom: 0.1 * height },
      };
    case "free":
      return {};
  }
}

/** What every vehicle body has. */
export const VEHICLE_BODY = { structuralDamping: 1800, massScale: 1.2, yieldScale: 2 };

export function targetToBody(def: TargetDef, position: Point, rotation: number, id = "target"): SceneBody {
  const { name, hull, damping, massScale, bending } = def;
  return {
    id,
    name,
    kind: "target",
    shapes: targetShapes(def),
    position,
    rotation,
    ...heldSides(def),
    ...(hull === "vehicle" && VEHICLE_BODY),
    ...(damping !== undefined && { structuralDamping: damping }),
    ...(massScale !== undefined && { massScale }),
    ...(bending !== undefined && { yieldScale: bending }),
  };
}
