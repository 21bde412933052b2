// Stages the layers of plain light, and what the compositor makes of a scene.

import { niceStep } from "../../src/numbers";
import type { PictureLayer } from "../../src/render/compositor/postFx";
import { GpuGuardSession } from "../../src/render/gpu/gpuGuard";
import { BASE_GUARD_LEVELS, type GuardLevels } from "../../src/render/gpu/guardLevels";
import { FireballRenderer } from "../../src/render/lights/fireballLayer";
import { NeutronRenderer } from "../../src/render/lights/neutronLayer";
import { PlasmaRenderer } from "../../src/render/lights/plasmaLayer";
import { TrailRenderer } from "../../src/render/lights/trailLayer";
import type { Camera2D } from "../../src/render/view";
import type { AirWaveFrame } from "../../src/sim/processes/shown/airWave";
import { hash3 } from "../../src/sim/state/random";
import type { GasFrame } from "../../src/sim/world/protocol";
import { RenderStage } from "./renderStage";
import { Screen } from "./screen";

const BYTES = 255;

export interface Sight {
  /** Levels of the guard. */
  readonly levels?: Partial<GuardLevels>;
  /** Colour and alpha of the scene, and its light, all over the screen. */
  readonly scene?: readonly number[];
  readonly light?: readonly number[];
  /** Level of the burning gas, a byte. */
  readonly gas?: number;
  /** A line of the grid passes. */
  readonly grid?: boolean;
}

/** The colour of a pixel in the middle of each sight. */
export function composeSights(sights: readonly Sight[]) {
  return sights.map(({ levels, scene = [0, 0, 0, 0], light = [0, 0, 0, 0], gas, grid }) => {
    const screen = new Screen(16, 16, levels);
    const { gl, postFx } = screen;
    if (grid) Object.assign(postFx, { gridAlpha: 1, gridSpacing: 100 });
    if (gas !== undefined) postFx.setGas(gasFrame(2, 2, 8, [0, 0, 2, 2], gas));
    screen.show(() => {
      gl.clearBufferfv(gl.COLOR, 0, scene);
      gl.clearBufferfv(gl.COLOR, 1, light);
    });
    const middle = 4 * (16 * 8 + 8);
    return { colour: [...screen.pixels().subarray(middle, middle + 4)], gpuError: gl.getError() };
  });
}

/** Gas of one level in a window of a grid around the origin. */
function gasFrame(nx: number, ny: number, cell: number, window: readonly number[], level: number): GasFrame {
  const [sx, sy, sw, sh] = window;
  const data = new Uint8Array(sw * sh).fill(level);
  return { data, nx, ny, x0: (-nx * cell) / 2, y0: (-ny * cell) / 2, cell, max: 1, strength: 1, sx, sy, sw, sh };
}

/** Cells around the screen: the picture of the gas dies out at the end of its grid. */
const RIM = 10;

/**
 * Shows window after window of burning gas and returns those frames in which other cells than the window's burn. The
 * safe program lets it burn evenly.
 */
export function burnWindows(frames: number): number[] {
  const screen = new Screen(12, 10, { comp: 1 });
  return Array.from({ length: frames }, (_, k) => k).filter((k) => {
    const roll = (below: number, salt: number) => hash3(k, salt, 7) % below;
    // The grid changes with the scene.
    const [nx, ny] = k < frames / 2 ? [12, 10] : [10, 8];
    const [sx, sy] = [roll(nx, 1), roll(ny, 2)];
    const [sw, sh] = [1 + roll(nx - sx, 3), 1 + roll(ny - sy, 4)];
    const window = [sx + RIM, sy + RIM, sw, sh];
    screen.postFx.setGas(gasFrame(nx + 2 * RIM, ny + 2 * RIM, 1, window, BYTES));
    screen.show();
    const pixels = screen.pixels();
    return Array.from({ length: 120 }, (_, at) => at).some((at) => {
      const column = (at % 12) - (12 - nx) / 2;
      const row = Math.floor(at / 12) - (10 - ny) / 2;
      const inside = column >= sx && column < sx + sw && row >= sy && row < sy + sh;
      return inside !== pixels[4 * at] > 128;
    });
  });
}

