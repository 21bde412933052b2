/*
 * Checks when a marker left in storage makes the next start a safe one, and when the running page
 * sets and removes its own marker. `startAfter` fills the storage and stubs the document before it
 * imports the module, because the marker is read and the visibility listener is registered during
 * loading. The module awaits `SAFE_START` at its top level, so the value is settled once the
 * import resolves. The frozen clock makes the age of a marker exact to the millisecond.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubStorage } from "./testDevice";

// Loading the composer anew for every start would take most of the time.
vi.mock("../../content/composer", () => ({ capCompositionQuality: vi.fn() }));

const KEY = "tarvex.unfinished.v1";
const NOW = Date.UTC(2026, 0, 2);
/**
 * Equal to the module's `MARKER_LIFE`, so that the rows below can test both sides of the limit.
 */
const DAY = 86_400_000;

beforeEach(() => {
  vi.resetModules();
  vi.useFakeTimers({ now: NOW });
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

/** Starts the page after a run that left a marker. */
async function startAfter(marker: unknown) {
  const stored = stubStorage(marker === undefined ? {} : { [KEY]: JSON.stringify(marker) });
  const listeners: (() => void)[] = [];
  const page = {
    hidden: false,
    documentElement: {},
    addEventListener: (_type: string, listener: () => void) => listeners.push(listener),
  };
  vi.stubGlobal("document", page);
  const hide = () => {
    // Set before the listeners run, since the module's handler reads `document.hidden` and clears
    // the marker only when it is true.
    page.hidden = true;
    for (const listener of listeners) listener();
  };
  return { ...(await import("./startMarker")), stored, hide };
}

// An age of DAY - 1 is below the limit and DAY itself is not; a marker from the future has a
// negative age and passes. Without a time the age is NaN, and the comparison fails.
test.each([
  ["just crashed", { stage: "scene", at: NOW - 1000 }, true],
  ["crashed almost a day ago", { stage: "boot", at: NOW - DAY + 1 }, true],
  ["crashed a day ago", { stage: "boot", at: NOW - DAY }, false],
  ["crashed before the clock was set back", { stage: "boot", at: NOW + DAY }, true],
  ["ended well", undefined, false],
  ["left no time", { stage: "boot" }, false],
])("a run that %s decides whether this start is a safe one", async (_name, marker, safe) => {
  const start = await startAfter(marker);
  // This run's own marker comes after `SAFE_START` was decided and must not change it.
  start.markUnfinished("boot");
  expect(start.SAFE_START).toBe(safe);
  expect(start.safeQuality(4)).toBe(safe ? 0 : 4);
});

test("another window that is only starting has not crashed", async () => {
  // A lock manager that was asked with `ifAvailable` passes null when another page holds the lock.
  // `holdLock` then resolves to false, so the fresh marker counts as that of a living page.
  const request = async (_name: string, _options: unknown, take: (lock: null) => unknown) => take(null);
  vi.stubGlobal("navigator", { locks: { request } });
  expect(await startAfter({ stage: "boot", at: NOW, page: "another" })).toHaveProperty("SAFE_START", false);
});

test("a scene that is fired during the start keeps its marker until it has settled itself", async () => {
  const { markUnfinished, clearUnfinished, stored } = await startAfter(undefined);
  markUnfinished("boot");
  markUnfinished("scene");
  // Does nothing, because "scene" has replaced "boot" as the current stage.
  clearUnfinished("boot");
  expect(JSON.parse(stored.get(KEY) ?? "")).toMatchObject({ stage: "scene", at: NOW });
  clearUnfinished("scene");
  expect(stored.has(KEY)).toBe(false);
});

test("an app that was sent to the background has not crashed", async () => {
  const { markUnfinished, stored, hide } = await startAfter(undefined);
  markUnfinished("scene");
  hide();
  expect(stored.has(KEY)).toBe(false);
});
