// What the stored projectiles are drawn with. Everything is measured in cells from the middle of the sheet, nose toward +x.
import { writeFileSync } from "node:fs";
import { gridMaterials, MAX_GRID, rasterizeShapes } from "../../src/content/pixelSheet";
import { boxOutline, mirrorOutline, rectOutline } from "../../src/content/projectiles/outlines";
import { polygonPart } from "../../src/content/sectionParts";
import type { Shape } from "../../src/scene/sceneTypes";
import { materialIndex } from "../../src/sim/state/materials/materials";

/** Later parts cover earlier ones. */
export function part(points: readonly number[], material: string): Shape {
  return polygonPart(points, material, "");
}

export function hole(points: readonly number[]): Shape {
  return polygonPart(points, null, "");
}

export function box(x0: number, x1: number, y0: number, y1: number, material: string): Shape {
  return part(boxOutline(x0, x1, y0, y1), material);
}

/** A box across the axis. */
export function disc(x0: number, x1: number, radius: number, material: string): Shape {
  return part(rectOutline(x0, x1, radius), material);
}

/** The same part above and below the axis. */
export function twin(points: readonly number[], material: string): Shape[] {
  return [part(points, material), part(mirrorOutline(points), material)];
}

/** The two sections of a ring. */
export function ring(x0: number, x1: number, y0: number, y1: number, material: string): Shape[] {
  return twin(boxOutline(x0, x1, y0, y1), material);
}

export interface DrawnDesign {
  readonly name: string;
  /** Of the sheet. */
  readonly w: number;
  readonly h: number;
  /** m */
  readonly cell: number;
  /** m/s */
  readonly speed: number;
  /** Of the projectile, cells. */
  readonly height: number;
  readonly length: number;
  readonly parts: readonly Shape[];
}

/** Writes a projectile as users export theirs. */
export function writeDesign(file: string, { name, w, h, cell, speed, height, length, parts }: DrawnDesign): void {
  const art = rasterizeShapes(parts, [-w / 2, -h / 2, w / 2, h / 2], 1, MAX_GRID);
  const materials = Object.fromEntries(gridMaterials(art).map((id) => [materialIndex(id) + 1, id]));
  const def = {
    id: file,
    name,
    family: "pixels",
    defaultSpeed: speed,
    params: {
      caliber: height * cell,
      length: length * cell,
      noseFraction: 0.4,
      pointiness: 0.6,
      boatTail: 0,
      core: "steel_mild",
    },
    art: { w, h, cell, data: { $bytes: Buffer.from(art.data).toString("base64") } },
  };
  const content = {
    format: "tarvex/designs",
    version: 1,
    app: "Tarvex",
    designs: [{ kind: "projectile", materials, def }],
  };
  writeFileSync(`src/content/projectiles/designs/${file}.json`, `${JSON.stringify(content, null, 1)}\n`);
}
