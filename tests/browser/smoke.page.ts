// Stages smoke, fire and dust: the cloud of every explosive, and a charge that goes off in a room.

import { GpuGuardSession } from "../../src/render/gpu/gpuGuard";
import { BASE_GUARD_LEVELS, GUARD_RUNGS, type GuardRung } from "../../src/render/gpu/guardLevels";
import { ParticleRenderer } from "../../src/render/particles/particleLayer";
import { SmokeRenderer } from "../../src/render/smoke/smokeLayer";
import { PUFF_KIND } from "../../src/render/smoke/smokePuffs";
import { drawnWalls, type WallDrawing } from "../../src/render/smoke/testWalls";
import type { Scene, Shape } from "../../src/scene/sceneTypes";
import { SIM_EVENT } from "../../src/sim/state/codes";
import { materialIndex } from "../../src/sim/state/materials/materials";
import { SeededRandom } from "../../src/sim/state/random";
import type { SimFrame } from "../../src/sim/world/protocol";
import { WorkerHandler } from "../../src/sim/world/worker/workerHandler";
import { RenderStage } from "./renderStage";

/** Seconds between two pictures on the display. */
const DISPLAY_STEP = 1 / 60;

function smokeLayer(stage: RenderStage, sceneSize: number): SmokeRenderer {
  const smoke = new SmokeRenderer(stage.gl);
  smoke.random = new SeededRandom(7);
  smoke.sceneSize = sceneSize;
  return smoke;
}

const FIELDS = ["x", "r0", "rMax", "age", "life", "seed", "heat0", "dens", "red", "green", "blue"] as const;

/** A puff that lives for 10 s. */
export interface Puff {
  readonly kind: keyof typeof PUFF_KIND;
  readonly x?: number;
  /** Its radius, at first and as it grows on, m. */
  readonly size: number;
  /** s */
  readonly age: number;
  readonly seed?: number;
  readonly dens: number;
}

export interface Staging {
  readonly puffs: readonly Puff[];
  /** What the player sets on the layer. */
  readonly settings?: Partial<Pick<SmokeRenderer, "gain" | "budget" | "sceneSize">>;
  /** Light from an explosion, the same everywhere. */
  readonly light?: number;
  readonly walls?: WallDrawing;
}

/** Draws white puffs, hot inside, in a view of 2 m by 2 m and 200 by 200 pixels around the origin. */
function look(stage: RenderStage, layer: SmokeRenderer, { puffs, settings, light, walls }: Staging) {
  const { gl } = stage;
  layer.clear();
  Object.assign(layer, { gain: 1, budget: 1, sceneSize: 0 }, settings);
  layer.light = light === undefined ? null : { count: 1, at: (_x, _y, _edge, rgb) => rgb.fill(light) };
  if (walls) layer.feed(new Float32Array(0), null, drawnWalls(walls), 0);
  for (const { kind, x = 0, size, age, seed = 0, dens } of puffs) {
    const all = { x, r0: size, rMax: size, age, life: 10, seed, heat0: 1, dens, red: 1, green: 1, blue: 1 };
    const i = layer.puffs.n++;
    layer.puffs.kind[i] = PUFF_KIND[kind];
    for (const name of FIELDS) layer.puffs[name][i] = all[name];
  }
  const sent: Float32Array[] = [];
  const bufferSubData = gl.bufferSubData.bind(gl);
  gl.bufferSubData = (target: GLenum, offset: GLintptr, data: Float32Array) => {
    sent.push(data.slice());
    bufferSubData(target, offset, data);
  };
  stage.begin();
  layer.draw(stage.camera(0, 0, 2));
  gl.bufferSubData = bufferSubData;
  const [colour, glow] = [stage.pixels(0), stage.pixels(1)];
  const pixel = (bytes: Uint8Array, x: number) => [...bytes.subarray(4 * (100 * 200 + x), 4 * (100 * 200 + x + 1))];
  const floats = [...(sent[0] ?? [])];
  return {
    /** The records that were drawn: centre, radius, strength; age, seed, heat, spin; colour and share of life. */
    records: Array.from({ length: floats.length / 12 }, (_, k) => floats.slice(12 * k, 12 * k + 12)),
    cover: [layer.lastCover, layer.lastFireCover],
    /** A quarter of the way from the left, in the middle, and a quarter from the right. */
    colour: [50, 100, 150].map((x) => pixel(colour, x)),
    glow: [50, 100, 150].map((x) => pixel(glow, x)),
    gpuErrors: stage.gpuErrors(),
  };
}

export type Look = ReturnType<typeof look>;

