// Dust from masonry: shaken off, thrown off by blast fronts, and lifted by the gas that flows along it.
import { frontSpeed, TNT_ENERGY } from "../../sim/processes/blast/airBlastFits";
import type { SmokeWallFrame } from "../../sim/processes/shown/smokeWalls";
import { FACTORY_MATERIALS } from "../../sim/state/materials/materials";
import type { GasFrame } from "../../sim/world/protocol";
import { type Birth, PUFF_KIND, type SmokePuffs } from "./smokePuffs";
import { type SmokeScene, SURFACE_FLOATS } from "./smokeScene";

const { FLOW_DUST, WAVE_DUST, SHAKE_DUST } = PUFF_KIND;

/** Most live puffs of each kind of dust. */
const MOST_FLOW_DUST = 80;
const MOST_WAVE_DUST = 150;
const MOST_SHAKE_DUST = 70;
/** Most new puffs in one frame, or in one map of walls for shaken masonry. */
const FLOW_DUST_STEP = 10;
const WAVE_DUST_STEP = 60;
const SHAKE_DUST_STEP = 6;

/** The slowest masonry that sheds dust, m/s. */
const LEAST_SHAKE = 0.6;
/** Shaken surfaces that are looked at, a fair sample of all. */
const SHAKEN_SAMPLE = 24;

const MOST_WAVES = 6;
/** What goes off within this simulated time of a wave's birth feeds the same wave, s. */
const WAVE_MERGE_TIME = 0.0005;
/** The front's steps in a frame: it slows down quickly at first. */
const FRONT_STEPS = 8;
/** Overpressure at the scaled distance 1, and the least that raises dust. */
const PRESSURE = 400;
const LEAST_PRESSURE = 80;

/** Places in the gas that are looked at in a frame. */
const FLOW_SAMPLES = 48;
/** Rows of the places found: x, y, the direction out of the wall, the kind of dust, and the share of gas. */
const SPOT_FLOATS = 6;
const LEAST_GAS = 0.12;
/** Puffs in a simulated second, for each cell of the window that is full of the strongest gas. */
const FLOW_RATE = 25_000;

/** A blast front, rebuilt from what went off. */
interface Wave {
  /** Centre of what went off, m, and its area, m². */
  x: number;
  y: number;
  area: number;
  /** J for each metre of depth. */
  energy: number;
  /** Simulated time of its birth, s. */
  readonly since: number;
  radius: number;
}

/** How far a front that starts at `radius` gets in `dt` seconds; `scale` is the cube root of the charge in kg of TNT. */
function frontAfter(radius: number, scale: number, dt: number): number {
  let front = radius;
  for (let k = 0; k < FRONT_STEPS; k++) front += frontSpeed(scale, front) * (dt / FRONT_STEPS);
  return front;
}

export class WallDust {
  private waves: Wave[] = [];
  /** Puffs of flow dust that are due. */
  private flowDue = 0;
  private readonly spots = new Float32Array(FLOW_SAMPLES * SPOT_FLOATS);
  private readonly shaken = new Int32Array(SHAKEN_SAMPLE);
  private readonly away = new Float64Array(2);

  constructor(
    private readonly scene: SmokeScene,
    private readonly puffs: SmokePuffs,
  ) {}

  clear(): void {
    this.waves = [];
    this.flowDue = 0;
  }

  /** Sheds dust from the masonry that moves fast in a new map. */
  shake({ cell }: SmokeWallFrame): void {
    const { shaken, puffs } = this;
    const { random, walls, sceneSize } = this.scene;
    const count = this.sampleShaken();
    let room = Math.min(SHAKE_DUST_STEP, MOST_SHAKE_DUST - puffs.countKind(SHAKE_DUST));
    for (let k = 0; k < count && room > 0; k++) {
      const at = shaken[k] * SURFACE_FLOATS;
      const strength = Math.min(1, (walls.surfaces[at + 5] - LEAST_SHAKE) / 2.5);
      if (random.next() >= 0.15 + 0.6 * strength) continue;
      const size = Math.max(3 * cell, 0.012 * sceneSize) * random.range(0.7, 1.3) * (0.6 + 0.6 * strength);
      const speed = size * random.range(0.3, 0.9);
      const birth = this.birthAt(at, cell, size, random.range(3, 5.5), speed, speed * random.range(-0.4, 0.4));
      puffs.spawnDust(birth, SHAKE_DUST, walls.surfaces[at + 4], 0.3 + 0.5 * strength);
      room--;
    }
  }

