// The main loop of the page: once for each frame of the display it takes the next frame of the simulation, hands it to
// the layers, the sound and the readings, asks for another one, and draws when something has changed.

import { getLocale } from "../../../i18n/language";
import { frameRecords, RECORD_BYTES } from "../../../sim/state/renderRecord";
import type { SimClient } from "../../../sim/world/client/SimClient";
import type { SimFrame } from "../../../sim/world/protocol";
import { type DeviceFacts, devicePixelRatioFor } from "../../../ui/device/deviceCaps";
import { headerReach } from "../../../ui/device/layout";
import { PERF_MODE } from "../../../ui/device/platform";
import { SAFE_START } from "../../../ui/device/startMarker";
import { useAppStore } from "../../../ui/state/store";
import { isImperial } from "../../../ui/units";
import { saveCapture } from "../../recording/saveCapture";
import { CpuNote } from "../hud/cpuNote";
import { PerfPanel } from "../hud/perfPanel";
import { PlayedSpeed } from "../hud/playedSpeed";
import { updateScaleBar } from "../hud/scaleBar";
import { updateHud, writeHud } from "../hud/updateHud";
import type { RenderLayers } from "../session/renderLayers";
import { fitView } from "../session/runControls";
import type { PlayerSession } from "../session/session";
import type { CompositionOverlay } from "../stage/CompositionOverlay";
import type { Camera2D } from "../stage/camera";
import { CameraShake, contactView, easeCamera, isOriginFar } from "./cameraMotion";
import { FlashBoost } from "./flashBoost";
import { isViewPaused, Pacer } from "./pacer";
import { drawPicture, effectsMove, feedEffects, uploadParticles } from "./picture";

/** The pointer's copy of the particles is renewed this often while the run plays, ms. */
const PROBE_COPY_MS = 100;
const FPS_WINDOW_MS = 500;

/** What the mounted player draws with. */
interface MountedStage {
  readonly surface: HTMLCanvasElement;
  readonly layers: RenderLayers;
  readonly overlay: CompositionOverlay;
  readonly client: SimClient;
  readonly device: DeviceFacts;
}

/** Finds out whether any of a row of values has changed since the last frame. */
class Changes {
  private readonly values: unknown[] = [];
  private seen = 0;
  private any = false;

  see(value: unknown): this {
    if (value !== this.values[this.seen]) this.any = true;
    this.values[this.seen++] = value;
    return this;
  }

  /** Ends the row. */
  found(): boolean {
    const { any } = this;
    this.seen = 0;
    this.any = false;
    return any;
  }
}

export class FrameLoop {
  private readonly pacer: Pacer;
  private readonly boost = new FlashBoost();
  private readonly shake = new CameraShake();
  private readonly cpuNote = new CpuNote();
  private readonly speed = new PlayedSpeed();
  private readonly perf: PerfPanel | null;
  /** Where the labels over the picture belong, and whatever else asks for a new picture. */
  private readonly labelChanges = new Changes();
  private readonly stateChanges = new Changes();
  private request = 0;
  private pixelRatio = 1;
  private windowSize = "";
  /** The frame that is drawn; null while the stage is edited. */
  private shown: SimFrame | null = null;
  private lastSimTime = -1;
  private lastProbeCopy = Number.NEGATIVE_INFINITY;
  private lastSound: number | null = null;
  /** A picture is owed, and the time since the last one, ms. */
  private needsDraw = true;
  private skipped = 0;
  /** Frames since `countedSince`. */
  private counted = 0;
  private countedSince: number;

  constructor(
    private readonly session: PlayerSession,
    private readonly stage: MountedStage,
  ) {
    const now = performance.now();
    this.pacer = new Pacer(session, now);
    this.perf = PERF_MODE ? new PerfPanel(now) : null;
    this.countedSince = now;
  }

  start(): void {
    this.request = requestAnimationFrame(this.renderFrame);
  }

  stop(): void {
    cancelAnimationFrame(this.request);
  }

  /** Asks for the next frame of the simulation, if it is time for one. */
  readonly tickSimulation = (): void => this.pacer.tick(performance.now());

