// The makers that the target catalogue is written with. Metres; what `extra` holds wins over what a maker sets.
import { mm } from "../../scene/geometry";
import type { Shape } from "../../scene/sceneTypes";
import { rectPart } from "../sectionParts";
import { customSpec, type TargetDef, type TargetLayer } from "./model";

type TargetExtra = Partial<TargetDef>;

export function layeredTarget(
  id: string,
  name: string,
  layers: readonly TargetLayer[],
  height: number,
  extra: TargetExtra = {},
): TargetDef {
  return { id, name, spec: { kind: "layered", layers, height }, anchoring: "edges", ...extra };
}

export function plateTarget(
  id: string,
  name: string,
  thickness: number,
  material: string,
  height: number,
  extra: TargetExtra = {},
): TargetDef {
  return layeredTarget(id, name, [{ thickness, material }], height, extra);
}

export function blockTarget(
  id: string,
  name: string,
  width: number,
  height: number,
  material: string,
  extra: TargetExtra = {},
): TargetDef {
  return { id, name, spec: { kind: "block", width, height, material }, anchoring: "block", ...extra };
}

interface CustomRect {
  /** Centre. */
  readonly x: number;
  readonly y: number;
  readonly w: number;
  readonly h: number;
  /** A material, or "empty" for a void. */
  readonly fill: string;
  readonly label: string;
  /** True when absent. */
  readonly welded?: boolean;
}

/** The same from millimetres. */
export function rectMm(
  x: number,
  y: number,
  w: number,
  h: number,
  fill: string,
  label: string,
  welded = true,
): CustomRect {
  return { x: mm(x), y: mm(y), w: mm(w), h: mm(h), fill, label, welded };
}

export function rectShape({ x, y, w, h, fill, label, welded }: CustomRect): Shape {
  return rectPart(x, y, w, h, fill === "empty" ? null : fill, label, welded);
}

/** A section made of rectangles; the later ones lie on top. */
export function customTarget(
  id: string,
  name: string,
  rects: readonly CustomRect[],
  extra: TargetExtra = {},
): TargetDef {
  return { id, name, spec: customSpec(rects.map(rectShape)), anchoring: "edges", ...extra };
}

/** An assembly that stands on its base; the later shapes lie on top. */
export function nuclearTarget(
  id: string,
  name: string,
  shapes: readonly Shape[],
  description: string,
  tags: readonly string[] = ["nuclear"],
): TargetDef {
  const stacked = shapes.map((shape, z) => ({ ...shape, z }));
  return { id, name, spec: customSpec(stacked), anchoring: "base", tags, description };
}

/** Rounds that lie one above the other, their shells to the right. */
export function cartridgeStack(x: number, y0: number, count: number, step: number, w: number, h: number): CustomRect[] {
  return Array.from({ length: count }, (_, i) => y0 + i * step).flatMap((y) => [
    { x, y, w, h, fill: "brass", label: "estojo" },
    { x: x - 0.18 * w, y, w: 0.5 * w, h: 0.7 * h, fill: "propellant", label: "propelente" },
    { x: x + 0.3 * w, y, w: 0.32 * w, h: 0.7 * h, fill: "comp_b", label: "carga" },
  ]);
}
