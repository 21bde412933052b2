// The outline of a limb: a bent tube whose front and back have radii of their own.
import { smoothstep } from "../../numbers";
import { direction } from "../../scene/geometry";
import type { Point } from "../../scene/sceneTypes";
import type { Outline } from "./outlineKit";

/** Rows of (t, left, right): radii to the left and right of the way, from t = 0 at the segment's start to 1 at its end. */
export type RadiusProfile = readonly (readonly [number, number, number])[];

/** How many pieces of a side may be cut away on the inside of a bend. */
const TRIM_REACH = 11;

/** The left and the right radius: the rows are joined without a kink. */
function smoothProfileAt(rows: RadiusProfile, t: number): Point {
  if (t <= rows[0][0]) return [rows[0][1], rows[0][2]];
  for (let i = 1; i < rows.length; i++) {
    const [from, left0, right0] = rows[i - 1];
    const [to, left1, right1] = rows[i];
    if (t > to) continue;
    const u = (t - from) / (to - from || 1);
    const eased = smoothstep(u, 0, 1);
    return [left0 + (left1 - left0) * eased, right0 + (right1 - right0) * eased];
  }
  const [, left, right] = rows[rows.length - 1];
  return [left, right];
}

export function segmentIntersection(a1: Point, a2: Point, b1: Point, b2: Point): Point | undefined {
  const [ax, ay] = [a2[0] - a1[0], a2[1] - a1[1]];
  const [bx, by] = [b2[0] - b1[0], b2[1] - b1[1]];
  const cross = ax * by - ay * bx;
  if (Math.abs(cross) < 1e-14) return undefined;
  const [dx, dy] = [b1[0] - a1[0], b1[1] - a1[1]];
  const alongA = (dx * by - dy * bx) / cross;
  const alongB = (dx * ay - dy * ax) / cross;
  if (alongA < 0 || alongA > 1 || alongB < 0 || alongB > 1) return undefined;
  return [a1[0] + ax * alongA, a1[1] + ay * alongA];
}

/** On the inside of a bend both sides end where they cross. */
function joinInside(before: readonly Point[], after: readonly Point[]): Point[] {
  for (let i = before.length - 1; i > Math.max(0, before.length - 1 - TRIM_REACH); i--) {
    for (let j = 0; j < Math.min(TRIM_REACH, after.length - 1); j++) {
      const crossing = segmentIntersection(before[i - 1], before[i], after[j], after[j + 1]);
      if (crossing) return [...before.slice(0, i), crossing, ...after.slice(j + 1)];
    }
  }
  return [...before, ...after];
}

/** On the outside of a bend an arc round the joint leads from one side to the next. */
function joinOutside(
  before: readonly Point[],
  after: readonly Point[],
  [x, y]: Point,
  r: number,
  from: Point,
  to: Point,
) {
  const start = Math.atan2(from[1], from[0]);
  const difference = Math.atan2(to[1], to[0]) - start;
  const turn = difference - 2 * Math.PI * Math.ceil((difference - Math.PI) / (2 * Math.PI));
  const steps = Math.max(1, Math.ceil(Math.abs(turn) / 0.2));
  const arc: Point[] = [];
  for (let k = 1; k < steps; k++) {
    const angle = start + (turn * k) / steps;
    arc.push([x + r * Math.cos(angle), y + r * Math.sin(angle)]);
  }
  return [...before, ...arc, ...after];
}

/** A round end, from the side with the first radius over the tip to the side with the second. */
function endCap([x, y]: Point, [ux, uy]: Point, first: number, second: number): Point[] {
  const cap: Point[] = [];
  for (let j = 1; j <= 7; j++) {
    const along = Math.sin((j * Math.PI) / 8);
    const across = Math.cos((j * Math.PI) / 8);
    const r = across > 0 ? first : second;
    cap.push([x + (ux * along - uy * across) * r, y + (uy * along + ux * across) * r]);
  }
  return cap;
}

/** The tube round a polyline, with one radius profile for each of its segments. */
export function limbOutline(polyline: readonly Point[], profiles: readonly RadiusProfile[], step = 0.045): Outline {
  const ways = profiles.map((_, i) => direction(polyline[i], polyline[i + 1]));
  let left: Point[] = [];
  let right: Point[] = [];
  for (let i = 0; i < profiles.length; i++) {
    const [x0, y0] = polyline[i];
    const [x1, y1] = polyline[i + 1];
    const [ux, uy] = ways[i];
    const samples = Math.max(4, Math.ceil(Math.hypot(x1 - x0, y1 - y0) / step));
    const newLeft: Point[] = [];
    const newRight: Point[] = [];
    for (let j = 0; j <= samples; j++) {
      const t = j / samples;
      const [l, r] = smoothProfileAt(profiles[i], t);
      const x = x0 + (x1 - x0) * t;
      const y = y0 + (y1 - y0) * t;
      newLeft.push([x - uy * l, y + ux * l]);
      newRight.push([x + uy * r, y - ux * r]);
    }
    const [px, py] = i > 0 ? ways[i - 1] : ways[i];
    const turn = px * uy - py * ux;
    if (Math.abs(turn) <= 1e-6) {
      left.push(...newLeft);
      right.push(...newRight);
      continue;
    }
    const [l, r] = smoothProfileAt(profiles[i - 1], 1);
    if (turn > 0) {
      left = joinInside(left, newLeft);
      right = joinOutside(right, newRight, polyline[i], r, [py, -px], [uy, -ux]);
    } else {
      left = joinOutside(left, newLeft, polyline[i], l, [-py, px], [-uy, ux]);
      right = joinInside(right, newRight);
    }
  }
  const last = profiles.length - 1;
  const [startLeft, startRight] = smoothProfileAt(profiles[0], 0);
  const [endLeft, endRight] = smoothProfileAt(profiles[last], 1);
  const [ux, uy] = ways[0];
  const points = [
    ...left,
    ...endCap(polyline[last + 1], ways[last], endLeft, endRight),
    ...right.reverse(),
    ...endCap(polyline[0], [-ux, -uy], startRight, startLeft),
  ];
  return { points, weights: points.map(() => 1) };
}
