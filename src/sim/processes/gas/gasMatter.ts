// Gas and matter: particles stand in the gas's way, are pushed where its pressure falls, and take heat from it.
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { kick } from "../kicks";
import type { GasBlast } from "./gasBlast";
import { type GasCells, OCCUPIED } from "./gasCells";
import type { GasParams } from "./gasParams";

const { ALIVE, LIQUID, PINNED } = PARTICLE_FLAGS;

const MOST_COUNTED = 65535;
/** Share of its cell's energy that a particle takes as heat in a step. */
const HEAT_SHARE = 0.02;
/** Particles that fill a cell. */
const PARTICLES_PER_CELL = 9;

/** Work done on particles, J: the sum of what they gained, and the balance with what they lost. */
interface GasWork {
  gained: number;
  net: number;
}

/** How fast matter in its way slows the gas down along x and y, 1/s. */
interface HeldGas {
  x: number;
  y: number;
}

export class GasMatter {
  /** Chunks with a live particle in the gas. */
  private walkList = new Int32Array(0);
  private walkCount = 0;
  /** Chunks without life. They are left alone for good: a jet that comes alive in one later flies on unpushed. */
  private deadChunk = new Uint8Array(0);
  /** What the current step does to the particles. */
  private readonly work: GasWork = { gained: 0, net: 0 };
  private readonly held: HeldGas = { x: 0, y: 0 };

  reset(): void {
    this.deadChunk.fill(0);
    this.walkCount = 0;
  }

  /** Counts the particles in each cell of the live box, and notes how fast they are where there is a blast. */
  count(state: SimState, grid: GasCells, blast: GasBlast): void {
    const { h, numChunks, chunkBoxDrift, chunkMinX, chunkMinY, chunkMaxX, chunkMaxY } = state;
    const { cell, nx, occupancy, live } = grid;
    if (this.deadChunk.length !== numChunks) {
      this.deadChunk = new Uint8Array(numChunks);
      this.walkList = new Int32Array(numChunks);
    }
    for (let row = live.y0; row <= live.y1; row++) occupancy.fill(0, row * nx + live.x0, row * nx + live.x1 + 1);
    blast.matterV2.fill(0, 0, blast.bw * blast.bh);
    const slack = h + chunkBoxDrift;
    const x0 = grid.x0 + live.x0 * cell - slack;
    const y0 = grid.y0 + live.y0 * cell - slack;
    const x1 = grid.x0 + (live.x1 + 1) * cell + slack;
    const y1 = grid.y0 + (live.y1 + 1) * cell + slack;
    const { deadChunk, walkList } = this;
    let walkCount = 0;
    for (let c = 0; c < numChunks; c++) {
      if (deadChunk[c] !== 0) continue;
      if (chunkMaxX[c] < x0 || chunkMinX[c] > x1 || chunkMaxY[c] < y0 || chunkMinY[c] > y1) continue;
      const inside = countChunk(state, grid, blast, c);
      if (inside > 0) walkList[walkCount++] = c;
      else if (inside < 0) deadChunk[c] = 1;
    }
    this.walkCount = walkCount;
  }

  /** Keeps gas that has flown on at (gasX, gasY) for `dt` out of the matter in its way, and finds how that holds it up. */
  hold(state: SimState, grid: GasCells, gasX: number, gasY: number, dt: number): Readonly<HeldGas> {
    const { walkList, walkCount, held } = this;
    held.x = 0;
    held.y = 0;
    for (let k = 0; k < walkCount; k++) {
      if (meetsGas(state, grid, walkList[k])) holdAtChunk(state, grid, gasX, gasY, dt, walkList[k], held);
    }
    const cells = PARTICLES_PER_CELL * grid.total * grid.cell;
    held.x /= cells;
    held.y /= cells;
    return held;
  }

  /** Pushes and heats the particles in the gas; returns the net work done on them, J. */
  push(state: SimState, grid: GasCells, dt: number, params: GasParams, maxKick: number): number {
    const { walkList, walkCount, work } = this;
    work.gained = 0;
    work.net = 0;
    for (let k = 0; k < walkCount; k++) {
      if (meetsGas(state, grid, walkList[k])) pushChunk(state, grid, dt, params, maxKick, walkList[k], work);
    }
    if (work.gained > 0) {
      grid.transferred += work.gained;
      grid.pushWork += work.gained;
      if (work.gained < grid.total) payWork(grid, work.gained);
    }
    return work.net;
  }
}

