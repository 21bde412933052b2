// Shapes as vector paths, in the frame of their body: the stage and the thumbnails draw them.
import { shapePolygon } from "../content/geometry";
import { gridSvgPath } from "../content/pixelSheet";
import type { ShapeGeom } from "../content/sceneTypes";

export function shapePath(geom: ShapeGeom): string {
  if (geom.kind === "pixels") return gridSvgPath(geom);
  if (geom.kind === "circle") {
    const { x, y, r } = geom;
    return `M ${x - r} ${y} a ${r} ${r} 0 1 0 ${2 * r} 0 a ${r} ${r} 0 1 0 ${-2 * r} 0 Z`;
  }
  const { xs, ys } = shapePolygon(geom);
  const corners = Array.from(xs, (x, i) => `${x} ${ys[i]}`);
  return corners.length === 0 ? "" : `M ${corners.join(" L ")} Z`;
}
