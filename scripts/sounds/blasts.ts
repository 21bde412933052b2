// Explosions, and the clicks of a Geiger counter.
import type { SeededRandom } from "../../src/sim/state/random";
import { rubble } from "./grains";
import {
  add,
  addPartial,
  driven,
  fading,
  filtered,
  noise,
  type Sound,
  shaped,
  silence,
  thump,
  wander,
} from "./synthesis";

interface Blast {
  /** The noise of the blast darkens from one frequency to another, Hz, within about `darkening` seconds. */
  readonly bright: number;
  readonly dark: number;
  readonly darkening: number;
  /** How long the blast takes to fade to 1/e, s. */
  readonly decay: number;
  /** Where the thump begins, Hz. */
  readonly deep: number;
  /** How loud it rolls on in the distance, and for how long, s. */
  readonly rolling: number;
  readonly rollingDecay: number;
  /** How loud pieces come down. */
  readonly debris?: number;
}

const MEDIUM = { bright: 6000, dark: 300, darkening: 0.1, decay: 0.22, deep: 105, rolling: 1.3, rollingDecay: 1 };

const BLASTS = {
  boom_grenade: { bright: 8000, dark: 420, darkening: 0.06, decay: 0.12, deep: 130, rolling: 1, rollingDecay: 0.8 },
  boom_medium: MEDIUM,
  boom_debris: { ...MEDIUM, bright: 6500, decay: 0.2, rolling: 1, debris: 3 },
  boom_large: { bright: 5000, dark: 230, darkening: 0.15, decay: 0.34, deep: 85, rolling: 1.5, rollingDecay: 1.2 },
  boom_massive: { bright: 4000, dark: 170, darkening: 0.24, decay: 0.5, deep: 66, rolling: 2, rollingDecay: 1.4 },
} as const satisfies Record<string, Blast>;

/** When the blast comes back from the ground and the hills, s, and how loud. */
const ECHOES = [
  [0.083, 0.35],
  [0.21, 0.3],
  [0.37, 0.24],
  [0.66, 0.2],
  [1.05, 0.14],
  [1.6, 0.09],
] as const;

export function blast(random: SeededRandom, seconds: number, family: keyof typeof BLASTS): Sound {
  const { bright, dark, darkening, decay, deep, rolling, rollingDecay, debris }: Blast = BLASTS[family];
  const cutoff = (t: number) => dark + (bright - dark) * Math.exp(-t / darkening);
  const darkened = filtered(noise(random, seconds), "lowpass", cutoff, 0.6);
  const dying = fading(decay, 0.001);
  // A darker noise is quieter; the blast isn't.
  const near = shaped(darkened, (t) => dying(t) * Math.min(4, 1 + t / darkening));
  const sound = driven(add(near, thump(seconds, deep, 0.45 * deep, 0.8 * decay)), 2.5);

  const returned = filtered(filtered(sound, "lowpass", 700), "lowpass", 1400);
  for (const [at, gain] of ECHOES) add(sound, returned, at * random.range(0.9, 1.1), gain);

  const hills = wander(random, 7);
  const dyingAway = fading(rollingDecay, 0.2);
  const distant = filtered(noise(random, seconds), "bandpass", (t) => 70 + 250 * Math.exp(-t / 0.9), 0.6);
  const roll = shaped(distant, (t) => dyingAway(t) * (0.4 + 1.2 * hills(t)));
  add(sound, roll, 0, rolling);

  if (debris) {
    const pieces = shaped(rubble(random, seconds, 420), (t) => Math.min(1, t / 0.4) * Math.exp(-t / 1.1));
    add(sound, pieces, 0.35, debris);
  }
  return sound;
}

/** One pulse of the tube in a small loudspeaker. */
export function radiationClick(random: SeededRandom, seconds: number): Sound {
  const sound = silence(seconds);
  const pitch = random.range(2300, 3100);
  addPartial(sound, 0, pitch, 0.6, random.range(0.0008, 0.0015));
  addPartial(sound, 0, 0.42 * pitch, 0.35, 0.002);
  return add(sound, shaped(filtered(noise(random, 0.01), "highpass", 1200), fading(0.0006, 0.0001)));
}
