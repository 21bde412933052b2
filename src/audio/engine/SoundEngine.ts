// The sound of the page: the audio context, who listens to it, and the volumes. What is heard is planned elsewhere.

import { clamp } from "../../numbers";
import type { SoundOrder } from "../orders";
import { type MixSettings, type SoundBus, volumeGain } from "./mixGraph";
import { OrderPlayer } from "./OrderPlayer";
import { SampleBank } from "./sampleBank";
import { gainStage } from "./synth";

export { SOUND_BUSES, type SoundBus } from "./mixGraph";

/** `cinema`: slow motion lowers and lengthens the sounds. */
export const soundOptions = { cinema: true };

/** A room is heard around the sounds if the settings allow at least this quality. */
export const REVERB_QUALITY = 2;

const SWEEP_MS = 250;
/** Orders are scheduled a little ahead, so that none of their attacks is lost, s. */
const AHEAD = 0.01;
/** Volumes change within a few times this, s. */
const GLIDE = 0.05;
/** The same for a sound that ends: cut off, it would click. */
const FADE = 0.01;
/** After this a fade can't be heard any more. */
const FADED_MS = 80;

interface LiveSound {
  readonly ctx: AudioContext;
  /** From all players to the device; silent while the sound is off, whatever a recording hears. */
  readonly speakers: GainNode;
  readonly player: OrderPlayer;
}

export class SoundEngine {
  /** There from the first gesture or recording on: browsers allow no sound before. */
  private live: LiveSound | null = null;
  private readonly bank = new SampleBank();
  /** Takes the sound for a recording. */
  private streamNode: MediaStreamAudioDestinationNode | null = null;
  private enabled = true;
  private paused = false;
  private volume = 0.7;
  private readonly busVolume: Record<SoundBus, number> = { hit: 1, fracture: 1, boom: 1, fire: 1, electric: 1 };
  private reverbOn = true;
  private primed = false;
  private attached = false;
  private sweep: ReturnType<typeof setInterval> | null = null;
  private halt: ReturnType<typeof setTimeout> | undefined;

  get running(): boolean {
    return (this.enabled || this.streamNode !== null) && this.live?.ctx.state === "running";
  }

  get liveVoices(): number {
    return this.live?.player.voices.size ?? 0;
  }

  get isPaused(): boolean {
    return this.paused;
  }

  setEnabled(on: boolean): void {
    this.enabled = on;
    if (this.live) this.approach(this.live.speakers.gain, on ? 1 : 0);
    if (!on && !this.streamNode) this.stopAll();
    this.runWhileHeard();
  }

  setPaused(paused: boolean): void {
    if (paused === this.paused) return;
    this.paused = paused;
    this.runWhileHeard();
  }

  setVolume(volume: number): void {
    this.volume = clamp(volume, 0, 1);
    this.setMaster(GLIDE);
  }

  setBusVolume(bus: SoundBus, volume: number): void {
    this.busVolume[bus] = clamp(volume, 0, 1);
    if (this.live) this.approach(this.live.player.mix.buses[bus].gain, volumeGain(this.busVolume[bus]), GLIDE);
  }

  setReverb(on: boolean): void {
    this.reverbOn = on;
    this.live?.player.mix.setReverb(on);
  }

  /** Call it in a gesture of the user: only then may sound begin. */
  unlock(): void {
    if (!this.enabled) return;
    const ctx = this.build()?.ctx;
    if (!ctx) return;
    // Even a paused context has to run once in a gesture; after that it can be resumed at any time.
    if (ctx.currentTime === 0) ctx.resume().catch(ignore);
    this.prime(ctx);
    this.runWhileHeard();
  }

  /** Lets the page's gestures unlock the sound, and its visibility pause it. Returns what ends that. */
  attach(): () => void {
    if (this.attached || typeof document === "undefined") return () => {};
    this.attached = true;
    const listeners = new AbortController();
    const options = { capture: true, passive: true, signal: listeners.signal };
    const wake = () => {
      const ctx = this.live?.ctx;
      const waits = !ctx || (ctx.state !== "running" && (!this.paused || ctx.currentTime === 0));
      if (waits && this.enabled && !document.hidden) this.unlock();
    };
    for (const gesture of ["pointerdown", "touchend", "keydown"]) document.addEventListener(gesture, wake, options);
    document.addEventListener("visibilitychange", () => this.runWhileHeard(), options);
    return () => {
      listeners.abort();
      this.attached = false;
    };
  }

  play(orders: readonly SoundOrder[], stretch = 1): void {
    if (!this.live || !this.running) return;
    const { ctx, player } = this.live;
    const now = ctx.currentTime;
    player.playAt(orders, stretch, now + AHEAD, now);
    this.ensureSweep();
  }

