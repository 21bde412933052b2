// The flashes of explosions: they rise at once, stay up for a moment while energy is released, and fade.
import { clamp } from "../../numbers";
import { LEAST_BLAST, SIM_EVENT } from "../../sim/state/codes";
import type { Camera2D } from "../view";

/** Most flashes: a new one drops the oldest. */
const MOST_FLASHES = 12;
/** How old a flash may be that takes in another detonation, or energy, s. */
const DETONATION_TIME = 0.6;
const ENERGY_TIME = 0.57;
/** What releases this much in all makes a strong flash, whatever it is, J. */
const STRONG_BLAST = 1000;

/** How fast a flash rises and fades, and for how long after its birth more energy holds it up, s. */
const RISE_TIME = 0.02;
const FADE_TIME = 0.16;
const HOLD_TIME = 0.12;
const BRIGHTNESS = 0.72;
const WEAK = 0.3;
/** What is fainter can't be seen, or lights nothing up. */
const LEAST_LEVEL = 0.004;
const LEAST_LIGHT = 0.01;

/** The smallest flash, J, and how many powers of ten lie between it and the largest. */
const SMALLEST = 300;
const DECADES = 4;
/** Radius of a halo as a share of the view's shorter side: of the smallest flash, what the largest has more, and at most. */
const LEAST_HALO = 0.1;
const MORE_HALO = 0.28;
const MOST_HALO = 0.6;

/** A flash as it shines at one moment. */
export interface FlashLight {
  /** Where its energy lies, m. */
  readonly x: number;
  readonly y: number;
  /** J */
  readonly energy: number;
  readonly level: number;
  /** s */
  readonly age: number;
  /** How far its blasts lie from its centre, m. */
  readonly spread: number;
  /** Whether it lights up its surroundings. */
  readonly strong: boolean;
}

/** 0 for the smallest flash, 1 for the largest. */
function energyScale(joules: number): number {
  return clamp(Math.log10(Math.max(joules, 1) / SMALLEST) / DECADES, 0, 1);
}

/** Radius in pixels. */
export function haloRadius({ energy, spread }: FlashLight, { width, height, zoom }: Camera2D): number {
  const side = Math.min(width, height);
  const radius = (LEAST_HALO + MORE_HALO * energyScale(energy)) * side;
  return Math.min(Math.max(radius, 2 * spread * zoom), MOST_HALO * side);
}

/** The nearest of some lights that is closer than `reach`. */
export function nearestLight<Light extends { readonly x: number; readonly y: number }>(
  lights: readonly Light[],
  x: number,
  y: number,
  reach: number,
): Light | undefined {
  let nearest: Light | undefined;
  let least = reach;
  for (const light of lights) {
    const distance = Math.hypot(light.x - x, light.y - y);
    if (distance >= least) continue;
    least = distance;
    nearest = light;
  }
  return nearest;
}

class Flash {
  /** Where it began. */
  readonly startX: number;
  readonly startY: number;
  /** Wall times, s: when it began, or became strong, and when it last took in energy. */
  private born: number;
  private grown: number;
  strong: boolean;
  energy = 0;
  /** The part of the energy whose place is known, and sums of it with the place and with the square of its distance. */
  private placed = 0;
  private sx = 0;
  private sy = 0;
  private sr = 0;

  constructor(x: number, y: number, t: number, strong: boolean) {
    this.startX = x;
    this.startY = y;
    this.born = t;
    this.grown = t;
    this.strong = strong;
  }

  get x(): number {
    return this.placed > 0 ? this.sx / this.placed : this.startX;
  }

  get y(): number {
    return this.placed > 0 ? this.sy / this.placed : this.startY;
  }

  private get spread(): number {
    if (this.placed === 0) return 0;
    return Math.sqrt(Math.max(0, this.sr / this.placed - this.x * this.x - this.y * this.y));
  }

  ageAt(t: number): number {
    return t - this.born;
  }

  grow(joules: number, t: number): void {
    this.energy += joules;
    this.grown = t;
  }

  takeBlast(x: number, y: number, joules: number, t: number): void {
    this.grow(joules, t);
    this.placed += joules;
    this.sx += x * joules;
    this.sy += y * joules;
    this.sr += (x * x + y * y) * joules;
    if (this.strong || this.placed < STRONG_BLAST) return;
    this.strong = true;
    this.born = t;
  }

