// Strong gas: a blast is carried outward, cell by cell, as fast as its pressure drives it or the matter ahead gives way.
import { CellBox } from "./cellBox";
import { type GasCells, OCCUPIED } from "./gasCells";
import type { GasParams } from "./gasParams";

/** Cells that a blast is followed in. */
const MAX_BLAST_CELLS = 4 * 2 ** 20;
const MAX_SIDE = Math.floor(Math.sqrt(MAX_BLAST_CELLS));
const LEAST_CAPACITY = 1024;
/** Separate blasts; cells of any more spread to all sides alike. */
const MAX_BLASTS = 65536;
/** A blast of so few cells, none of them this much above the floor, has no centre of its own. */
const SPECK_CELLS = 4;
const SPECK_PEAK = 2;
/** A blast moves at most so many cells in one pass, and takes at most so many passes. */
const MAX_MOVE = 0.25;
const MAX_PASSES = 48;
/** Cells around a cell in which matter draws the blast along. */
const FOLLOW_RADIUS = 2;
/** Cells around the last strong gas and the newest deposits where strong gas is looked for. */
const COVER_MARGIN = 3;

/** How fast gas of a pressure in Pa blasts its way, m/s. */
export function blastSpeedAt(pressure: number, params: GasParams): number {
  const { maxPressure, blastSpeed, blastSpeedMax } = params;
  return Math.min(blastSpeed * Math.sqrt(Math.min(pressure, maxPressure) / maxPressure), blastSpeedMax);
}

/** Share of an outward flow that crosses a face `ahead` of the flow's centre and `beside` it. */
function towards(ahead: number, beside: number): number {
  return ahead / Math.sqrt(ahead * ahead + beside * beside);
}

export class GasBlast {
  /** Transport speed of the last strong step, m/s. */
  lastSpeed = 0;
  /** The blast box: its lowest left cell and its size in cells. The arrays below are laid out over it. */
  bx0 = 0;
  by0 = 0;
  bw = 0;
  bh = 0;
  /** Cells around those that strong gas reached in the last step, and cells that got energy since. */
  readonly strong = new CellBox();
  readonly deposits = new CellBox();

  /** Largest squared speed of the matter in each cell; then the speed at which the blast keeps up with it. */
  matterV2 = new Float32Array(0);
  private rowMax = new Float32Array(0);
  /** Blast that each cell belongs to, −1 for none. */
  private label = new Int32Array(0);
  private stack = new Int32Array(0);
  /** Centres of the blasts, in cells from the box's corner, and their energies; 0 marks a speck. */
  private cenX = new Float64Array(0);
  private cenY = new Float64Array(0);
  private cenE = new Float64Array(0);

  /** Strong cells of the current pass; scratch before the transport. */
  private readonly reached = new CellBox();

  clear(): void {
    this.bw = 0;
    this.bh = 0;
    this.strong.clear();
    this.deposits.clear();
  }

  /** The gas has moved by whole cells. */
  move(columns: number, rows: number): void {
    this.strong.move(columns, rows);
    this.deposits.move(columns, rows);
  }

  holds(column: number, row: number): boolean {
    const { bx0, by0, bw, bh } = this;
    return column >= bx0 && column < bx0 + bw && row >= by0 && row < by0 + bh;
  }

  /** Chooses the cells in which strong gas can be in this step. */
  cover(grid: GasCells, floor: number, margin: number): void {
    const { strong, deposits, reached: box } = this;
    strong.join(deposits);
    deposits.clear();
    box.clear();
    box.join(grid.live);
    if (!strong.empty) {
      strong.grow(margin + COVER_MARGIN);
      box.clip(strong);
    }
    if (!fits(box)) shrinkToStrong(grid, box, floor);
    if (!fits(box)) cutCentre(box);
    this.bx0 = box.x0;
    this.by0 = box.y0;
    this.bw = box.empty ? 0 : box.x1 - box.x0 + 1;
    this.bh = box.empty ? 0 : box.y1 - box.y0 + 1;
    this.reserve(this.bw * this.bh);
  }

  private reserve(cells: number): void {
    if (cells <= this.label.length) return;
    let capacity = LEAST_CAPACITY;
    while (capacity < cells) capacity *= 2;
    this.label = new Int32Array(capacity);
    this.stack = new Int32Array(capacity);
    this.matterV2 = new Float32Array(capacity);
    this.rowMax = new Float32Array(capacity);
  }

  /** Carries the strong gas outward over `dt`. */
  transport(grid: GasCells, dt: number, params: GasParams): void {
    this.strong.clear();
    if (this.bw === 0 || this.labelBlasts(grid) === 0) return;
    this.keepUp(params.blastFollow);
    const speed = this.findStrong(grid, params);
    if (this.reached.empty) return;
    this.lastSpeed = speed;
    const passes = Math.max(1, Math.min(Math.ceil((speed * dt) / (MAX_MOVE * grid.cell)), MAX_PASSES));
    // When even that many passes are too few, the blast lags: more would take out what isn't there.
    const perSpeed = Math.min(dt / passes / grid.cell, MAX_MOVE / speed);
    for (let pass = 0; pass < passes && !this.reached.empty; pass++) this.carry(grid, params, speed, perSpeed);
    this.strong.join(this.reached);
    this.strong.grow(1);
  }

