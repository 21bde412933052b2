// The user's settings: their defaults and ranges, and how they outlive the page.
//
// Only what comes from storage is checked; a change made while the program runs holds as it is until the next start.

import { DEFAULT_QUALITY, QUALITY_PRESETS } from "../../content/quality";
import { isRecord } from "../../isRecord";
import { readStoredJson, storeJson } from "../../keyValueStore";
import { clamp } from "../../numbers";
import { autoMaxQuality } from "../device/deviceCaps";

const SETTINGS_STORAGE_KEY = "tarvex.settings.v4";

export interface Settings {
  /** Brightness of glowing hot particles. */
  readonly glow: number;
  /** Factor on heat from impacts, friction and plastic work; 1 is physical. */
  readonly heatBoost: number;
  /** Factor on heat conduction and loss to the air. */
  readonly heatRate: number;
  /** Factor on surface cooling; 0 loses nothing to the air. */
  readonly coolingGain: number;
  /** Drawn particle radius as a fraction of the lattice spacing. */
  readonly particleScale: number;
  readonly gridAlpha: number;
  readonly gravity: boolean;
  /** Per display frame. */
  readonly maxSubsteps: number;
  /** Milliseconds of simulation work per display frame. */
  readonly frameBudgetMs: number;
  /** The camera eases onto the first contact. */
  readonly followImpact: boolean;
  /** Videos are recorded frame by frame. */
  readonly smoothRecording: boolean;
  /** How much the automatic slow motion brakes on an impact; 1 is off. */
  readonly impactBrake: number;
  /** Armour spalls from its inside face. */
  readonly spalling: boolean;
  /** Of the fragments, °C. */
  readonly spallTempC: number;
  /** How easily armour spalls. */
  readonly spallAmount: number;
  /** Plates hold together around the hole of a light round. */
  readonly plateRing: boolean;
  /** Walls of a hole support each other against a long rod. */
  readonly dartRing: boolean;
  /** Explosions push through the air. */
  readonly airShock: boolean;
  /** Factor on the nuclear shock push. */
  readonly nukeShock: number;
  /** Factor on nuclear heating. */
  readonly nukeHeat: number;
  /** Seconds before loose fragments fade; 0 is never. */
  readonly debrisLifeS: number;
  /** How far past the view, in screen sizes, flying matter may go before it leaves the simulation. */
  readonly farDebrisScreens: number;
  /** Factor on the energy of explosives and fire. */
  readonly yieldScale: number;
  /** Factor on the strength of targets. */
  readonly strength: number;
  readonly projectileStrength: number;
  /** Brightness of fire, fireballs and glowing vapour. */
  readonly fireGain: number;
  readonly flashGain: number;
  /** Brightness of currents, sparks and lamps. */
  readonly electricGain: number;
  /** The highest quality level that a scene is built at. */
  readonly maxQuality: number;
  /** How many levels there were when `maxQuality` was stored. */
  readonly qualityLevels: number;
  /** The program may change `maxQuality` by itself. */
  readonly qualityAuto: boolean;
  /** Before a heavy scene, offer a lighter version. */
  readonly heavyWarn: boolean;
  readonly sound: boolean;
  /** Master volume. */
  readonly soundVolume: number;
  /** Impacts and metal. */
  readonly volHit: number;
  readonly volFracture: number;
  /** Explosions and flight. */
  readonly volBoom: number;
  readonly volFire: number;
  /** Electric arcs and the Geiger counter. */
  readonly volElectric: number;
  /** The quality level that experiments open with; −1 is automatic. */
  readonly defaultQuality: number;
  readonly imperial: boolean;
}

type KeysOf<Value> = { [Key in keyof Settings]: Settings[Key] extends Value ? Key : never }[keyof Settings];
export type NumberKey = KeysOf<number>;
export type FlagKey = KeysOf<boolean>;

export const DEFAULT_SETTINGS: Settings = {
  glow: 1.2,
  heatBoost: 1,
  heatRate: 1,
  coolingGain: 1,
  particleScale: 0.9,
  gridAlpha: 0.22,
  gravity: true,
  maxSubsteps: 256,
  frameBudgetMs: 13,
  followImpact: false,
  smoothRecording: false,
  impactBrake: 2,
  spalling: true,
  spallTempC: 170,
  spallAmount: 0.5,
  plateRing: true,
  dartRing: true,
  airShock: true,
  nukeShock: 1,
  nukeHeat: 1,
  debrisLifeS: 0,
  farDebrisScreens: 2.5,
  yieldScale: 1,
  strength: 1,
  projectileStrength: 1,
  fireGain: 1,
  flashGain: 1,
  electricGain: 1,
  maxQuality: 5,
  qualityLevels: 0,
  qualityAuto: true,
  heavyWarn: true,
  sound: true,
  soundVolume: 0.7,
  volHit: 1,
  volFracture: 1,
  volBoom: 1,
  volFire: 1,
  volElectric: 1,
  defaultQuality: -1,
  imperial: false,
};

