// Draws what circuits do: the markers of the latest frame, and the effects of its events.
import { ELECTRIC_QUAD_SIZE } from "../../sim/processes/electric/electricQuads";
import { DEFAULT_GUARD_SESSION, linkGuarded } from "../gpu/gpuGuard";
import { InstancedSquares } from "../gpu/instancedSquares";
import { InstanceRing } from "../gpu/instanceRing";
import { ELECTRIC_SHADERS } from "../shaders/electric";
import { type Camera2D, PLACE_UNIFORMS, setPlace } from "../view";
import { ELECTRIC_EFFECT_LIFE, ElectricEffects } from "./electricEffects";

const UNIFORMS = [...PLACE_UNIFORMS, "uH", "uGain", "uTime"] as const;

/** The shader gets the clock modulo this, s: a whole number of pulses. */
const CLOCK_PERIOD = 1000;

/** `t` is the wall time in seconds throughout. */
export class ElectricRenderer extends ElectricEffects {
  private readonly gl: WebGL2RenderingContext;
  /** Null when the guard has switched the program off. */
  private readonly drawn: ReturnType<typeof makeDrawing> | null;
  /** Markers of the latest frame. */
  private live: Float32Array | null = null;
  /** The markers that the GPU has, when it has nothing else. */
  private uploadedLive: Float32Array | null = null;
  private count = 0;
  /** Brightness. */
  gain = 1;

  constructor(gl: WebGL2RenderingContext, gpu = DEFAULT_GUARD_SESSION) {
    super();
    this.gl = gl;
    this.drawn = gpu.rung("electric") === "off" ? null : makeDrawing(gl, gpu);
  }

  get active(): boolean {
    return this.count > 0 || this.effects.length > 0 || this.live !== null;
  }

  override clear(): void {
    super.clear();
    this.live = null;
    this.uploadedLive = null;
    this.count = 0;
  }

  /** Takes a frame's markers, null when it has none. */
  setLive(electric: Float32Array | null): void {
    this.live = electric;
  }

  /** Moves the effects on by `dt` seconds and stages all that is drawn, relative to the frame's origin. */
  upload(originX: number, originY: number, t: number, dt: number): void {
    this.advance(t, dt);
    const { effects, live, drawn } = this;
    const markers = live?.length ?? 0;
    this.count = markers / ELECTRIC_QUAD_SIZE + effects.length;
    if (effects.length === 0 && live === this.uploadedLive) return;
    this.uploadedLive = effects.length === 0 ? live : null;
    if (!drawn || this.count === 0) return;
    const records = new Float32Array(this.count * ELECTRIC_QUAD_SIZE);
    if (live) records.set(live);
    let at = markers;
    for (const { kind, x, y, intensity, born } of effects) {
      records[at++] = x - originX;
      records[at++] = y - originY;
      records[at++] = kind + Math.min(0.999, intensity);
      records[at++] = Math.min(1, (t - born) / ELECTRIC_EFFECT_LIFE[kind]);
    }
    drawn.squares.upload(records);
  }

  draw(camera: Camera2D, originX: number, originY: number, t: number): void {
    const { gl, drawn, count, gain } = this;
    if (!drawn || count === 0 || !(gain > 0)) return;
    const { program, u, squares } = drawn;
    gl.useProgram(program);
    setPlace(gl, u, camera, originX, originY);
    gl.uniform1f(u.uH, this.h);
    gl.uniform1f(u.uGain, gain);
    gl.uniform1f(u.uTime, t % CLOCK_PERIOD);
    squares.addLight(count);
  }
}

function makeDrawing(gl: WebGL2RenderingContext, gpu: typeof DEFAULT_GUARD_SESSION) {
  const program = linkGuarded(gl, gpu, "electric", ELECTRIC_SHADERS.main, UNIFORMS);
  return { ...program, squares: new InstancedSquares(gl, gpu, "electric", 1, new InstanceRing(gl, 4096, 1.25)) };
}
