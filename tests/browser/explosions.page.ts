// Stages explosions, with the light that they throw on their surroundings, and what circuits show.

import { niceStep } from "../../src/numbers";
import { ElectricRenderer } from "../../src/render/electric/electricLayer";
import { BlastLight } from "../../src/render/flashes/blastLight";
import { FlashRenderer } from "../../src/render/flashes/flashLayer";
import { GpuGuardSession } from "../../src/render/gpu/gpuGuard";
import { BASE_GUARD_LEVELS, type GuardLevels } from "../../src/render/gpu/guardLevels";
import { ParticleRenderer } from "../../src/render/particles/particleLayer";
import type { Camera2D } from "../../src/render/view";
import { TestBoard } from "../../src/sim/processes/electric/testBoard";
import { SHADOW_BINS } from "../../src/sim/processes/shown/lightMap";
import { blockScene } from "../../src/sim/processes/testScene";
import { SIM_EVENT } from "../../src/sim/state/codes";
import { DEVICE_KIND } from "../../src/sim/state/materials/electricKinds";
import { SimClient } from "../../src/sim/world/client/SimClient";
import { recordsOf } from "./particles.page";
import { RenderStage } from "./renderStage";
import { Screen } from "./screen";
import { nextFrame } from "./simClient.page";

/** Code, x, y and value. */
export type Event = readonly [number, number, number, number];

/**
 * Puts the events end to end, four numbers each, which is the form that both layers read.
 */
const eventsOf = (events: readonly Event[]) => Float32Array.from(events.flat());

/** Colour and glow in the middle of a stage, and the first and last column that its middle row lights, from there. */
function lookAt(stage: RenderStage) {
  const { width, height } = stage;
  const [colour, glow] = [stage.pixels(0), stage.pixels(1)];
  // Index of the pixel just right of and above the centre: 100 × 200 + 100 = 20100 on a stage of
  // 200 by 200.
  const middle = (height / 2) * width + width / 2;
  // Goes by red alone. The columns run from -100 to 99 on a width of 200, and a dark row leaves
  // both ends undefined.
  const lit = Array.from({ length: width }, (_, k) => k - width / 2).filter((k) => colour[4 * (middle + k)] > 0);
  return {
    colour: [...colour.subarray(4 * middle, 4 * middle + 3)],
    glow: [...glow.subarray(4 * middle, 4 * middle + 3)],
    lit: [lit[0], lit[lit.length - 1]],
  };
}

/** The origin lies in the middle of a pixel. */
function cameraOf(stage: RenderStage, metres: number): Camera2D {
  // Without this shift the origin would fall on the corner between four pixels. With a metre
  // across 200 pixels a pixel is 5 mm wide, so the camera moves by 2.5 mm.
  const half = metres / stage.width / 2;
  return stage.camera(-half, -half, metres);
}

/**
 * One life of a layer: the frames are fed in their order, then a single picture is taken.
 */
export interface FlashSight {
  /** Wall time, simulated time, and what happens. */
  readonly frames: readonly (readonly [number, number, readonly Event[]])[];
  /** When and in which width of the world it is looked at. */
  readonly t: number;
  readonly metres: number;
  readonly sparks?: boolean;
  readonly gain?: number;
  /**
   * Replaces single entries of the base levels; the others stay as they are.
   */
  readonly levels?: Partial<GuardLevels>;
}

/** Explosions in a lattice of 1 cm. Sparks fly to the right, as slowly as they can. */
export function lookAtFlashes(sights: readonly FlashSight[]) {
  const stage = new RenderStage(200, 200);
  const { random } = Math;
  const looks = sights.map(({ frames, t, metres, sparks = false, gain = 1, levels }) => {
    // A fixed value in place of chance makes each look repeatable. The real function is put back
    // after the last sight, since the whole page shares it.
    Math.random = () => (sparks ? 0 : 0.99);
    // A new layer for each sight, so that no flash of the one before is still burning.
    const layer = new FlashRenderer(stage.gl, new GpuGuardSession({ ...BASE_GUARD_LEVELS, ...levels }));
    Object.assign(layer, { h: 0.01, gain });
    for (const [at, simTime, events] of frames) layer.feed(eventsOf(events), 0, at, 0.1, simTime);
    const camera = cameraOf(stage, metres);
    stage.begin();
    layer.update(camera, 0, 0, t);
    layer.draw(camera, t);
    return { ...lookAt(stage), particles: layer.particleFlashes.count };
  });
  Math.random = random;
  return { looks, gpuErrors: stage.gpuErrors() };
}

