// Follows the shots of a run: which of them still fly, and where they have torn through a plate.
//
// Everything is measured along a shot's line, from where its projectile was when the run began.

import { type FrameRecords, RECORD_WORDS, TOP_RECORD_SPEED } from "../../sim/state/renderRecord";
import type { PlateTear, ShotFlight } from "../orders";
import {
  isAlive,
  meanSpeed,
  type ParticleRange,
  type PlateFaces,
  platesAlongShot,
  type ShotPlan,
  shotExtent,
} from "./renderLookup";

/** A shot is followed through so many torn plates. */
const MOST_TEARS = 4;
/** A foil tears unheard, m. */
const LEAST_THICKNESS = 0.0015;
/** With less of its launch speed a shot flies no more: something holds it up. */
const LEAST_FLIGHT = 0.5;
/** A plate is torn once no more than this share of what stood in the way is still ahead. */
const HELD_SHARE = 0.15;

interface PlateSpan extends PlateFaces {
  /** Its particles in the way of the shot, and those well beside it. */
  readonly core: readonly number[];
  readonly side: readonly number[];
}

interface TrackedShot {
  readonly shot: ShotPlan;
  /** Where its line begins in the world, m. */
  readonly ox: number;
  readonly oy: number;
  /** How far its corridor reaches on either side of its line, m. */
  readonly reach: number;
  readonly caliber: number;
  readonly plates: readonly PlateSpan[];
  /** The plate that it is in, or comes to next. */
  next: number;
  tears: number;
  flying: boolean;
  /** Where its tip touches the first plate, m along its line. */
  readonly touch: number;
}

/** The farthest of some particles along a shot's line; −∞ when none is left. */
function farthest(records: FrameRecords, shot: TrackedShot, particles: readonly number[]): number {
  let most = Number.NEGATIVE_INFINITY;
  for (const i of particles) if (isAlive(records.words, i)) most = Math.max(most, alongOf(records, shot, i));
  return most;
}

function alongOf({ floats, originX, originY }: FrameRecords, { ox, oy, shot }: TrackedShot, i: number): number {
  const dx = floats[RECORD_WORDS * i] + (originX - ox);
  const dy = floats[RECORD_WORDS * i + 1] + (originY - oy);
  return dx * shot.dir[0] + dy * shot.dir[1];
}

function isWatched({ next, plates, tears }: TrackedShot): boolean {
  return next < plates.length && tears < MOST_TEARS;
}

export class TearTracker {
  /** Width of the first shot, m; 0 until the first frame. */
  caliber = 0;
  /** The shots that fly in the last frame. */
  flights: ShotFlight[] = [];
  private shots: TrackedShot[] | null = null;

  constructor(
    private readonly plan: readonly ShotPlan[],
    private readonly targets: readonly ParticleRange[],
  ) {}

  /** The run begins anew: the next frame tells where everything stands. */
  reset(): void {
    this.shots = null;
    this.caliber = 0;
    this.flights = [];
  }

  /** There is something left to follow. */
  get active(): boolean {
    if (this.plan.length === 0) return false;
    return this.shots?.some((shot) => shot.flying || isWatched(shot)) ?? true;
  }

  /** The plates that were torn since the last frame. */
  frame(records: FrameRecords): PlateTear[] {
    this.shots ??= this.arm(records);
    this.flights = [];
    this.shots.forEach((shot, id) => {
      if (shot.flying) this.fly(records, shot, id);
    });
    const tears: PlateTear[] = [];
    for (const shot of this.shots) {
      if (!isWatched(shot)) continue;
      const tear = this.advance(records, shot);
      if (tear) tears.push(tear);
    }
    return tears;
  }

