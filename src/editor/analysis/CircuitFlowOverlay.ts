// Plays the energy plan of a drawn circuit over its sheet: a lead-in, the plan, a fade, again and again.
import { smoothstep } from "../../numbers";
import { CELL_CLASS, DEVICE_STATE, ENERGY_TIMING, type EnergyMap } from "./energyRecords";
import { drawFlowShapes, type SheetView } from "./flowShapes";
import { type GlowLayers, type PlanMoment, paintGlow } from "./glow";

/** Room for the glow round the cells of the plan, cells. */
const OVERLAY_PAD = 4;
/** Newly powered cells light up in the order of their way from the source, so many cells a second. */
const FRESH_STAGGER = 70;
/** Closer than this, the widest glow would cover the cells, screen pixels per cell. */
const CLOSE_ZOOM = 10;

/** One pixel a cell. */
class Layer {
  readonly canvas: HTMLCanvasElement;
  readonly pixels: Uint32Array;

  private constructor(
    private readonly context: CanvasRenderingContext2D,
    private readonly image: ImageData,
  ) {
    this.canvas = context.canvas;
    this.pixels = new Uint32Array(image.data.buffer);
  }

  /** Null without a drawing context. */
  static create(w: number, h: number): Layer | null {
    const context = newContext(w, h);
    return context && new Layer(context, context.createImageData(w, h));
  }

  /** Shows what the pixels hold. */
  put(): void {
    this.context.putImageData(this.image, 0, 0);
  }
}

function newContext(w: number, h: number): CanvasRenderingContext2D | null {
  const canvas = document.createElement("canvas");
  canvas.width = w;
  canvas.height = h;
  return canvas.getContext("2d");
}

interface Canvases {
  readonly fx: Layer;
  readonly tint: Layer;
  readonly burn: Layer;
  /** The glow at half and at a quarter of its size: drawn large again, it is soft. */
  readonly half: CanvasRenderingContext2D;
  readonly quarter: CanvasRenderingContext2D;
  readonly pixels: GlowLayers;
}

export class CircuitFlowOverlay {
  private map: EnergyMap | null = null;
  /** Clock time at which the loop began, ms. */
  private start = 0;
  /** Of each record, the clock time from which a newly powered cell is shown, ms; 0 for other cells. */
  private fresh: Float64Array | null = null;
  /** The cells that had power in the last plan. */
  private lit: { readonly w: number; readonly h: number; readonly cells: Uint8Array } | null = null;
  /** The pixel of each record. */
  private pix = new Int32Array(0);
  private bw = 0;
  private bh = 0;
  private layers: Canvases | null = null;
  /** Some cell was scorched when the layers were painted last. */
  private burning = false;

  /** Takes a new plan, or none; the loop goes on when the new plan is the same. `now` is the clock time, ms. */
  update(map: EnergyMap | null, now: number): void {
    if (map === this.map) return;
    const before = this.map;
    this.map = map;
    if (map === null) return;
    const { w, c0, r0, c1, r1, cells } = map;
    const padded = (length: number) => 4 * Math.ceil((length + 2 * OVERLAY_PAD) / 4);
    this.bw = padded(c1 - c0 + 1);
    this.bh = padded(r1 - r0 + 1);
    this.pix = cells.map((cell) => {
      const col = cell % w;
      const row = (cell - col) / w;
      return (r1 + OVERLAY_PAD - row) * this.bw + col - c0 + OVERLAY_PAD;
    });
    if (before?.signature === map.signature) return;
    this.start = now;
    this.lightUp(map, now);
  }

  /** Finds the cells that had no power in the last plan. */
  private lightUp(map: EnergyMap, now: number): void {
    const { w, h, cells, at } = map;
    const before = this.lit;
    const lit = new Uint8Array(w * h);
    // A sheet grows evenly on both sides.
    const ox = before ? (w - before.w) / 2 : -1;
    const oy = before ? (h - before.h) / 2 : -1;
    const isComparable = ox >= 0 && oy >= 0 && Number.isInteger(ox) && Number.isInteger(oy);
    const wasLit = (cell: number) => {
      if (!before || !isComparable) return false;
      const col = (cell % w) - ox;
      const row = Math.floor(cell / w) - oy;
      return col >= 0 && row >= 0 && col < before.w && row < before.h && before.cells[row * before.w + col] === 1;
    };
    const freshRecords: number[] = [];
    let nearest = Number.POSITIVE_INFINITY;
    for (let record = 0; record < cells.length; record++) {
      if (!isPowered(map, record)) continue;
      lit[cells[record]] = 1;
      if (wasLit(cells[record])) continue;
      freshRecords.push(record);
      nearest = Math.min(nearest, at[record]);
    }
    this.lit = { w, h, cells: lit };
    this.fresh = freshRecords.length > 0 ? new Float64Array(cells.length) : null;
    for (const record of freshRecords) {
      if (this.fresh) this.fresh[record] = now + ((at[record] - nearest) / FRESH_STAGGER) * 1000 + 1;
    }
  }

