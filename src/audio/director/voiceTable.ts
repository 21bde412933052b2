// The voices that a director has planned: who may sound, who makes room, and how loud and where.

import { clamp } from "../../numbers";
import type { Placement, SoundFrameInput, SoundOrder, WorldPoint } from "../orders";

interface VoiceRules {
  /** How many may sound at once. */
  readonly cap: number;
  /** The higher may take the room of the lower. */
  readonly priority: number;
  /** It fades by itself, so that others soon drown it. */
  readonly decays: boolean;
}

const VOICE_TYPES = {
  hit: { cap: 3, priority: 7, decays: true },
  tear: { cap: 2, priority: 6, decays: true },
  /** A place where something goes on breaking. */
  cloud: { cap: 4, priority: 4, decays: false },
  debris: { cap: 3, priority: 3, decays: true },
  boom: { cap: 2, priority: 8, decays: true },
  nuke: { cap: 1, priority: 9, decays: true },
  whoomp: { cap: 1, priority: 3, decays: true },
  fire: { cap: 1, priority: 2, decays: false },
  sizzle: { cap: 1, priority: 2, decays: false },
  roar: { cap: 1, priority: 3, decays: false },
  flight: { cap: 3, priority: 4, decays: false },
  arc: { cap: 3, priority: 5, decays: true },
  click: { cap: 3, priority: 1, decays: true },
  geiger: { cap: 1, priority: 1, decays: false },
} as const satisfies Record<string, VoiceRules>;

export type VoiceType = keyof typeof VOICE_TYPES;

/** All types together. */
export const MOST_VOICES = 20;
/** What a voice that fades loses, dB/s. */
const FADE = 12;
/** What a sound from outside the view loses, dB. */
const FAR_LOSS = 6;
const WIDEST_PAN = 0.7;

/** Times are on the director's clock, s. */
export interface PlannedVoice {
  readonly id: number;
  readonly type: VoiceType;
  readonly priority: number;
  readonly born: number;
  /** The last level planned for it, dB. */
  level: number;
  /** After this it is forgotten. */
  end: number;
}

/** The level at a place, as it is heard in the view. */
interface PlacedLevel extends Placement {
  readonly level: number;
}

/** A voice that has just been let in, and what every order that starts one tells. */
interface NewVoice {
  readonly voice: PlannedVoice;
  readonly start: PlacedLevel & { readonly id: number; readonly seed: number };
}

/** 0 dB from 10 MJ up, and 4 dB less for each decade below. */
export function energyGainDb(joules: number): number {
  return clamp(4 * (Math.log10(Math.max(joules, 1e-9)) - 7), -60, 0);
}

function place({ cx, cy, halfW, halfH }: SoundFrameInput["view"], { x, y }: WorldPoint): Placement {
  const across = (x - cx) / Math.max(halfW, 1e-9);
  const up = (y - cy) / Math.max(halfH, 1e-9);
  return { pan: clamp(across, -1, 1) * WIDEST_PAN, far: Math.abs(across) > 1 || Math.abs(up) > 1 };
}

/** Several directors may play through one engine. */
let lastId = 0;

export class VoiceTable {
  /** In the order in which they were let in. */
  readonly voices: PlannedVoice[] = [];
  /** What has been planned of this frame. */
  orders: SoundOrder[] = [];
  now = 0;
  /** Slow motion draws lives, pauses and fading out by this factor. */
  stretch = 1;
  private view: SoundFrameInput["view"] = { cx: 0, cy: 0, halfW: 0, halfH: 0 };

  /** Each call of `random` gives the seed of one order. */
  constructor(readonly random: () => number) {}

  /** Forgets the voices that have ended meanwhile. */
  beginFrame(now: number, stretch: number, view: SoundFrameInput["view"]): void {
    this.now = now;
    this.stretch = stretch;
    this.view = view;
    this.orders = [];
    for (const voice of this.voices.filter(({ end }) => end < now)) this.drop(voice);
  }

  /** Whatever a planner keeps of a voice counts no more once this is false. */
  has(voice: PlannedVoice | null | undefined): voice is PlannedVoice {
    return voice != null && this.voices.includes(voice);
  }

  /** How loud a sound of a level is at a point of the world; the middle of the view when there is none. */
  placed(at: WorldPoint | null, level: number): PlacedLevel {
    const { view } = this;
    const placement = place(view, at ?? { x: view.cx, y: view.cy });
    return { level: placement.far ? level - FAR_LOSS : level, ...placement };
  }

  /** Lets a voice in and draws its seed; null when there is no room for it. `life` as for `feed`. */
  start(type: VoiceType, at: WorldPoint | null, level: number, life: number, priority?: number): NewVoice | null {
    const placed = this.placed(at, level);
    const voice = this.admit(type, placed.level, life, priority);
    return voice && { voice, start: { id: voice.id, seed: this.random(), ...placed } };
  }

  /** Lets a voice live from now on for this long before the stretch, s. */
  feed(voice: PlannedVoice, life: number): void {
    voice.end = this.now + life * this.stretch;
  }

  /** Makes room for a voice where it may, and lets it in; null when those that sound are louder or matter more. */
  admit(
    type: VoiceType,
    level: number,
    life: number,
    priority: number = VOICE_TYPES[type].priority,
  ): PlannedVoice | null {
    const alike = this.voices.filter((voice) => voice.type === type);
    if (alike.length >= VOICE_TYPES[type].cap) {
      const quietest = alike.reduce((least, voice) => (this.heard(voice) < this.heard(least) ? voice : least));
      if (this.heard(quietest) > level) return null;
      this.kill(quietest);
    }
    if (this.voices.length >= MOST_VOICES) {
      const victim = this.leastOf(priority, level);
      if (!victim) return null;
      this.kill(victim);
    }
    const voice = { id: ++lastId, type, priority, born: this.now, level, end: this.now + life * this.stretch };
    this.voices.push(voice);
    return voice;
  }

  /** The voice that matters least of those that a new one may take the room of. */
  private leastOf(priority: number, level: number): PlannedVoice | null {
    let least: PlannedVoice | null = null;
    for (const voice of this.voices) {
      const heard = this.heard(voice);
      if (voice.priority > priority || (voice.priority === priority && heard >= level)) continue;
      if (least && (voice.priority - least.priority || heard - this.heard(least)) >= 0) continue;
      least = voice;
    }
    return least;
  }

  /** dB */
  heard({ type, level, born }: PlannedVoice): number {
    return VOICE_TYPES[type].decays ? level - (FADE * Math.max(0, this.now - born)) / this.stretch : level;
  }

  kill(voice: PlannedVoice): void {
    this.drop(voice);
    this.orders.push({ op: "stop", id: voice.id });
  }

  /** Forgets a voice without an order: it ends by itself, or its release says so. */
  drop(voice: PlannedVoice): void {
    const index = this.voices.indexOf(voice);
    if (index >= 0) this.voices.splice(index, 1);
  }
}
