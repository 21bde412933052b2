// The hot gas of a run: products of detonations, fire, vapour and beams, held as energy on a grid over the scene.
import type { Box } from "../../../scene/sceneTypes";
import { gasCellsFor, gasGridFor } from "../../state/limits";
import type { SimState } from "../../state/SimState";
import { GAS_KIND } from "../types";
import { ChargeMotion } from "./chargeMotion";
import { blastSpeedAt, GasBlast } from "./gasBlast";
import { GasCells, moveCells, OCCUPIED } from "./gasCells";
import { GasMatter } from "./gasMatter";
import { GAS_DEFAULTS, type GasParams } from "./gasParams";
import { spreadGas } from "./gasSpread";

/** A grid with less energy than this is empty, J. */
const LEAST_TOTAL = 1e-9;
/**
 * Thinner gas than this is forgotten, Pa. Each step hands some of a cell's energy on, so traces that can't push anything
 * would otherwise fill the scene and keep its matter awake.
 */
const LEAST_PRESSURE = 10;
/** From this pressure on a blast leaks faster, Pa. */
const BLAST_LEAK_PRESSURE = 1e7;
/** How long a charge's own spray carries its gas along, s. */
const SPRAY_TIME = 5e-5;
/** Spreading passes that a long step may be split into, and cells that a blast may run ahead in one step. */
const MAX_PASSES = 32;
const MAX_MARGIN = 14;
/** A fission cross-section from here on, 1/m, makes a scene one of chain reactions. */
const CHAIN_SIGMA = 10;

export class GasGrid extends GasCells {
  /** The corner goes less than a cell from here, m. */
  private homeX0 = 0;
  private homeY0 = 0;
  /** Something was written into the cells since they were cleared. */
  private used = false;

  /** Net work of the last step, J. */
  lastKick = 0;
  /** Largest energy of a cell, J. */
  peakE = 0;

  /** There has been strong gas in this run. */
  everStrong = false;
  /** The scene holds fissile matter. */
  chainScene = false;

  private blast = new GasBlast();
  private matter = new GasMatter();
  private readonly charges = new ChargeMotion();

  /** Sums of velocity × joules: of the gas as a whole, and of what soon slows down. */
  private driftPX = 0;
  private driftPY = 0;
  private blastPX = 0;
  private blastPY = 0;
  /** J deposited since the grid was last empty. */
  private driftE = 0;

  /**
   * Sizes the grid for a new scene; when the scene is too large the grid stays as it was.
   *
   * @param energy the cells in the scene's state, from where the gas pushes its matter
   */
  resize(bounds: Box, h: number, energy: Float32Array = new Float32Array(gasCellsFor(bounds, h))): void {
    const { cell, margin, nx, ny } = gasGridFor(bounds, h);
    const scratch = new Float32Array(nx * ny);
    const occupancy = new Uint16Array(nx * ny);
    this.energy = energy;
    this.scratch = scratch;
    this.occupancy = occupancy;
    this.used = false;
    this.cell = cell;
    this.nx = nx;
    this.ny = ny;
    this.homeX0 = bounds[0] - margin;
    this.homeY0 = bounds[1] - margin;
    this.cellVolume = cell * cell * h;
    this.blast = new GasBlast();
    this.matter = new GasMatter();
    this.reset();
  }

  noteMaterials({ fissile, fissileCount, matId, matFissionSigma }: SimState): void {
    const particles = fissile.subarray(0, fissileCount);
    this.chainScene = particles.some((particle) => matFissionSigma[matId[particle]] >= CHAIN_SIGMA);
  }

  /** Empties the grid for a new run. */
  reset(): void {
    this.clear();
    this.charges.reset();
    this.matter.reset();
    this.vented = 0;
    this.transferred = 0;
    this.pushWork = 0;
    this.lastKick = 0;
    // A repeated run has to go like the first one.
    this.strongNow = false;
    this.everStrong = false;
    this.strongFloor = Number.POSITIVE_INFINITY;
    this.blast.lastSpeed = 0;
  }

  /** Takes all gas out and brings the grid back to its place. */
  clear(): void {
    if (this.used) {
      this.energy.fill(0);
      this.occupancy.fill(0);
      this.used = false;
    }
    this.total = 0;
    this.peakE = 0;
    this.live.clear();
    this.blast.clear();
    this.driftPX = 0;
    this.driftPY = 0;
    this.blastPX = 0;
    this.blastPY = 0;
    this.driftE = 0;
    this.x0 = this.homeX0;
    this.y0 = this.homeY0;
  }