  /** Boxes the strong cells inside the grid's border, and returns the speed of the fastest, m/s. */
  private findStrong(grid: GasCells, params: GasParams): number {
    const { energy, nx, ny, strongFloor, cellVolume } = grid;
    const { bx0, by0, bw, bh, matterV2, reached } = this;
    const right = Math.min(bx0 + bw - 1, nx - 2);
    const top = Math.min(by0 + bh - 1, ny - 2);
    let peak = 0;
    let follow = 0;
    reached.clear();
    for (let row = Math.max(by0, 1); row <= top; row++) {
      for (let column = Math.max(bx0, 1); column <= right; column++) {
        const e = energy[row * nx + column];
        if (!(e >= strongFloor)) continue;
        reached.include(column, row);
        if (e > peak) peak = e;
        const matter = matterV2[(row - by0) * bw + column - bx0];
        if (matter > follow) follow = matter;
      }
    }
    return Math.min(Math.max(blastSpeedAt(peak / cellVolume, params), follow), params.blastSpeedMax);
  }

  /** One pass: every strong cell gives to its neighbours; `perSpeed` is the pass's time over the cell side, s/m. */
  private carry(grid: GasCells, params: GasParams, maxSpeed: number, perSpeed: number): void {
    const { energy, scratch, nx, ny, strongFloor, cellVolume } = grid;
    const { bx0, by0, bw, bh, matterV2, label, cenX, cenY, reached } = this;
    const x0 = Math.max(reached.x0 - 1, bx0, 1);
    const y0 = Math.max(reached.y0 - 1, by0, 1);
    const x1 = Math.min(reached.x1 + 1, bx0 + bw - 1, nx - 2);
    const y1 = Math.min(reached.y1 + 1, by0 + bh - 1, ny - 2);
    for (let row = y0; row <= y1; row++) {
      for (let i = row * nx + x0; i <= row * nx + x1; i++) scratch[i] = energy[i];
    }
    reached.clear();
    for (let row = y0; row <= y1; row++) {
      for (let column = x0; column <= x1; column++) {
        const e = scratch[row * nx + column];
        if (!(e >= strongFloor)) continue;
        reached.include(column, row);
        const local = (row - by0) * bw + column - bx0;
        const speed = Math.min(Math.max(blastSpeedAt(e / cellVolume, params), matterV2[local]), maxSpeed);
        const flow = e * speed * perSpeed;
        const blast = label[local];
        if (blast < 0) {
          this.give(grid, column, row, 1, 0, flow / 4, blast);
          this.give(grid, column, row, -1, 0, flow / 4, blast);
          this.give(grid, column, row, 0, 1, flow / 4, blast);
          this.give(grid, column, row, 0, -1, flow / 4, blast);
          continue;
        }
        const ox = column - bx0 - cenX[blast];
        const oy = row - by0 - cenY[blast];
        if (ox > -0.5) this.give(grid, column, row, 1, 0, flow * towards(ox + 0.5, oy), blast);
        if (ox < 0.5) this.give(grid, column, row, -1, 0, flow * towards(0.5 - ox, oy), blast);
        if (oy > -0.5) this.give(grid, column, row, 0, 1, flow * towards(oy + 0.5, ox), blast);
        if (oy < 0.5) this.give(grid, column, row, 0, -1, flow * towards(0.5 - oy, ox), blast);
      }
    }
  }

  /** Moves energy from a cell to a neighbour that lies in the box and lets gas in; the border is open air. */
  private give(
    grid: GasCells,
    column: number,
    row: number,
    dx: number,
    dy: number,
    joules: number,
    blast: number,
  ): void {
    const { energy, occupancy, nx, ny } = grid;
    const x = column + dx;
    const y = row + dy;
    const to = y * nx + x;
    if (!this.holds(x, y) || occupancy[to] >= OCCUPIED) return;
    energy[row * nx + column] -= joules;
    if (x === 0 || x === nx - 1 || y === 0 || y === ny - 1) grid.vent(joules);
    else energy[to] += joules;
    const local = (y - this.by0) * this.bw + x - this.bx0;
    if (this.label[local] < 0) this.label[local] = blast;
  }

  /** Tells the separate blasts apart, finds the centre of each and returns how many there are. */
  private labelBlasts(grid: GasCells): number {
    const { energy, nx, strongFloor } = grid;
    const { bx0, by0, bw, bh, label } = this;
    label.fill(-1, 0, bw * bh);
    let count = 0;
    let total = 0;
    let x = 0;
    let y = 0;
    for (let row = 0; row < bh; row++) {
      for (let column = 0; column < bw; column++) {
        const local = row * bw + column;
        if (label[local] >= 0 || !(energy[(by0 + row) * nx + bx0 + column] >= strongFloor)) continue;
        if (count === MAX_BLASTS) break;
        if (count === this.cenE.length) this.reserveBlasts();
        this.fillBlast(grid, local, count);
        const e = Math.abs(this.cenE[count]);
        total += e;
        x += e * this.cenX[count];
        y += e * this.cenY[count];
        count++;
      }
    }
    // Specks are shreds of one large blast: they fly on from its centre.
    const { cenX, cenY, cenE } = this;
    for (let blast = 0; blast < count; blast++) {
      if (cenE[blast] > 0) continue;
      cenX[blast] = x / total;
      cenY[blast] = y / total;
    }
    return count;
  }

