// One blast of the shown air wave: how big it is, how far its wave has come, and how it presses on the air.
import { blastScale, fitLineCharge, type PendingBlast, SECTIONS } from "./lineCharge";

/** For each metre of the blast's scale: how long it drives the air, s, and how wide it starts, m. */
const WAVE_DURATION_SCALE = 2.5e-4;
const WAVE_WIDTH_SCALE = 0.053;

/** Lengths in m. A long charge reaches from its centre `core` to both sides along its axis. */
export interface WaveSource {
  x: number;
  y: number;
  /** Unit vector along the charge. */
  ax: number;
  ay: number;
  core: number;
  /** Radius of the whole blast, and around the middle line of a long charge; the same for a round one. */
  rs: number;
  rt: number;
  /** Radius from which it starts to drive the air, and for how long it does, s. */
  rc: number;
  driveTime: number;
  /** When each section of a long charge goes off after the first, s; null when all go off at once. */
  delays: readonly number[] | null;
  /** Since its first blast, s. */
  age: number;
  /** How far its wave has come, and how far it has been shown. */
  front: number;
  seen: number;
}

export function newSource(pending: PendingBlast, cell: number, age: number): WaveSource {
  const source = {
    x: 0,
    y: 0,
    ax: 1,
    ay: 0,
    core: 0,
    rs: 0,
    rt: 0,
    rc: 0,
    driveTime: 0,
    delays: null,
    age,
    front: 0,
    seen: 0,
  };
  shapeSource(source, pending, cell);
  source.front = source.rc;
  return source;
}

/** Fits the source to all the blasts that belong to it so far; its front and its age stay. */
export function shapeSource(source: WaveSource, pending: PendingBlast, cell: number): void {
  const scale = blastScale(pending.e);
  const x = pending.sx / pending.e;
  const y = pending.sy / pending.e;
  const line = fitLineCharge(pending, x, y, scale);
  source.x = x;
  source.y = y;
  source.ax = line?.ax ?? 1;
  source.ay = line?.ay ?? 0;
  source.core = line?.core ?? 0;
  source.rs = Math.max(scale, 3 * cell);
  source.rt = line ? Math.max(line.rt, 3 * cell) : source.rs;
  source.rc = Math.min(source.rt, source.rs, Math.max(WAVE_WIDTH_SCALE * scale, 1.5 * cell));
  source.driveTime = WAVE_DURATION_SCALE * scale;
  source.delays = line?.delays ?? null;
}

/** Distance of a point from the middle line of the charge. */
export function distanceTo({ x, y, ax, ay, core }: WaveSource, px: number, py: number): number {
  const dx = px - x;
  const dy = py - y;
  const along = dx * ax + dy * ay;
  const beyond = along - Math.min(core, Math.max(-core, along));
  const across = dy * ax - dx * ay;
  return Math.sqrt(beyond * beyond + across * across);
}

/** The source still presses on the air. */
export function isDriving({ age, driveTime, delays }: WaveSource): boolean {
  return age - (delays ? Math.max(...delays) : 0) <= driveTime;
}

/** Radius to which the source holds up the pressure, for a section that went off `delay` s after the first. */
export function driveRadius({ rc, rt, age, driveTime }: WaveSource, delay: number): number {
  return rc + (rt - rc) * Math.min(1, Math.max(0, age - delay) / driveTime) ** 0.7;
}

/** When the part of the charge beside a point goes off after the first, s. */
export function delayAt({ x, y, ax, ay, core, delays }: WaveSource, px: number, py: number): number {
  if (!delays) return 0;
  const along = (px - x) * ax + (py - y) * ay;
  const place = Math.min(SECTIONS - 1, Math.max(0, ((along + core) / (2 * core)) * SECTIONS - 0.5));
  const section = Math.min(SECTIONS - 2, Math.floor(place));
  return delays[section] + (place - section) * (delays[section + 1] - delays[section]);
}
