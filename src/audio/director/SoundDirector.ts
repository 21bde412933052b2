// Decides what of a run is heard. It makes no sound itself: for each frame it returns orders to the engine.

import { clamp } from "../../numbers";
import { clampStretch } from "../acoustics";
import type { SoundFrameInput, SoundOrder, SoundReadings } from "../orders";
import { EnergyPlanners } from "./energyPlanners";
import { binEvents } from "./eventBins";
import { ImpactPlanners } from "./impactPlanners";
import { TokenBucket } from "./TokenBucket";
import { VoiceTable, type VoiceType } from "./voiceTable";

interface DirectorOptions {
  /** Numbers in [0, 1), from which the orders get their seeds. */
  readonly random?: () => number;
}

export class SoundDirector {
  private readonly voices: VoiceTable;
  private readonly radiationClicks = new TokenBucket(40, 4);
  private impacts: ImpactPlanners;
  private energies: EnergyPlanners;
  private last: SoundReadings | null = null;

  constructor({ random = Math.random }: DirectorOptions = {}) {
    this.voices = new VoiceTable(random);
    this.impacts = new ImpactPlanners(this.voices);
    this.energies = new EnergyPlanners(this.voices, this.radiationClicks);
  }

  get activeVoices(): number {
    return this.voices.voices.length;
  }

  activeOf(type: VoiceType): number {
    return this.voices.voices.filter((voice) => voice.type === type).length;
  }

  /** Plans a frame. An order that stops a voice stands before the one that takes its room. */
  frame(input: SoundFrameInput): SoundOrder[] {
    const { voices, last } = this;
    const { readings } = input;
    const step = clamp(input.dt, 1 / 240, 0.25);
    voices.beginFrame(input.now, clampStretch(input.stretch ?? 1), input.view);
    let reaction = 0;
    let fission = 0;
    // Energies that have fallen belong to another run.
    if (last && readings.reactionEnergy >= last.reactionEnergy && readings.fissionEnergy >= last.fissionEnergy) {
      reaction = readings.reactionEnergy - last.reactionEnergy;
      fission = readings.fissionEnergy - last.fissionEnergy;
    }
    this.last = readings;
    const bins = binEvents(input);
    this.impacts.plan(input, bins, step);
    this.energies.plan(input, bins, reaction, fission, step);
    return voices.orders;
  }

  /** Forgets the run and returns the orders that silence it. */
  reset(): SoundOrder[] {
    const { voices } = this;
    this.impacts = new ImpactPlanners(voices);
    this.energies = new EnergyPlanners(voices, this.radiationClicks);
    this.last = null;
    return voices.voices.splice(0).map(({ id }) => ({ op: "stop", id }));
  }
}
