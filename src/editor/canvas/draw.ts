// Draws the canvas from scratch: the sheet with what is laid over it, the guides, and what the pointer is about to do.
import type { PixelArt } from "../../scene/sceneTypes";
import { CircuitFlowOverlay } from "../analysis/CircuitFlowOverlay";
import type { PixelCanvasProps } from "./canvasInputs";
import { cellSizeText, type SizeLabel, scaleBar, sizeText } from "./labels";
import { SheetImage } from "./sheetImage";
import type { CanvasBox, CanvasView, Cell } from "./view";

/** What is drawn, besides the host's inputs. */
export interface CanvasContent {
  readonly props: PixelCanvasProps;
  /** The sheet in use. */
  readonly art: PixelArt;
  readonly view: CanvasView;
  /** The cell under the pointer. */
  readonly hover: Cell | null;
  readonly label: SizeLabel | null;
  readonly placement: Placement | null;
  /** The user wants nothing to move by itself. */
  readonly calm: boolean;
}

/** A stamp that is being placed. */
export interface Placement {
  /** The canvas's own copy. */
  readonly art: PixelArt;
  readonly image: HTMLCanvasElement;
  /** The sheet's cell that the stamp's lowest and leftmost one lies on; also off the sheet. */
  readonly col: number;
  readonly row: number;
}

const GRID_MAJOR_EVERY = 10;
/** Below these distances, pixels, lines would only grey the sheet. */
const CLOSEST_MINOR_LINES = 5;
const CLOSEST_MAJOR_LINES = 14;
const SMALLEST_OUTLINED_CELL = 3;

const BACKGROUND = "#0b0e13";
const FONT = "ui-monospace, monospace";

export class CanvasDrawing {
  private readonly sheet = new SheetImage();
  private readonly circuit = new CircuitImage();
  private readonly flow = new CircuitFlowOverlay();

  /** With `cheap`, the cells are known not to have changed. */
  draw(context: CanvasRenderingContext2D, box: CanvasBox, ratio: number, content: CanvasContent, cheap: boolean): void {
    const { props, art, view, label, placement } = content;
    const sheet = this.sheet.show(art, cheap);
    context.save();
    context.scale(ratio, ratio);
    context.fillStyle = BACKGROUND;
    context.fillRect(0, 0, box.width, box.height);
    context.imageSmoothingEnabled = false;
    drawOverSheet(context, sheet, content);

    // Colours of another length belong to a sheet that has grown since.
    if (props.circuit?.length === 4 * art.w * art.h) {
      context.globalAlpha = 0.75;
      drawOverSheet(context, this.circuit.show(props.circuit, art), content);
      context.globalAlpha = 1;
    }

    this.drawFlow(context, content);

    context.lineWidth = 1;
    if (props.showGrid) drawGrid(context, box, view);
    drawGuides(context, box, content);
    if (placement) drawPlacement(context, placement, content);
    // Light marks on light material would be lost without a shadow.
    context.shadowColor = BACKGROUND;
    context.shadowBlur = 3 * ratio;
    if (!placement) drawBrush(context, content);
    drawScale(context, box, content);
    context.shadowBlur = 0;
    if (label) drawLabel(context, box, label, content);
    context.restore();
  }

  private drawFlow(context: CanvasRenderingContext2D, { props: { energy }, art, view, calm }: CanvasContent): void {
    const now = performance.now();
    if (!energy) {
      this.flow.update(null, now);
    } else if (energy.w === art.w && energy.h === art.h) {
      this.flow.update(energy, now);
      this.flow.draw(context, view, now, calm);
    }
  }
}

/** The colours of the circuit check as a picture. */
class CircuitImage {
  private readonly canvas = document.createElement("canvas");
  private shown: PixelCanvasProps["circuit"] = null;

  show(colours: Uint8Array, { w, h }: PixelArt): HTMLCanvasElement {
    const { canvas } = this;
    if (this.shown === colours && canvas.width === w) return canvas;
    this.shown = colours;
    canvas.width = w;
    canvas.height = h;
    const context = canvas.getContext("2d");
    if (!context) return canvas;
    const image = context.createImageData(w, h);
    image.data.set(colours);
    context.putImageData(image, 0, 0);
    return canvas;
  }
}

function drawOverSheet(
  context: CanvasRenderingContext2D,
  image: HTMLCanvasElement,
  { art, view }: CanvasContent,
): void {
  context.drawImage(image, view.x, view.y, art.w * view.zoom, art.h * view.zoom);
}

/** The middle of the pixel, where a thin line is sharp. */
function sharp(position: number): number {
  return Math.round(position) + 0.5;
}

