// The player's one view of the world. Everyone draws with the same object: whoever draws after a change sees it.

import { clamp } from "../../../numbers";
import type { Camera2D as View } from "../../../render/view";
import type { Box, Point } from "../../../scene/sceneTypes";

/** How far the user can zoom, pixels a metre. */
const MIN_ZOOM = 5;
const MAX_ZOOM = 2_000_000;

/** Screen points are CSS pixels from the top left corner of the view, y down; the world is in metres, y up. */
export class Camera2D implements View {
  x = 0;
  y = 0;
  zoom = 2000;
  width = 1;
  height = 1;
  /** As far down floating controls cover the view. */
  covered = 0;
  /** As far from its right edge an open drawer does. */
  coveredRight = 0;
  /** It shows what it was last fitted to: nobody has moved it since. */
  fitted = true;

  /** The view has no room on the page: it isn't laid out yet, or hidden with its tab. */
  get collapsed(): boolean {
    return this.width <= 2 || this.height <= 2;
  }

  screenToWorld(sx: number, sy: number): Point {
    return [this.x + (sx - this.width / 2) / this.zoom, this.y - (sy - this.height / 2) / this.zoom];
  }

  worldToScreen(wx: number, wy: number): Point {
    return [(wx - this.x) * this.zoom + this.width / 2, -(wy - this.y) * this.zoom + this.height / 2];
  }

  /** The picture follows a pointer that moved by (dx, dy) pixels. */
  pan(dx: number, dy: number): void {
    this.fitted = false;
    this.x -= dx / this.zoom;
    this.y += dy / this.zoom;
  }

  /** Shows a point of the world in the upper left corner. */
  moveCorner([x, y]: Point): void {
    this.x = x + this.width / 2 / this.zoom;
    this.y = y - this.height / 2 / this.zoom;
  }

  /** The world under the screen point stays there. */
  zoomAt(sx: number, sy: number, factor: number, min = MIN_ZOOM, max = MAX_ZOOM): void {
    this.fitted = false;
    const [beforeX, beforeY] = this.screenToWorld(sx, sy);
    this.zoom = clamp(this.zoom * factor, min, max);
    const [afterX, afterY] = this.screenToWorld(sx, sy);
    this.x += beforeX - afterX;
    this.y += beforeY - afterY;
  }

  /**
   * Frames a box of the world, clear of what covers the view; where a drawer leaves less than half of it, under the
   * drawer. A small view keeps most of its room for the picture, whatever the margin in pixels, but for what stands
   * `above` the box.
   */
  fit([x0, y0, x1, y1]: Box, margin = 40, above = 0): void {
    this.fitted = true;
    const side = this.coveredRight <= this.width / 2 ? this.coveredRight : 0;
    const width = this.width - side;
    const edge = Math.min(margin, Math.max(12, 0.08 * Math.min(width, this.height - this.covered)));
    const covered = this.covered + Math.max(0, above - edge);
    const height = this.height - covered;
    const usableWidth = Math.max(width - 2 * edge, 0.5 * width, 1);
    const usableHeight = Math.max(height - 2 * edge, 0.5 * height, 1);
    const zoom = Math.min(usableWidth / Math.max(x1 - x0, 1e-6), usableHeight / Math.max(y1 - y0, 1e-6));
    this.zoom = Math.max(0.001, zoom);
    this.x = (x0 + x1) / 2 + side / 2 / this.zoom;
    this.y = (y0 + y1) / 2 + covered / 2 / this.zoom;
  }
}