/** Draws each staging, with the smoke program at a rung of the guard. */
export function looks({ rung, stagings }: { rung: GuardRung; stagings: readonly Staging[] }): Look[] {
  const stage = new RenderStage(200, 200);
  const levels = { ...BASE_GUARD_LEVELS, smoke: GUARD_RUNGS.smoke.indexOf(rung) };
  const layer = new SmokeRenderer(stage.gl, new GpuGuardSession(levels));
  return stagings.map((staging) => look(stage, layer, staging));
}

const EXPLOSIVES = [
  ...["tnt", "comp_b", "explosive_d", "hesh_filler", "era_explosive", "c4"],
  ...["rdx", "petn", "anfo", "propellant", "black_powder", "thermite", "detonator"],
];

function rect(x: number, y: number, w: number, h: number, material: string): Shape {
  return { geom: { kind: "rect", x, y, w, h }, fill: { type: "material", material } };
}

/** A ball sets off a charge on the floor of a room with a hole in its ceiling. */
const ROOM: Scene = {
  id: "room",
  name: "Room",
  h: 0.02,
  gravity: 9.81,
  bodies: [
    {
      id: "walls",
      kind: "target",
      position: [0, 0],
      anchor: { bottom: 0.05 },
      shapes: [
        rect(0, -0.1, 4, 0.2, "concrete"),
        rect(-1.5, 0.9, 0.2, 1.8, "brick"),
        rect(1.5, 0.9, 0.2, 1.8, "brick"),
        rect(-0.9, 1.9, 1.4, 0.2, "concrete"),
        rect(1, 1.9, 1.2, 0.2, "concrete"),
      ],
    },
    { id: "charge", kind: "target", position: [-0.3, 0.12], shapes: [rect(0, 0, 0.24, 0.2, "tnt")] },
    {
      id: "ball",
      kind: "projectile",
      position: [-0.3, 0.36],
      velocity: [0, -2500],
      shapes: [{ geom: { kind: "circle", x: 0, y: 0, r: 0.05 }, fill: { type: "material", material: "steel_mild" } }],
    },
  ],
};

/** Plays a scene frame by frame at a fixed share of real time. */
function* play(scene: Scene, speed: number): Generator<SimFrame> {
  let frame: SimFrame | null = null;
  const handler = new WorkerHandler((reply) => {
    if (reply.type === "frame") frame = reply;
  });
  handler.handle({ type: "load", scene });
  handler.handle({ type: "setSpeed", mode: "manual", manualSpeed: speed });
  handler.handle({ type: "play" });
  for (let wallNow = 0; ; wallNow += 1000 * DISPLAY_STEP) {
    handler.handle({
      ...{ type: "tick", wallDt: 1000 * DISPLAY_STEP, wallNow, originX: 0, originY: 0 },
      ...{ budgetMs: Infinity, maxSubsteps: Infinity, buffer: null, bufferStamp: -1, bufferEpoch: -1 },
      ...{ gen: 0, readings: false, exact: true, view: null, blur: 0 },
    });
    if (frame) yield frame;
  }
}

/** The clouds at four ages, and the room at five moments, as addresses of PNGs. */
export async function stageFrames(): Promise<Record<string, string>> {
  const frames: Record<string, string> = {};
  const stage = new RenderStage(1200, 800);
  const clouds = smokeLayer(stage, 1.6);
  const events = EXPLOSIVES.flatMap((id, k) => {
    const area = 0.03;
    return [SIM_EVENT.SMOKE, (k % 5) - 2, Math.floor(k / 5), 100 * materialIndex(id) + Math.log10(area) + 20];
  });
  clouds.feed(Float32Array.from(events), null, null, 0);
  for (let step = 1; step <= 240; step++) {
    clouds.advance(DISPLAY_STEP);
    if (![6, 30, 90, 240].includes(step)) continue;
    stage.begin();
    clouds.draw(stage.camera(0, 1.2, 5));
    frames[`clouds-${(step * DISPLAY_STEP).toFixed(1)}-s`] = await stage.png();
  }

  const smoke = smokeLayer(stage, 4.4);
  smoke.h = ROOM.h;
  const particles = new ParticleRenderer(stage.gl);
  particles.radius = 0.9 * ROOM.h;
  const camera = stage.camera(0, 1, 4.6);
  let step = 0;
  for (const frame of play(ROOM, 0.0017)) {
    step++;
    smoke.feed(frame.events, frame.gas, frame.smokeWalls, frame.simTime);
    smoke.advance(DISPLAY_STEP);
    if ([10, 25, 60, 150, 300].includes(step)) {
      particles.upload(frame.buffer, frame.count);
      stage.begin();
      particles.draw(camera, 0, 0, 1);
      smoke.draw(camera);
      frames[`room-${(step * DISPLAY_STEP).toFixed(1)}-s`] = await stage.png();
    }
    if (step === 300) break;
  }
  return frames;
}
