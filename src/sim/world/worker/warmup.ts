// Runs small shots while the worker has nothing else to do: the browser then has fast code ready for the first real one.
import type { Scene, SceneBody, Shape, ShapeGeom } from "../../../scene/sceneTypes";
import type { SimFrame, TickRequest } from "../protocol";
import { SimWorld } from "../SimWorld";
import { FrameBuilder } from "./frames";
import type { SlicedWork } from "./slicedWork";

/** Substeps of each shot, and how many of them go into one frame. */
const SUBSTEPS = 140;
const PER_FRAME = 2;

function part(material: string, geom: ShapeGeom, z = 0): Shape {
  return { geom, fill: { type: "material", material }, z };
}

function rect(x: number, y: number, w: number, h: number): ShapeGeom {
  return { kind: "rect", x, y, w, h };
}

/** A rod that lies along x with its middle at the origin; `half` reaches from there to the centre of an end. */
function capsule(half: number, r: number): ShapeGeom {
  return { kind: "capsule", x1: -half, y1: 0, x2: half, y2: 0, r };
}

/** A target held at its top and bottom, and a shot that flies at it from the left. */
function warmupScene(
  id: string,
  seed: number,
  h: number,
  target: { id: string; height: number; shapes: Shape[]; structuralDamping?: number },
  shot: { id: string; shape: Shape; x: number; speed: number },
): Scene {
  const { height, ...held } = target;
  const anchor = { top: 0.05 * height, bottom: 0.05 * height };
  const absorb = { top: 0.1 * height, bottom: 0.1 * height };
  const bodies: SceneBody[] = [
    { ...held, kind: "target", position: [0, 0], anchor, absorb },
    {
      id: shot.id,
      kind: "projectile",
      shapes: [shot.shape],
      position: [shot.x - h / 2, 0],
      velocity: [shot.speed, 0],
    },
  ];
  return { id, name: id, seed, h, gravity: 9.81, ground: null, bodies };
}

export const warmupScenes: readonly Scene[] = [
  warmupScene(
    "warm-metal",
    11,
    4e-4,
    { id: "plate", height: 0.05, shapes: [part("steel_hha", rect(0, 0, 0.008, 0.05))] },
    { id: "dart", shape: part("tungsten", capsule(0.006, 0.0018)), x: -0.0118, speed: 1500 },
  ),
  warmupScene(
    "warm-structure",
    12,
    6e-4,
    {
      id: "frame",
      height: 0.06,
      structuralDamping: 800,
      shapes: [
        part("al_5083", rect(0, 0, 0.006, 0.06)),
        part("alumina", rect(-0.005, 0, 0.004, 0.04)),
        part("steel_mild", rect(0.01, 0, 0.014, 0.004)),
      ],
    },
    { id: "ball", shape: part("steel_mild", { kind: "circle", x: 0, y: 0, r: 0.003 }), x: -0.01, speed: 900 },
  ),
  warmupScene(
    "warm-charge",
    13,
    7e-4,
    {
      id: "box",
      height: 0.022,
      shapes: [
        part("steel_mild", rect(0.0105, 0, 0.043, 0.022)),
        part("c4", rect(0, 0, 0.016, 0.016), 1),
        part("diesel", rect(0.0185, 0, 0.021, 0.016), 1),
      ],
    },
    { id: "round", shape: part("steel_hha", capsule(0.004, 0.002)), x: -0.017, speed: 1800 },
  ),
];

const TICK: TickRequest = {
  type: "tick",
  wallDt: 0,
  wallNow: 0,
  originX: 0,
  originY: 0,
  budgetMs: 50,
  maxSubsteps: PER_FRAME,
  buffer: null,
  bufferStamp: -1,
  bufferEpoch: -1,
  gen: 0,
  readings: true,
  exact: false,
  view: null,
  blur: 0,
};

/** Runs every shot for a moment, with all that a frame needs. */
export function* warmupRuns(): SlicedWork<void> {
  for (const scene of warmupScenes) {
    const world = new SimWorld();
    world.wasmWanted = false;
    world.load(scene);
    yield;
    const { state } = world;
    if (!state) continue;
    const frames = new FrameBuilder(world);
    let last: SimFrame | null = null;
    for (let substep = 1; substep <= SUBSTEPS; substep++) {
      world.substep();
      if (substep % PER_FRAME === 0) {
        // Returned as the page returns it, so that the next fill only brings it up to date.
        const returned = last && { buffer: last.buffer, bufferStamp: last.stamp, bufferEpoch: last.fillEpoch };
        const stepped = { substeps: PER_FRAME, capped: false, elapsedMs: 0, simAdvance: 0 };
        frames.statsDue = true;
        last = frames.build(state, { ...TICK, ...returned }, { stepped, playing: true, startedAt: 0 });
      }
      yield;
    }
    world.step(PER_FRAME * world.time.dt, TICK.budgetMs, TICK.maxSubsteps, 1000);
    yield;
  }
}
