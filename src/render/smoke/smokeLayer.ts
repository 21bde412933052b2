// Draws smoke, fire and dust.

import { clamp, smoothstep } from "../../numbers";
import type { SmokeWallFrame } from "../../sim/processes/shown/smokeWalls";
import { DEFAULT_GUARD_SESSION, linkGuarded } from "../gpu/gpuGuard";
import { InstancedSquares } from "../gpu/instancedSquares";
import { InstanceRing } from "../gpu/instanceRing";
import { makeTexture, useTexture } from "../gpu/textures";
import { SMOKE_SHADERS } from "../shaders/smoke";
import { type Camera2D, PLACE_UNIFORMS, setPlace } from "../view";
import { makeSmokeNoise, NOISE_SIZE } from "./smokeNoise";
import { isDust, MOST_PUFFS, PUFF_KIND } from "./smokePuffs";
import { SmokeSim } from "./smokeSim";

const UNIFORMS = [...PLACE_UNIFORMS, "uNoise", "uGain", "uFire", "uWalls", "uWallBox", "uWallOn"] as const;

/** Floats of a puff as it is drawn: three attributes of four. */
const PUFF_FLOATS = 12;
/** Least radius of a puff as drawn, in pixels, and how far its square reaches beyond the radius. */
const LEAST_PIXELS = 3;
const REACH = 1.35;
/** What is fainter is not drawn. */
const LEAST_OPACITY = 0.002;

/** Screens that puffs may cover, one over the other, before some are left out: overdraw is what phones pay for. */
const SMOKE_SCREENS = 3;
const FIRE_SCREENS = 2;
/** Share of a square that its disc fills. */
const DISC = 0.79;

/** By kind of puff: how long it takes to appear, s, and the share of its life after which it fades. */
const SMOKE_FADE = { time: 0.12, from: 0.4 };
const FIRE_FADE = { time: 0.035, from: 0 };
const DUST_FADE = { time: 0.15, from: 0.4 };
const FADES = [SMOKE_FADE, FIRE_FADE, DUST_FADE, DUST_FADE, DUST_FADE];

/** The light of explosions. */
export interface SmokeLight {
  readonly count: number;
  /** Sets `rgb` to the light at a point; `edge` is the width of a shadow's soft edge, m. */
  at(x: number, y: number, edge: number, rgb: Float32Array): void;
}

type Drawing = ReturnType<typeof makeDrawing>;

export class SmokeRenderer extends SmokeSim {
  private readonly gl: WebGL2RenderingContext;
  /** Null when the guard has switched the program off. */
  private readonly drawn: Drawing | null;
  /** The map that the texture of walls holds. */
  private wallsDrawn: SmokeWallFrame | null = null;
  private readonly data = new Float32Array(MOST_PUFFS * PUFF_FLOATS);
  /** Each puff as it is drawn in this frame: radius in metres, and opacity, or brightness of fire; 0 for none. */
  private readonly radius = new Float32Array(MOST_PUFFS);
  private readonly opacity = new Float32Array(MOST_PUFFS);
  private readonly lit = new Float32Array(3);
  /** Opacity of everything, 0 to 1. */
  gain = 1;
  /** Share of the puffs that the device can afford, 0.25 to 1. */
  budget = 1;
  light: SmokeLight | null = null;
  /** Screens that smoke and dust, and flames, covered in the last picture. */
  lastCover = 0;
  lastFireCover = 0;

  constructor(gl: WebGL2RenderingContext, gpu = DEFAULT_GUARD_SESSION) {
    super();
    this.gl = gl;
    this.drawn = gpu.rung("smoke") === "off" ? null : makeDrawing(gl, gpu);
  }

  draw(camera: Camera2D): void {
    this.lastCover = 0;
    this.lastFireCover = 0;
    const { gl, drawn, puffs, data, gain } = this;
    if (!drawn || puffs.n === 0 || !(gain > 0)) return;
    this.measure(camera);
    const device = clamp(this.budget || 1, 0.25, 1);
    const smoke = this.pack(false, (SMOKE_SCREENS * device) / this.lastCover, 0);
    const fire = this.pack(true, (FIRE_SCREENS * device) / this.lastFireCover, smoke);
    if (smoke + fire === 0) return;
    const { program, u, squares } = drawn;
    squares.upload(data.subarray(0, (smoke + fire) * PUFF_FLOATS));
    gl.useProgram(program);
    setPlace(gl, u, camera);
    gl.uniform1f(u.uGain, Math.min(1, gain));
    this.setWalls(drawn);
    useTexture(gl, 0, drawn.noise, u.uNoise);
    if (smoke > 0) {
      gl.uniform1f(u.uFire, 0);
      squares.cover(smoke);
    }
    if (fire > 0) {
      gl.uniform1f(u.uFire, 1);
      squares.addLight(fire, smoke);
    }
    for (const unit of [gl.TEXTURE1, gl.TEXTURE0]) {
      gl.activeTexture(unit);
      gl.bindTexture(gl.TEXTURE_2D, null);
    }
  }