  /** Ends everything, with all that echoes: what is played from now on begins in silence. */
  stopAll(): void {
    // A new player takes a moment: one that is silent stays.
    if (!this.live || this.live.player.fresh) return;
    const { player } = this.live;
    this.approach(player.mix.master.gain, 0);
    setTimeout(() => player.drop(), FADED_MS);
    this.live = { ...this.live, player: this.newPlayer(this.live, player.lastExplosion) };
  }

  /** What the page sounds like, for a recording; it also hears what the speakers don't. */
  streamOut(): MediaStream | null {
    const live = this.build();
    if (!live) return null;
    if (!this.streamNode) {
      try {
        this.streamNode = live.ctx.createMediaStreamDestination();
      } catch {
        return null;
      }
      live.player.mix.master.connect(this.streamNode);
    }
    this.prime(live.ctx);
    this.runWhileHeard();
    return this.streamNode.stream;
  }

  endStream(): void {
    if (!this.live || !this.streamNode) return;
    this.live.player.mix.master.disconnect(this.streamNode);
    this.streamNode = null;
    if (!this.enabled) this.stopAll();
    this.runWhileHeard();
  }

  /** Settles when all recordings that can be had are there. */
  bankFor(ctx: BaseAudioContext): Promise<unknown> {
    return this.bank.load(ctx);
  }

  /** Plays orders into an offline context as this engine would play them. A muted engine is heard there all the same. */
  offlineCopy(ctx: OfflineAudioContext): OrderPlayer {
    const settings = { ...this.mixSettings(), volume: this.volume || 0.7 };
    const copy = new OrderPlayer(ctx, this.bank, settings, this.live?.player.lastExplosion);
    copy.mix.master.connect(ctx.destination);
    return copy;
  }

  private mixSettings(): MixSettings {
    const { volume, busVolume, reverbOn } = this;
    return { volume, busVolume, reverbOn };
  }

  private build() {
    if (this.live) return this.live;
    const AudioContextClass = audioContextClass();
    if (!AudioContextClass) return null;
    try {
      const ctx = new AudioContextClass({ latencyHint: "interactive" });
      const speakers = gainStage(ctx, this.enabled ? 1 : 0);
      speakers.connect(ctx.destination);
      this.live = { ctx, speakers, player: this.newPlayer({ ctx, speakers }) };
    } catch {
      // The browser refuses: the run goes on without sound.
      return null;
    }
    void this.bank.load(this.live.ctx);
    return this.live;
  }

  private newPlayer({ ctx, speakers }: Omit<LiveSound, "player">, lastExplosion?: number): OrderPlayer {
    const player = new OrderPlayer(ctx, this.bank, this.mixSettings(), lastExplosion);
    const { master } = player.mix;
    master.connect(speakers);
    if (this.streamNode) master.connect(this.streamNode);
    return player;
  }

  /** Some phones let a context start only if something plays in the gesture. */
  private prime(ctx: AudioContext): void {
    if (this.primed) return;
    this.primed = true;
    const source = ctx.createBufferSource();
    source.buffer = ctx.createBuffer(1, 1, ctx.sampleRate);
    source.connect(ctx.destination);
    source.start();
  }

  /** The run goes on, and the page is seen. */
  private get heard(): boolean {
    return !this.paused && !document.hidden;
  }

  /** Somebody listens: the context has to run. */
  private get listened(): boolean {
    return this.streamNode !== null || (this.enabled && this.heard);
  }

  /**
   * Lets the context run while somebody listens. A pause stops it, and with it all sounds where they are. But a
   * recording would lose the time that its sound stands still: while there is one, a pause only silences the sound.
   */
  private runWhileHeard(): void {
    if (!this.live) return;
    const { ctx } = this.live;
    this.setMaster();
    clearTimeout(this.halt);
    if (this.listened) ctx.resume().catch(ignore);
    else this.halt = setTimeout(() => ctx.suspend().catch(ignore), FADED_MS);
  }

  private setMaster(time = FADE): void {
    if (this.live) this.approach(this.live.player.mix.master.gain, this.heard ? volumeGain(this.volume) : 0, time);
  }

  private approach(gain: AudioParam, value: number, time = FADE): void {
    gain.setTargetAtTime(value, this.live?.ctx.currentTime ?? 0, time);
  }

  private ensureSweep(): void {
    if (this.sweep !== null || this.liveVoices === 0) return;
    this.sweep = setInterval(() => {
      this.live?.player.tidy();
      if (this.liveVoices > 0 || this.sweep === null) return;
      clearInterval(this.sweep);
      this.sweep = null;
    }, SWEEP_MS);
  }
}

function ignore(): void {
  // The next gesture tries again.
}

function audioContextClass(): typeof AudioContext | undefined {
  const { AudioContext: current, webkitAudioContext: older } = globalThis as typeof globalThis & {
    webkitAudioContext?: typeof AudioContext;
  };
  return current ?? older;
}

/** The page has one engine, from the start on; it takes a context when there is something to hear. */
export const soundEngine = new SoundEngine();
