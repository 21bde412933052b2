// Sparks on their way: where they are, how long they live, and the squares that show them.
import { SPARK_SHAPE } from "../shaders/beam";

export const MOST_SPARKS = 5000;
/** Pixels a second, every second. */
const GRAVITY = 520;
/** Sparks on simulated time that outlive their burst are gone after this, s. */
const ORPHAN_TIME = 0.5;

/** Floats of a square: its shape, place, and five values of that shape. */
export const BEAM_FLOATS = 8;

export interface Spark {
  readonly shape: number;
  readonly palette: number;
  /** m */
  readonly x: number;
  readonly y: number;
  /** m/s */
  readonly vx?: number;
  readonly vy?: number;
  /** Angle at which a star is turned. */
  readonly turn?: number;
  /** Share of gravity that it feels; below 0 it rises. */
  readonly gravity?: number;
  /** s */
  readonly life: number;
  readonly age?: number;
  /** Pixels. */
  readonly size: number;
  /** Whether its time is that of the simulation. */
  readonly simulated?: boolean;
}

const column = () => new Float32Array(MOST_SPARKS);

export class SparkPool {
  count = 0;
  private readonly x = column();
  private readonly y = column();
  /** A star doesn't move and keeps its turn here. */
  private readonly vx = column();
  private readonly vy = column();
  private readonly age = column();
  private readonly life = column();
  private readonly size = column();
  private readonly palette = column();
  private readonly gravity = column();
  private readonly shape = column();
  private readonly simulated = column();

  get full(): boolean {
    return this.count === MOST_SPARKS;
  }

  /** Does nothing when the pool is full. */
  add(spark: Spark): void {
    if (this.full) return;
    const k = this.count++;
    this.x[k] = spark.x;
    this.y[k] = spark.y;
    this.vx[k] = spark.turn ?? spark.vx ?? 0;
    this.vy[k] = spark.vy ?? 0;
    this.age[k] = spark.age ?? 0;
    this.life[k] = spark.life;
    this.size[k] = spark.size;
    this.palette[k] = spark.palette;
    this.gravity[k] = spark.gravity ?? 0;
    this.shape[k] = spark.shape;
    this.simulated[k] = spark.simulated ? 1 : 0;
  }

  /** Calls `see` with the place of each star. */
  forEachStar(see: (x: number, y: number) => void): void {
    for (let k = 0; k < this.count; k++) if (this.shape[k] === SPARK_SHAPE.STAR) see(this.x[k], this.y[k]);
  }

  /** Moves the last spark into the place of this one. */
  private remove(k: number): void {
    const last = --this.count;
    const { x, y, vx, vy, age, life, size, palette, gravity, shape, simulated } = this;
    for (const values of [x, y, vx, vy, age, life, size, palette, gravity, shape, simulated]) values[k] = values[last];
  }

  /** `pace` are simulated seconds in a second of wall time, null without a burst; `pixel` is the size of one in metres. */
  advance(dt: number, pace: number | null, pixel: number): void {
    const { x, y, vx, vy, age, life, gravity, shape, simulated } = this;
    // From the end: the spark that takes a free place has been moved already.
    for (let k = this.count - 1; k >= 0; k--) {
      const step = simulated[k] === 0 ? dt : dt * (pace ?? life[k] / ORPHAN_TIME);
      age[k] += step;
      if (age[k] >= life[k]) {
        this.remove(k);
      } else if (shape[k] !== SPARK_SHAPE.STAR) {
        vy[k] -= GRAVITY * gravity[k] * pixel * step;
        x[k] += vx[k] * step;
        y[k] += vy[k] * step;
      }
    }
  }

  /** Writes the square of each spark from square `first` on. */
  write(squares: Float32Array, first: number, pace: number): void {
    const { x, y, vx, vy, age, life, size, palette, shape, simulated } = this;
    for (let k = 0, at = BEAM_FLOATS * first; k < this.count; k++, at += BEAM_FLOATS) {
      const rate = simulated[k] === 0 ? 1 : pace;
      squares[at] = shape[k];
      squares[at + 1] = x[k];
      squares[at + 2] = y[k];
      squares[at + 3] = vx[k] * rate;
      squares[at + 4] = vy[k] * rate;
      squares[at + 5] = age[k] / life[k];
      squares[at + 6] = size[k];
      squares[at + 7] = palette[k];
    }
  }
}
