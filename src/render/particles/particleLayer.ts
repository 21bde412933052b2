// Draws every particle of the frame, each an instance of one quad, straight from the worker's render records.

import { SIM_DEFAULTS } from "../../scene/geometry";
import type { Box } from "../../scene/sceneTypes";
import { MATERIAL_INDEX } from "../../sim/state/materials/materials";
import { RECORD_BYTES } from "../../sim/state/renderRecord";
import {
  DEFAULT_GUARD_SESSION,
  type GpuGuardSession,
  isShaderRefusal,
  linkGuarded,
  type Program,
} from "../gpu/gpuGuard";
import { cornerArray } from "../gpu/instancedSquares";
import { type DirtyUploadInfo, InstanceRing } from "../gpu/instanceRing";
import { makeTexture, useTexture } from "../gpu/textures";
import type { ShaderPair } from "../shaders/common";
import { PARTICLE_SHADERS } from "../shaders/particle";
import { type Camera2D, PLACE_UNIFORMS, setPlace } from "../view";
import { HEAT_LUT_RANGE, heatLutBytes, LUT_WIDTH, materialLutBytes, needsFxVariant } from "./materialLut";

/** Where the far fade starts, as a share of where it ends. */
const FAR_FADE_START = 1.5 / 2.5;
/** The far fade measures in scene sizes; a tiny scene counts as this big, m. */
const MIN_SCENE_SIZE = 0.3;
/** Longest motion streak, as a share of the shorter side of the view: every pixel of a tail costs fill. */
const MAX_STREAK = 0.2;
/** Its burning drops smoke. */
const SMOKE_MATERIAL = MATERIAL_INDEX.get("napalm") ?? -1;

const SHADOW_UNIT = 5;

const PARTICLE_UNIFORMS = [
  "uLight",
  "uLightCol",
  "uLightCount",
  "uShadow",
  "uBlurDt",
  "uBlurMax",
  ...PLACE_UNIFORMS,
  "uRadius",
  "uMatLut",
  "uHeatLut",
  "uViewMode",
  "uPixelRadius",
  "uAmbient",
  "uHeatT0",
  "uHeatT1",
  "uSpeedScale",
  "uEmissive",
  "uFarBox",
  "uFarFade",
  "uFlash",
  "uFlashCount",
  "uTime",
  "uOrigin",
  "uKin",
  "uSmokeMat",
] as const;

type ParticleProgram = Program<(typeof PARTICLE_UNIFORMS)[number]>;

/** The flashes that light up particles, at most 4: x and y relative to the frame's origin, radius in m, level. */
export interface FlashFeed {
  readonly data: Float32Array;
  count: number;
}

/** Explosions whose light falls on surfaces and leaves shadows, at most 2. */
export interface ParticleLight {
  /** Distance to the first surface by direction, a row for each light. */
  readonly tex: WebGLTexture | null;
  readonly count: number;
  /** x and y relative to the frame's origin, lamp radius in m, level. */
  readonly pos: Float32Array;
  /** Red, green, blue, and how deep into a surface the light reaches, m. */
  readonly col: Float32Array;
}

/** The source with FX defined, which adds the animated finishes. */
function withFx(source: string): string {
  const version = "#version 300 es\n";
  if (!source.startsWith(version)) throw new Error("shader das partículas sem o #version na primeira linha");
  return `${version}#define FX\n${source.slice(version.length)}`;
}

export class ParticleRenderer {
  private readonly gl: WebGL2RenderingContext;
  private readonly gpu: GpuGuardSession;
  private readonly shaders: ShaderPair;
  /** The program reads floats where the full one reads integers. */
  private readonly floats: boolean;
  private readonly lean: ParticleProgram;
  /** The FX build: compiled only once a scene needs it, and kept from then on. */
  private fx: ParticleProgram | null = null;
  private fxFailed: boolean;
  private fxWanted: boolean;
  /** The old scene's frames are drawn until the new scene's first one arrives. */
  private leanAfterUpload = false;
  private readonly vao: WebGLVertexArrayObject;
  private readonly instances: InstanceRing;
  private readonly matLut: WebGLTexture;
  private readonly heatLut: WebGLTexture;
  /** Particle slots in the last upload. */
  private count = 0;

