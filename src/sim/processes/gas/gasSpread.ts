// Weak gas spreads to all sides: wherever two cells lie beside each other, the one that holds more gives to the other.
import { blastSpeedAt, type GasBlast } from "./gasBlast";
import { type GasCells, OCCUPIED } from "./gasCells";
import type { GasParams } from "./gasParams";

/**
 * The largest share of their difference that goes from one cell to the next. So much evens out in one pass what alternates
 * from cell to cell; more would turn it over, and a fire would ripple.
 */
const MAX_SHARE = 0.25;

/** Spreads the gas over `dt`, in `passes` passes; strong gas is left to the blast. */
export function spreadGas(grid: GasCells, blast: GasBlast, dt: number, params: GasParams, passes: number): void {
  const perSpeed = dt / (passes * grid.cell);
  const share = Math.min(params.spreadSpeed * perSpeed, MAX_SHARE);
  if (!(share > 0)) return;
  const strongFloor = grid.strongNow ? grid.strongFloor : Number.POSITIVE_INFINITY;
  // From here on gas slows down, to the speed of the weakest blast at the strong floor.
  const blastShare = blastSpeedAt(grid.strongFloor / grid.cellVolume, params) * perSpeed;
  const slowFloor = strongFloor * (blastShare / share) ** 2;
  for (let pass = 0; pass < passes; pass++) {
    ventBorder(grid, 2 * share);
    // One direction after the other: a fireball would be a square on its corner otherwise.
    spreadAlong(grid, blast, 1, 0, share, slowFloor, strongFloor);
    spreadAlong(grid, blast, 0, 1, share, slowFloor, strongFloor);
  }
}

/** Lets a share of the gas at the grid's border out into the open air. */
function ventBorder(grid: GasCells, share: number): void {
  const { energy, nx, ny, live } = grid;
  for (let row = live.y0; row <= live.y1; row++) {
    const step = row === 0 || row === ny - 1 ? 1 : nx - 1;
    for (let column = 0; column < nx; column += step) {
      const joules = share * energy[row * nx + column];
      energy[row * nx + column] -= joules;
      grid.vent(joules);
    }
  }
}

/** Spreads the gas between each cell and the one that lies (dx, dy) from it. */
function spreadAlong(
  grid: GasCells,
  blast: GasBlast,
  dx: number,
  dy: number,
  share: number,
  slowFloor: number,
  strongFloor: number,
): void {
  const { energy, scratch, occupancy, nx, live } = grid;
  for (let row = live.y0; row <= live.y1; row++) {
    for (let i = row * nx + live.x0; i <= row * nx + live.x1; i++) scratch[i] = energy[i];
  }
  for (let row = live.y0; row <= live.y1 - dy; row++) {
    for (let column = live.x0; column <= live.x1 - dx; column++) {
      const here = row * nx + column;
      const there = here + dy * nx + dx;
      const more = scratch[here] - scratch[there];
      if (more === 0) continue;
      const from = more > 0 ? here : there;
      const to = more > 0 ? there : here;
      if (occupancy[to] >= OCCUPIED) continue;
      let joules = share * Math.abs(more);
      const e = scratch[from];
      if (e > slowFloor) {
        if (e >= strongFloor && blast.holds(from % nx, Math.floor(from / nx))) continue;
        joules *= Math.sqrt(slowFloor / e);
      }
      energy[from] -= joules;
      energy[to] += joules;
    }
  }
}
