// Mouse, fingers and pen on the canvas: they paint, pan and pinch the view, and drag a stamp into position.

import { blitGrid } from "../../content/pixelSheet";
import { distance } from "../../scene/geometry";
import type { PixelArt, Point } from "../../scene/sceneTypes";
import type { Board } from "./board";
import type { SizeLabel } from "./labels";
import { floodFill, type PaintOptions, paintDot, paintEllipse, paintLine, paintRect, snapToOctant } from "./raster";
import { type Cell, wheelZoom } from "./view";

/** A stroke this near to an edge lets the sheet grow, cells beyond the brush. */
const EDGE_GROW_MARGIN = 24;

const MIDDLE_BUTTON = 1;
const RIGHT_BUTTON = 2;

/** Each is drawn from the pressed cell to that of the pointer; with Shift the latter snaps. */
const SHAPES = {
  line: { paint: paintLine, snap: snapToOctant },
  rect: { paint: paintRect, snap: squareEnd },
  ellipse: { paint: paintEllipse, snap: squareEnd },
};

interface Contact {
  readonly clientX: number;
  readonly clientY: number;
  readonly pointerType: string;
}

interface Stroke {
  readonly pointerId: number;
  /** What it was begun with, whatever is chosen meanwhile. */
  readonly tool: "brush" | SizeLabel["tool"];
  readonly options: PaintOptions;
  start: Cell;
  /** The cell of the previous step. */
  last: Cell;
  /** The cells from before the stroke: shapes are drawn anew on them at every step. */
  base: Uint8Array | null;
  /** The sheet that was pressed, before it grew. */
  readonly sheet: PixelArt;
}

/** A finger that will fill the region it has pressed, once it is lifted. */
interface TouchFill {
  readonly pointerId: number;
  readonly options: PaintOptions;
  readonly cell: Cell;
}

interface StampDrag {
  readonly pointerId: number;
  /** Tells the stamp from one that has taken its place. */
  readonly stamp: PixelArt;
  /** From the cell under the pointer to the stamp's corner. */
  readonly offset: Cell;
}

interface Pinch {
  readonly middle: Point;
  readonly spread: number;
}

/** +1 also where there is no difference. */
function direction(difference: number): number {
  return difference < 0 ? -1 : 1;
}

export class CanvasPointers {
  /** Those that are down, in the order in which they came. */
  private readonly contacts = new Map<number, Contact>();
  private pinch: Pinch | null = null;
  /** The pointer that moves the view. */
  private panning: number | null = null;
  private stampDrag: StampDrag | null = null;
  private touchFill: TouchFill | null = null;
  private stroke: Stroke | null = null;

  constructor(
    private readonly board: Board,
    private readonly canvas: HTMLCanvasElement,
  ) {}

  listen(signal: AbortSignal): void {
    const { board, canvas } = this;
    canvas.addEventListener("pointerdown", (event) => this.handlePointerDown(event), { signal });
    canvas.addEventListener("pointermove", (event) => this.handlePointerMove(event), { signal });
    // Not every pointer is captured, and one may be lifted outside.
    window.addEventListener("pointerup", (event) => this.handlePointerUp(event.pointerId), { signal });
    window.addEventListener("pointercancel", (event) => this.handlePointerUp(event.pointerId, true), { signal });
    canvas.addEventListener("wheel", (event) => this.turnWheel(event), { signal, passive: false });
    canvas.addEventListener("contextmenu", (event) => event.preventDefault(), { signal });
    canvas.addEventListener(
      "pointerleave",
      () => {
        board.hover = null;
        board.requestRedraw();
      },
      { signal },
    );
  }

  /** The sheet that was painted on has gone: what has been drawn is done. */
  leaveSheet(): void {
    this.touchFill = null;
    if (this.stroke) this.endStroke(this.stroke);
  }

