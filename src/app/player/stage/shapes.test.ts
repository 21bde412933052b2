/*
 * Checks both ways in which a pixel sheet gets its glow: an outline for each run of painted cells,
 * or a single box once there are too many runs.
 */
import { expect, test } from "vitest";
import { newGrid } from "../../../content/pixelSheet";
import type { PixelsGeom } from "../../../scene/sceneTypes";
import { glowOutline } from "./shapes";

/** A chequerboard about the point (1, 0), from the second column and row on. */
function chequerboard(side: number): PixelsGeom {
  const art = newGrid(side, side, 0.5);
  for (let i = 0; i < art.data.length; i++) {
    const col = i % side;
    const row = Math.floor(i / side);
    if (col > 0 && row > 0 && (col + row) % 2 === 0) art.data[i] = 1;
  }
  return { kind: "pixels", x: 1, y: 0, ...art };
}

test("a drawing glows along its cells, one of a very fine pattern round its box", () => {
  expect(glowOutline(chequerboard(4)).match(/M/g)).toHaveLength(5);
  // Columns 1 to 2047 are painted, 1023.5 wide at 0.5 a cell: from -510.5 to 513.
  expect(glowOutline(chequerboard(2048))).toBe("M -510.5 -511.5 L 513 -511.5 L 513 512 L -510.5 512 Z");
});
