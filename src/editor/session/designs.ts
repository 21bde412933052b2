// From designs to sheets, and from a sheet to the design that is stored.

import { cloneGrid, newGrid, rasterizeWhole } from "../../content/pixelSheet";
import type { ProjectileDef } from "../../content/projectiles/model";
import { listUserProjectiles } from "../../content/projectiles/registry";
import { projectileShapes } from "../../content/projectiles/shapes";
import { type TargetDef, targetShapes } from "../../content/targets/model";
import { listUserTargets } from "../../content/targets/registry";
import { translate } from "../../i18n/translate";
import { shapeListBounds } from "../../library/catalogue/thumbnails";
import { type CarriedProps, cleanText, withoutGaps } from "../../library/designs/designFields";
import { fileSlug } from "../../library/designs/designWriter";
import { type DesignEntry, designSheets } from "../../library/designs/materialMaps";
import { clamp } from "../../numbers";
import { gridBounds } from "../../scene/geometry";
import type { Box, PixelArt, Shape } from "../../scene/sceneTypes";
import { centreArt } from "../canvas/raster";
import { defaultName, type Editor } from "./editor";

/** The longer side of a design that is drawn into a sheet, cells. */
export const MAX_RASTER_CELLS = 1400;

function randomSuffix(): string {
  return Math.floor(Math.random() * 36 ** 4)
    .toString(36)
    .padStart(4, "0");
}

/** An id that no design of the user has. */
export function newDesignId(name: string): string {
  const taken = new Set([...listUserProjectiles(), ...listUserTargets()].map(({ id }) => id));
  const stem = fileSlug(name, Number.POSITIVE_INFINITY).replaceAll("-", "_") || "item";
  let id: string;
  do id = `meu_${stem}_${randomSuffix()}`;
  while (taken.has(id));
  return id;
}

export function carriedProps({ massScale, bending, damping }: TargetDef): CarriedProps {
  return withoutGaps({ massScale, bending, damping });
}

/** With some free sheet round what will be drawn. */
function padBounds([x0, y0, x1, y1]: Box): Box {
  const margin = 0.06 * Math.max(x1 - x0, y1 - y0);
  return [x0 - margin, y0 - margin, x1 + margin, y1 + margin];
}

/** About 200 cells on the longer side, m. */
function rasterCellSize(side: number): number {
  return Math.max(side / MAX_RASTER_CELLS, clamp(side / 200, 0.0005, 0.008));
}

/** Only the painted part; null when there is none. */
export function cropArt(art: PixelArt): PixelArt | null {
  const painted = gridBounds(art);
  if (!painted) return null;
  const { c0, r0, c1, r1 } = painted;
  const cropped = newGrid(c1 - c0 + 1, r1 - r0 + 1, art.cell);
  for (let row = r0; row <= r1; row++) {
    const start = row * art.w;
    cropped.data.set(art.data.subarray(start + c0, start + c1 + 1), (row - r0) * cropped.w);
  }
  return cropped;
}

export function entryShapes(entry: DesignEntry): readonly Shape[] {
  return entry.kind === "projectile" ? projectileShapes(entry.def) : targetShapes(entry.def);
}

/** A design as a sheet of its own; null when it has no shapes. */
export function sheetOfDesign(entry: DesignEntry): PixelArt | null {
  const [art] = designSheets(entry.def);
  if (art) return cloneGrid(art);
  const shapes = entryShapes(entry);
  if (shapes.length === 0) return null;
  const bounds = shapeListBounds(shapes);
  const [x0, y0, x1, y1] = bounds;
  return rasterizeWhole(shapes, padBounds(bounds), rasterCellSize(Math.max(x1 - x0, y1 - y0)), MAX_RASTER_CELLS);
}

/** The drawing as the library and the player take it. */
export function buildDefinition({ kind, state }: Editor, id: string): DesignEntry {
  const art = cloneGrid(state.art);
  centreArt(art);
  const texts = {
    id,
    // A file with a nameless design could not be opened again.
    name: cleanText(state.name, state.name.length) ? state.name : defaultName(kind),
    description: translate("paint.drawnInEditor"),
    tags: ["mine"],
  };
  if (kind === "target") {
    const { anchoring, vehicleHull, carried } = state;
    const body = vehicleHull ? { hull: "vehicle" as const } : carried;
    return { kind, def: { ...texts, spec: { kind: "pixels", art }, anchoring, ...body } };
  }
  const { c0, r0, c1, r1 } = gridBounds(art) ?? { c0: 0, r0: 0, c1: 0, r1: 0 };
  const def: ProjectileDef = {
    ...texts,
    family: "pixels",
    defaultSpeed: state.speed,
    art,
    params: {
      caliber: (r1 - r0 + 1) * art.cell,
      length: (c1 - c0 + 1) * art.cell,
      noseFraction: 0.4,
      pointiness: 0.6,
      boatTail: 0,
      core: "steel_mild",
    },
  };
  return { kind, def };
}
