// The pace of a run: how long the next substep is, and how much simulated time a display frame covers.
import { clamp, smoothstep } from "../../numbers";

/** A substep is longer than the one before by this factor at most. */
const GROWTH = 1.15;
/** Frames before the first event that make the cruise speed trustworthy. */
const CRUISE_FRAMES = 10;

/** Goes from 0 to 1 with level ends while `seconds` go by from the mark. */
function easeSince(markMs: number, nowMs: number, seconds: number): number {
  return smoothstep((nowMs - markMs) / 1000, 0, seconds);
}

/** Times in seconds, speeds in m/s, wall-clock marks in milliseconds. */
export class SimClock {
  /** Lattice spacing, m. */
  h = 0.001;
  /** Length of the next substep, and its bounds while some chunk is awake. */
  dt = 1e-6;
  dtMin = 1e-9;
  dtMax = 0.001;
  /** Takes the place of `dtMax` while everything sleeps. */
  dtMaxQuiet = 0.01;
  /** Bound of gravity loading; holds while some chunk is awake. */
  dtMaxGravity = Number.POSITIVE_INFINITY;
  /** Bound of the detonation fronts; holds while `reacting`. */
  dtMaxReaction = Number.POSITIVE_INFINITY;
  reacting = false;
  /** Bound of the neutrons' flight; holds while `fissioning`. */
  dtMaxNeutron = Number.POSITIVE_INFINITY;
  fissioning = false;
  /** Bound of the process modules; always holds. */
  dtMaxModules = Number.POSITIVE_INFINITY;
  /** The electrical network asks for its speed cap. */
  electricBusy = false;
  /** Caps of the automatic playback speed. */
  electricSpeedCap = 0.25;
  fireballSpeedCap = Number.POSITIVE_INFINITY;
  exoticSpeedCap = Number.POSITIVE_INFINITY;
  /** Share of the lattice spacing that the reference speed may cover in one substep. */
  cfl = 0.35;
  simTime = 0;
  /** Reference speed and largest particle speed of the last substep. */
  vRef = 0;
  vMax = 0;
  speedMode: "auto" | "manual" = "auto";
  /** Playback speeds are simulated seconds per wall-clock second. */
  manualSpeed = 0.001;
  /** The user's pace of the automatic speed. */
  autoMul = 1;
  /** Lattice spacings that the reference speed covers per display frame, right after an event and long after it. */
  dispNear = 0.5;
  dispFar = 1;
  /** Weight of the fastest particle, once it has eased in after the first event. */
  debrisWeight = 1;
  debrisEaseSeconds = 3;
  /** An event divides the cruise speed by no more than this. */
  maxBrake = 2;
  /** Wall time over which the pace recovers from an event. */
  easeSeconds = 5;
  maxRealtimeFactor = 10;
  /** The current playback speed. */
  speed = 0.001;
  lastEventWall = -1e9;
  /** Negative until there is an event. */
  firstEventWall = -1;
  /** Playback speed just before the first event, and the frames that led to it. */
  cruise = 0;
  framesBeforeEvent = 0;

  /** Starts a run; the user's choices and the bounds of the loaded scene stay. */
  reset(h: number): void {
    this.h = h;
    this.dt = this.dtMax;
    this.simTime = 0;
    this.vRef = 0;
    this.vMax = 0;
    this.speed = this.speedMode === "manual" ? this.manualSpeed : 0.001;
    this.lastEventWall = -1e9;
    this.firstEventWall = -1;
    this.cruise = 0;
    this.framesBeforeEvent = 0;
    this.dtMaxModules = Number.POSITIVE_INFINITY;
    this.fireballSpeedCap = Number.POSITIVE_INFINITY;
    this.exoticSpeedCap = Number.POSITIVE_INFINITY;
    this.electricBusy = false;
  }

  /** Sets how much events slow the playback: 1 not at all, at most 3 times. */
  setImpactBrake(times: number): void {
    const brake = Number.isFinite(times) ? clamp(times, 1, 3) : 2;
    this.dispNear = this.dispFar / brake;
    this.maxBrake = brake;
  }

  /** Something worth watching happened: the automatic speed slows down for it. */
  markEvent(wallMs: number): void {
    this.lastEventWall = wallMs;
    if (this.firstEventWall < 0) this.firstEventWall = wallMs;
  }

  /** How long the next substep may be after one with this reference speed, s; `quiet` when no chunk is awake. */
  longestStep(vRef: number, quiet: boolean): number {
    let cap = quiet ? this.dtMaxQuiet : this.dtMax;
    if (!quiet && this.dtMaxGravity < cap) cap = this.dtMaxGravity;
    if (this.reacting && this.dtMaxReaction < cap) cap = this.dtMaxReaction;
    if (this.fissioning && this.dtMaxNeutron < cap) cap = this.dtMaxNeutron;
    if (this.dtMaxModules < cap) cap = this.dtMaxModules;
    return clamp(vRef > 1e-9 ? (this.cfl * this.h) / vRef : cap, this.dtMin, cap);
  }

  /** Takes the speeds of a substep, and the length that the next one is to have. */
  updateDt(vRef: number, vMax: number, wanted: number): void {
    this.vRef = vRef;
    this.vMax = vMax;
    // Shorter at once, longer only slowly: a fast particle may be about to reappear.
    this.dt = Math.min(Math.max(wanted, this.dtMin), GROWTH * this.dt);
  }

  /** The simulated seconds that a display frame must cover, given its wall-clock length; eases `speed`. */
  frameAdvance(wallDtMs: number, wallNowMs: number): number {
    const frame = clamp(wallDtMs, 1, 100) / 1000;
    const target = this.speedMode === "manual" ? this.manualSpeed : this.autoSpeed(frame, wallNowMs);
    const settling = target < this.speed ? 0.05 : 0.3;
    const share = 1 - Math.exp(-frame / settling);
    const now = Math.log(this.speed);
    this.speed = Math.exp(now + (Math.log(target) - now) * share);
    return this.speed * frame;
  }

  /** The speed at which the reference speed covers its share of the lattice spacing in one display frame. */
  private autoSpeed(frame: number, wallNowMs: number): number {
    const calm = easeSince(this.lastEventWall, wallNowMs, this.easeSeconds);
    const way = this.h * (this.dispNear + (this.dispFar - this.dispNear) * calm) * this.autoMul;
    const eventSeen = this.firstEventWall >= 0;
    const debris = eventSeen ? easeSince(this.firstEventWall, wallNowMs, this.debrisEaseSeconds) : 0;
    const reference = Math.max(this.vRef, this.debrisWeight * debris * this.vMax, 1e-6);
    let speed = clamp(way / (reference * frame), 1e-7, this.maxRealtimeFactor);

    if (!eventSeen) {
      this.cruise = this.speed;
      this.framesBeforeEvent++;
    } else if (this.framesBeforeEvent >= CRUISE_FRAMES && speed < this.cruise / this.maxBrake) {
      speed = Math.min(this.cruise / this.maxBrake, this.maxRealtimeFactor);
    }

    if (this.electricBusy && speed > this.electricSpeedCap) speed = this.electricSpeedCap;
    if (speed > this.fireballSpeedCap * this.autoMul) speed = this.fireballSpeedCap * this.autoMul;
    if (speed > this.exoticSpeedCap * this.autoMul) speed = this.exoticSpeedCap * this.autoMul;
    return speed;
  }
}
