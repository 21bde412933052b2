// The puffs of smoke, fire and dust: how they are born, rise, slide along walls, grow and go.
import type { SmokeScene } from "./smokeScene";
import { type Colour, dustColour, type SmokeStyle } from "./smokeStyles";

export const PUFF_KIND = {
  SMOKE: 0,
  FIRE: 1,
  /** Dust that gas lifts off a wall as it flows along. */
  FLOW_DUST: 2,
  /** Dust that a blast front throws off. */
  WAVE_DUST: 3,
  /** Dust that falls off shaken masonry. */
  SHAKE_DUST: 4,
} as const;

type DustKind = (typeof PUFF_KIND)["FLOW_DUST" | "WAVE_DUST" | "SHAKE_DUST"];

export function isDust(kind: number): boolean {
  return kind >= PUFF_KIND.FLOW_DUST;
}

/** One more puff takes the place of the oldest. */
export const MOST_PUFFS = 720;

const SMOKE_OPACITY = 0.5;
const DUST_OPACITY = 0.5;

/** How a kind moves and grows. Lengths are shares of the scene's size. */
interface Manner {
  /** 1/s */
  readonly drag: number;
  /** Upward acceleration, and what a newborn puff has on top; it settles where the sum is negative. 1/s² */
  readonly rise: number;
  readonly youngRise: number;
  /** How fast a puff reaches its size, s. */
  readonly growTime: number;
  /** How it goes on spreading, 1/s. */
  readonly spread: number;
}

const BUOYANCY = 0.085;
const SMOKE: Manner = {
  drag: 2.6,
  rise: 0.55 * BUOYANCY,
  youngRise: 0.45 * BUOYANCY,
  growTime: 0.5,
  spread: 0.006,
};
const FIRE: Manner = {
  drag: 2.6,
  rise: 2.2 * SMOKE.rise,
  youngRise: 2.2 * SMOKE.youngRise,
  growTime: 0.22,
  spread: 0,
};
const DUST: Manner = { drag: 3.6, rise: -0.025, youngRise: 0.3 * BUOYANCY, growTime: 0.7, spread: 0.004 };

/** By kind. */
const MANNERS: readonly Manner[] = [SMOKE, FIRE, DUST, DUST, DUST];

/** How long a puff counts as newborn, s. */
const YOUTH = 0.45;

/** Where a puff starts, in metres and metres a second, the radius that it grows to, and its life in seconds. */
export interface Birth {
  readonly x: number;
  readonly y: number;
  readonly vx: number;
  readonly vy: number;
  readonly size: number;
  readonly life: number;
}

export class SmokePuffs {
  /** Live puffs, from the oldest at 0 on. */
  n = 0;
  /** m and m/s */
  readonly x = new Float32Array(MOST_PUFFS);
  readonly y = new Float32Array(MOST_PUFFS);
  readonly vx = new Float32Array(MOST_PUFFS);
  readonly vy = new Float32Array(MOST_PUFFS);
  /** Radius at birth, and the one that a puff grows to, m. */
  readonly r0 = new Float32Array(MOST_PUFFS);
  readonly rMax = new Float32Array(MOST_PUFFS);
  /** s */
  readonly age = new Float32Array(MOST_PUFFS);
  readonly life = new Float32Array(MOST_PUFFS);
  /** 0 to 1 */
  readonly seed = new Float32Array(MOST_PUFFS);
  /** How fast the noise in it turns, rad/s. */
  readonly spin = new Float32Array(MOST_PUFFS);
  /** Heat of the fire inside it at birth, 0 to 1. */
  readonly heat0 = new Float32Array(MOST_PUFFS);
  /** Opacity, or brightness of fire. */
  readonly dens = new Float32Array(MOST_PUFFS);
  /** One of `PUFF_KIND`. */
  readonly kind = new Uint8Array(MOST_PUFFS);
  readonly red = new Float32Array(MOST_PUFFS);
  readonly green = new Float32Array(MOST_PUFFS);
  readonly blue = new Float32Array(MOST_PUFFS);
  private readonly fields: readonly (Float32Array | Uint8Array)[] = [
    ...[this.x, this.y, this.vx, this.vy, this.r0, this.rMax, this.age, this.life, this.seed, this.spin],
    ...[this.heat0, this.dens, this.kind, this.red, this.green, this.blue],
  ];
  private readonly away = new Float64Array(2);

  constructor(private readonly scene: SmokeScene) {}

  countKind(kind: number): number {
    let count = 0;
    for (let i = 0; i < this.n; i++) if (this.kind[i] === kind) count++;
    return count;
  }

  spawnSmoke(birth: Birth, style: SmokeStyle, heat: number): void {
    const { random } = this.scene;
    const i = this.spawn(birth, PUFF_KIND.SMOKE, 0.32, random.range(0.12, 0.47));
    this.heat0[i] = heat * random.range(0.7, 1);
    this.dens[i] = style.density * SMOKE_OPACITY * random.range(0.8, 1.1);
    this.paint(i, style.rgb, random.range(0.9, 1.1));
  }

