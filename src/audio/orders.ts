// What the director is told of a frame, and what it tells the engine. Orders are plain data and never change, so a
// recording can keep them and have the same sound made again offline.

import type { AcousticProfile } from "./acoustics";

interface Order {
  /** The voice that the order starts or addresses; no two voices of the page ever share an id. */
  readonly id: number;
}

export interface Placement {
  /** From −0.7, left, to 0.7. */
  readonly pan: number;
  /** The sound comes from outside the view. */
  readonly far: boolean;
}

interface PlacedOrder extends Order, Placement {
  /** dB, 0 or below; what `far` takes off is already taken. */
  readonly level: number;
  /** In [0, 1): all that is random in the sound is drawn from it. */
  readonly seed: number;
}

/** Short sounds, spread over the time of one frame. */
interface SpreadOrder extends PlacedOrder {
  readonly n: number;
  /** s */
  readonly window: number;
}

export interface HitOrder extends PlacedOrder {
  readonly op: "hit";
  /** Of what was struck, scaled by the energy. */
  readonly timbre: AcousticProfile;
  /** Of the projectile, scaled alike, when it is heard by itself. */
  readonly tick: AcousticProfile | null;
  /** A very fast impact. */
  readonly hyper: boolean;
}

/** Something is breaking. */
export interface GrainsOrder extends SpreadOrder {
  readonly op: "grains";
  readonly timbre: AcousticProfile;
}

/** The rattle of small impacts. */
export interface DebrisOrder extends SpreadOrder {
  readonly op: "debris";
  readonly timbre: AcousticProfile;
}

/** A metal plate is torn through. */
export interface TearOrder extends PlacedOrder {
  readonly op: "tear";
  readonly timbre: AcousticProfile;
  /** 0 for a plate of 3 mm and less, 1 for 100 mm and more. */
  readonly deep: number;
}

/** A projectile in flight, sent again with every frame. */
export interface FlyOrder extends Order, Placement {
  readonly op: "fly";
  /** dB; null releases the voice. */
  readonly level: number | null;
  readonly rate: number;
  /** Cut-off of the low-pass, Hz. */
  readonly bright: number;
  /** 0 for a calibre of 20 mm and less, 1 for 120 mm and more. */
  readonly heavy: number;
}

export interface BoomOrder extends PlacedOrder {
  readonly op: "boom";
  /** 0 to 1; 1 to 1.5 when nuclear. */
  readonly size: number;
  /** A short pop, not a blast. */
  readonly weak: boolean;
  readonly nuclear: boolean;
}

/** An explosion that is being heard grows. */
export interface SwellOrder extends Order {
  readonly op: "swell";
  readonly level: number;
  readonly size: number;
}

/** The low thump with which something catches fire. */
export interface WhoompOrder extends PlacedOrder {
  readonly op: "whoomp";
}

export type BedKind = "roar" | "fire" | "sizzle";

/** A lasting sound, sent again with every frame. */
export interface BedOrder extends Omit<PlacedOrder, "level"> {
  readonly op: "bed";
  readonly bed: BedKind;
  /** dB; null releases the voice. */
  readonly level: number | null;
  /** Of a sizzle: 0 for melting, 1 for boiling. */
  readonly bright: number;
  /** The time of the frame, s. */
  readonly window: number;
}

export interface ArcOrder extends PlacedOrder {
  readonly op: "arc";
  /** 0 to 1. */
  readonly size: number;
}

export type ClickKind = "pop" | "relay" | "tick";

export interface ClickOrder extends PlacedOrder {
  readonly op: "click";
  readonly what: ClickKind;
}

export interface GeigerOrder extends SpreadOrder {
  readonly op: "geiger";
}

/** The voice fades out at once. */
interface StopOrder extends Order {
  readonly op: "stop";
}

export type SoundOrder =
  | HitOrder
  | GrainsOrder
  | DebrisOrder
  | TearOrder
  | FlyOrder
  | BoomOrder
  | SwellOrder
  | WhoompOrder
  | BedOrder
  | ArcOrder
  | ClickOrder
  | GeigerOrder
  | StopOrder;

/** In the world, m. */
export interface WorldPoint {
  readonly x: number;
  readonly y: number;
}

/** Where a shot has come out of a plate. */
export interface PlateTear extends WorldPoint {
  readonly mat: number;
  /** m */
  readonly thickness: number;
}

/** A projectile that hasn't reached its target yet. */
export interface ShotFlight extends WorldPoint {
  /** Which of the shots it is. */
  readonly id: number;
  /** m/s */
  readonly vx: number;
  readonly vy: number;
  /** m */
  readonly caliber: number;
}

export interface SoundReadings {
  /** The kinetic energy of all shots before the first struck, J. */
  readonly keInitial: number;
  /** Released since the run began, J. */
  readonly reactionEnergy: number;
  readonly fissionEnergy: number;
  /** Particles on fire. */
  readonly burning: number;
}

export interface SoundFrameInput {
  /** Four numbers for each: code, x, y, value. */
  readonly events: ArrayLike<number>;
  readonly readings: SoundReadings;
  /** The player's clock, not the simulation's, s. */
  readonly now: number;
  /** Since the frame before, s. */
  readonly dt: number;
  /** Centre and half sides of what is seen, m. */
  readonly view: { readonly cx: number; readonly cy: number; readonly halfW: number; readonly halfH: number };
  /** Events closer together than this are one sound, m. */
  readonly mergeDist: number;
  /** The index of the material nearest to a point of the world, or −1. */
  readonly material: (x: number, y: number, which: "target" | "projectile" | "any") => number;
  /** Speed of the fastest shot before the first struck, m/s. */
  readonly hitSpeed?: number;
  readonly tears?: readonly PlateTear[];
  readonly flights?: readonly ShotFlight[];
  /** Width of the first projectile, m. */
  readonly shotSize?: number;
  /** How much slow motion draws the sounds out. */
  readonly stretch?: number;
}
