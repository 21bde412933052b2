// What the canvas writes over the sheet: its scale, and the size of the shape being drawn.
import { translate } from "../../i18n/translate";
import { niceStep } from "../../numbers";
import { formatQuantity, withUnit } from "../../ui/units";
import type { Cell } from "./view";

/** A shape that is being drawn, from the cell of the press to that of the pointer. */
export interface SizeLabel {
  readonly tool: "line" | "rect" | "ellipse";
  readonly start: Cell;
  readonly end: Cell;
}

/** Shortest bar, pixels. */
const SCALE_BAR_LENGTH = 110;

function inMetres(millimetres: number, decimals: number): string {
  const metres = millimetres / 1000;
  return formatQuantity(metres, Number.isInteger(metres) ? 0 : decimals, "unit.m");
}

/** A bar of a round length; `zoom` is in pixels a cell, the cell in metres. */
export function scaleBar(cell: number, zoom: number): { readonly width: number; readonly text: string } {
  const millimetresPerPixel = (cell * 1000) / zoom;
  const length = niceStep(SCALE_BAR_LENGTH, millimetresPerPixel);
  const text = length >= 1000 ? inMetres(length, 1) : withUnit(Number(length.toPrecision(1)), "unit.mm");
  return { width: length / millimetresPerPixel, text };
}

export function cellSizeText(cell: number): string {
  const mm = cell * 1000;
  return translate("paint.perCell", { mm: mm.toFixed(mm < 1 ? 2 : 1) });
}

function lengthText(millimetres: number): string {
  if (millimetres >= 1000) return inMetres(millimetres, 2);
  return formatQuantity(millimetres, millimetres < 10 ? 1 : 0, "unit.mm");
}

export function sizeText({ tool, start, end }: SizeLabel, cell: number): string {
  const mm = cell * 1000;
  const across = end[0] - start[0];
  const up = end[1] - start[1];
  if (tool === "line") {
    // From the middle of the first cell to that of the last.
    const degrees = Math.round((Math.atan2(up, across) * 180) / Math.PI);
    return `${lengthText(Math.hypot(across, up) * mm)} · ${degrees}°`;
  }
  const width = Math.abs(across) + 1;
  const height = Math.abs(up) + 1;
  if (tool === "ellipse" && width === height) return `⌀ ${lengthText(width * mm)}`;
  return `${lengthText(width * mm)} × ${lengthText(height * mm)}`;
}
