// Draws the sections of bodies side by side into a PNG file, without a page.
import { writeFileSync } from "node:fs";
import { crc32, deflateSync } from "node:zlib";
import { rasterizeShapes } from "../src/content/pixelSheet";
import type { PixelArt, Shape } from "../src/content/sceneTypes";
import { paintGrid } from "../src/content/sheetColours";
import { shapesBounds } from "../src/sim/state/bodyShapes";

export interface Section {
  readonly name: string;
  readonly shapes: readonly Shape[];
}

const GAP = 12;
const BACKGROUND = [38, 46, 74, 255];

interface Picture {
  readonly width: number;
  readonly height: number;
  /** Red, green, blue and alpha of each pixel, from the top. */
  readonly data: Uint8ClampedArray;
}

/**
 * The array starts as zeros, so a pixel that paintGrid does not touch keeps alpha 0, by which
 * `place` knows to skip it.
 */
function paint(art: PixelArt): Picture {
  const data = new Uint8ClampedArray(4 * art.w * art.h);
  paintGrid({ data }, art);
  return { width: art.w, height: art.h, data };
}

/** Draws each section with its longer side `size` pixels long; the names are told in the order of the rows. */
export function writeSections(file: string, sections: readonly Section[], size = 400, columns = 4): void {
  const rows: Picture[][] = [];
  for (let first = 0; first < sections.length; first += columns) {
    const row = sections.slice(first, first + columns);
    // The picture itself carries no captions, so the console tells which section is where.
    console.log(row.map(({ name }) => name).join(" | "));
    rows.push(
      row.map(({ shapes }) => {
        const bounds = shapesBounds(shapes);
        // One scale for both directions keeps the proportions: a section of 2 by 1 at size 400
        // gets 0.005 a pixel, so about 400 by 200 pixels.
        const longer = Math.max(bounds[2] - bounds[0], bounds[3] - bounds[1]);
        return paint(rasterizeShapes(shapes, bounds, longer / size, size));
      }),
    );
  }

  // Each height includes the gap that follows its row; the one above the first row is added in the
  // sum below.
  const heights = rows.map((row) => GAP + Math.max(...row.map(({ height }) => height)));
  // With fewer sections than columns the sheet shrinks to what is there: two of size 400 make 2 ×
  // 412 + 12 = 836 pixels.
  const width = Math.min(columns, sections.length) * (size + GAP) + GAP;
  const height = heights.reduce((sum, rowHeight) => sum + rowHeight, GAP);
  const data = new Uint8ClampedArray(4 * width * height);
  for (let at = 0; at < data.length; at += 4) data.set(BACKGROUND, at);
  let top = GAP;
  for (const [index, row] of rows.entries()) {
    for (const [column, picture] of row.entries()) place(picture, data, width, GAP + column * (size + GAP), top);
    top += heights[index];
  }
  writeFileSync(file, encodePng({ width, height, data }));
}

/**
 * Copies a picture with its top left corner at the given pixel. Pixels with alpha 0 let the
 * background show; others replace it without blending. Nothing is clipped here, so the caller must
 * make the sheet large enough.
 */
function place(picture: Picture, sheet: Uint8ClampedArray, sheetWidth: number, left: number, top: number): void {
  for (let y = 0; y < picture.height; y++) {
    for (let x = 0; x < picture.width; x++) {
      const from = 4 * (y * picture.width + x);
      if (picture.data[from + 3] === 0) continue;
      sheet.set(picture.data.subarray(from, from + 4), 4 * ((top + y) * sheetWidth + left + x));
    }
  }
}

/**
 * Twelve bytes surround the body: four each for its length, the type and the checksum.
 */
function pngChunk(type: string, body: Uint8Array): Buffer {
  const chunk = Buffer.alloc(body.length + 12);
  chunk.writeUInt32BE(body.length);
  chunk.write(type, 4, "latin1");
  chunk.set(body, 8);
  // The checksum covers type and body, so the slice leaves out the length in front and the
  // checksum's own four bytes at the end.
  chunk.writeUInt32BE(crc32(chunk.subarray(4, -4)), body.length + 8);
  return chunk;
}

function encodePng({ width, height, data }: Picture): Buffer {
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width);
  header.writeUInt32BE(height, 4);
  // Eight bits each for red, green, blue and alpha.
  header.set([8, 6], 8);
  // Each row begins with the number of its filter: none.
  const rows = Buffer.alloc(height * (4 * width + 1));
  // The extra 1 steps over the filter byte, which stays zero from the allocation.
  for (let y = 0; y < height; y++) rows.set(data.subarray(4 * y * width, 4 * (y + 1) * width), y * (4 * width + 1) + 1);
  // Latin-1 writes one byte a character; UTF-8 would turn the first into two and spoil the
  // signature.
  const signature = Buffer.from("\x89PNG\r\n\x1a\n", "latin1");
  // The order is fixed by the format: the header comes first and the empty IEND last.
  const chunks = [pngChunk("IHDR", header), pngChunk("IDAT", deflateSync(rows)), pngChunk("IEND", Buffer.alloc(0))];
  return Buffer.concat([signature, ...chunks]);
}
