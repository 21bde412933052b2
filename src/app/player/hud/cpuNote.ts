// Decides when to say that the computer can't keep up with a scene: not at the first slow frame, and not flickering.

const CPU_LIMIT_SHOW_MS = 2000;
const CPU_LIMIT_HIDE_MS = 1000;

export class CpuNote {
  shown = false;
  /** Since when every frame has been like the last one, ms, and what that one was. */
  private since = Number.NaN;
  private wasCapped = false;

  /**
   * Takes a frame at `now` (ms); `capped`: the simulation stopped short of what the playback asked for. A recording
   * frame by frame takes the time it needs.
   */
  update(capped: boolean, recording: boolean, now: number): void {
    if (capped !== this.wasCapped || Number.isNaN(this.since)) this.since = now;
    this.wasCapped = capped;
    const lasted = now - this.since;
    if (recording) this.shown = false;
    else if (capped) this.shown ||= lasted >= CPU_LIMIT_SHOW_MS;
    else if (lasted >= CPU_LIMIT_HIDE_MS) this.shown = false;
  }
}
