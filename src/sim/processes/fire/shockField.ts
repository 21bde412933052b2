// The shock waves of detonations and of violent boiling heat the matter that they pass through: as far as each reaches,
// and as long as its energy lasts.
import { PARTICLE_FLAGS } from "../../state/codes";
import { SQRT3_HALF } from "../../state/lattice";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { chunkMeets } from "../chunkBox";
import type { GasGrid } from "../gas/gasGrid";
import { bulkSoundSpeed, ShockTables } from "./shockTables";

/** Weaker shocks than this are ignored, Pa. */
const SHOCK_MIN_PRESSURE = 5e9;
const LEAST_LOG = Math.log(SHOCK_MIN_PRESSURE);
/** Sources in the same square of this side share their energy, m. */
const SHOCK_GROUP_CELL = 0.3;
/** Distance over which a shock loses most of its pressure: of detonations at least, of vapour at most, m. */
const DETONATION_RADIUS = 0.015;
const SHOCK_MAX_RADIUS = 0.5;
const MAX_REACH = 3 * SHOCK_MAX_RADIUS;
const MAX_SIDE = 256;
/** A shock heats up to this share of the melting point. */
const MELT_SHARE = 0.95;

/** Numbers of a source: x, y, natural logarithm of its pressure in Pa, what that loses per metre, group. */
const SOURCE_SIZE = 5;

/** Sources that share their energy; all in J. */
interface Group {
  readonly x: number;
  readonly y: number;
  budget: number;
  /** Bursts of vapour. */
  count: number;
  /** What its matter could take, and what it got. */
  need: number;
  used: number;
}

export class ShockField {
  private readonly tables = new ShockTables();
  private sources = new Float64Array(64 * SOURCE_SIZE);
  private sourceCount = 0;
  private readonly groups: Group[] = [];
  private readonly groupAt = new Map<number, number>();

  /** The strongest shock that reaches each cell: its logarithm, what it loses per metre, and its group. */
  private log = new Float64Array(0);
  private decay = new Float64Array(0);
  private group = new Int32Array(0);
  private nx = 0;
  private ny = 0;
  private x0 = 0;
  private y0 = 0;
  private cell = 1;

  /** Particle by particle, what the shocks can heat, and by how many kelvin. */
  private reached = new Int32Array(0);
  private missing = new Float32Array(0);
  private reachedGroup = new Int32Array(0);

  reset(): void {
    this.tables.reset();
  }

  /** Heats from the detonations of a substep (particle and joules of each); returns the joules spent. */
  applyDetonations(
    state: SimState,
    pairs: readonly number[],
    h: number,
    ambient: number,
    uncoupledFraction: number,
  ): number {
    if (pairs.length < 2 || !(uncoupledFraction > 0)) return 0;
    const { posX, posY, matId, matFrontSpeed } = state;
    this.clear();
    const radius = Math.max(2 * h, DETONATION_RADIUS);
    for (let k = 0; k < pairs.length; k += 2) {
      const i = pairs[k];
      if (!(pairs[k + 1] > 0)) continue;
      const group = this.groupOf(posX[i], posY[i]);
      this.groups[group].budget += pairs[k + 1] * uncoupledFraction;
      const speed = matFrontSpeed[matId[i]];
      this.add(posX[i], posY[i], (MATERIALS[matId[i]].density * speed * speed) / 4, radius, group);
    }
    this.heat(state, h, ambient, true);
    return this.groups.reduce((sum, { used }) => sum + used, 0);
  }

  /** Heats from bursts of vapour (particle, joules and speed of each); returns the joules spent, the gas gets the rest. */
  applyVapor(state: SimState, triples: readonly number[], h: number, ambient: number, grid: GasGrid): number {
    if (triples.length < 3) return 0;
    const { posX, posY, matId } = state;
    this.clear();
    for (let k = 0; k < triples.length; k += 3) {
      const group = this.groups[this.groupOf(posX[triples[k]], posY[triples[k]])];
      group.count++;
      if (triples[k + 1] > 0) group.budget += triples[k + 1];
    }
    for (let k = 0; k < triples.length; k += 3) {
      const i = triples[k];
      const speed = triples[k + 2];
      if (!(triples[k + 1] > 0 && speed > 0)) continue;
      const { density, youngModulus } = MATERIALS[matId[i]];
      const particleSpeed = speed / 2;
      const pressure = density * (bulkSoundSpeed(youngModulus, density) + 1.5 * particleSpeed) * particleSpeed;
      const group = this.groupOf(posX[i], posY[i]);
      const disc = Math.sqrt((this.groups[group].count * SQRT3_HALF * h * h) / Math.PI);
      this.add(posX[i], posY[i], pressure, Math.min(SHOCK_MAX_RADIUS, Math.max(2 * h, disc)), group);
    }
    this.heat(state, h, ambient, false);
    let spent = 0;
    for (const { x, y, budget, used } of this.groups) {
      grid.deposit(x, y, budget - used);
      spent += used;
    }
    return spent;
  }