/** The marks that a phone's shell keeps while the layer is built and draws a detonation for the first time. */
export function markFirstDraws(): string[] {
  const stage = new RenderStage(64, 64);
  const marks: string[] = [];
  // Only mark does anything here: it notes the steps in the order in which the layer reports them.
  const bridge = { state: () => "", mark: (step: string) => marks.push(step), save: () => {} };
  const layer = new FlashRenderer(stage.gl, new GpuGuardSession(BASE_GUARD_LEVELS, bridge));
  layer.feed(
    eventsOf([
      [SIM_EVENT.BLAST, 0, 0, 5000],
      [SIM_EVENT.FRONT, 0, 0, 1],
    ]),
    5000,
    0,
    0.1,
    0,
  );
  // Drawn twice into the same list, which would also show a mark that is made again at the second
  // draw.
  for (const t of [0.05, 0.1]) layer.draw(stage.camera(0, 0, 1), t);
  return marks;
}

/** Which of four particles around an explosion its light reaches, and which puffs of smoke there, past a wall above. */
export function lightUp() {
  const stage = new RenderStage(64, 64);
  const light = new BlastLight(stage.gl);
  // One distance for each direction, 0.2 in the second quarter of the bins and 9 elsewhere. If
  // there were 64 bins, 16 to 31 would have the wall. The four places are 1.41 from the middle:
  // beyond 0.2 but well within 9.
  const distances = Array.from({ length: SHADOW_BINS }, (_, k) => (Math.floor((4 * k) / SHADOW_BINS) === 1 ? 0.2 : 9));
  // Two maps follow each other, each with four numbers before its distances. The first begins with
  // 30 and 0 and has no wall; the second belongs to the explosion at the origin. A light that took
  // the wrong one would reach all four places.
  light.setShadow(Float32Array.of(2, 30, 0, 9, 1, ...distances.map(() => 9), 0, 0, 9, 4.184e6, ...distances));
  light.update([{ x: 0, y: 0, energy: 1, level: 1, age: 0, spread: 0, strong: true }], 0, 0);
  const layer = Object.assign(new ParticleRenderer(stage.gl), { radius: 0.1, light });
  layer.setMaterials([]);
  const places = [
    [1, 1],
    [-1, 1],
    [-1, -1],
    [1, -1],
  ];
  layer.upload(recordsOf(places.map(([x, y]) => ({ x, y, material: "steel_mild" }))), places.length);
  stage.begin();
  layer.draw(stage.camera(0, 0, 4), 0, 0, 1);
  // Read at the centres of the particles: 64 pixels show 4 m, so a metre is 16 pixels, and the
  // particle at 1, 1 is in column 32 + 16 = 48 and row 48.
  const glow = stage.pixels(1);
  const rgb = new Float32Array(3);
  return {
    particles: places.map(([x, y]) => glow[4 * (64 * (32 + 16 * y) + 32 + 16 * x)] > 0),
    smoke: places.map(([x, y]) => {
      light.at(x, y, 0.01, rgb);
      return rgb[0] > 0;
    }),
    gpuErrors: stage.gpuErrors(),
  };
}

export interface ElectricSight {
  /** Markers: x, kind + intensity, phase. */
  readonly markers?: readonly (readonly [number, number, number])[];
  readonly events?: readonly Event[];
  /** s after the frame */
  readonly t?: number;
  readonly gain?: number;
  readonly levels?: Partial<GuardLevels>;
}

/** A lattice of 1 cm, seen a metre wide. */
export function lookAtCircuits(sights: readonly ElectricSight[]) {
  const stage = new RenderStage(200, 200);
  const looks = sights.map(({ markers = [], events = [], t = 0, gain = 1, levels }) => {
    const layer = new ElectricRenderer(stage.gl, new GpuGuardSession({ ...BASE_GUARD_LEVELS, ...levels }));
    Object.assign(layer, { h: 0.01, gain });
    // The markers lie on the line y = 0, and each becomes four numbers: x, y, mark and phase.
    layer.setLive(Float32Array.from(markers.flatMap(([x, mark, phase]) => [x, 0, mark, phase])));
    layer.spawnFromEvents(eventsOf(events), 0);
    layer.upload(0, 0, t, 0);
    stage.begin();
    layer.draw(cameraOf(stage, 1), 0, 0, t);
    return lookAt(stage);
  });
  return { looks, gpuErrors: stage.gpuErrors() };
}

