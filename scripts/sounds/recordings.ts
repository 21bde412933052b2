// What each family of recordings sounds like, how long it lasts and how loud it is.
import type { SeededRandom } from "../../src/sim/state/random";
import { blast, radiationClick } from "./blasts";
import { blow, brokenGlass, plank } from "./blows";
import { crackle, grit, rubble, softBlow } from "./grains";
import { boil, fire, groan, hiss, quench, rumble, rush } from "./lasting";
import { effectiveValue, peakOf, type Sound } from "./synthesis";

/**
 * Draws from `random` in a fixed order, so one seed gives one sound; its own loudness doesn't
 * matter, since `record` rescales it.
 */
type Make = (random: SeededRandom, seconds: number) => Sound;

/**
 * With both levels given, `effective` wins; with neither, the peak becomes 0.6.
 */
interface Recording {
  /**
   * For a loop this is only approximate: main.ts passes `record` the nearest length that
   * `loopSeconds` finds, at most half an MP3 frame away, about 13 ms.
   */
  readonly seconds: number;
  readonly make: Make;
  /** Of its loudest point. */
  readonly peak?: number;
  /** Of the whole, for sounds without a beginning and an end. */
  readonly effective?: number;
  /** It follows on itself. */
  readonly loops?: boolean;
}

/**
 * The family's type is read from `blow` itself, so a name that has no body there doesn't compile.
 */
const struck = (seconds: number, family: Parameters<typeof blow>[2]): Recording => ({
  seconds,
  // Takes the length it is handed, not `seconds`, because `record` may be called with another one.
  make: (random, length) => blow(random, length, family),
});

const soft = (seconds: number, family: Parameters<typeof softBlow>[2]): Recording => ({
  seconds,
  make: (random, length) => softBlow(random, length, family),
});

const glass = (seconds: number, pitch: number, shards: number): Recording => ({
  seconds,
  make: (random, length) => brokenGlass(random, length, pitch, shards),
});

/**
 * The pieces lie between 0.8 and 5 times `pitch`: 210 gives 168 to 1050 Hz.
 */
const stones = (seconds: number, pitch: number): Recording => ({
  seconds,
  make: (random, length) => rubble(random, length, pitch),
});

/**
 * Five seconds hold the last echo, which starts at 1.76 s at the latest, and the longest roll,
 * which has sunk to about 3% by then.
 */
const explosion = (family: Parameters<typeof blast>[2]): Recording => ({
  seconds: 5,
  make: (random, length) => blast(random, length, family),
});

/**
 * main.ts looks these up by the family of each sample file, so every family there needs its key
 * here. Their order is free: the seed comes from the place in `SAMPLE_FILES`.
 */
export const RECORDINGS: Readonly<Record<string, Recording>> = {
  impact_heavy: struck(2.3, "impact_heavy"),
  metal_heavy: struck(1.3, "metal_heavy"),
  plate_heavy: struck(1.3, "plate_heavy"),
  plate_medium: struck(1, "plate_medium"),
  metal_medium: struck(0.7, "metal_medium"),
  plate_light: struck(0.5, "plate_light"),
  tin: struck(0.4, "tin"),
  wood_heavy: struck(0.6, "wood_heavy"),
  wood_medium: struck(0.4, "wood_medium"),
  plank: { seconds: 0.5, make: plank },
  glass_heavy: glass(1, 950, 14),
  glass_medium: glass(0.7, 1300, 7),
  glass_light: glass(0.4, 1900, 3),
  glass_hit_crack: { ...glass(1.2, 1100, 30), peak: 0.3 },
  glass_crackle: { seconds: 4, make: crackle, peak: 0.3 },
  stone: stones(0.8, 210),
  stone_small: stones(0.65, 420),
  flesh: soft(0.3, "flesh"),
  flesh_heavy: soft(0.4, "flesh_heavy"),
  soft: soft(0.35, "soft"),
  soft_heavy: soft(0.5, "soft_heavy"),
  grit: { seconds: 0.45, make: grit },
  metal_groan: { seconds: 4, make: groan, peak: 0.1 },
  flight: { seconds: 4, make: rush, effective: 0.05 },
  flight_heavy: { seconds: 3, make: rumble, effective: 0.05 },
  fire: { seconds: 10, make: fire, effective: 0.04, loops: true },
  boil: { seconds: 9, make: boil, effective: 0.15, loops: true },
  hiss: { seconds: 8, make: hiss, effective: 0.15, loops: true },
  quench: { seconds: 1.5, make: quench },
  boom_large: explosion("boom_large"),
  boom_medium: explosion("boom_medium"),
  boom_grenade: explosion("boom_grenade"),
  boom_debris: explosion("boom_debris"),
  boom_massive: explosion("boom_massive"),
  geiger: { seconds: 0.05, make: radiationClick, peak: 0.8 },
};

/** A recording at its own loudness. */
export function record(random: SeededRandom, recording: Recording, seconds = recording.seconds): Sound {
  const { make, peak = 0.6, effective } = recording;
  const sound = make(random, seconds);
  // A sound whose peak is 2 gets a gain of 0.3 by default. It must not be all zeros, or the
  // division gives infinity and every point becomes NaN.
  const gain = effective === undefined ? peak / peakOf(sound) : effective / effectiveValue(sound);
  return sound.map((point) => gain * point);
}
