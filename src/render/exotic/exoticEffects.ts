// The effects of imaginary physics that the full-screen pass shows, as they change between two frames.
import { smoothstep } from "../../numbers";
import { EXOTIC_ITEM, type ItemType } from "../shaders/exotic";

/** What the shader gets of an effect beside its place, its size in metres and its type. */
export type ItemValues = readonly [number, number, number, number];

/** `t` is the wall time, s. */
export interface Effect {
  readonly type: ItemType;
  readonly x: number;
  readonly y: number;
  readonly size: number;
  values(t: number): ItemValues;
}

/** Speed of the shock of a burst, m/s. */
export const PION_SPEED = 6000;

/** How much each frame corrects the feed of a hole. */
const FEED_WEIGHT = 0.15;

/** Seconds that effects take to appear and to go. */
const HOLE_FLASH = 1.2;
const BURST_FADE = 0.6;
const FIELD_GROW = 0.35;
const FIELD_COLLAPSE = 2.4;
const WARP_GROW = 0.25;
const WARP_FADE = 1.3;
const VACUUM_FLASH = 0.35;

/** An effect that outlasts its records: they come and go, and it has to fade. */
abstract class Tracked implements Effect {
  abstract readonly type: ItemType;
  x = 0;
  y = 0;
  size = 0;
  /** Wall time of its first record. */
  protected readonly born: number;
  /** Wall time at which its records stopped; −1 while they come. */
  protected ended = -1;

  constructor(t: number) {
    this.born = t;
  }

  /** Called for every effect before a frame's records are read. */
  end(t: number): void {
    if (this.ended < 0) this.ended = t;
  }

  protected report(x: number, y: number, size: number): void {
    this.ended = -1;
    this.x = x;
    this.y = y;
    this.size = size;
  }

  abstract values(t: number): ItemValues;
  abstract isOver(t: number): boolean;
}

export class Hole implements Effect {
  readonly type = EXOTIC_ITEM.HOLE;
  x = 0;
  y = 0;
  size = 0;
  /** How much it swallows, 0 to 1, evened out over some frames. */
  private feed = 0;
  private readonly born: number;

  constructor(t: number) {
    this.born = t;
  }

  update(x: number, y: number, horizon: number, feed: number): void {
    this.x = x;
    this.y = y;
    this.size = horizon;
    this.feed += (feed - this.feed) * FEED_WEIGHT;
  }

  values(t: number): ItemValues {
    const age = Math.max(0, t - this.born);
    return [age, Math.max(0, 1 - age / HOLE_FLASH) ** 3, 1, this.feed];
  }
}

export class Burst extends Tracked {
  readonly type: ItemType;
  private shock = 0;
  /** 0 to 1 */
  private strength = 0;
  /** Simulated seconds since it began. */
  age = 0;
  /** Wall time of its last record. */
  reportedAt: number;

  constructor(t: number, type: ItemType) {
    super(t);
    this.type = type;
    this.reportedAt = t;
  }

  update(x: number, y: number, radius: number, shock: number, strength: number, age: number, t: number): void {
    this.report(x, y, radius);
    this.shock = shock;
    this.strength = strength;
    this.age = age;
    this.reportedAt = t;
  }

  /** How many blast radii the shock goes in some simulated seconds. */
  inRadii(seconds: number): number {
    return (seconds * PION_SPEED) / this.size;
  }

  private visibility(t: number): number {
    return this.ended < 0 ? 1 : Math.max(0, 1 - (t - this.ended) / BURST_FADE);
  }

  values(t: number): ItemValues {
    return [this.inRadii(this.age), this.shock, this.strength, this.visibility(t)];
  }

  isOver(t: number): boolean {
    return this.visibility(t) === 0;
  }
}

export class ForceField extends Tracked {
  private hitAngle = 0;
  private hitStrength = 0;
  private hitAt = -1e9;
  /** In radii. */
  private dent = 0;
  private dentAngle = 0;
  /** Wall time at which it tore; −1 while it is whole. */
  private tornAt = -1;
  private breachAngle = 0;

