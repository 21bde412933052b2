// What the recordings are made of: noise, filters, fading partials and mixing, in plain arrays.
import { type SeededRandom, valueNoise } from "../../src/sim/state/random";

/** Samples a second. */
export const RATE = 44_100;

export type Sound = Float32Array<ArrayBuffer>;

/** A value, or how it changes with the time in seconds. */
type Course = number | ((t: number) => number);

export function silence(seconds: number): Sound {
  return new Float32Array(Math.round(seconds * RATE));
}

/** White noise. */
export function noise(random: SeededRandom, seconds: number): Sound {
  return silence(seconds).map(() => random.range(-1, 1));
}

export function shaped(sound: Sound, gain: (t: number) => number): Sound {
  return sound.map((point, k) => point * gain(k / RATE));
}

/** Adds a sound to another from a time on; what reaches beyond its end is lost. */
export function add(into: Sound, sound: Sound, at = 0, gain = 1): Sound {
  const start = Math.round(at * RATE);
  const end = Math.min(into.length - start, sound.length);
  for (let k = 0; k < end; k++) into[start + k] += gain * sound[k];
  return into;
}

/** A state-variable filter, which stays stable while its frequency moves. */
export function filtered(
  sound: Sound,
  kind: "lowpass" | "bandpass" | "highpass",
  frequency: Course,
  q = Math.SQRT1_2,
): Sound {
  const warp = (hertz: number) => Math.tan((Math.PI * Math.min(hertz, 0.45 * RATE)) / RATE);
  const fixed = typeof frequency === "number" ? warp(frequency) : 0;
  let low = 0;
  let band = 0;
  return sound.map((point, k) => {
    const g = typeof frequency === "number" ? fixed : warp(frequency(k / RATE));
    const passedBand = (band + g * (point - low)) / (1 + g * (g + 1 / q));
    const passedLow = low + g * passedBand;
    band = 2 * passedBand - band;
    low = 2 * passedLow - low;
    if (kind === "lowpass") return passedLow;
    return kind === "bandpass" ? passedBand / q : point - passedBand / q - passedLow;
  });
}

/** An envelope that rises at once and falls to 1/e within `decay` seconds. */
export function fading(decay: number, attack = 0.0005): (t: number) => number {
  return (t) => Math.min(1, t / attack) * Math.exp(-t / decay);
}

/** Adds a sine that fades to 1/e within `decay` seconds. */
export function addPartial(into: Sound, at: number, frequency: number, gain: number, decay: number): void {
  if (frequency > 0.45 * RATE) return;
  const start = Math.round(at * RATE);
  const end = Math.min(into.length, start + Math.round(9 * decay * RATE));
  const turn = (2 * Math.PI * frequency) / RATE;
  const fade = Math.exp(-1 / (decay * RATE));
  const [stepX, stepY] = [fade * Math.cos(turn), fade * Math.sin(turn)];
  let [x, y] = [gain, 0];
  for (let k = start; k < end; k++) {
    into[k] += y;
    [x, y] = [x * stepX - y * stepY, x * stepY + y * stepX];
  }
}

/** Wanders between 0 and 1, `rate` times a second. */
export function wander(random: SeededRandom, rate: number): (t: number) => number {
  const seed = random.nextU32();
  return (t) => valueNoise(rate * t, 0.5, seed);
}

/** A blow felt rather than heard: a sine that sinks from one frequency to another. */
export function thump(seconds: number, from: number, to: number, decay: number): Sound {
  const envelope = fading(decay, 0.002);
  const sinking = 0.4 * decay;
  let phase = 0;
  return silence(seconds).map((_, k) => {
    const t = k / RATE;
    phase += (2 * Math.PI * (to + (from - to) * Math.exp(-t / sinking))) / RATE;
    return Math.sin(phase) * envelope(t);
  });
}

/** Presses the loudest points together, so that a blow has more weight at the same peak. */
export function driven(sound: Sound, drive: number): Sound {
  const full = drive / peakOf(sound);
  return sound.map((point) => Math.tanh(full * point));
}

export function peakOf(sound: Sound): number {
  return sound.reduce((peak, point) => Math.max(peak, Math.abs(point)), 0);
}

export function effectiveValue(sound: Sound): number {
  return Math.sqrt(sound.reduce((sum, point) => sum + point * point, 0) / sound.length);
}
