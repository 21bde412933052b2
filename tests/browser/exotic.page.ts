// Stages the effects of imaginary physics over a picture that shows how they bend it.
import { ExoticRenderer } from "../../src/render/exotic/exoticLayer";
import { DEFAULT_GUARD_SESSION, GpuGuardSession } from "../../src/render/gpu/gpuGuard";
import { BASE_GUARD_LEVELS, type GuardLevels } from "../../src/render/gpu/guardLevels";
import {
  BEAM_KIND,
  BURST_KIND,
  EXOTIC_KIND,
  GLINT_KIND,
  KINETIC_KIND,
  SCIFI_KIND,
} from "../../src/sim/processes/exotic/exoticKinds";
import { materialIndex } from "../../src/sim/state/materials/materials";
import { hash3 } from "../../src/sim/state/random";
import { Screen } from "./screen";

/** Eight numbers, as the simulation sends them. */
export type ExoticRecord = readonly number[];

export interface Sight {
  readonly records: readonly ExoticRecord[];
  /** Wall time since they appeared, s. */
  readonly after?: number;
  /** Pixels to look at. */
  readonly at: readonly (readonly [number, number])[];
}

/**
 * The colours of pixels before a picture that is green in its upper half and blue in its lower; a metre a pixel. They
 * are drawn as a graphics chip would be told to, or as a processor.
 */
export function lookAt({ sights, inSoftware }: { sights: readonly Sight[]; inSoftware: boolean }) {
  const [width, height] = [320, 96];
  const screen = new Screen(width, height);
  const { gl, camera } = screen;
  const layer = new ExoticRenderer(gl, DEFAULT_GUARD_SESSION, inSoftware);
  const colours = sights.map(({ records, after = 0, at }) => {
    layer.clear();
    layer.upload(Float32Array.from(records.flat()), 0, 0, 0);
    const draw = () => {
      gl.clearBufferfv(gl.COLOR, 0, [0, 0, 0.5, 1]);
      gl.enable(gl.SCISSOR_TEST);
      gl.scissor(0, height / 2, width, height / 2);
      gl.clearBufferfv(gl.COLOR, 0, [0, 0.5, 0, 1]);
      gl.disable(gl.SCISSOR_TEST);
      layer.drawStreams(camera, after);
      layer.tick(after);
    };
    screen.show(draw, camera, layer);
    const pixels = screen.pixels();
    return at.map(([x, y]) => {
      const from = 4 * ((height / 2 + y) * width + width / 2 + x);
      return [...pixels.subarray(from, from + 3)];
    });
  });
  return { colours, gpuError: gl.getError() };
}

/** How much the pixels of a hole's disk differ from their neighbours, at some times of the wall clock. */
export function diskGrain(times: readonly number[]): number[] {
  const width = 320;
  const screen = new Screen(width, 16);
  const layer = new ExoticRenderer(screen.gl);
  return times.map((t) => {
    layer.upload(Float32Array.of(EXOTIC_KIND.HOLE, 140, 0, 40, 0, 0, 0, 0), 0, 0, t);
    screen.show(() => {}, screen.camera, layer);
    const greens = screen.pixels().filter((_, k) => k % 4 === 1);
    const steps = greens.map((green, k) => (k % width > 0 && k % width < 200 ? Math.abs(green - greens[k - 1]) : 0));
    return steps.reduce((sum, step) => sum + step, 0) / (16 * 200);
  });
}

/** How far to the right matter is first and last seen that is swallowed in a frame with these records, m. */
export function followFall(records: readonly ExoticRecord[]) {
  const width = 320;
  const screen = new Screen(width, 100);
  const layer = Object.assign(new ExoticRenderer(screen.gl), { h: 2 });
  layer.upload(Float32Array.from(records.flat()), 0, 0, 0);
  const seen: number[] = [];
  for (let t = 0; t < 3; t += 0.05) {
    screen.show(() => layer.drawStreams(screen.camera, t));
    layer.advance(0.05);
    const lit = screen.pixels().findIndex((byte, k) => k % 4 === 0 && byte > 100);
    if (lit >= 0) seen.push(((lit / 4) % width) - width / 2);
  }
  return { first: seen[0], last: seen.at(-1) };
}

