// The quality presets: how many particles a scene gets.
import { clamp } from "../numbers";
import type { Composition } from "./sceneTypes";

interface QualityPreset {
  readonly id: string;
  readonly name: string;
  /** Particles of the whole scene. */
  readonly budget: number;
  /** Particles across the thinnest part that are enough: the lattice gets no finer, whatever the budget. */
  readonly roundWidth: number;
  readonly note: string;
}

/** A preset's place is the quality level that settings store. */
export const QUALITY_PRESETS: readonly QualityPreset[] = [
  { id: "low", name: "Low", budget: 18_000, roundWidth: 20, note: "Fast, good for finding the framing" },
  { id: "medium", name: "Medium", budget: 45_000, roundWidth: 26, note: "A balance between detail and speed" },
  { id: "high", name: "High", budget: 110_000, roundWidth: 30, note: "Fine detail, slower to assemble" },
  { id: "ultra", name: "Ultra", budget: 220_000, roundWidth: 34, note: "For the final take" },
  {
    id: "extreme",
    name: "Extreme",
    budget: 500_000,
    roundWidth: 40,
    note: "Half a million particles: the impact crawls and the detail is superb",
  },
  {
    id: "max",
    name: "Max",
    budget: 1_000_000,
    roundWidth: 48,
    note: "One million. The physics stays right; it is the playback that slows down",
  },
];

export const DEFAULT_QUALITY = "high";

/** The preset at a level; a level outside the table counts as its nearest end. */
export function presetAt(level: number): QualityPreset {
  return QUALITY_PRESETS[clamp(level, 0, QUALITY_PRESETS.length - 1)];
}

/** Medium for an unknown id. */
export function getQualityPreset(id: string): QualityPreset {
  return QUALITY_PRESETS.find((preset) => preset.id === id) ?? QUALITY_PRESETS[1];
}

/** The composition with its preset lowered to a level; itself when nothing changes. */
export function capQuality(composition: Composition, maxIndex: number): Composition {
  const cap = presetAt(maxIndex);
  const level = QUALITY_PRESETS.findIndex(({ id }) => id === composition.quality);
  return level > QUALITY_PRESETS.indexOf(cap) ? { ...composition, quality: cap.id } : composition;
}
