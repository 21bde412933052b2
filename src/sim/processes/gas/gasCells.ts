// The cells that the hot gas of a run lies in: all that spreads the gas, or lets it push, works on them.
import { CellBox } from "./cellBox";

/** A cell with so many particles lets no gas in. */
export const OCCUPIED = 3;

export class GasCells {
  /** Side of a cell, m. */
  cell = 1;
  nx = 1;
  ny = 1;
  /** Lower left corner of the lowest left cell, m. The grid moves with its gas, and back once the gas is gone. */
  x0 = 0;
  y0 = 0;
  /** m³ */
  cellVolume = 1;
  /** J per cell, row by row from the lowest. */
  energy = new Float32Array(1);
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
