// Stand-ins for what tests of the app expect of a browser.
import { vi } from "vitest";

export interface TestDevice {
  readonly userAgent?: string;
  readonly cores?: number;
  /** GB */
  readonly memory?: number;
  readonly touchPoints?: number;
  /** The browser's own word on whether this is a phone. */
  readonly mobile?: boolean;
}

export const DESKTOP_AGENT = "Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36 Chrome/126.0.0.0 Safari/537.36";
export const ANDROID_AGENT =
  "Mozilla/5.0 (Linux; Android 14; Pixel 7) AppleWebKit/537.36 Chrome/126.0.0.0 Mobile Safari/537.36";
export const IPHONE_AGENT =
  "Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 Version/17.5 Mobile/15E148 Safari/604.1";
/** What an iPad says too. */
export const MAC_AGENT =
  "Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15 Version/17.5 Safari/605.1.15";

export function stubDevice({ userAgent = DESKTOP_AGENT, cores, memory, touchPoints = 0, mobile }: TestDevice): void {
  vi.stubGlobal("navigator", {
    userAgent,
    hardwareConcurrency: cores,
    deviceMemory: memory,
    maxTouchPoints: touchPoints,
    userAgentData: mobile === undefined ? undefined : { mobile },
  });
}

/** A store of texts that starts with the given ones; the result shows what it holds. */
export function stubStorage(entries: Readonly<Record<string, string>> = {}): Map<string, string> {
  const stored = new Map(Object.entries(entries));
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
    removeItem: (key: string) => stored.delete(key),
  });
  return stored;
}
