// Owns the target that every layer draws into and puts the picture on the screen: background and grid, scene, glow,
// burning gas, and the lens of a blast wave.
import type { AirWaveFrame } from "../../sim/processes/shown/airWave";
import type { GasFrame } from "../../sim/world/protocol";
import { FullscreenTriangle } from "../gpu/fullscreen";
import { DEFAULT_GUARD_SESSION, linkGuarded, type Program } from "../gpu/gpuGuard";
import { makeTexture, useTexture } from "../gpu/textures";
import { BLOOM_SHADERS, COMPOSITE_SHADERS, WAVE_SHADERS } from "../shaders/composite";
import type { Camera2D } from "../view";
import { GasFire } from "./gasFire";
import { WAVE_UNIFORMS, WaveField } from "./waveField";

/** Colour behind everything. */
const BACKGROUND = [0.043, 0.055, 0.075] as const;
/** Distance between the taps of the blur, in its pixels. */
const BLUR_STEP = 1.3;
const BLUR_ROUNDS = 2;

const COMPOSITE_UNIFORMS = [
  "uScene",
  "uBloom",
  "uGlow",
  "uBg",
  "uCenter",
  "uZoomPx",
  "uViewport",
  "uSpacing",
  "uGridAlpha",
] as const;

/** A layer that draws the screen from the finished picture. */
export interface PictureLayer {
  readonly active: boolean;
  /** Sizes in device pixels. */
  draw(picture: WebGLTexture, camera: Camera2D, pixelRatio: number, width: number, height: number): void;
}

/** A picture that can be drawn into, with one texture for each output. */
interface Target {
  readonly frame: WebGLFramebuffer;
  readonly textures: readonly WebGLTexture[];
  readonly width: number;
  readonly height: number;
}

/** The targets of one size of the screen. */
interface Targets {
  /** What the layers draw: the picture, its alpha being how much it hides, and the light that blooms. */
  readonly scene: Target;
  /** The glow, a quarter as large; the blur goes to and fro between the two. */
  readonly glow: readonly [Target, Target];
  /** The finished picture, for a layer that bends it. */
  finished: Target | null;
}

export class PostFx {
  private readonly gl: WebGL2RenderingContext;
  private readonly triangle: FullscreenTriangle;
  private readonly bloom: { readonly copy: Program<"uTex">; readonly blur: Program<"uTex" | "uDir"> } | null = null;
  private readonly composite: Program<(typeof COMPOSITE_UNIFORMS)[number]>;
  private readonly lens: Program<(typeof COMPOSITE_UNIFORMS | typeof WAVE_UNIFORMS)[number]> | null = null;
  private readonly wave: WaveField;
  /** Null where only the simplest picture is possible. */
  private readonly fire: GasFire | null;
  private targets: Targets | null = null;

  /** Gain of the glow. */
  glowGain = 1.2;
  /** Gain of the burning gas. */
  fireGain = 1;
  /** m */
  gridSpacing = 0.01;
  gridAlpha = 0.5;
  /** Gain of the blast wave's lens; 0 turns it off. */
  waveStrength = 1;

  constructor(gl: WebGL2RenderingContext, gpu = DEFAULT_GUARD_SESSION) {
    this.gl = gl;
    if (gpu.rung("copy") === "main" && gpu.rung("blur") === "main") {
      const copy = linkGuarded(gl, gpu, "copy", BLOOM_SHADERS.copy, ["uTex"]);
      this.bloom = { copy, blur: linkGuarded(gl, gpu, "blur", BLOOM_SHADERS.blur, ["uTex", "uDir"]) };
    }
    const rung = gpu.rung("comp");
    const shaders = COMPOSITE_SHADERS[rung === "safe" || rung === "basic" ? rung : "main"];
    this.composite = linkGuarded(gl, gpu, "comp", shaders, COMPOSITE_UNIFORMS);
    if (rung === "main" && gpu.rung("wave") === "main") {
      this.lens = linkGuarded(gl, gpu, "wave", WAVE_SHADERS.main, [...COMPOSITE_UNIFORMS, ...WAVE_UNIFORMS]);
    }
    this.triangle = new FullscreenTriangle(gl, gpu);
    this.wave = new WaveField(gl);
    this.fire = rung === "basic" ? null : new GasFire(gl, gpu, this.triangle, rung === "safe" ? "safe" : "main");
  }

  /** Starts a picture of this size, in device pixels; the layers draw after it. */
  begin(width: number, height: number): void {
    const { gl } = this;
    const { scene } = this.targetsFor(width, height);
    this.drawInto(scene);
    gl.clearColor(0, 0, 0, 0);
    gl.clear(gl.COLOR_BUFFER_BIT);
  }

  private targetsFor(width: number, height: number): Targets {
    if (this.targets?.scene.width === width && this.targets.scene.height === height) return this.targets;
    this.release();
    const quarter = (size: number) => Math.max(1, Math.floor(size / 4));
    const glow = () => this.makeTarget(quarter(width), quarter(height), 1);
    this.targets = { scene: this.makeTarget(width, height, 2), glow: [glow(), glow()], finished: null };
    return this.targets;
  }

