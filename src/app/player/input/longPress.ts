// Whether a press has been held long and still enough to ask for something.

export type PressKind = "touch" | "mouse";

export const LONG_PRESS_TOUCH_MS = 2000;

/** How long a press must be held, ms, and how far it may stray meanwhile, pixels. */
const RULES: Readonly<Record<PressKind, { readonly hold: number; readonly slop: number }>> = {
  touch: { hold: LONG_PRESS_TOUCH_MS, slop: 10 },
  mouse: { hold: 500, slop: 5 },
};

/** Follows one press at a time. */
export class LongPress {
  active = false;
  pointerId = 0;
  /** Where and when it began. */
  x = 0;
  y = 0;
  startedAt = 0;
  kind: PressKind = "mouse";

  get holdMs(): number {
    return RULES[this.kind].hold;
  }

  start(pointerId: number, x: number, y: number, time: number, kind: PressKind): void {
    this.active = true;
    this.pointerId = pointerId;
    this.x = x;
    this.y = y;
    this.startedAt = time;
    this.kind = kind;
  }

  /** Whether the press still counts. Other pointers may move as they like. */
  move(pointerId: number, x: number, y: number): boolean {
    const strayed = pointerId === this.pointerId && Math.hypot(x - this.x, y - this.y) > RULES[this.kind].slop;
    if (strayed) this.active = false;
    return this.active;
  }

  due(time: number): boolean {
    return this.active && time - this.startedAt >= this.holdMs;
  }

  cancel(): void {
    this.active = false;
  }
}