  /** Keeps surface and camera to the room that the stage has on the page. */
  readonly onResize = (): void => {
    const { surface, device } = this.stage;
    const { camera, state } = this.session;
    const bounds = surface.getBoundingClientRect();
    const width = Math.max(1, bounds.width);
    const height = Math.max(1, bounds.height);
    const deviceRatio = window.devicePixelRatio;
    const facts = { ...device, safeStart: SAFE_START, deviceRatio, cssWidth: width, cssHeight: height };
    this.pixelRatio = devicePixelRatioFor(facts);
    const windowSize = `${window.innerWidth} × ${window.innerHeight}`;
    // Only what lies beside the stage has changed, such as the panel at its right.
    const beside = windowSize === this.windowSize;
    this.windowSize = windowSize;
    const { collapsed } = camera;
    const keepsCorner = !collapsed && width > 2 && (beside || Math.abs(height - camera.height) < 0.5);
    const corner = camera.screenToWorld(0, 0);
    camera.width = width;
    camera.height = height;
    if (keepsCorner) camera.moveCorner(corner);
    camera.covered = headerReach();
    surface.width = Math.max(1, Math.round(width * this.pixelRatio));
    surface.height = Math.max(1, Math.round(height * this.pixelRatio));
    const running = state.mode === "sim";
    if (!camera.collapsed && (collapsed || (camera.fitted && !(running && beside)))) fitView(this.session);
    this.needsDraw = true;
    if (isViewPaused(this.session)) return;
    // The new size has emptied the surface, and the page is painted before the next frame.
    this.placeLabels();
    this.draw(performance.now(), 0, false);
  };

  private readonly renderFrame = (): void => {
    this.request = requestAnimationFrame(this.renderFrame);
    const { session, pacer } = this;
    const { recorder, brake, camera, sound, state } = session;
    const { client, layers } = this.stage;
    const now = performance.now();
    const running = state.mode === "sim";
    const paused = isViewPaused(session);
    pacer.beginFrame(now);
    sound.tap = recorder?.sound ?? null;
    let frame = recorder && running && !paused ? client.take() : null;
    const recorded = frame?.playing ?? false;
    if (recorded) pacer.advanceRecording();
    const elapsed = pacer.elapsed(now);
    this.countFrames(now);
    if (session.needRedraw) this.needsDraw = true;
    session.needRedraw = false;
    if (paused) {
      this.needsDraw = true;
      pacer.tick(now);
      session.filming?.(null);
      return;
    }

    const held = running && !recorder && (brake?.behind(now) ?? false);
    let moving = running && this.boost.decay(elapsed);
    if (moving) this.boost.light(layers.postFx, useAppStore.getState().settings);
    if (!running) this.shown = null;
    else if (!recorder && !held) frame = client.take();
    if (frame) this.takeFrame(frame, now);
    if (running) this.keepOriginNear(camera);
    pacer.tick(now);
    this.perf?.update(session.hud.perf, now);

    easeCamera(session, elapsed);
    moving ||= this.shake.active || session.follow !== null;
    moving ||= this.shown !== null && effectsMove(layers, state.playing);
    this.shake.apply(camera, pacer.time(now), elapsed);
    const moved = this.placeLabels();
    const changed = this.stateChanged();
    this.skipped += elapsed;
    this.needsDraw ||=
      frame !== null || moved || changed || moving || session.screenshotRequested || session.filming !== null;
    if (!this.needsDraw) this.skipped = 0;
    else if (!held) this.draw(now, this.skipped, recorded);
    this.shake.undo(camera);
  };

  private countFrames(now: number): void {
    const span = now - this.countedSince;
    if (span < FPS_WINDOW_MS) return;
    writeHud(this.session.hud, { fps: ((this.counted * 1000) / span).toFixed(0) });
    this.counted = 0;
    this.countedSince = now;
  }