  private makeTarget(width: number, height: number, outputs: number): Target {
    const { gl } = this;
    const frame = gl.createFramebuffer();
    gl.bindFramebuffer(gl.FRAMEBUFFER, frame);
    const textures = Array.from({ length: outputs }, (_, k) => {
      const texture = makeTexture(gl);
      gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA8, width, height, 0, gl.RGBA, gl.UNSIGNED_BYTE, null);
      gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0 + k, gl.TEXTURE_2D, texture, 0);
      return texture;
    });
    gl.drawBuffers(textures.map((_, k) => gl.COLOR_ATTACHMENT0 + k));
    return { frame, textures, width, height };
  }

  private release(): void {
    const { gl, targets } = this;
    if (!targets) return;
    for (const target of [targets.scene, ...targets.glow, targets.finished]) {
      if (!target) continue;
      gl.deleteFramebuffer(target.frame);
      for (const texture of target.textures) gl.deleteTexture(texture);
    }
    this.targets = null;
  }

  private drawInto(target: Target): void {
    const { gl } = this;
    gl.bindFramebuffer(gl.FRAMEBUFFER, target.frame);
    gl.viewport(0, 0, target.width, target.height);
  }

  private drawOntoScreen({ scene }: Targets): void {
    const { gl } = this;
    gl.bindFramebuffer(gl.FRAMEBUFFER, null);
    gl.viewport(0, 0, scene.width, scene.height);
  }

  /** Takes a frame's burning gas; null when it has none. */
  setGas(gas: GasFrame | null): void {
    this.fire?.upload(gas);
  }

  /** Lets the burning gas boil on for `dt` seconds. */
  advance(dt: number): void {
    this.fire?.advance(dt);
  }

  /** Takes a frame's blast wave; null when it brings no news. */
  setWave(frame: AirWaveFrame | null): void {
    if (frame && this.lens) this.wave.upload(frame);
  }

  /** Puts the picture on the screen. `exotic` may bend it on its way there. */
  end(camera: Camera2D, pixelRatio: number, exotic: PictureLayer | null = null): void {
    const { gl, targets } = this;
    if (!targets) return;
    const { width, height } = targets.scene;
    this.fire?.draw(camera, pixelRatio, width, height, this.fireGain);
    gl.disable(gl.BLEND);
    this.drawGlow(targets);
    if (!exotic?.active) {
      this.drawOntoScreen(targets);
      this.compose(targets, camera, pixelRatio);
      return;
    }
    targets.finished ??= this.makeTarget(width, height, 1);
    this.drawInto(targets.finished);
    this.compose(targets, camera, pixelRatio);
    this.drawOntoScreen(targets);
    exotic.draw(targets.finished.textures[0], camera, pixelRatio, width, height);
  }

  /** Leaves the blurred glow in the first of its two targets. */
  private drawGlow({ scene, glow: [first, second] }: Targets): void {
    const { gl, bloom } = this;
    if (!bloom) return;
    const { copy, blur } = bloom;
    gl.useProgram(copy.program);
    useTexture(gl, 0, scene.textures[1], copy.u.uTex);
    this.drawInto(first);
    this.triangle.draw("copy");
    gl.useProgram(blur.program);
    for (let round = 0; round < BLUR_ROUNDS; round++) {
      this.blur(blur, first, second, BLUR_STEP / first.width, 0);
      this.blur(blur, second, first, 0, BLUR_STEP / first.height);
    }
  }

  private blur({ u }: Program<"uTex" | "uDir">, from: Target, to: Target, dx: number, dy: number): void {
    const { gl } = this;
    useTexture(gl, 0, from.textures[0], u.uTex);
    gl.uniform2f(u.uDir, dx, dy);
    this.drawInto(to);
    this.triangle.draw("blur");
  }

  private compose({ scene, glow }: Targets, camera: Camera2D, pixelRatio: number): void {
    const { gl } = this;
    const lens = this.waveStrength > 0 && this.wave.visible ? this.lens : null;
    const { program, u } = lens ?? this.composite;
    gl.useProgram(program);
    useTexture(gl, 0, scene.textures[0], u.uScene);
    useTexture(gl, 1, glow[0].textures[0], u.uBloom);
    gl.uniform1f(u.uGlow, this.glowGain);
    gl.uniform3fv(u.uBg, BACKGROUND);
    gl.uniform2f(u.uCenter, camera.x, camera.y);
    gl.uniform1f(u.uZoomPx, camera.zoom * pixelRatio);
    gl.uniform2f(u.uViewport, scene.width, scene.height);
    gl.uniform1f(u.uSpacing, this.gridSpacing);
    gl.uniform1f(u.uGridAlpha, this.gridAlpha);
    if (lens) this.wave.setLens(lens.u, 2, this.waveStrength, pixelRatio);
    this.triangle.draw(lens ? "wave" : "comp");
  }
}
