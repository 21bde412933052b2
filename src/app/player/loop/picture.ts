// Hands a frame to the layers, and draws the picture from them in its fixed order.

import { niceStep } from "../../../numbers";
import { readKineticCharge } from "../../../render/exotic/exoticLayer";
import type { DirtyUploadInfo } from "../../../render/gpu/instanceRing";
import type { SimFrame } from "../../../sim/world/protocol";
import { IS_ANDROID_APP } from "../../../ui/device/platform";
import type { RenderLayers } from "../session/renderLayers";
import type { Camera2D } from "../stage/camera";

/** Grid lines are at least this far apart, pixels. */
const GRID_PIXELS = 48;
/** Flashes closer together than this share of the view are one. */
const FLASH_SPREAD = 0.15;

/** The frame's buffer may go back to the simulation afterwards. */
export function uploadParticles({ particles }: RenderLayers, frame: SimFrame): void {
  particles.upload(frame.buffer, frame.count, IS_ANDROID_APP ? changesOf(frame) : null);
}

function changesOf({ fillEpoch, stamp, dirtySince, dirty, count, originX, originY }: SimFrame): DirtyUploadInfo {
  const since = dirtySince ?? -1;
  return { epoch: fillEpoch, stamp, since, ranges: dirty ?? null, count, ox: originX, oy: originY };
}

/** All but the particles; `t` is the loop's time in seconds. */
export function feedEffects(layers: RenderLayers, frame: SimFrame, camera: Camera2D, t: number): void {
  const { events, gas, originX, originY, simTime, exotic } = frame;
  layers.postFx.setGas(gas);
  layers.neutrons.upload(frame.neutrons);
  layers.fireballs.upload(frame.fireballs);
  layers.plasma.upload(frame.plumes);
  layers.exotic.upload(exotic, originX, originY, t);
  readKineticCharge(exotic, layers.particles.kinetic);
  layers.electric.setLive(frame.electric);
  layers.electric.spawnFromEvents(events, t);
  const spread = (FLASH_SPREAD * Math.min(camera.width, camera.height)) / Math.max(camera.zoom, 1e-9);
  layers.flashes.feed(events, frame.scalars.reactionEnergy, t, spread, simTime);
  layers.smoke.feed(events, gas, frame.smokeWalls, simTime);
  layers.trails.feed(frame.glow, simTime, t);
  layers.blastLight.setShadow(frame.lightShadow);
  layers.postFx.setWave(frame.airWave);
}

/** Whether an effect moves though no frame comes. */
export function effectsMove(layers: RenderLayers, playing: boolean): boolean {
  const { fireballs, plasma, exotic, electric, flashes, smoke, trails } = layers;
  return (
    fireballs.count > 0 ||
    plasma.count > 0 ||
    exotic.active ||
    exotic.streaming ||
    electric.active ||
    flashes.active ||
    (playing && smoke.active) ||
    trails.active
  );
}

interface PictureTimes {
  /** The loop's time, s. */
  readonly t: number;
  /** Since the last picture, s. */
  readonly dt: number;
  readonly playing: boolean;
}

/** `frame` is null while the stage is edited: then only the background is drawn. */
export function drawPicture(
  layers: RenderLayers,
  { width, height }: HTMLCanvasElement,
  camera: Camera2D,
  pixelRatio: number,
  frame: SimFrame | null,
  times: PictureTimes,
): void {
  const { postFx, exotic, particles } = layers;
  // Fire and blast of the last run don't hang over the stage.
  if (!frame) postFx.setGas(null);
  postFx.waveStrength = frame ? 1 : 0;
  postFx.gridSpacing = niceStep(1 / camera.zoom, GRID_PIXELS);
  postFx.begin(width, height);
  particles.time = times.t;
  if (frame) drawScene(layers, camera, pixelRatio, frame, times);
  exotic.tick(times.t);
  postFx.end(camera, pixelRatio, frame ? exotic : null);
}

function drawScene(
  layers: RenderLayers,
  camera: Camera2D,
  pixelRatio: number,
  { originX, originY }: SimFrame,
  { t, dt, playing }: PictureTimes,
): void {
  const { particles, flashes, smoke, trails, electric, postFx } = layers;
  flashes.update(camera, originX, originY, t);
  layers.blastLight.update(flashes.lights(t), originX, originY);
  particles.draw(camera, originX, originY, pixelRatio);
  for (const layer of [smoke, postFx, layers.exotic]) layer.advance(playing ? dt : 0);
  // In the colours that tell something, smoke would only hide it.
  if (particles.viewMode === 0) {
    smoke.draw(camera);
    trails.draw(camera, t);
  }
  layers.neutrons.draw(camera, originX, originY);
  layers.fireballs.draw(camera, originX, originY, t);
  layers.plasma.draw(camera, originX, originY, t);
  layers.exotic.drawStreams(camera, t);
  electric.upload(originX, originY, t, dt);
  electric.draw(camera, originX, originY, t);
  flashes.draw(camera, t);
}
