/*
 * Checks how many bond threads a device gets and which compiled core it is given, by faking the
 * browser globals that the choice depends on. A test describes a device by its differences from a
 * default desktop, installs it with `pretend`, and then calls the function under test, which reads
 * the globals at the moment of the call. The stubs are removed after each test.
 */
import { afterEach, expect, test, vi } from "vitest";
import { bondThreadCount, isChromiumBrowser, wasmChoice } from "./platformChoice";

const CHROME = "Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/126.0.0.0 Safari/537.36";
const SAFARI = "Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15 Version/17.5 Safari/605.1.15";
const FIREFOX = "Mozilla/5.0 (X11; Linux x86_64; rv:127.0) Gecko/20100101 Firefox/127.0";
const ANDROID = "Mozilla/5.0 (Linux; Android 14) AppleWebKit/537.36 Chrome/126.0.0.0 Mobile Safari/537.36";
const CHROME_ON_IPAD =
  "Mozilla/5.0 (iPad; CPU OS 17_5 like Mac OS X) AppleWebKit/605.1.15 CriOS/126.0 Mobile Safari/604.1";

interface Device {
  readonly userAgent?: string;
  readonly cores?: number;
  readonly touchPoints?: number;
  readonly isolated?: boolean;
  readonly shell?: "android" | "ios";
  /** The part of the address from the question mark on. */
  readonly query?: string;
}

/**
 * Defaults describe a desktop that gets threads, so a table row names only what sets it apart.
 * Each call stubs all four globals again, even with an undefined shell, so one test can pretend
 * several devices in turn without leftovers.
 */
function pretend({ userAgent = CHROME, cores = 8, touchPoints = 0, isolated = true, shell, query = "" }: Device) {
  vi.stubGlobal("navigator", { userAgent, hardwareConcurrency: cores, maxTouchPoints: touchPoints });
  vi.stubGlobal("location", { search: query });
  vi.stubGlobal("crossOriginIsolated", isolated);
  vi.stubGlobal("TarvexShell", shell && { platform: shell });
}

afterEach(() => {
  vi.unstubAllGlobals();
});

// Four cores give 3 because one core is left free, while eight give 4, less than 8 - 1, because
// `MOST_THREADS` caps them. An empty parameter counts as zero, since `Number("")` is 0; "all" and
// 2.5 are no whole numbers and fall back to the maximum.
test.each<[number, string, Device]>([
  [4, "eight cores", {}],
  [3, "four cores", { cores: 4 }],
  [0, "three cores", { cores: 3 }],
  [2, "two threads asked for", { query: "?threads=2" }],
  [4, "more asked for than there may be", { query: "?threads=64" }],
  [0, "one asked for", { query: "?threads=1" }],
  [0, "none asked for", { query: "?threads=0" }],
  [0, "an empty parameter", { query: "?threads=" }],
  [4, "an unreadable parameter", { query: "?threads=all" }],
  [4, "a broken number", { query: "?threads=2.5" }],
  [0, "no shared memory on this page", { isolated: false }],
  [0, "a phone", { userAgent: ANDROID }],
  [0, "a tablet that passes for a Macintosh", { userAgent: SAFARI, touchPoints: 5 }],
  [4, "a Macintosh", { userAgent: SAFARI }],
  [0, "the phone shell", { shell: "android" }],
])("%i bond threads: %s", (threads, _, device) => {
  pretend(device);
  expect(bondThreadCount()).toBe(threads);
});

test("the compiled core runs where the engine suits it, or as the address says", () => {
  const choose = (device: Device) => {
    pretend(device);
    return wasmChoice();
  };
  expect(choose({})).toEqual({ on: true, engine: true, contacts: true });
  expect(choose({ userAgent: FIREFOX })).toEqual({ on: false, engine: false, contacts: true });
  expect(choose({ userAgent: FIREFOX, query: "?wasm=1" })).toEqual({ on: true, engine: true, contacts: true });
  // Switching the core off by the address leaves `engine` true, unlike an unsuited browser, which
  // clears both.
  expect(choose({ query: "?wasm=0" })).toEqual({ on: false, engine: true, contacts: true });
  expect(choose({ query: "?wasm=ligacoes" })).toEqual({ on: true, engine: true, contacts: false });
  expect(choose({ shell: "ios" }).on).toBe(false);
  expect([CHROME, ANDROID, SAFARI, CHROME_ON_IPAD].map((text) => isChromiumBrowser(text, false))).toEqual([
    true,
    true,
    false,
    false,
  ]);
});
