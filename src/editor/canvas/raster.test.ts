/*
 * Checks the painting tools against small pictures written as text. Rows of characters become a
 * sheet, a tool changes that sheet in place, and the sheet is turned back into rows for the
 * comparison, so expected results read the way they look, highest row first. Where a picture would
 * be unwieldy, the painted cells are counted instead, and radial copies are compared with a plain
 * second calculation over the whole sheet. Tools overwrite their input, so every case paints on a
 * sheet of its own.
 */
import { expect, test } from "vitest";
import { newGrid } from "../../content/pixelSheet";
import type { PixelArt } from "../../scene/sceneTypes";
import { SeededRandom } from "../../sim/state/random";
import {
  centreArt,
  flipArtX,
  flipArtY,
  floodFill,
  type PaintOptions,
  paintDot,
  paintEllipse,
  paintLine,
  paintRect,
  shiftArt,
  snapToOctant,
} from "./raster";

const PLAIN: PaintOptions = { value: 1, size: 1, outline: false, mirrorX: false, mirrorY: false, protect: false };

/** A sheet from its highest row down: a digit is a cell's value, a dot an empty cell. */
function drawn(...rows: string[]): PixelArt {
  const art = newGrid(rows[0].length, rows.length, 0.001);
  // Row 0 of a sheet is its lowest, hence the reversal. A dot gives NaN, which becomes 0. Rows
  // must be equally long, or the cells after a shorter one slip out of their columns.
  art.data.set(rows.toReversed().flatMap((row) => Array.from(row, (cell) => Number(cell) || 0)));
  return art;
}

function rowsOf({ w, h, data }: PixelArt): string[] {
  const row = (r: number) => Array.from(data.subarray(r * w, (r + 1) * w), (value) => value || ".").join("");
  return Array.from({ length: h }, (_, r) => row(h - 1 - r));
}

function cellsOf({ data }: PixelArt): number {
  // The sign counts a cell as 1 whatever its material.
  return data.reduce((count, value) => count + Math.sign(value), 0);
}

test("the brush is as round as its cells allow", () => {
  const cells = [1, 2, 3, 4, 5, 6, 7, 8].map((size) => {
    const art = newGrid(11, 11, 0.001);
    paintDot(art, 5, 5, { ...PLAIN, size });
    return cellsOf(art);
  });
  // Size 2 has radius 0.5, which reaches no neighbour, so it paints 1 cell like size 1. Size 4 has
  // radius 1.5 and limit 2.5: the diagonal neighbours, at 1 + 1 = 2, still belong to it, which
  // makes 9.
  expect(cells).toEqual([1, 1, 5, 9, 13, 21, 29, 37]);
});

test("lines join two cells in every direction, and shapes fill the box of their corners", () => {
  // Corners may come in any order and lie outside the sheet. Filled shapes ignore the brush size,
  // which is why sizes 5 and 3 leave theirs no larger than the box.
  const cases: [paint: (art: PixelArt) => void, rows: string[]][] = [
    [(art) => paintLine(art, 0, 0, 5, 2, PLAIN), ["......", "....11", "..11..", "11...."]],
    [(art) => paintLine(art, 5, 3, 4, 0, PLAIN), [".....1", ".....1", "....1.", "....1."]],
    [(art) => paintLine(art, -3, 1, 9, 1, PLAIN), ["......", "......", "111111", "......"]],
    [(art) => paintRect(art, 4, 2, 3, -5, { ...PLAIN, size: 5 }), ["......", "...11.", "...11.", "...11."]],
    [(art) => paintRect(art, 0, 0, 3, 3, { ...PLAIN, outline: true }), ["1111..", "1..1..", "1..1..", "1111.."]],
    [(art) => paintEllipse(art, 0, 0, 4, 2, { ...PLAIN, size: 3 }), ["......", ".111..", "11111.", ".111.."]],
    [(art) => paintEllipse(art, 0, 0, 2, 2, { ...PLAIN, outline: true }), ["......", "111...", "1.1...", "111..."]],
    // No room is left for a hole.
    [
      (art) => paintEllipse(art, 0, 0, 2, 2, { ...PLAIN, outline: true, size: 2 }),
      ["......", "111...", "111...", "111..."],
    ],
  ];
  for (const [paint, rows] of cases) {
    const art = newGrid(6, 4, 0.001);
    paint(art);
    expect(rowsOf(art)).toEqual(rows);
  }
});