  private clear(): void {
    this.sourceCount = 0;
    this.groups.length = 0;
    this.groupAt.clear();
  }

  private groupOf(x: number, y: number): number {
    const key = Math.floor(x / SHOCK_GROUP_CELL) * 65536 + Math.floor(y / SHOCK_GROUP_CELL);
    const known = this.groupAt.get(key);
    if (known !== undefined) return known;
    this.groupAt.set(key, this.groups.length);
    this.groups.push({ x, y, budget: 0, count: 0, need: 0, used: 0 });
    return this.groups.length - 1;
  }

  private add(x: number, y: number, pressure: number, radius: number, group: number): void {
    if (!(pressure > SHOCK_MIN_PRESSURE)) return;
    const at = SOURCE_SIZE * this.sourceCount++;
    if (at === this.sources.length) {
      const grown = new Float64Array(2 * at);
      grown.set(this.sources);
      this.sources = grown;
    }
    const { sources } = this;
    sources[at] = x;
    sources[at + 1] = y;
    sources[at + 2] = Math.log(pressure);
    sources[at + 3] = 1 / radius;
    sources[at + 4] = group;
  }

  /** Heats what the shocks reach; `transmitted` when they come out of detonation products. */
  private heat(state: SimState, h: number, ambient: number, transmitted: boolean): void {
    if (this.sourceCount === 0) return;
    this.layField(h);
    this.spread();
    const count = this.findReached(state, ambient, transmitted);
    this.heatReached(state, count);
  }

  /** Lays the field around all sources and enters them. */
  private layField(h: number): void {
    const { sources } = this;
    const end = SOURCE_SIZE * this.sourceCount;
    let x0 = Number.POSITIVE_INFINITY;
    let y0 = Number.POSITIVE_INFINITY;
    let x1 = Number.NEGATIVE_INFINITY;
    let y1 = Number.NEGATIVE_INFINITY;
    let reach = 0;
    for (let s = 0; s < end; s += SOURCE_SIZE) {
      x0 = Math.min(x0, sources[s]);
      y0 = Math.min(y0, sources[s + 1]);
      x1 = Math.max(x1, sources[s]);
      y1 = Math.max(y1, sources[s + 1]);
      reach = Math.max(reach, (sources[s + 2] - LEAST_LOG) / sources[s + 3]);
    }
    reach = Math.min(reach, MAX_REACH);
    const width = x1 - x0 + 2 * reach;
    const height = y1 - y0 + 2 * reach;
    this.cell = Math.max(h, width / MAX_SIDE, height / MAX_SIDE);
    this.nx = Math.max(1, Math.min(Math.ceil(width / this.cell), MAX_SIDE));
    this.ny = Math.max(1, Math.min(Math.ceil(height / this.cell), MAX_SIDE));
    this.x0 = x0 - reach;
    this.y0 = y0 - reach;

    const cells = this.nx * this.ny;
    if (this.log.length < cells) {
      this.log = new Float64Array(cells);
      this.decay = new Float64Array(cells);
      this.group = new Int32Array(cells);
    }
    this.log.fill(Number.NEGATIVE_INFINITY, 0, cells);
    for (let s = 0; s < end; s += SOURCE_SIZE) {
      const column = Math.min(Math.floor((sources[s] - this.x0) / this.cell), this.nx - 1);
      const row = Math.min(Math.floor((sources[s + 1] - this.y0) / this.cell), this.ny - 1);
      const at = row * this.nx + column;
      if (!(sources[s + 2] > this.log[at])) continue;
      this.log[at] = sources[s + 2];
      this.decay[at] = sources[s + 3];
      this.group[at] = sources[s + 4];
    }
  }

  /** Carries the shocks from cell to cell: once up and right, once down and left. */
  private spread(): void {
    const { nx, ny } = this;
    for (let row = 0; row < ny; row++) {
      for (let column = 0; column < nx; column++) this.take(column, row, -1);
    }
    for (let row = ny - 1; row >= 0; row--) {
      for (let column = nx - 1; column >= 0; column--) this.take(column, row, 1);
    }
  }

