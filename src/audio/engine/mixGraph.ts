// The way from the voices to the ear, the same in every audio context: buses with their volumes, echo, reverb,
// compressor, soft clipper and master.

import { SeededRandom } from "../../sim/state/random";
import { gainStage } from "./synth";

export const SOUND_BUSES = ["hit", "fracture", "boom", "fire", "electric"] as const;

export type SoundBus = (typeof SOUND_BUSES)[number];

/** Volumes are from 0 to 1, as the user sets them. */
export interface MixSettings {
  readonly volume: number;
  readonly busVolume: Readonly<Record<SoundBus, number>>;
  readonly reverbOn: boolean;
}

export function volumeGain(volume: number): number {
  return volume ** 1.3;
}

/** Passes quiet sounds as they are when what goes in is divided by `a`, and never lets anything beyond ±1. */
function softClipCurve(a: number): Float32Array<ArrayBuffer> {
  return Float32Array.from({ length: 2048 }, (_, k) => Math.tanh(a * ((k / 2047) * 2 - 1)));
}

export class MixGraph {
  readonly master: GainNode;
  readonly buses: Readonly<Record<SoundBus, GainNode>>;
  private readonly pre: GainNode;
  private readonly verbIn: GainNode;
  private verb: ConvolverNode | null = null;

  constructor(
    private readonly ctx: BaseAudioContext,
    { volume, busVolume, reverbOn }: MixSettings,
  ) {
    this.master = gainStage(ctx, volumeGain(volume));
    const compressor = ctx.createDynamicsCompressor();
    compressor.threshold.value = -6;
    compressor.knee.value = 4;
    compressor.ratio.value = 12;
    compressor.attack.value = 0.002;
    compressor.release.value = 0.15;
    this.pre = gainStage(ctx, 1);
    this.pre
      .connect(compressor)
      .connect(gainStage(ctx, 1 / 3))
      .connect(softClipper(ctx))
      .connect(this.master);

    const bus = (name: SoundBus) => gainStage(ctx, volumeGain(busVolume[name]));
    this.buses = {
      hit: bus("hit"),
      fracture: bus("fracture"),
      boom: bus("boom"),
      fire: bus("fire"),
      electric: bus("electric"),
    };
    const { hit, fracture, boom, fire, electric } = this.buses;
    for (const straight of [hit, fracture, fire, electric]) straight.connect(this.pre);
    // Explosions are driven into a clipper of their own, so that they leave room for the rest.
    boom
      .connect(gainStage(ctx, 0.5))
      .connect(softClipper(ctx))
      .connect(gainStage(ctx, 1 / 1.5))
      .connect(this.pre);

    this.verbIn = gainStage(ctx, 1);
    hit.connect(gainStage(ctx, 0.65)).connect(this.verbIn);
    boom.connect(gainStage(ctx, 0.35)).connect(this.verbIn);
    this.connectEcho(hit);
    this.setReverb(reverbOn);
  }

  private connectEcho(from: AudioNode): void {
    const { ctx } = this;
    const delay = ctx.createDelay(1);
    delay.delayTime.value = 0.11;
    const lowpass = ctx.createBiquadFilter();
    lowpass.frequency.value = 2200;
    from.connect(gainStage(ctx, 0.3)).connect(delay).connect(lowpass).connect(this.pre);
    lowpass.connect(gainStage(ctx, 0.32)).connect(delay);
  }

  setReverb(on: boolean): void {
    if (on === (this.verb !== null)) return;
    if (this.verb) {
      this.verbIn.disconnect();
      this.verb.disconnect();
      // It holds many megabytes, which would stay until the browser tidies up.
      this.verb.buffer = null;
      this.verb = null;
    } else {
      this.verb = this.ctx.createConvolver();
      this.verb.buffer = impulse(this.ctx);
      this.verbIn.connect(this.verb).connect(gainStage(this.ctx, 0.5)).connect(this.pre);
    }
  }
}

function softClipper(ctx: BaseAudioContext): WaveShaperNode {
  const shaper = ctx.createWaveShaper();
  shaper.curve = softClipCurve(3);
  shaper.oversample = "2x";
  return shaper;
}

/** The last one made: it takes a moment, and a page needs it again. */
let room: AudioBuffer | null = null;

/** What a large room answers to a click: noise that darkens as it dies away. */
function impulse(ctx: BaseAudioContext): AudioBuffer {
  const rate = ctx.sampleRate;
  if (room?.sampleRate === rate) return room;
  const buffer = ctx.createBuffer(2, Math.floor(2.2 * rate), rate);
  const random = new SeededRandom(2);
  const silent = Math.floor(0.012 * rate);
  for (const points of [buffer.getChannelData(0), buffer.getChannelData(1)]) {
    let smoothed = 0;
    for (let k = silent; k < points.length; k++) {
      const s = (k - silent) / rate;
      smoothed += (random.range(-1, 1) - smoothed) * (0.6 - 0.45 * Math.min(1, s / 1.8));
      points[k] = smoothed * Math.exp(-s / 0.5);
    }
  }
  room = buffer;
  return buffer;
}
