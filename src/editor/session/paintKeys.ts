// What both editors remember of the user's ways: the keys of the tools, and which groups of the palette are folded.
import { create } from "zustand";
import { onStoredElsewhere, readStoredJson, readStoredRecord, storeJson } from "../../keyValueStore";
import type { MaterialCategory } from "../../sim/state/materials/material";

const KEYS_STORAGE_KEY = "tarvex.paint-keys.v1";
const COLLAPSED_STORAGE_KEY = "tarvex.paint.collapsed.v1";

/** Who comes first keeps a key that two actions claim. */
export const PAINT_KEY_DEFAULTS = {
  brush: "b",
  line: "l",
  rect: "r",
  ellipse: "e",
  fill: "g",
  pick: "i",
  hand: "h",
  eraser: "x",
  smaller: "[",
  bigger: "]",
};

export type PaintAction = keyof typeof PAINT_KEY_DEFAULTS;
/** A character for each action, or the empty text for none. No two actions share one. */
export type PaintKeyMap = Readonly<Record<PaintAction, string>>;

export const PAINT_ACTIONS = Object.keys(PAINT_KEY_DEFAULTS) as readonly PaintAction[];

/** The form in which a key is bound: one character in lower case. Null for Enter, the arrows and the like. */
export function normaliseKey(key: string): string | null {
  return [...key].length === 1 && key !== " " ? key.toLowerCase() : null;
}

/** Makes a map out of whatever was stored. */
export function sanitizeKeyMap(stored: Readonly<Record<string, unknown>>): PaintKeyMap {
  const taken = new Set<string>();
  const map: Partial<Record<PaintAction, string>> = {};
  for (const action of PAINT_ACTIONS) {
    const entry = Object.hasOwn(stored, action) ? stored[action] : null;
    const key = typeof entry === "string" ? entry && normaliseKey(entry) : null;
    if (key === null || taken.has(key)) continue;
    map[action] = key;
    if (key) taken.add(key);
  }
  for (const action of PAINT_ACTIONS) {
    if (map[action] !== undefined) continue;
    const factory = PAINT_KEY_DEFAULTS[action];
    map[action] = taken.has(factory) ? "" : factory;
    taken.add(factory);
  }
  return { ...PAINT_KEY_DEFAULTS, ...map };
}

function loadPaintKeys(): PaintKeyMap {
  return sanitizeKeyMap(readStoredRecord(KEYS_STORAGE_KEY));
}

/** Takes the key from whoever has it; the empty text leaves the action without one. */
export function rebindPaintKey(map: PaintKeyMap, action: PaintAction, key: string): PaintKeyMap {
  const changed = { ...map };
  for (const other of PAINT_ACTIONS) if (key !== "" && changed[other] === key) changed[other] = "";
  changed[action] = key;
  return changed;
}

/** By the first name of a pressed key that is bound. */
export function actionForKey(map: PaintKeyMap, names: readonly string[]): PaintAction | undefined {
  return names.flatMap((name) => PAINT_ACTIONS.filter((action) => name !== "" && map[action] === name))[0];
}

export function keyLabel(key: string): string {
  return key.toUpperCase() || "-";
}

/** One map for both editors. */
export const usePaintKeys = create<PaintKeyMap>()(loadPaintKeys);
onStoredElsewhere(KEYS_STORAGE_KEY, () => usePaintKeys.setState(loadPaintKeys()));

export function setPaintKeys(map: PaintKeyMap): void {
  storeJson(KEYS_STORAGE_KEY, map);
  usePaintKeys.setState(map);
}

/** The long groups that few drawings need. */
export const COLLAPSIBLE_CATEGORIES: readonly MaterialCategory[] = ["organic"];

export function loadCollapsed(): ReadonlySet<string> {
  const stored = readStoredJson(COLLAPSED_STORAGE_KEY);
  if (stored === undefined) return new Set(COLLAPSIBLE_CATEGORIES);
  return new Set(COLLAPSIBLE_CATEGORIES.filter((category) => Array.isArray(stored) && stored.includes(category)));
}

export function saveCollapsed(collapsed: ReadonlySet<string>): void {
  storeJson(COLLAPSED_STORAGE_KEY, [...collapsed]);
}
