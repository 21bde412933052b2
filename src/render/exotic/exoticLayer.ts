// Draws imaginary physics: black holes and what they swallow, dense matter, beams, bursts, fields, warp and vacuum
// bubbles, and their sparks.
import { EXOTIC_RECORD_SIZE, KINETIC_KIND } from "../../sim/processes/exotic/exoticKinds";
import type { PictureLayer } from "../compositor/postFx";
import { FullscreenTriangle } from "../gpu/fullscreen";
import {
  DEFAULT_GUARD_SESSION,
  drawsInSoftware,
  type GpuGuardSession,
  linkGuarded,
  type Program,
} from "../gpu/gpuGuard";
import { InstancedSquares } from "../gpu/instancedSquares";
import { InstanceRing } from "../gpu/instanceRing";
import { useTexture } from "../gpu/textures";
import { BEAM_SHADERS } from "../shaders/beam";
import { EXOTIC_SHADERS, exoticShadersFor } from "../shaders/exotic";
import { type Camera2D, PLACE_UNIFORMS, setPlace } from "../view";
import { AccretionStreaks } from "./accretionStreaks";
import { ExoticItems } from "./exoticItems";
import { ExoticSparks } from "./exoticSparks";
import { BEAM_FLOATS } from "./sparkPool";

/** Shaders get the clock modulo this, s: their waves need its fractions. */
const CLOCK_PERIOD = 3600;

const SCREEN_UNIFORMS = ["uScene", "uCenter", "uZoomPx", "uViewport", "uTime", "uCount", "uA", "uB"] as const;

/**
 * Finds the strongest charge of a kinetic absorber in a frame: its place relative to the frame's origin, its reach in
 * metres and its level, or four zeros.
 */
export function readKineticCharge(records: Float32Array | null, out: Float32Array): void {
  out.fill(0);
  if (!records) return;
  for (let at = 0; at < records.length; at += EXOTIC_RECORD_SIZE) {
    if (records[at] !== KINETIC_KIND.CHARGE) continue;
    const [x, y, side, level] = records.subarray(at + 1, at + 5);
    if (level > out[3]) out.set([x, y, 1.5 * side, level]);
  }
}

/** The program of beams and sparks with the squares that it draws. */
class Beams {
  private readonly gl: WebGL2RenderingContext;
  private readonly program: Program<(typeof PLACE_UNIFORMS)[number] | "uTime">;
  private readonly squares: InstancedSquares;

  constructor(gl: WebGL2RenderingContext, gpu: GpuGuardSession) {
    this.gl = gl;
    this.program = linkGuarded(gl, gpu, "beam", BEAM_SHADERS.main, [...PLACE_UNIFORMS, "uTime"]);
    this.squares = new InstancedSquares(gl, gpu, "beam", 2, new InstanceRing(gl, 4096, 1.25));
  }

  draw(records: Float32Array, camera: Camera2D, t: number): void {
    if (records.length === 0) return;
    const { gl, squares } = this;
    const { program, u } = this.program;
    squares.upload(records);
    gl.useProgram(program);
    setPlace(gl, u, camera);
    gl.uniform1f(u.uTime, t % CLOCK_PERIOD);
    squares.addLight(records.length / BEAM_FLOATS);
  }
}

type ScreenProgram = Program<(typeof SCREEN_UNIFORMS)[number]>;

/**
 * Programs for the effects of single pictures. A processor that draws goes through the code of every effect at every
 * pixel, whether it is shown or not: seconds a picture, where what is shown takes a fraction of one.
 */
class FittedPrograms {
  private readonly programs = new Map<string, ScreenProgram>();

  constructor(
    private readonly gl: WebGL2RenderingContext,
    private readonly gpu: GpuGuardSession,
  ) {}

  for({ types, count }: ExoticItems): ScreenProgram {
    const key = `${count} ${types}`;
    const known = this.programs.get(key);
    if (known) return known;
    const program = linkGuarded(this.gl, this.gpu, "exotic", exoticShadersFor(types, count), SCREEN_UNIFORMS);
    this.gpu.compiled();
    this.programs.set(key, program);
    return program;
  }
}

