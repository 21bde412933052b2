// Brightens the whole picture for a moment after fissions and nuclear fireballs, as an eye or a film would see them.
import type { PostFx } from "../../../render/compositor/postFx";
import type { SimFrame } from "../../../sim/world/protocol";
import type { Settings } from "../../../ui/state/settings";
import { FRAME_MS } from "./pacer";

const GLOW_FACTOR = 2.5;
const FIRE_FACTOR = 1.5;
/** A fireball outshines burning gas; what burns on after it doesn't flare up. */
const OUTSHONE_FIRE = 0.3;
/** New fissions in one frame that give the full flash. */
const FULL_FLASH = 12;
/** What is left of the boost after a sixtieth of a second. */
const DECAY = 0.9;
const LEAST_BOOST = 1e-4;

const FIREBALL_FLOATS = 8;
const FIREBALL_BRIGHTNESS = 6;

export class FlashBoost {
  /** 0 to 1. */
  private boost = 0;
  private fissions = 0;
  private fireballs = false;
  private outshone = false;

  /** Takes a frame, and tells how hard a fireball that is new in it shakes the camera: 0 to 1. */
  feed({ scalars, fireballs, gas }: Pick<SimFrame, "scalars" | "fireballs" | "gas">): number {
    const newFissions = scalars.fissions - this.fissions;
    this.fissions = scalars.fissions;
    const had = this.fireballs;
    this.fireballs = fireballs !== null && fireballs.length > 0;
    this.outshone = this.fireballs || (this.outshone && gas !== null);
    if (!fireballs || !this.fireballs || had) {
      this.boost = Math.max(this.boost, Math.min(1, newFissions / FULL_FLASH));
      return 0;
    }
    this.boost = 1;
    let brightest = 0;
    for (let at = FIREBALL_BRIGHTNESS; at < fireballs.length; at += FIREBALL_FLOATS) {
      brightest = Math.max(brightest, fireballs[at]);
    }
    return 0.35 + 0.65 * brightest;
  }

  /** Lets the boost fade; false when there is none. */
  decay(ms: number): boolean {
    if (this.boost === 0) return false;
    this.boost *= DECAY ** (ms / FRAME_MS);
    if (this.boost < LEAST_BOOST) this.boost = 0;
    return true;
  }

  light(postFx: Pick<PostFx, "glowGain" | "fireGain">, { glow, fireGain, flashGain }: Settings): void {
    const boost = this.boost * flashGain;
    postFx.glowGain = glow * (1 + GLOW_FACTOR * boost);
    postFx.fireGain = fireGain * (this.outshone ? OUTSHONE_FIRE : 1 + FIRE_FACTOR * boost);
  }
}
