// Beam weapons as a frame tells them, and the sparks that they, dense matter, bursts and glinting matter throw out.
// Sparks have the same size and speed on the screen from near and far.
import { clamp } from "../../numbers";
import {
  BEAM_KIND,
  BURST_KIND,
  EXOTIC_KIND,
  EXOTIC_RECORD_SIZE,
  GLINT_KIND,
} from "../../sim/processes/exotic/exoticKinds";
import { SPARK_PALETTE, SPARK_SHAPE } from "../shaders/beam";
import type { Camera2D } from "../view";
import { PION_SPEED } from "./exoticEffects";
import { type ExoticItems, glowsGolden, type PionSpray } from "./exoticItems";
import { BEAM_FLOATS, MOST_SPARKS, type Spark, SparkPool } from "./sparkPool";

const { STREAK, STAR, PUFF } = SPARK_SHAPE;
const { HEAT, ANTIMATTER, STRANGE, ACID, GOLD, ICE } = SPARK_PALETTE;

/** Most of each that a frame brings; the rest is not shown. */
const MOST_BEAMS = 64;
const MOST_GLINTS = 600;
const MOST_DENSE_CUTS = 400;

/** Longest step, s: after a pause sparks go on from where they were. */
const LONGEST_STEP = 0.05;
/** Sparks a second from where a laser cuts. */
const CUT_RATE = 450;
const HIGH_VOLTAGE_RATE = 700;
/** How long a cut sprays on after its beam has gone, s. */
const EMBER_TIME = 0.6;

const UP = Math.PI / 2;
const TURN = 2 * Math.PI;
/** Stars look the same after a quarter of a turn. */
const STAR_TURN = 1.57;
/** Room that a star has for itself, pixels: too many in one place would add up to a white patch. */
const STAR_ROOM = 14;

/** Where a laser cuts, and its direction. */
interface LaserCut {
  readonly x: number;
  readonly y: number;
  readonly dirX: number;
  readonly dirY: number;
  /** 1, or 2 under high voltage. */
  readonly mode: number;
}

interface Glint {
  readonly x: number;
  readonly y: number;
  readonly kind: number;
}

/** Where dense matter cuts another body. */
interface DenseCut {
  readonly x: number;
  readonly y: number;
  /** Velocity of the dense matter past the other body, m/s. */
  readonly vx: number;
  readonly vy: number;
  /** The dense material. */
  readonly material: number;
  /** Cuts that it stands for. */
  readonly weight: number;
}

export class ExoticSparks {
  /** Beams first, then sparks: a square each. */
  private readonly squares = new Float32Array(BEAM_FLOATS * (MOST_BEAMS + MOST_SPARKS));
  private beams = 0;
  private readonly pool = new SparkPool();
  private cuts: LaserCut[] = [];
  /** The last cuts, and the time at which they were made. */
  private embers: LaserCut[] = [];
  private emberTime = 0;
  private glints: Glint[] = [];
  private denseCuts: DenseCut[] = [];
  /** Time of the last step, s; −1 before the first. */
  private steppedAt = -1;
  /** Size of a pixel in this step, m. */
  private pixel = 0;
  /** Squares of the screen in which a star shines. */
  private readonly starry = new Set<string>();
  private seed = 1;

  /** From 0 to 1, the same in every run. */
  readonly random = (): number => {
    this.seed = (Math.imul(this.seed, 1103515245) + 12345) & 0x7fffffff;
    return this.seed / 0x7fffffff;
  };

  get beaming(): boolean {
    return this.beams > 0;
  }

  get flying(): boolean {
    return this.pool.count > 0 || this.embers.length > 0;
  }

  clear(): void {
    this.beams = 0;
    this.pool.count = 0;
    this.cuts = [];
    this.embers = [];
    this.glints = [];
    this.denseCuts = [];
    this.steppedAt = -1;
  }

  /** Takes a frame's records, relative to (`ox`, `oy`); null when nothing exotic is left. */
  upload(records: Float32Array | null, ox: number, oy: number): void {
    this.beams = 0;
    this.cuts = [];
    if (!records) return;
    for (let at = 0; at < records.length; at += EXOTIC_RECORD_SIZE) {
      switch (records[at]) {
        case BEAM_KIND.LASER:
        case BEAM_KIND.GAMMA:
        case BEAM_KIND.PLASMA:
          this.addBeam(records.subarray(at, at + EXOTIC_RECORD_SIZE), ox, oy);
          break;
        case BURST_KIND.GLINT:
          if (this.glints.length === MOST_GLINTS) break;
          this.glints.push({ x: records[at + 1] + ox, y: records[at + 2] + oy, kind: records[at + 3] });
          break;
        case EXOTIC_KIND.CUT:
          if (this.denseCuts.length === MOST_DENSE_CUTS) break;
          this.denseCuts.push({
            x: records[at + 1] + ox,
            y: records[at + 2] + oy,
            vx: records[at + 3],
            vy: records[at + 4],
            material: records[at + 6],
            weight: records[at + 7],
          });
      }
    }
  }

