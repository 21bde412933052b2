// Sheets as pictures of one pixel a cell.

import { cellColour, gridPalette, paintGrid, pictureCanvas } from "../../content/sheetColours";
import type { PixelArt } from "../../scene/sceneTypes";

/** Changes far apart are drawn apart, where they don't lie side by side. */
const ROWS_PER_STRIP = 32;

/** A drawing that stays as it is; blank where there is no drawing context. */
export function artToCanvas(art: PixelArt): HTMLCanvasElement {
  return pictureCanvas(art.w, art.h, (image) => paintGrid(image, art)) ?? document.createElement("canvas");
}

/**
 * The sheet that is drawn on. It remembers the cells that it shows, so that only changed ones are painted anew: on the
 * largest sheet that decides whether a stroke keeps up with the pointer.
 */
export class SheetImage {
  // One canvas for good: while a sheet grows step by step, new ones would pile up faster than browsers clear them away.
  private readonly canvas = document.createElement("canvas");
  private readonly context = this.canvas.getContext("2d");
  /** The cells as the canvas shows them. */
  private cells = new Uint8Array(0);
  /** For the pixels on their way to the canvas; strips that change as a whole share it. */
  private pixels: ImageData | null = null;
  private shown: PixelArt | null = null;

  /** A cheap call takes it that a sheet shown before has not been painted since. */
  show(art: PixelArt, cheap: boolean): HTMLCanvasElement {
    const { canvas, context } = this;
    const { w, h, data } = art;
    if (!context || (cheap && this.shown === art)) return canvas;
    if (this.cells.length !== w * h || canvas.width !== w) {
      canvas.width = w;
      canvas.height = h;
      this.cells = new Uint8Array(w * h);
    }
    for (let row = 0; row < h; row += ROWS_PER_STRIP) {
      const end = Math.min(h, row + ROWS_PER_STRIP);
      if (!areEqual(this.cells, data, row * w, end * w)) this.updateStrip(context, art, row, end);
    }
    this.shown = art;
    return canvas;
  }

  /** Brings the rows from `from` to before `to` up to date. */
  private updateStrip(context: CanvasRenderingContext2D, { w, h, data }: PixelArt, from: number, to: number): void {
    const { cells } = this;
    let left = w;
    let right = -1;
    let bottom = h;
    let top = -1;
    for (let row = from; row < to; row++) {
      const start = row * w;
      for (let col = 0; col < w; col++) {
        if (cells[start + col] === data[start + col]) continue;
        if (col < left) left = col;
        if (col > right) right = col;
        if (row < bottom) bottom = row;
        top = row;
      }
    }
    if (top < 0) return;
    cells.set(data.subarray(from * w, to * w), from * w);

    const width = right - left + 1;
    const height = top - bottom + 1;
    if (this.pixels?.width !== width || this.pixels.height !== height) {
      this.pixels = context.createImageData(width, height);
    }
    const bytes = this.pixels.data;
    const pixels = new Uint32Array(bytes.buffer);
    const colours = new Uint32Array(gridPalette().buffer);
    let pixel = 0;
    // Images count their rows from the top.
    for (let row = top; row >= bottom; row--) {
      for (let col = left; col <= right; col++) {
        const value = data[row * w + col];
        const colour = colours[value];
        // A painted cell that is clear in the palette has its colour by its place.
        if (colour === 0 && value !== 0) cellColour(bytes, 4 * pixel, value, col, row);
        else pixels[pixel] = colour;
        pixel++;
      }
    }
    context.putImageData(this.pixels, left, h - 1 - top);
  }
}

/** Compares four bytes at a time; a range that can't be cut so counts as different. */
function areEqual(a: Uint8Array, b: Uint8Array, from: number, to: number): boolean {
  if ((a.byteOffset + from) % 4 !== 0 || (b.byteOffset + from) % 4 !== 0 || (to - from) % 4 !== 0) return false;
  const words = (to - from) / 4;
  const ofA = new Int32Array(a.buffer, a.byteOffset + from, words);
  const ofB = new Int32Array(b.buffer, b.byteOffset + from, words);
  for (let k = 0; k < words; k++) if (ofA[k] !== ofB[k]) return false;
  return true;
}