  /** Draw radius of a particle, m. */
  radius = 0.001;
  /** Bounds of the scene in world metres: x0, y0, x1, y1. */
  farBox: Box | null = null;
  /** How many scene sizes outside the bounds a particle has faded out; 0 for never. */
  farGone = 2.5;
  /** 0 as it looks, 1 temperature, 2 speed, 3 damage, 4 flat colour, 5 electric. */
  viewMode = 0;
  /** K */
  ambient: number = SIM_DEFAULTS.ambientTemp;
  /** The speed at the end of the colour ramp, m/s. */
  speedScale = 500;
  /** Gain on all that glows. */
  emissive = 1;
  flash: FlashFeed | null = null;
  light: ParticleLight | null = null;
  /** Display clock, s. */
  time = 0;
  /** The strongest kinetic charge: x and y relative to the origin, reach in m, level. */
  readonly kinetic = new Float32Array(4);
  /** Simulated time that the frame covers, s: what moves far in it is drawn as a streak. 0 for no streaks. */
  blurDt = 0;

  constructor(gl: WebGL2RenderingContext, gpu = DEFAULT_GUARD_SESSION) {
    this.gl = gl;
    this.gpu = gpu;
    const rung = gpu.rung("particle");
    this.shaders = PARTICLE_SHADERS[rung === "safe" || rung === "basic" ? rung : "main"];
    this.floats = this.shaders !== PARTICLE_SHADERS.main;
    this.fxFailed = rung === "basic";
    this.fxWanted = !this.fxFailed;
    this.lean = linkGuarded(gl, gpu, "particle", this.shaders, PARTICLE_UNIFORMS);

    this.vao = cornerArray(gl, [-1, -1, 1, -1, 1, 1, -1, 1]);
    gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, gl.createBuffer());
    gl.bufferData(gl.ELEMENT_ARRAY_BUFFER, new Uint8Array([0, 1, 2, 0, 2, 3]), gl.STATIC_DRAW);
    this.instances = new InstanceRing(gl);
    for (const location of [1, 2]) {
      gl.enableVertexAttribArray(location);
      gl.vertexAttribDivisor(location, 1);
    }
    this.bindInstances();
    gl.bindVertexArray(null);

