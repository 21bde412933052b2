// What sounds are made of: noise, tones, filters and envelopes, scheduled ahead in an audio context.

import { clamp } from "../../numbers";
import { SeededRandom } from "../../sim/state/random";

/** Gives the next number in [0, 1). The order of the draws is part of a sound: the same seed gives the same sound. */
export type Draw = () => number;

export function dbToGain(level: number): number {
  return 10 ** (level / 20);
}

/** All that is random in the sound of one order comes from its seed in [0, 1). */
export function orderRandom(seed: number): Draw {
  const random = new SeededRandom(Math.floor(seed * 2 ** 32) ^ 0x9e3779b9);
  return () => random.next();
}

/** Uniform between two bounds. */
export function drawBetween([low, high]: readonly [number, number], draw: Draw): number {
  return low + (high - low) * draw();
}

/** How often something happens that happens `mean` times on average; 49 at most. */
export function poissonCount(mean: number, draw: Draw): number {
  if (mean <= 0) return 0;
  const least = Math.exp(-mean);
  let draws = 1;
  for (let product = draw(); product > least && draws < 50; draws++) product *= draw();
  return draws - 1;
}

/** Stops a parameter where it will be at a time, and drops what was planned for it after that. */
export function holdParam(param: AudioParam, t: number): void {
  if ("cancelAndHoldAtTime" in param) {
    param.cancelAndHoldAtTime(t);
  } else {
    const { value } = param as AudioParam;
    (param as AudioParam).cancelScheduledValues(t).setValueAtTime(value, t);
  }
}

export function gainStage(ctx: BaseAudioContext, gain: number): GainNode {
  const stage = ctx.createGain();
  stage.gain.value = gain;
  return stage;
}

/** Long enough for every source to start at an offset of its own. */
const NOISE_SECONDS = 2;
const LOWEST_TONE = 15;
const HIGHEST_TONE = 20_000;

/**
 * Slow motion lowers and lengthens every sound: attacks and decays are multiplied by the stretch, frequencies are
 * divided by it. All values are given as they are in life.
 */
export class Synth {
  /** Of the order that is being played. */
  stretch = 1;
  private readonly noise: AudioBuffer;

  constructor(readonly ctx: BaseAudioContext) {
    this.noise = ctx.createBuffer(1, NOISE_SECONDS * ctx.sampleRate, ctx.sampleRate);
    const random = new SeededRandom(1);
    this.noise.getChannelData(0).forEach((_, k, points) => {
      points[k] = random.range(-1, 1);
    });
  }

  /** White noise, endless unless a duration is given. */
  noiseSrc(t: number, draw: Draw, duration?: number): AudioBufferSourceNode {
    const source = this.ctx.createBufferSource();
    source.buffer = this.noise;
    source.loop = true;
    source.playbackRate.value = 1 / this.stretch;
    source.start(t, draw() * 1.9);
    if (duration !== undefined) source.stop(t + duration);
    return source;
  }

  filter(type: BiquadFilterType, frequency: number, q = Math.SQRT1_2): BiquadFilterNode {
    const filter = this.ctx.createBiquadFilter();
    filter.type = type;
    filter.frequency.value = clamp(frequency / this.stretch, 20, 20_000);
    filter.Q.value = q;
    return filter;
  }

  /** Rises to its peak and dies away. */
  env(t: number, peak: number, attack: number, decay: number): GainNode {
    const stage = this.ctx.createGain();
    const top = t + attack * this.stretch;
    stage.gain
      .setValueAtTime(0, t)
      .linearRampToValueAtTime(peak, top)
      .setTargetAtTime(0, top, decay * this.stretch);
    return stage;
  }

  /** A short filtered noise. */
  burst(
    dest: AudioNode,
    t: number,
    draw: Draw,
    type: BiquadFilterType,
    frequency: number,
    q: number,
    peak: number,
    attack: number,
    decay: number,
  ): void {
    this.noiseSrc(t, draw, (attack + 7 * decay) * this.stretch + 0.005)
      .connect(this.filter(type, frequency, q))
      .connect(this.env(t, peak, attack, decay))
      .connect(dest);
  }

  /** A dull blow. */
  thump(dest: AudioNode, t: number, draw: Draw, cutoff: number, peak: number, attack: number, decay: number): void {
    this.burst(dest, t, draw, "lowpass", cutoff, 0.7, peak, attack, decay);
  }

  oscillator(t: number, frequency: number, wave: OscillatorType = "sine"): OscillatorNode {
    const oscillator = this.ctx.createOscillator();
    oscillator.type = wave;
    oscillator.frequency.setValueAtTime(this.toneFrequency(frequency), t);
    oscillator.start(t);
    return oscillator;
  }

  /** A sine that dies away; with `slideTo` it glides to that frequency within `glide` seconds. */
  tone(
    dest: AudioNode,
    t: number,
    frequency: number,
    peak: number,
    attack: number,
    decay: number,
    slideTo?: number,
    glide = 0.05,
  ): void {
    const oscillator = this.oscillator(t, frequency);
    if (slideTo !== undefined) {
      oscillator.frequency.exponentialRampToValueAtTime(this.toneFrequency(slideTo), t + glide * this.stretch);
    }
    oscillator.connect(this.env(t, peak, attack, decay)).connect(dest);
    oscillator.stop(t + (attack + 7 * decay) * this.stretch + 0.01);
  }

  private toneFrequency(frequency: number): number {
    return clamp(frequency / this.stretch, LOWEST_TONE, HIGHEST_TONE);
  }
}
