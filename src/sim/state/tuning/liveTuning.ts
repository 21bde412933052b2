// Brings the user's tuning into the material table of this thread. Only the simulation worker does so, before a bake.
import { FACTORY_MATERIALS, MATERIALS, materialIndex } from "../materials/materials";
import { readTunable, TUNABLES_BY_KEY, type Tunable, writeTunable } from "./tunables";
import { type MaterialTuning, sanitizeTuning } from "./tuning";

let inForce = sanitizeTuning(null);
const listeners: (() => void)[] = [];

export function currentTuning(): MaterialTuning {
  return inForce;
}

/** The listener runs after every change of the table: whoever keeps values of materials reads them again. */
export function onTuningChange(listener: () => void): void {
  listeners.push(listener);
}

/** Whether two maps hold the same overrides, in any order. */
function sameTuning(a: MaterialTuning, b: MaterialTuning): boolean {
  return sameRecords(a, b, (overridesA, overridesB) => sameRecords(overridesA, overridesB, Object.is));
}

function sameRecords<T>(a: Record<string, T>, b: Record<string, T>, same: (a: T, b: T) => boolean): boolean {
  const keys = Object.keys(a);
  return keys.length === Object.keys(b).length && keys.every((key) => Object.hasOwn(b, key) && same(a[key], b[key]));
}

/** Calls back for every overridden property of a sanitised map. */
function forEachOverride(
  tuning: MaterialTuning,
  visit: (index: number, tunable: Tunable, value: number) => void,
): void {
  for (const [id, overrides] of Object.entries(tuning)) {
    const index = materialIndex(id);
    for (const [key, value] of Object.entries(overrides)) {
      const tunable = TUNABLES_BY_KEY.get(key);
      if (tunable) visit(index, tunable, value);
    }
  }
}

/** Puts the overrides in force in place of the previous ones; false when they are the same and nothing was touched. */
export function applyTuning(overrides: unknown): boolean {
  const tuning = sanitizeTuning(overrides);
  if (sameTuning(tuning, inForce)) return false;
  forEachOverride(inForce, (index, tunable) => {
    const factory = readTunable(FACTORY_MATERIALS[index], tunable);
    if (factory !== undefined) writeTunable(MATERIALS[index], tunable, factory);
  });
  forEachOverride(tuning, (index, tunable, value) => writeTunable(MATERIALS[index], tunable, value));
  inForce = tuning;
  for (const listener of listeners) listener();
  return true;
}