  private addBeam(record: Float32Array, ox: number, oy: number): void {
    if (this.beams === MOST_BEAMS) return;
    const square = this.squares.subarray(BEAM_FLOATS * this.beams++);
    square.set(record);
    square[1] += ox;
    square[2] += oy;
    if (record[0] !== BEAM_KIND.LASER) return;
    square[3] += ox;
    square[4] += oy;
    if (record[7] <= 0.5) return;
    const dx = record[3] - record[1];
    const dy = record[4] - record[2];
    const length = Math.hypot(dx, dy) || 1;
    this.cuts.push({ x: square[3], y: square[4], dirX: dx / length, dirY: dy / length, mode: record[6] });
  }

  /** Lets all sparks go on to the time `t`, s, and throws out new ones. */
  step(camera: Camera2D, t: number, items: ExoticItems): void {
    const dt = this.steppedAt < 0 ? 0 : clamp(t - this.steppedAt, 0, LONGEST_STEP);
    this.steppedAt = t;
    this.pixel = 1 / Math.max(camera.zoom, 1e-9);
    this.pool.advance(dt, items.bursting ? items.pace : null, this.pixel);
    this.starry.clear();
    this.pool.forEachStar((x, y) => this.starry.add(this.squareAt(x, y)));
    for (const spray of items.pions) this.throwPions(spray);
    items.pions.length = 0;
    this.sprayLaserCuts(dt, t);
    // What frames tell in a pause would pile up, and fly off together when the run goes on.
    if (dt > 0) {
      for (const glint of this.glints) this.glitter(glint);
      this.sprayDenseCuts();
    }
    this.glints = [];
    this.denseCuts = [];
  }

  /** All beams and sparks, a square each. */
  write(pace: number): Float32Array {
    this.pool.write(this.squares, this.beams, pace);
    return this.squares.subarray(0, BEAM_FLOATS * (this.beams + this.pool.count));
  }

  /** From `least` up to `more` above it. */
  private draw(least: number, more: number): number {
    return least + more * this.random();
  }

  /** An angle up to `spread` to either side of `middle`. */
  private around(middle: number, spread: number): number {
    return middle + (2 * this.random() - 1) * spread;
  }

  /** Metres, up to half of `pixels` to either side. */
  private jitter(pixels: number): number {
    return (this.random() - 0.5) * pixels * this.pixel;
  }

  /** In m/s, from pixels a second; `rise` is added upwards. */
  private velocity(angle: number, speed: number, rise = 0): { vx: number; vy: number } {
    return { vx: speed * Math.cos(angle) * this.pixel, vy: (speed * Math.sin(angle) + rise) * this.pixel };
  }

  private squareAt(x: number, y: number): string {
    const side = STAR_ROOM * this.pixel;
    return `${Math.floor(x / side)} ${Math.floor(y / side)}`;
  }

  /** Lets a star shine where there is none. */
  private addStar(star: Omit<Spark, "shape" | "turn">): void {
    const square = this.squareAt(star.x, star.y);
    if (this.starry.has(square)) return;
    this.starry.add(square);
    this.pool.add({ ...star, shape: STAR, turn: this.draw(0, STAR_TURN) });
  }

  private glitter({ x, y, kind }: Glint): void {
    const { pool } = this;
    const at = { x, y };
    const draw = (least: number, more: number) => this.draw(least, more);
    switch (kind) {
      case GLINT_KIND.CONVERTED: {
        this.addStar({ ...at, palette: STRANGE, life: draw(0.4, 0.45), size: draw(2.2, 2.6) });
        if (this.random() >= 0.3) break;
        const velocity = this.velocity(draw(0, TURN), draw(30, 110), 40);
        const look = { life: draw(0.5, 0.6), size: draw(0.6, 0.8), gravity: -0.08 };
        pool.add({ ...at, shape: STREAK, palette: STRANGE, ...velocity, ...look });
        break;
      }
      case GLINT_KIND.STRANGE:
        this.addStar({ ...at, palette: STRANGE, life: draw(0.3, 0.4), size: draw(1.1, 1.6) });
        break;
      case GLINT_KIND.ANTI:
        this.addStar({ ...at, palette: ANTIMATTER, life: draw(0.2, 0.2), size: draw(1.1, 1.3) });
        break;
      case GLINT_KIND.DISSOLVED: {
        this.addStar({ ...at, palette: ACID, life: draw(0.3, 0.3), size: draw(1, 0.9) });
        const velocity = this.velocity(this.around(UP, 0.45), draw(20, 50));
        const look = { life: draw(0.9, 0.9), size: draw(2.5, 3.5), gravity: -0.05 };
        pool.add({ ...at, shape: PUFF, palette: ACID, ...velocity, ...look });
        break;
      }
      case GLINT_KIND.ACID: {
        if (this.random() >= 0.6) break;
        const beside = { x: x + this.jitter(2), y: y + this.jitter(2) };
        this.addStar({ ...beside, palette: ACID, life: draw(0.2, 0.3), size: draw(0.5, 0.7) });
        break;
      }
      case GLINT_KIND.SLUDGE: {
        const velocity = this.velocity(this.around(UP, 0.3), draw(15, 35));
        const look = { life: draw(0.6, 0.7), size: draw(1.5, 2), gravity: -0.04 };
        pool.add({ ...at, shape: PUFF, palette: ACID, ...velocity, ...look });
      }
    }
  }

