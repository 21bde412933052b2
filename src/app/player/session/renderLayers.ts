// The layers that draw the simulation: built behind the GPU guard, made ready for each scene, kept to the settings.

import { PostFx } from "../../../render/compositor/postFx";
import { ElectricRenderer } from "../../../render/electric/electricLayer";
import { ExoticRenderer } from "../../../render/exotic/exoticLayer";
import { BlastLight } from "../../../render/flashes/blastLight";
import { FlashRenderer } from "../../../render/flashes/flashLayer";
import { type GpuGuardSession, isShaderRefusal } from "../../../render/gpu/gpuGuard";
import { isGuardFatal } from "../../../render/gpu/guardLevels";
import { FireballRenderer } from "../../../render/lights/fireballLayer";
import { NeutronRenderer } from "../../../render/lights/neutronLayer";
import { PlasmaRenderer } from "../../../render/lights/plasmaLayer";
import { TrailRenderer } from "../../../render/lights/trailLayer";
import { ParticleRenderer } from "../../../render/particles/particleLayer";
import { SmokeRenderer } from "../../../render/smoke/smokeLayer";
import type { BakeInfo } from "../../../sim/state/bakeInfo";
import type { Settings } from "../../../ui/state/settings";

/** In lattice spacings. */
const NEUTRON_STREAK_LENGTH = 12;
const NEUTRON_STREAK_WIDTH = 0.85;
/** Share of the flashes' brightness for who prefers calm pictures. */
const CALM_FLASHES = 0.35;

export type RenderLayers = ReturnType<typeof makeLayers>;

function makeLayers(gl: WebGL2RenderingContext, gpu: GpuGuardSession) {
  const layers = {
    particles: new ParticleRenderer(gl, gpu),
    postFx: new PostFx(gl, gpu),
    neutrons: new NeutronRenderer(gl, gpu),
    electric: new ElectricRenderer(gl, gpu),
    fireballs: new FireballRenderer(gl, gpu),
    flashes: new FlashRenderer(gl, gpu),
    plasma: new PlasmaRenderer(gl, gpu),
    exotic: new ExoticRenderer(gl, gpu),
    smoke: new SmokeRenderer(gl, gpu),
    trails: new TrailRenderer(gl, gpu),
    // The simplest particles take no light.
    blastLight: new BlastLight(gpu.rung("particle") === "basic" ? null : gl),
  };
  layers.particles.light = layers.blastLight;
  layers.particles.flash = layers.flashes.particleFlashes;
  layers.smoke.light = layers.blastLight;
  return layers;
}

/**
 * Builds the layers; a shader that the driver refuses is tried in simpler variants. Null when the guard knows that no
 * picture is possible.
 */
export function buildLayers(gl: WebGL2RenderingContext, opened: GpuGuardSession): RenderLayers | null {
  let gpu = opened;
  while (!isGuardFatal(gpu.levels)) {
    try {
      const layers = makeLayers(gl, gpu);
      gpu.compiled();
      return layers;
    } catch (error) {
      const simpler = isShaderRefusal(error) ? gpu.afterCompileError() : null;
      if (!simpler) {
        gpu.compiled();
        throw error;
      }
      const [firstLine] = String(error instanceof Error ? error.message : error).split("\n");
      console.warn("[gpu] o driver recusou um shader; tentando a versão seguinte:", firstLine);
      gpu = simpler;
    }
  }
  return null;
}

/** `info` is the loaded scene, if there is one. */
export function setLayers(layers: RenderLayers, settings: Settings, info: BakeInfo | null, calm: boolean): void {
  const { glow, gridAlpha, fireGain, flashGain, electricGain, particleScale } = settings;
  layers.postFx.glowGain = glow;
  layers.postFx.gridAlpha = gridAlpha;
  layers.postFx.fireGain = fireGain;
  layers.neutrons.gain = fireGain;
  layers.fireballs.gain = fireGain;
  layers.plasma.gain = fireGain;
  layers.smoke.gain = Math.min(1, fireGain);
  layers.trails.gain = Math.min(1.5, fireGain);
  layers.flashes.gain = fireGain * flashGain * (calm ? CALM_FLASHES : 1);
  layers.electric.gain = electricGain;
  if (info) layers.particles.radius = info.h * particleScale;
}

/** Takes away what a run has left behind but for its particles, which stay until the next frame comes. */
export function clearEffects({
  particles: _particles,
  postFx: _postFx,
  neutrons: _neutrons,
  ...effects
}: RenderLayers): void {
  for (const layer of Object.values(effects)) layer.clear();
}

export function prepareLayers(layers: RenderLayers, info: BakeInfo): void {
  const { h, bounds } = info;
  const [x0, y0, x1, y1] = bounds;
  const sceneSize = Math.max(x1 - x0, y1 - y0);
  clearEffects(layers);
  const { particles, neutrons, flashes, smoke } = layers;
  particles.ambient = info.ambientTemp;
  particles.speedScale = Math.max(100, info.maxLaunchSpeed);
  particles.farBox = bounds;
  particles.farGone = 0;
  particles.setMaterials(info.materials);
  neutrons.length = h * NEUTRON_STREAK_LENGTH;
  neutrons.width = h * NEUTRON_STREAK_WIDTH;
  flashes.sceneSize = sceneSize;
  smoke.sceneSize = sceneSize;
  for (const layer of [layers.electric, layers.exotic, flashes, smoke, layers.trails, layers.blastLight]) layer.h = h;
}