  /** Labels the strong cells that hang together with a first one; a speck gets its energy with a minus sign. */
  private fillBlast(grid: GasCells, first: number, blast: number): void {
    const { energy, nx, strongFloor } = grid;
    const { bx0, by0, bw, bh, label, stack } = this;
    let depth = 0;
    let cells = 0;
    let peak = 0;
    let total = 0;
    let x = 0;
    let y = 0;
    label[first] = blast;
    stack[depth++] = first;
    while (depth > 0) {
      const local = stack[--depth];
      const column = local % bw;
      const row = (local - column) / bw;
      const i = (by0 + row) * nx + bx0 + column;
      const e = energy[i];
      cells++;
      total += e;
      x += e * column;
      y += e * row;
      if (e > peak) peak = e;
      if (column > 0 && label[local - 1] < 0 && energy[i - 1] >= strongFloor) {
        label[local - 1] = blast;
        stack[depth++] = local - 1;
      }
      if (column < bw - 1 && label[local + 1] < 0 && energy[i + 1] >= strongFloor) {
        label[local + 1] = blast;
        stack[depth++] = local + 1;
      }
      if (row > 0 && label[local - bw] < 0 && energy[i - nx] >= strongFloor) {
        label[local - bw] = blast;
        stack[depth++] = local - bw;
      }
      if (row < bh - 1 && label[local + bw] < 0 && energy[i + nx] >= strongFloor) {
        label[local + bw] = blast;
        stack[depth++] = local + bw;
      }
    }
    this.cenX[blast] = x / total;
    this.cenY[blast] = y / total;
    this.cenE[blast] = cells <= SPECK_CELLS && peak < SPECK_PEAK * strongFloor ? -total : total;
  }

  private reserveBlasts(): void {
    const length = Math.max(16, 2 * this.cenE.length);
    const { cenX, cenY, cenE } = this;
    this.cenX = new Float64Array(length);
    this.cenY = new Float64Array(length);
    this.cenE = new Float64Array(length);
    this.cenX.set(cenX);
    this.cenY.set(cenY);
    this.cenE.set(cenE);
  }

  /** Turns the speeds of matter into those at which the blast follows it, from a few cells away too. */
  private keepUp(blastFollow: number): void {
    const { bw, bh, matterV2, rowMax } = this;
    for (let row = 0; row < bh; row++) {
      for (let column = 0; column < bw; column++) {
        let largest = 0;
        const last = Math.min(column + FOLLOW_RADIUS, bw - 1);
        for (let k = Math.max(column - FOLLOW_RADIUS, 0); k <= last; k++) {
          if (matterV2[row * bw + k] > largest) largest = matterV2[row * bw + k];
        }
        rowMax[row * bw + column] = largest;
      }
    }
    for (let row = 0; row < bh; row++) {
      const last = Math.min(row + FOLLOW_RADIUS, bh - 1);
      for (let column = 0; column < bw; column++) {
        let largest = 0;
        for (let k = Math.max(row - FOLLOW_RADIUS, 0); k <= last; k++) {
          if (rowMax[k * bw + column] > largest) largest = rowMax[k * bw + column];
        }
        matterV2[row * bw + column] = blastFollow * Math.sqrt(largest);
      }
    }
  }
}

function fits(box: CellBox): boolean {
  return box.empty || (box.x1 - box.x0 + 1) * (box.y1 - box.y0 + 1) <= MAX_BLAST_CELLS;
}

/** Shrinks a box to its strong cells and two more around them. */
function shrinkToStrong({ energy, nx }: GasCells, box: CellBox, floor: number): void {
  const inner = new CellBox();
  for (let row = box.y0; row <= box.y1; row++) {
    for (let column = box.x0; column <= box.x1; column++) {
      if (energy[row * nx + column] >= floor) inner.include(column, row);
    }
  }
  inner.grow(2);
  box.clip(inner);
}

/** Keeps as much of a box's middle as a blast is followed in. */
function cutCentre(box: CellBox): void {
  const width = box.x1 - box.x0 + 1;
  const height = box.y1 - box.y0 + 1;
  let keptWidth = width;
  let keptHeight = height;
  if (width > MAX_SIDE && height > MAX_SIDE) {
    keptWidth = MAX_SIDE;
    keptHeight = MAX_SIDE;
  } else if (width > height) keptWidth = Math.floor(MAX_BLAST_CELLS / height);
  else keptHeight = Math.floor(MAX_BLAST_CELLS / width);
  const x0 = box.x0 + ((width - keptWidth) >> 1);
  const y0 = box.y0 + ((height - keptHeight) >> 1);
  box.set(x0, y0, x0 + keptWidth - 1, y0 + keptHeight - 1);
}