  /** A cell takes the strongest shock of its neighbours on one side: the one beside it and the three in the next row. */
  private take(column: number, row: number, side: number): void {
    const { nx, ny, cell } = this;
    const at = row * nx + column;
    const beside = column + side >= 0 && column + side < nx;
    if (beside) this.takeFrom(at, at + side, cell);
    if (row + side < 0 || row + side >= ny) return;
    const next = at + side * nx;
    this.takeFrom(at, next, cell);
    if (beside) this.takeFrom(at, next + side, cell * Math.SQRT2);
    if (column - side >= 0 && column - side < nx) this.takeFrom(at, next - side, cell * Math.SQRT2);
  }

  private takeFrom(at: number, from: number, distance: number): void {
    const log = this.log[from] - this.decay[from] * distance;
    if (!(log > this.log[at])) return;
    this.log[at] = log;
    this.decay[at] = this.decay[from];
    this.group[at] = this.group[from];
  }

  /** Lists the particles that the shocks can heat and adds up what each group needs; returns how many there are. */
  private findReached(state: SimState, ambient: number, transmitted: boolean): number {
    const { numChunks, chunkStart } = state;
    const { x0, y0, nx, ny, cell } = this;
    const field = { x0, y0, x1: x0 + nx * cell, y1: y0 + ny * cell };
    let count = 0;
    for (let c = 0; c < numChunks; c++) {
      if (!chunkMeets(state, c, field)) continue;
      this.reserve(count, chunkStart[c + 1] - chunkStart[c]);
      count = this.findInChunk(state, ambient, transmitted, c, count);
    }
    return count;
  }

  private findInChunk(state: SimState, ambient: number, transmitted: boolean, chunk: number, listed: number): number {
    const { chunkStart, posX, posY, matId, matTm, temp, invHeatCap } = state;
    const { tables, groups, log, group, nx, ny, x0, y0, cell, reached, missing, reachedGroup } = this;
    let count = listed;
    for (let i = chunkStart[chunk]; i < chunkStart[chunk + 1]; i++) {
      const column = Math.floor((posX[i] - x0) / cell);
      const row = Math.floor((posY[i] - y0) / cell);
      if (!(column >= 0 && column < nx && row >= 0 && row < ny)) continue;
      const at = row * nx + column;
      if (!(log[at] > LEAST_LOG) || !shockHeatable(state, i)) continue;
      const material = matId[i];
      const pressure = Math.exp(log[at]) * (transmitted ? tables.transmission(material) : 1);
      const rise = Math.min(tables.rise(material, pressure), MELT_SHARE * matTm[material] - ambient);
      const kelvin = ambient + rise - temp[i];
      if (!(kelvin > 0)) continue;
      groups[group[at]].need += kelvin / invHeatCap[i];
      reached[count] = i;
      missing[count] = kelvin;
      reachedGroup[count++] = group[at];
    }
    return count;
  }

  /** Heats the listed particles, each by the share of its need that its group can pay. */
  private heatReached(state: SimState, count: number): void {
    const { temp, invHeatCap, chunkOf, chunkThermal, chunkStamp, renderFrame } = state;
    const { groups, reached, missing, reachedGroup } = this;
    for (let k = 0; k < count; k++) {
      const i = reached[k];
      const group = groups[reachedGroup[k]];
      const given = missing[k] * Math.min(1, group.budget / group.need);
      if (!(given > 0)) continue;
      temp[i] += given;
      group.used += given / invHeatCap[i];
      chunkThermal[chunkOf[i]] = 1;
      chunkStamp[chunkOf[i]] = renderFrame;
    }
  }

  /** Makes room for more listed particles. */
  private reserve(count: number, more: number): void {
    if (count + more <= this.reached.length) return;
    const { reached, missing, reachedGroup } = this;
    const length = Math.max(count + more, 2 * reached.length);
    this.reached = new Int32Array(length);
    this.missing = new Float32Array(length);
    this.reachedGroup = new Int32Array(length);
    this.reached.set(reached);
    this.missing.set(missing);
    this.reachedGroup.set(reachedGroup);
  }
}

/** Only what can melt, and neither burns nor detonates. */
function shockHeatable({ flags, invHeatCap, matId, matTm, matIgnition, matEnergy }: SimState, i: number): boolean {
  const material = matId[i];
  return (
    (flags[i] & PARTICLE_FLAGS.ALIVE) !== 0 &&
    invHeatCap[i] > 0 &&
    matTm[material] > 0 &&
    !(matIgnition[material] > 0) &&
    !(matEnergy[material] > 0)
  );
}