  private takeFrame(frame: SimFrame, now: number): void {
    const { session, stage } = this;
    const { camera, sound, state } = session;
    const { particles } = stage.layers;
    const time = this.pacer.time(now);
    const t = time / 1000;
    this.counted++;
    uploadParticles(stage.layers, frame);
    this.copyForProbe(frame, time);
    sound.frame(frame, t, this.lastSound === null ? 1 / 60 : t - this.lastSound, camera);
    this.lastSound = t;
    stage.client.recycle(frame.buffer, frame.stamp, frame.fillEpoch);
    // Until now the composition has stood in for the scene.
    if (!this.shown) stage.overlay.setVisible(false);
    this.shown = frame;

    const passed = this.lastSimTime < 0 ? 0 : frame.simTime - this.lastSimTime;
    if (passed !== 0) particles.blurDt = Math.max(0, passed);
    this.lastSimTime = frame.simTime;
    feedEffects(stage.layers, frame, camera, t);
    this.updateReadings(frame, now);
    this.perf?.addFrame(frame, sound.lastMs, particles.uploadedBytes);
    session.costs.sample(frame.substepCostMs, frame.count, frame.substeps);
    if (!useAppStore.getState().settings.followImpact || !state.bakeInfo) return;
    session.follow = contactView(frame, camera, state.bakeInfo.h) ?? session.follow;
  }

  /** The buffer goes back to the simulation, but the pointer may ask at any time. */
  private copyForProbe({ buffer, count, originX, originY }: SimFrame, time: number): void {
    const { session } = this;
    if (!session.hovering || (session.state.playing && time - this.lastProbeCopy < PROBE_COPY_MS)) return;
    this.lastProbeCopy = time;
    session.probeCopy = frameRecords(buffer.slice(0, count * RECORD_BYTES), count, originX, originY);
  }

  private updateReadings(frame: SimFrame, now: number): void {
    const { session, boost } = this;
    const atStart = frame.scalars.simTime <= 0;
    if (atStart !== session.state.atStart) session.set({ atStart });
    const shake = boost.feed(frame);
    if (!session.calm) this.shake.raise(shake);
    boost.light(this.stage.layers.postFx, useAppStore.getState().settings);
    updateHud(session.hud, frame, this.speed.take(frame, this.pacer.time(now)));
    this.cpuNote.update(frame.capped, session.recorder !== null, now);
    if (session.hud.capped) session.hud.capped.hidden = !this.cpuNote.shown;
  }

  private keepOriginNear({ x, y, zoom }: Camera2D): void {
    const { pacer } = this;
    if (!isOriginFar(pacer.originX, x, zoom) && !isOriginFar(pacer.originY, y, zoom)) return;
    pacer.originX = x;
    pacer.originY = y;
    this.session.needTick = true;
  }

  /** Moves what lies over the picture along with it; false when everything has stayed as it was. */
  private placeLabels(): boolean {
    const { surface, overlay } = this.stage;
    const { camera, hud } = this.session;
    this.labelChanges.see(camera.x).see(camera.y).see(camera.zoom).see(camera.width).see(camera.height);
    this.labelChanges.see(surface.width).see(surface.height).see(this.pixelRatio);
    this.labelChanges.see(overlay.version).see(getLocale()).see(isImperial());
    if (!this.labelChanges.found()) return false;
    updateScaleBar(hud, camera.zoom);
    overlay.sync(camera);
    return true;
  }

  private stateChanged(): boolean {
    const { mode, composition } = this.session.state;
    const { viewMode } = this.stage.layers.particles;
    return this.stateChanges.see(mode).see(composition).see(viewMode).see(useAppStore.getState().settings).found();
  }

  /** `passed`: wall time since the last picture, ms. */
  private draw(now: number, passed: number, recorded: boolean): void {
    const { session, stage, pacer } = this;
    const { surface, layers } = stage;
    this.needsDraw = false;
    this.skipped = 0;
    this.perf?.addDraw();
    const times = { t: pacer.time(now) / 1000, dt: passed / 1000, playing: session.state.playing };
    drawPicture(layers, surface, session.camera, this.pixelRatio, this.shown, times);
    if (recorded) session.recorder?.addFrame(surface);
    session.filming?.(surface);
    session.brake?.mark(now);
    if (session.screenshotRequested) this.savePicture();
  }

  /** In the same callback as the draw: later the surface may be empty. */
  private savePicture(): void {
    this.session.screenshotRequested = false;
    this.stage.surface.toBlob((picture) => {
      if (picture) void saveCapture(picture, "png");
    }, "image/png");
  }
}
