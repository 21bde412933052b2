// Draws sections side by side into a PNG file, without a page: for looking at what one draws.
import { writeFileSync } from "node:fs";
import { crc32, deflateSync } from "node:zlib";
import { rasterizeShapes } from "../src/content/pixelSheet";
import { cellColour } from "../src/content/sheetColours";
import type { Shape } from "../src/scene/sceneTypes";
import { shapesBounds } from "../src/sim/state/bake/bodyShapes";

interface Section {
  readonly name: string;
  readonly shapes: readonly Shape[];
}

/** Pixels. */
const PICTURE_WIDTH = 1800;
const GAP = 12;
/** Height of a picture over the width of its column, at most. */
const TALLEST = 0.7;
const BACKGROUND = [54, 60, 70, 255];
const INK = [235, 235, 235, 255];
const LETTER_SCALE = 2;
/**
 * Three dots and an empty one between letters: 8 pixels at scale 2.
 */
const LETTER_WIDTH = 4 * LETTER_SCALE;
/**
 * Five rows of dots with one free row above and one below: 14 pixels at scale 2.
 */
const CAPTION_HEIGHT = 7 * LETTER_SCALE;

/** Letters of 3 × 5 dots: one octal digit a row, from the top. */
const LETTERS = new Map(
  [
    ..."a25755 b65656 c34443 d65556 e74647 f74644 g34553 h55755 i72227 j11152 k55655 l44447 m57755 n65555".split(" "),
    ..."o25552 p65644 q25563 r65655 s34216 t72222 u55557 v55552 w55775 x55255 y55222 z71247".split(" "),
    ..."075557 126227 261247 371317 455711 574616 634757 771222 875757 975716 _00007 .00002".split(" "),
  ].map((glyph) => [glyph[0], Array.from(glyph.slice(1), Number)]),
);

interface Picture {
  readonly width: number;
  readonly height: number;
  /** Four bytes a pixel, rows from the top. */
  readonly bytes: Uint8Array;
}

/** Writes the sections with their names and their greatest extents, in rows of equal columns. */
export function drawSections(file: string, sections: readonly Section[], columns = columnsFor(sections.length)): void {
  // Every column takes a tile and the gap to its right, after one gap at the left edge. Four
  // columns give floor(1788 / 4) - 12 = 435 pixels.
  const tile = Math.floor((PICTURE_WIDTH - GAP) / columns) - GAP;
  const drawn = sections.map(({ name, shapes }) => {
    const bounds = shapesBounds(shapes);
    const width = bounds[2] - bounds[0];
    const height = bounds[3] - bounds[1];
    // Metres a pixel. The larger of the two scales makes the section fit both the width of the
    // tile and its greatest height: at a tile of 435, a section of 1 m by 1 m is bound by its
    // height, at 1 / 304.5.
    const pixel = Math.max(width / tile, height / (TALLEST * tile));
    return {
      caption: `${name} ${captionLength(Math.max(width, height))}`,
      art: rasterizeShapes(shapes, bounds, pixel, tile),
    };
  });
  const rows = Array.from({ length: Math.ceil(drawn.length / columns) }, (_, row) =>
    drawn.slice(row * columns, (row + 1) * columns),
  );
  // A row is as high as its highest picture, so that the captions below it line up.
  const heights = rows.map((row) => Math.max(...row.map(({ art }) => art.h)));
  const height = heights.reduce((sum, rowHeight) => sum + rowHeight + CAPTION_HEIGHT + GAP, GAP);
  const picture = { width: PICTURE_WIDTH, height, bytes: new Uint8Array(4 * PICTURE_WIDTH * height) };
  for (let i = 0; i < picture.bytes.length; i += 4) picture.bytes.set(BACKGROUND, i);

  let top = GAP;
  for (const [k, row] of rows.entries()) {
    for (const [column, { art, caption }] of row.entries()) {
      const left = GAP + column * (tile + GAP);
      for (let cell = 0; cell < art.data.length; cell++) {
        // An empty cell leaves the background as it is.
        if (art.data[cell] === 0) continue;
        const col = cell % art.w;
        const up = Math.floor(cell / art.w);
        // Cells count their rows from the bottom, the picture from the top, hence the flip: with
        // 10 rows, row 0 lands 9 pixels below `top`.
        const pixel = (top + art.h - 1 - up) * picture.width + left + col;
        cellColour(picture.bytes, 4 * pixel, art.data[cell], col, up);
      }
      // The caption is cut to the letters that fit its tile, 54 of them at 435 pixels, or it would
      // run into the next column.
      drawCaption(picture, caption.slice(0, Math.floor(tile / LETTER_WIDTH)), left, top + heights[k] + LETTER_SCALE);
    }
    top += heights[k] + CAPTION_HEIGHT + GAP;
  }
  writeFileSync(file, pngOf(picture));
}

/**
 * About as many columns as rows, up to six: 10 sections get 4 columns, 50 get 6.
 */
function columnsFor(count: number): number {
  return Math.min(6, Math.ceil(Math.sqrt(count)));
}

/**
 * Below a metre, millimetres to one decimal: 0.0305 becomes 30.5mm. From there on, metres to two:
 * 3.021 becomes 3.02m.
 */
function captionLength(metres: number): string {
  return metres < 1 ? `${Math.round(metres * 1e4) / 10}mm` : `${Math.round(metres * 100) / 100}m`;
}

/**
 * The glyphs exist in lower case alone. A character without one, such as a space or a hyphen,
 * draws nothing but still takes its width.
 */
function drawCaption({ width, bytes }: Picture, text: string, left: number, top: number): void {
  for (const [k, letter] of Array.from(text.toLowerCase()).entries()) {
    for (const [row, dots] of (LETTERS.get(letter) ?? []).entries()) {
      for (let dot = 0; dot < 3 * LETTER_SCALE; dot++) {
        // The highest of the three bits is the left dot: an octal 5, binary 101, inks the left and
        // the right one. Dividing by the scale repeats each dot over two pixels.
        if ((dots & (4 >> Math.floor(dot / LETTER_SCALE))) === 0) continue;
        for (let line = 0; line < LETTER_SCALE; line++) {
          const pixel = (top + row * LETTER_SCALE + line) * width + left + k * LETTER_WIDTH + dot;
          bytes.set(INK, 4 * pixel);
        }
      }
    }
  }
}

/**
 * The last three bytes of the header stay zero: the standard compression and filter methods, and
 * no interlacing.
 */
function pngOf({ width, height, bytes }: Picture): Buffer {
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(height, 4);
  // Eight bits a channel, red, green, blue and alpha.
  header.set([8, 6], 8);
  const rowBytes = 4 * width;
  // Each row starts with the number of its filter: none.
  const rows = Buffer.alloc((rowBytes + 1) * height);
  for (let row = 0; row < height; row++) {
    rows.set(bytes.subarray(row * rowBytes, (row + 1) * rowBytes), row * (rowBytes + 1) + 1);
  }
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  return Buffer.concat([signature, chunk("IHDR", header), chunk("IDAT", deflateSync(rows)), chunk("IEND", null)]);
}

/**
 * The length in front counts the content without the four letters of the type, while the checksum
 * covers both. An empty chunk such as IEND therefore has length 0 but still a checksum.
 */
function chunk(type: string, content: Buffer | null): Buffer {
  const body = Buffer.concat([Buffer.from(type, "latin1"), content ?? Buffer.alloc(0)]);
  const length = Buffer.alloc(4);
  length.writeUInt32BE(body.length - 4);
  const checksum = Buffer.alloc(4);
  checksum.writeUInt32BE(crc32(body));
  return Buffer.concat([length, body, checksum]);
}
