// A round starts in the open, and a body stands there: where its place lies in a target's matter, it goes to the first
// that is clear.

import { crossingsAt } from "../scene/geometry";
import type { Box, Point, Shape } from "../scene/sceneTypes";
import {
  type PreparedShape,
  prepareShapes,
  shapeMaterialAt,
  shapesBounds,
  topShape,
} from "../sim/state/bake/bodyShapes";

/** Level lines through a round, on which it is held against the target. */
const ROUND_LINES = 64;
/** Such lines through a body lie closer together than any panel is thick, m. */
const BODY_LINE_GAP = 0.005;

function isMatter(parts: readonly PreparedShape[], x: number, y: number): boolean {
  const top = topShape(parts, parts.length - 1, 0, null, x, y);
  // Hidden parts touch nothing.
  return top >= 0 && !parts[top].hidden && shapeMaterialAt(parts[top], x, y) >= 0;
}

/** Where matter lies on a level line, from left to right: from, to, from, to, … */
function matterAlong(parts: readonly PreparedShape[], y: number): number[] {
  const met = parts.filter(({ poly }) => poly.minY <= y && y <= poly.maxY);
  const edges: number[] = [];
  const crossings: number[] = [];
  for (const { poly, pix } of met) {
    crossingsAt(poly, y, crossings);
    edges.push(...crossings);
    for (let col = 1; pix !== null && col < pix.w; col++) edges.push(pix.x + (col - pix.w / 2) * pix.cell);
  }
  edges.sort((a, b) => a - b);

  const matter: number[] = [];
  for (let k = 1; k < edges.length; k++) {
    // Nothing changes between two edges.
    const x = (edges[k - 1] + edges[k]) / 2;
    if (!isMatter(met, x, y)) continue;
    if (matter[matter.length - 1] === edges[k - 1]) matter[matter.length - 1] = edges[k];
    else matter.push(edges[k - 1], edges[k]);
  }
  return matter;
}

/** Evenly through the box of a round, and one through each part of the target: a thin sheet could lie between two. */
function roundLines(target: readonly PreparedShape[], [, bottom, , top]: Box): number[] {
  const even = Array.from({ length: ROUND_LINES }, (_, k) => bottom + ((k + 0.5) / ROUND_LINES) * (top - bottom));
  const middles = target.map(({ poly }) => (Math.max(bottom, poly.minY) + Math.min(top, poly.maxY)) / 2);
  return [...even, ...middles];
}

/** A round or a body lies in matter while its x is between the two. */
interface BlockedStretch {
  readonly from: number;
  readonly to: number;
}

/** `bodyAt` tells where the round or body has matter at each line, from, to, from, to, …, with its own x at 0. */
function blockedStretches(
  target: readonly PreparedShape[],
  lines: readonly number[],
  bodyAt: (line: number, k: number) => readonly number[],
): BlockedStretch[] {
  const stretches: BlockedStretch[] = [];
  for (const [n, line] of lines.entries()) {
    const matter = matterAlong(target, line);
    const body = matter.length > 0 ? bodyAt(line, n) : matter;
    for (let k = 0; k < matter.length; k += 2) {
      for (let j = 0; j < body.length; j += 2) {
        stretches.push({ from: matter[k] - body[j + 1], to: matter[k + 1] - body[j] });
      }
    }
  }
  return stretches;
}

/**
 * The x from which a round at `place` starts, both in the target's own frame: its own where that is clear, or else the
 * first one further back where it is clear and has `room` before it, m.
 */
export function clearStartX(target: readonly Shape[], round: readonly Shape[], place: Point, room: number): number {
  const [x, y] = place;
  const [minX, minY, maxX, maxY] = shapesBounds(round);
  const box: Box = [x + minX, y + minY, x + maxX, y + maxY];
  const inTheWay = prepareShapes({ shapes: target }).filter(
    ({ poly }) => poly.minX < box[2] && poly.maxY > box[1] && poly.minY < box[3],
  );
  const around = inTheWay.filter(({ poly }) => poly.maxX > box[0]);
  if (around.length === 0) return x;
  const body = prepareShapes({ shapes: round });
  const blocked = (parts: readonly PreparedShape[]) =>
    blockedStretches(parts, roundLines(parts, box), (line) => matterAlong(body, line - y));
  if (!blocked(around).some(({ from, to }) => from < x && to > x)) return x;

  // Where the round touches what it then looks at.
  let contact = x;
  for (const { from, to } of blocked(inTheWay).sort((a, b) => b.to - a.to)) {
    if (contact - to >= room) break;
    contact = Math.min(contact, from);
  }
  return contact - room;
}

/** The height at which feet stand on the lowest floor at x between two heights. */
export function floorBetween(target: readonly Shape[], x: number, low: number, high: number): number | undefined {
  const parts = prepareShapes({ shapes: target }).filter(({ poly }) => poly.minX <= x && x <= poly.maxX);
  let wasMatter = false;
  for (let height = low; height <= high; height += BODY_LINE_GAP) {
    const matter = isMatter(parts, x, height);
    // Closer to the floor, they would rub.
    if (wasMatter && !matter) return height + 2 * BODY_LINE_GAP;
    wasMatter = matter;
  }
  return undefined;
}

/** The x nearest to its place at which a body keeps some room, m, between itself and the matter of all targets. */
export function nearestClearX(
  targets: readonly (readonly Shape[])[],
  body: readonly Shape[],
  [x, y]: Point,
  room: number,
): number {
  const [, minY, , maxY] = shapesBounds(body);
  const parts = prepareShapes({ shapes: body });
  const count = Math.ceil((maxY - minY) / BODY_LINE_GAP);
  const rows = Array.from({ length: count }, (_, k) => matterAlong(parts, minY + (k + 0.5) * BODY_LINE_GAP));
  // The matter of each row also counts two lines higher and lower: what is so close above or below would rub.
  const lines = Array.from({ length: count + 4 }, (_, k) => y + minY + (k - 1.5) * BODY_LINE_GAP);
  const bodyAt = (_: number, k: number) => [k - 4, k - 2, k].flatMap((row) => rows[row] ?? []);
  const stretches = targets.flatMap((shapes) =>
    blockedStretches(prepareShapes({ shapes }), lines, bodyAt).map(({ from, to }) => ({
      from: from - room,
      to: to + room,
    })),
  );
  let left = x;
  for (const { from, to } of stretches.sort((a, b) => b.to - a.to)) if (to > left) left = Math.min(left, from);
  let right = x;
  for (const { from, to } of stretches.sort((a, b) => a.from - b.from)) if (from < right) right = Math.max(right, to);
  return x - left <= right - x ? left : right;
}
