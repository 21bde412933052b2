// Stages particles: one by one, in blocks of every look, and as a simulated shot leaves them.

import { GpuGuardSession } from "../../src/render/gpu/gpuGuard";
import { BASE_GUARD_LEVELS, GUARD_RUNGS, type GuardRung } from "../../src/render/gpu/guardLevels";
import { ParticleRenderer } from "../../src/render/particles/particleLayer";
import type { Scene } from "../../src/scene/sceneTypes";
import { PARTICLE_FLAGS } from "../../src/sim/state/codes";
import { materialIndex } from "../../src/sim/state/materials/materials";
import { hash3 } from "../../src/sim/state/random";
import { SimWorld } from "../../src/sim/world/SimWorld";
import { RenderFill, speedCode } from "../../src/sim/world/worker/renderFill";
import { RenderStage } from "./renderStage";

const { ALIVE, LIQUID, BURNING } = PARTICLE_FLAGS;

export interface Particle {
  readonly x?: number;
  readonly y?: number;
  readonly material: string | number;
  readonly flags?: number;
  readonly kelvin?: number;
  readonly damage?: number;
  readonly bonds?: number;
  readonly reacting?: boolean;
  /** m/s */
  readonly speed?: number;
  /** rad */
  readonly heading?: number;
  /** 0 to 255 */
  readonly seed?: number;
}

export function recordsOf(particles: readonly Particle[]): ArrayBuffer {
  const buffer = new ArrayBuffer(16 * particles.length);
  const floats = new Float32Array(buffer);
  const words = new Uint32Array(buffer);
  particles.forEach((particle, k) => {
    const {
      x = 0,
      y = 0,
      flags = ALIVE,
      kelvin = 293,
      damage = 0,
      bonds = 6,
      speed = 0,
      heading,
      seed = 128,
    } = particle;
    const material = typeof particle.material === "string" ? materialIndex(particle.material) : particle.material;
    const turn = heading === undefined ? 0 : Math.round(((heading + Math.PI) / (2 * Math.PI)) * 255) || 255;
    const reacts = particle.reacting ? 1 : 0;
    floats.set([x, y], 4 * k);
    words[4 * k + 2] = material | (Math.floor(15 * damage) << 8) | (bonds << 12) | (reacts << 15) | (kelvin << 16);
    words[4 * k + 3] = flags | (seed << 8) | (turn << 16) | (speedCode(speed) << 24);
  });
  return buffer;
}

/** What the player sets on the layer. */
export type LayerSettings = Partial<
  Pick<ParticleRenderer, "viewMode" | "blurDt" | "farBox" | "farGone" | "time" | "emissive" | "radius">
>;

function layerAt(stage: RenderStage, rung: GuardRung, settings: LayerSettings = {}): ParticleRenderer {
  const levels = { ...BASE_GUARD_LEVELS, particle: GUARD_RUNGS.particle.indexOf(rung) };
  return Object.assign(new ParticleRenderer(stage.gl, new GpuGuardSession(levels)), settings);
}

/** Two explosions whose light reaches `distance` far in each quarter of the directions, counted from the right up. */
function lightWith(stage: RenderStage, distance: (quarter: number) => number, pos: Float32Array) {
  const { gl } = stage;
  const bins = 512;
  const distances = Float32Array.from({ length: 2 * bins }, (_, k) => distance(Math.floor((k % bins) / 128)));
  const tex = gl.createTexture();
  gl.bindTexture(gl.TEXTURE_2D, tex);
  gl.texImage2D(gl.TEXTURE_2D, 0, gl.R32F, bins, 2, 0, gl.RED, gl.FLOAT, distances);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.NEAREST);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MAG_FILTER, gl.NEAREST);
  return { tex, count: 2, pos, col: Float32Array.of(1, 0.8, 0.5, 0.002, 0.4, 0.6, 1, 0.002) };
}

/** A flash at the corner, and explosions near the middle that shine past the edge of a wall. */
function lightUp(stage: RenderStage, layer: ParticleRenderer): void {
  const pos = Float32Array.of(0.04, 0.028, 0.02, 3, 0, 0, 0.02, 1);
  layer.light = lightWith(stage, (quarter) => (quarter < 2 ? 1 : 0.03), pos);
  layer.flash = { data: new Float32Array(16), count: 1 };
  layer.flash.data.set([0.075, 0.005, 0.03, 1]);
}

/** A block of particles in lattice order. */
function block(x0: number, y0: number, look: Particle): Particle[] {
  const h = 0.001;
  return Array.from({ length: 144 }, (_, k) => {
    const row = Math.floor(k / 12);
    return { seed: hash3(k, 0, 1) & 255, ...look, x: x0 + h * ((k % 12) + 0.5 * (row % 2)), y: y0 + 0.866 * h * row };
  });
}