/** Where along a wire of half a metre the current's pulses are at some times, m. */
export function pulsePlaces(times: readonly number[]): number[][] {
  // 500 pixels for half a metre make a pixel one millimetre wide.
  const stage = new RenderStage(500, 10);
  const layer = new ElectricRenderer(stage.gl);
  layer.h = 0.01;
  const places = Array.from({ length: 100 }, (_, k) => 0.005 * k);
  // Markers stand 5 mm apart, and their phase equals their place, so the pulses have a direction
  // to run in. The mark 1.9 is kind 1 with an intensity of 0.9.
  layer.setLive(Float32Array.from(places.flatMap((x) => [x, 0, 1.9, x])));
  return times.map((t) => {
    layer.upload(0, 0, t, 0);
    stage.begin();
    layer.draw(stage.camera(0.25, 0, 0.5), 0, 0, t);
    // A row has 500 pixels of four bytes, 2000 in all; this is row 5 of ten, through the middle of
    // the wire.
    const row = stage.pixels(0).subarray(5 * 2000, 6 * 2000);
    const red = row.filter((_, k) => k % 4 === 0);
    // A peak is higher than its left neighbour and no lower than its right one, so a flat top
    // counts once: 90, 150, 150, 80 gives only the first 150. The two ends of the row can't be
    // peaks, because a comparison with undefined is false.
    const peaks = [...red.keys()].filter((k) => red[k] > 100 && red[k] > red[k - 1] && red[k] >= red[k + 1]);
    // The camera's left edge is at x = 0, so column 250 is 0.25 m.
    return peaks.map((k) => k / 1000);
  });
}

/** A splinter strikes a charge between a brick wall and a steel one. */
const CHARGE = blockScene(0.0012, [
  { material: "c4", box: [-0.015, -0.015, 0.015, 0.015] },
  { material: "tungsten", box: [-0.024, -0.003, -0.018, 0.003], velocity: [2500, 0], kind: "projectile" },
  { material: "brick", box: [-0.1, -0.035, -0.085, 0.035] },
  { material: "steel_rha", box: [0.09, -0.035, 0.1, 0.035] },
]);

function show(screen: Screen, metres: number, draw: (camera: Camera2D) => void): Promise<string> {
  // Pixels per metre: 960 pixels for 0.24 m give 4000.
  const camera = { ...screen.camera, zoom: screen.camera.width / metres };
  Object.assign(screen.postFx, { gridAlpha: 0.22, gridSpacing: niceStep(1 / camera.zoom, 48) });
  screen.show(() => draw(camera), camera);
  return screen.png();
}

/** The charge goes off, in slow motion. */
async function stageCharge(frames: Record<string, string>): Promise<void> {
  const screen = new Screen(960, 600);
  const client = new SimClient();
  // The lattice step and the materials come from the loaded scene, so loading precedes the layers
  // that are sized by them.
  const { h, materials } = await client.load(CHARGE);
  const flashes = Object.assign(new FlashRenderer(screen.gl), { h, sceneSize: 0.2 });
  const light = Object.assign(new BlastLight(screen.gl), { h });
  const particles = new ParticleRenderer(screen.gl);
  Object.assign(particles, { radius: 0.9 * h, flash: flashes.particleFlashes, light });
  particles.setMaterials(materials);
  client.setSpeed("manual", 1e-4);
  client.play();
  for (let k = 0; k <= 30; k++) {
    const t = k / 60;
    const frame = await nextFrame(client, 1000 * t, 1000 / 60, 1e4);
    particles.upload(frame.buffer, frame.count);
    flashes.feed(frame.events, frame.scalars.reactionEnergy, t, 0.03, frame.simTime);
    light.setShadow(frame.lightShadow);
    // The buffer goes back only after the particles have been uploaded from it.
    client.recycle(frame.buffer, frame.stamp, frame.fillEpoch);
    // Pictures are taken of four frames only, but the layers are fed with all 31, as flashes and
    // fronts build up from frame to frame.
    if (![1, 3, 10, 30].includes(k)) continue;
    frames[`charge-${k}`] = await show(screen, 0.24, (camera) => {
      flashes.update(camera, 0, 0, t);
      // Takes the lights from the flashes, so it comes after their update, and before the
      // particles are drawn, which are lit by it. The flashes themselves go on top.
      light.update(flashes.lights(t), 0, 0);
      particles.draw(camera, 0, 0, 1);
      flashes.draw(camera, t);
    });
  }
  client.dispose();
}

