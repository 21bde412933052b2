// How fast simulated time runs beside the wall clock, as a layer sees it from frame to frame.

/** How much each step corrects the rate. */
const WEIGHT = 0.2;
/** A simulation that stood still for this long is taken to be paused, s. */
const PAUSED_AFTER = 0.25;

export class PlaybackPace {
  /** Simulated time of the last frame, s. */
  simNow = 0;
  /** Wall times of the last frame, −1 for none, and of the last one in which the simulation moved on. */
  fedAt = -1;
  private movedAt = Number.NEGATIVE_INFINITY;
  /** The last step came after a long wait. */
  private waited = false;
  /** Simulated seconds in a second of wall time. */
  rate = 1 / 300;

  /** Forgets the run, but not how fast it is played. */
  clear(): void {
    this.fedAt = -1;
    this.movedAt = Number.NEGATIVE_INFINITY;
    this.waited = false;
  }

  /** Takes a frame at wall time `t` and returns the simulated time since the last one: below 0 after a restart. */
  advance(simTime: number, t: number): number {
    const step = simTime - this.simNow;
    if (step > 0) {
      // In slow motion a substep lasts for several frames. One long wait is a pause; the next is how slow the run is.
      const waits = !this.runsAt(t);
      if (t > this.movedAt && (!waits || this.waited)) this.rate += (step / (t - this.movedAt) - this.rate) * WEIGHT;
      this.waited = waits;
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