  /** Adds energy that moves at (vx, vy); false outside the grid or without energy. `kind` is one of `GAS_KIND`. */
  deposit(x: number, y: number, joules: number, vx = 0, vy = 0, kind: number = GAS_KIND.PLAIN): boolean {
    const at = this.indexAt(x, y);
    if (at < 0 || !(joules > 0)) return false;
    this.used = true;
    this.energy[at] += joules;
    this.total += joules;
    if (this.energy[at] > this.peakE) this.peakE = this.energy[at];
    this.driftE += joules;
    if (kind === GAS_KIND.VAPOUR && !this.chainScene) {
      this.blastPX += vx * joules;
      this.blastPY += vy * joules;
    } else {
      this.driftPX += vx * joules;
      this.driftPY += vy * joules;
    }
    const column = at % this.nx;
    const row = (at - column) / this.nx;
    this.live.include(column, row);
    this.blast.deposits.include(column, row);
    return true;
  }

  /** Adds the energy of a detonating particle: its gas keeps the charge's speed, and for a moment the particle's own. */
  depositDetonation(state: SimState, particle: number, joules: number, vx: number, vy: number): boolean {
    const { charges } = this;
    charges.find(state, particle);
    if (!this.deposit(state.posX[particle], state.posY[particle], joules, charges.x, charges.y, GAS_KIND.BLAST)) {
      return false;
    }
    this.blastPX += (vx - charges.x) * joules;
    this.blastPY += (vy - charges.y) * joules;
    return true;
  }

  /** Lets the gas spread, push and heat matter and leak away over `dt`. `maxKick` is the largest acceleration, m/s². */
  step(state: SimState, dt: number, params: GasParams, maxKick: number, strongAllowed = true, pace = 1): void {
    this.lastKick = 0;
    if (!(this.total > LEAST_TOTAL)) {
      this.strongNow = false;
      return;
    }
    this.move(dt);
    const floor = params.strongPressure * this.cellVolume;
    this.strongFloor = floor;
    this.strongNow = strongAllowed && this.peakE >= floor;
    if (this.strongNow) this.everStrong = true;
    const drifting = strongAllowed && this.everStrong;
    const passes = drifting && pace > 1 ? Math.min(MAX_PASSES, Math.round(pace)) : 1;

    const { blast, matter } = this;
    if (this.strongNow) {
      const margin = this.blastMargin(dt, params, spreadMargin(passes));
      this.grow(margin);
      blast.cover(this, floor, margin);
    } else {
      this.grow(spreadMargin(passes));
      blast.clear();
    }
    matter.count(state, this, blast);
    this.runInto(state, dt);
    spreadGas(this, blast, dt, params, passes);
    if (this.strongNow) blast.transport(this, dt, params);
    matter.heat(state, this);
    // A step that began at rest may be much longer than gas stays in the open.
    this.lastKick = matter.push(state, this, Math.min(dt, params.ventTime), params, maxKick);
    this.leak(dt, params, drifting);
  }

  /** Carries the gas along with its mean motion. */
  private move(dt: number): void {
    const kept = Math.exp(-dt / SPRAY_TIME);
    this.blastPX *= kept;
    this.blastPY *= kept;
    if (!(this.driftE > 0)) return;
    this.x0 += ((this.driftPX + this.blastPX) / this.driftE) * dt;
    this.y0 += ((this.driftPY + this.blastPY) / this.driftE) * dt;
    const columns = Math.trunc((this.x0 - this.homeX0) / this.cell);
    const rows = Math.trunc((this.y0 - this.homeY0) / this.cell);
    if (columns === 0 && rows === 0) return;
    // The grid steps back under the scene, where more may burn, and leaves its gas where it is.
    this.x0 -= columns * this.cell;
    this.y0 -= rows * this.cell;
    this.columnsMoved += columns;
    this.rowsMoved += rows;
    this.blast.move(columns, rows);
    this.vent(moveCells(this, this.energy, this.live, columns, rows));
  }

