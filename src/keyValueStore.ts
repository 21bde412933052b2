// The browser's small store of texts. It may be missing, full or forbidden, so nothing here throws: what can't be read
// counts as not stored, and what can't be written lasts for this visit.
import { isRecord } from "./isRecord";

export function readStoredText(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

/** Undefined where nothing is stored, or a text that is damaged or longer than `maxLength`. */
export function readStoredJson(key: string, maxLength = Number.POSITIVE_INFINITY): unknown {
  const text = readStoredText(key);
  if (text === null || text.length > maxLength) return undefined;
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** The fields of a stored record, each still to be checked; none where something else is stored. */
export function readStoredRecord(key: string, maxLength?: number): Readonly<Record<string, unknown>> {
  const stored = readStoredJson(key, maxLength);
  return isRecord(stored) ? stored : {};
}

/** False when the store refuses. */
export function storeText(key: string, text: string): boolean {
  try {
    localStorage.setItem(key, text);
    return true;
  } catch {
    return false;
  }
}

export function storeJson(key: string, value: unknown): boolean {
  return storeText(key, JSON.stringify(value));
}

/** Calls the listener whenever another tab of the browser has changed what the key stands for. */
export function onStoredElsewhere(key: string, listener: () => void): void {
  globalThis.addEventListener?.("storage", (event) => {
    // Without a key, everything was removed.
    if (event.key === key || event.key === null) listener();
  });
}

export function removeStored(key: string): void {
  try {
    localStorage.removeItem(key);
  } catch {
    // Nothing was stored either.
  }
}
