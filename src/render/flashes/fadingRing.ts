// Points of light that fade by themselves: the GPU knows from their birth and life how far they are.

/** Place, birth and life of a point; four more floats are its own. */
export const POINT_FLOATS = 8;

export class FadingRing {
  readonly points: Float32Array;
  /** The newest point takes the place of the oldest once the ring is full. */
  count = 0;
  private head = 0;
  private changed = false;
  /** Where the clock of the points starts, s: they have 32 bits for a time, which don't hold the fractions of a large one. */
  private start = 0;
  /** When the last point has faded, on that clock. */
  private end = 0;

  constructor(capacity: number) {
    this.points = new Float32Array(capacity * POINT_FLOATS);
  }

  clear(): void {
    this.count = 0;
    this.head = 0;
  }

  /** A time on the clock of the points. */
  clockAt(now: number): number {
    return now - this.start;
  }

  /** Empties the ring once every point has faded. */
  expire(now: number): void {
    if (this.clockAt(now) > this.end) this.clear();
  }

  /** Adds a point and returns where its own floats stand. */
  add(x: number, y: number, birth: number, life: number): number {
    const { points } = this;
    if (this.count === 0) {
      this.start = birth;
      this.end = 0;
    }
    const at = this.head;
    points[at] = x;
    points[at + 1] = y;
    points[at + 2] = this.clockAt(birth);
    points[at + 3] = life;
    this.end = Math.max(this.end, this.clockAt(birth) + life);
    this.head = (at + POINT_FLOATS) % points.length;
    this.count = Math.min(this.count + 1, points.length / POINT_FLOATS);
    this.changed = true;
    return at + 4;
  }

  /** All points, when some were added since the last call. */
  takeAdded(): Float32Array | null {
    if (!this.changed) return null;
    this.changed = false;
    return this.points.subarray(0, this.count * POINT_FLOATS);
  }
}
