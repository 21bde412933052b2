// The hot gas of a run: products of detonations, fire, vapour and beams, held as energy on a grid over the scene.
import type { SimState } from "../state/SimState";

export interface GasParams {
  /** Time in which all gas cools away, s. */
  decayTime: number;
  /** Time in which a fully open cell under full pressure leaks out, s. */
  ventTime: number;
  /** Pressure at which leakage reaches its full rate, Pa. */
  ventPressure: number;
  /** Ceiling of the pressure that pushes matter, Pa. */
  maxPressure: number;
  /** Spreading speed of weak gas, m/s. */
  spreadSpeed: number;
  /** Pressure from which gas counts as a strong blast, Pa. */
  strongPressure: number;
  /** Blast speed at `maxPressure`, m/s. */
  blastSpeed: number;
  blastSpeedMax: number;
  /** A blast keeps up with the matter that it drives, times this. */
  blastFollow: number;
  /** Force factor that cells ten times above the strong floor reach. */
  blastPush: number;
  /** Time constant of the faster leakage once there has been a blast, s. */
  blastVentTime: number;
}

export const GAS_DEFAULTS: Readonly<GasParams> = {
  decayTime: 0.02,
  ventTime: 4e-4,
  ventPressure: 5e7,
  maxPressure: 1e10,
  spreadSpeed: 1200,
  strongPressure: 3e8,
  blastSpeed: 250,
  blastSpeedMax: 4000,
  blastFollow: 1.5,
  blastPush: 1,
  blastVentTime: 1.5e-4,
};

export class GasGrid {
  /** Side of a cell, m. */
  cell = 1;
  nx = 1;
  ny = 1;
  /** Lower left corner of the lowest left cell, m. The grid drifts with its gas. */
  x0 = 0;
  y0 = 0;
  /** m³ */
  cellVolume = 1;
  /** J per cell, row by row from the lowest. */
  energy = new Float32Array(0);

  /** J in the grid. */
  total = 0;
  /** J of work done on particles since the run start. */
  pushWork = 0;
  /** Net work of the last step, J. */
  lastKick = 0;
  /** The last step moved strong gas. */
  strongNow = false;
  /** There has been strong gas in this run. */
  everStrong = false;
  /** The scene holds fissile matter. */
  chainScene = false;

  /** Sizes the grid for a new scene. */
  resize(_bounds: readonly [number, number, number, number], _h: number): void {}

  noteMaterials(_state: SimState): void {}

  /** Empties the grid for a new run. */
  reset(): void {}

  /** Cell at a point, −1 outside. */
  indexAt(_x: number, _y: number): number {
    return -1;
  }

  /** Adds energy that moves at (vx, vy); false outside the grid or without energy. `kind` is one of `GAS_KIND`. */
  deposit(_x: number, _y: number, _joules: number, _vx = 0, _vy = 0, _kind = 0): boolean {
    return false;
  }

  /** Lets the gas spread, push and heat matter and leak away over `dt`. `maxKick` is the largest acceleration, m/s². */
  step(_state: SimState, _dt: number, _params: GasParams, _maxKick: number, _strongAllowed = true, _pace = 1): void {}

  /** Some cell that a box in metres touches holds strong gas. */
  liveIn(_x0: number, _y0: number, _x1: number, _y1: number): boolean {
    return false;
  }

  /** Cells that hold all gas: first column and row, last column and row. */
  liveBox(): [number, number, number, number] {
    return [0, 0, -1, -1];
  }

  /** Pa */
  peakPressure(): number {
    return 0;
  }
}