  private levelAt(t: number): number {
    const risen = 1 - Math.exp(-this.ageAt(t) / RISE_TIME);
    const held = Math.min(this.grown, this.born + HOLD_TIME);
    const left = Math.exp(-Math.max(0, t - held) / FADE_TIME);
    return (0.25 + 0.75 * energyScale(this.energy)) * risen * left * (this.strong ? 1 : WEAK) * BRIGHTNESS;
  }

  lightAt(t: number, gain: number): FlashLight {
    const { x, y, energy, spread, strong } = this;
    return { x, y, energy, level: gain * this.levelAt(t), age: this.ageAt(t), spread, strong };
  }
}

/** All times are those of the wall clock, s. */
export class Flashes {
  private readonly scene: { readonly gain: number };
  /** Oldest first. */
  private list: Flash[] = [];
  /** Reaction energy of the run up to the last frame, J. */
  private lastEnergy = 0;

  constructor(scene: { readonly gain: number }) {
    this.scene = scene;
  }

  get count(): number {
    return this.list.length;
  }

  clear(): void {
    this.list = [];
    this.lastEnergy = 0;
  }

  /**
   * Takes a frame's events and the reaction energy that the run has released so far (J). What happens closer together
   * than `mergeDist` is one flash.
   */
  feed(events: Float32Array, reactionEnergy: number, t: number, mergeDist: number): void {
    // A new run counts from 0 again.
    let released = reactionEnergy - (reactionEnergy < this.lastEnergy ? 0 : this.lastEnergy);
    this.lastEnergy = reactionEnergy;
    for (let at = 0; at + 4 <= events.length; at += 4) {
      if (events[at] !== SIM_EVENT.DETONATE) continue;
      this.detonate(events[at + 1], events[at + 2], events[at + 3] >= LEAST_BLAST, t, mergeDist);
    }
    // Detonations come first: a flash that one of them lets start over would lose the energy of this frame.
    for (let at = 0; at + 4 <= events.length; at += 4) {
      const x = events[at + 1];
      const y = events[at + 2];
      const joules = events[at + 3];
      if (events[at] !== SIM_EVENT.BLAST || !(joules > 0) || !Number.isFinite(x + y)) continue;
      this.flashFor(x, y, t, mergeDist).takeBlast(x, y, joules, t);
      released -= joules;
    }
    if (released > 0) this.list.findLast((flash) => flash.ageAt(t) < ENERGY_TIME)?.grow(released, t);
  }

  private detonate(x: number, y: number, strong: boolean, t: number, mergeDist: number): void {
    const here = (flash: Flash) =>
      flash.ageAt(t) < DETONATION_TIME && Math.hypot(flash.startX - x, flash.startY - y) < mergeDist;
    const at = this.list.findIndex(here);
    if (at < 0) {
      this.push(new Flash(x, y, t, strong));
    } else if (strong && !this.list[at].strong) {
      // High explosive after what set it off: the flash starts over.
      this.list[at] = new Flash(this.list[at].startX, this.list[at].startY, t, true);
    }
  }

  /** The flash that takes in a blast. */
  private flashFor(x: number, y: number, t: number, mergeDist: number): Flash {
    const young = this.list.filter((flash) => flash.ageAt(t) < ENERGY_TIME);
    return nearestLight(young, x, y, mergeDist) ?? this.push(new Flash(x, y, t, false));
  }

  private push(flash: Flash): Flash {
    if (this.list.length === MOST_FLASHES) this.list.shift();
    this.list.push(flash);
    return flash;
  }

  /** Drops the flashes that have faded, and those that no energy followed. */
  expire(t: number): void {
    this.list = this.list.filter((flash) => {
      const { energy, level, age } = flash.lightAt(t, this.scene.gain);
      return (energy > 0 || age < 0.5) && (level > LEAST_LEVEL || age < 0.1);
    });
  }

  /** All that can be seen, brightest first. */
  visible(t: number): FlashLight[] {
    return this.list
      .map((flash) => flash.lightAt(t, this.scene.gain))
      .filter(({ energy, level }) => energy > 0 && level > LEAST_LEVEL)
      .sort((a, b) => b.level - a.level);
  }

  /** Those that light up their surroundings, brightest first. */
  lights(t: number): FlashLight[] {
    return this.visible(t).filter(({ strong, level }) => strong && level > LEAST_LIGHT);
  }
}
