// Explosive that went off: for a moment it releases smoke and flames, where its gas is.
import { FACTORY_MATERIALS } from "../../sim/state/materials/materials";
import type { GasFrame } from "../../sim/world/protocol";
import type { Birth, SmokePuffs } from "./smokePuffs";
import type { SmokeScene } from "./smokeScene";
import type { SmokeStyle } from "./smokeStyles";

/** One more source takes the place of the oldest. */
const MOST_SOURCES = 24;
/** How long a source takes in what goes off near it, s. */
const MERGE_TIME = 0.6;
/** Draws in search of a place. */
const GAS_TRIES = 28;
const DISC_TRIES = 8;
/** Least share of the gas (0 to 1) that makes a cell worth a puff when no draw was taken. */
const SOME_GAS = 0.06;

/** How a source gives off one sort of puff. Sizes and speeds go with the root of its area. */
interface Release {
  /** Time constant, s. */
  readonly time: number;
  /** How far puffs stray from the way straight out, rad. */
  readonly stray: number;
  /** Ranges: 1/s, 1, shares of the style's life. */
  readonly speed: readonly [number, number];
  readonly size: readonly [number, number];
  readonly life: readonly [number, number];
  /** The gas that it appears in: the least share, and how strongly more of it is preferred. */
  readonly leastGas: number;
  readonly gasPower: number;
}

const FIRE: Release = {
  time: 0.12,
  stray: 0.7,
  speed: [0.3, 1.9],
  size: [0.385, 0.715],
  life: [0.6, 1.3],
  leastGas: 0.25,
  gasPower: 2,
};
const SMOKE: Release = {
  time: 0.32,
  stray: 0.6,
  speed: [0.15, 1.05],
  size: [0.714, 1.326],
  life: [0.7, 1.3],
  leastGas: 0.06,
  gasPower: 1.3,
};

/** What a source still has to release: the area whose puffs are to come, and what is due but not yet a whole puff. */
interface Store {
  left: number;
  due: number;
}

/** Areas are in m². */
interface Source {
  readonly material: number;
  readonly style: SmokeStyle;
  /** Centre and area of what went off. */
  x: number;
  y: number;
  area: number;
  /** Seconds on the wall clock. */
  age: number;
  readonly smoke: Store;
  readonly fire: Store;
}

/** Lets a source release for `dt` seconds; returns the number of puffs, each of which stands for an area of `puff`. */
function duePuffs(store: Store, { time }: Release, dt: number, puff: number): number {
  const out = store.left * (1 - Math.exp(-dt / time));
  const count = Math.floor((store.due + out) / puff);
  store.left -= out;
  store.due += out - count * puff;
  return count;
}

export class SmokeSources {
  private sources: Source[] = [];

  constructor(
    private readonly scene: SmokeScene,
    private readonly puffs: SmokePuffs,
  ) {}

  get count(): number {
    return this.sources.length;
  }

  clear(): void {
    this.sources = [];
  }

  /** Explosive with an area of `area` m² went off around (x, y). */
  add(x: number, y: number, area: number, material: number, style: SmokeStyle): void {
    const source = this.sourceAt(x, y, material) ?? this.open(x, y, material, style);
    const whole = source.area + area;
    source.x += ((x - source.x) * area) / whole;
    source.y += ((y - source.y) * area) / whole;
    source.area = whole;
    source.smoke.left += area;
    source.fire.left += area;
  }

  private sourceAt(x: number, y: number, material: number): Source | undefined {
    const slack = 0.06 * this.scene.sceneSize;
    return this.sources.find(
      (source) =>
        source.material === material &&
        source.age <= MERGE_TIME &&
        Math.hypot(x - source.x, y - source.y) < 2.5 * Math.sqrt(source.area) + slack,
    );
  }

  private open(x: number, y: number, material: number, style: SmokeStyle): Source {
    const fresh: Source = {
      material,
      style,
      x,
      y,
      area: 0,
      age: 0,
      smoke: { left: 0, due: 0 },
      fire: { left: 0, due: 0 },
    };
    const { sources } = this;
    if (sources.length < MOST_SOURCES) {
      sources.push(fresh);
    } else {
      const oldest = sources.reduce((old, { age }, k) => (age > sources[old].age ? k : old), 0);
      sources[oldest] = fresh;
    }
    return fresh;
  }

