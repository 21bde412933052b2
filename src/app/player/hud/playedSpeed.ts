// Tells how fast a run is played: as it should be, or as the device manages where that is less.
import type { SimFrame } from "../../../sim/world/protocol";

/** Long enough for several frames of most scenes, ms. */
const WINDOW_MS = 500;

type Progress = Pick<SimFrame, "capped" | "playing" | "simTime"> & { readonly scalars: { readonly speed: number } };

export class PlayedSpeed {
  /** Where the present window began: the clock in ms, and the run in s. */
  private since = Number.NaN;
  private from = 0;
  /** The simulation has stopped short of what the playback asked for. */
  private behind = false;
  private reached = Number.POSITIVE_INFINITY;

  /** Takes a frame that came at `now` (ms); gives simulated seconds per second. */
  take({ capped, playing, simTime, scalars }: Progress, now: number): number {
    const span = now - this.since;
    const restarted = simTime < this.from;
    this.behind ||= capped;
    // A pause cuts a window short: what was reached before still holds.
    if (restarted) this.reached = Number.POSITIVE_INFINITY;
    else if (playing && span >= WINDOW_MS) {
      this.reached = this.behind ? ((simTime - this.from) * 1000) / span : Number.POSITIVE_INFINITY;
    }
    const goesOn = playing && !restarted && span < WINDOW_MS;
    if (!goesOn) {
      this.since = playing ? now : Number.NaN;
      this.from = simTime;
      this.behind = false;
    }
    return Math.min(scalars.speed, this.reached);
  }
}
