// Draws the glowing trails that hot fragments leave behind as they fly.

import { DEFAULT_GUARD_SESSION } from "../gpu/gpuGuard";
import { TRAIL_SHADERS } from "../shaders/trail";
import type { Camera2D } from "../view";
import { FrameLights } from "./frameLights";
import { GlowTracks, SEGMENT_FLOATS } from "./glowTracks";

export class TrailRenderer extends FrameLights<"uH"> {
  private readonly tracks = new GlowTracks();
  /** Wall time of the last draw, s. */
  private lastDraw = 0;

  constructor(gl: WebGL2RenderingContext, gpu = DEFAULT_GUARD_SESSION) {
    super(gl, gpu, "trail", TRAIL_SHADERS.main, ["uH"], 2, 4096);
  }

  /** Spacing of the lattice, m. */
  get h(): number {
    return this.tracks.spacing;
  }

  set h(spacing: number) {
    this.tracks.spacing = spacing;
  }

  /** Whether trails move: they freeze while the simulation is paused. */
  get active(): boolean {
    return this.tracks.size > 0 && this.tracks.pace.runsAt(this.lastDraw);
  }

  override clear(): void {
    super.clear();
    this.tracks.clear();
  }

  /** Takes a frame's glowing particles and its simulated time; `t` is the wall time, s. */
  feed(glow: Float32Array | null, simTime: number, t: number): void {
    this.tracks.feed(glow, simTime, t);
  }

  draw(camera: Camera2D, t: number): void {
    this.lastDraw = t;
    this.upload(this.tracks.segments.subarray(0, SEGMENT_FLOATS * this.tracks.cut(camera)));
    this.drawWith(camera, 0, 0, (u) => this.gl.uniform1f(u.uH, this.h));
  }
}
