// The colours of materials as they are drawn, and the picture of a pixel sheet.

import type { PixelArt } from "../scene/sceneTypes";
import { MATERIAL_INDEX, MATERIALS, materialIndex } from "../sim/state/materials/materials";

/** The cell value of bedrock, which is drawn as mottled rock. */
const BEDROCK_CELL = materialIndex("bedrock") + 1;
/** For a value that names no material. */
const MAGENTA = [255, 0, 255] as const;

/** As a style or a drawing names it; grey for what is no material. */
export function materialColour(id: string): string {
  const index = MATERIAL_INDEX.get(id);
  return index === undefined ? "#888" : `rgb(${MATERIALS[index].color.join(",")})`;
}

/** The same number in [0, 1) for the same whole numbers. */
export function cellHash(col: number, row: number, salt: number): number {
  let s = Math.imul(col, 374761393) + Math.imul(row, 668265263) + Math.imul(salt, 2246822519);
  s = Math.imul(s ^ (s >>> 13), 1274126177);
  return ((s ^ (s >>> 16)) >>> 0) / 2 ** 32;
}

/** The grey of a bedrock cell: blotches of 2 × 2 cells with a finer grain in them. */
export function bedrockTone(col: number, row: number): number {
  const rock = 0.6 * cellHash(Math.floor(col / 2), Math.floor(row / 2), 7) + 0.4 * cellHash(col, row, 9);
  if (rock < 0.3) return 26;
  if (rock < 0.5) return 58;
  return rock < 0.7 ? 92 : 132;
}

let palette: Uint8Array | null = null;

/** Red, green, blue and alpha of every cell value; an empty cell is clear, and bedrock has its colours by place. */
export function gridPalette(): Uint8Array {
  if (palette !== null) return palette;
  palette = new Uint8Array(4 * 256);
  for (let value = 1; value < 256; value++) {
    if (value !== BEDROCK_CELL) palette.set([...(MATERIALS[value - 1]?.color ?? MAGENTA), 255], 4 * value);
  }
  return palette;
}

/** Writes red, green, blue and alpha of a painted cell. */
export function cellColour(
  bytes: Uint8Array | Uint8ClampedArray,
  offset: number,
  value: number,
  col: number,
  row: number,
): void {
  if (value === BEDROCK_CELL) {
    const tone = bedrockTone(col, row);
    bytes[offset] = tone;
    bytes[offset + 1] = tone;
    bytes[offset + 2] = tone + 3;
  } else {
    const [red, green, blue] = MATERIALS[value - 1]?.color ?? MAGENTA;
    bytes[offset] = red;
    bytes[offset + 1] = green;
    bytes[offset + 2] = blue;
  }
  bytes[offset + 3] = 255;
}

/** Paints a sheet into an image of one pixel a cell; images count their rows from the top. */
export function paintGrid(image: Pick<ImageData, "data">, { w, h, data }: PixelArt): void {
  const bytes = image.data;
  const colours = gridPalette();
  const pixelOf = new Uint32Array(colours.buffer);
  const pixels = new Uint32Array(bytes.buffer, bytes.byteOffset, w * h);
  for (let row = 0; row < h; row++) {
    const start = row * w;
    const pixelRow = (h - 1 - row) * w;
    for (let col = 0; col < w; col++) {
      const value = data[start + col];
      if (value === BEDROCK_CELL) cellColour(bytes, 4 * (pixelRow + col), value, col, row);
      else pixels[pixelRow + col] = pixelOf[value];
    }
  }
}

/** A picture on a canvas of its own; null where there is no page to draw on. */
export function pictureCanvas(
  width: number,
  height: number,
  paint: (image: ImageData) => void,
  settings?: CanvasRenderingContext2DSettings,
): HTMLCanvasElement | null {
  if (typeof document === "undefined") return null;
  const canvas = document.createElement("canvas");
  canvas.width = width;
  canvas.height = height;
  const context = canvas.getContext("2d", settings);
  if (context === null) return null;
  const image = context.createImageData(width, height);
  paint(image);
  context.putImageData(image, 0, 0);
  return canvas;
}

/** A picture as a PNG data address; the empty text where there is no page to draw on. */
export function picturePngUrl(width: number, height: number, paint: (image: ImageData) => void): string {
  // Fetching each back from the graphics card would hold up a list of many pictures.
  return pictureCanvas(width, height, paint, { willReadFrequently: true })?.toDataURL("image/png") ?? "";
}

export function gridPngDataUrl(art: PixelArt): string {
  return picturePngUrl(art.w, art.h, (image) => paintGrid(image, art));
}
