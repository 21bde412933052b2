// The hot gas as it is drawn: a window of the grid, one byte a cell. After ultra-fast impacts the flash of gas leaves a
// cloud that lingers, rises and fades.
import { envText } from "../../../envKnob";
import { CellBox } from "../../processes/gas/cellBox";
import { moveCells } from "../../processes/gas/gasCells";
import type { GasGrid } from "../../processes/gas/gasGrid";
import type { GasFrame } from "../protocol";

const clouds = envText("TARVEX_NUVEM", "") !== "0";

/** Less gas than this is not shown, J. */
const LEAST_TOTAL = 1e-6;
/** Pressure at which gas is drawn at full strength, Pa. */
const FULL_PRESSURE = 2e7;
/** A cloud whose densest cell has less is gone, J/m³. */
const LEAST_CLOUD = 1e5;

/** Where a cell's gas comes from as the cloud drifts up; a little is lost. */
const KEPT = 0.98;
const FROM_SELF = 0.44;
const FROM_SIDE = 0.12;
const FROM_BELOW = 0.24;
const FROM_ABOVE = 0.08;

/**
 * The cells of a box, brightest where `values` are largest; null when they are all 0. All that is at full strength looks
 * the same: a new blast must not dim the fire of the last one.
 */
function drawCells(
  { nx, ny, x0, y0, cell, cellVolume }: GasGrid,
  values: Float32Array,
  box: CellBox,
  max: number,
  contrast: (share: number) => number,
): GasFrame | null {
  if (!(max > 0)) return null;
  const sw = box.x1 - box.x0 + 1;
  const sh = box.y1 - box.y0 + 1;
  const full = cellVolume * FULL_PRESSURE;
  const brightest = Math.min(max, full);
  const data = new Uint8Array(sw * sh);
  for (let row = 0; row < sh; row++) {
    const from = (box.y0 + row) * nx + box.x0;
    for (let column = 0; column < sw; column++) {
      const value = values[from + column];
      if (value > 0) data[row * sw + column] = Math.min(255, Math.round(contrast(value / brightest) * 255));
    }
  }
  const strength = Math.sqrt(brightest / full);
  return { data, nx, ny, x0, y0, cell, max, strength, sx: box.x0, sy: box.y0, sw, sh };
}

function largestIn(values: Float32Array, nx: number, box: CellBox): number {
  let max = 0;
  for (let row = box.y0; row <= box.y1; row++) {
    for (let i = row * nx + box.x0; i <= row * nx + box.x1; i++) if (values[i] > max) max = values[i];
  }
  return max;
}

/** Grows a box by one cell on every side, within the grid. */
function widen(box: CellBox, { nx, ny }: GasGrid): void {
  box.set(Math.max(box.x0 - 1, 0), Math.max(box.y0 - 1, 0), Math.min(box.x1 + 1, nx - 1), Math.min(box.y1 + 1, ny - 1));
}

/** The gas as it is now. */
export function liveGasFrame(grid: GasGrid): GasFrame | null {
  if (!(grid.total > LEAST_TOTAL)) return null;
  const box = new CellBox();
  box.join(grid.live);
  widen(box, grid);
  return drawCells(grid, grid.energy, box, largestIn(grid.energy, grid.nx, box), Math.sqrt);
}

export class GasCloud {
  /** J per cell of the gas grid; nothing lies outside `box`. */
  private cells = new Float32Array(0);
  private readonly box = new CellBox();
  /** Whole cells that the gas had moved on through the grid when the cloud last went with it. */
  private columnsMoved = 0;
  private rowsMoved = 0;
  /** The row below as it was before the drift. */
  private rowBelow = new Float32Array(0);

  clear(): void {
    const { cells, box } = this;
    const nx = this.rowBelow.length;
    for (let row = box.y0; row <= box.y1; row++) cells.fill(0, row * nx + box.x0, row * nx + box.x1 + 1);
    box.clear();
  }

  /** What the run shows of its gas; `advance` when simulated time has passed. */
  frame(grid: GasGrid, ultraImpact: boolean, advance: boolean): GasFrame | null {
    return (ultraImpact && clouds ? this.cloudFrame(grid, advance) : null) ?? liveGasFrame(grid);
  }

  private cloudFrame(grid: GasGrid, advance: boolean): GasFrame | null {
    const { box } = this;
    const { nx, ny, cellVolume } = grid;
    if (this.cells.length !== nx * ny || this.rowBelow.length !== nx) {
      this.cells = new Float32Array(nx * ny);
      this.rowBelow = new Float32Array(nx);
      box.clear();
    }
    moveCells(grid, this.cells, box, grid.columnsMoved - this.columnsMoved, grid.rowsMoved - this.rowsMoved);
    this.columnsMoved = grid.columnsMoved;
    this.rowsMoved = grid.rowsMoved;
    if (advance && !box.empty) {
      widen(box, grid);
      this.drift(nx);
    }
    if (grid.total > LEAST_TOTAL) this.takeIn(grid);
    if (box.empty) return null;
    const max = largestIn(this.cells, nx, box);
    if (!(max / cellVolume > LEAST_CLOUD)) {
      this.clear();
      return null;
    }
    return drawCells(grid, this.cells, box, max, (share) => share ** 0.3);
  }

  /** Each cell mixes with its neighbours as they were, row by row from the lowest. */
  private drift(nx: number): void {
    const { cells, rowBelow, box } = this;
    const { x0, y0, x1, y1 } = box;
    rowBelow.fill(0, x0, x1 + 1);
    for (let row = y0; row <= y1; row++) {
      let left = 0;
      for (let column = x0; column <= x1; column++) {
        const i = row * nx + column;
        const self = cells[i];
        const right = column < x1 ? cells[i + 1] : 0;
        const above = row < y1 ? cells[i + nx] : 0;
        const below = rowBelow[column];
        cells[i] = KEPT * (FROM_SELF * self + FROM_SIDE * (left + right) + FROM_BELOW * below + FROM_ABOVE * above);
        rowBelow[column] = self;
        left = self;
      }
    }
  }

  private takeIn({ energy, live, nx }: GasGrid): void {
    const { cells } = this;
    for (let row = live.y0; row <= live.y1; row++) {
      for (let i = row * nx + live.x0; i <= row * nx + live.x1; i++) if (energy[i] > cells[i]) cells[i] = energy[i];
    }
    this.box.join(live);
  }
}
