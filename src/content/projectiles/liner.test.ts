/*
 * Draws projectile sections as text and checks which of them yield a liner width. Each drawing
 * becomes parallel lists of x, y and material, one entry per letter, which go to the search with a
 * spacing of 1. Widths therefore come out in rows of the drawing.
 */
import { expect, test } from "vitest";
import { materialIndex } from "../../sim/state/materials/materials";
import { findLinerWidth } from "./liner";

const MATERIALS: Record<string, number> = {
  T: materialIndex("tnt"),
  C: materialIndex("copper"),
  A: materialIndex("tantalum"),
  S: materialIndex("steel_mild"),
};

/** The liner of a projectile drawn with a letter for each particle, 1 apart, its nose to the right, top row first. */
function linerOf(rows: string[], metal = "C") {
  const xs: number[] = [];
  const ys: number[] = [];
  const materials: number[] = [];
  rows.forEach((row, r) => {
    [...row].forEach((letter, x) => {
      if (letter === " ") return;
      xs.push(x);
      // Rows are written top first while y grows upward, so the last row lands at y = 0.
      ys.push(rows.length - 1 - r);
      materials.push(MATERIALS[letter]);
    });
  });
  return findLinerWidth(xs, ys, materials, xs.length, 1, MATERIALS[metal]);
}

const wall = "SSSSSSSSSSS";
/** Four rows of a charge between two walls. */
const charge = (row: string) => [wall, row, row, row, row, wall];

test("a liner has explosive right behind it and free space ahead", () => {
  const cases: [string, string[], number | undefined][] = [
    ["a hollow charge", charge("TTTC      S"), 4],
    ["a copper nose", charge("TTTC      C"), 4],
    ["nothing ahead", charge("TTTC"), undefined],
    ["no room ahead", charge("TTTC S"), undefined],
    ["explosive too far behind", charge("TTT   C    S"), undefined],
    ["no explosive", charge("SSSC      S"), undefined],
    ["another metal", charge("TTTA      S"), undefined],
    ["too narrow", [wall, "TTTS      S", "TTTC      S", "TTTC      S", "TTTS      S", wall], undefined],
    ["a crumb", ["TC  S", "TC  S"], undefined],
  ];
  // A null result turns into undefined here, which is how the table marks drawings without a
  // liner.
  for (const [name, rows, width] of cases) expect(linerOf(rows)?.width, name).toBe(width);
  expect(linerOf(charge("TTTA      S"), "A")).toEqual({ width: 4 });
});

test("a charge beside the projectile's middle is found, and says where it lies", () => {
  const ballast = Array.from({ length: 8 }, () => wall);
  // The mean height, about 5.8, crosses only ballast, so the search moves to the charge's own
  // mean, 10.5. Charge rows span y 9 to 12, and one spacing more each way gives 8 to 13.
  expect(linerOf([...charge("TTTC      S"), ...ballast])).toEqual({ width: 4, band: [8, 13] });
});
