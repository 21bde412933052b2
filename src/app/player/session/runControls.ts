// What the controls and the keys do to a run, to the view and to the quality.
import { getExperiment } from "../../../content/experiments";
import { compositionBounds, targetsBounds } from "../../../content/placement";
import { QUALITY_PRESETS, withQuality } from "../../../content/quality";
import { translate } from "../../../i18n/translate";
import type { StepRequest } from "../../../sim/world/protocol";
import { autoMaxQuality } from "../../../ui/device/deviceCaps";
import { IS_ANDROID_APP } from "../../../ui/device/platform";
import { SAFE_START } from "../../../ui/device/startMarker";
import { defaultQualityId } from "../../../ui/state/settings";
import { useAppStore } from "../../../ui/state/store";
import { HANDLE_ROOM } from "../stage/marks";
import { fire } from "./fire";
import { qualityDecision } from "./qualityRules";
import { clearEffects } from "./renderLayers";
import { openedComposition, type PlayerSession } from "./session";

/** Fires the composition, or lets its run go on or stand still. */
export function playPause(session: PlayerSession): void {
  const { mode, playing, building } = session.state;
  if (building) return;
  if (mode === "compose") void fire(session);
  else session.setPlaying(!playing);
}

/** Back to the moment before the shot; with new materials the scene is built anew. */
export function restartRun(session: PlayerSession): void {
  if (session.matterChanged) {
    void fire(session);
    return;
  }
  session.client?.restart();
  if (session.layers) clearEffects(session.layers);
  session.sound.reset();
  session.set({ playing: false, probe: null });
  session.needTick = true;
  session.needRedraw = true;
  fitView(session);
}

export function backToCompose(session: PlayerSession): void {
  session.leaveRun();
  // Another tab may have changed a design on the stage.
  session.edit(session.state.composition);
  const { camera, layoutView } = session;
  if (!layoutView) {
    fitView(session);
    return;
  }
  camera.fitted = false;
  camera.zoom = layoutView.zoom;
  camera.moveCorner(layoutView.corner);
}

/** Presses the firing button of the scene's radio receivers and manual switches. */
export function triggerRemote(session: PlayerSession): void {
  if (session.state.mode !== "sim") return;
  session.client?.remote();
  session.setPlaying(true);
}

/** Lets the run advance by a little, and stand still again. */
export function stepRun(session: PlayerSession, mode: StepRequest["mode"], amount?: number): void {
  if (session.state.mode !== "sim") return;
  session.client?.step(mode, amount);
  session.set({ playing: false });
  session.needTick = true;
}

export function loadExperiment(session: PlayerSession, experimentId: string): void {
  const quality = defaultQualityId(useAppStore.getState().settings);
  session.edit(openedComposition(getExperiment(experimentId).comp, quality), { experimentId, selection: null });
  // Also when it is the same one as before.
  fitView(session);
}

/** Shows the whole stage, or in a run what is shot at. */
export function fitView(session: PlayerSession): void {
  const { composition, mode } = session.state;
  session.follow = null;
  if (mode === "sim") session.camera.fit(targetsBounds(composition), 40);
  else session.camera.fit(compositionBounds(composition), 70, HANDLE_ROOM);
}

/** Fits the view anew where something lies outside, unless the user has moved it. */
export function keepInSight(session: PlayerSession): void {
  const { camera, state } = session;
  const [x0, y0, x1, y1] = compositionBounds(state.composition);
  const [left, top] = camera.screenToWorld(0, 0);
  const [right, bottom] = camera.screenToWorld(camera.width, camera.height);
  const isSeen = left <= x0 && x1 <= right && bottom <= y0 && y1 <= top;
  if (camera.fitted && !isSeen) fitView(session);
}

/** A drawer covers so much of the stage from now on, pixels. As beside it, a run keeps its picture where it is. */
export function coverRight(session: PlayerSession, width: number): void {
  const { camera, state } = session;
  if (camera.coveredRight === width) return;
  camera.coveredRight = width;
  if (state.mode === "compose" && camera.fitted) fitView(session);
}

/** The next picture is saved. */
export function requestScreenshot(session: PlayerSession): void {
  session.screenshotRequested = true;
}

/** Whether a quality level may be applied now. One above what the device is trusted with is asked about first. */
export function pickQuality(session: PlayerSession, level: number): boolean {
  const { settings } = useAppStore.getState();
  if (level <= settings.maxQuality || SAFE_START) return true;
  const decision = qualityDecision(level, autoMaxQuality(), IS_ANDROID_APP);
  if (decision === "ask") {
    session.set({ riskyQuality: level });
    return false;
  }
  if (
    decision === "confirm" &&
    !confirm(translate("player.qualityRisk", { quality: translate(`quality.${QUALITY_PRESETS[level].id}`) }))
  )
    return false;
  raiseMaxQuality(session, level);
  return true;
}

/** The user's answer to the question that `pickQuality` has left open. */
export function acceptRiskyQuality(session: PlayerSession): void {
  const { riskyQuality, composition } = session.state;
  session.set({ riskyQuality: null });
  if (riskyQuality === null) return;
  raiseMaxQuality(session, riskyQuality);
  session.edit(withQuality(composition, riskyQuality));
}

function raiseMaxQuality(session: PlayerSession, level: number): void {
  useAppStore.getState().patchSettings({ maxQuality: level, qualityAuto: false });
  session.set({ autoQuality: null });
}
