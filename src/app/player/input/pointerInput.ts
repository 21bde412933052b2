// Mouse, fingers and pen on the stage: items are selected, dragged, aimed and turned, the view is moved and zoomed, and
// in a run the pointer asks what lies under it.

import { translate } from "../../../i18n/translate";
import { clamp } from "../../../numbers";
import { distance } from "../../../scene/geometry";
import type { Point } from "../../../scene/sceneTypes";
import type { PlayerSession } from "../session/session";
import { deleteItem, duplicateItem, openAddMenu, toggleItemLock } from "../session/stageActions";
import { changeShot, changeTarget, findItem, type ItemKind, type ItemRef, isLocked } from "../stage/compositionEdits";
import type { ButtonHit, HitResult, ItemHit } from "../stage/hitTest";
import { probeAt } from "./hoverProbe";
import { eventTime, StagePress } from "./stagePress";

/** Two presses on an item within this time, ms, and distance, pixels, are a double tap. */
const DOUBLE_TAP_MS = 380;
const DOUBLE_TAP_REACH = 24;
/** A double tap that moves further is a drag, pixels. */
const TAP_SLOP = 4;
const PROBE_INTERVAL_MS = 60;

/** Zoom by the wheel: the exponent for each pixel that it turns. */
const WHEEL_ZOOM = 0.0015;
const PINCH_WHEEL_ZOOM = 0.012;
const PINCH_WHEEL_LIMIT = 0.15;
const PIXELS_PER_LINE = 16;

const RIGHT_BUTTON = 2;

interface Pointer {
  /** On the stage, at its last move. */
  readonly at: Point;
  readonly isTouch: boolean;
}

interface Drag {
  readonly pointerId: number;
  readonly hit: ItemHit;
  /** As it was selected for the drag. Once something else is selected, or nothing, there is nothing to drag. */
  readonly item: ItemRef;
  /** From the pointer to the anchor of the item. */
  readonly offset: Point;
}

interface Tap extends ItemRef {
  readonly at: Point;
  readonly time: number;
}

function isButton(hit: HitResult): hit is ButtonHit {
  return "item" in hit;
}

function itemKind({ kind }: ItemHit): ItemKind {
  return kind === "target" || kind === "targetRot" ? "target" : "shot";
}

function buttonHint(session: PlayerSession, { kind, item, index }: ButtonHit): string {
  const isShot = item === "shot";
  switch (kind) {
    case "lock":
      return translate(isLocked(session.state.composition, item, index) ? "compose.unlock" : "compose.lock");
    case "dup":
      return translate(isShot ? "compose.duplicateShot" : "compose.duplicateTarget");
    case "del":
      return translate(isShot ? "compose.removeShot" : "compose.removeTarget");
  }
}

const BUTTON_ACTIONS = { lock: toggleItemLock, dup: duplicateItem, del: deleteItem } as const;

class PointerInput {
  private readonly pointers = new Map<number, Pointer>();
  private readonly press: StagePress;
  private drag: Drag | null = null;
  /** A button or a speed label that acts when it is released. */
  private control: HitResult | null = null;
  private lastTap: Tap | null = null;
  /** A double tap that makes a duplicate when it is released. */
  private doubleTap: Tap | null = null;
  private lastProbe = 0;

  constructor(
    private readonly session: PlayerSession,
    private readonly surface: HTMLCanvasElement,
  ) {
    this.press = new StagePress(
      () => session.pressRing,
      ({ pointerId, x, y, kind }) => {
        this.forget(pointerId);
        this.dropGesture();
        this.lastTap = null;
        this.release(pointerId);
        openAddMenu(session, x, y, kind === "touch");
      },
    );
  }

  listen(signal: AbortSignal): void {
    const { surface, press, session } = this;
    surface.addEventListener("pointerdown", (event) => this.down(event), { signal });
    surface.addEventListener("pointermove", (event) => this.move(event), { signal });
    surface.addEventListener("pointerup", (event) => this.up(event), { signal });
    surface.addEventListener("pointercancel", (event) => this.up(event), { signal });
    surface.addEventListener("wheel", (event) => this.wheel(event), { signal, passive: false });
    surface.addEventListener("contextmenu", (event) => event.preventDefault(), { signal });
    surface.addEventListener(
      "pointerleave",
      () => {
        session.hovering = false;
        this.hideProbe();
      },
      { signal },
    );
    surface.addEventListener(
      "lostpointercapture",
      ({ pointerId }) => {
        if (press.follows(pointerId)) press.cancel();
      },
      { signal },
    );

    // Some phones swallow pointer events of fingers that have left; the touch events of the page tell the truth.
    const early = { signal, capture: true, passive: true };
    window.addEventListener("touchstart", ({ touches }) => press.setFingers(touches.length), early);
    for (const type of ["touchend", "touchcancel"] as const) {
      window.addEventListener(type, ({ touches }) => this.fingersLeft(touches.length), early);
    }
    for (const type of ["pointerup", "pointercancel"] as const) {
      window.addEventListener(type, (event) => press.fingerLeft(event), early);
    }
    signal.addEventListener("abort", () => press.cancel());
  }