  /** Puts a fair sample of the shaken surfaces into `shaken` and returns its size. */
  private sampleShaken(): number {
    const { shaken } = this;
    const { random, walls } = this.scene;
    let seen = 0;
    for (let k = 0; k < walls.surfaceCount; k++) {
      if (walls.surfaces[k * SURFACE_FLOATS + 5] < LEAST_SHAKE) continue;
      const slot = seen < SHAKEN_SAMPLE ? seen : random.int(seen + 1);
      if (slot < SHAKEN_SAMPLE) shaken[slot] = k;
      seen++;
    }
    return Math.min(seen, SHAKEN_SAMPLE);
  }

  /** A puff just off the surface at `at`; `out` and `along` are its speeds away from the wall and to the left of that. */
  private birthAt(at: number, cell: number, size: number, life: number, out: number, along: number): Birth {
    const [x, y, nx, ny] = this.scene.walls.surfaces.subarray(at, at + 4);
    const gap = 0.5 * cell + 0.3 * size;
    return { x: x + nx * gap, y: y + ny * gap, vx: out * nx - along * ny, vy: out * ny + along * nx, size, life };
  }

  /** Explosive with an area of `area` m² went off around (x, y) at the simulated time `now`. */
  noteWave(x: number, y: number, area: number, material: number, now: number): void {
    const { density, energetic } = FACTORY_MATERIALS[material];
    const wave = this.waveAt(x, y, now) ?? this.openWave(x, y, now);
    const whole = wave.area + area;
    wave.x += ((x - wave.x) * area) / whole;
    wave.y += ((y - wave.y) * area) / whole;
    wave.area = whole;
    wave.energy += area * density * (energetic?.energyPerKg ?? 0);
  }

  private waveAt(x: number, y: number, now: number): Wave | undefined {
    return this.waves.find(
      (wave) =>
        now - wave.since <= WAVE_MERGE_TIME && Math.hypot(x - wave.x, y - wave.y) < 3 * Math.sqrt(wave.area) + 0.1,
    );
  }

  private openWave(x: number, y: number, now: number): Wave {
    if (this.waves.length === MOST_WAVES) this.waves.shift();
    const wave = { x, y, area: 0, energy: 0, since: now, radius: 0 };
    this.waves.push(wave);
    return wave;
  }

  /** Moves the fronts on by `dt` simulated seconds; the newest are the first to raise dust. */
  advanceWaves(dt: number): void {
    let room = Math.min(WAVE_DUST_STEP, MOST_WAVE_DUST - this.puffs.countKind(WAVE_DUST));
    for (let k = this.waves.length - 1; k >= 0; k--) {
      const wave = this.waves[k];
      const charge = Math.sqrt(wave.area / Math.PI);
      // The charge is taken to be as deep as it is wide.
      const scale = Math.cbrt(Math.max((wave.energy * 2 * charge) / TNT_ENERGY, 1e-9));
      const from = wave.radius;
      wave.radius = frontAfter(from, scale, dt);
      if (from > (PRESSURE / LEAST_PRESSURE) * scale * scale) this.waves.splice(k, 1);
      else room -= this.raiseDust(wave, from, charge, scale, room);
    }
  }

