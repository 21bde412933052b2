// Whether a body has material at a point, as far as a finger can tell.
import { gridValueAt, type PolygonRecord, pointInPolygon, shapePolygon } from "../../../scene/geometry";
import type { PixelsGeom, Shape } from "../../../scene/sceneTypes";

export interface SolidShapes {
  readonly polys: readonly PolygonRecord[];
  readonly pixels: readonly PixelsGeom[];
}

/** Hidden shapes count, voids don't: who presses on a hole in a wall means the wall. */
export function solidShapes(shapes: readonly Shape[]): SolidShapes {
  const polys: PolygonRecord[] = [];
  const pixels: PixelsGeom[] = [];
  for (const { geom, fill } of shapes) {
    if (geom.kind === "pixels") pixels.push(geom);
    else if (fill.type === "material") polys.push(shapePolygon(geom));
  }
  return { polys, pixels };
}

function isSolidAt({ polys, pixels }: SolidShapes, x: number, y: number): boolean {
  return polys.some((poly) => pointInPolygon(poly, x, y)) || pixels.some((sheet) => gridValueAt(sheet, x, y) >= 0);
}

/** The point itself, or one of the four at `slack` beside it. */
export function pointInSolid(solid: SolidShapes, x: number, y: number, slack: number): boolean {
  return (
    isSolidAt(solid, x, y) ||
    isSolidAt(solid, x + slack, y) ||
    isSolidAt(solid, x - slack, y) ||
    isSolidAt(solid, x, y + slack) ||
    isSolidAt(solid, x, y - slack)
  );
}