test("a circle's outline is a ring one brush thick", () => {
  const cells = [false, true].map((outline) => {
    const art = newGrid(9, 9, 0.001);
    paintEllipse(art, 1, 1, 7, 7, { ...PLAIN, outline });
    return cellsOf(art);
  });
  // The radius is 3.5, so 37 cells lie within it. A brush of 1 leaves an inner radius of 2.5,
  // which holds 21 of them, and 37 - 21 = 16 remain.
  expect(cells).toEqual([37, 16]);
});

test("protected material stays, also under mirror images; erasing clears it all the same", () => {
  const paint = (options: Partial<PaintOptions>) => {
    const art = drawn("2....", "..2..", "....2");
    // The dot at the lower left has images in the other three corners, two of which hold material
    // 2 already.
    paintDot(art, 0, 0, { ...PLAIN, mirrorX: true, mirrorY: true, protect: true, ...options });
    return rowsOf(art);
  };
  expect(paint({})).toEqual(["2...1", "..2..", "1...2"]);
  expect(paint({ protect: false })).toEqual(["1...1", "..2..", "1...1"]);
  expect(paint({ value: 0 })).toEqual([".....", "..2..", "....."]);
});

test("radial copies are whole, spare what was there before, and are made once for each operation", () => {
  // With an even side the centre lies between cells, at 3.5, so four quarter turns of cell 3, 3
  // make a block of two by two.
  const dot = newGrid(8, 8, 0.001);
  paintDot(dot, 3, 3, { ...PLAIN, radial: 4 });
  expect(rowsOf(dot).slice(3, 5)).toEqual(["...11...", "...11..."]);

  // 30 images are cut to the limit of 24, so both sheets must come out the same.
  const [once, most, tooMany] = [1, 24, 30].map((radial) => {
    const art = newGrid(60, 60, 0.001);
    paintDot(art, 55, 30, { ...PLAIN, radial });
    return art;
  });
  expect(cellsOf(once)).toBe(1);
  expect(rowsOf(tooMany)).toEqual(rowsOf(most));

  // The 3 in the centre and the 2 below were there before: neither is copied, and the 2 also keeps
  // its cell from the lower arm.
  const cross = drawn(".......", ".......", ".......", "...3...", ".......", ".......", "...2...");
  paintRect(cross, 5, 3, 6, 3, { ...PLAIN, radial: 4, protect: true });
  expect(rowsOf(cross)).toEqual(["...1...", "...1...", ".......", "11.3.11", ".......", "...1...", "...2..."]);

  // What the definition says, cell by cell: a turned cell, and any cell that comes from a painted one.
  const random = new SeededRandom(3);
  const place = () => Math.floor(random.range(-2, 40));
  for (let k = 0; k < 30; k++) {
    // At 38 columns the sheet is wider than one tile of 32, so shapes can cross from one tile to
    // the next. Seven images give angles at which turned cells have to be rounded.
    const art = newGrid(38, 29, 0.001);
    const corners = [place(), place(), place(), place()] as const;
    const options = { ...PLAIN, size: 4, outline: k % 2 === 0, mirrorX: k % 3 === 0 };
    // Painted without radial copies, this is the plain shape from which the expected result is
    // turned.
    const once = newGrid(38, 29, 0.001);
    paintRect(once, ...corners, options);
    paintRect(art, ...corners, { ...options, radial: 7 });
    expect(rowsOf(art)).toEqual(rowsOf(turnedCopies(once, 7)));
  }
});

