// Makes the sound track of a video from the orders that were kept with its frames.

import type { SoundOrder } from "../orders";
import type { OrderPlayer } from "./OrderPlayer";
import { soundEngine } from "./SoundEngine";

/** What the run let hear in one frame of the video. */
export interface SoundTrackFrame {
  /** Since the start of the video, s. */
  readonly at: number;
  readonly orders: readonly SoundOrder[];
  readonly stretch: number;
  /** Everything that still sounds stops first. */
  readonly stopAll: boolean;
}

/** Rendering is halted at most this often to schedule what comes next, s. */
const SOUND_SLOT = 0.05;
/** Ended voices are taken away at least this often, s. */
const SOUND_TIDY_EVERY = 0.25;
const BANK_WAIT_MS = 8000;
/** An offline context halts only between blocks of this many samples, and rounds up. */
const RENDER_QUANTUM = 128;

/** Two channels of `duration` seconds; null when that is no time at all. */
export async function renderSoundOffline(
  entries: readonly SoundTrackFrame[],
  duration: number,
  rate: number,
): Promise<AudioBuffer | null> {
  const length = Math.ceil(duration * rate);
  if (!(length > 0)) return null;
  const ctx = new OfflineAudioContext(2, length, rate);
  await Promise.race([soundEngine.bankFor(ctx), new Promise((resolve) => setTimeout(resolve, BANK_WAIT_MS))]);
  const player = soundEngine.offlineCopy(ctx);

  for (const [slot, frames] of slotsOf(entries, duration, rate)) {
    if (slot === 0) {
      apply(player, frames);
      continue;
    }
    // A block early: what is due at the slot's very start would lose its attack.
    ctx
      .suspend(slot * SOUND_SLOT - RENDER_QUANTUM / rate)
      .then(() => {
        player.tidy();
        apply(player, frames);
      })
      .finally(() => ctx.resume())
      .catch(() => {});
  }
  return ctx.startRendering();
}

/** The frames by slot, with empty slots for tidying. */
function slotsOf(entries: readonly SoundTrackFrame[], duration: number, rate: number) {
  const last = slotAt(duration - 1 / rate);
  const slots = new Map<number, SoundTrackFrame[]>();
  const tidyStep = Math.round(SOUND_TIDY_EVERY / SOUND_SLOT);
  for (let slot = tidyStep; slot <= last; slot += tidyStep) slots.set(slot, []);
  for (const entry of entries) {
    const slot = slotAt(entry.at);
    if (entry.at < 0 || entry.at >= duration || slot > last) continue;
    const frames = slots.get(slot);
    if (frames) frames.push(entry);
    else slots.set(slot, [entry]);
  }
  return slots;
}

/** A time that is computed may lie a hair before the slot that it belongs to. */
function slotAt(time: number): number {
  return Math.floor(time / SOUND_SLOT + 1e-9);
}

function apply(player: OrderPlayer, frames: readonly SoundTrackFrame[]): void {
  for (const { at, orders, stretch, stopAll } of frames) {
    if (stopAll) player.stopAllAt(at);
    player.playAt(orders, stretch, at);
  }
}
