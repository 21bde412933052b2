// How fast simulated time runs beside the wall clock, as a layer sees it from frame to frame.

/** How much each step corrects the rate. */
const WEIGHT = 0.2;
/** A simulation that stood still for this long is taken to be paused, s. */
const PAUSED_AFTER = 0.25;

export class PlaybackPace {
  /** Simulated time of the last frame, s. */
  simNow = 0;
  /** Wall times of the last frame, and of the last one in which the simulation moved on; −1 for none. */
  fedAt = -1;
  private movedAt = -1;
  /** Simulated seconds in a second of wall time. */
  rate = 1 / 300;

  /** Forgets the run, but not how fast it is played. */
  clear(): void {
    this.fedAt = -1;
    this.movedAt = -1;
  }

  /** Takes a frame at wall time `t` and returns the simulated time since the last one: below 0 after a restart. */
  advance(simTime: number, t: number): number {
    const step = simTime - this.simNow;
    if (step > 0) {
      // In slow motion a substep lasts for several frames.
      if (this.movedAt >= 0 && t > this.movedAt) this.rate += (step / (t - this.movedAt) - this.rate) * WEIGHT;
      this.movedAt = t;
    }
    this.simNow = simTime;
    this.fedAt = t;
    return step;
  }

  /** Whether the simulation was running at the wall time `t`. */
  runsAt(t: number): boolean {
    return t - this.movedAt < PAUSED_AFTER;
  }
}
