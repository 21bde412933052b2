// Fire: turns the composition into a running simulation, at a quality that the device can bear.
import { composeScene } from "../../../content/composer";
import { type SceneSizeEstimate, sceneSizeEstimate, sceneTooLarge } from "../../../content/sceneSize";
import { translate } from "../../../i18n/translate";
import type { Composition, Scene } from "../../../scene/sceneTypes";
import { type SimClient, SimError } from "../../../sim/world/client/SimClient";
import { autoMaxQuality } from "../../../ui/device/deviceCaps";
import { clearUnfinished, markUnfinished, SAFE_START } from "../../../ui/device/startMarker";
import { type AppState, useAppStore } from "../../../ui/state/store";
import { noteReviewSim } from "../../shell/review";
import { countFire } from "../../shell/usage";
import { applySettings, applySpeed } from "./physicsParams";
import { effectiveQualityCap, findLighterQuality, heavyLimit, sceneWeight } from "./qualityRules";
import { prepareLayers } from "./renderLayers";
import { builtComposition } from "./scenePlan";
import type { HeavyOffer, PlayerSession } from "./session";

/** A scene that has run this long won't end the page any more, ms. */
const SETTLED_AFTER = 3000;

/** What the user reads of an error of the simulation. */
export function sceneErrorText(message: string, code?: string): string {
  return code === "sceneTooLarge" ? translate("player.sceneTooLarge") : message;
}

export function failureText(error: unknown): string {
  if (!(error instanceof Error)) return String(error);
  return sceneErrorText(error.message, error instanceof SimError ? error.code : undefined);
}

/** The player's tab is open, and nothing lies over the app. */
export function isPlayerShown({ screen, tab } = useAppStore.getState()): boolean {
  return screen === "game" && tab === "player";
}

/** The materials that scenes are built of have changed, or how strong they are. */
export function isOtherMatter(state: AppState, before: AppState): boolean {
  const { strength, projectileStrength } = before.settings;
  const isAsStrong = state.settings.strength === strength && state.settings.projectileStrength === projectileStrength;
  return state.materialTuning !== before.materialTuning || !isAsStrong;
}

/** Does nothing while a scene is being built, or on a device that can't draw. */
export async function fire(session: PlayerSession): Promise<void> {
  const { client, state } = session;
  if (!client || state.building) return;
  if (state.drawerMode) useAppStore.getState().setPanelOpen(false);
  session.set({ building: true, errorText: null });
  let outdated = false;
  try {
    const scene = composeToFire(session);
    if (scene) {
      await runScene(session, client, scene);
      outdated = session.matterChanged;
    }
  } catch (error) {
    // The client's `onError` has ended the note of the unfinished scene.
    session.set({ errorText: failureText(error) });
  }
  session.set({ building: false });
  // The matter has changed while the scene was built.
  if (outdated && session.state.mode === "sim" && isPlayerShown()) await fire(session);
}

/** Null when the scene is too large, or so heavy that the user is asked first. */
function composeToFire(session: PlayerSession): Scene | null {
  const maxQuality = adaptMaxQuality(session);
  session.costs.begin();
  const { scene } = composeScene(builtComposition(session.state.composition, maxQuality));
  const size = sceneSizeEstimate(scene);
  if (sceneTooLarge(size)) {
    session.set({ errorText: translate("player.sceneTooLarge") });
    return null;
  }
  const heavyOffer = lighterOffer(session, size);
  session.set({ heavyOffer });
  return heavyOffer ? null : scene;
}

/** Lets the quality limit follow what runs have cost on this device, unless the user has set it. */
function adaptMaxQuality(session: PlayerSession): number {
  const { settings, patchSettings } = useAppStore.getState();
  const { maxQuality, frameBudgetMs, qualityAuto } = settings;
  const level = qualityAuto ? session.costs.take(maxQuality, frameBudgetMs, autoMaxQuality()) : null;
  if (level === null) return maxQuality;
  patchSettings({ maxQuality: level });
  session.set({ autoQuality: level < maxQuality ? level : null });
  return level;
}

/** A lighter version of a scene that is heavy for the device; null when the scene may run as it is. */
function lighterOffer(session: PlayerSession, size: SceneSizeEstimate): HeavyOffer | null {
  const { composition, effective } = session.state;
  const { heavyWarn, maxQuality, qualityAuto } = useAppStore.getState().settings;
  if (!heavyWarn || SAFE_START || session.acceptedHeavy === effective) return null;
  const cap = effectiveQualityCap(autoMaxQuality(), maxQuality, qualityAuto);
  const weight = sceneWeight(size);
  if (weight <= heavyLimit(cap)) return null;
  const estimate = (candidate: Composition) =>
    sceneWeight(sceneSizeEstimate(composeScene(builtComposition(candidate, maxQuality)).scene));
  const lighter = findLighterQuality(composition, weight, cap, estimate);
  return lighter && { particles: size.particles, wide: size.particles <= heavyLimit(cap), lighter };
}

async function runScene(session: PlayerSession, client: SimClient, scene: Scene): Promise<void> {
  const before = session.state;
  const settled = useAppStore.getState();
  clearTimeout(session.markerTimer);
  markUnfinished("scene");
  const bakeInfo = await client.load(scene, settled.materialTuning);
  session.markerTimer = setTimeout(() => clearUnfinished("scene"), SETTLED_AFTER);
  session.matterChanged = isOtherMatter(useAppStore.getState(), settled);
  session.set({ bakeInfo });
  session.sound.setScene(bakeInfo);
  if (session.layers) prepareLayers(session.layers, bakeInfo);
  applySettings(session);
  applySpeed(session);
  // Whoever has edited the stage meanwhile, or left a run that is built anew, wants to see the stage.
  const { effective, mode } = session.state;
  if (effective !== before.effective || mode !== before.mode) return;
  const { camera } = session;
  if (mode === "compose") {
    session.layoutView = camera.fitted ? null : { corner: camera.screenToWorld(0, 0), zoom: camera.zoom };
  }
  session.follow = null;
  session.set({ mode: "sim" });
  session.setPlaying(true);
  countFire();
  noteReviewSim();
}

/** Runs the lighter version that was offered. */
export function runLighter(session: PlayerSession, dontAsk: boolean): void {
  const { heavyOffer } = session.state;
  if (!heavyOffer) return;
  session.edit(heavyOffer.lighter.comp);
  runAnyway(session, dontAsk);
}

/** Runs the heavy scene, and doesn't ask again until it changes. */
export function runAnyway(session: PlayerSession, dontAsk: boolean): void {
  if (dontAsk) useAppStore.getState().patchSettings({ heavyWarn: false });
  session.set({ heavyOffer: null });
  session.acceptedHeavy = session.state.effective;
  void fire(session);
}
