// Layers of light that draw a frame's records as they come, a square each.
import { type GpuGuardSession, linkGuarded, type Program, type UniformLocations } from "../gpu/gpuGuard";
import type { GuardedProgram } from "../gpu/guardLevels";
import { InstancedSquares } from "../gpu/instancedSquares";
import { InstanceRing } from "../gpu/instanceRing";
import type { ShaderPair } from "../shaders/common";
import { type Camera2D, PLACE_UNIFORMS, setPlace } from "../view";

type CommonUniform = (typeof PLACE_UNIFORMS)[number] | "uGain";

/** How far noise drifts to each side, and the time scale of its way, s. */
const FLOW_PERIOD = 8;

/**
 * Where the noise of clouds has drifted at time `t` (s), starting at the speeds `x` and `y`. Shaders never get the
 * clock itself: it grows until the floats of a phone can't tell its fractions.
 */
export function flow(t: number, x: number, y: number): [number, number] {
  return [FLOW_PERIOD * Math.sin((x * t) / FLOW_PERIOD), FLOW_PERIOD * Math.cos((y * t) / FLOW_PERIOD)];
}

export abstract class FrameLights<Uniform extends string> {
  protected readonly gl: WebGL2RenderingContext;
  private readonly floats: number;
  /** Null when the guard has switched the program off. */
  private readonly drawn: (Program<CommonUniform | Uniform> & { readonly squares: InstancedSquares }) | null = null;
  /** Records of the last upload: while there are any, the picture moves. */
  count = 0;
  /** Brightness. */
  gain = 1;

  /** A record has four floats for each of the `attributes`; `minBytes` is the smallest size of their buffer. */
  protected constructor(
    gl: WebGL2RenderingContext,
    gpu: GpuGuardSession,
    name: GuardedProgram,
    shaders: ShaderPair,
    uniforms: readonly Uniform[],
    attributes: number,
    minBytes: number,
  ) {
    this.gl = gl;
    this.floats = 4 * attributes;
    if (gpu.rung(name) === "off") return;
    const program = linkGuarded(gl, gpu, name, shaders, [...PLACE_UNIFORMS, "uGain", ...uniforms]);
    const ring = new InstanceRing(gl, minBytes, 1.25);
    this.drawn = { ...program, squares: new InstancedSquares(gl, gpu, name, attributes, ring) };
  }

  /** Replaces all lights; null when the frame has none. */
  upload(records: Float32Array | null): void {
    this.count = 0;
    if (!this.drawn || !records || records.length === 0) return;
    this.drawn.squares.upload(records);
    this.count = Math.floor(records.length / this.floats);
  }

  clear(): void {
    this.count = 0;
  }

  /** Draws the last upload, relative to (`ox`, `oy`), once `setUniforms` has set what only this layer has. */
  protected drawWith(
    camera: Camera2D,
    ox: number,
    oy: number,
    setUniforms: (u: UniformLocations<Uniform>) => void,
  ): void {
    const { gl, drawn, count, gain } = this;
    if (!drawn || count === 0 || !(gain > 0)) return;
    gl.useProgram(drawn.program);
    setPlace(gl, drawn.u, camera, ox, oy);
    gl.uniform1f(drawn.u.uGain, gain);
    setUniforms(drawn.u);
    drawn.squares.addLight(count);
  }
}