  /** Raises at most `room` puffs where the front has passed since it was at `from`, and returns their number. */
  private raiseDust(wave: Wave, from: number, charge: number, scale: number, room: number): number {
    const { random, walls } = this.scene;
    const { surfaces, surfaceCount } = walls;
    const cell = walls.frame?.cell ?? 0;
    let raised = 0;
    for (let k = 0; k < surfaceCount && raised < room; k++) {
      const at = k * SURFACE_FLOATS;
      const dx = surfaces[at] - wave.x;
      const dy = surfaces[at + 1] - wave.y;
      const distance = Math.hypot(dx, dy);
      if (distance < from || distance >= wave.radius || distance < 3 * charge) continue;
      const pressure = (PRESSURE * scale * scale) / Math.max(distance, 0.5 * scale);
      if (pressure < LEAST_PRESSURE) continue;
      const nx = surfaces[at + 2];
      const ny = surfaces[at + 3];
      if (nx * dx + ny * dy > 0.2 * distance) continue;
      const strength = Math.min(1, Math.log10(pressure / LEAST_PRESSURE) / 1.6);
      if (random.next() >= 0.55 * (0.25 + 0.75 * strength)) continue;
      const x = surfaces[at] + cell * nx;
      const y = surfaces[at + 1] + cell * ny;
      if (walls.blocked(wave.x, wave.y, x, y, 3 * charge)) continue;
      const size = Math.max(3 * cell, 0.2 * scale * random.range(0.6, 1.4) * (0.45 + 0.75 * strength));
      const speed = size * random.range(0.5, 1.4) * (0.4 + 0.8 * strength);
      // Along the wall, with the front.
      const along = nx * dy - ny * dx < 0 ? -speed : speed;
      const birth = this.birthAt(at, cell, size, random.range(3.5, 6), 0.45 * speed, along);
      this.puffs.spawnDust(birth, WAVE_DUST, surfaces[at + 4], 0.2 + 0.6 * strength);
      raised++;
    }
    return raised;
  }

  /** Lifts dust where gas flows along masonry for `dt` simulated seconds. */
  lift(dt: number): void {
    const { puffs } = this;
    const { gas, random, walls } = this.scene;
    if (!gas || !walls.frame || !(gas.strength > 0)) return;
    let room = MOST_FLOW_DUST - puffs.countKind(FLOW_DUST);
    if (room <= 0) {
      // Nothing may pile up and burst out once the old dust is gone.
      this.flowDue = 0;
      return;
    }
    const found = this.findSpots(gas, walls.frame.cell);
    if (found === 0) return;
    let share = 0;
    for (let k = 0; k < found; k++) share += this.spots[k * SPOT_FLOATS + 5] / FLOW_SAMPLES;
    this.flowDue = Math.min(FLOW_DUST_STEP, this.flowDue + FLOW_RATE * dt * gas.strength * share * gas.sw * gas.sh);
    for (; this.flowDue >= 1 && room > 0; this.flowDue--, room--) {
      this.liftFrom(random.int(found) * SPOT_FLOATS, gas);
    }
  }

  /** Samples the gas for places close to dusty walls; fills `spots` and returns their number. */
  private findSpots({ data, x0, y0, cell, sx, sy, sw, sh }: GasFrame, wallCell: number): number {
    const { spots, away } = this;
    const { random, walls } = this.scene;
    let to = 0;
    for (let k = 0; k < FLOW_SAMPLES; k++) {
      const column = random.int(sw);
      const row = random.int(sh);
      const share = data[row * sw + column] / 255;
      const x = x0 + (sx + column + random.next()) * cell;
      const y = y0 + (sy + row + random.next()) * cell;
      const distance = walls.distAt(x, y);
      // An empty window has no share at all.
      if (!(share >= LEAST_GAS) || walls.solidAt(x, y) || distance > 1.5 * cell + wallCell) continue;
      if (!walls.awayAt(x, y, away)) continue;
      const behind = distance + 0.6 * wallCell;
      const dust = walls.dustAt(x - away[0] * behind, y - away[1] * behind);
      if (dust === 0) continue;
      spots[to++] = x;
      spots[to++] = y;
      spots[to++] = away[0];
      spots[to++] = away[1];
      spots[to++] = dust;
      spots[to++] = share;
    }
    return to / SPOT_FLOATS;
  }

  private liftFrom(at: number, { cell, sw, sh }: GasFrame): void {
    const { random } = this.scene;
    const [x, y, nx, ny, dust, share] = this.spots.subarray(at, at + SPOT_FLOATS);
    const window = Math.sqrt(sw * sh) * cell;
    const size = Math.max(0.16 * window * random.range(0.7, 1.3) * (0.75 + 0.5 * share), 3 * cell);
    const speed = size * random.range(0.5, 1.8) * (0.5 + share);
    const along = speed * random.range(-1.1, 1.1);
    const birth = {
      x: x + cell * random.range(-0.5, 0.5),
      y: y + cell * random.range(-0.5, 0.5),
      vx: speed * nx - along * ny,
      vy: speed * ny + along * nx,
      size,
      life: random.range(4.5, 7),
    };
    this.puffs.spawnDust(birth, FLOW_DUST, dust, share);
  }
}