function turnedCopies(art: PixelArt, images: number): PixelArt {
  const { w, h } = art;
  const copies = newGrid(w, h, art.cell);
  copies.data.set(art.data);
  const cx = (w - 1) / 2;
  const cy = (h - 1) / 2;
  const inside = (c: number, r: number) => c >= 0 && r >= 0 && c < w && r < h;
  // Reads only from the original and writes only to the copy, so that no image is itself turned
  // again. Image 0 is the drawing as it stands.
  for (let k = 1; k < images; k++) {
    const cos = Math.cos((2 * Math.PI * k) / images);
    const sin = Math.sin((2 * Math.PI * k) / images);
    for (let r = 0; r < h; r++) {
      for (let c = 0; c < w; c++) {
        // Forwards: where this cell lands. At a quarter turn, the cell one to the right of the
        // centre goes to the one above it.
        const toC = Math.round(cx + (c - cx) * cos - (r - cy) * sin);
        const toR = Math.round(cy + (c - cx) * sin + (r - cy) * cos);
        if (art.data[r * w + c] !== 0 && inside(toC, toR)) copies.data[toR * w + toC] = 1;
        // Backwards: which cell lands here. Rounding makes the two directions disagree in places,
        // and a cell found by either one counts.
        const fromC = Math.round(cx + (c - cx) * cos + (r - cy) * sin);
        const fromR = Math.round(cy - (c - cx) * sin + (r - cy) * cos);
        if (inside(fromC, fromR) && art.data[fromR * w + fromC] !== 0) copies.data[r * w + c] = 1;
      }
    }
  }
  return copies;
}

test("a fill reaches round corners but not through diagonal gaps, and knows no symmetry", () => {
  const maze = ["....2", "222.2", "2...2", "2.222", "2...."];
  const fill = (col: number, row: number, options: Partial<PaintOptions>) => {
    const art = drawn(...maze);
    // Symmetry is switched on for every fill, so a mirrored or turned copy would show up in the
    // results.
    floodFill(art, col, row, { ...PLAIN, mirrorX: true, radial: 4, ...options });
    return rowsOf(art);
  };
  expect(fill(0, 4, { protect: true })).toEqual(["11112", "22212", "21112", "21222", "21111"]);
  expect(fill(0, 0, {})).toEqual(["....2", "111.2", "1...2", "1.222", "1...."]);
  expect(fill(4, 4, { value: 0, protect: true })).toEqual([".....", "222..", "2....", "2....", "2...."]);
  // Three ways to change nothing: the pressed cell is protected, it holds the new value already,
  // or it lies outside the sheet.
  for (const untouched of [fill(0, 0, { protect: true }), fill(0, 0, { value: 2 }), fill(5, 0, {})]) {
    expect(untouched).toEqual(maze);
  }
});

test("lines snap to the nearest of eight directions", () => {
  const ends = [
    [4, 2],
    [5, 2],
    [2, -5],
    [-4, 3],
    [0, 0],
  ].map(([col, row]) => snapToOctant(10, 10, 10 + col, 10 + row));
  // A side more than twice the other wins: 5 to 2 runs level, while 4 to 2 is still diagonal. A
  // diagonal reaches the rounded mean of both sides, so -4 and 3 give 3.5, hence 4 cells each way.
  expect(ends).toEqual([
    [13, 13],
    [15, 10],
    [10, 5],
    [6, 14],
    [10, 10],
  ]);
});

test("the whole drawing is moved, flipped and centred", () => {
  // The drawing fills columns 0 to 1 and rows 1 to 2. Centring shifts it by 1.5 columns, rounded
  // to 2, and by -0.5 rows, rounded to 0.
  const cases: [change: (art: PixelArt) => void, rows: string[]][] = [
    [(art) => shiftArt(art, 1, 0), [".12..", "..3..", "....."]],
    [(art) => shiftArt(art, -1, 1), ["3....", ".....", "....."]],
    [(art) => shiftArt(art, 0, -3), [".....", ".....", "....."]],
    [flipArtX, ["...21", "...3.", "....."]],
    [flipArtY, [".....", ".3...", "12..."]],
    // Halves go right and up.
    [centreArt, ["..12.", "...3.", "....."]],
  ];
  for (const [change, rows] of cases) {
    const art = drawn("12...", ".3...", ".....");
    change(art);
    expect(rowsOf(art)).toEqual(rows);
  }
});
