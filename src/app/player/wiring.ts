// Keeps everything in step with the player's state, the settings and what other screens hand over.
import { soundEngine } from "../../audio/engine/SoundEngine";
import { getProjectile } from "../../content/projectiles/registry";
import { onLanguageChange } from "../../i18n/language";
import type { Composition, TargetPlacement } from "../../scene/sceneTypes";
import { saveSettings } from "../../ui/state/settings";
import { type AppState, type PendingItems, useAppStore } from "../../ui/state/store";
import { shotAt, shotsAt } from "./compose/pickedItems";
import { fire, isOtherMatter, isPlayerShown } from "./session/fire";
import { applySettings, applySpeed } from "./session/physicsParams";
import { fitView } from "./session/runControls";
import type { PlayerSession, PlayerState } from "./session/session";
import { applySound, soundChanged } from "./session/soundSettings";
import { sameTargets } from "./stage/compositionEdits";

/** Stands on a stage that has no target when a projectile is to be tried. */
const TRIAL_TARGET: TargetPlacement = { targetId: "steel6", x: 0, y: 0, rotation: 0 };

/** Puts a target in the place of all others, or a single shot of a projectile in front of the first target. */
function withPending(composition: Composition, { target, projectile }: PendingItems): Composition {
  let { targets, shots } = composition;
  if (target !== null) {
    const placed = { targetId: target, x: 0, y: 0, rotation: targets[0]?.rotation ?? 0 };
    targets = [placed];
    shots = shotsAt(placed, shots);
  }
  if (projectile !== null) {
    shots = [shotAt(targets[0] ?? TRIAL_TARGET, getProjectile(projectile))];
  }
  return { ...composition, targets, shots };
}

function takePending(session: PlayerSession): void {
  const pending = useAppStore.getState().consumePending();
  if (pending.target !== null || pending.projectile !== null) {
    session.edit(withPending(session.state.composition, pending));
  }
}

function isBusy({ playing, building, addMenu, riskyQuality, heavyOffer }: PlayerState): boolean {
  return playing || building || addMenu !== null || riskyQuality !== null || heavyOffer !== null;
}

/** The stage shows something else than before, not the same things in other places. */
function isNewStage(state: PlayerState, before: PlayerState): boolean {
  return state.experimentId !== before.experimentId || !sameTargets(state.composition, before.composition);
}

/** A run that nobody sees stands still, and its sound with it. */
function pauseSound({ state }: PlayerSession): void {
  soundEngine.setPaused(!state.playing || !isPlayerShown());
}

function onStateChange(session: PlayerSession, state: PlayerState, before: PlayerState): void {
  const { overlay, layers } = session;
  const { setPlayerBusy, noteSimStarted, noteSimEnded, playerBusy } = useAppStore.getState();
  const { composition, selection, mode, playing, viewMode, speedMode, manualSpeed, pace } = state;
  if (composition !== before.composition) overlay?.setComposition(composition);
  if (composition !== before.composition || selection !== before.selection) {
    overlay?.setSelected(selection?.kind ?? null, selection?.index ?? -1);
  }
  // The frame loop hides it once there is something else to see.
  if (mode !== before.mode && mode === "compose") overlay?.setVisible(true);
  if (isNewStage(state, before)) fitView(session);
  if (viewMode !== before.viewMode && layers) {
    layers.particles.viewMode = viewMode;
    session.needRedraw = true;
  }
  if (speedMode !== before.speedMode || manualSpeed !== before.manualSpeed || pace !== before.pace) applySpeed(session);
  // The next frame brings the full statistics.
  if (state.readingsOpen !== before.readingsOpen || state.drawerMode !== before.drawerMode) session.needTick = true;
  if (playing !== before.playing) {
    pauseSound(session);
    (playing ? noteSimStarted : noteSimEnded)();
  }
  if (isBusy(state) !== playerBusy) setPlayerBusy(!playerBusy);
}

function onAppChange(session: PlayerSession, state: AppState, before: AppState): void {
  if (state.pendingProjectile !== before.pendingProjectile || state.pendingTarget !== before.pendingTarget) {
    takePending(session);
  }
  // What was deleted leaves the stage, and what was changed ends a run, unless that was done in another tab.
  const goesOn = state.libraryChangedElsewhere && session.state.mode === "sim";
  if (state.libraryVersion !== before.libraryVersion && !goesOn) session.edit(session.state.composition);
  if (state.settings !== before.settings) {
    applySettings(session);
    if (soundChanged(state.settings, before.settings)) applySound(state.settings);
    saveSettings(state.settings, before.settings);
  }
  if (isPlayerShown(state) !== isPlayerShown(before)) pauseSound(session);
  if (state.panelOpen !== before.panelOpen) session.needTick = true;
  if (isOtherMatter(state, before)) {
    onMatterChange(session, state.materialTuning !== before.materialTuning && state.tunedElsewhere);
  }
}

/**
 * A run shows the matter that it was built of: it starts anew, or does so once it is restarted where the user is busy
 * elsewhere.
 */
function onMatterChange(session: PlayerSession, elsewhere: boolean): void {
  if (session.state.building || session.state.mode !== "sim") return;
  session.matterChanged = true;
  if (isPlayerShown() && !elsewhere) void fire(session);
}

/** Starts with everything in step; ends when the returned function is called. */
export function wirePlayer(session: PlayerSession): () => void {
  const { composition } = session.state;
  const { settings } = useAppStore.getState();
  session.overlay?.setComposition(composition);
  session.overlay?.setVisible(true);
  applySpeed(session);
  applySettings(session);
  applySound(settings);
  pauseSound(session);
  saveSettings(settings);
  const stops = [
    soundEngine.attach(),
    session.store.subscribe((state, before) => onStateChange(session, state, before)),
    useAppStore.subscribe((state, before) => onAppChange(session, state, before)),
    // The readings of a run that stands still are written anew, too.
    onLanguageChange(() => {
      session.needTick = true;
    }),
  ];
  takePending(session);
  return () => {
    for (const stop of stops) stop();
    useAppStore.getState().setPlayerBusy(false);
  };
}
