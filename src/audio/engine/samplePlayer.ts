// Plays recordings of the bank into one audio context, stretched like all that the synth makes.

import type { GrainSpec } from "../acoustics";
import type { BankSample, SampleBank } from "./sampleBank";
import { type Draw, drawBetween, type Synth } from "./synth";

/** Brings the recordings to the loudness of what is synthesised. */
export const SAMPLE_BOOST = 1.6;

interface SamplePlayback {
  readonly rate: number;
  readonly gain: number;
  /** Hz; none when 0 or absent. */
  readonly lowpass?: number;
  /** How far after its onset the recording starts, s. */
  readonly offset?: number;
  /** The longest piece of the recording to play, s; the piece is faded out. */
  readonly maxDur?: number;
  readonly highpass?: number;
}

export class SamplePlayer {
  /** Before the stretch; a source that isn't here has the rate 1. */
  readonly baseRate = new WeakMap<AudioBufferSourceNode, number>();
  private readonly lastPick = new Map<string, number>();

  constructor(
    private readonly synth: Synth,
    private readonly bank: SampleBank,
  ) {}

  has(family: string): boolean {
    return this.bank.family(family).length > 0;
  }

  /** One recording of a family, never the same twice in a row if there are others. */
  pick(family: string, draw: Draw): BankSample | null {
    const samples = this.bank.family(family);
    if (samples.length === 0) return null;
    let position = Math.floor(draw() * samples.length);
    if (samples.length > 1 && position === this.lastPick.get(family)) position = (position + 1) % samples.length;
    this.lastPick.set(family, position);
    return samples[position];
  }

  pickAny(families: readonly string[], draw: Draw): BankSample | null {
    return this.pick(families[Math.floor(draw() * families.length)], draw);
  }

  /** Returns for how many seconds it sounds, and the gain that its loudness hangs on. */
  playSample(
    dest: AudioNode,
    t: number,
    sample: BankSample,
    { rate, gain, lowpass = 0, offset = 0, maxDur = 0, highpass = 0 }: SamplePlayback,
  ): { seconds: number; gain: AudioParam } {
    const { synth } = this;
    const { buf } = sample;
    const source = synth.ctx.createBufferSource();
    source.buffer = buf;
    const speed = Math.max(0.05, rate / synth.stretch);
    source.playbackRate.value = speed;
    let end: AudioNode = source;
    if (lowpass > 0) end = end.connect(synth.filter("lowpass", lowpass, 0.7));
    if (highpass > 0) end = end.connect(synth.filter("highpass", highpass, 0.7));
    const stage = synth.ctx.createGain();
    end.connect(stage).connect(dest);

    const start = Math.min(Math.max(buf.duration - 0.01, 0), sample.offset + offset);
    const rest = buf.duration - start;
    const piece = maxDur > 0 ? Math.min(maxDur, rest) : rest;
    const seconds = piece / speed;
    stage.gain.setValueAtTime(gain, t);
    if (maxDur > 0) stage.gain.setValueAtTime(gain, t + 0.6 * seconds).linearRampToValueAtTime(0, t + seconds);
    source.start(t, start, piece);
    return { seconds, gain: stage.gain };
  }

  /** Returns whether there was a recording for it. */
  sampleGrain(dest: AudioNode, t: number, spec: GrainSpec, gain: number, draw: Draw): boolean {
    const sample = this.pickAny(spec.fams, draw);
    if (!sample) return false;
    const rate = drawBetween(spec.rate, draw);
    const slice = spec.partial ? { offset: draw() * 0.3, maxDur: 0.22 } : {};
    this.playSample(dest, t, sample, { rate, gain, lowpass: spec.lowpass, ...slice });
    return true;
  }

  /** The roar and the sizzle are mixed from these two. */
  loopReady(): boolean {
    return this.has("boil") && this.has("hiss");
  }

  /** An endless recording, from a random point on. */
  loopSrc(
    dest: AudioNode,
    t: number,
    family: string,
    draw: Draw,
    lowpass: number,
    rate = 1,
  ): AudioBufferSourceNode | null {
    const sample = this.pick(family, draw);
    if (!sample) return null;
    const { synth } = this;
    const source = synth.ctx.createBufferSource();
    source.buffer = sample.buf;
    source.loop = true;
    source.loopStart = sample.offset;
    source.loopEnd = sample.tail;
    source.playbackRate.value = rate / synth.stretch;
    this.baseRate.set(source, rate);
    source.connect(synth.filter("lowpass", lowpass, 0.7)).connect(dest);
    source.start(t, drawBetween([sample.offset, sample.tail], draw));
    return source;
  }
}
