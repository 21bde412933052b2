// Where the editing marks lie on the stage. Everything is in pixels of the view, y down; `angle` is that of the world.

import { clamp } from "../../../numbers";
import type { Box, Point } from "../../../scene/sceneTypes";
import type { Camera2D } from "./camera";

/** Shortest and longest arrow, and the speeds that they stand for, m/s. */
const MIN_ARROW = 30;
const MAX_ARROW = 195;
const MIN_ARROW_SPEED = 5;
const MAX_ARROW_SPEED = 8000;

/** The ring round a shot is never smaller than a finger can grab. */
export const SHOT_RING_MIN = 13;
const SHOT_RING_FACTOR = 1.35;

const LABEL_CHARACTER = 6.7;

export const BUTTON_RADIUS = 14;
/** A press this near takes hold of a button, a tip or a handle; buttons keep as far from the edges of the view. */
export const GRAB_REACH = 18;
const BUTTON_SPACING = 36;
const BUTTON_ROW_OFFSET = 24;

/** The speed as a length, logarithmic. */
export function arrowLengthPx(speed: number): number {
  const shown = clamp(speed, MIN_ARROW_SPEED, MAX_ARROW_SPEED);
  const share = Math.log(shown / MIN_ARROW_SPEED) / Math.log(MAX_ARROW_SPEED / MIN_ARROW_SPEED);
  return MIN_ARROW + (MAX_ARROW - MIN_ARROW) * share;
}

/** Arrows stay in proportion to the largest target; `radius` is 0 when there is none. */
export function longestArrow(radius: number): number {
  return radius > 0 ? clamp(1.4 * radius, 36, MAX_ARROW) : MAX_ARROW;
}

/** Half the side of the ring round a shot whose half length is `radius`. */
export function shotRingHalf(radius: number): number {
  return Math.max(SHOT_RING_MIN, radius * SHOT_RING_FACTOR);
}

export function arrowTip([x, y]: Point, angle: number, length: number): Point {
  return [x + length * Math.cos(angle), y - length * Math.sin(angle)];
}

/** The arrow head, as the points of a polygon. */
export function arrowHead([x, y]: Point, angle: number): string {
  const ux = Math.cos(angle);
  const uy = -Math.sin(angle);
  const backX = x - 14 * ux;
  const backY = y - 14 * uy;
  return `${x},${y} ${backX - 6 * uy},${backY + 6 * ux} ${backX + 6 * uy},${backY - 6 * ux}`;
}

export interface LabelPlace {
  readonly x: number;
  readonly y: number;
  readonly halfWidth: number;
}

/** The speed label stands beside the tip of its arrow: on the lower side, or right of an upright arrow. */
export function labelPlace([tipX, tipY]: Point, angle: number, text: string): LabelPlace {
  const halfWidth = (text.length * LABEL_CHARACTER) / 2;
  let vx = Math.sin(angle);
  let vy = Math.cos(angle);
  if (vy < -1e-6 || (vy <= 1e-6 && vx < 0)) {
    vx = -vx;
    vy = -vy;
  }
  const away = 16 + Math.abs(vx) * halfWidth + Math.abs(vy) * 7;
  return { x: tipX + vx * away, y: tipY + vy * away, halfWidth };
}

interface SpinMark {
  /** Path of the arc. */
  readonly arc: string;
  /** Points of its arrow head. */
  readonly head: string;
}

/** Three quarters of a circle round a shot, from its tail on; `ringHalf` is half the side of its ring. */
export function spinMark([x, y]: Point, angle: number, spin: number, ringHalf: number): SpinMark {
  const r = Math.min(60, ringHalf + 6);
  const turn = Math.sign(spin);
  const start = angle + Math.PI - turn * ((67.5 * Math.PI) / 180);
  const end = start + turn * 1.5 * Math.PI;
  const at = (px: number, py: number) => `${px.toFixed(1)} ${py.toFixed(1)}`;
  const endX = x + r * Math.cos(end);
  const endY = y - r * Math.sin(end);
  const from = at(x + r * Math.cos(start), y - r * Math.sin(start));
  const alongX = -Math.sin(end) * turn;
  const alongY = -Math.cos(end) * turn;
  const outX = Math.cos(end);
  const outY = -Math.sin(end);
  return {
    arc: `M ${from} A ${r} ${r} 0 1 ${turn > 0 ? 0 : 1} ${at(endX, endY)}`,
    head: [
      at(endX + 7 * alongX, endY + 7 * alongY),
      at(endX + 4.5 * outX, endY + 4.5 * outY),
      at(endX - 4.5 * outX, endY - 4.5 * outY),
    ].join(" "),
  };
}

/** The centres of the lock, duplicate and delete buttons: under the ring or above it, wherever the view has room. */
export function buttonRow(
  [left, top, right, bottom]: Box,
  below: boolean,
  { width, height, covered }: Pick<Camera2D, "width" | "height" | "covered">,
): Point[] {
  const under = bottom + BUTTON_ROW_OFFSET;
  const above = top - BUTTON_ROW_OFFSET;
  const highest = covered + GRAB_REACH;
  const lowest = height - GRAB_REACH;
  let y = below ? under : above;
  if (y < highest) y = under;
  else if (y > lowest) y = above;
  y = clamp(y, highest, lowest);
  const edge = GRAB_REACH + BUTTON_SPACING;
  const x = Math.min(width - edge, Math.max(edge, (left + right) / 2));
  return [
    [x - BUTTON_SPACING, y],
    [x, y],
    [x + BUTTON_SPACING, y],
  ];
}