/** A field whose pressure rises by 1 from each cell of 10 m to the next. */
function risingWave(size: number): AirWaveFrame {
  const data = Float32Array.from({ length: 400 }, (_, k) => k % 20);
  return { data, x0: -100, y0: -100, cell: 10, w: 20, h: 20, gain: 1, size };
}
const NO_WAVE: AirWaveFrame = { data: new Float32Array(0), x0: 0, y0: 0, cell: 1, w: 0, h: 0, gain: 0, size: 0 };

/** By how many pixels the edge of something bright, half the screen wide, appears moved in one wave after another. */
export function moveEdge(): Record<string, number> {
  const screen = new Screen(200, 8);
  const { gl, postFx } = screen;
  const edge = (alpha: number) => {
    screen.show(() => {
      gl.enable(gl.SCISSOR_TEST);
      gl.scissor(0, 0, 100, 8);
      gl.clearBufferfv(gl.COLOR, 0, [1, 1, 1, alpha]);
      gl.disable(gl.SCISSOR_TEST);
    });
    const row = screen.pixels().subarray(0, 800);
    return 100 - row.filter((byte, k) => k % 4 === 0 && byte > 128).length;
  };
  const moved: Record<string, number> = { "no wave": edge(0) };
  postFx.setWave(risingWave(1.5));
  moved["a small blast"] = edge(0);
  moved.matter = edge(1);
  postFx.setWave(null);
  moved["no news"] = edge(0);
  postFx.setWave(risingWave(5));
  moved["a large blast"] = edge(0);
  postFx.setWave(NO_WAVE);
  moved["its end"] = edge(0);
  return moved;
}

/** What a layer that draws the screen from the picture gets, on a small and then on a larger screen. */
export function handOverPicture() {
  const screen = new Screen(8, 8);
  const { gl, postFx, camera } = screen;
  const frame = gl.createFramebuffer();
  const handed = [8, 16].map((size) => {
    const seen: number[] = [];
    const layer: PictureLayer = {
      active: true,
      draw(picture, _camera, _pixelRatio, width, height) {
        gl.bindFramebuffer(gl.READ_FRAMEBUFFER, frame);
        gl.framebufferTexture2D(gl.READ_FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, picture, 0);
        const corner = new Uint8Array(4);
        gl.readPixels(width - 1, height - 1, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, corner);
        gl.bindFramebuffer(gl.READ_FRAMEBUFFER, null);
        seen.push(width, height, ...corner);
      },
    };
    postFx.begin(size, size);
    postFx.end(camera, 1, layer);
    return seen;
  });
  return { handed, screen: [...screen.pixels().subarray(0, 4)], gpuError: gl.getError() };
}

const LAYERS = { neutron: NeutronRenderer, fireball: FireballRenderer, plume: PlasmaRenderer };

export interface Light {
  readonly layer: keyof typeof LAYERS;
  readonly record: readonly number[];
  /** The point looked at, and the width of the view, m. */
  readonly at?: readonly [number, number];
  readonly metres: number;
  readonly gain?: number;
  readonly levels?: Partial<GuardLevels>;
}