  private handlePointerDown(event: PointerEvent): void {
    const { board } = this;
    const { props } = board;
    const { pointerId, pointerType, button, clientX, clientY, altKey, shiftKey } = event;
    const isTouch = pointerType === "touch";
    if (event.isPrimary) this.forgetContacts(pointerType);
    this.contacts.set(pointerId, { clientX, clientY, pointerType });
    if (this.contacts.size > 1) {
      if (!this.pinch) this.startPinch();
      return;
    }
    if (button !== MIDDLE_BUTTON && !altKey && board.placement) {
      const { art, col, row } = board.placement;
      const [c, r] = board.cellAt(event);
      this.stampDrag = { pointerId, stamp: art, offset: [col - c, row - r] };
      this.capture(pointerId);
      return;
    }
    if (button === MIDDLE_BUTTON || altKey || props.tool === "hand") {
      this.panning = pointerId;
      this.capture(pointerId);
      return;
    }

    const cell = board.cellAt(event);
    if (props.tool === "pick") {
      const { w, h, data } = board.art;
      const [col, row] = cell;
      if (col >= 0 && row >= 0 && col < w && row < h) props.onPick(data[row * w + col]);
      return;
    }
    const options = this.paintOptionsFor(button);
    if (props.tool === "fill" && !isTouch) {
      this.fill(options, cell);
      return;
    }
    this.capture(pointerId);
    if (props.tool === "fill") {
      // A second finger may still make a pinch of it.
      this.touchFill = { pointerId, options, cell };
      return;
    }
    // With Shift the brush draws a line.
    const tool = props.tool === "brush" && shiftKey ? "line" : props.tool;
    props.onBeginStroke();
    const sheet = board.art;
    const start = this.growNear(cell, options);
    const base = tool !== "brush" || isTouch ? board.art.data.slice() : null;
    this.stroke = { pointerId, tool, options, start, last: start, base, sheet };
    if (props.tool === "brush") paintDot(board.art, ...start, options);
    props.onChange();
    board.redrawCanvas();
  }

  private fill(options: PaintOptions, pressed: Cell): void {
    const { board } = this;
    board.props.onBeginStroke();
    const cell = this.growNear(pressed, options);
    floodFill(board.art, ...cell, options);
    board.props.onChange();
    board.redrawCanvas();
    board.props.onStrokeEnd();
  }

  private handlePointerMove(event: PointerEvent): void {
    const { pointerId, clientX, clientY } = event;
    // It was lifted where nobody heard of it, under a dialog of the browser for example.
    if (event.buttons === 0) this.handlePointerUp(pointerId);
    const { board, stampDrag, stroke } = this;
    const before = this.contacts.get(pointerId);
    if (before) this.contacts.set(pointerId, { ...before, clientX, clientY });
    if (this.pinch) {
      this.movePinch(this.pinch);
      return;
    }
    if (stampDrag?.pointerId === pointerId) {
      if (board.placement?.art !== stampDrag.stamp) return;
      const [col, row] = board.cellAt(event);
      const [dc, dr] = stampDrag.offset;
      board.placement = { ...board.placement, col: col + dc, row: row + dr };
      board.requestRedraw();
      return;
    }
    if (this.panning === pointerId && before) {
      board.pan(clientX - before.clientX, clientY - before.clientY);
      return;
    }

    const cell = board.cellAt(event);
    board.hover = cell;
    if (stroke?.pointerId !== pointerId) {
      board.requestRedraw();
      return;
    }
    const { w, h } = board.art;
    const grown = this.growNear(cell, stroke.options);
    const dc = grown[0] - cell[0];
    const dr = grown[1] - cell[1];
    if (dc !== 0 || dr !== 0) {
      stroke.start = [stroke.start[0] + dc, stroke.start[1] + dr];
      stroke.last = [stroke.last[0] + dc, stroke.last[1] + dr];
      if (stroke.base) stroke.base = blitGrid(stroke.base, w, h, board.art.w, board.art.h, dc, dr);
    }
    this.strokeStep(stroke, grown, event.shiftKey);
  }

  private strokeStep(stroke: Stroke, cell: Cell, snapping: boolean): void {
    const { board } = this;
    const { art, props } = board;
    const { tool, options, start, last, base } = stroke;
    if (tool === "brush") {
      paintLine(art, ...last, ...cell, options);
    } else {
      if (base) art.data.set(base);
      const { paint, snap } = SHAPES[tool];
      const end = snapping ? snap(...start, ...cell) : cell;
      paint(art, ...start, ...end, options);
      board.label = { tool, start, end };
    }
    stroke.last = cell;
    props.onChange();
    board.redrawCanvas();
  }

