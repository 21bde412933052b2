// After an explosion, a coarse map of the matter around it, from which dust and smoke are drawn.
import type { SimState } from "../state/SimState";

/** A window of cells, row by row from the lowest; one byte a cell in each array. */
export interface SmokeWallFrame {
  /** How full the cell is, 0 to 255. */
  readonly data: Uint8Array<ArrayBuffer>;
  /** Kind of masonry dust, 0 for none. */
  readonly dust: Uint8Array<ArrayBuffer>;
  /** Speed of the fastest masonry, in steps of 0.05 m/s. */
  readonly shake: Uint8Array<ArrayBuffer>;
  /** Lower left corner and cell size, m. */
  readonly x0: number;
  readonly y0: number;
  readonly cell: number;
  /** Cells. */
  readonly w: number;
  readonly h: number;
}

export class SmokeWalls {
  setScene(_bounds: readonly [number, number, number, number], _h: number): void {}

  reset(): void {}

  /** Smoke of exploded matter that covered `area` m². */
  note(_x: number, _y: number, _area: number): void {}

  /** A new map when one is due. */
  frame(_state: SimState, _advanced: boolean): SmokeWallFrame | null {
    return null;
  }
}