  /** A charge's gas doesn't fly on through slower matter: armour holds the blast of the shell that it stops. */
  private runInto(state: SimState, dt: number): void {
    const { driftE, driftPX, driftPY } = this;
    // A chain reaction turns the matter in its way into gas.
    if ((driftPX === 0 && driftPY === 0) || this.chainScene) return;
    const held = this.matter.hold(state, this, driftPX / driftE, driftPY / driftE, dt);
    this.driftPX *= Math.exp(-held.x * dt);
    this.driftPY *= Math.exp(-held.y * dt);
  }

  /** Cells that the strongest blast may run ahead in `dt`, at least `least`. */
  private blastMargin(dt: number, params: GasParams, least: number): number {
    const speed = Math.max(blastSpeedAt(this.peakE / this.cellVolume, params), this.blast.lastSpeed);
    return Math.max(least, Math.min(Math.ceil((speed * dt) / this.cell) + 2, MAX_MARGIN));
  }

  /** Lets all gas cool, and what stands open leak, and finds the box of what is left. */
  private leak(dt: number, params: GasParams, drifting: boolean): void {
    const { energy, occupancy, nx, ny, cellVolume, live } = this;
    const cooling = 1 / Math.max(params.decayTime, 1e-6);
    const venting = Math.max(1 / Math.max(params.ventTime, 1e-6) - cooling, 0);
    const blastVenting = drifting ? 1 / Math.max(params.blastVentTime, 1e-7) : 0;
    const full = cellVolume * Math.max(params.ventPressure, 1);
    const blastFloor = BLAST_LEAK_PRESSURE * cellVolume;
    const least = LEAST_PRESSURE * cellVolume;
    const { x0, y0, x1, y1 } = live;
    let total = 0;
    let peak = 0;
    live.clear();
    for (let row = y0; row <= y1; row++) {
      let first = -1;
      let last = -1;
      for (let column = x0; column <= x1; column++) {
        const i = row * nx + column;
        const e = energy[i];
        if (e === 0) continue;
        let open = 0;
        if (column === 0 || occupancy[i - 1] < OCCUPIED) open++;
        if (column === nx - 1 || occupancy[i + 1] < OCCUPIED) open++;
        if (row === 0 || occupancy[i - nx] < OCCUPIED) open++;
        if (row === ny - 1 || occupancy[i + nx] < OCCUPIED) open++;
        let rate = cooling + venting * (open / 4) * Math.min(1, e / full);
        if (e >= blastFloor) rate += blastVenting * (open / 4);
        const left = e / (1 + dt * rate);
        // Rounding may have left a drained cell a hair below zero.
        if (!(left > 0) || left < least) {
          energy[i] = 0;
          continue;
        }
        energy[i] = left;
        total += energy[i];
        if (energy[i] > peak) peak = energy[i];
        if (first < 0) first = column;
        last = column;
      }
      if (first >= 0) {
        live.include(first, row);
        live.include(last, row);
      }
    }
    this.peakE = peak;
    this.vented += Math.max(0, this.total - total);
    this.total = total;
    if (total < LEAST_TOTAL) this.clear();
  }

  /** Some cell that a box in metres touches holds strong gas. */
  liveIn(x0: number, y0: number, x1: number, y1: number): boolean {
    const { energy, nx, cell, live, strongFloor } = this;
    if (!(this.total > 0) || live.empty) return false;
    const left = Math.max(Math.floor((x0 - this.x0) / cell), live.x0);
    const right = Math.min(Math.floor((x1 - this.x0) / cell), live.x1);
    const top = Math.min(Math.floor((y1 - this.y0) / cell), live.y1);
    for (let row = Math.max(Math.floor((y0 - this.y0) / cell), live.y0); row <= top; row++) {
      for (let i = row * nx + left; i <= row * nx + right; i++) if (energy[i] >= strongFloor) return true;
    }
    return false;
  }

  /** Pa */
  peakPressure(): number {
    if (!(this.total > 0)) return 0;
    const { energy, nx, live } = this;
    let peak = 0;
    for (let row = live.y0; row <= live.y1; row++) {
      for (let i = row * nx + live.x0; i <= row * nx + live.x1; i++) if (energy[i] > peak) peak = energy[i];
    }
    return Math.min(peak / this.cellVolume, GAS_DEFAULTS.maxPressure);
  }
}

/** Cells that weak gas may reach in so many passes, but for traces. */
function spreadMargin(passes: number): number {
  return passes > 1 ? Math.ceil(0.2 * passes) + 1 : 1;
}
