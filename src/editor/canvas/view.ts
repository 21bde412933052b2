// Where the sheet stands on the canvas. Screen positions are CSS pixels from the canvas's upper left corner.

import { clamp } from "../../numbers";
import type { PixelArt } from "../../scene/sceneTypes";

export interface CanvasView {
  /** Pixels a cell. */
  zoom: number;
  /** The same before it was rounded to whole pixels. */
  raw: number;
  /** The sheet's upper left corner. */
  x: number;
  y: number;
}

/** May lie outside the sheet. */
export type Cell = readonly [col: number, row: number];

export interface CanvasBox {
  readonly width: number;
  readonly height: number;
}

const MOST_ZOOM = 48;
/** From here on a cell is a whole number of pixels. */
const WHOLE_PIXELS_FROM = 3;
/** Share of the free area that a fitted sheet takes. */
const FITTED_SHARE = 0.94;

/** The scale and the buttons over the lower edge, pixels. */
const BOTTOM_BAND = 26;
const COMPACT_BOTTOM_BAND = 56;
/** The scale under the host's bar in the compact layout. */
const SCALE_BAND = 36;

const PIXELS_PER_LINE = 16;
/** Exponent of the zoom for each pixel that a trackpad's fingers part. */
const PINCH_WHEEL_ZOOM = 0.012;
const MOST_WHEEL_ZOOM = Math.log(1.25);

/** A large sheet can always be seen whole. */
export function minZoom({ w, h }: PixelArt, { width, height }: CanvasBox): number {
  return width === 0 ? 0.5 : Math.min(0.5, 0.5 * Math.min(width / w, height / h));
}

/** What lies under the point stays there. */
export function zoomCanvasAt(view: CanvasView, least: number, sx: number, sy: number, factor: number): void {
  const px = (sx - view.x) / view.zoom;
  const py = (sy - view.y) / view.zoom;
  view.raw = clamp(view.raw * factor, least, MOST_ZOOM);
  view.zoom = view.raw >= WHOLE_PIXELS_FROM ? Math.round(view.raw) : view.raw;
  view.x = sx - px * view.zoom;
  view.y = sy - py * view.zoom;
}

/** Shows the whole sheet in what the host's bar and the canvas's own marks leave free. */
export function fitView(view: CanvasView, art: PixelArt, box: CanvasBox, insetTop: number): void {
  const { w, h } = art;
  const top = insetTop > 0 ? insetTop + SCALE_BAND : 0;
  const height = box.height - top - (insetTop > 0 ? COMPACT_BOTTOM_BAND : BOTTOM_BAND);
  const fitted = FITTED_SHARE * Math.min(box.width / w, height / h);
  view.zoom = clamp(fitted >= 1 ? Math.floor(fitted) : fitted, minZoom(art, box), MOST_ZOOM);
  view.raw = view.zoom;
  view.x = (box.width - w * view.zoom) / 2;
  view.y = top + (height - h * view.zoom) / 2;
}

export function cellAt({ x, y, zoom }: CanvasView, { h }: PixelArt, sx: number, sy: number): Cell {
  return [Math.floor((sx - x) / zoom), h - 1 - Math.floor((sy - y) / zoom)];
}

/** The factor by which a turn of the wheel with the control key zooms; trackpads report two fingers that pinch as one. */
export function wheelZoom(deltaY: number, inLines: boolean): number {
  const pixels = inLines ? deltaY * PIXELS_PER_LINE : deltaY;
  return Math.exp(-clamp(pixels * PINCH_WHEEL_ZOOM, -MOST_WHEEL_ZOOM, MOST_WHEEL_ZOOM));
}