/** There is gas in some cell of a chunk, or beside one: none gets into solid matter. */
function meetsGas(state: SimState, grid: GasCells, chunk: number): boolean {
  const { chunkMinX, chunkMinY, chunkMaxX, chunkMaxY } = state;
  const { energy, cell, nx, x0, y0, live } = grid;
  const reach = cell + state.h + state.chunkBoxDrift;
  const left = Math.max(Math.floor((chunkMinX[chunk] - reach - x0) / cell), live.x0);
  const right = Math.min(Math.floor((chunkMaxX[chunk] + reach - x0) / cell), live.x1);
  const top = Math.min(Math.floor((chunkMaxY[chunk] + reach - y0) / cell), live.y1);
  for (let row = Math.max(Math.floor((chunkMinY[chunk] - reach - y0) / cell), live.y0); row <= top; row++) {
    for (let i = row * nx + left; i <= row * nx + right; i++) if (energy[i] !== 0) return true;
  }
  return false;
}

/** Counts a chunk's particles into their cells; returns how many lie in the live box, −1 when none is alive. */
function countChunk(state: SimState, grid: GasCells, blast: GasBlast, chunk: number): number {
  const { chunkStart, posX, posY, velX, velY, flags, matId, matGasPass } = state;
  const { cell, nx, x0, y0, occupancy, live } = grid;
  const { bx0, by0, bw, matterV2 } = blast;
  const { x0: left, y0: bottom, x1: right, y1: top } = live;
  let inside = -1;
  for (let i = chunkStart[chunk]; i < chunkStart[chunk + 1]; i++) {
    if ((flags[i] & ALIVE) === 0) continue;
    if (inside < 0) inside = 0;
    const column = Math.floor((posX[i] - x0) / cell);
    const row = Math.floor((posY[i] - y0) / cell);
    if (!(column >= left && column <= right && row >= bottom && row <= top)) continue;
    inside++;
    const at = row * nx + column;
    const open = (flags[i] & LIQUID) !== 0 && matGasPass[matId[i]] !== 0;
    if (!open && occupancy[at] < MOST_COUNTED) occupancy[at]++;
    if (bw === 0 || !blast.holds(column, row)) continue;
    const local = (row - by0) * bw + column - bx0;
    const speed2 = velX[i] * velX[i] + velY[i] * velY[i];
    if (speed2 > matterV2[local]) matterV2[local] = speed2;
  }
  return inside;
}

/**
 * Turns back the gas that has run into a chunk's particles, and adds up what still does, J·m/s: the gas in the cell before
 * each, as much faster as it is. So the shell's own splinters, which fly with the gas, don't hold it, nor does a shot that
 * overtakes it.
 */
function holdAtChunk(
  state: SimState,
  grid: GasCells,
  gasX: number,
  gasY: number,
  dt: number,
  chunk: number,
  held: HeldGas,
): void {
  const { chunkStart, posX, posY, velX, velY, flags } = state;
  const { energy, occupancy, cell, nx, ny, x0, y0, live } = grid;
  const left = Math.max(live.x0, 1);
  const right = Math.min(live.x1, nx - 2);
  const bottom = Math.max(live.y0, 1);
  const top = Math.min(live.y1, ny - 2);
  const signX = Math.sign(gasX);
  const signY = Math.sign(gasY);
  for (let i = chunkStart[chunk]; i < chunkStart[chunk + 1]; i++) {
    if ((flags[i] & ALIVE) === 0) continue;
    const column = Math.floor((posX[i] - x0) / cell);
    const row = Math.floor((posY[i] - y0) / cell);
    if (!(column >= left && column <= right && row >= bottom && row <= top)) continue;
    const at = row * nx + column;
    if (occupancy[at] < OCCUPIED) continue;
    const runX = Math.max(signX * (gasX - velX[i]), 0);
    const runY = Math.max(signY * (gasY - velY[i]), 0);
    held.x += energy[at - signX] * runX;
    held.y += energy[at - signY * nx] * runY;
    // The cells have carried their gas on into this matter: it goes back the way it came, never out behind, and a thin
    // sheet turns back as much as a thick plate. From a wall that it grazes it goes straight to the open, not along inside.
    const perSpeed = (PARTICLES_PER_CELL * dt) / (cell * occupancy[at]);
    const openX = occupancy[at - signX] < OCCUPIED;
    const openY = occupancy[at - signY * nx] < OCCUPIED;
    if (openX || !openY) giveGas(grid, column, row, -signX, 0, runX * perSpeed);
    if (openY || !openX) giveGas(grid, column, row, 0, -signY, runY * perSpeed);
  }
}

