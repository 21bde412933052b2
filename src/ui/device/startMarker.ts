// A note that outlives the page: a run that died in the middle of something heavy, most often for lack of memory, is
// followed by a safe start with everything at its lightest.

import { capCompositionQuality } from "../../content/composer";
import { readStoredRecord, removeStored, storeJson } from "../../keyValueStore";
import type { Composition } from "../../scene/sceneTypes";
import { holdLock } from "./pageLock";

const MARKER_STORAGE_KEY = "tarvex.unfinished.v1";
/** ms; an older marker says nothing about this start. */
const MARKER_LIFE = 86_400_000;

/** What was under way: start-up until the player has settled, or building and loading a scene. */
type StartStage = "boot" | "scene";

/** The lock of this page; its markers name it. */
const PAGE_LOCK = `tarvex.page.${performance.timeOrigin}`;

async function leftUnfinished(): Promise<boolean> {
  const { at, page } = readStoredRecord(MARKER_STORAGE_KEY);
  if (!(Date.now() - Number(at) < MARKER_LIFE)) return false;
  // While the page that left the marker lives, it is another window that is only starting.
  return holdLock(String(page)).catch(() => true);
}

/** The last run's marker is read while this module loads: before anything can write this run's. */
export const SAFE_START = await leftUnfinished();
holdLock(PAGE_LOCK).catch(() => {});

let current: StartStage | null = null;

export function markUnfinished(stage: StartStage): void {
  current = stage;
  storeJson(MARKER_STORAGE_KEY, { stage, at: Date.now(), page: PAGE_LOCK });
}

/** With a stage, only while that stage is the current one: a late timer can't end what began after it. */
export function clearUnfinished(stage?: StartStage): void {
  if (stage !== undefined && stage !== current) return;
  current = null;
  removeStored(MARKER_STORAGE_KEY);
}

// A phone may end a hidden app at any time; that is no crash.
if (typeof document !== "undefined") {
  document.addEventListener("visibilitychange", () => {
    if (document.hidden) clearUnfinished();
  });
}

/** The quality level that a scene may have. */
export function safeQuality(cap: number): number {
  return SAFE_START ? 0 : cap;
}

export function capForSafeStart(composition: Composition): Composition {
  return SAFE_START ? capCompositionQuality(composition, 0) : composition;
}
