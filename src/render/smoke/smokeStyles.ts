// How each explosive smokes and burns, and the colours of the dust that masonry falls into.
import { DUST, type DustKind } from "../../sim/state/materials/material";
import { FACTORY_MATERIALS } from "../../sim/state/materials/materials";

/** Red, green and blue, 0 to 1. */
export type Colour = readonly [number, number, number];

/** Times are in seconds on the wall clock: smoke fades at the same pace however slow the playback is. */
export interface SmokeStyle {
  readonly rgb: Colour;
  /** How well a puff hides what is behind it. */
  readonly density: number;
  readonly life: number;
  /** How much smoke there is, next to that of TNT. */
  readonly amount: number;
  readonly fire: {
    readonly rgb: Colour;
    readonly amount: number;
    readonly life: number;
    readonly bright: number;
  };
}

const SMOKE_STYLES: Readonly<Record<string, SmokeStyle>> = {
  tnt: {
    rgb: [0.27, 0.25, 0.235],
    density: 0.92,
    life: 6.5,
    amount: 1,
    fire: { rgb: [1, 0.36, 0.06], amount: 1, life: 0.95, bright: 0.85 },
  },
  comp_b: {
    rgb: [0.36, 0.35, 0.34],
    density: 0.84,
    life: 6,
    amount: 0.85,
    fire: { rgb: [1, 0.44, 0.1], amount: 0.85, life: 0.8, bright: 0.9 },
  },
  explosive_d: {
    rgb: [0.42, 0.38, 0.27],
    density: 0.75,
    life: 5.5,
    amount: 0.8,
    fire: { rgb: [1, 0.5, 0.12], amount: 0.8, life: 0.8, bright: 0.85 },
  },
  hesh_filler: {
    rgb: [0.5, 0.49, 0.48],
    density: 0.62,
    life: 4.8,
    amount: 0.6,
    fire: { rgb: [1, 0.66, 0.26], amount: 0.6, life: 0.55, bright: 1 },
  },
  era_explosive: {
    rgb: [0.47, 0.47, 0.47],
    density: 0.6,
    life: 4.5,
    amount: 0.55,
    fire: { rgb: [1, 0.64, 0.24], amount: 0.55, life: 0.5, bright: 1 },
  },
  c4: {
    rgb: [0.56, 0.56, 0.57],
    density: 0.55,
    life: 4.5,
    amount: 0.5,
    fire: { rgb: [1, 0.8, 0.45], amount: 0.45, life: 0.42, bright: 1.15 },
  },
  rdx: {
    rgb: [0.66, 0.66, 0.66],
    density: 0.45,
    life: 4,
    amount: 0.42,
    fire: { rgb: [1, 0.84, 0.52], amount: 0.4, life: 0.38, bright: 1.2 },
  },
  petn: {
    rgb: [0.74, 0.74, 0.75],
    density: 0.38,
    life: 3.6,
    amount: 0.38,
    fire: { rgb: [1, 0.87, 0.6], amount: 0.35, life: 0.35, bright: 1.2 },
  },
  anfo: {
    rgb: [0.7, 0.45, 0.27],
    density: 0.72,
    life: 6.5,
    amount: 0.95,
    fire: { rgb: [1, 0.3, 0.07], amount: 1, life: 1.05, bright: 0.75 },
  },
  propellant: {
    rgb: [0.72, 0.72, 0.7],
    density: 0.34,
    life: 4,
    amount: 0.45,
    fire: { rgb: [1, 0.55, 0.16], amount: 0.7, life: 0.9, bright: 0.8 },
  },
  black_powder: {
    rgb: [0.86, 0.85, 0.82],
    density: 0.88,
    life: 8,
    amount: 1.35,
    fire: { rgb: [1, 0.58, 0.2], amount: 0.8, life: 0.8, bright: 0.85 },
  },
  thermite: {
    rgb: [0.9, 0.89, 0.86],
    density: 0.7,
    life: 6,
    amount: 0.75,
    fire: { rgb: [1, 0.95, 0.85], amount: 0.7, life: 1.1, bright: 1.25 },
  },
};

/** For the other explosives, such as those in detonators. */
const GREY_SMOKE: SmokeStyle = {
  rgb: [0.45, 0.45, 0.45],
  density: 0.6,
  life: 5,
  amount: 0.6,
  fire: { rgb: [1, 0.55, 0.16], amount: 0.6, life: 0.6, bright: 0.9 },
};

/** Primers and delay trains burn without a cloud: the least energy of what leaves one, J/kg. */
const LEAST_ENERGY = 1e6;

/** The style of a material by its index, or null when it leaves no smoke. */
export function smokeStyleOf(material: number): SmokeStyle | null {
  const { id, energetic } = FACTORY_MATERIALS[material] ?? {};
  if (!id || !energetic) return null;
  return SMOKE_STYLES[id] ?? (energetic.energyPerKg < LEAST_ENERGY ? null : GREY_SMOKE);
}

interface DustColour {
  readonly rgb: Colour;
  /** How much dust there is, next to that of concrete. */
  readonly amount: number;
}

const DUST_COLORS: Readonly<Record<number, DustColour>> = {
  [DUST.NONE]: { rgb: [0, 0, 0], amount: 0 },
  [DUST.CONCRETE]: { rgb: [0.62, 0.6, 0.57], amount: 1 },
  [DUST.BRICK]: { rgb: [0.6, 0.41, 0.32], amount: 0.9 },
  [DUST.ROCK]: { rgb: [0.55, 0.54, 0.52], amount: 0.55 },
  [DUST.SANDSTONE]: { rgb: [0.7, 0.6, 0.45], amount: 0.85 },
  [DUST.SAND]: { rgb: [0.76, 0.68, 0.5], amount: 1.1 },
  [DUST.SOIL]: { rgb: [0.44, 0.35, 0.26], amount: 1.1 },
  [DUST.GYPSUM]: { rgb: [0.84, 0.83, 0.79], amount: 1 },
  [DUST.ASPHALT]: { rgb: [0.3, 0.29, 0.28], amount: 0.5 },
} satisfies Readonly<Record<DustKind, DustColour>>;

export function dustColour(kind: number): DustColour {
  return DUST_COLORS[kind] ?? DUST_COLORS[DUST.CONCRETE];
}