  /** Lets `dt` seconds of the wall clock pass. */
  release(dt: number): void {
    this.sources = this.sources.filter((source) => this.releaseFrom(source, dt));
  }

  /** Returns false once the source has nothing left. */
  private releaseFrom(source: Source, dt: number): boolean {
    const { puffs } = this;
    const { area, style, smoke, fire } = source;
    source.age += dt;
    const firePuff = area / (20 * style.fire.amount);
    const flames = duePuffs(fire, FIRE, dt, firePuff);
    for (let k = 0; k < flames; k++) puffs.spawnFire(this.birth(source, FIRE, style.fire), style);

    const smokePuff = area / (30 * Math.min(1.4, style.amount + 0.3));
    const clouds = duePuffs(smoke, SMOKE, dt, smokePuff);
    const heat = FACTORY_MATERIALS[source.material].energetic?.mode === "detonate" ? 1 : 0.6;
    for (let k = 0; k < clouds; k++) puffs.spawnSmoke(this.birth(source, SMOKE, style), style, heat);

    const drained = smoke.left < 0.05 * smokePuff && fire.left < 0.05 * firePuff;
    return !drained || source.age <= MERGE_TIME;
  }

  private birth(source: Source, manner: Release, { amount, life }: { amount: number; life: number }): Birth {
    const { random, h } = this.scene;
    const spread = Math.sqrt(source.area);
    const [x, y] = this.where(source.x, source.y, spread, manner);
    const out = Math.hypot(x - source.x, y - source.y);
    const heading =
      out > 0.1 * spread
        ? Math.atan2(y - source.y, x - source.x) + random.range(-manner.stray, manner.stray)
        : random.range(0, 2 * Math.PI);
    const speed = spread * random.range(...manner.speed);
    return {
      x,
      y,
      vx: speed * Math.cos(heading),
      vy: speed * Math.sin(heading),
      size: Math.max(spread * random.range(...manner.size) * Math.sqrt(amount), 2.5 * h),
      life: life * random.range(...manner.life),
    };
  }

  /** A place for a puff: in the gas around the source, or else in a disc of radius `spread` outside matter. */
  private where(x: number, y: number, spread: number, manner: Release): [number, number] {
    const { gas } = this.scene;
    return (gas && this.placeInGas(gas, x, y, spread, manner)) ?? this.placeInDisc(x, y, spread);
  }

  /** Draws cells of the gas window near (x, y) until the gas in one persuades. */
  private placeInGas(
    { data, x0, y0, cell, sx, sy, sw, sh }: GasFrame,
    x: number,
    y: number,
    spread: number,
    { leastGas, gasPower }: Release,
  ): [number, number] | null {
    const { random, sceneSize } = this.scene;
    const reach = 3 * spread + 0.04 * sceneSize;
    const left = Math.max(0, Math.floor((x - reach - x0) / cell) - sx);
    const right = Math.min(sw - 1, Math.floor((x + reach - x0) / cell) - sx);
    const bottom = Math.max(0, Math.floor((y - reach - y0) / cell) - sy);
    const top = Math.min(sh - 1, Math.floor((y + reach - y0) / cell) - sy);
    if (left > right || bottom > top) return null;
    let most = 0;
    let column = 0;
    let row = 0;
    for (let k = 0; k < GAS_TRIES; k++) {
      const triedColumn = left + random.int(right - left + 1);
      const triedRow = bottom + random.int(top - bottom + 1);
      const share = data[triedRow * sw + triedColumn] / 255;
      const taken = share > leastGas && random.next() < share ** gasPower;
      if (taken || share > most) {
        most = share;
        column = triedColumn;
        row = triedRow;
      }
      if (taken) break;
    }
    // What is taken holds at least this much.
    if (most <= SOME_GAS) return null;
    return [x0 + (sx + column + random.next()) * cell, y0 + (sy + row + random.next()) * cell];
  }

  private placeInDisc(x: number, y: number, spread: number): [number, number] {
    const { random, walls } = this.scene;
    const place: [number, number] = [x, y];
    for (let k = 0; k < DISC_TRIES; k++) {
      const angle = random.range(0, 2 * Math.PI);
      const distance = spread * Math.sqrt(random.next());
      place[0] = x + distance * Math.cos(angle);
      place[1] = y + distance * Math.sin(angle);
      if (!walls.solidAt(place[0], place[1])) break;
    }
    return place;
  }
}