/** Flashes of all sizes, and fronts on their way to the right: a detonation below, a fire above. */
async function stageFlashes(frames: Record<string, string>): Promise<void> {
  const screen = new Screen(960, 600);
  const blasts = Object.assign(new FlashRenderer(screen.gl), { h: 0.01 });
  // Five flashes from 300 J to 3 MJ, each ten times as strong as the last, at -1.8, -0.9, 0, 0.9
  // and 1.8 m in a view 5 m wide.
  const sizes = [300, 3000, 3e4, 3e5, 3e6].map((joules, k): Event => [SIM_EVENT.BLAST, 0.9 * k - 1.8, 0, joules]);
  blasts.feed(eventsOf(sizes), 0, 0, 0.1, 0);
  frames.flashes = await show(screen, 5, (camera) => blasts.draw(camera, 0.07));

  const fire = Object.assign(new FlashRenderer(screen.gl), { h: 0.001, sceneSize: 0.2 });
  for (let k = 0; k < 60; k++) {
    // 120 points of the front for each frame. The factor 0.618 scatters their ages over the frame:
    // 0, 0.618, 0.246 and so on, so that they don't line up in stripes.
    const front = Array.from({ length: 120 }, (_, n): Event => {
      const ago = (0.618 * n) % 0.99;
      // The front moves 2 mm a frame, and a point reached earlier lies further back: in frame 10
      // an age of 0.618 gives 0.002 × 9.382 - 0.06 = -0.0412 m. The value holds one plus the age,
      // positive for the detonation in the lower half and negative for the fire in the upper one.
      return [SIM_EVENT.FRONT, 0.002 * (k - ago) - 0.06, 0.0006 * (n - 60), n < 60 ? 1 + ago : -1 - ago];
    });
    // With 50 µs of simulated time a frame, 2 mm make a front of 40 m/s.
    fire.feed(eventsOf(front), 0, k / 60, 0.1, k * 5e-5);
  }
  frames.fronts = await show(screen, 0.16, (camera) => fire.draw(camera, 59 / 60));
}

/** Circuits at work, one under the other. */
const BOARDS = [
  ["BBBBBBrrrrrrSSrrrrrrLL", "BBBBBB......SS......LL", "BBBBBB..............LL"],
  ["BBBBBBrrrrrrrrrrrrrrMM", "BBBBBB..............MM"],
  ["BBBBBBrrrrrrrrrrrrrrHH", "BBBBBB..............HH"],
  ["BBBBBBrrrrrddddddddddd", "BBBBBB................"],
];

async function stageCircuits(frames: Record<string, string>): Promise<void> {
  const screen = new Screen(960, 600);
  const layer = new ElectricRenderer(screen.gl);
  const markers = BOARDS.flatMap((rows, k) => {
    const board = new TestBoard(...rows).run(1);
    // Pressed between two runs, so that the switch in the first board has closed and its circuit
    // is at work when the markers are taken.
    board.network.pressRemote();
    // Moves each board by 4.5 mm against the last, to -10, -5.5, -1 and 3.5 mm, so that they don't
    // overlap. A board without markers gives null and adds nothing.
    const live = board.run(1).network.frame(board.state, 0, 0.0045 * k - 0.01, board.now);
    layer.h = board.state.h;
    return live ? [...live] : [];
  });
  layer.setLive(Float32Array.from(markers));
  const y = -0.009;
  const { ELECTRIC_FIRE, SENSOR, PULSE, ARC, ARC_END } = SIM_EVENT;
  // Side by side on one line, from -14 to 15 mm, within the 40 mm that the picture shows.
  const events: Event[] = [
    [ELECTRIC_FIRE, -0.014, y, 0],
    [SENSOR, -0.009, y, DEVICE_KIND.CONTACT],
    [SENSOR, -0.003, y, DEVICE_KIND.RADIO_RX],
    [PULSE, 0.002, y, 1],
    [PULSE, 0.006, y, -3],
    [ARC, 0.009, y, 0.1],
    [ARC_END, 0.015, y, 0.1],
  ];
  layer.spawnFromEvents(eventsOf(events), 0);
  for (const t of [0.06, 0.12]) {
    layer.upload(0, 0, t, 0.06);
    frames[`circuits-${1000 * t}-ms`] = await show(screen, 0.04, (camera) => layer.draw(camera, 0, 0, t));
  }
}

/** Every effect as the address of a PNG. */
export async function stageFrames(): Promise<Record<string, string>> {
  const frames: Record<string, string> = {};
  // One stage after the other fills the same record, so the names of their pictures must differ.
  await stageFlashes(frames);
  await stageCharge(frames);
  await stageCircuits(frames);
  return frames;
}
