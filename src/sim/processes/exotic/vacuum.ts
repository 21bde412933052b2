// Bubbles of false vacuum, which grow and erase everything inside them.
import type { Box } from "../../../scene/sceneTypes";
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import { DEVICE_KIND } from "../../state/materials/electricKinds";
import type { SimState } from "../../state/SimState";
import { centroid } from "../electric/electricDevices";
import type { RemoveParticle } from "../types";
import { SCIFI_KIND } from "./exoticKinds";
import { coveredArea, liveMembers } from "./matterGroups";

/** A bubble grows smoothly at first, s, and then by a constant factor in equal times. */
const VACUUM_SMOOTH_TIME = 0.35;
/** How long it then takes to cover the scene, s, and how much larger it gets at most, in scene diagonals. */
const COVER_TIME = 7;
const MOST_DIAGONALS = 6;
/** Seconds of growth per simulated second while the bubbles don't follow the screen. */
const SIM_PACE = 1400 / 3;

interface VacuumBubble {
  readonly id: number;
  readonly x: number;
  readonly y: number;
  /** Radius at first, at the end of the smooth growth, and now, m. */
  readonly R0: number;
  readonly Rs: number;
  R: number;
  /** Time in which it then grows by a factor of e, and its age, s: both on the clock that it grows by. */
  readonly tau: number;
  age: number;
}

export class Vacuum {
  /** The scene has a generator. */
  present = false;
  private bubbles: VacuumBubble[] = [];
  private nextId = 1;
  /** Diagonal of the scene, m. */
  private diag = 0;
  /** Time on the screen drives the growth. */
  private screenFed = false;
  /** Simulated time of the last step, −1 before the first. */
  private lastT = -1;

  get active(): boolean {
    return this.bubbles.length > 0;
  }

  setScene(state: SimState, [x0, y0, x1, y1]: Box): void {
    this.diag = Math.hypot(x1 - x0, y1 - y0) + 0.001;
    this.present = state.devKind.subarray(0, state.eDevCount).includes(DEVICE_KIND.VACUUM);
    this.reset();
  }

  reset(): void {
    this.bubbles = [];
    this.screenFed = false;
    this.lastT = -1;
  }

  /** Opens a bubble in the place of each device. */
  spawn(state: SimState, devices: readonly number[]): void {
    const { diag } = this;
    const { h } = state;
    for (const device of devices) {
      const live = liveMembers(state, device);
      if (live === 0) continue;
      const { x, y } = centroid(state, device);
      const R0 = Math.max(4 * h, 1.5 * Math.sqrt(coveredArea(live, h) / Math.PI));
      const Rs = Math.max(R0, 0.02 * diag);
      const tau = COVER_TIME / Math.log(Math.max(2, (1.6 * diag) / Rs));
      this.bubbles.push({ id: this.nextId++, x, y, R0, Rs, R: R0, tau, age: 0 });
      state.pushEvent(SIM_EVENT.HOLE, x, y, R0);
    }
  }

  /** Grows the bubbles by time on the screen; null when they are to follow simulated time. */
  screen(seconds: number | null): void {
    this.screenFed = seconds !== null;
    if (seconds !== null) this.grow(seconds);
  }

  /** Erases what the bubbles have reached at simulated time `now`. */
  step(
    state: SimState,
    now: number,
    remove: RemoveParticle,
    eraseHoles: (x: number, y: number, r: number) => void,
  ): void {
    const elapsed = this.lastT < 0 ? 0 : Math.max(0, now - this.lastT);
    this.lastT = now;
    if (!this.screenFed) this.grow(elapsed * SIM_PACE);
    for (const bubble of this.bubbles) {
      erase(state, bubble, remove);
      eraseHoles(bubble.x, bubble.y, bubble.R);
    }
  }

  frame(originX: number, originY: number): number[] {
    return this.bubbles.flatMap(({ id, x, y, R, age, R0 }) => [
      SCIFI_KIND.VACUUM,
      x - originX,
      y - originY,
      R,
      age,
      R0,
      0,
      id,
    ]);
  }

  private grow(time: number): void {
    for (const bubble of this.bubbles) {
      const { R0, Rs, tau } = bubble;
      bubble.age += time;
      const s = Math.min(1, bubble.age / VACUUM_SMOOTH_TIME);
      const later = Rs * Math.exp(Math.max(0, bubble.age - VACUUM_SMOOTH_TIME) / tau);
      bubble.R = Math.min(MOST_DIAGONALS * this.diag, R0 + (later - R0) * s * s * (3 - 2 * s));
    }
  }
}

function erase(state: SimState, { x, y, R }: VacuumBubble, remove: RemoveParticle): void {
  const { numChunks, chunkStart, chunkMinX, chunkMinY, chunkMaxX, chunkMaxY, posX, posY, flags } = state;
  for (let c = 0; c < numChunks; c++) {
    const awayX = Math.max(chunkMinX[c] - x, 0, x - chunkMaxX[c]);
    const awayY = Math.max(chunkMinY[c] - y, 0, y - chunkMaxY[c]);
    if (!(awayX * awayX + awayY * awayY <= R * R)) continue;
    for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
      const dx = posX[i] - x;
      const dy = posY[i] - y;
      if ((flags[i] & PARTICLE_FLAGS.ALIVE) !== 0 && dx * dx + dy * dy < R * R) remove(i);
    }
  }
}
