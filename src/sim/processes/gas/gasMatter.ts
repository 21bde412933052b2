// Gas and matter: particles stand in the gas's way, are pushed where its pressure falls, and take heat from it.
import { largest, openPass, overChunks, total } from "../../state/chunkPasses";
import { CHUNK_BLOCK, PARTICLE_FLAGS, TALLY } from "../../state/codes";
import { GrowableArray } from "../../state/GrowableArray";
import type { PinHolder, SimState } from "../../state/SimState";
import type { GasBlast } from "./gasBlast";
import { type GasCells, OCCUPIED } from "./gasCells";
import type { GasParams } from "./gasParams";
import { pushBlocks, pushParticle, pushSpeed } from "./gasPush";

const { ALIVE, LIQUID } = PARTICLE_FLAGS;

const MOST_COUNTED = 65535;
/** Share of its cell's energy that a particle takes as heat in a step. */
const HEAT_SHARE = 0.02;
/** Particles that fill a cell. */
const PARTICLES_PER_CELL = 9;

/** How fast matter in its way slows the gas down along x and y, 1/s. */
interface HeldGas {
  x: number;
  y: number;
}

export class GasMatter {
  /** The live particles in the gas's box, without those at the grid's border, and the cell of each. */
  private readonly inside = new GrowableArray((length) => new Int32Array(length));
  private readonly cellOf = new GrowableArray((length) => new Int32Array(length));
  private insideCount = 0;
  /** Chunks without life. They are left alone for good: a jet that comes alive in one later flies on unpushed. */
  private deadChunk = new Uint8Array(0);
  private readonly held: HeldGas = { x: 0, y: 0 };

  reset(): void {
    this.deadChunk.fill(0);
    this.insideCount = 0;
  }

  /** Counts the particles in each cell of the live box, and notes how fast they are where there is a blast. */
  count(state: SimState, grid: GasCells, blast: GasBlast): void {
    const { h, numChunks, chunkStart, chunkInGas, chunkBoxDrift, chunkMinX, chunkMinY, chunkMaxX, chunkMaxY } = state;
    const { cell, nx, occupancy, live } = grid;
    if (this.deadChunk.length !== numChunks) this.deadChunk = new Uint8Array(numChunks);
    for (let row = live.y0; row <= live.y1; row++) occupancy.fill(0, row * nx + live.x0, row * nx + live.x1 + 1);
    blast.matterV2.fill(0, 0, blast.bw * blast.bh);
    const slack = h + chunkBoxDrift;
    const x0 = grid.x0 + live.x0 * cell - slack;
    const y0 = grid.y0 + live.y0 * cell - slack;
    const x1 = grid.x0 + (live.x1 + 1) * cell + slack;
    const y1 = grid.y0 + (live.y1 + 1) * cell + slack;
    const { deadChunk, inside, cellOf } = this;
    this.insideCount = 0;
    chunkInGas.fill(0);
    for (let c = 0; c < numChunks; c++) {
      if (deadChunk[c] !== 0) continue;
      if (chunkMaxX[c] < x0 || chunkMinX[c] > x1 || chunkMaxY[c] < y0 || chunkMinY[c] > y1) continue;
      const before = this.insideCount;
      inside.reserve(before + chunkStart[c + 1] - chunkStart[c]);
      cellOf.reserve(before + chunkStart[c + 1] - chunkStart[c]);
      if (!this.countChunk(state, grid, blast, c)) deadChunk[c] = 1;
      if (this.insideCount > before) chunkInGas[c] = 1;
    }
  }

  /** Counts a chunk's particles into their cells; false when none is alive. */
  private countChunk(state: SimState, grid: GasCells, blast: GasBlast, chunk: number): boolean {
    const { chunkStart, posX, posY, velX, velY, flags, matId, matGasPass } = state;
    const { cell, nx, ny, x0, y0, occupancy, live } = grid;
    const { bx0, by0, bw, matterV2 } = blast;
    const { x0: left, y0: bottom, x1: right, y1: top } = live;
    const inside = this.inside.data;
    const cellOf = this.cellOf.data;
    let count = this.insideCount;
    let alive = false;
    for (let i = chunkStart[chunk]; i < chunkStart[chunk + 1]; i++) {
      if ((flags[i] & ALIVE) === 0) continue;
      alive = true;
      const column = Math.floor((posX[i] - x0) / cell);
      const row = Math.floor((posY[i] - y0) / cell);
      if (!(column >= left && column <= right && row >= bottom && row <= top)) continue;
      const at = row * nx + column;
      if (column > 0 && column < nx - 1 && row > 0 && row < ny - 1) {
        inside[count] = i;
        cellOf[count++] = at;
      }
      const open = (flags[i] & LIQUID) !== 0 && matGasPass[matId[i]] !== 0;
      if (!open && occupancy[at] < MOST_COUNTED) occupancy[at]++;
      if (bw === 0 || !blast.holds(column, row)) continue;
      const local = (row - by0) * bw + column - bx0;
      const speed2 = velX[i] * velX[i] + velY[i] * velY[i];
      if (speed2 > matterV2[local]) matterV2[local] = speed2;
    }
    this.insideCount = count;
    return alive;
  }

