// Makes the frames of a run heard: tells the director what a frame holds, and hands its orders to the engine and to a
// recording.

import type { BakeInfo } from "../../sim/state/bakeInfo";
import { type FrameRecords, frameRecords } from "../../sim/state/renderRecord";
import type { SimFrame } from "../../sim/world/protocol";
import { slowMotionStretch } from "../acoustics";
import { SoundDirector } from "../director/SoundDirector";
import type { PlateTear, SoundFrameInput, SoundOrder } from "../orders";
import { materialNear, meanSpeed, type ParticleRange, type ShotPlan } from "./renderLookup";
import { TearTracker } from "./TearTracker";

/** Things closer together than this share of the view's smaller side are one sound. */
const MERGE_SHARE = 0.15;
/** A body that is launched more slowly is set down, not shot, m/s. */
const LEAST_LAUNCH = 1;

/** What plays the orders. */
interface SoundOutput {
  readonly isPaused: boolean;
  /** It can be heard. */
  readonly running: boolean;
  play(orders: readonly SoundOrder[], stretch: number): void;
  stopAll(): void;
}

/** Takes the orders of every frame; `stopAll` ends what is still sounding. */
export type SoundTap = (orders: readonly SoundOrder[], stretch: number, stopAll: boolean) => void;

/** The view that is heard: its centre and scale in metres, its size in pixels. */
interface Ear {
  readonly x: number;
  readonly y: number;
  readonly zoom: number;
  readonly width: number;
  readonly height: number;
}

/** What may strike a target: it was shot, thrown or dropped. */
interface Striker {
  readonly range: ParticleRange;
  /** kg */
  readonly mass: number;
  /** At the start, m/s. */
  readonly speed: number;
}

/** The speed of the fastest, m/s, and the kinetic energy of all, J. */
function blowOf(strikers: readonly Striker[], speedOf: (striker: Striker) => number) {
  const blow = { speed: 0, energy: 0 };
  for (const striker of strikers) {
    const speed = speedOf(striker);
    blow.speed = Math.max(blow.speed, speed);
    blow.energy += 0.5 * striker.mass * speed * speed;
  }
  return blow;
}

export class SoundFeed {
  /** Set while a recording wants the sound, whether the engine runs or not. */
  tap: SoundTap | null = null;
  /** What the last frame cost, ms. */
  lastMs = 0;
  private readonly planner = new SoundDirector();
  private targets: ParticleRange[] = [];
  private projectiles: ParticleRange[] = [];
  private strikers: Striker[] = [];
  /** As it was in the last frame before the first contact. */
  private blow = blowOf([], () => 0);
  private tears = new TearTracker([], []);
  /** The last frame was planned. */
  private wasRunning = false;

  /** `options.cinema`: slow motion draws the sounds out. */
  constructor(
    private readonly engine: SoundOutput,
    private readonly options: { readonly cinema: boolean },
  ) {}

  /** Takes the bodies of a scene that has been loaded. */
  setScene(info: BakeInfo | null): void {
    const plans: ShotPlan[] = [];
    this.targets = [];
    this.projectiles = [];
    this.strikers = [];
    for (const { kind, particleStart, particleEnd, velocity, mass, dormant } of info?.bodies ?? []) {
      const range = { start: particleStart, end: particleEnd };
      if (kind !== "projectile") {
        this.targets.push(range);
        continue;
      }
      this.projectiles.push(range);
      // A jet that its charge has yet to form.
      if (dormant) continue;
      const [vx, vy] = velocity;
      const speed = Math.sqrt(vx * vx + vy * vy);
      this.strikers.push({ range, mass, speed });
      if (speed > LEAST_LAUNCH) plans.push({ range, dir: [vx / speed, vy / speed], speed });
    }
    this.tears = new TearTracker(plans, this.targets);
    this.reset();
  }

  /** Silence, as before the first frame. */
  reset(): void {
    this.tears.reset();
    this.blow = blowOf(this.strikers, ({ speed }) => speed);
    const stops = this.planner.reset();
    this.engine.play(stops, 1);
    this.engine.stopAll();
    this.tap?.(stops, 1, true);
  }

  /** To be called while the frame's buffer is still here. Times in seconds of the player's clock. */
  frame(frame: SimFrame, now: number, dt: number, ear: Ear): void {
    const { engine, planner, tap } = this;
    const { running } = engine;
    this.lastMs = 0;
    if (engine.isPaused) return;
    if (!running && !tap) {
      this.wasRunning = false;
      return;
    }
    const startedAt = performance.now();
    // Nothing of what was planned before the silence still sounds.
    if (!this.wasRunning) planner.reset();
    this.wasRunning = true;
    const stretch = this.options.cinema ? slowMotionStretch(1 / Math.max(frame.scalars.speed, 1e-12)) : 1;
    const orders = planner.frame(this.inputOf(frame, now, dt, ear, stretch));
    if (running) engine.play(orders, stretch);
    tap?.(orders, stretch, false);
    this.lastMs = performance.now() - startedAt;
  }

  private inputOf(frame: SimFrame, now: number, dt: number, ear: Ear, stretch: number): SoundFrameInput {
    const { reactionEnergy, fissionEnergy, burning, firstContactTime } = frame.scalars;
    const zoom = Math.max(ear.zoom, 1e-9);
    let records: FrameRecords | null = null;
    const read = () => {
      records ??= frameRecords(frame.buffer, frame.count, frame.originX, frame.originY);
      return records;
    };
    const ranges = { target: this.targets, projectile: this.projectiles, any: null };
    const { blow, strikers } = this;
    if (strikers.length > 0 && firstContactTime < 0) {
      this.blow = blowOf(strikers, ({ range }) => meanSpeed(read(), range));
    }
    let tears: PlateTear[] | undefined;
    if (this.tears.active) tears = this.tears.frame(read());
    return {
      events: frame.events,
      readings: { keInitial: blow.energy, reactionEnergy, fissionEnergy, burning },
      now,
      dt,
      view: { cx: ear.x, cy: ear.y, halfW: ear.width / (2 * zoom), halfH: ear.height / (2 * zoom) },
      mergeDist: (MERGE_SHARE * Math.min(ear.width, ear.height)) / zoom,
      material: (x, y, which) => materialNear(read(), x, y, ranges[which]),
      hitSpeed: blow.speed,
      tears,
      flights: this.tears.flights,
      shotSize: this.tears.caliber,
      stretch,
    };
  }
}