  private fingersLeft(fingers: number): void {
    this.press.setFingers(fingers);
    if (fingers > 0) return;
    for (const [id, { isTouch }] of this.pointers) if (isTouch) this.forget(id);
  }

  private down(event: PointerEvent): void {
    const { session } = this;
    const { pointerId, pointerType, button } = event;
    const at = this.pointOf(event);
    try {
      this.surface.setPointerCapture(pointerId);
    } catch {
      // The pointer has gone already.
    }
    this.pointers.set(pointerId, { at, isTouch: pointerType === "touch" });
    this.hideProbe();
    session.follow = null;
    this.dropGesture();
    if (this.pointers.size > 1) {
      this.press.cancel();
      return;
    }

    const hit = session.state.mode === "compose" ? this.pressStage(event, at) : null;
    if (this.control) return;
    if (pointerType === "mouse" ? button === RIGHT_BUTTON : hit === null) this.press.start(event, ...at);
  }

  /** Takes hold of what lies under the pointer, and selects it. */
  private pressStage(event: PointerEvent, at: Point): HitResult | null {
    const { session } = this;
    const hit = session.overlay?.hitTest(...at, session.camera) ?? null;
    if (!hit) {
      session.set({ speedEditor: null, selection: null });
      return null;
    }
    if (isButton(hit)) {
      this.control = hit;
      session.set({ speedEditor: null });
      return hit;
    }

    const item: ItemRef = { kind: itemKind(hit), index: hit.index };
    if (hit.kind === "speed") {
      this.control = hit;
      // The field that opens on release wants the pointer for itself. A finger may be the first of two that zoom.
      if (event.pointerType !== "touch") {
        this.forget(event.pointerId);
        this.release(event.pointerId);
      }
      session.set({ selection: item });
      return hit;
    }
    if (hit.kind !== "targetRot" && event.button !== RIGHT_BUTTON) this.tap({ ...item, at, time: eventTime(event) });
    session.set({ speedEditor: null, selection: item });
    if (!isLocked(session.state.composition, item.kind, item.index)) {
      this.drag = { pointerId: event.pointerId, hit, item, offset: this.offsetOf(hit, at) };
    }
    return hit;
  }

  private tap(tap: Tap): void {
    const { lastTap } = this;
    const again =
      lastTap?.kind === tap.kind &&
      lastTap.index === tap.index &&
      tap.time - lastTap.time < DOUBLE_TAP_MS &&
      distance(tap.at, lastTap.at) < DOUBLE_TAP_REACH;
    this.lastTap = again ? null : tap;
    this.doubleTap = again ? tap : null;
  }

  /** Items are dragged by the point where they were caught; tips and handles come to the pointer. */
  private offsetOf({ kind, index }: ItemHit, [sx, sy]: Point): Point {
    if (kind !== "shot" && kind !== "target") return [0, 0];
    const item = findItem(this.session.state.composition, kind, index);
    if (!item) return [0, 0];
    const [x, y] = this.session.camera.worldToScreen(item.placement.x, item.placement.y);
    return [x - sx, y - sy];
  }

  private move(event: PointerEvent): void {
    const { pointerId } = event;
    const at = this.pointOf(event);
    const pointer = this.pointers.get(pointerId);
    if (!pointer) {
      this.hover(at);
      return;
    }
    this.press.move(pointerId, ...at);
    if (this.control) return;
    if (this.doubleTap && distance(at, this.doubleTap.at) > TAP_SLOP) this.doubleTap = null;

    const { camera, state } = this.session;
    const [x, y] = at;
    const [fromX, fromY] = pointer.at;
    if (this.drag?.pointerId === pointerId) {
      // A key may have deleted the item under the pointer.
      if (state.selection === this.drag.item) this.dragTo(this.drag, at);
    } else if (this.pointers.size === 1) {
      camera.pan(x - fromX, y - fromY);
    } else if (this.pointers.size === 2) {
      const other = [...this.pointers.values()].find((candidate) => candidate !== pointer);
      if (other) this.pinch(pointer.at, at, other.at);
    }
    this.pointers.set(pointerId, { ...pointer, at });
  }

