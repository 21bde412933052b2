// Blows on hard things: metal, wood and glass ring in partials, each with its own fading.
import type { SeededRandom } from "../../src/sim/state/random";
import { add, addPartial, driven, fading, filtered, noise, type Sound, shaped, silence, thump } from "./synthesis";

interface Body {
  /** Frequencies of the partials, as multiples of the lowest. */
  readonly ratios: readonly number[];
  /** Hz */
  readonly pitch: number;
  /** How long the lowest partial takes to fade to 1/e, s. */
  readonly ring: number;
  /** How much sooner high partials fade: by their ratio to this power. */
  readonly damping: number;
  /** How much weaker high partials are: by their ratio to this power. */
  readonly softness: number;
  /** How loud the contact itself is. */
  readonly click: number;
  /** Hz; above it the contact has nothing. */
  readonly clickCutoff: number;
  /** How loud all those partials are that are too many to be told apart; they last a few hundredths of a second. */
  readonly clang?: number;
  /** How loud the whole body moves under a heavy blow. */
  readonly thump?: number;
  /** How hard its peaks are pressed together. */
  readonly drive?: number;
}

const PLATE = [1, 1.53, 2.06, 2.44, 2.97, 3.71, 4.28, 5.19, 6.21, 7.36, 8.83, 10.4];
const THICK_PLATE = [1, 1.62, 2.41, 3.27, 4.58, 6.13, 7.86, 10.2, 13.1, 16.4, 20.3, 24.9];
const BAR = [1, 1.48, 2.13, 2.76, 3.62, 4.31, 5.4, 6.9, 8.93];
const PANE = [1, 1.37, 1.82, 2.33, 2.71, 3.29, 3.94, 4.62, 5.37, 6.48];

/** No two recordings of a family strike the same body at the same place. */
function strike(random: SeededRandom, seconds: number, body: Body): Sound {
  const sound = silence(seconds);
  const pitch = body.pitch * random.range(0.88, 1.14);
  for (const ratio of body.ratios) {
    const frequency = pitch * ratio * random.range(0.97, 1.03);
    // Half of them start downwards: together they would make one great spike.
    const gain = (random.range(0.4, 1) * (random.next() < 0.5 ? -1 : 1)) / ratio ** body.softness;
    const decay = (body.ring * random.range(0.75, 1.2)) / ratio ** body.damping;
    // No plate is quite even: each of its partials is two that beat.
    addPartial(sound, 0, frequency, 0.6 * gain, decay);
    addPartial(sound, 0, frequency * random.range(1.002, 1.008), 0.4 * gain, 0.8 * decay);
  }
  const contact = filtered(noise(random, 0.03), "lowpass", body.clickCutoff);
  add(sound, shaped(contact, fading(0.004, 0.0002)), 0, body.click);
  if (body.clang) {
    const many = filtered(noise(random, 0.3), "bandpass", 5 * pitch, 0.6);
    add(sound, shaped(many, fading(0.035)), 0, body.clang);
  }
  if (body.thump) add(sound, thump(seconds, 0.8 * pitch, 0.35 * pitch, 0.09), 0, body.thump);
  return body.drive ? driven(sound, body.drive) : sound;
}

const METAL = { ratios: PLATE, ring: 0.55, damping: 0.6, softness: 0.3, click: 1.6, clickCutoff: 9000 };
const WOOD = { ratios: BAR, damping: 0.8, softness: 0.7, click: 1, clickCutoff: 3200 };

const BODIES = {
  impact_heavy: {
    ...METAL,
    ratios: THICK_PLATE,
    pitch: 180,
    damping: 0.5,
    softness: 0.1,
    click: 2.4,
    clang: 2.5,
    thump: 1,
    drive: 0.7,
  },
  metal_heavy: { ...METAL, pitch: 340, ring: 0.3, click: 2.4, clang: 2, thump: 0.6 },
  plate_heavy: { ...METAL, pitch: 225, ring: 0.2, damping: 0.9, softness: 0.8, click: 2, clang: 1, thump: 1.4 },
  plate_medium: { ...METAL, pitch: 470, ring: 0.22, clang: 1.5 },
  metal_medium: { ...METAL, pitch: 640, ring: 0.16, clang: 1, drive: 1 },
  plate_light: { ...METAL, pitch: 880, ring: 0.1, clang: 1, drive: 1 },
  tin: { ...METAL, pitch: 760, ring: 0.05, damping: 0.3, softness: 0.1, clang: 2, drive: 1 },
  wood_heavy: { ...WOOD, pitch: 150, ring: 0.055, clang: 1.5, thump: 0.5, drive: 1.4 },
  wood_medium: { ...WOOD, pitch: 270, ring: 0.04, clang: 0.8, drive: 1.4 },
} as const satisfies Record<string, Body>;

export function blow(random: SeededRandom, seconds: number, family: keyof typeof BODIES): Sound {
  return strike(random, seconds, BODIES[family]);
}

/** A board that slaps down, and once more. */
export function plank(random: SeededRandom, seconds: number): Sound {
  const board: Body = { ...WOOD, pitch: 330, ring: 0.028, softness: 0.6, clang: 1.6 };
  const sound = strike(random, seconds, board);
  return add(sound, strike(random, seconds, board), random.range(0.05, 0.09), random.range(0.25, 0.4));
}

/** A pane of a pitch that breaks, and so many shards that fall after it. */
export function brokenGlass(random: SeededRandom, seconds: number, pitch: number, shards: number): Sound {
  const pane = { ratios: PANE, damping: 0.5, softness: 0.2, click: 2, clickCutoff: 14_000 };
  const sound = strike(random, seconds, { ...pane, pitch, ring: 0.08, clang: 2.5 });
  for (let k = 0; k < shards; k++) {
    const at = 0.01 + 0.7 * seconds * random.next() ** 1.5;
    const ring = random.range(0.02, 0.07);
    const shard = strike(random, 8 * ring, { ...pane, pitch: random.range(1.8, 4.5) * pitch, ring, click: 0.6 });
    add(sound, shard, at, random.range(0.15, 0.6) * (1 - (0.8 * at) / seconds));
  }
  return sound;
}
