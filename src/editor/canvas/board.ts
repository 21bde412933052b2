// What the canvas keeps between renders, and what pointer, stamps and drawing share: the sheet in use, the view on it,
// and the marks that are drawn over it.

import type { PixelArt, Point } from "../../scene/sceneTypes";
import { PERF_MODE } from "../../ui/device/platform";
import type { PixelCanvasProps } from "./canvasInputs";
import { type CanvasContent, CanvasDrawing, type Placement } from "./draw";
import type { SizeLabel } from "./labels";
import { type CanvasBox, type CanvasView, type Cell, cellAt, fitView, minZoom, zoomCanvasAt } from "./view";

declare global {
  /** With `perf=1` in the address: how often the canvas has drawn itself, and the milliseconds that took. */
  var __paint: { draws: number; ms: number; max: number } | undefined;
}

if (PERF_MODE) globalThis.__paint = { draws: 0, ms: 0, max: 0 };

const MOST_PIXELS_PER_POINT = 2;
/** Between two pictures of what moves by itself, ms. */
const ANIMATION_GAP = 30;

export class Board implements CanvasContent {
  readonly view: CanvasView = { zoom: 4, raw: 4, x: 0, y: 0 };
  /** Replaced at once when it grows, before the host renders again: events that follow paint into the grown one. */
  art: PixelArt;
  hover: Cell | null = null;
  label: SizeLabel | null = null;
  placement: Placement | null = null;
  readonly calm = matchMedia("(prefers-reduced-motion: reduce)").matches;
  /** When the canvas was last drawn, ms. */
  private drawnAt = Number.NEGATIVE_INFINITY;
  private drawing = new CanvasDrawing();
  private canvas: HTMLCanvasElement | null = null;
  private container: HTMLElement | null = null;
  private fittedToken = -1;
  private frame: number | null = null;

  constructor(public props: PixelCanvasProps) {
    this.art = props.art;
  }

  /** Draws there from now on; null ends it. */
  attach(container: HTMLElement | null, canvas: HTMLCanvasElement | null): void {
    this.container = container;
    this.canvas = canvas;
    if (canvas || this.frame === null) return;
    cancelAnimationFrame(this.frame);
    this.frame = null;
  }

  /** Takes over what the host has rendered; true when that brings another sheet than the one in use. */
  setProps(props: PixelCanvasProps): boolean {
    // A render from before the sheet has grown still has the old one.
    const isNew = props.art !== this.props.art && props.art !== this.art;
    this.props = props;
    if (!isNew) return false;
    const { art } = props;
    const { w, h, cell } = this.art;
    // Undo may bring the sheet from before it grew, evenly on both sides: an odd cell went to the right, and above.
    if (art.cell === cell) this.moveCells(art, Math.trunc((art.w - w) / 2), Math.trunc((art.h - h) / 2));
    else this.art = art;
    return true;
  }

  /** Goes over to a larger or smaller sheet. Its cells have moved in it, but on the screen all stays where it is. */
  private moveCells(art: PixelArt, dc: number, dr: number): void {
    const { view, hover, placement } = this;
    // Rows are counted from below, and the view from above.
    view.x -= dc * view.zoom;
    view.y -= (art.h - this.art.h - dr) * view.zoom;
    if (hover) this.hover = [hover[0] + dc, hover[1] + dr];
    if (placement) this.placement = { ...placement, col: placement.col + dc, row: placement.row + dr };
    this.art = art;
  }

  get box(): CanvasBox {
    return { width: this.container?.clientWidth ?? 0, height: this.container?.clientHeight ?? 0 };
  }

  /** Fits the sheet into the view once for every token, as soon as there is room; else only draws. */
  show(): void {
    const { width, height } = this.box;
    if (this.props.fitToken === this.fittedToken || width === 0 || height === 0) {
      this.redrawCanvas();
      return;
    }
    this.fittedToken = this.props.fitToken;
    this.fit();
  }

  fit(): void {
    fitView(this.view, this.art, this.box, this.props.insetTop ?? 0);
    this.redrawCanvas();
  }

  zoomAt([sx, sy]: Point, factor: number): void {
    zoomCanvasAt(this.view, minZoom(this.art, this.box), sx, sy, factor);
    this.requestRedraw();
  }

  pan(dx: number, dy: number): void {
    this.view.x += dx;
    this.view.y += dy;
    this.requestRedraw();
  }

  /** From the upper left corner of the canvas. */
  pointOf({ clientX, clientY }: { readonly clientX: number; readonly clientY: number }): Point {
    const { left, top } = this.canvas?.getBoundingClientRect() ?? { left: 0, top: 0 };
    return [clientX - left, clientY - top];
  }

  cellAt(event: MouseEvent): Cell {
    return cellAt(this.view, this.art, ...this.pointOf(event));
  }

  /** Asks the host for a sheet that reaches beyond a cell; the result is how far the old cells have moved. */
  growNear([col, row]: Cell, margin: number): Cell {
    const { w, h } = this.art;
    if (col >= margin && row >= margin && col + margin < w && row + margin < h) return [0, 0];
    const { art, dc, dr } = this.props.onGrow(col, row, margin);
    if (dc === 0 && dr === 0) return [0, 0];
    this.moveCells(art, dc, dr);
    return [dc, dr];
  }

  /** One drawing with the next frame, however often it is asked for; the cells must not have changed. */
  requestRedraw(): void {
    this.frame ??= requestAnimationFrame(() => {
      this.frame = null;
      this.redrawCanvas(true);
    });
  }

  /** Keeps drawing, for what moves by itself, until the returned function is called. */
  animate(): () => void {
    let animatedAt = Number.NEGATIVE_INFINITY;
    const draw = (time: number) => {
      frame = requestAnimationFrame(draw);
      if (time - animatedAt < ANIMATION_GAP || performance.now() - this.drawnAt < ANIMATION_GAP) return;
      this.redrawCanvas(true);
      animatedAt = time;
    };
    let frame = requestAnimationFrame(draw);
    return () => cancelAnimationFrame(frame);
  }

  /** A graphics driver that starts anew has forgotten what every canvas held, also those that the drawing is made of. */
  restore(): void {
    this.drawing = new CanvasDrawing();
    this.redrawCanvas();
  }

  redrawCanvas(cheap = false): void {
    const { canvas, container } = this;
    const start = performance.now();
    if (globalThis.__paint) globalThis.__paint.draws++;
    if (!canvas || !container) return;
    const ratio = Math.min(window.devicePixelRatio || 1, MOST_PIXELS_PER_POINT);
    const width = Math.max(1, container.clientWidth);
    const height = Math.max(1, container.clientHeight);
    if (canvas.width !== Math.round(width * ratio) || canvas.height !== Math.round(height * ratio)) {
      canvas.width = Math.round(width * ratio);
      canvas.height = Math.round(height * ratio);
    }
    // Also where the pixels stay as many: the browser's own zoom changes their size.
    canvas.style.width = `${width}px`;
    canvas.style.height = `${height}px`;
    const context = canvas.getContext("2d");
    if (!context) return;
    this.drawing.draw(context, { width, height }, ratio, this, cheap);
    this.drawnAt = performance.now();
    if (!globalThis.__paint) return;
    const ms = this.drawnAt - start;
    globalThis.__paint.ms += ms;
    globalThis.__paint.max = Math.max(globalThis.__paint.max, ms);
  }
}