/** Colour and glow at the point looked at, and how many pixels are lit in its row. */
export function lookAtLights(lights: readonly Light[]) {
  const stage = new RenderStage(200, 200);
  const looks = lights.map(({ layer, record, at: [x, y] = [0, 0], metres, gain = 1, levels }) => {
    const renderer = new LAYERS[layer](stage.gl, new GpuGuardSession({ ...BASE_GUARD_LEVELS, ...levels }));
    renderer.gain = gain;
    if (renderer instanceof NeutronRenderer) Object.assign(renderer, { length: 0.05, width: 0.01 });
    renderer.upload(Float32Array.from(record));
    stage.begin();
    // Off by half a pixel: the point lies in the middle of one.
    const half = metres / 400;
    renderer.draw(stage.camera(x - half, y - half, metres), 0, 0, 1);
    const [colour, glow] = [stage.pixels(0), stage.pixels(1)];
    const middle = 4 * (200 * 100 + 100);
    const row = glow.subarray(4 * 200 * 100, 4 * 200 * 101);
    return {
      colour: [...colour.subarray(middle, middle + 4)],
      glow: [...glow.subarray(middle, middle + 4)],
      lit: row.filter((byte, k) => k % 4 === 2 && byte > 0).length,
    };
  });
  return { looks, gpuErrors: stage.gpuErrors() };
}

/** The brightness along the trail of a fragment that flies to the right, from its tail on. */
export function trailProfile(): number[] {
  const stage = new RenderStage(200, 9);
  const layer = new TrailRenderer(stage.gl);
  layer.h = 0.04;
  for (let k = 0; k <= 20; k++) layer.feed(Float32Array.of(7, 0.04 * k - 0.4, 0, 600, 0, 2500), k / 15000, k / 50);
  stage.begin();
  layer.draw(stage.camera(0, 0, 1), 0.4);
  const row = stage.pixels(0).subarray(4 * 200 * 4, 4 * 200 * 5);
  return [...row.filter((_, k) => k % 4 === 0)];
}

/** Neutrons that fly apart, a third of them hot, with lives of all lengths. */
function neutronFlock(): Float32Array {
  const flock = Array.from({ length: 300 }, (_, k) => {
    const turn = 2.39996 * k;
    const r = 0.006 * Math.sqrt(k);
    return [r * Math.cos(turn), r * Math.sin(turn), turn, ((0.287 * k) % 1) + (k % 3 === 0 ? 2 : 0)];
  });
  return Float32Array.from(flock.flat());
}

/** A fireball at six ages, in two rows. */
function fireballAges(): Float32Array {
  const largest = 0.5;
  const balls = [0.02, 0.08, 0.2, 0.4, 0.7, 0.9].map((age, k) => {
    const radius = largest * Math.min(1, 2 * Math.sqrt(age)) * (1 + 0.6 * age);
    const shock = Math.min(12 * age, 2.4 * largest);
    const compact = Math.min(1, (0.7 * largest) / radius);
    return [2.4 * ((k % 3) - 1), k < 3 ? 1.2 : -1.2, radius, largest, shock, age, 1, compact];
  });
  return Float32Array.from(balls.flat());
}

/** Plumes of iron, copper and sodium, hotter from left to right. */
function plumesOfMetals(): Float32Array {
  const colours = [
    [1, 0.75, 0.45],
    [0.3, 1, 0.55],
    [1, 0.7, 0.1],
  ];
  // Temperature, ionised share, speed of the front, share of air.
  const states = [
    [2500, 0, 500, 0.1],
    [5000, 0, 1500, 0.2],
    [9000, 0.45, 3500, 0.4],
    [14000, 0.95, 7000, 0.6],
    [30000, 1, 9000, 0.05],
  ];
  const plumes = colours.map((colour, row) =>
    states.map(([kelvin, ionised, speed, air], column) => {
      const seed = (0.618 * (5 * row + column)) % 1;
      const place = [0.04 * (column - 2), 0.04 * (1 - row), 0.016];
      return [...place, kelvin, ionised, 1, speed, seed, ...colour, 0.9, 0, 0, 0, air];
    }),
  );
  return Float32Array.from(plumes.flat(2));
}

