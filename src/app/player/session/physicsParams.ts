// Hands what the user has set on to the simulation and to the layers that draw it.
import { FREEZING_POINT } from "../../../numbers";
import type { WorldParams } from "../../../sim/world/worldParams";
import type { Settings } from "../../../ui/state/settings";
import { useAppStore } from "../../../ui/state/store";
import { setLayers } from "./renderLayers";
import type { PlayerSession } from "./session";

/** The scene's own gravity stays, unless the user has turned all off. */
function physicsParams(settings: Settings, sceneGravity: number): Partial<WorldParams> {
  // The keys are the names that `setParam` receives. Switches become 1 or 0, and `spallTempC` is
  // shifted from Celsius by `FREEZING_POINT`.
  return {
    heatBoost: settings.heatBoost,
    heatRate: settings.heatRate,
    coolingGain: settings.coolingGain,
    gravity: settings.gravity ? sceneGravity : 0,
    yieldScale: settings.yieldScale,
    strength: settings.strength,
    projectileStrength: settings.projectileStrength,
    impactBrake: settings.impactBrake,
    spalling: settings.spalling ? 1 : 0,
    spallTemp: settings.spallTempC + FREEZING_POINT,
    spallAmount: settings.spallAmount,
    ring: settings.plateRing ? 1 : 0,
    rodRing: settings.dartRing ? 1 : 0,
    airShock: settings.airShock ? 1 : 0,
    debrisLife: settings.debrisLifeS,
    farView: settings.farDebrisScreens,
    nukeShock: settings.nukeShock,
    nukeHeat: settings.nukeHeat,
  };
}

/**
 * Call it again once `bakeInfo` has changed, as `runScene` does: gravity and the particle radius
 * come from there. Before any scene is loaded gravity is sent as 0 and the radius stays untouched.
 * Without a client the layers are still set and the redraw is still asked for.
 */
export function applySettings(session: PlayerSession): void {
  const { layers, client, calm, state } = session;
  const { settings } = useAppStore.getState();
  if (layers) setLayers(layers, settings, state.bakeInfo, calm);
  const params = physicsParams(settings, state.bakeInfo?.gravity ?? 0);
  for (const [key, value] of Object.entries(params)) client?.setParam(key, value);
  session.needTick = true;
  session.needRedraw = true;
}

/**
 * Sends the speed as it stands at the call, so a later change of the state needs another call.
 */
export function applySpeed({ client, state }: PlayerSession): void {
  client?.setSpeed(state.speedMode, state.manualSpeed, state.pace);
}