  private arm(records: FrameRecords): TrackedShot[] {
    const shots: TrackedShot[] = [];
    for (const shot of this.plan) {
      const extent = shotExtent(records, shot);
      if (!extent) continue;
      const { cx, cy, half, h } = extent;
      const reach = Math.max(0.5 * half, 2 * h);
      const { plates, near } = platesAlongShot(records, this.targets, cx, cy, shot.dir, reach, 3 * h, 5 * reach);
      shots.push({
        shot,
        ox: cx + records.originX,
        oy: cy + records.originY,
        reach,
        caliber: 2 * half,
        plates: plates.map((plate) => {
          const within = near.filter(({ along }) => along >= plate.a - h && along <= plate.b + h);
          return {
            ...plate,
            core: within.filter(({ across }) => across <= reach).map(({ index }) => index),
            side: within.filter(({ across }) => across >= 2 * reach).map(({ index }) => index),
          };
        }),
        next: 0,
        tears: 0,
        flying: shot.speed > 0,
        touch: plates.length > 0 ? plates[0].a - 1.5 * h : Number.POSITIVE_INFINITY,
      });
    }
    this.caliber = shots[0]?.caliber ?? 0;
    return shots;
  }

  /** A shot flies until it reaches the first plate, or something else holds it up. */
  private fly(records: FrameRecords, tracked: TrackedShot, id: number): void {
    const { floats, words, count, originX, originY } = records;
    const { shot, caliber, touch } = tracked;
    const { range, dir, speed } = shot;
    let n = 0;
    let x = 0;
    let y = 0;
    let tip = Number.NEGATIVE_INFINITY;
    for (let i = range.start; i < Math.min(count, range.end); i++) {
      if (!isAlive(words, i)) continue;
      n++;
      x += floats[RECORD_WORDS * i];
      y += floats[RECORD_WORDS * i + 1];
      tip = Math.max(tip, alongOf(records, tracked, i));
    }
    if (tip >= touch || meanSpeed(records, range) < LEAST_FLIGHT * Math.min(speed, TOP_RECORD_SPEED)) {
      tracked.flying = false;
      return;
    }
    this.flights.push({ id, x: x / n + originX, y: y / n + originY, vx: dir[0] * speed, vy: dir[1] * speed, caliber });
  }

  /** Takes a shot on through its plates, and tells of the one that it has torn. */
  private advance(records: FrameRecords, tracked: TrackedShot): PlateTear | null {
    const lead = this.lead(records, tracked);
    if (lead === null) return null;
    const { plates, shot, ox, oy } = tracked;
    while (tracked.next + 1 < plates.length && lead > plates[tracked.next + 1].a) tracked.next++;
    const plate = plates[tracked.next];
    if (lead <= plate.b || !this.torn(records, tracked, plate, lead)) return null;
    tracked.next++;
    const thickness = plate.b - plate.a;
    if (thickness < LEAST_THICKNESS) return null;
    tracked.tears++;
    return { x: ox + shot.dir[0] * plate.b, y: oy + shot.dir[1] * plate.b, mat: plate.mat, thickness };
  }

  /** How far the projectile has come, without what has left its corridor; null when nothing is left in it. */
  private lead(records: FrameRecords, tracked: TrackedShot): number | null {
    const { floats, words, count, originX, originY } = records;
    const { ox, oy, reach, shot } = tracked;
    const [dirX, dirY] = shot.dir;
    let lead: number | null = null;
    for (let i = shot.range.start; i < Math.min(count, shot.range.end); i++) {
      if (!isAlive(words, i)) continue;
      const dx = floats[RECORD_WORDS * i] + (originX - ox);
      const dy = floats[RECORD_WORDS * i + 1] + (originY - oy);
      if (Math.abs(dy * dirX - dx * dirY) > 2 * reach) continue;
      lead = Math.max(lead ?? Number.NEGATIVE_INFINITY, dx * dirX + dy * dirY);
    }
    return lead;
  }

  /** Either what stood in the way is gone, or it bulges out by more than the plate is thick. */
  private torn(records: FrameRecords, tracked: TrackedShot, plate: PlateSpan, lead: number): boolean {
    const { core, side, a, b } = plate;
    const ahead = core.filter((i) => isAlive(records.words, i) && alongOf(records, tracked, i) > lead).length;
    if (ahead <= HELD_SHARE * core.length) return true;
    return side.length > 0 && farthest(records, tracked, core) - farthest(records, tracked, side) >= b - a;
  }
}
