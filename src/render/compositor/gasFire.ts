// Draws the burning gas of the latest frame over the scene.
import type { GasFrame } from "../../sim/world/protocol";
import type { FullscreenTriangle } from "../gpu/fullscreen";
import { type GpuGuardSession, linkGuarded, type Program } from "../gpu/gpuGuard";
import { useTexture } from "../gpu/textures";
import { flow } from "../lights/frameLights";
import { GAS_FIRE_SHADERS } from "../shaders/gasFire";
import type { Camera2D } from "../view";
import { GasRing } from "./gasRing";

const UNIFORMS = [
  "uCenter",
  "uZoomPx",
  "uViewport",
  "uGas",
  "uGasRect",
  "uGasGain",
  "uFlow",
  "uFlame",
  "uLick",
] as const;

/** Of the grid's smaller side: flames look alike at every quality. */
const FLAME_SIZE = 0.09;

export class GasFire {
  private readonly gl: WebGL2RenderingContext;
  private readonly triangle: FullscreenTriangle;
  private readonly program: Program<(typeof UNIFORMS)[number]>;
  private readonly ring: GasRing;
  private gas: GasFrame | null = null;
  /** For how long it has boiled, s. */
  private time = 0;

  /** Its program belongs to the compositor's, and is watched with it. */
  constructor(gl: WebGL2RenderingContext, gpu: GpuGuardSession, triangle: FullscreenTriangle, rung: "main" | "safe") {
    this.gl = gl;
    this.triangle = triangle;
    this.program = linkGuarded(gl, gpu, "comp", GAS_FIRE_SHADERS[rung], UNIFORMS);
    this.ring = new GasRing(gl);
  }

  /** Takes a frame's burning gas; null when it has none. */
  upload(gas: GasFrame | null): void {
    this.gas = gas && gas.nx > 0 && gas.ny > 0 ? gas : null;
    if (this.gas) this.ring.upload(this.gas);
  }

  /** Lets it boil on for `dt` seconds. */
  advance(dt: number): void {
    this.time += dt;
  }

  /** Draws into a target of this size, in device pixels. */
  draw(camera: Camera2D, pixelRatio: number, width: number, height: number, gain: number): void {
    const { gl, gas } = this;
    if (!gas || !(gain > 0)) return;
    const { x0, y0, nx, ny, cell, sx, sy, sw, sh, strength } = gas;
    const zoom = camera.zoom * pixelRatio;
    // Only where there is gas: the noise is dear.
    const left = Math.floor(width / 2 + (x0 + (sx - 1) * cell - camera.x) * zoom);
    const bottom = Math.floor(height / 2 + (y0 + (sy - 1) * cell - camera.y) * zoom);
    const size = (cells: number) => Math.ceil((cells + 2) * cell * zoom) + 1;
    gl.enable(gl.SCISSOR_TEST);
    gl.scissor(left, bottom, size(sw), size(sh));
    gl.enable(gl.BLEND);
    gl.blendFunc(gl.ONE, gl.ONE_MINUS_SRC_ALPHA);
    const { program, u } = this.program;
    gl.useProgram(program);
    useTexture(gl, 0, this.ring.current, u.uGas);
    gl.uniform2f(u.uCenter, camera.x, camera.y);
    gl.uniform1f(u.uZoomPx, zoom);
    gl.uniform2f(u.uViewport, width, height);
    gl.uniform4f(u.uGasRect, x0, y0, nx * cell, ny * cell);
    gl.uniform1f(u.uGasGain, gain * strength);
    gl.uniform2fv(u.uFlow, flow(this.time, 0.35, 0.25));
    const flame = FLAME_SIZE * Math.min(nx, ny) * cell;
    gl.uniform1f(u.uFlame, flame);
    // A small blast stays whole.
    gl.uniform1f(u.uLick, Math.min(0.75 * flame, 0.3 * Math.min(sw, sh) * cell));
    this.triangle.draw("comp", "fire");
    gl.disable(gl.BLEND);
    gl.disable(gl.SCISSOR_TEST);
  }
}