  /** Draws the plan at clock time `now`, ms; a still picture with reduced motion. */
  draw(context: CanvasRenderingContext2D, view: SheetView, now: number, reduced: boolean): void {
    const { map } = this;
    const layers = map && this.canvases();
    if (!layers) return;
    const moment = reduced ? { T: 0, P: -1, F: 1 } : this.momentAt(map, now);
    this.paint(map, layers, view.zoom, moment, reduced ? 0 : now);

    const { zoom } = view;
    const left = view.x + (map.c0 - OVERLAY_PAD) * zoom;
    const top = view.y + (map.h - 1 - map.r1 - OVERLAY_PAD) * zoom;
    const cover = (image: HTMLCanvasElement, mode: GlobalCompositeOperation, alpha: number) => {
      context.globalCompositeOperation = mode;
      context.globalAlpha = alpha;
      context.drawImage(image, left, top, this.bw * zoom, this.bh * zoom);
    };
    context.save();
    context.imageSmoothingEnabled = false;
    if (this.burning) cover(layers.burn.canvas, "multiply", 1);
    cover(layers.tint.canvas, "color", 1);
    context.imageSmoothingEnabled = true;
    cover(layers.quarter.canvas, "lighter", zoom > CLOSE_ZOOM ? 0.35 : 0.55);
    cover(layers.half.canvas, "lighter", 0.6);
    context.imageSmoothingEnabled = false;
    cover(layers.fx.canvas, "lighter", 0.85);
    context.globalAlpha = 1;
    drawFlowShapes(context, view, map, moment);
    context.restore();
  }

  private momentAt({ period }: EnergyMap, now: number): PlanMoment {
    const T = now / 1000;
    if (period === 0) return { T, P: -1, F: 1 };
    const elapsed = ((now - this.start) / 1000) % period;
    return { T, P: elapsed - ENERGY_TIMING.LEAD_IN, F: 1 - smoothstep(elapsed, period - 0.9, period - 0.15) };
  }

  /** Layers of the right size; null when there are none to be had. */
  private canvases(): Canvases | null {
    const { bw, bh, layers } = this;
    if (layers?.fx.canvas.width === bw && layers.fx.canvas.height === bh) return layers;
    const fx = Layer.create(bw, bh);
    const tint = Layer.create(bw, bh);
    const burn = Layer.create(bw, bh);
    const half = newContext(bw / 2, bh / 2);
    const quarter = newContext(bw / 4, bh / 4);
    this.burning = false;
    this.layers =
      fx && tint && burn && half && quarter
        ? { fx, tint, burn, half, quarter, pixels: { glow: fx.pixels, tint: tint.pixels, scorch: burn.pixels } }
        : null;
    return this.layers;
  }

  private paint(map: EnergyMap, layers: Canvases, zoom: number, moment: PlanMoment, now: number): void {
    const { fx, tint, burn, half, quarter, pixels } = layers;
    fx.pixels.fill(0);
    tint.pixels.fill(0);
    if (this.burning) burn.pixels.fill(0);
    this.burning = paintGlow(map, pixels, this.pix, this.fresh, zoom, moment, now);
    fx.put();
    tint.put();
    if (this.burning) burn.put();
    shrink(fx.canvas, half);
    shrink(half.canvas, quarter);
  }
}

/** Cells with power from the start. */
function isPowered({ cls, dev, devices }: EnergyMap, record: number): boolean {
  switch (cls[record]) {
    case CELL_CLASS.ENERGIZED:
    case CELL_CLASS.CURRENT:
    case CELL_CLASS.SOURCE:
      return true;
    case CELL_CLASS.LOAD:
      return devices[dev[record]].state === DEVICE_STATE.NOW;
    default:
      return false;
  }
}

/** Draws an image at half its size. */
function shrink(image: HTMLCanvasElement, onto: CanvasRenderingContext2D): void {
  const { width, height } = onto.canvas;
  onto.clearRect(0, 0, width, height);
  onto.drawImage(image, 0, 0, width, height);
}
