// Sounds that last: fire, boiling, steam, flight, quenched and groaning metal.
import type { SeededRandom } from "../../src/sim/state/random";
import { add, driven, fading, filtered, noise, RATE, type Sound, shaped, silence, thump, wander } from "./synthesis";

/** For how long the end of a loop passes into its beginning, s. */
const SEAM = 0.4;

/** Makes a sound of `seconds` that follows on itself, from one that is longer by the seam. */
function closed(sound: Sound, seconds: number): Sound {
  const period = Math.round(seconds * RATE);
  const loop = sound.subarray(0, period).map((point, k) => {
    const share = k / (SEAM * RATE);
    if (share >= 1) return point;
    return Math.sqrt(share) * point + Math.sqrt(1 - share) * (sound[period + k] ?? 0);
  });
  // Players start a little before the first point that is heard: nobody hears that gap where it is quiet anyway.
  const quiet = quietestPoint(loop);
  return loop.map((_, k) => loop[(quiet + k) % period]);
}

/** The middle of the quietest two milliseconds. */
function quietestPoint(sound: Sound): number {
  const reach = Math.round(0.001 * RATE);
  let [best, least] = [0, Number.POSITIVE_INFINITY];
  for (let k = reach; k < sound.length - reach; k++) {
    let loudness = 0;
    for (let j = k - reach; j < k + reach && loudness < least; j++) loudness += sound[j] ** 2;
    if (loudness < least) [best, least] = [k, loudness];
  }
  return best;
}

export function fire(random: SeededRandom, seconds: number): Sound {
  const length = seconds + SEAM;
  const gusts = wander(random, 5);
  const draught = wander(random, 11);
  const glow = filtered(noise(random, length), "bandpass", 210, 0.6);
  const flames = filtered(noise(random, length), "bandpass", 900, 0.5);
  const sound = shaped(glow, (t) => 0.35 + 0.5 * gusts(t));
  const flickering = shaped(flames, (t) => 0.08 + 0.28 * draught(t) ** 2);
  add(sound, flickering);
  for (let k = 0; k < 16 * length; k++) {
    const spark = filtered(noise(random, 0.06), "bandpass", 700 * 6 ** random.next(), 1.2);
    const loudness = 0.15 + 2.2 * random.next() ** 4;
    add(sound, shaped(spark, fading(random.range(0.0015, 0.008), 0.0002)), length * random.next(), loudness);
  }
  return closed(sound, seconds);
}

/** Bubbles, whose pitch rises as they reach the surface. */
export function boil(random: SeededRandom, seconds: number): Sound {
  const length = seconds + SEAM;
  const sound = filtered(noise(random, length), "lowpass", 380);
  for (let k = 0; k < 150 * length; k++) {
    const pitch = 260 * 6 ** random.next();
    const fade = 4.5 / pitch + random.range(0.002, 0.008);
    const bubble = thump(7 * fade, pitch, pitch * random.range(1.2, 1.9), fade);
    add(sound, bubble, length * random.next(), 0.1 + 0.7 * random.next() ** 3);
  }
  return closed(sound, seconds);
}

export function hiss(random: SeededRandom, seconds: number): Sound {
  const length = seconds + SEAM;
  const flutter = wander(random, 35);
  const steam = filtered(filtered(noise(random, length), "highpass", 1500), "lowpass", 8000);
  const sound = shaped(steam, (t) => 0.8 + 0.4 * flutter(t));
  return closed(sound, seconds);
}

/** Air that rushes past, even enough for any piece of it to be any other. */
export function rush(random: SeededRandom, seconds: number): Sound {
  const wind = filtered(noise(random, seconds), "bandpass", 700, 0.5);
  return add(wind, filtered(noise(random, seconds), "bandpass", 2200, 1.5), 0, 0.4);
}

export function rumble(random: SeededRandom, seconds: number): Sound {
  const deep = filtered(filtered(noise(random, seconds), "lowpass", 170), "highpass", 35);
  return add(deep, filtered(noise(random, seconds), "bandpass", 420, 0.8), 0, 0.12);
}

/** Hot metal in water: it spits, and the steam dies away. */
export function quench(random: SeededRandom, seconds: number): Sound {
  const spitting = wander(random, 60);
  const dying = fading(0.38, 0.015);
  const steam = filtered(noise(random, seconds), "bandpass", (t) => 1800 + 3200 * Math.exp(-t / 0.5), 0.5);
  return shaped(steam, (t) => dying(t) * (0.45 + 1.1 * spitting(t) ** 2));
}

/** Hz, and how loud. */
const GROANING_PARTIALS = [
  [118, 1],
  [187, 1],
  [263, 0.9],
  [341, 0.8],
  [487, 0.8],
  [632, 0.6],
  [871, 0.5],
  [1190, 0.35],
  [1640, 0.25],
  [2310, 0.15],
] as const;

/** Metal under strain sticks and slips, and every slip rings in it. */
export function groan(random: SeededRandom, seconds: number): Sound {
  const strain = wander(random, 2.2);
  const force = wander(random, 2.3);
  const slips = silence(seconds);
  for (let t = 0; t < seconds; ) {
    slips[Math.floor(t * RATE)] = (0.3 + 0.7 * force(t)) * random.range(0.6, 1);
    t += random.range(0.92, 1.08) / (10 * 36 ** strain(t));
  }
  const sound = silence(seconds);
  for (const [frequency, gain] of GROANING_PARTIALS) {
    const sway = wander(random, 2);
    const ringing = filtered(slips, "bandpass", (t) => frequency * (0.97 + 0.06 * sway(t)), 14);
    add(sound, ringing, 0, gain);
  }
  return driven(sound, 1.5);
}
