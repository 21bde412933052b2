// How a material sounds follows from its physical record; nothing of it is stored. Here stand those laws, and the
// durations that the director plans with and the engine schedules by. Times are in seconds before the stretch.

import { clamp } from "../numbers";
import type { Material } from "../sim/state/materials/material";

export interface AcousticProfile {
  /** `shatter` is brittle and strong, `crumbly` brittle and weak. */
  readonly kind: "solid" | "shatter" | "crumbly" | "granular" | "wet";
  /** The fundamental, Hz. */
  readonly pitch: number;
  /** Decay time of the ringing, s; only `solid` and `shatter` ring. */
  readonly ring: number;
  /** 0 for water and lighter, 1 for uranium and heavier. */
  readonly weight: number;
  /** How much faster the higher partials die than the fundamental, 0 to 1. */
  readonly dull: number;
  readonly brittle: boolean;
  readonly liquid: boolean;
}

/** For a sound whose material isn't known. */
export const DEFAULT_ACOUSTICS: AcousticProfile = {
  kind: "solid",
  pitch: 500,
  ring: 0.3,
  weight: 0.5,
  dull: 0.5,
  brittle: false,
  liquid: false,
};

/** The pitch at which the recordings of each class play at their own speed, Hz. */
const CLASS_PITCH = {
  glass: 770,
  stone: 560,
  sand: 170,
  liquid: 1400,
  flesh: 400,
  soft: 100,
  metal: 750,
  dullMetal: 250,
  wood: 620,
} as const;

type AcousticClass = keyof typeof CLASS_PITCH;

const LOWEST_PITCH = 30;
const HIGHEST_PITCH = 3000;

export function acousticProfile(material: Material): AcousticProfile {
  const density = Math.max(material.density, 1);
  const speed = Math.sqrt(Math.max(material.youngModulus, 0) / density);
  // Stricter than the solver's `isBrittle`: a hard alloy cracks there, and still rings like a metal.
  const brittle = material.phase === "solid" && material.ductility < 0.01;
  const kind = acousticKind(material, brittle);
  const ring = 0.9 * (0.04 / Math.max(material.damping, 0.005)) ** 0.8 * yieldRingFactor(material.yieldStrength);
  return {
    kind,
    pitch: clamp(220 * (speed / 1000) ** 0.75, LOWEST_PITCH, HIGHEST_PITCH),
    ring: kind === "solid" || kind === "shatter" ? Math.min(brittle ? 0.35 : 2.5, ring) : 0,
    weight: clamp(Math.log10(density / 1000) / Math.log10(19000 / 1000), 0, 1),
    dull: clamp((material.damping - 0.02) / 0.13, 0, 1),
    brittle,
    liquid: material.phase === "liquid",
  };
}

function acousticKind(material: Material, brittle: boolean): AcousticProfile["kind"] {
  const { phase, category } = material;
  if (phase === "liquid") return "wet";
  if (phase === "granular" || (category === "mineral" && !brittle && material.youngModulus < 1e9)) return "granular";
  if (category === "organic" && material.damping >= 0.3) return "wet";
  if (brittle) return material.tensileStrength < 15e6 ? "crumbly" : "shatter";
  return "solid";
}

/** What yields easily spends a blow on denting: a quarter of the ring up to 10 MPa, all of it from 1 GPa. */
function yieldRingFactor(yieldStrength: number): number {
  return clamp(0.25 + (0.75 * Math.log10(Math.max(yieldStrength, 1) / 1e7)) / 2, 0.25, 1);
}

/** A harder hit sounds lower and rings longer; one of 100 J leaves the profile as it is. */
export function energyProfile(profile: AcousticProfile, energy: number): AcousticProfile {
  const factor = clamp((Math.max(energy, 0.001) / 100) ** 0.05, 0.5, 2);
  return {
    ...profile,
    pitch: clamp(profile.pitch / factor, LOWEST_PITCH, HIGHEST_PITCH),
    ring: Math.min(5, profile.ring * factor),
  };
}

export function acousticClass({ kind, ring, weight, dull, liquid }: AcousticProfile): AcousticClass {
  if (kind === "shatter") return "glass";
  if (kind === "crumbly") return "stone";
  if (kind === "granular") return "sand";
  if (kind === "wet") return liquid ? "liquid" : "flesh";
  if (ring < 0.08) return "soft";
  if (ring >= 0.3 && dull < 0.25) return "metal";
  return weight >= 0.5 ? "dullMetal" : "wood";
}

/** The playback rate that brings the recordings of a profile's class towards its pitch. */
export function pitchRatio(profile: AcousticProfile): number {
  return clamp(Math.sqrt(profile.pitch / CLASS_PITCH[acousticClass(profile)]), 0.55, 1.5);
}

/** One recording of a layered impact. */
interface SampleLayer {
  /** The family of recordings. */
  readonly fam: string;
  readonly gain: number;
  readonly rate: number;
  /** Hz; 0 for none. */
  readonly lowpass: number;
  /** After the onset, s. */
  readonly delay: number;
}

