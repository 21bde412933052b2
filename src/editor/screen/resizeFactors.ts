// How far a drawing may be stretched: from one cell to 100 m on each side.
import { clamp } from "../../numbers";

const MAX_SIDE_MM = 100_000;

/** Factors on the width and the height. */
export interface Stretch {
  readonly sx: number;
  readonly sy: number;
}

/** The painted part of a sheet. */
export interface PaintedSize {
  readonly cols: number;
  readonly rows: number;
  readonly widthMm: number;
  readonly heightMm: number;
}

export const UNCHANGED: Stretch = { sx: 1, sy: 1 };

export function stretchWidth({ cols, widthMm }: PaintedSize, sx: number): number {
  return clamp(sx, 1 / cols, MAX_SIDE_MM / widthMm);
}

export function stretchHeight({ rows, heightMm }: PaintedSize, sy: number): number {
  return clamp(sy, 1 / rows, MAX_SIDE_MM / heightMm);
}

/** Both sides by one factor that suits them. */
export function stretchEvenly({ cols, rows, widthMm, heightMm }: PaintedSize, factor: number): Stretch {
  const least = Math.max(1 / cols, 1 / rows);
  const s = clamp(factor, least, Math.min(MAX_SIDE_MM / widthMm, MAX_SIDE_MM / heightMm));
  return { sx: s, sy: s };
}

export function isSameFactor(a: number, b: number): boolean {
  return Math.abs(a - b) < 1e-9;
}