/** `t` is the wall time in seconds throughout. */
export class ExoticRenderer implements PictureLayer {
  private readonly gl: WebGL2RenderingContext;
  private readonly sparks = new ExoticSparks();
  private readonly items = new ExoticItems(this.sparks.random);
  // Each is missing when the guard has switched off its program or one before it.
  private readonly screen: ScreenProgram | null = null;
  private readonly streaks: AccretionStreaks | null = null;
  private readonly beams: Beams | null = null;
  /** Null where a graphics chip draws. */
  private readonly fitted: FittedPrograms | null;
  private readonly triangle: FullscreenTriangle;
  private lastTime = 0;
  /** The clock of sparks and swallowed matter, s: it stands still in a pause. */
  private played = 0;
  private playing = false;
  /** Spacing of the lattice, m. */
  h = 0.001;

  constructor(gl: WebGL2RenderingContext, gpu = DEFAULT_GUARD_SESSION, inSoftware = drawsInSoftware(gl)) {
    this.gl = gl;
    this.triangle = new FullscreenTriangle(gl, gpu);
    this.fitted = inSoftware ? new FittedPrograms(gl, gpu) : null;
    if (gpu.rung("exotic") === "off") return;
    this.screen = linkGuarded(gl, gpu, "exotic", EXOTIC_SHADERS.main, SCREEN_UNIFORMS);
    if (gpu.rung("accretion") === "off") return;
    this.streaks = new AccretionStreaks(gl, gpu);
    if (gpu.rung("beam") === "off") return;
    this.beams = new Beams(gl, gpu);
  }

  /** Whether the finished picture has to go through `draw`. */
  get active(): boolean {
    return this.screen !== null && this.items.count > 0;
  }

  /** Whether something moves though no frame comes. */
  get streaming(): boolean {
    const { sparks, streaks, items, playing, played } = this;
    return sparks.beaming || items.moving || (playing && (sparks.flying || (streaks?.liveAt(played) ?? false)));
  }

  clear(): void {
    this.items.clear();
    this.sparks.clear();
    this.streaks?.clear();
  }

  /** Takes a frame's records, relative to (`ox`, `oy`); null when nothing exotic is left. */
  upload(records: Float32Array | null, ox: number, oy: number, t: number): void {
    this.lastTime = t;
    if (records) this.streaks?.upload(records, ox, oy, this.played, this.h);
    else this.streaks?.clear();
    this.sparks.upload(records, ox, oy);
    this.items.upload(records, ox, oy, t);
  }

  /** Lets sparks and swallowed matter fly on for `dt` seconds, 0 in a pause. */
  advance(dt: number): void {
    this.playing = dt > 0;
    this.played += dt;
  }

  /** Draws what belongs to the scene: beams, sparks and the matter that holes swallow. */
  drawStreams(camera: Camera2D, t: number): void {
    this.sparks.step(camera, this.played, this.items);
    this.beams?.draw(this.sparks.write(this.items.pace), camera, t);
    this.streaks?.draw(camera, this.played);
  }

  /** Lets the effects on the screen go on. */
  tick(t: number): void {
    if (t > this.lastTime) this.items.write(t);
    this.lastTime = t;
  }

  /** Draws the screen from the finished picture. */
  draw(picture: WebGLTexture, camera: Camera2D, pixelRatio: number, width: number, height: number): void {
    const { gl, items, screen } = this;
    if (!screen) return;
    const { program, u } = this.fitted?.for(items) ?? screen;
    gl.useProgram(program);
    useTexture(gl, 0, picture, u.uScene);
    gl.uniform2f(u.uCenter, camera.x, camera.y);
    gl.uniform1f(u.uZoomPx, camera.zoom * pixelRatio);
    gl.uniform2f(u.uViewport, width, height);
    gl.uniform1f(u.uTime, this.lastTime % CLOCK_PERIOD);
    gl.uniform1i(u.uCount, items.count);
    gl.uniform4fv(u.uA, items.a);
    gl.uniform4fv(u.uB, items.b);
    this.triangle.draw("exotic");
  }
}
