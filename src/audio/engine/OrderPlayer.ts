// Plays orders into one audio context, live or offline: the same orders make the same sound in both.

import { clampStretch } from "../acoustics";
import type { SoundOrder } from "../orders";
import { bed } from "./bedVoices";
import { arc, click, geiger } from "./electricVoices";
import { boom, swell, whoomp } from "./explosionVoices";
import { fly } from "./flightVoices";
import { debris, grains, hit, tear } from "./impactVoices";
import { MixGraph, type MixSettings } from "./mixGraph";
import type { SampleBank } from "./sampleBank";
import { SamplePlayer } from "./samplePlayer";
import { Synth } from "./synth";
import { type VoiceKit, VoiceRack } from "./voices";

/** Long sounds would drag in the slowest motion. */
const LONG_SOUNDS: ReadonlySet<SoundOrder["op"]> = new Set(["boom", "swell", "whoomp", "bed", "tear"]);
const LONG_SOUND_STRETCH = 2;

export class OrderPlayer implements VoiceKit {
  readonly mix: MixGraph;
  readonly synth: Synth;
  readonly samples: SamplePlayer;
  readonly voices: VoiceRack;
  /** Nothing has been played yet. */
  fresh = true;

  constructor(
    ctx: BaseAudioContext,
    bank: SampleBank,
    settings: MixSettings,
    public lastExplosion = -1,
  ) {
    this.mix = new MixGraph(ctx, settings);
    this.synth = new Synth(ctx);
    this.samples = new SamplePlayer(this.synth, bank);
    this.voices = new VoiceRack(ctx, this.mix.buses);
  }

  /** Sounds begin at `t`; what stops fades from `now` on. */
  playAt(orders: readonly SoundOrder[], stretch: number, t: number, now = t): void {
    const clamped = clampStretch(stretch);
    for (const order of orders) {
      this.synth.stretch = LONG_SOUNDS.has(order.op) ? Math.min(clamped, LONG_SOUND_STRETCH) : clamped;
      this.perform(order, t, now);
    }
  }

  private perform(order: SoundOrder, t: number, now: number): void {
    this.fresh = false;
    switch (order.op) {
      case "hit":
        hit(this, order, t);
        break;
      case "grains":
        grains(this, order, t);
        break;
      case "debris":
        debris(this, order, t);
        break;
      case "tear":
        tear(this, order, t);
        break;
      case "fly":
        fly(this, order, t);
        break;
      case "boom":
        boom(this, order, t);
        break;
      case "swell":
        swell(this, order, t);
        break;
      case "whoomp":
        whoomp(this, order, t);
        break;
      case "bed":
        bed(this, order, t);
        break;
      case "arc":
        arc(this, order, t);
        break;
      case "click":
        click(this, order, t);
        break;
      case "geiger":
        geiger(this, order, t);
        break;
      case "stop":
        this.voices.fade(order.id, 0.006, now);
        break;
    }
  }

  stopAllAt(t: number): void {
    this.voices.stopAll(t);
  }

  /** Ends everything at once, with all that still echoes; the player is of no use any more. */
  drop(): void {
    this.voices.clear();
    this.mix.setReverb(false);
    this.mix.master.disconnect();
  }

  tidy(): void {
    this.voices.sweepOnce();
  }
}
