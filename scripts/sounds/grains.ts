// Sounds of many small ones: rubble, sand, crackling glass, and what soft things answer to a blow.
import type { SeededRandom } from "../../src/sim/state/random";
import { add, addPartial, driven, fading, filtered, noise, type Sound, shaped, silence, thump } from "./synthesis";

type Range = readonly [number, number];

interface Grains {
  /** So many a second. */
  readonly rate: number;
  /** Of a grain, Hz. */
  readonly pitch: Range;
  /** How long a grain takes to fade to 1/e, s. */
  readonly decay: Range;
  /** How sharply a grain has its pitch. */
  readonly q: number;
}

const between = (random: SeededRandom, [low, high]: Range) => random.range(low, high);
/** Uniform in octaves. */
const pitchIn = (random: SeededRandom, [low, high]: Range) => low * (high / low) ** random.next();

/** A few are loud, many are quiet. */
const grainGain = (random: SeededRandom) => 0.15 + 0.85 * random.next() ** 3;

/** Grains over the whole time of a sound. */
function scatter(random: SeededRandom, seconds: number, { rate, pitch, decay, q }: Grains): Sound {
  const sound = silence(seconds);
  for (let k = 0; k < rate * seconds; k++) {
    const fade = between(random, decay);
    const grain = filtered(noise(random, 7 * fade), "bandpass", pitchIn(random, pitch), q);
    add(sound, shaped(grain, fading(fade)), seconds * random.next(), q * grainGain(random));
  }
  return sound;
}

/** A blow that cracks stone, and the pieces that keep coming down. */
export function rubble(random: SeededRandom, seconds: number, pitch: number): Sound {
  const pieces = { rate: 130, pitch: [0.8 * pitch, 5 * pitch], decay: [0.004, 0.018], q: 1.6 } as const;
  const sound = shaped(scatter(random, seconds, pieces), (t) => 0.6 + 0.6 * Math.exp(-t / 0.08));
  add(sound, shaped(noise(random, 0.02), fading(0.0015, 0.0001)), 0, 1.2);
  const crack = filtered(noise(random, 0.15), "lowpass", 6 * pitch);
  add(sound, shaped(crack, fading(0.012)), 0, 1.2);
  return add(sound, thump(0.4, pitch, 0.35 * pitch, 0.035), 0, 0.6);
}

/** Sand that is thrown up and trickles down. */
export function grit(random: SeededRandom, seconds: number): Sound {
  const corns = { rate: 1500, pitch: [1800, 9000], decay: [0.0008, 0.004], q: 1.2 } as const;
  const sound = shaped(scatter(random, seconds, corns), fading(0.07, 0.006));
  const push = filtered(noise(random, 0.2), "lowpass", random.range(500, 800));
  return add(sound, shaped(push, fading(0.02, 0.002)), 0, 1.2);
}

interface Softness {
  /** Above it the blow has nothing, Hz. */
  readonly cutoff: number;
  readonly decay: number;
  /** How loud it squelches. */
  readonly wet: number;
}

const SOFT = {
  soft: { cutoff: 600, decay: 0.03, wet: 0 },
  soft_heavy: { cutoff: 370, decay: 0.05, wet: 0 },
  flesh: { cutoff: 750, decay: 0.011, wet: 0.5 },
  flesh_heavy: { cutoff: 420, decay: 0.018, wet: 0.45 },
} as const satisfies Record<string, Softness>;

export function softBlow(random: SeededRandom, seconds: number, family: keyof typeof SOFT): Sound {
  const { cutoff, decay, wet } = SOFT[family];
  const dull = filtered(noise(random, seconds), "lowpass", cutoff * random.range(0.85, 1.2), 0.9);
  const sound = shaped(dull, fading(decay * random.range(0.85, 1.2), 0.0015));
  add(sound, thump(seconds, 0.5 * cutoff, 0.18 * cutoff, 1.2 * decay), 0, 0.35);
  if (wet === 0) return sound;
  const drops = { rate: 260, pitch: [500, 2600], decay: [0.002, 0.007], q: 3 } as const;
  return add(sound, shaped(scatter(random, seconds, drops), fading(0.05, 0.008)), 0.004, wet);
}

/** Splinters that keep breaking, each with a ring of its own. */
export function crackle(random: SeededRandom, seconds: number): Sound {
  const sound = silence(seconds);
  for (let k = 0; k < 300 * seconds; k++) {
    const at = seconds * random.next();
    const gain = grainGain(random);
    const pitch = pitchIn(random, [1900, 7500]);
    for (const ratio of [1, 1.43, 2.21]) {
      addPartial(sound, at, pitch * ratio * random.range(0.95, 1.05), gain / ratio, random.range(0.002, 0.012));
    }
    add(sound, shaped(noise(random, 0.005), fading(0.0007, 0.0001)), at, 1.2 * gain);
  }
  return driven(sound, 2.5);
}
