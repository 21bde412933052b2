// The empty sheets that a drawing can begin on.
import { newGrid } from "../../content/pixelSheet";
import type { HintedKey, KeyEnd } from "../../i18n/translate";
import type { PixelArt } from "../../scene/sceneTypes";

export interface SheetPreset {
  readonly id: KeyEnd<"paint.preset.", HintedKey>;
  /** Cells. */
  readonly w: number;
  readonly h: number;
  /** Side of a cell, mm. */
  readonly cellMm: number;
}

/** An editor opens on the first one. */
export const SHEET_PRESETS: readonly SheetPreset[] = [
  { id: "1500", w: 300, h: 200, cellMm: 5 },
  { id: "ammo", w: 120, h: 60, cellMm: 0.5 },
  { id: "projectile", w: 200, h: 60, cellMm: 2 },
  { id: "plate", w: 120, h: 200, cellMm: 1 },
  { id: "armour", w: 160, h: 220, cellMm: 2 },
  { id: "vehicle", w: 400, h: 140, cellMm: 20 },
];

export function presetSheet({ w, h, cellMm }: SheetPreset): PixelArt {
  return newGrid(w, h, cellMm / 1000);
}