function drawGrid(context: CanvasRenderingContext2D, box: CanvasBox, { x, y, zoom }: CanvasView): void {
  const lines = (step: number, opacity: number) => {
    context.strokeStyle = `rgba(255,255,255,${opacity})`;
    context.beginPath();
    for (
      let col = step * Math.ceil(Math.floor(-x / zoom) / step);
      col <= Math.ceil((box.width - x) / zoom);
      col += step
    ) {
      context.moveTo(sharp(x + col * zoom), 0);
      context.lineTo(sharp(x + col * zoom), box.height);
    }
    for (
      let row = step * Math.ceil(Math.floor(-y / zoom) / step);
      row <= Math.ceil((box.height - y) / zoom);
      row += step
    ) {
      context.moveTo(0, sharp(y + row * zoom));
      context.lineTo(box.width, sharp(y + row * zoom));
    }
    context.stroke();
  };
  if (zoom >= CLOSEST_MINOR_LINES) lines(1, 0.05);
  if (GRID_MAJOR_EVERY * zoom >= CLOSEST_MAJOR_LINES) lines(GRID_MAJOR_EVERY, 0.1);
}

/** Where the mirrors stand, and the rays that the drawing is repeated along. */
function drawGuides(context: CanvasRenderingContext2D, box: CanvasBox, { props, art, view }: CanvasContent): void {
  const cx = sharp(view.x + (art.w * view.zoom) / 2);
  const cy = sharp(view.y + (art.h * view.zoom) / 2);
  context.strokeStyle = "rgba(245,158,11,0.30)";
  context.setLineDash([4, 4]);
  context.beginPath();
  context.moveTo(cx, 0);
  context.lineTo(cx, box.height);
  context.moveTo(0, cy);
  context.lineTo(box.width, cy);
  context.stroke();

  const { radial } = props;
  if (radial >= 2) {
    const length = Math.hypot(box.width, box.height);
    context.strokeStyle = "rgba(245,158,11,0.18)";
    context.setLineDash([2, 5]);
    context.beginPath();
    for (let ray = 0; ray < radial; ray++) {
      const angle = Math.PI / 2 + (2 * Math.PI * ray) / radial;
      context.moveTo(cx, cy);
      context.lineTo(cx + length * Math.cos(angle), cy - length * Math.sin(angle));
    }
    context.stroke();
  }
  context.setLineDash([]);
}

function drawPlacement(context: CanvasRenderingContext2D, placement: Placement, { art, view }: CanvasContent): void {
  const { zoom } = view;
  const left = view.x + placement.col * zoom;
  const top = view.y + (art.h - placement.row - placement.art.h) * zoom;
  const width = placement.art.w * zoom;
  const height = placement.art.h * zoom;
  context.globalAlpha = 0.85;
  context.drawImage(placement.image, left, top, width, height);
  context.globalAlpha = 1;
  context.strokeStyle = "rgba(56,189,248,0.95)";
  context.lineWidth = 1.5;
  context.setLineDash([6, 4]);
  context.strokeRect(sharp(left), sharp(top), Math.round(width), Math.round(height));
  context.setLineDash([]);
  context.lineWidth = 1;
}

function drawBrush(context: CanvasRenderingContext2D, { props, art, view, hover }: CanvasContent): void {
  const { x, y, zoom } = view;
  if (!hover || zoom < SMALLEST_OUTLINED_CELL || props.tool === "hand") return;
  const [col, row] = hover;
  const half = (props.size - 1) / 2;
  const side = props.size * zoom;
  context.strokeStyle = "rgba(255,255,255,0.55)";
  context.strokeRect(sharp(x + (col - half) * zoom), sharp(y + (art.h - 1 - row - half) * zoom), side, side);
}

function drawScale(context: CanvasRenderingContext2D, box: CanvasBox, { props, art, view }: CanvasContent): void {
  // Under the host's bar in the compact layout, else in the lower left corner.
  const { insetTop = 0 } = props;
  const baseline = insetTop > 0 ? insetTop + 22 : box.height - 18;
  const left = 14.5;
  const { width, text } = scaleBar(art.cell, view.zoom);
  context.strokeStyle = "rgba(230,233,239,0.75)";
  context.fillStyle = context.strokeStyle;
  context.beginPath();
  context.moveTo(left, baseline - 4);
  context.lineTo(left, baseline);
  context.lineTo(left + width, baseline);
  context.lineTo(left + width, baseline - 4);
  context.stroke();
  context.font = `11px ${FONT}`;
  context.fillText(text, left, baseline - 7);
  context.fillText(cellSizeText(art.cell), left, insetTop > 0 ? baseline + 15 : box.height - 4);
}

/** Beside the end of the shape, and always on the canvas. */
function drawLabel(
  context: CanvasRenderingContext2D,
  box: CanvasBox,
  label: SizeLabel,
  { art, view }: CanvasContent,
): void {
  const [col, row] = label.end;
  const text = sizeText(label, art.cell);
  context.font = `12px ${FONT}`;
  const { width } = context.measureText(text);
  const left = Math.min(Math.max(6, view.x + (col + 0.5) * view.zoom + 14), box.width - width - 10);
  const top = Math.min(Math.max(6, view.y + (art.h - 1 - row) * view.zoom - 24), box.height - 26);
  context.fillStyle = "rgba(11,14,19,0.88)";
  context.fillRect(left - 5, top, width + 10, 19);
  context.strokeStyle = "rgba(245,158,11,0.55)";
  context.strokeRect(left - 5.5, top - 0.5, width + 10, 19);
  context.fillStyle = "rgba(245,180,90,0.98)";
  context.fillText(text, left, top + 14);
}
