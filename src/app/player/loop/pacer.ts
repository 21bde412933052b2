// The frame loop's clock, and when it asks the simulation for the next frame.
//
// At most one tick is out at a time. While a recording is made frame by frame the clock doesn't follow the real one:
// it advances by one picture for each frame that was recorded.
import type { Box } from "../../../scene/sceneTypes";
import { useAppStore } from "../../../ui/state/store";
import type { PlayerSession } from "../session/session";
import type { Camera2D } from "../stage/camera";

/** One picture, ms. */
export const FRAME_MS = 1000 / 60;
/** The next exact tick may leave this much early, ms. */
const EARLY_MS = 0.5;
/** An exact frame is worth waiting for. */
const EXACT_BUDGET_MS = 2000;
const EXACT_SUBSTEPS = 1_000_000;

/** Nobody can see the stage: nothing is drawn, and a run stands still. */
export function isViewPaused({ camera }: PlayerSession): boolean {
  return camera.collapsed || document.hidden || useAppStore.getState().screen === "menu";
}

/** The part of the world that is seen. */
function viewBox({ x, y, zoom, width, height }: Camera2D): Box | null {
  if (!(zoom > 0 && width > 1 && height > 1)) return null;
  const halfWidth = width / 2 / zoom;
  const halfHeight = height / 2 / zoom;
  return [x - halfWidth, y - halfHeight, x + halfWidth, y + halfHeight];
}

/** Someone looks at the readings that need a look at every particle. */
function readingsWanted({ drawerMode, readingsOpen }: PlayerSession["state"]): boolean {
  return drawerMode ? useAppStore.getState().panelOpen : readingsOpen;
}

/** All times are in ms. */
export class Pacer {
  /** What positions in the frames are relative to, m: near the view, where floats are fine enough. */
  originX = 0;
  originY = 0;
  /** Real time minus the clock's, outside recordings. */
  private offset = 0;
  /** The clock during a recording, and of its last tick; that one is a frame or two ahead. */
  private recordingTime: number | null = null;
  private exactTime = 0;
  private lastFrame: number;
  private lastTick: number;
  /** Real time at which the last exact tick left. */
  private exactSentAt = 0;
  private wasPlaying = false;

  constructor(
    private readonly session: PlayerSession,
    now: number,
  ) {
    this.lastFrame = now;
    this.lastTick = now;
  }

  time(now: number): number {
    return this.recordingTime ?? now - this.offset;
  }

  /** Starts a frame of the loop; the clock goes on without a jump when a recording has begun or ended. */
  beginFrame(now: number): void {
    const recording = this.session.recorder !== null;
    if (recording === (this.recordingTime !== null)) return;
    const time = this.time(now);
    this.recordingTime = recording ? time : null;
    if (!recording) this.offset = now - time;
    this.lastFrame = time;
    this.lastTick = time;
    this.exactTime = time;
    this.exactSentAt = 0;
  }

  /** A frame of the run is recorded. */
  advanceRecording(): void {
    if (this.recordingTime !== null) this.recordingTime += FRAME_MS;
  }

  /** The time since the last frame of the loop. */
  elapsed(now: number): number {
    const time = this.time(now);
    const elapsed = time - this.lastFrame;
    this.lastFrame = time;
    return elapsed;
  }

  /** Asks for the next frame, if one is wanted and the simulation is free. */
  tick(now: number): void {
    const { session } = this;
    const { client, recorder, state } = session;
    if (state.mode !== "sim" || isViewPaused(session)) {
      this.wasPlaying = false;
      return;
    }
    const time = this.time(now);
    // A pause doesn't count: play starts with a single frame's time.
    if (state.playing && !this.wasPlaying) this.lastTick = time - FRAME_MS;
    this.wasPlaying = state.playing;
    if (!client?.canTick || !(state.playing || session.needTick)) return;
    if (this.recordingTime !== null && state.playing) {
      if (now - this.exactSentAt < FRAME_MS - EARLY_MS || !recorder?.ready()) return;
      this.exactTime += FRAME_MS;
      this.exactSentAt = now;
      this.lastTick = this.exactTime;
      this.send(FRAME_MS, this.exactTime, true);
    } else {
      this.send(state.playing ? time - this.lastTick : 0, time, false);
      this.lastTick = time;
    }
  }

  private send(wallDt: number, wallNow: number, exact: boolean): void {
    const { session, originX, originY } = this;
    const { client, camera, layers, state } = session;
    const { frameBudgetMs, maxSubsteps } = useAppStore.getState().settings;
    client?.tick({
      wallDt,
      wallNow,
      originX,
      originY,
      budgetMs: exact ? EXACT_BUDGET_MS : frameBudgetMs,
      maxSubsteps: exact ? EXACT_SUBSTEPS : maxSubsteps,
      readings: readingsWanted(state),
      exact,
      view: viewBox(camera),
      blur: layers?.particles.blurMinSpeed(camera) ?? 0,
    });
    session.needTick = false;
  }
}
