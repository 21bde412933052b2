// Keeps the user's material tuning between visits, as multipliers: it follows when a factory value is corrected.
import { isRecord } from "../../isRecord";
import { onStoredElsewhere, readStoredRecord, removeStored, storeJson } from "../../keyValueStore";
import { factoryValue, isPositiveNumber } from "../../sim/state/tuning/tunables";
import {
  MAX_TUNED_KEYS,
  MAX_TUNED_MATERIALS,
  type MaterialTuning,
  sanitizeTuning,
} from "../../sim/state/tuning/tuning";

const TUNING_STORAGE_KEY = "tarvex.material-tuning.v1";
/** A longer text was not written by us. */
const MAX_STORED_LENGTH = 262144;

function tuningToMultipliers(tuning: MaterialTuning): MaterialTuning {
  const multipliers: MaterialTuning = Object.create(null);
  for (const [id, overrides] of Object.entries(tuning)) {
    for (const [key, value] of Object.entries(overrides)) {
      const factory = factoryValue(id, key);
      if (factory === null) continue;
      multipliers[id] ??= Object.create(null);
      multipliers[id][key] = value / factory;
    }
  }
  return multipliers;
}

function tuningFromMultipliers(multipliers: unknown): MaterialTuning {
  const tuning: MaterialTuning = Object.create(null);
  if (!isRecord(multipliers)) return tuning;
  for (const id of Object.keys(multipliers).slice(0, MAX_TUNED_MATERIALS)) {
    const factors = multipliers[id];
    if (!isRecord(factors)) continue;
    tuning[id] = Object.create(null);
    for (const key of Object.keys(factors).slice(0, MAX_TUNED_KEYS)) {
      const factory = factoryValue(id, key);
      const factor = factors[key];
      // Twelve digits take the rounding of the division back out.
      if (factory !== null && isPositiveNumber(factor)) tuning[id][key] = Number((factory * factor).toPrecision(12));
    }
  }
  return sanitizeTuning(tuning);
}

/** Empty when nothing usable is stored. */
export function loadTuning(): MaterialTuning {
  return tuningFromMultipliers(readStoredRecord(TUNING_STORAGE_KEY, MAX_STORED_LENGTH).multipliers);
}

/** False when the store refuses. */
export function saveTuning(tuning: MaterialTuning): boolean {
  if (Object.keys(tuning).length > 0) {
    return storeJson(TUNING_STORAGE_KEY, { v: 1, multipliers: tuningToMultipliers(tuning) });
  }
  removeStored(TUNING_STORAGE_KEY);
  return true;
}

/** Calls the listener with what another tab of the browser has stored. */
export function followTuning(listener: (tuning: MaterialTuning) => void): void {
  onStoredElsewhere(TUNING_STORAGE_KEY, () => listener(loadTuning()));
}
