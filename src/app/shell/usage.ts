// What is remembered of the user from start to start: the introduction, and how often the program was used.
import { readStoredText, storeText } from "../../keyValueStore";

const INTRO_STORAGE_KEY = "tarvex.seen-intro.v1";
export const OPENS_STORAGE_KEY = "tarvex.opens.v1";
export const FIRES_STORAGE_KEY = "tarvex.fires.v1";

export function introSeen(): boolean {
  return readStoredText(INTRO_STORAGE_KEY) === "1";
}

export function markIntroSeen(): void {
  storeText(INTRO_STORAGE_KEY, "1");
}

/** A whole number; 0 where nothing is stored, or nonsense. */
export function storedCount(key: string): number {
  const count = Math.floor(Number(readStoredText(key)));
  return Number.isFinite(count) ? Math.max(0, count) : 0;
}

// This module loads once at every start.
storeText(OPENS_STORAGE_KEY, String(storedCount(OPENS_STORAGE_KEY) + 1));

let fires = storedCount(FIRES_STORAGE_KEY);

export function countFire(): void {
  fires++;
  storeText(FIRES_STORAGE_KEY, String(fires));
}