  /** Finds out how large and how strong each puff is drawn, and how much of the screen they cover. */
  private measure({ x, y, zoom, width, height }: Camera2D): void {
    const { puffs, walls, radius, opacity } = this;
    const halfWidth = width / (2 * zoom);
    const halfHeight = height / (2 * zoom);
    const pixels = Math.max(width * height, 1);
    for (let i = 0; i < puffs.n; i++) {
      const fade = FADES[puffs.kind[i]];
      const size = puffs.radiusOf(i);
      // A puff that spreads beyond its size grows thinner.
      const spread = Math.min(1, (puffs.rMax[i] / Math.max(size, 1e-9)) ** 0.8);
      const left = 1 - smoothstep(puffs.age[i] / puffs.life[i], fade.from, 1);
      opacity[i] = puffs.dens[i] * Math.min(1, puffs.age[i] / fade.time) * left * spread;
      radius[i] = Math.min(size, 1.5 * walls.distAt(puffs.x[i], puffs.y[i]) + 0.3 * size);
      const reach = Math.max(radius[i], LEAST_PIXELS / zoom) * REACH;
      const wide = Math.min(puffs.x[i] + reach, x + halfWidth) - Math.max(puffs.x[i] - reach, x - halfWidth);
      const high = Math.min(puffs.y[i] + reach, y + halfHeight) - Math.max(puffs.y[i] - reach, y - halfHeight);
      if (wide <= 0 || high <= 0 || opacity[i] <= LEAST_OPACITY) {
        opacity[i] = 0;
        continue;
      }
      const screens = (wide * high * zoom * zoom * DISC) / pixels;
      if (puffs.kind[i] === PUFF_KIND.FIRE) this.lastFireCover += screens;
      else this.lastCover += screens;
    }
  }

  /**
   * Stages the flames, or else the smoke and dust, as records from `first` on, and returns their number. Below 1,
   * `keep` is the share of them that stays; the others leave their strength to it.
   */
  private pack(fire: boolean, keep: number, first: number): number {
    const { puffs, data, radius, opacity, lit, light } = this;
    let to = first * PUFF_FLOATS;
    for (let i = 0; i < puffs.n; i++) {
      if (opacity[i] === 0 || (puffs.kind[i] === PUFF_KIND.FIRE) !== fire) continue;
      // Told by the seed, so that the same puffs stay from picture to picture.
      if (keep < 1 && (puffs.seed[i] * 7.31 + 0.17) % 1 >= keep) continue;
      lit.fill(0);
      if (light && light.count > 0 && !fire) light.at(puffs.x[i], puffs.y[i], radius[i], lit);
      data[to++] = puffs.x[i];
      data[to++] = puffs.y[i];
      data[to++] = radius[i];
      data[to++] = keep < 1 ? strengthened(opacity[i], keep, fire) : opacity[i];
      data[to++] = puffs.age[i];
      data[to++] = puffs.seed[i];
      data[to++] = this.heatOf(i);
      data[to++] = fire ? 2.5 * puffs.spin[i] : puffs.spin[i];
      data[to++] = Math.min(1.6, puffs.red[i] * (1 + lit[0]));
      data[to++] = Math.min(1.6, puffs.green[i] * (1 + lit[1]));
      data[to++] = Math.min(1.6, puffs.blue[i] * (1 + lit[2]));
      data[to++] = puffs.age[i] / puffs.life[i];
    }
    return to / PUFF_FLOATS - first;
  }

  /** 0 to 1, and −1 for dust, which the shader draws softer. */
  private heatOf(i: number): number {
    const { kind, age, life, heat0 } = this.puffs;
    if (isDust(kind[i])) return -1;
    if (kind[i] === PUFF_KIND.FIRE) return Math.max(0, 1 - (age[i] / life[i]) ** 0.75);
    return heat0[i] * Math.exp(-age[i] / 0.35);
  }

  /** Keeps smoke out of the matter that the latest map shows. */
  private setWalls({ u, wallTexture }: Drawing): void {
    const { gl } = this;
    const { frame } = this.walls;
    gl.uniform1f(u.uWallOn, frame ? 1 : 0);
    useTexture(gl, 1, frame && wallTexture, u.uWalls);
    if (!frame) return;
    const { x0, y0, w, h, cell } = frame;
    gl.uniform4f(u.uWallBox, x0, y0, 1 / (w * cell), 1 / (h * cell));
    if (frame === this.wallsDrawn) return;
    this.wallsDrawn = frame;
    gl.pixelStorei(gl.UNPACK_ALIGNMENT, 1);
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.R8, w, h, 0, gl.RED, gl.UNSIGNED_BYTE, frame.data);
    gl.pixelStorei(gl.UNPACK_ALIGNMENT, 4);
  }
}

/** The strength of a puff when only the share `keep` of its neighbours is drawn. */
function strengthened(opacity: number, keep: number, fire: boolean): number {
  // The light of flames adds up; smoke lets through the product of what each puff lets through.
  return fire ? opacity / keep : 1 - (1 - Math.min(opacity, 0.98)) ** (1 / keep);
}

/** What the GPU needs for the puffs. */
function makeDrawing(gl: WebGL2RenderingContext, gpu: typeof DEFAULT_GUARD_SESSION) {
  const program = linkGuarded(gl, gpu, "smoke", SMOKE_SHADERS.main, UNIFORMS);
  const squares = new InstancedSquares(gl, gpu, "smoke", PUFF_FLOATS / 4, new InstanceRing(gl, 4096, 1.25));
  const noise = makeTexture(gl);
  gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA8, NOISE_SIZE, NOISE_SIZE, 0, gl.RGBA, gl.UNSIGNED_BYTE, makeSmokeNoise());
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_S, gl.REPEAT);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_T, gl.REPEAT);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR_MIPMAP_LINEAR);
  gl.generateMipmap(gl.TEXTURE_2D);
  const wallTexture = makeTexture(gl);
  gl.bindTexture(gl.TEXTURE_2D, null);
  return { ...program, squares, noise, wallTexture };
}