/** Least and greatest value of every number. */
export const SETTINGS_RANGES: Readonly<Record<NumberKey, readonly [number, number]>> = {
  glow: [0, 3],
  heatBoost: [1, 8],
  heatRate: [0.1, 100],
  coolingGain: [0, 20],
  particleScale: [0.5, 1.3],
  gridAlpha: [0, 1],
  maxSubsteps: [8, 1024],
  frameBudgetMs: [6, 60],
  impactBrake: [1, 3],
  spallTempC: [20, 1200],
  spallAmount: [0, 1],
  nukeShock: [0, 3],
  nukeHeat: [0, 3],
  debrisLifeS: [0, 60],
  farDebrisScreens: [0.25, 10],
  yieldScale: [0.1, 8],
  strength: [0.25, 6],
  projectileStrength: [0.25, 6],
  fireGain: [0, 3],
  flashGain: [0, 3],
  electricGain: [0, 3],
  maxQuality: [0, 5],
  qualityLevels: [0, 64],
  soundVolume: [0, 1],
  volHit: [0, 1],
  volFracture: [0, 1],
  volBoom: [0, 1],
  volFire: [0, 1],
  volElectric: [0, 1],
  defaultQuality: [-1, 5],
};

function isNumberKey(key: string): key is NumberKey {
  return key in SETTINGS_RANGES;
}

function isFlagKey(key: string): key is FlagKey {
  return key in DEFAULT_SETTINGS && !isNumberKey(key);
}

/** A complete record from a value of any origin: what is missing or of the wrong type takes its default. */
function sanitizeSettings(value: unknown): Settings {
  const settings: { -readonly [Key in keyof Settings]: Settings[Key] } = { ...DEFAULT_SETTINGS };
  if (!isRecord(value)) return settings;
  for (const key of Object.keys(DEFAULT_SETTINGS)) {
    const stored = value[key];
    if (isFlagKey(key)) {
      if (typeof stored === "boolean") settings[key] = stored;
    } else if (isNumberKey(key) && typeof stored === "number" && Number.isFinite(stored)) {
      const [least, greatest] = SETTINGS_RANGES[key];
      settings[key] = clamp(stored, least, greatest);
    }
  }
  // Both are places in the table of presets.
  settings.defaultQuality = Math.round(settings.defaultQuality);
  settings.maxQuality = Math.round(settings.maxQuality);
  return settings;
}

export function loadSettings(): Settings {
  const automatic = autoMaxQuality();
  const qualityLevels = QUALITY_PRESETS.length;
  const stored = readStoredJson(SETTINGS_STORAGE_KEY);
  if (stored === undefined) return { ...DEFAULT_SETTINGS, maxQuality: automatic, qualityLevels };

  const settings = sanitizeSettings(stored);
  const has = (key: keyof Settings) => isRecord(stored) && key in stored;
  // Older records had one strength for both, and changed the quality limit without a note of who did it.
  const projectileStrength = has("projectileStrength") ? settings.projectileStrength : settings.strength;
  const qualityAuto = has("qualityAuto") ? settings.qualityAuto : settings.maxQuality === automatic;
  // Whoever had the top level of a shorter table wants the best that the device can do, not the same number.
  const wasTop = settings.qualityLevels !== qualityLevels && settings.maxQuality >= settings.qualityLevels - 1;
  const maxQuality = wasTop ? automatic : settings.maxQuality;
  return { ...settings, projectileStrength, qualityAuto, maxQuality, qualityLevels };
}

export function saveSettings(settings: Settings): void {
  storeJson(SETTINGS_STORAGE_KEY, settings);
}

/** The preset that experiments open with. */
export function defaultQualityId({ defaultQuality }: Settings): string {
  return QUALITY_PRESETS[defaultQuality]?.id ?? DEFAULT_QUALITY;
}

/** What the automatic choice comes to on a device that is held to a level. */
export function defaultQualityUnderCap(cap: number): string {
  const level = QUALITY_PRESETS.findIndex(({ id }) => id === DEFAULT_QUALITY);
  return QUALITY_PRESETS[clamp(level, 0, cap)].id;
}
