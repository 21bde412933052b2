// The recordings that are delivered with the page.

/** How many recordings each family has; their numbers count from 0. */
const FAMILY_SIZES = {
  boil: 1,
  boom_debris: 1,
  boom_grenade: 1,
  boom_large: 1,
  boom_massive: 1,
  boom_medium: 1,
  fire: 1,
  flesh: 5,
  flesh_heavy: 5,
  flight: 1,
  flight_heavy: 1,
  geiger: 8,
  glass_crackle: 1,
  glass_heavy: 5,
  glass_hit_crack: 1,
  glass_light: 5,
  glass_medium: 5,
  grit: 5,
  hiss: 1,
  impact_heavy: 5,
  metal_groan: 1,
  metal_heavy: 5,
  metal_medium: 5,
  plank: 5,
  plate_heavy: 5,
  plate_light: 5,
  plate_medium: 5,
  quench: 1,
  soft: 5,
  soft_heavy: 5,
  stone: 5,
  stone_small: 5,
  tin: 5,
  wood_heavy: 5,
  wood_medium: 5,
} as const;

export interface SampleFile {
  /**
   * SampleBank gathers recordings under this name, so players have to ask for the very same one.
   */
  readonly family: string;
  readonly url: string;
}

/**
 * Numbers run from 0 to size − 1: flesh with 5 gives flesh_0.mp3 to flesh_4.mp3. A size that
 * differs from what lies in public/sfx fails the test of this list.
 */
export const SAMPLE_FILES: readonly SampleFile[] = Object.entries(FAMILY_SIZES).flatMap(([family, size]) =>
  Array.from({ length: size }, (_, n) => ({ family, url: `${import.meta.env.BASE_URL}sfx/${family}_${n}.mp3` })),
);
