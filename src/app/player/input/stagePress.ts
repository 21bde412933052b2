// A long press on the stage, from the finger's or the mouse's first touch to the moment it has been held long enough.
import { LONG_PRESS_TOUCH_MS, LongPress, type PressKind } from "./longPress";
import { hidePressRing, showPressRing } from "./pressRing";

/** A touch shorter than this shows no ring, ms. */
const RING_DELAY_MS = 400;
/** What the ring then has to fill, ms. */
export const RING_MS = LONG_PRESS_TOUCH_MS - RING_DELAY_MS;
/** A timer this late comes from a busy page, on which the finger may have left unseen; its events get this long, ms. */
const LATE_MS = 120;
const LATE_GRACE_MS = 150;

/** When something happened, on the clock of `performance.now`; some browsers give stamps of another clock. */
export function eventTime({ timeStamp }: Event): number {
  const now = performance.now();
  return timeStamp > 0 && timeStamp <= now + 1 && now - timeStamp < 10_000 ? timeStamp : now;
}

export class StagePress {
  private readonly press = new LongPress();
  private holdTimer = 0;
  private ringTimer = 0;
  /** On the page; null until the first one. */
  private fingers: number | null = null;

  constructor(
    /** Without it there is nothing to ask for, and no press is followed. */
    private readonly findRing: () => HTMLElement | null,
    private readonly onHeld: (press: Readonly<LongPress>) => void,
  ) {}

  start(event: PointerEvent, x: number, y: number): void {
    this.cancel();
    if (!this.findRing()) return;
    const kind: PressKind = event.pointerType === "mouse" ? "mouse" : "touch";
    const time = eventTime(event);
    this.press.start(event.pointerId, x, y, time, kind);
    const left = this.press.holdMs - (performance.now() - time);
    this.holdTimer = window.setTimeout(() => this.finish(false), Math.max(0, left));
    if (kind === "touch") this.ringTimer = window.setTimeout(() => this.showRing(), RING_DELAY_MS);
  }

  move(pointerId: number, x: number, y: number): void {
    if (this.press.active && !this.press.move(pointerId, x, y)) this.cancel();
  }

  cancel(): void {
    this.press.cancel();
    clearTimeout(this.holdTimer);
    clearTimeout(this.ringTimer);
    const ring = this.findRing();
    if (ring) hidePressRing(ring);
  }

  follows(pointerId: number): boolean {
    return this.press.active && this.press.pointerId === pointerId;
  }

  /** The mouse button goes up before its time: that asks for the same. */
  release(event: PointerEvent): void {
    if (event.type === "pointerup" && this.press.kind === "mouse") this.finish(true);
    else this.cancel();
  }

  /** A finger left; the event is seen before anyone else can stop it. */
  fingerLeft(event: PointerEvent): void {
    if (event.pointerType !== "touch" || !this.press.active || this.press.kind !== "touch") return;
    const held = event.type === "pointerup" && this.follows(event.pointerId) && this.press.due(eventTime(event));
    if (held) this.finish(true);
    else this.cancel();
  }

  setFingers(fingers: number): void {
    this.fingers = fingers;
    if (fingers === 0 && this.press.kind === "touch") this.cancel();
  }

  private showRing(): void {
    const ring = this.findRing();
    if (this.fingers === 0) this.cancel();
    else if (this.press.active && ring) showPressRing(ring, this.press.x, this.press.y);
  }

  private finish(sure: boolean): void {
    const { press } = this;
    if (!press.active) return;
    const isTouch = press.kind === "touch";
    if (isTouch && !sure && performance.now() - press.startedAt > press.holdMs + LATE_MS) {
      this.holdTimer = window.setTimeout(() => this.finish(true), LATE_GRACE_MS);
      return;
    }
    this.cancel();
    if (!isTouch || this.fingers !== 0) this.onHeld(press);
  }
}