  private handlePointerUp(pointerId: number, cancelled = false): void {
    const { board, stroke, touchFill } = this;
    if (!this.contacts.delete(pointerId)) return;
    if (this.pinch) {
      this.pinch = this.contacts.size > 1 ? this.measurePinch() : null;
      // The finger that stays goes on with the hand.
      const [rest] = this.contacts.keys();
      if (!this.pinch && board.props.tool === "hand") this.panning = rest;
    }
    if (this.stampDrag?.pointerId === pointerId) {
      this.stampDrag = null;
      this.release(pointerId);
    } else if (this.panning === pointerId) {
      this.panning = null;
      this.release(pointerId);
    } else if (touchFill?.pointerId === pointerId) {
      this.touchFill = null;
      this.release(pointerId);
      if (!cancelled) this.fill(touchFill.options, touchFill.cell);
    } else if (stroke?.pointerId === pointerId) {
      this.endStroke(stroke);
    }
  }

  private endStroke({ pointerId }: Stroke): void {
    const { board } = this;
    this.stroke = null;
    board.label = null;
    this.release(pointerId);
    board.props.onChange();
    board.props.onStrokeEnd();
    board.redrawCanvas();
  }

  /** The first finger or a pen has come, so others of its kind have left, whatever became of the news: some get lost. */
  private forgetContacts(pointerType: string): void {
    for (const [pointerId, contact] of [...this.contacts]) {
      if (contact.pointerType === pointerType) this.handlePointerUp(pointerId, true);
    }
  }

  private startPinch(): void {
    if (this.stroke) this.takeBack(this.stroke);
    this.touchFill = null;
    this.stampDrag = null;
    this.panning = null;
    this.pinch = this.measurePinch();
  }

  /** The stroke was only the first finger of two. */
  private takeBack({ base, sheet }: Stroke): void {
    const { board } = this;
    const { art, props } = board;
    this.stroke = null;
    board.label = null;
    const restored = base?.length === art.data.length;
    if (restored) {
      art.data.set(base);
      props.onCancelStroke?.();
      props.onChange();
      board.redrawCanvas();
    }
    // What the sheet has grown by stays.
    if (!restored || art !== sheet) props.onStrokeEnd();
  }

  private measurePinch(): Pinch {
    const [first, second] = [...this.contacts.values()].map((contact) => this.board.pointOf(contact));
    return {
      middle: [(first[0] + second[0]) / 2, (first[1] + second[1]) / 2],
      spread: distance(first, second),
    };
  }

  private movePinch(from: Pinch): void {
    const { board } = this;
    const to = this.measurePinch();
    board.pan(to.middle[0] - from.middle[0], to.middle[1] - from.middle[1]);
    if (from.spread > 1 && to.spread > 1) board.zoomAt(to.middle, to.spread / from.spread);
    this.pinch = to;
  }

  private turnWheel(event: WheelEvent): void {
    event.preventDefault();
    const { board } = this;
    const { deltaX, deltaY, deltaMode } = event;
    if (event.altKey) {
      board.props.onSizeStep(deltaY < 0 ? 1 : -1);
    } else if (event.ctrlKey || event.metaKey) {
      board.zoomAt(board.pointOf(event), wheelZoom(deltaY, deltaMode === WheelEvent.DOM_DELTA_LINE));
    } else if (event.shiftKey) {
      board.pan(-(deltaY || deltaX), 0);
    } else {
      board.pan(-deltaX, -deltaY);
    }
  }

  /** The cell in the sheet that has grown round it. */
  private growNear(cell: Cell, { size }: PaintOptions): Cell {
    const margin = Math.max(2, size) + EDGE_GROW_MARGIN;
    const [dc, dr] = this.board.growNear(cell, margin);
    return [cell[0] + dc, cell[1] + dr];
  }

  /** The right button erases, whatever the tool. */
  private paintOptionsFor(button: number): PaintOptions {
    const { value, size, erasing, outline, mirrorX, mirrorY, radial, replace } = this.board.props;
    return {
      value: erasing || button === RIGHT_BUTTON ? 0 : value,
      size: Math.max(1, Math.round(size)),
      outline,
      mirrorX,
      mirrorY,
      radial,
      protect: !replace,
    };
  }

  private capture(pointerId: number): void {
    try {
      this.canvas.setPointerCapture(pointerId);
    } catch {
      // The pointer has gone already.
    }
  }

  private release(pointerId: number): void {
    try {
      this.canvas.releasePointerCapture(pointerId);
    } catch {
      // It was never captured, or has gone.
    }
  }
}

/** Makes a square, or a circle, as large as the longer side; from a level start it reaches right and up. */
function squareEnd(startC: number, startR: number, col: number, row: number): Cell {
  const side = Math.max(Math.abs(col - startC), Math.abs(row - startR));
  return [startC + direction(col - startC) * side, startR + direction(row - startR) * side];
}
