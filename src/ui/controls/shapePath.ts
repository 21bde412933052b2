// Shapes as vector paths, in the frame of their body: the stage and the thumbnails draw them.

import { gridSvgPath } from "../../content/pixelSheet";
import { shapePolygon } from "../../scene/geometry";
import type { ShapeGeom } from "../../scene/sceneTypes";

export function shapePath(geom: ShapeGeom): string {
  if (geom.kind === "pixels") return gridSvgPath(geom);
  if (geom.kind === "circle") {
    const { x, y, r } = geom;
    return `M ${x - r} ${y} a ${r} ${r} 0 1 0 ${2 * r} 0 a ${r} ${r} 0 1 0 ${-2 * r} 0 Z`;
  }
  const { xs, ys } = shapePolygon(geom);
  const lines = closedLines(Array.from(xs, (x, i) => `${x} ${ys[i]}`));
  return lines.map((corners) => `M ${corners.join(" L ")} Z`).join(" ");
}

/** A ring is one outline that crosses to its inner edge and comes back the same way: the crossing is no edge to draw. */
function closedLines(outline: readonly string[]): string[][] {
  const lines: string[][] = [];
  const line: string[] = [];
  for (const corner of outline) {
    const met = line.indexOf(corner);
    if (met >= 0) lines.push(line.splice(met));
    line.push(corner);
  }
  return [...lines, line].filter(({ length }) => length > 2);
}
