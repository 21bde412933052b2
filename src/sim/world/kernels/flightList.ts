// The moves that integration cut short, to be flown to their end: a structure of arrays, emptied at each integration.

export class FlightList {
  count = 0;
  /** Particle. */
  idx = new Int32Array(64);
  /** Velocity kept for the flight, after gravity and damping, m/s. */
  vx = new Float64Array(64);
  vy = new Float64Array(64);
  /** Share of the substep already flown. */
  frac = new Float64Array(64);
  /** Position that integration reached, m. */
  ex = new Float64Array(64);
  ey = new Float64Array(64);

  add(i: number, vx: number, vy: number, frac: number): void {
    const at = this.count;
    if (at === this.idx.length) this.grow();
    this.idx[at] = i;
    this.vx[at] = vx;
    this.vy[at] = vy;
    this.frac[at] = frac;
    this.count = at + 1;
  }

  /** Writes where integration left the particle of the last entry. */
  leg(x: number, y: number): void {
    this.ex[this.count - 1] = x;
    this.ey[this.count - 1] = y;
  }

  private grow(): void {
    const idx = this.idx;
    this.idx = new Int32Array(2 * idx.length);
    this.idx.set(idx);
    this.vx = doubled(this.vx);
    this.vy = doubled(this.vy);
    this.frac = doubled(this.frac);
    this.ex = doubled(this.ex);
    this.ey = doubled(this.ey);
  }
}

function doubled(values: Float64Array): Float64Array<ArrayBuffer> {
  const room = new Float64Array(2 * values.length);
  room.set(values);
  return room;
}
