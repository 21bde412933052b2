// What the controls do to the whole sheet.

import { minCellToFit, recellGrid, scaleGrid } from "../../content/pixelSheet";
import { getLocale } from "../../i18n/language";
import { translate } from "../../i18n/translate";
import { clamp, trimNumber } from "../../numbers";
import { gridBounds } from "../../scene/geometry";
import type { PixelArt } from "../../scene/sceneTypes";
import { replaceValue } from "../canvas/raster";
import { type Editor, type EditorState, measureDrawing } from "./editor";
import { presetSheet, type SheetPreset } from "./sheetPresets";

/**
 * Limits for a typed cell side; sizes outside them are clamped, not refused.
 */
const MIN_CELL_MM = 0.05;
const MAX_CELL_MM = 1000;

/** Erases every cell of the selected material. */
export function clearMaterial(editor: Editor): void {
  const { value } = editor.state;
  // Zero marks an empty cell, so with it selected there is nothing to erase.
  if (value > 0) editor.applyTransform((art) => replaceValue(art, value, 0));
}

export function clearAll(editor: Editor): void {
  editor.applyTransform(({ data }) => data.fill(0));
}

/** The drawing in another form, as one step of the history. */
function putSheet(editor: Editor, art: PixelArt, changes: Partial<EditorState> = {}): void {
  // Must precede the change, so that the history gets the sheet as it was.
  editor.pushUndo();
  const { edits, fitToken } = editor.state;
  // `art` and the counters come after `changes`, so a caller can't override them. The raised
  // `edits` also tells the draft and the analysis of the edit.
  editor.change({ ...changes, art, edits: edits + 1, fitToken: fitToken + 1 });
}

/** Takes the side of a cell as typed, in millimetres; what is no size changes nothing. */
export function applyCellSize(editor: Editor, text: string): void {
  // A decimal comma is accepted: "2,5" gives 2.5. Blank text becomes 0 and is turned away below,
  // as is NaN.
  const typed = Number(text.replace(",", "."));
  if (!(Number.isFinite(typed) && typed > 0)) return;
  const { art } = editor.state;
  // Millimetres to metres: a typed 0.01 is raised to 0.05 and becomes 0.00005.
  const cell = clamp(typed, MIN_CELL_MM, MAX_CELL_MM) / 1000;
  if (Math.abs(cell - art.cell) < 1e-12) return;
  const redrawn = recellGrid(art, cell);
  if (redrawn) {
    putSheet(editor, redrawn, { notice: null });
    return;
  }
  const present = art.cell * 1000;
  // Rounds up to hundredths of a millimetre, so that the size shown still fits: 0.0012341 m gives
  // 123.41, then 124, then 1.24 mm. It is never coarser than the present cell.
  const finest = Math.min(present, Math.ceil(minCellToFit(art) * 1e5) / 100);
  editor.set({ notice: () => translate("paint.cellTooFine", { mm: trimNumber(finest, 2) }) });
  // Goes to the finest size that fits only if that is really finer than now; putSheet then leaves
  // the notice in place.
  const fitted = finest < present - 1e-9 ? recellGrid(art, finest / 1000) : null;
  if (fitted) putSheet(editor, fitted);
}

export function applyPreset(editor: Editor, preset: SheetPreset): void {
  const isVehicle = preset.id === "vehicle";
  const target: Partial<EditorState> = {
    vehicleHull: isVehicle,
    carried: {},
    ...(isVehicle && { anchoring: "base" as const }),
  };
  editor.loadArt(presetSheet(preset), {
    ...(editor.kind === "target" && target),
    // A new drawing must not write over the design that was open.
    designId: null,
    dirty: true,
  });
}

export function openResize(editor: Editor): void {
  if (gridBounds(editor.state.art)) editor.set({ dialog: "resize" });
  else editor.set({ notice: () => translate("paint.resizeEmpty") });
}

export function applyResize(editor: Editor, sx: number, sy: number): void {
  // Closes the dialog even when the scaling yields no sheet.
  editor.set({ dialog: null });
  const art = scaleGrid(editor.state.art, sx, sy);
  if (!art) return;
  // Measured on the scaled sheet, so the notice tells the size that came out, not the one asked
  // for.
  const { widthMm, heightMm } = measureDrawing(art);
  const whole = (mm: number) => Math.round(mm).toLocaleString(getLocale());
  putSheet(editor, art, { notice: () => translate("paint.resizeDone", { w: whole(widthMm), h: whole(heightMm) }) });
}