    this.matLut = this.makeLut(materialLutBytes(), LUT_WIDTH, 2);
    this.heatLut = this.makeLut(heatLutBytes(), LUT_WIDTH, 1);
  }

  /** A table of one row is read between its texels, a taller one texel by texel. */
  private makeLut(bytes: Uint8Array, width: number, height: number): WebGLTexture {
    const { gl } = this;
    const texture = makeTexture(gl);
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA8, width, height, 0, gl.RGBA, gl.UNSIGNED_BYTE, bytes);
    if (height > 1) {
      gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.NEAREST);
      gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MAG_FILTER, gl.NEAREST);
    }
    return texture;
  }

  /** Every upload moves on to another buffer of the ring. */
  private bindInstances(): void {
    const { gl } = this;
    gl.bindBuffer(gl.ARRAY_BUFFER, this.instances.current);
    gl.vertexAttribPointer(1, 2, gl.FLOAT, false, RECORD_BYTES, 0);
    if (this.floats) gl.vertexAttribPointer(2, 4, gl.UNSIGNED_SHORT, false, RECORD_BYTES, 8);
    else gl.vertexAttribIPointer(2, 2, gl.UNSIGNED_INT, RECORD_BYTES, 8);
  }

  /** Chooses the build for a scene by its materials; without a list it may hold any. */
  setMaterials(materials: readonly number[] | null): void {
    if (!this.fxFailed && needsFxVariant(materials)) {
      this.leanAfterUpload = false;
      this.fxWanted = true;
      // Now, while the scene loads, and not in the middle of the first shot.
      this.ensureFx();
    } else if (this.fxWanted) {
      this.leanAfterUpload = true;
    }
  }

  get variant(): "fx" | "lean" {
    return this.fxWanted && this.fx ? "fx" : "lean";
  }

  ensureFx(): void {
    if (this.fx || this.fxFailed) return;
    const { vs, fs } = this.shaders;
    try {
      const shaders = { vs: withFx(vs), fs: withFx(fs) };
      this.fx = linkGuarded(this.gl, this.gpu, "particle", shaders, PARTICLE_UNIFORMS);
    } catch (error) {
      this.fxFailed = true;
      this.fxWanted = false;
      const reason = error instanceof Error ? error.message : String(error);
      console.warn(
        "[gpu] o driver recusou a versão completa do desenho das partículas; esta cena segue sem os brilhos:",
        reason.split("\n", 1)[0],
      );
      // Only the next start takes the simpler program: the lean build works here.
      if (isShaderRefusal(error)) this.gpu.afterCompileError();
    }
    this.gpu.compiled();
  }

  upload(buffer: ArrayBuffer, count: number, info: DirtyUploadInfo | null = null): void {
    if (count > 0) {
      const bytes = new Uint8Array(buffer, 0, count * RECORD_BYTES);
      if (info) this.instances.uploadDirty(bytes, info, RECORD_BYTES);
      else this.instances.upload(bytes);
    }
    this.count = count;
    if (!this.leanAfterUpload) return;
    this.leanAfterUpload = false;
    this.fxWanted = false;
  }

  /** Bytes that the last upload sent. */
  get uploadedBytes(): number {
    return this.instances.lastBytes;
  }

  /** From this speed on (m/s) a particle needs its heading, since it may leave a streak. */
  blurMinSpeed({ zoom }: Camera2D): number {
    if (!(this.blurDt > 0) || !(zoom > 0)) return 0;
    return (0.8 * (1.5 * Math.max(this.radius * zoom, 0.8) + 2)) / (0.75 * this.blurDt * zoom);
  }

  /** Draws the last upload, whose positions are relative to (`ox`, `oy`). */
  draw(camera: Camera2D, ox: number, oy: number, pixelRatio: number): void {
    if (this.count === 0) return;
    if (this.fxWanted) this.ensureFx();
    const { gl, gpu } = this;
    const fx = this.fxWanted ? this.fx : null;
    const { program, u } = fx ?? this.lean;
    gl.useProgram(program);
    gl.bindVertexArray(this.vao);
    this.bindInstances();
    this.setView(u, camera, ox, oy, pixelRatio);
    this.setLights(u);
    if (fx) {
      gl.uniform1f(u.uTime, this.time % 3600);
      gl.uniform2f(u.uOrigin, ox, oy);
      gl.uniform4fv(u.uKin, this.kinetic);
      gl.uniform1f(u.uSmokeMat, SMOKE_MATERIAL);
    }
    useTexture(gl, 0, this.matLut, u.uMatLut);
    useTexture(gl, 1, this.heatLut, u.uHeatLut);
    gl.enable(gl.BLEND);
    gl.blendFunc(gl.ONE, gl.ONE_MINUS_SRC_ALPHA);
    // A lean draw proves the program only when no FX build can follow.
    const lean = this.fxFailed ? "" : "lean";
    const key = fx ? "fx" : lean;
    gpu.drawing(gl, "particle", key);
    gl.drawElementsInstanced(gl.TRIANGLES, 6, gl.UNSIGNED_BYTE, 0, this.count);
    gpu.drew(gl, "particle", key, key !== "lean");
    gl.bindVertexArray(null);
    gl.disable(gl.BLEND);
  }

  private setView(u: ParticleProgram["u"], camera: Camera2D, ox: number, oy: number, pixelRatio: number): void {
    const { gl, radius, farBox } = this;
    setPlace(gl, u, camera, ox, oy);
    gl.uniform1f(u.uRadius, radius);
    gl.uniform1f(u.uPixelRadius, radius * camera.zoom * pixelRatio);
    this.intUniform(u.uViewMode, this.viewMode);
    gl.uniform1f(u.uAmbient, this.ambient);
    gl.uniform1f(u.uHeatT0, HEAT_LUT_RANGE[0]);
    gl.uniform1f(u.uHeatT1, HEAT_LUT_RANGE[1]);
    gl.uniform1f(u.uSpeedScale, this.speedScale);
    gl.uniform1f(u.uEmissive, this.emissive);
    gl.uniform1f(u.uBlurDt, this.blurDt);
    gl.uniform1f(u.uBlurMax, MAX_STREAK * Math.min(camera.width, camera.height));
    if (farBox) {
      const [x0, y0, x1, y1] = farBox;
      const gone = this.farGone * Math.max(x1 - x0, y1 - y0, MIN_SCENE_SIZE);
      gl.uniform4f(u.uFarBox, x0 - ox, y0 - oy, x1 - ox, y1 - oy);
      gl.uniform2f(u.uFarFade, FAR_FADE_START * gone, gone);
    } else {
      gl.uniform2f(u.uFarFade, 0, 0);
    }
  }

  private setLights(u: ParticleProgram["u"]): void {
    const { gl, light, flash } = this;
    const lights = light?.tex ? light.count : 0;
    this.intUniform(u.uLightCount, lights);
    if (light && lights > 0) {
      gl.uniform4fv(u.uLight, light.pos);
      gl.uniform4fv(u.uLightCol, light.col);
      useTexture(gl, SHADOW_UNIT, light.tex, u.uShadow);
    }
    const flashes = flash?.count ?? 0;
    this.intUniform(u.uFlashCount, flashes);
    if (flash && flashes > 0) gl.uniform4fv(u.uFlash, flash.data);
  }

  private intUniform(location: WebGLUniformLocation | null, value: number): void {
    if (this.floats) this.gl.uniform1f(location, value);
    else this.gl.uniform1i(location, value);
  }
}
