// How far the bar of the splash has come, and what it says meanwhile.

import type { TextKey } from "../../i18n/translate";

const SPLASH_MS = 2400;
/** The bar waits for the library until now. */
const SPLASH_WAIT_MS = 6000;
export const SPLASH_FADE_MS = 350;
/** Where the bar waits. */
const HELD_PROGRESS = 0.92;

/** What the splash says, each from a progress on. */
const SPLASH_STAGES: readonly (readonly [from: number, text: TextKey])[] = [
  [0, "splash.engine"],
  [0.25, "splash.materials"],
  [0.5, "splash.library"],
  [0.75, "splash.scene"],
  [0.97, "splash.ready"],
];

interface SplashKeyframe {
  /** ms */
  readonly time: number;
  readonly progress: number;
}

/** From nothing to full, at another pace each time and with pauses, as work goes. */
export function splashKeyframes(): SplashKeyframe[] {
  const count = 5 + Math.floor(3 * Math.random());
  const points = [{ time: 0, progress: 0 }];
  let time = 0;
  let progress = 0;
  for (let n = 1; n < count; n++) {
    time += 0.5 + Math.random();
    progress += 0.3 + 1.4 * Math.random();
    points.push({ time, progress });
    if (Math.random() >= 0.4) continue;
    time += 0.3 + 0.5 * Math.random();
    points.push({ time, progress });
  }
  const scaled = points.map((point) => ({
    time: (point.time / time) * 0.85 * SPLASH_MS,
    progress: (point.progress / progress) * 0.9,
  }));
  return [...scaled, { time: SPLASH_MS, progress: 1 }];
}

export function splashProgress(keyframes: readonly SplashKeyframe[], elapsed: number): number {
  if (elapsed >= SPLASH_MS) return 1;
  const next = keyframes.findIndex(({ time }) => time >= elapsed);
  if (next < 0) return 1;
  if (next === 0) return keyframes[0].progress;
  const from = keyframes[next - 1];
  const to = keyframes[next];
  const share = to.time === from.time ? 1 : (elapsed - from.time) / (to.time - from.time);
  return from.progress + (to.progress - from.progress) * (1 - (1 - share) ** 3);
}

/** The same, held back for a while when the library isn't `ready`. */
export function heldProgress(keyframes: readonly SplashKeyframe[], elapsed: number, ready: boolean): number {
  const progress = splashProgress(keyframes, elapsed);
  return ready || elapsed >= SPLASH_WAIT_MS ? progress : Math.min(progress, HELD_PROGRESS);
}

/** The key of what the splash says at a progress. */
export function splashStage(progress: number): TextKey {
  return SPLASH_STAGES.findLast(([from]) => progress >= from)?.[1] ?? SPLASH_STAGES[0][1];
}
