// The cells that the hot gas of a run lies in: all that spreads the gas, or lets it push, works on them.
import { CellBox } from "./cellBox";

/** A cell with so many particles lets no gas in. Where a thin sheet runs aslant, its cells hold no more. */
export const OCCUPIED = 2;

export class GasCells {
  /** Side of a cell, m. */
  cell = 1;
  nx = 1;
  ny = 1;
  /** Lower left corner of the lowest left cell, m: it moves with the gas, by less than a cell. */
  x0 = 0;
  y0 = 0;
  /** Whole cells that the gas has moved on through the grid, ever. */
  columnsMoved = 0;
  rowsMoved = 0;
  /** m³ */
  cellVolume = 1;
  /** J per cell, row by row from the lowest. */
  energy: Float32Array = new Float32Array(1);
  /** The energies before the current spreading pass. */
  scratch = new Float32Array(1);
  /** Particles in the cell that stand in the gas's way. */
  occupancy = new Uint16Array(1);

  /** J in the grid. */
  total = 0;
  /** J lost to the open air, and J given to particles as heat and work, since the run start. */
  vented = 0;
  transferred = 0;
  /** J of work done on particles since the run start. */
  pushWork = 0;

  /** The last step moved strong gas. */
  strongNow = false;
  /** Energy from which a cell holds strong gas, J. */
  strongFloor = Number.POSITIVE_INFINITY;

  /** All gas lies in here. */
  readonly live = new CellBox();

  /** Cell at a point, −1 outside. */
  indexAt(x: number, y: number): number {
    const column = Math.floor((x - this.x0) / this.cell);
    const row = Math.floor((y - this.y0) / this.cell);
    return column >= 0 && column < this.nx && row >= 0 && row < this.ny ? row * this.nx + column : -1;
  }

  /** Widens the live box within the grid. */
  grow(cells: number): void {
    const { live, nx, ny } = this;
    if (live.empty) return;
    live.grow(cells);
    live.set(Math.max(live.x0, 0), Math.max(live.y0, 0), Math.min(live.x1, nx - 1), Math.min(live.y1, ny - 1));
  }

  /** Loses energy to the open air beyond the grid. */
  vent(joules: number): void {
    this.total -= joules;
    this.vented += joules;
  }
}

/** Moves the values in a box by whole cells, and the box with them; returns the sum of those that leave the grid. */
export function moveCells(
  { nx, ny }: GasCells,
  values: Float32Array,
  box: CellBox,
  columns: number,
  rows: number,
): number {
  const width = box.x1 - box.x0;
  const height = box.y1 - box.y0;
  let lost = 0;
  // Those in front go first, so that none is overwritten.
  for (let k = 0; k <= height; k++) {
    const row = rows > 0 ? box.y1 - k : box.y0 + k;
    for (let l = 0; l <= width; l++) {
      const column = columns > 0 ? box.x1 - l : box.x0 + l;
      const value = values[row * nx + column];
      const x = column + columns;
      const y = row + rows;
      values[row * nx + column] = 0;
      if (x >= 0 && x < nx && y >= 0 && y < ny) values[y * nx + x] = value;
      else lost += value;
    }
  }
  box.move(columns, rows);
  box.set(Math.max(box.x0, 0), Math.max(box.y0, 0), Math.min(box.x1, nx - 1), Math.min(box.y1, ny - 1));
  return lost;
}