/** Whether sparks and swallowed matter move while the wall clock goes on, in a pause and in play. */
export function watchPause() {
  const screen = new Screen(320, 100);
  const layer = new ExoticRenderer(screen.gl);
  const fall = [EXOTIC_KIND.HOLE, 0, 0, 5, 0, 0, 0, 0, EXOTIC_KIND.STREAM, 140, 0, 0, 3000, 0, 1, 0];
  const glint = [BURST_KIND.GLINT, -100, 0, GLINT_KIND.STRANGE, 0, 0, 0, 0];
  const pictureAt = (t: number) => {
    screen.show(() => layer.drawStreams(screen.camera, t));
    return screen.pixels().join();
  };
  pictureAt(0);
  layer.upload(Float32Array.of(...fall, ...glint), 0, 0, 0);
  layer.advance(0.1);
  const before = pictureAt(0.1);
  layer.advance(0);
  const paused = { moves: pictureAt(1) !== before, streaming: layer.streaming };
  layer.advance(0.1);
  return { paused, playing: { moves: pictureAt(1.1) !== before, streaming: layer.streaming } };
}

/** Which parts of the layer still work with some of its programs switched off. */
export function switchOff(levels: readonly Partial<GuardLevels>[]) {
  return levels.map((some) => {
    const screen = new Screen(64, 64);
    const layer = new ExoticRenderer(screen.gl, new GpuGuardSession({ ...BASE_GUARD_LEVELS, ...some }));
    const isLit = (record: ExoticRecord) => {
      layer.clear();
      layer.upload(Float32Array.from([EXOTIC_KIND.HOLE, 0, 0, 1, 0, 0, 0, 0, ...record]), 0, 0, 0);
      screen.show(() => layer.drawStreams(screen.camera, 0));
      return screen.pixels().some((byte, k) => k % 4 === 0 && byte > 128);
    };
    const beam = isLit([BEAM_KIND.LASER, -20, 0, 20, 0, 2, 1, 0]);
    const fall = isLit([EXOTIC_KIND.STREAM, 20, 0, 0, 3000, 0, 1, 0]);
    return { screen: layer.active, fall, beam, gpuError: screen.gl.getError() };
  });
}

const { HOLE, MASS, STREAM, BINARY, CUT } = EXOTIC_KIND;
const { LASER, GAMMA, PLASMA } = BEAM_KIND;
const { ANTI, BURST, GLINT, FUSION, MERGE } = BURST_KIND;
const { FIELD, WARP, VACUUM } = SCIFI_KIND;
const { CHARGE, PULSE } = KINETIC_KIND;
const NEUTRONIUM = materialIndex("neutronium");
const DEGENERATE = materialIndex("degenerate_matter");
const FUSION_CORE = materialIndex("fusion_core");

/** Matter all around a hole, swallowed in one frame. */
function stream(count: number): ExoticRecord[] {
  return Array.from({ length: count }, (_, k) => {
    const roll = (salt: number) => hash3(k, salt, 1) / 2 ** 32;
    return [STREAM, roll(1) - 0.5, 0.6 * roll(2) - 0.3, 0, 300 + 1500 * roll(3), k % 20, 1, 0];
  });
}

/** A burst that grows by 10 cm in a tenth of a second. */
const burst = (kind: number) => (t: number) => [[kind, 0, 0, t, 0.15, t / 6000, 1, 1]];

const GLINTS = Object.values(GLINT_KIND).map((kind) => [GLINT, 0.03 * kind - 0.075, 0, kind, 0, 0, 0, 0]);

interface Staged {
  /** The width of the view, m. */
  readonly metres: number;
  /** The records of each frame by the wall time, s. */
  readonly records: (t: number) => readonly ExoticRecord[];
  /** When the picture is taken. */
  readonly shots: readonly number[];
  /** When the records stop. */
  readonly end?: number;
}