function layer(fam: string, gain: number, { rate = 1, lowpass = 0, delay = 0 } = {}): SampleLayer {
  return { fam, gain, rate, lowpass, delay };
}

interface ImpactRecipe {
  /** The layers of hits from a level up, dB; the loudest come first. */
  readonly from: readonly (readonly [level: number, layers: readonly SampleLayer[]])[];
  /** The layers of all other hits. */
  readonly rest: readonly SampleLayer[];
}

const IMPACT_RECIPES: Readonly<Record<AcousticClass, ImpactRecipe>> = {
  metal: {
    from: [
      [-14, [layer("impact_heavy", 1, { rate: 0.85 }), layer("metal_heavy", 0.45, { rate: 0.85, delay: 0.002 })]],
      [-26, [layer("impact_heavy", 0.85, { rate: 0.95 }), layer("plate_medium", 0.45, { rate: 0.85, delay: 0.002 })]],
    ],
    rest: [layer("metal_medium", 0.8, { rate: 0.85 }), layer("plate_light", 0.5, { rate: 0.85, delay: 0.001 })],
  },
  dullMetal: { from: [], rest: [layer("plate_heavy", 0.7, { lowpass: 1500 }), layer("soft_heavy", 0.9)] },
  wood: {
    from: [[-18, [layer("wood_heavy", 1), layer("plank", 0.6, { delay: 0.003 })]]],
    rest: [layer("wood_medium", 1), layer("plank", 0.5, { delay: 0.003 })],
  },
  soft: { from: [[-22, [layer("soft_heavy", 1)]]], rest: [layer("soft", 1)] },
  glass: {
    from: [[-18, [layer("glass_heavy", 1), layer("glass_medium", 0.5, { delay: 0.002 })]]],
    rest: [layer("glass_medium", 0.9), layer("glass_light", 0.5, { delay: 0.002 })],
  },
  stone: { from: [], rest: [layer("stone", 1), layer("stone_small", 0.7, { delay: 0.002 })] },
  flesh: { from: [[-22, [layer("flesh_heavy", 1), layer("soft", 0.4)]]], rest: [layer("flesh", 1)] },
  liquid: { from: [], rest: [layer("soft", 0.8, { lowpass: 900 }), layer("soft_heavy", 0.4)] },
  sand: { from: [], rest: [layer("soft_heavy", 0.8), layer("grit", 0.8, { delay: 0.004 })] },
};

/** The recordings that make up a hit of a level in dB. */
export function impactLayers(profile: AcousticProfile, level: number): SampleLayer[] {
  const { from, rest } = IMPACT_RECIPES[acousticClass(profile)];
  const layers = from.find(([least]) => level >= least)?.[1] ?? rest;
  const ratio = pitchRatio(profile);
  return layers.map((sample) => ({ ...sample, rate: sample.rate * ratio }));
}

/** How the grains of a fracture or of a rattle are drawn. */
export interface GrainSpec {
  readonly fams: readonly string[];
  /** The lowest and the highest playback rate. */
  readonly rate: readonly [number, number];
  /** Hz */
  readonly lowpass: number;
  /** A grain is a short slice of a recording, not all of it. */
  readonly partial: boolean;
}

function grains(fams: readonly string[], low: number, high: number, lowpass: number): GrainSpec {
  return { fams, rate: [low, high], lowpass, partial: false };
}

const FRACTURE_GRAINS: Readonly<Record<AcousticClass, GrainSpec>> = {
  metal: grains(["tin", "plate_light", "metal_medium"], 0.55, 0.85, 2600),
  dullMetal: grains(["soft", "plate_heavy"], 0.7, 1, 1200),
  wood: grains(["wood_medium", "plank", "wood_heavy"], 0.85, 1.15, 5000),
  soft: grains(["soft"], 0.8, 1.1, 2000),
  glass: grains(["glass_light", "glass_heavy"], 0.85, 1.2, 7000),
  stone: { ...grains(["stone_small", "stone"], 0.8, 1.1, 4500), partial: true },
  flesh: grains(["flesh", "soft"], 0.9, 1.1, 2500),
  liquid: grains(["soft"], 1, 1.3, 1500),
  sand: grains(["grit"], 0.9, 1.2, 6000),
};

export function fractureGrains(profile: AcousticProfile): GrainSpec {
  const spec = FRACTURE_GRAINS[acousticClass(profile)];
  const tuning = Math.sqrt(pitchRatio(profile));
  return { ...spec, rate: [spec.rate[0] * tuning, spec.rate[1] * tuning] };
}

