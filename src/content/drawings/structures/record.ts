// A building in section, the target it becomes, and what all of them are drawn with. Shots come from the left.

import type { TargetDef } from "../../targets/model";
import {
  type DrawnSection,
  type DrawnShape,
  drawnCapsule,
  drawnRect,
  drawnSectionTarget,
  drawnShape,
} from "../drawnKit";

export interface DrawnStructure extends DrawnSection {
  /** Height of the ground, where it is drawn, too. */
  readonly chao?: number;
}

export function drawnStructureTarget({ chao, ...section }: DrawnStructure): TargetDef {
  return {
    ...drawnSectionTarget(section, ["structures", "construction"]),
    ...(chao !== undefined && { ground: chao }),
  };
}

/** Thickness of boards, and of thin plates, frames and shelves, m. */
export const FURNITURE_BOARD = 0.04;

/** A round bar or pipe of mild steel. */
export function steelBar(x1: number, y1: number, x2: number, y2: number, r: number, label: string): DrawnShape {
  return drawnCapsule(x1, y1, x2, y2, r, "steel_mild", label);
}

/** One reinforcing bar. */
export function rebarBar(x1: number, y1: number, x2: number, y2: number, label = "vergalhão"): DrawnShape {
  return steelBar(x1, y1, x2, y2, 0.02, label);
}

/** A box and the void inside its walls; what it holds is drawn after it. */
export function hollowBox(
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  material: string,
  label: string,
  inside: string,
  wall = FURNITURE_BOARD,
): DrawnShape[] {
  return [
    drawnRect(x0, y0, x1, y1, material, label),
    drawnRect(x0 + wall, y0 + wall, x1 - wall, y1 - wall, null, inside),
  ];
}

/** Two legs, posts or walls, at the outer ends of the stretch from x0 to x1. */
export function uprightPair(
  x0: number,
  x1: number,
  y0: number,
  y1: number,
  material: string,
  label: string,
  width = FURNITURE_BOARD,
): DrawnShape[] {
  return [drawnRect(x0, y0, x0 + width, y1, material, label), drawnRect(x1 - width, y0, x1, y1, material, label)];
}

/** Upright on the line x = cx, with the widths of its lower and upper edge. */
export function drawnTrapezoid(
  cx: number,
  y0: number,
  y1: number,
  lower: number,
  upper: number,
  material: string | null,
  label: string,
): DrawnShape {
  const [a, b] = [lower / 2, upper / 2];
  return drawnShape([cx - a, y0, cx + a, y0, cx + b, y1, cx - b, y1], material, label);
}

/** The places from the first one on, a step apart, that lie below the limit. */
export function placesEvery(first: number, step: number, limit: number): number[] {
  const places: number[] = [];
  for (let x = first; x < limit; x += step) places.push(x);
  return places;
}
