// Where the nuclear matter stands, how far it is squeezed, and how many neutrons it gives off unasked.
import { nextPow2 } from "../../state/BufferArena";
import { gridHash } from "../../state/cellRanges";
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";

const { ALIVE } = PARTICLE_FLAGS;

/** Bounds of the compression, as a ratio of densities. */
const MIN_COMPRESSION = 0.25;
const MAX_COMPRESSION = 4;
/** So much matter squeezed past its arming density sets itself off, m². */
const ARMED_AREA = 2e-4;
/** Fewer squeezed particles than this tell nothing: on a coarse lattice each has more than that area. */
const ARMED_COUNT = 8;
/** Area of a particle in square lattice spacings. */
const SITE_AREA = 0.866;
/** An initiator squeezed this far fires. */
const CRUSHED_DENSITY = 1.35;
/** How many times more neutrons matter gives off that can set itself off. */
const ARMED_SPONT_BOOST = 3e4;
/** The box of the matter reaches this far beyond it, in lattice spacings. */
const MARGIN = 4;

export class FissileGrid {
  /** No live nuclear matter is left. */
  empty = true;
  /** Larger side of the matter when the run first saw it, m. */
  span = 0;
  /** Centre of the matter. */
  midX = 0;
  midY = 0;
  /** Neutrons that it gives off by itself, 1/s: all of it, and its liveliest particle. */
  liveRate = 0;
  livePeak = 0;
  /** A crushed initiator gives off neutrons. */
  initiatorFiring = false;
  /** Enough matter is squeezed past its arming density. */
  compressed = false;
  /** Compression of each entry of the state's fissile list, and 1 for those that give off neutrons. */
  density = new Float32Array(0);
  armed = new Uint8Array(0);

  private bx0 = 0;
  private by0 = 0;
  private bx1 = 0;
  private by1 = 0;
  private mask = 0;
  private inv = 1;
  private cellStart = new Int32Array(2);
  /** Place in the fissile list of each live particle, bucket by bucket, with its cell. */
  private entries = new Int32Array(0);
  private ecx = new Int32Array(0);
  private ecy = new Int32Array(0);

  reset(): void {
    this.empty = true;
    this.span = 0;
    this.liveRate = 0;
    this.livePeak = 0;
    this.initiatorFiring = false;
    this.compressed = false;
  }

  /** Looks at the matter afresh. */
  rebuild(state: SimState): void {
    const live = this.measure(state);
    this.empty = live === 0;
    this.liveRate = 0;
    this.livePeak = 0;
    if (this.empty) return;
    this.index(state, live);
    this.compress(state);
    this.arm(state);
  }

  inside(x: number, y: number): boolean {
    return !this.empty && x >= this.bx0 && x <= this.bx1 && y >= this.by0 && y <= this.by1;
  }

  /** Place in the fissile list of a particle in the lattice cell of a point, −1 when there is none. */
  at(x: number, y: number): number {
    if (this.empty) return -1;
    const { cellStart, entries, ecx, ecy } = this;
    const cx = Math.floor(x * this.inv);
    const cy = Math.floor(y * this.inv);
    const key = gridHash(cx, cy, this.mask);
    for (let e = cellStart[key]; e < cellStart[key + 1]; e++) if (ecx[e] === cx && ecy[e] === cy) return entries[e];
    return -1;
  }

  /** The particle at a place in the fissile list can set itself off. */
  selfStarting({ fissile, matId, matArmDensity }: SimState, slot: number): boolean {
    const arming = matArmDensity[matId[fissile[slot]]];
    return this.compressed && arming > 0 && this.density[slot] >= arming;
  }

  /** Neutrons per second that the particle gives off unasked. */
  emissionRate(state: SimState, slot: number): number {
    const { fissile, matId, mass, matSpontaneous, matCrushSpeed, matFissionSigma } = state;
    const material = matId[fissile[slot]];
    const rate = mass[fissile[slot]] * matSpontaneous[material];
    if (matCrushSpeed[material] > 0 || !(matFissionSigma[material] > 0)) return rate;
    const squeezed = Math.max(1, this.density[slot]) ** 4;
    return rate * squeezed * (this.selfStarting(state, slot) ? ARMED_SPONT_BOOST : 1);
  }

