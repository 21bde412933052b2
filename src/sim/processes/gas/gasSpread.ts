// Weak gas spreads away from its centre: evenly at first, and along its way once there has been a blast.
import { blastSpeedAt, type GasBlast, towards } from "./gasBlast";
import { type GasCells, OCCUPIED } from "./gasCells";
import type { GasParams } from "./gasParams";

/** The largest share that a cell gives to one side in a pass: all four together leave something. */
const MAX_SHARE = 0.2;

/** Centre of the gas, in cells. */
const centre = { x: 0, y: 0 };

export function diffuse(grid: GasCells, dt: number, params: GasParams): void {
  const share = Math.min((params.spreadSpeed * dt) / grid.cell, MAX_SHARE);
  if (!(share > 0)) return;
  copyLive(grid);
  if (!findCentre(grid)) return;
  const { energy, scratch, nx, ny, live } = grid;
  for (let row = live.y0; row <= live.y1; row++) {
    for (let column = live.x0; column <= live.x1; column++) {
      const i = row * nx + column;
      const e = scratch[i];
      if (!(e > 0)) continue;
      if (column === 0 || column === nx - 1 || row === 0 || row === ny - 1) {
        energy[i] -= 2 * share * e;
        grid.vent(2 * share * e);
        continue;
      }
      const dx = column - centre.x;
      const dy = row - centre.y;
      const distance = Math.abs(dx) + Math.abs(dy);
      if (distance < 1e-9) continue;
      spread(grid, i, dx >= 0 ? i + 1 : i - 1, (share * e * Math.abs(dx)) / distance);
      spread(grid, i, dy >= 0 ? i + nx : i - nx, (share * e * Math.abs(dy)) / distance);
    }
  }
}

/** Spreads the gas outward in all directions, in `passes` passes; strong gas is left to the blast. */
export function drift(grid: GasCells, blast: GasBlast, dt: number, params: GasParams, passes: number): void {
  const perSpeed = dt / (passes * grid.cell);
  const share = Math.min(params.spreadSpeed * perSpeed, MAX_SHARE);
  if (!(share > 0)) return;
  // Between the two floors the gas slows down from its own speed to that of the weakest blast.
  const strongFloor = grid.strongNow ? grid.strongFloor : Number.POSITIVE_INFINITY;
  const blastShare = grid.strongNow ? blastSpeedAt(strongFloor / grid.cellVolume, params) * perSpeed : share;
  const ratio = blastShare / share;
  const slowFloor = ratio < 1 ? strongFloor * ratio * ratio : Number.POSITIVE_INFINITY;
  for (let pass = 0; pass < passes; pass++) {
    copyLive(grid);
    if (pass === 0 && !findCentre(grid)) return;
    driftPass(grid, blast, share, blastShare, slowFloor, strongFloor);
  }
  if (passes > 1) grid.grow(1);
}

function driftPass(
  grid: GasCells,
  blast: GasBlast,
  share: number,
  blastShare: number,
  slowFloor: number,
  strongFloor: number,
): void {
  const { energy, scratch, nx, ny, live } = grid;
  for (let row = live.y0; row <= live.y1; row++) {
    for (let column = live.x0; column <= live.x1; column++) {
      const i = row * nx + column;
      const e = scratch[i];
      if (!(e > 0)) continue;
      if (column === 0 || column === nx - 1 || row === 0 || row === ny - 1) {
        energy[i] -= 2 * share * e;
        grid.vent(2 * share * e);
        continue;
      }
      if (e >= strongFloor && blast.holds(column, row)) continue;
      const flow = e >= slowFloor && e < strongFloor ? blastShare * Math.sqrt(strongFloor * e) : e * share;
      const mx = column - centre.x;
      const my = row - centre.y;
      if (mx > -0.5) spread(grid, i, i + 1, flow * towards(mx + 0.5, my));
      if (mx < 0.5) spread(grid, i, i - 1, flow * towards(0.5 - mx, my));
      if (my > -0.5) spread(grid, i, i + nx, flow * towards(my + 0.5, mx));
      if (my < 0.5) spread(grid, i, i - nx, flow * towards(0.5 - my, mx));
    }
  }
}

/**
 * Moves gas to a cell beside it, at most half of what there is more of it here: a long fire would be hollow otherwise, and
 * pull matter into its middle.
 */
function spread({ energy, scratch, occupancy }: GasCells, from: number, to: number, joules: number): void {
  const moved = Math.min(joules, (scratch[from] - scratch[to]) / 2);
  if (!(moved > 0) || occupancy[to] >= OCCUPIED) return;
  energy[from] -= moved;
  energy[to] += moved;
}

/** Copies the gas, and the empty cells around it into which it may spread. */
function copyLive({ energy, scratch, nx, ny, live }: GasCells): void {
  const left = Math.max(live.x0 - 1, 0);
  const right = Math.min(live.x1 + 1, nx - 1);
  const top = Math.min(live.y1 + 1, ny - 1);
  for (let row = Math.max(live.y0 - 1, 0); row <= top; row++) {
    for (let i = row * nx + left; i <= row * nx + right; i++) scratch[i] = energy[i];
  }
}

/** Finds the centre of the copied gas; false when there is none. */
function findCentre({ scratch, nx, live }: GasCells): boolean {
  let total = 0;
  let x = 0;
  let y = 0;
  for (let row = live.y0; row <= live.y1; row++) {
    for (let column = live.x0; column <= live.x1; column++) {
      const e = scratch[row * nx + column];
      total += e;
      x += e * column;
      y += e * row;
    }
  }
  centre.x = x / total;
  centre.y = y / total;
  return total > 0;
}