const LOOKS: readonly Particle[] = [
  { material: "steel_rha" },
  { material: "steel_rha", damage: 1 },
  { material: "steel_rha", kelvin: 800 },
  { material: "steel_rha", kelvin: 1300 },
  { material: "steel_rha", kelvin: 3500 },
  { material: "water", flags: ALIVE | LIQUID },
  { material: "wood_oak", flags: ALIVE | BURNING, kelvin: 900 },
  { material: "tnt", reacting: true },
  { material: "u235", reacting: true },
  { material: 200 },
  { material: "gold" },
  { material: "diamond" },
  { material: "diamond", damage: 0.3, bonds: 4 },
  { material: "napalm", flags: ALIVE | LIQUID },
  { material: "napalm", flags: ALIVE | LIQUID | BURNING, kelvin: 1100, bonds: 0 },
  { material: "varnium" },
  { material: "kinetium" },
  { material: "bedrock" },
  { material: "aegis_metal" },
  { material: "steel_mild", kelvin: 1500, bonds: 0, speed: 90, heading: 0.5 },
];

/** A layer that holds a block of each look, five to a row. */
function layerOfLooks(stage: RenderStage, rung: GuardRung): ParticleRenderer {
  const particles = LOOKS.flatMap((look, k) => block(0.016 * (k % 5), 0.016 * Math.floor(k / 5), look));
  const layer = layerAt(stage, rung, { radius: 0.0009, time: 2.3 });
  layer.kinetic.set([0.022, 0.053, 0.02, 0.8]);
  layer.upload(recordsOf(particles), particles.length);
  return layer;
}

function drawLooks(stage: RenderStage, layer: ParticleRenderer): void {
  stage.begin();
  layer.draw(stage.camera(0.038, 0.031, 0.085), 0, 0, 1);
}

/** The greatest difference between the full and the safe program over all looks, for each kind of view. */
export function compareVariants() {
  const stage = new RenderStage(600, 480);
  const layers = [layerOfLooks(stage, "main"), layerOfLooks(stage, "safe")];
  const difference = () => {
    const [main, safe] = layers.map((layer) => {
      drawLooks(stage, layer);
      return [...stage.pixels(0), ...stage.pixels(1)];
    });
    return main.reduce((most, byte, k) => Math.max(most, Math.abs(byte - safe[k])), 0);
  };
  const differences: number[] = [];
  for (const viewMode of [1, 2, 3, 4, 5, 0]) {
    for (const layer of layers) layer.viewMode = viewMode;
    differences.push(difference());
  }
  for (const layer of layers) lightUp(stage, layer);
  differences.push(difference());
  for (const layer of layers) layer.blurDt = 1e-4;
  differences.push(difference());
  return { differences, gpuErrors: stage.gpuErrors() };
}

/** How one particle looks that is 20 pixels in radius: colour and glow at its centre, and the box it fills. */
export function lookAt({ rung, cases }: { rung: GuardRung; cases: readonly [Particle, LayerSettings][] }) {
  const stage = new RenderStage(256, 256);
  const layer = layerAt(stage, rung);
  layer.setMaterials([]);
  const looks = cases.map(([particle, settings]) => {
    Object.assign(layer, { radius: 0.02, viewMode: 0, blurDt: 0, farBox: null }, settings);
    layer.upload(recordsOf([particle]), 1);
    stage.begin();
    // Off by half a pixel: the particle's centre lies on that of a pixel.
    layer.draw({ ...stage.camera(-0.0005, -0.0005, 0.256), zoom: 1000 }, 0, 0, 1);
    const [colour, glow] = [stage.pixels(0), stage.pixels(1)];
    const centre = 4 * (128 * 256 + 128);
    return {
      colour: [...colour.subarray(centre, centre + 4)],
      glow: [...glow.subarray(centre, centre + 4)],
      box: boxOf(colour),
    };
  });
  return { looks, gpuErrors: stage.gpuErrors() };
}

/** How far the picture reaches left, right, down and up from its centre, in pixels. */
function boxOf(pixels: Uint8Array): number[] {
  const box = [0, 0, 0, 0];
  for (let k = 0; k < pixels.length / 4; k++) {
    if (pixels[4 * k + 3] === 0) continue;
    const x = (k % 256) - 128;
    const y = Math.floor(k / 256) - 128;
    box[0] = Math.max(box[0], -x);
    box[1] = Math.max(box[1], x);
    box[2] = Math.max(box[2], -y);
    box[3] = Math.max(box[3], y);
  }
  return box;
}

/** The brightness of four particles around an explosion while something stands before one of them. */
export function shadows() {
  const stage = new RenderStage(64, 64);
  const layer = layerAt(stage, "main", { radius: 0.1 });
  layer.setMaterials([]);
  const places = [
    [1, 1],
    [-1, 1],
    [-1, -1],
    [1, -1],
  ];
  const particles = places.map(([x, y]) => ({ x, y, material: "steel_mild" }));
  layer.upload(recordsOf(particles), particles.length);
  return places.map((_, blocked) => {
    layer.light = lightWith(
      stage,
      (direction) => (direction === blocked ? 0.2 : 9),
      Float32Array.of(0, 0, 2, 1, 0, 0, 0, 0),
    );
    stage.begin();
    layer.draw(stage.camera(0, 0, 4), 0, 0, 1);
    const glow = stage.pixels(1);
    return places.map(([x, y]) => glow[4 * (64 * (32 + 16 * y) + 32 + 16 * x)] > 0);
  });
}

