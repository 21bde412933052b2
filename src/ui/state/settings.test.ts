/*
 * Checks that settings survive a round trip through the store, that saves from two tabs are
 * merged, and that damaged or outdated values are made fit on loading. Each test that needs a
 * store stubs its own, while the device is stubbed before every test because the quality limit
 * depends on it. The last test covers the step from quality levels to their names.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubDevice, stubStorage } from "../device/testDevice";
import { DEFAULT_SETTINGS, defaultQualityId, defaultQualityUnderCap, loadSettings, saveSettings } from "./settings";

const KEY = "tarvex.settings.v4";

// Trusted with level 2: another one than the default of 5.
beforeEach(() => stubDevice({ cores: 8, memory: 16 }));
afterEach(() => vi.unstubAllGlobals());

test("settings come back as they were saved", () => {
  stubStorage();
  const settings = { ...loadSettings(), particleScale: 0.35, maxQuality: 3, qualityAuto: false, imperial: true };
  saveSettings(settings);
  expect(loadSettings()).toEqual(settings);
});

test("what is set in two tabs of the browser is kept of both", () => {
  stubStorage();
  const opened = loadSettings();
  saveSettings(opened);
  saveSettings({ ...opened, glow: 2 }, opened);
  // This tab still has the old glow. Passing the settings it opened with shows that only gravity
  // changed, so the glow of 2 saved by the other tab stays.
  saveSettings({ ...opened, gravity: false }, opened);
  expect(loadSettings()).toEqual({ ...opened, glow: 2, gravity: false });
});

test.each([
  ["nothing", "", { qualityAuto: true }],
  ["damaged text", "{", { qualityAuto: true }],
  ["something else", "[3]", { qualityAuto: false }],
])("%s in the store gives the defaults, held to what the device can do", (_name, text, changes) => {
  stubStorage({ [KEY]: text });
  expect(loadSettings()).toEqual({ ...DEFAULT_SETTINGS, maxQuality: 2, qualityLevels: 6, ...changes });
});

test("without a store the program runs with the defaults", () => {
  // Neither saving nor loading may throw here.
  vi.stubGlobal("localStorage", undefined);
  saveSettings(DEFAULT_SETTINGS);
  expect(loadSettings().glow).toBe(DEFAULT_SETTINGS.glow);
});

// With five levels the top is 4, so a stored limit of 4 held nothing back and gives way to the
// device's 2, whereas 3 was a real limit and stays. Where `qualityAuto` is unknown, a limit equal
// to the device's 2 counts as automatic and 4 as the user's choice.
test.each([
  ["a number beyond its range is brought back", { glow: 7, heatRate: 0 }, { glow: 3, heatRate: 0.1 }],
  ["a value of another type takes its default", { sound: 1, glow: "2", gravity: null }, { sound: true, glow: 1.2 }],
  ["a quality is a whole level", { defaultQuality: 2.5, maxQuality: 3.2 }, { defaultQuality: 3, maxQuality: 3 }],
  ["one strength for both, from before there were two", { strength: 2 }, { strength: 2, projectileStrength: 2 }],
  ["each its own strength", { strength: 2, projectileStrength: 3 }, { strength: 2, projectileStrength: 3 }],
  ["the limit was at the top of a shorter table", { qualityLevels: 5, maxQuality: 4 }, { maxQuality: 2 }],
  ["the limit was below the top of a shorter table", { qualityLevels: 5, maxQuality: 3 }, { maxQuality: 3 }],
  ["a limit that nobody is known to have set", { qualityAuto: undefined, maxQuality: 2 }, { qualityAuto: true }],
  ["a limit that the user has set", { qualityAuto: undefined, maxQuality: 4 }, { qualityAuto: false }],
])("what is stored is made fit: %s", (_name, stored, expected) => {
  // A row's fields override the two before them. `JSON.stringify` leaves out undefined, so
  // `qualityAuto: undefined` stores a record without that key.
  stubStorage({ [KEY]: JSON.stringify({ qualityLevels: 6, qualityAuto: false, ...stored }) });
  expect(loadSettings()).toMatchObject({ qualityLevels: 6, ...expected });
});

test("experiments open with the chosen quality, or with high", () => {
  expect(defaultQualityId({ ...DEFAULT_SETTINGS, defaultQuality: 0 })).toBe("low");
  expect(defaultQualityId({ ...DEFAULT_SETTINGS, defaultQuality: -1 })).toBe("high");
  // A limit of -1 still gives the lowest quality, and one of 5 goes no higher than "high".
  expect([-1, 0, 1, 2, 5].map(defaultQualityUnderCap)).toEqual(["low", "low", "medium", "high", "high"]);
});