/** Pieces of metal tinkle and bounce, so their grains have a recipe of their own. Each range is drawn per grain. */
export const METAL_DEBRIS = {
  fams: ["plate_light", "plate_medium", "tin", "metal_medium"],
  rate: [0.85, 1.3],
  highpass: [900, 1600],
  lowpass: [3500, 6500],
  maxDur: [0.07, 0.16],
  gain: 0.5,
  /** The chance that a second grain follows. */
  bounce: 0.35,
  bounceGap: [0.025, 0.08],
  bounceGain: [0.4, 0.6],
} as const;

const DEBRIS_GRAINS: Readonly<Record<AcousticClass, GrainSpec>> = {
  metal: grains(METAL_DEBRIS.fams, ...METAL_DEBRIS.rate, METAL_DEBRIS.lowpass[1]),
  dullMetal: grains(["soft", "plate_heavy"], 0.7, 1, 1000),
  wood: grains(["wood_medium", "plank"], 0.8, 1.1, 4000),
  soft: grains(["soft"], 0.8, 1.1, 1800),
  glass: grains(["glass_light"], 0.7, 1, 5000),
  stone: grains(["stone_small"], 0.8, 1.1, 4000),
  flesh: grains(["flesh"], 0.9, 1.1, 2000),
  liquid: grains(["soft"], 1, 1.2, 1500),
  sand: grains(["grit"], 0.9, 1.1, 5000),
};

/** For the class `metal` the whole recipe is `METAL_DEBRIS`. */
export function debrisGrains(profile: AcousticProfile): GrainSpec {
  return DEBRIS_GRAINS[acousticClass(profile)];
}

export const FIRE_BED_SAMPLE = { fam: "fire", gain: 1 } as const;

export const SAMPLE_FAMILY_NAMES = {
  glassCrack: "glass_hit_crack",
  glassCrackle: "glass_crackle",
  metalGroan: "metal_groan",
} as const;

/** An `old` explosion is made by synthesis alone. */
export const BOOM_KINDS = ["large", "medium", "grenade", "debris", "massive", "old"] as const;

export const BOOM_FAMILIES = {
  large: "boom_large",
  medium: "boom_medium",
  grenade: "boom_grenade",
  debris: "boom_debris",
  massive: "boom_massive",
} as const;

export const VOICE_DURATIONS = { click: 0.25, whoomp: 2.2 } as const;

/** After this many decay times a sound has fallen by 60 dB. */
const DECAYS_TO_SILENCE = 7;
const DECAY_WITHOUT_RING = { crumbly: 0.11, wet: 0.07, granular: 0.12 } as const;

export function hitDuration({ kind, ring, weight }: AcousticProfile): number {
  const decay = kind === "solid" || kind === "shatter" ? ring : DECAY_WITHOUT_RING[kind];
  return Math.max(decay, 0.05 + 0.13 * weight, 0.23) * DECAYS_TO_SILENCE + 0.1;
}

/** The playback rate of the heavy blow in a tear: the thicker the plate, the slower. */
export function tearRate(deep: number): number {
  return 0.62 - 0.2 * clamp(deep, 0, 1);
}

export function tearDuration(deep: number): number {
  return 2.2 / tearRate(deep) + 0.3;
}

export function arcDuration(size: number): number {
  return (0.02 + 0.08 * size) * DECAYS_TO_SILENCE + 0.2;
}

/** 0 at 100 J and 1 at 10 MJ; only a nuclear explosion goes on from there, to 1.5. */
export function boomSize(energy: number, nuclear: boolean): number {
  const decades = Math.log10(Math.max(energy, 1));
  return nuclear ? clamp(1 + (decades - 7) / 16, 1, 1.5) : clamp((decades - 2) / 5, 0, 1);
}

/** The decay times of an explosion's three parts. */
export function boomEnvelope(size: number, nuclear: boolean): { body: number; sub: number; tail: number } {
  if (nuclear) return { body: 0.9, sub: 1.6, tail: 2.2 + 1.5 * (size - 1) };
  const n = Math.min(size, 1);
  return { body: 0.15 + 0.5 * n, sub: 0.22 + 0.7 * n, tail: 0.3 + 0.9 * n };
}

/** The playback rate of a recorded explosion. */
export function boomRateFactor(size: number): number {
  return clamp(1.25 - 0.55 * size, 0.5, 1.25);
}

/** Long enough for the synthesised explosion and for a recording of 5 s, whichever the engine draws. */
export function boomDuration(size: number, nuclear: boolean, weak = false): number {
  if (weak) return 0.5;
  const { body, sub, tail } = boomEnvelope(size, nuclear);
  const decay = Math.max(body, sub, tail, nuclear ? 2.4 : 0);
  return Math.max(decay * DECAYS_TO_SILENCE + 0.5, 5 / boomRateFactor(size) + 0.1);
}

export function clampStretch(stretch: number): number {
  return clamp(stretch, 0.75, 3);
}

/** How much longer a sound lasts in a run that is `slowdown` times slower than life: twice for a thousand. */
export function slowMotionStretch(slowdown: number): number {
  return slowdown > 0 ? clampStretch(2 ** (Math.log10(slowdown) / 3)) : 1;
}