const STAGED: Readonly<Record<string, Staged>> = {
  hole: { metres: 1.6, records: () => [[HOLE, 0, 0, 0.08, 0, 0, 0, 0]], shots: [0.3, 3] },
  swallowed: { metres: 1, records: (t) => [[HOLE, 0, 0, 0.03, 0, 0, 0, 0], ...stream(t < 0.5 ? 60 : 0)], shots: [1] },
  pair: {
    metres: 1.6,
    records: (t) => [
      [HOLE, 0.15 * Math.cos(t), 0.15 * Math.sin(t), 0.03, 0, 0, 0, 0],
      [HOLE, -0.15 * Math.cos(t), -0.15 * Math.sin(t), 0.03, 0, 0, 0, 0],
      [BINARY, 0, 0, 0.3, t, 0.7, 0.06, 0],
    ],
    shots: [2],
  },
  merger: { metres: 1.6, records: burst(MERGE), shots: [0.5] },
  dense: {
    metres: 0.12,
    records: () => [
      [MASS, -0.03, 0.005, 0.01, NEUTRONIUM, 0.4, 0.008, 0.002],
      [MASS, 0.03, 0, 0.012, DEGENERATE, 0, 0, 0.006],
      [CUT, -0.018, 0.01, 800, 300, 0, NEUTRONIUM, 20],
    ],
    shots: [1],
  },
  held: {
    metres: 0.12,
    records: () => [
      [ANTI, -0.035, 0, 0.012, 100, 0, 0, 0],
      [ANTI, 0, 0, 0.012, 100, FUSION_CORE, 0, 0],
      [CHARGE, 0.035, 0, 0.012, 1, 0, 0, 0],
    ],
    shots: [1],
  },
  glints: { metres: 0.2, records: () => GLINTS, shots: [1] },
  annihilation: { metres: 1.6, records: burst(BURST), shots: [0.15, 0.4, 1] },
  fusion: { metres: 1.6, records: burst(FUSION), shots: [0.15, 0.8, 2.5] },
  beams: {
    metres: 0.8,
    records: () => [
      [LASER, -0.3, 0.15, 0.2, 0.12, 0.002, 1, 1],
      [LASER, -0.3, 0.05, 0.2, 0.03, 0.003, 2, 1],
      [GAMMA, -0.3, -0.08, 1, 0, 0.6, 0.15, 1],
      [PLASMA, 0, -0.2, 1, 0, 0.02, 1, 0],
    ],
    shots: [1],
  },
  field: { metres: 1.6, records: (t) => [[FIELD, 0, 0, 0.35, 1.05, 2.5, t > 0.9 ? 0.8 : 0, 1]], shots: [0.15, 1] },
  "torn-field": { metres: 1.6, records: () => [[FIELD, 0, 0, 0.35, 2, 2.5, 0, 1]], shots: [0.3, 0.6, 1.06, 1.4] },
  warp: { metres: 1.6, records: () => [[WARP, 0, 0, 0.96, 0.28, 0.12, 0.5, 1]], shots: [1, 1.4], end: 1 },
  vacuum: { metres: 1.6, records: (t) => [[VACUUM, 0, 0, 0.05 + 0.15 * t, t, 0.05, 0, 1]], shots: [0.2, 2] },
  pulse: { metres: 1.6, records: (t) => [[PULSE, 0, 0, 0.4, t, 1, t / 0.4, 1]], shots: [0.3] },
};

/** Every effect as the address of a PNG. */
export async function stageFrames(): Promise<Record<string, string>> {
  const frames: Record<string, string> = {};
  const [width, height] = [800, 480];
  const screen = new Screen(width, height);
  const layer = new ExoticRenderer(screen.gl);
  for (const [name, { metres, records, shots, end = Number.POSITIVE_INFINITY }] of Object.entries(STAGED)) {
    const camera = { ...screen.camera, zoom: width / metres };
    layer.clear();
    for (let frame = 0; frame <= 60 * Math.max(...shots); frame++) {
      const t = frame / 60;
      layer.upload(t > end ? null : Float32Array.from(records(t).flat()), 0, 0, t);
      layer.tick(t);
      layer.advance(1 / 60);
      const isShot = shots.some((shot) => Math.round(60 * shot) === frame);
      if (!isShot) {
        // Sparks and what is swallowed fly on from picture to picture.
        screen.postFx.begin(width, height);
        layer.drawStreams(camera, t);
        continue;
      }
      const draw = () => {
        drawTiles(screen);
        layer.drawStreams(camera, t);
      };
      screen.show(draw, camera, layer);
      frames[`${name}-${t.toFixed(1)}-s`] = await screen.png();
    }
  }
  return frames;
}

/** Fills the scene with tiles whose colours tell where they belong. */
function drawTiles({ gl, camera }: Screen): void {
  const { width, height } = camera;
  gl.enable(gl.SCISSOR_TEST);
  for (let x = 0; x < width; x += 40) {
    for (let y = 0; y < height; y += 40) {
      gl.scissor(x + 3, y + 3, 34, 34);
      gl.clearBufferfv(gl.COLOR, 0, [0.1 + (0.3 * x) / width, 0.15 + (0.2 * y) / height, 0.25, 1]);
    }
  }
  gl.disable(gl.SCISSOR_TEST);
}
