// Draws the light of explosions: halos, and the embers and sparks that detonations and fires leave where they pass.

import { DEFAULT_GUARD_SESSION, linkGuarded } from "../gpu/gpuGuard";
import { InstancedSquares } from "../gpu/instancedSquares";
import { InstanceRing } from "../gpu/instanceRing";
import type { FlashFeed } from "../particles/particleLayer";
import { FLASH_SHADERS } from "../shaders/flash";
import { type Camera2D, PLACE_UNIFORMS, setPlace } from "../view";
import { BlastFronts, type FrontScene } from "./blastFronts";
import type { FadingRing } from "./fadingRing";
import { Flashes, type FlashLight, haloRadius } from "./flashes";

/** Flashes that light up particles, and how far: a share of their halo. */
const MOST_LIT = 4;
const LIT_SHARE = 0.35;
/** Brightness of embers and sparks. */
const FRONT_GAIN = 0.72;
/** Wall time whose way a spark shows as a streak, s. */
const STREAK_TIME = 0.035;

const FRONT_UNIFORMS = [...PLACE_UNIFORMS, "uClock", "uTrail", "uH", "uGain"] as const;

type Drawing = ReturnType<typeof makeDrawing>;

/** `t` is the wall time in seconds throughout. */
export class FlashRenderer implements FrontScene {
  private readonly gl: WebGL2RenderingContext;
  /** Null when the guard has switched the programs off. */
  private readonly drawn: Drawing | null;
  private readonly flashes = new Flashes(this);
  private readonly fronts = new BlastFronts(this);
  private lastDraw = 0;
  gain = 1;
  h = 0.001;
  sceneSize = 1;
  /** The brightest flashes, as they light up particles. */
  readonly particleFlashes: FlashFeed = { data: new Float32Array(4 * MOST_LIT), count: 0 };

  constructor(gl: WebGL2RenderingContext, gpu = DEFAULT_GUARD_SESSION) {
    this.gl = gl;
    this.drawn = gpu.rung("flash") === "off" ? null : makeDrawing(gl, gpu);
  }

  /** Whether anything changes: sparks stand still while the simulation is paused. */
  get active(): boolean {
    const { embers, sparks, pace } = this.fronts;
    return this.flashes.count > 0 || embers.count > 0 || (sparks.count > 0 && pace.runsAt(this.lastDraw));
  }

  clear(): void {
    this.flashes.clear();
    this.fronts.clear();
    this.particleFlashes.count = 0;
  }

  /**
   * Takes a frame's events, the reaction energy that the run has released so far (J) and its simulated time. Flashes
   * closer together than `mergeDist` are one.
   */
  feed(events: Float32Array, reactionEnergy: number, t: number, mergeDist: number, simTime: number): void {
    this.fronts.feed(events, t, simTime);
    this.flashes.feed(events, reactionEnergy, t, mergeDist);
  }

  /** Finds out what shines now; particles lie relative to (`ox`, `oy`). */
  update(camera: Camera2D, ox: number, oy: number, t: number): void {
    this.lastDraw = t;
    this.fronts.embers.expire(t);
    this.flashes.expire(t);
    const lit = this.flashes.visible(t).slice(0, MOST_LIT);
    const { particleFlashes } = this;
    lit.forEach((flash, k) => {
      const radius = (LIT_SHARE * haloRadius(flash, camera)) / camera.zoom;
      particleFlashes.data.set([flash.x - ox, flash.y - oy, radius, flash.level], 4 * k);
    });
    particleFlashes.count = lit.length;
  }

  /** The strong flashes, brightest first. */
  lights(t: number): FlashLight[] {
    return this.flashes.lights(t);
  }

  draw(camera: Camera2D, t: number): void {
    const { drawn } = this;
    if (!drawn || !(this.gain > 0)) return;
    this.drawFronts(drawn, camera, t);
    this.drawHalos(drawn, camera, t);
  }

  private drawFronts({ front, embers, sparks }: Drawing, camera: Camera2D, t: number): void {
    const { gl, fronts } = this;
    gl.useProgram(front.program);
    setPlace(gl, front.u, camera);
    gl.uniform1f(front.u.uTrail, fronts.pace.rate * STREAK_TIME);
    gl.uniform1f(front.u.uH, this.h);
    gl.uniform1f(front.u.uGain, this.gain * FRONT_GAIN);
    const drawPoints = (ring: FadingRing, squares: InstancedSquares, now: number) => {
      if (ring.count === 0) return;
      const added = ring.takeAdded();
      if (added) squares.upload(added);
      gl.uniform1f(front.u.uClock, ring.clockAt(now));
      squares.addLight(ring.count);
    };
    drawPoints(fronts.embers, embers, t);
    drawPoints(fronts.sparks, sparks, fronts.pace.simNow);
  }

  private drawHalos({ halo, halos }: Drawing, camera: Camera2D, t: number): void {
    const records = this.flashes
      .visible(t)
      .flatMap((flash) => [flash.x, flash.y, haloRadius(flash, camera), flash.level]);
    if (records.length === 0) return;
    halos.upload(Float32Array.from(records));
    this.gl.useProgram(halo.program);
    setPlace(this.gl, halo.u, camera);
    halos.addLight(records.length / 4);
  }
}

/** What the GPU needs. Both programs have one guarded name, but the guard watches the first draw of each. */
function makeDrawing(gl: WebGL2RenderingContext, gpu: typeof DEFAULT_GUARD_SESSION) {
  const squares = (attributes: number, bytes: number, variant?: string) =>
    new InstancedSquares(gl, gpu, "flash", attributes, new InstanceRing(gl, bytes), variant);
  return {
    halo: linkGuarded(gl, gpu, "flash", FLASH_SHADERS.main, PLACE_UNIFORMS),
    front: linkGuarded(gl, gpu, "flash", FLASH_SHADERS.front, FRONT_UNIFORMS),
    halos: squares(1, 1024),
    embers: squares(2, 4096, "front"),
    sparks: squares(2, 6144, "front"),
  };
}
