// Boxes in the scene, and the chunks that they reach: most passes look for the matter near something.
import type { SimState } from "../state/SimState";

/** A box with named edges, for loops that read it for every chunk; m. */
export interface Region {
  readonly x0: number;
  readonly y0: number;
  readonly x1: number;
  readonly y1: number;
}

/** The same box, so much larger on every side. */
export function grown({ x0, y0, x1, y1 }: Region, by: number): Region {
  return { x0: x0 - by, y0: y0 - by, x1: x1 + by, y1: y1 + by };
}

/** The chunk's particles may lie in the box. */
export function chunkMeets(state: SimState, chunk: number, { x0, y0, x1, y1 }: Region): boolean {
  const { chunkMinX, chunkMinY, chunkMaxX, chunkMaxY } = state;
  return chunkMaxX[chunk] >= x0 && chunkMinX[chunk] <= x1 && chunkMaxY[chunk] >= y0 && chunkMinY[chunk] <= y1;
}