  /** Takes the box of the live matter and returns how many particles it has. */
  private measure({ h, fissile, fissileCount, flags, posX, posY }: SimState): number {
    let live = 0;
    let x0 = Number.POSITIVE_INFINITY;
    let y0 = Number.POSITIVE_INFINITY;
    let x1 = Number.NEGATIVE_INFINITY;
    let y1 = Number.NEGATIVE_INFINITY;
    for (let slot = 0; slot < fissileCount; slot++) {
      const i = fissile[slot];
      if ((flags[i] & ALIVE) === 0) continue;
      live++;
      if (posX[i] < x0) x0 = posX[i];
      if (posX[i] > x1) x1 = posX[i];
      if (posY[i] < y0) y0 = posY[i];
      if (posY[i] > y1) y1 = posY[i];
    }
    if (live === 0) return 0;
    if (!(this.span > 0)) this.span = Math.max(x1 - x0, y1 - y0, h);
    this.bx0 = x0 - MARGIN * h;
    this.by0 = y0 - MARGIN * h;
    this.bx1 = x1 + MARGIN * h;
    this.by1 = y1 + MARGIN * h;
    this.midX = (x0 + x1) / 2;
    this.midY = (y0 + y1) / 2;
    return live;
  }

  /** Sorts the live matter by the hash of its cells. */
  private index({ h, fissile, fissileCount, flags, posX, posY }: SimState, live: number): void {
    const size = nextPow2(2 * live);
    this.mask = size - 1;
    this.inv = 1 / h;
    if (this.cellStart.length !== size + 1) this.cellStart = new Int32Array(size + 1);
    if (this.entries.length < live) {
      this.entries = new Int32Array(live);
      this.ecx = new Int32Array(live);
      this.ecy = new Int32Array(live);
    }
    const { mask, inv, cellStart, entries, ecx, ecy } = this;
    cellStart.fill(0);
    for (let slot = 0; slot < fissileCount; slot++) {
      const i = fissile[slot];
      if ((flags[i] & ALIVE) === 0) continue;
      cellStart[gridHash(Math.floor(posX[i] * inv), Math.floor(posY[i] * inv), mask)]++;
    }
    for (let key = 0; key < size; key++) cellStart[key + 1] += cellStart[key];
    // Filled from the back, so that each start ends up where its bucket begins, with the list's order inside.
    for (let slot = fissileCount - 1; slot >= 0; slot--) {
      const i = fissile[slot];
      if ((flags[i] & ALIVE) === 0) continue;
      const cx = Math.floor(posX[i] * inv);
      const cy = Math.floor(posY[i] * inv);
      const e = --cellStart[gridHash(cx, cy, mask)];
      entries[e] = slot;
      ecx[e] = cx;
      ecy[e] = cy;
    }
  }

  /** Compares the distances to the particles that each was bonded to with the lattice spacing. */
  private compress(state: SimState): void {
    const { h, fissile, fissileCount, flags, posX, posY, nbrBond, bI, bJ, matId, matArmDensity } = state;
    if (this.density.length < fissileCount) {
      this.density = new Float32Array(fissileCount);
      this.armed = new Uint8Array(fissileCount);
    }
    const { density } = this;
    let squeezed = 0;
    for (let slot = 0; slot < fissileCount; slot++) {
      const i = fissile[slot];
      density[slot] = 0;
      if ((flags[i] & ALIVE) === 0) continue;
      let sum = 0;
      let count = 0;
      for (let at = 6 * i; at < 6 * i + 6; at++) {
        const bond = nbrBond[at];
        if (bond < 0) continue;
        const other = bI[bond] === i ? bJ[bond] : bI[bond];
        if ((flags[other] & ALIVE) === 0) continue;
        const dx = posX[other] - posX[i];
        const dy = posY[other] - posY[i];
        const distance = Math.sqrt(dx * dx + dy * dy);
        if (!(distance > 1e-12)) continue;
        sum += distance;
        count++;
      }
      const ratio = count > 0 ? ((h * count) / sum) ** 3 : 1;
      density[slot] = Math.min(MAX_COMPRESSION, Math.max(MIN_COMPRESSION, ratio));
      const arming = matArmDensity[matId[i]];
      if (arming > 0 && density[slot] >= arming) squeezed++;
    }
    this.compressed = squeezed >= ARMED_COUNT && squeezed * SITE_AREA * h * h >= ARMED_AREA;
  }

  /** Finds what gives off neutrons by itself. */
  private arm(state: SimState): void {
    const { fissile, fissileCount, flags, velX, velY, matId, matSpontaneous, matCrushSpeed } = state;
    const { armed, density } = this;
    this.initiatorFiring = false;
    for (let slot = 0; slot < fissileCount; slot++) {
      const i = fissile[slot];
      const material = matId[i];
      armed[slot] = 0;
      if (!(matSpontaneous[material] > 0)) continue;
      const crush = matCrushSpeed[material];
      if (crush > 0) {
        if ((flags[i] & ALIVE) === 0) continue;
        const speed2 = velX[i] * velX[i] + velY[i] * velY[i];
        if (density[slot] < CRUSHED_DENSITY && speed2 < crush * crush) continue;
        this.initiatorFiring = true;
      }
      armed[slot] = 1;
      const rate = this.emissionRate(state, slot);
      this.liveRate += rate;
      if (rate > this.livePeak) this.livePeak = rate;
    }
  }
}