  spawnFire(birth: Birth, { fire }: SmokeStyle): void {
    const { random } = this.scene;
    const i = this.spawn(birth, PUFF_KIND.FIRE, 0.32, random.range(0.12, 0.47));
    this.heat0[i] = random.range(0.7, 1);
    this.dens[i] = fire.bright * random.range(0.75, 1.25);
    this.paint(i, fire.rgb, random.range(0.88, 1.12));
    // Flames differ in yellow, never in red.
    this.red[i] = fire.rgb[0];
  }

  /** `material` is the dust's own kind as the map of walls names it; `strength` runs from 0 to 1. */
  spawnDust(birth: Birth, kind: DustKind, material: number, strength: number): void {
    const { random } = this.scene;
    const { rgb, amount } = dustColour(material);
    const i = this.spawn(birth, kind, 0.35, random.range(0.06, 0.24));
    this.heat0[i] = 0;
    this.dens[i] = DUST_OPACITY * amount * random.range(0.7, 1.1) * (0.4 + 0.6 * strength);
    this.paint(i, rgb, random.range(0.92, 1.08));
  }

  /** `young` is its radius at birth as a share of its size. */
  private spawn({ x, y, vx, vy, size, life }: Birth, kind: number, young: number, spin: number): number {
    const { random } = this.scene;
    if (this.n === MOST_PUFFS) this.removeOldest();
    const i = this.n++;
    this.x[i] = x;
    this.y[i] = y;
    this.vx[i] = vx;
    this.vy[i] = vy;
    this.r0[i] = young * size;
    this.rMax[i] = size;
    this.age[i] = 0;
    this.life[i] = life;
    this.seed[i] = random.next();
    this.spin[i] = random.next() < 0.5 ? -spin : spin;
    this.kind[i] = kind;
    return i;
  }

  private paint(i: number, [red, green, blue]: Colour, light: number): void {
    this.red[i] = Math.min(1, red * light);
    this.green[i] = Math.min(1, green * light);
    this.blue[i] = Math.min(1, blue * light);
  }

  private removeOldest(): void {
    for (const field of this.fields) field.copyWithin(0, 1, this.n);
    this.n--;
  }

  radiusOf(i: number): number {
    const { growTime, spread } = MANNERS[this.kind[i]];
    const age = this.age[i];
    const grown = 1 - Math.exp(-age / growTime);
    return this.r0[i] + (this.rMax[i] - this.r0[i]) * grown + spread * this.scene.sceneSize * age;
  }

  /** Ages and moves all puffs by `dt` seconds on the wall clock. */
  advance(dt: number): void {
    const { age, life, fields } = this;
    let kept = 0;
    for (let i = 0; i < this.n; i++) {
      age[i] += dt;
      if (age[i] >= life[i]) continue;
      this.move(i, dt);
      if (kept < i) for (const field of fields) field[kept] = field[i];
      kept++;
    }
    this.n = kept;
  }

  private move(i: number, dt: number): void {
    const { x, y, vx, vy, age, seed } = this;
    const { walls, sceneSize } = this.scene;
    const { drag, rise, youngRise } = MANNERS[this.kind[i]];
    const slowed = Math.exp(-drag * dt);
    vx[i] *= slowed;
    vy[i] *= slowed;
    const lift = (rise + youngRise * Math.exp(-age[i] / YOUTH)) * sceneSize * dt;
    // A puff inside matter moves as if there were none, so that it gets out again.
    const inAir = walls.frame !== null && !walls.solidAt(x[i], y[i]);
    if (inAir) this.moveAlongWalls(i, lift, walls.frame?.cell ?? 0, dt);
    else vy[i] += lift;
    vx[i] += 0.02 * Math.sin(1.3 * age[i] + 40 * seed[i]) * sceneSize * dt;
    const nextX = x[i] + vx[i] * dt;
    const nextY = y[i] + vy[i] * dt;
    if (inAir && walls.solidAt(nextX, y[i])) vx[i] *= -0.2;
    else x[i] = nextX;
    if (inAir && walls.solidAt(x[i], nextY)) vy[i] *= -0.2;
    else y[i] = nextY;
  }

  /** Lifts a puff, which slides sideways under a ceiling, and pushes it out of the walls that it would sink into. */
  private moveAlongWalls(i: number, lift: number, cell: number, dt: number): void {
    const { vx, vy, away } = this;
    const { walls } = this.scene;
    const x = this.x[i];
    const y = this.y[i];
    const radius = this.radiusOf(i);
    const probe = Math.max(0.4 * radius, 1.5 * cell);
    if (lift > 0 && walls.solidAt(x, y + probe)) {
      const freer = walls.distAt(x + probe, y) - walls.distAt(x - probe, y);
      const side = Math.abs(freer) > 0.25 * cell ? Math.sign(freer) : this.seed[i] < 0.5 ? -1 : 1;
      vx[i] += 0.8 * side * lift;
      vy[i] *= 0.6;
    } else {
      vy[i] += lift;
    }
    const sunk = 0.45 * radius - walls.distAt(x, y);
    if (sunk > 0 && walls.awayAt(x, y, away)) {
      vx[i] += 6 * sunk * dt * away[0];
      vy[i] += 6 * sunk * dt * away[1];
    }
  }
}