/** Moves a share of a cell's gas to a neighbour; the rim of the live box stays empty, for what spreads next. */
function giveGas(
  { energy, nx, live }: GasCells,
  column: number,
  row: number,
  dx: number,
  dy: number,
  share: number,
): void {
  const x = column + dx;
  const y = row + dy;
  if (x <= live.x0 || x >= live.x1 || y <= live.y0 || y >= live.y1) return;
  const joules = Math.min(share, 1) * energy[row * nx + column];
  energy[row * nx + column] -= joules;
  energy[y * nx + x] += joules;
}

function pushChunk(
  state: SimState,
  grid: GasCells,
  dt: number,
  params: GasParams,
  maxKick: number,
  chunk: number,
  work: GasWork,
): void {
  const { chunkStart, posX, posY, invMass, mass, flags, gasPush, pinRelease } = state;
  const { energy, cell, nx, ny, x0, y0, cellVolume, live } = grid;
  const left = Math.max(live.x0, 1);
  const right = Math.min(live.x1, nx - 2);
  const bottom = Math.max(live.y0, 1);
  const top = Math.min(live.y1, ny - 2);
  const most = params.maxPressure * cellVolume;
  // Energy difference across two cells → force on the volume of one particle.
  const forcePerJoule = 1 / (2 * cell * PARTICLES_PER_CELL);
  const strongFloor = grid.strongNow ? grid.strongFloor : Number.POSITIVE_INFINITY;
  const boost = params.blastPush - 1;
  for (let i = chunkStart[chunk]; i < chunkStart[chunk + 1]; i++) {
    if ((flags[i] & ALIVE) === 0) continue;
    let inverse = invMass[i];
    const pinned = inverse === 0;
    if (pinned) {
      if (pinRelease === null || pinRelease.can[i] === 0 || (flags[i] & PINNED) === 0) continue;
      inverse = 1 / mass[i];
    }
    const column = Math.floor((posX[i] - x0) / cell);
    const row = Math.floor((posY[i] - y0) / cell);
    if (!(column >= left && column <= right && row >= bottom && row <= top)) continue;
    const at = row * nx + column;
    const here = energy[at];
    const east = energy[at + 1];
    const west = energy[at - 1];
    const north = energy[at + nx];
    const south = energy[at - nx];
    const largest = Math.max(here, east, west, north, south);
    if (!(largest > 0)) continue;

    let share = gasPush === null ? inverse : inverse * gasPush[i];
    if (largest > strongFloor && boost !== 0) share *= 1 + boost * Math.min(1, Math.log10(largest / strongFloor));
    let ax = (Math.min(west, most) - Math.min(east, most)) * forcePerJoule * share;
    let ay = (Math.min(south, most) - Math.min(north, most)) * forcePerJoule * share;
    const a = Math.sqrt(ax * ax + ay * ay);
    if (a > maxKick) {
      ax *= maxKick / a;
      ay *= maxKick / a;
    }
    const dvx = ax * dt;
    const dvy = ay * dt;
    const dv2 = dvx * dvx + dvy * dvy;
    if (dv2 > 0 && (!pinned || pinRelease?.pushed(state, i, Math.sqrt(dv2)))) {
      const gain = kick(state, i, dvx, dvy, dt);
      if (gain > 0) work.gained += gain;
      work.net += gain;
    }
    if (here > 0) heatParticle(state, grid, i, chunk, at);
  }
}

function heatParticle(state: SimState, grid: GasCells, particle: number, chunk: number, at: number): void {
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
  state.chunkThermal[chunk] = 1;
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
