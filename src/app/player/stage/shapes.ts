// The elements of the stage's vector layer: bodies as they are placed, and the buttons and badges beside them.

import { gridPngDataUrl, materialColour } from "../../../content/sheetColours";
import { visibleShapesByZ } from "../../../library/catalogue/thumbnails";
import { gridBounds } from "../../../scene/geometry";
import type { PixelArt, PixelsGeom, Shape, ShapeGeom } from "../../../scene/sceneTypes";
import { BIN } from "../../../ui/controls/icons";
import { shapePath } from "../../../ui/controls/shapePath";
import { BUTTON_RADIUS } from "./layout";
import styles from "./overlay.module.css";

/** Outlines about 12 pixels wide, round their own centre. */
const PADLOCK_BODY = "M-3.5 -.5h7a1 1 0 0 1 1 1v4.5a1 1 0 0 1 -1 1h-7a1 1 0 0 1 -1 -1v-4.5a1 1 0 0 1 1 -1zM0 2v1.6";
export const ICONS = {
  locked: `${PADLOCK_BODY}M-2.8 -.5v-2.7a2.8 2.8 0 0 1 5.6 0v2.7`,
  unlocked: `${PADLOCK_BODY}M-2.8 -.5v-3a2.8 2.8 0 0 1 5.4 -1`,
  duplicate:
    "M-5 -2h6a1 1 0 0 1 1 1v6a1 1 0 0 1 -1 1h-6a1 1 0 0 1 -1 -1v-6a1 1 0 0 1 1 -1z" +
    "M-2 -4.6v-.4a1 1 0 0 1 1 -1h6a1 1 0 0 1 1 1v6a1 1 0 0 1 -1 1h-.4",
  remove: BIN,
} as const;

/** Some fifty times what the finest drawing of the catalogue has. */
const MAX_GLOW_RUNS = 20_000;

type Attributes = Readonly<Record<string, string | number>>;

export function setAttributes(element: SVGElement, attributes: Attributes): void {
  for (const [name, value] of Object.entries(attributes)) element.setAttribute(name, String(value));
}

export function svgElement<Tag extends keyof SVGElementTagNameMap>(
  tag: Tag,
  className = "",
  attributes: Attributes = {},
): SVGElementTagNameMap[Tag] {
  const element = document.createElementNS("http://www.w3.org/2000/svg", tag);
  if (className) element.setAttribute("class", className);
  setAttributes(element, attributes);
  return element;
}

export function show(element: SVGElement, shown: boolean): void {
  element.style.display = shown ? "" : "none";
}

/** A circle with an icon on it, hidden at first. */
export function overlayButton(icon: string, className: string): SVGGElement {
  const group = svgElement("g", `${styles.button} ${className}`);
  group.append(svgElement("circle", "", { r: BUTTON_RADIUS }), svgElement("path", "", { d: icon }));
  show(group, false);
  return group;
}

/** The padlock on a locked item. */
export function lockBadge(): SVGGElement {
  const group = svgElement("g", styles.badge);
  const icon = svgElement("path", "", { d: ICONS.locked, transform: "scale(0.62)" });
  group.append(svgElement("circle", "", { r: 8 }), icon);
  return group;
}

/** A drawn sheet shows its cells: the materials are in them. */
function sheetImage(geom: PixelsGeom): SVGImageElement {
  const width = geom.w * geom.cell;
  const height = geom.h * geom.cell;
  return svgElement("image", styles.sheet, {
    x: geom.x - width / 2,
    y: -geom.y - height / 2,
    width,
    height,
    // Images stand on their heads where y points up.
    transform: "scale(1 -1)",
    preserveAspectRatio: "none",
    href: gridPngDataUrl(geom),
  });
}

function shapeElement({ geom, fill }: Shape): SVGElement {
  if (geom.kind === "pixels") return sheetImage(geom);
  const d = shapePath(geom);
  if (fill.type === "empty") return svgElement("path", styles.void, { d });
  return svgElement("path", styles.solid, { d, fill: materialColour(fill.material) });
}

/** A body in its own frame, in metres. */
export function shapesGroup(shapes: readonly Shape[]): SVGGElement {
  const group = svgElement("g");
  group.append(...visibleShapesByZ(shapes).map(shapeElement));
  return group;
}

/** Rows of painted cells without a gap. */
function countRuns({ w, data }: PixelArt): number {
  let runs = 0;
  for (let i = 0; i < data.length; i++) if (data[i] !== 0 && (data[i - 1] === 0 || i % w === 0)) runs++;
  return runs;
}

/** Each run of a sheet takes an outline of its own: a fine pattern glows as the box round it. */
export function glowOutline(geom: ShapeGeom): string {
  const painted = geom.kind === "pixels" && countRuns(geom) > MAX_GLOW_RUNS ? gridBounds(geom) : null;
  if (geom.kind !== "pixels" || !painted) return shapePath(geom);
  const { x, y, w, h, cell } = geom;
  const { c0, r0, c1, r1 } = painted;
  return shapePath({
    kind: "rect",
    x: x + ((c0 + c1 + 1 - w) / 2) * cell,
    y: y + ((r0 + r1 + 1 - h) / 2) * cell,
    w: (c1 + 1 - c0) * cell,
    h: (r1 + 1 - r0) * cell,
  });
}

/** Lies under a selected body and shines out round it. A filter would do the same at many times the cost. */
export function shapesGlow(shapes: readonly Shape[]): SVGGElement {
  const group = svgElement("g", styles.glow);
  const solid = visibleShapesByZ(shapes).filter(({ geom, fill }) => geom.kind === "pixels" || fill.type === "material");
  group.append(...solid.map(({ geom }) => svgElement("path", "", { d: glowOutline(geom) })));
  return group;
}
