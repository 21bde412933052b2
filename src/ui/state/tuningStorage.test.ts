/*
 * Takes a material tuning through storage and back, then feeds the loader text that it must turn
 * down. Each test that needs storage stubs its own, and the stubs are removed afterwards.
 */
import { afterEach, expect, test, vi } from "vitest";
import { materialById } from "../../sim/state/materials/materials";
import { sanitizeTuning } from "../../sim/state/tuning/tuning";
import { stubStorage } from "../device/testDevice";
import { loadTuning, saveTuning } from "./tuningStorage";

const KEY = "tarvex.material-tuning.v1";
afterEach(() => vi.unstubAllGlobals());

test("tuning is kept as multipliers of the factory values", () => {
  const store = stubStorage();
  // Twice the factory density must be stored as the plain factor 2. The friction gives a less even
  // factor, so equality after loading relies on the rounding to twelve digits.
  const tuning = sanitizeTuning({ steel_mild: { density: 2 * materialById("steel_mild").density, friction: 0.123 } });
  saveTuning(tuning);
  expect(JSON.parse(store.get(KEY) ?? "")).toMatchObject({ v: 1, multipliers: { steel_mild: { density: 2 } } });
  expect(loadTuning()).toEqual(tuning);
  saveTuning(sanitizeTuning({}));
  expect(store.has(KEY)).toBe(false);
});

// The padded text is valid JSON with a usable factor; only its length, one character over the
// limit of 262144, rules it out.
test.each([
  ["nothing", undefined],
  ["no JSON", "{"],
  ["null", "null"],
  ["a text that is too long", `{"multipliers":{"steel_mild":{"density":2}}}`.padEnd(262145)],
  ["multipliers that are none", `{"multipliers":{"steel_mild":{"density":0,"friction":-1,"damping":"2"}}}`],
])("%s in storage loads as the factory values", (_, text) => {
  stubStorage(text === undefined ? {} : { [KEY]: text });
  expect(Object.keys(loadTuning())).toEqual([]);
});

test("a page without storage keeps working", () => {
  saveTuning(sanitizeTuning({ steel_mild: { density: 7000 } }));
  expect(Object.keys(loadTuning())).toEqual([]);
});
