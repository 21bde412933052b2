// Hands what the user has set of the sound on to its engine.
import { REVERB_QUALITY, SOUND_BUSES, type SoundBus, soundEngine } from "../../../audio/engine/SoundEngine";
import type { Settings } from "../../../ui/state/settings";

/**
 * A bus without a volume setting, or a name that `Settings` lacks, fails to compile here.
 */
const BUS_VOLUMES = {
  hit: "volHit",
  fracture: "volFracture",
  boom: "volBoom",
  fire: "volFire",
  electric: "volElectric",
} as const satisfies Record<SoundBus, keyof Settings>;

/**
 * Must name whatever `applySound` reads, or `soundChanged` misses an edit to it; `maxQuality` is
 * listed because it decides the reverb.
 */
const SOUND_SETTINGS = ["sound", "soundVolume", "maxQuality", ...Object.values(BUS_VOLUMES)] as const;

export function soundChanged(settings: Settings, before: Settings): boolean {
  return SOUND_SETTINGS.some((key) => settings[key] !== before[key]);
}

/**
 * Hands over every value, not just the changed ones, so it needs no earlier settings to compare
 * with.
 */
export function applySound(settings: Settings): void {
  soundEngine.setEnabled(settings.sound);
  soundEngine.setVolume(settings.soundVolume);
  soundEngine.setReverb(settings.maxQuality >= REVERB_QUALITY);
  for (const bus of SOUND_BUSES) soundEngine.setBusVolume(bus, settings[BUS_VOLUMES[bus]]);
}