  /**
   * Keeps gas that has flown on at (gasX, gasY) for `dt` out of the matter in its way, and finds how that holds it up. What
   * holds it is the gas in the cell before each particle, as much faster as it is. So the shell's own splinters, which fly
   * with the gas, don't hold it, nor does a shot that overtakes it.
   */
  hold(state: SimState, grid: GasCells, gasX: number, gasY: number, dt: number): Readonly<HeldGas> {
    const { velX, velY } = state;
    const { energy, occupancy, cell, nx } = grid;
    const { insideCount, held } = this;
    const inside = this.inside.data;
    const cellOf = this.cellOf.data;
    const backX = -Math.sign(gasX);
    const backY = -Math.sign(gasY);
    held.x = 0;
    held.y = 0;
    for (let k = 0; k < insideCount; k++) {
      const at = cellOf[k];
      if (occupancy[at] < OCCUPIED) continue;
      const beforeX = energy[at + backX];
      const beforeY = energy[at + backY * nx];
      if (energy[at] === 0 && beforeX === 0 && beforeY === 0) continue;
      const i = inside[k];
      const runX = Math.max(-backX * (gasX - velX[i]), 0);
      const runY = Math.max(-backY * (gasY - velY[i]), 0);
      held.x += beforeX * runX;
      held.y += beforeY * runY;
      // The cells have carried their gas on into this matter: it goes back the way it came, never out behind, and a thin
      // sheet turns back as much as a thick plate. From a wall that it grazes it goes straight to the open, not along inside.
      const perSpeed = (PARTICLES_PER_CELL * dt) / (cell * occupancy[at]);
      const openX = occupancy[at + backX] < OCCUPIED;
      const openY = occupancy[at + backY * nx] < OCCUPIED;
      if (openX || !openY) giveGas(grid, at, backX, 0, runX * perSpeed);
      if (openY || !openX) giveGas(grid, at, 0, backY, runY * perSpeed);
    }
    const cells = PARTICLES_PER_CELL * grid.total * cell;
    held.x /= cells;
    held.y /= cells;
    return held;
  }

  /** Heats the particles that lie in the gas and aren't held in place. */
  heat(state: SimState, grid: GasCells): void {
    const { invMass } = state;
    const { insideCount } = this;
    const { energy } = grid;
    const inside = this.inside.data;
    const cellOf = this.cellOf.data;
    for (let k = 0; k < insideCount; k++) {
      if (energy[cellOf[k]] > 0 && invMass[inside[k]] > 0) heatParticle(state, grid, inside[k], cellOf[k]);
    }
  }

  /** Pushes the particles beside the gas; returns the net work done on them, J. */
  push(state: SimState, grid: GasCells, dt: number, params: GasParams, maxKick: number): number {
    const pass = openPass(state, dt);
    pass.gasX = grid.x0;
    pass.gasY = grid.y0;
    pass.gasCell = grid.cell;
    pass.gasColumns = grid.nx;
    pass.gasRows = grid.ny;
    pass.gasMost = params.maxPressure * grid.cellVolume;
    // Energy difference across two cells → force on the volume of one particle.
    pass.gasForce = dt / (2 * grid.cell * PARTICLES_PER_CELL);
    pass.gasKick = maxKick * dt;
    overChunks(state, "push_blocks", pushBlocks);
    if (state.pinRelease) tearPins(state, state.pinRelease, grid);
    state.kickV2Max = Math.max(state.kickV2Max, largest(state, TALLY.KICKED));
    const gained = total(state, TALLY.PUSHED);
    if (gained > 0) {
      grid.transferred += gained;
      grid.pushWork += gained;
      if (gained < grid.total) payWork(grid, gained);
    }
    return total(state, TALLY.WORK);
  }
}

/** Moves a share of a cell's gas to a neighbour; the rim of the live box stays empty, for what spreads next. */
function giveGas({ energy, nx, live }: GasCells, at: number, dx: number, dy: number, share: number): void {
  const x = (at % nx) + dx;
  const y = Math.floor(at / nx) + dy;
  if (x <= live.x0 || x >= live.x1 || y <= live.y0 || y >= live.y1) return;
  const joules = Math.min(share, 1) * energy[at];
  energy[at] -= joules;
  energy[y * nx + x] += joules;
}

/** Pushes what the gas tears off its pins. */
function tearPins(state: SimState, pins: PinHolder, grid: GasCells): void {
  const { numChunks, chunkStart, chunkLeft, leftOver, pass, posX, posY } = state;
  for (let c = 0; c < numChunks; c++) {
    const end = chunkStart[c] + chunkLeft[c];
    for (let k = chunkStart[c]; k < end; k++) {
      const i = leftOver[k];
      const at = grid.indexAt(posX[i], posY[i]);
      const speed = pushSpeed(state, pass, i, at);
      if (pins.pushed(state, i, speed)) {
        pushParticle(state, pass, i, at, speed, TALLY.SIZE * Math.floor(c / CHUNK_BLOCK));
      }
    }
  }
}

function heatParticle(state: SimState, grid: GasCells, particle: number, at: number): void {
  const { temp, invHeatCap, matId, matLatentK, matTb } = state;
  const material = matId[particle];
  let heat = HEAT_SHARE * grid.energy[at];
  // What would boil it stays in the gas.
  if (matLatentK[material] > 0) heat = Math.min(heat, (matTb[material] - temp[particle]) / invHeatCap[particle]);
  if (!(heat > 0)) return;
  temp[particle] += heat * invHeatCap[particle];
  grid.energy[at] -= heat;
  grid.total -= heat;
  grid.transferred += heat;
  state.chunkThermal[state.chunkOf[particle]] = 1;
}

/** Takes the work done on matter out of all cells alike. */
function payWork(grid: GasCells, joules: number): void {
  const { energy, nx, live } = grid;
  const left = 1 - joules / grid.total;
  for (let row = live.y0; row <= live.y1; row++) {
    for (let i = row * nx + live.x0; i <= row * nx + live.x1; i++) energy[i] *= left;
  }
  grid.total -= joules;
}
