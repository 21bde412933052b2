// Brings the player to life once its elements are on the page: graphics, simulation, frame loop and input.

import { translate } from "../../i18n/translate";
import { GpuBrake } from "../../render/gpu/gpuBrake";
import { gpuRendererName, openGpuGuard } from "../../render/gpu/gpuGuard";
import { shaderFingerprints } from "../../render/shaderFingerprints";
import { SimClient } from "../../sim/world/client/SimClient";
import {
  androidMajor,
  autoMaxQuality,
  type DeviceFacts,
  gpuQualityCap,
  saveGpuRenderer,
  uaMentionsAndroid,
  weakAndroidScale,
} from "../../ui/device/deviceCaps";
import { BRAKE_MODE, IS_ANDROID_APP, PERF_MODE } from "../../ui/device/platform";
import { clearUnfinished, SAFE_START } from "../../ui/device/startMarker";
import { useAppStore } from "../../ui/state/store";
import { installPointerInput } from "./input/pointerInput";
import { installShortcuts } from "./input/shortcuts";
import { FrameLoop } from "./loop/frameLoop";
import { failureText, sceneErrorText } from "./session/fire";
import { applySettings } from "./session/physicsParams";
import { buildLayers, prepareLayers, type RenderLayers } from "./session/renderLayers";
import type { PlayerSession } from "./session/session";
import { CompositionOverlay } from "./stage/CompositionOverlay";
import { wirePlayer } from "./wiring";

/** A page that has run this long has started well, ms. */
const STARTED_AFTER = 5000;

declare global {
  /** For whoever measures, with ?perf=1. */
  var __tarvexBrake: GpuBrake | undefined;
  var __tarvexParticles: RenderLayers["particles"] | undefined;
}

/** Ends when the returned function is called. */
export function mountPlayer(session: PlayerSession): () => void {
  const stops = [startStage(session), wirePlayer(session), installShortcuts(session)];
  const started = setTimeout(() => clearUnfinished("boot"), STARTED_AFTER);
  return () => {
    clearTimeout(started);
    for (const stop of stops) stop?.();
  };
}

/** Without graphics there is no simulation either: the rest of the program works, and the stage tells why. */
function startStage(session: PlayerSession): (() => void) | null {
  const { surface, overlayLayer } = session;
  const gl = surface?.getContext("webgl2", {
    antialias: false,
    alpha: false,
    premultipliedAlpha: true,
    powerPreference: "high-performance",
    preserveDrawingBuffer: !IS_ANDROID_APP,
  });
  if (!surface || !overlayLayer || !gl) {
    session.set({ errorText: translate("player.noWebgl") });
    return null;
  }
  const renderer = gpuRendererName(gl);
  saveGpuRenderer(renderer);
  const device = deviceFacts(renderer);
  const layers = openLayers(session, gl, renderer);
  if (!layers) return null;
  layers.smoke.budget = weakAndroidScale(device);
  lowerMaxQuality(renderer);

  const overlay = new CompositionOverlay(overlayLayer);
  const client = new SimClient();
  client.dirtyRanges = IS_ANDROID_APP;
  client.onError = (message, code) => {
    clearUnfinished("scene");
    session.set({ errorText: sceneErrorText(message, code) });
  };
  const brake = BRAKE_MODE ? new GpuBrake(gl) : null;
  if (PERF_MODE) {
    globalThis.__tarvexBrake = brake ?? undefined;
    globalThis.__tarvexParticles = layers.particles;
  }
  session.layers = layers;
  session.overlay = overlay;
  session.client = client;
  session.brake = brake;

  const loop = new FrameLoop(session, { surface, layers, overlay, client, device });
  // The next tick leaves at once: the simulation works while this frame is drawn.
  client.onFrame = loop.tickSimulation;
  loop.onResize();
  const resizes = new ResizeObserver(loop.onResize);
  resizes.observe(surface);
  loop.start();
  const stopInput = installPointerInput(session, surface);
  const stopRestoring = restoreLostPicture(session, gl, layers, renderer);
  return () => {
    loop.stop();
    brake?.drop();
    resizes.disconnect();
    stopInput();
    stopRestoring();
    client.dispose();
    session.client = null;
  };
}

function deviceFacts(renderer: string): DeviceFacts {
  const { userAgent } = navigator;
  return {
    android: uaMentionsAndroid(userAgent),
    androidMajor: androidMajor(userAgent),
    weakGpu: gpuQualityCap(renderer) < 5,
  };
}

/** Null when the driver can't draw; the session then says so. */
function openLayers(session: PlayerSession, gl: WebGL2RenderingContext, renderer: string): RenderLayers | null {
  const { session: gpu, escalated } = openGpuGuard(renderer, navigator.userAgent, shaderFingerprints());
  if (escalated) {
    console.warn(`[gpu] o driver caiu com "${escalated}" na abertura anterior; degraus agora:`, gpu.levels);
  }
  try {
    const layers = buildLayers(gl, gpu);
    if (!layers) session.set({ gpuFailed: true });
    return layers;
  } catch (error) {
    session.set({ errorText: failureText(error) });
    return null;
  }
}

/** A driver that has started anew has forgotten all that the layers gave it: new ones take their places. */
function restoreLostPicture(
  session: PlayerSession,
  gl: WebGL2RenderingContext,
  layers: RenderLayers,
  renderer: string,
): () => void {
  const listening = new AbortController();
  const { signal } = listening;
  // The context comes back only to who asks for it.
  gl.canvas.addEventListener("webglcontextlost", (event) => event.preventDefault(), { signal });
  const restore = () => {
    const renewed = openLayers(session, gl, renderer);
    if (!renewed) return;
    renewed.smoke.budget = layers.smoke.budget;
    renewed.particles.viewMode = layers.particles.viewMode;
    Object.assign(layers, renewed);
    const { bakeInfo } = session.state;
    if (bakeInfo) prepareLayers(layers, bakeInfo);
    applySettings(session);
  };
  gl.canvas.addEventListener("webglcontextrestored", restore, { signal });
  return () => listening.abort();
}

/** The device's limit may have been guessed before its graphics chip was known. */
function lowerMaxQuality(renderer: string): void {
  const { settings, patchSettings } = useAppStore.getState();
  const cap = autoMaxQuality(renderer);
  if (!SAFE_START && settings.qualityAuto && settings.maxQuality > cap) patchSettings({ maxQuality: cap });
}
