// What moves the camera by itself: the way to the first impact, and the shake of a blast.
import { SIM_EVENT } from "../../../sim/state/codes";
import type { SimFrame } from "../../../sim/world/protocol";
import type { FollowTarget, PlayerSession } from "../session/session";
import type { Camera2D } from "../stage/camera";

/** Time constants, ms. */
const FOLLOW_TIME = 220;
const SHAKE_TIME = 260;
/** Amplitude of the full shake, pixels; a weaker one than the least ends. */
const SHAKE_PIXELS = 14;
const LEAST_SHAKE = 0.002;
/** The follow shows so many lattice spacings across the view, but never zooms in further than so many times. */
const FOLLOW_SPACINGS = 90;
const FOLLOW_ZOOM = 6;
/** How far a particle may be drawn from its place, pixels, and what a float of the GPU resolves. */
const ORIGIN_TOLERANCE = 0.02;
const FLOAT_STEP = 2 ** -23;

/** Where the first bodies touch in a frame, seen from close by; null when they don't. */
export function contactView(
  { events }: Pick<SimFrame, "events">,
  { width, zoom }: Camera2D,
  spacing: number,
): FollowTarget | null {
  for (let at = 0; at < events.length; at += 4) {
    if (events[at] !== SIM_EVENT.FIRST_CONTACT) continue;
    const wanted = Math.min(width / (FOLLOW_SPACINGS * spacing), FOLLOW_ZOOM * zoom);
    return { x: events[at + 1], y: events[at + 2], zoom: Math.max(zoom, wanted) };
  }
  return null;
}

/** Moves the camera on toward the view that it follows. */
export function easeCamera(session: PlayerSession, ms: number): void {
  const { camera, follow } = session;
  if (!follow) return;
  const share = 1 - Math.exp(-ms / FOLLOW_TIME);
  camera.fitted = false;
  camera.x += (follow.x - camera.x) * share;
  camera.y += (follow.y - camera.y) * share;
  camera.zoom *= (follow.zoom / camera.zoom) ** share;
  const near = Math.max(Math.abs(follow.x - camera.x), Math.abs(follow.y - camera.y)) < 1e-5;
  if (near && Math.abs(follow.zoom / camera.zoom - 1) < 1e-3) session.follow = null;
}

/** Whether positions relative to `origin` (m) have become too coarse for the view. */
export function isOriginFar(origin: number, centre: number, zoom: number): boolean {
  return Math.abs(centre - origin) > ORIGIN_TOLERANCE / (FLOAT_STEP * Math.max(zoom, 1e-3));
}

export class CameraShake {
  private level = 0;
  private dx = 0;
  private dy = 0;

  get active(): boolean {
    return this.level > 0;
  }

  /** Shakes at least this hard, 0 to 1. */
  raise(level: number): void {
    this.level = Math.max(this.level, level);
  }

  /** Moves the camera for one picture, drawn at the time `t` (ms); `undo` puts it back. */
  apply(camera: Camera2D, t: number, elapsed: number): void {
    if (this.level <= LEAST_SHAKE) {
      this.level = 0;
      return;
    }
    const metres = (this.level * SHAKE_PIXELS) / Math.max(camera.zoom, 1e-9);
    const s = t / 1000;
    this.dx = (metres * (Math.sin(71.3 * s) + 0.5 * Math.sin(137.1 * s))) / 1.5;
    this.dy = (metres * (Math.cos(63.7 * s) + 0.5 * Math.sin(119.3 * s))) / 1.5;
    camera.x += this.dx;
    camera.y += this.dy;
    this.level *= Math.exp(-elapsed / SHAKE_TIME);
  }

  undo(camera: Camera2D): void {
    camera.x -= this.dx;
    camera.y -= this.dy;
    this.dx = 0;
    this.dy = 0;
  }
}
