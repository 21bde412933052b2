// How much a device is trusted with: rules over quality levels, which are places in QUALITY_PRESETS.

import { presetAt, QUALITY_PRESETS, type QualityId } from "../../../content/quality";
import type { SceneSizeEstimate } from "../../../content/sceneSize";
import { clamp } from "../../../numbers";
import type { Composition } from "../../../scene/sceneTypes";

const TOP_LEVEL = QUALITY_PRESETS.length - 1;
/** A scene is heavy above so many times the particles of the highest level allowed. */
const HEAVY_FACTOR = 2;
/** Memory of a particle with its bonds, and of a cell of the gas grid, each with its copy for a restart, bytes. */
const PARTICLE_BYTES = 580;
const GAS_CELL_BYTES = 14;
/** Gas cells that a compact scene has for each particle. */
const COMPACT_GAS_CELLS = 4;
/** A lighter version is worth asking for when it has at most this share of the particles. */
const LIGHTER_SHARE = 0.8;
/** Frames at the start of a run that tell nothing, and frames after which the rest tell enough. */
const SKIPPED_SAMPLES = 20;
const ENOUGH_SAMPLES = 50;
/** With fewer particles a substep costs mostly what it costs without any. */
const TELLING_PARTICLES = 12_000;

function clampQualityIndex(level: number): number {
  return clamp(Math.round(level), 0, TOP_LEVEL);
}

/** 0 for an unknown id. */
export function qualityIndexOf(id: string): number {
  return Math.max(
    0,
    QUALITY_PRESETS.findIndex((preset) => preset.id === id),
  );
}

/** What a wish for a level leads to: a question in the app's own dialog, or in the browser's. */
export function qualityDecision(wanted: number, deviceCap: number, inApp: boolean): "apply" | "ask" | "confirm" {
  if (wanted <= deviceCap) return "apply";
  return inApp ? "ask" : "confirm";
}

/** The level that scenes are measured against; who sets the limit by hand may go above the device's. */
export function effectiveQualityCap(deviceCap: number, maxQuality: number, automatic: boolean): number {
  return clampQualityIndex(automatic ? deviceCap : Math.max(deviceCap, maxQuality));
}

/** Particles above which a scene is heavy. */
export function heavyLimit(level: number): number {
  return HEAVY_FACTOR * presetAt(clampQualityIndex(level)).budget;
}

/**
 * How heavy a scene is, in particles. A compact scene has a few gas cells for each, and the limits allow for those; what a
 * wide one has beyond that counts by its memory.
 */
export function sceneWeight({ particles, gasCells }: SceneSizeEstimate): number {
  return particles + (Math.max(0, gasCells - COMPACT_GAS_CELLS * particles) * GAS_CELL_BYTES) / PARTICLE_BYTES;
}

/** A particle count as it is told: in whole thousands. */
export function roundBudget(particles: number): number {
  return Math.max(1000, 1000 * Math.round(particles / 1000));
}

export interface LighterScene {
  readonly comp: Composition;
  readonly quality: QualityId;
  /** Its weight. */
  readonly particles: number;
}

/**
 * The composition at the best preset that isn't heavy, or at the lowest; null when that saves too little. Scenes count
 * by their weight in particles.
 */
export function findLighterQuality(
  composition: Composition,
  particles: number,
  cap: number,
  estimate: (composition: Composition) => number,
): LighterScene | null {
  const limit = heavyLimit(cap);
  let found: LighterScene | null = null;
  for (let level = Math.min(qualityIndexOf(composition.quality), clampQualityIndex(cap)); level >= 0; level--) {
    const quality = QUALITY_PRESETS[level].id;
    const comp = { ...composition, quality, budget: undefined, resolution: undefined };
    found = { comp, quality, particles: estimate(comp) };
    if (found.particles <= limit) break;
  }
  return found && found.particles <= LIGHTER_SHARE * particles ? found : null;
}

/** The highest level of which one substep fits the budget; the cost is in ms for a particle and substep. */
export function qualityForCost(cost: number, budgetMs: number): number {
  return Math.max(
    0,
    QUALITY_PRESETS.findLastIndex(({ budget }) => budget * cost <= budgetMs),
  );
}

interface CostSampler {
  /** A run starts. */
  begin(): void;
  /** Takes a frame: the cost of a substep in ms, the particles, and how many substeps it had. */
  sample(substepMs: number, particles: number, substeps: number): void;
  /** The level that the runs so far speak for, once for each new finding; null when it is the current one. */
  take(current: number, budgetMs: number, deviceCap: number): number | null;
}

/**
 * Learns what a particle costs on this device. A run counts with its worst frame; of several runs the cheapest
 * counts, for the others may have had to share the device. Small scenes alone never speak for a lower level.
 */
export function createCostSampler(): CostSampler {
  let best = Number.POSITIVE_INFINITY;
  let taken = false;
  let telling = false;
  let samples = 0;
  let worst = 0;
  return {
    begin() {
      samples = 0;
      worst = 0;
    },
    sample(substepMs, particles, substeps) {
      if (!(substeps > 0 && particles > 0 && Number.isFinite(substepMs))) return;
      samples++;
      if (samples <= SKIPPED_SAMPLES) return;
      worst = Math.max(worst, substepMs / particles);
      if (samples < ENOUGH_SAMPLES || worst <= 0) return;
      if (!telling && particles >= TELLING_PARTICLES) {
        telling = true;
        taken = false;
      }
      if (worst >= best) return;
      best = worst;
      taken = false;
    },
    take(current, budgetMs, deviceCap) {
      if (taken || best === Number.POSITIVE_INFINITY) return null;
      const level = Math.min(qualityForCost(best, budgetMs), clampQualityIndex(deviceCap));
      if (level === current || (level < current && !telling)) return null;
      taken = true;
      return level;
    },
  };
}
