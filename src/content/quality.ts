// The quality presets: how many particles a scene gets.
import { clamp } from "../numbers";
import type { Composition } from "../scene/sceneTypes";

export type QualityId = "low" | "medium" | "high" | "ultra" | "extreme" | "max";

interface QualityPreset {
  readonly id: QualityId;
  /** Particles of the whole scene. */
  readonly budget: number;
  /** Particles across the thinnest part that are enough: the lattice gets no finer, whatever the budget. */
  readonly roundWidth: number;
}

/** A preset's place is the quality level that settings store. */
export const QUALITY_PRESETS: readonly QualityPreset[] = [
  { id: "low", budget: 18_000, roundWidth: 20 },
  { id: "medium", budget: 45_000, roundWidth: 26 },
  { id: "high", budget: 110_000, roundWidth: 30 },
  { id: "ultra", budget: 220_000, roundWidth: 34 },
  { id: "extreme", budget: 500_000, roundWidth: 40 },
  { id: "max", budget: 1_000_000, roundWidth: 48 },
];

export const DEFAULT_QUALITY: QualityId = "high";

/** The preset at a level; a level outside the table counts as its nearest end. */
export function presetAt(level: number): QualityPreset {
  return QUALITY_PRESETS[clamp(level, 0, QUALITY_PRESETS.length - 1)];
}

/** Medium for an unknown id. */
export function getQualityPreset(id: string): QualityPreset {
  return QUALITY_PRESETS.find((preset) => preset.id === id) ?? QUALITY_PRESETS[1];
}

/** The composition at a level that the user picks. The lowest keeps the number of particles that a small scene has set. */
export function withQuality(composition: Composition, level: number): Composition {
  const { id, budget } = presetAt(level);
  const isSmall = composition.budget !== undefined && composition.budget < budget;
  return { ...composition, quality: id, budget: level === 0 && isSmall ? composition.budget : undefined };
}

/** No other quality would make the scene lighter. */
export function isLowest({ quality, budget, resolution }: Composition): boolean {
  const [lowest] = QUALITY_PRESETS;
  return resolution === undefined && (budget === undefined ? quality === lowest.id : budget <= lowest.budget);
}

/** The composition with its preset lowered to a level; itself when nothing changes. */
export function capQuality(composition: Composition, maxIndex: number): Composition {
  const cap = presetAt(maxIndex);
  const level = QUALITY_PRESETS.findIndex(({ id }) => id === composition.quality);
  return level > QUALITY_PRESETS.indexOf(cap) ? { ...composition, quality: cap.id } : composition;
}