/** What a layer does on a driver that refuses the program with finishes, and which level the next start gets. */
export function refuseFinishes() {
  const stage = new RenderStage(64, 64);
  const { gl } = stage;
  const shaderSource = gl.shaderSource.bind(gl);
  gl.shaderSource = (shader, source) => shaderSource(shader, source.includes("#define FX") ? "refused" : source);
  let saved = "";
  const save = (text: string) => {
    saved = text;
  };
  const bridge = { state: () => "", mark: () => {}, save };
  const state = { v: 1, sig: "", lv: {}, strike: {}, ok: {}, h: {} } as const;
  const layer = new ParticleRenderer(gl, new GpuGuardSession(BASE_GUARD_LEVELS, bridge, { ...state }));
  layer.setMaterials([materialIndex("gold")]);
  layer.upload(recordsOf([{ material: "gold" }]), 1);
  stage.begin();
  layer.draw(stage.camera(0, 0, 0.001), 0, 0, 1);
  return {
    variant: layer.variant,
    drawn: stage.pixels(0).some((byte) => byte > 0),
    saved,
    gpuErrors: stage.gpuErrors(),
  };
}

/** From which speed on a particle needs a heading: for a frame of 1/60 s, and without streaks. */
export function headingSpeeds(): number[] {
  const stage = new RenderStage(64, 64);
  const layer = layerAt(stage, "basic", { radius: 0.001 });
  return [1 / 60, 0].map((blurDt) => {
    layer.blurDt = blurDt;
    return layer.blurMinSpeed({ ...stage.camera(0, 0, 1), zoom: 2000 });
  });
}

/** The program in use as scenes with and without finishes follow each other. */
export function changeScenes() {
  const stage = new RenderStage(64, 64);
  const layer = layerAt(stage, "main");
  const gold = recordsOf([{ material: "gold" }]);
  const variants: Record<string, string> = {};
  layer.setMaterials([materialIndex("gold")]);
  variants["gold loaded"] = layer.variant;
  layer.upload(gold, 1);
  layer.setMaterials([materialIndex("steel_rha")]);
  variants["steel loaded, gold still shown"] = layer.variant;
  layer.upload(gold, 1);
  variants["steel shown"] = layer.variant;
  layer.setMaterials(null);
  variants["an unknown scene loaded"] = layer.variant;
  return variants;
}

/** A tungsten rod on its way through a plate into a fuel tank. */
const SHOT: Scene = {
  id: "shot",
  name: "Shot",
  h: 0.0007,
  bodies: [
    {
      id: "plate",
      kind: "target",
      position: [0, 0],
      anchor: { top: 0.004, bottom: 0.004 },
      shapes: [
        { geom: { kind: "rect", x: 0, y: 0, w: 0.02, h: 0.09 }, fill: { type: "material", material: "steel_rha" } },
        { geom: { kind: "rect", x: 0.04, y: 0, w: 0.04, h: 0.05 }, fill: { type: "material", material: "gasoline" } },
      ],
    },
    {
      id: "rod",
      kind: "projectile",
      position: [-0.045, 0.002],
      velocity: [1600, 0],
      shapes: [
        {
          geom: { kind: "capsule", x1: -0.03, y1: 0, x2: 0.03, y2: 0, r: 0.003 },
          fill: { type: "material", material: "tungsten" },
        },
      ],
    },
  ],
};

/** Every look in every variant and view, and three moments of a shot, as addresses of PNGs. */
export async function stageFrames(): Promise<Record<string, string>> {
  const frames: Record<string, string> = {};
  const stage = new RenderStage(1200, 960);
  for (const rung of ["basic", "safe", "main"] as const) {
    const looks = layerOfLooks(stage, rung);
    drawLooks(stage, looks);
    frames[`looks-${rung}`] = await stage.png();
    if (rung !== "main") continue;
    for (const viewMode of [1, 2, 3, 5]) {
      looks.viewMode = viewMode;
      drawLooks(stage, looks);
      frames[`view-${viewMode}`] = await stage.png();
    }
    looks.viewMode = 0;
    lightUp(stage, looks);
    drawLooks(stage, looks);
    frames.lit = await stage.png();
  }

  const world = new SimWorld();
  const info = world.load(SHOT);
  const fill = new RenderFill(world);
  const layer = layerAt(stage, "main", { radius: 0.9 * info.h, farBox: info.bounds, farGone: 0 });
  layer.setMaterials(info.materials);
  const camera = stage.camera(0.01, 0, 0.17);
  for (const microseconds of [10, 30, 60]) {
    const from = world.time.simTime;
    while (world.time.simTime < microseconds * 1e-6) world.substep();
    layer.blurDt = Math.min(2e-6, world.time.simTime - from);
    fill.setBlurSpeed(layer.blurMinSpeed(camera));
    const buffer = new ArrayBuffer(16 * info.particleCount);
    if (world.state) fill.fill(world.state, buffer, 0, 0);
    layer.upload(buffer, info.particleCount);
    stage.begin();
    layer.draw(camera, 0, 0, 1);
    frames[`shot-${microseconds}-µs`] = await stage.png();
  }
  return frames;
}
