// The user's settings: a row for each, and how they outlive the page.
//
// Only what comes from storage is checked; a change made while the program runs holds as it is until the next start.

import { DEFAULT_QUALITY, QUALITY_PRESETS, type QualityId } from "../../content/quality";
import type { HintedKey } from "../../i18n/translate";
import { isRecord } from "../../isRecord";
import { readStoredJson, readStoredRecord, storeJson } from "../../keyValueStore";
import { clamp } from "../../numbers";
import { autoMaxQuality } from "../device/deviceCaps";

const SETTINGS_STORAGE_KEY = "tarvex.settings.v4";

/** The tabs of the settings dialog. */
export type SettingsTab = "visual" | "sound" | "physics" | "performance" | "materials" | "shortcuts" | "general";

interface SettingRow {
  /** The default. The setting has its type. */
  readonly factory: boolean | number;
  /** Least and greatest value; every number has them. */
  readonly range?: readonly [number, number];
  /** What its slider moves over, where that isn't the range. */
  readonly slider?: readonly [number, number];
  /** Where the user finds it; null for what the program finds out about the device. */
  readonly tab: SettingsTab | null;
  /** The key of its name; with "Hint" behind it, that of its explanation. */
  readonly text?: HintedKey;
}

export const SETTINGS = {
  /** Brightness of glowing hot particles. */
  glow: { factory: 1.2, range: [0, 3], tab: "visual", text: "settings.glow" },
  /** Factor on heat from impacts, friction and plastic work; 1 is physical. */
  heatBoost: { factory: 1, range: [1, 8], tab: "physics", text: "settings.heatBoost" },
  /** Factor on heat conduction and loss to the air. */
  heatRate: { factory: 1, range: [0.1, 100], tab: "physics", text: "settings.heatRate" },
  /** Factor on surface cooling; 0 loses nothing to the air. */
  coolingGain: { factory: 1, range: [0, 20], tab: "physics", text: "settings.cooling" },
  /** Drawn particle radius as a fraction of the lattice spacing. */
  particleScale: { factory: 0.9, range: [0.35, 1.3], slider: [0.35, 1.1], tab: "visual", text: "settings.particle" },
  gridAlpha: { factory: 0.22, range: [0, 1], tab: "visual", text: "settings.grid" },
  gravity: { factory: true, tab: "physics", text: "settings.gravity" },
  /** Per display frame. */
  maxSubsteps: { factory: 256, range: [8, 1024], tab: "performance", text: "settings.substeps" },
  /** Milliseconds of simulation work per display frame. */
  frameBudgetMs: { factory: 13, range: [6, 60], tab: "performance", text: "settings.effort" },
  /** The camera eases onto the first contact. */
  followImpact: { factory: false, tab: "visual", text: "settings.followImpact" },
  /** Videos are recorded frame by frame. */
  smoothRecording: { factory: false, tab: "visual", text: "settings.smoothRecording" },
  /** How much the automatic slow motion brakes on an impact; 1 is off. */
  impactBrake: { factory: 2, range: [1, 3], tab: "visual", text: "settings.impactBrake" },
  /** Armour spalls from its inside face. */
  spalling: { factory: true, tab: "physics", text: "settings.spalling" },
  /** Of the fragments, °C. */
  spallTempC: { factory: 170, range: [20, 1200], tab: "physics", text: "settings.spallTemp" },
  /** How easily armour spalls. */
  spallAmount: { factory: 0.5, range: [0, 1], tab: "physics", text: "settings.spallAmount" },
  /** Plates hold together around the hole of a light round. */
  plateRing: { factory: true, tab: "physics", text: "settings.ring" },
  /** Walls of a hole support each other against a long rod. */
  dartRing: { factory: true, tab: "physics", text: "settings.dartRing" },
  /** Explosions push through the air. */
  airShock: { factory: true, tab: "physics", text: "settings.airShock" },
  /** Factor on the nuclear shock push. */
  nukeShock: { factory: 1, range: [0, 3], tab: "physics", text: "settings.nukeShock" },
  /** Factor on nuclear heating. */
  nukeHeat: { factory: 1, range: [0, 3], tab: "physics", text: "settings.nukeHeat" },
  /** Seconds before loose fragments fade; 0 is never. */
  debrisLifeS: { factory: 0, range: [0, 60], tab: "performance", text: "settings.debrisLife" },
  /** How far past the view, in screen sizes, flying matter may go before it leaves the simulation. */
  farDebrisScreens: { factory: 2.5, range: [0.25, 10], tab: "performance", text: "settings.farDebris" },
  /** Factor on the energy of explosives and fire. */
  yieldScale: { factory: 1, range: [0.1, 8], tab: "physics", text: "settings.yield" },
  /** Factor on the strength of targets. */
  strength: { factory: 1, range: [0.25, 6], tab: "physics", text: "settings.strength" },
  projectileStrength: { factory: 1, range: [0.25, 6], tab: "physics", text: "settings.projectileStrength" },
  /** Brightness of fire, fireballs and glowing vapour. */
  fireGain: { factory: 1, range: [0, 3], tab: "visual", text: "settings.fire" },
  flashGain: { factory: 1, range: [0, 3], tab: "visual", text: "settings.flash" },
  /** Brightness of currents, sparks and lamps. */
  electricGain: { factory: 1, range: [0, 3], tab: "visual", text: "settings.electric" },
  /** The highest quality level that a scene is built at. */
  maxQuality: { factory: 5, range: [0, 5], tab: null },
  /** How many levels there were when `maxQuality` was stored. */
  qualityLevels: { factory: 0, range: [0, 64], tab: null },
  /** The program may change `maxQuality` by itself. */
  qualityAuto: { factory: true, tab: null },
  /** Before a heavy scene, offer a lighter version. */
  heavyWarn: { factory: true, tab: "performance", text: "settings.heavyWarn" },
  sound: { factory: true, tab: "sound", text: "settings.sound" },
  /** Master volume. */
  soundVolume: { factory: 0.7, range: [0, 1], tab: "sound", text: "settings.soundVolume" },
  /** Impacts and metal. */
  volHit: { factory: 1, range: [0, 1], tab: "sound", text: "settings.volHit" },
  volFracture: { factory: 1, range: [0, 1], tab: "sound", text: "settings.volFracture" },
  /** Explosions and flight. */
  volBoom: { factory: 1, range: [0, 1], tab: "sound", text: "settings.volBoom" },
  volFire: { factory: 1, range: [0, 1], tab: "sound", text: "settings.volFire" },
  /** Electric arcs and the Geiger counter. */
  volElectric: { factory: 1, range: [0, 1], tab: "sound", text: "settings.volElectric" },
  /** The quality level that experiments open with; −1 is automatic. */
  defaultQuality: { factory: -1, range: [-1, 5], tab: "performance", text: "settings.defaultQuality" },
  imperial: { factory: false, tab: "general", text: "config.units" },
} as const satisfies Readonly<Record<string, SettingRow>>;

