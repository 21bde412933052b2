// Follows hot fragments from frame to frame and cuts the way behind them into segments.
import { PlaybackPace } from "../playbackPace";
import type { Camera2D } from "../view";

/** Points kept for each track. */
const TRACK_POINTS = 28;
/** Most tracks: a new one drops the one that was reported longest ago. */
const MOST_TRACKS = 384;
/** Most segments drawn in one picture. */
const MOST_SEGMENTS = 6144;
/** Wall time that a trail covers, s. */
const TRAIL_TIME = 0.26;

const RECORD_FLOATS = 6;
export const SEGMENT_FLOATS = 8;

/** A ring of points; `head` is the slot of the next one. */
class Track {
  readonly x = new Float32Array(TRACK_POINTS);
  readonly y = new Float32Array(TRACK_POINTS);
  /** Simulated time, s: 64 bits, since it may be large next to the steps between points. */
  readonly time = new Float64Array(TRACK_POINTS);
  readonly kelvin = new Float32Array(TRACK_POINTS);
  head = 0;
  count = 0;
  /** When the particle was last reported. */
  seen: number;

  constructor(seen: number) {
    this.seen = seen;
  }

  /** The slot of a point, 1 for the newest. */
  slot(fromEnd: number): number {
    return (this.head - fromEnd + TRACK_POINTS) % TRACK_POINTS;
  }

  set(slot: number, x: number, y: number, time: number, kelvin: number): void {
    this.x[slot] = x;
    this.y[slot] = y;
    this.time[slot] = time;
    this.kelvin[slot] = kelvin;
  }

  push(x: number, y: number, time: number, kelvin: number): void {
    this.set(this.head, x, y, time, kelvin);
    this.head = (this.head + 1) % TRACK_POINTS;
    this.count = Math.min(this.count + 1, TRACK_POINTS);
  }
}

export class GlowTracks {
  /** By particle index. */
  private readonly tracks = new Map<number, Track>();
  readonly pace = new PlaybackPace();
  /** Spacing of the lattice, m. */
  spacing = 0.001;
  /**
   * Rows for each segment: its older and newer end in world metres, their ages from 0 (new) to 1 (gone), and their
   * temperatures.
   */
  readonly segments = new Float32Array(MOST_SEGMENTS * SEGMENT_FLOATS);

  get size(): number {
    return this.tracks.size;
  }

  clear(): void {
    this.tracks.clear();
    this.pace.clear();
  }

  /** Simulated time that a trail covers. */
  private span(): number {
    return Math.max(this.pace.rate * TRAIL_TIME, 1e-9);
  }

  /** Takes the glowing particles of a frame: index, x, y, velocity and temperature each. `t` is the wall time, s. */
  feed(glow: Float32Array | null, simTime: number, t: number): void {
    // The run began again.
    if (this.pace.advance(simTime, t) < 0) this.tracks.clear();
    const records = glow ? Math.floor(glow.length / RECORD_FLOATS) : 0;
    for (let k = 0; glow && k < records; k++) this.note(glow, k * RECORD_FLOATS);
    const oldest = simTime - this.span();
    for (const [id, track] of this.tracks) if (track.time[track.slot(1)] < oldest) this.tracks.delete(id);
  }

  private note(glow: Float32Array, at: number): void {
    const now = this.pace.simNow;
    const id = glow[at];
    const x = glow[at + 1];
    const y = glow[at + 2];
    const speed = Math.hypot(glow[at + 3], glow[at + 4]);
    const kelvin = glow[at + 5];
    const track = this.tracks.get(id) ?? this.begin(id);
    if (track.count > 0) {
      const newest = track.slot(1);
      const elapsed = Math.max(now - track.time[newest], 0);
      const reach = 3 * speed * elapsed + 4 * this.spacing;
      const jumped = Math.hypot(x - track.x[newest], y - track.y[newest]) > reach;
      if (jumped || now - track.seen > 2 * this.span()) {
        track.count = 0;
      } else if (elapsed === 0) {
        track.set(newest, x, y, track.time[newest], kelvin);
        track.seen = now;
        return;
      }
    }
    track.push(x, y, now, kelvin);
    track.seen = now;
  }

  private begin(id: number): Track {
    if (this.tracks.size >= MOST_TRACKS) this.dropOldest();
    const track = new Track(this.pace.simNow);
    this.tracks.set(id, track);
    return track;
  }

  private dropOldest(): void {
    let oldest = Infinity;
    let dropped = -1;
    for (const [id, { seen }] of this.tracks) {
      if (seen >= oldest) continue;
      oldest = seen;
      dropped = id;
    }
    this.tracks.delete(dropped);
  }

  /** Fills `segments` with what the camera sees and returns their number. */
  cut(camera: Camera2D): number {
    const { segments } = this;
    const now = this.pace.simNow;
    const span = this.span();
    const halfWidth = camera.width / (2 * camera.zoom);
    const halfHeight = camera.height / (2 * camera.zoom);
    let count = 0;
    for (const track of this.tracks.values()) {
      for (let k = track.count; k >= 2 && count < MOST_SEGMENTS; k--) {
        const older = track.slot(k);
        const newer = track.slot(k - 1);
        const age1 = (now - track.time[newer]) / span;
        if (age1 >= 1) continue;
        const x1 = track.x[newer];
        const y1 = track.y[newer];
        const kelvin1 = track.kelvin[newer];
        const age0 = (now - track.time[older]) / span;
        // What is older than a trail is cut off.
        const cut = age0 > 1 ? (age0 - 1) / Math.max(age0 - age1, 1e-12) : 0;
        const x0 = track.x[older] + cut * (x1 - track.x[older]);
        const y0 = track.y[older] + cut * (y1 - track.y[older]);
        if (Math.min(x0, x1) > camera.x + halfWidth || Math.max(x0, x1) < camera.x - halfWidth) continue;
        if (Math.min(y0, y1) > camera.y + halfHeight || Math.max(y0, y1) < camera.y - halfHeight) continue;
        const at = count * SEGMENT_FLOATS;
        segments[at] = x0;
        segments[at + 1] = y0;
        segments[at + 2] = x1;
        segments[at + 3] = y1;
        segments[at + 4] = Math.min(age0, 1);
        segments[at + 5] = age1;
        segments[at + 6] = track.kelvin[older] + cut * (kelvin1 - track.kelvin[older]);
        segments[at + 7] = kelvin1;
        count++;
      }
    }
    return count;
  }
}
