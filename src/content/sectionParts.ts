// The parts that all sections are drawn with, and the profiles that round bodies follow. A part without a material is a
// void, which cuts what lies below it.
import type { Box, Point, Shape, ShapeFill } from "../scene/sceneTypes";

/** An outline: its points, or their coordinates in a row. */
export type PartOutline = readonly (number | Point)[];

function fillOf(material: string | null): ShapeFill {
  return material === null ? { type: "empty" } : { type: "material", material };
}

/** Where parts overlap, the one of the higher `z` counts, and of equal ones the later. */
export function polygonPart(outline: PartOutline, material: string | null, label: string, z = 0, welded = true): Shape {
  return { geom: { kind: "polygon", points: outline.flat() }, fill: fillOf(material), label, z, welded };
}

/** Centred on (x, y). */
export function rectPart(
  x: number,
  y: number,
  w: number,
  h: number,
  material: string | null,
  label: string,
  welded = true,
): Shape {
  return { geom: { kind: "rect", x, y, w, h }, fill: fillOf(material), label, welded };
}

/** The same from its edges. */
export function boxPart([x0, y0, x1, y1]: Box, material: string | null, label: string, welded = true): Shape {
  return rectPart((x0 + x1) / 2, (y0 + y1) / 2, x1 - x0, y1 - y0, material, label, welded);
}

/** Turned counter-clockwise, radians. */
export function turnedRectPart(
  x: number,
  y: number,
  w: number,
  h: number,
  rot: number,
  material: string | null,
  label: string,
): Shape {
  return { geom: { kind: "rect", x, y, w, h, rot }, fill: fillOf(material), label };
}

export function circlePart(x: number, y: number, r: number, material: string, label: string, z = 0): Shape {
  return { geom: { kind: "circle", x, y, r }, fill: fillOf(material), label, z };
}

/** A straight line with round ends. */
export function capsulePart(
  [x1, y1]: Point,
  [x2, y2]: Point,
  r: number,
  material: string | null,
  label: string,
): Shape {
  return { geom: { kind: "capsule", x1, y1, x2, y2, r }, fill: fillOf(material), label };
}

/** Pairs of a place and the value there, in rising order: a radius along an axis, a width at a height. */
export type Profile = readonly Point[];

/** Straight between two pairs, level beyond the outer ones, and the later value where two share a place. */
export function profileAt(profile: Profile, place: number): number {
  if (place <= profile[0][0]) return profile[0][1];
  for (let k = 1; k < profile.length; k++) {
    const [x1, y1] = profile[k];
    if (place >= x1) continue;
    const [x0, y0] = profile[k - 1];
    return y0 + ((y1 - y0) * (place - x0)) / (x1 - x0);
  }
  return profile[profile.length - 1][1];
}
