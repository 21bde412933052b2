// The voices of one audio context: each has its own way to its bus, and is taken away when it has ended.

import type { Placement } from "../orders";
import type { MixGraph, SoundBus } from "./mixGraph";
import type { SamplePlayer } from "./samplePlayer";
import { type Draw, holdParam, type Synth } from "./synth";

/** A recording cut into short grains that overlap by half. */
export interface GrainLayer {
  readonly fam: "flight" | "flight_heavy";
  readonly dest: AudioNode;
  readonly draw: Draw;
  /** When the next grain starts. */
  next: number;
  /** The grains that still sound. */
  live: { readonly source: AudioBufferSourceNode; readonly end: number; readonly jitter: number }[];
}

export interface FlightState {
  readonly level: GainNode;
  readonly lp: BiquadFilterNode;
  readonly layers: readonly GrainLayer[];
  readonly heavy: GainNode | null;
  /** The noise of a flight without recordings. */
  readonly synth: AudioBufferSourceNode | null;
}

export interface SwellPart {
  readonly phase: "body" | "sub" | "tail" | "rumble";
  readonly gain: AudioParam;
  /** Of the level that the explosion grows to. */
  readonly share: number;
}

/** What makes an explosion grow. */
interface SwellState {
  readonly parts: readonly SwellPart[];
  /** Of the synthetic body. */
  readonly filter: BiquadFilterNode | null;
  readonly nuclear: boolean;
  /** With the gain and the level in dB that it began with. */
  readonly recording: { readonly gain: AudioParam; readonly base: number; readonly level: number } | null;
}

export interface BedState {
  readonly level: GainNode;
  /** Made of recordings, not of noise. */
  readonly recorded: boolean;
  /** The two halves of a recorded sizzle. */
  readonly boil: GainNode | null;
  readonly hiss: GainNode | null;
  /** The filter of a synthetic sizzle. */
  readonly hp: BiquadFilterNode | null;
  /** The next boiling up is heard. */
  quenchArmed: boolean;
}

export interface SoundVoice {
  /** Everything that belongs to the voice ends here. */
  readonly out: GainNode;
  readonly pan: StereoPannerNode | null;
  readonly far: BiquadFilterNode;
  /** What has no end of its own. */
  readonly sources: AudioBufferSourceNode[];
  /** From when on it can be taken away. */
  end: number;
  /** The time of its last order. */
  touched: number;
  /** It fades out, stopped or no longer fed; only a bed can come back from that. */
  released: boolean;
  /** A breaking metal groans again from then on. */
  nextGroan: number;
  fly?: FlightState;
  swell?: SwellState;
  bed?: BedState;
}

/** What the builders of voices work with. */
export interface VoiceKit {
  readonly synth: Synth;
  readonly samples: SamplePlayer;
  readonly voices: VoiceRack;
  /** Which of the kinds of explosion was heard last, or −1. */
  lastExplosion: number;
}

const farCutoff = (far: boolean) => (far ? 2000 : 20_000);

export class VoiceRack {
  private readonly voices = new Map<number, SoundVoice>();

  constructor(
    private readonly ctx: BaseAudioContext,
    private readonly buses: MixGraph["buses"],
  ) {}

  get size(): number {
    return this.voices.size;
  }

  get(id: number): SoundVoice | undefined {
    return this.voices.get(id);
  }

  /** Starts a voice. */
  voice({ id, pan, far }: Placement & { readonly id: number }, bus: SoundBus, t: number): SoundVoice {
    const { ctx } = this;
    const voice: SoundVoice = {
      out: ctx.createGain(),
      // Older browsers have none.
      pan: "createStereoPanner" in ctx ? ctx.createStereoPanner() : null,
      far: ctx.createBiquadFilter(),
      sources: [],
      end: t + 1,
      touched: t,
      released: false,
      nextGroan: 0,
    };
    voice.far.frequency.value = farCutoff(far);
    if (voice.pan) voice.pan.pan.value = pan;
    (voice.pan ? voice.out.connect(voice.pan) : voice.out).connect(voice.far).connect(this.buses[bus]);
    this.voices.set(id, voice);
    return voice;
  }

  /** The voice that an order goes on feeding, where the order wants it; a new one if there is none. */
  fedVoice(order: Placement & { readonly id: number }, bus: SoundBus, t: number): SoundVoice {
    const voice = this.voices.get(order.id);
    if (!voice) return this.voice(order, bus, t);
    this.place(voice, order, t);
    voice.touched = t;
    return voice;
  }

  place({ pan: panner, far: filter }: SoundVoice, { pan, far }: Placement, t: number): void {
    panner?.pan.setTargetAtTime(pan, t, 0.05);
    filter.frequency.setTargetAtTime(farCutoff(far), t, 0.05);
  }

  /** Lets a voice die away within a few times `timeConstant`. */
  fade(id: number, timeConstant: number, t: number): void {
    const voice = this.voices.get(id);
    if (voice) release(voice, t, timeConstant, Math.min(voice.end, t + 8 * timeConstant));
  }

  stopAll(t: number): void {
    for (const id of this.voices.keys()) this.fade(id, 0.01, t);
  }

  /** Takes all voices away. */
  clear(): void {
    for (const [id, voice] of this.voices) this.remove(id, voice);
  }

  /** Releases flights and beds that are fed no more, and takes away what has ended. */
  sweepOnce(): void {
    const now = this.ctx.currentTime;
    for (const [id, voice] of this.voices) {
      const lasting = voice.fly || voice.bed;
      if (lasting && !voice.released && now - voice.touched > 0.3) release(voice, now, 0.08, now + 0.6);
      if (voice.end <= now) this.remove(id, voice);
    }
  }

  private remove(id: number, { sources, out }: SoundVoice): void {
    for (const source of sources) source.stop();
    out.disconnect();
    this.voices.delete(id);
  }
}

export function release(voice: SoundVoice, t: number, timeConstant: number, end: number): void {
  holdParam(voice.out.gain, t);
  voice.out.gain.setTargetAtTime(0, t, timeConstant);
  voice.end = end;
  voice.released = true;
}