export type SettingKey = keyof typeof SETTINGS;
export type Settings = {
  readonly [Key in SettingKey]: (typeof SETTINGS)[Key]["factory"] extends boolean ? boolean : number;
};

type KeysOf<Row> = { [Key in SettingKey]: (typeof SETTINGS)[Key] extends Row ? Key : never }[SettingKey];
/** The settings that a slider shows, and those that a checkbox shows. */
export type NumberKey = KeysOf<{ readonly range: unknown; readonly text: string }>;
export type FlagKey = KeysOf<{ readonly factory: boolean; readonly text: string }>;

export const SETTING_KEYS = Object.keys(SETTINGS) as readonly SettingKey[];

function settingsFrom(read: (key: SettingKey) => boolean | number): Settings {
  return Object.fromEntries(SETTING_KEYS.map((key) => [key, read(key)])) as Settings;
}

export const DEFAULT_SETTINGS = settingsFrom((key) => SETTINGS[key].factory);

/** A value of any origin, made fit for its setting: one of the wrong type gives the default. */
function fitValue({ factory, range }: SettingRow, value: unknown): boolean | number {
  if (!range) return typeof value === "boolean" ? value : factory;
  return typeof value === "number" && Number.isFinite(value) ? clamp(value, ...range) : factory;
}

/** A complete record from a value of any origin. */
function sanitizeSettings(value: unknown): Settings {
  const stored = isRecord(value) ? value : {};
  const settings = settingsFrom((key) => fitValue(SETTINGS[key], stored[key]));
  // Both are places in the table of presets.
  const defaultQuality = Math.round(settings.defaultQuality);
  const maxQuality = Math.round(settings.maxQuality);
  return { ...settings, defaultQuality, maxQuality };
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

/** What hasn't changed since `before` stays as another tab of the browser has stored it. */
export function saveSettings(settings: Settings, before: Partial<Settings> = {}): void {
  const changed = SETTING_KEYS.filter((key) => settings[key] !== before[key]);
  const changes = Object.fromEntries(changed.map((key) => [key, settings[key]]));
  storeJson(SETTINGS_STORAGE_KEY, { ...settings, ...readStoredRecord(SETTINGS_STORAGE_KEY), ...changes });
}

/** The preset that experiments open with. */
export function defaultQualityId({ defaultQuality }: Settings): QualityId {
  return QUALITY_PRESETS[defaultQuality]?.id ?? DEFAULT_QUALITY;
}

/** What the automatic choice comes to on a device that is held to a level. */
export function defaultQualityUnderCap(cap: number): QualityId {
  const level = QUALITY_PRESETS.findIndex(({ id }) => id === DEFAULT_QUALITY);
  return QUALITY_PRESETS[clamp(level, 0, cap)].id;
}
