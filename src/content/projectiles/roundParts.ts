// What rounds are drawn with: rings, outlines along a profile, the nose fuze, and the drawing as a projectile.
import { mm } from "../../scene/geometry";
import type { Shape } from "../../scene/sceneTypes";
import { rasterizeShapes } from "../pixelSheet";
import { type Profile, polygonPart, profileAt } from "../sectionParts";
import { type ProjectileDef, type ProjectileExtra, withDefaultParams } from "./model";
import {
  boxOutline,
  mirrorOutline,
  noseOutline,
  noseRadius,
  ogiveOutline,
  rectOutline,
  shiftOutline,
  upperSide,
} from "./outlines";

/** Half as high as `a` at x0 and as `b` at x1. */
export function trapezoidOutline(x0: number, a: number, x1: number, b: number): number[] {
  return [x0, -a, x1, -b, x1, b, x0, a];
}

/** The two sections of a ring round the axis, from y0 to y1 away from it. */
export function bandParts(
  x0: number,
  x1: number,
  y0: number,
  y1: number,
  material: string,
  z: number,
  label: string,
): Shape[] {
  const outline = boxOutline(x0, x1, y0, y1);
  return [polygonPart(outline, material, label, z), polygonPart(mirrorOutline(outline), material, label, z)];
}

/** A thin steel shell, full of explosive from the base to a wall behind the front. */
export function shellWithCharge(
  caliber: number,
  length: number,
  noseFraction: number,
  pointiness: number,
  wall: number,
  explosive: string,
): Shape[] {
  const nose = noseFraction * length;
  const body = ogiveOutline(caliber, length, nose, pointiness, 0);
  const width = Math.max(caliber - 2 * wall, 0.2 * caliber);
  const charge = ogiveOutline(width, length - wall, Math.max(nose - wall, 0.1 * length), pointiness, 0);
  return [
    polygonPart(body, "steel_mild", "corpo"),
    polygonPart(shiftOutline(charge, -wall / 2), explosive, "carga", 1),
  ];
}

/** The radii of a nose that starts at x0. */
export function ogiveProfile(x0: number, length: number, radius: number, pointiness: number): Profile {
  return Array.from({ length: 17 }, (_, k) => [x0 + (length * k) / 16, radius * noseRadius(k / 16, pointiness)]);
}

/** The x of the points along a profile, at most `step` apart. */
function stations(x0: number, x1: number, step: number): number[] {
  const n = Math.max(2, Math.ceil((x1 - x0) / step));
  return Array.from({ length: n + 1 }, (_, k) => x0 + ((x1 - x0) * k) / n);
}

/** A body of revolution that lies `inset` under the profile. */
export function profileOutline(profile: Profile, x0: number, x1: number, inset: number, step: number): number[] {
  const lower = stations(x0, x1, step).flatMap((x) => [x, -Math.max(profileAt(profile, x) - inset, 0)]);
  return [...lower, ...upperSide(lower)];
}

/** The outline of a layer between two radii on one side (±1), cut off where the body gets too slim; null without any. */
export function profileBand(
  profile: Profile,
  x0: number,
  x1: number,
  inset: number,
  inner: number,
  outer: number,
  side: number,
  step: number,
): number[] | null {
  const near: number[] = [];
  const far: number[][] = [];
  for (const x of stations(x0, x1, step)) {
    const radius = profileAt(profile, x) - inset;
    if (radius <= inner) break;
    near.push(x, side * inner);
    far.push([x, side * Math.min(outer, radius)]);
  }
  return far.length < 2 ? null : [...near, ...far.toReversed().flat()];
}

interface NoseFuzeMaterials {
  readonly collar: string;
  readonly body: string;
  readonly cap: string;
  /** From x0 to x1, half as high as h. */
  readonly booster?: readonly [x0: number, x1: number, h: number];
}

/** The nose of the round, where the fuze continues it. */
interface NoseProfile {
  readonly r: number;
  readonly noseLen: number;
  readonly pointiness: number;
}

/** A nose fuze that ends at `front`: a cone from radius r0 to r1, or the tip of the round's own nose. */
export function noseFuzeShapes(
  front: number,
  length: number,
  r0: number,
  r1: number,
  deep: number,
  caliber: number,
  materials: NoseFuzeMaterials,
  nose?: NoseProfile,
): Shape[] {
  const base = front - length;
  const primer = Math.max(mm(6), 0.06 * caliber);
  const section = (x: number) =>
    nose
      ? noseOutline(nose.r, nose.noseLen, nose.pointiness, front - x, front)
      : trapezoidOutline(x, r0 + ((r1 - r0) * (x - base)) / length, front, r1);
  const { booster } = materials;
  return [
    ...(booster ? [polygonPart(rectOutline(...booster), "rdx", "reforçador", 2)] : []),
    polygonPart(section(base), materials.collar, "espoleta (colar)", 3),
    polygonPart(section(base + 0.12 * length), materials.body, "espoleta", 4),
    polygonPart(section(front - 0.3 * length), materials.cap, "espoleta (capa do nariz)", 5),
    polygonPart(rectOutline(base - deep, front, primer / 2), "primer_poly", "iniciador", 6),
    polygonPart(section(front - Math.max(primer, 0.15 * length)), "primer_poly", "percussor", 6),
  ];
}

/** Most cells on a side of a drawn round. */
export const DRAWN_CELLS = 600;

/** The drawing as a projectile: its sheet is as long as the round and `height` high. */
export function drawnDef(
  id: string,
  name: string,
  speed: number,
  shapes: readonly Shape[],
  length: number,
  caliber: number,
  height: number,
  cell: number,
  extra: ProjectileExtra,
): ProjectileDef {
  const params = withDefaultParams({ caliber, length, core: "steel_mild" });
  const art = rasterizeShapes(shapes, [-length / 2, -height / 2, length / 2, height / 2], cell, DRAWN_CELLS);
  return { id, name, family: "pixels", defaultSpeed: speed, params, art, ...extra };
}