  private throwPions({ x, y, count, age, blastRadius, fusion }: PionSpray): void {
    const palette = fusion ? GOLD : ANTIMATTER;
    for (let k = 0; k < count && !this.pool.full; k++) {
      const angle = this.draw(0, TURN);
      const speed = PION_SPEED * (0.2 + 0.85 * this.random() ** 2);
      const life = (this.draw(3, 12) * blastRadius) / PION_SPEED;
      const start = age > 0 ? Math.min(0.95 * life, age * this.random()) : 0;
      const [vx, vy] = [speed * Math.cos(angle), speed * Math.sin(angle)];
      const flown = { x: x + vx * start, y: y + vy * start, age: start };
      this.pool.add({ shape: STREAK, palette, ...flown, vx, vy, life, size: this.draw(0.8, 1.5), simulated: true });
    }
  }

  private sprayDenseCuts(): void {
    const { denseCuts } = this;
    const weight = denseCuts.reduce((sum, cut) => sum + cut.weight, 0);
    const rate = Math.min(1.6, 120 / Math.max(1, denseCuts.length)) * Math.min(1, 0.35 + weight / 40);
    for (const cut of denseCuts) this.sprayDenseCut(cut, rate);
  }

  private sprayDenseCut({ x, y, vx, vy, material }: DenseCut, rate: number): void {
    const { pool } = this;
    const draw = (least: number, more: number) => this.draw(least, more);
    const ahead = Math.hypot(vx, vy) > 1 ? Math.atan2(vy, vx) : UP;
    const own = glowsGolden(material) ? GOLD : ICE;
    const sparks = Math.floor(rate + this.random());
    for (let k = 0; k < sparks && !pool.full; k++) {
      const angle = this.random() < 0.18 ? this.around(ahead + Math.PI, 0.6) : this.around(ahead, 1.25);
      const velocity = this.velocity(angle, 70 + 330 * this.random() * this.random());
      const beside = { x: x + this.jitter(2), y: y + this.jitter(2) };
      const look = { life: draw(0.25, 0.55), size: draw(0.6, 0.8), gravity: 1 };
      pool.add({ shape: STREAK, palette: HEAT, ...beside, ...velocity, ...look });
    }
    if (this.random() < 0.05 * rate) {
      this.addStar({ palette: own, x, y, life: draw(0.25, 0.25), size: draw(0.9, 0.9) });
    }
    if (this.random() < 0.12 * rate) {
      const velocity = this.velocity(draw(0, TURN), draw(12, 30));
      const look = { life: draw(0.5, 0.5), size: draw(0.5, 0.4), gravity: 0.08 };
      pool.add({ shape: STREAK, palette: own, x, y, ...velocity, ...look });
    }
  }

  private sprayLaserCuts(dt: number, t: number): void {
    if (this.cuts.length > 0) {
      this.embers = this.cuts;
      this.emberTime = t;
    }
    const left = 1 - (t - this.emberTime) / EMBER_TIME;
    if (left <= 0) this.embers = [];
    for (const cut of this.embers) this.sprayLaserCut(cut, dt * left * left);
  }

  /** `time` is how long the cut has sprayed at its full rate, s. */
  private sprayLaserCut({ x, y, dirX, dirY, mode }: LaserCut, time: number): void {
    const back = Math.atan2(-dirY, -dirX);
    const rate = mode > 1.5 ? HIGH_VOLTAGE_RATE : CUT_RATE;
    const sparks = Math.floor(rate * time + this.random());
    for (let k = 0; k < sparks && !this.pool.full; k++) {
      const velocity = this.velocity(this.around(back, 1.48), 90 + 360 * this.random() * this.random());
      const beside = { x: x + this.jitter(3), y: y + this.jitter(3) };
      const look = { life: this.draw(0.35, 0.6), size: this.draw(0.8, 1.1), gravity: 1 };
      this.pool.add({ shape: STREAK, palette: HEAT, ...beside, ...velocity, ...look });
    }
  }
}