  private dragTo({ hit: { kind, index }, offset }: Drag, [sx, sy]: Point): void {
    const { session } = this;
    const { composition } = session.state;
    const [x, y] = session.camera.screenToWorld(sx + offset[0], sy + offset[1]);
    switch (kind) {
      case "shot":
        session.edit(changeShot(composition, index, { x, y }));
        break;
      case "target":
        session.edit(changeTarget(composition, index, { x, y }));
        break;
      case "arrow": {
        const shot = composition.shots[index];
        session.edit(changeShot(composition, index, { angle: Math.atan2(y - shot.y, x - shot.x) }));
        break;
      }
      case "targetRot": {
        const target = composition.targets[index];
        const rotation = Math.atan2(y - target.y, x - target.x) - Math.PI / 2;
        session.edit(changeTarget(composition, index, { rotation }));
        break;
      }
    }
  }

  /** One of two fingers moves; the other rests for the moment. */
  private pinch(from: Point, to: Point, other: Point): void {
    const { camera } = this.session;
    const before = distance(from, other);
    if (before > 0) camera.zoomAt((to[0] + other[0]) / 2, (to[1] + other[1]) / 2, distance(to, other) / before);
    camera.pan((to[0] - from[0]) / 2, (to[1] - from[1]) / 2);
  }

  private hover(at: Point): void {
    const { session, surface } = this;
    if (!session.hovering) {
      session.hovering = true;
      session.needTick = true;
    }
    const button = session.overlay?.buttonAt(...at) ?? null;
    surface.title = button ? buttonHint(session, button) : "";
    surface.style.cursor = button ? "pointer" : "";
    if (session.state.mode !== "sim") return;
    const now = performance.now();
    if (now - this.lastProbe <= PROBE_INTERVAL_MS) return;
    this.lastProbe = now;
    probeAt(session, ...at);
  }

  private up(event: PointerEvent): void {
    const { session, control, doubleTap } = this;
    const { pointerId } = event;
    if (this.press.follows(pointerId)) this.press.release(event);
    this.forget(pointerId);
    this.control = null;
    this.doubleTap = null;
    if (event.type !== "pointerup") return;

    if (control && isButton(control)) {
      const released = session.overlay?.buttonAt(...this.pointOf(event));
      if (released?.kind === control.kind) BUTTON_ACTIONS[control.kind](session, control.item, control.index);
    } else if (control) {
      const place = session.overlay?.labelAt(control.index);
      if (place) session.set({ speedEditor: { index: control.index, x: place[0], y: place[1] } });
    } else if (doubleTap) {
      duplicateItem(session, doubleTap.kind, doubleTap.index);
    }
  }

  private wheel(event: WheelEvent): void {
    event.preventDefault();
    const { session } = this;
    session.follow = null;
    this.press.cancel();
    const pixels = event.deltaMode === WheelEvent.DOM_DELTA_LINE ? event.deltaY * PIXELS_PER_LINE : event.deltaY;
    // A trackpad reports two fingers that pinch as a turn of the wheel with the control key.
    const exponent = event.ctrlKey
      ? clamp(pixels * PINCH_WHEEL_ZOOM, -PINCH_WHEEL_LIMIT, PINCH_WHEEL_LIMIT)
      : pixels * WHEEL_ZOOM;
    session.camera.zoomAt(...this.pointOf(event), Math.exp(-exponent));
  }

  private pointOf({ clientX, clientY }: MouseEvent): Point {
    const { left, top } = this.surface.getBoundingClientRect();
    return [clientX - left, clientY - top];
  }

  private hideProbe(): void {
    if (this.session.state.probe) this.session.set({ probe: null });
  }

  private forget(pointerId: number): void {
    this.pointers.delete(pointerId);
    if (this.pointers.size === 0) this.drag = null;
  }

  private dropGesture(): void {
    this.drag = null;
    this.control = null;
    this.doubleTap = null;
  }

  private release(pointerId: number): void {
    try {
      this.surface.releasePointerCapture(pointerId);
    } catch {
      // It was never captured, or has gone.
    }
  }
}

/** Lets the user work on the stage until the returned function is called. */
export function installPointerInput(session: PlayerSession, surface: HTMLCanvasElement): () => void {
  const listening = new AbortController();
  new PointerInput(session, surface).listen(listening.signal);
  return () => listening.abort();
}