/** Splinters of many temperatures that fly apart and fall, after half a second of slow motion. */
function splinters(gl: WebGL2RenderingContext): TrailRenderer {
  const trails = new TrailRenderer(gl);
  for (let frame = 0; frame <= 30; frame++) {
    const time = frame / 18000;
    const glow = Array.from({ length: 60 }, (_, k) => {
      const turn = 2.39996 * k;
      const speed = 60 + 2 * k;
      const [vx, vy] = [speed * Math.cos(turn), speed * Math.sin(turn)];
      return [k, vx * time, vy * time - 4e4 * time * time, vx, vy, 1000 + 500 * (k % 4)];
    });
    trails.feed(Float32Array.from(glow.flat()), time, frame / 60);
  }
  return trails;
}

/** A ring of pressure, 2 m around the origin. */
function ringWave(size: number): AirWaveFrame {
  const cell = 0.04;
  const data = Float32Array.from({ length: 160 * 160 }, (_, k) => {
    const x = ((k % 160) - 79.5) * cell;
    const y = (Math.floor(k / 160) - 79.5) * cell;
    const behind = 2 - Math.hypot(x, y);
    return behind > 0 ? 0.55 * Math.exp(-behind / 0.4) : 0;
  });
  return { data, x0: -3.2, y0: -3.2, cell, w: 160, h: 160, gain: 1, size };
}

/** Gas that burns in all its colours, from the middle out. */
function fire(): GasFrame {
  const frame = gasFrame(160, 100, 0.05, [0, 0, 160, 100], 0);
  for (let k = 0; k < frame.data.length; k++) {
    const x = (k % 160) - 79.5;
    const y = Math.floor(k / 160) - 49.5;
    const r = Math.hypot(x, y) * (1 + 0.15 * Math.sin(5 * Math.atan2(y, x)));
    frame.data[k] = BYTES * Math.max(0, 1 - r / 45);
  }
  return frame;
}

/** Every effect as the address of a PNG. */
export async function stageFrames(): Promise<Record<string, string>> {
  const frames: Record<string, string> = {};
  const screen = new Screen(960, 600);
  const { gl, postFx } = screen;
  postFx.gridAlpha = 0.22;
  const shoot = (name: string, metres: number, draw?: (camera: Camera2D) => void) => {
    const camera = { ...screen.camera, zoom: 960 / metres };
    postFx.gridSpacing = niceStep(1 / camera.zoom, 48);
    screen.show(() => draw?.(camera), camera);
    return screen.png().then((address) => {
      frames[name] = address;
    });
  };

  const neutrons = Object.assign(new NeutronRenderer(gl), { length: 0.012, width: 0.00085 });
  neutrons.upload(neutronFlock());
  await shoot("neutrons", 0.2, (camera) => neutrons.draw(camera, 0, 0));
  await shoot("neutrons-near", 0.04, (camera) => neutrons.draw(camera, 0, 0));

  const fireballs = new FireballRenderer(gl);
  fireballs.upload(fireballAges());
  await shoot("fireballs", 7.6, (camera) => fireballs.draw(camera, 0, 0, 5));

  const plumes = new PlasmaRenderer(gl);
  plumes.upload(plumesOfMetals());
  await shoot("plumes", 0.2, (camera) => plumes.draw(camera, 0, 0, 3));

  const trails = splinters(gl);
  await shoot("trails", 0.7, (camera) => trails.draw(camera, 0.5));

  postFx.setGas(fire());
  await shoot("fire", 8);
  postFx.setGas(null);

  // Thin bars show how the air bends.
  const drawBars = () => {
    gl.enable(gl.SCISSOR_TEST);
    for (let x = 12; x < 960; x += 24) {
      gl.scissor(x, 0, 8, 600);
      gl.clearBufferfv(gl.COLOR, 0, [0.3, 0.3, 0.3, 0.5]);
    }
    gl.disable(gl.SCISSOR_TEST);
  };
  for (const [name, size] of [
    ["small", 0.5],
    ["large", 6],
  ] as const) {
    postFx.setWave(ringWave(size));
    await shoot(`blast-${name}`, 10, drawBars);
  }
  return frames;
}