  get type(): ItemType {
    return this.tornAt < 0 ? EXOTIC_ITEM.FIELD : EXOTIC_ITEM.TORN_FIELD;
  }

  /** `state` is 1 plus the depth of the dent, or 2 once the field is torn; `angle` belongs to the dent, hit or breach. */
  update(x: number, y: number, radius: number, state: number, angle: number, hit: number, t: number): void {
    this.report(x, y, radius);
    if (state > 1.5) this.tear(angle, t);
    else this.strike(Math.max(0, state - 1), angle, hit, t);
  }

  private tear(angle: number, t: number): void {
    if (this.tornAt >= 0) return;
    this.tornAt = t;
    this.breachAngle = angle;
  }

  private strike(dent: number, angle: number, hit: number, t: number): void {
    this.dent = dent;
    if (dent > 1e-4) this.dentAngle = angle;
    // A new blow is shown once it outshines the last one, or that one is over.
    const left = this.hitStrength * Math.exp(-2.2 * (t - this.hitAt));
    if (hit <= 0.02 || (hit <= left && t - this.hitAt <= 0.25)) return;
    this.hitAngle = angle;
    this.hitStrength = hit;
    this.hitAt = t;
  }

  /** From 0, closed, to 1. */
  private opening(t: number): number {
    const opened = smoothstep(t - this.born, 0, FIELD_GROW);
    return this.ended < 0 ? opened : opened * Math.max(0, 1 - (t - this.ended) / FIELD_GROW);
  }

  values(t: number): ItemValues {
    if (this.tornAt >= 0) return [t - this.tornAt, this.breachAngle, 0, 0];
    const angle = this.dent > 0.001 ? this.dentAngle : this.hitAngle;
    // The shader gets both numbers in one: the dent before the point, the strength after it.
    const blow = Math.floor(Math.min(this.dent, 0.2) * 1000) + Math.min(this.hitStrength, 0.999);
    return [this.opening(t), angle, t - this.hitAt, blow];
  }

  isOver(t: number): boolean {
    if (this.tornAt >= 0) return t - this.tornAt > FIELD_COLLAPSE;
    return this.ended >= 0 && this.opening(t) <= 0;
  }
}

export class WarpBubble extends Tracked {
  readonly type = EXOTIC_ITEM.WARP;
  private dirX = 1;
  private dirY = 0;
  /** 0 to 1 */
  private speed = 0;

  update(x: number, y: number, dirX: number, dirY: number, halfLength: number, speed: number): void {
    this.report(x, y, halfLength);
    this.dirX = dirX;
    this.dirY = dirY;
    this.speed = speed;
  }

  /** 0 to 1 as it opens, 2 to 3 as it collapses. */
  private phase(t: number): number {
    if (this.ended < 0) return smoothstep(t - this.born, 0, WARP_GROW);
    return 2 + Math.min(1, (t - this.ended) / WARP_FADE);
  }

  values(t: number): ItemValues {
    return [this.dirX, this.dirY, this.speed, this.phase(t)];
  }

  isOver(t: number): boolean {
    return this.ended >= 0 && t - this.ended > WARP_FADE;
  }
}

export class VacuumBubble extends Tracked {
  readonly type = EXOTIC_ITEM.VACUUM;
  private age = 0;
  private birthRadius = 0;

  update(x: number, y: number, radius: number, age: number, birthRadius: number): void {
    this.report(x, y, radius);
    this.age = age;
    this.birthRadius = birthRadius;
  }

  values(t: number): ItemValues {
    return [this.age, this.birthRadius, Math.exp(-(t - this.born) / VACUUM_FLASH), 1];
  }

  /** It has nothing that could fade. */
  isOver(): boolean {
    return this.ended >= 0;
  }
}
