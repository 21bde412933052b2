// Matter that holes have swallowed: each particle becomes a streak that spirals into its hole by the wall clock.
import { EXOTIC_KIND, EXOTIC_RECORD_SIZE } from "../../sim/processes/exotic/exoticKinds";
import { MATERIALS } from "../../sim/state/materials/materials";
import { type GpuGuardSession, linkGuarded, type Program } from "../gpu/gpuGuard";
import { InstancedSquares, type InstanceSource } from "../gpu/instancedSquares";
import { ACCRETION_SHADERS } from "../shaders/accretion";
import { type Camera2D, PLACE_UNIFORMS, setPlace } from "../view";

const MOST_STREAKS = 160_000;
const STREAK_FLOATS = 12;

const WHITE = [255, 255, 255] as const;

/** From 0 to 1, by place: neighbours don't arrive together. */
function scatter(x: number, y: number): number {
  const value = Math.sin(x * 9137.1 + y * 3301.7) * 43758.5453;
  return value - Math.floor(value);
}

/** One buffer that new streaks go round and round in: each lives on for seconds after its frame. */
class StreakBuffer implements InstanceSource {
  readonly current: WebGLBuffer;
  private readonly gl: WebGL2RenderingContext;
  /** Where the next streak goes. */
  private head = 0;
  /** Places that hold a streak. */
  filled = 0;

  constructor(gl: WebGL2RenderingContext) {
    this.gl = gl;
    const buffer = gl.createBuffer();
    if (!buffer) throw new Error("createBuffer falhou");
    this.current = buffer;
    gl.bindBuffer(gl.ARRAY_BUFFER, this.current);
    gl.bufferData(gl.ARRAY_BUFFER, 4 * STREAK_FLOATS * MOST_STREAKS, gl.DYNAMIC_DRAW);
  }

  clear(): void {
    this.head = 0;
    this.filled = 0;
  }

  upload(streaks: Float32Array): void {
    const { gl, head } = this;
    const count = streaks.length / STREAK_FLOATS;
    const before = Math.min(count, MOST_STREAKS - head) * STREAK_FLOATS;
    gl.bindBuffer(gl.ARRAY_BUFFER, this.current);
    gl.bufferSubData(gl.ARRAY_BUFFER, 4 * STREAK_FLOATS * head, streaks, 0, before);
    if (before < streaks.length) gl.bufferSubData(gl.ARRAY_BUFFER, 0, streaks, before);
    this.head = (head + count) % MOST_STREAKS;
    this.filled = Math.min(MOST_STREAKS, this.filled + count);
  }
}

export class AccretionStreaks {
  private readonly gl: WebGL2RenderingContext;
  private readonly program: Program<(typeof PLACE_UNIFORMS)[number] | "uTime">;
  private readonly buffer: StreakBuffer;
  private readonly squares: InstancedSquares;
  /** Streaks since the last picture. */
  private readonly fresh = new Float32Array(STREAK_FLOATS * MOST_STREAKS);
  private freshCount = 0;
  /** Wall time at which the last one ends, s; −1 without any. */
  private liveUntil = -1;

  constructor(gl: WebGL2RenderingContext, gpu: GpuGuardSession) {
    this.gl = gl;
    this.program = linkGuarded(gl, gpu, "accretion", ACCRETION_SHADERS.main, [...PLACE_UNIFORMS, "uTime"]);
    this.buffer = new StreakBuffer(gl);
    this.squares = new InstancedSquares(gl, gpu, "accretion", 3, this.buffer);
  }

  clear(): void {
    this.freshCount = 0;
    this.liveUntil = -1;
    this.buffer.clear();
  }

  liveAt(t: number): boolean {
    return t <= this.liveUntil;
  }

  /** Takes a frame's records, relative to (`ox`, `oy`). `h` is the spacing of the lattice, m. */
  upload(records: Float32Array, ox: number, oy: number, t: number, h: number): void {
    const holes: number[] = [];
    let pair = -1;
    for (let at = 0; at < records.length; at += EXOTIC_RECORD_SIZE) {
      if (records[at] === EXOTIC_KIND.HOLE) holes.push(at);
      if (records[at] === EXOTIC_KIND.BINARY && pair < 0) pair = at;
    }
    const { fresh } = this;
    for (let at = 0; at < records.length && this.freshCount < MOST_STREAKS; at += EXOTIC_RECORD_SIZE) {
      if (records[at] !== EXOTIC_KIND.STREAM) continue;
      const hole = holes[records[at + 3]];
      if (hole === undefined) continue;
      // Two holes that circle each other swallow as one.
      const centre = pair < 0 ? hole : pair;
      const centreX = records[centre + 1] + ox;
      const centreY = records[centre + 2] + oy;
      const horizon = records[hole + 3];
      const x = records[at + 1] + ox;
      const y = records[at + 2] + oy;
      const distance = Math.hypot(x - centreX, y - centreY);
      const fall = Math.min(2.8, 1 + 0.55 * Math.sqrt(distance / (10 * Math.max(horizon, 1e-4))));
      const duration = fall * (0.8 + 0.4 * scatter(x, y));
      const particles = Math.max(1, records[at + 6]);
      const size = 1.25 * h * Math.min(2, Math.sqrt(particles));
      const colour = MATERIALS[records[at + 5]]?.color ?? WHITE;

      const to = STREAK_FLOATS * this.freshCount++;
      fresh[to] = centreX;
      fresh[to + 1] = centreY;
      fresh[to + 2] = horizon;
      fresh[to + 3] = t;
      fresh[to + 4] = x;
      fresh[to + 5] = y;
      fresh[to + 6] = duration;
      fresh[to + 7] = size;
      fresh[to + 8] = colour[0] / 255;
      fresh[to + 9] = colour[1] / 255;
      fresh[to + 10] = colour[2] / 255;
      fresh[to + 11] = records[at + 4];
      this.liveUntil = Math.max(this.liveUntil, t + duration);
    }
  }

  /** The shader leaves out those that have ended. */
  draw(camera: Camera2D, t: number): void {
    const { gl, program, squares, buffer, fresh, freshCount } = this;
    if (freshCount > 0) squares.upload(fresh.subarray(0, STREAK_FLOATS * freshCount));
    this.freshCount = 0;
    if (buffer.filled === 0 || !this.liveAt(t)) return;
    gl.useProgram(program.program);
    setPlace(gl, program.u, camera);
    gl.uniform1f(program.u.uTime, t);
    squares.cover(buffer.filled);
  }
}
