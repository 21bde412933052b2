// The pressure wave of a blast as it is shown: a small acoustic solver on a grid that follows the wave. The run doesn't
// feel it.
import type { SimState } from "../state/SimState";

/** A window of the pressure field; an empty one ends the wave. */
export interface AirWaveFrame {
  /** Overpressure of each cell, softly limited, row by row from the lowest. */
  readonly data: Float32Array<ArrayBuffer>;
  /** Lower left corner and cell size, m. */
  readonly x0: number;
  readonly y0: number;
  readonly cell: number;
  /** Cells. */
  readonly w: number;
  readonly h: number;
  /** Visibility of the whole field, 0 to 1. */
  readonly gain: number;
  /** Radius of the largest source, m. */
  readonly size: number;
}

export class AirWave {
  setScene(_bounds: readonly [number, number, number, number], _h: number): void {}

  reset(): void {}

  /** A blast at simulated time `time`. */
  note(_x: number, _y: number, _joules: number, _time: number): void {}

  frame(_state: SimState, _time: number): AirWaveFrame | null {
    return null;
  }
}
